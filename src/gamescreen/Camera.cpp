/*
 * Keeps the rectangle of the map that is seen and derives from it the range of tiles to show.
 * loadCamera() computes sizes and limits and places the view at the own character; updateCamera()
 * then moves it towards the goal, or shakes it, and renews the range. The limits are stored, so a
 * new map or canvas size needs loadCamera() again.
 */
#include "gamescreen/Camera.h"

#include <algorithm>
#include <cstdlib>

#include "chars/Char.h"
#include "front/ChatTextField.h"
#include "gamescreen/Screen.h"
#include "gamescreen/TouchLayout.h"
#include "shell/Canvas.h"
#include "shell/Paint.h"
#include "shell/Res.h"
#include "world/Background.h"
#include "world/MiniMap.h"
#include "world/TileMap.h"

namespace vestarn::GameScr {

namespace {

int cmdBarH = 0, cmdBarY = 0;
int columnsInView = 0, rowsInView = 0;
int cameraLimitX = 0, cameraLimitY = 0;
int shaking = 0; // steps left

bool isTouchLayout() { return GameCanvas::isTouch && GameCanvas::isTouchControl; }

void setView(bool fullScreen)
{
	view.w = GameCanvas::w;
	cmdBarH = isTouchLayout() ? 8 : GameCanvas::isTouch ? 39 : 36;
	view.h = fullScreen || isTouchLayout() ? GameCanvas::h : GameCanvas::h - cmdBarH - 20;
	if (GameCanvas::h == 160)
		view.h = 150;
	cmdBarY = GameCanvas::h - Paint::hTab - cmdBarH;
	// A view of ten and a half tiles gives 10 + 2 + 1 = 13 columns, enough for the extra one that
	// setVisibleTiles() starts with on the left.
	columnsInView = view.w / TileMap::size + 2 + (view.w % TileMap::size != 0);
	rowsInView = view.h / TileMap::size + 2;
	cameraLimitX = (TileMap::tmw - 1) * TileMap::size - view.w;
	cameraLimitY = (TileMap::tmh - 1) * TileMap::size - view.h + (isTouchLayout() ? 60 : 0);
}

/** The outermost column stays hidden, unless the map is narrower than the view. */
void clamp()
{
	// The limit is applied last and so wins on a small map: with a limit of -40 the view stands at
	// -40.
	view.x = std::min(std::max(view.x, TileMap::size), cameraLimitX);
	view.y = std::min(std::max(view.y, 0), cameraLimitY);
}

void shake()
{
	// The goal stays untouched, so the view finds its way back once the shaking ends.
	view.x += Res::random(-7, 7);
	shaking--;
}

} // namespace

void setVisibleTiles()
{
	firstColumn = std::max(view.x / TileMap::size - 1, 0);
	firstRow = view.y / TileMap::size;
	endColumn = firstColumn + columnsInView;
	endRow = std::min(firstRow + rowsInView, TileMap::tmh - 1);
}

void loadCamera(bool fullScreen)
{
	setView(fullScreen);
	const Ref<Char>& me = Char::getMyChar();
	// The goals keep the unclamped place, so near a border they differ from the view and each
	// update clamps again.
	view.x = cameraGoalX = me->cx - view.w / 2;
	view.y = cameraGoalY = me->cy - view.h * 2 / 3;
	clamp();
	setVisibleTiles();

	ChatTextField::gI().parentScreen = instance;
	if (isTouchLayout())
		MiniMap::setPosMiniMap(GameCanvas::w - 60, 0, 60, 42);
	else
		MiniMap::setPosMiniMap(GameCanvas::w - 51, cmdBarY - 4, 50, 40);
	TouchLayout::placeTouchControls();
}

void updateCamera()
{
	if (shaking > 0 && Background::isFullGraphics()) {
		shake();
	} else if (view.x != cameraGoalX || view.y != cameraGoalY) {
		Res::follow(view.x, cameraGoalX, cameraRestX);
		Res::follow(view.y, cameraGoalY, cameraRestY);
		clamp();
	}
	setVisibleTiles();
}

void shakeCamera()
{
	constexpr int steps = 21;
	shaking = steps;
}

} // namespace vestarn::GameScr
