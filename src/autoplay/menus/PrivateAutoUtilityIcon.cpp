#include "autoplay/menus/PrivateAutoUtilityIcon.h"

namespace vestarn::PrivateAutoUtilityIcon {

void Paint(mGraphics& g, int x, int y, int size) {}

} // namespace vestarn::PrivateAutoUtilityIcon
