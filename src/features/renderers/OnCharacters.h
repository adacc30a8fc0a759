#pragma once

#include <cstdint>

#include "core/Ref.h"
#include "features/renderers/MarroProgressionRenderer.h"
#include "shell/Image.h"

/** What the added features draw on and around a character, in map pixels. */
namespace vestarn {

class Char;
class mGraphics;

namespace ImportedResEffectRenderer {
void paint(mGraphics& g, const Char& character);
}

namespace EquipmentAuraRenderer {
void paint(mGraphics& g, const Char& c);
}

namespace GemInscriptionRenderer {
void paint(mGraphics& g, const Char& c);
}

namespace BloodlineRenderer {
void paintAwaken(mGraphics& g, int level, int element, int primaryColor, int secondaryColor, int x, int y,
				 int elapsed);
void paintPassive(mGraphics& g, int level, int element, int primaryColor, int secondaryColor, int x, int y,
				  int seed);

/** On a card, around (x, y). */
void paintPreview(mGraphics& g, int level, int element, int primaryColor, int secondaryColor, int x, int y);
} // namespace BloodlineRenderer

namespace JinchurikiRenderer {
void paintApparition(mGraphics& g, int level, int x, int y, int dir, int elapsed, int targetX, int targetY);
void paintFollower(mGraphics& g, int level, int x, int y, int dir, int phase);
void playImpact(int level, int targetX, int targetY, int dir, std::int64_t damage);

/** On a card, standing on (x, y). */
void paintPreview(mGraphics& g, int level, int x, int y);
} // namespace JinchurikiRenderer

namespace TitleRankAssets {

/** The badge of a title, or none: its name is written then. */
Ref<Image> get(int titleLevel);
int getPulseFrame();

} // namespace TitleRankAssets
} // namespace vestarn
