#pragma once

#include "core/Ref.h"

namespace vestarn {
class Npc;
class Script;
struct TaskOrder;
} // namespace vestarn

/** Where the auto-play puts the own character, and whom it looks for. */
namespace vestarn::Travel {

/** At once, and the server hears of the way there; -1 keeps a coordinate. False when it stands there. */
bool moveAtOnce(int x, int y);
bool walkUpTo(int x, int y);         // unless it is near enough to touch
bool moveToGroundNear(int x, int y); // to ground near there

/** The height of the first ground at or below a point, or above one inside the earth; else its own. */
int groundBelow(int x, int y);

/** Takes it into focus. */
void goToNpc(Script& script, const Ref<Npc>& npc);

/** Goes to the nearest of that kind and chooses from its menu, without opening it. */
void chooseFromNpc(Script& script, int npcID, int menuID, int optionID);
Ref<Npc> findNpc(int id);
int distance(int x1, int y1, int x2, int y2); // how far apart two points are
Ref<TaskOrder> findTask(int taskId);

} // namespace vestarn::Travel
