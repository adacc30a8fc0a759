#pragma once

namespace vestarn {

class Char;

/** Asks for the pictures of all that the own character may show soon, from its first jump to its next level.
 */
void fetchPicturesOf(const Char& me);

} // namespace vestarn
