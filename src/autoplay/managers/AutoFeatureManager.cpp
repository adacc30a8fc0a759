/*
 * Plays four recurring activities with a single task, which takes up the first one whose setting
 * is on, and separately looks after the character's war mode. update hands the current activity to
 * Code::follow and watches for deaths in dungeons; run then calls the activity's method, which
 * talks to NPCs through talkTo and leaves the fighting to a TanSat. The settings are the shared
 * control: stop, a finished dungeon and certain NPC messages clear them. What the server says
 * about glory comes in through the observers and is kept in glory, which playGlory polls while it
 * waits for an answer.
 */
#include "autoplay/managers/AutoFeatureManager.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/GrowingPause.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/Patience.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/managers/GloryTask.h"
#include "autoplay/managers/Managers.h"
#include "autoplay/tasks/NpcTalk.h"
#include "autoplay/tasks/TanSat.h"
#include "autoplay/travel/MapRoute.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "core/Clock.h"
#include "core/Numbers.h"
#include "core/Time.h"
#include "data/Item.h"
#include "data/WorldRecords.h"
#include "data/mResources.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "panels/AlertPanel.h"
#include "shell/Steps.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn::AutoFeatureManager {

namespace {

// Where the tasks are handed out, and the entries of those NPCs.
constexpr int village = 1;
constexpr int dungeonNpc = 0, gloryNpc = 2, taskNpc = 25;
constexpr int dungeonEntry = 2, gloryEntry = 1, dailyEntry = 1, beastEntry = 2;

struct UnderWay {
	std::optional<GloryTask> glory; // what the server has told of it
	bool isPkOwn = false;           // it has declared war on everybody, not the player
};
During<UnderWay> now{thisCharacter};
std::optional<GloryTask>& glory = now.glory;

/** Whoever leaves it alive has won it. A new login may have begun with a death. */
struct Dungeon {
	bool wasInside = false;
	GrowingPause pause{3'000, 60'000}; // after each death in it
};
During<Dungeon> dungeon{thisLogin};

void followDungeon()
{
	// Switching the activity off forgets an earlier visit and its pause, so the next start isn't
	// mistaken for a way out of the dungeon. While it is on, the exchange clears wasInside, so one
	// death begins one pause although update may see the dead character many times.
	if (!autoDungeon)
		dungeon = {};
	else if (isDungeonMap(TileMap::mapID) && Auto::isDead(*Char::myChar) &&
			 std::exchange(dungeon.wasInside, false))
		dungeon.pause.begin();
}

void ensurePkMode()
{
	// Patience is asked last, when a change is really needed. isPkOwn is set only along with the
	// request, so endWar doesn't undo a mode the player has chosen.
	if (Char::isInVillage() || Char::getMyChar()->cTypePk == Char::PK_DOSAT || !Patience::allows("chế độ PK"))
		return;
	now.isPkOwn = true;
	Service::gI().changePk(Char::PK_DOSAT);
}

/** Plays the first one that is on. Its fights are massacres that it runs itself. */
class Activities : public Auto {
public:
	void run(Script& script) override;
	std::string toString() const override;
	std::string waitsFor() const override { return fight_ ? fight_->waitsFor() : Auto::waitsFor(); }
	void onReplaced() override { stop(); }
	bool isDailyWork() const override { return true; }

	struct Activity {
		Setting<bool>& isOn;
		void (Activities::*play)(Script&);
		const char* name;
	};
	static const Activity* current();

	/** With everybody, and only while it has the character itself. */
	static bool isAtWar();

private:
	static constexpr int sameZone = -2;
	static constexpr int patience = 8'000; // after each talk

	void playDaily(Script& script) { playOrder(script, TaskOrder::TASK_DAY, dailyEntry); }
	void playBeast(Script& script) { playOrder(script, TaskOrder::TASK_BOSS, beastEntry); }
	void playOrder(Script& script, TaskOrder::Kind kind, int entry);
	void playGlory(Script& script);
	void playDungeon(Script& script);

	bool reach(Script& script, int map);
	template <class Test>
	bool talkTo(Script& script, int npc, int entry, int option, Test isAnswered);
	void fight(Script& script, const Prey& prey);

	bool wear(Script& script, const std::string& name);
	void huntPlayers(Script& script);
	void huntStrongOnes(Script& script, int rank);
	int gloryMap() const;

