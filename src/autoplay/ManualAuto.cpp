/*
 * An attack chosen by a task waits in a single slot until sendQueuedAttack takes it out, checks
 * that it still applies and sends it. strikeByItself and appearAtNextMob bypass the slot and talk
 * to the server at once. What is repeated by itself, such as jumping, picking up and drinking,
 * remembers when it last acted, so it can be called in every step without flooding the server.
 */
#include "autoplay/ManualAuto.h"

#include <algorithm>
#include <cstdlib>
#include <optional>
#include <utility>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Hands.h"
#include "autoplay/Loot.h"
#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/tasks/PrivatePickupBudget.h"
#include "chars/Char.h"
#include "chars/CharFocus.h"
#include "chars/CharSent.h"
#include "chars/CharServersAttack.h"
#include "chars/Skill.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "core/Time.h"
#include "data/Item.h"
#include "data/SkillRecords.h"
#include "gamescreen/Combat.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "itempanels/UnderWay.h"
#include "net/Service.h"
#include "world/MapObjects.h"
#include "world/Mob.h"
#include "world/TileMap.h"

namespace vestarn {

namespace GameScr {

namespace {

struct Attack {
	Ref<Skill> skill;
	MyVector<Ref<Mob>> mobs;
	MyVector<Ref<Char>> players;
	bool isOfDailyRoute = false;
	int visit = 0; // of the map on which they are
};

During<std::optional<Attack>> pendingAttack{thisMap};

void send(const Attack& attack)
{
	constexpr int monsterFocus = 1;
	const SkillTemplate& kind = *attack.skill->template_;
	Service& service = Service::gI();
	// The attack message carries no skill, so the skill has to be selected first.
	service.selectSkill(kind.id);
	if (kind.type == Skill::SKILL_CLICK_USE_ATTACK)
		service.sendPlayerAttack(attack.mobs, AdvancedAuto::allowedTargets(attack.players), monsterFocus);
	else if (kind.type == Skill::SKILL_CLICK_USE_BUFF)
		service.sendUseSkillMyBuff();
	attack.skill->show(attack.mobs, attack.players, Skill::ATT_STAND);
}

} // namespace

void queueAttack(const Ref<Skill>& skill, const MyVector<Ref<Mob>>& mobs, const MyVector<Ref<Char>>& players)
{
	// The first attack stays and a later one is dropped without a word. The map visit and whether
	// the daily route was at work are noted now, because both may have changed by the time it is
	// sent.
	if (skill && !pendingAttack)
		pendingAttack = {skill, mobs, players, PrivateDailyAuto::ownsWorker(), TileMap::visits};
}

bool hasQueuedAttack() { return pendingAttack.has_value(); }
void dropQueuedAttack() { pendingAttack.reset(); }

void sendQueuedAttack()
{
	const Ref<Char> me = Char::getMyChar();
	if (me->skillPaint || !pendingAttack)
		return;
	// Copied and taken out before any check, so an attack that is refused or fails is not tried
	// again and the slot is free for the next.
	const Attack attack = *pendingAttack;
	pendingAttack.reset();
	// The monsters and players in it belong to the visit on which it was chosen.
	if (attack.visit != TileMap::visits)
		return;
	me->myskill = attack.skill;
	// The daily route may have been stopped since it chose this attack; then it must not strike
	// any more.
	if (attack.isOfDailyRoute && !(PrivateDailyAuto::isRunning() && PrivateDailyAuto::ownsWorker()))
		return;
	// If sending fails halfway, the skill is ended so that the character does not remain in it.
	if (!guard("Auto skill dispatch failed", [&] { send(attack); }))
		me->endSkill();
}

namespace {

/** Its own position stands for a whole map; else the point that the server has named. */
bool isInRange(const Char& me, const Mob& mob)
{
	const CharServersAttack& serversAttack = *me.serversAttack;
	const int x = serversAttack.isAllmap ? me.cx : serversAttack.pointCenterX,
			  y = serversAttack.isAllmap ? me.cy : serversAttack.pointCenterY;
	return std::abs(mob.xFirst - x) < serversAttack.rangeSearch &&
		   std::abs(mob.yFirst - y) < serversAttack.rangeSearch;
}

void appearAt(Char& me, const Ref<Mob>& mob)
{
	me.cx = me.sent->x = mob->xFirst;
	me.cy = me.sent->y = mob->yFirst;
	me.statusMe = Char::A_FALL;
	me.mobFocus = mob;
	Service::gI().sendAttackMobFast(mob->mobId);
}

/** The player who is to be fought, or none. */
Ref<Char> enemy(const Char& me, bool isHunting)
{
	const auto isWanted = [&](const Ref<Char>& c) {
		return c && AdvancedAuto::allowPk(c) && AdvancedAuto::isPrey(*c) && me.isMeCanAttackOtherPlayer(*c);
	};
	const Ref<Char> focused = me.charFocus.get();
	// A wanted player in focus comes before any nearer one. Without hunting nobody else is looked
	// for.
	if (isWanted(focused) || !isHunting)
		return isWanted(focused) ? focused : nullptr;
	const auto way = [&](const Ref<Char>& c) { return std::abs(c->cx - me.cx) + std::abs(c->cy - me.cy); };
	Ref<Char> nearest;
	for (const auto& c : vCharInMap)
		if (c->cHP > 0 && isWanted(c) && (!nearest || way(c) < way(nearest)))
			nearest = c;
	return nearest;
}

bool isAnyPickable(const ItemMap& item)
{
	const Char& me = *Char::getMyChar();
	const int farthest = AdvancedAuto::pickDistance;
	// The area is a square around the character: with a distance of 100, something 100 across and
	// 100 below is still near. A distance of 0 means no limit.
	const bool isNear = std::abs(item.x - me.cx) <= farthest && std::abs(item.y - me.cy) <= farthest;
	return (farthest == 0 || isNear) && Loot::isWantedFromAfar(item);
}

} // namespace

void appearAtNextMob()
{
	constexpr std::int64_t pause = 2'000;
	constexpr int wholeMap = 700;
	static Weak<Mob> last;
	static std::int64_t lastAutoMove = 0;

	const Ref<Char> me = Char::getMyChar();
	if (me->serversAttack->isAllmap)
		me->serversAttack->rangeSearch = wholeMap;
	const std::int64_t now = Clock::steady();
	// A task, an errand or any focus keeps the character where it is, and two jumps are at least 2
	// seconds apart.
	if (Hands::owner() != Hands::player || me->fightsOn != FightsOn::yes || me->mobFocus || me->npcFocus ||
		me->itemFocus || me->statusMe == Char::A_DEAD || me->cMP < 1 || now - lastAutoMove < pause)
		return;
	// The first fitting monster in the list is taken, not the nearest. The one visited last is
	// passed over, so with a single monster in range there is no second jump to it.
	for (const auto& mob : vMob)
		if (last != mob && isInRange(*me, *mob) && isAlive(*mob) && mob->levelBoss != Mob::beast) {
			last = mob;
			lastAutoMove = now;
			return appearAt(*me, mob);
		}
}

void strikeByItself(bool onlyPlayers)
{
	constexpr int monsterFocus = 1, playerFocus = 2, margin = 100;
	const Ref<Char> me = Char::myChar;
	if (!me || me->skillPaint)
		return;
	const Ref<Skill> skill = AdvancedAuto::selectCombatSkill(me);
	if (!skill) {
		// A skill may be missing for other reasons than chakra, and then a potion would be wasted.
		if (isChakraSpent())
			drinkMP();
		return;
	}
	me->myskill = skill;
	if (skill->isCooldown(margin))
		return;
	// Half as much again as the skill's own reach: with dx 40, a target 59 away counts and one 60
	// away does not. Height is not looked at.
	const auto isInReach = [&](int x) { return std::abs(x - me->cx) < skill->dx * 3 / 2; };
	const Ref<Mob> mob = me->mobFocus.get();
	// The monster in focus comes first. If it is out of reach, a player may be struck instead: the
	// one in focus, or with onlyPlayers also the nearest one wanted.
	if (!onlyPlayers && mob && mob->hp > 0 && isInReach(mob->x)) {
		Service::gI().selectSkill(skill->template_->id);
		Service::gI().sendPlayerAttack({mob}, {}, monsterFocus);
		skill->show({mob}, {}, Skill::ATT_STAND);
	} else if (const Ref<Char> player = enemy(*me, onlyPlayers); player && isInReach(player->cx)) {
		me->charFocus = player;
		me->clearFocus(Target::character);
		Service::gI().selectSkill(skill->template_->id);
		Service::gI().sendPlayerAttack({}, AdvancedAuto::allowedTargets({player}), playerFocus);
		skill->show({}, {player}, Skill::ATT_STAND);
	}
}

void pickFromAfar()
{
	constexpr std::int64_t pause = 1'000;
	static std::int64_t last = 0;
	const std::int64_t now = Clock::steady();
	// The pause lies between rounds, not between things: one round may ask for several. A round
	// that asks for nothing leaves the time as it was, so the next step looks again.
	if (now - last <= pause)
		return;
	static PrivatePickupBudget budget; // what is refused is left for others
	// The budget is asked last, so that things nobody wants use up no tries.
	for (const auto& item : vItemMap)
		if (isAnyPickable(*item) && budget.takeTry(TileMap::mapID, TileMap::zoneID, item->itemMapID, now)) {
			Service::gI().pickItem(item->itemMapID);
			last = now;
		}
}

void drinkMP()
{
	constexpr std::int64_t pause = 2'500;
	static std::int64_t last = 0;
	const std::int64_t now = Clock::steady();
	if (now - last <= pause || UnderWay::isUseAwaited(Item::TYPE_MP))
		return;
	last = now;
	Combat::doUseMP();
}

bool isChakraSpent()
{
	const Char& me = *Char::getMyChar();
	const auto isAttack = [](const Ref<Skill>& skill) {
		return skill->template_->type == Skill::SKILL_CLICK_USE_ATTACK && skill->isLearned();
	};
	const auto isPayable = [&](const Ref<Skill>& skill) {
		return isAttack(skill) && skill->manaUse <= me.cMP;
	};
	// Having no learned attack does not count as spent, since no potion would help. With 30 MP and
	// attacks that cost 40 and 50 it is true; one that costs 30 makes it false.
	return std::ranges::any_of(me.vSkill, isAttack) && std::ranges::none_of(me.vSkill, isPayable);
}

} // namespace GameScr
} // namespace vestarn
