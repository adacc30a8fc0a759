#include "front/FrontLook.h"

#include "core/Text.h"
#include "front/LoginScr.h"
#include "gamescreen/Camera.h"
#include "shell/Canvas.h"
#include "shell/Paint.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "shell/mSystem.h"
#include "world/Background.h"
#include "world/TileMap.h"

namespace vestarn::FrontLook {

void openBackground()
{
	constexpr int kinds = 9;
	const int kind = static_cast<int>(mSystem::currentTimeMillis() % kinds);
	TileMap::bgID = kind == 5 || kind == 6 ? 4 : kind;
	GameScr::loadCamera(true);
	GameScr::cmx = 100;
	GameScr::gH = GameCanvas::h;
	GameCanvas::loadBG(TileMap::bgID);
}

void drift(int from)
{
	if (++GameScr::cmx > 3 * GameCanvas::w + 100)
		GameScr::cmx = from;
}

void paintBackground(mGraphics& g)
{
	g.setColor(0);
	g.fillRect(0, 0, GameCanvas::w, GameCanvas::h);
	GameCanvas::paintBGGameScr(g);
	GameCanvas::resetTrans(g);
}

void paintTitle(mGraphics& g, int y)
{
	g.drawImage(LoginScr::imgTitle, GameCanvas::hw, y, mGraphics::HCENTER | mGraphics::VCENTER);
}

void paintButton(mGraphics& g, int x, int y, int w, int h, const std::string& caption, bool isHighlighted)
{
	const mFont& font = *mFont::tahoma_7b_white;
	g.setColor(isHighlighted ? Paint::COLORLIGHT : Paint::COLORDARK);
	g.fillRect(x, y, w, h);
	GameCanvas::paintz->paintFrameBorder(x, y, w, h, g);
	font.drawString(g, shortened(font, caption, w - 12), x + w / 2, y + (h - font.getHeight()) / 2,
					mFont::CENTER);
}

std::string shortened(const mFont& font, const std::string& line, int width)
{
	if (font.getWidth(line) <= width)
		return line;
	int letters = letterCount(line);
	while (letters > 0 && font.getWidth(lettersOf(line, 0, letters) + "...") > width)
		letters--;
	return lettersOf(line, 0, letters) + "...";
}

int pressedMove()
{
	const auto isPressed = [](std::initializer_list<int> keys) {
		return std::ranges::any_of(keys, [](int key) { return GameCanvas::keyPressedz[key]; });
	};
	return isPressed({2, 4, 23, 24}) ? -1 : isPressed({6, 8, 22, 25, 32}) ? 1 : 0;
}

} // namespace vestarn::FrontLook
