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

namespace PanelWork {

bool isBoxOpen() { return false; }

bool areCardsOpen() { return false; }
bool areCardsTurned() { return false; }
void turnCard(int card) {}
void coverCards() {}

std::string tradePartner() { return ""; }
bool mayOffer() { return false; }
void offer(const MyVector<Ref<Item>>& items) {}
bool mayAccept() { return false; }
void accept() {}

bool isBenchOpen(int mode) { return false; }
void begin(int mode, const Ref<Item>& target, const MyVector<Ref<Item>>& materials, bool isForGold) {}

} // namespace PanelWork
} // namespace vestarn
