#pragma once

#include "core/Ref.h"

namespace vestarn {

class Char;

/** The player's finer wishes for the auto-play. */
namespace AdvancedAuto {

inline bool hidePlayerNames = false;

/** False for a character that the player has excluded from attacks. */
bool AllowPk(const Ref<Char>& player);

} // namespace AdvancedAuto
} // namespace vestarn
