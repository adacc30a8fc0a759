#pragma once

#include <cstdint>

#include "shell/Position.h"

/**
 * What a press may answer: only what was there when it began. The same key or place pressed again within 0.3
 * seconds is a burst, which belongs to its first press. What has opened since then takes the others
 *
 * - at once: the keys on the map, where one strikes and walks;
 * - after a second: a menu that buys, sells or pays at once;
 * - never: a question. Whoever rests for 0.3 seconds is heard;
 * - after 0.3 seconds: all else.
 */
namespace vestarn::Presses {

/** A key goes down, or repeats itself while it is held. */
bool isMeant(int keyCode);
void keyLifts(int keyCode);

/** A finger or the mouse button goes down there. */
bool isMeant(const Position& place);
void fingerLifts();

/** No two presses with a text between them are a double one. */
void textCame();

/** Another page of the same has opened: one turns them as fast as one likes. */
void pageTurned();

/** Something has opened, or shows again. */
void forget();

/** The player has just struck on the map, or written something that no dialog has asked for. */
bool isBusy();

/** Milliseconds before the last stroke or letter. */
std::int64_t restBeforeStroke();

} // namespace vestarn::Presses
