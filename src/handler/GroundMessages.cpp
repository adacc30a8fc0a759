/*
 * Follows items on the ground from their appearance to their pickup, and things thrown from a bag.
 * GameScr::vItemMap holds the items, and itemNamedBy finds one there by the id in the message. A
 * picked item is sent towards its picker with flyTo and is not taken out of the list here;
 * groundItemVanishes does that. Both kinds of throw end in throwFrom, which adds a new item that
 * starts at the thrower.
 */
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "core/Text.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "gamescreen/Info.h"
#include "gamescreen/World.h"
#include "handler/CharacterRecords.h"
#include "handler/Controller.h"
#include "handler/Messages.h"
#include "itempanels/Bag.h"
#include "shell/MarroUtil.h"
#include "shell/mFont.h"
#include "world/MapObjects.h"
#include "world/Mob.h"

/** Items on the ground: placed, thrown away, picked up. */
namespace vestarn {

namespace {

constexpr int quietMoney = 238; // picked up without a word

// Throws when the id is unknown instead of returning null, so callers use the result without a
// test and their remaining steps are skipped.
Ref<ItemMap> itemNamedBy(myReader& in)
{
	const int id = in.readShort();
	for (const auto& item : GameScr::vItemMap)
		if (item->itemMapID == id)
			return item;
	throw MissingObject("an item on the map");
}

void flyTo(ItemMap& item, const Char& picker) { item.setPoint(picker.cx, picker.cy - 10); }

// Reads the landing place itself, so a caller must have read the item's ids before, and nothing
// beyond them.
void throwFrom(const Char& thrower, int id, int templateId, myReader& in)
{
	const int x = in.readShort(), y = in.readShort();
	GameScr::vItemMap.addElement(make<ItemMap>(id, templateId, thrower.cx, thrower.cy, x, y));
}

void groundItemAppears(Message& msg)
{
	auto& in = msg.reader();
	const int id = in.readShort(), templateId = in.readShort();
	const int x = in.readShort(), y = in.readShort();
	const auto item = make<ItemMap>(id, templateId, x, y);
	// The picture may be empty; the item then appears without one.
	if (const Bytes picture = MarroUtil::readByteArray(in); picture && picture.length() > 0)
		item->imgCaptcha = Controller::createImage(picture);
	GameScr::vItemMap.addElement(item);
}

void groundItemVanishes(Message& msg) { GameScr::vItemMap.removeElement(itemNamedBy(msg.reader())); }

void groundItemIsMine(Message& msg)
{
	auto& in = msg.reader();
	Char& me = *Char::getMyChar();
	// Focus is dropped before the item is looked up, so this happens even when the lookup throws.
	me.itemFocus = nullptr;
	ItemMap::picked.pulse();
	const Ref<ItemMap> item = itemNamedBy(in);
	flyTo(*item, me);
	const ItemTemplate& kind = *item->template_;
	const bool isTold = kind.id != quietMoney;
	if (kind.type == Item::TYPE_MONEY) {
		// The amount is read for money alone. The yen grow for quietMoney as well; just the notice
		// is left out.
		const int amount = in.readUnsignedShort();
		me.items->yen += amount;
		if (isTold)
			InfoMe::addInfo(text(mResources::RECEIVE, " ", amount, " ", mResources::YEN));
	} else if (kind.type == Item::TYPE_TASK && isTold) {
		InfoMe::addInfo(text(mResources::RECEIVE, " ", kind.name), 15, mFont::tahoma_7_yellow);
	}
}

void groundItemIsTaken(Message& msg)
{
	auto& in = msg.reader();
	const Ref<ItemMap> item = itemNamedBy(in);
	Char& picker = otherNamedBy(in);
	// Taken before flyTo gives the item the picker's own x. An item at 90 and a picker at 100 give
	// -10, so the picker turns to -1; at 0 the direction stays.
	const int way = item->x - picker.cx;
	flyTo(*item, picker);
	if (way != 0)
		picker.cdir = way < 0 ? -1 : 1;
}

void itemIsThrown(Message& msg)
{
	auto& in = msg.reader();
	Char& me = *Char::getMyChar();
	const int cell = in.readUnsignedByte(), id = in.readShort();
	// Must come before Bag::drop, since the template id is still read from the bag cell.
	throwFrom(me, id, me.items->bag[cell]->template_->id, in);
	Bag::drop(me.items->bag[cell]);
}

void otherThrows(Message& msg)
{
	auto& in = msg.reader();
	const Char& thrower = otherNamedBy(in);
	const int id = in.readShort(), templateId = in.readShort();
	throwFrom(thrower, id, templateId, in);
}

void leapToMonster(Message& msg)
{
	auto& in = msg.reader();
	const Ref<Mob> mob = Mob::byId(in.readUnsignedByte());
	characterNamedBy(in).moveFast = {0, static_cast<std::int16_t>(mob->x), static_cast<std::int16_t>(mob->y)};
}

constexpr MessageRow rows[] = {
	{Cmd::ITEMMAP_ADD, groundItemAppears, ofMap},
	{Cmd::ITEMMAP_REMOVE, groundItemVanishes, ofMap},
	{Cmd::ITEMMAP_MYPICK, groundItemIsMine, ofMap},
	{Cmd::ITEMMAP_PLAYERPICK, groundItemIsTaken, ofMap},
	{Cmd::ME_THROW, itemIsThrown},
	{Cmd::PLAYER_THROW, otherThrows},
	{Cmd::MOVE_FAST_NPC, leapToMonster, ofMap},
};

} // namespace

std::span<const MessageRow> groundRows() { return rows; }

} // namespace vestarn