	Ref<TanSat> fight_;
	NpcTalk talk_;
	std::int64_t readyAt_ = 0;
	struct {
		int visit = -1; // of the map
		std::int64_t since = 0;
		int moves = 0;
	} search_; // for strong monsters
};

/** True on that map; else it goes there. */
bool Activities::reach(Script& script, int map)
{
	if (TileMap::mapID == map)
		return true;
	fight_ = nullptr; // that would go back
	goTo(script, map, sameZone);
	return false;
}

/** In the village of the NPCs. True once it was answered. */
template <class Test>
bool Activities::talkTo(Script& script, int npc, int entry, int option, Test isAnswered)
{
	fight_ = nullptr;
	if (!reach(script, village))
		return false;
	const Ref<Npc> found = Travel::findNpc(npc);
	if (!found)
		return false;
	// A menu that no longer offers the option is left alone, since the same numbers could then
	// choose something else.
	if (!AutoActivityManager::hasNpcMenu(found, entry, option)) {
		Code::say(text("Auto không mở NPC ", npc, ": menu ", entry, "/", option,
					   " không còn khớp dữ liệu server."));
		script.sleep(patience);
	} else if (talk_.say(script, found, NpcWords::entry(entry, option))) {
		// Waits up to 8 seconds for the answer. An answer after 1 second returns at once, but run
		// still starts no activity for the other 7.
		readyAt_ = Clock::steady() + patience;
		while (!isAnswered() && Clock::steady() < readyAt_)
			script.sleep(stepLength);
		return isAnswered();
	}
	return false;
}

void Activities::fight(Script& script, const Prey& prey)
{
	// A fight against the same kind goes on with its state; a new one is made when the kind
	// changes. The order is renewed at each call, as its other wishes may differ.
	if (!fight_ || fight_->templateId != prey.templateId)
		fight_ = make<TanSat>(prey.templateId, prey.mobId);
	fight_->order = prey;
	fight_->run(script);
}

void Activities::playOrder(Script& script, TaskOrder::Kind kind, int entry)
{
	enum Option { take = 0, handIn = 2 };
	const Ref<TaskOrder> order = Travel::findTask(kind);
	// The order itself is the state: none means take one, 20 of 20 means hand it in, 12 of 20
	// means travel to its map and fight. Taking is answered when the order appears, handing in
	// when it has gone.
	if (!order)
		talkTo(script, taskNpc, entry, take, [=] { return bool(Travel::findTask(kind)); });
	else if (order->count >= order->maxCount)
		talkTo(script, taskNpc, entry, handIn, [=] { return !Travel::findTask(kind); });
	else if (!reach(script, order->mapId))
		return;
	else if (kind == TaskOrder::TASK_BOSS)
		fight(
			script,
			{.templateId = order->killId, .elites = true, .leaders = true, .beasts = true, .movesOn = true});
	else
		fight(script, {.templateId = order->killId});
}

// --- glory ---

/** The task counts only with that in hand. */
bool Activities::wear(Script& script, const std::string& name)
{
	constexpr int change = 1'500;
	const Char& me = *Char::getMyChar();
	const auto isIt = [&](const Ref<Item>& item) {
		return item && item->template_ && lowerCase(item->template_->name) == lowerCase(name);
	};
	// An empty name is ruled out first, so it can't match an item; further down it leads to a
	// request to open the task again.
	if (!name.empty() && std::ranges::any_of(me.items->body, isIt))
		return true;
	fight_ = nullptr;
	const auto inBag = std::ranges::find_if(me.items->bag, isIt);
	if (name.empty()) {
		waitFor("mở lại nhiệm vụ tại Ameji");
	} else if (inBag == me.items->bag.end()) {
		waitFor(name);
	} else if (Patience::allows("mặc " + name)) {
		Service::gI().useItem((*inBag)->indexUI);
		Code::say("Danh Vọng: tự trang bị " + name);
		script.sleep(change);
	}
	return false;
}

void Activities::huntPlayers(Script& script)
{
	constexpr int leastLevel = 50, pause = 800;
	fight_ = nullptr;
	waitFor("đối thủ");
	if (Char::isInVillage()) {
		reach(script, AutoTrainManager::openMap(std::max(leastLevel, Char::getMyChar()->clevel)));
		return;
	}
	ensurePkMode();
	GameScr::strikeByItself(true);
	script.sleep(pause);
}

constexpr int zonesOfAMap = 3; // that are searched

/** The first one fits the level; easier ones follow when those in demand do not live there. */
int Activities::gloryMap() const
{
	constexpr int maps = 4;
	// Moves 0 to 2 give the best open map, 3 to 5 the next easier one, 9 to 11 the fourth, and 12
	// starts over.
	return AutoTrainManager::openMap(std::max(1, Char::getMyChar()->clevel),
									 search_.moves / zonesOfAMap % maps);
}

/** They are few: who has waited in vain looks for them elsewhere. */
void Activities::huntStrongOnes(Script& script, int rank)
{
	constexpr int patience = 60'000;
	const std::int64_t now = Clock::steady();
	// A new visit to a map, or a living monster of the wanted rank, starts the minute anew, so the
	// search moves on after 60 seconds without one.
	const bool isNew = std::exchange(search_.visit, TileMap::visits) != TileMap::visits;
	if (isNew || std::ranges::any_of(GameScr::vMob, [&](const Ref<Mob>& mob) {
			return mob->levelBoss == rank && mob->hp > 0;
		}))
		search_.since = now;
	if (now - search_.since < patience)
		return;
	search_.since = now;
	// Needs fight_, which playGlory has set by calling fight just before. Two of three moves
	// change the zone where KHU_VUC is found; the third, or the lack of that NPC, leads on to
	// another map.
	if (++search_.moves % zonesOfAMap != 0 && Travel::findNpc(Npc::KHU_VUC))
		return fight_->leaveZone();
	// Adds a whole map's share of moves: from 3, the second map, to 6, the third.
	if (gloryMap() == TileMap::mapID)
		search_.moves += zonesOfAMap; // the character has risen by a level meanwhile
	reach(script, gloryMap());
}

void Activities::playGlory(Script& script)
{
	enum Option { ask = 0, handIn = 1 };
	// The answer doesn't come back through the talk: an observer fills glory, and the test sees it
	// there.
	if (!glory) {
		if (talkTo(script, gloryNpc, gloryEntry, ask, [] { return bool(glory); }))
			GameScr::doCloseAlert(); // the player has not asked
		return;
	}
	if (glory->isFinished()) {
		talkTo(script, gloryNpc, gloryEntry, handIn, [] { return !glory || !glory->isFinished(); });
		// Dropped whatever came of the talk, so the next pass asks for the task that stands now.
		glory.reset();
		return;
	}
	if (!wear(script, glory->equipment))
		return;
	switch (glory->kind) {
	case GloryTask::arena: return waitFor("bạn vào lôi đài");
	case GloryTask::upgrade: return waitFor("bạn chọn món +8");
	case GloryTask::players: return huntPlayers(script);
	default: break;
	}
	if (Char::isInVillage() && !reach(script, gloryMap()))
		return;
	fight(script, {.elites = true, .leaders = true});
	if (glory && glory->kind != GloryTask::yen)
		huntStrongOnes(script, glory->kind == GloryTask::elites ? Mob::elite : Mob::leader);
}

// --- dungeons ---

void Activities::playDungeon(Script& script)
{
	constexpr int reward = 0;
	if (isDungeonMap(TileMap::mapID)) {
		// Being outside with this set means the dungeon is won, without it that a new attempt is
		// due. A death clears it in followDungeon and begins the pause; while that lasts, a
		// character still on the map must not set it again.
		dungeon.wasInside = dungeon.pause.isOver(); // before, the way home may be under way
		fight(script, {.elites = true, .leaders = true, .beasts = true, .movesOn = true});
	} else if (!dungeon.pause.isOver()) {
		waitFor("vào lại hang");
	} else if (!dungeon.wasInside) {
		// The tier is also the option's number: tier 3 chooses option 3, since option 0 is the
		// reward.
		talkTo(script, dungeonNpc, dungeonEntry, dungeonTier, [] { return isDungeonMap(TileMap::mapID); });
	} else if (reach(script, village) && Travel::findNpc(dungeonNpc) &&
			   talk_.say(script, Travel::findNpc(dungeonNpc), NpcWords::entry(dungeonEntry, reward))) {
		Code::sayEnd("Hang Động hoàn tất: đang nhận thưởng và tự tắt Auto");
		autoDungeon = false;
	}
}

// --- all of them ---

const Activities::Activity* Activities::current()
{
	// The order is the priority: with autoDaily and autoGlory on, the daily one is played until
	// its setting goes off.
	static const Activity all[] = {{autoDaily, &Activities::playDaily, "NV ngày"},
								   {autoBeast, &Activities::playBeast, "Tà Thú"},
								   {autoGlory, &Activities::playGlory, "Danh Vọng"},
								   {autoDungeon, &Activities::playDungeon, "Hang Động"}};
	const auto* const found =
		std::ranges::find_if(all, [](const Activity& each) -> bool { return each.isOn; });
	return found == std::end(all) ? nullptr : found;
}

bool Activities::isAtWar()
{
	// Holds update back from endWar; without it, the war that huntPlayers declares would be called
	// off again by update.
	const Activity* const activity = current();
	return Code::task.as<Activities>() && activity && activity->play == &Activities::playGlory && glory &&
		   glory->kind == GloryTask::players && !glory->isFinished();
}

void Activities::run(Script& script)
{
	if (isDead(*Char::getMyChar()))
		return returnToLife(script, true);
	if (const Activity* const activity = current(); activity && Clock::steady() >= readyAt_)
		(this->*activity->play)(script);
}

std::string Activities::toString() const
{
	const Activity* const activity = current();
	return activity ? text("Auto ", activity->name) : "";
}

// One for each value of dungeonTier, 1 to 6; tier 4 reads index 3, level 65.
constexpr int tierLevels[] = {35, 45, 55, 65, 75, 95};

} // namespace

