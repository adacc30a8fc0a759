#pragma once

namespace vestarn {

class Char;

/** How the own character comes near enough to the one in focus. */
namespace Approach {

/** True when it is near enough already; else it sets out. */
bool begin(Char& me);

/** Each step on the way, for the target may move meanwhile. True when it has arrived. */
bool goOn(Char& me);

} // namespace Approach
} // namespace vestarn
