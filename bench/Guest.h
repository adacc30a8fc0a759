#pragma once

#include "chars/Char.h"
#include "front/SelectCharScr.h"
#include "gamescreen/Screen.h"
#include "net/Service.h"
#include "practice/World.h"
#include "support/Player.h"
#include "world/TileMap.h"

namespace vestarn {

/** A guest of the practice world with a character of its own, played through the whole client. */
class Guest {
public:
	explicit Guest(practice::World::Options options = {}) : world(options)
	{
		world.start();
		host::settings().serverPort = world.port();
		player.starts();
		GameCanvas::connect();
		Service::gI().login("-1", "guest", "2.1.8");
		player.waitsFor([&] { return !world.received("CLIENT_OK").empty(); });
		Service::gI().createChar("linh", 1, 2);
		player.waitsFor([] { return SelectCharScr::name[0] == "linh"; });
	}

	/** From the list of characters. */
	bool entersTheWorld()
	{
		Service::gI().selectCharToPlay("linh");
		return player.waitsFor([] { return standsOn(22); });
	}

	bool goesTo(int map)
	{
		world.command("go " + std::to_string(map));
		return player.waitsFor([&] { return standsOn(map); });
	}

	static bool standsOn(int map)
	{
		return TileMap::mapID == map && !GameCanvas::isLoading && GameScr::instance &&
			   GameCanvas::currentScreen == GameScr::instance;
	}

	practice::World world;
	Player player;
};

} // namespace vestarn
