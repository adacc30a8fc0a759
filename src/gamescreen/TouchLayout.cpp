/*
 * Works out, from the size of the screen and the kind of device, where buttons and skill slots go
 * and how much room they leave. placeTouchControls writes the corners into shared positions;
 * functions such as autoButton and betweenThumbs derive their areas from these at each call. They
 * therefore need a placement first, and a new one whenever the screen changes its size.
 */
#include "gamescreen/TouchLayout.h"

#include <algorithm>

#include "chars/Char.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Images.h"
#include "gamescreen/Info.h"
#include "gamescreen/Screen.h"
#include "gamescreen/Shortcuts.h"
#include "host/Device.h"
#include "shell/Canvas.h"
#include "shell/Image.h"

namespace vestarn::TouchLayout {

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
};

/** Centres of the skill slots around the fire button of a phone. */
constexpr Corner ring[] = {{-65, -89}, {-24, -82}, {-105, -63}, {-116, -22}, {-72, -50}};
constexpr int halfSlot = 12;
constexpr int buttonSize = 34;

// With a view 400 by 240, {-50, -53} becomes 350, 187, while {54, -38} becomes 54, 202. 0 means
// the left or upper edge.
void put(int& x, int& y, Corner corner)
{
	x = corner.x < 0 ? view.w + corner.x : corner.x;
	y = corner.y < 0 ? view.h + corner.y : corner.y;
}

void placeButtons()
{
	// A PC gets only these two here; the other buttons keep whatever place they had.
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

// slotX runs 0, 30, 60 and leaves out the left edge of the row, which is in skillRow.x; slotY
// holds the full y.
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
		// The ring gives centres and the slots want corners, so half a slot comes off: {-24, -82}
		// becomes {-36, -94}, still counted from the right and bottom. Its five entries allow for
		// no more than five slots.
		for (int i = 0; i < slotX.length(); i++)
			put(slotX[i], slotY[i], {ring[i].x - halfSlot, ring[i].y - halfSlot});
	} else {
		skillRow.x = view.w / 2 - 5 * 25 / 2 - 15;
		placeSkillsInARow(view.h - 30);
	}
}

} // namespace

bool isSmallPhone() { return !host::isPC() && GameCanvas::w < 450; }

Card leftArea() { return {leftButton.x, leftButton.y, buttonSize, buttonSize}; }
Card upArea() { return {upButton.x, upButton.y, buttonSize, buttonSize}; }
Card rightArea() { return {rightButton.x - 5, rightButton.y, buttonSize + 6, buttonSize}; }

std::array<Arrow, 5> arrows()
{
	constexpr int slanting = 30;
	const int x = upButton.x, y = upButton.y;
	return {{{upArea(), 2},
			 {{x - slanting, y, slanting, buttonSize}, 1},
			 {{x + buttonSize, y, slanting, buttonSize}, 3},
			 {leftArea(), 4},
			 {rightArea(), 6}}};
}

Position restingStick() { return {60, GameCanvas::h - 60}; }

bool steers(const Position& touch)
{
	if (host::isPC() || Char::getMyChar()->isCaptcha)
		return false;
	if (isTouchKey)
		return std::ranges::any_of(arrows(), [&](const Arrow& arrow) { return arrow.card.holds(touch); });
	// Without arrows the lower left part belongs to the stick: on a screen 480 by 240, x up to 140
	// and y from 120.
	return touch.x <= GameCanvas::w / 2 - 100 && touch.y >= GameCanvas::h / 2;
}

int freeLeftEdge()
{
	constexpr int stick = 30, caption = 12;
	if (!GameCanvas::isTouch)
		return GameCanvas::h;
	if (host::isPC())
		return chatButton.y - caption;
	return isTouchKey ? upButton.y : restingStick().y - stick;
}

Position grindingButton()
{
	if (!host::isPC())
		return {view.w - 108, view.h - 112};
	const int half = Images::imgButton ? getImageWidth(Images::imgButton) / 2 : buttonSize / 2;
	return {half + (hpButton.x + mpButton.x) / 2, std::min(hpButton.y, mpButton.y) - 24};
}

Card autoButton()
{
	constexpr int narrow = 520, margin = 3, highest = 22, besideStick = 105, gap = 5;
	const int size = GameCanvas::w < narrow ? 38 : 42, lowest = GameCanvas::h - size - margin;
	// Keeps 5 clear of the right arrow: with that button at 87 this one starts at 82 + 40 + 5 =
	// 127; with 54 the sum is only 94, and 105 holds.
	if (!host::isPC())
		return {isTouchKey ? std::max(besideStick, rightArea().x + rightArea().w + gap) : besideStick, lowest,
				size, size};
	int x = 0, y = 0;
	if (findQuickHudAnchor(x, y)) {
		x -= size + 5;
		y += 30 - size / 2;
	} else {
		x = GameCanvas::w * 43 / 100 - size / 2;
		y = lowest;
	}
	// On a tiny screen the upper bound could fall below the lower one, which std::clamp doesn't
	// allow; the inner max prevents that.
	return {std::clamp(x, 4, std::max(4, GameCanvas::w - size - 4)),
			std::clamp(y, highest, std::max(highest, lowest)), size, size};
}

Span betweenThumbs()
{
	constexpr int stick = 95, farFromStick = 125, margin = 4;
	if (host::isPC())
		return {0, view.w};
	return {isSmallPhone() ? stick : farFromStick, std::min(hpButton.x, mpButton.x) - margin};
}

// On a small phone with a view 400 wide and both potions at 227, the line runs from 95 to 223 and
// is 128 wide.
Card lineBetweenThumbs(int height)
{
	const Card button = autoButton();
	const int left = isSmallPhone() ? betweenThumbs().left : button.x + button.w + 5;
	const int y = isSmallPhone() ? button.y - height - 1 : GameCanvas::h - 48;
	return {left, y, betweenThumbs().right - left, height};
}

// On a phone it hangs on Info::height, so a change of that calls for another placement.
void placeChatButton()
{
	chatButton = host::isPC() ? Position(40, hpButton.y + 2) : Position(view.w - 100, Info::height + 2);
}

// The buttons come first, because on a PC the chat button takes its height from hpButton.
void placeTouchControls()
{
	placeButtons();
	placeChatButton();
	placeSkills();
}

} // namespace vestarn::TouchLayout
