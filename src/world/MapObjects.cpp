/*
 * Implements things placed on a map: dropped items, decoys, eggs and decorations. Items and eggs
 * are small state machines, where update moves them and changes their status and paint only reads
 * the result. A picked-up item takes itself out of the world's list, and an egg wakes the monster
 * it refers to, if that still exists.
 */
#include "world/MapObjects.h"

#include <algorithm>

#include "chars/Char.h"
#include "core/Clock.h"
#include "data/ItemRecords.h"
#include "gamescreen/Images.h"
#include "gamescreen/World.h"
#include "shell/Canvas.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "world/Mob.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

constexpr std::int64_t ownersTime = 14'999;

/** One step toward an end, never past it; without speed it is there at once. */
int nearer(int place, int end, int speed)
{
	if (speed == 0)
		return end;
	return speed > 0 ? std::min(place + speed, end) : std::max(place + speed, end);
}

} // namespace

ItemMap::ItemMap(int itemMapID, int itemTemplateID, int x, int y, int xEnd, int yEnd)
	: itemMapID(itemMapID), template_(ItemTemplates::get(itemTemplateID)), x(xEnd), y(y), xEnd(xEnd),
	  yEnd(yEnd), vy(5), status(0), TimeStart(Clock::steady())
{}

ItemMap::ItemMap(int itemMapID, int itemTemplateID, int x, int y)
	: itemMapID(itemMapID), template_(ItemTemplates::get(itemTemplateID)), x(x), y(y), xEnd(x), yEnd(y),
	  status(1)
{}

void ItemMap::setPoint(int xEnd, int yEnd)
{
	this->xEnd = xEnd;
	this->yEnd = yEnd;
	// A quarter of the distance, rounded down, is the speed for each update. A distance of 40
	// takes 4 updates, 7 gives speed 1 and takes 7, and 3 gives speed 0, which nearer treats as
	// arrival at once.
	vx = (xEnd - x) >> 2;
	vy = (yEnd - y) >> 2;
	status = 2;
}

void ItemMap::update()
{
	// Tested before moving, so the item spends one update at its goal before it goes. The player's
	// focus is dropped with it.
	if (status == 2 && x == xEnd && y == yEnd) {
		GameScr::vItemMap.removeElement(this);
		if (const auto& me = Char::getMyChar(); me->itemFocus == this)
			me->itemFocus = nullptr;
		return;
	}
	if (status > 0) {
		x = nearer(x, xEnd, vx);
		y = nearer(y, yEnd, vy);
	} else if (status -= 4; status <= -16) {
		// The pop runs through -4, -8 and -12, which paint adds to y, and ends at -16. Moving y up
		// by the 12 last shown keeps the picture from jumping before it falls to yEnd.
		status = 1;
		y -= 12;
	}
	if (GameCanvas::gameTick % 5 == 0)
		frame = (frame + 1) % 3;
}

void ItemMap::paint(mGraphics& g) const
{
	const int bottom = y + std::min(status, 0);
	if (imgCaptcha)
		return g.drawImage(imgCaptcha, x, bottom, mGraphics::ON_FEET);
	if (template_)
		SmallImage::drawSmallImage(g, template_->iconID, x, bottom, 0, mGraphics::ON_FEET);
	if (status != 2 && Char::getMyChar()->itemFocus == this)
		SmallImage::drawSmallImage(g, GameScr::focusArrow, x, y - 20, 0, mGraphics::CENTRED);
}

bool ItemMap::isNoMyItem() const { return Clock::steady() - TimeStart > ownersTime; }

bool ItemMap::isRefused() const
{
	constexpr std::int64_t aMinute = 60'000;
	const std::int64_t since = Clock::steady() - askedForAt;
	// True between one second and one minute after asking: 500 ms is too early for an answer,
	// 5'000 counts, and at 60'000 the item may be tried again.
	return askedForAt != 0 && since > answerTime && since < aMinute;
}

BuNhin::BuNhin(std::string name, int x, int y) : x(x), y(y), name(std::move(name)) {}

void BuNhin::doInjure() { isInjure = true; }
bool BuNhin::isPaint() const { return GameCanvas::isPaint(x, y); }

void BuNhin::paint(mGraphics& g) const
{
	if (!isPaint())
		return;
	mFont::tahoma_7_yellow->drawString(g, name, x, y - 32, mFont::CENTER, mFont::tahoma_7_grey);
	SmallImage::drawSmallImage(g, 1180, x, y, 0, mGraphics::ON_FEET);
	if (flashes)
		SmallImage::drawSmallImage(g, 288, x, y, 0, mGraphics::ON_FEET);
}

void BuNhin::advance()
{
	// A hit taken off the screen is kept until the decoy is visible; the flash then lasts until
	// the next step.
	if (isPaint())
		flashes = std::exchange(isInjure, false);
}

EggMonters::EggMonters(int x, int y, Weak<Mob> owner) : x(x), y(y), owner(std::move(owner)) {}

bool EggMonters::isPaint() const
{
	const Ref<Mob> hatching = owner.get();
	return GameCanvas::isPaint(x, y) && (!hatching || hatching->status != Mob::MA_NOTACTIVE);
}

void EggMonters::update()
{
	if (!isPaint())
		return;
	if (status == EGG_FLY) {
		y += ++vy;
		frame = (frame + 1) % 4;
		// The frame reached in flight, 0 to 3, carries over into breaking, so hatching takes 6 to
		// 3 further updates. At lastFrame the counting stops, which wakes the owner just once.
		if (TileMap::tileTypeAt(x, y, TileMap::T_TOP)) {
			status = EGG_BREAK;
			vy = 0;
		}
	} else if (status == EGG_BREAK && !isHatched() && ++frame == lastFrame) {
		if (const Ref<Mob> hatched = owner.get())
			hatched->status = Mob::MA_WALK;
	}
}

void EggMonters::paint(mGraphics& g) const
{
	constexpr int edge = 32;
	if (isPaint())
		g.drawRegion(Images::imgEggMonters, 0, frame * edge, edge, edge, 0, x, y, mGraphics::ON_FEET);
}

ItemTree::ItemTree(int x, int y, int idTree)
	: idTree(idTree), xTree(x * TileMap::size + 12), yTree(y * TileMap::size + 26)
{}

void ItemTree::paint(mGraphics& g) const
{
	if (const Ref<Image>& picture = TileMap::itemMap.get(idTree))
		g.drawImage(picture, xTree, yTree, mGraphics::ON_FEET);
}

} // namespace vestarn
