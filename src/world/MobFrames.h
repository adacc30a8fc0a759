#pragma once

#include "core/Array.h"

/** Which picture a monster shows; kinds from 168 on have sequences of their own. */
namespace vestarn::MobFrames {

constexpr int usual = -1;   // as most of its kind do
constexpr int running = -2; // the one of `attack` for this step

/** What a kind shows in each pose. */
struct Poses {
	int templateId;
	int stand;
	int attackBegin; // where a boss starts in its sequence
	int strike, strikeNear;
	int hurt, dead;
};
const Poses& poses(int templateId);

// For a step of the game.
int walk(int templateId, int gameTick);
int appear(int templateId, int gameTick);
int disappear(int templateId, int gameTick);
int attack(int templateId, int gameTick);

/** The entry of a sequence from the server; 0 when there is none. */
template <class T>
int entry(const Array<T>& sequence, int index)
{
	return sequence.has(index) ? sequence[index] : 0;
}

/** 0 for a sequence that is missing. */
template <class T>
int length(const Array<T>& sequence)
{
	return sequence ? sequence.length() : 0;
}

} // namespace vestarn::MobFrames
