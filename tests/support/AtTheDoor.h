#pragma once

#include <optional>

#include "support/Player.h"
#include "support/TestServer.h"

namespace vestarn {

/** The client behind its splash screen; the server it has called says nothing. */
struct AtTheDoor : testing::Test {
	explicit AtTheDoor(std::optional<host::ScreenSize> phone = {})
	{
		host::settings().phone = phone;
		host::settings().serverPort = server.port;
		player.starts().waits(8);
	}

	TestServer server;
	Player player;
};

} // namespace vestarn
