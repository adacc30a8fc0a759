/*
 * Lets monsters walk, strike, die and be painted, and reads the outcome from their fields, the
 * player's hit points or the pixels. A test registers a template with kind before appears makes a
 * Mob of it, then lives repeats step until a condition holds. Templates, view, clock and the one
 * player character are globals, which the fixture sets up again for each test.
 */
#include <set>

#include "chars/Char.h"
#include "core/Guard.h"
#include "data/WorldRecords.h"
#include "gamescreen/Camera.h"
#include "gamescreen/World.h"
#include "shell/Image.h"
#include "shell/Res.h"
#include "support/Paper.h"
#include "world/MapObjects.h"
#include "world/Mob.h"
#include "world/MobFrames.h"

namespace vestarn {

namespace {

constexpr int home = 300, ground = 200;
constexpr int boar = 1, giant = 115;

/** A map without ground, wholly in sight, on which monsters live and the player stands. */
struct Monsters : testing::Test {
	Monsters()
	{
		// A fixed seed makes random choices the same in each run.
		Res::seed(7);
		GameScr::view.w = 600, GameScr::view.h = 400;
		GameScr::endColumn = 25, GameScr::endRow = 16;
		// Room for the ids 0 to 299; kind writes straight to the slot of its id.
		Mob::arrMobTemplate = Array<Ref<MobTemplate>>(300);
		me->cHP = me->cMaxHP = 1000;
		me->cy = ground;
	}

	MobTemplate& kind(int templateId, int pictures)
	{
		auto made = make<MobTemplate>();
		made->mobTemplateId = static_cast<std::int16_t>(templateId);
		made->hp = 100;
		made->type = Mob::TYPE_DI;
		made->speed = 3;
		made->rangeMove = 30;
		made->imgs = Array<Ref<Image>>(pictures);
		// Ten red columns on the left and green for the rest, so that a mirrored picture differs
		// from a plain one.
		made->imgs.fill(imageOf(40, 40, [](int x, int) { return x < 10 ? 0xFFFF0000 : 0xFF00FF00; }));
		Mob::arrMobTemplate[templateId] = made;
		return *made;
	}

	Ref<Mob> appears(int templateId, bool isBoss = false)
	{
		auto mob = make<Mob>(Mob::Arrival{.mobId = 5,
										  .templateId = templateId,
										  .hp = 100,
										  .maxHp = 100,
										  .x = home,
										  .y = ground,
										  .status = Mob::MA_WALK,
										  .isBoss = isBoss});
		GameScr::vMob.addElement(mob);
		return mob;
	}

	// One tick of the game: the counter and the clock move on first, so that the mob already sees
	// the new time when it is updated.
	void step(Mob& mob)
	{
		GameCanvas::gameTick++;
		Clock::turn(40);
		mob.update();
		mob.advance();
	}

	/** Says whether it came about. */
	template <class Condition>
	bool lives(Mob& mob, Condition condition, int steps = 200)
	{
		// The condition is asked before each step and once more at the end, so one that holds from
		// the start costs no step, and one with side effects must bear the extra call.
		for (int i = 0; i < steps && !condition(); i++)
			step(mob);
		return condition();
	}

