#pragma once

#include "shell/SoftKeys.h"

/**
 * Who is in front: the one place that knows what lies over what. Keys, clicks, the wheel and the keys along
 * the bottom edge belong to the open layer that covers all others.
 */
namespace vestarn::InFront {

/** From back to front. */
enum Layer {
	map,
	speech, // a page of it, with a key for the next one
	panel,
	chatLine, // also writes for a panel
	wait,     // for an answer in the game: it holds the keys and covers nothing
	screen,   // any but the game's: the map and all above lie behind it
	menu,
	dialog
};

Layer top();

/** Also behind others. */
bool isOpen(Layer layer);

/** Nobody in front of it: it may act on keys and the pointer. */
inline bool isFree(Layer layer) { return top() <= layer; }

/** Nothing lies over it. */
bool isSeen(Layer layer);

SoftKeys softKeys();

} // namespace vestarn::InFront
