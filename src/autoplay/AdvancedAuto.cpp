#include "autoplay/AdvancedAuto.h"

namespace vestarn::AdvancedAuto {

bool AllowPk(const Ref<Char>& player) { return static_cast<bool>(player); }
bool ShouldBlockChat(const std::string& sender, const std::string& message) { return {}; }
bool ShouldBlockRequest(const std::string& playerName) { return {}; }

} // namespace vestarn::AdvancedAuto
