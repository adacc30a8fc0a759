#pragma once

#include <string>

#include "core/Ref.h"

namespace vestarn {

class Char;

/** The player's finer wishes for the auto-play. */
namespace AdvancedAuto {

inline bool hidePlayerNames = false;

/** False for a character that the player has excluded from attacks. */
bool AllowPk(const Ref<Char>& player);

/** An advert, or somebody whom the player does not want to hear. */
bool ShouldBlockChat(const std::string& sender, const std::string& message);

/** Invitations from that player are refused without asking. */
bool ShouldBlockRequest(const std::string& playerName);

} // namespace AdvancedAuto
} // namespace vestarn
