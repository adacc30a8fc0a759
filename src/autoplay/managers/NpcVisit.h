#pragma once

#include <cstdint>

#include "core/Ref.h"

namespace vestarn {

class Npc;

/** Goes to an NPC, asks for its menu and chooses from it, a little of it in each step. */
class NpcVisit {
public:
	/** Milliseconds before it asks, and until it chooses. */
	constexpr NpcVisit(int rest, int reading) : rest_(rest), reading_(reading) {}

	/** True when the choice has been sent. Waits while the player has a menu open. */
	bool goOn(const Npc& npc, int entry, int option);

	/** From the beginning. */
	void drop();

	/** It waits for the menu. */
	bool hasAsked() const { return askedAt_ != nobody; }

private:
	static constexpr std::int64_t nobody = -1;

	int rest_, reading_;
	std::int64_t movedAt_ = 0, askedAt_ = nobody;
	bool isLate_ = false; // it waits no longer for the menu, which may still come
};

} // namespace vestarn
