/*
 * Draws and steers what the screens before the game share: a drifting land, the title, shortened
 * captions, focus moves and a column of buttons. Little state is kept here: the drift lives in the
 * camera, the input in the key flags, and the focus or highlight belongs to the calling screen. A
 * screen hands its highlight to Column::chosen(), which moves it and may return a command, and
 * then to Column::paint(), which draws the same cards.
 */
#include "front/FrontLook.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "core/Clock.h"
#include "core/Text.h"
#include "front/LoginScr.h"
#include "front/SelectServerScr.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Screen.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Paint.h"
#include "shell/Sound.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "world/Background.h"
#include "world/TileMap.h"

namespace vestarn::FrontLook {

namespace {

using enum GameCanvas::LogicalKey;

/** The caption is shortened where it would leave the button. */
void paintButton(mGraphics& g, const Card& card, const std::string& caption, bool isHighlighted)
{
	const Ref<mFont>& font = mFont::tahoma_7b_white;
	g.setColor(isHighlighted ? Paint::COLORLIGHT : Paint::COLORDARK);
	g.fillRect(card.x, card.y, card.w, card.h);
	GameCanvas::paintz->paintFrameBorder(card.x, card.y, card.w, card.h, g);
	card.centre(g, font, (card.h - font->getHeight()) / 2, shortened(*font, caption, card.w - 12));
}

} // namespace

void openBackground()
{
	constexpr int kinds = 9;
	const int kind = static_cast<int>(Clock::steady() % kinds);
	// Kinds 5 and 6 fall back on 4, so three of the nine remainders lead to background 4.
	TileMap::bgID = kind == 5 || kind == 6 ? 4 : kind;
	GameScr::loadCamera(true);
	GameScr::view.x = 100;
	GameScr::view.h = GameCanvas::h;
	Background::loadBG(TileMap::bgID);
}

void playTheme()
{
	const Ref<mScreen>& from = GameCanvas::currentScreen;
	if (from.as<SelectServerScr>() || from.as<LoginScr>())
		return;
	Sound::stopAllBg();
	Sound::play(Sound::MLogin, 0.5f);
}

void drift(int from)
{
	if (GameScr::instance)
		return;
	// On a canvas 320 wide the camera runs up to 1060; the next step would make it 1061 and sends
	// it back to `from`.
	if (++GameScr::view.x > 3 * GameCanvas::w + 100)
		GameScr::view.x = from;
}

void paintBackground(mGraphics& g)
{
	g.setColor(0);
	g.fillRect(0, 0, GameCanvas::w, GameCanvas::h);
	Background::paintBGGameScr(g);
	GameCanvas::resetTrans(g);
}

void paintTitle(mGraphics& g, int y)
{
	g.drawImage(LoginScr::imgTitle, GameCanvas::halfW, y, mGraphics::CENTRED);
}

std::string shortened(const mFont& font, const std::string& line, int width)
{
	// No letter is narrower than a pixel: a longer text need not be measured, however long it is.
	const int most = std::min(letterCount(line), std::max(width, 0));
	// The letters are counted first, so that getWidth() measures only lines with no more letters
	// than the width has pixels.
	if (lettersOf(line, 0, most) == line && font.getWidth(line) <= width)
		return line;
	const auto lengths = std::views::iota(1, most + 1);
	// A binary search, which relies on the text growing wider with each letter. If 7 letters fit
	// with the dots and 8 do not, `end` points at 8, and its distance from the beginning is 7. If
	// not even one fits, only the dots remain.
	const auto end = std::ranges::partition_point(
		lengths, [&](int letters) { return font.getWidth(lettersOf(line, 0, letters) + "...") <= width; });
	return lettersOf(line, 0, static_cast<int>(end - lengths.begin())) + "...";
}

int nextField(int focus, int fields)
{
	const int byTab = std::exchange(GameCanvas::keyPressedz[tabKey], false);
	const int move = byTab + GameCanvas::downwards();
	// A focus outside the form enters it with the first move: forwards at field 0, backwards at
	// the last.
	if (focus < 0 || focus >= fields)
		return move == 0 ? focus : move < 0 ? fields - 1 : 0;
	// Adding `fields` keeps the remainder from going negative: from field 0 of 4, a move of -1
	// gives 3.
	return (focus + move + fields) % fields;
}

Ref<Command> Column::chosen(int& highlighted) const
{
	const int rows = buttons.size();
	if (const int move = GameCanvas::downwards() + GameCanvas::sideways())
		highlighted = highlighted >= 0 ? (highlighted + move + rows) % rows : move < 0 ? rows - 1 : 0;

	bool isChosen = GameCanvas::keyPressedz[fireKey];
	for (int row = 0; row < rows; row++)
		if (GameCanvas::isPointerClick && card(row).isTouched()) {
			highlighted = row;
			// On a touched button the click decides, even if the fire key was pressed in the same
			// step.
			isChosen = GameCanvas::isClicked();
		}
	if (!isChosen || !buttons.has(highlighted))
		return nullptr;
	// The press is used up here, so that nothing later in the step acts on it again.
	GameCanvas::clearKeyPressed();
	Sound::click();
	return buttons.elementAt(highlighted);
}

void Column::paint(mGraphics& g, int highlighted) const
{
	for (int row = 0; row < buttons.size(); row++)
		paintButton(g, card(row), buttons.elementAt(row)->caption, row == highlighted);
}

} // namespace vestarn::FrontLook
