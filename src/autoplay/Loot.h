#pragma once

namespace vestarn {

class ItemMap;
struct ItemTemplate;

/**
 * What is picked up from the ground, and by whom. Each of the three has a rule of its own: the player wishes
 * much from afar, while a task would fill the bag with it.
 */
namespace Loot {

/** From afar (`GameScr::pickFromAfar`): what the player's filter lets through; money alone without it. */
bool isWantedFromAfar(const ItemMap& thing);

/** What the character looks at by itself and fire picks up: the choice in the game's own settings. */
bool isWantedNearby(const ItemMap& thing);

// What tasks need, whatever the player has chosen.
bool isQuestThing(const ItemTemplate& kind);
bool isStone(const ItemTemplate& kind);
bool isPotion(const ItemTemplate& kind);
bool isMaterial(const ItemTemplate& kind); // and money

} // namespace Loot
} // namespace vestarn
