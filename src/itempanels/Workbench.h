#pragma once

namespace vestarn::GameScr {

/** One of the benches by its number among `Item::UI_...`. */
void openWorkbench(int typeUI);

/** Upgrades the item that lies in the slot, after a question when that locks it. */
void doUpgrade();

} // namespace vestarn::GameScr
