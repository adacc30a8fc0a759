/*
 * Lays out and paints the inventory pages: the bag's grid, the worn equipment around the figure,
 * and the companion pages. Places are computed from the room that below() leaves under the top
 * buttons, so the layout follows the size of the frame. Cells of all these pages are drawn through
 * paintThing. The two texts at the end read counters that MarroUtilityCenterScr stores when a
 * summary arrives.
 */
#include "features/MobileInventoryUI.h"

#include <algorithm>
#include <array>

#include "chars/Char.h"
#include "chars/CharItems.h"
#include "core/Text.h"
#include "data/Item.h"
#include "features/MarroUtilityCenterScr.h"
#include "front/Command.h"
#include "itempanels/Bag.h"
#include "itempanels/HubFigure.h"
#include "itempanels/HubTouchCells.h"
#include "shell/MarroUtil.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn::MobileInventoryUI {

namespace {

/** What the buttons along the top leave. */
Card below(const Card& frame) { return frame.part(6, 50, 0, frame.h - 55); }

// item may be null: then no count is drawn, but the box is, and so is the double outline of a
// selected cell.
void paintThing(mGraphics& g, const Card& cell, const Ref<Item>& item, bool isSelected)
{
	cell.paint(g, 0x001919, 0xBB6611);
	HubTouchCells::paintMobileEquipmentItem(g, item, cell.x, cell.y, cell.w);
	if (item)
		ItemPanel::paintCount(g, cell.part(0, 0, cell.w - 1, cell.h - 1), *item);
	if (!isSelected)
		return;
	g.setColor(0xFFE08A);
	g.drawRect(cell.x, cell.y, cell.w, cell.h);
	g.drawRect(cell.x + 1, cell.y + 1, cell.w - 2, cell.h - 2);
}

} // namespace

// --- the bag ---

Ref<Command> Bag::pageKey() { return vestarn::Bag::sortKey(); }

Ref<Command> Bag::actionKey()
{
	// Qualified, since plain Bag here means this page. Only the caption of the key is replaced,
	// not what it does.
	const Ref<Command> key = vestarn::Bag::selectKey(chosen<Item>());
	key->caption = "Thao tác vật phẩm";
	return key;
}

/** Rows of the same length, above a line with the money. */
MyVector<Grid> Bag::grids() const
{
	constexpr int smallest = 32, largest = 44, moneyHeight = 16;
	const Card room = below(frame());
	const int count = items() ? items().length() : 0;
	const int size = std::clamp(room.w / 6, smallest, largest);
	// Both divisions round up. In a room 300 wide, 13 items give size 44 and at most 6 a row, so 3
	// rows, which are then evened out to 5 columns: 5, 5 and 3. An empty bag still gets one row
	// and one column, which keeps the divisor above 0.
	const int most = std::max(1, room.w / size), rows = std::max(1, (count + most - 1) / most);
	const int columns = std::max(1, (count + rows - 1) / rows), width = columns * size;
	return {{.place = {room.x + (room.w - width) / 2, room.y, width + 1, room.h - moneyHeight},
			 .count = count,
			 .columns = columns,
			 .size = size,
			 .colour = -1,
			 .hasBar = true}};
}

void Bag::paintCell(mGraphics& g, const Card& cell, int index) const
{
	paintThing(g, cell.part(1, 1, cell.w - 3, cell.h - 3), at(index).as<Item>(), index == selected);
}

void Bag::paintFooter(mGraphics& g, const Card& frame) const
{
	using MarroUtil::numberToString;
	const CharItems& mine = OwnChar::items();
	// The grid ends 21 above the frame's bottom, as below() leaves 5 and grids() 16, so this line
	// starts just under it.
	const int y = frame.h - 19;
	frame.left(g, mFont::tahoma_7_white, 20, y, text(mResources::XU, ": ", numberToString(mine.xu)));
	frame.centre(g, mFont::tahoma_7_yellow, y, text(mResources::LUONG, ": ", numberToString(mine.luong)));
	frame.right(g, mFont::tahoma_7_white, 20, y, text(mResources::YEN, ": ", numberToString(mine.yen)));
}

// --- what is worn ---

namespace {

// The index is the slot number. slotCount comes from this list, and the rows come out whole only
// while it is a multiple of columnCount.
constexpr const char* equipmentLabels[] = {
	"Nón",  "Vũ khí", "Áo",       "Dây chuyền", "Găng",      "Nhẫn",    "Quần",     "Ngọc bội",
	"Giày", "Bùa",    "Thú nuôi", "Mặt nạ",     "Áo choàng", "Bảo tay", "Mắt thần", "Bí kíp"};
constexpr int slotCount = std::size(equipmentLabels), columnCount = 4, rowCount = slotCount / columnCount;

/** Clothes are even and stand left, from the outer column inwards; the others right. */
constexpr int columnOf(int slot)
{
	// Even slots 0 to 6 fill column 0 and 8 to 14 column 1; odd slots 1 to 7 fill column 3 and 9
	// to 15 column 2.
	const bool isInner = slot / 2 >= rowCount;
	return slot % 2 == 0 ? isInner : columnCount - 1 - isInner;
}
constexpr int rowOf(int slot) { return slot / 2 % rowCount; }
// The inverse of columnOf and rowOf: column 2, row 1 gives 2 * (1 + 4) + 1 = 11. The three must
// change together, or ways() would lead to the wrong slots.
constexpr int slotIn(int column, int row)
{
	const bool isRight = column >= columnCount / 2, isInner = column == 1 || column == 2;
	return 2 * (row + (isInner ? rowCount : 0)) + isRight;
}

} // namespace

