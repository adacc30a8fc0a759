#include "chars/EffectAuto.h"

namespace vestarn::EffectAuto {

void addEffectAuto(int id, int x, int y, int loopCount, int time, int dir) {}
void checkTimeUseImg() {}
void checkTimeUseData() {}

} // namespace vestarn::EffectAuto
