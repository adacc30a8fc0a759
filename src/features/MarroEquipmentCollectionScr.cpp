/*
 * Shows which pieces of equipment the player has owned, the sets they form, and the aura that
 * belongs to them. One answer from the server fills rows_ and sets_ and updates the aura of the
 * own character; filter() then narrows rows_ to visible_, from which the item tabs count and
 * paint. paintAround() adds a summary and the chosen row through the pointers of the current page.
 * A message of kind 1 takes a shorter path: it changes the aura of one character and leaves the
 * lists alone.
 */
#include "features/MarroEquipmentCollectionScr.h"

#include <algorithm>

#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "core/Text.h"
#include "data/ItemRecords.h"
#include "features/GemInscriptionScr.h"
#include "front/Command.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

using namespace RowParts;

namespace {

// Only group 1 looks at weaponClass, and a class outside 0 to 6 falls back to the general word:
// class 3 gives "Kunai", class 7 or -1 gives "Vũ khí".
std::string categoryName(int group, int weaponClass)
{
	constexpr const char* weapons[] = {"Vũ khí", "Kiếm", "Tiêu", "Kunai", "Cung", "Đao", "Quạt"};
	switch (group) {
	case 1: return weapons[weaponClass >= 0 && weaponClass < std::ssize(weapons) ? weaponClass : 0];
	case 2: return "Trang phục";
	case 3: return "Trang sức";
	default: return "Đặc biệt";
	}
}

/** Nobody sees what it is before it was owned. */
void paintVeil(mGraphics& g, const Card& veil, float alpha)
{
	g.setColor(0x071018, alpha);
	g.fillRect(veil.x, veil.y, veil.w, veil.h);
	veil.centre(g, mFont::tahoma_7b_red, 9, "?");
}

void paintSummary(mGraphics& g, const Card& card, const std::string& left, const std::string& right,
				  const std::string& below)
{
	card.paint(g, 0x172638, 0x36536D);
	paintLine(g, card, 4, {mFont::tahoma_7b_white, left}, {mFont::tahoma_7_blue1, right}, 8, 8);
	paintLine(g, card, 17, {mFont::tahoma_7_silver, below}, {}, 8, 8);
}

void paintStrip(mGraphics& g, const Card& strip, int color, const std::string& line)
{
	g.setColor(0x172638);
	g.fillRect(strip.x, strip.y, strip.w, strip.h);
	paintStripe(g, strip, color);
	paintLine(g, strip, 7, {mFont::tahoma_7_white, line}, {}, 10, 10);
}

void setAura(Char& character, bool isOn, std::int8_t tier, std::int8_t style, int color)
{
	character.decorations->equipmentEffectEnabled = isOn;
	character.decorations->equipmentEffectTier = tier;
	character.decorations->equipmentEffectStyle = style;
	character.decorations->equipmentEffectColor = color;
}

} // namespace

MarroEquipmentCollectionScr::Page MarroEquipmentCollectionScr::entryPage(const char* name)
{
	return {.name = name,
			.rowCount = sizeOf<&Me::visible_>,
			.paintRow = &Me::paintEntry,
			.columns = &Me::entryColumns,
			.own = {&Me::paintEntrySummary, &Me::paintChosenEntry}};
}

// The order counts: filter() compares the index of the tab with the group of an entry, so index 1
// must stay weapons, 2 clothes, 3 jewellery and 4 the special ones.
const MarroEquipmentCollectionScr::Page MarroEquipmentCollectionScr::pages[] = {
	entryPage("Tất cả"),
	entryPage("Vũ khí"),
	entryPage("Trang phục"),
	entryPage("Trang sức"),
	entryPage("Đặc biệt"),
	{.name = "Cộng hưởng",
	 .rowCount = sizeOf<&Me::sets_>,
	 .paintRow = &Me::paintSet,
	 .own = {&Me::paintSetSummary, &Me::paintChosenSet}},
	{.name = "Khảm & Ấn"}, // opens a screen of its own
};

