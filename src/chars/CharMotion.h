#pragma once

/** How a character moves over the map: a function for each state, and what the server hears of it. */
namespace vestarn {

class Char;

void halt(Char& c);
void raiseDust(const Char& c); // on both sides of its feet
void updateStand(Char& c);
void updateRun(Char& c);
void updateJump(Char& c);
void updateFall(Char& c);
void updateWaterRun(Char& c);
void updateWaterDown(Char& c);
void updateCharInBridge(Char& c);

/** Rides on its motorbike or whatever else it has but a wolf. */
void mountMachine(Char& c);

/** Gets on its wolf, or off its motorbike, after a while of rest. */
void restWithMount(Char& c);
void startDie(Char& c, int toX, int toY);
void updateDeadFly(Char& c);
void sendMove(Char& c);
void tellPlace(Char& c);
bool isInWaypoint(const Char& c);

/** Asks for the next map from within an exit, once. */
bool askToLeaveMap(Char& c);
int getDistance(int x, int x2);

/** Towards the point that the server has named. False when it was put at the last of too many. */
bool approachMovePoint(Char& c);
void takeLastPosition(Char& c);
void fixMove(Char& c);

} // namespace vestarn
