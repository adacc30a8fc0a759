#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "core/Array.h"
#include "core/Ref.h"
#include "shell/Card.h"
#include "shell/mScreen.h"

namespace vestarn {

class Char;
struct Part;

/** The account's characters, side by side; an empty place leads to the creation of a new one. */
class SelectCharScr : public mScreen {
public:
	static constexpr int SLOTS = 3;

	void created();

	static Ref<SelectCharScr> gI();

	/** Empties the slots, for the message handler to fill. */
	void initSelectChar();
	void switchToMe() override;
	void update() override;
	void updateKey() override;
	void paint(mGraphics& g) override;
	SoftKeys softKeys() override;

	/** Into the world with the highlighted character, or to the creation of one. */
	void doSelect();

	/** Asks the server for the character's place in the world. */
	static void enterWorldAs(const std::string& character);

	/** A refusal by text came in place of the world: the player may choose again. */
	static void selectionRefused();

	/** A standing character in its parts and fashion; `index` is its slot. */
	void paintCharacterPreview(mGraphics& g, int index, int centerX, int baseY, const Ref<Part>& head,
							   const Ref<Part>& leg, const Ref<Part>& body, const Ref<Part>& weapon) const;

	static inline Ref<SelectCharScr> instance;

	// The slots. One without a name is empty.
	static inline Array<std::optional<std::string>> name{std::nullopt, std::nullopt, std::nullopt};
	static inline Array<std::int8_t> gender = Array<std::int8_t>(SLOTS);
	static inline Array<std::string> phai = Array<std::string>(SLOTS); // the class as the server writes it
	static inline Array<int> level = Array<int>(SLOTS);
	static inline Array<int> parthead = Array<int>(SLOTS), partbody = Array<int>(SLOTS),
							 partleg = Array<int>(SLOTS), partWp = Array<int>(SLOTS);
	static inline Array<Ref<Char>> previewChars = Array<Ref<Char>>(SLOTS); // carry the fashion

	int indexSelect = -1;   // the highlighted slot, -1 for none
	bool isNullChar = true; // no character was ever shown
	int waitToPerform = 0;  // steps until a tapped slot is chosen

private:
	void layOut();
	Card card(int slot) const;
	void updatePointer();
	void leave();
	void paintSlot(mGraphics& g, int slot) const;

	int slotW_ = 48, slotH_ = 85, slotGap_ = 7;
	int x_ = 0, y_ = 0;
};

} // namespace vestarn
