#include "autoplay/managers/AutoFeatureManager.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/managers/GloryTask.h"
#include "autoplay/managers/Managers.h"
#include "autoplay/managers/NpcVisit.h"
#include "autoplay/tasks/TanSat.h"
#include "autoplay/travel/MapRoute.h"
#include "chars/Char.h"
#include "data/mResources.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "panels/AlertPanel.h"
#include "shell/mSystem.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn::AutoFeatureManager {

namespace {

// Where the tasks are handed out, and the entries of those NPCs.
constexpr int village = 1;
constexpr int dungeonNpc = 0, gloryNpc = 2, taskNpc = 25;
constexpr int dungeonEntry = 2, gloryEntry = 1, dailyEntry = 1, beastEntry = 2;

/** All that is not stored. */
struct Runtime {
	struct Talk {
		int npc, entry, option;
		std::int64_t since;
		bool isLast = false; // the loop has ended with it
	};
	std::optional<Talk> talk; // under way
	NpcVisit visit{350, 750};

	std::int64_t actedAt = 0; // talks, travels and changes of equipment keep their distance
	std::int64_t pkAskedAt = 0;
	bool isPkOwn = false; // it has declared war on everybody, not the player
	int foughtFor = -1;   // the order that the massacre was started for
	Ref<Auto> massacre{};
	bool isStarting = false; // it has asked for that itself
	std::string waitsFor{};  // why the character stands still
	struct {
		int from = -1;
		std::string to{};
	} noWay{};

	std::optional<GloryTask> glory;
	bool hasAsked = false; // for it
	bool isManualTold = false, isEquipmentTold = false;
	struct Search {
		int visit = -1; // of the map
		std::int64_t since = 0;
		int moves = 0;
	} search{}; // for strong monsters

