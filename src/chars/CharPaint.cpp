#include "chars/Char.h"

namespace vestarn {

void Char::paint(mGraphics& g) {}
void Char::advance() {}

} // namespace vestarn
