#pragma once

#include <filesystem>
#include <iostream>

#include "chars/Char.h"
#include "core/Log.h"
#include "front/SelectCharScr.h"
#include "gamescreen/Screen.h"
#include "net/Service.h"
#include "practice/World.h"
#include "shell/ServerLine.h"
#include "support/Player.h"
#include "world/TileMap.h"

namespace vestarn {

/**
 * A guest of the practice world with a character of its own, played through the whole client. All benchmarks
 * of this program share the one, in the order of their files.
 */
class Guest {
public:
	static Guest& gI()
	{
		static Guest& guest = *new Guest;
		return guest;
	}

	/** From the list of characters, unless it stands in the world already. */
	void entersTheWorld()
	{
		if (standsOn(TileMap::mapID))
			return;
		Service::gI().selectCharToPlay("linh");
		player.waitsFor([] { return standsOn(village); });
	}

	void goesTo(int map)
	{
		world.command("go " + std::to_string(map));
		player.waitsFor([&] { return standsOn(map); });
	}

	static bool standsOn(int map)
	{
		return TileMap::mapID == map && !GameCanvas::isLoading && GameScr::instance &&
			   GameCanvas::currentScreen == GameScr::instance;
	}

	static constexpr int village = 22;

	practice::World world{
		{.pictures = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "world"}};
	Player player;

private:
	Guest()
	{
		Log::setSink([](Log::Level level, const std::string& line) {
			if (level >= Log::Level::warning)
				std::cerr << line << "\n";
		});
		world.start();
		host::settings().serverPort = world.port();
		player.starts();
		ServerLine::connect();
		Service::gI().login("-1", "guest", "2.1.8");
		player.waitsFor([&] { return !world.received("CLIENT_OK").empty(); });
		Service::gI().createChar("linh", 1, 2);
		player.waitsForText("linh");
	}
};

} // namespace vestarn
