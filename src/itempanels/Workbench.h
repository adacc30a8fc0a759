#pragma once

namespace vestarn::GameScr {

/** Upgrades the item that lies in the slot, after a question when that locks it. */
void doUpgrade();

} // namespace vestarn::GameScr
