#pragma once

#include "core/Array.h"
#include "core/Ref.h"
#include "shell/Pause.h"

namespace vestarn {

class Item;

/** What lies on a bench when the player begins. */
struct Craft : Shared {
	Ref<Item> subject;          // becomes better, or is taken apart
	Ref<Item> gem;              // is set into it
	Array<Ref<Item>> materials; // are used up; cells may be empty

	/** A material has left the bag: the server is at work, and may say nothing else. */
	bool hasBegun() const;

	void useUpMaterials();
	void useUpGem();
};

namespace GameScr {

inline Pause craftPause; // after each question and each answer

/** The server's answer is about this, whatever has become of the panel. */
void handOver(const Craft& craft);

/** That, once; else what lies on the bench that is open. */
Craft takeCraft();

} // namespace GameScr
} // namespace vestarn