void stop()
{
	// With all four off, current returns null and update no longer asks for the task.
	// autoPkNegative is left as it is.
	for (Setting<bool>* const activity : {&autoDaily, &autoBeast, &autoGlory, &autoDungeon})
		*activity = false;
}

/** The settings say whether it runs: whoever takes the character from it switches them off. */
void update()
{
	Code::follow<Activities>(Activities::current());
	if (!Managers::isOnMap())
		return;
	followDungeon();
	if (autoPkNegative)
		ensurePkMode();
	else if (!Activities::isAtWar())
		endWar();
}

/** The answer to its declaration may still be under way. */
void endWar()
{
	if (!now.isPkOwn || !Managers::isOnMap())
		return;
	// Cleared before the request, so the war is called off once and not at each update.
	now.isPkOwn = false;
	if (isOneOf(Char::myChar->cTypePk, {Char::PK_NORMAL, Char::PK_DOSAT}))
		Service::gI().changePk(Char::PK_NORMAL);
}

std::string dungeonTierName() { return text("Cấp ", tierLevels[dungeonTier - 1]); }

bool isDungeonMap(int map)
{
	constexpr struct {
		int first, last;
	} ranges[] = {{91, 97}, {105, 109}, {114, 116}, {125, 128}, {157, 159}};
	// Both ends belong to a range: 97 is a dungeon map, 98 isn't.
	return std::ranges::any_of(ranges, [=](const auto& r) { return map >= r.first && map <= r.last; });
}

