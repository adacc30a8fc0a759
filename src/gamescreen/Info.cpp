#include "gamescreen/Info.h"

#include <algorithm>

#include "features/QuickHud.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "gamescreen/StatusHud.h"
#include "gamescreen/TouchLayout.h"
#include "host/Device.h"
#include "panels/Panel.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "shell/mScreen.h"

namespace vestarn {

namespace {

constexpr int bandHeight = 20;

/** A line on a dark ground that it never leaves. */
void paintLine(mGraphics& g, const Ticker& ticker, int x, int y, int w, int h, float darkness, int dy)
{
	constexpr int margin = 4; // the end of a line that has passed may stand there
	if (!ticker.isBetween(x + margin, x + w))
		return;
	g.setClip(0, 0, GameCanvas::w, GameCanvas::h);
	g.setColor(0x000001, darkness);
	g.fillRect(x, y, w, h);
	g.setClip(x, y, w, h + (dy == 0 ? 5 : 0));
	ticker.paint(g, y + dy);
}

/** Above a panel, which covers the status of a small phone. */
TouchLayout::Span abovePanel()
{
	constexpr int margin = 46, beforeChat = 6;
	if (TouchLayout::isSmallPhone())
		return {margin, GameCanvas::w - margin};
	return {StatusHud::besideStatus() + 2, TouchLayout::chatButton.x - beforeChat};
}

TouchLayout::Span besideControls()
{
	constexpr int ofPC = 128;
	if (!host::isPC() && Panels::isOpen())
		return abovePanel();
	if (!GameCanvas::isTouch)
		return {0, GameCanvas::w};
	if (host::isPC())
		return {ofPC, GameCanvas::w - ofPC};
	const Card line = TouchLayout::lineBetweenThumbs(bandHeight);
	return {line.x, line.x + line.w};
}

/**
 * A small box would lie over it above a panel, and a phone has no room beside open utilities, nor for two
 * lines above a panel: this one waits.
 */
bool isHidden()
{
	if (Panels::isOpen() && InfoDlg::isShow)
		return true;
	return !host::isPC() && (MarroQuickHud::isOpen() || (Panels::isOpen() && Info::ticker.info));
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
	if (Panels::isOpen() && !host::isPC())
		return {0, 0};
	if (Panels::isOpen())
		return {besideStatus, std::max(Info::height, above)};
	if (GameCanvas::menu->showMenu)
		return {0, GameCanvas::menu->menuY - bandHeight - 2};
	if (!host::isPC())
		return {0, TouchLayout::lineBetweenThumbs(bandHeight).y};
	constexpr int belowTouchButtons = 71; // with captions above them
	return {0, GameCanvas::h - (GameCanvas::isTouch ? belowTouchButtons : 23)};
}

} // namespace

void Info::addInfo(const std::string& s, int speed, const Ref<mFont>& f) { ticker.addInfo(s, speed, f); }

void Info::update()
{
	if (GameCanvas::isTouch)
		height = bandHeight;
	ticker.update();
	if (GameCanvas::isTouch && !ticker.info)
		height = 0;
}

void Info::paint(mGraphics& g)
{
	paintLine(g, ticker, 0, GameCanvas::isKiemduyet ? 16 : 0, GameCanvas::w, height, 0.5f, 0);
}

void InfoMe::addInfo(const std::string& s) { ticker.addInfo(s, 20, mFont::tahoma_7_white); }

void InfoMe::addInfo(const std::string& s, int speed, const Ref<mFont>& f)
{
	if (GameCanvas::msgdlg && GameCanvas::msgdlg->isIpad)
		Dialogs::endWait();
	ticker.addInfo(s, speed, f);
}

void InfoMe::update()
{
	if (isHidden())
		return;
	const auto [left, right] = besideControls();
	if (GameCanvas::isTouch)
		ticker.limLeft = left + 4;
	ticker.width = right - left;
	ticker.update();
}

void InfoMe::paint(mGraphics& g)
{
	const auto [left, right] = besideControls();
	const Place place = placeOfNotices();
	if (isHidden() || (GameCanvas::currentDialog && GameCanvas::currentDialog->center))
		return;
	const mGraphics::Kept kept(g);
	g.translate(place.right, 0);
	paintLine(g, ticker, left, place.y, right - left, place.height, place.darkness, 2);
}

} // namespace vestarn
