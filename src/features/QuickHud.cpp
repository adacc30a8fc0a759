/*
 * Shows the quick buttons over the map and turns touches and keys into calls that open screens.
 * Two constant tables tell the caption, icon and action of each button, and the places are worked
 * out anew from the screen, the small map and the touch buttons whenever they are needed, so
 * painting and touching agree. The shared state holds which group has the keys, what is chosen in
 * it and whether the utilities show. updateInput() passes input to the touch handlers and then to
 * the keys, and these end in open(), which gives the keys back before it runs an action. While
 * something else is in front of the map, the buttons neither show nor take input.
 */
#include "features/QuickHud.h"

#include <algorithm>
#include <array>
#include <utility>

#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/menus/MenuAutoV2.h"
#include "autoplay/menus/PrivateAutoUtilityIcon.h"
#include "chars/Char.h"
#include "core/Text.h"
#include "core/Time.h"
#include "data/Item.h"
#include "features/MarroPowerHub.h"
#include "features/MarroQuizScr.h"
#include "features/MarroUtilityCenterScr.h"
#include "features/renderers/PictureSet.h"
#include "front/ChatManager.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "front/SelectServerScr.h"
#include "gamescreen/Screen.h"
#include "gamescreen/TouchLayout.h"
#include "host/Device.h"
#include "itempanels/Box.h"
#include "itempanels/Hub.h"
#include "panels/ChatMenu.h"
#include "panels/GameMenu.h"
#include "panels/PanelState.h"
#include "panels/ServerMenus.h"
#include "shell/Canvas.h"
#include "shell/Card.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/Sound.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "shell/mScreen.h"
#include "world/MiniMap.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

// From characterIcon on the values are indices into iconNames, so both must keep the same order.
enum Icon {
	noIcon = -1,
	characterIcon,
	powerIcon,
	activitiesIcon,
	autoIcon,
	communityIcon,
	utilitiesIcon,
	rikudouIcon
};
constexpr const char* iconNames[] = {"character_v2", "power_v2",     "activities_v2", "auto_v2",
									 "community_v2", "utilities_v2", "rikudou_v2"};
constinit PictureSet<std::size(iconNames)> icons([](int icon) {
	return text("MarroIconHub/", iconNames[icon]);
});

struct Entry {
	const char* caption;
	Icon icon;
	void (*open)();
};

void askRikudou()
{
	constexpr int rikudou = 25; // template of the NPC, wherever it stands
	ServerMenus::askForMenu(rikudou);
}

void askToGoHome()
{
	GameCanvas::startYesNoDlg("Bạn có chắc muốn hồi sinh về làng?",
							  make<Command>("Đồng ý",
											[] {
												// The question is closed before the character dies.
												GameCanvas::endDlg();
												GameMenu::goHomeByDying();
											}),
							  make<Command>("Không", GameCanvas::endDlg));
}

// The utilities have no action: openTop() handles their index itself, so open() never gets to call
// the null pointer.
constexpr Entry topRow[] = {
	{"Bản thân", characterIcon, [] { Hub::openOwn({Hub::information}); }},
	{"Năng lực", powerIcon, MarroPowerHub::openLast},
	{"Trung tâm", activitiesIcon, [] { MarroUtilityCenterScr::gI().open(); }},
	{"Tin nhắn", communityIcon, ChatMenu::doShowListChatTab},
	{"Tiện ích", utilitiesIcon, nullptr},
	{"Lục Đạo", rikudouIcon, askRikudou},
};
constexpr int topCount = std::size(topRow);

// The entry for guests must stay last, because utilityCount() hides it by counting one less.
constexpr Entry utilityRow[] = {
	{"Tổng hợp", activitiesIcon, GameMenu::openOverview},
	{"Tính năng", powerIcon, GameMenu::openTools},
	{"Thủ khố", utilitiesIcon, [] { Box::open(); }},
	{"Khu vực", activitiesIcon, GameMenu::askForZones},
	{"Tự sát", powerIcon, askToGoHome},
	{"Thoát game", characterIcon, GameMenu::askToLeave},
	{"Đố vui Marro", utilitiesIcon, [] { MarroQuizScr::gI().open(); }},
	{"Auto", noIcon, PrivateDailyAuto::askForPanel},
	{"Xác thực", communityIcon, GameMenu::askToRegister}, // for guests alone
};

