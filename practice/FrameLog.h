#pragma once

#include "practice/Schedule.h"
#include "practice/Wire.h"

#include <condition_variable>
#include <deque>
#include <mutex>

namespace practice {

/** A frame that a client sent, decoded. Secrets are never in here: their fields read "***". */
struct Received {
	Ms time;    ///< on the world's clock
	int client; ///< number of its connection, from 1
	std::string name;
	std::vector<std::pair<std::string, std::string>> fields;

	/** The field's text, empty when the frame has none of that name. */
	std::string operator[](std::string_view field) const;
	std::string text() const;
};

/** Remembers what came in, for tests and curious people. Any thread may ask. */
class FrameLog {
public:
	void add(Ms time, int client, const Frame& frame);
	/** All of a name, or all for the empty name, oldest first. */
	std::vector<Received> received(std::string_view name) const;
	/** Waits until `count` frames of the name have come since the last forget(). */
	bool waitFor(std::string_view name, std::chrono::milliseconds patience, std::size_t count) const;
	void forget();

private:
	static constexpr std::size_t mostFrames = 10000;

	mutable std::mutex lock_;
	mutable std::condition_variable arrived_;
	std::deque<Received> frames_;
};

} // namespace practice