	bool wasInDungeon = false;
	const Setting<bool>* loop = nullptr;    // that has the character
	MyVector<std::function<void()>> loan{}; // gives back what the player had switched off, and it has not
} now;

std::int64_t time() { return mSystem::currentTimeMillis(); }

bool mayAct(int pause) { return mSystem::isDue(now.actedAt, pause); }

void travel(int map)
{
	now.noWay = {};
	if (!TileMap::findRoute(TileMap::mapID, map)) {
		now.noWay = {.from = TileMap::mapID, .to = AutoTrainManager::MapName(map)};
		return;
	}
	Code::Drop();
	Code::GoMap(map);
}

bool isMassacring() { return Code::T && Code::T == Code::tanSat; }

void massacre(int templateId, bool isOrdered)
{
	now.isStarting = true;
	Code::TS(templateId, -1, isOrdered);
	now.isStarting = false;
	now.massacre = Code::T;
}

void massacreAll(bool isOrdered = false)
{
	if (!isMassacring())
		massacre(-1, isOrdered);
}

/** It ends with the loop that it was started for. */
void endMassacre()
{
	if (const Ref<Auto> own = std::exchange(now.massacre, nullptr); own && own == Code::T)
		Code::Drop();
}

/** Switches it on for as long as the loop needs it. */
template <class Flag>
void borrow(Flag& flag)
{
	if (flag)
		return;
	flag = true;
	now.loan.addElement([&flag] { flag = false; });
}

void giveBack()
{
	for (const auto& end : std::exchange(now.loan, {}))
		end();
	if (std::exchange(now.isPkOwn, false) && !autoPkNegative && Char::myChar &&
		Char::myChar->cTypePk == Char::PK_DOSAT)
		Service::gI().changePk(Char::PK_NORMAL);
}

// --- talks ---

constexpr int betweenTalks = 8'000;

/** False when it has to be asked for again later. */
bool QueueNpc(int npc, int entry, int option)
{
	const Ref<Npc> found = Char::FindNpc(npc);
	if (now.talk || !found || time() - now.actedAt < betweenTalks)
		return false;
	if (!AutoActivityManager::HasNpcMenu(found, entry, option)) {
		now.actedAt = time(); // says it once in a while
		Code::Paint(text("Auto không mở NPC ", npc, ": menu ", entry, "/", option,
						 " không còn khớp dữ liệu server."));
		return false;
	}
	now.actedAt = time();
	now.talk = {.npc = npc, .entry = entry, .option = option, .since = time()};
	now.visit.drop();
	return true;
}

void endTalk(const std::string& why)
{
	const int npc = now.talk->npc;
	now.talk.reset();
	Code::Paint(text("Auto đã hủy thao tác NPC ", npc, why));
}

/** True while it has the character. */
bool UpdateNpc()
{
	constexpr int patience = 15'000;
	if (!now.talk)
		return false;
	const auto [id, entry, option, since, isLast] = *now.talk;
	const Ref<Npc> npc = Char::FindNpc(id);
	if (!npc) {
		now.talk.reset();
		return false;
	}
	if (time() - since >= patience) {
		endTalk(" do quá 15 giây không có phản hồi.");
		return false;
	}
	if (!AutoActivityManager::HasNpcMenu(npc, entry, option)) {
		endTalk(" vì cấu trúc menu đã thay đổi.");
		return false;
	}
	if (now.visit.goOn(*npc, entry, option)) {
		now.talk.reset();
		now.actedAt = time();
	}
	return true;
}

/** True in the village of the NPCs; else it goes there. */
bool EnsureNpcMap()
{
	if (TileMap::mapID == village)
		return true;
	if (mayAct(betweenTalks))
		travel(village);
	return false;
}

void EnsurePkMode()
{
	constexpr int pause = 3'000;
	if (Char::isLang() || Char::getMyChar()->cTypePk == Char::PK_DOSAT || time() - now.pkAskedAt < pause)
		return;
	now.pkAskedAt = time();
	now.isPkOwn = true;
	Service::gI().changePk(Char::PK_DOSAT);
}

// --- daily and beast tasks ---

void UpdateTask(TaskOrder::Kind kind, int entry, const char* name)
{
	enum Option { take = 0, handIn = 2 };
	constexpr int betweenTravels = 6'000;
	const Ref<TaskOrder> order = Char::FindTask(kind);
	if (!order || order->count >= order->maxCount) {
		if (EnsureNpcMap())
			QueueNpc(taskNpc, entry, order ? handIn : take);
	} else if (TileMap::mapID != order->mapId) {
		if (mayAct(betweenTravels))
			travel(order->mapId);
	} else if (!isMassacring() || now.foughtFor != kind) {
		now.foughtFor = kind;
		massacre(order->killId, kind == TaskOrder::TASK_BOSS);
		Code::Paint(text(name, ": ", order->count, "/", order->maxCount));
	}
}

void UpdateDaily() { UpdateTask(TaskOrder::TASK_DAY, dailyEntry, "NV ngày"); }
void UpdateBeast() { UpdateTask(TaskOrder::TASK_BOSS, beastEntry, "Tà Thú"); }

// --- glory ---

/** The line shows for a moment, the reason as long as it holds. */
void waitFor(const std::string& what, bool& isTold, const std::string& line)
{
	endMassacre();
	now.waitsFor = what;
	if (!std::exchange(isTold, true))
		Code::Paint(line);
}

bool isNamed(const Ref<Item>& item, const std::string& name)
{
	return item && item->template_ && lowerCase(item->template_->name) == lowerCase(name);
}

/** The task counts only with that in hand. */
bool EnsureGloryEquipment(const std::string& name)
{
	constexpr int betweenChanges = 1'500;
	const Char& me = *Char::getMyChar();
	const auto isIt = [&](const Ref<Item>& item) { return isNamed(item, name); };
	if (name.empty()) {
		waitFor("mở lại nhiệm vụ tại Ameji", now.isEquipmentTold,
				"Danh Vọng: chưa đọc được trang bị yêu cầu, hãy mở lại nhiệm vụ tại Ameji");
		return false;
	}
	if (std::ranges::any_of(me.arrItemBody, isIt)) {
		now.isEquipmentTold = false;
		return true;
	}
	const auto inBag = std::ranges::find_if(me.arrItemBag, isIt);
	if (inBag == me.arrItemBag.end()) {
		waitFor(name, now.isEquipmentTold, "Danh Vọng tạm chờ: hành trang thiếu " + name);
	} else if (mayAct(betweenChanges)) {
		Service::gI().useItem((*inBag)->indexUI);
		Code::Paint("Danh Vọng: tự trang bị " + name);
	}
	return false;
}

void huntPlayers()
{
	constexpr int leastLevel = 50;
	borrow(AdvancedAuto::pkPlayersOnly);
	borrow(GameScr::isTudanh);
	now.waitsFor = "đối thủ";
	if (!Char::isLang())
		EnsurePkMode();
	else if (mayAct(betweenTalks))
		travel(AutoTrainManager::RecommendedMap(std::max(leastLevel, Char::getMyChar()->clevel)));
}

constexpr int zonesOfAMap = 3; // that are searched

/** The first one fits the level; easier ones follow when those in demand do not live there. */
int gloryMap()
{
	constexpr int maps = 4;
	return AutoTrainManager::RecommendedMap(std::max(1, Char::getMyChar()->clevel),
											now.search.moves / zonesOfAMap % maps);
}

/** Strong monsters are few: who has waited in vain looks for them elsewhere. */
void searchFor(int rank)
{
	constexpr int patience = 60'000;
	auto& [visit, since, moves] = now.search;
	const bool isNew = std::exchange(visit, TileMap::visits) != TileMap::visits;
	if (isNew || std::ranges::any_of(GameScr::vMob, [&](const Ref<Mob>& mob) {
			return mob->levelBoss == rank && mob->hp > 0;
		}))
		since = time();
	if (time() - since < patience)
		return;
	since = time();
	moves++;
	if (moves % zonesOfAMap == 0 && gloryMap() == TileMap::mapID)
		moves += zonesOfAMap; // the character has risen by a level meanwhile
	const std::string who = "Danh Vọng: ở đây không có " + mResources::BOSS[rank];
	if (moves % zonesOfAMap != 0 && Char::FindNpc(Npc::KHU_VUC)) {
		Code::Paint(who + ", đổi khu");
		Code::tanSat->leaveZone();
	} else {
		Code::Paint(who + ", tới " + AutoTrainManager::MapName(gloryMap()));
		travel(gloryMap());
	}
}

void fightForGlory(GloryTask::Kind kind)
{
	borrow(AdvancedAuto::attackElite);
	borrow(AdvancedAuto::attackLeader);
	Auto::Actions::isTinhAnh = Auto::Actions::isThuLinh = true;
	if (kind == GloryTask::yen) {
		borrow(GameScr::HutVatPham);
		borrow(autoKichYen);
	}
	if (Char::isLang()) {
		if (mayAct(betweenTalks))
			travel(gloryMap());
		return;
	}
	massacreAll();
	if (kind != GloryTask::yen)
		searchFor(kind == GloryTask::elites ? 1 : 2);
}

void UpdateGlory()
{
	enum Option { ask = 0, handIn = 1 };
	if (!now.glory) {
		if (EnsureNpcMap() && QueueNpc(gloryNpc, gloryEntry, ask))
			now.hasAsked = true;
		return;
	}
	if (std::exchange(now.hasAsked, false))
		GameScr::doCloseAlert(); // the player has not asked
	if (now.glory->isFinished()) {
		if (EnsureNpcMap() && QueueNpc(gloryNpc, gloryEntry, handIn)) {
			now.glory.reset();
			giveBack();
			now.isManualTold = false;
			now.search = {};
		}
		return;
	}
	if (!EnsureGloryEquipment(now.glory->equipment))
		return;
	switch (now.glory->kind) {
	case GloryTask::arena:
		return waitFor("bạn vào lôi đài", now.isManualTold, "Danh Vọng Lôi đài: cần vào trận để Auto đánh");
	case GloryTask::upgrade:
		return waitFor("bạn chọn món +8", now.isManualTold,
					   "Danh Vọng Nâng cấp: cần chọn món +8 để tránh tốn nhầm đồ");
	case GloryTask::players: return huntPlayers();
	default: fightForGlory(now.glory->kind);
	}
}

// --- dungeons ---

constexpr int tierLevels[] = {35, 45, 55, 65, 75, 95};

void UpdateDungeon()
{
	constexpr int reward = 0;
	if (IsDungeonMap(TileMap::mapID)) {
		now.wasInDungeon = true;
		borrow(Auto::Actions::ChuyenMapHetBoss);
		Auto::Actions::isTinhAnh = Auto::Actions::isThuLinh = true;
		massacreAll(true);
	} else if (!EnsureNpcMap()) {
		return;
	} else if (!now.wasInDungeon) {
		QueueNpc(dungeonNpc, dungeonEntry, dungeonTier);
	} else if (QueueNpc(dungeonNpc, dungeonEntry, reward)) {
		now.talk->isLast = true;
		now.wasInDungeon = autoDungeon = false;
		Code::Paint("Hang Động hoàn tất: đang nhận thưởng và tự tắt Auto");
	}
}

/** The first one that is on has the character. */
const struct {
	Setting<bool>& isOn;
	void (*update)();
	const char* name;
} loops[] = {{autoDaily, UpdateDaily, "NV ngày"},
			 {autoBeast, UpdateBeast, "Tà Thú"},
			 {autoGlory, UpdateGlory, "Danh Vọng"},
			 {autoDungeon, UpdateDungeon, "Hang Động"}};

const auto* currentLoop()
{
	const auto* const loop = std::ranges::find_if(loops, [](const auto& each) -> bool { return each.isOn; });
	return loop == std::end(loops) ? nullptr : loop;
}

/** Another one, or none, has the character now. */
void followLoop(const Setting<bool>* loop)
{
	if (std::exchange(now.loop, loop) == loop)
		return;
	giveBack();
	if (now.talk && !now.talk->isLast)
		now.talk.reset();
}

void stopLoops()
{
	for (const auto& loop : loops)
		loop.isOn = false;
	giveBack();
	now.talk.reset();
}

void switchOff()
{
	stopLoops();
	autoPkNegative = autoKichYen = false;
	now = {};
}

} // namespace