// Finds the first entry with that icon, so the icons looked up below must occur once in their row.
// At present utilities is 4, messages 3 and dailyRoute 7; they follow when the rows are reordered.
template <std::size_t size>
constexpr int placeOf(Icon icon, const Entry (&row)[size])
{
	return static_cast<int>(std::ranges::find(row, icon, &Entry::icon) - row);
}
constexpr int utilities = placeOf(utilitiesIcon, topRow); // opens the other ones
constexpr int messages = placeOf(communityIcon, topRow);
constexpr int dailyRoute = placeOf(noIcon, utilityRow); // draws its icon by itself

constexpr Entry autoEntry{"MenuAuto", autoIcon, MenuAutoV2::open};

/** Where the keys are while the buttons have them. */
enum Focus { onMap, onTop, onUtilities, onAuto };

// focus is onUtilities only while isOpen is set. The reverse doesn't hold: a touch opens the
// utilities and leaves the keys with the map.
struct State {
	Focus focus = onMap;
	bool isOpen = false; // the utilities show
	int top = 0, utility = 0;
};
During<State> state{thisMap};

bool canShowHud()
{
	return InFront::isFree(InFront::map) && !InfoDlg::isShow && !Char::getMyChar()->isCaptcha &&
		   !GameScr::gI().hideInterface;
}

// --- Places ---

bool isNarrow() { return GameCanvas::w < 520; }

int utilityCount()
{
	// Guests see all 9 entries, others 8: the negation counts as 1 when there is nothing to ask.
	const bool asksGuests = (Char::getMyChar()->clevel > 2 && SelectServerScr::isVirtualAcc()) ||
							SelectServerScr::isGuestAtRisk();
	return static_cast<int>(std::size(utilityRow)) - !asksGuests;
}

constexpr int labelGap = 11; // between two rows, for the captions

// The icons are anchored at their right edge. With size 42, gap 24, 5 columns and right 800,
// left() is 800 - 5 * 66 + 24 = 494; the last gap is added back since nothing follows it. Captions
// need 48 from icon to icon, which 36 + 12 just reaches and 30 + 4 doesn't.
struct Layout {
	int size, gap, columns, right, y;

	int left() const { return right - columns * (size + gap) + gap; }
	bool hasCaptions() const { return size + gap >= 48; }
	int pitch() const { return size + (hasCaptions() ? labelGap : 1); } // of the rows
};

constexpr int statusWidth = 162;

/**
 * Left of the small map, where that is on the right. Where there is no room beside the status it is a block
 * of small icons below the map.
 */
Layout topLayout()
{
	// This is the row of a wide PC window; the cases below replace its sizes and keep its right
	// edge and top.
	Layout row{42, 24, 5, GameCanvas::w - 8, std::max(6, MiniMap::posMiniMapY)};
	if (isNarrow())
		row = {38, 18, 3, row.right, row.y};
	else if (!host::isPC())
		row = {38, 12, topCount, row.right, row.y};
	if (isNarrow() && !host::isPC())
		row.size = 36, row.gap = 12;
	if (GameCanvas::w / 2 < MiniMap::posMiniMapX)
		row.right = MiniMap::posMiniMapX - 12;
	// On phones the row also has to end before the chat button.
	if (!host::isPC())
		row.right = std::min(row.right, TouchLayout::chatButton.x - (isNarrow() ? 5 : 8));
	// Only now is the right edge final, so left() can be compared with the status. Three columns
	// of 36 + 12 reach from 162 to 294, so a narrow phone whose right edge is below 294 gets the
	// block.
	if (row.left() < statusWidth)
		return {30, 4, 2, GameCanvas::w - 6, MiniMap::posMiniMapY + MiniMap::hMiniMap + 2};
	return row;
}

