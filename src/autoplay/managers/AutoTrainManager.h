#pragma once

#include <string>

#include "autoplay/Settings.h"
#include "core/Ref.h"

namespace vestarn {

class Mob;

/** Trains on the map that suits the character's level, on the monsters there that suit it best. */
namespace AutoTrainManager {

inline Settings kept{"VESTARN_"};
inline Setting<bool> enabled{kept, "AUTO_TRAIN_ENABLED"};

void update();

void toggle();
void start();
void stop(bool showMessage);

/** Of the table, or one so many rows before it. */
int recommendedMap(int playerLevel, int rowsEarlier = 0);

/** The nearest one of the table, for a map that can't be reached or has nothing to fight. */
int fallbackMap(int playerLevel, int failedMap);

/** Of those that may be fought, or none. */
Ref<Mob> findBestMob(int playerLevel, bool enforceRange);

std::string mapName(int mapId);

/** Several lines for the menu. */
std::string statusText();

} // namespace AutoTrainManager
} // namespace vestarn
