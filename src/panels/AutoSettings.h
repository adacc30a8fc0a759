#pragma once

namespace vestarn::GameScr {

/** What the own character does by itself. */
void openAutoSettings();

} // namespace vestarn::GameScr
