#pragma once

namespace vestarn {

class mGraphics;

namespace PrivateAutoUtilityIcon {

/** The daily route among the quick buttons. */
void paint(mGraphics& g, int x, int y, int size);

} // namespace PrivateAutoUtilityIcon
} // namespace vestarn