	Paper paper{600, 400};
	const Ref<Char> me = Char::getMyChar();
};

} // namespace

TEST_F(Monsters, OneLife)
{
	kind(boar, 4);
	const Ref<Mob> mob = appears(boar);

	std::set<int> places;
	// The condition is false whatever insert says, so all 2000 steps are taken and each x is noted
	// on the way.
	lives(
		*mob, [&] { return places.insert(mob->x).second && false; }, 2000);
	// The set is sorted, so its first and last entries are the furthest places left and right. The
	// limit of 34 is the rangeMove of 30 and a little more than one step at speed 3.
	EXPECT_GE(*places.begin(), home - 34);
	EXPECT_LE(*places.rbegin(), home + 34);
	EXPECT_LT(*places.begin(), home - 20) << "it walks to both ends of its leash";
	EXPECT_GT(*places.rbegin(), home + 20);

	me->cx = home;
	mob->startAttack(me);
	mob->dame = 70;
	EXPECT_TRUE(lives(*mob, [&] { return me->cHP < 1000; }));
	// Runs 200 further steps so that a second blow would have time to fall; it would leave 860
	// instead of 930.
	lives(*mob, [] { return false; });
	EXPECT_EQ(me->cHP, 930) << "one attack is one blow";

	mob->injureBy = me;
	mob->setInjure();
	mob->startDie();
	EXPECT_TRUE(lives(*mob, [&] { return mob->status == Mob::MA_INHELL; }));
	EXPECT_FALSE(mob->isPaint());
	EXPECT_EQ(mob->hp, 100);

	// Brings the monster back by hand. It starts exactly at home, so that the first move is enough
	// to end the wait below.
	mob->x = home, mob->y = ground;
	mob->injureThenDie = false;
	mob->status = Mob::MA_WALK;
	EXPECT_TRUE(lives(*mob, [&] { return mob->x != home; })) << "it walks again";
	EXPECT_EQ(mob->status, Mob::MA_WALK);
}

TEST_F(Monsters, GoHomeWhenTheirTargetIsGone)
{
	kind(boar, 4);
	const Ref<Mob> mob = appears(boar);
	auto decoy = make<BuNhin>("decoy", home + 25, ground);
	// Tells only that the attack is over, not where the monster stands.
	const auto isHome = [&] { return mob->status != Mob::MA_ATTACK; };

	mob->startAttack(decoy);
	mob->setTypeAtk(12, 0, 0); // orders for decoys name a skill too
	EXPECT_TRUE(lives(*mob, [&] { return decoy->isInjure; }));
	EXPECT_TRUE(lives(*mob, isHome));

	mob->startAttack(decoy);
	// Drops the test's own reference in the middle of the attack; the monster must then cope with
	// a target that may no longer exist.
	decoy = nullptr;
	EXPECT_TRUE(lives(*mob, isHome));

	// No reference is kept here at all, so the target may be gone before the first step.
	mob->startAttack(make<Char>());
	EXPECT_TRUE(lives(*mob, isHome));
}

TEST_F(Monsters, ASkillStrikesOnceAndEnds)
{
	kind(boar, 4);
	const Ref<Mob> mob = appears(boar);
	me->cx = home - 25;
	mob->startAttack(me);
	mob->setTypeAtk(12, 0, 0);
	mob->dame = 70;
	EXPECT_TRUE(lives(*mob, [&] { return mob->status != Mob::MA_ATTACK; }));
	EXPECT_TRUE(lives(
		*mob, [&] { return mob->x < home - 20; }, 2000))
		<< "it walks to the left as well";
	// Checked after the long walk, so that a blow repeated once the skill had ended would show
	// too.
	EXPECT_EQ(me->cHP, 930);
}

/** Nothing that the server leaves out or makes up stops a boss for good. */
TEST_F(Monsters, BossesDoWithoutTheirSequences)
{
	for (const int templateId : {giant, 215, 240, 299}) {
		MobTemplate& boss = kind(templateId, 1);
		const Ref<Mob> mob = appears(templateId, true);
		// The first round uses the template as kind made it, without sequences being set. The
		// second gives it an empty move sequence and an attack list whose single entry is empty.
		for (const bool isEmpty : {false, true}) {
			if (isEmpty) {
				boss.frameBossMove = Array<std::int8_t>(0);
				boss.frameBossAttack = Array<Array<std::int8_t>>(1);
			}
			for (const int skill : {-1, 12}) {
				// Each round starts anew with full hit points and a walking boss, so that 930
				// stands for exactly one blow of this round.
				me->cx = home;
				me->cHP = 1000;
				mob->status = Mob::MA_WALK;
				mob->startAttack(me);
				mob->setTypeAtk(skill, 99, 0);
				mob->dame = 70;
				EXPECT_TRUE(guard("boss", [&] { lives(*mob, [&] { return me->cHP < 1000; }); }));
				EXPECT_EQ(me->cHP, 930) << templateId << " with skill " << skill;
			}
		}
	}
}

TEST_F(Monsters, FramesOfKindsBeyondTheTables)
{
	// Ids up to 60'000 and a position of 9'999 must fall back to frame 0. The last two checks
	// below pin real entries, such as 7 at position 6 for kind 187.
	for (const int templateId : {0, 167, 221, 224, 60'000}) {
		EXPECT_EQ(MobFrames::walk(templateId, 9'999), 0);
		EXPECT_EQ(MobFrames::appear(templateId, 9'999), 0);
	}
	EXPECT_EQ(MobFrames::disappear(180, 3), 0);
	EXPECT_EQ(MobFrames::walk(187, 6), 7);
	EXPECT_EQ(MobFrames::disappear(179, 5), 5);
}

TEST_F(Monsters, HitPointsOfTheOneInFocus)
{
	kind(giant, 1);
	const Ref<Mob> mob = appears(giant, true);
	mob->advance();
	me->mobFocus = mob;
	// The pictures are 40 high and the bar starts 12 above them, at 148; the row read is 151,
	// clear of the red in the body.
	constexpr int length = 62, top = ground - 40 - 12;
	const auto filled = [&](std::int64_t hp, std::int64_t maxHp) {
		mob->hp = hp;
		mob->maxHp = maxHp;
		paper.paint([&](mGraphics& g) { mob->paint(g); });
		int red = 0;
		// 0xFE0000 counts as red as well, because setting its lowest red bit gives 0xFF0000.
		for (int x = home - length; x < home + length; x++)
			red += (paper.at(x, top + 3) | 0x010000) == 0xFF0000; // drawing may lose a shade
		return red;
	};
	EXPECT_EQ(filled(100, 100), length - 1); // under the outline on the left
	EXPECT_EQ(filled(200, 100), length - 1);
	// Half of 62 is 31, less the one under the outline gives 30. A single hit point, worth 0.62 of
	// a pixel, still shows one, and hit points above the maximum don't lengthen the bar.
	EXPECT_EQ(filled(50, 100), length / 2 - 1);
	EXPECT_EQ(filled(1, 100), 1);
	// Multiplying these hit points by the length would overflow 64 bits, yet the bar must be as
	// long as for 50 of 100.
	EXPECT_EQ(filled(INT64_MAX / 2, INT64_MAX), length / 2 - 1);
}

TEST_F(Monsters, ABossFacingLeftMirrorsTheOneFacingRight)
{
	MobTemplate& boss = kind(giant, 1);
	// Two parts set unevenly about the middle, at dx -20 and 4, so that an offset left unmirrored
	// would show.
	boss.imginfo = Array<ImageInfo>{{0, 0, 0, 20, 30}, {1, 5, 0, 10, 10}};
	Frame frame;
	frame.dx = {-20, 4};
	frame.dy = {-30, -40};
	frame.idImg = {0, 1};
	boss.frameBoss = Array<Frame>{frame};
	const Ref<Mob> mob = appears(giant, true);

	const auto picture = [&](int dir) {
		mob->dir = dir;
		paper.paint([&](mGraphics& g) { mob->paint(g); });
		std::vector<int> colours;
		// Facing right, columns are read from home - 25 up to home + 24; facing left, from home +
		// 24 down to home - 25. The mirror axis thus lies between home - 1 and home.
		for (int y = ground - 50; y < ground; y++)
			for (int x = 0; x < 50; x++)
				colours.push_back(paper.at(dir > 0 ? home + x - 25 : home - 1 - x + 25, y));
		return colours;
	};
	const auto right = picture(1);
	// Without any red, two blank pictures would pass as equal.
	EXPECT_NE(std::ranges::count(right, 0xFF0000), 0);
	EXPECT_EQ(picture(-1), right);
}

} // namespace vestarn
