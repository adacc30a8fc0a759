/*
 * Applies what the server tells of monsters to the Mob objects on the map: health, death, drops,
 * attacks, states and souls. A function for one monster first takes its number through mobNamedBy,
 * then the fields in the order in which they were sent, and changes the monster as it goes.
 * Optional fields are recognised by the number of bytes still unread, so a new field can upset
 * those tests. The rows at the end tie commands to functions and mark those that wait for the map.
 */
#include <cstdlib>

#include "chars/Char.h"
#include "chars/EffectAuto.h"
#include "chars/MobSoul.h"
#include "chars/ServerEffect.h"
#include "core/Length.h"
#include "core/Text.h"
#include "gamescreen/MapEffects.h"
#include "gamescreen/World.h"
#include "handler/MapEntry.h"
#include "handler/Messages.h"
#include "shell/MarroUtil.h"
#include "shell/mFont.h"
#include "world/MapObjects.h"
#include "world/Mob.h"

/** The server decides what monsters do; a message for one that has left the map ends by itself. */
namespace vestarn {

namespace {

constexpr int melting = 77, flames = 148; // effects

Mob& mobNamedBy(myReader& in) { return *Mob::byId(in.readUnsignedByte()); }

/** Large damage is counted down from -1. */
std::int64_t readDamage(myReader& in)
{
	// -1 stands for 32768, which is 32767 - (-1), and -2 for 32769; zero and above are the damage
	// itself.
	const std::int64_t coded = in.readLong();
	return coded < 0 ? INT16_MAX - coded : coded;
}

void showOver(const Mob& mob, const std::string& line, int colour)
{
	MapEffects::startFlyText(line, mob.x, mob.y - mob.h, 0, -2, colour);
}

void showDamage(const Mob& mob, std::int64_t damage, bool isCritical)
{
	showOver(mob, text("-", damage), isCritical ? mFont::FATAL : mFont::ORANGE);
}

/** Not every monster leaves something: then the message ends before. */
void readDrop(const Mob& mob, myReader& in)
{
	// Four shorts make the 8 bytes: item id, template, x and y. With fewer left, nothing is read
	// and no item appears.
	constexpr int near = 23, dropBytes = 8;
	if (in.available() < dropBytes)
		return;
	const int id = in.readShort(), templateId = in.readShort();
	const int x = in.readShort(), y = in.readShort();
	const auto item = make<ItemMap>(id, templateId, mob.x, mob.y, x, y);
	GameScr::vItemMap.addElement(item);
	Char& me = *Char::getMyChar();
	// The limit itself counts as near: with me.cx at 100, an item at x 123 clears the focus if y
	// is near too, one at 124 doesn't.
	if (std::abs(item->x - me.cx) <= near && std::abs(item->y - me.cy) <= near)
		me.charFocus = nullptr;
}

/** How it attacks: with which skill, in which manner, with which tool. */
void readManner(Mob& mob, myReader& in)
{
	// Skill and manner go into locals first because C++ leaves the order of evaluating arguments
	// open; only one read may stand in the call.
	const int skill = in.readShort(), manner = in.readByte();
	mob.setTypeAtk(skill, manner, in.readByte());
}

// The pointer to member picks the state to set, so one reader serves four messages. Freezing has
// its own function because its end also shows an effect.
void readFlag(Message& msg, bool MobStates::*flag)
{
	auto& in = msg.reader();
	Mob& mob = mobNamedBy(in);
	mob.*flag = in.readBoolean();
}

void addMonsters(myReader& in)
{
	const int count = in.readByte();
	for (int i = 0; i < count; i++) {
		// The id comes from the message, while i only spreads the group: unless the kind is
		// TYPE_DUNG, readMonster moves it by 10 - i % 20, so 10 for the first, 9 for the second
		// and -9 for the twentieth.
		const int id = in.readUnsignedByte();
		readMonster(in, id, i, true);
	}
}

void playAutoEffect(myReader& in)
{
	const int id = in.readUnsignedByte();
	const int x = in.readShort(), y = in.readShort(), runs = in.readByte();
	EffectAuto::addEffectAuto(id, x, y, runs, in.readShort(), 1);
}

void autoEffectPicture(myReader& in)
{
	const int id = in.readUnsignedByte();
	EffectAuto::receiveImage(id, MarroUtil::readByteArray(in));
}

void autoEffectFrames(myReader& in)
{
	const int id = in.readUnsignedByte();
	Bytes frames(checkedLength(in.readShort(), in.available()));
	in.read(frames);
	EffectAuto::receiveData(id, frames);
}

void monsterLives(Message& msg)
{
	auto& in = msg.reader();
	Mob& mob = mobNamedBy(in);
	mob.sys = in.readByte();
	mob.levelBoss = in.readByte();
	mob.maxHp = in.readLong();
	mob.riseAgain();

	const bool burstsIntoFlame = mob.templateId == 202;
	ServerEffect::addServerEffect(burstsIntoFlame ? flames : ServerEffect::puff, mob.x, mob.y,
								  burstsIntoFlame ? 0 : 1);
}

void monsterDies(Message& msg)
{
	auto& in = msg.reader();
	Mob& mob = mobNamedBy(in);
	if (mob.status == Mob::MA_INHELL)
		return;
	// Dying starts before the damage is read, so a message that breaks off there has still begun
	// it.
	mob.startDie();
	const std::int64_t damage = readDamage(in);
	showDamage(mob, damage, in.readBoolean());
	readDrop(mob, in);
}

void monsterBecomesItem(Message& msg)
{
	auto& in = msg.reader();
	Mob& mob = mobNamedBy(in);
	if (mob.status == Mob::MA_INHELL)
		return;
	mob.vanish();
	ServerEffect::addServerEffect(ServerEffect::puff, mob.x, mob.y, 1);
	readDrop(mob, in);
}

void monsterHitPoints(Message& msg)
{
	auto& in = msg.reader();
	Mob& mob = mobNamedBy(in);
	// This is the amount that remains; the damage read next is only shown and must not be taken
	// off again.
	mob.hp = in.readLong();
	const std::int64_t damage = readDamage(in);
	const bool isCritical = in.readBoolean();
	// Both last fields may be missing. With 9 bytes left, one goes to levelBoss and 8 to maxHp;
	// with a single one left, maxHp stays as it was.
	if (in.available() > 0)
		mob.levelBoss = in.readByte();
	if (in.available() >= 8)
		mob.maxHp = in.readLong();
	showDamage(mob, damage, isCritical);
}

void monsterEvades(Message& msg)
{
	auto& in = msg.reader();
	Mob& mob = mobNamedBy(in);
	mob.hp = in.readLong();
	showOver(mob, "", mFont::MISS);
}

void monsterAttacksMe(Message& msg)
{
	auto& in = msg.reader();
	Mob& mob = mobNamedBy(in);
	const Ref<Char> me = Char::getMyChar();
	const std::int64_t damage = in.readLong();
	// The manner at the end takes 4 bytes, so the count tells whether mana damage was sent: 12 are
	// left with it, 4 without.
	const std::int64_t manaDamage = in.available() >= 8 ? in.readLong() : 0;
	// A busy monster hurts the character at once; otherwise the damage is stored in the monster
	// before its attack starts.
	if (mob.isBusyAttackSomeOne) {
		me->doInjure(damage, manaDamage, false, -1);
		mob.attackOtherInRange();
	} else {
		mob.dame = damage;
		mob.dameMp = manaDamage;
		mob.startAttack(me);
	}
	readManner(mob, in);
}

void monsterAttacksOther(Message& msg)
{
	auto& in = msg.reader();
	Mob& mob = mobNamedBy(in);
	const Ref<Char> other = GameScr::findCharInMap(in.readInt());
	const std::int64_t left = in.readLong();
	// The server sends the hit points left, not the damage: with cHP at 500 and 380 left, dame
	// becomes 120.
	mob.dame = other->cHP - left;
	other->cHpNew = left;
	if (in.available() >= 8)
		other->cMP = in.readLong();
	if (mob.isBusyAttackSomeOne) {
		// Mana comes as a new value for cMP, not as damage, hence the 0.
		other->doInjure(mob.dame, 0, false, -1);
		mob.attackOtherInRange();
	} else {
		mob.startAttack(other);
	}
	readManner(mob, in);
}

void monsterAttacksDecoy(Message& msg)
{
	auto& in = msg.reader();
	Mob& mob = mobNamedBy(in);
	const Ref<BuNhin> decoy = GameScr::findBuNhinInMap(in.readShort());
	// This return comes before the manner is read, so the monster's attack type stays unchanged as
	// well.
	if (!decoy)
		return;
	mob.startAttack(decoy);
	readManner(mob, in);
}

void monsterIsDisabled(Message& msg) { readFlag(msg, &Mob::isDisable); }
void monsterIsBound(Message& msg) { readFlag(msg, &Mob::isDontMove); }
void monsterBurns(Message& msg) { readFlag(msg, &Mob::isFire); }
void monsterIsBlown(Message& msg) { readFlag(msg, &Mob::isWind); }

void monsterIsFrozen(Message& msg)
{
	auto& in = msg.reader();
	Mob& mob = mobNamedBy(in);
	mob.isIce = in.readBoolean();
	if (!mob.isIce)
		ServerEffect::addServerEffect(melting, mob.x, mob.y - 9, 1);
}

/** Monsters that come while one is on the map, and effects that the server places there. */
void monstersOrEffects(Message& msg)
{
	// The kind byte is the index, from 0 for new monsters to 3 for effect frames, so the order
	// here is part of the protocol. Other numbers, also negative ones, are ignored.
	constexpr void (*kinds[])(myReader&) = {addMonsters, playAutoEffect, autoEffectPicture, autoEffectFrames};
	auto& in = msg.reader();
	const int kind = in.readByte();
	if (kind >= 0 && kind < std::ssize(kinds))
		kinds[kind](in);
}

void soulFlies(Message& msg)
{
	auto& in = msg.reader();
	const Mob& mob = mobNamedBy(in);
	if (const Ref<Char> to = GameScr::characterById(in.readInt()))
		GameScr::vMobSoul.addElement(make<MobSoul>(mob.x, mob.y, to));
}

void soulsRise(Message& msg)
{
	if (const Ref<Char> around = GameScr::characterById(msg.reader().readInt()))
		GameScr::vMobSoul.addElement(make<MobSoul>(around->cx, around->cy));
}

// Until the grid has come, buildMap has not added the new map's monsters, so messages that name
// one by number carry ofMap. soulsRise names only a character and goes without it.
constexpr MessageRow rows[] = {
	{Cmd::NPC_LIVE, monsterLives, ofMap},
	{Cmd::NPC_DIE, monsterDies, ofMap},
	{Cmd::NPC_CHANGE, monsterBecomesItem, ofMap},
	{Cmd::NPC_HP, monsterHitPoints, ofMap},
	{Cmd::NPC_MISS, monsterEvades, ofMap},
	{Cmd::NPC_ATTACK_ME, monsterAttacksMe, ofMap},
	{Cmd::NPC_ATTACK_PLAYER, monsterAttacksOther, ofMap},
	{Cmd::NPC_ATTACK_BUNHIN, monsterAttacksDecoy, ofMap},
	{Cmd::NPC_IS_DISABLE, monsterIsDisabled, ofMap},
	{Cmd::NPC_IS_MOVE, monsterIsBound, ofMap},
	{Cmd::NPC_IS_FIRE, monsterBurns, ofMap},
	{Cmd::NPC_IS_WIND, monsterIsBlown, ofMap},
	{Cmd::NPC_IS_ICE, monsterIsFrozen, ofMap},
	{Cmd::SERVER_ADD_MOB, monstersOrEffects, ofMap},
	{Cmd::NOT_MAP, Cmd::OAN_HON, soulFlies, ofMap},
	{Cmd::NOT_MAP, Cmd::OAN_HON1, soulsRise},
};

} // namespace

std::span<const MessageRow> monsterRows() { return rows; }

} // namespace vestarn