MarroEquipmentCollectionScr::MarroEquipmentCollectionScr()
	: OnlyFeatureScr({.title = "BỘ SƯU TẬP NHẪN CỤ",
					  .tabs = tabsOf(pages),
					  .loading = "Đang kiểm tra kho Nhẫn cụ...",
					  .failure = "Không đọc được dữ liệu Bộ sưu tập Nhẫn cụ.",
					  .w = 760,
					  .inside = 0x0F1927,
					  .titleBar = 0x173D58,
					  .tabHeight = 22,
					  .sideways = moveChoice,
					  .listTop = 100,
					  .listBottom = 44,
					  .pitch = 50,
					  .rowHeight = 46,
					  .dragStep = 18})
{}

void MarroEquipmentCollectionScr::ask() { Service::gI().requestMarroEquipmentCollection(0); }

void MarroEquipmentCollectionScr::receive(int kind, myReader& in)
{
	if (kind == 1)
		applyEffectState(in);
	else
		FeatureScr::receive(kind, in);
}

void MarroEquipmentCollectionScr::applyEffectState(myReader& in)
{
	// All fields are read before the character is tested, so the message is used up either way; a
	// character that is not found is passed over.
	const Ref<Char> character = GameScr::characterById(in.readInt());
	const bool isOn = in.readBoolean();
	const std::int8_t tier = in.readByte(), style = in.readByte();
	const int color = in.readInt();
	if (character)
		setAura(*character, isOn, tier, style, color);
}

void MarroEquipmentCollectionScr::readAnswer(myReader& in)
{
	systemEnabled_ = in.readBoolean();
	effectsEnabled_ = in.readBoolean();
	unlocked_ = in.readUnsignedShort();
	total_ = in.readUnsignedShort();
	hasNext_ = in.readBoolean();
	// The name and count of the next goal are in the message only behind a true flag; reading them
	// without it would shift everything after.
	if (hasNext_) {
		nextName_ = in.readUTF();
		nextRequired_ = in.readUnsignedShort();
	}
	effectTier_ = in.readByte();
	effectStyle_ = in.readByte();
	effectColor_ = in.readInt();
	// The own aura shows only with a tier above 0 and the effects switched on.
	setAura(*Char::getMyChar(), effectTier_ > 0 && effectsEnabled_, effectTier_, effectStyle_, effectColor_);
	rows_ = readRows<CollectionRow>(in, [&] {
		// Braces evaluate from left to right, which keeps these reads in the order of the message;
		// the arguments of an ordinary call would not promise that.
		return CollectionRow{in.readShort(), in.readByte(), in.readByte(), in.readBoolean()};
	});
	// Emptied first, or an answer that ends here would leave the sets of the previous one on show.
	sets_ = {};
	if (in.available() > 0) // servers without sets end here
		sets_ = readRows<SetRow>(in, in.readUnsignedByte(), [&] { return readSet(in); });
	// Until this runs, visible_ still holds what was picked from the former rows_.
	filter();
}

MarroEquipmentCollectionScr::SetRow MarroEquipmentCollectionScr::readSet(myReader& in)
{
	SetRow set{in.readShort(),        in.readUTF(),  in.readUnsignedByte(), in.readUnsignedByte(),
			   in.readUnsignedByte(), in.readByte(), in.readInt()};
	set.items = readRows<SetItemData>(in, in.readUnsignedByte(), [&] {
		return SetItemData{in.readShort(), in.readByte(), in.readBoolean()};
	});
	set.tiers = readRows<SetTierData>(in, in.readUnsignedByte(), [&] {
		return SetTierData{in.readUnsignedByte(), readBonuses(in), in.readBoolean()};
	});
	return set;
}

void MarroEquipmentCollectionScr::tabChosen(int index)
{
	// A page without rowCount has no list here. Its tab opens the other screen and returns before
	// showTab(), so this one stays on the tab it had.
	if (!pages[index].rowCount)
		return GemInscriptionScr::gI().open();
	showTab(index);
	filter();
}

/** The first tab shows all, the others one group each. */
void MarroEquipmentCollectionScr::filter()
{
	// Tab 2 keeps the entries of group 2. On the tab of the sets the result is not painted, as
	// that page counts sets_.
	visible_ = rowsWhere(rows_, [&](const CollectionRow& entry) { return tab == 0 || entry.group == tab; });
}

