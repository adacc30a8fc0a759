#include "gamescreen/GamePad.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "chars/Char.h"
#include "gamescreen/Images.h"
#include "gamescreen/TouchLayout.h"
#include "host/Device.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Res.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int radius = 30;
constexpr int deadZone = 4;

/** Each sector begins where the one before it ends. */
constexpr struct {
	int lastAngle;
	int logicalKey; // 6 right, 4 left, 1 up and left, 2 up, 3 up and right
} sectors[] = {{90, 6}, {200, 4}, {250, 1}, {290, 2}, {340, 3}, {360, 6}};

void press(int angle)
{
	for (const auto& [lastAngle, logicalKey] : sectors)
		if (angle <= lastAngle) {
			GameCanvas::keyHold[logicalKey] = GameCanvas::keyPressedz[logicalKey] = true;
			Char::getMyChar()->fightsOn = FightsOn::no;
			return;
		}
}

void releaseKeys()
{
	for (const int key : {Key::NUM1, Key::NUM2, Key::NUM3, Key::NUM4, Key::NUM6})
		GameCanvas::keyHold[key] = false;
}

/** While the thumb flies across the screen it steers nowhere, but for a character in the air. */
bool isSteady()
{
	constexpr int farthest = 2; // in one step
	const auto isFast = [](const Position& from, const Position& to) {
		return std::abs(from.x - to.x) > farthest && std::abs(from.y - to.y) > farthest;
	};
	const auto& drags = GameCanvas::arrPos;
	return Char::getMyChar()->statusMe == Char::A_JUMP ||
		   (!isFast(drags[2], drags[1]) && !isFast(drags[1], drags[0]));
}

} // namespace

void GamePad::update()
{
	if (host::isPC())
		return;
	if (!GameCanvas::isPointerDown || GameCanvas::isPointerJustRelease) {
		centre_ = knob_ = TouchLayout::restingStick();
		isHeld_ = false;
		releaseKeys();
		return;
	}
	const Position first(GameCanvas::pxFirst, GameCanvas::pyFirst);
	if (!TouchLayout::isForStick(first))
		return;
	if (!std::exchange(isHeld_, true))
		centre_ = knob_ = first;
	followThumb();
}

void GamePad::followThumb()
{
	const int dx = GameCanvas::px - centre_.x, dy = GameCanvas::py - centre_.y;
	releaseKeys();
	moveKnob(dx, dy);
	if ((std::abs(dx) > deadZone || std::abs(dy) > deadZone) && isSteady())
		press(Res::angle(dx, dy));
}

/** Under the thumb, or on the rim towards it. */
void GamePad::moveKnob(int dx, int dy)
{
	if (std::max(std::abs(dx), std::abs(dy)) > radius) {
		const int distance = Res::sqrt(std::int64_t{dx} * dx + std::int64_t{dy} * dy);
		dx = std::clamp(dx * radius / distance, -radius, radius);
		dy = std::clamp(dy * radius / distance, -radius, radius);
	}
	knob_ = Position(centre_.x + dx, centre_.y + dy);
}

void GamePad::paint(mGraphics& g) const
{
	if (host::isPC())
		return;
	g.drawImage(Images::imgAnalog1, centre_.x, centre_.y, mGraphics::CENTRED);
	g.drawImage(Images::imgAnalog2, knob_.x, knob_.y, mGraphics::CENTRED);
}

} // namespace vestarn
