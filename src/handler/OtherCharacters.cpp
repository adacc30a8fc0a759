/*
 * Keeps the characters on the map in step with the server. Each handler first finds its character
 * by the id in the message, then reads the remaining fields in exactly the order sent, since
 * nothing but position tells them apart. A full description goes through readCharInfo, both for
 * someone new and for someone who changed, while smaller messages replace only health, buffs, one
 * part of the looks, place or level. GameScr::vCharInMap holds those present, and the party
 * entries are refreshed or cleared along with it.
 */
#include "chars/Char.h"
#include "chars/CharLooks.h"
#include "chars/CharParts.h"
#include "chars/CharWatch.h"
#include "chars/Effect.h"
#include "chars/ServerEffect.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "data/SocialRecords.h"
#include "data/WorldRecords.h"
#include "gamescreen/World.h"
#include "handler/CharacterRecords.h"
#include "handler/Messages.h"
#include "panels/PanelState.h"
#include "world/Mob.h"
#include "world/Npc.h"

/** Characters of other players: they come, change, walk, die and leave. */
namespace vestarn {

namespace {

// Stands for a part that is not worn, and for the mob id of a pet.
constexpr int none = -1;
constexpr int cloneArrives = 141; // effect

// The byte for ctypeClan is sent only with a clan name. Reading it regardless would shift every
// field after it, and without a clan the old value stays.
void readLooks(Char& c, myReader& in)
{
	c.cClanName = in.readUTF();
	if (!c.cClanName.empty())
		c.ctypeClan = in.readByte();
	c.isInvisible = in.readBoolean();
	c.cTypePk = in.readByte();
	c.nClass = GameScr::classes[in.readByte()];
	c.cgender = in.readByte();
	c.looks->head = in.readShort();
	c.cName = in.readUTF();
	c.cHP = in.readLong();
	c.cMaxHP = in.readLong();
	c.clevel = in.readUnsignedShort();
	c.looks->weapon = in.readShort();
	c.looks->body = in.readShort();
	c.looks->leg = in.readShort();
}

// Gives default looks where the server sent -1 for weapon, body or leg. The head has no default
// here. It must run after the parts were read, or their values would overwrite the defaults.
void dressBareParts(Char& c)
{
	if (c.looks->weapon == none)
		setDefaultWeapon(c);
	if (c.looks->body == none)
		setDefaultBody(c);
	if (c.looks->leg == none)
		setDefaultLeg(c);
}

void readPet(Char& c, myReader& in)
{
	const int templateId = in.readByte();
	// The old pet goes first, so an id without a template leaves the character with none.
	c.mobMe = nullptr;
	if (GameScr::entry(Mob::arrMobTemplate, templateId))
		c.mobMe = make<Mob>(Mob::Arrival{.mobId = none,
										 .templateId = templateId,
										 .sys = 1,
										 .x = c.cx,
										 .y = c.cy - 40,
										 .status = Mob::MA_WALK});
}

void readEffects(Char& c, myReader& in)
{
	// The message carries the full list of effects, so the old ones are dropped rather than
	// merged.
	c.vEff.removeAllElements();
	for (int left = in.readByte(); left > 0; left--) {
		const int templateId = in.readByte();
		// All four fields are read before the template is looked up. An unknown effect is then
		// skipped whole, and the next one starts at the right byte.
		const int start = in.readInt(), milliseconds = in.readInt(), param = in.readShort();
		if (!GameScr::entry(Effect::effTemplates, templateId))
			continue;
		const auto effect = make<Effect>(templateId, start, milliseconds, param);
		c.vEff.addElement(effect);
		const int type = effect->template_->type;
		// This only ever sets the flag; a character that readLooks already found invisible stays
		// so whatever its effects are.
		if (type == EffectTemplate::hidden || type == EffectTemplate::sheltered)
			c.isInvisible = true;
	}
}

/** The NPC stands for the own clone while that is away. */
void hideStandIn(const Char& clone)
{
	for (const auto& npc : GameScr::vNpc)
		if (npc->template_ && npc->template_->name == clone.cName)
			return npc->hide();
}

// Fills a character from a full description, whether new or already present. Later steps lean on
// earlier ones: default parts need the looks, and the arrival puff needs the effects, since either
// the flag or an effect may hide the character. The order of the reads is that of the wire and
// cannot be changed for convenience.
void readCharInfo(const Ref<Char>& character, myReader& in)
{
	Char& c = *character;
	const int myId = Char::getMyChar()->charID;
	readLooks(c, in);
	readPet(c, in);
	dressBareParts(c);
	const int x = in.readShort();
	c.putAt(x, in.readShort());
	c.eff5BuffHp = in.readShort();
	c.eff5BuffMp = in.readShort();
	readEffects(c, in);
	if (!c.isInvisible)
		ServerEffect::addServerEffect(ServerEffect::puff, character, 1);
	// No separate death message is needed: zero health in the description is enough to lay the
	// character down.
	if (c.cHP == 0) {
		c.statusMe = Char::A_DEAD;
		if (c.charID == myId)
			GameScr::closeAllButLine();
	}
	// The own clone carries the own id negated: for a player with id 1234 it is -1234.
	if (c.charID == -myId)
		hideStandIn(c);
	c.isHuman = in.readBoolean();
	c.isNhanban = in.readBoolean();
	if (c.isNhanban)
		ServerEffect::addServerEffect(cloneArrives, c.cx, c.cy, 0);
	readPartOverrides(c, in);
	readFashion(c, in);
	Party::refresh(character);
}

void readHp(Char& c, myReader& in)
{
	c.cHP = in.readLong();
	c.cMaxHP = in.readLong();
}

// Health, its maximum, then the two buffs: the common head of several messages, so a change here
// moves the fields in all of them.
void readHpAndBuffs(Char& c, myReader& in)
{
	readHp(c, in);
	c.eff5BuffHp = in.readShort();
	c.eff5BuffMp = in.readShort();
}

using Look = std::int16_t CharLooks::*;

/** It puts something on, or takes it off. */
void readPart(Message& msg, Look part)
{
	// The pointer to member picks the field, so one reader serves weapon, body, leg and head. A
	// part taken off arrives as -1 and gets its default at once, except for the head, which keeps
	// the -1.
	auto& in = msg.reader();
	Char& c = otherNamedBy(in);
	readHpAndBuffs(c, in);
	(*c.looks).*part = in.readShort();
	dressBareParts(c);
}

void readOuterWear(Message& msg, Look part)
{
	// Unlike readPart, this message has no buffs between health and part, and -1 stays as it is,
	// since a coat or glove has no default here.
	auto& in = msg.reader();
	Char& c = otherNamedBy(in);
	readHp(c, in);
	(*c.looks).*part = in.readShort();
}

void otherAppears(Message& msg)
{
	auto& in = msg.reader();
	const auto c = make<Char>();
	c->charID = in.readInt();
	readCharInfo(c, in);
	auto& present = GameScr::vCharInMap;
	// A character with the same id is replaced in its own place in the list, so a repeated arrival
	// makes no double and moves nobody else's index.
	if (const auto before = GameScr::findCharInMap(c->charID))
		present.setElementAt(c, present.indexOf(before));
	else
		present.addElement(c);
}

void otherChanges(Message& msg)
{
	auto& in = msg.reader();
	// The existing object is filled anew rather than replaced, so references to it elsewhere stay
	// good.
	readCharInfo(self(&otherNamedBy(in)), in);
}

void otherLeaves(Message& msg)
{
	const int id = msg.reader().readInt();
	const auto c = GameScr::findCharInMap(id);
	if (!c)
		return;
	// The puff is placed by coordinates, not tied to the character, which is about to leave the
	// list. An invisible one goes without it, so that its place is not given away.
	if (!c->isInvisible)
		ServerEffect::addServerEffect(ServerEffect::puff, c->cx, c->cy, 1);
	GameScr::vCharInMap.removeElement(c);
	Party::clear(id);
}

void otherMoves(Message& msg)
{
	auto& in = msg.reader();
	Char& c = otherNamedBy(in);
	// The target is also kept in the character, apart from the walk that moveTo starts.
	c.cxMoveLast = in.readShort();
	c.cyMoveLast = in.readShort();
	c.moveTo(c.cxMoveLast, c.cyMoveLast);
	c.lastUpdateTime = Clock::steady();
}

void otherDies(Message& msg)
{
	auto& in = msg.reader();
	Char& c = otherNamedBy(in);
	c.cPk = in.readByte();
	// The watched character is known by id, so its death is noted even when it is not the one in
	// focus.
	if (Char& me = *Char::getMyChar(); c.charID == me.watch->charId)
		me.watch->isAFocusDie = true;
	const int x = in.readShort();
	c.waitToDie(x, in.readShort());
	// A dying character must not stay the focus of the own one.
	if (auto& focus = Char::getMyChar()->charFocus; focus == &c)
		focus = nullptr;
}

/** Where some of them are now. */
void otherPlaces(Message& msg)
{
	auto& in = msg.reader();
	for (int left = in.readByte(); left > 0; left--) {
		const auto c = GameScr::findCharInMap(in.readInt());
		// Place and health are read before the test for an unknown id; skipping them would make
		// the next entry begin in the middle of this one.
		const int x = in.readShort(), y = in.readShort();
		const std::int64_t hp = in.readLong();
		if (!c)
			continue;
		c->putAt(x, y);
		c->cHP = hp;
		c->lastUpdateTime = Clock::steady();
	}
}

/** One vanishes and comes out elsewhere, another one is there at once. */
void leap(Message& msg)
{
	auto& in = msg.reader();
	Char& leaper = characterNamedBy(in);
	const std::int16_t x = in.readShort(), y = in.readShort();
	leaper.moveFast = {0, x, y};
	// The message names two characters around one target point. When both are the same, putAt is
	// left out, as it would set the leaper down at once in place of the fast move.
	if (Char& moved = characterNamedBy(in); &moved != &leaper)
		moved.putAt(x, y);
}

void otherLevel(Message& msg)
{
	auto& in = msg.reader();
	Char& c = otherNamedBy(in);
	readHp(c, in);
	c.clevel = in.readUnsignedShort();
}

void otherHpAndMaximum(Message& msg)
{
	auto& in = msg.reader();
	readHp(otherNamedBy(in), in);
}

void otherHp(Message& msg)
{
	auto& in = msg.reader();
	Char& c = otherNamedBy(in);
	c.cHP = in.readLong();
}

void otherBuffs(Message& msg)
{
	auto& in = msg.reader();
	readHpAndBuffs(otherNamedBy(in), in);
}

void otherWeapon(Message& msg) { readPart(msg, &CharLooks::weapon); }
void otherShirt(Message& msg) { readPart(msg, &CharLooks::body); }
void otherTrousers(Message& msg) { readPart(msg, &CharLooks::leg); }
void otherHead(Message& msg) { readPart(msg, &CharLooks::head); }
void otherCloak(Message& msg) { readOuterWear(msg, &CharLooks::coat); }
void otherGloves(Message& msg) { readOuterWear(msg, &CharLooks::glove); }

void otherRevives(Message& msg)
{
	auto& in = msg.reader();
	Char& c = otherNamedBy(in);
	readHp(c, in);
	// The health sent by the server is kept aside and put back, so it holds whatever liveFromDead
	// does to cHP.
	const std::int64_t hp = c.cHP;
	const int x = in.readShort();
	c.putAt(x, in.readShort());
	c.liveFromDead();
	c.cHP = hp;
}

void pkMode(Message& msg)
{
	auto& in = msg.reader();
	Char& c = characterNamedBy(in);
	c.cTypePk = in.readByte();
}

// Rows with two commands match a sub-command inside SUB_COMMAND. A changed character can arrive
// under two commands, and both lead to otherChanges.
constexpr MessageRow rows[] = {
	{Cmd::PLAYER_ADD, otherAppears},
	{Cmd::UPDATE_INFO_CHAR, otherChanges},
	{Cmd::SUB_COMMAND, Cmd::PLAYER_LOAD_ALL, otherChanges},
	{Cmd::PLAYER_REMOVE, otherLeaves},
	{Cmd::PLAYER_MOVE, otherMoves},
	{Cmd::PLAYER_DIE, otherDies},
	{Cmd::REQUEST_PLAYERS, otherPlaces},
	{Cmd::MOVE_FAST, leap},
	{Cmd::SUB_COMMAND, Cmd::PLAYER_LOAD_LEVEL, otherLevel},
	{Cmd::SUB_COMMAND, Cmd::PLAYER_LOAD_INFO, otherHpAndMaximum},
	{Cmd::SUB_COMMAND, Cmd::PLAYER_LOAD_HP, otherHp},
	{Cmd::SUB_COMMAND, Cmd::PLAYER_LOAD_BODY, otherBuffs},
	{Cmd::SUB_COMMAND, Cmd::PLAYER_LOAD_VUKHI, otherWeapon},
	{Cmd::SUB_COMMAND, Cmd::PLAYER_LOAD_AO, otherShirt},
	{Cmd::SUB_COMMAND, Cmd::PLAYER_LOAD_QUAN, otherTrousers},
	{Cmd::SUB_COMMAND, Cmd::PLAYER_LOAD_MAT_NA, otherHead},
	{Cmd::SUB_COMMAND, Cmd::PLAYER_LOAD_AO_CHOANG, otherCloak},
	{Cmd::SUB_COMMAND, Cmd::PLAYER_LOAD_GIA_TOC, otherGloves},
	{Cmd::SUB_COMMAND, Cmd::PLAYER_LOAD_LIVE, otherRevives},
	{Cmd::SUB_COMMAND, Cmd::UPDATE_TYPE_PK, pkMode},
};

} // namespace

std::span<const MessageRow> otherCharacterRows() { return rows; }

} // namespace vestarn
