/*
 * Hands MAP_ITEM payloads straight to the controller, without a server or a player, and checks
 * what they put on the map. The layers live in shared lists, so each step of the test builds on
 * what the one before has left.
 */
#include <gtest/gtest.h>

#include "gamescreen/World.h"
#include "handler/Controller.h"
#include "handler/Fields.h"
#include "net/Cmd.h"
#include "world/MapObjects.h"
#include "world/TileMap.h"

namespace vestarn {
namespace {

template <class Write>
void arrives(Write write)
{
	myWriter out;
	samples::Fields fields(out);
	write(fields);
	Message message(Cmd::MAP_ITEM, out.getData());
	Controller::gI().onMessage(message);
}

TEST(Decorations, StandInThreeLayersUntilOthersArrive)
{
	using GameScr::vItemTreeBehind, GameScr::vItemTreeBetween, GameScr::vItemTreeFront;
	// One picture that is none; kind 200 has no picture at all.
	arrives([](auto& fields) { fields.b(1).s(7).i(1).b(0).b({2, 7, 3, 250, 200, 4, 5, 0, 1, 7, 6, 6}); });
	// After the picture, each layer has a count and then kind, x and y for each tree. The bytes
	// must be read unsigned: 250 gives 6026, while as a signed byte it would be -6 and give -118.
	ASSERT_EQ(vItemTreeBehind.size(), 2);
	EXPECT_EQ(vItemTreeBehind.elementAt(0)->yTree, 250 * 24 + 26);
	EXPECT_EQ(vItemTreeBehind.elementAt(1)->idTree, 200);
	EXPECT_EQ(vItemTreeBetween.size(), 0);
	EXPECT_EQ(vItemTreeFront.size(), 1);
	EXPECT_EQ(TileMap::itemMap.size(), 1);

	arrives([](auto& fields) { fields.b(-1); }); // the tailed beasts leave the map alone
	EXPECT_EQ(vItemTreeBehind.size(), 2);
	// No pictures and three empty layers, which must clear all that stood there.
	arrives([](auto& fields) { fields.b({0, 0, 0, 0}); });
	EXPECT_EQ(vItemTreeBehind.size() + vItemTreeFront.size() + TileMap::itemMap.size(), 0);
}

} // namespace
} // namespace vestarn
