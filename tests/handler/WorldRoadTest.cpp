/*
 * Plays a client against a practice world: a character enters, then the world's "go" command sends
 * it from map to map. After each move the test waits until the map is loaded and the game screen
 * shows, and then compares the client's state with what the world sent.
 */
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "chars/Skill.h"
#include "data/Item.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "support/Player.h"
#include "world/MapObjects.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn {
namespace {

struct WorldRoad : testing::Test {
	WorldRoad() { player.entersAs("linh"); }

	bool isOn(int map)
	{
		return player.waitsFor([&] {
			return TileMap::mapID == map && !GameCanvas::isLoading &&
				   GameCanvas::currentScreen == GameScr::instance;
		});
	}

	// Must be declared before the player, which is built with a reference to it and is destroyed
	// first.
	PracticeWorld world;
	Player player{world};
};

/** What the world sends and what the client makes of it agree. */
TEST_F(WorldRoad, LeadsFromTheListOfCharactersFromMapToMap)
{
	ASSERT_TRUE(isOn(22));
	const Char& me = *Char::getMyChar();
	EXPECT_EQ(me.cName, "linh");
	EXPECT_EQ(me.cHP, me.cMaxHP);
	EXPECT_GT(me.cHP, 0);
	EXPECT_EQ(me.items->bag.length(), 30);
	EXPECT_EQ(me.items->bag[0]->quantity, 20);
	EXPECT_TRUE(me.items->body[Item::TYPE_VUKHI]);
	EXPECT_EQ(me.myskill->template_->id, 0);
	EXPECT_EQ(TileMap::mapName, "Làng Tone");
	EXPECT_GT(GameScr::vNpc.size(), 5);
	for (const auto& npc : GameScr::vNpc)
		EXPECT_TRUE(npc->template_);
	// Others may come onto the map after it has loaded, hence the wait.
	EXPECT_TRUE(player.waitsFor([] { return GameScr::vCharInMap.size() > 0; }));

	world.command("go 21");
	ASSERT_TRUE(isOn(21));
	EXPECT_GT(GameScr::vMob.size(), 0);
	EXPECT_GT(TileMap::exits.size(), 0);
	// Leaves the character time to come to rest before the tile at its feet is examined.
	player.waits(100);
	EXPECT_TRUE(TileMap::tileTypeAtPixel(me.cx, me.cy) & TileMap::T_TOP) << me.cx << ", " << me.cy;
	EXPECT_EQ(world.count("REQUEST_MAPTEMPLATE"), 0) << "both maps have their files here";

	world.command("go 20");
	ASSERT_TRUE(isOn(20));
	// The count runs on from the start, so 0 before and 1 now means a single request, made for map
	// 20.
	EXPECT_EQ(world.count("REQUEST_MAPTEMPLATE"), 1) << "only the server knows this one";
}

} // namespace
} // namespace vestarn
