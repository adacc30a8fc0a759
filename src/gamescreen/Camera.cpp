#include "gamescreen/Camera.h"

#include <algorithm>
#include <cstdlib>

#include "chars/Char.h"
#include "front/ChatTextField.h"
#include "gamescreen/Screen.h"
#include "gamescreen/Touch.h"
#include "shell/Canvas.h"
#include "shell/MarroUtil.h"
#include "shell/Paint.h"
#include "shell/Res.h"
#include "world/Background.h"
#include "world/TileMap.h"

namespace vestarn::GameScr {

namespace {

bool isTouchLayout() { return GameCanvas::isTouch && GameCanvas::isTouchControl; }

void setView(bool fullScreen)
{
	gW = GameCanvas::w;
	cmdBarH = isTouchLayout() ? 8 : GameCanvas::isTouch ? 39 : 36;
	gH = fullScreen || isTouchLayout() ? GameCanvas::h : GameCanvas::h - cmdBarH - 20;
	if (GameCanvas::h == 160)
		gH = 150;
	cmdBarY = GameCanvas::h - Paint::hTab - cmdBarH;
	gW2 = gW / 2;
	gH2 = gH / 2;
	gH23 = 2 * gH / 3;
	gW6 = gW / 6;
	gssw = gW / TileMap::size + 2 + (gW % TileMap::size != 0);
	gssh = gH / TileMap::size + 2;
	cmxLim = (TileMap::tmw - 1) * TileMap::size - gW;
	cmyLim = (TileMap::tmh - 1) * TileMap::size - gH + (isTouchLayout() ? 60 : 0);
}

/** The outermost column stays hidden, unless the map is narrower than the view. */
void clamp()
{
	cmx = std::min(std::max(cmx, TileMap::size), cmxLim);
	cmy = std::min(std::max(cmy, 0), cmyLim);
}

void shake()
{
	cmx += MarroUtil::random(-7, 7);
	shaking--;
}

} // namespace

void setVisibleTiles()
{
	gssx = std::max(cmx / TileMap::size - 1, 0);
	gssy = cmy / TileMap::size;
	gssxe = gssx + gssw;
	gssye = std::min(gssy + gssh, TileMap::tmh - 1);
}

void loadCamera(bool fullScreen)
{
	setView(fullScreen);
	const Ref<Char>& me = Char::getMyChar();
	cmx = cmtoX = me->cx - gW2;
	cmy = cmtoY = me->cy - gH23;
	clamp();
	setVisibleTiles();

	ChatTextField::gI().parentScreen = instance;
	if (isTouchLayout())
		TileMap::setPosMiniMap(GameCanvas::w - 60, 0, 60, 42);
	else
		TileMap::setPosMiniMap(GameCanvas::w - 51, cmdBarY - 4, 50, 40);
	placeTouchControls();
}

void updateCamera()
{
	if (shaking > 0 && GameCanvas::isFullGraphics()) {
		shake();
	} else if (cmx != cmtoX || cmy != cmtoY) {
		Res::follow(cmx, cmtoX, cmdx);
		Res::follow(cmy, cmtoY, cmdy);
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
