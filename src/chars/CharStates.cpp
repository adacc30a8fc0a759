#include "chars/Char.h"

namespace vestarn {

void Char::update() {}

} // namespace vestarn