/** The last row stands in the middle below the one before. */
Card topCard(int index)
{
	const Layout layout = topLayout();
	const int columns = layout.columns, column = index % columns, row = index / columns;
	const int pitch = layout.size + layout.gap;
	// How many icons the last row lacks, or 0 when the rows are full. With 6 icons in 5 columns
	// the last one stands alone, 4 are missing, and it moves by 4 * 66 / 2 = 132, to below the
	// third.
	const int missing = row == topCount / columns ? columns - topCount % columns : 0;
	return {layout.left() + column * pitch + missing * pitch / 2, layout.y + row * layout.pitch(),
			layout.size, layout.size};
}

/**
 * The utilities stand below the icons, or at the left edge beside a block of them, in rows of one length. A
 * narrow phone gives them its whole width.
 */
struct Utilities {
	static constexpr int pitch = 66, margin = 4; // their captions are longer than those above

	// Each member is worked out from those above it, and they are initialised in this order:
	// moving one up would make it read values that aren't set yet.
	const Layout top = topLayout();
	const int count = utilityCount();
	const int size = std::max(30, top.size - 6);
	const bool isWide = !host::isPC() && isNarrow() && top.hasCaptions();
	const int right = isWide ? GameCanvas::w - 2 * margin : top.right;
	const int room = isWide              ? right - margin
					 : top.hasCaptions() ? right - statusWidth
										 : top.left() - 2 * margin;
	// At least one column, so that a tiny room can't lead to a division by zero. The rows are
	// rounded up and then filled evenly: 9 entries with room for 8 make 2 rows of up to 5 and not
	// 8 and 1.
	const int most = std::max(1, room / pitch), rows = (count + most - 1) / most;
	const int columns = (count + rows - 1) / rows;
	const int width = columns * pitch, height = rows * (size + labelGap);
	const int x = top.hasCaptions() ? right - width : margin;
	// Without captions above, the panel stands at the lower edge of the screen instead.
	const int y = top.hasCaptions() ? topCard(topCount - 1).y + top.pitch() + 14 : GameCanvas::h - height - 4;

	Card at(int index) const
	{
		return {x + index % columns * pitch + (pitch - size) / 2, y + index / columns * (size + labelGap),
				size, size};
	}
	Card panel() const { return {x - margin, y - 8, width + 2 * margin, height + 12}; }
};

Card around(const Card& card, int margin)
{
	return {card.x - margin, card.y - margin, card.w + 2 * margin, card.h + 2 * margin};
}

/** With its caption below. */
Card reach(const Card& card, int pitch) { return {card.x - 2, card.y - 2, card.w + 4, pitch}; }

// --- The picture ---

void paintIcon(mGraphics& g, const Card& card, Icon icon, bool isSelected, bool isActive)
{
	// Being selected wins over being active: its halo is larger and stronger.
	if (isSelected || isActive) {
		const Card halo = around(card, isSelected ? 4 : 2);
		g.setColor(isSelected ? 0x4DCFE3 : 0x9B73D2, isSelected ? 0.58f : 0.28f);
		g.fillRoundRect(halo.x, halo.y, halo.w, halo.h, halo.w, halo.h);
		g.setColor(isSelected ? 0xE0C16B : 0x7864A1);
		g.drawRoundRect(halo.x, halo.y, halo.w, halo.h, halo.w, halo.h);
	}
	if (const Ref<Image>& image = icons[icon])
		g.drawImageScale(image, card.x, card.y, card.w, card.h, mGraphics::TRANS_NONE);
}

/** With a dark edge, since it lies over the map: the sky is as bright as the letters. */
void paintLabel(mGraphics& g, const Card& card, int dy, const char* caption)
{
	const int x = card.x + card.w / 2, y = card.y + dy;
	// The four copies, each one pixel aside, must come before the bright one that covers their
	// middle.
	for (const auto& [aside, down] : {std::pair(-1, 0), {1, 0}, {0, -1}, {0, 1}})
		mFont::tahoma_7->drawString(g, caption, x + aside, y + down, mFont::CENTER);
	mFont::tahoma_7b_yellow->drawString(g, caption, x, y, mFont::CENTER);
}

