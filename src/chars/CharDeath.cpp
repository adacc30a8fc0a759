#include <algorithm>
#include <cstdlib>

#include "chars/Char.h"
#include "chars/ServerEffect.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "gamescreen/MapEffects.h"
#include "gamescreen/Screen.h"
#include "panels/PanelState.h"
#include "shell/mFont.h"

namespace vestarn {

namespace {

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

void Char::endAll() { static_cast<CharUnderWay&>(*this) = {}; }

bool Char::isLockKey()
{
	const Char& me = *getMyChar();
	return ischangingMap || me.isDying() || me.isHeldBy(EffectTemplate::stun);
}

bool Char::isHeldBy(EffectTemplate::Type type) const
{
	const std::int64_t now = Clock::steady() / 1000;
	return std::ranges::any_of(vEff, [&](const Ref<Effect>& effect) {
		return effect->template_->type == type && now - effect->timeStart <= effect->timeLength;
	});
}

void Char::startDie(int toX, int toY)
{
	endAll();
	if (me)
		for (const auto& other : GameScr::vCharInMap)
			other->killCharId = nobody;
	cHP = 0;
	grave = {toX, toY};
	statusMe = A_DEADFLY;
}

void Char::waitToDie(int toX, int toY)
{
	endAll();
	isDeathDue = true;
	grave = {toX, toY};
}

void Char::updateDeadFly()
{
	constexpr int risingSteps = 8, death = 60;
	cf = BodyFrames::hurt;
	const int step = deathSteps++;
	cx += (grave.x - cx) / 4;
	cy += deathSteps < risingSteps ? step - 9 : (grave.y - cy) / 4;
	if (std::abs(grave.x - cx) > 3 || std::abs(grave.y - cy) > 9)
		return;
	cx = grave.x;
	cy = grave.y;
	statusMe = A_DEAD;
	callEff(death);
	if (me)
		GameScr::resetButton();
}

void Char::liveFromDead()
{
	endAll();
	cHP = cMaxHP;
	cMP = cMaxMP;
	halt();
	stand();
	ServerEffect::addServerEffect(ServerEffect::revival, self(this), 2);
	if (me && GameScr::instance)
		GameScr::instance->center = nullptr;
}

void Char::doInjure(std::int64_t HPShow, std::int64_t MPShow, bool isBoss, int idBoss)
{
	constexpr int rise = 2;
	cHP = me ? cHP - HPShow : cHpNew;
	cMP -= MPShow;
	// Death itself is the server's word.
	cHP = std::max<std::int64_t>(cHP, isDying() ? 0 : 1);

	const bool isMissed = HPShow <= 0;
	GameScr::startFlyText(isMissed ? "" : text("-", HPShow), cx, cy - ch, 0, -rise,
						  isMissed ? (me ? mFont::MISS_ME : mFont::MISS) : mFont::RED);
	if (!isMissed)
		isInjure = 4;
	if (isBoss)
		showBossHit(*this, idBoss);
	else
		callEff(ServerEffect::hit);
}

} // namespace vestarn
