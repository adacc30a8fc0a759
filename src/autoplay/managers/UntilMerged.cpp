#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/managers/PanelWork.h"
#include "data/Item.h"

/** Bodies that other rooms are building. */
namespace vestarn {

int AutoTrainManager::RecommendedMap(int playerLevel) { return 2; }

const std::string PrivateDailyAuto::names[groupCount];
void PrivateDailyAuto::Stop(int action) {}
void PrivateDailyAuto::TakeControl() {}
} // namespace vestarn
