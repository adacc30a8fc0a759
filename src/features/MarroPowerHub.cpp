/*
 * Joins three separate screens by one strip of tabs. The caller passes the index of its page to
 * paintTabs() and updateKey(), while open() decides which screen follows and remembers it in
 * lastTab for openLast().
 */
#include "features/MarroPowerHub.h"

#include "features/BloodlineScr.h"
#include "features/PowerPage.h"
#include "features/TitleScr.h"
#include "features/TreasureScr.h"
#include "shell/Card.h"
#include "shell/Input.h"
#include "shell/Sound.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn::MarroPowerHub {

namespace {

// In the order of Tab, whose values index it.
constexpr const char* tabNames[tabCount] = {"Danh hiệu", "Jinchuriki", "Huyết Kế"};
int lastTab = titles;

/** The last one takes what a division leaves. */
Card tabAt(const Card& panel, int index)
{
	// paintTabs() fills the same strip, so both must change together. A strip 200 wide gives tabs
	// of 66, 66 and 68.
	const Card strip = panel.part(10, 7, 0, 18);
	const int width = strip.w / tabCount;
	return strip.part(index * width, 0, index == tabCount - 1 ? strip.w - index * width : width, strip.h);
}

} // namespace

void openLast() { open(lastTab); }

void open(int tab)
{
	// Adding tabCount first keeps the remainder from being negative: -1 becomes 2, and 3 becomes
	// 0.
	lastTab = (tab + tabCount) % tabCount;
	switch (lastTab) {
	case titles: return TitleScr::gI().open();
	case beasts: return TreasureScr::gI().open();
	case bloodlines: return BloodlineScr::gI().open();
	}
}

bool updateKey(int selectedTab)
{
	if (const int side = GameCanvas::sideways(); side != 0) {
		// Cleared before the switch, so that the next page does not react to the same press.
		GameCanvas::clearKeyPressed();
		open(selectedTab + side);
		return true;
	}
	if (!GameCanvas::isClicked())
		return false;
	for (int tab = 0; tab < tabCount; tab++) {
		if (!tabAt(PowerPage::place(), tab).isTouched())
			continue;
		GameCanvas::useUpClick();
		Sound::play(Sound::MBClick, 0.5f);
		// A click on the current tab is used up too, but opens nothing.
		if (tab != selectedTab)
			open(tab);
		return true;
	}
	return false;
}

void paintTabs(mGraphics& g, int selectedTab, const Card& panel)
{
	const Card strip = panel.part(10, 7, 0, 18);
	g.setColor(0x0A1118, 0.94f);
	g.fillRect(strip.x, strip.y, strip.w, strip.h);
	for (int i = 0; i < tabCount; i++) {
		const Card tab = tabAt(panel, i);
		if (i == selectedTab) {
			g.setColor(0x153D46, 0.86f);
			g.fillRect(tab.x + 2, tab.y + 2, tab.w - 4, 15);
			g.setColor(0xC0923D);
			g.fillRect(tab.x + 6, tab.y + 16, tab.w - 12, 1);
		}
		g.setColor(i == selectedTab ? 0xB89045 : 0x536572);
		g.drawRect(tab.x, tab.y, tab.w, tab.h);
		tab.centre(g, i == selectedTab ? mFont::tahoma_7b_yellow : mFont::tahoma_7_white, 4, tabNames[i]);
	}
}

} // namespace vestarn::MarroPowerHub
