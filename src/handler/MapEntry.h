#pragma once

#include "handler/Messages.h"

namespace vestarn {

class myReader;

/** True while a grid is still to come: what is told of the map's monsters, people and things follows it. */
bool isKeptForMap(MessageFunction function, const Message& msg);

/** The game screen with the map that was entered, and its name. Maps on the way of the auto-play don't show.
 */
void showMap();

/** One monster of a list, at that place in it. An unknown kind is read and left out. */
void readMonster(myReader& in, int mobId, int place, bool leavesWhenDead);

} // namespace vestarn
