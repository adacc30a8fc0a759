/*
 * Carries out the current phase of a day plan whose state (phase, group, target map, zone, mob and
 * point) lives in PrivateDailyAuto; here it is read, and the plan is paused when HP or MP run low.
 * A run first makes sure that the plan is on and the character fit, then travels if the phase or a
 * long stray asks for it, and acts once it stands on the target map. Each action is a single step,
 * such as one jump or one queued attack, and the next run looks at the situation afresh.
 */
#include "autoplay/tasks/DailyRoute.h"

#include <cstdlib>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Code.h"
#include "autoplay/Hands.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/Patience.h"
#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/travel/MapRoute.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "chars/Skill.h"
#include "core/Clock.h"
#include "core/Numbers.h"
#include "data/SkillRecords.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "world/MapObjects.h"
#include "world/TileMap.h"

namespace vestarn {

using namespace PrivateDailyAuto;

namespace {

// Targets from 0 to 159 are travelled to; with another number the run ends without moving.
constexpr int mapCount = 160;

/** Too weak to go on: the player decides. */
bool isExhausted(const Char& me) { return me.cHP < 1 || me.cHP < me.cMaxHP / 4 || me.cMP < 1; }

// The phase alone does not make a duel: with another group the run goes on to the switch, which
// has no case for these two phases and does nothing.
bool isAgainstSomebody()
{
	return (phase == againstHunter && isOneOf(group, {8, 11})) ||
		   (phase == againstPlayer && isOneOf(group, {15, 16, 17}));
}

bool isWithin(const Char& me, int x, int y, int dx, int dy)
{
	return std::abs(x - me.cx) <= dx && std::abs(y - me.cy) <= dy;
}

} // namespace

std::string DailyRoute::toString() const { return "Auto riêng · " + status; }

void DailyRoute::run(Script& script)
{
	if (!isRunning())
		return Code::dropTask();
	// Comes before travel and fights. With a maximum of 4000 HP, 999 pauses the plan and 1000 does
	// not.
	if (isExhausted(*Char::getMyChar())) {
		PrivateDailyAuto::stop(pausePlan);
		return Code::sayEnd("Kế hoạch ngày tạm dừng: HP hoặc MP quá thấp");
	}
	if (phase == onTheWay || checkForStraying()) {
		if (targetMap >= 0 && targetMap < mapCount)
			goTo(script, targetMap, targetZone);
		return;
	}
	// Away from the target map but not yet for eight seconds: it stands by.
	if (TileMap::mapID != targetMap)
		return;
	if (isAgainstSomebody())
		return duel();
	switch (phase) {
	case toPoint: Travel::moveAtOnce(npcX, npcY); return;
	case throughDoor: return leaveByDoor();
	case fighting: return fight(script);
	}
}

/** True when it has been elsewhere for so long that the server does not know of it. */
bool DailyRoute::checkForStraying()
{
	constexpr std::int64_t patience = 8'000;
	const std::int64_t now = Clock::steady();
	// Zero means that the time has not begun to run, so a fresh task gets its full patience. Last
	// there at 100000, it has strayed from 108001 on.
	if (TileMap::mapID == targetMap || lastThere_ == 0)
		lastThere_ = now;
	return now - lastThere_ > patience;
}

void DailyRoute::duel()
{
	constexpr int margin = 100;
	const Ref<Char> me = Char::getMyChar(), target = GameScr::findCharInMap(mobInstance);
	if (!target || !allowsZizudoTarget(*target) || target->cHP <= 0)
		return;
	const Ref<Skill> skill = AdvancedAuto::selectCombatSkill(me);
	if (!skill || skill->template_->type != Skill::SKILL_CLICK_USE_ATTACK || me->cMP < skill->manaUse)
		return;
	if (!isWithin(*me, target->cx, target->cy, skill->dx, skill->dy)) {
		// A target standing in an exit is not followed, as the character would leave the map
		// there.
		if (!TileMap::isExit(target->cx, target->cy))
			Travel::moveAtOnce(target->cx, target->cy);
	} else if (!GameScr::hasQueuedAttack() && !skill->isCooldown(margin)) {
		// Queued when no other attack waits, so repeated runs pile nothing up. After a jump the
		// attack is left to a later run.
		GameScr::queueAttack(skill, {}, {target});
	}
}

// A refusal leaves lastPick_ alone, so asking often does not put the next turn off.
bool DailyRoute::takePickTurn(std::int64_t pause)
{
	const std::int64_t now = Clock::steady();
	if (now - lastPick_ < pause)
		return false;
	lastPick_ = now;
	return true;
}

void DailyRoute::leaveByDoor()
{
	constexpr int near = 8;
	if (Hands::mustStay())
		return; // whoever stands in a door leaves by itself
	// First onto the door, and in a later run the request. The number of the visit is the state
	// for Patience, so a new stay on the map counts as something new.
	if (!isWithin(*Char::getMyChar(), npcX, npcY, near, near))
		Travel::moveAtOnce(npcX, npcY);
	else if (!OwnChar::ischangingMap && Patience::allows("cửa", text(TileMap::visits)))
		Service::gI().requestChangeMap();
}

/** One that lies near and is not given up. */
Ref<ItemMap> DailyRoute::wantedThing()
{
	constexpr int dx = 100, dy = 80;
	const Char& me = *Char::getMyChar();
	// takeTry counts an attempt, so it has to stay the last condition: things out of reach must
	// not use up their tries.
	for (const auto& item : GameScr::vItemMap)
		if (item->template_ && isWithin(me, item->x, item->y, dx, dy) &&
			pickupBudget_.takeTry(TileMap::mapID, TileMap::zoneID, item->itemMapID, Clock::steady()))
			return item;
	return nullptr;
}

void DailyRoute::fight(Script& script)
{
	constexpr std::int64_t pause = 1'000;
	if (targetMob < 0)
		return;
	// The group is asked first, so other groups take no turn. When nothing is wanted, the fight
	// goes on in the same run.
	if (isOneOf(group, {2, 4}) && takePickTurn(pause))
		if (const Ref<ItemMap> item = wantedThing()) {
			Travel::moveAtOnce(item->xEnd, item->yEnd);
			return Service::gI().pickItem(item->itemMapID);
		}
	attack(script, {.templateId = targetMob, .mobId = mobInstance, .elites = true, .leaders = true});
}

} // namespace vestarn
