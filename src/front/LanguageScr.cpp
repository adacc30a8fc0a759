#include "front/LanguageScr.h"

#include "data/RMS.h"
#include "data/mResources.h"
#include "front/FrontLook.h"
#include "front/SelectServerScr.h"
#include "gamescreen/Screen.h"
#include "shell/Canvas.h"
#include "shell/CanvasActions.h"
#include "shell/GameMidlet.h"
#include "shell/Paint.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int choosesArea = 1000;

} // namespace

void LanguageScr::saveLanguageID(int languageID) { RMS::saveRMSInt("indLanguage", languageID); }
int LanguageScr::loadLanguageID() { return RMS::loadRMSInt("indLanguage"); }
bool LanguageScr::isAskedFor() { return RMS::loadRMS("indLanguage") && loadLanguageID() < 0; }

void LanguageScr::switchToMe()
{
	FrontLook::openBackground();
	mScreen::switchToMe();
	GameScr::instance = nullptr;
	popupX = GameCanvas::w / 2 - 85;
	popupY = GameCanvas::h / 2 - 87 - (GameCanvas::h <= 250 ? 10 : 0);
	right = GameCanvas::command(mResources::EXIT, CanvasAction::endClient);
	placeSoftKeys({}, {}, right);
	indexRow = -1;
}

FrontLook::Column LanguageScr::column() const
{
	return {popupX, popupY, popupW, mResources::LANGUAGES.length()};
}

void LanguageScr::update()
{
	FrontLook::drift();
	mScreen::update();
}

void LanguageScr::updateKey()
{
	if (GameCanvas::currentDialog)
		return;
	if (column().isChosen(indexRow))
		return perform(choosesArea, {});
	mScreen::updateKey();
	GameCanvas::clearKeyPressed();
}

void LanguageScr::paint(mGraphics& g)
{
	FrontLook::paintBackground(g);
	GameCanvas::paintz->paintFrame(popupX, popupY, popupW, popupH, g);

	const int width = mFont::tahoma_8b->getWidth(mResources::LANGUAGE);
	const int x = GameCanvas::hw - width / 2 - 12;
	g.setColor(Paint::COLORDARK);
	g.fillRoundRect(x, popupY + 7, width + 22, 24, 6, 6);
	g.setColor(Paint::COLORLIGHT);
	g.drawRoundRect(x, popupY + 7, width + 22, 24, 6, 6);
	mFont::tahoma_8b->drawString(g, mResources::LANGUAGE, GameCanvas::hw - 1, popupY + 12, mFont::CENTER);

	column().paint(g, mResources::LANGUAGES, indexRow);
	mScreen::paint(g);
}

void LanguageScr::perform(int idAction, const Parameter&)
{
	if (idAction != choosesArea)
		return;
	GameCanvas::endDlg();
	RMS::clearRMS();
	GameMidlet::isWorldver = indexRow != 0;
	GameCanvas::initGameCanvas();
	SelectServerScr::loadInfoIp(GameMidlet::GetWorldIndex());
	GameCanvas::selectsvScr->switchToMe();
}

} // namespace vestarn
