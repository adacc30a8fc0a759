#include "features/renderers/OnCharacters.h"

namespace vestarn::GemInscriptionRenderer {

void paint(mGraphics& g, const Char& c) {}

} // namespace vestarn::GemInscriptionRenderer
