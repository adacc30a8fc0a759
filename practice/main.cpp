/*
 * Reads the options, starts the world and sleeps in sigwait() until a signal ends it. Options come
 * in pairs of name and value; one that can't be followed ends the program with code 2 before a
 * world exists, a failure later with code 1. With --players a detached thread waits for the lock
 * on that file and then sends the process SIGTERM, so that this end takes the same path as one
 * from outside.
 */
#include "practice/World.h"

#include <charconv>
#include <csignal>
#include <fcntl.h>
#include <iostream>
#include <random>
#include <sys/file.h>
#include <thread>
#include <unistd.h>

namespace {

constexpr std::string_view usage = R"(practice-world: a small world to play on and to test against

  --port PORT       where clients connect (14444; 0 takes any free port)
  --pictures DIR    the drawn pictures (the folder "world" beside this program)
  --keep FILE       remember accounts and characters in this file
  --players FILE    end as soon as no game holds a lock on this file
  --control PORT    take commands as lines of text there; say "help"
  --help            this text
)";

bool readPort(std::string_view text, int& port)
{
	// The whole text has to be a number in range: "80x" stops early at the x and is refused, as
	// are "" and "70000".
	const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), port);
	return error == std::errc() && end == text.data() + text.size() && port >= 0 && port <= 65535;
}

bool misses(std::string_view name, std::string_view value)
{
	std::cerr << "practice-world: can't follow " << name << " " << value << "\n";
	return false;
}

struct Options : practice::World::Options {
	std::filesystem::path players{};
};

bool readOptions(int count, char** words, Options& options)
{
	for (int at = 1; at + 1 < count; at += 2) {
		const std::string_view name = words[at], value = words[at + 1];
		int port = 0;
		if (name == "--port" && readPort(value, port))
			options.port = static_cast<std::uint16_t>(port);
		else if (name == "--control" && readPort(value, port))
			options.controlPort = port;
		else if (name == "--pictures")
			options.pictures = value;
		else if (name == "--keep")
			options.keep = value;
		else if (name == "--players")
			options.players = value;
		else
			return misses(name, value);
	}
	// An even count leaves a name without its value, such as "--port" at the end.
	return count % 2 == 1 || misses(words[count - 1], "");
}

/** The file is kept until the program has ended: a game that begins meanwhile waits, and starts a new world.
 */
void endAfterLastPlayer(const std::filesystem::path& players)
{
	const int file = open(players.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
	// Blocks while a game holds its lock; if nobody does, the world ends at once.
	if (file >= 0 && flock(file, LOCK_EX) == 0)
		kill(getpid(), SIGTERM);
}

} // namespace

int main(int count, char** words)
{
	Options options;
	options.port = 14444;
	options.seed = std::random_device()();
	// Without a folder in words[0] this is "world" in the working directory.
	options.pictures = std::filesystem::path(words[0]).parent_path() / "world";
	const bool asksForHelp = count == 2 && std::string_view(words[1]) == "--help";
	if (asksForHelp || !readOptions(count, words, options)) {
		(asksForHelp ? std::cout : std::cerr) << usage;
		return asksForHelp ? 0 : 2;
	}

	// The signals are taken here alone: blocked before the world's thread starts, it inherits that.
	sigset_t ends;
	sigemptyset(&ends);
	sigaddset(&ends, SIGTERM);
	sigaddset(&ends, SIGINT);
	sigaddset(&ends, SIGHUP);
	pthread_sigmask(SIG_BLOCK, &ends, nullptr);
	std::signal(SIGPIPE, SIG_IGN);

	try {
		practice::World world(options);
		world.start();
		std::cout << "practice world ready on port " << world.port();
		if (options.controlPort >= 0)
			std::cout << ", commands on port " << world.controlPort();
		// Flushed, so that a program reading through a pipe sees the line at once.
		std::cout << std::endl;
		if (!options.players.empty())
			std::thread(endAfterLastPlayer, options.players).detach();
		int signal = 0;
		// Also takes a signal that came during start(): blocked, it stayed pending.
		sigwait(&ends, &signal);
		if (!world.stop())
			throw std::runtime_error("it ended before all that players had could be kept");
	} catch (const std::exception& error) {
		std::cerr << "practice-world: " << error.what() << "\n";
		return 1;
	}
}
