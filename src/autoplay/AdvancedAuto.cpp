#include "autoplay/AdvancedAuto.h"

namespace vestarn::AdvancedAuto {

bool AllowPk(const Ref<Char>& player) { return static_cast<bool>(player); }

} // namespace vestarn::AdvancedAuto
