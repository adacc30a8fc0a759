/*
 * Moves items between bag, body, mounts and box, and keeps in step what follows from them: the
 * counts of potions and spin turns, the parts of the figure and the active options. The handlers
 * read the cells from a message and pass them to takeOff or move, while useItem picks the slot
 * from the item's type and goes through wear. All three helpers call checkCells before they change
 * a cell. An item carries its own cell and panel in indexUI and typeUI, so code that moves one has
 * to write these too.
 */
#include "chars/CharItems.h"

#include <algorithm>
#include <array>
#include <utility>

#include "chars/Char.h"
#include "chars/CharInfo.h"
#include "chars/CharLooks.h"
#include "chars/CharMounts.h"
#include "core/Guard.h"
#include "data/SocialRecords.h"
#include "gamescreen/Screen.h"
#include "itempanels/UnderWay.h"
#include "net/Message.h"
#include "world/Npc.h"
#include "world/TileMap.h"

/**
 * The server owns the items and says where each one goes. A message is read whole and both its places are
 * looked at before anything moves, so that no item is lost or there twice.
 */
namespace vestarn {

namespace {

constexpr int spinTurn = 340; // an item that turns a card of the lucky spin

using Cells = Array<Ref<Item>>;

void put(Cells& cells, int cell, const Ref<Item>& item, int typeUI)
{
	item->indexUI = cell;
	item->typeUI = typeUI;
	cells[cell] = item;
}

void checkCells(const Cells& from, int source, const Cells& to, int target)
{
	if (!from.has(source) || !from[source] || !from[source]->template_)
		throw MissingObject("an item to move");
	if (!to.has(target))
		outOfRange(target, to.length());
	// Comes last, when both cells have passed, so a refused move tells nothing.
	UnderWay::isTold(from[source]);
}

bool stacksWith(const Item& one, const Item& other)
{
	return one.template_->id == other.template_->id && one.isLock == other.isLock;
}

/** Between bag and box: onto a stack of the same, or into an empty cell. */
void move(Cells& from, int source, Cells& to, int target, int typeUI)
{
	checkCells(from, source, to, target);
	// Copies of the references, not references into the arrays: emptying the source cell would
	// otherwise turn item null before it is put down.
	const Ref<Item> item = from[source], there = to[target];
	// Still ahead of the first change, so a target taken by another kind leaves both cells as they
	// were.
	if (there && there->template_->id != item->template_->id)
		throw MissingObject("a free cell");
	from[source] = nullptr;
	if (there)
		there->quantity += item->quantity;
	else
		put(to, target, item, typeUI);
	countBag();
}

/** Puts it on; what was worn there takes its cell in the bag. */
void wear(Cells& bag, int cell, Cells& worn, int slot, int typeUI)
{
	checkCells(bag, cell, worn, slot);
	const Ref<Item> item = bag[cell];
	bag[cell] = nullptr;
	// The worn slot is emptied and its old item goes to the cell just cleared, so the swap needs
	// no spare cell in the bag.
	if (const Ref<Item> before = std::exchange(worn[slot], nullptr))
		put(bag, cell, before, Item::UI_BAG);
	// takeOff does not undo this, so an item once worn no longer stacks with an unlocked one of
	// its kind.
	item->isLock = true;
	put(worn, slot, item, typeUI);
}

void takeOff(Cells& worn, int slot, Cells& bag, int cell)
{
	checkCells(worn, slot, bag, cell);
	put(bag, cell, std::exchange(worn[slot], nullptr), Item::UI_BAG);
}

/** The same kinds come together, and no gaps stay in front. */
void sortCells(Cells& cells)
{
	for (int i = 0; i < cells.length(); i++)
		for (int j = i + 1; j < cells.length(); j++) {
			const Ref<Item>&into = cells[i], &other = cells[j];
			// Cells emptied by an earlier merge are skipped here. With 5, 3 and 2 of a kind, the
			// first cell takes the others in turn and ends with 10.
			if (!into || !other || !into->template_->isUpToUp || into->isExpires || other->isExpires ||
				!stacksWith(*into, *other))
				continue;
			into->quantity += other->quantity;
			cells[j] = nullptr;
		}
	// Stable, so the items that remain keep their order.
	std::ranges::stable_partition(cells, [](const Ref<Item>& item) { return static_cast<bool>(item); });
	// Merging and closing gaps shift the items, so each has to learn its new cell; the panel stays
	// the same and typeUI with it.
	for (int i = 0; i < cells.length(); i++)
		if (cells[i])
			cells[i]->indexUI = i;
}

void readBuffs(Char& c, myReader& in)
{
	c.eff5BuffHp = in.readShort();
	c.eff5BuffMp = in.readShort();
}

} // namespace

// Adds up the whole bag afresh instead of adjusting the old totals, so stacks of 20 and 5 give 25
// whatever stood there before.
void countBag()
{
	int health = 0, chakra = 0, turns = 0;
	for (const Ref<Item>& item : OwnChar::items().bag) {
		if (!item || !item->template_)
			continue;
		health += item->template_->type == Item::TYPE_HP ? item->quantity : 0;
		chakra += item->template_->type == Item::TYPE_MP ? item->quantity : 0;
		turns += item->template_->id == spinTurn ? item->quantity : 0;
	}
	GameScr::hpPotion = health;
	GameScr::mpPotion = chakra;
	GameScr::gI().spinsLeft = turns;
}

// Reads the slot as it is now, so it has to run after wear or takeOff. An emptied leg slot gives
// part 9 for gender 0 and part 0 otherwise; slots without a case leave the looks alone.
void wearPart(Char& c, int slot)
{
	const auto show = [&](std::int16_t& part, std::int16_t usual) {
		const Ref<Item>& item = c.items->body[slot];
		part = item && item->template_ ? item->template_->part : usual;
	};
	const DefaultParts usual = defaultParts(c.cgender);
	switch (slot) {
	case Item::TYPE_QUAN: return show(c.looks->leg, usual.legs);
	case Item::TYPE_AO: return show(c.looks->body, usual.body);
	case Item::TYPE_VUKHI: return show(c.looks->weapon, usual.weapon);
	}
}

// The cell must hold an item with a template, for the type is read before wear checks anything.
// For equipment the type is itself the slot on the body; mount types count from TYPE_MON0, so
// TYPE_MON0 + 2 goes to slot 2. Other types do nothing here.
void useItem(Char& me, int cell)
{
	const int type = me.items->bag[cell]->template_->type;
	if (type <= Item::TYPE_BODY_MAX) {
		wear(me.items->bag, cell, me.items->body, type, Item::UI_BODY);
		wearPart(me, type);
	} else if (type >= Item::TYPE_MON0 && type <= Item::TYPE_MON4) {
		const int slot = type - Item::TYPE_MON0;
		wear(me.items->bag, cell, me.items->mounts, slot, Item::UI_MON);
		me.items->mounts[slot]->indexUI = type; // as the server names them
		if (slot == CharMounts::mountSlot)
			rideWorn(me);
	}
}

void itemBodyToBag(Char& me, Message& msg)
{
	auto& in = msg.reader();
	me.readParam(msg);
	readBuffs(me, in);
	const int slot = in.readUnsignedByte(), cell = in.readUnsignedByte();
	const std::int16_t newHead = in.readShort();
	takeOff(me.items->body, slot, me.items->bag, cell);
	wearPart(me, slot);
	// The message has to bring the head, since wearPart has no case for it.
	me.looks->head = newHead;
	countBag();
}

void itemMonToBag(Char& me, Message& msg)
{
	auto& in = msg.reader();
	me.readParam(msg);
	readBuffs(me, in);
	const int slot = in.readUnsignedByte(), cell = in.readUnsignedByte();
	takeOff(me.items->mounts, slot, me.items->bag, cell);
	if (slot == CharMounts::mountSlot)
		rideWorn(me);
}

void itemBagToBox(Char& me, Message& msg)
{
	// The two reads run from left to right, so the first byte is the cell in the bag and the
	// second the one in the box.
	const int from = msg.reader().readUnsignedByte(), to = msg.reader().readUnsignedByte();
	move(me.items->bag, from, me.items->box, to, Item::UI_BOX);
}

void itemBoxToBag(Char& me, Message& msg)
{
	const int from = msg.reader().readUnsignedByte(), to = msg.reader().readUnsignedByte();
	move(me.items->box, from, me.items->bag, to, Item::UI_BAG);
}

void bagSort(Char& me)
{
	sortCells(me.items->bag);
	countBag();
}

// Needs no countBag, which looks at the bag alone.
void boxSort(Char& me) { sortCells(me.items->box); }

void clearTask(Char& me)
{
	constexpr int mark = 21;
	me.callEffTask(mark);
	me.taskMaint = nullptr;
	for (Ref<Item>& item : me.items->bag)
		if (item && item->template_ && item->template_->type >= Item::TYPE_TASK_SAVE &&
			item->template_->type <= Item::TYPE_TASK) {
			UnderWay::isTold(item);
			item = nullptr;
		}
	Npc::clearEffTask();
}

void kickOption(Item& item, int maxKick)
{
	constexpr int neededUpgrade[] = {4, 8, 12, 14, 16}; // for the option types 3 to 7
	int kicked = 0;
	for (const auto& option : item.options) {
		const int type = option->optionTemplate->type;
		// kicked goes up only at options of type 2, so with maxKick 1 the first of them is active
		// and the second is not. An upgrade of 12 reaches types 3 to 5, but not 6, which needs 14.
		// Options of other types end up inactive.
		option->active = (type == 2 && kicked++ < maxKick) ||
						 (type >= 3 && type <= 7 && item.upgrade >= neededUpgrade[type - 3]);
	}
}

void updateKickOption()
{
	const Char& me = *Char::getMyChar();
	constexpr std::array<int, 3> sets[] = {{Item::TYPE_NON, Item::TYPE_QUAN, Item::TYPE_NHAN},
										   {Item::TYPE_AO, Item::TYPE_GIAY, Item::TYPE_NGOCBOI},
										   {Item::TYPE_GANGTAY, Item::TYPE_LIEN, Item::TYPE_PHU}};
	for (const auto& set : sets) {
		const auto isWorn = [&](int slot) { return static_cast<bool>(me.items->body[slot]); };
		const auto worn = std::ranges::count_if(set, isWorn);
		// Each worn piece gets one option of type 2 for every partner: three worn pieces allow 2
		// each, a single one 0.
		for (const int slot : set)
			if (isWorn(slot))
				kickOption(*me.items->body[slot], static_cast<int>(worn) - 1);
	}
	// The weapon is in none of the sets; its options of type 2 depend on sys instead of partners.
	if (const Ref<Item>& weapon = me.items->body[Item::TYPE_VUKHI])
		for (const auto& option : weapon->options)
			if (option->optionTemplate->type == 2)
				option->active = weapon->sys == me.getSys();
}

} // namespace vestarn
