/*
 * These rules only answer yes or no by the type or id of a thing's template; picking it up is left
 * to the caller. The two that take a thing from the map also cope with one that has no template,
 * while the others need a template and partly build on each other.
 */
#include "autoplay/Loot.h"

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Lists.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "core/Numbers.h"
#include "data/Item.h"
#include "itempanels/Bag.h"
#include "world/MapObjects.h"

namespace vestarn::Loot {

namespace {

bool isMoney(const ItemTemplate& kind) { return kind.type == Item::TYPE_MONEY; }

bool passesFilter(const ItemTemplate& kind)
{
	// Type 11 still passes as equipment, 12 no longer does.
	constexpr int firstUnworn = 12;
	switch (AdvancedAuto::pickMode) {
	case AdvancedAuto::equipment: return kind.type < firstUnworn;
	case AdvancedAuto::questItemsAndMaterials: return isQuestThing(kind) || isStone(kind) || isMaterial(kind);
	case AdvancedAuto::listed: return containsNumber(AdvancedAuto::customItemIds.get(), kind.id);
	default: return true;
	}
}

} // namespace

bool isWantedFromAfar(const ItemMap& thing)
{
	// Either switch is enough: with autoKichYen money passes even where the filter would refuse
	// it.
	return thing.template_ && ((AutoFeatureManager::autoKichYen && isMoney(*thing.template_)) ||
							   (GameScr::picksFromAfar && passesFilter(*thing.template_)));
}

bool isWantedNearby(const ItemMap& thing)
{
	using namespace OwnChar;
	const int type = thing.template_ ? thing.template_->type : -1;
	const bool isCoin = type == Item::TYPE_MONEY, isDrink = isOneOf(type, {Item::TYPE_HP, Item::TYPE_MP});
	// This comes before the player's settings: in a fight with a full bag only coins are still
	// wanted.
	if (Char::getMyChar()->fightsOn != FightsOn::no && Bag::isFull())
		return isCoin;
	// With none of the four set, everything is wanted. With isANoPick alone, the last line finds
	// nothing to allow, so nothing is.
	if (!isAPickYen && !isAPickYHM && !isAPickYHMS && !isANoPick)
		return true;
	return (isAPickYen && isCoin) || (isAPickYHM && (isCoin || isDrink)) ||
		   (isAPickYHMS && (isCoin || isDrink || type == Item::TYPE_CRYSTAL));
}

bool isQuestThing(const ItemTemplate& kind) { return kind.isVatPhamNhiemVu(); }

bool isStone(const ItemTemplate& kind)
{
	constexpr int stone = 11;
	return kind.id == stone;
}

bool isPotion(const ItemTemplate& kind) { return isOneOf(kind.type, {Item::TYPE_HP, Item::TYPE_MP}); }

bool isMaterial(const ItemTemplate& kind) { return kind.type == Item::TYPE_ORDER || isMoney(kind); }

} // namespace vestarn::Loot
