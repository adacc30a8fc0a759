#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <tuple>

#include "autoplay/GrowingPause.h"
#include "core/Ref.h"

namespace vestarn {

class Auto;
class Mob;

/**
 * A turn with the character. Whoever gets nowhere gives it back, and has its next turn later each time. What
 * counts is what has become of the character: a new place, a blow that hit, a step of a quest, a card.
 */
class Turn {
public:
	void begin();

	/** In each step in which it has the character: false once it gets nowhere. */
	bool goesOn(const Auto& who, int patience);

	/** It has come to nothing; the next one waits longer. */
	void endInVain(const Auto& who);

	/** The pause after a turn in vain is over, or the road is there that was missing. */
	bool isDue() const;

	/** What the player reads of a turn that was in vain, until the next one; else nothing. */
	std::string inVain(const Auto& who) const;

private:
	using Deeds = std::tuple<std::int64_t, int, int, int, int, int>;
	using Place = std::tuple<int, int, int, int>;

	static constexpr GrowingPause firstPause{60'000, 300'000};

	static Deeds deeds();
	bool hasHit();
	bool getsAnywhere();

	GrowingPause pause_ = firstPause;
	int closedGoal_ = -1; // the map to which no road has led
	Deeds deeds_{};
	Weak<Mob> target_;
	std::int64_t health_ = 0; // of the target
	std::set<Place> places_;  // since the last deed: whoever walks to and fro gets nowhere
	int deedsDone_ = 0;       // in this turn
	int stepsInVain_ = 0;
	bool wasInVain_ = false;
	std::string awaited_;
};

} // namespace vestarn
