#pragma once

#include <algorithm>
#include <csignal>
#include <cstdint>
#include <functional>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include "core/Clock.h"
#include "support/Player.h"

namespace vestarn {

/**
 * Another client on this machine, in a process of its own and with the same records. It makes a step whenever
 * it is told to, and ends with this object or with the test. It is made while the program has a single
 * thread.
 */
class OtherClient {
public:
	/** `enters` leads into the world; from then on `acts` is called before each step. */
	OtherClient(const Folder& home, const std::function<void(Player&)>& enters,
				const std::function<void()>& acts)
	{
		int ends[2];
		if (socketpair(AF_UNIX, SOCK_STREAM, 0, ends) != 0)
			throw Failure("no line to another client");
		pid_ = fork();
		line_ = ends[pid_ == 0];
		close(ends[pid_ != 0]);
		if (pid_ == 0)
			play(home.path / "data", enters, acts);
		constexpr timeval patience{.tv_sec = 30, .tv_usec = 0};
		setsockopt(line_, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
	}
	~OtherClient()
	{
		dies();
		close(line_);
	}
	OtherClient(const OtherClient&) = delete;
	OtherClient& operator=(const OtherClient&) = delete;

	int pid() const { return pid_; }

	/** Until it has entered. That takes as many steps as it takes: then the clocks agree again. */
	void enters(int port)
	{
		tell(port);
		waits();
		Clock::turn(std::max<std::int64_t>(0, time_ - Clock::steady()));
	}

	void waits()
	{
		tell(Clock::steady());
		ASSERT_TRUE(hears(time_)) << "the other client has ended, or hangs";
	}

	/** At once, without a word to anybody. */
	void dies()
	{
		if (pid_ > 0 && kill(pid_, SIGKILL) == 0)
			waitpid(pid_, nullptr, 0);
		pid_ = 0;
	}

private:
	void tell(std::int64_t number) const { (void)!send(line_, &number, sizeof number, MSG_NOSIGNAL); }
	bool hears(std::int64_t& number) const
	{
		return recv(line_, &number, sizeof number, MSG_WAITALL) == sizeof number;
	}

	[[noreturn]] void play(const std::filesystem::path& records, const std::function<void(Player&)>& enters,
						   const std::function<void()>& acts) const
	{
		std::int64_t port = 0, time = 0;
		Player me;
		me.keepsRecordsIn(records);
		if (!hears(port) || !hears(time))
			_exit(0);
		host::settings().serverPort = static_cast<int>(port);
		Clock::turn(time - Clock::steady());
		enters(me);
		do {
			tell(Clock::steady());
			if (!hears(time))
				break;
			acts();
			Clock::turn(std::max<std::int64_t>(0, time - Clock::steady() - stepLength));
		} while (me.waits());
		_exit(0);
	}

	pid_t pid_;
	int line_;
	std::int64_t time_ = 0; // its clock
};

} // namespace vestarn
