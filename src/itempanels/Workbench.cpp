#include "itempanels/Workbench.h"

namespace vestarn::GameScr {

void doUpgrade() {}

} // namespace vestarn::GameScr
