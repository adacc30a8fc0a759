#pragma once

#include "core/Ref.h"

namespace vestarn {

class Char;
class Command;
class Item;

/** The pages about a character: the own one, or another whose details the server has sent. */
namespace Hub {

/** As the server's menus number them. */
enum Page { bag, skills, potential, information, equipment, mounts, beast };

enum InformationView { basics, achievements, advanced };
enum BeastView { beastGear, beastPotential, beastSkills };

struct Place {
	bool operator==(const Place&) const = default;

	int page = information;
	int view = 0; // of the information and of the beast; the other pages have one
};

/** The own character's, in place of what is open. */
void openOwn(Place place);

/** `currentCharViewInfo`, about whom the server has just told, over the list in which the player has asked.
 */
void openAsked();

/** Opens it over whatever is open. Nothing for a page that does not exist. */
void open(Place place, const Ref<Char>& shown);

/** An own thing that is worn, or belongs to the mount or the beast, goes back to the bag. */
void takeOff(const Ref<Item>& item);

/** A menu with the other views of the own beast. */
Ref<Command> beastKey(int view);

inline int firstWorn = 0; // slot of the set of equipment that shows: 0 or 16

} // namespace Hub
} // namespace vestarn