int MarroEquipmentCollectionScr::entryColumns() const
{
	// The cells aim at this width but may be narrower: a panel of 760 gives 740 / 116 = 6 columns,
	// one of 300 gives 2, raised to 3.
	constexpr int cellWidth = 116;
	return std::clamp((panel().w - 20) / cellWidth, 3, 6);
}

/** In two rows where their names would not fit into one. */
Card MarroEquipmentCollectionScr::tabAt(int index) const
{
	constexpr int roomForAll = 440, inRow = 4;
	const Card frame = panel();
	if (frame.w >= roomForAll)
		return FeatureScr::tabAt(index);
	// Four tabs to a row, the rest below. In a panel 320 wide each gets 75, so index 5 lands in
	// the second column of the second row, at x 85 and y 47. That row ends at 61, just above the
	// summary at 62.
	const int width = (frame.w - 20) / inRow;
	return frame.part(10 + index % inRow * width, 32 + index / inRow * 15, width - 2, 14);
}

bool MarroEquipmentCollectionScr::isUnlocked(int itemId) const
{
	// Searches rows_ rather than visible_, as the result must not depend on the tab. An item that
	// the collection does not list counts as locked.
	const auto entry = std::ranges::find(rows_, itemId, &CollectionRow::itemId);
	return entry != rows_.end() && entry->unlocked;
}

SoftKeys MarroEquipmentCollectionScr::keys()
{
	// Action 0 asks for the data again, action 1 for the aura to be switched. Nothing is flipped
	// here: effectsEnabled_, and with it the label, changes when readAnswer() gets the new state.
	const auto sends = [](int action) {
		return [=] { Service::gI().requestMarroEquipmentCollection(action); };
	};
	return {request("Làm mới", sends(0)),
			request(effectsEnabled_ ? "Ẩn hào quang" : "Hiện hào quang", sends(1))};
}

void MarroEquipmentCollectionScr::paintAround(mGraphics& g, const Card& panel) const
{
	if (!isShowing())
		return;
	(this->*page().own.paintSummary)(g, panel.part(10, 62, 0, 30));
	// The painters index their list with selected and do not check it, so the range is tested
	// here; a filtered list may be shorter than the one before.
	if (selected != none && selected < rowCount())
		(this->*page().own.paintSelection)(g, panel.part(10, panel.h - 40, 0, 25));
}

void MarroEquipmentCollectionScr::paintEntrySummary(mGraphics& g, const Card& card) const
{
	paintSummary(g, card, text("Đã mở ", unlocked_, " / ", total_),
				 !systemEnabled_   ? "Hệ thống đang tạm đóng"
				 : effectsEnabled_ ? text("Hiệu ứng đang bật · Cấp ", effectTier_)
								   : "Hiệu ứng đang tắt",
				 hasNext_ ? text("Mốc kế: ", nextName_, " · ", nextRequired_, " món")
						  : "Đã hoàn thành toàn bộ mốc thưởng");
}

void MarroEquipmentCollectionScr::paintSetSummary(mGraphics& g, const Card& card) const
{
	const auto active = std::ranges::count_if(sets_, [](const SetRow& set) { return set.activeTier > 0; });
	paintSummary(g, card, text("Bộ phù hợp: ", sets_.size()), text("Đang kích hoạt: ", active, " bộ"),
				 "Mặc đúng 2/4/6 món cùng bộ để cộng dồn chỉ số");
}

void MarroEquipmentCollectionScr::paintChosenEntry(mGraphics& g, const Card& strip) const
{
	const CollectionRow& entry = visible_.elementAt(selected);
	// An item without a template gets no strip. A colour of 0 or less gives way to the default.
	if (const auto item = ItemTemplates::get(entry.itemId))
		paintStrip(g, strip, effectColor_ > 0 ? effectColor_ : 0x4CBBD2,
				   text(item->name, " · ", categoryName(entry.group, entry.weaponClass), " · ",
						entry.unlocked ? "Đã ghi danh" : "Chưa mở"));
}

void MarroEquipmentCollectionScr::paintChosenSet(mGraphics& g, const Card& strip) const
{
	const SetRow& set = sets_.elementAt(selected);
	paintStrip(g, strip, set.effectColor, text(set.name, " · ", tierBonus(set)));
}

