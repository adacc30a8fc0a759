/*
 * Acts on the player's finer settings and answers what callers ask about them. In each step
 * update() first guards the health, then follows, then invites. The order matters: when the guard
 * ends the task through endTask(), rests() holds back the invitation in that same step, and goes
 * on doing so until the next press or another task. Other functions choose whom to follow or
 * strike, which skill comes next and which chat lines to hide. Lists of numbers are kept as text
 * and parsed when they are needed.
 */
#include "autoplay/AdvancedAuto.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <string_view>
#include <utility>

#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/Hands.h"
#include "autoplay/Lists.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/Patience.h"
#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/managers/Managers.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "chars/Skill.h"
#include "core/Clock.h"
#include "core/Time.h"
#include "data/SkillRecords.h"
#include "data/mResources.h"
#include "front/LoginScr.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "panels/PanelLists.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Steps.h"
#include "world/Background.h"
#include "world/TileMap.h"

namespace vestarn::AdvancedAuto {

namespace {

// Fields of other rooms that are kept with the rest.
const StoredField nightMode(kept, "night_mode", GameScr::isNight);
const StoredField keepLevel(kept, "keep_level", GameScr::keepsLevel);
const StoredField revivesForGold(kept, "revive_luong", GameScr::revivesForGold);
const StoredField pauseOnTheWay(kept, "next_map_ms", Code::restAfterMap, 500, 50, 5000);

// The index is `classId`, so the order is fixed; 0 stands for no school.
constexpr std::array classCodes{"", "kiem", "tieu", "kunai", "cung", "dao", "quat"}; // by school

int skillCursor = 0; // of the next chosen skill: they take turns

/** As typed, each once. */
std::vector<int> numbersOnce(const std::string& list)
{
	// The first place of a number counts, as the order is that of the turns: "3,5,3" gives 3 and
	// 5.
	std::vector<int> numbers;
	for (const int number : parseNumbers(list))
		if (std::ranges::count(numbers, number) == 0)
			numbers.push_back(number);
	return numbers;
}

// --- what it does in each step ---

struct Guard {
	bool isTriggered = false; // until the health has recovered: a task may be started again below the limit
	int stepsLow = 0;
	std::int64_t health = 0; // when those steps began
	bool mayHeal = false;    // since it is low there has been a potion: also the last one takes a while
};
During<Guard> hpGuarded{thisCharacter};
std::int64_t lastFollowAt = 0;

using Clock::takeTurn;

void guardHealth(const Char& me)
{
	constexpr int recovery = 5; // percent above the limit
	constexpr int patience = 3'000 / stepLength;
	if (me.cMaxHP < 1)
		return;
	// In 64 bits, since the product with a percentage can pass the int range from about 21 million
	// health.
	const std::int64_t health = me.cHP, limit = std::int64_t{me.cMaxHP} * hpStopPercent / 100;
	const bool drinks = Auto::drinksByItself();
	// With a limit of 200 out of 1000, exactly 200 counts as low only without drinking.
	const bool isBelow = drinks ? health < limit : health <= limit; // at its own limit nobody drinks yet
	if (!hpGuard || !Code::task || health < 1 || !isBelow) {
		hpGuarded.stepsLow = 0;
		hpGuarded.mayHeal = false;
		// With the limit at 20% it is armed again from 26% on: 250 of 1000 gives 25, which isn't
		// above 20 + 5.
		if (health * 100 / me.cMaxHP > hpStopPercent + recovery)
			hpGuarded.isTriggered = false;
		return;
	}
	// After a full wait the health has to stand higher than at its start; then a new wait begins.
	// Otherwise `stepsLow` passes `patience` and the task ends.
	if (hpGuarded.stepsLow == patience && health > hpGuarded.health)
		hpGuarded.stepsLow = 0; // it may take several potions
	if (hpGuarded.stepsLow++ == 0)
		hpGuarded.health = health;
	hpGuarded.mayHeal |= drinks;
	const bool isWaiting = hpGuarded.mayHeal && hpGuarded.stepsLow <= patience;
	// Without potions this is reached in the first low step. The exchange comes second so that
	// waiting doesn't use up the single trigger.
	if (!isWaiting && !std::exchange(hpGuarded.isTriggered, true))
		endTask(text("Đã dừng auto: HP còn dưới ", hpStopPercent, "%"));
}

void followSomebody(const Char& me)
{
	constexpr int pause = 550, farAcross = 70, farUp = 45;
	if (!followLeader || Hands::owner() != Hands::player || !Managers::mayMove() || Auto::isDead(me) ||
		!takeTurn(lastFollowAt, pause))
		return;
	const Ref<Char> leader = findFollowTarget();
	// Inside this box it stays put: 70 across and 45 up are still near, 71 across isn't. A dead
	// leader isn't approached.
	if (leader && leader->cHP >= 1 &&
		(std::abs(leader->cx - me.cx) > farAcross || std::abs(leader->cy - me.cy) > farUp))
		Travel::moveAtOnce(leader->cx, leader->cy);
}

/** The first in the party who is somebody else, or none: whoever was left alone there is alone. */
Ref<Party> companion()
{
	const auto other = std::ranges::find_if(GameScr::vParty, [](const Ref<Party>& member) {
		return member->charId != Char::getMyChar()->charID;
	});
	return other == GameScr::vParty.end() ? nullptr : *other;
}

/** Others may have stayed while a lost line has taken that one away. Only a leader brings somebody in. */
bool isMissed(const std::string& name)
{
	const auto& party = GameScr::vParty;
	const bool mayInvite = !companion() || GameScr::leadsParty();
	return !name.empty() && mayInvite && std::ranges::none_of(party, [&](const Ref<Party>& member) {
		return containsName(name, member->name);
	});
}

void invite()
{
	if (autoGroup && !rests() && isMissed(groupName) && Patience::allows(groupName.get() + " vào nhóm"))
		Service::gI().addParty(groupName);
}

struct End {
	std::int64_t at = 0;
};
During<End> lastEnd{thisCharacter}; // of a task, by itself

} // namespace

void update()
{
	const Ref<Char> me = Char::myChar;
	if (!me)
		return;
	guardHealth(*me);
	followSomebody(*me);
	invite();
}

void stopBelow(int percent)
{
	// 0 turns the guard off and leaves the last percentage for later.
	hpGuard = percent > 0;
	if (percent > 0)
		hpStopPercent = percent;
}

const char* onOff(bool isOn) { return isOn ? "Bật" : "Tắt"; }

void Optimization::read(const std::string& stored)
{
	Setting::read(stored);
	apply();
}

void Optimization::apply() const { GameCanvas::lowGraphic = get() > 0 || LoginScr::wantsLowGraphics(); }

void cycleOptimization()
{
	optimizationLevel = (optimizationLevel + 1) % 3;
	optimizationLevel.apply();
	Background::loadBG(TileMap::bgID);
}

const char* optimizationName()
{
	constexpr const char* names[] = {"Đẹp", "Cân bằng", "Tiết kiệm CPU"};
	const bool isLowAnyway = optimizationLevel == 0 && LoginScr::wantsLowGraphics(); // on this device
	return isLowAnyway ? mResources::LOW_GRAPHIC.c_str() : names[optimizationLevel];
}

Ref<Char> findChar(const std::string& name)
{
	const std::string wanted = lowerCase(name);
	// An empty name finds nobody, even a character whose own name is empty.
	for (const Ref<Char>& other : GameScr::vCharInMap)
		if (!wanted.empty() && other && lowerCase(other->cName) == wanted)
			return other;
	return nullptr;
}

Ref<Char> findFollowTarget()
{
	// When the named one isn't on this map, a party member who is takes that place.
	if (const Ref<Char> named = findChar(followName))
		return named;
	for (const Ref<Party>& member : GameScr::vParty)
		if (const Ref<Char> there = GameScr::findCharInMap(member->charId);
			there && member->charId != Char::getMyChar()->charID)
			return there;
	return nullptr;
}

void follow(const std::string& name)
{
	Code::freeCharacter();
	followName = name;
	followLeader = true;
}

void followOrStay()
{
	// Off keeps `followName`, but on again clears it, so the party is followed then.
	if (followLeader)
		followLeader = false;
	else
		follow("");
}

std::string whomItAwaits()
{
	if (!followLeader)
		return "";
	if (Auto::isDead(*Char::getMyChar()))
		return "hồi sinh";
	// A name or a companion is mentioned further down only when nobody to follow is on this map.
	if (const Ref<Char> leader = findFollowTarget())
		return leader->cHP >= 1 ? "" : leader->cName + " hồi sinh";
	if (!followName.get().empty())
		return followName.get() + " tới đây";
	const Ref<Party> other = companion();
	return other ? other->name + " tới đây" : "bạn vào nhóm";
}

void endTask(const std::string& why)
{
	Managers::endWork();
	Code::dropTask();
	Code::sayEnd(why);
	// rests() compares this with the last press, so a press from before the end doesn't wake
	// anything.
	lastEnd.at = Clock::steady();
}

bool rests() { return !Code::task && GameCanvas::lastTimePress < lastEnd.at; }

bool allowPk(const Ref<Char>& player)
{
	// The block list wins over the target list; an empty target list lets in whoever isn't
	// blocked.
	return player && !containsName(blockedPkNames.get(), player->cName) &&
		   (targetPkNames.get().empty() || containsName(targetPkNames.get(), player->cName));
}

bool isPrey(const Char& player)
{
	return !AutoFeatureManager::autoPkNegative || player.cPk > 0 ||
		   player.charID == Char::getMyChar()->killCharId;
}

MyVector<Ref<Char>> allowedTargets(const MyVector<Ref<Char>>& players)
{
	// While the daily worker is in charge the name lists aren't asked.
	const auto mayStrike = [](const Ref<Char>& player) {
		if (PrivateDailyAuto::ownsWorker())
			return player && PrivateDailyAuto::allowsZizudoTarget(*player);
		return allowPk(player);
	};
	MyVector<Ref<Char>> allowed;
	for (const auto& player : players)
		if (mayStrike(player))
			allowed.addElement(player);
	return allowed;
}

bool shouldBlockChat(const std::string&, const std::string& message)
{
	constexpr std::string_view words[] = {"http://", "https://", "www.",    "zalo",     "facebook", "discord",
										  "mua bán", "nap the",  "nạp thẻ", "shop acc", "bán acc"};
	// Found anywhere in the text, not just at its end, once blanks and hyphens are out: "shop .
	// com" becomes "shop.com". The words above need the line as it is, since some contain blanks.
	constexpr std::string_view endings[] = {".com", ".net", ".vn"};
	if (!blockAdvertisements)
		return false;
	const std::string line = lowerCase(message);
	std::string compact = line;
	std::erase_if(compact, [](char letter) { return letter == ' ' || letter == '-'; });
	const auto isIn = [](const std::string& where) {
		return [&where](std::string_view part) { return where.find(part) != std::string::npos; };
	};
	return std::ranges::any_of(words, isIn(line)) || std::ranges::any_of(endings, isIn(compact));
}

const char* pickModeName()
{
	constexpr const char* names[] = {"Tất cả", "Chỉ trang bị", "NV & nguyên liệu", "Theo danh sách ID"};
	return names[pickMode];
}

// From `listed`, 3, it goes to 4 % 4 = 0; a mode added behind `listed` would be left out.
void nextPickMode() { pickMode = (pickMode + 1) % (listed + 1); }

void addCustomItemId(int id)
{
	const std::string& list = customItemIds;
	// Negative and known numbers change nothing; 7 added to "12,40" gives "12,40,7".
	if (id >= 0 && !containsNumber(list, id))
		customItemIds = list.empty() ? text(id) : text(list, ",", id);
}

void removeCustomItemId(int id)
{
	std::vector<int> ids = numbersOnce(customItemIds);
	if (std::erase(ids, id) > 0)
		customItemIds = joinNumbers(ids);
}

bool isUsableCombatSkill(const Char& me, const Ref<Skill>& skill)
{
	constexpr int margin = 100;
	return skill && skill->template_ && skill->template_->type == Skill::SKILL_CLICK_USE_ATTACK &&
		   skill->isLearned() && !skill->isCooldown(margin) && me.cMP >= skill->manaUse;
}

bool isSkillSelected(int id) { return containsNumber(selectedSkillIds.get(), id); }

bool toggleSkill(int id)
{
	constexpr std::size_t most = 5;
	std::vector<int> ids = numbersOnce(selectedSkillIds);
	// Taking out comes first, so it works with five chosen too; a sixth is refused and the list
	// stays as it was.
	if (std::erase(ids, id) == 0) {
		if (ids.size() >= most)
			return false;
		ids.push_back(id);
	}
	selectedSkillIds = joinNumbers(ids);
	return true;
}

/** Those that the player has chosen in turn, then the one in hand, then any. */
Ref<Skill> selectCombatSkill(const Ref<Char>& me)
{
	if (!me)
		return nullptr;
	const auto first = [&](auto suits) {
		const auto found = std::ranges::find_if(me->vSkill, [&](const Ref<Skill>& skill) {
			return isUsableCombatSkill(*me, skill) && suits(*skill);
		});
		return found == me->vSkill.end() ? nullptr : *found;
	};
	const std::vector<int> chosen = numbersOnce(selectedSkillIds);
	const int count = static_cast<int>(chosen.size());
	// Starts at the cursor: with 4, 7, 9 chosen and the cursor at 1 it tries 7, 9, 4; if 9 is the
	// first one ready, the cursor becomes 0. The remainder also brings back a cursor that a
	// shortened list has left behind its end. With none chosen the loop doesn't run, so nothing is
	// divided by zero.
	for (int i = 0; i < count; i++) {
		const int place = (skillCursor + i) % count;
		if (const Ref<Skill> skill =
				first([&](const Skill& s) { return s.template_->id == chosen[place]; })) {
			skillCursor = (place + 1) % count;
			return skill;
		}
	}
	// These don't move the cursor. The result can still be none, when nothing is ready or mana is
	// short.
	return isUsableCombatSkill(*me, me->myskill) ? me->myskill : first([](const Skill&) { return true; });
}

std::string currentClassCode()
{
	const Ref<Char> me = Char::myChar;
	const std::size_t school = me && me->nClass ? me->nClass->classId : 0;
	return school < classCodes.size() ? classCodes[school] : "";
}

std::string nameOfSchool(const std::string& classCode)
{
	// "kunai" and "cung" have no row and are just written in capitals.
	constexpr std::pair<const char*, const char*> names[] = {
		{"kiem", "KIẾM"}, {"tieu", "TIÊU"}, {"dao", "ĐAO"}, {"quat", "QUẠT"}};
	const auto found =
		std::ranges::find(names, lowerCase(classCode), [](const auto& row) { return row.first; });
	return found == std::end(names) ? upperCase(classCode) : found->second;
}

bool isValidClassCode(const std::string& value)
{
	// Empty is excluded first, since the table itself holds an empty entry at 0.
	return !value.empty() && std::ranges::count(classCodes, lowerCase(value)) > 0;
}

} // namespace vestarn::AdvancedAuto
