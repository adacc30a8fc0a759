#include "features/renderers/OnCharacters.h"

namespace vestarn::MarroProgressionRenderer {

void paintChakraAura(mGraphics& g, int level, int x, int y, int charId) {}

} // namespace vestarn::MarroProgressionRenderer
