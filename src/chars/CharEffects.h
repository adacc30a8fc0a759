#pragma once

#include "core/Containers.h"
#include "core/Ref.h"

namespace vestarn {

struct Domsang;
struct EffectCharPaint;

/** An effect that plays once, and its frame; -1 for none. */
struct EffectOnce {
	Ref<EffectCharPaint> effect;
	int frame = -1;
	int shown = -1; // the frame in the last picture
};

/** The pictures that play on a character for a moment. */
struct CharEffects {
	EffectOnce latest;
	EffectOnce news;                 // of a quest, its clan or its growth; of an NPC: the mark of its quest
	MyVector<Ref<Domsang>> vDomsang; // puffs of dust
	int count = 0;                   // steps since nothing hurts it
};

} // namespace vestarn
