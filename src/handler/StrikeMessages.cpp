/*
 * Shows the blows that the server reports: who strikes with which skill, at which monsters or
 * characters, and what the one hit loses. A strike message is read in a fixed order: striker and
 * skill first, then the targets, which set the striker's direction, target lists and focus.
 * Monsters are named by one byte and characters by four, and where no count is sent it follows
 * from the bytes left. The last handler starts and stops the own character's attack on the
 * server's behalf.
 */
#include "chars/Char.h"
#include "chars/CharMounts.h"
#include "chars/CharServersAttack.h"
#include "chars/ServerEffect.h"
#include "chars/Skill.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "gamescreen/Combat.h"
#include "gamescreen/MapEffects.h"
#include "gamescreen/World.h"
#include "handler/CharacterRecords.h"
#include "handler/Lists.h"
#include "handler/Messages.h"
#include "shell/mFont.h"
#include "world/Mob.h"
#include "world/TileMap.h"

/** Other characters strike, and somebody is hit. */
namespace vestarn {

namespace {

// Limits the target lists whose length is worked out from the bytes left.
constexpr int mostTargets = 10;

// Decides whether a vanishing moto leaves a puff. A wolf with enough vitality leaves one in both
// cases.
enum class Puff { always, forWolves };

/** Nobody fights from a mount. */
void dismount(Char& c, Puff puff)
{
	CharMounts& mount = *c.mount;
	// Both facts are taken down before the flags are cleared below, as the puff depends on them.
	const bool wasStrongWolf = mount.isWolf && mount.vitaWolf >= CharMounts::wolfVitality;
	const bool wasMoto = mount.isMoto;
	if (mount.isWolf)
		c.timeSummon = Clock::steady();
	// Remembers the moto before `isMoto` is cleared. An earlier true stays true, also when the
	// character rides nothing now.
	mount.isMotoBehind |= mount.isMoto;
	mount.isWolf = mount.isMoto = false;
	if (wasStrongWolf || (wasMoto && puff == Puff::always))
		ServerEffect::addServerEffect(ServerEffect::puff, self(&c), 1);
}

/** Who strikes, with which skill. */
Char& readStriker(myReader& in, Puff puff)
{
	Char& striker = otherNamedBy(in);
	const int ground = TileMap::tileTypeAtPixel(striker.cx, striker.cy);
	// The tile value is a set of bits. With `T_TOP` set under the striker the standing form of the
	// skill is shown, otherwise the flying one.
	const bool stands = (ground & TileMap::T_TOP) == TileMap::T_TOP;
	striker.useSkill(GameScr::skillPaints[in.readByte()], stands ? Skill::ATT_STAND : Skill::ATT_FLY);
	dismount(striker, puff);
	return striker;
}

// A target at the same x counts as being to the right.
void face(Char& striker, int x) { striker.cdir = striker.cx <= x ? 1 : -1; }

/** The first one must be there; later ones may have left. */
void readMonsters(Char& striker, int count, myReader& in)
{
	const auto targets = readList<Ref<Mob>>(in, count, [&](int) { return Mob::byId(in.readUnsignedByte()); });
	face(striker, targets[0]->x);
	striker.attMobs = targets;
	striker.mobFocus = targets[0];
	// Monsters take the focus from a character, but `readCharacters` leaves `mobFocus` alone.
	// After a strike at both, both are set.
	striker.charFocus = nullptr;
}

void readCharacters(Char& striker, myReader& in)
{
	// An id takes four bytes: 11 bytes left give two targets, and 60 would give 15 but are cut to
	// ten.
	const int count = std::min(mostTargets, in.available() / 4);
	const auto targets =
		readList<Ref<Char>>(in, count, [&](int) { return GameScr::characterById(in.readInt()); });
	// Without characters the earlier targets and focus stay as they are.
	if (count == 0)
		return;
	face(striker, targets[0]->cx);
	striker.attChars = targets;
	striker.charFocus = targets[0];
}

void otherStrikesAll(Message& msg)
{
	auto& in = msg.reader();
	Char& striker = readStriker(in, Puff::forWolves);
	readMonsters(striker, in.readByte(), in);
	readCharacters(striker, in);
}

void otherStrikesMonsters(Message& msg)
{
	auto& in = msg.reader();
	Char& striker = readStriker(in, Puff::always);
	// One byte for each monster, so the bytes left are the count: 12 are cut to ten. With none
	// left the striker only shows the skill.
	if (in.available() > 0)
		readMonsters(striker, std::min(mostTargets, in.available()), in);
}

void otherStrikesCharacters(Message& msg)
{
	auto& in = msg.reader();
	Char& striker = readStriker(in, Puff::always);
	striker.mobFocus = nullptr; // whom it struck before
	readCharacters(striker, in);
}

void someoneIsHit(Message& msg)
{
	auto& in = msg.reader();
	Char& c = characterNamedBy(in);
	c.cHP = in.readLong();
	// The damage comes in two parts with the chakra between them, so the four reads can't be
	// regrouped.
	std::int64_t damage = in.readLong();
	c.cMP = in.readLong();
	damage += in.readLong();

	const int y = c.cy - c.ch;
	if (damage == 0)
		MapEffects::startFlyText("", c.cx, y, 0, -2, c.me ? mFont::MISS_ME : mFont::MISS);
	else if (damage < 0) // a heavy blow
		MapEffects::startFlyText(std::to_string(damage), c.cx, y, 0, -2,
								 c.me ? mFont::FATAL_ME : mFont::FATAL);
	else
		MapEffects::startFlyText(text("-", damage), c.cx, y, 0, -2, c.me ? mFont::RED : mFont::ORANGE);
}

/** Attacks that the server begins, aims and ends. */
void serversAutoAttack(Message& msg)
{
	// Any mode other than these two ends the attack.
	enum Mode { begins = -1, othersLeap = 0 };
	constexpr int leap = 141; // effect
	constexpr int leastWholeMap = 361;
	auto& in = msg.reader();
	const int mode = in.readByte();
	if (mode == othersLeap) {
		Char& c = otherNamedBy(in);
		c.cxMoveLast = in.readShort();
		c.cyMoveLast = in.readShort();
		return ServerEffect::addServerEffect(leap, c.cx, c.cy, 2);
	}
	Char& me = *Char::getMyChar();
	CharServersAttack& serversAttack = *me.serversAttack;
	serversAttack.isUseitemAuto = mode == begins;
	if (mode != begins) {
		me.fightsOn = FightsOn::no;
		return;
	}
	serversAttack.rangeSearch = in.readInt();
	// A range of 360 is still a circle to search; from 361 on the whole map counts.
	serversAttack.isAllmap = serversAttack.rangeSearch >= leastWholeMap;
	// The centre is where the character stands when the message arrives.
	serversAttack.pointCenterX = me.cx;
	serversAttack.pointCenterY = me.cy;
}

constexpr MessageRow rows[] = {
	{Cmd::PLAYER_ATTACK_N_P, otherStrikesAll, ofMap},
	{Cmd::PLAYER_ATTACK_NPC, otherStrikesMonsters, ofMap},
	{Cmd::PLAYER_ATTACK_PLAYER, otherStrikesCharacters},
	{Cmd::HAVE_ATTACK_PLAYER, someoneIsHit},
	{Cmd::AUTO_ATTACK_MOVE, serversAutoAttack},
};

} // namespace

std::span<const MessageRow> strikeRows() { return rows; }

} // namespace vestarn
