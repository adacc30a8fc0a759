/*
 * Keeps the character with the first member of its party and brings that one back to life or
 * strengthens it with whichever skill is ready. A run ends at the first thing that needs doing:
 * its own return to life, a missing party, the way to its place, a strike, a chat, a revival, and
 * last the strengthening. The place begins as the map and zone where the task was made; two files
 * can replace either number, and they are read once and kept until forgetPlace. Casting jumps to
 * the leader and back, so the character keeps its spot between casts.
 */
#include "autoplay/tasks/Buff.h"

#include <cstdlib>
#include <fstream>
#include <optional>

#include "autoplay/ManualAuto.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "chars/CharSkills.h"
#include "chars/OwnChar.h"
#include "chars/Skill.h"
#include "core/Clock.h"
#include "core/Numbers.h"
#include "data/SkillRecords.h"
#include "gamescreen/World.h"
#include "host/OwnFiles.h"
#include "host/Settings.h"
#include "net/Service.h"
#include "panels/PanelLists.h"
#include "world/Mob.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

constexpr std::int64_t aMinute = 60'000;

/** Two files with a number each, where another program may name the place to stay at. */
struct Place {
	std::optional<int> map, zone;
};
// Shared by all tasks of this kind, so a new one does not read the files again.
std::optional<Place> named; // none: to be read

std::string fileOf(const std::string& folder, const char* name) { return folder + "/" + name; }

Place readPlace(const std::string& folder)
{
	// Just the first line of a file counts; a file that can't be opened leaves that line empty.
	const auto numberFrom = [&](const char* name) {
		std::ifstream file(fileOf(folder, name));
		std::string line;
		std::getline(file, line);
		return numberIn(line);
	};
	return {numberFrom("buffmap"), numberFrom("buffzone")};
}

using Clock::takeTurn;

// Takes the first match in the order of the character's own skill list, so that order decides
// between several ready ones. Null when no learned skill of the type is ready and suits.
template <class Test>
Ref<Skill> readySkill(int type, Test suits)
{
	constexpr int margin = 100;
	for (const auto& skill : Char::getMyChar()->vSkill)
		if (skill->isLearned() && !skill->isCooldown(margin) && skill->template_->type == type &&
			suits(*skill->template_))
			return skill;
	return nullptr;
}

Ref<Skill> readySkill(int type)
{
	return readySkill(type, [](const SkillTemplate&) { return true; });
}

/** At the leader's side, and back again. */
template <class Cast>
void castBeside(Script& script, const Char& leader, const Ref<Skill>& skill, Cast cast)
{
	constexpr int near = 55, pause = 1'000;
	const Ref<Char> me = Char::getMyChar();
	// Kept before the jump, as moving changes cx and cy; the visit tells later whether this is
	// still the same stay on the map.
	const int x = me->cx, y = me->cy, visit = TileMap::visits;
	// One direction is enough: a leader 60 to the side at the same height is too far, one 55 away
	// in both is not.
	if (std::abs(leader.cx - x) > near || std::abs(leader.cy - y) > near)
		Travel::moveAtOnce(leader.cx, leader.cy);
	Service::gI().selectSkill(skill->template_->id);
	cast();
	skill->show({}, {}, Skill::ATT_STAND);
	script.sleep(pause);
	// If the map has changed during the pause, the old coordinates mean nothing here and the
	// character stays where it is.
	if (visit == TileMap::visits)
		Travel::moveAtOnce(x, y);
}

/** The first, unless a later one is farther in both ways. */
Ref<Mob> remoteMob()
{
	const Char& me = *Char::getMyChar();
	Ref<Mob> found;
	for (const auto& mob : GameScr::vMob) {
		if (mob->status < Mob::MA_STANDWAIT || mob->hp < 1)
			continue;
		// Both distances must grow. After a mob 100 across and 50 up or down, one at 300 and 50
		// changes nothing, while one at 120 and 60 takes its place.
		if (!found || (std::abs(mob->xFirst - me.cx) > std::abs(found->xFirst - me.cx) &&
					   std::abs(mob->yFirst - me.cy) > std::abs(found->yFirst - me.cy)))
			found = mob;
	}
	return found;
}

} // namespace

Buff::Buff(bool isHsx, bool isBuff) : revives_(isHsx), strengthens_(isBuff)
{
	mapID = TileMap::mapID;
	zoneID = TileMap::zoneID;
}

std::string Buff::toString() const
{
	const char* const what = revives_ && strengthens_ ? "Buff hsx team" : revives_ ? "Chỉ hsx" : "Chỉ buff";
	return text(what, ": map: ", mapID, " | khu: ", zoneID);
}

