#pragma once

#include "core/Ref.h"

/** Chakra realms, ranks of reputation and VIP levels: their pictures, colours and fonts. */
namespace vestarn {

class mFont;
class mGraphics;

namespace MarroProgressionRenderer {

/** Behind whoever stands there. Nothing below level 0; those above 9 look like 9. */
void paintChakraAura(mGraphics& g, int level, int x, int y, int charId);

/** The same picture by itself, around (x, y). */
void paintChakraPreview(mGraphics& g, int level, int x, int y, int size);

/** Around (x, y). */
void paintReputationBadge(mGraphics& g, int level, int x, int y, int width = 18, int height = 9);

/** With its corner at (x, y); nothing when there is no picture of that level. */
void paintVipBadge(mGraphics& g, int level, int x, int y, int width, int height);
bool hasVipBadgeImage(int level);

int chakraColor(int level);
int reputationColor(int level);
const Ref<mFont>& vipFont(int level);

} // namespace MarroProgressionRenderer
} // namespace vestarn
