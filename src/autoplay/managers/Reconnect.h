#pragma once

#include <string>

/**
 * Back into the game by itself after the line was cut, but not after the player has left, nor when the
 * server's last words tell of another login.
 */
namespace vestarn::Reconnect {

/** What the server tells the player. */
void hears(const std::string& words);

/** The line was lost while somebody played. */
void lineIsCut();

void update();

} // namespace vestarn::Reconnect
