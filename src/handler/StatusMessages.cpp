/*
 * Keeps each character's list of status effects in step with the server and shows what they do.
 * Adding, renewing and removing are written once for a given character; the own one is passed
 * directly, another is first looked up from the message. Starting or ending an effect may bring
 * further fields, such as health or a position, and the effect's type decides which are read. The
 * rest plays single effects and flashes that belong to no list.
 */
#include <algorithm>

#include "chars/Char.h"
#include "chars/CharDetails.h"
#include "chars/Effect.h"
#include "chars/ServerEffect.h"
#include "core/Clock.h"
#include "data/mResources.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Info.h"
#include "handler/CharacterRecords.h"
#include "handler/Messages.h"
#include "panels/PanelState.h"
#include "shell/Input.h"
#include "world/Background.h"
#include "world/Mob.h"

/** Food, wounds, frost and the like: for a while, with what they do to whoever has them. */
namespace vestarn {

namespace {

using enum EffectTemplate::Type;

// Numbers of the pictures that `ServerEffect` plays, not template ids of the status effects.
constexpr int shieldEffect = 48, stunEffect = 43, rootsEffect = 76, thaw = 77;

// Turns seconds already gone by into a start on the client's own clock: at 500000 ms, an effect 20
// seconds old started at 480.
int secondsSince(int elapsed) { return static_cast<int>(Clock::steady() / 1000 - elapsed); }

Ref<Effect> readEffect(myReader& in)
{
	// Commas between declarations keep the reads in order: id, elapsed time, length. Arguments of
	// a call have no such order, so only one read stands in the call below.
	const int id = in.readByte(), start = secondsSince(in.readInt()), milliseconds = in.readInt();
	return make<Effect>(id, start, milliseconds, in.readShort());
}

void playWhileItLasts(int id, Char& c, const Effect& effect)
{
	ServerEffect::addServerEffectWithTime(id, self(&c), effect.timeLength);
}

void puff(const Char& c) { ServerEffect::addServerEffect(ServerEffect::puff, c.cx, c.cy, 1); }

/** It stands where the server says, and the own one can't help it. */
void hold(Char& c, myReader& in)
{
	if (c.me)
		GameCanvas::letGoOfKeys();
	// The position is read before the check, so the reader moves past it also for a dying
	// character, who is neither moved nor stood up.
	const int x = in.readShort(), y = in.readShort();
	if (c.isDying()) // of the same blow
		return;
	c.putAt(x, y);
	c.statusMe = Char::A_STAND;
}

void readHealth(Char& c, myReader& in)
{
	c.cHP = in.readLong();
	c.cMP = in.readLong();
}

void begin(Char& c, const Effect& effect, myReader& in)
{
	// Only types with something to do at the start are listed; for others the effect just stands
	// in the list.
	switch (effect.template_->type) {
	case shield: return playWhileItLasts(shieldEffect, c, effect);
	case frost: return hold(c, in);
	case stun: hold(c, in); return playWhileItLasts(stunEffect, c, effect);
	// Only the own character's details are changed. `end` takes the same amount away again, and
	// `renew` corrects the difference.
	case dodge:
		if (c.me)
			c.details->cMiss += effect.param;
		return;
	case hidden:
	case sheltered: c.isInvisible = true; return puff(c);
	case roots: hold(c, in); return playWhileItLasts(rootsEffect, c, effect);
	}
}

void end(Char& c, const Effect& effect, myReader& in)
{
	// Each case must read just what the server adds for that type, in this order.
	switch (effect.template_->type) {
	case fed:
		readHealth(c, in);
		if (c.me)
			InfoMe::addInfo(mResources::EFF_REMOVE);
		return;
	case frost: return ServerEffect::addServerEffect(thaw, c.cx, c.cy - 9, 1);
	case healing:
	case poison:
	case medicine: c.cHP = in.readLong(); return;
	case dodge:
		if (c.me)
			c.details->cMiss -= effect.param;
		return;
	case hidden:
		// Another character may have moved unseen, so the new position follows; for the own one no
		// position is read. The x gets a variable to be read before the y.
		if (!c.me) {
			const int x = in.readUnsignedShort();
			c.putAt(x, in.readUnsignedShort());
		}
		c.isInvisible = false;
		// After the move, so that the puff appears where the character now stands.
		return puff(c);
	case sheltered:
		readHealth(c, in);
		c.isInvisible = false;
		return puff(c);
	case vigour:
		c.cHP = in.readLong();
		c.cMaxHP = in.readLong();
		return;
	}
}

void add(Char& c, myReader& in)
{
	const Ref<Effect> effect = readEffect(in);
	c.vEff.addElement(effect);
	begin(c, *effect, in);
}

/** One of the same kind takes its place. */
void renew(Char& c, myReader& in)
{
	const Ref<Effect> now = readEffect(in);
	// Compares types, not template ids, so an effect with another template of the same type also
	// replaces the old one. If none matches, nothing is changed or added.
	for (const auto& effect : c.vEff) {
		if (effect->template_->type != now->template_->type)
			continue;
		// Must come before the copy, while the old amount is still known. Begun with 10 and
		// renewed with 15, this adds 5; the end then takes away the stored 15 and leaves nothing
		// over.
		if (c.me && now->template_->type == dodge)
			c.details->cMiss += now->param - effect->param;
		*effect = *now;
		return;
	}
}

/** What it no longer has says nothing more. */
void remove(Char& c, myReader& in)
{
	// Here the template id decides, unlike in `renew`, and only the first match goes.
	const std::int8_t id = in.readByte();
	// The loop runs over a snapshot because the list itself is changed inside it.
	for (const auto& effect : c.vEff.snapshot())
		if (effect->template_->id == id) {
			c.vEff.removeElement(effect);
			return end(c, *effect, in);
		}
}

// The change is a template argument, so that each use becomes a plain function of a message. The
// character's id is read first and `change` goes on from there with the same reader.
template <void (*change)(Char&, myReader&)>
void changeOther(Message& msg)
{
	Char& c = otherNamedBy(msg.reader());
	change(c, msg.reader());
}

void ownEffectBegins(Message& msg) { add(*Char::getMyChar(), msg.reader()); }
void ownEffectIsRenewed(Message& msg) { renew(*Char::getMyChar(), msg.reader()); }
void ownEffectEnds(Message& msg) { remove(*Char::getMyChar(), msg.reader()); }
void otherEffectBegins(Message& msg) { changeOther<add>(msg); }
void otherEffectIsRenewed(Message& msg) { changeOther<renew>(msg); }
void otherEffectEnds(Message& msg) { changeOther<remove>(msg); }

void effectOnMe(Message& msg)
{
	const Char& c = *Char::getMyChar();
	ServerEffect::addServerEffect(msg.reader().readShort(), c.cx, c.cy, 1);
}

void effectOnMonster(Message& msg)
{
	constexpr int mark = 67;
	const Ref<Mob> mob = Mob::byId(msg.reader().readUnsignedByte());
	ServerEffect::addServerEffect(mark, mob->x, mob->y, 1);
}

void greatFlash(Message&)
{
	constexpr int burst = 119;
	GameScr::closeAllButLine(); // nothing covers it
	// The burst goes to the middle of the view in map coordinates: with the view at x 200 and 320
	// wide, that is 360.
	Background::flash.steps = 70;
	ServerEffect::addServerEffect(burst, GameScr::view.x + GameScr::view.w / 2,
								  GameScr::view.y + GameScr::view.h / 2, 1);
}

// The same flash with fewer steps, without the burst and without closing panels.
void shortFlash(Message&) { Background::flash.steps = 40; }

// Only `effectOnMonster` is marked `ofMap`, since it looks up a monster of the current map by its
// id.
constexpr MessageRow rows[] = {
	{Cmd::SUB_COMMAND, Cmd::ME_ADD_EFFECT, ownEffectBegins},
	{Cmd::SUB_COMMAND, Cmd::ME_EDIT_EFFECT, ownEffectIsRenewed},
	{Cmd::SUB_COMMAND, Cmd::ME_REMOVE_EFFECT, ownEffectEnds},
	{Cmd::SUB_COMMAND, Cmd::PLAYER_ADD_EFFECT, otherEffectBegins},
	{Cmd::SUB_COMMAND, Cmd::PLAYER_EDIT_EFFECT, otherEffectIsRenewed},
	{Cmd::SUB_COMMAND, Cmd::PLAYER_REMOVE_EFFECT, otherEffectEnds},
	{Cmd::SUB_COMMAND, Cmd::CALL_EFFECT_ME, effectOnMe},
	{Cmd::SUB_COMMAND, Cmd::CALL_EFFECT_NPC, effectOnMonster, ofMap},
	{Cmd::SUB_COMMAND, Cmd::CALL_EFFECT_BALL, greatFlash},
	{Cmd::SUB_COMMAND, Cmd::CALL_EFFECT_BALL_1, shortFlash},
};

} // namespace

std::span<const MessageRow> statusRows() { return rows; }

} // namespace vestarn
