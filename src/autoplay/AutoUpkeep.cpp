#include <algorithm>
#include <cstdlib>

#include "autoplay/Auto.h"
#include "autoplay/Loot.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/Patience.h"
#include "autoplay/travel/MapRoute.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "chars/Effect.h"
#include "chars/OwnChar.h"
#include "core/Clock.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "gamescreen/World.h"
#include "itempanels/UnderWay.h"
#include "net/Service.h"
#include "world/MapObjects.h"
#include "world/TileMap.h"

/** What a task does for its character on the way: it drinks, eats and picks up. */
namespace vestarn {

namespace {

constexpr std::int64_t digestion = 2'500; // it takes a while until one works

bool isFood(const Ref<Item>& item)
{
	return item && item->template_ && item->template_->type == Item::TYPE_EAT;
}

/** Any that suits the level; with other effects at work the kind that was chosen. */
Ref<Item> nextMeal(const Char& me, int chosenLevel)
{
	const auto isFed = [](const auto& effect) { return effect->template_->type == EffectTemplate::fed; };
	if (std::ranges::any_of(me.vEff, isFed))
		return nullptr;
	for (const auto& item : me.items->bag)
		if (isFood(item) &&
			(me.vEff.isEmpty() ? item->template_->level <= me.clevel : item->template_->level == chosenLevel))
			return item;
	return nullptr;
}

void eat(const Char& me, int chosenLevel)
{
	static std::int64_t last = 0;
	const std::int64_t now = Clock::steady();
	if (now - last < digestion || UnderWay::isUseAwaited(Item::TYPE_EAT))
		return;
	const Ref<Item> meal = nextMeal(me, chosenLevel);
	if (!meal || !Patience::allows(meal->template_->name, text(meal->quantity)))
		return;
	Service::gI().useItem(meal->indexUI);
	last = now;
}

/** Of those that suit the level. */
int amountInBag(const Char& me, int type)
{
	int amount = 0;
	for (const auto& item : me.items->bag)
		if (item && item->template_ && item->template_->type == type && item->template_->level <= me.clevel)
			amount += item->quantity;
	return amount;
}

bool isLowOnHealth(const Char& me) { return me.cHP < me.cMaxHP * OwnChar::aHpValue / 100; }
bool isLowOnChakra(const Char& me) { return me.cMP < me.cMaxMP * OwnChar::aMpValue / 100; }

/** True when there is one, and the server does not refuse it. */
bool drinksPotion(Char& me, std::int64_t wellAt)
{
	const int amount = amountInBag(me, Item::TYPE_HP);
	return amount > 0 && !UnderWay::isUseAwaited(Item::TYPE_HP) &&
		   Patience::allows("bình HP", text(amount, ' ', wellAt)) && me.doUsePotion(Item::TYPE_HP);
}

constexpr int anywhere = INT32_MAX, besides = 150;

} // namespace

void Auto::careForItself()
{
	if (isDailyRoute())
		return;
	const Ref<Char> me = Char::getMyChar();
	hasRunLow_ = !OwnChar::isAHP && (hasRunLow_ || isLowOnHealth(*me)); // for whoever was away
	if (isDead(*me))
		return;
	const std::int64_t now = Clock::steady();
	if (!isLowOnHealth(*me))
		wellAt_ = now;
	else if (OwnChar::isAHP && now - me->lastUseHP > digestion && drinksPotion(*me, wellAt_))
		me->lastUseHP = now;
	if (OwnChar::isAFood || mealLevel())
		eat(*me, mealLevel().value_or(OwnChar::aFoodValue));
	if (OwnChar::isAMP && isLowOnChakra(*me) && amountInBag(*me, Item::TYPE_MP) > 0)
		GameScr::drinkMP();
}

bool Auto::drinksByItself() { return OwnChar::isAHP && amountInBag(*Char::getMyChar(), Item::TYPE_HP) > 0; }

std::string Auto::mayNotDrink() const
{
	const Char& me = *Char::getMyChar();
	const bool health = hasRunLow_ && amountInBag(me, Item::TYPE_HP) > 0;
	const bool chakra =
		!isDailyRoute() && !OwnChar::isAMP && isLowOnChakra(me) && amountInBag(me, Item::TYPE_MP) > 0;
	if (!health && !chakra)
		return "";
	return text("chưa bật tự uống ",
				health && chakra ? "HP, MP"
				: health         ? "HP"
								 : "MP",
				": Tiện ích > Tính năng > ", mResources::ACTIONS[7]);
}

/** The first thing that it may take and has not given up, or none. */
template <class Test>
Ref<ItemMap> Auto::lying(Test isWanted)
{
	constexpr int flying = 2; // to whoever has picked it up
	const std::int64_t now = Clock::steady();
	for (const auto& item : GameScr::vItemMap)
		if (item->template_ && isWanted(*item->template_) && (!item->isWait || item->isNoMyItem()) &&
			item->status != flying && !TileMap::isExit(item->x, item->y) &&
			pickupBudget_.takeTry(TileMap::mapID, TileMap::zoneID, item->itemMapID, now))
			return item;
	return nullptr;
}

/** Asks for it, from where it stands when the thing lies too far away. */
void Auto::pick(Script& script, const Ref<ItemMap>& item, int farthest)
{
	constexpr int patience = 1'000;
	if (!item)
		return;
	const Ref<Char> me = Char::getMyChar();
	if (std::abs(item->x - me->cx) <= farthest) {
		Travel::walkUpTo(item->xEnd, item->yEnd); // it may still fall
		me->itemFocus = item;
	}
	Service::gI().pickItem(item->itemMapID);
	script.wait(ItemMap::picked, patience);
}

void Auto::pickQuestItem(Script& script, int kind)
{
	const auto isWanted = [=](const ItemTemplate& each) {
		return Loot::isQuestThing(each) && (kind < 0 || each.id == kind);
	};
	pick(script, lying(isWanted), anywhere);
}

void Auto::pickStone(Script& script) { pick(script, lying(Loot::isStone), anywhere); }

void Auto::pickPotion(Script& script) { pick(script, lying(Loot::isPotion), besides); }

void Auto::pickMaterial(Script& script) { pick(script, lying(Loot::isMaterial), besides); }

} // namespace vestarn
