/*
 * Runs the effect of a level 150 skill from cast to end, with its state kept in the caster's own
 * greatSkill. begin records the skill, the start time and the target's place; advance then goes on
 * loading pictures and sets templateId to 0 once the time is up. paintSwordFront works out frame
 * and position from the elapsed time and changes none of that state.
 */
#include "features/renderers/Level150SkillEffectRenderer.h"

#include <algorithm>

#include "chars/Char.h"
#include "chars/SkillPictures.h"
#include "core/Clock.h"
#include "data/SkillRecords.h"
#include "features/renderers/ClassStrikes.h"
#include "features/renderers/Guardians.h"
#include "shell/Image.h"
#include "shell/mGraphics.h"
#include "world/Mob.h"

namespace vestarn::Level150SkillEffectRenderer {

namespace {

struct Delays {
	int attack, release;
};
constexpr Delays delays[Guardians::count] = {{780, 1050},  {1110, 1240}, {1120, 1245},
											 {1220, 1275}, {1090, 1215}, {1180, 1260}};

// Other skills get the first row, 780 and 1050, so the index stays inside the table.
const Delays& delaysOf(int skill) { return delays[isLevel150(skill) ? skill - Guardians::first : 0]; }

/** The strike flies to where the target is now. */
void aim(Char& c)
{
	GreatSkill& greatSkill = *c.greatSkill;
	// With nobody in focus the strike lands 80 pixels ahead of the caster. A mob in focus goes
	// before a character.
	greatSkill.x = c.cx + c.cdir * 80;
	greatSkill.y = c.cy - 18;
	if (const Ref<Mob> mob = c.mobFocus.get()) {
		greatSkill.x = mob->x;
		// Half the mob's height, but at least 12: a height of 40 aims 20 above its y, a height of
		// 10 aims 12 above.
		greatSkill.y = mob->y - std::max(12, mob->h / 2);
	} else if (const Ref<Char> other = c.charFocus.get()) {
		greatSkill.x = other->cx;
		greatSkill.y = other->cy - 24;
	}
}

std::int64_t elapsed(const Char& c) { return Clock::steady() - c.greatSkill->startedAt; }

// A start that lies ahead of the clock counts as over too, so no negative age reaches the
// painters.
bool isOver(const Char& c) { return elapsed(c) < 0 || elapsed(c) >= Guardians::shownFor; }

} // namespace

bool isLevel150(int skillTemplateId)
{
	return skillTemplateId >= Guardians::first && skillTemplateId < Guardians::first + Guardians::count;
}

void begin(Char& character, const Ref<SkillPaint>& skillPaint)
{
	if (!skillPaint || !isLevel150(skillPaint->id))
		return;
	character.greatSkill->templateId = skillPaint->id;
	character.greatSkill->startedAt = Clock::steady();
	aim(character);
	Guardians::load(skillPaint->id - Guardians::first);
}

void advance(Char& character)
{
	if (!isLevel150(character.greatSkill->templateId))
		return;
	if (isOver(character))
		character.greatSkill->templateId = 0;
	else
		Guardians::load(character.greatSkill->templateId - Guardians::first);
}

int getAttackDelay(int skillTemplateId) { return delaysOf(skillTemplateId).attack; }
int getControlReleaseDelay(int skillTemplateId) { return delaysOf(skillTemplateId).release; }

void paintSwordFront(mGraphics& g, const Char& c)
{
	const GreatSkill& greatSkill = *c.greatSkill;
	if (!isLevel150(greatSkill.templateId) || isOver(c))
		return;
	const int guardian = greatSkill.templateId - Guardians::first, age = Guardians::ageAt(elapsed(c));
	const Ref<Image>& picture = Guardians::picture(guardian, Guardians::frameAt(guardian, age));
	// While the frame has no picture, the strike is left out along with the guardian.
	if (!picture)
		return;
	// A target straight above or below gives no side, so the caster's own direction decides; dir
	// is then the sign that mirrors the guardian's offset.
	const int dir = greatSkill.x == c.cx ? c.cdir : greatSkill.x < c.cx ? -1 : 1;
	const auto [x, y] = Guardians::placeAt(guardian, age);
	g.drawRegion(picture, 0, 0, picture->getWidth(), picture->getHeight(), mGraphics::facing(dir),
				 c.cx + dir * x, c.cy + y, mGraphics::ON_FEET);
	ClassStrikes::paint(
		g, guardian,
		{.casterX = c.cx, .casterY = c.cy, .targetX = greatSkill.x, .targetY = greatSkill.y, .dir = dir},
		age);
}

} // namespace vestarn::Level150SkillEffectRenderer
