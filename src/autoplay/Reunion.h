#pragma once

#include <string>

#include "core/Containers.h"
#include "core/Ref.h"

namespace vestarn {

struct Party;

/**
 * A lost line splits a party, whoever has lost it, and its leader invites again. Whoever follows or supports
 * joins by itself then, for the player may be asleep.
 */
namespace Reunion {

/** Somebody who led the last party invites somebody who still wants company. */
bool isWantedWith(const std::string& inviter);

/** The own party is another one now, or has another leader. */
void partyChanges(const MyVector<Ref<Party>>& before);

/** The player wants it so: nobody leads back into it. */
void leaveParty();
void forget();

} // namespace Reunion
} // namespace vestarn
