/*
 * Times, draws and starts a skill. show stamps the moment of use, and isCooldown and paint both
 * measure from that stamp; animation supplies the moves that show hands to the own character
 * before it shows the hits.
 */
#include "chars/Skill.h"

#include "chars/Char.h"
#include "chars/CharSkills.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "data/SkillRecords.h"
#include "gamescreen/World.h"
#include "shell/MarroUtil.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"

namespace vestarn {

bool Skill::isCooldown(std::int64_t add) const
{
	return Clock::steady() - lastTimeUseThisSkill < coolDown + add;
}

std::string Skill::strTimeReplay() const { return MarroUtil::decimal(coolDown, 3); }

const Ref<SkillPaint>& Skill::animation() const
{
	const auto& chosen = GameScr::entry(GameScr::skillPaints, template_->look);
	return chosen ? chosen : GameScr::entry(GameScr::skillPaints, template_->id);
}

void Skill::paint(int x, int y, mGraphics& g) const
{
	constexpr int size = 18;
	SmallImage::drawSmallImage(g, template_->iconId, x, y, 0, mGraphics::CENTRED);
	if (!isCooldown())
		return;
	const std::int64_t elapsed = Clock::steady() - lastTimeUseThisSkill;
	// With half of the cool-down gone this is 9 of 18 pixels, and the shade covers the lower half.
	// A cool-down of 0 has returned above, so it never divides here.
	const int gone = static_cast<int>(elapsed * size / coolDown);
	g.setColor(0, 0.5f);
	g.fillRect(x - size / 2, y - size / 2 + gone, size, size - gone);
}

void Skill::show(const MyVector<Ref<Mob>>& mobs, const MyVector<Ref<Char>>& players, int type)
{
	// Stamped before the animation is looked up, so a skill without one cools down too.
	lastTimeUseThisSkill = Clock::steady();
	const Ref<SkillPaint> moves = animation();
	if (!moves)
		return;
	const Ref<Char> me = Char::getMyChar();
	me->showSkill(moves, type);
	showHits(*me, {mobs.begin(), mobs.end()}, {players.begin(), players.end()});
}

} // namespace vestarn
