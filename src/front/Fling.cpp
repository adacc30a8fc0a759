/*
 * Turns a finger's path along one axis into scrolling. press() follows the finger, release() tells
 * a tap, a long press and a drag apart, and step() moves the content once the finger is gone.
 * offset is what shows, target where it is heading; target stays within 0 and limit, while offset
 * may overshoot.
 */
#include "front/Fling.h"

#include <algorithm>
#include <cstdlib>

#include "shell/Res.h"

namespace vestarn {

namespace {

constexpr int tapReach = 19;
constexpr int restingSteps = 5;
constexpr int flingReach = 10;
constexpr int flingSpeed = 1000;
constexpr int nowhere = -100'000;

} // namespace

void Fling::press(int pointer, bool isInside)
{
	hasMoved_ = false;
	if (!isPressed_) {
		if (!isInside)
			return;
		isPressed_ = true;
		// A touch that stops a glide counts as a drag on release, never as a tap or long press.
		beganGliding_ = speed_ != 0;
		speed_ = 0;
		first_ = pointer;
		isUsed_ = false;
		last_.fill(pointer);
		return;
	}

	time_++;
	const int moved = pointer - last_[0];
	hasMoved_ = moved != 0;
	if (hasMoved_)
		isUsed_ = false; // what the long press meant is no longer under the finger
	last_[2] = last_[1];
	last_[1] = last_[0];
	last_[0] = pointer;
	target = clamped(target - moved);
	// Beyond an end the content follows at half speed: at offset -10 a move of 8 gives -14.
	offset -= offset < 0 || offset > limit ? moved / 2 : moved;
}

bool Fling::takeLongPress()
{
	if (!isPressed_ || time_ <= restingSteps || beganGliding_ || last_[0] != first_)
		return false;
	isUsed_ = true;
	// Keeps the same press from being reported twice, and from ending as a tap if the finger moves
	// on.
	first_ = nowhere;
	return true;
}

Fling::Release Fling::release(int pointer, bool isClick)
{
	// A press and release between two steps still counts.
	if (!isPressed_)
		press(pointer, isClick);
	if (!isPressed_)
		return none;
	cancel();
	if (beganGliding_)
		return drag;
	if (isUsed_)
		return longPress;
	if (std::abs(pointer - last_[0]) <= tapReach && std::abs(pointer - first_) <= tapReach) {
		target = clamped(offset);
		return tap;
	}

	if (offset < 0 || offset > limit) {
		target = clamped(offset);
	} else {
		const int way = pointer - last_[2];
		// From 130 to 150 the way is 20, so the content runs on towards smaller offsets.
		speed_ = way > flingReach ? -flingSpeed : way < -flingReach ? flingSpeed : 0;
	}
	return drag;
}

void Fling::cancel()
{
	isPressed_ = false;
	hasMoved_ = false;
	time_ = 0;
}

void Fling::step()
{
	if (isPressed_)
		return;
	target = clamped(target); // what it shows may have become shorter
	if (speed_ != 0) {
		const int next = target + speed_ / 100;
		target = clamped(next);
		if (target == next)
			offset = next;
		// Speed 1000 moves 10, then falls to 900 and 810; at 111 or less it ends.
		speed_ = std::abs(speed_ * 9) >= 1000 ? speed_ * 9 / 10 : 0;
	}
	Res::follow(offset, target, rest_);
}

void Fling::aimAt(int newOffset) { target = clamped(newOffset); }

void Fling::jumpTo(int newOffset) { offset = target = clamped(newOffset); }

// std::clamp needs ordered bounds, so a negative limit counts as 0.
int Fling::clamped(int value) const { return std::clamp(value, 0, std::max(0, limit)); }

} // namespace vestarn
