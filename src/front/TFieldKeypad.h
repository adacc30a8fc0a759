#pragma once

#include <cstdint>

namespace vestarn {

class TField;

/**
 * Typing on the twelve keys of a phone: each gives its letters in turn while it is pressed again and again.
 * One key puts the tone marks on the last vowel.
 */
class TFieldKeypad {
public:
	/** Small letters, one capital, capitals, digits. */
	enum Mode : std::int8_t { abc, Abc, ABC, number123 };

	static inline Mode mode = abc;
	static inline int toneKey = 0;

	/** True when it was one of the keypad's keys. */
	bool press(TField& field, int keyCode);
	void update(const TField& field);

private:
	void pressLetters(TField& field, int key);
	void pressTone(TField& field);

	int lastKey_ = -1;
	int letter_ = 0;    // which one of the key's
	int stepsLeft_ = 0; // until it is settled
	int vowel_ = -1;    // place of the letter that the tone key changes, -1 for none
	int toneSteps_ = 0;
};

} // namespace vestarn
