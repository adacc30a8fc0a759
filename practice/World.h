#pragma once

#include "practice/FrameLog.h"

#include <filesystem>

namespace practice {

/** The practice world as one object: a server on a thread of its own. Every call may come from any thread. */
class World {
public:
	struct Options {
		std::uint16_t port = 0; ///< 0: any free one
		int controlPort = -1;   ///< for the commands over a plain text connection; -1 none, 0 any free one
		bool followsRealTime = true; ///< else only advance() turns the clock
		std::filesystem::path pictures = "world";
		std::filesystem::path keep{}; ///< accounts and characters outlive the world in this file
		unsigned seed = 1;
		int residents = 3; ///< players that the world moves by itself
	};

	World();
	explicit World(const Options& options);
	~World();

	/** Throws std::system_error when a port is taken. */
	void start();
	std::uint16_t port() const;
	std::uint16_t controlPort() const;
	/** Ends every line, saves, and waits for the thread. It can start again, at the same port. False when
	 * something that players had is lost. */
	bool stop();

	/** Says "help" to see what can be asked. */
	std::string command(std::string_view text);
	void advance(Ms span);

	/** What clients sent, oldest first; all names when none is given. */
	std::vector<Received> received(std::string_view name = {}) const;
	/** Whether so many frames of a name have come since the last "forget", now or within the time. */
	bool waitFor(std::string_view name, int milliseconds, std::size_t count = 1) const;

	/** Between these it hears and says nothing, so that a client's step is over before its answers come. */
	void pause();
	void goOn();

	/** How far each open line has come, to see whether a client has caught up. */
	struct Line {
		int framesTaken, framesSent;
	};
	std::vector<Line> lines() const;

	/** The one that players call first, then those of the open lines: to spoil what runs over them. */
	std::vector<int> sockets() const;

private:
	struct Server;
	std::unique_ptr<Server> server_;
};

} // namespace practice
