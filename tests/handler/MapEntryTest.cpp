/*
 * Plays the messages of entering a map straight into the controller, without a network, and checks
 * what the game makes of them. MAP_CLEAR ends the old map, MAP_INFO describes the new one, and the
 * grid of a map missing from the resources follows under NOT_MAP; the map is built only when that
 * grid is there. The helpers write these payloads, enters sends all three in order, and isFree
 * tells whether the player can act again. The state lies in globals such as GameScr and TileMap,
 * which the tests read directly.
 */
#include <random>

#include "autoplay/Code.h"
#include "autoplay/travel/MapRoute.h"
#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "core/Clock.h"
#include "core/Time.h"
#include "gamescreen/World.h"
#include "handler/Fields.h"
#include "handler/Samples.h"
#include "panels/PanelLists.h"
#include "support/Player.h"
#include "world/MapObjects.h"
#include "world/Npc.h"

namespace vestarn {
namespace {

using samples::Fields;

/** A map that no client has among its resources. */
constexpr int farMap = 250;

struct MapEntryTest : testing::Test {
	MapEntryTest()
	{
		player.starts();
		// Maps refer to monsters, NPCs and items by template, so the tables must be there before
		// the first map.
		for (const auto& table : samples::dataTables())
			samples::arrives(table);
	}

	template <class Write>
	static Bytes written(Write write)
	{
		myWriter out;
		Fields fields(out);
		write(fields);
		return out.getData();
	}

	static void arrives(int command, const Bytes& payload)
	{
		Message message(static_cast<std::int8_t>(command), payload);
		Controller::gI().onMessage(message);
	}

	// The map id is byte 0 and three more single bytes follow it. Other tests rely on these
	// positions when they alter a finished payload.
	static void writeHeader(Fields& fields, int map, int zone = 3)
	{
		fields.b({map, 1, 0, 0}).U("Đảo Xa").b(zone);
	}

	static void writeMonster(Fields& fields, int templateId)
	{
		fields.b({0, 0, 0, 0, 0}).s(templateId).b(1).l(300).s(4).l(300).s({100, 48}).b({5, 0, 0});
	}

