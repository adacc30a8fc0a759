#pragma once

namespace vestarn::GameScr {

/** One of the benches by its number among `Item::UI_...`. */
void openWorkbench(int typeUI);

} // namespace vestarn::GameScr
