#pragma once

#include <string>

#include "core/Ref.h"
#include "front/TFieldKeypad.h"
#include "shell/Card.h"

namespace vestarn {

class Command;

/** A line of text to type into. Its owner updates and paints it and hands it the keys. */
class TField : public Shared {
public:
	static constexpr int deleteKey = -27, homeKey = -28, endKey = -29;

	static constexpr int INPUT_TYPE_ANY = 0;
	static constexpr int INPUT_TYPE_NUMERIC = 1;
	static constexpr int INPUT_TYPE_PASSWORD = 2;
	static constexpr int INPUT_ALPHA_NUMBER_ONLY = 3;
	static constexpr int INPUT_ACCOUNT = 5; // the name of an account, an e-mail address or a phone number
	static constexpr int INPUT_TYPE_NUMERIC_PASSWORD = 4; // a code: its owner says what is wrong with it

	TField() = default;
	TField(int x, int y, int w, int h);
	void created();

	/** The field that typed text goes to, if any; not one whose owner no longer updates it. */
	static Ref<TField> focused();

	/** Once a step: letters are text while somebody types, and no keyboard outlives its field. */
	static void switchKeyboard();

	/** Text from the keyboard or an input method; what the field's kind or limit forbids is left out. */
	void typed(const std::string& letters);

	/** False when the key was used up as a character or a move of the caret. */
	bool keyPressed(int keyCode);
	void keyReleased() { clearPause_ = 0; }
	void update();
	void paint(mGraphics& g);

	/** Without a clip of its own, for a field in a list that scrolls. */
	void paint_NonSetClip(mGraphics& g);

	void setText(const std::string& t);
	const std::string& getText() const { return text; }
	void insertText(const std::string& s);

	/** Removes the letter before the caret. */
	void clear();

	/** Removes the letter after the caret. */
	void clearNext();

	/** An open keyboard on the screen goes where the focus goes. */
	void setFocus(bool isFocus);

	/** On a phone this also opens the keyboard on the screen, or closes it. */
	void setFocusWithKb(bool isFocus);
	bool isFocused() const { return isFocus; }

	/** What the keyboard on the screen writes comes here. */
	bool hasKeyboard() const;

	/** Where it shows. */
	Card card() const;

	int getMaxTextLength() const { return maxTextLength; }
	void setMaxTextLenght(int letters) { maxTextLength = letters; }
	void setInputType(int type) { inputType = type; }

	/** A plain letter or digit. */
	static bool setNormal(char32_t letter);

	static inline bool isQwerty = true; // a keyboard with letters, not a phone keypad

	bool isFocus = false;
	int x = 0, y = 0, width = 0, height = 0;
	std::string text;
	int caretPos = 0; // in letters
	int maxTextLength = 500;
	int inputType = INPUT_TYPE_ANY;
	std::string name;       // what the keyboard on the screen shows in an empty field
	std::string title;      // painted beside the field by its owner
	std::string title_Null; // painted in the empty field, paler than a text
	Ref<Command> cmdClear;
	Ref<Command> cmdDoneAction; // after the keyboard on the screen was confirmed

private:
	friend class TFieldKeypad;

	bool isMasked() const;
	bool isTended() const;
	bool accepts(char32_t letter) const;
	std::string accepted(const std::string& letters, int room) const;
	bool insert(char32_t letter);
	void moveCaret(int letters);
	void remove(int first);
	void changed();
	std::string shown() const;
	std::string shownBeforeCaret() const;
	void keepCaretVisible();
	void openScreenKeyboard();
	void takeScreenKeyboard();
	void takeClick();
	void replaceBy(const std::string& written);
	void paintContent(mGraphics& g, bool clips);
	void paintCaret(mGraphics& g) const;

	int lastStep_ = 0; // in which its owner has updated it
	int offsetX_ = 0;  // how far the text is scrolled, never above 0
	int counter_ = 0;
	int caretLit_ = 0; // steps that the caret does not blink
	int clearPause_ = 0;
	TFieldKeypad keypad_;
};

} // namespace vestarn
