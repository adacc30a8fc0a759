#include "chars/MobSoul.h"

namespace vestarn {

void MobSoul::update() {}
void MobSoul::paint(mGraphics& g) const {}

} // namespace vestarn
