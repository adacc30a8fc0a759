/*
 * Runs the popup menu from opening to choice. Opening copies the entries, wraps their captions and
 * puts them below the canvas; each step then lifts them, while keys and pointer set the
 * highlighted entry and start a short countdown. When that runs out, the entry is performed in
 * place or the menu is marked as closing, and the next step closes it before performing the
 * action, so the action can open another menu. The start variants rely on the plain start to reset
 * all flags and set their own afterwards.
 */
#include "front/Menu.h"

#include <algorithm>

#include "chars/Char.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "front/ChatPopup.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "front/FrontLook.h"
#include "gamescreen/Images.h"
#include "host/Device.h"
#include "shell/Canvas.h"
#include "shell/Card.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/Paint.h"
#include "shell/Sound.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "shell/mScreen.h"
#include "world/Npc.h"

namespace vestarn {

namespace {

using enum GameCanvas::LogicalKey;

constexpr int entrySize = 60;
constexpr int captionWidth = entrySize - 8;
constexpr int mostLines = 4;
constexpr int shortlyAfter = 6000; // a menu opened so soon after the last one does not slide in

// Steps from an answer to the choice.
constexpr int afterKey = 2, afterTap = 10, afterLongPress = 1;

bool isPressed(int key) { return GameCanvas::keyPressedz[key]; }

// One more than fit completely, for the entry cut by the edge: a canvas 320 wide gives 320 / 60 +
// 1 = 6.
int shownAtOnce() { return GameCanvas::w / entrySize + 1; }

const Ref<mFont>& font() { return mFont::tahoma_7_yellow; }

/** As far as an entry has room for it, whatever the server sends. */
void wrapCaption(Command& entry)
{
	constexpr int mostLetters = 200;
	const std::string caption = lettersOf(entry.caption, 0, mostLetters);
	// Emptied first, so that a command used in an earlier menu does not keep old lines. A caption
	// that fits stays without lines and is painted directly.
	entry.subCaption = {};
	if (font()->getWidth(caption) > captionWidth)
		entry.subCaption = font()->splitFontArray(caption, captionWidth);
}

/** Dots tell of the lines for which there is no room. */
void limitCaption(Command& entry)
{
	const auto& lines = entry.subCaption;
	// With five lines or more, the first three stay and the fourth gets the dots, shortened again
	// so that they fit the width too.
	if (lines && lines.length() > mostLines)
		entry.subCaption = {lines[0], lines[1], lines[2],
							FrontLook::shortened(*font(), lines[3] + "...", captionWidth)};
}

/** As many as there may be stand a little closer, clear of the frame. */
int lineHeight(int lines) { return lines < mostLines ? 14 : 12; }

} // namespace

void Menu::startAt(const MyVector<Ref<Command>>& entries, int)
{
	if (showMenu)
		return;
	ChatPopup::currentMultilineChatPopup = nullptr;
	InfoDlg::hide();
	if (entries.isEmpty())
		return;

	menuItems = entries;
	isNotClose = Array<bool>(entries.size());
	// Everything the last menu left behind is reset here, so isMoot, isOfNpc, isNotClose and the
	// like must be set after this call, not before.
	isClose_ = isChosen_ = disableClose = spends = isOfNpc = isTalk = false;
	isMoot = nullptr;
	tDelay_ = waitToPerform_ = 0;
	for (const auto& entry : menuItems)
		wrapCaption(*entry);

	menuW = menuH = entrySize;
	menuTemY_ = Array<int>(entries.size());
	menuTemY_.fill(GameCanvas::h);
	const int width = entries.size() * menuW;
	// Three entries on a canvas 320 wide take 180, leaving 140, so the strip starts at 70. Ten
	// take 600: the strip starts at 1 and can scroll by up to 280.
	const int spare = GameCanvas::w - width;
	menuX = spare > 1 ? spare / 2 : 1;
	menuY = GameCanvas::h - menuH - Paint::hTab + 23;
	w = std::min(width - 1, GameCanvas::w - 2);
	usedAt_ = Clock::steady();
	scroll_ = {};
	scroll_.limit = std::max(0, width - GameCanvas::w);

	// The press that opened the menu must not choose from it as well.
	GameCanvas::forgetPresses();
	showMenu = true;
	// Without a PC's keys nothing is highlighted until a finger or key picks an entry.
	menuSelectedItem = host::isPC() ? 0 : -1;
	mScreen::keyTouch = -1;
}

void Menu::startAutoAt(const MyVector<Ref<Command>>& entries, int pos)
{
	// Tested here as well, since startAt would return quietly and the lines below would then alter
	// the menu that is already open.
	if (showMenu)
		return;
	startAt(entries, pos);
	for (const auto& entry : menuItems)
		limitCaption(*entry);
	menuY = std::max(1, GameCanvas::h - menuH - 2);
}

void Menu::startWithoutCloseButton(const MyVector<Ref<Command>>& entries, int pos)
{
	if (showMenu)
		return;
	startAt(entries, pos);
	disableClose = true;
}

void Menu::startToSpend(const MyVector<Ref<Command>>& entries, int pos)
{
	if (showMenu)
		return;
	startAt(entries, pos);
	spends = true;
}

void Menu::comeBackTo(int entry)
{
	moveTo(entry);
	// Skips the glide, so the reopened menu stands where the player left it. Off the PC the
	// highlight that moveTo has set is taken away again.
	scroll_.jumpTo(scroll_.target);
	if (!host::isPC())
		menuSelectedItem = -1;
}

/** Not for good: whoever has left it open wants the auto-play to go on. */
bool Menu::isInUse() const
{
	constexpr int patience = 15'000;
	return InFront::top() == InFront::menu && !isOfNpc && Clock::steady() - usedAt_ < patience;
}

bool Menu::isScrolling() const
{
	// All entries start at the same height and the last one never sets off before the others, so
	// once it has arrived all have. Needs a menu with at least one entry.
	const int last = menuTemY_[menuItems.size() - 1];
	return isClose_ ? last < GameCanvas::h : last > menuY;
}

void Menu::updateMenu()
{
	scroll_.step();
	tDelay_++;
	// Asked in every step, before the closing test, so a menu that has lost its point closes in
	// this same step.
	if (isMoot && isMoot())
		closeWithoutChoice();
	if (isClose_) {
		// The moment of closing is what rise() measures from when the next menu opens.
		timeStart_ = Clock::steady();
		return doCloseMenu();
	}
	rise();
	updateChoice();
}

/** The entries come up one after the other, each halving its way with every step; those out of view together.
 */
void Menu::rise()
{
	const bool isAtOnce = Clock::steady() - timeStart_ < shortlyAfter;
	for (int i = 0; i < menuTemY_.length(); i++) {
		int& top = menuTemY_[i];
		if (isAtOnce)
			top = menuY;
		else if (top > menuY && tDelay_ > std::min(i, shownAtOnce()))
			top -= std::max(1, (top - menuY) / 2);
	}
}

void Menu::updateChoice()
{
	// The order of the tests counts: while entries still rise the countdown stands still, so an
	// early tap is kept and not lost. A countdown that ends with nothing highlighted does nothing.
	if (isScrolling() || waitToPerform_ <= 0 || --waitToPerform_ > 0 || !menuItems.has(menuSelectedItem))
		return;
	if (isNotClose[menuSelectedItem])
		performSelect();
	else
		isClose_ = isChosen_ = true;
}

void Menu::updateMenuKey()
{
	if (!showMenu || isClose_)
		return;
	const int count = menuItems.size();
	// Wraps around at both ends. Of five entries, a step on from 4 gives (4 + 1 + 5) % 5 = 0. With
	// none highlighted, a step forward picks 0 and a step back picks 4.
	if (const int way = GameCanvas::sideways() + GameCanvas::downwards())
		moveTo((std::max(menuSelectedItem, way < 0 ? 0 : -1) + way + count) % count);
	else if (isPressed(fireKey) || isPressed(leftSoftKey))
		chooseAfter(afterKey);
	else if (!disableClose && isPressed(rightSoftKey))
		closeWithoutChoice();
	updatePointer();
	GameCanvas::clearKeyPressed();
	GameCanvas::clearKeyHold();
}

/** Whoever taps on delays nothing. */
void Menu::chooseAfter(int steps)
{
	// A new press can shorten a running countdown but not restart it: with 3 steps left, a tap
	// worth 10 leaves it at 3.
	waitToPerform_ = waitToPerform_ > 0 ? std::min(waitToPerform_, steps) : steps;
	if (menuItems.has(menuSelectedItem))
		Sound::click();
}

void Menu::moveTo(int entry)
{
	usedAt_ = Clock::steady();
	menuSelectedItem = entry;
	// Brings the entry's right edge to about the middle: entry 5 on a canvas 320 wide aims at 6 *
	// 60 - 160 = 200. The first and last entry are reached without a glide.
	scroll_.aimAt((entry + 1) * menuW - GameCanvas::w / 2);
	if (entry == 0 || entry == menuItems.size() - 1)
		scroll_.jumpTo(scroll_.target);
}

void Menu::updatePointer()
{
	scroll_.aimAt(scroll_.target - GameCanvas::takeWheel());
	const int pointer = GameCanvas::px;
	if (!GameCanvas::isPointerDown && !GameCanvas::isPointerJustRelease)
		scroll_.cancel(); // it was let go elsewhere
	const bool isInside = Card{menuX, menuY, w, menuH}.isTouched();
	// A release outside closes the menu only if the press did not begin on the strip, so a drag
	// may end anywhere.
	if (GameCanvas::isPointerJustRelease && !scroll_.isPressed() && !isInside && !disableClose)
		return closeWithoutChoice();

	if (GameCanvas::isPointerDown) {
		usedAt_ = Clock::steady();
		scroll_.press(pointer, isInside);
		// A drag takes the highlight away, and with it the choice of any countdown still running.
		if (scroll_.hasMoved())
			menuSelectedItem = -1;
		if (scroll_.takeLongPress())
			menuSelectedItem = (pointer + scroll_.target - menuX) / menuW;
	}
	if (!GameCanvas::isPointerJustRelease)
		return;
	const Fling::Release release = scroll_.release(pointer, isInside && GameCanvas::isClicked());
	if (release == Fling::tap) {
		// The scroll offset is added back to find the entry: pointer 150, offset 200 and menuX 1
		// give 349 / 60 = 5.
		menuSelectedItem = (pointer + scroll_.offset - menuX) / menuW;
		chooseAfter(afterTap);
	} else if (release == Fling::longPress) {
		chooseAfter(afterLongPress);
	}
}

void Menu::closeWithoutChoice()
{
	scroll_.cancel();
	isClose_ = true;
	isChosen_ = false;
}

void Menu::performSelect()
{
	InfoDlg::hide();
	// The copied Ref keeps the command alive while it acts, even if the action opens a new menu
	// and replaces menuItems.
	if (const Ref<Command> entry = menuItems.elementAt(menuSelectedItem))
		entry->performAction();
}

void Menu::doCloseMenu()
{
	// Both flags fall before the action runs, since startAt refuses to open while showMenu is set.
	// Without a choice, the words of the focused NPC go away with the menu.
	isClose_ = false;
	showMenu = false;
	InfoDlg::hide();
	if (isChosen_)
		return performSelect(); // it may open another menu
	if (const auto npc = Char::getMyChar()->npcFocus.get())
		npc->chatPopup = nullptr;
}

void Menu::paintMenu(mGraphics& g)
{
	GameCanvas::resetTrans(g);
	g.translate(-scroll_.offset, 0);
	// Starts one entry early and paints only those near the view: offset 200 with menuX 1 gives
	// 199 / 60 - 1 = 2.
	const int first = std::max(0, (scroll_.offset - menuX) / menuW - 1);
	for (int i = first; i < std::min(first + shownAtOnce() + 2, menuItems.size()); i++)
		paintEntry(g, i);
	GameCanvas::resetTrans(g);
}

void Menu::paintEntry(mGraphics& g, int entry) const
{
	const Command& command = *menuItems.elementAt(entry);
	const int x = menuX + entry * menuW;
	const int top = menuTemY_[entry];
	g.drawImage(entry == menuSelectedItem ? Images::imgMenu2 : Images::imgMenu1, x - 1, top + 1);

	const Array<std::string> lines =
		command.subCaption ? command.subCaption : Array<std::string>{command.caption};
	const int pitch = lineHeight(lines.length());
	// Centres the block of lines: two lines take 28 of 60, so the first starts 16 + 1 below the
	// top.
	int y = top + (menuH - pitch * lines.length()) / 2 + 1;
	// Red in four of every ten ticks; blinks is optional and is asked only in those ticks.
	const bool isLit = GameCanvas::gameTick % 10 >= 6 && command.blinks && command.blinks();
	const auto& face = isLit ? mFont::tahoma_7_red : font();
	for (const auto& line : lines) {
		face->drawString(g, line, x + menuW / 2 - 2, y, mFont::CENTER);
		y += pitch;
	}
}

} // namespace vestarn
