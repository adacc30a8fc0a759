#pragma once

#include <array>

#include "core/Ref.h"

namespace vestarn {

class Char;
class mGraphics;

/** What a monster leaves to whoever killed it, on its way there; or what rises from somebody. */
class MobSoul : public Shared {
public:
	/** One that rises and then flies to a character. */
	MobSoul(int x, int y, Ref<Char> c);

	/** Five that rise around a place and are gone above the map. */
	MobSoul(int cx, int cy);

	void update();
	void paint(mGraphics& g) const;

private:
	struct Orb {
		int x, y, dir = 1;
	};

	void follow();
	void scatter();
	void leave();

	Ref<Char> to_;
	std::array<Orb, 5> orbs_{};
	int count_;
	int middle_, top_;
	int stepsLeft_ = 100;
	bool rises_ = true;
};

} // namespace vestarn
