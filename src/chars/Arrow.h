#pragma once

#include "core/Ref.h"
#include "data/PaintRecords.h"

namespace vestarn {

class Char;
class mGraphics;

/** What a character has shot at its target; the attack lands with it. */
struct Arrow : Shared {
	Arrow(Weak<Char> charBelong, Ref<Arrowpaint> arrp)
		: charBelong(std::move(charBelong)), arrp(std::move(arrp))
	{}
	void update();
	void paint(mGraphics& g) const;

	Weak<Char> charBelong;
	Ref<Arrowpaint> arrp;
	int life = 0; // steps left
	int ax = 0, ay = 0;
};

} // namespace vestarn