void EnsureLoaded() { kept.EnsureLoaded(); }

void ResetForAccount()
{
	kept.ResetForAccount();
	switchOff();
}

void DisableRuntime() { switchOff(); }

void Update()
{
	EnsureLoaded();
	const auto* const loop = currentLoop();
	followLoop(loop ? &loop->isOn : nullptr);
	if (!loop)
		endMassacre();
	if (!Managers::isOnMap() || (loop && Managers::awaitsRevival()) || UpdateNpc())
		return;
	if (autoPkNegative)
		EnsurePkMode();
	now.waitsFor.clear();
	if (AutoActivityManager::flipCardsEnabled)
		now.waitsFor = "Lật Hình"; // that ends by itself
	else if (loop)
		loop->update();
}

std::string StatusText()
{
	const auto* const loop = currentLoop();
	if (!loop)
		return "";
	const std::string what = now.noWay.from == TileMap::mapID ? "đường tới " + now.noWay.to : now.waitsFor;
	return text("Auto ", loop->name, what.empty() ? "" : " · chờ ", what);
}

void OnManualAutoRequested()
{
	if (now.isStarting)
		return;
	StopNpcModesForExclusiveAuto();
	AutoActivityManager::StopTravelModeForExclusiveAuto();
}

std::string DungeonTierName() { return text("Cấp ", tierLevels[dungeonTier - 1]); }

