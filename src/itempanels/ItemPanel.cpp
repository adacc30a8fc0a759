/*
 * Shows items in a grid and, on a wide enough screen, what is known of the chosen one beside it.
 * Derived panels supply the items, the action key and the footer; the base reads them through
 * virtual calls. advance() decides which boxes are filled and with what, and paint() only draws
 * what it left behind. On a narrow screen both skip the boxes, and softKeys() offers a key that
 * opens the same details as a panel of their own.
 */
#include "itempanels/ItemPanel.h"

#include <algorithm>

#include "chars/CharItems.h"
#include "core/Text.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Images.h"
#include "itempanels/ItemDetails.h"
#include "itempanels/UpgradeGlow.h"
#include "shell/MarroUtil.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

int colorOf(const Item& item)
{
	// Thirteen colours for upgrades 4 to 16: upgrade 4 takes entry 0, and 16 or more takes entry
	// 12. The table and the two bounds must change together.
	constexpr int colors[] = {0x092B09, 0x092B09, 0x0A300A, 0x0A300A, 0x331200, 0x331100, 0x401500,
							  0x4D1A00, 0x320033, 0x3C0033, 0x460033, 0x4D0008, 0x66000A};
	constexpr int least = 4, most = 16;
	if (item.isTypeMounts())
		return 0x001919;
	if (item.upgrade >= least)
		return colors[std::min(item.upgrade, most) - least];
	return item.isLock ? 0x001919 : 0x002F33;
}

} // namespace

void ItemPanel::created()
{
	// Runs one step at once, so goods are asked for and the boxes filled without waiting for the
	// next one.
	update();
	advance();
}

Card ItemPanel::place() const { return Panels::popup(175, 200, true); }

Card ItemPanel::infoPlace() const
{
	const Card frame = place();
	return frame.part(175, 33, frame.w - 179, 138);
}

MyVector<Grid> ItemPanel::grids() const
{
	constexpr int columns = 6, size = 28, leastCells = 30;
	const Card frame = place();
	// The count is rounded up to whole rows: 31 items give (31 + 5) / 6 * 6 = 36 cells. Below 30,
	// or while the items are missing, it stays at 30, which fills the five rows of the frame.
	const int known = items() ? items().length() : 0;
	return {{.place = {frame.x + 3, frame.y + 32, columns * size + 1, 5 * size + 1},
			 .count = std::max(leastCells, (known + columns - 1) / columns * columns),
			 .columns = columns,
			 .size = size}};
}

Ref<Shared> ItemPanel::at(int index) const
{
	// The grid has filler cells past the last item, so the index may lie outside the list. What a
	// panel holds is left out as well, which makes paintCell() draw its cell as an empty one.
	const Ref<Item> item = items().has(index) ? items()[index] : nullptr;
	return Panels::hold(item) ? nullptr : item;
}

void ItemPanel::updateKeys()
{
	GridPanel::updateKeys();
	if (tellsBeside())
		info_.updateKeys();
}

void ItemPanel::advance()
{
	if (!tellsBeside())
		return;
	constexpr int gap = 3, leastWidth = 90;
	const Card frame = place(), info = infoPlace();
	// With a view 480 wide and a frame that ends at 380, x is 383 and the room 480 - 383 - 6 = 91,
	// just enough for a second box.
	const int x = frame.x + frame.w + gap, room = GameScr::view.w - x - 2 * gap;
	const Ref<Item> item = chosen<Item>(), worn = wornInPlaceOf(item);
	hasWorn_ = worn && room >= leastWidth;
	// The worn item is told in one place only: in its own box when that fits, else in the box of
	// the chosen one.
	info_.show(item, info, hasWorn_ ? nullptr : worn, tellsNextLevel(item));
	if (hasWorn_)
		worn_.show(nullptr, {x, info.y, std::min(room, info.w), info.h}, worn);
}

bool ItemPanel::tellsBeside() const { return !Panels::isNarrow(); }

