#include "autoplay/tasks/Buff.h"

namespace vestarn {

void Buff::PartyTo(const std::string& text) {}

} // namespace vestarn