/** What the next piece or two would give. */
std::string MarroEquipmentCollectionScr::tierBonus(const SetRow& set)
{
	// Takes the first enabled tier above the pieces worn, so the tiers need to come in rising
	// order. With tiers of 2, 4 and 6 and three pieces worn it names 4; with six worn none is
	// left.
	const auto next = std::ranges::find_if(
		set.tiers, [&](const SetTierData& tier) { return tier.enabled && tier.pieces > set.pieces; });
	if (next == set.tiers.end())
		return "Hào quang trọn bộ đang hoạt động";
	return text(next->pieces, " món: ", inWords(next->gives));
}

void MarroEquipmentCollectionScr::paintEntry(mGraphics& g, const Card& cell, int index) const
{
	const CollectionRow& entry = visible_.elementAt(index);
	const bool isSelected = index == selected;
	cell.paint(g,
			   isSelected       ? 0x234F68
			   : entry.unlocked ? 0x172D40
								: 0x121A24,
			   isSelected       ? 0x5ED5E8
			   : entry.unlocked ? 0x3D6D88
								: 0x303945);
	const auto item = ItemTemplates::get(entry.itemId);
	if (!item)
		return;
	paintItem(g, entry.itemId, cell.x + 18, cell.y + 22);
	// Painted after the icon, so that it lies on top and dims it.
	if (!entry.unlocked)
		paintVeil(g, cell.part(5, 6, 27, 31), 0.72f);
	paintLine(g, cell, 7, {mFont::tahoma_7_white, item->name}, {}, 38, 4);
	paintLine(g, cell, 23,
			  {mFont::tahoma_7_silver,
			   entry.unlocked ? text("Đã mở · Cấp ", item->level) : std::string("Chưa sở hữu")},
			  {}, 38, 4);
}

void MarroEquipmentCollectionScr::paintSet(mGraphics& g, const Card& row, int index) const
{
	constexpr int slotPitch = 38;
	const SetRow& set = sets_.elementAt(index);
	const bool isSelected = index == selected, isActive = set.activeTier > 0;
	const int border = isSelected ? 0x5ED5E8 : isActive ? set.effectColor : 0x334454;
	row.paint(g, isSelected ? 0x234F68 : isActive ? 0x173144 : 0x121D2A, border);
	paintStripe(g, row, border);
	// The width kept free of text on the right. Six pieces take 6 * 38 = 228, and each is 32 wide,
	// which leaves gaps of 6.
	const int pieces = set.items.size() * slotPitch;
	const std::string state =
		isActive ? text(" · Đã mở mốc ", set.activeTier) : std::string(" · Chưa cộng hưởng");
	paintLine(g, row, 6, {mFont::tahoma_7b_white, set.name}, {}, 10, pieces);
	paintLine(g, row, 25,
			  {isActive ? mFont::tahoma_7_blue1 : mFont::tahoma_7_silver,
			   text("Đang mặc ", set.pieces, "/6", state)},
			  {}, 10, pieces);
	for (int i = 0; i < set.items.size(); i++)
		paintPiece(g, row.part(row.w - pieces + i * slotPitch, 6, 32, 34), set.items.elementAt(i));
}

void MarroEquipmentCollectionScr::paintPiece(mGraphics& g, const Card& slot, const SetItemData& piece) const
{
	// Owned comes from rows_, worn from the set itself. Worn decides the colours, but the tick
	// needs both, and a piece that is not owned gets the veil instead.
	const bool isOwned = isUnlocked(piece.itemId);
	slot.paint(g,
			   piece.equipped ? 0x245F73
			   : isOwned      ? 0x1B3041
							  : 0x0B141D,
			   piece.equipped ? 0x66E5F2
			   : isOwned      ? 0x46647A
							  : 0x293643);
	paintItem(g, piece.itemId, slot.x + 16, slot.y + 17);
	if (!isOwned)
		paintVeil(g, slot.part(1, 1, 30, 32), 0.70f);
	else if (piece.equipped)
		slot.right(g, mFont::tahoma_7b_yellow, 5, 1, "✓");
}

} // namespace vestarn
