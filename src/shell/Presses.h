#pragma once

#include <cstdint>

#include "shell/Position.h"

/**
 * What a press may answer: only what was there when it began. A burst of presses belongs to its first one, so
 * for two seconds the others answer no menu, question or page of speech that this one has opened.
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

/** Something has opened. */
void forget();

/** The player has just struck on the map, or written something that no dialog has asked for. */
bool isBusy();

/** Milliseconds before the last stroke or letter. */
std::int64_t restBeforeStroke();

} // namespace vestarn::Presses
