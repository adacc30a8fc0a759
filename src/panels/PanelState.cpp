#include "panels/PanelState.h"

namespace vestarn::GameScr {

void resetButton() {}
void doCloseAlert() {}
void scrollDownAlert() {}

} // namespace vestarn::GameScr
