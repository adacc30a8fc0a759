/*
 * Answers calls to these functions without any pictures: the painters draw nothing, and the
 * colours and the font are the same for every level.
 */
#include "features/renderers/MarroProgressionRenderer.h"
#include "shell/mFont.h"

/** Named here until their painters come together with these screens. */
namespace vestarn::MarroProgressionRenderer {

void paintChakraPreview(mGraphics& g, int level, int x, int y, int size) {}
void paintReputationBadge(mGraphics& g, int level, int x, int y, int width, int height) {}
void paintVipBadge(mGraphics& g, int level, int x, int y, int width, int height) {}
// Agrees with paintVipBadge here, which draws nothing, so callers that ask first learn that there
// is no badge.
bool hasVipBadgeImage(int level) { return false; }
int chakraColor(int level) { return 0x3584D6; }
int reputationColor(int level) { return 0xB07842; }
const Ref<mFont>& vipFont(int level) { return mFont::tahoma_7b_yellow; }

} // namespace vestarn::MarroProgressionRenderer
