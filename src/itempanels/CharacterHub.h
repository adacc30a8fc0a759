#pragma once

namespace vestarn::GameScr {

/** The soft keys for the page that is open. */
void setLCR();

/** The skill list moves on. */
void updateSS();

} // namespace vestarn::GameScr
