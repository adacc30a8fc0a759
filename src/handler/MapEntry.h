#pragma once

namespace vestarn {

class Message;
class myReader;

/** A new login: grids that an earlier one has asked for never come. */
void forgetAwaitedMaps();

/** True when it is about something on a map whose grid is still to come: it is handled after that. */
bool isForAwaitedMap(const Message& msg);

/** The game screen with the map that was entered, and its name. Maps on the way of the auto-play don't show.
 */
void showMap();

/** One monster of a list, at that place in it. An unknown kind is read and left out. */
void readMonster(myReader& in, int mobId, int place, bool leavesWhenDead);

} // namespace vestarn
