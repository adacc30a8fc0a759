#pragma once

#include <cstdint>
#include <string>

#include "core/Ref.h"

namespace vestarn {

class Auto;
class mGraphics;

/** The auto-play's runner. */
namespace Code {

inline Ref<Auto> T; // the task that runs, or none
inline bool isHackGiay = false;
inline int HackGiay = 0; // a walking speed of the player's own choice

/** When the zone last changed: the next change waits for a while. */
inline std::int64_t timeChangeZone = 0;

/** The game screen opens: the runner starts and the account's settings are read. */
void SwitchToMe();

/** Each step. */
void Fixed();

/** Ends the runner and keeps the settings. */
void Stop();

/** True when a line typed into the public chat was a command. */
bool ChatMod(const std::string& text);

void GoMap(int mapID);

/** A line over the own character. */
void Paint(const std::string& text);

/** What the left notes show of it. */
void PaintG(mGraphics& g);
std::string nameOfTask();

/** The own character dies, and wakes in its village. */
void Die();

} // namespace Code
} // namespace vestarn
