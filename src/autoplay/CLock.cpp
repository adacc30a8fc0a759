#include "autoplay/CLock.h"

namespace vestarn::CLock {

void HuyLockBuy() {}

} // namespace vestarn::CLock
