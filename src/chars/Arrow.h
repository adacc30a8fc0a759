#pragma once

#include "core/Ref.h"

namespace vestarn {

class Char;
class mGraphics;
struct Arrowpaint;

/** What a character has shot at its target; the attack lands with it. */
struct Arrow : Shared {
	Arrow(Weak<Char> charBelong, Ref<Arrowpaint> arrp)
		: charBelong(std::move(charBelong)), look(std::move(arrp))
	{}
	void update();
	void paint(mGraphics& g) const;

	/** It has arrived, or has nothing to fly at any more. */
	void endMe();

	Weak<Char> charBelong;
	Ref<Arrowpaint> look;
	int life = 0; // steps left
	int ax = 0, ay = 0;
	int axTo = 0, ayTo = 0;

private:
	int restX_ = 0, restY_ = 0; // sixteenths of a pixel
};

} // namespace vestarn
