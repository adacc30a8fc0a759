/*
 * Turns a server message about a kept beast into a packet and applies it to the character it
 * names. read checks lengths and numbers and throws on bad input, and handle touches the character
 * after read has succeeded, so half a message leaves no trace. Gear and beast are separate kinds
 * of message: one replaces the equipment, the other the beast and its mob.
 */
#include "features/InventoryBijuuPacket.h"

#include "chars/Char.h"
#include "chars/CharItems.h"
#include "core/Guard.h"
#include "data/Item.h"
#include "gamescreen/World.h"
#include "itempanels/ItemInfo.h"
#include "net/Message.h"
#include "world/Mob.h"

namespace vestarn {

namespace {

constexpr int slots = 5;

// Called before a group of reads with the bytes that group takes, so a short message fails with
// this text.
void need(const myReader& in, int bytes)
{
	if (in.available() < bytes)
		throw Failure("Thiếu dữ liệu Vĩ thú.");
}

/** None for an empty slot and for an item that the client doesn't know. */
Ref<Item> readGear(myReader& in, int slot)
{
	need(in, 2);
	const int id = in.readShort();
	// An empty slot takes these two bytes and no more; other negative numbers are errors.
	if (id == -1)
		return nullptr;
	if (id < 0)
		throw Failure("ID vật phẩm Vĩ thú không hợp lệ.");
	// One byte of upgrade, eight of expiry, one of sys and one for the number of options.
	need(in, 11);
	const auto item = make<Item>();
	item->template_ = ItemTemplates::get(id);
	item->itemId = id;
	item->typeUI = Item::UI_SHOP_ONLINE; // the beast's gear shares its number
	item->indexUI = slot;
	item->upgrade = in.readByte();
	item->expires = in.readLong();
	item->sys = in.readByte();
	item->isLock = true;
	const int options = in.readUnsignedByte();
	// An option is a byte and an int: 3 options need 15 bytes.
	need(in, 5 * options);
	for (int i = 0; i < options; i++) {
		const int option = in.readUnsignedByte();
		item->options.addElement(make<ItemOption>(option, in.readInt()));
	}
	// An unknown item is dropped here and not earlier, since its bytes must be consumed for the
	// next slot to start in the right place.
	return item->template_ ? item : nullptr;
}

/** It waits behind its keeper. */
Ref<Mob> beastOf(const Char& c, int templateId, bool isBoss)
{
	constexpr int behind = 72, above = 22;
	if (!GameScr::entry(Mob::arrMobTemplate, templateId))
		return nullptr;
	// The offset runs against cdir: a keeper at 300 has the beast at 228 with cdir 1 and at 372
	// with cdir -1.
	return make<Mob>(Mob::Arrival{.mobId = -1,
								  .templateId = templateId,
								  .sys = 1,
								  .level = 1,
								  .x = c.cx - c.cdir * behind,
								  .y = c.cy - above,
								  .status = Mob::MA_WALK,
								  .isBoss = isBoss});
}

} // namespace

InventoryBijuuPacket InventoryBijuuPacket::read(myReader& in)
{
	need(in, 5);
	InventoryBijuuPacket packet;
	packet.Action = in.readUnsignedByte();
	packet.PlayerId = in.readInt();
	switch (packet.Action) {
	case gear:
		packet.Equipment = Array<Ref<Item>>(slots);
		for (int slot = 0; slot < slots; slot++)
			packet.Equipment[slot] = readGear(in, slot);
		break;
	case beast:
		need(in, 3);
		packet.MobTemplateId = in.readShort();
		packet.Boss = in.readUnsignedByte() != 0;
		if (packet.MobTemplateId < 0)
			throw Failure("ID hình Vĩ thú không hợp lệ.");
		break;
	default: throw Failure("Loại dữ liệu Vĩ thú chưa hỗ trợ.");
	}
	return packet;
}

void InventoryBijuuPacket::handle(Message& message)
{
	guard("tailed beast", [&] {
		const InventoryBijuuPacket packet = read(message.reader());
		const Ref<Char> c = GameScr::characterById(packet.PlayerId);
		// The character may not be present; the message is then dropped.
		if (!c)
			return;
		if (packet.Action == gear) {
			// The five slots are replaced together, so a slot sent empty removes what was there.
			c->items->bijuu = packet.Equipment;
			return;
		}
		c->items->bijuuTemplateId = packet.MobTemplateId;
		c->items->bijuuBoss = packet.Boss;
		c->mobVithu = nullptr; // also when the new one can't be made
		if (packet.MobTemplateId > 0)
			c->mobVithu = beastOf(*c, packet.MobTemplateId, packet.Boss);
	});
}

int InventoryBijuuPacket::stat(const Ref<Item>& item, int optionId)
{
	return item ? paramOf(*item, optionId).value_or(0) : 0;
}

} // namespace vestarn
