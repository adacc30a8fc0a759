#include "features/renderers/OnCharacters.h"

namespace vestarn::ImportedResEffectRenderer {

void paint(mGraphics& g, const Char& character) {}

} // namespace vestarn::ImportedResEffectRenderer
