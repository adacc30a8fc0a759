#pragma once

namespace vestarn::PrivateDailyAuto {

/** The panel of the daily route, with what the server told last. `askForPanel` asks it first. */
void showPanel();

} // namespace vestarn::PrivateDailyAuto
