#pragma once

namespace vestarn::MenuAutoV2 {

/** The menu of the auto-play. */
void Open();

} // namespace vestarn::MenuAutoV2
