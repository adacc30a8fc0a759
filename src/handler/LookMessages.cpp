/*
 * Writes titles, treasures, bloodlines, progress, equipment effects and inscriptions onto the
 * characters who have them. The functions at the end take a message, read its kind byte and
 * choose: news of a character goes to one of the readers above, and for titles, treasures and
 * bloodlines other kinds go to the feature's screen. The readers find the character by id, take
 * the fields in order and then store them. If the character is not here, the fields are dropped.
 */
#include <algorithm>

#include "chars/Char.h"
#include "features/BloodlineScr.h"
#include "features/TitleScr.h"
#include "features/TreasureScr.h"
#include "gamescreen/World.h"
#include "handler/Messages.h"
#include "world/Mob.h"

/** What somebody has earned, as the map shows it. The same commands fill the screens about it. */
namespace vestarn {

namespace {

// These are the values 0, 1 and 2 of the kind byte, so the order must stay.
enum Kind { ofScreen, ofCharacter, inAction };

void readTitle(myReader& in)
{
	const Ref<Char> c = GameScr::characterById(in.readInt());
	const std::int8_t level = in.readByte();
	const std::string name = in.readUTF();
	const std::int8_t style = in.readByte();
	// Tested after the reads, so the whole entry is consumed whether or not the character is here.
	if (!c)
		return;
	c->titleLevel = level;
	c->titleName = name;
	c->titleStyle = style;
}

void readTreasure(myReader& in)
{
	const Ref<Char> c = GameScr::characterById(in.readInt());
	const std::int8_t level = in.readByte();
	if (c)
		c->treasureLevel = level;
}

/** A tailed beast strikes. Its target loses health also when nobody sees who sent it. */
void readTreasureAttack(myReader& in)
{
	// Target kind 0 is a monster; another value is taken for a character.
	enum Target { monster };
	const Ref<Char> attacker = GameScr::characterById(in.readInt());
	const std::int8_t level = in.readByte();
	const int targetKind = in.readUnsignedByte(), targetId = in.readInt();
	const std::int64_t hitPoints = in.readLong();
	// Used as sent when the target is not found, so the strike still has a place to go to.
	int x = in.readShort(), y = in.readShort();
	const std::int64_t damage = in.readLong();
	if (targetKind == monster) {
		if (const Ref<Mob> mob = Mob::get_Mob(targetId)) {
			mob->hp = hitPoints;
			x = mob->x;
			// A quarter of the height and 6, but at least 16 and at most 22: a height of 48 gives
			// 18, while 20 gives 11 and is raised to 16.
			y = mob->y + std::clamp(mob->h / 4 + 6, 16, 22);
		}
	} else if (const Ref<Char> target = GameScr::characterById(targetId)) {
		target->cHP = hitPoints;
		x = target->cx;
		y = target->cy;
	}
	// Without an attacker nothing is drawn, but the health above has been set.
	if (attacker)
		attacker->startTreasureAttack(level, x, y, damage);
}

void readBloodline(myReader& in, bool isAwakening)
{
	const Ref<Char> c = GameScr::characterById(in.readInt());
	const std::int8_t level = in.readByte(), element = in.readByte();
	const int primary = in.readInt(), secondary = in.readInt();
	if (!c)
		return;
	c->bloodlineLevel = level;
	c->bloodlineElement = element;
	c->bloodlinePrimaryColor = primary;
	c->bloodlineSecondaryColor = secondary;
	// State and awakening have the same fields; the second also starts the action, once the new
	// values are stored.
	if (isAwakening)
		c->startBloodlineAwaken(level, element, primary, secondary);
}

void readProgression(myReader& in)
{
	const Ref<Char> c = GameScr::characterById(in.readInt());
	const std::int8_t realm = in.readByte(), rank = in.readByte();
	const std::string rankName = in.readUTF();
	const std::int8_t vip = in.readByte();
	const std::string vipName = in.readUTF();
	if (!c)
		return;
	c->chakraRealmLevel = realm;
	c->reputationRankLevel = rank;
	c->reputationRankName = rankName;
	// Level and name go in together, through applyPermanentVip and not as plain fields.
	c->applyPermanentVip(vip, vipName);
}

void readEquipmentEffect(myReader& in)
{
	const Ref<Char> c = GameScr::characterById(in.readInt());
	// The byte is signed, so 0 and negative values both switch the effect off.
	const bool isOn = in.readByte() > 0;
	const std::int8_t tier = in.readByte(), style = in.readByte();
	const int colour = in.readInt();
	if (!c)
		return;
	c->equipmentEffectEnabled = isOn;
	c->equipmentEffectTier = tier;
	c->equipmentEffectStyle = style;
	c->equipmentEffectColor = colour;
}

void readInscription(myReader& in)
{
	const Ref<Char> c = GameScr::characterById(in.readInt());
	const int seals = in.readUnsignedByte(), colour = in.readInt();
	const std::string name = in.readUTF();
	if (!c)
		return;
	c->gemInscriptionCount = seals;
	c->gemInscriptionColor = colour;
	c->gemInscriptionName = name;
}

} // namespace

void title(Message& msg)
{
	// Read once and kept, because reading it again would take the next byte of the message.
	const int kind = msg.reader().readUnsignedByte();
	if (kind == ofCharacter)
		readTitle(msg.reader());
	else
		TitleScr::gI().receive(kind, msg.reader());
}

void treasure(Message& msg)
{
	const int kind = msg.reader().readUnsignedByte();
	// Three ways: the level of one character, a strike, or the screen, which also gets unknown
	// kinds.
	if (kind == ofCharacter)
		readTreasure(msg.reader());
	else if (kind == inAction)
		readTreasureAttack(msg.reader());
	else
		TreasureScr::gI().receive(kind, msg.reader());
}

void bloodline(Message& msg)
{
	const int kind = msg.reader().readUnsignedByte();
	// Both kinds share one reader, and the flag tells it whether to start the awakening.
	if (kind == ofCharacter || kind == inAction)
		readBloodline(msg.reader(), kind == inAction);
	else
		BloodlineScr::gI().receive(kind, msg.reader());
}

void progression(Message& msg)
{
	// Other kinds are dropped here, with no screen to take them, and so it is in the two functions
	// below.
	if (msg.reader().readUnsignedByte() == ofCharacter)
		readProgression(msg.reader());
}

void equipmentCollection(Message& msg)
{
	if (msg.reader().readUnsignedByte() == ofCharacter)
		readEquipmentEffect(msg.reader());
}

void gemInscription(Message& msg)
{
	if (msg.reader().readUnsignedByte() == ofCharacter)
		readInscription(msg.reader());
}

} // namespace vestarn
