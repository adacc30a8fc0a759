/*
 * Takes a character through wounds, death and revival. doInjure lowers its health but leaves it at
 * least 1 until it is dying. startDie sends it flying at once, whereas waitToDie only notes that
 * death is due and where; updateDeadFly then brings it to its grave step by step, and liveFromDead
 * fills it up again. These changes of state begin with endAll, and the tests for stun, frost and
 * roots share one search through vEff.
 */
#include <algorithm>
#include <cstdlib>

#include "chars/Char.h"
#include "chars/CharInfo.h"
#include "chars/CharMotion.h"
#include "chars/CharSkills.h"
#include "chars/Effect.h"
#include "chars/OwnChar.h"
#include "chars/ServerEffect.h"
#include "chars/SkillPictures.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "gamescreen/Camera.h"
#include "gamescreen/MapEffects.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "panels/PanelState.h"
#include "shell/mFont.h"

namespace vestarn {

namespace {

/** The server has laid a state of that type on it, and its time is not over. */
bool isHeldBy(const Char& c, EffectTemplate::Type type)
{
	// Whole seconds, as the effects count them. The last second is included: start 10 and length 3
	// hold through 13.
	const std::int64_t now = Clock::steady() / 1000;
	return std::ranges::any_of(c.vEff, [&](const Ref<Effect>& effect) {
		return effect->template_->type == type && now - effect->timeStart <= effect->timeLength;
	});
}

/** Bosses strike with effects of their own. */
void showBossHit(Char& c, int idBoss)
{
	switch (idBoss) {
	case 114: return ServerEffect::addServerEffect(32, c.cx, c.cy - c.chh, 1);
	case 115: return ServerEffect::addServerEffect(85, c.cx, c.cy, 1);
	case 139: GameScr::shakeCamera(); return ServerEffect::addServerEffect(91, self(&c), 2);
	case 144: return ServerEffect::addServerEffect(91, self(&c), 1);
	}
}

} // namespace

// Assigns a fresh base part, so each field of CharUnderWay gets its default and the rest of Char
// stays. A field added to that base is reset here too.
void Char::endAll() { static_cast<CharUnderWay&>(*this) = {}; }

bool OwnChar::isLockKey()
{
	const Char& me = *Char::getMyChar();
	return ischangingMap || me.isDying() || isHeldBy(me, EffectTemplate::stun);
}

bool Char::isFrozen() const { return isHeldBy(*this, EffectTemplate::frost); }

bool Char::isFastened() const { return isFrozen() || isHeldBy(*this, EffectTemplate::roots); }

void startDie(Char& c, int toX, int toY)
{
	c.endAll();
	if (c.me)
		for (const auto& other : GameScr::vCharInMap)
			other->killCharId = Char::nobody;
	c.cHP = 0;
	c.grave = {toX, toY};
	c.statusMe = Char::A_DEADFLY;
}

void Char::waitToDie(int toX, int toY)
{
	// Health and status stay as they are; only the flag and the grave are set.
	endAll();
	isDeathDue = true;
	grave = {toX, toY};
}

void updateDeadFly(Char& c)
{
	constexpr int risingSteps = 8, death = 60;
	c.cf = BodyFrames::hurt;
	const int step = c.deathSteps++;
	c.cx += (c.grave.x - c.cx) / 4;
	// Counting from 0, the first seven steps rise by 9, 8, 7 and so on down to 3 pixels, 42 in
	// all; after that it covers a quarter of the remaining way each time.
	c.cy += c.deathSteps < risingSteps ? step - 9 : (c.grave.y - c.cy) / 4;
	// A quarter of less than 4 pixels is 0, so without this margin the flight would never end.
	if (std::abs(c.grave.x - c.cx) > 3 || std::abs(c.grave.y - c.cy) > 9)
		return;
	c.cx = c.grave.x;
	c.cy = c.grave.y;
	c.statusMe = Char::A_DEAD;
	callEff(c, death);
	if (c.me)
		GameScr::closeAllButLine();
}

void Char::liveFromDead()
{
	endAll();
	cHP = cMaxHP;
	cMP = cMaxMP;
	halt(*this);
	stand();
	ServerEffect::addServerEffect(ServerEffect::revival, self(this), 2);
	if (me && GameScr::instance)
		GameScr::instance->center = nullptr;
}

void Char::doInjure(std::int64_t HPShow, std::int64_t MPShow, bool isBoss, int idBoss)
{
	constexpr int rise = 2;
	// Others take cHpNew, which has to be set before this call; only the own health is reckoned
	// from the damage.
	cHP = me ? cHP - HPShow : cHpNew;
	cMP -= MPShow;
	// Death itself is the server's word.
	cHP = std::max<std::int64_t>(cHP, isDying() ? 0 : 1);

	const bool isMissed = HPShow <= 0;
	MapEffects::startFlyText(isMissed ? "" : text("-", HPShow), cx, cy - ch, 0, -rise,
							 isMissed ? (me ? mFont::MISS_ME : mFont::MISS) : mFont::RED);
	if (!isMissed)
		isInjure = 4;
	if (isBoss)
		showBossHit(*this, idBoss);
	else
		callEff(*this, ServerEffect::hit);
}

} // namespace vestarn
