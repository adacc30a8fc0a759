#include "autoplay/Code.h"

#include <algorithm>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Hands.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/Patience.h"
#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/Managers.h"
#include "autoplay/tasks/AutoTask.h"
#include "autoplay/tasks/Buff.h"
#include "autoplay/tasks/TanSat.h"
#include "autoplay/travel/MapRoute.h"
#include "chars/Char.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "core/Time.h"
#include "data/RMS.h"
#include "front/ChatPopup.h"
#include "front/Dialog.h"
#include "gamescreen/Combat.h"
#include "gamescreen/Info.h"
#include "gamescreen/Screen.h"
#include "handler/MapEntry.h"
#include "net/Session.h"
#include "panels/Panel.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/ServerLine.h"
#include "shell/Steps.h"
#include "world/TileMap.h"

namespace vestarn::Code {

namespace {

Weak<Script> runner, errand;
bool isErrandPlayers = false;

bool runs(const Weak<Script>& script) { return script && script->isRunning(); }

void stop(Weak<Script>& script)
{
	if (const Ref<Script> running = script.get())
		running->stop();
}

/** A cycle is counted from when it was due. */
void run(Script& script)
{
	std::int64_t due = Clock::steady();
	while (true) {
		const Ref<Auto> task = Hands::owner() == Hands::task ? T : nullptr;
		if (task)
			guard("auto-play", [&] { task->Run(script); });
		due = std::max(due + AdvancedAuto::autoTickMs, Clock::steady());
		script.sleep(due - Clock::steady());
	}
}

void startRunner()
{
	if (!runs(runner))
		runner = Script::start("runner", run);
}

/** What the last task is about ends where it waits. */
void restartRunner()
{
	if (!runs(runner))
		return;
	stop(runner);
	startRunner();
}

// --- what the own character uses by itself, kept for each character ---

int CharIDSave = 0;

constexpr struct {
	const char* name;
	bool& value;
} switches[] = {{"-isAHP", Char::isAHP},
				{"-isAMP", Char::isAMP},
				{"-isAFood", Char::isAFood},
				{"-isABuff", Char::isABuff}};

constexpr struct {
	const char* name;
	int& value;
	int usual;
} limits[] = {{"-aHpValue", Char::aHpValue, 20},
			  {"-aMpValue", Char::aMpValue, 20},
			  {"-aFoodValue", Char::aFoodValue, 70}};

std::string recordOf(int character, const char* name) { return text("-", character, name); }

using Habits = std::vector<int>;

Habits habits()
{
	Habits all;
	for (const auto& [name, value] : switches)
		all.push_back(value);
	for (const auto& [name, value, usual] : limits)
		all.push_back(value);
	return all;
}

Habits keptHabits;

void writeHabits(int character)
{
	if (character == 0 || habits() == keptHabits)
		return;
	keptHabits = habits();
	for (const auto& [name, value] : switches)
		RMS::SaveRMSBool(recordOf(character, name), value);
	for (const auto& [name, value, usual] : limits)
		RMS::saveRMSInt(recordOf(character, name), value);
}

void LoadAuto(int character)
{
	constexpr int missing = -1;
	for (const auto& [name, value] : switches)
		value = RMS::loadRMSBool(recordOf(character, name));
	for (const auto& [name, value, usual] : limits) {
		const int stored = RMS::loadRMSInt(recordOf(character, name));
		value = stored == missing ? usual : stored;
	}
	keptHabits = habits();
}

// --- ways that the player has chosen ---

bool isOnWay = false; // the player waits behind a box until the way is over

void endWay()
{
	isOnWay = false;
	if (GameCanvas::currentScreen != GameScr::instance)
		GameScr::gI().switchToMe();
	GameCanvas::endWait();
}

/** What the main thread does for those who are on their way. */
void followWays()
{
	if (Auto::isDie(*Char::myChar))
		stop(errand);
	if (isOnWay && !runs(errand))
		guard("end of the way", endWay);
	if (!TileMap::IsDangGoMap && TileMap::isHidden)
		guard("map on the way", showMap);
	if (Auto::isDie(*Char::myChar) && (TileMap::IsDangGoMap || TileMap::MapMod != TileMap::mapID))
		TileMap::HuyLockMap(); // no map comes for one who lies dead
}

bool isInWorld() { return Session_ME::isLoggedIn && Char::myChar && GameScr::instance; }

void startWay(const std::string& name, Script::Body body)
{
	if (!isInWorld())
		return;
	GameCanvas::startWaitDlgWithoutCancel();
	isOnWay = true;
	startErrand(name, std::move(body));
}

/** One gets out of there by its only gate. */
void leaveSanctuary(Script& script, int target)
{
	constexpr int patience = 10'000;
	script.onMain([] { GameScr::gI().switchToMe(); });
	if (TileMap::vGo.isEmpty())
		return Paint("Không tìm thấy cổng rời Thánh Địa Chakra.");
	const int sanctuary = TileMap::mapID;
	TileMap::NM(script, 0);
	if (TileMap::mapID == sanctuary)
		script.wait(TileMap::LockMap, patience);
	script.sleep(SpNextMap);
	if (TileMap::mapID == sanctuary)
		Paint("Chưa thể rời Thánh Địa Chakra. Hãy thử lại.");
	else
		TileMap::GoMap(script, target);
}

void endWorkOfLastCharacter()
{
	GameScr::isTudanh = false;
	Drop();
}

} // namespace

void SwitchToMe()
{
	startRunner();
	writeHabits(CharIDSave);
	const int character = Char::getMyChar()->charID, last = std::exchange(CharIDSave, character);
	if (last == character)
		return;
	if (last != 0)
		endWorkOfLastCharacter();
	LoadAuto(character);
}

void Stop()
{
	stop(errand);
	stop(runner);
	TileMap::endWalks();
	TileMap::MapMod = -1;
	timeChangeZone = 0;
	writeHabits(CharIDSave);
	if (CharIDSave != 0)
		Buff::forgetPlace();
	Settings::writeChanged();
}

void Fixed()
{
	if (isInWorld()) {
		followWays();
		Hands::update();
	} else {
		isOnWay = false;
	}
	Managers::update();
	if (GameCanvas::gameTick % (1000 / stepLength) == 0) { // a client may end without a word
		Settings::writeChanged();
		writeHabits(CharIDSave);
	}
}

void S(const Ref<Auto>& auto_)
{
	if (!auto_->isDailyRoute())
		PrivateDailyAuto::OtherAutoStarted();
	if (T)
		T->isReplaced();
	AutoActivityManager::StopTravelModeForExclusiveAuto();
	GameScr::resetAuto(); // whoever fights on after a double press stops as well
	stop(errand);
	T = auto_;
	restartRunner();
}

void Abort()
{
	PrivateDailyAuto::OtherAutoStarted(); // else the next answer of the server would start it again
	Managers::letGo();
	Drop();
}

void Drop()
{
	stop(errand);
	T = nullptr;
	restartRunner();
}

void TS(int templateId, int mobId)
{
	tanSat = make<TanSat>(templateId, mobId);
	S(tanSat);
}

void AT(const std::string& phai, int LorETask)
{
	if (!AdvancedAuto::IsValidClassCode(phai))
		return Paint(
			"Chưa chọn phái. Mở Menu Auto → Nhiệm vụ để chọn Kiếm, Tiêu, Kunai, Cung, Đao hoặc Quạt.");
	autoTask = make<AutoTask>(phai, LorETask);
	S(autoTask);
}

void BHSX(bool isHsx, bool isBuff)
{
	buff = make<Buff>(isHsx, isBuff);
	S(buff);
}

void startErrand(const std::string& name, Script::Body body, Asker asker)
{
	stop(errand);
	isErrandPlayers = asker == Asker::player;
	errand = Script::start(name, std::move(body));
	restartRunner();
}

void GoMap(int mapID)
{
	constexpr int sanctuary = 178;
	if (mapID < 0)
		return Paint("Hãy chọn một địa điểm trên bản đồ.");
	startWay("travel", [mapID](Script& script) {
		if (TileMap::mapID == sanctuary && mapID != sanctuary)
			leaveSanctuary(script, mapID);
		else
			TileMap::GoMap(script, mapID);
	});
}

void NextMap(int exit)
{
	startWay("to the next map", [exit](Script& script) { TileMap::NextMap(script, exit); });
}

void Paint(const std::string& text)
{
	constexpr int steps = 300;
	ChatPopup::addChatPopupMultiLine("[Marro Tarn] " + text, steps, Char::getMyChar());
	if (!InFront::isFree(InFront::speech)) // over the character
		InfoMe::addInfo(text);
}

namespace {

/** Or where it goes, unless the task says so itself. */
std::string whyItWaits(const std::string& task)
{
	const auto& names = TileMap::mapNames;
	if (Hands::isHeldBack())
		return "chờ bạn";
	if (T && AutoActivityManager::flipCardsEnabled)
		return "chờ Lật Hình";
	if (TileMap::IsDangGoMap && names && names.has(TileMap::MapMod)) {
		const std::string& goal = names[TileMap::MapMod];
		return task.find(goal) == std::string::npos ? "tới " + goal : "";
	}
	const std::string what = T ? T->waitsFor() : "", awaited = what.empty() ? Patience::awaited() : what;
	return awaited.empty() ? "" : "chờ " + awaited;
}

} // namespace

std::string nameOfTask()
{
	if (T ? AdvancedAutoExtras::rests(T) : !AdvancedAutoExtras::ScheduleAllowsAuto())
		return "Auto nghỉ theo lịch";
	const bool turnsCards = AutoActivityManager::flipCardsEnabled;
	if (!T && !turnsCards && Patience::awaited().empty())
		return "";
	const std::string task = T ? T->ToString() : turnsCards ? "Auto Lật Hình" : "Auto";
	const std::string why = whyItWaits(task);
	return why.empty() ? task : task + " · " + why;
}

void letGo()
{
	if (!isErrandPlayers)
		stop(errand);
	if (T && !runs(errand))
		restartRunner();
}

void ordersHaveChanged()
{
	if (TileMap::IsDangGoMap && !runs(errand))
		restartRunner();
}

bool isOnErrand() { return runs(errand); }

} // namespace vestarn::Code
