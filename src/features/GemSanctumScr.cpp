/*
 * Runs the dungeon screen of gems from one server answer: ask requests it, readAnswer replaces the
 * whole state, and the table of pages decides which rows, cards and keys a tab gets. Fight state
 * comes from the dungeon base and is read in the middle of the same answer. Keys are built from
 * that state and send an action number with an optional gem. The shop tab differs from the others
 * in that its choice is saved and restored when tabs change.
 */
#include "features/GemSanctumScr.h"

#include "core/Text.h"
#include "data/ItemRecords.h"
#include "front/Command.h"
#include "net/Service.h"
#include "shell/mFont.h"

namespace vestarn {

using namespace RowParts;

// A page names members of the screen, so the painting and key code needs no switch over tab
// numbers. What a page leaves out keeps its default: the floors have no keys of their own, and no
// page but the exchange is a shop.
const GemSanctumScr::Page GemSanctumScr::pages[] = {
	{.name = "Tổng quan", .keys = &Me::fightKeys, .own = {.cards = &Me::overview}},
	{.name = "10 tầng",
	 .rowCount = sizeOf<&Me::floors_>,
	 .paintRow = &Me::paintFloor,
	 .columns = &Me::floorColumns},
	{.name = "Đổi Ngọc",
	 .rowCount = sizeOf<&Me::gemIds_>,
	 .paintRow = &Me::paintGem,
	 .keys = &Me::exchangeKeys,
	 .own = {.isShop = true}},
	{.name = "BXH tuần",
	 .rowCount = sizeOf<&Me::ranking_>,
	 .paintRow = &Me::paintRank,
	 .pitch = 29,
	 .rowHeight = 26,
	 .own = {.cards = &Me::noRanking}},
};

GemSanctumScr::GemSanctumScr()
	: OnlyFeatureScr({.heading = "BÍ CẢNH NGỌC",
					  .loading = "Đang mở cổng Bí Cảnh...",
					  .failure = "Không đọc được dữ liệu Bí Cảnh Ngọc.",
					  .w = 700},
					 tabsOf(pages))
{}

void GemSanctumScr::ask() { Service::gI().requestGemSanctum(status, 0); }

// The reads follow the order of the message, and a value skipped or moved here would shift what
// comes after it. The fight stands between the exchange cost and the floors.
void GemSanctumScr::readAnswer(myReader& in)
{
	enabled_ = in.readBoolean();
	minLevel_ = in.readUnsignedShort();
	attempts_ = in.readUnsignedByte();
	maxAttempts_ = in.readUnsignedByte();
	duration_ = in.readUnsignedShort();
	fragments_ = in.readLong();
	exchangeCost_ = in.readInt();
	fight = readFight(in);
	// The count is an argument, so it is read before the first row. Braces evaluate from left to
	// right, which makes the order of the fields in FloorData the order of the message;
	// parentheses would not promise that.
	floors_ = readRows<FloorData>(in, in.readUnsignedByte(), [&] {
		return FloorData{in.readUnsignedByte(), in.readUTF(), in.readShort(),
						 in.readLong(),         in.readInt(), in.readBoolean()};
	});
	gemIds_ = readRows<std::int16_t>(in, in.readUnsignedByte(), [&] { return in.readShort(); });
	ranking_ = readRows<RankData>(in, in.readUnsignedByte(), [&] {
		return RankData{in.readUTF(), in.readUnsignedByte(), in.readInt(), in.readUTF()};
	});
}

// --- What the player can do ---

Ref<Command> GemSanctumScr::sends(const std::string& caption, Action action, int gem)
{
	// The action and gem are captured by value, so the key sends what was chosen when it was
	// built, even if the selection moves later.
	return request(caption, [=] { Service::gI().requestGemSanctum(action, gem); });
}

SoftKeys GemSanctumScr::fightKeys()
{
	// A running fight comes first: it offers leaving even when the day's attempts are used up or
	// the gate has closed. Otherwise entering needs an open gate and an attempt left, so 2 of 3
	// gives the key and 3 of 3 gives none.
	if (fight.isOn)
		return {.center = leaveKey("Rời ải", false, [] { Service::gI().requestGemSanctum(leave, 0); })};
	if (enabled_ && attempts_ < maxAttempts_)
		return {.center = sends("Vào Bí Cảnh", enter)};
	return {};
}

SoftKeys GemSanctumScr::exchangeKeys()
{
	// Covers an empty list and a selection left over from a longer list; elementAt below relies on
	// it.
	if (!gemIds_.has(selected))
		return {};
	return {.center = sends("Đổi 1 viên", exchange, gemIds_.elementAt(selected))};
}

void GemSanctumScr::tabChosen(int index)
{
	// page() still means the tab being left here, and the new one after showTab. The gem must
	// therefore be saved before the switch and selected after it. Going from gem 4 to the floors
	// and back selects gem 4 again; choosing the shop while in it saves and restores the same gem.
	if (page().own.isShop)
		chosenGem_ = selected;
	showTab(index);
	if (page().own.isShop)
		select(chosenGem_);
}

// --- The cards ---

DungeonScr::Cards GemSanctumScr::cards() const
{
	// Null for a page that has nothing but rows; such a page gets empty cards.
	const auto cards = page().own.cards;
	return cards ? (this->*cards)() : Cards{};
}

DungeonScr::Cards GemSanctumScr::noRanking() const
{
	return {.facts = {{"BXH TUẦN ĐANG TRỐNG", "Chưa có marro vượt tầng.",
					   "Ưu tiên tầng cao hơn, sau đó thời gian thấp hơn."}}};
}

DungeonScr::Cards GemSanctumScr::overview() const
{
	// The first card has two forms. During a fight it shows the floor, the boss and the time left,
	// which is computed anew at each call; otherwise it shows the level needed and how long an
	// attempt lasts.
	const Fact gate = fight.isOn
						  ? Fact{"ĐANG CHINH PHỤC",
								 text("Tầng ", fight.stage, "/", fight.totalStages, " · ", fight.bossName),
								 text("Còn ", formatTime(fight.remainingSeconds.left())), true}
						  : Fact{"CỔNG BÍ CẢNH", text("Yêu cầu cấp ", minLevel_, "+"),
								 text("Thời gian ", formatTime(duration_), " mỗi lượt")};
	return {{gate,
			 {"LƯỢT HÔM NAY", text(attempts_, " / ", maxAttempts_),
			  attempts_ < maxAttempts_ ? "VIP được cộng thêm lượt phó bản." : "Đã dùng hết lượt."},
			 {"VÍ MẢNH NGỌC", text(amount(fragments_), " Mảnh"),
			  text("Mỗi ", exchangeCost_, " Mảnh đổi được một viên ngọc.")},
			 {"CÁCH CHƠI", "Đánh bại boss để tự mở tầng kế tiếp",
			  "Mảnh Ngọc được cộng ngay sau từng tầng và vẫn giữ nếu chưa vượt hết ải."}},
			enabled_ ? Words{} : Words{mFont::tahoma_7_red, "Bí Cảnh đang tạm đóng."}};
}

std::string GemSanctumScr::result() const { return text("Đang có ", amount(fragments_), " Mảnh"); }

std::string GemSanctumScr::subtitle() const
{
	// The price matters on the exchange tab alone, so there it joins the wallet's text; other tabs
	// get the general line.
	if (page().own.isShop)
		return text(result(), " · giá ", exchangeCost_, " Mảnh/viên");
	return "Vượt tầng nhận Mảnh chắc chắn · không quay thưởng";
}

// --- The rows ---

int GemSanctumScr::floorColumns() const
{
	// Measured on the list and not the screen: at 400 the floors stand in two columns, at 399 in
	// one.
	constexpr int roomForTwo = 400;
	return list().w >= roomForTwo ? 2 : 1;
}

void GemSanctumScr::paintFloor(mGraphics& g, const Card& row, int index) const
{
	const FloorData& floor = floors_.elementAt(index);
	// The stage counts only during a fight, so that a number left from an earlier one marks no
	// floor.
	const bool isHere = fight.isOn && floor.id == fight.stage;
	// Being closed wins over being the current floor: a disabled floor keeps its grey border even
	// if the fight stands on it.
	row.paint(g, floor.enabled ? 0x122938 : 0x101820,
			  !floor.enabled ? 0x303945
			  : isHere       ? 0x5ED5E8
							 : 0x2A4658);
	row.left(g, mFont::tahoma_7b_yellow, 8, 7, text("Tầng ", floor.id));
	paintLine(g, row, 7, {mFont::tahoma_7_white, shortened(floor.name, 30)}, {}, 58, 8);
	paintLine(g, row, 24,
			  {mFont::tahoma_7_silver, text("HP ", amount(floor.baseHp), " · +", floor.fragments, " Mảnh")},
			  {}, 8, 8);
}

void GemSanctumScr::paintGem(mGraphics& g, const Card& row, int index) const
{
	constexpr int besideIcon = 48;
	const int id = gemIds_.elementAt(index);
	// May be empty for an item without a known template; the row then shows the bare number
	// instead of a name.
	const auto gem = ItemTemplates::get(id);
	row.paint(g, index == selected ? 0x1C4E61 : 0x122938, index == selected ? 0x5ED5E8 : 0x2A4658);
	paintItem(g, id, row.x + 24, row.y + row.h / 2);
	paintLine(g, row, 7, {mFont::tahoma_7b_white, gem ? gem->name : text("Ngọc ", id)},
			  {mFont::tahoma_7b_yellow, text(exchangeCost_, " Mảnh")}, besideIcon);
	paintLine(g, row, 24, {mFont::tahoma_7_silver, "Vật phẩm khóa · dùng để ghép, khảm và kích hoạt Ấn"}, {},
			  besideIcon);
}

void GemSanctumScr::paintRank(mGraphics& g, const Card& row, int index) const
{
	// The place is the row's index plus one, so the list is shown in the order in which it
	// arrived. Indices 0 to 2 are the first three places.
	const RankData& rank = ranking_.elementAt(index);
	paintPlace(g, row, index < 3);
	row.left(g, mFont::tahoma_7b_yellow, 7, 7, text("#", index + 1));
	// A time of 0 or less counts as absent, and the text sent for the finish stands in its place,
	// cut to fit.
	row.right(g, mFont::tahoma_7_silver, 8, 7,
			  rank.seconds > 0 ? formatTime(rank.seconds) : shortened(rank.finished, 20));
	paintLine(g, row, 7, {mFont::tahoma_7b_white, rank.name},
			  {mFont::tahoma_7_yellow, text("Tầng ", rank.floor)}, 38, 110);
}

} // namespace vestarn
