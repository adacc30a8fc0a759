#pragma once

namespace vestarn::GameScr {

/** The soft keys for the page that is open. */
void setLCR();

/** From the equipment to the one behind it, and back. */
void switchEquipmentPage();

/** The skill list moves on. */
void updateSS();

} // namespace vestarn::GameScr
