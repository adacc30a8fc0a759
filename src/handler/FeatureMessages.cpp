#include <algorithm>

#include "chars/Char.h"
#include "features/Receivers.h"
#include "gamescreen/World.h"
#include "handler/Messages.h"
#include "world/Mob.h"

/** What feature screens show on characters. Fields for somebody who is not here are dropped. */
namespace vestarn {

namespace {

enum Kind { screen, state, event };

Ref<Char> characterIn(myReader& in) { return GameScr::characterById(in.readInt()); }

/** Its middle, however small or large it is. */
int middleOf(const Mob& mob) { return mob.y + std::clamp(mob.h / 4 + 6, 16, 22); }

void treasureStrikes(myReader& in)
{
	const Ref<Char> attacker = characterIn(in);
	const int level = in.readByte();
	const bool isMonster = in.readUnsignedByte() == 0;
	const int targetId = in.readInt();
	const std::int64_t hp = in.readLong();
	int x = in.readShort(), y = in.readShort();
	const std::int64_t damage = in.readLong();
	if (isMonster) {
		if (const Ref<Mob> mob = Mob::get_Mob(targetId)) {
			mob->hp = hp;
			x = mob->x, y = middleOf(*mob);
		}
	} else if (const Ref<Char> target = GameScr::characterById(targetId)) {
		target->cHP = hp;
		x = target->cx, y = target->cy;
	}
	if (attacker)
		attacker->startTreasureAttack(level, x, y, damage);
}

} // namespace

void playerTitle(Message& msg)
{
	auto& in = msg.reader();
	const int kind = in.readUnsignedByte();
	if (kind == screen)
		return Receivers::title(kind, in);
	if (kind != state)
		return;
	if (const Ref<Char> c = characterIn(in)) {
		c->titleLevel = in.readByte();
		c->titleName = in.readUTF();
		c->titleStyle = in.readByte();
	}
}

void playerTreasure(Message& msg)
{
	auto& in = msg.reader();
	const int kind = in.readUnsignedByte();
	if (kind == screen)
		return Receivers::treasure(kind, in);
	if (kind == event)
		return treasureStrikes(in);
	if (kind != state)
		return;
	if (const Ref<Char> c = characterIn(in))
		c->treasureLevel = in.readByte();
}

void playerBloodline(Message& msg)
{
	auto& in = msg.reader();
	const int kind = in.readUnsignedByte();
	if (kind == screen)
		return Receivers::bloodline(kind, in);
	if (kind > event)
		return;
	const Ref<Char> c = characterIn(in);
	if (!c)
		return;
	c->bloodlineLevel = in.readByte();
	c->bloodlineElement = in.readByte();
	c->bloodlinePrimaryColor = in.readInt();
	c->bloodlineSecondaryColor = in.readInt();
	if (kind == event)
		c->startBloodlineAwaken(c->bloodlineLevel, c->bloodlineElement, c->bloodlinePrimaryColor,
								c->bloodlineSecondaryColor);
}

void playerProgression(Message& msg)
{
	auto& in = msg.reader();
	const int kind = in.readUnsignedByte();
	if (kind == screen)
		return Receivers::progression(kind, in);
	if (kind != state)
		return;
	if (const Ref<Char> c = characterIn(in)) {
		c->chakraRealmLevel = in.readByte();
		c->reputationRankLevel = in.readByte();
		c->reputationRankName = in.readUTF();
		const int vipLevel = in.readByte();
		c->applyPermanentVip(vipLevel, in.readUTF());
	}
}

void playerInscription(Message& msg)
{
	auto& in = msg.reader();
	const int kind = in.readUnsignedByte();
	if (kind != state)
		return Receivers::gemInscription(kind, in);
	if (const Ref<Char> c = characterIn(in)) {
		c->gemInscriptionCount = in.readUnsignedByte();
		c->gemInscriptionColor = in.readInt();
		c->gemInscriptionName = in.readUTF();
	}
}

} // namespace vestarn
