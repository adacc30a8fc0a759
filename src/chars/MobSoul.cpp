/*
 * Moves orbs that stay in GameScr::vMobSoul until they leave it. The constructor decides the
 * course: a single orb rises to top_ and then follows a character, while five drift upward
 * together and have nobody to follow. update picks the phase from count_ and rises_.
 */
#include "chars/MobSoul.h"

#include <cstdlib>

#include "chars/Char.h"
#include "gamescreen/World.h"
#include "shell/Canvas.h"
#include "shell/Res.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"

namespace vestarn {

MobSoul::MobSoul(int x, int y, Ref<Char> c)
	: to_(std::move(c)), count_(1), middle_(x), top_(y - 20 - Res::random(40))
{
	orbs_[0] = {x, y};
}

MobSoul::MobSoul(int cx, int cy) : count_(static_cast<int>(orbs_.size())), middle_(cx), top_(0)
{
	for (int i = 0; i < count_; i++)
		orbs_[i] = {cx - 20 + Res::random(40), cy - 10, i % 2 == 0 ? 1 : -1};
}

void MobSoul::leave() { GameScr::vMobSoul.removeElement(this); }

void MobSoul::update()
{
	const Ref<MobSoul> flying = self(this); // the list drops it at the end
	if (count_ > 1)
		return scatter();
	if (!rises_)
		return follow();
	Orb& orb = orbs_[0];
	orb.y -= 2;
	orb.x += 1 - GameCanvas::gameTick % 3;
	rises_ = orb.y > top_;
}

void MobSoul::follow()
{
	constexpr int near = 50, arrived = 9, rest = 5;
	Orb& orb = orbs_[0];
	const int dx = to_->cx - orb.x, dy = to_->cy - orb.y;
	// After 100 steps the chase is given up: the orb sits on the character for a few steps and
	// leaves, even if he outran it.
	if (--stepsLeft_ < 0) {
		orb.x = to_->cx;
		orb.y = to_->cy - to_->ch / 2;
		if (stepsLeft_ < -rest)
			leave();
		return;
	}
	// A quarter of the way when near on either axis, else a tenth: 40 gives 10, 200 gives 20.
	// Under 4 the division yields 0, but by then it has arrived on that axis.
	const int part = std::abs(dx) <= near || std::abs(dy) <= near ? 4 : 10;
	orb.x += dx / part;
	orb.y += dy / part;
	if (std::abs(to_->cx - orb.x) <= arrived && std::abs(to_->cy - orb.y) <= arrived)
		leave();
}

void MobSoul::scatter()
{
	constexpr int drift = 20;
	bool isGone = false;
	for (Orb& orb : orbs_) {
		orb.x += orb.dir;
		orb.y -= GameCanvas::gameTick % 5;
		if (std::abs(orb.x - middle_) >= drift)
			orb.dir = orb.x < middle_ ? 1 : -1;
		// The first orb above the map takes all five with it.
		isGone |= orb.y < top_;
	}
	if (isGone)
		leave();
}

void MobSoul::paint(mGraphics& g) const
{
	const int picture = GameCanvas::gameTick % 5 < 3 ? 1434 : 1433;
	for (int i = 0; i < count_; i++)
		SmallImage::drawSmallImage(g, picture, orbs_[i].x, orbs_[i].y, mGraphics::TRANS_NONE,
								   mGraphics::CENTRED);
}

} // namespace vestarn
