#include "features/renderers/OnCharacters.h"

namespace vestarn::BloodlineRenderer {

void paintAwaken(mGraphics& g, int level, int element, int primaryColor, int secondaryColor, int x, int y,
				 int elapsed)
{}
void paintPassive(mGraphics& g, int level, int element, int primaryColor, int secondaryColor, int x, int y,
				  int seed)
{}

} // namespace vestarn::BloodlineRenderer
