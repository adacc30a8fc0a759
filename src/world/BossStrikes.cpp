/*
 * Looks up and plays what is seen of a boss's strike from a table of rows keyed by template and
 * reach. playBossStrike maps the boss to its model, walks the whole table and hands each matching
 * row to play, which turns the row's place into coordinates of the boss or the target and starts
 * an effect, a camera shake or a dart. The returned flags come from the same rows, so the caller
 * learns whether a strike was found and whether its damage lands at once or travels with a dart.
 * No state is kept between calls.
 */
#include "world/BossStrikes.h"

#include "chars/Char.h"
#include "chars/MonsterDart.h"
#include "chars/ServerEffect.h"
#include "gamescreen/Camera.h"
#include "world/Mob.h"

namespace vestarn {

namespace {

/** Where an effect plays. What starts at the boss is mirrored when the target is to the left. */
enum class At {
	boss,
	front,       // at the edge of the boss on the target's side
	chest,       // the same, at half height
	middleRight, // at half height, when the target is to the right
	middleLeft,
	target,
	targetMirrored,
	targetChest,
	ground, // under the target, at the boss's own height
	// Handed the target itself, not a point, so dx and dy have no effect here.
	withTarget,

	// Not effects.
	shake,
	dart, // carries the damage; dx in the direction of the boss
	// Plays nothing; its only work is to clear isHit.
	noHit
};

// One thing that happens in a strike; a strike has as many rows as it needs, played from the top
// down. {115, near, At::ground, 81, -40, 24, 2} plays effect 81 at 40 pixels left of the target
// and 24 below the boss's yFirst, with 2 as times.
struct Row {
	int templateId;
	Reach reach;
	At at;
	int effect = 0;
	int dx = 0, dy = 0;
	int times = 1;
};

constexpr Reach near = Reach::near, far = Reach::far;

// clang-format off
constexpr Row rows[] = {
	{114, near, At::withTarget, 79, 0, 0, 3},
	{114, far, At::dart, 0, 15, -20},

	{115, near, At::shake},
	{115, near, At::ground, 81, 0, 24, 2},
	{115, near, At::ground, 81, -40, 24, 2},
	{115, near, At::ground, 81, 40, 24, 2},
	{115, far, At::dart, 0, 15, -20},

	{116, near, At::shake},
	{116, near, At::middleRight, 86, 0, 5},
	{116, near, At::middleLeft, 88, 0, 5},
	{116, near, At::targetChest, 87, 0, 0, 2},
	{116, near, At::targetChest, 87, -40, 0, 2},
	{116, near, At::targetChest, 87, 40, 0, 2},
	{116, far, At::withTarget, 84, 0, 0, 2},

	{138, near, At::chest, 89, 0, -5},
	{138, near, At::withTarget, 90, 0, 0, 2},
	{138, far, At::shake},
	{138, far, At::withTarget, 83, 0, 0, 2},

	{139, near, At::shake},
	{139, near, At::withTarget, 91, 0, 0, 2},
	{139, far, At::dart, 0, 30, -30},

	{140, near, At::shake},
	{140, near, At::withTarget, 112, 0, 0, 2},
	{140, near, At::target, 109, -40, -40},
	{140, near, At::target, 109, 40, -40},
	{140, near, At::target, 109, -20, 0, 2},
	{140, near, At::target, 109, 20, 0, 2},
	{140, far, At::shake},
	{140, far, At::withTarget, 110, 0, 0, 2},
	{140, far, At::target, 104, -20, 0, 2},
	{140, far, At::target, 104, 20, 0, 2},

	{141, near, At::front, 108},
	{141, near, At::boss, 122},
	{141, near, At::withTarget, 91},
	{141, far, At::shake},
	{141, far, At::withTarget, 121},

	{144, near, At::shake},
	{144, near, At::withTarget, 112, 0, 0, 2},
	{144, near, At::target, 109, -40, -40},
	{144, near, At::target, 109, 40, -40},
	{144, near, At::target, 109, -20, 0, 2},
	{144, near, At::target, 109, 20, 0, 2},
	{144, far, At::dart, 0, 15, -20},

	{160, near, At::front, 123, 0, -5},
	{160, near, At::withTarget, 91},
	{160, far, At::withTarget, 124, 0, 0, 2},

	{164, near, At::front, 125},
	{164, near, At::withTarget, 90},
	{164, far, At::withTarget, 126},

	{166, near, At::front, 108},
	{166, far, At::target, 92, -5},
	{166, far, At::target, 92, 5},
	{166, far, At::withTarget, 92},

	{167, near, At::front, 125},
	{167, far, At::target, 112, -5},
	{167, far, At::target, 112, 5},
	{167, far, At::withTarget, 112},

	{198, near, At::front, 143},
	{198, far, At::target, 142, -5},
	{198, far, At::target, 142, 5},
	{198, far, At::withTarget, 142},

	{199, near, At::front, 144},
	{199, far, At::target, 143, -5},
	{199, far, At::target, 143, 5},
	{199, far, At::withTarget, 143},

	{200, near, At::front, 142},
	{200, far, At::target, 144, -5},
	{200, far, At::target, 144, 5},
	{200, far, At::withTarget, 144},

	{201, near, At::front, 144},
	{201, far, At::target, 108, -5},
	{201, far, At::target, 108, 5},
	{201, far, At::withTarget, 108},

	{203, near, At::front, 159},
	{203, near, At::target, 156},
	{203, far, At::target, 149, -5},
	{203, far, At::target, 149, 5},
	{203, far, At::withTarget, 149},
	{203, far, At::withTarget, 156},

	{204, near, At::front, 159},
	{204, near, At::target, 173},
	{204, far, At::target, 153, -5},
	{204, far, At::target, 153, 5},
	{204, far, At::withTarget, 153},
	{204, far, At::withTarget, 173},

	{209, near, At::boss, 108},
	{209, far, At::target, 179},
	{209, far, At::noHit},

	{210, near, At::boss, 142},
	{210, far, At::targetMirrored, 178},
	{210, far, At::noHit},
};
// clang-format on

/** Some strike like another kind. */
constexpr int model(int templateId)
{
	// The ids mapped here have no rows of their own, and any added for them would never match,
	// because playBossStrike compares the mapped id.
	switch (templateId) {
	case 161: return 140;
	case 162: return 141;
	case 163: return 144;
	case 165: return 164;
	default: return templateId;
	}
}

void play(const Row& row, const Mob& mob, Char& target)
{
	// A target straight above or below counts as being to the right.
	const int side = target.cx >= mob.x ? 1 : -1;
	const auto start = [&](int x, int y, int dir) {
		// The offsets are added as they stand, not mirrored with dir, so a negative dx goes to the
		// left on either side.
		ServerEffect::addServerEffect(row.effect, x + row.dx, y + row.dy, row.times, dir);
	};
	switch (row.at) {
	case At::boss: return start(mob.x, mob.y, side);
	case At::front: return start(mob.x + side * mob.w / 2, mob.y, side);
	case At::chest: return start(mob.x + side * mob.w / 2, mob.y - mob.h / 2, side);
	case At::middleRight:
	case At::middleLeft:
		// Two rows make one effect: kind 116 lists 86 for the right and 88 for the left, and just
		// one of them starts.
		if ((side > 0) == (row.at == At::middleRight))
			start(mob.x, mob.y - mob.h / 2, 1);
		return;
	case At::target: return start(target.cx, target.cy, 1);
	case At::targetMirrored: return start(target.cx, target.cy, side);
	case At::targetChest: return start(target.cx, target.cy - target.ch / 2, 1);
	case At::ground: return start(target.cx, mob.yFirst, 1);
	case At::withTarget: return ServerEffect::addServerEffect(row.effect, self(&target), row.times);
	case At::shake:
		if (target.me)
			GameScr::shakeCamera();
		return;
	case At::dart:
		return MonsterDart::addMonsterDart(mob.x + mob.dir * row.dx - row.dx, mob.y + row.dy, true,
										   mob.levelBoss, mob.templateId, mob.dame, mob.dameMp,
										   self(&target));
	case At::noHit: return;
	}
}

} // namespace

BossStrike playBossStrike(const Mob& mob, Char& target, Reach reach)
{
	BossStrike strike;
	for (const Row& row : rows) {
		if (row.templateId != model(mob.templateId) || row.reach != reach)
			continue;
		strike.isKnown = true;
		// One row is enough to set isThrown or clear isHit, whatever the order. From afar 115 is
		// thrown and does not hit at once; 209 has noHit, so it neither hits nor throws.
		strike.isThrown |= row.at == At::dart;
		strike.isHit &= row.at != At::dart && row.at != At::noHit;
		play(row, mob, target);
	}
	// With no matching row the defaults stand: isKnown false, isHit still true.
	return strike;
}

} // namespace vestarn
