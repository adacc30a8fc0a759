/*
 * Does the chores of a quest step: joins a school and spends its points, wears and upgrades
 * equipment, buys food and uses or fetches quest items. A method mostly does the next missing
 * thing and returns, and repeated calls carry the chore on by looking again at what is worn, in
 * the bag or in the box. Items are used through use, which stops when repeating has changed
 * nothing, and trouble is reported through tellProblem. Between calls just the escort's two times
 * and the piece laid down for an upgrade are remembered.
 */
#include <algorithm>
#include <cstdlib>
#include <functional>
#include <optional>
#include <utility>
#include <vector>

#include "autoplay/CLock.h"
#include "autoplay/Code.h"
#include "autoplay/Patience.h"
#include "autoplay/tasks/AutoTask.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "chars/CharPoints.h"
#include "chars/Skill.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "data/Item.h"
#include "data/SkillRecords.h"
#include "data/WorldRecords.h"
#include "gamescreen/Combat.h"
#include "gamescreen/GameTables.h"
#include "gamescreen/Screen.h"
#include "itempanels/Bag.h"
#include "itempanels/ItemInfo.h"
#include "itempanels/Stones.h"
#include "net/Service.h"
#include "panels/Panel.h"
#include "world/Npc.h"
#include "world/TileMap.h"

