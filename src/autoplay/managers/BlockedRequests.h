#pragma once

#include <string>

namespace vestarn::AdvancedAutoExtras {

/** The player wants nothing to do with them: what they ask for is refused at once. */
bool ShouldBlockRequest(const std::string& name);

} // namespace vestarn::AdvancedAutoExtras
