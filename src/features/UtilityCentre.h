#pragma once

namespace vestarn::GameScr {

/** The player's activities, mail and prizes. */
void openUtilityCentre();

} // namespace vestarn::GameScr
