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

int recommendedMap(int playerLevel);

/** The recommended one, or the next easier one to which a road leads; or one that is so many further. */
int openMap(int playerLevel, int further = 0);

/** The nearest one of the table, for a map that can't be reached or has nothing to fight. */
int fallbackMap(int playerLevel, int failedMap);

/** Of those that may be fought, or none. */
Ref<Mob> findBestMob(int playerLevel, bool enforceRange);

std::string mapName(int mapId);

/** Several lines for the menu. */
std::string statusText();

} // namespace AutoTrainManager
} // namespace vestarn
