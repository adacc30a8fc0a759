#pragma once

/** The menus of the game screen that are no panels. */
namespace vestarn::GameScr {

/** What a fallen player can do. */
void actDead();

} // namespace vestarn::GameScr
