#include "panels/AutoSettings.h"

namespace vestarn::GameScr {

void openAutoSettings() {}

} // namespace vestarn::GameScr
