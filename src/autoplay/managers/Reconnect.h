#pragma once

#include <string>

/**
 * Back into the game by itself after the line was cut, but not after the player has left, nor when the
 * server's last words tell of another login.
 */
namespace vestarn::Reconnect {

/** What the server tells the player, in whatever message. */
void hears(const std::string& words);

/** What it has told in the last seconds, each line once; empty when it was silent. */
std::string lastWords();

/** The line was lost while somebody played. */
void lineIsCut();

/** The player chooses another account: none is gone back to before a server has let somebody in. */
void giveUp();

void update();

} // namespace vestarn::Reconnect
