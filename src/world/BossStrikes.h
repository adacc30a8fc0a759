#pragma once

namespace vestarn {

class Char;
class Mob;

enum class Reach { near, far };

/** What else happened when a boss struck. */
struct BossStrike {
	bool isKnown = false;  // an unknown one does nothing from afar
	bool isHit = true;     // it hits at once
	bool isThrown = false; // a dart carries the damage
};

/** Plays what one sees of it. */
BossStrike playBossStrike(const Mob& mob, Char& target, Reach reach);

} // namespace vestarn
