#include "front/TField.h"

#include <algorithm>

#include "core/Text.h"
#include "data/mResources.h"
#include "front/RegisterScr.h"
#include "host/Device.h"
#include "shell/Canvas.h"
#include "shell/Main.h"
#include "shell/Paint.h"
#include "shell/mFont.h"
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

Weak<TField> current;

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

int caretMove(int keyCode)
{
	return keyCode == caretLeft || keyCode == arrowLeft ? -1 : keyCode == caretRight || keyCode == arrowRight;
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

TField::TField(std::string text, int maxLen, int inputType)
	: text(std::move(text)), maxTextLenght(maxLen), inputType(inputType)
{
	caretPos = letterCount(this->text);
}

void TField::created() { cmdClear = make<Command>(mResources::DELETE, self(this), 1000); }

Ref<TField> TField::focused()
{
	const Ref<TField> field = current.get();
	return field && field->isFocus && Main::updateCount - field->lastStep_ <= 1 ? field : nullptr;
}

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

bool TField::insert(char32_t letter)
{
	if (!accepts(letter) || letterCount(text) >= maxTextLenght)
		return false;
	std::string written;
	appendLetter(written, letter);
	insertText(written);
	return true;
}

void TField::typed(const std::string& letters)
{
	for (const auto& letter : Letters(letters))
		insert(letter.code);
}

void TField::setText(const std::string& t)
{
	text = t;
	caretPos = letterCount(t);
	keepCaretVisible();
}

void TField::insertText(const std::string& s)
{
	text = lettersOf(text, 0, caretPos) + s + lettersOf(text, caretPos);
	caretPos += letterCount(s);
	keepCaretVisible();
}

void TField::clear()
{
	if (caretPos == 0)
		return;
	text = lettersOf(text, 0, caretPos - 1) + lettersOf(text, caretPos);
	caretPos--;
	keepCaretVisible();
}

void TField::clearAll()
{
	caretPos = letterCount(text);
	clear();
}

void TField::moveCaret(int letters)
{
	caretPos = std::clamp(caretPos + letters, 0, letterCount(text));
	caretLit_ = steadyCaret;
	keepCaretVisible();
}

bool TField::keyPressed(int keyCode)
{
	if (keyCode == backspace) {
		if (clearPause_ == 0) {
			clear();
			clearPause_ = Main::isPC ? clearPause : 0;
		}
		return true;
	}
	if (!isQwerty && keypad_.press(*this, keyCode))
		return true;
	if (keyCode == clearKey) {
		clear();
	} else if (const int move = caretMove(keyCode)) {
		moveCaret(move);
	} else if (keyCode >= ' ') {
		insert(keyCode);
	} else {
		return true;
	}
	return false;
}

void TField::update()
{
	lastStep_ = Main::updateCount;
	counter_++;
	clearPause_ = std::max(0, clearPause_ - 1);
	caretLit_ = std::max(0, caretLit_ - 1);
	keypad_.update(*this);
	if (current == this)
		takeScreenKeyboard();
	if (GameCanvas::isClicked())
		setTextBox(listScroll());
}

/** What stands in the keyboard on the screen replaces the text. */
void TField::takeScreenKeyboard()
{
	if (const auto written = host::screenKeyboardText()) {
		replaceBy(*written);
		if (text != *written) // it holds no more than the field has taken
			host::openScreenKeyboard(text, name, keyboardKind(inputType));
		return;
	}
	const auto confirmed = host::takeScreenKeyboardText();
	if (!confirmed)
		return;
	replaceBy(*confirmed);
	if (cmdDoneAction)
		cmdDoneAction->performAction();
}

void TField::replaceBy(const std::string& written)
{
	if (written == text)
		return;
	setText("");
	typed(written);
}

void TField::perform(int idAction, const Parameter&)
{
	if (idAction == 1000)
		clear();
}

void TField::setFocus(bool focus)
{
	isFocus = focus;
	if (!focus)
		return;
	current = self(this);
	lastStep_ = Main::updateCount;
}

void TField::setFocusWithKb(bool focus)
{
	setFocus(focus);
	if (Main::isPC)
		return;
	if (focus)
		host::openScreenKeyboard(text, name, keyboardKind(inputType));
	else if (current == this)
		current = nullptr;
}

void TField::setTextBox(int yCam)
{
	if (!Main::isPC && GameCanvas::isPointerHoldIn(x + width - clearZone, y - yCam, 2 * clearZone, height)) {
		setText("");
		setFocusWithKb(true);
	} else if (GameCanvas::isPointerHoldIn(x, y - yCam, width, height)) {
		setFocusWithKb(true);
	} else {
		if (!Main::isPC && current == this)
			host::closeScreenKeyboard();
		setFocus(false);
	}
}

std::string TField::shown() const { return isMasked() ? std::string(letterCount(text), '*') : text; }

std::string TField::shownBeforeCaret() const
{
	return isMasked() ? std::string(caretPos, '*') : lettersOf(text, 0, caretPos);
}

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
	if (!text.empty() && !Main::isPC)
		g.drawImage(GameCanvas::imgClear, x + width - 8, y + height / 2 + 1, mGraphics::CENTRED);
}

void TField::paintCaret(mGraphics& g) const
{
	if (caretLit_ == 0 && counter_ / blinkSteps % 4 != 0)
		return;
	// A letter behind the blanks, since blanks at the end may not be measured.
	const int before = font().getWidth(shownBeforeCaret() + "a") - font().getWidth("a");
	g.setColor(0xAAAAAA);
	g.fillRect(x + gap + offsetX_ + before - caretWidth + 1, y + (height - font().getHeight()) / 2 + 1,
			   caretWidth, font().getHeight());
}

} // namespace vestarn
