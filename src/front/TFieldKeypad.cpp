#include "front/TFieldKeypad.h"

#include <algorithm>
#include <string_view>

#include "core/Text.h"
#include "front/TField.h"
#include "host/Device.h"

namespace vestarn {

namespace {

constexpr int keyStar = '*', keyHash = '#';
constexpr int toneCount = 6; // none and five marks

/** The letters of the keys 0 to 9, "*" and "#": in free text, and where only letters and digits may stand. */
constexpr struct {
	std::u32string_view free, plain;
} keys[] = {
	{U" 0", U"0"},
	{U".,@?!_1\"/$-():*+<=>;%&~#%^&*{}[];'/1", U"1"},
	{U"abc2áàảãạâấầẩẫậăắằẳẵặ2", U"abc2"},
	{U"def3đéèẻẽẹêếềểễệ3", U"def3"},
	{U"ghi4íìỉĩị4", U"ghi4"},
	{U"jkl5", U"jkl5"},
	{U"mno6óòỏõọôốồổỗộơớờởỡợ6", U"mno6"},
	{U"pqrs7", U"pqrs7"},
	{U"tuv8úùủũụưứừửữự8", U"tuv8"},
	{U"wxyz9ýỳỷỹỵ9", U"wxyz9"},
	{U"*", U"0"},
	{U"#", U"0"},
};

/** Each vowel with its five tone marks. */
constexpr std::u32string_view tones =
	U"aáàảãạâấầẩẫậăắằẳẵặeéèẻẽẹêếềểễệiíìỉĩịoóòỏõọôốồổỗộơớờởỡợuúùủũụưứừửữựyýỳỷỹỵ";

/** The letter's place in the text is given a new one. */
void replaceLetter(TField& field, int place, char32_t letter)
{
	std::string written = lettersOf(field.text, 0, place);
	appendLetter(written, letter);
	field.text = written + lettersOf(field.text, place + 1);
}

char32_t letterAt(const std::string& text, int place)
{
	return Letters(lettersOf(text, place, 1)).begin()->code;
}

char32_t inMode(char32_t letter)
{
	return TFieldKeypad::mode == TFieldKeypad::abc ? lowerCase(letter) : upperCase(letter);
}

} // namespace

bool TFieldKeypad::press(TField& field, int keyCode)
{
	if (toneKey != 0 && keyCode == toneKey && field.inputType == TField::INPUT_TYPE_ANY) {
		pressTone(field);
		return true;
	}
	const int key = keyCode == keyStar ? 10 : keyCode == keyHash ? 11 : keyCode - '0';
	if (key < 0 || key >= static_cast<int>(std::size(keys))) {
		lastKey_ = -1;
		return false;
	}
	if (field.inputType == TField::INPUT_TYPE_NUMERIC)
		field.insert(keyCode);
	else
		pressLetters(field, key);
	return true;
}

void TFieldKeypad::pressLetters(TField& field, int key)
{
	constexpr int stepsOnPhone = 11, stepsOnPc = 30;
	const auto letters = field.inputType == TField::INPUT_TYPE_ANY ? keys[key].free : keys[key].plain;
	const auto chosen = [&] { return mode == number123 ? letters.back() : inMode(letters[letter_]); };
	if (key == lastKey_ && field.caretPos > 0) {
		letter_ = (letter_ + 1) % static_cast<int>(letters.size());
		replaceLetter(field, field.caretPos - 1, chosen());
	} else {
		if (mode == Abc && lastKey_ >= 0)
			mode = abc; // only the first letter is a capital
		letter_ = 0;
		if (!field.insert(chosen()))
			return;
	}
	lastKey_ = key;
	stepsLeft_ = host::isPC() ? stepsOnPc : stepsOnPhone;
}

/** The first press finds the last vowel, each further one gives it the next mark. */
void TFieldKeypad::pressTone(TField& field)
{
	constexpr int stepsToGoOn = 15; // 0.6 seconds
	toneSteps_ = stepsToGoOn;
	if (vowel_ >= 0 && vowel_ < letterCount(field.text)) {
		const auto place = tones.find(letterAt(field.text, vowel_));
		if (place == tones.npos)
			return;
		const auto base = place - place % toneCount;
		return replaceLetter(field, vowel_, tones[base + (place + 1) % toneCount]);
	}
	vowel_ = field.caretPos - 1;
	while (vowel_ >= 0 && tones.find(letterAt(field.text, vowel_)) == tones.npos)
		vowel_--;
}

void TFieldKeypad::update(const TField& field)
{
	if (toneSteps_ > 0 && --toneSteps_ == 0)
		vowel_ = -1;
	if (stepsLeft_ == 0 || --stepsLeft_ > 0)
		return;
	if (mode == Abc && field.isFocus)
		mode = abc;
	lastKey_ = -1;
}

} // namespace vestarn
