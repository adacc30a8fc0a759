#include "autoplay/ManualAuto.h"

namespace vestarn {

void GameScr::FlushPendingAutoSkillAttack() {}
void GameScr::TuDanh() {}
void GameScr::HutVP() {}
void FreeMobTreoAuto::Update() {}
void FreeMobTreoAuto::Toggle() {}

} // namespace vestarn