void ItemPanel::openDetails()
{
	const Ref<Item> item = chosen<Item>();
	if (!item)
		return;
	// Tells the details whether they still apply: this panel must be open and the same item
	// chosen. The weak reference keeps the test from holding the panel alive.
	const auto isThere = [me = Weak<ItemPanel>(self(this)), item] {
		const Ref<ItemPanel> panel = me.get();
		return panel && Panels::all().contains(panel) && panel->chosen<Item>() == item;
	};
	Panels::openOver<ItemDetails>(item, actionKey(), isThere, tellsNextLevel(item));
}

SoftKeys ItemPanel::softKeys()
{
	SoftKeys keys{.left = isJustEmptied() ? nullptr : actionKey(), .right = closeKey()};
	if (chosen<Item>() && !tellsBeside())
		keys.center = make<Command>(mResources::VIEW, this, &ItemPanel::openDetails);
	return keys;
}

void ItemPanel::paintIcon(mGraphics& g, const Card& cell, int id)
{
	SmallImage::drawSmallImageNew(g, id, cell.x + cell.w / 2, cell.y + cell.h / 2, mGraphics::TRANS_NONE,
								  mGraphics::CENTRED);
}

void ItemPanel::paintCount(mGraphics& g, const Card& cell, const Item& item)
{
	if (item.quantity <= 1)
		return;
	const mFont& font = *mFont::number_yellow;
	const std::string count = text(item.quantity);
	const int w = font.getWidth(count) + 2, h = font.getHeight() - 2;
	g.setColor(0x000001, 0.65f);
	g.fillRect(cell.x + cell.w - w, cell.y + cell.h - h, w, h);
	font.drawString(g, count, cell.x + cell.w - 1, cell.y + cell.h - font.getHeight(), mFont::RIGHT);
}

void ItemPanel::paintMoney(mGraphics& g, const Card& frame, int coins)
{
	using MarroUtil::numberToString;
	// Only the coins come from the caller; yen and luong are read from the player's own items.
	const CharItems& mine = OwnChar::items();
	const auto& font = mFont::tahoma_7_white;
	frame.left(g, font, 6, frame.h - 26, text(mResources::XU, ": ", numberToString(coins)));
	frame.right(g, font, 6, frame.h - 26, text(mResources::YEN, ": ", numberToString(mine.yen)));
	frame.centre(g, mFont::tahoma_7_yellow, frame.h - 16,
				 text(mResources::LUONG, ": ", numberToString(mine.luong)));
}

void ItemPanel::paintFooter(mGraphics& g, const Card& frame) const
{
	paintMoney(g, frame, OwnChar::items().xu);
}

void ItemPanel::paintCell(mGraphics& g, const Card& cell, int index) const
{
	constexpr int emptyCell = 154;
	const Ref<Item> item = at(index).as<Item>();
	// Painted from back to front, so the glow lies behind the icon and the count above it.
	cell.paint(g, item ? colorOf(*item) : emptyColor(index), index == selected ? 0xFFFFFF : 0xBB6611);
	paintIcon(g, cell, emptyCell);
	if (item) {
		// Mounts get no glow for their upgrade, just as colorOf() gives them one colour at any
		// level.
		UpgradeGlow::paint(g, cell, item->isTypeMounts() ? 0 : item->upgrade);
		paintIcon(g, cell, item->template_->iconID);
	}
	if (item)
		paintCount(g, cell, *item);
	if (index == selected)
		g.drawImage(Images::imgSelect, cell.x - 5, cell.y - 5);
}

void ItemPanel::paint(mGraphics& g) const
{
	GridPanel::paint(g);
	const Card frame = place();
	paintFooter(g, frame);
	if (!items())
		frame.part(3, 33, 168, 138).centre(g, mFont::tahoma_7b_white, 60, mResources::PLEASEWAIT);
	if (!tellsBeside())
		return;
	info_.paint(g);
	if (hasWorn_)
		worn_.paint(g);
}

} // namespace vestarn
