#pragma once

#include <string>

namespace vestarn {

/** Keeps the party strengthened. */
namespace Buff {

/** A line of the party's chat, which may ask for it. */
void PartyTo(const std::string& text);

} // namespace Buff
} // namespace vestarn
