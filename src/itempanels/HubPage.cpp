/*
 * Holds what the hub's pages share: their frames, the two rows of buttons above the own pages, and
 * the order in which keys and arrows go through them. The groups table drives both painting and
 * touching, and both take their rectangles from groupButton() and tabButton(), so a button is
 * pressed where it is seen. A press or a key ends in a Place, which turnTo() opens instead of the
 * current page.
 */
#include "itempanels/HubPage.h"

#include <algorithm>
#include <span>

#include "chars/Char.h"
#include "features/MarroUtilityCenterScr.h"
#include "features/renderers/PictureSet.h"
#include "gamescreen/Camera.h"
#include "host/Device.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Paint.h"
#include "shell/Sound.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

using namespace Hub;

// For pages without views: isOf() then compares the page alone, and opening() makes it view 0.
constexpr int anyView = -1;

struct SubTab {
	const char* caption;
	int page, view;
};

// Three tabs share one page here, so only the view tells which of them is lit.
constexpr SubTab overviewTabs[] = {{"Chỉ số", information, basics},
								   {"Nâng cao", information, advanced},
								   {"Thành tích", information, achievements},
								   {"Trang bị", equipment, anyView}};
constexpr SubTab bagTabs[] = {{"Hành trang", bag, anyView}};
constexpr SubTab growthTabs[] = {{"Kỹ năng", skills, anyView}, {"Tiềm năng", potential, anyView}};
constexpr SubTab companionTabs[] = {{"Thú cưỡi", mounts, anyView}, {"Vĩ thú", beast, anyView}};

struct Group {
	const char* title;
	std::span<const SubTab> tabs; // the first one opens with the group
	int percent;                  // of the panel's width, for all its tabs
};

// The order is that of the buttons. A group without tabs is not a page: it gets a colour of its
// own and opens the utility centre.
constexpr Group groups[] = {{"Tổng quan", overviewTabs, 78},
							{"Túi đồ", bagTabs, 28},
							{"Phát triển", growthTabs, 48},
							{"Đồng hành", companionTabs, 48},
							{"Tiện ích", {}, 0}}; // the utility centre, which is no page
constexpr int groupCount = static_cast<int>(std::size(groups));

bool isOf(const SubTab& tab, const Place& place)
{
	return tab.page == place.page && (tab.view == anyView || tab.view == place.view);
}

const Group& groupOf(const Place& place)
{
	// The result is dereferenced at once, so a page that is to have this navigation must stand in
	// the tabs of some group. The view does not matter here.
	return *std::ranges::find_if(groups, [&](const Group& group) {
		return std::ranges::any_of(group.tabs, [&](const SubTab& tab) { return tab.page == place.page; });
	});
}

Place opening(const SubTab& tab) { return {tab.page, std::max(0, tab.view)}; }

/** One of so many buttons side by side; the last one takes what the division leaves. */
Card buttonIn(const Card& row, int count, int gap, int index)
{
	// With a width of 100, three buttons and gaps of 3, each is 94 / 3 = 31 wide; the last begins
	// at 68 and takes 32, so the row ends flush.
	const int w = (row.w - gap * (count - 1)) / count, x = index * (w + gap);
	return {row.x + x, row.y, index == count - 1 ? row.w - x : w, row.h};
}

/** On phones both rows are for thumbs. */
Card groupButton(const Card& frame, int index)
{
	const Card row = host::isPC() ? Card{frame.x + frame.w * 5 / 100, frame.y + 5, frame.w * 90 / 100, 14}
								  : frame.part(5, 5, 0, 20);
	return buttonIn(row, groupCount, 2, index);
}

Card tabButton(const Card& frame, const Group& group, int index)
{
	const int w = frame.w * group.percent / 100;
	// On a PC the row is centred: 78 percent of 380 is 296, which leaves 42 on either side.
	const Card row =
		host::isPC() ? Card{frame.x + (frame.w - w) / 2, frame.y + 23, w, 11} : frame.part(5, 28, 0, 18);
	return buttonIn(row, static_cast<int>(group.tabs.size()), 3, index);
}

void paintButton(mGraphics& g, const Card& card, int inside, float alpha, int border, int arc)
{
	g.setColor(inside, alpha);
	g.fillRoundRect(card.x, card.y, card.w, card.h, arc, arc);
	g.setColor(border);
	g.drawRoundRect(card.x, card.y, card.w, card.h, arc, arc);
}

void paintGroup(mGraphics& g, const Card& card, const Group& group, bool isCurrent)
{
	const bool isPage = !group.tabs.empty();
	paintButton(g, card, isCurrent ? 0x173A43 : 0x14191D, 0.92F,
				isCurrent ? 0xC99A3C
				: isPage  ? 0x5A5141
						  : 0x42785D,
				4);
	if (isCurrent) {
		g.setColor(0xD5A43C);
		g.fillRect(card.x + 6, card.y + card.h - 2, card.w - 12, 1);
	}
	card.centre(g,
				isCurrent ? mFont::tahoma_7b_yellow
				: isPage  ? mFont::tahoma_7_white
						  : mFont::tahoma_7_green,
				card.h / 2 - 5, group.title);
}

