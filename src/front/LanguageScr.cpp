/*
 * Shows the areas as a column of buttons in a frame and starts the client anew in the chosen one.
 * column() is rebuilt from the popup's place for input and for painting alike, so that touches and
 * picture agree; only `indexRow` lasts from step to step. A chosen button runs enterArea(), which
 * wipes the stored records and leads to the server choice.
 */
#include "front/LanguageScr.h"

#include "data/RMS.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/FrontLook.h"
#include "front/SelectServerScr.h"
#include "gamescreen/Screen.h"
#include "shell/Canvas.h"
#include "shell/GameMidlet.h"
#include "shell/Input.h"
#include "shell/Paint.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

/** The client begins anew there. */
void enterArea(bool isWorld)
{
	GameCanvas::endDlg();
	RMS::clearRMS();
	// Set before the canvas is initialized and the server index is asked for, so that both find
	// the new area.
	GameMidlet::isWorldver = isWorld;
	GameCanvas::initGameCanvas();
	SelectServerScr::takeServer(GameMidlet::getWorldIndex());
	GameCanvas::selectsvScr->switchToMe();
}

} // namespace

void LanguageScr::saveLanguageID(int languageID) { RMS::saveRMSInt("indLanguage", languageID); }
int LanguageScr::loadLanguageID() { return RMS::loadRMSInt("indLanguage"); }
// A missing record also reads as -1; only a record that exists and holds a negative number counts
// as a wish to choose again.
bool LanguageScr::isAskedFor() { return RMS::loadRMS("indLanguage") && loadLanguageID() < 0; }

void LanguageScr::switchToMe()
{
	FrontLook::openBackground();
	// Has to be asked before the base class makes this the current screen.
	isFromServers_ = GameCanvas::currentScreen == GameCanvas::selectsvScr;
	mScreen::switchToMe();
	GameScr::instance = nullptr;
	popupX = GameCanvas::w / 2 - 85;
	popupY = GameCanvas::h / 2 - 87 - (GameCanvas::h <= 250 ? 10 : 0);
	indexRow = -1;
}

SoftKeys LanguageScr::softKeys()
{
	const auto goBack = [] { GameCanvas::selectsvScr->switchToMe(); };
	return {.right = isFromServers_ ? make<Command>(mResources::CLOSE, goBack)
									: make<Command>(mResources::EXIT, GameMidlet::exit),
			.row = SoftKeys::inMiddle};
}

FrontLook::Column LanguageScr::column() const
{
	const auto& areas = mResources::LANGUAGES;
	MyVector<Ref<Command>> buttons;
	for (int i = 0; i < areas.length(); i++)
		buttons.addElement(make<Command>(areas[i], [isWorld = i != 0] { enterArea(isWorld); }));
	// Three buttons would take 3 * 35 - 7 = 98 pixels and end at 148 of the frame's 175.
	return {popupX + 10, popupY + 50, popupW - 20, buttons};
}

void LanguageScr::update()
{
	FrontLook::drift();
	mScreen::update();
}

void LanguageScr::updateKey()
{
	// The command may have opened another screen, so nothing more is done for this one.
	if (const auto area = column().chosen(indexRow))
		return area->performAction();
	mScreen::updateKey();
	GameCanvas::clearKeyPressed();
}

void LanguageScr::paint(mGraphics& g)
{
	FrontLook::paintBackground(g);
	GameCanvas::paintz->paintFrame(popupX, popupY, popupW, popupH, g);

	const int width = mFont::tahoma_8b->getWidth(mResources::LANGUAGE);
	// For a caption of 100 pixels the plate runs from 62 left of the middle to 60 right of it,
	// which puts its centre at halfW - 1, where the caption is drawn.
	const int x = GameCanvas::halfW - width / 2 - 12;
	g.setColor(Paint::COLORDARK);
	g.fillRoundRect(x, popupY + 7, width + 22, 24, 6, 6);
	g.setColor(Paint::COLORLIGHT);
	g.drawRoundRect(x, popupY + 7, width + 22, 24, 6, 6);
	mFont::tahoma_8b->drawString(g, mResources::LANGUAGE, GameCanvas::halfW - 1, popupY + 12, mFont::CENTER);

	column().paint(g, indexRow);
	mScreen::paint(g);
}

} // namespace vestarn
