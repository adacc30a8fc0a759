#include <algorithm>

#include "gamescreen/Camera.h"
#include "gamescreen/Screen.h"
#include "gamescreen/Touch.h"
#include "shell/Canvas.h"
#include "shell/Card.h"
#include "shell/Main.h"

namespace vestarn::GameScr {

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
	{&xL, &yL, {1, -38}, {1, -38}, {11, -38}},           {&xR, &yR, {42, -38}, {54, -38}, {87, -38}},
	{&xU, &yU, {22, -69}, {28, -74}, {50, -84}},         {&xF, &yF, {-50, -53}, {-50, -53}, {-54, -53}},
	{&xHP, &yHP, {-173, -84}, {-173, -84}, {-173, -84}}, {&xMP, &yMP, {-173, -41}, {-173, -41}, {-173, -41}},
	{&xTG, &yTG, {-37, -89}, {-49, -156}, {-49, -156}},  {&xC, &yC, {-100, 2}, {-100, 2}, {-100, 2}},
};

/** Centres of the skill slots around the fire button of a phone. */
constexpr Corner ring[] = {{-65, -89}, {-24, -82}, {-105, -63}, {-116, -22}, {-72, -50}};
constexpr int halfSlot = 12;
constexpr int buttonSize = 34;

void put(int& x, int& y, Corner corner)
{
	x = corner.x < 0 ? gW + corner.x : corner.x;
	y = corner.y < 0 ? gH + corner.y : corner.y;
}

void placeButtons()
{
	yTouchBar = gH - 88;
	if (Main::isPC) {
		put(xHP, yHP, {-85, -37});
		put(xMP, yMP, {-40, -37});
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
	ySkill = y;
	for (int i = 0; i < xS.length(); i++) {
		xS[i] = 30 * i;
		yS[i] = y;
	}
}

void placeSkills()
{
	xS = yS = Array<int>(onScreenSkill.length());
	if (!GameCanvas::isTouch) {
		xSkill = 0;
		for (int i = 0; i < xS.length(); i++) {
			xS[i] = 2;
			yS[i] = 2 + 25 * i;
		}
	} else if (GameCanvas::isTouchControlSmallScreen) {
		xSkill = 2;
		placeSkillsInARow(55);
	} else if (!Main::isPC && GameCanvas::isTouchControl) {
		xSkill = 0;
		for (int i = 0; i < xS.length(); i++)
			put(xS[i], yS[i], {ring[i].x - halfSlot, ring[i].y - halfSlot});
	} else {
		xSkill = gW2 - 5 * 25 / 2 - 15;
		placeSkillsInARow(yTouchBar + 58);
	}
}

} // namespace

bool isSmallPhone() { return !Main::isPC && GameCanvas::w < 450; }

Span betweenThumbs()
{
	constexpr int stick = 95, farFromStick = 125, margin = 4;
	if (Main::isPC)
		return {0, gW};
	return {isSmallPhone() ? stick : farFromStick, std::min(xHP, xMP) - margin};
}

Card leftButton() { return {xL, yL, buttonSize, buttonSize}; }
Card upButton() { return {xU, yU, buttonSize, buttonSize}; }
Card rightButton() { return {xR - 5, yR, buttonSize + 6, buttonSize}; }

void placeTouchControls()
{
	placeButtons();
	placeSkills();
}

} // namespace vestarn::GameScr
