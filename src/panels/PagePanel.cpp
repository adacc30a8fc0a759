/*
 * Draws a framed window with a centred title and turns its pages by keys or by clicks beside the
 * title. Both ways end in turnPages(), which moves the shared page number and then calls
 * pageChanged() for the derived class. That class supplies the place and the titles, and the
 * number of titles is the number of pages.
 */
#include "panels/PagePanel.h"

#include "gamescreen/Camera.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Paint.h"
#include "shell/SmallImage.h"
#include "shell/Sound.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

void PagePanel::updateKeys()
{
	touchTitle();
	turnPages(GameCanvas::sideways());
}

void PagePanel::touchTitle() { turnPages(clickedArrow()); }

/** The title's left half leads to the page before. */
int PagePanel::clickedArrow() const
{
	constexpr int arrow = 30;
	const Card bar = titleBar();
	// The touch area reaches 30 pixels past both ends of the bar, so it covers the arrows, which
	// paintTitle() centres 10 or 12 pixels outside.
	if (!Card{bar.x - arrow, bar.y, bar.w + 2 * arrow, bar.h}.isClicked())
		return 0;
	const bool isBack = GameCanvas::px < bar.x + bar.w / 2;
	GameCanvas::useUpClick();
	Sound::click();
	return isBack ? -1 : 1;
}

void PagePanel::turnPages(int by)
{
	const int pages = titles().length();
	if (by == 0 || pages < 2)
		return;
	// Adding pages keeps the sum from going negative when by is -1: from page 0 of 3 it gives (0 -
	// 1 + 3) % 3 = 2, and from page 2 a step forward gives 0.
	page = (page + by + pages) % pages;
	pageChanged();
}

std::string PagePanel::title() const { return serversTitle.empty() ? titles()[page] : serversTitle; }

Card PagePanel::titleBar() const
{
	// The bar follows the text, with 11 pixels to spare on either side; a title 60 wide gets a bar
	// of 82. It is centred on the view, while its height comes from place().
	const int w = mFont::tahoma_8b->getWidth(title()) + 22;
	return {GameScr::view.w / 2 - w / 2, place().y + 5, w, 24};
}

void PagePanel::paint(mGraphics& g) const
{
	paintFrame(g);
	paintTitle(g);
}

void PagePanel::paintFrame(mGraphics& g) const
{
	const auto [x, y, w, h] = place();
	GameCanvas::paintz->paintFrame(x, y, w, h, g);
}

void PagePanel::paintTitle(mGraphics& g) const
{
	if (title().empty())
		return;
	const Card bar = titleBar();
	g.setColor(Paint::COLORDARK);
	g.fillRoundRect(bar.x, bar.y, bar.w, bar.h, 6, 6);
	g.setColor(isTitleSelected() ? Paint::COLORFOCUS : Paint::COLORBORDER);
	g.drawRoundRect(bar.x, bar.y, bar.w, bar.h, 6, 6);
	bar.centre(g, mFont::tahoma_8b, 6, title());
	if (titles().length() < 2)
		return;
	constexpr int arrow = 989;
	// The arrows move in and out by two pixels, changing every four ticks.
	const int away = GameCanvas::gameTick % 8 < 4 ? 12 : 10;
	const auto put = [&](int at, int transform) {
		SmallImage::drawSmallImage(g, arrow, at, bar.y + 12, transform, mGraphics::CENTRED);
	};
	put(bar.x - away, mGraphics::TRANS_MIRROR);
	put(bar.x + bar.w + away, mGraphics::TRANS_NONE);
}

} // namespace vestarn
