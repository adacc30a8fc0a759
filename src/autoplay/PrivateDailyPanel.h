#pragma once

namespace vestarn::PrivateDailyAuto {

/** The panel of the daily route, with what the server told last. `OpenPanel` asks it first. */
void Show();

} // namespace vestarn::PrivateDailyAuto
