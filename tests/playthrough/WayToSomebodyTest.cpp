/*
 * Walks the auto-play's character to the people of every drawn map and checks that the server
 * could take over at each point of the way. The client sends its moves, the practice world records
 * them, and each recorded place is measured against the ground of the same map. Two more tests
 * break a walk off, by death and by stopping the script, and compare where client and server then
 * see the character.
 */
#include "autoplay/tasks/NpcTalk.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "core/Script.h"
#include "data/WorldRecords.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "practice/Ground.h"
#include "practice/Tables.h"
#include "support/Player.h"
#include "world/Npc.h"
#include "world/TileMap.h"

/** The auto-play walks up to somebody, and the line may be lost wherever it is. */
namespace vestarn {
namespace {

using practice::Ground;

struct WayToSomebody : testing::TestWithParam<const practice::MapRow*> {
	void entersAt(int x)
	{
		if (TileMap::mapID != map.id) {
			world.command(text("go ", map.id));
			lan.waits(12);
		}
		Travel::moveAtOnce(x, ground.floorBelow(x, 0));
		lan.waits(3);
		world.command("forget");
	}

	/** Whoever comes back there falls to the next ground below. */
	bool canComeBack(int x, int y) const
	{
		// A floor at the bottom edge of the map or beyond is none at all, and the point just above
		// the floor has to be free, or the character would come back inside solid ground.
		const int floor = ground.floorBelow(x, y);
		return floor < ground.height() * Ground::cell &&
			   !TileMap::tileTypeAt(x, floor - 1, TileMap::T_SOLIDGROUND);
	}

	const practice::MapRow& map = *GetParam();
	const Ground ground{map};
	PracticeWorld world;
	Player lan{world};
};

TEST_P(WayToSomebody, LeadsOverTheGround)
{
	lan.takesAnyPicture().entersAs("lanhoa");
	const int sides[] = {ground.width() / 4, ground.width() * 3 / 4};
	entersAt(sides[0]);
	for (const Ref<Npc>& npc : GameScr::vNpc.snapshot())
		for (const int x : sides) {
			entersAt(x);
			bool hasArrived = false;
			NpcTalk talk;
			Script::start("way", [&](Script& script) {
				talk.comesTo(script, npc);
				// This is reached only when comesTo returns, so a walk that gets stuck leaves it
				// false and ends with the 300 waits below.
				hasArrived = true;
			});
			for (int steps = 0; steps < 300 && !hasArrived; steps++)
				lan.waits();
			const std::string& name = npc->template_->name;
			EXPECT_TRUE(hasArrived) << name;
			for (const auto& step : world.received("PLAYER_MOVE"))
				EXPECT_TRUE(canComeBack(std::stoi(step["x"]), std::stoi(step["y"])))
					<< "to " << name << " from " << x << ": " << step.text();
		}
}

std::vector<const practice::MapRow*> drawnMaps()
{
	std::vector<const practice::MapRow*> maps;
	for (const auto& map : practice::mapRows())
		maps.push_back(&map);
	return maps;
}

// GoogleTest wants each case name once, so two rows with the same id would not do.
INSTANTIATE_TEST_SUITE_P(Map, WayToSomebody, testing::ValuesIn(drawnMaps()),
						 [](const auto& map) { return std::to_string(map.param->id); });

TEST(WayToNobody, EndsWhereTheCharacterFalls)
{
	PracticeWorld world;
	Player lan{world};
	lan.takesAnyPicture().entersAs("lanhoa");
	world.command("money 0 0 10");
	world.command("go 22 80");
	lan.waits(20);
	Script::start("way", [](Script& script) { NpcTalk().comesTo(script, GameScr::vNpc.firstElement()); });
	lan.waits(20);
	world.command("slay lanhoa");
	lan.waits(100);
	Service::gI().wakeUpFromDead();
	lan.waits(20);
	const int x = Char::getMyChar()->cx;
	EXPECT_GT(Char::getMyChar()->cHP, 0);
	// The space after the number keeps x 30 from being found in x 300.
	EXPECT_NE(world.command("clients").find(text("x ", x, " ")), std::string::npos)
		<< x << ", but " << world.command("clients");
}

TEST(WayToNobody, LeavesTheServerWithWhereTheCharacterStands)
{
	PracticeWorld world;
	Player lan{world};
	lan.takesAnyPicture().entersAs("lanhoa");
	world.command("go 22 80");
	lan.waits(20);
	const int x = Char::getMyChar()->cx;
	const auto way =
		Script::start("way", [](Script& script) { NpcTalk().comesTo(script, GameScr::vNpc.firstElement()); });
	lan.waits(20);
	// From 2000 the server must have heard of less than 1700 by now, otherwise being back at the
	// start would prove nothing.
	ASSERT_LT(std::stoi(world.last("PLAYER_MOVE")["x"]), x - 300);
	way->stop();
	lan.waits(20);
	EXPECT_EQ(Char::getMyChar()->cx, x);
	EXPECT_EQ(world.last("PLAYER_MOVE")["x"], text(x));
}

} // namespace
} // namespace vestarn