bool IsDungeonMap(int map)
{
	constexpr struct {
		int first, last;
	} ranges[] = {{91, 97}, {105, 109}, {114, 116}, {125, 128}, {157, 159}};
	return std::ranges::any_of(ranges, [=](const auto& r) { return map >= r.first && map <= r.last; });
}

void ObserveNpcMessage(int npcId, const std::string& message)
{
	const std::string words = lowerCase(message);
	const auto says = [&](std::string_view part) { return words.find(part) != std::string::npos; };
	if (npcId != taskNpc)
		return;
	if (autoDaily && says("hôm nay con đã làm hết nhiệm vụ")) {
		autoDaily = false;
		Code::Paint("Auto NV ngày đã tắt: hôm nay đã hết lượt");
	}
	if (autoBeast && says("nhiệm vụ truy bắt tà thú") && says("đã hết")) {
		autoBeast = false;
		Code::Paint("Auto Tà Thú đã tắt: hôm nay đã hết lượt");
	}
}

void ObserveAlert(const std::string&, const std::string& message)
{
	const auto kind = GloryTask::kindIn(message);
	if (!kind)
		return;
	now.glory = {*kind, GloryTask::progressIn(message).value_or(GloryTask::Progress{}),
				 GloryTask::equipmentIn(message)};
	now.isManualTold = now.isEquipmentTold = false;
}

void ObserveServerMessage(const std::string& message)
{
	if (const auto kind = GloryTask::kindIn(message)) {
		if (!now.glory)
			now.glory.emplace();
		now.glory->kind = *kind;
	}
	if (!now.glory)
		return;
	if (const std::string equipment = GloryTask::equipmentIn(message); !equipment.empty())
		now.glory->equipment = equipment;
	if (const auto progress = GloryTask::progressIn(message))
		now.glory->progress = *progress;
}

void StopNpcModesForExclusiveAuto()
{
	EnsureLoaded();
	stopLoops();
}

} // namespace vestarn::AutoFeatureManager
