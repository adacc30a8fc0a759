/*
 * Answers no for every name, so nothing is refused here.
 */
#include "autoplay/managers/BlockedRequests.h"

namespace vestarn::AdvancedAutoExtras {

bool ShouldBlockRequest(const std::string& name) { return false; }

} // namespace vestarn::AdvancedAutoExtras
