/*
 * Runs a hero's daily orders, one for each entry of kinds, and its single glory order, from taking
 * to reward. A goal of 0 means that none is under way. takeOrder sets the goal, orderProgress
 * raises the count when a fitting beast falls, and handIn pays once the count has reached the
 * goal. Clearing an order keeps only done, which is held against the daily limit and, for glory,
 * picks the next deed.
 */
#include "practice/Play.h"

#include <algorithm>
#include <utility>

/** Orders of the day: so many monsters of one kind, and a few of the strong ones. */
namespace practice {

namespace {

enum Option { Take, GiveUp, HandIn, GoThere };

constexpr struct {
	int goal, aDay;
	int rank; ///< of the monsters
	int experience, coins;
	std::string_view name, description, allDone;
} kinds[] = {
	{10, 20, 0, 500, 200, "Nhiệm vụ mỗi ngày", "Dọn bớt quái quanh đây cho dân đi chợ.",
	 "Hôm nay con đã làm hết nhiệm vụ. Mai quay lại nhé."},
	{1, 5, 3, 3000, 1000, "Truy bắt Tà Thú", "Có con thú dữ đang quấy phá.",
	 "Nhiệm vụ truy bắt Tà Thú hôm nay đã hết. Mai quay lại nhé."},
};

/** The strongest kind that the hero can take on, and where it lives. */
const PlaceRow& preyFor(const Hero& hero, int rank)
{
	const auto isFit = [&](const PlaceRow& row) {
		return row.kind == Monster && monster(row.id)->rank == rank &&
			   !monster(row.id)->boss; // a match for a party, not for one hero
	};
	// Puts what the hero can take on above what it can't. For a hero of level 20, monsters of
	// level 18, 21 and 25 become 18, 21 and -25, so 21 wins. If all are too strong, the minus sign
	// lets the weakest of them win.
	const auto levelOf = [&](const PlaceRow& row) {
		const int level = monster(row.id)->level;
		return level <= hero.level() + 1 ? level : -level;
	};
	const PlaceRow* best = nullptr;
	// Of equals the earlier row stays. The result is a reference, so the table must hold at least
	// one fitting monster for each rank in kinds.
	for (const PlaceRow& row : placeRows())
		if (isFit(row) && (!best || levelOf(row) > levelOf(*best)))
			best = &row;
	return *best;
}

constexpr int gloryCoins = 50, fameOfOrder = 5, fameOfGlory = 10;

/** What counts for glory, in turn, but only with the weapon in hand that the order names. */
constexpr struct {
	std::string_view name;
	int goal, leastRank;
} gloryDeeds[] = {{"Kiếm Yên từ quái", 5, 0}, {"Hạ quái Tinh Anh", 2, 1}};

// With done at 0 or 2 it is the first deed, at 1 the second. Only handing in raises done, so the
// deed stays the same while an order is under way.
const auto& deedOf(const Order& glory) { return gloryDeeds[glory.done % std::size(gloryDeeds)]; }

std::string progressOf(const Order& glory)
{
	return std::string(deedOf(glory).name) + " " + std::to_string(glory.count) + "/" +
		   std::to_string(glory.goal);
}

void takeOrder(Realm& realm, Figure& figure, int npc, int kind)
{
	const auto& rules = kinds[kind];
	Order& order = figure.hero->orders[kind];
	if (order.goal > 0)
		return say(realm, figure, npc, "Con làm xong việc đang nhận đã.");
	if (ordersLeft(realm, *figure.hero, kind).left == 0)
		return say(realm, figure, npc, rules.allDone);
	const PlaceRow& prey = preyFor(*figure.hero, rules.rank);
	order = {.monster = prey.id, .map = prey.map, .goal = rules.goal, .done = order.done};
	sendOrder(realm, figure, kind);
	say(realm, figure, npc, rules.description);
}

// Serves giving up as well as handing in. It doesn't raise done, so an order given up costs none
// of the day's.
void end(Realm& realm, Figure& figure, int kind)
{
	figure.hero->orders[kind] = {.done = figure.hero->orders[kind].done};
	realm.tell(figure, Out(code::CLEAR_TASK_ORDER).b(kind));
}

void handIn(Realm& realm, Figure& figure, int npc, int kind)
{
	Order& order = figure.hero->orders[kind];
	if (order.goal == 0 || order.count < order.goal)
		return say(realm, figure, npc, "Việc chưa xong mà.");
	realm.beginDay(*figure.hero);
	// Has to come before end, which carries done over into the cleared order, and after beginDay,
	// as in ordersLeft, so that it counts for the day of handing in.
	++order.done;
	gainFame(realm, figure, fameOfOrder);
	end(realm, figure, kind);
	questProgress(realm, figure, Deliver, kind);
	figure.hero->xu += kinds[kind].coins;
	sendMoney(realm, figure);
	gainExperience(realm, figure, kinds[kind].experience);
	say(realm, figure, npc, "Làm tốt lắm!");
}

/** The same one until it is handed in. */
void tellOfGlory(Realm& realm, Figure& figure, int npc)
{
	Order& glory = figure.hero->glory;
	const ItemRow* const weapon = item(figure.hero->worn[Weapon].item);
	if (glory.goal == 0 && !weapon)
		return say(realm, figure, npc, "Cầm vũ khí lên đã.");
	// The weapon worn now is bound to the order. Later calls only show the progress, with the
	// weapon's name taken from the order, whatever the hero wears by then.
	if (glory.goal == 0)
		glory = {.weapon = weapon->id, .goal = deedOf(glory).goal, .done = glory.done};
	const std::string needed = "\n- Sử dụng " + std::string(item(glory.weapon)->name);
	realm.tell(figure, Out(code::ALERT_MESSAGE).U("Danh vọng").U(progressOf(glory) + needed));
}

void handInGlory(Realm& realm, Figure& figure, int npc)
{
	Order& glory = figure.hero->glory;
	if (glory.goal == 0 || glory.count < glory.goal)
		return say(realm, figure, npc, "Việc chưa xong mà.");
	glory = {.done = glory.done + 1};
	figure.hero->xu += gloryCoins;
	gainFame(realm, figure, fameOfGlory);
	sendMoney(realm, figure);
	say(realm, figure, npc, "Vẻ vang lắm!");
}

void gloryProgress(Realm& realm, const Figure& figure, const Beast& beast)
{
	Order& glory = figure.hero->glory;
	// Without an order the goal is 0, which no count is below, so the first test turns that case
	// away too.
	if (glory.count >= glory.goal || beast.rank < deedOf(glory).leastRank ||
		figure.hero->worn[Weapon].item != glory.weapon)
		return;
	++glory.count;
	realm.tell(figure, Out(code::SERVER_ALERT).U(progressOf(glory)));
}

} // namespace

OrderCount ordersLeft(const Realm& realm, Hero& hero, int kind)
{
	realm.beginDay(hero);
	// With 3 of 20 done, 17 are left.
	return {std::max(0, kinds[kind].aDay - hero.orders[kind].done), kinds[kind].aDay};
}

void sendOrder(Realm& realm, const Figure& figure, int kind)
{
	const Order& order = figure.hero->orders[kind];
	if (order.goal == 0)
		return;
	realm.tell(figure, Out(code::GET_TASK_ORDER)
						   .b(kind)
						   .i(order.count)
						   .i(order.goal)
						   .U(kinds[kind].name)
						   .U(kinds[kind].description)
						   .b(order.monster)
						   .b(order.map));
}

// The option is the place of the answer in the menu, in the order of Option; a number past GoThere
// does nothing.
void handleOrder(Realm& realm, Figure& figure, int npc, int kind, std::size_t option)
{
	const Order& order = figure.hero->orders[kind];
	switch (option) {
	case Take: return takeOrder(realm, figure, npc, kind);
	case GiveUp: return end(realm, figure, kind);
	case HandIn: return handIn(realm, figure, npc, kind);
	case GoThere:
		return order.goal > 0 ? goTo(realm, figure, order.map)
							  : say(realm, figure, npc, "Con chưa nhận việc.");
	}
}

void handleGlory(Realm& realm, Figure& figure, int npc, std::size_t option)
{
	constexpr std::size_t handsIn = 1;
	if (option == handsIn)
		handInGlory(realm, figure, npc);
	else
		tellOfGlory(realm, figure, npc);
}

void orderProgress(Realm& realm, Figure& figure, const Beast& beast)
{
	gloryProgress(realm, figure, beast);
	// One beast may count for glory and for an order. Only its id is compared, so it counts on
	// whatever map it falls, not just on the one that the order names.
	for (int kind = 0; kind < static_cast<int>(std::size(kinds)); ++kind)
		if (Order& order = figure.hero->orders[kind];
			order.goal > order.count && order.monster == beast.row->id) {
			++order.count;
			realm.tell(figure, Out(code::GET_TASK_UPDATE).b(kind).i(order.count));
		}
}

} // namespace practice
