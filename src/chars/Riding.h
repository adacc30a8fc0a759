#pragma once

#include "chars/Char.h"

/** What the painters of riders share. */
namespace vestarn::Riding {

/** Items that somebody rides, by template. */
enum Mount { greyWolf = 443, whiteWolf = 523, redMotorbike = 485, blackMotorbike = 524 };

inline bool stands(const Char& c) { return c.statusMe == Char::A_NOTHING || c.statusMe == Char::A_STAND; }

} // namespace vestarn::Riding
