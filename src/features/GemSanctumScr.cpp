#include "features/GemSanctumScr.h"

#include "core/Text.h"
#include "data/Item.h"
#include "front/Command.h"
#include "net/Service.h"

namespace vestarn {

using namespace RowParts;

namespace {

/** Each tab has rows of its own size. */
constexpr struct {
	int pitch, height;
} rowSizes[] = {{1, 1}, {48, 44}, {48, 44}, {29, 26}};

} // namespace

GemSanctumScr::GemSanctumScr()
	: OnlyFeatureScr({.heading = "BÍ CẢNH NGỌC",
					  .tabs = {"Tổng quan", "10 tầng", "Đổi Ngọc", "BXH tuần"},
					  .loading = "Đang mở cổng Bí Cảnh...",
					  .failure = "Không đọc được dữ liệu Bí Cảnh Ngọc.",
					  .w = 700})
{}

void GemSanctumScr::ask() { Service::gI().requestGemSanctum(status, 0); }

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
	return request(caption, [=] { Service::gI().requestGemSanctum(action, gem); });
}

SoftKeys GemSanctumScr::keys()
{
	SoftKeys keys{.left = sends("Làm mới", status)};
	if (tab == overviewTab && fight.isOn)
		keys.center = sends("Rời ải", leave);
	else if (tab == overviewTab && enabled_ && attempts_ < maxAttempts_)
		keys.center = sends("Vào Bí Cảnh", enter);
	else if (tab == exchangeTab && gemIds_.has(selected))
		keys.center = sends("Đổi 1 viên", exchange, gemIds_.elementAt(selected));
	return keys;
}

void GemSanctumScr::tabChosen(int index)
{
	if (tab == exchangeTab)
		chosenGem_ = selected;
	showTab(index);
	if (tab == exchangeTab)
		select(chosenGem_);
}

// --- The cards ---

MyVector<DungeonScr::Fact> GemSanctumScr::facts() const
{
	if (tab == overviewTab)
		return overview();
	if (tab == rankingTab)
		return {{"BXH TUẦN ĐANG TRỐNG", "Chưa có marro vượt tầng.",
				 "Ưu tiên tầng cao hơn, sau đó thời gian thấp hơn."}};
	return {};
}

MyVector<DungeonScr::Fact> GemSanctumScr::overview() const
{
	const Fact gate = fight.isOn
						  ? Fact{"ĐANG CHINH PHỤC",
								 text("Tầng ", fight.stage, "/", fight.totalStages, " · ", fight.bossName),
								 text("Còn ", formatTime(fight.remainingSeconds.left())), true}
						  : Fact{"CỔNG BÍ CẢNH", text("Yêu cầu cấp ", minLevel_, "+"),
								 text("Thời gian ", formatTime(duration_), " mỗi lượt")};
	return {gate,
			{"LƯỢT HÔM NAY", text(attempts_, " / ", maxAttempts_),
			 attempts_ < maxAttempts_ ? "VIP được cộng thêm lượt phó bản." : "Đã dùng hết lượt."},
			{"VÍ MẢNH NGỌC", text(amount(fragments_), " Mảnh"),
			 text("Mỗi ", exchangeCost_, " Mảnh đổi được một viên ngọc.")},
			{"CÁCH CHƠI", "Đánh bại boss để tự mở tầng kế tiếp",
			 "Mảnh Ngọc được cộng ngay sau từng tầng và vẫn giữ nếu chưa vượt hết ải."}};
}

Words GemSanctumScr::remark() const
{
	if (tab != overviewTab || enabled_)
		return {};
	return {mFont::tahoma_7_red, "Bí Cảnh đang tạm đóng."};
}

std::string GemSanctumScr::subtitle() const
{
	if (tab == exchangeTab)
		return text("Đang có ", amount(fragments_), " Mảnh · giá ", exchangeCost_, " Mảnh/viên");
	return "Vượt tầng nhận Mảnh chắc chắn · không quay thưởng";
}

// --- The rows ---

int GemSanctumScr::rowCount() const
{
	const int counts[] = {0, floors_.size(), gemIds_.size(), ranking_.size()};
	return counts[tab];
}

int GemSanctumScr::columns() const
{
	constexpr int roomForTwo = 400;
	return tab == floorsTab && list().w >= roomForTwo ? 2 : 1;
}

int GemSanctumScr::rowTop(int index) const { return index / columns() * rowSizes[tab].pitch; }

int GemSanctumScr::rowHeight() const { return rowSizes[tab].height; }

void GemSanctumScr::paintRow(mGraphics& g, const Card& row, int index) const
{
	if (tab == floorsTab)
		paintFloor(g, row, floors_.elementAt(index));
	else if (tab == exchangeTab)
		paintGem(g, row, index);
	else
		paintRank(g, row, index);
}

void GemSanctumScr::paintFloor(mGraphics& g, const Card& row, const FloorData& floor) const
{
	const bool isHere = fight.isOn && floor.id == fight.stage;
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
	const RankData& rank = ranking_.elementAt(index);
	paintPlace(g, row, index < 3);
	row.left(g, mFont::tahoma_7b_yellow, 7, 7, text("#", index + 1));
	row.right(g, mFont::tahoma_7_silver, 8, 7,
			  rank.seconds > 0 ? formatTime(rank.seconds) : shortened(rank.finished, 20));
	paintLine(g, row, 7, {mFont::tahoma_7b_white, rank.name},
			  {mFont::tahoma_7_yellow, text("Tầng ", rank.floor)}, 38, 110);
}

} // namespace vestarn
