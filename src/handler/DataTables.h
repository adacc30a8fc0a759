#pragma once

namespace vestarn {

class myReader;

/**
 * Decode one table of game data each. A table takes the place of the old one only as a whole, and then its
 * version counts as held; a damaged one throws and changes nothing.
 */
void createData(myReader& in);
void createMap(myReader& in);
void createSkill(myReader& in);
void createItem(myReader& in);

} // namespace vestarn
