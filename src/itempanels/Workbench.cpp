#include "itempanels/Workbench.h"

namespace vestarn::GameScr {

void openWorkbench(int typeUI) {}
void doUpgrade() {}

} // namespace vestarn::GameScr
