#include "features/QuickHud.h"

#include <algorithm>
#include <array>

#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/menus/MenuAutoV2.h"
#include "autoplay/menus/PrivateAutoUtilityIcon.h"
#include "chars/Char.h"
#include "core/Text.h"
#include "data/Item.h"
#include "features/MarroPowerHub.h"
#include "features/MarroQuizScr.h"
#include "features/MarroUtilityCenterScr.h"
#include "front/ChatManager.h"
#include "front/ChatPopup.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "front/SelectServerScr.h"
#include "gamescreen/Screen.h"
#include "gamescreen/Shortcuts.h"
#include "itempanels/Hub.h"
#include "panels/ChatMenu.h"
#include "panels/GameMenu.h"
#include "panels/Panel.h"
#include "panels/PanelState.h"
#include "panels/ServerMenus.h"
#include "shell/Canvas.h"
#include "shell/Card.h"
#include "shell/Main.h"
#include "shell/Sound.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

struct Entry {
	const char* caption;
	const char* icon;
	void (*open)();
};

void askRikudou()
{
	constexpr int rikudou = 25; // template of the NPC, wherever it stands
	GameScr::askForMenu(rikudou);
}

void askToGoHome()
{
	GameCanvas::startYesNoDlg("Bạn có chắc muốn hồi sinh về làng?",
							  make<Command>("Đồng ý",
											[] {
												GameCanvas::endDlg();
												GameScr::goHomeByDying();
											}),
							  make<Command>("Không", GameCanvas::endDlg));
}

constexpr int utilities = 4; // the entry of the row that opens the other ones
constexpr Entry topRow[] = {
	{"Bản thân", "character_v2", GameScr::doMenuInforMe},
	{"Năng lực", "power_v2", MarroPowerHub::openLast},
	{"Trung tâm", "activities_v2", [] { MarroUtilityCenterScr::gI().open(); }},
	{"Tin nhắn", "community_v2", GameScr::doShowListChatTab},
	{"Tiện ích", "utilities_v2", nullptr},
	{"Lục Đạo", "rikudou_v2", askRikudou},
};
constexpr int topCount = std::size(topRow);

constexpr int dailyRoute = 7; // draws its icon by itself
constexpr Entry utilityRow[] = {
	{"Tổng hợp", "activities_v2", GameScr::doMenusynthesis},
	{"Tính năng", "power_v2", GameScr::actOrder},
	{"Thủ khố", "utilities_v2", [] { GameScr::doOpenUI(Item::UI_BOX); }},
	{"Khu vực", "activities_v2", GameScr::askForZones},
	{"Tự sát", "power_v2", askToGoHome},
	{"Thoát game", "character_v2", GameScr::actMenu4},
	{"Đố vui Marro", "utilities_v2", [] { MarroQuizScr::gI().open(); }},
	{"Auto", nullptr, PrivateDailyAuto::OpenPanel},
	{"Xác thực", "community_v2", GameScr::askToRegister}, // for guests alone
};

constexpr Entry autoEntry{"MenuAuto", "auto_v2", MenuAutoV2::Open};

/** Where the keys are while the buttons have them. */
enum Focus { onMap, onTop, onUtilities, onAuto };

struct {
	Focus focus = onMap;
	bool isOpen = false; // the utilities show
	int top = 0, utility = 0;
} state;

bool canShowHud()
{
	return GameCanvas::currentScreen == GameScr::instance && !GameCanvas::menu->showMenu &&
		   !InfoDlg::isLock && !InfoDlg::isShow && !GameCanvas::currentDialog &&
		   !ChatPopup::currentMultilineChatPopup && !ChatTextField::gI().isShow && !Panels::isOpen() &&
		   !Char::getMyChar()->isCaptcha;
}

// --- Places ---

bool isNarrow() { return GameCanvas::w < 520; }

int utilityCount()
{
	const bool asksGuests = Char::getMyChar()->clevel > 2 && SelectServerScr::isVirtualAcc();
	return static_cast<int>(std::size(utilityRow)) - !asksGuests;
}

struct Layout {
	int size, gap, columns, right, y;

	int width() const { return columns * (size + gap) - gap; }
	bool hasCaptions() const { return size + gap >= 48; }
};

constexpr int labelGap = 11; // between two rows, for the captions

/**
 * Left of the small map, where that is on the right. Where there is no room beside the status it is one row
 * of small icons below that.
 */
