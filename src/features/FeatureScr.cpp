/*
 * Runs a screen that asks the server for its contents, waits, reads the answer and lets the player
 * move through it. isWaiting_ and hasAnswer_ together tell the state, and askedAt_ limits the
 * wait. open leads through askAnew to the subclass's ask(); the reply enters at receive, passes
 * through read to readAnswer, and may bring the screen forward. Keys, drags and clicks change
 * selected and scroll_, which keepInside holds within the present rows and which the painting
 * turns into places.
 */
#include "features/FeatureScr.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "core/Clock.h"
#include "core/Errors.h"
#include "core/Guard.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "front/FrontLook.h"
#include "front/Menu.h"
#include "front/Scroll.h"
#include "gamescreen/Info.h"
#include "gamescreen/Screen.h"
#include "handler/CharacterRecords.h"
#include "net/Message.h"
#include "panels/ServerMenus.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Paint.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "world/Background.h"

namespace vestarn {

namespace {

constexpr int patience = 10'000; // milliseconds
constexpr int slip = 4;          // a finger that moves less means what is under it

} // namespace

void FeatureScr::open()
{
	// Opened again while it shows, it would otherwise note itself as the screen to go back to.
	if (!isOpen())
		before_ = GameCanvas::currentScreen;
	tabBefore_ = none;
	// Comes before the question, so that ask() already finds the tab that opened() has set.
	opened();
	askAnew();
	switchToMe();
}

void FeatureScr::askAnew()
{
	// This drops only the flag, not the rows. The next answer then counts as a first one: read
	// neither looks for the old selection nor starts a pause.
	hasAnswer_ = false;
	beginWait();
	ask();
}

void FeatureScr::beginWait()
{
	isWaiting_ = true;
	askedAt_ = Clock::steady();
}

Ref<Command> FeatureScr::request(const std::string& caption, std::function<void()> send)
{
	return make<Command>(caption, this, [send = std::move(send)](FeatureScr& me) {
		if (!me.isFree()) {
			// Each press during the pause starts it again, so somebody who keeps pressing sends
			// nothing until they stop for a moment.
			if (me.look_.isReadFirst)
				me.pause_.begin();
			return;
		}
		me.beginWait();
		send();
	});
}

Ref<Command> FeatureScr::requestAfter(const std::string& question, const std::string& caption,
									  std::function<void()> send)
{
	return make<Command>(caption, this, [question, caption, send = std::move(send)](FeatureScr& me) {
		if (!me.isFree())
			return;
		GameCanvas::startYesNoDlg(question, [me = Weak<FeatureScr>(self(&me)), caption, send] {
			// The keys are worked out anew from the present state. If the centre one has gone or
			// changed its caption, the yes is dropped; that also covers another request under way,
			// since the centre is empty while the screen waits.
			const Ref<Command> key = me->softKeys().center;
			if (!key || key->caption != caption)
				return; // such as when the fight has ended meanwhile
			me->beginWait();
			send();
		});
	});
}

Ref<Command> FeatureScr::order(const std::string& caption, std::function<void()> send)
{
	return make<Command>(caption, this, [send = std::move(send)](FeatureScr& me) {
		if (!me.isFree())
			return;
		// No answer with new contents is expected, so the screen doesn't wait; the pause alone
		// keeps orders apart.
		me.pause_.begin();
		send();
	});
}

void FeatureScr::receive(int kind, myReader& in)
{
	if (kind != 0)
		return;
	// Has to be known before read, which clears isWaiting_. A menu choice made since the question
	// means that the player has turned to something else.
	const bool hasAsked = isWaiting_ && !isOverdue() && !ServerMenus::hasChosenSince(askedAt_);
	const bool isInWorld = hasOwnCharacter(); // else "Đóng" would lead nowhere
	const bool comes = isInWorld && (look_.comesForward || isInterrupted());
	// The wish is ended only if this page may come forward, isn't open yet and wasn't asked for by
	// the screen itself.
	const auto wish = comes && !isOpen() && !hasAsked ? ServerMenus::endWish() : std::nullopt;
	const bool isRead = read(in, [&] { readAnswer(in); });
	// read tells of a failure only while the screen is open, and a wish exists only while it
	// isn't, so the player gets one dialog. A wish that is past brings a line of text instead of
	// the screen.
	if (wish && !isRead)
		GameCanvas::startOKDlg(look_.failure);
	else if (wish && wish->isPast())
		InfoMe::addInfo("Trang bạn hỏi đã đến. Khi rảnh hãy hỏi lại để mở.");
	else if (isRead && wish)
		switchToMe();
}

bool FeatureScr::read(myReader& in, const std::function<void()>& readFields)
{
	// Only an answer to something sent from shown contents counts as requested; the first answer
	// after askAnew doesn't.
	const bool isRequested = std::exchange(isWaiting_, false) && hasAnswer_;
	const bool isChosen = hasAnswer_ && selected != none && selected < rowCount();
	// The id is taken now because readFields may replace the rows it comes from.
	const std::int64_t chosen = isChosen ? rowId(selected) : 0;
	hasAnswer_ = guard("an answer for a screen", [&] {
		readFields();
		// A message that ended too early may have filled the fields with leftovers, so it counts
		// as a failed answer.
		if (in.isCut())
			throw EndOfData();
	});
	if (isRequested)
		pause_.begin();
	// After the player's own request a vanished row leaves no choice, so the next press can't hit
	// its neighbour by accident. If the last of five rows goes, placeOfLast_ is 4, and the next
	// arrow key selects row 3, the new last one. After an unasked update the index simply stays,
	// within the rows.
	if (isChosen && !follow(chosen) && isRequested)
		placeOfLast_ = std::exchange(selected, none);
	keepInside();
	if (!hasAnswer_ && isOpen())
		GameCanvas::startOKDlg(look_.failure);
	return hasAnswer_;
}

void FeatureScr::switchToMe()
{
	finger_ = {};
	if (!isOpen()) {
		pause_.begin();                     // it may come in the middle of a fight
		GameCanvas::menu->showMenu = false; // which was about the screen before
	}
	InfoDlg::hide(); // whoever was asked has answered
	mScreen::switchToMe();
}

/** Words, perhaps in place of an answer: what was there before shows again, until one comes after all. */
void FeatureScr::stopWaiting()
{
	// With an answer at hand, ending the wait is enough for the old contents to show again.
	if (!std::exchange(isWaiting_, false) || hasAnswer_)
		return;
	// No tab had an answer since the screen was opened, so the way leads back to where it came
	// from. That screen is held weakly and may be gone; then the game screen takes its place.
	if (const Ref<mScreen> before = before_.get(); tabBefore_ == none) {
		ServerMenus::awaitPage();
		return before ? before->switchToMe() : GameScr::gI().switchToMe();
	}
	showTab(tabBefore_);
	hasAnswer_ = true;
}

/** The player is free again when no answer comes. */
void FeatureScr::update()
{
	// Renewed as long as a dialog is up, so the press that closes it can't send a request right
	// away.
	if (GameCanvas::currentDialog)
		pause_.begin();
	// hasAnswer_ stays as it is: earlier contents show again, or else the failure text with the
	// retry key.
	if (isOverdue())
		isWaiting_ = false;
}

bool FeatureScr::isOpen() const { return GameCanvas::currentScreen == this; }
bool FeatureScr::isOverdue() const { return Clock::steady() - askedAt_ > patience; }
bool FeatureScr::isInterrupted() const { return !isWaiting_ && !hasAnswer_ && !isOverdue(); }

SoftKeys FeatureScr::softKeys()
{
	SoftKeys offered;
	// What acts on the contents is offered only while they are current.
	if (isShowing())
		offered = keys();
	if (!offered.left)
		offered.left = constantKey();
	// Retry takes the left key, or the centre one if the constant key already holds the left.
	if (!isWaiting_ && !hasAnswer_ && !look_.retry.empty())
		(offered.left ? offered.center : offered.left) =
			make<Command>(look_.retry, this, &FeatureScr::askAnew);
	offered.right = make<Command>("Đóng", [] { GameScr::gI().switchToMe(); });
	return offered;
}

// --- Places ---

/** Where there is hardly room for a list, the title lies beyond the panel's edge. */
Card FeatureScr::panel() const
{
	constexpr int lowCanvas = 260, titleHeight = 28;
	// On a canvas 240 high with the usual sizes the panel starts at 5 - 28 = -23 and is 206 + 28 =
	// 234 high. Its lower edge stays at 211, and places counted from its top need no change.
	const int hidden = GameCanvas::h < lowCanvas && !look_.title.empty() ? titleHeight : 0;
	const int w = std::min(GameCanvas::w - look_.freeWidth, look_.w);
	const int h = std::min(GameCanvas::h - look_.freeHeight, look_.h);
	return {(GameCanvas::w - w) / 2, look_.y - hidden, w, h + hidden};
}

Card FeatureScr::tabAt(int index) const
{
	const int width = (panel().w - 20) / look_.tabs.size();
	return panel().part(10 + index * width, 34, width - 2, look_.tabHeight);
}

Card FeatureScr::list() const
{
	const Card frame = panel();
	return frame.part(12, look_.listTop, 0, std::max(1, frame.h - look_.listTop - look_.listBottom));
}

Card FeatureScr::rowAt(int index) const
{
	const Card all = list();
	const int width = all.w / columns(), gap = columns() > 1 ? 3 : 0;
	// With two columns and a pitch of 48, row 5 stands in the second column at 96; scrolled by one
	// row, it is 48 below the top of the list.
	return {all.x + index % columns() * width, all.y + rowTop(index) - scroll_ * listUnit(), width - gap,
			rowHeight()};
}

/** In the unit that the list moves by. The gap below the last row needs no room. */
int FeatureScr::visible() const
{
	// With pitch 48 and rows of 44, a list 236 high shows (236 + 4) / 48 = 5 rows. Where the unit
	// is a pixel, the result is just the height.
	const int unit = listUnit(), gap = unit > 1 ? look_.pitch - rowHeight() : 0;
	return std::max(1, (list().h + gap) / unit);
}

int FeatureScr::scrollLimit() const
{
	// Rounded up, so that a last piece smaller than a unit can still be reached.
	return std::max(0, (contentHeight() + listUnit() - 1) / listUnit() - visible());
}

void FeatureScr::keepInside()
{
	// A choice of none is -1 and passes through unchanged.
	selected = std::min(selected, std::max(0, rowCount() - 1));
	scroll_ = std::clamp(scroll_, 0, scrollLimit());
}

void FeatureScr::scrollBy(int units)
{
	scroll_ += units;
	keepInside();
	// Compares row numbers with units of scrolling, so a kept choice needs a single column and a
	// list that moves by rows.
	if (look_.isChoiceKept && selected != none)
		selected = std::clamp(selected, scroll_, scroll_ + visible() - 1);
	keepInside();
}

void FeatureScr::select(int index)
{
	selected = std::max(0, index);
	keepInside();
	const int unit = listUnit(), top = rowTop(selected), bottom = top + rowHeight();
	// First down until the lower edge fits, then up if the upper edge is hidden; for a row taller
	// than the list the upper edge wins. Row 6 with unit 48, height 44 and 5 visible ends at 332,
	// which is 7 units, so scroll_ becomes at least 2.
	scroll_ = std::max(scroll_, (bottom + unit - 1) / unit - visible());
	scroll_ = std::min(scroll_, top / unit);
}

/** Without a choice it begins where the last one was. Beyond the last row is what stands around them. */
void FeatureScr::selectNext(int by)
{
	const int before = selected, scrolled = scroll_;
	select(selected == none ? placeOfLast_ : selected + by);
	// Neither has changed, so the choice is at the end; the press moves the list itself and shows
	// what lies beyond the rows.
	if (selected == before && scroll_ == scrolled)
		scrollBy(by < 0 ? -notch() : notch());
}

/** The row may stand elsewhere by now. False when it has gone. */
bool FeatureScr::follow(std::int64_t chosen)
{
	// If several rows share the id, the first one is taken.
	for (int i = 0; i < rowCount(); i++)
		if (rowId(i) == chosen)
			return selected = i, true;
	return false;
}

void FeatureScr::showTab(int index)
{
	tab = index;
	selected = scroll_ = 0;
}

Ref<Command> FeatureScr::nextTab(const std::string& caption)
{
	return make<Command>(caption, this, [](FeatureScr& me) { me.turnTo(me.tabAfter()); });
}

void FeatureScr::turnTo(int index)
{
	// Noted only while the tab has an answer, so after several quick turns stopWaiting still
	// returns to the last one that could be shown.
	if (isShowing())
		tabBefore_ = tab;
	tabChosen(index);
}

// --- Input ---

void FeatureScr::updateKey()
{
	pressesKeys();
	// A drag or click that has been used doesn't reach the base class as well.
	if (!takeDrag() && !takeClick())
		mScreen::updateKey();
	GameCanvas::clearKeyPressed();
}

void FeatureScr::turnTab(int step)
{
	const int tabs = look_.tabs.size();
	// Adding the count keeps the remainder from going negative: from tab 0 one step back among
	// three gives (0 - 1 + 3) % 3 = 2. In the other mode the ends hold, and an unchanged tab isn't
	// asked for again.
	const int next =
		look_.sideways == turnTabsAround ? (tab + step + tabs) % tabs : std::clamp(tab + step, 0, tabs - 1);
	if (next != tab)
		turnTo(next);
}

void FeatureScr::pressesKeys()
{
	const int dx = GameCanvas::sideways(), dy = GameCanvas::downwards();
	// Taken out at once, so each turn of the wheel counts a single time.
	const int notches = std::exchange(GameCanvas::wheel, 0);
	if (dx != 0 && look_.sideways == moveChoice)
		selectNext(dx);
	else if (dx != 0 && !look_.tabs.isEmpty())
		turnTab(dx);
	// One press down moves by a whole line, which is as many rows as there are columns.
	if (dy != 0 && hasChoice())
		selectNext(dy * columns());
	else if (dy != 0)
		scrollBy(dy * notch());
	if (notches != 0 && look_.isChoiceKept)
		selectNext(-notches);
	else if (notches != 0)
		scrollBy(-notches * notch());
}

/** A finger that rests on the list may still mean a row. */
bool FeatureScr::takeDrag()
{
	if (GameCanvas::isPointerDown && !finger_.isDown && list().isTouched())
		finger_ = {.isDown = true, .startY = GameCanvas::pyFirst, .lastY = GameCanvas::pyFirst};
	if (!finger_.isDown)
		return false;
	// Once set it stays, so a finger that returns to its start still counts as a drag.
	finger_.hasMoved |= std::abs(GameCanvas::py - finger_.startY) >= slip;
	if (finger_.hasMoved) {
		// The remainder is carried over: 50 pixels at a step of 48 move the list by one row and
		// leave 2 for the next call.
		finger_.rest += std::exchange(finger_.lastY, GameCanvas::py) - GameCanvas::py;
		scrollBy(finger_.rest / look_.dragStep);
		finger_.rest %= look_.dragStep;
	}
	if (GameCanvas::isPointerDown)
		return true;
	finger_.isDown = false;
	// The click of a finished drag is used up, or letting go would select the row beneath. Without
	// movement it is left for takeClick.
	if (finger_.hasMoved)
		GameCanvas::useUpClick();
	return finger_.hasMoved;
}

bool FeatureScr::takeClick()
{
	if (!GameCanvas::isClicked())
		return false;
	const auto meant = [&] {
		// Tabs come first and work without an answer too, so the player can turn away from a page
		// that is still loading.
		for (int i = 0; i < look_.tabs.size(); i++)
			if (tabAt(i).isTouched())
				return turnTo(i), true;
		if (!isShowing())
			return false;
		// Rows scrolled out of view still have places beyond the list, so the touch must be inside
		// the list as well.
		if (hasChoice() && list().isTouched())
			for (int i = 0; i < rowCount(); i++)
				if (rowAt(i).isTouched())
					return select(i), true;
		return clickAround(panel());
	};
	if (!meant())
		return false;
	GameCanvas::useUpClick();
	return true;
}

// --- The picture ---

void FeatureScr::paint(mGraphics& g)
{
	const Card frame = panel();
	GameCanvas::resetTrans(g);
	Background::paintBGGameScr(g);
	// On a low canvas the frame is painted from look_.y only, and the title beyond it is left out.
	const int top = std::max(frame.y, look_.y), height = frame.y + frame.h - top;
	GameCanvas::paintz->paintFrame(frame.x, top, frame.w, height, g);
	g.setColor(look_.inside, 0.97f);
	g.fillRect(frame.x + 5, top + 5, frame.w - 10, height - 10);
	if (!look_.title.empty() && top == frame.y) {
		g.setColor(look_.titleBar);
		g.fillRect(frame.x + 6, frame.y + 6, frame.w - 12, 24);
		frame.centre(g, mFont::tahoma_7b_white, 11, look_.title);
	}
	paintTabs(g);
	// Stays during a later request too, when only the list gives way to the loading text.
	if (hasAnswer_)
		guard("paint around a list", [&] { paintAround(g, frame); });
	paintList(g);
	mScreen::paint(g);
}

void FeatureScr::paintTabs(mGraphics& g) const
{
	for (int i = 0; i < look_.tabs.size(); i++) {
		const Card button = tabAt(i);
		const Ref<mFont>& font = i == tab ? mFont::tahoma_7b_yellow : mFont::tahoma_7_white;
		button.paint(g, i == tab ? look_.chosenTab : 0x14283A, i == tab ? look_.chosenTabBorder : 0x39546B);
		button.centre(g, font, button.h / 2 - 5,
					  FrontLook::shortened(*font, look_.tabs.elementAt(i), button.w - 2));
	}
}

const Ref<mFont>& FeatureScr::onPage(const Ref<mFont>& usual) const
{
	// Judged by the green part alone: 0x0B1623 has 0x16 there and is dark.
	const bool isLight = (look_.inside >> 8 & 0xFF) > 0x80;
	return isLight ? mFont::tahoma_7_grey : usual;
}

void FeatureScr::paintList(mGraphics& g) const
{
	const Card all = list();
	const int middle = std::min(25, all.h / 3);
	if (isWaiting_)
		return all.centre(g, onPage(mFont::tahoma_7_yellow), middle, loadingText());
	if (!hasAnswer_)
		return all.centre(g, onPage(mFont::tahoma_7_silver), middle, look_.failure);
	// Goes on without rows, since paintContent may have something to show on such a page.
	if (rowCount() == 0)
		all.centre(g, onPage(mFont::tahoma_7_silver), middle, emptyText());
	paintScrollBar(g, all, contentHeight(), scroll_, scrollLimit());
	const mGraphics::Kept kept(g);
	g.setClip(all.x - 2, all.y, all.w + 4, all.h);
	paintContent(g, {all.x, all.y - scroll_ * listUnit(), all.w, contentHeight()});
	// Rows wholly outside are skipped, those partly inside are cut by the clip. Each has its own
	// guard, so one that fails doesn't take the others with it.
	for (int i = 0; i < rowCount(); i++)
		if (const Card row = rowAt(i); row.y < all.y + all.h && row.y + row.h > all.y)
			guard("paint a row", [&] { paintRow(g, row, i); });
}

void FeatureScr::paintBox(mGraphics& g, const Card& row, bool isSelected)
{
	row.paint(g, isSelected ? 0x204E67 : 0x152537, isSelected ? 0x65CFE3 : 0x36536D);
}

} // namespace vestarn
