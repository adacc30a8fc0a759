/*
 * Feeds a text field with typed text and key codes and compares its text, its caret and what it
 * draws. The first fixture works as with a full keyboard; the one derived from it switches to a
 * phone's number keys, where time matters, because the field's own updates decide when a repeated
 * key starts a new letter.
 */
#include "front/TField.h"
#include "host/Settings.h"
#include "shell/Paint.h"
#include "shell/mFont.h"
#include "support/Paper.h"

namespace vestarn {
namespace {

struct TextField : testing::Test {
	TextField() : field(make<TField>(0, 0, 100, 22)) { GameCanvas::initPaint(); }

	void presses(std::initializer_list<int> keys)
	{
		for (const int key : keys)
			field->keyPressed(key);
	}

	Paper paper{320, 240};
	const Ref<TField> field;
};

TEST_F(TextField, TakesWhatItsKindAllows)
{
	// The one sample holds an accented letter, a space, a digit and three signs. Password and
	// letter-or-digit fields drop all but plain letters and digits, while an account also keeps
	// "@" and the dot.
	const struct {
		int kind;
		const char* taken;
	} cases[] = {
		{TField::INPUT_TYPE_ANY, "Lê 7@a.b!"},
		{TField::INPUT_TYPE_PASSWORD, "L7ab"},
		{TField::INPUT_ALPHA_NUMBER_ONLY, "L7ab"},
		{TField::INPUT_ACCOUNT, "L7@a.b"},
	};
	for (const auto& [kind, taken] : cases) {
		field->setText("");
		field->setInputType(kind);
		field->typed("Lê 7@a.b!");
		EXPECT_EQ(field->getText(), taken) << "kind " << kind;
	}
}

TEST_F(TextField, EditsAtTheCaret)
{
	field->setText("ăbcd");
	presses({-3, -3, -8}); // twice to the left, backspace
	EXPECT_EQ(field->getText(), "ăcd");
	EXPECT_EQ(field->caretPos, 1);
	// Three letters stand there already, so only the x of "xyz" still fits. The caret and the
	// limit count letters, not bytes: "ă" takes two bytes but is one place.
	field->setMaxTextLenght(4);
	field->typed("xyz");
	EXPECT_EQ(field->getText(), "ăxcd");
}

TEST_F(TextField, KnowsTheKeysOfAKeyboard)
{
	field->setText("ăbcd");
	presses({TField::homeKey, TField::deleteKey});
	field->typed("x");
	presses({TField::endKey});
	field->typed("y");
	EXPECT_EQ(field->getText(), "xbcdy");
	// Letting go makes the next delete a fresh press and not the continuation of a held one.
	field->keyReleased();
	presses({TField::deleteKey});
	EXPECT_EQ(field->getText(), "xbcdy") << "nothing stands after the caret";
}

TEST_F(TextField, AHeldClearKeyGoesOnSlowly)
{
	field->setText("123456789");
	// Nine steps of holding remove only three of the nine digits.
	for (int step = 0; step < 9; step++) {
		field->keyPressed(-8);
		field->update();
	}
	EXPECT_EQ(field->getText(), "123456");
}

TEST_F(TextField, ShowsWhereTheCaretStands)
{
	// Measures where a part of the last drawn text begins and ends. The field starts at x = 0, so
	// the part is in view when it lies between 0 and the field's width.
	const auto shows = [&](const char* part) {
		paper.paint([&](mGraphics& g) { field->paint(g); });
		const auto& text = host::shownTexts().back();
		const int from = text.x + mFont::tahoma_8b->getWidth(text.text.substr(0, text.text.find(part)));
		return from >= 0 && from + mFont::tahoma_8b->getWidth(part) <= field->width;
	};
	field->setFocus(true);
	field->setText("đầu một dòng dài hơn ô của nó cuối");
	EXPECT_TRUE(shows("cuối"));
	EXPECT_FALSE(shows("đầu"));
	// The text has 34 letters; 40 steps to the left surely reach its start, and those left over
	// change nothing.
	for (int i = 0; i < 40; i++)
		field->keyPressed(-3);
	EXPECT_TRUE(shows("đầu"));
}

struct Keypad : TextField {
	Keypad()
	{
		TField::isQwerty = false;
		host::settings().phone = {{2400, 1080}};
	}

	void waits(int steps)
	{
		while (steps-- > 0)
			field->update();
	}
};

TEST_F(Keypad, AKeyGivesItsLettersInTurn)
{
	presses({'2', '2', '2'});
	EXPECT_EQ(field->getText(), "c");
	// Eleven updates end the turn of a key, so the next 2 begins a new letter instead of changing
	// the c.
	waits(11);
	presses({'2'});
	EXPECT_EQ(field->getText(), "ca");

	field->setText("");
	waits(11);
	TFieldKeypad::mode = TFieldKeypad::Abc;
	// Only the first letter is a capital: two presses of 5 give K, and another key ends that turn
	// at once, without waiting.
	presses({'5', '5', '6'});
	EXPECT_EQ(field->getText(), "Km");

	field->setText("");
	TFieldKeypad::mode = TFieldKeypad::number123;
	waits(11);
	presses({'2', '2', '2'});
	EXPECT_EQ(field->getText(), "2");
}

TEST_F(Keypad, TheToneKeyMarksTheLastVowel)
{
	TFieldKeypad::toneKey = '*';
	field->setText("toan");
	// The first press leaves the word as it is. The next five go through the marks on the a, and
	// the sixth takes them off again.
	presses({'*'});
	EXPECT_EQ(field->getText(), "toan");
	for (const char* marked : {"toán", "toàn", "toản", "toãn", "toạn", "toan"}) {
		presses({'*'});
		EXPECT_EQ(field->getText(), marked);
	}
}

} // namespace
} // namespace vestarn
