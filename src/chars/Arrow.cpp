#include "chars/Arrow.h"

namespace vestarn {

void Arrow::update() {}
void Arrow::paint(mGraphics& g) const {}

} // namespace vestarn
