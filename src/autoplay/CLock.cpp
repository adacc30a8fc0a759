#include "autoplay/CLock.h"

namespace vestarn::CLock {

void HuyLockBuy() {}
void HuyLockTypeUI(int typeUI) {}

} // namespace vestarn::CLock