std::span<const HubSlots::Ways> Equipment::ways() const
{
	// Worked out at compile time and static, so the returned span stays valid. Left, right and
	// down wrap round, while up from the first row leads to the title. From slot 0, down is 2,
	// left is 1 and right is 8.
	static constexpr auto from = [] {
		std::array<Ways, slotCount> all{};
		for (int slot = 0; slot < slotCount; slot++) {
			const int column = columnOf(slot), row = rowOf(slot);
			all.at(slot) = {.up = row == 0 ? titleRow : slotIn(column, row - 1),
							.down = slotIn(column, (row + 1) % rowCount),
							.left = slotIn((column + columnCount - 1) % columnCount, row),
							.right = slotIn((column + 1) % columnCount, row)};
		}
		return all;
	}();
	return from;
}

/** A slot with its name below. */
Card Equipment::slotReach(int slot) const
{
	constexpr int figure = 70, widest = 70;
	const Card room = below(frame());
	const int width = std::min(widest, (room.w - figure) / columnCount), height = room.h / rowCount;
	// Columns count -2, -1, 0, 1 from the middle, and half the figure's width pushes each side
	// outwards. With a width of 70 they begin at -175, -105, 35 and 105, which leaves 70 free for
	// the figure.
	const int fromMiddle = columnOf(slot) - columnCount / 2;
	const int x = room.x + room.w / 2 + fromMiddle * width + (fromMiddle < 0 ? -figure : figure) / 2;
	return {x, room.y + rowOf(slot) * height, width, height};
}

Card Equipment::slotPlace(int slot) const
{
	constexpr int nameHeight = 13, largest = 40;
	const Card reach = slotReach(slot);
	// The name needs 13 below the square: a reach 50 high gives a size of 37, and from 53 on it
	// stays 40.
	const int size = std::min(largest, reach.h - nameHeight);
	return {reach.x + (reach.w - size) / 2, reach.y, size, size};
}

void Equipment::paintBehind(mGraphics& g) const
{
	const Card room = below(frame());
	paintFigure(g, *shown, room.x + room.w / 2, room.y + room.h / 2 + 20);
}

void Equipment::paintSlot(mGraphics& g, int slot) const
{
	const Card cell = slotPlace(slot);
	paintThing(g, cell, at(slot).as<Item>(), slot == selected);
	cell.centre(g, mFont::tahoma_7_white, cell.h + 1, equipmentLabels[slot]);
}

Ref<Command> Equipment::pageKey()
{
	// The caption names the set to change to, not the one now shown.
	const bool isFirst = Hub::firstWorn == 0;
	return make<Command>(isFirst ? "Đổi sang trang bị 2" : "Đổi sang trang bị 1", switchSet);
}

// --- companions ---

template <class Page>
Card Companion<Page>::slotPlace(int slot) const
{
	constexpr int smallest = 24, largest = 48, gap = 6, values = 48;
	const Card room = below(this->frame());
	const int size = std::clamp((room.h - gap) / 2, smallest, largest);
	// In a room 400 by 150 the slots are 48 and the layout is 300 wide with 50 free at each side,
	// so the middle box gets 300 - 2 * 54 = 192.
	const int width = std::min(room.w, std::max(220, 2 * room.h)), left = room.x + (room.w - width) / 2;
	// Asked first, as the companion's box fills the middle; the rule below puts slots 0 and 1
	// left, later ones right, and odd ones in the lower row.
	if (slot == Page::companionSlot)
		return {left + size + gap, room.y, width - 2 * (size + gap), room.h - values};
	return {slot < 2 ? left : left + width - size, room.y + slot % 2 * (size + gap), size, size};
}

template <class Page>
void Companion<Page>::paintBehind(mGraphics& g) const
{
	const Card box = slotPlace(Page::companionSlot);
	this->paintValues(g, {box.x, box.y + box.h + 4, box.w, 3 * Page::rowHeight});
}

template <class Page>
void Companion<Page>::paintCell(mGraphics& g, const Card& cell, int index) const
{
	// The word template is needed because the type of at() depends on Page; without it the < would
	// be read as less-than.
	paintThing(g, cell, this->at(index).template as<Item>(), index == this->selected);
}

template <class Page>
void Companion<Page>::paintCompanion(mGraphics& g, const Card& box) const
{
	Page::paintCompanion(g, box);
	if (this->companion())
		this->paintName(g, box);
	else if (this->tab.page == Hub::mounts)
		box.centre(g, mFont::tahoma_7_grey, box.h / 2 - 3, "Chưa trang bị");
}

// The member templates are defined in this source, so these instantiations provide their code to
// whatever else uses the two pages.
template class Companion<MountPage>;
template class Companion<BeastPage>;

// --- what the utility centre has told ---

namespace {

using Centre = MarroUtilityCenterScr;

// The counters are static and outlast a change of character, so the id must match too. A counter
// of 0 counts as told and is shown; -1 is not.
bool isTold(int counter) { return Centre::SummaryPlayerId == Char::getMyChar()->charID && counter >= 0; }

} // namespace

std::string dailyText()
{
	return isTold(Centre::DailyRemaining)
			   ? text("Lượt nhiệm vụ còn: ", Centre::DailyRemaining, "/", Centre::DailyLimit)
			   : "Lượt nhiệm vụ: đang tải";
}

std::string dungeonText()
{
	return isTold(Centre::DungeonRemaining) ? text("Lượt hang động còn: ", Centre::DungeonRemaining)
											: "Lượt hang động: đang tải";
}

} // namespace vestarn::MobileInventoryUI
