/*
 * Turns a touch in the lower left of a phone's screen into held direction keys. While the finger
 * is down, update() keeps the centre where the touch began, and followPointer() measures the
 * offset from it, moves the knob and presses the key of the sector. When the finger lifts, the
 * knob goes back to its resting place and the keys are let go.
 */
#include <array>
#include <cstdlib>

#include "chars/Char.h"
#include "gamescreen/Images.h"
#include "host/Device.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Res.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int deadZone = 4;

/** Each sector begins where the one before it ends. */
constexpr struct {
	// Inclusive: 225 passes 90 and 200 and stops at 250, so key 1, while 90 itself still gives 6.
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

} // namespace

void GamePad::update()
{
	if (host::isPC())
		return;
	if (!GameCanvas::isPointerDown || GameCanvas::isPointerJustRelease) {
		centreX = knobX = 60;
		centreY = knobY = GameCanvas::h - 60;
		isGamePad = false;
		resetHold();
		return;
	}
	xTemp = GameCanvas::pxFirst;
	yTemp = GameCanvas::pyFirst;
	// Judged by where the touch began, so a drag may leave this corner and still steer.
	if (xTemp > GameCanvas::w / 2 - 100 || yTemp < GameCanvas::h / 2)
		return;
	if (!isGamePad) {
		centreX = knobX = xTemp;
		centreY = knobY = yTemp;
		isGamePad = true;
	}
	followPointer();
}

void GamePad::followPointer()
{
	deltaX = GameCanvas::px - centreX;
	deltaY = GameCanvas::py - centreY;
	delta = deltaX * deltaX + deltaY * deltaY;
	distance = Res::sqrt(delta);
	// Lets go of the last step's key first: a new direction replaces it, and the dead zone leaves
	// none held.
	resetHold();
	moveKnob();
	if (std::abs(deltaX) <= deadZone && std::abs(deltaY) <= deadZone)
		return;
	angle = Res::angle(deltaX, deltaY);
	if (checkPointerMove(2))
		press(angle);
}

/** Under the finger, or on the rim towards it. */
void GamePad::moveKnob()
{
	const auto isInBox = [&](int x, int y) {
		return Res::inRect(centreX - radius, centreY - radius, 2 * radius, 2 * radius, x, y);
	};
	knobX = GameCanvas::px;
	knobY = GameCanvas::py;
	if (isInBox(knobX, knobY))
		return;
	// An offset of (30, 40) has distance 50; a radius of 25 would put the knob at (15, 20) from
	// the centre.
	if (distance != 0) {
		knobX = centreX + deltaX * radius / distance;
		knobY = centreY + deltaY * radius / distance;
	}
	if (distance == 0 || !isInBox(knobX, knobY)) {
		knobX = lastKnobX;
		knobY = lastKnobY;
	}
}

void GamePad::resetHold()
{
	for (const int key : {Key::NUM1, Key::NUM2, Key::NUM3, Key::NUM4, Key::NUM6})
		GameCanvas::keyHold[key] = false;
}

bool GamePad::checkPointerMove(int distance) const
{
	if (host::isPC())
		return false;
	if (Char::getMyChar()->statusMe == Char::A_JUMP)
		return true;
	// Both axes must exceed the distance: with 2, a move of (3, 3) is fast and one of (10, 0) is
	// not.
	const auto isFast = [&](const Position& from, const Position& to) {
		return std::abs(from.x - to.x) > distance && std::abs(from.y - to.y) > distance;
	};
	const auto& drags = GameCanvas::arrPos;
	return !isFast(drags[2], drags[1]) && !isFast(drags[1], drags[0]);
}

void GamePad::paint(mGraphics& g) const
{
	if (host::isPC())
		return;
	g.drawImage(Images::imgAnalog1, centreX, centreY, mGraphics::CENTRED);
	g.drawImage(Images::imgAnalog2, knobX, knobY, mGraphics::CENTRED);
}

} // namespace vestarn
