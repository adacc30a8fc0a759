/*
 * Holds one line of text and a caret counted in letters, and feeds them from key codes, from typed
 * text and from the keyboard on the screen. setText(), insertText() and remove() end in changed(),
 * which scrolls the caret into view and hands the new text to that keyboard if it writes here. Two
 * weak references shared by all fields record which one last took the focus and which one the
 * keyboard belongs to. The owner has to call update() each step, for a field that misses its steps
 * loses both typed text and keyboard.
 */
#include "front/TField.h"

#include <algorithm>

#include "core/Text.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/RegisterScr.h"
#include "front/Scroll.h"
#include "host/Device.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Main.h"
#include "shell/Paint.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "shell/mScreen.h"

namespace vestarn {

namespace {

constexpr int backspace = -8;
constexpr int caretLeft = 14, caretRight = 15, clearKey = 19;
constexpr int arrowLeft = -3, arrowRight = -4; // of a keyboard
constexpr int gap = 4;                         // before the text
constexpr int clearZone = 20;
constexpr int caretWidth = 1;
constexpr int steadyCaret = 10;
constexpr int blinkSteps = 5;
constexpr int clearPause = 3; // a held key is not to empty the field

// Set on gaining the focus and not reset on losing it, so focused() has to check isFocus too.
Weak<TField> current;
Weak<TField> writtenInto; // by the keyboard on the screen, which it has opened

const mFont& font() { return *mFont::tahoma_8b; }

host::KeyboardKind keyboardKind(int inputType)
{
	switch (inputType) {
	case TField::INPUT_TYPE_NUMERIC:
	case TField::INPUT_TYPE_NUMERIC_PASSWORD: return host::KeyboardKind::number;
	case TField::INPUT_TYPE_PASSWORD: return host::KeyboardKind::password;
	default: return host::KeyboardKind::text;
	}
}

/** The scroll of the one list that holds fields. */
int listScroll()
{
	return GameCanvas::regScr && GameCanvas::currentScreen == GameCanvas::regScr
			   ? GameCanvas::regScr->scroll.cmy
			   : 0;
}

} // namespace

TField::TField(int x, int y, int w, int h) : x(x), y(y), width(w), height(h) {}

void TField::created() { cmdClear = make<Command>(mResources::DELETE, this, &TField::clear); }

Ref<TField> TField::focused()
{
	const Ref<TField> field = current.get();
	return field && field->isFocus && field->isTended() ? field : nullptr;
}

void TField::switchKeyboard()
{
	const Ref<TField> field = writtenInto.get();
	// A field that is no longer updated does not fetch its text itself, so it is fetched here
	// before the keyboard closes.
	if (host::isScreenKeyboardOpen() && !(field && field->isTended())) {
		if (field)
			field->takeScreenKeyboard();
		host::closeScreenKeyboard();
	}
	host::takeText(static_cast<bool>(focused()));
}

// One step of slack, as this may be asked before the owner's update: a field updated in step 100
// is still tended in 101, but not in 102.
bool TField::isTended() const { return Main::updateCount - lastStep_ <= 1; }

bool TField::isMasked() const
{
	return inputType == INPUT_TYPE_PASSWORD || inputType == INPUT_TYPE_NUMERIC_PASSWORD;
}

bool TField::setNormal(char32_t letter)
{
	return (letter >= '0' && letter <= '9') || (letter >= 'A' && letter <= 'Z') ||
		   (letter >= 'a' && letter <= 'z');
}

bool TField::accepts(char32_t letter) const
{
	if (inputType == INPUT_TYPE_PASSWORD || inputType == INPUT_ALPHA_NUMBER_ONLY)
		return setNormal(letter);
	if (inputType == INPUT_ACCOUNT)
		return setNormal(letter) || std::u32string_view(U"@._-+").find(letter) != std::u32string_view::npos;
	return letter >= ' ' && letter != 0x7F;
}

// Room counts only the letters kept: "a b c" with room for 2 gives "ab" where blanks are refused.
std::string TField::accepted(const std::string& letters, int room) const
{
	std::string taken;
	for (const auto& letter : Letters(letters)) {
		if (room <= 0)
			break;
		if (!accepts(letter.code))
			continue;
		appendLetter(taken, letter.code);
		room--;
	}
	return taken;
}

// False when the letter is refused or the field is full; the keypad then does not start cycling
// through that key's letters.
bool TField::insert(char32_t letter)
{
	std::string written;
	appendLetter(written, letter);
	const std::string taken = accepted(written, maxTextLength - letterCount(text));
	insertText(taken);
	return !taken.empty();
}

void TField::typed(const std::string& letters)
{
	insertText(accepted(letters, maxTextLength - letterCount(text)));
}

// Checks neither kind nor limit, so text from outside has to pass accepted() first, as in
// replaceBy().
void TField::setText(const std::string& t)
{
	text = t;
	caretPos = letterCount(t);
	changed();
}

// With the caret at 2, "xy" put into "abcd" gives "abxycd" and the caret moves to 4.
void TField::insertText(const std::string& s)
{
	text = lettersOf(text, 0, caretPos) + s + lettersOf(text, caretPos);
	caretPos += letterCount(s);
	changed();
}

void TField::remove(int first)
{
	text = lettersOf(text, 0, first) + lettersOf(text, first + 1);
	caretPos = first;
	changed();
}

void TField::clear()
{
	if (caretPos > 0)
		remove(caretPos - 1);
}

void TField::clearNext() { remove(caretPos); }

void TField::moveCaret(int letters)
{
	// Clamping lets the end key pass the whole letter count: from 3 in a text of 8 it asks for 11
	// and gets 8.
	caretPos = std::clamp(caretPos + letters, 0, letterCount(text));
	caretLit_ = steadyCaret;
	keepCaretVisible();
}

bool TField::keyPressed(int keyCode)
{
	if (keyCode == backspace || keyCode == deleteKey) {
		if (clearPause_ == 0) {
			keyCode == backspace ? clear() : clearNext();
			clearPause_ = host::isPC() ? clearPause : 0;
		}
		return true;
	}
	// The keypad has to come before insert(), which would write the digit itself instead of the
	// key's letters.
	if (!isQwerty && keypad_.press(*this, keyCode))
		return true;
	switch (keyCode) {
	case clearKey: clear(); return false;
	case caretLeft:
	case arrowLeft: moveCaret(-1); return false;
	case caretRight:
	case arrowRight: moveCaret(1); return false;
	case homeKey: moveCaret(-caretPos); return false;
	case endKey: moveCaret(letterCount(text)); return false;
	}
	// Negative codes must stop here, since insert() takes an unsigned letter and would see a huge
	// one.
	if (keyCode < ' ')
		return true;
	insert(keyCode);
	return false;
}

void TField::update()
{
	lastStep_ = Main::updateCount;
	counter_++;
	clearPause_ = std::max(0, clearPause_ - 1);
	caretLit_ = std::max(0, caretLit_ - 1);
	keypad_.update(*this);
	takeScreenKeyboard();
	if (GameCanvas::isClicked())
		takeClick();
}

bool TField::hasKeyboard() const { return writtenInto == this && host::isScreenKeyboardOpen(); }

void TField::openScreenKeyboard()
{
	if (const Ref<TField> last = writtenInto.get())
		last->takeScreenKeyboard(); // nothing written is lost
	// Changed only after the fetch above, because takeScreenKeyboard() ignores a field that is not
	// named here.
	writtenInto = self(this);
	host::openScreenKeyboard(text, name, keyboardKind(inputType));
}

/** What stands in it replaces the text. */
void TField::takeScreenKeyboard()
{
	if (writtenInto != this)
		return;
	if (const auto written = host::screenKeyboardText())
		return replaceBy(*written);
	// The link is dropped before the confirmed text is set, so changed() cannot open the keyboard
	// again. The action comes last and finds the new text in place.
	writtenInto = nullptr;
	const auto confirmed = host::takeScreenKeyboardText();
	if (!confirmed)
		return;
	replaceBy(*confirmed);
	if (cmdDoneAction)
		cmdDoneAction->performAction();
}

void TField::replaceBy(const std::string& written)
{
	// Equal text is skipped, since setText() would throw the caret to the end each step. If
	// letters are refused, changed() sees the difference and gives the keyboard the filtered text.
	if (written != text)
		setText(accepted(written, maxTextLength));
}

/** The keyboard on the screen holds what the field holds. */
void TField::changed()
{
	keepCaretVisible();
	if (hasKeyboard() && host::screenKeyboardText() != text)
		host::openScreenKeyboard(text, name, keyboardKind(inputType));
}

void TField::setFocus(bool focus)
{
	isFocus = focus;
	if (!focus)
		return;
	current = self(this);
	// Counts as tended at once, before the owner's next update; otherwise switchKeyboard() could
	// close the keyboard just opened.
	lastStep_ = Main::updateCount;
	if (host::isScreenKeyboardOpen() && !hasKeyboard())
		openScreenKeyboard();
}

void TField::setFocusWithKb(bool focus)
{
	setFocus(focus);
	if (focus && !host::isPC())
		openScreenKeyboard();
	else if (hasKeyboard())
		host::closeScreenKeyboard();
}

// Touches are in screen coordinates, so the scroll of the list is taken off: y 200 scrolled by 50
// is touched at 150.
Card TField::card() const { return {x, y - listScroll(), width, height}; }

/** It takes the focus or gives it up. */
void TField::takeClick()
{
	// The zone begins 20 before the right edge and is 40 wide, so it reaches beyond the card. That
	// is why a touch on it gives the focus by itself.
	const bool isOnCross =
		!host::isPC() && card().part(width - clearZone, 0, 2 * clearZone, height).isTouched();
	setFocusWithKb(isOnCross || card().isTouched());
	// Emptied after taking the focus, so that changed() finds the keyboard on this field and
	// empties it as well.
	if (isOnCross)
		setText("");
}

std::string TField::shown() const { return isMasked() ? std::string(letterCount(text), '*') : text; }

std::string TField::shownBeforeCaret() const
{
	return isMasked() ? std::string(caretPos, '*') : lettersOf(text, 0, caretPos);
}

// With room for 100, a caret at 130 in a text 150 wide scrolls it to -30. If removals shrink the
// text to 110, the last line pulls it back to -10, so no space stays empty at the right while
// letters are hidden at the left.
void TField::keepCaretVisible()
{
	const int before = font().getWidth(shownBeforeCaret());
	const int whole = font().getWidth(shown());
	const int room = width - 12;
	if (before + offsetX_ > room)
		offsetX_ = room - before;
	else if (before + offsetX_ < 0)
		offsetX_ = -before;
	offsetX_ = std::min(0, std::max(offsetX_, room - whole));
}

void TField::paint(mGraphics& g) { paintContent(g, true); }

void TField::paint_NonSetClip(mGraphics& g) { paintContent(g, false); }

void TField::paintContent(mGraphics& g, bool clips)
{
	const std::string content = shown();
	const int textX = x + offsetX_ + gap + 1;
	const int textY = y + (height - font().getHeight()) / 2 + 4;
	if (clips) {
		g.setClip(0, 0, GameCanvas::w, GameCanvas::h);
		GameCanvas::paintz->paintInputTf(g, isFocus, x, y, width, height, textX, textY, content);
		g.setClip(x + 3, y + 1, width - 4, height - 2);
	} else {
		GameCanvas::paintz->paintInputTf_new(g, isFocus, x, y, width, height, textX, textY, content);
	}
	if (text.empty())
		mFont::tahoma_7_gold_soft->drawString(g, title_Null, x + gap + 3, textY - 3, mFont::LEFT);
	if (isFocus)
		paintCaret(g);
	if (clips)
		GameCanvas::resetTrans(g);
	if (!text.empty() && !host::isPC())
		g.drawImage(GameCanvas::imgClear, x + width - 8, y + height / 2 + 1, mGraphics::CENTRED);
}

void TField::paintCaret(mGraphics& g) const
{
	// The caret shows for 5 steps of every 20: counts 0 to 4 paint it, 5 to 19 do not. After a
	// move it stays lit for ten updates, so it can be followed.
	if (caretLit_ == 0 && counter_ / blinkSteps % 4 != 0)
		return;
	// A letter behind the blanks, since blanks at the end may not be measured.
	const int before = font().getWidth(shownBeforeCaret() + "a") - font().getWidth("a");
	g.setColor(0xAAAAAA);
	g.fillRect(x + gap + offsetX_ + before - caretWidth + 1, y + (height - font().getHeight()) / 2 + 1,
			   caretWidth, font().getHeight());
}

} // namespace vestarn
