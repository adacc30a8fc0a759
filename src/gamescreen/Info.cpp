#include "gamescreen/Info.h"

#include <algorithm>

#include "front/Dialog.h"
#include "front/Menu.h"
#include "gamescreen/Screen.h"
#include "itempanels/Hub.h"
#include "panels/Panel.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/Main.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "shell/mScreen.h"

namespace vestarn {

namespace {

constexpr int bandHeight = 20;

/** A line on a dark ground that it never leaves. */
void paintLine(mGraphics& g, const Ticker& ticker, int x, int y, int w, int h, float darkness, int dy)
{
	if (!ticker.info)
		return;
	g.setClip(0, 0, GameCanvas::w, GameCanvas::h);
	g.setColor(0x000001, darkness);
	g.fillRect(x, y, w, h);
	g.setClip(x, y, w, h + (dy == 0 ? 5 : 0));
	ticker.paint(g, y + dy);
}

/** On a phone the button of the auto-play stands to the left of it. */
int leftBesideControls() { return GameCanvas::w < 450 ? 80 : Main::isPC ? 130 : 154; }

/** Between the controls for the left and for the right thumb. */
int widthBesideControls(int left)
{
	if (!GameCanvas::isTouch)
		return GameCanvas::w;
	const int width = GameCanvas::w - (GameCanvas::w < 450 ? 170 : 260);
	return Main::isPC ? width : std::min(width, std::min(GameScr::xHP, GameScr::xMP) - left - 4);
}

struct Place {
	int right, y; // how far right of its usual place
	int height = bandHeight;
	float darkness = 0.4f;
};

/** Above panels that leave room there, beside the own status: below, the money shows. Else above a menu. */
Place placeOfNotices()
{
	constexpr int highest = 220, besideStatus = 33, belowList = 15;
	if (!GameCanvas::currentScreen->isStage()) // between its list and its keys
		return {0, GameCanvas::h - mScreen::softKeyBar - belowList, belowList, 0.85f};
	const int above = Panels::popup(0, highest).y - bandHeight - 2;
	if (Panels::isOpen() && (Main::isPC || !GameScr::isOwnCharacterHub()))
		return {GameCanvas::w < 450 ? 0 : besideStatus, std::max(Info::hI, above)};
	if (GameCanvas::menu->showMenu)
		return {0, GameCanvas::menu->menuY - bandHeight - 2};
	const int buttons = !GameCanvas::isTouch ? 23 : Main::isPC ? 71 : 60; // on a PC with captions above them
	return {0, GameCanvas::h - buttons};
}

} // namespace

void Info::addInfo(const std::string& s, int speed, const Ref<mFont>& f) { ticker.addInfo(s, speed, f); }

void Info::update()
{
	if (GameCanvas::isTouch)
		hI = bandHeight;
	ticker.update();
	if (GameCanvas::isTouch && !ticker.info)
		hI = 0;
}

void Info::paint(mGraphics& g)
{
	paintLine(g, ticker, 0, GameCanvas::isKiemduyet ? 16 : 0, GameCanvas::w, hI, 0.5f, 0);
}

void InfoMe::addInfo(const std::string& s) { ticker.addInfo(s, 20, mFont::tahoma_7_white); }

void InfoMe::addInfo(const std::string& s, int speed, const Ref<mFont>& f)
{
	if (GameCanvas::msgdlg && GameCanvas::msgdlg->isIpad)
		GameCanvas::endWait();
	ticker.addInfo(s, speed, f);
}

void InfoMe::update()
{
	if (GameCanvas::isTouch)
		ticker.limLeft = leftBesideControls() + 2;
	ticker.update();
}

void InfoMe::paint(mGraphics& g)
{
	const int left = GameCanvas::isTouch ? ticker.limLeft - 2 : ticker.limLeft;
	const int width = widthBesideControls(left);
	const Place place = placeOfNotices();
	if (GameCanvas::currentDialog && GameCanvas::currentDialog->center)
		return;
	const mGraphics::Kept kept(g);
	g.translate(place.right, 0);
	paintLine(g, ticker, left - 2, place.y, width + 2, place.height, place.darkness, 2);
}

} // namespace vestarn