Layout topLayout()
{
	Layout row{42, 24, 5, GameCanvas::w - 8, std::max(6, TileMap::posMiniMapY)};
	if (isNarrow())
		row = {38, 18, 3, row.right, row.y};
	else if (!Main::isPC)
		row = {38, 12, topCount, row.right, row.y};
	if (isNarrow() && !Main::isPC)
		row.size = 36, row.gap = 13;
	if (GameCanvas::w / 2 < TileMap::posMiniMapX)
		row.right = TileMap::posMiniMapX - 12;
	if (!Main::isPC)
		row.right = std::min(row.right, GameCanvas::w - 108);
	constexpr int statusWidth = 158;
	if (row.right - row.width() < statusWidth)
		return {30, 12, topCount, GameCanvas::w - 8, GameScr::gI().marroHudBottomY + 4};
	return row;
}

/** The last row stands in the middle below the one before. */
Card topCard(int index)
{
	const Layout layout = topLayout();
	const auto& [size, gap, columns, right, y] = layout;
	const int column = index % columns, row = index / columns, pitch = size + gap;
	const int missing = row == topCount / columns ? columns - topCount % columns : 0;
	return {right - layout.width() + column * pitch + missing * pitch / 2, y + row * (size + labelGap), size,
			size};
}

constexpr int utilityPitch = 66; // their captions are longer than those of the row above

int utilityColumns()
{
	const Layout top = topLayout();
	return std::min({utilityCount(), top.columns, std::max(1, top.right / utilityPitch)});
}

Card utilityCard(int index)
{
	constexpr int pitch = utilityPitch;
	const Layout top = topLayout();
	const int size = std::max(30, top.size - 6), columns = utilityColumns();
	const int rowsAbove = (topCount + top.columns - 1) / top.columns;
	return {top.right - columns * pitch + (pitch - size) / 2 + index % columns * pitch,
			top.y + (top.size + labelGap) * rowsAbove + 14 + index / columns * (size + labelGap), size, size};
}

/** Beside the skills. */
Card autoCard()
{
	const int size = isNarrow() ? 38 : 42;
	const int lowest = GameCanvas::h - size - 3;
	if (!Main::isPC)
		return {105, lowest, size, size};
	int x = 0, y = 0;
	if (GameScr::TryGetQuickHudSkillAnchor(x, y)) {
		x -= size + 5;
		y += 30 - size / 2;
	} else {
		x = GameCanvas::w * 43 / 100 - size / 2;
		y = lowest;
	}
	return {std::clamp(x, 4, std::max(4, GameCanvas::w - size - 4)), std::clamp(y, 22, std::max(22, lowest)),
			size, size};
}

Card around(const Card& card, int margin)
{
	return {card.x - margin, card.y - margin, card.w + 2 * margin, card.h + 2 * margin};
}

/** With its caption below. */
Card reach(const Card& card) { return {card.x - 2, card.y - 2, card.w + 4, card.h + labelGap}; }

// --- The picture ---

/** Looked for once, on first sight. */
Ref<Image> picture(const std::string& name)
{
	static mHashtable<std::string, Ref<Image>> pictures;
	if (!pictures.contains(name))
		pictures.put(name, Image::createImage("MarroIconHub/" + name));
	return pictures.get(name);
}

void paintIcon(mGraphics& g, const Card& card, const char* name, bool isSelected, bool isActive)
{
	if (isSelected || isActive) {
		const Card halo = around(card, isSelected ? 4 : 2);
		g.setColor(isSelected ? 0x4DCFE3 : 0x9B73D2, isSelected ? 0.58f : 0.28f);
		g.fillRoundRect(halo.x, halo.y, halo.w, halo.h, halo.w, halo.h);
		g.setColor(isSelected ? 0xE0C16B : 0x7864A1);
		g.drawRoundRect(halo.x, halo.y, halo.w, halo.h, halo.w, halo.h);
	}
	if (const Ref<Image> image = name ? picture(name) : nullptr)
		g.drawImageScale(image, card.x, card.y, card.w, card.h, mGraphics::TRANS_NONE);
}

/** With a shadow, since it lies over the map. */
void paintLabel(mGraphics& g, const Card& card, int dy, const char* caption)
{
	mFont::tahoma_7b_yellow->drawString(g, caption, card.x + card.w / 2, card.y + dy, mFont::CENTER,
										mFont::tahoma_7);
}

void paintBadge(mGraphics& g, int x, int y, int count)
{
	if (count <= 0)
		return;
	const std::string number = count < 100 ? text(count) : "99+";
	const int width = std::max(14, mFont::tahoma_7b_white->getWidth(number) + 6);
	const Card capsule{x - width / 2, y - 7, width, 14};
	capsule.paint(g, 0x8A1018, 0xFFD36A);
	capsule.centre(g, mFont::tahoma_7b_white, 2, number);
}