void Buff::forgetPlace()
{
	// The next takePlace reads the files again and finds -2 in both; being negative, that leaves
	// the map and zone as they are.
	named.reset();
	for (const char* const name : {"buffmap", "buffzone"})
		host::writeOwnFile(fileOf(host::dataFolder(), name), "-2");
}

void Buff::run(Script& script)
{
	constexpr int pause = 300;
	const Ref<Char> me = Char::getMyChar();
	if (isDead(*me))
		return returnToLife(script, false);
	if (GameScr::vParty.isEmpty())
		return waitFor("nhóm");
	const Ref<Party> first = GameScr::vParty.firstElement();
	if (!isInPlace())
		return goTo(script, mapID, zoneID);
	if (strikeNow())
		return;
	// At the head of the party it would have itself to follow, so it leaves.
	if (first->charId == me->charID) {
		Service::gI().outParty();
		return script.sleep(pause);
	}
	// Comes after the check of the place, so a newly named map or zone is travelled to from the
	// next run on.
	takePlace(script);
	// Null while the leader's character isn't known here. The chat below still goes out then,
	// which is why this does not return at once.
	const Ref<Char> leader = first->character.get();
	if (!leader)
		waitFor("trưởng nhóm");
	if (chat() || !leader || revive(script, leader))
		return;
	strengthen(script, leader);
}

/** Once a minute, so that the server sees it awake. */
bool Buff::strikeNow()
{
	if (!takeTurn(struckAt_, aMinute))
		return false;
	const Ref<Mob> target = remoteMob();
	const Ref<Skill> skill = readySkill(Skill::SKILL_CLICK_USE_ATTACK);
	if (!skill)
		return false;
	// Without a mob the attack is still sent, with an empty list of targets.
	const MyVector<Ref<Mob>> targets = target ? MyVector<Ref<Mob>>{target} : MyVector<Ref<Mob>>{};
	Service::gI().selectSkill(skill->template_->id);
	Service::gI().sendPlayerAttack(targets, {}, 1);
	skill->show(targets, {}, Skill::ATT_STAND);
	return true;
}

void Buff::takePlace(Script& script)
{
	constexpr int stay = -2;
	if (!named)
		named = script.away(readPlace, host::dataFolder());
	// Map and zone are taken separately: a file without a number, or with a negative one, leaves
	// that half of the place alone.
	if (const int map = named->map.value_or(stay); map >= 0)
		mapID = map;
	if (const int zone = named->zone.value_or(stay); zone >= 0)
		zoneID = zone;
}

bool Buff::chat()
{
	if (!takeTurn(chattedAt_, aMinute))
		return false;
	Service::gI().chat("log chat");
	return true;
}

/** False after a drink instead. */
bool Buff::drinkUnlessPayable(Script& script, const Skill& skill)
{
	constexpr int pause = 500;
	if (Char::getMyChar()->cMP >= skill.manaUse)
		return true;
	waitFor("MP");
	GameScr::drinkMP();
	script.sleep(pause);
	return false;
}

bool Buff::revive(Script& script, const Ref<Char>& leader)
{
	if (!revives_ || !isHealer(*Char::getMyChar()) || !isDead(*leader))
		return false;
	const Ref<Skill> skill = readySkill(Skill::SKILL_CLICK_LIVE);
	if (!skill)
		return false;
	// The answer is true after a drink as well, so the run ends and the cast follows in a later
	// one.
	if (drinkUnlessPayable(script, *skill))
		castBeside(script, *leader, skill, [&] { Service::gI().buffLive(leader->charID); });
	return true;
}

void Buff::strengthen(Script& script, const Ref<Char>& leader)
{
	constexpr std::int64_t pause = 2'000;
	constexpr int healing = 47;
	if (!strengthens_ || !isHealer(*Char::getMyChar()) || Clock::steady() - strengthenedAt_ < pause)
		return;
	// With aHpValue at 80 and a maximum of 5000, the leader is well from 4000 HP on.
	const bool isWell = OwnChar::isAHP && leader->cHP >= leader->cMaxHP * OwnChar::aHpValue / 100;
	const Ref<Skill> skill = readySkill(Skill::SKILL_CLICK_USE_BUFF, [&](const SkillTemplate& kind) {
		// Read as an unsigned byte, so an id held as -100 counts as 156. Ids 67 to 72 are passed
		// over, and the healing skill too while the leader is well.
		const int id = static_cast<std::uint8_t>(kind.id);
		return (id < 67 || id > 72) && !(id == healing && isWell);
	});
	if (!skill || !drinkUnlessPayable(script, *skill))
		return;
	castBeside(script, *leader, skill, [] { Service::gI().sendUseSkillMyBuff(); });
	// Set after a cast and not after a drink, so a lack of mana does not cost another two seconds.
	strengthenedAt_ = Clock::steady();
}

} // namespace vestarn
