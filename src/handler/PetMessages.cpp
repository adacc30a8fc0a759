/*
 * Reads pets and mounts, for the own character and for others. A pet is a Mob held by its
 * character, built anew from each message and later sent at a monster or a character. Mounts are
 * ordinary items in their own row of slots, and once they are all read rideWorn brings the
 * character in line with them.
 */
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "chars/CharMounts.h"
#include "data/Item.h"
#include "gamescreen/World.h"
#include "handler/CharacterRecords.h"
#include "handler/Messages.h"
#include "world/Mob.h"

/** Pets that follow a character, and mounts that carry it. */
namespace vestarn {

namespace {

/** An unknown kind, and 0, is none. */
void readPet(Char& c, myReader& in)
{
	// Both fields are taken from the message before it is known whether there is a pet to build.
	// The pet starts 40 above its owner's position.
	const int templateId = in.readUnsignedShort();
	const bool isBoss = in.readByte() != 0;
	c.mobMe = nullptr;
	if (templateId != 0 && GameScr::entry(Mob::arrMobTemplate, templateId))
		c.mobMe = make<Mob>(Mob::Arrival{.mobId = -1,
										 .templateId = templateId,
										 .sys = 1,
										 .x = c.cx,
										 .y = c.cy - 40,
										 .status = Mob::MA_WALK,
										 .isBoss = isBoss});
}

Ref<Item> readMountItem(myReader& in, int slot)
{
	const int id = in.readShort();
	// An empty slot is only the -1; nothing else follows for it.
	if (id == -1)
		return nullptr;
	const auto item = make<Item>();
	item->typeUI = Item::UI_MON;
	item->indexUI = slot;
	item->template_ = ItemTemplates::get(id);
	item->upgrade = in.readByte();
	item->expires = in.readLong();
	item->sys = in.readByte();
	// Not part of the message: mount items count as locked here in every case.
	item->isLock = true;
	for (int left = in.readByte(); left > 0; left--) {
		// Each option takes five bytes, one for its kind and four for its value. The kind needs
		// its own statement to be read before the value.
		const int option = in.readUnsignedByte();
		item->options.addElement(make<ItemOption>(option, in.readInt()));
	}
	return item;
}

void ownPet(Message& msg) { readPet(*Char::getMyChar(), msg.reader()); }

void othersPet(Message& msg)
{
	Char& c = otherNamedBy(msg.reader());
	readPet(c, msg.reader());
}

void mounts(Message& msg)
{
	auto& in = msg.reader();
	Char& c = characterNamedBy(in);
	// mountSlot is the last index, hence the 1 added for the length. A fresh array means that no
	// mount from before lingers.
	c.items->mounts = Array<Ref<Item>>(CharMounts::mountSlot + 1);
	for (int slot = 0; slot < c.items->mounts.length(); slot++)
		c.items->mounts[slot] = readMountItem(in, slot);
	rideWorn(c);
}

void petAttacks(Message& msg)
{
	enum Target { monster, character };
	auto& in = msg.reader();
	const Ref<Mob> pet = characterNamedBy(in).mobMe;
	// The monster's id is sent in any case, so it is read even if the target turns out to be a
	// character.
	const int monsterId = in.readUnsignedByte(), skill = in.readShort();
	const int manner = in.readByte(), tool = in.readByte();
	// 0 means a monster, and any other value a character. The character's id comes at the very end
	// and may be missing; with fewer than four bytes left, -1 is looked up instead.
	if (in.readByte() == monster)
		pet->mobToAttack = Mob::byId(monsterId);
	else
		pet->charToAttack = GameScr::findCharInMap(in.available() >= 4 ? in.readInt() : -1);
	pet->setTypeAtk(skill, manner, tool);
}

constexpr MessageRow rows[] = {
	{Cmd::SUB_COMMAND, Cmd::ME_LOAD_THU_NUOI, ownPet},
	{Cmd::SUB_COMMAND, Cmd::PLAYER_LOAD_THU_NUOI, othersPet},
	{Cmd::SUB_COMMAND, Cmd::LOAD_THU_CUOI, mounts},
	{Cmd::ThuNuoi_ATTACK, petAttacks, ofMap},
};

} // namespace

std::span<const MessageRow> petRows() { return rows; }

} // namespace vestarn
