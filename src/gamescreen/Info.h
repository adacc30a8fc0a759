#pragma once

#include <string>

#include "core/Ref.h"

namespace vestarn {

class mFont;

/** One-line notices to the player, near the bottom of the game screen. */
namespace InfoMe {

void addInfo(const std::string& s, int speed, const Ref<mFont>& f);

} // namespace InfoMe
} // namespace vestarn
