#pragma once

#include <string>

namespace vestarn {

/** One line of the server for the player: in the game's own band, before the game in a box. */
void tellPlayer(const std::string& text, int speed);

} // namespace vestarn
