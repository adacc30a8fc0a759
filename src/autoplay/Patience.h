#pragma once

#include <string>

namespace vestarn {

/**
 * The server may refuse what it is asked for, or never answer. Whoever asks it by itself, again and again
 * until something has come about, asks here each time: the pause grows, and the player reads what is awaited.
 */
namespace Patience {

/**
 * True when it may be asked for now. The player reads `what`; `state` is whatever the answer would change:
 * with another one it is a new request.
 */
bool allows(const std::string& what, const std::string& state = "");

/** What was asked for in vain and is still wanted, or nothing. */
std::string awaited();

} // namespace Patience
} // namespace vestarn
