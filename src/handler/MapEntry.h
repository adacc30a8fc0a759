#pragma once

namespace vestarn {

/** A new login: grids that an earlier one has asked for never come. */
void forgetAwaitedMaps();

} // namespace vestarn
