/*
 * Flies an arrow to its target and lets the shooter's hit fall when the flight ends. Each update
 * looks up the target anew, so the arrow follows one that moves, and goes one step nearer on both
 * axes. It ends on a hit, when its life runs out or when there is no target; endMe strikes in all
 * three cases.
 */
#include "chars/Arrow.h"

#include <cstdlib>
#include <optional>

#include "chars/Char.h"
#include "chars/CharFocus.h"
#include "chars/CharSkills.h"
#include "chars/Flight.h"
#include "data/PaintRecords.h"
#include "shell/Res.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"
#include "world/Mob.h"

namespace vestarn {

namespace {

struct Aim {
	int x, y, w, h;

	bool isHitAt(int atX, int atY) const { return std::abs(atX - x) <= w / 4 && std::abs(atY - y) <= h / 4; }
};

std::optional<Aim> aimOf(const Char& shooter)
{
	// A target set on the shooter goes before the one in focus.
	const Ref<Shared> ordered = shooter.target.get(), target = ordered ? ordered : inFocus(shooter);
	if (const Ref<Mob> mob = target.as<Mob>())
		return Aim{mob->x, mob->y - mob->h / 4, mob->w, mob->h};
	if (const Ref<Char> other = target.as<Char>())
		return Aim{other->cx, other->cy - other->ch / 4, other->cw, other->ch};
	return std::nullopt;
}

/** Faster from afar; the last pixels at once. */
void approach(int& place, int target, int& rest, int shift)
{
	const int way = target - place;
	if (std::abs(way) <= 4) {
		place = target;
		return;
	}
	// The part below a whole pixel is carried over: with 101 to go and shift 4, 404 sixteenths
	// make 25 pixels and leave 4 for the next step.
	const int step = rest + 4 * way;
	place += step >> shift;
	rest = step & 15;
}

} // namespace

void Arrow::update()
{
	const Ref<Arrow> flying = self(this); // its owner drops it at the end
	const auto aim = aimOf(*charBelong.get());
	if (!aim)
		return endMe();
	axTo = aim->x;
	ayTo = aim->y;
	const int shift = axTo - ax + ayTo - ay > 59 ? 4 : 3;
	approach(ax, axTo, restX_, shift);
	approach(ay, ayTo, restY_, shift);
	if (--life <= 0 || aim->isHitAt(ax, ay))
		endMe();
}

void Arrow::endMe()
{
	const Ref<Char> owner = charBelong.get();
	owner->arrow = nullptr;
	owner->strike();
	if (owner->me)
		saveLoadPreviousSkill(*owner);
}

void Arrow::paint(mGraphics& g) const
{
	// The height is subtracted the other way round because y grows downwards.
	const auto [picture, transform] = FlightView::of(Res::angle(axTo - ax, ay - ayTo));
	SmallImage::drawSmallImage(g, look->imgId[picture], ax, ay, transform, mGraphics::CENTRED);
}

} // namespace vestarn