void paintBadge(mGraphics& g, int x, int y, int count)
{
	if (count <= 0)
		return;
	// From 100 on it reads "99+", which keeps the capsule short. It is centred on x and y.
	const std::string number = count < 100 ? text(count) : "99+";
	const int width = std::max(14, mFont::tahoma_7b_white->getWidth(number) + 6);
	const Card capsule{x - width / 2, y - 7, width, 14};
	capsule.paint(g, 0x8A1018, 0xFFD36A);
	capsule.centre(g, mFont::tahoma_7b_white, 2, number);
}

void paintUtilities(mGraphics& g)
{
	const Utilities all;
	const Card panel = all.panel();
	panel.paint(g, 0x071720, 0x2E7085);
	g.setColor(0xD2AC55);
	g.fillRect(panel.x + 10, panel.y + 2, panel.w - 20, 2);
	for (int i = 0; i < all.count; i++) {
		const Card card = all.at(i);
		paintIcon(g, card, utilityRow[i].icon, state.focus == onUtilities && i == state.utility, false);
		// The box is twice as wide as the card and starts half a card to its left, so both have
		// the same middle.
		if (i == dailyRoute) // its picture takes the upper half of a box
			PrivateAutoUtilityIcon::paint(g, card.x - card.w / 2, card.y + 2, 2 * card.w);
		paintLabel(g, card, card.h - 4, utilityRow[i].caption);
	}
}

// --- What they do ---

void clearKeys()
{
	GameCanvas::clearKeyHold();
	GameCanvas::clearKeyPressed();
}

void closeFocus()
{
	state.focus = onMap;
	state.isOpen = false;
	clearKeys();
}

void open(const Entry& entry)
{
	// The focus goes first, so that the action starts without pressed keys and with the utilities
	// closed.
	closeFocus();
	Sound::click();
	entry.open();
}

void openTop(int index)
{
	// Kept for touches too: the keys later start from the button used last.
	state.top = index;
	if (index != utilities)
		return open(topRow[index]);
	state.isOpen = !state.isOpen;
	// Only when the keys are with the buttons do they follow into the utilities and back out;
	// after a touch they stay with the map.
	if (state.focus != onMap)
		state.focus = state.isOpen ? onUtilities : onTop;
	if (state.isOpen)
		GameCanvas::forgetPresses();
	Sound::click();
}

void openUtility(int index)
{
	state.utility = index;
	open(utilityRow[index]);
}

/** The utilities lie over everything, and nothing happens behind them. */
bool touchUtilities()
{
	const Utilities all;
	if (!state.isOpen || !all.panel().isTouched())
		return false;
	// Asked once, before useUpClick() takes the click away.
	const bool isClicked = GameCanvas::isClicked();
	for (int i = 0; isClicked && i < all.count; i++)
		if (reach(all.at(i), all.size + labelGap).isTouched()) {
			GameCanvas::useUpClick();
			openUtility(i);
			break;
		}
	// A touch on the panel counts as taken even between the entries or before it is a click, so it
	// doesn't reach the map.
	return true;
}

/** A click beside the utilities only closes them. */
bool clicksBeside()
{
	if (!state.isOpen || !GameCanvas::isClicked())
		return false;
	GameCanvas::useUpClick();
	closeFocus();
	return true;
}

bool takeClick()
{
	if (!GameCanvas::isClicked())
		return false;
	const auto takes = [](const Card& card) {
		if (!card.isTouched())
			return false;
		GameCanvas::useUpClick();
		mScreen::keyTouch = -1;
		clearKeys();
		return true;
	};
	for (int i = 0; i < topCount; i++)
		if (takes(reach(topCard(i), topLayout().pitch())))
			return openTop(i), true;
	return takes(around(TouchLayout::autoButton(), 3)) && (open(autoEntry), true);
}

/** Up and down lead between the row, the utilities below it and the button of the auto-play. */
void moveFocus(int dx, int dy)
{
	// Up always leads to the row. Down enters the utilities only from their own icon while they
	// are open, and otherwise goes to the auto-play button.
	if (dy < 0)
		state.focus = onTop;
	else if (dy > 0)
		state.focus = state.focus == onTop && state.isOpen && state.top == utilities ? onUtilities : onAuto;
	if (dx == 0 || state.focus == onAuto)
		return;
	int& chosen = state.focus == onUtilities ? state.utility : state.top;
	const int count = state.focus == onUtilities ? utilityCount() : topCount;
	// Adding count keeps the sum from going below zero, so a step left from 0 among 6 gives (0 - 1
	// + 6) % 6 = 5, the last one.
	chosen = (chosen + dx + count) % count;
	Sound::click();
}