void observeNpcMessage(int npcId, const std::string& message)
{
	const std::string words = lowerCase(message);
	const auto says = [&](std::string_view part) { return words.find(part) != std::string::npos; };
	if (npcId != taskNpc)
		return;
	if (autoDaily && says("hôm nay con đã làm hết nhiệm vụ")) {
		autoDaily = false;
		Code::sayEnd("Auto NV ngày đã tắt: hôm nay đã hết lượt");
	}
	if (autoBeast && says("nhiệm vụ truy bắt tà thú") && says("đã hết")) {
		autoBeast = false;
		Code::sayEnd("Auto Tà Thú đã tắt: hôm nay đã hết lượt");
	}
}

void observeAlert(const std::string&, const std::string& message) { observeServerMessage(message); }

void observeServerMessage(const std::string& message)
{
	const auto told = GloryTask::toldIn(message);
	if (!told)
		return;
	const bool isNew = !glory || glory->kind != told->kind;
	// A message that names no equipment keeps what was told before; without this, wear would ask
	// for the task to be opened again.
	const std::string equipment = glory && told->equipment.empty() ? glory->equipment : told->equipment;
	glory = told;
	glory->equipment = equipment;
	if (isNew)
		Code::ordersHaveChanged();
}

} // namespace vestarn::AutoFeatureManager
