/*
 * Moves ground items, eggs and NPCs forward one update at a time and checks their state after it,
 * mostly without painting. Lists, templates and the own character are static and shared, so what
 * one test puts there can still be there in the next.
 */
#include "world/MapObjects.h"
#include "chars/Char.h"
#include "chars/CharEffects.h"
#include "data/PaintRecords.h"
#include "data/SkillRecords.h"
#include "data/WorldRecords.h"
#include "gamescreen/Camera.h"
#include "gamescreen/World.h"
#include "support/Paper.h"
#include "world/Mob.h"
#include "world/Npc.h"

namespace vestarn {

TEST(GroundItems, Flights)
{
	const struct {
		const char* name;
		int y, yEnd;
		// The first drop rises by 4 three times, rests one step at 88, then falls by 5 a step to
		// 103. The second rises alike, but its start at 200 is below its place, so after the rest
		// it is at 103 at once.
		std::vector<int> heights; // where it shows after each step
	} drops[] = {
		{"rises, then falls to its place", 100, 103, {96, 92, 88, 88, 93, 98, 103, 103}},
		{"below its place it jumps there", 200, 103, {196, 192, 188, 188, 103, 103}},
	};
	for (const auto& drop : drops) {
		const auto item = make<ItemMap>(1, 1, 10, drop.y, 50, drop.yEnd);
		// Sideways there is no flight: the item is made with 10 and 50, and stands at 50 before
		// the first update.
		EXPECT_EQ(item->x, 50) << drop.name;
		for (const int height : drop.heights) {
			item->update();
			// A negative status is the lift above y while the item rises. Other values are no
			// height, so min() turns them into 0.
			EXPECT_EQ(item->y + std::min(item->status, 0), height) << drop.name;
		}
	}
}

TEST(GroundItems, FlyToWhoeverPicksThemUp)
{
	const auto item = make<ItemMap>(1, 1, 100, 100);
	GameScr::vItemMap.addElement(item);
	Char::getMyChar()->itemFocus = item;
	item->setPoint(90, 101);
	// The ten pixels from 100 to 90 take three steps of 3 and one of 1, while y is there after the
	// first.
	for (const int x : {97, 94, 91, 90}) {
		item->update();
		EXPECT_EQ(item->x, x);
		EXPECT_EQ(item->y, 101);
	}
	// Arriving does not remove the item yet. The next update does, and clears the focus on it as
	// well.
	EXPECT_EQ(GameScr::vItemMap.size(), 1);
	item->update();
	EXPECT_TRUE(GameScr::vItemMap.isEmpty());
	EXPECT_FALSE(Char::getMyChar()->itemFocus);
}

TEST(GroundItems, AreFreeForAllAfterFifteenSeconds)
{
	// With the clock stopped only turn() moves it, so the limit can be met exactly: still owned at
	// 14,999 milliseconds, free at 15,000.
	Clock::stop();
	const ItemMap item(1, 1, 0, 0, 0, 0);
	Clock::turn(14'999);
	EXPECT_FALSE(item.isNoMyItem());
	Clock::turn(1);
	EXPECT_TRUE(item.isNoMyItem());
}

/** Each egg wakes the monster it was laid for, or none when that is gone. */
TEST(Eggs, LetTheirOwnMonsterGo)
{
	GameScr::view.w = GameScr::view.h = 300;
	// Template 202 is used as an index, which needs 203 places.
	Mob::arrMobTemplate = Array<Ref<MobTemplate>>(203);
	const auto lay = [] { return make<Mob>(Mob::Arrival{.templateId = 202, .hp = 1, .x = 100, .y = 150}); };
	auto first = lay(), second = lay(), lost = lay();
	// Only the monster is let go; its egg stays in the list, as the count of three shows.
	lost = nullptr;
	ASSERT_EQ(Mob::vEggMonster.size(), 3);
	// Both start from the same status, so the first egg can be seen to wake the first monster and
	// not the second.
	first->status = second->status = Mob::MA_STANDWAIT; // as the server orders it
	const auto hatch = [](const Ref<EggMonters>& egg) {
		egg->status = EggMonters::EGG_BREAK;
		for (int i = 0; i < 10; i++)
			egg->update();
		return egg->frame;
	};
	EXPECT_EQ(hatch(Mob::vEggMonster.elementAt(0)), 6);
	EXPECT_EQ(first->status, Mob::MA_WALK);
	EXPECT_EQ(second->status, Mob::MA_STANDWAIT);
	// An egg without its monster has to break to the same last frame.
	EXPECT_EQ(hatch(Mob::vEggMonster.elementAt(2)), 6);
}

TEST(Npcs, QuestMarks)
{
	// Opens the host and loads the fonts, and has to live as long as the test makes tasks.
	const Paper fonts(100, 100); // tasks wrap their texts
	constexpr int waits = 57, ends = 62;
	GameScr::effectPaints = Array<Ref<EffectCharPaint>>(63);
	for (const int mark : {waits, ends})
		GameScr::effectPaints[mark] = make<EffectCharPaint>();
	Npc::arrNpcTemplate = Array<Ref<NpcTemplate>>(20);
	for (int i = 0; i < 20; i++) {
		Npc::arrNpcTemplate[i] = make<NpcTemplate>();
		Npc::arrNpcTemplate[i]->npcTemplateId = i;
	}
	const Ref<Char> me = Char::getMyChar();
	me->nClass = make<NClass>();

	const struct {
		const char* name;
		int task, classId, npc;
		int step; // -1 for no running one; of three
		int mark; // 0 for none
	} cases[] = {
		{"the head of the own school has a quest", 9, 4, 10, -1, waits},
		{"and takes it back at its end", 10, 6, 11, 2, ends},
		{"but not on the way", 9, 1, 9, 0, 0},
		{"the head of another school has none", 9, 4, 9, -1, 0},
		{"without a school the quest decides", 9, 0, 9, -1, 0},
	};
	for (const auto& each : cases) {
		me->ctaskId = each.task;
		me->nClass->classId = each.classId;
		// Each task has three steps, counted from 0, so step 2 is the last one. A negative step
		// leaves no task at all.
		me->taskMaint = each.step < 0 ? Ref<Task>()
									  : make<Task>(each.task, each.step, "quest", "", Array<std::string>(3),
												   Array<std::int16_t>(3), 0);
		const auto npc = make<Npc>(1, int{Char::A_STAND}, 50, 50, each.npc);
		GameScr::vNpc.addElement(npc);
		npc->update();
		// Entry 0 was not filled in, so a mark of 0 expects no effect.
		EXPECT_EQ(npc->effects->news.effect, GameScr::entry(GameScr::effectPaints, each.mark)) << each.name;
		Npc::clearEffTask();
		EXPECT_FALSE(npc->effects->news.effect);
	}
}

/** Its place in the list is its id, so it stays there, out of sight. */
TEST(Npcs, OfAnUnknownKindAreHidden)
{
	// Kind 200 is beyond the 20 templates that the test above sets up. The NPC has to be hidden
	// from the start, and an update may neither throw nor show it.
	const auto npc = make<Npc>(1, int{Char::A_STAND}, 50, 50, 200);
	EXPECT_EQ(npc->statusMe, Char::A_HIDE);
	EXPECT_NO_THROW(npc->update());
	EXPECT_EQ(npc->statusMe, Char::A_HIDE);
}

} // namespace vestarn
