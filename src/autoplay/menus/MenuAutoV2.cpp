#include "autoplay/menus/MenuAutoV2.h"

namespace vestarn::MenuAutoV2 {

void Open() {}

} // namespace vestarn::MenuAutoV2
