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

namespace {

using enum GameCanvas::LogicalKey;

constexpr int buttonMargin = 10; // at both sides of a column
constexpr int touchTop = 45, rowTop = 50;
constexpr int rowHeight = 35, buttonHeight = 28;

/** The caption is shortened where it would leave the button. */
void paintButton(mGraphics& g, int x, int y, int w, const std::string& caption, bool isHighlighted)
{
	const mFont& font = *mFont::tahoma_7b_white;
	g.setColor(isHighlighted ? Paint::COLORLIGHT : Paint::COLORDARK);
	g.fillRect(x, y, w, buttonHeight);
	GameCanvas::paintz->paintFrameBorder(x, y, w, buttonHeight, g);
	font.drawString(g, shortened(font, caption, w - 12), x + w / 2, y + (buttonHeight - font.getHeight()) / 2,
					mFont::CENTER);
}

} // namespace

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
	g.drawImage(LoginScr::imgTitle, GameCanvas::hw, y, mGraphics::CENTRED);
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
	if (isPressed({2, 4, leftArrow, upArrow}))
		return -1;
	return isPressed({6, 8, rightArrow, downArrow, tabKey}) ? 1 : 0;
}

bool Column::isChosen(int& highlighted) const
{
	if (const int move = pressedMove())
		highlighted = highlighted >= 0 ? (highlighted + move + rows) % rows : move < 0 ? rows - 1 : 0;

	bool isChosen = GameCanvas::keyPressedz[fireKey];
	if (GameCanvas::isClicked() &&
		GameCanvas::isPointerHoldIn(popupX + buttonMargin, popupY + touchTop, popupW - 2 * buttonMargin,
									rowHeight * rows - 1)) {
		highlighted = (GameCanvas::py - popupY - touchTop) / rowHeight;
		isChosen = true;
	}
	if (!isChosen || highlighted < 0 || highlighted >= rows)
		return false;
	GameCanvas::clearKeyPressed();
	return true;
}

void Column::paint(mGraphics& g, const Array<std::string>& captions, int highlighted) const
{
	for (int row = 0; row < rows; row++)
		paintButton(g, popupX + buttonMargin, popupY + rowTop + rowHeight * row, popupW - 2 * buttonMargin,
					captions[row], row == highlighted);
}

} // namespace vestarn::FrontLook