/** School, equipment, shopping and quest items: what a quest asks for besides talks and fights. */
namespace vestarn {

namespace {

constexpr int village = 22;
constexpr int sword = 194, firstFood = 23;
constexpr int shortPause = 400;

/** By the number of the class; 0 is nobody. */
constexpr struct School {
	// The position of a row is the class number, by which ownSchool picks it, so the rows must
	// keep their order and the empty one its place.
	const char* code;
	int map, head, entry; // where one joins it
	int book, firstSkill, potential;
} schools[] = {
	{"", -1, -1, -1, -1, -1, -1},
	{"kiem", 1, Npc::CHU_NHIEM_HOA, 0, 40, 1, 0},
	{"tieu", 1, Npc::CHU_NHIEM_HOA, 1, 49, 10, 3},
	{"kunai", 72, Npc::CHU_NHIEM_THUY, 0, 58, 19, 0},
	{"cung", 72, Npc::CHU_NHIEM_THUY, 1, 67, 28, 3},
	{"dao", 27, Npc::CHU_NHIEM_GIO, 0, 76, 37, 0},
	{"quat", 27, Npc::CHU_NHIEM_GIO, 1, 85, 46, 3},
};

int classOf(const Char& me) { return me.nClass ? me.nClass->classId : 0; }

/** None without a class. */
const School* ownSchool()
{
	const int id = classOf(*Char::getMyChar());
	// A class number beyond the table gives null as well, so callers check the result before they
	// use a row.
	return id >= 1 && id < std::ssize(schools) ? &schools[id] : nullptr;
}

/** What the class begins with; the first attack that is taught where it is another one. */
int firstSkill(const Char& me, const School& school)
{
	// Needs a class: raiseSkill calls this after ownSchool has found one. The usual id also stands
	// when no attack is taught at all.
	const auto& taught = me.nClass->skillTemplates;
	const auto isUsual = [&](const auto& each) { return each->id == school.firstSkill; };
	const auto isAttack = [](const auto& each) { return each->type == Skill::SKILL_CLICK_USE_ATTACK; };
	const auto other = std::ranges::find_if(taught, isAttack);
	return std::ranges::any_of(taught, isUsual) || other == taught.end() ? school.firstSkill : (*other)->id;
}

Ref<Item> itemIn(const Array<Ref<Item>>& items, int id)
{
	// The list itself may be missing, as the box is until its contents have come; that counts as
	// not found.
	if (items)
		for (const auto& item : items)
			if (item && item->template_ && item->template_->id == id)
				return item;
	return nullptr;
}

Ref<Item> worn(int id) { return itemIn(OwnChar::items().body, id); }
Ref<Item> stored(int id) { return itemIn(OwnChar::items().box, id); }

using Clock::takeTurn;

// --- equipment to upgrade ---

enum Category { weapon = 1, adornment, clothes };

bool isOf(const Ref<Item>& item, int category)
{
	if (!item)
		return false;
	switch (category) {
	case weapon: return item->isTypeWeapon();
	case adornment: return item->isTypeAdorn();
	case clothes: return item->isTypeClothe();
	default: return false;
	}
}

/** An upgrade serves about as much as a level. */
int strengthOf(const Item& item) { return item.template_->level + item.upgrade; }

/** The steps want something upgraded, so that comes first. */
std::pair<bool, int> useForStep(const Item& item) { return {item.upgrade > 0, strengthOf(item)}; }

/** Of equals what is at hand. */
template <class Worth>
Ref<Item> bestOf(const Char& me, int category, Worth worth)
{
	constexpr int anyGender = 2;
	const auto isFor = [&](const ItemTemplate& kind) {
		return (kind.gender == anyGender || kind.gender == me.cgender) && kind.level <= me.clevel;
	};
	// With useForStep a level 10 piece at +1 beats a level 30 piece at +0, as the first half of
	// the pair decides. With strengthOf they count 11 and 30, and the other one wins.
	Ref<Item> best;
	// The bag is searched first and an equal does not replace what was found, so a tie stays with
	// the piece in the bag.
	for (const auto* items : {&me.items->bag, &me.items->body})
		for (const auto& item : *items)
			if (isOf(item, category) && isFor(*item->template_) && (!best || worth(*item) > worth(*best)))
				best = item;
	return best;
}

bool isEnough(const Array<Ref<Item>>& crystals, int category)
{
	// The sum over the whole bench must reach this; empty cells add nothing.
	constexpr int enough = 80;
	int percent = 0;
	for (const auto& crystal : crystals)
		if (crystal)
			percent +=
				category == weapon ? crystal->getPercentUpgradeVuKhi(0) : crystal->getPercentUpgradeDoLeft(0);
	return percent >= enough;
}

/** As many as fit there. */
Array<Ref<Item>> onBench(const std::vector<Ref<Item>>& crystals)
{
	constexpr std::size_t cells = 18;
	// The bench has 18 cells in any case; those without a crystal stay null.
	Array<Ref<Item>> bench(cells);
	std::ranges::copy_n(crystals.begin(), std::min(cells, crystals.size()), bench.begin());
	return bench;
}

/** Of all sets that are enough the one that is worth least; else the best that fit on the bench. */
Array<Ref<Item>> crystals(int category)
{
	std::vector<Ref<Item>> found;
	for (const auto& item : OwnChar::items().bag)
		if (item && item->isTypeCrystal())
			found.push_back(item);
	// The dearest come first, by their place among the known crystals, so when they don't all fit
	// it is the cheapest that are left out.
	std::ranges::stable_sort(found, std::greater{}, [](const Ref<Item>& crystal) {
		return Stones::entry(GameScr::crystals, crystal->template_->id);
	});
	// Tries to do without each crystal in turn, from the dearest down. With 50, 40 and 40 percent
	// the 50 goes, as 80 remains; each 40 is then needed and put back. When even all are too few,
	// every one is put back. The iterators from erase and insert must be used, as both calls
	// invalidate the old one.
	for (auto dearest = found.begin(); dearest != found.end();) {
		const Ref<Item> spared = *dearest;
		dearest = found.erase(dearest);
		if (!isEnough(onBench(found), category))
			dearest = std::next(found.insert(dearest, spared));
	}
	return onBench(found);
}

// --- flowing water ---

struct Spot {
	int x, y;
};

std::optional<Spot> nearestWater(const Char& me)
{
	const auto way = [&](const Spot& spot) { return std::abs(spot.x - me.cx) + std::abs(spot.y - me.cy); };
	std::optional<Spot> nearest;
	for (int row = 0; row < TileMap::tmh; row++)
		for (int column = 0; column < TileMap::tmw; column++) {
			// The middle of the tile and its lower edge: with tiles of 24, column 2 in row 3 gives
			// 60 and 96. The test below uses the upper edge, since the lower one already belongs
			// to the next row.
			const Spot spot{column * TileMap::size + TileMap::size / 2, (row + 1) * TileMap::size};
			if (TileMap::tileTypeAt(spot.x, row * TileMap::size, TileMap::T_WATERFLOW) &&
				(!nearest || way(spot) < way(*nearest)))
				nearest = spot;
		}
	return nearest;
}

} // namespace

Ref<Item> AutoTask::itemInBag(int id) { return itemIn(OwnChar::items().bag, id); }

bool AutoTask::use(Script& script, const Ref<Item>& item, int milliseconds)
{
	const Ref<Task>& quest = Char::getMyChar()->taskMaint;
	// The quantity is part of it, so eating from a stack counts as progress even while the quest
	// stands still.
	const std::string state = text(TileMap::visits, ' ', item->quantity, ' ', taskId(), ' ', stepOfQuest(),
								   ' ', quest ? quest->count : -1);
	if (!Patience::allows(item->template_->name, state))
		return false;
	Service::gI().useItem(item->indexUI);
	awaitQuest(script, milliseconds);
	return true;
}

/** The bag has a free cell; else the player reads what is awaited. */
bool AutoTask::hasRoom()
{
	if (Bag::isFull())
		waitFor("chỗ trống trong hành trang");
	return !Bag::isFull();
}

/** What is sold or stored there. */
void AutoTask::openPanel(Script& script, int typeUI)
{
	constexpr int patience = 5'000;
	// Returns nothing about success: callers look afterwards whether the goods are there.
	Service::gI().requestItem(typeUI);
	CLock::awaitGoods(script, typeUI, patience);
}

// --- school ---

/** Joins the chosen one. */
void AutoTask::joinSchool(Script& script)
{
	constexpr int undressing = 1'000, patience = 5'000, joining = 1;
	// The sword comes off first, and joining waits for a later run in which it is seen to be gone.
	// Without a free cell it stays on.
	if (const Ref<Item> item = worn(sword)) {
		if (hasRoom())
			Service::gI().itemBodyToBag(item->indexUI);
		return script.sleep(undressing);
	}
	const auto school =
		std::ranges::find_if(schools, [&](const School& each) { return school_ == each.code; });
	// With a code that is not in the table nothing happens.
	if (school == std::end(schools) || !reach(script, school->map))
		return;
	if (!talkInMenuBelow(script, school->head, joining, school->entry))
		return;
	constexpr int certain = 1; // whoever is asked whether that is meant may doubt first
	// Entry 1 is to be chosen, so the menu needs two. The class is checked after the wait, as the
	// school may have taken the character in meanwhile.
	if (NpcTalk::awaitMenu(script, certain + 1, NpcTalk::patience) && !ownSchool()) {
		NpcTalk::hideMenu();
		Service::gI().menu(school->head, certain, 0);
	}
	awaitQuest(script, patience);
}

/** Reads the book of the class, which may lie in the box. */
void AutoTask::readSkillBook(Script& script)
{
	const School* const school = ownSchool();
	if (!school)
		return tellProblem(
			text("Không xác định được sách võ công cho lớp ", classOf(*Char::getMyChar()), "."), playersWork);
	if (const Ref<Item> book = itemInBag(school->book)) {
		use(script, book, shortWait);
		return;
	}
	if (!hasRoom())
		return;
	waitFor("sách võ công");
	// Any village will do; from elsewhere it goes to this one.
	if (!Char::isInVillage()) {
		reach(script, village);
		return;
	}
	if (!Travel::findNpc(Npc::THU_KHO) || !talkTo(script, Npc::THU_KHO, NpcWords::none()))
		return;
	// The contents of the box are unknown until asked for, and without this a stored book would be
	// reported as missing.
	if (!OwnChar::items().box)
		openPanel(script, Item::UI_BOX);
	const Ref<Item> book = stored(school->book);
	if (!book)
		return tellProblem(text("Thiếu sách võ công ID ", school->book, " trong hành trang và rương."),
						   "sách võ công");
	// Just moves the book; a later call finds it in the bag and reads it.
	Service::gI().itemBoxToBag(book->indexUI);
	script.sleep(shortPause);
}

/** Without a point to spend it trains for the next one. */
void AutoTask::raiseSkill(Script& script)
{
	constexpr int leastLevel = 11;
	const Char& me = *Char::getMyChar();
	const School* const school = ownSchool();
	// This does not end the method: below level 11 it goes on to train, even with points to spend.
	if (me.clevel < leastLevel)
		tellProblem("Auto luyện đến cấp 11 rồi mới nâng kỹ năng. Bạn cũng có thể tự nâng trước.", "cấp 11");
	if (me.points->ofSkills < 1 || me.clevel < leastLevel || !school)
		return train(script);
	// As long as the number of points stays the same, the last request has had no effect, and
	// Patience may refuse another.
	if (!Patience::allows("kỹ năng", text(me.points->ofSkills)))
		return;
	Service::gI().upSkill(firstSkill(me, *school), 1);
	awaitQuest(script, shortWait);
}

/** Health up to what the level needs, then the strength of the class. */
void AutoTask::raisePotential(Script& script)
{
	constexpr int health = 2, rows = 4, pause = 150;
	const Char& me = *Char::getMyChar();
	const School* const school = ownSchool();
	if (me.points->ofPotential < 1)
		return train(script);
	// Row 3 is the highest that is raised here, by the table above, so four rows must have come
	// from the server.
	if (!school || !me.points->potential || me.points->potential.length() < rows ||
		!Patience::allows("tiềm năng", text(me.points->ofPotential)))
		return;
	// At level 8 with health 30 and 12 points, 5 go into health to reach 35; the other 7 go to the
	// row of the class in a later call. From level 11 on the goal is 50.
	const int goal = me.clevel <= 10 ? 35 : 50, missing = goal - me.points->potential[health];
	if (missing > 0)
		Service::gI().upPotential(health, std::min<int>(me.points->ofPotential, missing));
	else
		Service::gI().upPotential(school->potential, me.points->ofPotential);
	script.sleep(pause);
}

// --- equipment ---

/** Wears the sword of the first lessons, from wherever it is. */
void AutoTask::wearWoodenSword(Script& script)
{
	constexpr int patience = 500, delivery = 800, answer = 700;
	constexpr int lostSword = 5;
	// Looks on the body, in the bag and in the box before it asks for a new one, so an existing
	// sword is used first.
	if (worn(sword))
		return awaitQuest(script, patience);
	if (const Ref<Item> item = itemInBag(sword)) {
		use(script, item, shortWait);
		return;
	}
	if (!hasRoom())
		return;
	if (!reach(script, village))
		return;
	// A box whose contents have not come counts as one without the sword, which leads on to the
	// keeper.
	if (const Ref<Item> item = stored(sword)) {
		Service::gI().itemBoxToBag(item->indexUI);
		return awaitQuest(script, delivery);
	}
	if (!Travel::findNpc(Npc::THU_KHO))
		tellProblem("Không tìm thấy Tajima để nhận lại kiếm gỗ.", "kiếm gỗ");
	else if (talkTo(script, Npc::THU_KHO, NpcWords::entry(lostSword)))
		tellProblem("Đang xin thủ kho phát lại kiếm gỗ.", "kiếm gỗ");
	awaitQuest(script, answer);
}

/** True while it sees to it that there is one in hand: nobody fights without. */
bool AutoTask::takeWeapon(Script& script)
{
	const Ref<Char> me = Char::getMyChar();
	if (Combat::hasWeapon(*me))
		return false;
	const Ref<Item> spare = bestOf(*me, weapon, strengthOf);
	if (spare && use(script, spare, shortWait))
		return true;
	// False means that the caller goes on as it is: a spare was refused, or a member of a school
	// has none. The wooden sword is for those without a class.
	if (spare || ownSchool())
		return false;
	wearWoodenSword(script);
	return true;
}

void AutoTask::wearAgain(Script& script)
{
	const Ref<Item> item = laidDown_.item.get();
	// A weak reference, so the piece may be gone. While the step is still the one it was laid down
	// for, it stays off.
	if (!item || laidDown_.step == observed_)
		return;
	// Cleared before the comparison, so there is one attempt, whether or not it is worn again.
	laidDown_ = {};
	const Ref<Item> worn = wornInPlaceOf(item);
	if (Bag::has(item) && worn && strengthOf(*item) > strengthOf(*worn))
		use(script, item, shortWait);
}

/** One piece of the category, to its first level; the crystals for it come first. */
void AutoTask::upgradeTaskEquipment(Script& script, int category)
{
	constexpr int stoneMap = 46, answer = 500, undressing = 500;
	const Ref<Char> me = Char::getMyChar();
	const Ref<Item> item = bestOf(*me, category, useForStep);
	if (!item)
		return tellProblem("Không tìm thấy trang bị phù hợp để nâng cấp nhiệm vụ.", "trang bị để nâng cấp");
	const bool isWorn = std::ranges::count(me->items->body, item) > 0;
	if (item->upgrade > 0 && !isWorn) {
		// Has to be noted before use, since afterwards the upgraded piece is the one worn in that
		// place.
		laidDown_ = {wornInPlaceOf(item), observed_};
		use(script, item, shortWait);
		return;
	}
	// Just for a piece not yet upgraded: short of crystals, it picks up and fights for them on the
	// stone map and comes back in a later run.
	if (item->upgrade == 0 && !isEnough(crystals(category), category)) {
		if (!reach(script, stoneMap))
			return;
		pickStone(script);
		return fightArmed(script, {});
	}
	if (!reach(script, village) || !Travel::findNpc(Npc::DA_LUYEN))
		return;
	// The smith is given a piece from the bag, so a worn one is taken off first. If that one is
	// upgraded already, the next run finds it in the bag and puts it on again above.
	if (isWorn) {
		if (hasRoom())
			Service::gI().itemBodyToBag(item->indexUI);
		return script.sleep(undressing);
	}
	if (!talkTo(script, Npc::DA_LUYEN, NpcWords::entry(0)))
		return;
	awaitQuest(script, answer);
	Panels::closeOwn(); // the player has not asked for the bench
	// The talk and the wait leave time for the bag to change, so the piece is looked up again, and
	// the crystals are chosen afresh for the request.
	if (bestOf(*me, category, useForStep) != item)
		return; // it has gone meanwhile
	Service::gI().upgradeItem(item, crystals(category), false);
	awaitQuest(script, shortWait);
}

// --- shopping ---

/** From the grocer, whose goods are asked for when they are not known: the simplest where that isn't sold. */
void AutoTask::buyFromGrocer(Script& script, int itemId, int count)
{
	constexpr int patience = 4'000;
	if (!talkTo(script, Npc::TAP_HOA, NpcWords::none()))
		return;
	const auto& goods = GameScr::gI().goods;
	if (!goods.get(Item::UI_GROCERY_LOCK))
		openPanel(script, Item::UI_GROCERY_LOCK);
	const auto sold = [&](int id) { return itemIn(goods.get(Item::UI_GROCERY_LOCK), id); };
	// The count holds for the substitute too. When neither is sold, nothing is bought.
	const Ref<Item> item = sold(itemId) ? sold(itemId) : sold(firstFood);
	if (!item)
		return;
	Service::gI().buyItem(item->typeUI, item->indexUI, count);
	CLock::awaitPurchase(script, patience);
}

/** The kind that suits the character, by the level from which it is eaten. */
int AutoTask::foodLevel()
{
	constexpr int everyday = 1, leastLevel = 10, highest = 130, best = 50;
	const int level = Char::getMyChar()->clevel;
	// Level 9 gives 1, level 34 gives 30, level 75 is capped at 50, and from 130 on it is 1 again.
	return level < leastLevel || level >= highest ? everyday : std::min(level / 10 * 10, best);
}

void AutoTask::buyMeal(Script& script)
{
	// foodLevel gives 1 or a ten up to 50, so the index runs from 0 to 5: level 34 gives 30 and
	// buys item 26. The cap in foodLevel and the length of this list belong together.
	constexpr int meals[] = {firstFood, 24, 25, 26, 27, 29}; // one for each ten levels
	buyFromGrocer(script, meals[foodLevel() / 10], itemInBag(firstFood) ? 1 : 2);
}

void AutoTask::eatMeal(Script& script)
{
	if (const Ref<Item> meal = itemInBag(firstFood))
		use(script, meal, shortWait);
	else
		buyFromGrocer(script, firstFood, 2);
}

// --- quest items ---

/** Somebody follows the character, slowly and to the left. */
void AutoTask::escortJaian(Script& script)
{
	constexpr int way = 33, stride = 36, edge = 8, breath = 250, answer = 1'200;
	constexpr std::int64_t pause = 2'800, patience = 180'000;
	// Off the map the escort counts as over, and the next arrival begins with the talk again.
	if (!reach(script, way)) {
		escortStartedAt_ = 0;
		return;
	}
	const std::int64_t now = Clock::steady();
	if (escortStartedAt_ == 0) {
		// Both times start together, so the first step waits the full 2.8 seconds. If the talk has
		// not gone through, the start stays 0 and is tried again.
		if (talkTo(script, Npc::CHAU_BA_REI, NpcWords::entry(0)))
			escortStartedAt_ = lastEscortMoveAt_ = now;
		return awaitQuest(script, answer);
	}
	waitFor("cháu bà Rei theo kịp");
	if (takeTurn(lastEscortMoveAt_, pause)) {
		// The ground is sought from two tiles above the character, so that it can also step up
		// onto higher ground.
		constexpr int climb = 2 * TileMap::size;
		const Char& me = *Char::getMyChar();
		// 36 to the left each time, but not beyond 8: from 30 it goes to 8.
		const int x = std::max(edge, me.cx - stride);
		Travel::moveAtOnce(x, Travel::groundBelow(x, me.cy - climb));
		script.sleep(breath);
	}
	if (now - escortStartedAt_ < patience)
		return;
	// Back to 0, so the next run talks to the NPC anew and the character may rest again.
	escortStartedAt_ = 0;
	tellProblem("Hộ tống Jaian chưa hoàn tất sau 3 phút. Auto sẽ thử bắt đầu lại khi nhiệm vụ cập nhật.",
				"cháu bà Rei theo kịp");
}

void AutoTask::useOneOf(Script& script, std::initializer_list<int> items, const char* missing)
{
	constexpr int pause = 1'200;
	// The order of the list is the order of preference, and one call uses one item.
	for (const int id : items)
		if (const Ref<Item> item = itemInBag(id)) {
			use(script, item, pause);
			return;
		}
	fetchTaskItem(script, missing);
}

void AutoTask::useWaterTaskItem(Script& script, int map, int itemId)
{
	constexpr int feet = 12, wait = 3'500;
	// The item comes before the way, so nobody walks to the water without it.
	if (!hasTaskItem(script, itemId) || !reach(script, map))
		return;
	const Char& me = *Char::getMyChar();
	// Looks 12 above the feet. nearestWater gives the lower edge of a tile, so with tiles of 24
	// the spot at 96 is tested at 84, inside the water tile and not in the row below.
	if (!TileMap::tileTypeAt(me.cx, me.cy - feet, TileMap::T_WATERFLOW)) {
		const auto water = nearestWater(me);
		if (!water)
			return tellProblem("Không tìm thấy ô nước hợp lệ trên map nhiệm vụ.", playersWork);
		Travel::moveAtOnce(water->x, water->y);
		script.sleep(shortPause);
	}
	useTaskItem(script, itemId, wait);
}

void AutoTask::useTaskItem(Script& script, int itemId, int milliseconds)
{
	if (const Ref<Item> item = itemInBag(itemId))
		use(script, item, milliseconds);
}

bool AutoTask::hasTaskItem(Script& script, int itemId)
{
	if (itemInBag(itemId))
		return true;
	fetchTaskItem(
		script, text("Thiếu vật phẩm nhiệm vụ ID ", itemId, ". Hãy nhận lại vật phẩm ở NPC giao nhiệm vụ."));
	return false;
}

/** Whoever has given the quest hands it over again: the bag may have been full. */
void AutoTask::fetchTaskItem(Script& script, const std::string& problem)
{
	tellProblem(problem, "vật phẩm nhiệm vụ");
	// Without a free cell the item could not be handed over, so the way is spared.
	if (!hasRoom())
		return;
	constexpr int giver = 0;
	const int npc = GameScr::tasks[taskId()][giver];
	// Read as an unsigned byte, so a map held as -100 is map 156. The task id indexes both tables
	// and must lie within them.
	if (reach(script, static_cast<std::uint8_t>(GameScr::mapTasks[taskId()][giver])))
		talkTo(script, npc, NpcWords::none());
}

} // namespace vestarn
