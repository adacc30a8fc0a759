#pragma once

/** Back into the game by itself after the line was cut, but not after the player has left. */
namespace vestarn::Reconnect {

/** The line was lost while somebody played. */
void lineIsCut();

void update();

} // namespace vestarn::Reconnect
