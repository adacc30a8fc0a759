/*
 * Turns the records of a character in a message into equipment, looks and skills. readEquipment
 * starts afresh, so it has to run before readSecondEquipment, which fills the upper half of the
 * same array, and before readPartOverrides, whose parts it could otherwise overwrite.
 */
#include "handler/CharacterRecords.h"

#include "chars/Char.h"
#include "chars/CharItems.h"
#include "chars/CharLooks.h"
#include "chars/CharParts.h"
#include "chars/Skill.h"
#include "data/Item.h"
#include "data/SkillRecords.h"
#include "gamescreen/World.h"
#include "net/Message.h"
#include "net/Service.h"

namespace vestarn {

namespace {

constexpr int bodySlots = 16;

struct Worn {
	std::int16_t id, upgrade, sys;
};

Worn readWorn(myReader& in, EmptySlot empty)
{
	const std::int16_t id = in.readShort();
	// The caller's choice decides how much is read: for -2, anyNegative stops after the id, while
	// otherwise upgrade and sys are read as well.
	if (id == -1 || (id < 0 && empty == EmptySlot::anyNegative))
		return {-1, 0, 0};
	const std::int16_t upgrade = in.readByte();
	return {id, upgrade, in.readByte()};
}

/** Puts it on, into the slot of its type. None for an unknown item and for one that can't be worn. */
Ref<ItemTemplate> wear(Char& c, const Worn& worn, int firstSlot)
{
	const Ref<ItemTemplate> kind = worn.id == -1 ? nullptr : ItemTemplates::get(worn.id);
	if (!kind || kind->type < Item::TYPE_BODY_MIN || kind->type > Item::TYPE_BODY_MAX)
		return nullptr;
	const auto item = make<Item>();
	item->template_ = kind;
	item->typeUI = Item::UI_BODY;
	// The type doubles as the slot: a type of 2 would give 2 in the first set and 16 + 2 = 18 in
	// the second.
	item->indexUI = firstSlot + kind->type;
	item->isLock = true;
	item->upgrade = worn.upgrade;
	item->sys = worn.sys;
	c.items->body[item->indexUI] = item;
	return kind;
}

bool isForFights(const Skill& skill)
{
	const int type = skill.template_->type;
	return type >= Skill::SKILL_CLICK_USE_ATTACK && type <= Skill::SKILL_CLICK_LIVE && skill.isLearned();
}

} // namespace

Char& characterNamedBy(myReader& in) { return *GameScr::characterById(in.readInt()); }

Char& otherNamedBy(myReader& in) { return *GameScr::findCharInMap(in.readInt()); }

bool hasOwnCharacter() { return !Char::getMyChar()->cName.empty(); }

void learnSkill(const Ref<Skill>& skill)
{
	Char& me = *Char::getMyChar();
	const int id = skill->template_->id;
	// A new record of the chosen skill takes the place of the old one; with none chosen, the first
	// skill learned is taken.
	if (!me.myskill || me.myskill->template_->id == id)
		me.myskill = skill;
	me.vSkill.addElement(skill);
	if (!isForFights(*skill))
		return;
	if (me.myskill == skill)
		Service::gI().selectSkill(id);
	me.vSkillFight.addElement(skill);
}

void readEquipment(Char& c, myReader& in, EmptySlot empty)
{
	// Room for both sets, 0 to 15 and 16 to 31; whatever was worn before is dropped.
	c.items->body = Array<Ref<Item>>(2 * bodySlots);
	setDefaultPart(c);
	for (int i = 0; i < bodySlots; i++) {
		const auto kind = wear(c, readWorn(in, empty), 0);
		if (!kind)
			continue;
		if (kind->type == Item::TYPE_QUAN)
			c.looks->leg = kind->part;
		else if (kind->type == Item::TYPE_AO)
			c.looks->body = kind->part;
		else if (kind->type == Item::TYPE_VUKHI)
			c.looks->weapon = kind->part;
	}
}

void readSecondEquipment(Char& c, myReader& in, EmptySlot empty)
{
	// The message may end before the second set does. Slots not reached stay as they are, and the
	// looks aren't touched.
	for (int i = 0; i < bodySlots && in.available() > 1; i++)
		wear(c, readWorn(in, empty), bodySlots);
}

void readFashion(Char& c, myReader& in)
{
	Array<std::int16_t> layers(fashionLayers);
	// Layers that the message no longer holds become -1, so setThoiTrang gets the full number of
	// them.
	for (std::int16_t& id : layers)
		id = in.available() > 1 ? in.readShort() : std::int16_t{-1};
	c.setThoiTrang(layers);
}

void readPartOverrides(Char& c, myReader& in)
{
	// All four ids are read in any case; 0 already counts as a part, and a negative one keeps what
	// is there.
	for (std::int16_t* const part : {&c.looks->head, &c.looks->weapon, &c.looks->body, &c.looks->leg})
		if (const std::int16_t id = in.readShort(); id >= 0)
			*part = id;
}

} // namespace vestarn
