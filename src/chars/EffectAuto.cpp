#include "chars/EffectAuto.h"

namespace vestarn::EffectAuto {

void checkTimeUseImg() {}
void checkTimeUseData() {}

} // namespace vestarn::EffectAuto
