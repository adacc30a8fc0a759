#include <algorithm>
#include <utility>

#include "chars/Char.h"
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
	const Ref<Item> item = from[source], there = to[target];
	if (there && there->template_->id != item->template_->id)
		throw MissingObject("a free cell");
	from[source] = nullptr;
	if (there)
		there->quantity += item->quantity;
	else
		put(to, target, item, typeUI);
	Char::countBag();
}

/** Puts it on; what was worn there takes its cell in the bag. */
void wear(Cells& bag, int cell, Cells& worn, int slot, int typeUI)
{
	checkCells(bag, cell, worn, slot);
	const Ref<Item> item = bag[cell];
	bag[cell] = nullptr;
	if (const Ref<Item> before = std::exchange(worn[slot], nullptr))
		put(bag, cell, before, Item::UI_BAG);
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
			if (!into || !other || !into->template_->isUpToUp || into->isExpires || other->isExpires ||
				!stacksWith(*into, *other))
				continue;
			into->quantity += other->quantity;
			cells[j] = nullptr;
		}
	std::ranges::stable_partition(cells, [](const Ref<Item>& item) { return static_cast<bool>(item); });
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

void Char::countBag()
{
	int health = 0, chakra = 0, turns = 0;
	for (const Ref<Item>& item : myChar->arrItemBag) {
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

void Char::wearPart(int slot)
{
	const auto show = [&](std::int16_t& part, std::int16_t usual) {
		const Ref<Item>& item = arrItemBody[slot];
		part = item && item->template_ ? item->template_->part : usual;
	};
	const DefaultParts usual = defaultParts(cgender);
	switch (slot) {
	case Item::TYPE_QUAN: return show(leg, usual.legs);
	case Item::TYPE_AO: return show(body, usual.body);
	case Item::TYPE_VUKHI: return show(weapon, usual.weapon);
	}
}

void Char::useItem(int indexUI)
{
	const int type = arrItemBag[indexUI]->template_->type;
	if (type <= Item::TYPE_BODY_MAX) {
		wear(arrItemBag, indexUI, arrItemBody, type, Item::UI_BODY);
		wearPart(type);
	} else if (type >= Item::TYPE_MON0 && type <= Item::TYPE_MON4) {
		const int slot = type - Item::TYPE_MON0;
		wear(arrItemBag, indexUI, arrItemMounts, slot, Item::UI_MON);
		arrItemMounts[slot]->indexUI = type; // as the server names them
		if (slot == mountSlot)
			rideWorn();
	}
}

void Char::itemBodyToBag(Message& msg)
{
	auto& in = msg.reader();
	readParam(msg, "itemBodyToBag");
	readBuffs(*this, in);
	const int slot = in.readUnsignedByte(), cell = in.readUnsignedByte();
	const std::int16_t newHead = in.readShort();
	takeOff(arrItemBody, slot, arrItemBag, cell);
	wearPart(slot);
	head = newHead;
	countBag();
}

void Char::itemMonToBag(Message& msg)
{
	auto& in = msg.reader();
	readParam(msg, "itemMonToBag");
	readBuffs(*this, in);
	const int slot = in.readUnsignedByte(), cell = in.readUnsignedByte();
	takeOff(arrItemMounts, slot, arrItemBag, cell);
	if (slot == mountSlot)
		rideWorn();
}

void Char::itemBagToBox(Message& msg)
{
	const int from = msg.reader().readUnsignedByte(), to = msg.reader().readUnsignedByte();
	move(arrItemBag, from, arrItemBox, to, Item::UI_BOX);
}

void Char::itemBoxToBag(Message& msg)
{
	const int from = msg.reader().readUnsignedByte(), to = msg.reader().readUnsignedByte();
	move(arrItemBox, from, arrItemBag, to, Item::UI_BAG);
}

void Char::bagSort()
{
	sortCells(arrItemBag);
	countBag();
}

void Char::boxSort() { sortCells(arrItemBox); }

void Char::clearTask()
{
	constexpr int mark = 21;
	callEffTask(mark);
	taskMaint = nullptr;
	for (Ref<Item>& item : arrItemBag)
		if (item && item->template_ && item->template_->type >= Item::TYPE_TASK_SAVE &&
			item->template_->type <= Item::TYPE_TASK)
			item = nullptr;
	Npc::clearEffTask();
}

} // namespace vestarn