	/** One of everything, and more where it matters. */
	static Bytes map(int id = farMap)
	{
		return written([id](Fields& fields) {
			writeHeader(fields, id);
			fields.s({120, 48}).b(1).s({0, 10, 24, 72});
			fields.b(5);
			// The second template is unknown, so of five monsters four are built. They keep their
			// place in the message as mobId: 0, 2, 3 and 4.
			for (const int templateId : {0, 30'000, 0, 0, 0})
				writeMonster(fields, templateId);
			fields.b(1).U("Bù nhìn").s({60, 48});
			fields.b(2).b(1).s({70, 48}).b(99).b(1).s({80, 48}).b(0); // NPCs, the first of no known kind
			fields.b(3).s({5, 1, 90, 48}).s({5, 0, 10, 10}).s({6, 1, 0, 0}); // one of them twice
			// This later name replaces the one in the header. The one stand point, column 199 and
			// row 254, is the last cell of a grid of 200 by 255.
			fields.U("Đảo Xa về đêm").b(1).b({199, 254});
		});
	}

	static void gridArrives(int width, int height)
	{
		myWriter out;
		out.writeByte(Cmd::REQUEST_MAPTEMPLATE);
		out.writeByte(width);
		out.writeByte(height);
		// Cell 0 gets 200, which is above the range of a signed byte, so a signed reading would
		// show up in TileMap::maps.
		for (int cell = 0; cell < width * height; cell++)
			out.writeByte(cell == 0 ? 200 : 0);
		arrives(Cmd::NOT_MAP, out.getData());
	}

	// Bytes(0) is an empty payload, not one zero byte. The grid is sent even if the map before it
	// was broken and asked for none.
	static void enters(const Bytes& map, int width = 200)
	{
		arrives(Cmd::MAP_CLEAR, Bytes(0));
		arrives(Cmd::MAP_INFO, map);
		gridArrives(width, 3);
	}

	static bool isFree()
	{
		return !GameCanvas::isLoading && !OwnChar::ischangingMap && !OwnChar::isLockKey();
	}

	Player player;
};

TEST_F(MapEntryTest, AFarMapIsBuiltOnceItsGridArrives)
{
	arrives(Cmd::MAP_CLEAR, Bytes(0));
	arrives(Cmd::MAP_INFO, map());
	EXPECT_TRUE(GameCanvas::isLoading);
	EXPECT_EQ(GameScr::vMob.size(), 0);

	gridArrives(200, 255);
	EXPECT_TRUE(isFree());
	EXPECT_EQ(GameCanvas::currentScreen, GameScr::instance);
	EXPECT_EQ(TileMap::tmw, 200);
	EXPECT_EQ(TileMap::tmh, 255);
	EXPECT_EQ(TileMap::maps[0], 200);
	EXPECT_EQ(TileMap::mapName, "Đảo Xa về đêm");
	// Cells are numbered row by row: 254 * 200 + 199 = 50'999, the last of 51'000.
	EXPECT_TRUE(TileMap::isStand(254 * 200 + 199));
	EXPECT_EQ(Char::getMyChar()->cx, 120);
	EXPECT_EQ(TileMap::exits.size(), 1);

	ASSERT_EQ(GameScr::vMob.size(), 4);
	// All were sent with x 100. The expected x is 110 less the mobId, so that they do not stand on
	// one spot, and the direction alternates from one to the next.
	const struct {
		int mobId, x, dir;
	} monsters[] = {{0, 110, -1}, {2, 108, 1}, {3, 107, -1}, {4, 106, 1}};
	for (int i = 0; i < 4; i++) {
		const auto mob = GameScr::vMob.elementAt(i);
		EXPECT_EQ(mob->mobId, monsters[i].mobId);
		EXPECT_EQ(mob->x, monsters[i].x) << i;
		EXPECT_EQ(mob->dir, monsters[i].dir) << i;
	}

	ASSERT_EQ(GameScr::vNpc.size(), 2);
	// An NPC of unknown kind stays in the list without a template. Dropping it would shift the
	// index by which later messages name the others.
	EXPECT_FALSE(GameScr::vNpc.elementAt(0)->template_);
	EXPECT_EQ(GameScr::vNpc.elementAt(1)->template_->name, "Trưởng làng");
	ASSERT_EQ(GameScr::vItemMap.size(), 2);
	EXPECT_EQ(GameScr::vItemMap.elementAt(0)->x, 90);

	player.waits(3);
	EXPECT_TRUE(player.reads("Đảo Xa về đêm"));
}

TEST_F(MapEntryTest, AMapFromTheResourcesIsEnteredAtOnce)
{
	const Folder resources;
	// Width 2, height 1, then the two cells. With this file present no grid has to arrive, and the
	// map is entered within MAP_INFO.
	resources.write("res/map/250", std::string("\2\1") + "ab");
	Char& me = *Char::getMyChar();
	me.mobMe = make<Mob>(Mob::Arrival{});
	arrives(Cmd::MAP_CLEAR, Bytes(0));
	arrives(Cmd::MAP_INFO, map());
	EXPECT_TRUE(isFree());
	EXPECT_EQ(TileMap::tmw, 2);
	// The companion is put beside its owner: at the same x, and at y 8, which is 40 less than the
	// 48 in the message.
	EXPECT_EQ(me.mobMe->x, 120);
	EXPECT_EQ(me.mobMe->y, 8);
}

TEST_F(MapEntryTest, AGridIsUsedForTheMapThatAskedForIt)
{
	gridArrives(9, 9);
	EXPECT_FALSE(GameCanvas::isLoading) << "nothing waits for a grid";
	EXPECT_NE(TileMap::tmw, 9);

	// Two maps in a row leave two grids on their way. The first to arrive belongs to the map
	// already left and must be skipped, so 7 by 7 counts and 9 by 9 does not.
	arrives(Cmd::MAP_INFO, map(farMap));
	arrives(Cmd::MAP_INFO, map(farMap + 1));
	gridArrives(9, 9);
	EXPECT_TRUE(GameCanvas::isLoading) << "this one came for the map before";
	gridArrives(7, 7);
	EXPECT_FALSE(GameCanvas::isLoading);
	EXPECT_EQ(TileMap::mapID, farMap + 1);
	EXPECT_EQ(TileMap::tmw, 7);
}

TEST_F(MapEntryTest, WhatHappensThereBeforeItsGridComesIsNotLost)
{
	arrives(Cmd::MAP_INFO, map());
	// These three arrive while the lists are still empty. They have to be kept and applied after
	// the map is built: monster 2 gets 17 hp, item 5 goes, NPC 1 is hidden.
	arrives(Cmd::NPC_HP, written([](Fields& fields) { fields.b(2).l(17).l(283).b(0); }));
	arrives(Cmd::ITEMMAP_REMOVE, written([](Fields& fields) { fields.s(5); }));
	arrives(Cmd::SUB_COMMAND, written([](Fields& fields) {
				fields.b({Cmd::NPC_PLAYER_UPDATE, 1, Char::A_HIDE});
			}));
	gridArrives(9, 9);
	EXPECT_EQ(Mob::byId(2)->hp, 17);
	EXPECT_EQ(GameScr::vNpc.elementAt(1)->statusMe, Char::A_HIDE);
	ASSERT_EQ(GameScr::vItemMap.size(), 1);
	EXPECT_EQ(GameScr::vItemMap.elementAt(0)->itemMapID, 6);

	arrives(Cmd::MAP_INFO, map());
	arrives(Cmd::ITEMMAP_REMOVE, written([](Fields& fields) { fields.s(5); }));
	// The grid inside this call answers the map before, so nothing is built yet. The next one
	// builds the new map, and both items are there because the kept removal of item 5 went with
	// the old map.
	enters(map());
	EXPECT_EQ(GameScr::vItemMap.size(), 0) << "that was another map";
	gridArrives(9, 9);
	EXPECT_EQ(GameScr::vItemMap.size(), 2);
}

TEST_F(MapEntryTest, ALostLoginLeavesNoGridToWaitFor)
{
	arrives(Cmd::MAP_INFO, map());
	// The grid still awaited must be forgotten with the login. Else the first grid of the new
	// login would be taken for the old map and the width would not become 11.
	thisLogin.end();
	samples::arrives(samples::ownCharacter()[0]);
	enters(map(), 11);
	EXPECT_EQ(TileMap::tmw, 11);
}

TEST_F(MapEntryTest, ABrokenMapLetsThePlayerGoOn)
{
	const Bytes good = map();
	std::minstd_rand random{1};
	// Only bytes behind the header are changed, so the map stays farMap and still waits for its
	// grid. The fixed seed makes a failing round repeatable.
	const int header = written([](Fields& fields) { writeHeader(fields, farMap); }).length();
	for (int length = 0; length <= good.length(); length++) {
		enters(Bytes(std::span(good.begin(), length)));
		EXPECT_TRUE(isFree()) << "cut at " << length;

		Bytes changed = good;
		for (int i = 0; i < 3; i++)
			changed[header + random() % (good.length() - header)] = static_cast<std::uint8_t>(random());
		enters(changed);
		EXPECT_TRUE(isFree()) << "changed, round " << length;
		player.waits();
	}
	enters(good);
	EXPECT_EQ(GameScr::vMob.size(), 4);
}

/** Tile sets, backgrounds and ground that no client knows, of any size and cut anywhere. */
TEST_F(MapEntryTest, AMapOfWildNumbersIsShown)
{
	std::minstd_rand random{2};
	const auto any = [&] { return static_cast<std::uint8_t>(random() >> 8); };
	for (int round = 0; round < 120; round++) {
		Bytes wild = map();
		// The three bytes after the map id in the header.
		for (const int field : {1, 2, 3})
			wild[field] = any();
		arrives(Cmd::MAP_CLEAR, Bytes(0));
		arrives(Cmd::MAP_INFO, wild);

		const int width = any(), height = any();
		// Three bytes for command, width and height, then from none up to all of the cells: a grid
		// of 10 by 20 gets between 3 and 203 bytes in total.
		Bytes grid(3 + random() % (width * height + 1));
		std::ranges::generate(grid, any);
		grid[0] = static_cast<std::uint8_t>(Cmd::REQUEST_MAPTEMPLATE);
		grid[1] = static_cast<std::uint8_t>(width);
		grid[2] = static_cast<std::uint8_t>(height);
		arrives(Cmd::NOT_MAP, grid);
		arrives(Cmd::NOT_MAP, Bytes{static_cast<std::uint8_t>(Cmd::CHANGE_BG_ID), any()});
		player.waits(2);
		EXPECT_TRUE(isFree()) << "round " << round;
	}
	enters(map());
	EXPECT_EQ(GameScr::vMob.size(), 4);
	EXPECT_EQ(TileMap::tmw, 200);
}

TEST_F(MapEntryTest, AGridWithoutAllItsGroundIsTold)
{
	player.waits(8); // the splash screen
	const std::uint8_t grid = static_cast<std::uint8_t>(Cmd::REQUEST_MAPTEMPLATE);
	// No width, no height, three cells where 2 by 2 needs four, and no size at all.
	for (const Bytes& bad : {Bytes{grid, 0, 3}, Bytes{grid, 3, 0}, Bytes{grid, 2, 2, 1, 1, 1}, Bytes{grid}}) {
		// A good map first, so that the game screen is showing and the switch to the server choice
		// can be seen.
		enters(map());
		ASSERT_EQ(GameCanvas::currentScreen, GameScr::instance);
		arrives(Cmd::MAP_INFO, map());
		arrives(Cmd::NOT_MAP, bad);
		player.waits(2);
		EXPECT_TRUE(isFree());
		EXPECT_EQ(GameCanvas::currentScreen, GameCanvas::selectsvScr);
		EXPECT_TRUE(player.reads("đang bảo trì"));
	}
}

/** Up to the ground items: what older servers send. */
TEST_F(MapEntryTest, NameAndStandPointsMayBeMissing)
{
	// A full map goes first, so that its name and stand point would be noticed if they were left
	// over.
	enters(map());
	enters(written([](Fields& fields) {
		writeHeader(fields, farMap);
		// The five zeros are the counts of exits, monsters, scarecrows, NPCs and ground items, and
		// the message ends there.
		fields.s({120, 48}).b({0, 0, 0, 0, 0});
	}));
	EXPECT_EQ(TileMap::mapName, "Đảo Xa");
	EXPECT_TRUE(TileMap::locationStand.empty());
	EXPECT_TRUE(isFree());
}

TEST_F(MapEntryTest, TheNextChangeOfZoneWaitsLongerAfterOne)
{
	enters(map(farMap));
	// The first entry dates the change 5000 back, the second dates it now. A wait measured from
	// this mark therefore lasts 5000 longer after the second.
	EXPECT_EQ(Code::changedZoneAt, Clock::steady() - 5000);
	enters(map(farMap));
	EXPECT_EQ(Code::changedZoneAt, Clock::steady());
}

TEST_F(MapEntryTest, MapsOnTheWayAreOnlyPassedThrough)
{
	const auto before = GameCanvas::currentScreen;
	TileMap::isTravelling = true;
	TileMap::destination = farMap + 1;
	enters(map(farMap));
	// The map in between is built in full, as the monsters show; only the switch of the screen is
	// left out until the destination is reached.
	EXPECT_EQ(GameScr::vMob.size(), 4);
	EXPECT_EQ(GameCanvas::currentScreen, before);
	enters(map(farMap + 1));
	EXPECT_EQ(GameCanvas::currentScreen, GameScr::instance);
}

TEST_F(MapEntryTest, ItsTimeMayBeToldBeforeTheMap)
{
	constexpr int minute = 60;
	const auto mapTimeBegins = [] {
		arrives(Cmd::SUB_COMMAND, written([](Fields& fields) { fields.b(Cmd::MAP_TIME).i(minute); }));
	};
	arrives(Cmd::MAP_CLEAR, Bytes(0));
	// The time comes after the clearing and before the map, so only MAP_CLEAR may reset it;
	// resetting it in MAP_INFO would lose it.
	mapTimeBegins();
	arrives(Cmd::MAP_INFO, map());
	gridArrives(9, 9);
	EXPECT_EQ(GameScr::stay.length, minute);
	arrives(Cmd::MAP_CLEAR, Bytes(0));
	EXPECT_EQ(GameScr::stay.length, 0);
}

TEST_F(MapEntryTest, APartyOfOneEndsWithTheMap)
{
	const auto member = make<Party>(5, 0, "minh", false);
	// A party of one is dissolved, a party of two stays whole.
	for (const int size : {1, 2}) {
		GameScr::vParty = {};
		for (int i = 0; i < size; i++)
			GameScr::vParty.addElement(member);
		arrives(Cmd::MAP_CLEAR, Bytes(0));
		EXPECT_EQ(GameScr::vParty.size(), size == 1 ? 0 : 2);
	}
}

} // namespace
} // namespace vestarn
