#include "gamescreen/GamePad.h"

#include <algorithm>
#include <cstdlib>

#include "chars/Char.h"
#include "gamescreen/Combat.h"
#include "gamescreen/Images.h"
#include "gamescreen/TouchLayout.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Res.h"
#include "shell/mGraphics.h"

namespace vestarn::GamePad {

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
			Combat::resetAuto();
			return;
		}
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

/** Under the thumb, or on the rim towards it. */
Position knob(const GameCanvas::Thumb& thumb)
{
	int dx = thumb.now.x - thumb.first.x, dy = thumb.now.y - thumb.first.y;
	if (std::max(std::abs(dx), std::abs(dy)) > radius) {
		const int distance = Res::sqrt(std::int64_t{dx} * dx + std::int64_t{dy} * dy);
		dx = std::clamp(dx * radius / distance, -radius, radius);
		dy = std::clamp(dy * radius / distance, -radius, radius);
	}
	return {thumb.first.x + dx, thumb.first.y + dy};
}

} // namespace

void update()
{
	const auto& thumb = GameCanvas::thumb;
	if (!thumb)
		return;
	GameCanvas::stopSteering();
	const int dx = thumb->now.x - thumb->first.x, dy = thumb->now.y - thumb->first.y;
	if ((std::abs(dx) > deadZone || std::abs(dy) > deadZone) && isSteady())
		press(Res::angle(dx, dy));
}

void paint(mGraphics& g)
{
	const auto& thumb = GameCanvas::thumb;
	const Position centre = thumb ? thumb->first : TouchLayout::restingStick();
	const Position top = thumb ? knob(*thumb) : centre;
	g.drawImage(Images::imgAnalog1, centre.x, centre.y, mGraphics::CENTRED);
	g.drawImage(Images::imgAnalog2, top.x, top.y, mGraphics::CENTRED);
}

} // namespace vestarn::GamePad