constinit PictureSet<1> frameImage([](int) -> std::string { return "MarroHud/character_hub_frame_runtime"; });

/** Goes round a list of pages; one that is not in it counts as its first. */
template <std::size_t count>
Place next(const Place& from, const int (&order)[count], int by)
{
	constexpr int pages = static_cast<int>(count);
	const auto found = std::ranges::find(order, from.page);
	const int at = found == std::end(order) ? 0 : static_cast<int>(found - order);
	// Adding the number of pages keeps the sum from going negative: one step back from the first
	// of seven is (0 - 1 + 7) % 7 = 6. Only the page is passed on, not the view that was open.
	return {order[(at + by + pages) % pages]};
}

} // namespace

bool HubTab::isOwn() const { return shown == Char::getMyChar(); }
bool HubTab::isForThumbs() const { return isOwn() && !host::isPC(); }

/** The own pages take what room there is. Another player's are narrow, but for those with details beside. */
Card HubTab::frame() const
{
	using GameCanvas::w, GameCanvas::h;
	if (!isOwn()) {
		const bool hasDetails = tab.page == mounts || tab.page == beast;
		return Panels::popup(175, 200, hasDetails);
	}
	if (host::isPC()) {
		// A window 320 wide gives 280, which is raised to 310; one 800 wide is held at 380.
		const int width = std::clamp(w - 40, 310, 380), height = std::clamp(h - 40, 190, 220);
		return {GameScr::view.w / 2 - width / 2, GameScr::view.h / 2 - height / 2, width, height};
	}
	return Panels::onWholePhone();
}

Card HubTab::sheet() const
{
	constexpr int larger = 12;
	Card card = frame();
	if (isForThumbs()) {
		card.y += larger;
		card.h -= larger;
	}
	return card;
}

Card HubTab::content() const
{
	constexpr int usualHeight = 200;
	Card card = frame();
	// An own frame 203 high moves down by 3, one of 220 by 5. A frame below 200 stays where it is,
	// since the lower bound is 0.
	const int down = isOwn() ? std::clamp(card.h - usualHeight, 0, 5) : 0;
	card.y += down;
	card.h -= down;
	return card;
}

bool HubTab::paintOwnFrame(mGraphics& g) const
{
	const Ref<Image>& image = frameImage[0];
	if (!image)
		return false;
	const auto [x, y, w, h] = frame();
	g.setColor(Paint::COLORBACKGROUND); // nothing shines through, whatever the picture
	g.fillRect(x + 2, y + 2, w - 4, h - 4);
	g.drawImageScale(image, x, y, w, h, mGraphics::TRANS_NONE);
	return true;
}

void HubTab::paintNavigation(mGraphics& g) const
{
	const Card card = frame();
	const Group& current = groupOf(tab);
	// Compared by address, which works because groupOf() returns a reference into the same table.
	for (int i = 0; i < groupCount; i++)
		paintGroup(g, groupButton(card, i), groups[i], &groups[i] == &current);
	for (int i = 0; i < std::ssize(current.tabs); i++) {
		const bool isChosen = isOf(current.tabs[i], tab);
		const Card button = tabButton(card, current, i);
		paintButton(g, button, isChosen ? 0x563A17 : 0x17191B, 0.86F, isChosen ? 0xB88A35 : 0x51483A, 3);
		button.centre(g, isChosen ? mFont::tahoma_7b_yellow : mFont::tahoma_7_white, button.h / 2 - 5,
					  current.tabs[i].caption);
	}
}

void HubTab::touchNavigation()
{
	if (!GameCanvas::isClicked())
		return;
	// Uses up the click as soon as a button has it, so that the page opened next does not get it
	// too.
	const auto isTaken = [](const Card& button) {
		if (!button.isClicked())
			return false;
		Sound::click();
		GameCanvas::useUpClick();
		return true;
	};
	const Card card = frame();
	// Each hit returns at once, since turnTo() closes this very page. The test for empty tabs must
	// precede front(), which needs at least one.
	for (int i = 0; i < groupCount; i++)
		if (isTaken(groupButton(card, i)))
			return groups[i].tabs.empty() ? MarroUtilityCenterScr::gI().open()
										  : turnTo(opening(groups[i].tabs.front()));
	const Group& current = groupOf(tab);
	for (int i = 0; i < std::ssize(current.tabs); i++)
		if (isTaken(tabButton(card, current, i)))
			return turnTo(opening(current.tabs[i]));
}

Place HubTab::neighbour(int by) const
{
	// All views of the information page count as one step. Another player's beast page is not in
	// the second list and so counts as its first: forwards leads to equipment, backwards to
	// mounts.
	constexpr int own[] = {information, equipment, bag, skills, potential, mounts, beast};
	constexpr int others[] = {information, equipment, mounts};
	return isOwn() ? next(tab, own, by) : next(tab, others, by);
}

Place HubTab::neighbourByArrow(int by) const
{
	constexpr int others[] = {information, equipment, mounts, beast};
	return next(tab, others, by);
}

} // namespace vestarn
