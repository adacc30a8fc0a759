#pragma once

/**
 * Those who act beside the current task: they follow a leader, keep to a schedule, talk to NPCs. Each is a
 * namespace with a row in the table of Managers.cpp.
 */
namespace vestarn::Managers {

/** Each step, in the order of the table. */
void update();

/** The character stands on a map. */
bool isOnMap();

/** And neither a way nor the player holds it. */
bool mayMove();

/** The player has chosen something else, or nothing: none of them takes the character anywhere. */
void letGo();
void endWork(); // visits go on

/** Something was asked for behind a box that waits for the answer. */
bool awaitsAnswer();

/** The server has answered with a text that the player has not closed yet, such as that a box is full. */
bool isRefused();

} // namespace vestarn::Managers