void paintUtilities(mGraphics& g)
{
	const int count = utilityCount();
	const Card first = utilityCard(0), last = utilityCard(count - 1);
	const int right = utilityCard(utilityColumns() - 1).x + first.w;
	constexpr int margin = 18; // captions are wider than their icons
	const Card panel{first.x - margin, first.y - 8, right - first.x + 2 * margin,
					 last.y + last.h - first.y + 18};
	g.setColor(0x071720, 0.74f);
	g.fillRoundRect(panel.x, panel.y, panel.w, panel.h, 14, 14);
	g.setColor(0x2E7085);
	g.drawRoundRect(panel.x, panel.y, panel.w, panel.h, 14, 14);
	g.setColor(0xD2AC55, 0.86f);
	g.fillRect(first.x, first.y - 6, right - first.x, 2);
	for (int i = 0; i < count; i++) {
		const Card card = utilityCard(i);
		paintIcon(g, card, utilityRow[i].icon, state.focus == onUtilities && i == state.utility, false);
		if (i == dailyRoute)
			PrivateAutoUtilityIcon::Paint(g, card.x, card.y, card.w);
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
	closeFocus();
	Sound::click();
	entry.open();
}

void openTop(int index)
{
	state.top = index;
	if (index != utilities)
		return open(topRow[index]);
	state.isOpen = !state.isOpen;
	if (state.focus != onMap)
		state.focus = state.isOpen ? onUtilities : onTop;
	Sound::click();
}

void openUtility(int index)
{
	state.utility = index;
	open(utilityRow[index]);
}

bool clicks()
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
	if (takes(around(autoCard(), 3)))
		return open(autoEntry), true;
	for (int i = 0; i < topCount; i++)
		if (takes(reach(topCard(i))))
			return openTop(i), true;
	for (int i = 0; state.isOpen && i < utilityCount(); i++)
		if (takes(reach(utilityCard(i))))
			return openUtility(i), true;
	return false;
}

/** Up and down lead between the row, the utilities below it and the button of the auto-play. */
void moveFocus(int dx, int dy)
{
	if (dy < 0)
		state.focus = onTop;
	else if (dy > 0)
		state.focus = state.focus == onTop && state.isOpen && state.top == utilities ? onUtilities : onAuto;
	if (dx == 0 || state.focus == onAuto)
		return;
	int& chosen = state.focus == onUtilities ? state.utility : state.top;
	const int count = state.focus == onUtilities ? utilityCount() : topCount;
	chosen = (chosen + dx + count) % count;
	Sound::click();
}

/** While the buttons have the keys the character gets none. */
void pressesKeys()
{
	using enum GameCanvas::LogicalKey;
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

void MarroQuickHud::ToggleKeyboardFocus()
{
	const bool wasOn = state.focus != onMap;
	state.focus = wasOn ? onMap : onTop;
	state.isOpen &= !wasOn;
	clearKeys();
	Sound::click();
}

bool MarroQuickHud::UpdateInput()
{
	using enum GameCanvas::LogicalKey;
	if (!canShowHud()) {
		state.focus = onMap;
		return false;
	}
	const bool hasFocus = state.focus != onMap;
	if (GameCanvas::keyPressedz[leftSoftKey])
		ToggleKeyboardFocus();
	else if (hasFocus && GameCanvas::keyPressedz[rightSoftKey])
		closeFocus();
	else if (clicks())
		return true;
	else if (hasFocus)
		pressesKeys();
	else
		return false;
	return true;
}

void MarroQuickHud::Paint(mGraphics& g)
{
	if (!canShowHud())
		return;
	GameCanvas::resetTrans(g);
	for (int i = 0; i < topCount; i++) {
		const Card card = topCard(i);
		paintIcon(g, card, topRow[i].icon, state.focus == onTop && i == state.top,
				  i == utilities && state.isOpen);
		if (topLayout().hasCaptions())
			paintLabel(g, card, card.h - 4, topRow[i].caption);
	}
	constexpr int messages = 3;
	const Card chat = topCard(messages);
	paintBadge(g, chat.x + chat.w - 2, chat.y + 3, ChatManager::gI().waitList.size());
	if (state.isOpen)
		paintUtilities(g);
	const Card card = autoCard();
	paintIcon(g, card, autoEntry.icon, state.focus == onAuto, false);
	paintLabel(g, card, -9, autoEntry.caption);
}

void MobileInventoryUI::HandleInput() {}

} // namespace vestarn
