#include <algorithm>

#include "gamescreen/Camera.h"
#include "gamescreen/Shortcuts.h"
#include "gamescreen/Touch.h"
#include "host/Device.h"
#include "shell/Canvas.h"
#include "shell/Card.h"

namespace vestarn::Touch {

using namespace GameScr;
using namespace Shortcuts;

namespace {

/** The upper left corner of a button; below 0 counted from the right or bottom edge. */
struct Corner {
	int x, y;
};

struct Anchor {
	int *x, *y;
	Corner narrow, middle, wide; // phones up to 359, up to 449, from 450 on
};

const Anchor phoneAnchors[] = {
	{&leftButton.x, &leftButton.y, {1, -38}, {1, -38}, {11, -38}},
	{&rightButton.x, &rightButton.y, {42, -38}, {54, -38}, {87, -38}},
	{&upButton.x, &upButton.y, {22, -69}, {28, -74}, {50, -84}},
	{&fireButton.x, &fireButton.y, {-50, -53}, {-50, -53}, {-54, -53}},
	{&hpButton.x, &hpButton.y, {-173, -84}, {-173, -84}, {-173, -84}},
	{&mpButton.x, &mpButton.y, {-173, -41}, {-173, -41}, {-173, -41}},
	{&targetButton.x, &targetButton.y, {-37, -89}, {-49, -156}, {-49, -156}},
	{&chatButton.x, &chatButton.y, {-100, 2}, {-100, 2}, {-100, 2}},
};

/** Centres of the skill slots around the fire button of a phone. */
constexpr Corner ring[] = {{-65, -89}, {-24, -82}, {-105, -63}, {-116, -22}, {-72, -50}};
constexpr int halfSlot = 12;
constexpr int buttonSize = 34;

void put(int& x, int& y, Corner corner)
{
	x = corner.x < 0 ? view.w + corner.x : corner.x;
	y = corner.y < 0 ? view.h + corner.y : corner.y;
}

void placeButtons()
{
	if (host::isPC()) {
		put(hpButton.x, hpButton.y, {-85, -37});
		put(mpButton.x, mpButton.y, {-40, -37});
		return;
	}
	for (const Anchor& anchor : phoneAnchors)
		put(*anchor.x, *anchor.y,
			GameCanvas::w < 360   ? anchor.narrow
			: GameCanvas::w < 450 ? anchor.middle
								  : anchor.wide);
}

void placeSkillsInARow(int y)
{
	skillRow.y = y;
	for (int i = 0; i < slotX.length(); i++) {
		slotX[i] = 30 * i;
		slotY[i] = y;
	}
}

void placeSkills()
{
	slotX = slotY = Array<int>(onScreenSkill.length());
	if (!GameCanvas::isTouch) {
		skillRow.x = 0;
		for (int i = 0; i < slotX.length(); i++) {
			slotX[i] = 2;
			slotY[i] = 2 + 25 * i;
		}
	} else if (GameCanvas::isTouchControlSmallScreen) {
		skillRow.x = 2;
		placeSkillsInARow(55);
	} else if (!host::isPC() && GameCanvas::isTouchControl) {
		skillRow.x = 0;
		for (int i = 0; i < slotX.length(); i++)
			put(slotX[i], slotY[i], {ring[i].x - halfSlot, ring[i].y - halfSlot});
	} else {
		skillRow.x = view.w / 2 - 5 * 25 / 2 - 15;
		placeSkillsInARow(view.h - 30);
	}
}

} // namespace

bool isSmallPhone() { return !host::isPC() && GameCanvas::w < 450; }

Span betweenThumbs()
{
	constexpr int stick = 95, farFromStick = 125, margin = 4;
	if (host::isPC())
		return {0, view.w};
	return {isSmallPhone() ? stick : farFromStick, std::min(hpButton.x, mpButton.x) - margin};
}

Card leftArea() { return {leftButton.x, leftButton.y, buttonSize, buttonSize}; }
Card upArea() { return {upButton.x, upButton.y, buttonSize, buttonSize}; }
Card rightArea() { return {rightButton.x - 5, rightButton.y, buttonSize + 6, buttonSize}; }

void placeTouchControls()
{
	placeButtons();
	placeSkills();
}

} // namespace vestarn::Touch
