/*
 * Draws a sequence of icons at the feet of a character who strikes with skill paint 0 and wears
 * one of three hairs, spread over the strike's steps however many there are.
 */
#include <algorithm>
#include <iterator>

#include "chars/Char.h"
#include "chars/CharLooks.h"
#include "data/SkillRecords.h"
#include "features/renderers/OnCharacters.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"

namespace vestarn::ImportedResEffectRenderer {

namespace {

/** Icons one after the other while whoever wears that hair strikes. */
struct Sequence {
	int hair;
	int first, count;
	int y;
};

constexpr Sequence sequences[] = {{308, 16500, 18, -2}, {314, 18000, 39, 2}, {311, 19000, 25, 1}};

} // namespace

void paint(mGraphics& g, const Char& character)
{
	if (!character.skillPaint || character.skillPaint->id != 0)
		return;
	const auto& steps = character.skillInfoPaint1();
	const auto sequence = std::ranges::find(sequences, character.looks->ID_HAIR, &Sequence::hair);
	if (!steps || !steps.has(character.indexSkill) || sequence == std::end(sequences))
		return;
	// The first step shows the first icon and the last step the last: for hair 308 and 10 steps,
	// step 4 shows 16500 + 4 * 17 / 9 = 16507. A strike of one step divides by 1 instead of 0.
	const int last = std::max(1, steps.length() - 1);
	SmallImage::drawSmallImage(g, sequence->first + character.indexSkill * (sequence->count - 1) / last,
							   character.cx, character.cy + sequence->y, 0, mGraphics::ON_FEET);
}

} // namespace vestarn::ImportedResEffectRenderer
