#pragma once

#include <cstdint>

#include "core/Ref.h"
#include "core/Script.h"

namespace vestarn {

class Npc;

/** What to say to an NPC once its menu is open. */
struct NpcWords {
	/** Only looks at the menu. */
	static NpcWords none() { return {}; }

	/** An entry of the menu, and what lies below it. */
	static NpcWords entry(int menu, int option = 0) { return {true, false, menu, option}; }

	/** About a quest: takes it, or answers a question. */
	static NpcWords quest(int answer = 0) { return {false, true, answer, 0}; }

	bool isEntry = false, isQuest = false;
	int menu = 0, option = 0;
};

/** Walks up to an NPC and talks, in a manner that a server can follow. */
class NpcTalk {
public:
	/** True when it has said it; false while it is on the way, or has said the same in vain. */
	bool say(Script& script, const Ref<Npc>& npc, const NpcWords& words);

	// The same for whoever may say one thing many times, such as a visit.
	bool comesTo(Script& script, const Ref<Npc>& npc);                      // false while it is on the way
	bool speak(Script& script, const Ref<Npc>& npc, const NpcWords& words); // true when it was answered

	/** Whatever it was about is over. */
	void forget() { *this = {}; }

	/** Several walks have not brought it there. */
	bool isStuck() const { return moves_ > 2; }

	/** Until the menu has so many entries; false when the time runs out. */
	static bool awaitMenu(Script& script, int entries, int milliseconds);
	static void hideMenu();

	static constexpr int patience = 2'500; // for a menu

private:
	int npc_ = -1, map_ = -1;
	std::int64_t readyAt_ = 0;
	int moves_ = 0;
};

} // namespace vestarn
