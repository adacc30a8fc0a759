#include "chars/Char.h"

namespace vestarn {

void Char::paint(mGraphics& g) {}
void Char::advance() {}

bool Char::isPaint() const { return {}; }

} // namespace vestarn
