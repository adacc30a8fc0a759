#pragma once

#include "core/Ref.h"

namespace vestarn {

struct MobTemplate;

/** Kinds of monsters that are drawn without a monster on the map: their pictures are asked for here. */
namespace BeastKinds {

/** The server has not sent its pictures yet. Those of an ordinary kind never are all that it takes here. */
bool isMissing(const MobTemplate& kind);

/** None for an unknown kind. One without pictures comes as it is, and the next step asks the server. */
Ref<MobTemplate> wanted(int templateId);

/** All that a picture needs is there. */
bool isDrawable(const Ref<MobTemplate>& kind);

/** Asks for what paints have missed; each step. */
void advance();

} // namespace BeastKinds
} // namespace vestarn
