/*
 * Asks ahead for pictures, going from the character's parts, four common effects and its fighting
 * skills down to single picture ids. All paths end in fetch, which calls
 * SmallImage::isExistingImage for its side effect and drops the answer. Parts, effects, arrows and
 * moves that are not set are passed over.
 */
#include "chars/CharPictures.h"

#include "chars/Char.h"
#include "chars/CharInfo.h"
#include "chars/CharLooks.h"
#include "chars/CharParts.h"
#include "chars/ServerEffect.h"
#include "chars/Skill.h"
#include "data/PaintRecords.h"
#include "data/SkillRecords.h"
#include "gamescreen/World.h"
#include "shell/SmallImage.h"

namespace vestarn {

namespace {

void fetch(int picture)
{
	if (picture > 0)
		SmallImage::isExistingImage(picture);
}

void fetchPoses(const Char& c)
{
	// The default part stands in where the table lacks the worn one, as it does when painting.
	const DefaultParts ids = defaultParts(c.cgender);
	for (const auto& part :
		 {getSafeCharacterPart(c.looks->leg, ids.legs), getSafeCharacterPart(c.looks->body, ids.body),
		  getSafeCharacterPart(c.looks->weapon, ids.weapon)})
		if (part && part->images)
			for (const PartImage& picture : part->images)
				fetch(picture.id);
}

void fetchEffect(int id)
{
	const auto& effect = GameScr::entry(GameScr::effectPaints, id);
	if (effect && effect->arrEfInfo)
		for (const EffectInfoPaint& frame : effect->arrEfInfo)
			fetch(frame.idImg);
}

void fetchArrow(int id)
{
	if (const auto& arrow = GameScr::entry(GameScr::arrowPaints, id))
		for (const int picture : arrow->imgId)
			fetch(picture);
}

/** Skills count effects and arrows from 1. */
void fetchSkill(const Skill& skill)
{
	const Ref<SkillPaint>& moves = skill.animation();
	if (!moves)
		return;
	fetchEffect(moves->effId - 1);
	// Standing and flying moves may each bring effects and arrows of their own. A list that is not
	// set ends its loop at once.
	for (const auto* steps : {&moves->skillStand, &moves->skillfly})
		for (int i = 0; *steps && i < steps->length(); i++) {
			const SkillInfoPaint& step = (*steps)[i];
			for (const auto& start : step.starts)
				fetchEffect(start.effectId - 1);
			fetchArrow(step.arrowId - 1);
		}
}

} // namespace

void fetchPicturesOf(const Char& me)
{
	fetchPoses(me);
	using namespace ServerEffect;
	for (const int effect : {hit, puff, levelUp, revival})
		fetchEffect(effect);
	for (const auto& skill : me.vSkillFight)
		fetchSkill(*skill);
}

} // namespace vestarn
