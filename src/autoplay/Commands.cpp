/*
 * Turns a typed line into an action. `runCommand` offers it first to `takeWish`, which compares it
 * with whole lines or with a word that takes the rest, and then cuts it into a word and a number
 * for the `commands` table. Both tables hold plain functions that work through Code, Travel and
 * the settings. A command speaks for itself, while a wish returns the text to be said. The result
 * tells whether the line was taken, not whether anything came of it: many actions end silently
 * when their target is absent.
 */
#include <algorithm>
#include <cstdlib>
#include <functional>
#include <string_view>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/tasks/NpcTalk.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "chars/CharEffects.h"
#include "chars/CharItems.h"
#include "chars/CharLooks.h"
#include "chars/CharSkills.h"
#include "core/Clock.h"
#include "core/Numbers.h"
#include "data/Item.h"
#include "data/SkillRecords.h"
#include "data/WorldRecords.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "panels/PanelLists.h"
#include "panels/PanelState.h"
#include "panels/QuestTargets.h"
#include "shell/Canvas.h"
#include "shell/MarroUtil.h"
#include "shell/Steps.h"
#include "world/MapObjects.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

/** What steers the auto-play when it is typed into the public chat. */
namespace vestarn::Code {

namespace {

Char& me() { return *Char::getMyChar(); }

// --- moving ---

void shift(int dx, int dy, int length, const char* says)
{
	constexpr int usual = 50;
	// 0 is also what arrives when no number was typed, so "u" and "u0" both mean 50.
	if (length == 0)
		length = usual;
	say(text(says, length));
	// Nobody needs to go further than the larger side of the map, and the cap keeps a huge number
	// from overflowing the sums below. On a map of 1200 by 600, "r5000" moves 1200, though the
	// message says 5000.
	const int way = std::min(length, std::max(TileMap::pxw, TileMap::pxh));
	Travel::moveAtOnce(std::max(0, me().cx + dx * way), std::max(0, me().cy + dy * way));
}

void walkToNpc(int id)
{
	if (const Ref<Npc> npc = Travel::findNpc(id))
		Travel::walkUpTo(npc->cx, npc->cy);
}

void moveTo(const std::string& name, int x, int y)
{
	say("MoveTo " + name);
	Travel::moveAtOnce(x, y);
}

void goToFocus()
{
	// Several kinds of focus may be set at once; the first in this order wins, and without any
	// nothing happens or is said.
	if (const Ref<Char> other = me().charFocus.get())
		moveTo(other->cName, other->cx, other->cy);
	else if (const Ref<Npc> npc = me().npcFocus.get())
		moveTo(npc->template_->name, npc->cx, npc->cy);
	else if (const Ref<Mob> mob = me().mobFocus.get())
		moveTo(mob->getTemplate()->name, mob->xFirst, mob->yFirst);
	else if (const Ref<ItemMap> item = me().itemFocus.get())
		moveTo(item->template_->name, item->x, item->y);
}

void changeZone(int zone)
{
	say(text("Chuyển khu: ", zone));
	// The request is sent only on a map with this NPC, after walking up to it. The message above
	// appears in either case.
	if (!Travel::findNpc(Npc::KHU_VUC))
		return;
	walkToNpc(Npc::KHU_VUC);
	Service::gI().requestChangeZone(zone, -1);
}

// --- travelling ---

void travel(int map, const std::string& says)
{
	say(says);
	goToMap(map);
}

void travelTo(int map)
{
	// Unknown numbers are passed over silently, also while the names haven't been loaded; the line
	// still counts as a command.
	if (TileMap::mapNames && TileMap::mapNames.has(map))
		travel(map, "Đến map: " + TileMap::mapNames[map]);
}

void travelForOrder(int kind, const std::string& says, const std::string& none)
{
	if (const Ref<TaskOrder> order = Travel::findTask(kind))
		travel(order->mapId, says);
	else
		say(none);
}

// --- tasks ---

void orderMassacre(int kind)
{
	const bool isHere = Mob::isKindHere(kind);
	// "ts5" on a map without kind 5 attacks any kind, as -1 says. "ts" alone asks for kind 0 and
	// falls back in the same way.
	massacre(isHere ? kind : -1, -1);
	say("Tàn sát: " + (isHere ? Mob::nameOfKind(kind) : "all"));
}

void orderQuests(const char* school, int level)
{
	say("Auto nhiệm vụ");
	// Without a number the level is 0, which becomes -1, no limit.
	followQuests(school, level == 0 ? -1 : level);
}

/** Only a healer who follows somebody can. */
void support(bool revives, bool buffs, const char* says)
{
	if (!isHealer(me()) || GameScr::vParty.isEmpty() || GameScr::leadsParty())
		return;
	supportParty(revives, buffs);
	say(says);
}

// --- switches ---

void switchOver(bool& value, const char* says)
{
	value = !value;
	say(text(says, AdvancedAuto::onOff(value)));
}

void switchOver(bool& value, const char* on, const char* off)
{
	value = !value;
	say(value ? on : off);
}

/** One that is stored with the settings. */
void toggleKept(bool& value, const char* on, const char* off)
{
	switchOver(value, on, off);
	// After the change, so that the new value is what gets stored.
	AdvancedAuto::kept.save();
}

void setPace(int milliseconds)
{
	constexpr int least = 50, most = 5'000;
	// Catches a missing number as well, since that arrives as 0.
	if (milliseconds <= 0)
		return say("Nên đặt tốc độ NextMap từ 1 đến 5000ms");
	// 20 becomes 50 and 9000 becomes 5000; the message below gives the value that holds, not the
	// one typed.
	restAfterMap = std::clamp(milliseconds, least, most);
	AdvancedAuto::kept.save();
	say(text("Tốc độ NextMap: ", restAfterMap, "ms"));
}

void setSpeed(int speed)
{
	hasOwnSpeed = true;
	ownSpeed = speed;
	say(text("Fake tốc độ chạy: ", speed));
}

void wearLooks(const Char& of)
{
	Char& c = me();
	c.looks->head = of.looks->head;
	c.looks->body = of.looks->body;
	c.looks->leg = of.looks->leg;
	c.cName = of.cName;
	c.cClanName = of.cClanName;
	c.ctypeClan = of.ctypeClan;
	c.sType = of.sType;
	c.effects->vDomsang = of.effects->vDomsang;
}

/** The looks of whoever is in focus; only this client shows them. */
void copyLooks()
{
	if (const Ref<Char> other = me().charFocus.get())
		wearLooks(*other);
	// Not an alternative to the block above: with both in focus, the NPC's head, body and name
	// replace those just taken from the player, while the legs and the clan stay the player's.
	if (const Ref<Npc> npc = me().npcFocus.get()) {
		me().looks->head = npc->looks->head;
		me().looks->body = npc->looks->body;
		me().cName = npc->cName;
	}
	say("Fake skin nhân vật");
}

/** The keeper of the boxes also remembers where one wakes up. */
void savePlace(Script& script)
{
	constexpr std::int64_t patience = 10'000;
	const std::int64_t end = Clock::steady() + patience;
	const Ref<Npc> keeper = Travel::findNpc(Npc::THU_KHO);
	if (!keeper)
		return say("Không tìm thấy thủ kho trên map này.");
	NpcTalk talk;
	// Tries again once a step until the talk reports success or ten seconds have passed. Running
	// out of time isn't announced.
	while (!talk.say(script, keeper, NpcWords::entry(1)) && Clock::steady() < end)
		script.sleep(stepLength);
}

void endAll()
{
	stopAll();
	say("End Auto");
}

/** Short words, each with a number right behind it. */
const struct {
	// Compared with all the letters before the first digit or blank, so "mnv" and "mnvp" don't
	// catch each other's lines and their order is free. It must be in lower case, as the typed
	// word is lowered first.
	std::string_view word;
	// Gets 0 when no number was typed; each function decides what that means.
	void (*run)(int number);
	// When set, a line without a number is no command: "s" alone is refused, "s0" is not.
	bool needsNumber = false;
} commands[] = {
	{"u", [](int n) { shift(0, -1, n, "Khinh kông "); }},
	{"d", [](int n) { shift(0, 1, n, "Độn thổ "); }},
	{"r", [](int n) { shift(1, 0, n, "Dịch phải "); }},
	{"l", [](int n) { shift(-1, 0, n, "Dịch trái "); }},
	{"g", [](int) { goToFocus(); }},
	{"npc",
	 [](int n) {
		 say(text("Act NPC: ", n));
		 walkToNpc(n);
	 }},
	{"k", changeZone},

	{"gm", travelTo},
	{"nm",
	 [](int n) {
		 say(text("Next map: ", n));
		 leaveThrough(n);
	 }},
	{"hs", [](int) { travel(1, "Next to Hirosaki"); }},
	{"hr", [](int) { travel(27, "Next to Harunna"); }},
	{"oz", [](int) { travel(72, "Next to Oozaka"); }},
	{"kj", [](int) { travel(10, "Next to Kojin"); }},
	{"sz", [](int) { travel(17, "Next to Sanzu"); }},
	{"tn", [](int) { travel(22, "Next to Tone"); }},
	{"lc", [](int) { travel(32, "Next to Chài"); }},
	{"ck", [](int) { travel(38, "Next to Chakumi"); }},
	{"eg", [](int) { travel(43, "Next to Echigo"); }},
	{"os", [](int) { travel(48, "Next to Oshin"); }},
	{"mnv", [](int) { travel(QuestTargets::getTaskMapId(), "Đến map nhiệm vụ"); }},
	{"mnvp",
	 [](int) {
		 travelForOrder(TaskOrder::TASK_DAY, "Đến map nhiệm vụ hằng ngày",
						"Hiện chưa nhận nhiệm vụ hằng ngày");
	 }},
	{"mnvtt",
	 [](int) {
		 travelForOrder(TaskOrder::TASK_BOSS, "Đến map nhiệm vụ Tà Thú", "Hiện chưa nhận nhiệm vụ Tà Thú");
	 }},

	{"ts", orderMassacre},
	{"e", [](int) { endAll(); }},
	{"pe", [](int) { endAll(); }},
	{"atkiem", [](int n) { orderQuests("kiem", n); }},
	{"attieu", [](int n) { orderQuests("tieu", n); }},
	{"atdao", [](int n) { orderQuests("dao", n); }},
	{"atkunai", [](int n) { orderQuests("kunai", n); }},
	{"atquat", [](int n) { orderQuests("quat", n); }},
	{"atcung", [](int n) { orderQuests("cung", n); }},
	{"bux", [](int) { support(false, true, "chỉ buff xa"); }},
	{"hsx", [](int) { support(true, false, "chỉ hsx xa"); }},
	{"buff", [](int) { support(true, true, "Buff hsx team"); }},
	{"ltd", [](int) { startErrand("save the place", savePlace); }},
	{"die",
	 [](int) {
		 say("Tự sát");
		 die();
	 }},

	{"s", setSpeed, true},
	{"rs",
	 [](int) {
		 hasOwnSpeed = false;
		 say("Reset tốc chạy");
	 }},
	{"tdm", setPace},
	{"nv", [](int) { switchOver(GameScr::listsPeopleHere, "Hiển thị nhận vật trong map: "); }},
	{"ak", [](int) { switchOver(GameScr::isFightingByItself, "Tự Đánh: "); }},
	{"atc", [](int) { switchOver(isAutoChatShown, "Auto chat: "); }},
	{"xdh", [](int) { switchOver(TileMap::ground.isHidden, "Xóa địa hình: "); }},
	{"glv", [](int) { toggleKept(GameScr::keepsLevel, "Bật giữ level", "Tắt giữ level"); }},
	{"hsl",
	 [](int) {
		 toggleKept(GameScr::revivesForGold, "Hồi sinh bằng lượng: Bật", "Hồi sinh bằng lượng: Tắt");
	 }},
	{"cnhat", [](int) { switchOver(GameScr::picksFromAfar, "Bật hút VP", "Bật nhặt xa"); }},
	{"cmap",
	 [](int) {
		 switchOver(Auto::Actions::movesOnWhenEmpty, "Bật: Chuyển map hết boss", "Tắt: Chuyển map hết boss");
	 }},
	{"skin", [](int) { copyLooks(); }},
	{"autorieng", [](int) { PrivateDailyAuto::askForPanel(); }},
};

// --- finer wishes ---

using namespace AdvancedAuto;

std::string toggled(Setting<bool>& setting, const char* says)
{
	setting = !setting;
	return text(says, onOff(setting));
}

/** Says nothing when it is no number. */
std::string guardFrom(const std::string& percent)
{
	// The line counts as taken even so: "ky abc" changes nothing and gives no answer.
	const auto number = numberIn(percent);
	if (!number)
		return "";
	stopBelow(*number);
	// Read back from the settings after `stopBelow`, so the player sees what holds now and not
	// merely what was typed.
	return hpGuard ? text("Dừng auto khi HP ≤ ", hpStopPercent, "%") : "Không dừng auto khi HP thấp";
}

std::string condition()
{
	const Char& me = *Char::getMyChar();
	return text("Level ", me.clevel, " · Yên ", MarroUtil::numberToString(me.items->yen), " · HP ", me.cHP,
				"/", me.cMaxHP);
}

/** Whole lines. A word that ends with a blank takes the rest of it. Each gives what the player reads. */
const struct {
	// In lower case, since it is compared with the lowered line.
	std::string_view word;
	// An empty result is not said, but the wish still counts as taken.
	std::string (*run)(const std::string& rest);
} wishes[] = {
	{"atn", [](const std::string&) { return toggled(autoGroup, "Auto nhóm: "); }},
	{"sn ",
	 [](const std::string& name) {
		 groupName = name;
		 return "Tên nhóm: " + name;
	 }},
	{"cn",
	 [](const std::string&) -> std::string {
		 groupName = "";
		 // Without a name there is no group to keep up, so the automatic group goes off too.
		 autoGroup = false;
		 return "Đã xóa cấu hình nhóm";
	 }},
	{"ta", [](const std::string&) { return toggled(attackElite, "Đánh Tinh Anh: "); }},
	{"tl", [](const std::string&) { return toggled(attackLeader, "Đánh Thủ Lĩnh: "); }},
	{"hd",
	 [](const std::string&) {
		 followOrStay();
		 // Reports the flag as `followOrStay` has left it.
		 return text("Theo trưởng nhóm: ", onOff(followLeader));
	 }},
	{"ky ", guardFrom},
	{"atg",
	 [](const std::string&) {
		 GameScr::picksFromAfar = !GameScr::picksFromAfar;
		 return text("Nhặt xa: ", onOff(GameScr::picksFromAfar));
	 }},
	{"nst",
	 [](const std::string&) {
		 massacre(targetMobId, -1);
		 return text("Tàn sát ID: ", targetMobId);
	 }},
	{"nvhn",
	 [](const std::string&) -> std::string {
		 constexpr int level = 20;
		 followQuests(currentClassCode(), level);
		 return isValidClassCode(currentClassCode()) ? "Auto nhiệm vụ tới cấp 20"
													 : ""; // else it has said why
	 }},
	{"check", [](const std::string&) { return condition(); }},
	{"pklist ",
	 [](const std::string& names) -> std::string {
		 targetPkNames = names;
		 return "Đã lưu danh sách PK";
	 }},
	{"nopk ",
	 [](const std::string& names) -> std::string {
		 blockedPkNames = names;
		 return "Đã lưu danh sách không PK";
	 }},
};

bool takeWish(const std::string& raw)
{
	// Matching uses the lowered copy, but the rest is cut from the line itself, so names keep
	// their capitals: "SN Abc" gives "Abc".
	const std::string line = trim(raw), lower = lowerCase(line);
	for (const auto& [word, run] : wishes) {
		const bool takesRest = word.ends_with(' ');
		// Trimming has removed a blank at the end, so "sn " without a name is only "sn". It
		// doesn't match here and can't clear the name by accident.
		if (takesRest ? !lower.starts_with(word) : lower != word)
			continue;
		if (const std::string says = run(takesRest ? trim(line.substr(word.size())) : ""); !says.empty())
			say(says);
		return true;
	}
	return false;
}

// --- death ---

bool hasInBag(int id)
{
	// The bag may be missing and its places may be empty, so each is checked before the number is
	// compared.
	return me().items->bag && std::ranges::any_of(me().items->bag, [&](const Ref<Item>& item) {
			   return item && item->template_ && item->template_->id == id;
		   });
}

/** Away from the keeper, to the side that has room. */
int awayFrom(const Npc& keeper)
{
	constexpr int way = 200;
	// Beyond the keeper the way is the distance plus 200. With the keeper at 500 and the character
	// at 560, the target is 760 on a map 1000 wide. On one 700 wide it is 560 - 60 - 200 = 300,
	// which is 200 to the keeper's other side.
	const int x = me().cx, distance = std::abs(x - keeper.cx);
	if (keeper.cx < x)
		return x + way < TileMap::pxw ? x + way : x - distance - way;
	// Somebody right at the keeper's x lands here too and goes left if there is room.
	return x - way >= 1 ? x - way : x + distance + way;
}

} // namespace

void die()
{
	constexpr int well = 20, near = 200;
	const Ref<Npc> keeper = Travel::findNpc(Npc::KHU_VUC);
	const bool isNear =
		keeper && std::abs(keeper->cx - me().cx) <= near && std::abs(keeper->cy - me().cy) <= near;
	// Either item in the bag counts as a way back. With one, the moves below go to the lower edge
	// of the map; without one, except on the map numbered by `well`, the character stays at ground
	// height.
	const bool hasWayBack = hasInBag(37) || hasInBag(35);
	if (TileMap::mapID == well || (hasWayBack && !keeper)) {
		// The lower right corner of the map.
		Travel::moveAtOnce(TileMap::pxw, TileMap::pxh);
		return;
	}
	if (hasWayBack) {
		Travel::moveAtOnce(me().cx, TileMap::pxh);
		return;
	}
	if (isNear)
		Travel::moveAtOnce(awayFrom(*keeper), Travel::groundBelow(me().cx + near, me().cy));
	// Reads the position anew, for the move away from the keeper may have changed it.
	Travel::moveAtOnce(me().cx, Travel::groundBelow(me().cx, me().cy));
	Service::gI().openUIZone();
}

bool runCommand(const std::string& line)
{
	if (takeWish(line))
		return true;
	// For "k12" this is 1 and the next is 3, which gives the word "k" and the number 12. Where
	// nothing is found, the end of the line is used instead.
	const std::size_t end = std::min(line.find_first_of(" 0123456789"), line.size());
	// Digits must follow the word directly: "k 12" has none, so the zone is 0. Whatever stands
	// behind the digits is ignored.
	const std::size_t rest = std::min(line.find_first_not_of("0123456789", end), line.size());
	const std::string word = lowerCase(line.substr(0, end));
	const auto command = std::ranges::find(commands, word, [](const auto& each) { return each.word; });
	const auto number = numberIn(line.substr(end, rest - end));
	// The order matters: `command` may be dereferenced only after it is known not to be the end.
	if (command == std::end(commands) || (command->needsNumber && !number))
		return false;
	command->run(number.value_or(0));
	return true;
}

} // namespace vestarn::Code
