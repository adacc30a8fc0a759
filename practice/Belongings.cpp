/*
 * Carries out what players do with their bag, box, worn things and coins. The handlers in the
 * table at the end read a request, change the Hero and answer with the cells and amounts concerned
 * rather than with everything. Cell numbers from the client pass a range check before use, mostly
 * in stackAt(); wear(), consume() and openEnvelope() have none of their own and rely on use().
 * give(), take() and sendMoney() do the same work for other parts of the game, with the messages
 * included.
 */
#include "practice/Crafts.h"
#include "practice/Play.h"

#include <algorithm>

namespace practice {

namespace {

// The pointer leads into the cells themselves: what is done through it changes the bag or box, and
// it shows whatever the cell holds later.
Stack* stackAt(Cells& cells, std::size_t cell)
{
	return cell < cells.size() && !cells[cell].empty() ? &cells[cell] : nullptr;
}

void sendPart(Realm& realm, const Figure& figure, ItemType slot)
{
	if (slot == Pet)
		for (const Figure* other : figure.place->figures)
			showPet(realm, figure, *other);
	struct Row {
		ItemType slot;
		Code code;
	};
	// Others are told of these slots alone; for the remaining ones, the pet aside, nothing is
	// sent.
	constexpr Row shown[] = {
		{Weapon, code::PLAYER_LOAD_VUKHI}, {Shirt, code::PLAYER_LOAD_AO}, {Trousers, code::PLAYER_LOAD_QUAN}};
	const auto row = std::ranges::find(shown, slot, &Row::slot);
	if (row == std::end(shown))
		return;
	const Hero& hero = *figure.hero;
	realm.tellAll(*figure.place,
				  Out(row->code).i(figure.id).l(hero.hp).l(hero.maxHp()).s(0).s(0).s(hero.partOf(slot)),
				  &figure);
}

void wear(Realm& realm, Figure& figure, int cell)
{
	Hero& hero = *figure.hero;
	Stack& taken = hero.bag[static_cast<std::size_t>(cell)];
	const ItemRow& row = taken.row();
	if (row.gender != Anyone && row.gender != hero.gender)
		return dialog(realm, figure, "Trang bị này không hợp với bạn.");
	// A hero of level 0 may wear things of level 1.
	if (row.level > std::max(1, hero.level()))
		return dialog(realm, figure, "Bạn chưa đủ cấp để mặc trang bị này.");
	// Locked before the exchange, so the piece stays locked after it is taken off and can't be
	// sold to others. After the swap, taken is the piece worn before, or an empty cell.
	taken.locked = true;
	std::swap(taken, hero.worn[row.type]);
	Out out(code::ITEM_USE);
	out.b(cell);
	writeLimits(out, hero);
	realm.tell(figure, out.s(0).s(0));
	sendPart(realm, figure, row.type);
	questProgress(realm, figure, Wear, row.id);
	// A piece that is already improved when put on counts for the quest too, not just the
	// improving itself.
	if (const auto kind = kindOf(row); kind && hero.worn[row.type].upgrade > 0)
		questProgress(realm, figure, Improve, questTargetOf(*kind));
}

void eat(Realm& realm, Figure& figure, int power)
{
	constexpr Ms lasts = 2 * 60'000;
	putState(realm, figure, fed, lasts, power);
}

void consume(Realm& realm, Figure& figure, int cell)
{
	Hero& hero = *figure.hero;
	// The row is fetched first, because take() may empty the cell and it is still needed for the
	// effect and the quest.
	const ItemRow& row = hero.bag[static_cast<std::size_t>(cell)].row();
	take(realm, figure, cell, 1);
	if (row.type == Food) {
		eat(realm, figure, row.power);
	} else {
		(row.type == MpPotion ? hero.mp : hero.hp) += row.power;
		hero.hp = std::min(hero.hp, hero.maxHp());
		hero.mp = std::min(hero.mp, hero.maxMp());
		sendHealth(realm, figure);
	}
	questProgress(realm, figure, Use, row.id);
}

/** On average it holds what it has cost. */
void openEnvelope(Realm& realm, Figure& figure, int cell)
{
	// The middle of the range is 100, so moving one bound means moving the other against it to
	// keep the average.
	constexpr int least = 20, most = 180;
	const int yen = realm.roll(least, most);
	take(realm, figure, cell, 1);
	figure.hero->yen += yen;
	sendMoney(realm, figure);
	notice(realm, figure, "Bao lì xì có " + std::to_string(yen) + " yên.");
}

void use(Realm& realm, Figure& figure, In& in)
{
	constexpr int wayHome = 151, envelope = 242;
	const int cell = in.ub();
	const Stack* stack = stackAt(figure.hero->bag, static_cast<std::size_t>(cell));
	if (!stack || figure.dead())
		return;
	// These comparisons depend on the order of ItemType: what is worn stands before HpPotion, and
	// what is consumed from there up to Food. A new type in the wrong place would be put on or
	// eaten.
	if (stack->row().type < HpPotion)
		return wear(realm, figure, cell);
	if (stack->row().type <= Food)
		return consume(realm, figure, cell);
	if (isMount(stack->row()))
		return mount(realm, figure, cell);
	// Quests are asked before the items with a fixed purpose and before the refusal, and if one
	// makes use of the item, nothing else happens to it.
	if (useForQuest(realm, figure, cell))
		return;
	if (stack->item == envelope)
		return openEnvelope(realm, figure, cell);
	if (stack->item != wayHome)
		return dialog(realm, figure, "Vật phẩm này chưa dùng được ở đây.");
	take(realm, figure, cell, 1);
	goHome(realm, figure);
}

void takeOff(Realm& realm, Figure& figure, In& in)
{
	Hero& hero = *figure.hero;
	const std::size_t slot = in.ub();
	if (slot >= hero.worn.size() || hero.worn[slot].empty())
		return;
	// The piece needs a cell that is quite empty, since the swap puts the content of that cell on
	// the body.
	const auto free = std::ranges::find_if(hero.bag, &Stack::empty);
	if (free == hero.bag.end())
		return dialog(realm, figure, "Hành trang đã đầy.");
	std::swap(*free, hero.worn[slot]);
	Out out(code::ITEM_BODY_TO_BAG);
	writeLimits(out, hero);
	out.s(0).s(0).b(static_cast<int>(slot)).b(static_cast<int>(free - hero.bag.begin())).s(hero.head);
	realm.tell(figure, std::move(out));
	sendPart(realm, figure, static_cast<ItemType>(slot));
}

/** Between bag and box; the answer names the cell that was left and the one that was found. */
void move(Realm& realm, Figure& figure, In& in, Cells& from, Cells& to, Code answer)
{
	const std::size_t cell = in.ub();
	const Stack* stack = stackAt(from, cell);
	if (!stack)
		return;
	const int target = cellFor(to, *stack);
	if (target < 0)
		return dialog(realm, figure, "Không còn chỗ trống.");
	Stack& there = to[static_cast<std::size_t>(target)];
	// cellFor() may choose a cell with goods to add to. The arriving stack replaces the one there,
	// so its quantity is noted first: 3 moved onto 5 become 8.
	const int already = there.empty() ? 0 : there.quantity;
	there = std::exchange(from[cell], {});
	there.quantity += already;
	realm.tell(figure, Out(answer).b(static_cast<int>(cell)).b(target));
}

void toBox(Realm& realm, Figure& figure, In& in)
{
	move(realm, figure, in, figure.hero->bag, figure.hero->box, code::ITEM_BAG_TO_BOX);
}

void toBag(Realm& realm, Figure& figure, In& in)
{
	move(realm, figure, in, figure.hero->box, figure.hero->bag, code::ITEM_BOX_TO_BAG);
}

void sortBag(Realm& realm, Figure& figure, In&)
{
	sortCells(figure.hero->bag);
	// The answer carries no cells, so the client has to arrive at the same order by itself.
	realm.tell(figure, Out(code::BAG_SORT));
}

void sortBox(Realm& realm, Figure& figure, In&)
{
	sortCells(figure.hero->box);
	realm.tell(figure, Out(code::BOX_SORT));
}

void moveCoins(Realm& realm, Figure& figure, In& in, int& from, int& to, Code answer)
{
	const int coins = in.i();
	// Less than one is refused as well: a negative amount would move coins the other way, past the
	// check of the purse they come from.
	if (coins < 1 || coins > from)
		return dialog(realm, figure, "Bạn không đủ xu.");
	from -= coins;
	to += coins;
	realm.tell(figure, Out(answer).i(coins));
}

void coinsIn(Realm& realm, Figure& figure, In& in)
{
	moveCoins(realm, figure, in, figure.hero->xu, figure.hero->xuInBox, code::BOX_COIN_IN);
}

void coinsOut(Realm& realm, Figure& figure, In& in)
{
	moveCoins(realm, figure, in, figure.hero->xuInBox, figure.hero->xu, code::BOX_COIN_OUT);
}

void tellNew(Realm& realm, const Figure& figure, int cell, const Stack& stack)
{
	Out out(code::ITEM_BAG_ADD);
	out.b(cell).s(stack.item).z(stack.locked);
	// The upgrade is in the packet just for these kinds, so its length depends on the item.
	if (isWearableOrGem(stack.row()))
		out.b(stack.upgrade);
	realm.tell(figure, out.z(false).s(stack.quantity));
}

void split(Realm& realm, Figure& figure, In& in)
{
	Cells& bag = figure.hero->bag;
	// Cell and quantity are read in separate statements, as each read advances the packet and
	// their order must hold.
	Stack* stack = stackAt(bag, in.ub());
	const int quantity = in.i();
	const auto free = std::ranges::find_if(bag, &Stack::empty);
	// At least one piece must stay behind, so splitting off the whole stack is refused.
	if (!stack || quantity < 1 || quantity >= stack->quantity || free == bag.end())
		return dialog(realm, figure, "Không tách được.");
	// The rest is copied with all its properties and then gets its own quantity: 4 of 10 leave 6
	// and 4. A free cell is used directly, because cellFor() could put the part back where it came
	// from.
	stack->quantity -= quantity;
	*free = *stack;
	free->quantity = quantity;
	realm.tell(figure,
			   Out(code::ITEM_BAG_REFRESH).b(static_cast<int>(stack - bag.data())).s(stack->quantity));
	tellNew(realm, figure, static_cast<int>(free - bag.begin()), *free);
}

constexpr PlayRow rows[] = {
	{code::ITEM_USE, use},          {code::ITEM_BODY_TO_BAG, takeOff}, {code::ITEM_BAG_TO_BOX, toBox},
	{code::ITEM_BOX_TO_BAG, toBag}, {code::BAG_SORT, sortBag},         {code::BOX_SORT, sortBox},
	{code::BOX_COIN_IN, coinsIn},   {code::BOX_COIN_OUT, coinsOut},    {code::ITEM_SPLIT, split},
};

} // namespace

// Without room it returns false, having changed and sent nothing, so telling the player is left to
// the caller. Goods that join a stack are announced by the added quantity, those in an empty cell
// with all their data.
bool give(Realm& realm, Figure& figure, const Stack& stack)
{
	const int cell = cellFor(figure.hero->bag, stack);
	if (cell < 0)
		return false;
	Stack& there = figure.hero->bag[static_cast<std::size_t>(cell)];
	if (there.empty()) {
		there = stack;
		tellNew(realm, figure, cell, stack);
	} else {
		there.quantity += stack.quantity;
		realm.tell(figure, Out(code::ITEM_BAG_ADD_QUANTITY).b(cell).s(stack.quantity));
	}
	questProgress(realm, figure, Collect, stack.item);
	return true;
}

// The caller vouches for the cell and for the quantity in it. At zero the whole cell is cleared,
// so references to its stack then show an empty one.
void take(Realm& realm, Figure& figure, int cell, int quantity)
{
	Stack& stack = figure.hero->bag[static_cast<std::size_t>(cell)];
	stack.quantity -= quantity;
	if (stack.quantity <= 0)
		stack = {};
	realm.tell(figure, Out(code::ITEM_USE_UPTOUP).b(cell).s(quantity));
}

void sendMoney(Realm& realm, const Figure& figure)
{
	const Hero& hero = *figure.hero;
	// This packet has health and mana besides the money, so they are sent along unchanged.
	realm.tell(figure,
			   Out(code::ME_LOAD_INFO).i(hero.xu).i(hero.yen).i(hero.luong).l(hero.hp).l(hero.mp).b(0));
}

std::span<const PlayRow> belongingRows() { return rows; }

} // namespace practice