/** While the buttons have the keys the character gets none. */
void pressesKeys()
{
	using enum GameCanvas::LogicalKey;
	// Everything is read before clearKeys() wipes it. The chosen utility is limited further down,
	// since the list may have become shorter since it was chosen.
	const bool isFired = GameCanvas::keyPressedz[fireKey] || GameCanvas::keyPressedz[spaceKey];
	const int dx = GameCanvas::sideways(), dy = GameCanvas::downwards();
	clearKeys();
	if (!isFired)
		moveFocus(dx, dy);
	else if (state.focus == onAuto)
		open(autoEntry);
	else if (state.focus == onUtilities)
		openUtility(std::min(state.utility, utilityCount() - 1));
	else
		openTop(state.top);
}

} // namespace

Card MarroQuickHud::place()
{
	if (!canShowHud())
		return {};
	const Layout layout = topLayout();
	// Rounded up, so that a last row with fewer icons counts: 6 icons in 5 columns take 2 rows.
	const int rows = (topCount + layout.columns - 1) / layout.columns;
	return {layout.left(), layout.y, layout.right - layout.left(), rows * layout.pitch()};
}

bool MarroQuickHud::isOpen() { return state.isOpen && canShowHud(); }
bool MarroQuickHud::covers(const Position& place) { return isOpen() && Utilities().panel().holds(place); }
bool MarroQuickHud::hasKeys() { return state.focus != onMap && canShowHud(); }
bool MarroQuickHud::isInUse() { return isOpen() || hasKeys(); }

void MarroQuickHud::toggleKeyboardFocus()
{
	const bool wasOn = state.focus != onMap;
	state.focus = wasOn ? onMap : onTop;
	// Leaving closes the utilities as well; entering keeps them open if a touch had opened them.
	state.isOpen &= !wasOn;
	clearKeys();
	Sound::click();
}

bool MarroQuickHud::updateInput()
{
	using enum GameCanvas::LogicalKey;
	if (!canShowHud()) {
		// The keys go back to the map, but isOpen stays, so open utilities show again once the map
		// is free.
		state.focus = onMap;
		return false;
	}
	const bool hasFocus = state.focus != onMap;
	// The order matters: the panel lies over the icons and is asked first, and clicksBeside()
	// comes after the icons, or a click on one of them would only close the utilities.
	if (GameCanvas::keyPressedz[leftSoftKey])
		toggleKeyboardFocus();
	else if (isInUse() && GameCanvas::keyPressedz[rightSoftKey])
		closeFocus();
	else if (touchUtilities() || takeClick() || clicksBeside())
		return true;
	else if (hasFocus)
		pressesKeys();
	else
		return false;
	return true;
}

void MarroQuickHud::paint(mGraphics& g)
{
	if (!canShowHud())
		return;
	// The places are those of the screen, so no shift left from the map may apply.
	GameCanvas::resetTrans(g);
	for (int i = 0; i < topCount; i++) {
		const Card card = topCard(i);
		paintIcon(g, card, topRow[i].icon, state.focus == onTop && i == state.top,
				  i == utilities && state.isOpen);
		if (topLayout().hasCaptions())
			paintLabel(g, card, card.h - 4, topRow[i].caption);
	}
	const Card chat = topCard(messages);
	paintBadge(g, chat.x + chat.w - 2, chat.y + 3, ChatManager::gI().waitList.size());
	const Card card = TouchLayout::autoButton();
	paintIcon(g, card, autoEntry.icon, state.focus == onAuto, false);
	paintLabel(g, card, host::isPC() ? -9 : card.h - 11, autoEntry.caption); // phones tell news above it
	if (state.isOpen)
		paintUtilities(g);
}

} // namespace vestarn
