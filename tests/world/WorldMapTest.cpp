#include "net/Service.h"
#include "net/Session.h"
#include "shell/Input.h"
#include "support/Player.h"
#include "support/TestServer.h"
#include "world/MapScr.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

/** The client of a player who looks at the map of the world, and the server that hears of it. */
struct WorldMap : testing::Test {
	WorldMap()
	{
		player.starts().waits(20);
		Session_ME::gI().connect("127.0.0.1", server.port);
		peer.emplace(server.accept());
		peer->sendKey();
		TileMap::mapID = 10;
		opens();
	}

	void opens()
	{
		GameCanvas::endDlg();
		MapScr::gI().switchToMe();
		player.waits(30); // until the camera has come to rest
	}

	/** Where a place of the picture, told from the pointer, shows. */
	struct Spot {
		int x, y;
	};
	Spot spot() const
	{
		return {MapScr::gI().pointerX - MapScr::gI().cameraX + 8,
				MapScr::gI().pointerY - MapScr::gI().cameraY + 8};
	}

	void taps(Spot at, int dx = 0, int dy = 0)
	{
		player.touches(at.x, at.y).drags(at.x + dx, at.y + dy).lets_go(at.x + dx, at.y + dy);
	}

	/** The next journey that the server is asked for. */
	int asked()
	{
		const Raw frame = peer->receive(5);
		return frame.size() == 5 ? frame.back() : -1;
	}

	TestServer server;
	Player player;
	std::optional<Peer> peer;
};

} // namespace

TEST_F(WorldMap, TravelsOnTheSecondTapOnOnePlaceOnly)
{
	const Spot here = spot();
	EXPECT_EQ(MapScr::gI().chosenMap, 10);
	taps(here);
	opens();
	opens();
	taps(here);
	EXPECT_EQ(MapScr::gI().chosenMap, 10);
	taps(here, 30, 0); // drags in every direction are no taps
	taps(spot(), -30, 0);
	taps(spot(), 0, 30);
	taps(spot(), 0, -30);
	EXPECT_EQ(MapScr::gI().chosenMap, 10);
	taps(spot(), 5, -5);
	EXPECT_EQ(MapScr::gI().chosenMap, -1) << "the journey was asked for";
	Service::gI().adminMove(77);
	EXPECT_EQ(asked(), 10);
	EXPECT_EQ(asked(), 77) << "and nothing else was";
}

TEST_F(WorldMap, AMapWithoutAPlaceIsNoDestination)
{
	for (const int map : {0, 100, 255}) {
		TileMap::mapID = map;
		opens();
		opens();
		EXPECT_EQ(MapScr::gI().chosenMap, -1);
	}
	Service::gI().adminMove(77);
	EXPECT_EQ(asked(), 77);
}

} // namespace vestarn
