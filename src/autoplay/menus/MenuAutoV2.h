#pragma once

namespace vestarn::MenuAutoV2 {

/** The menu of the auto-play. */
void open();

} // namespace vestarn::MenuAutoV2
