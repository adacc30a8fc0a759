#pragma once

#include <algorithm>
#include <chrono>
#include <thread>

#include "core/Clock.h"
#include "core/Text.h"
#include "host/Settings.h"
#include "net/Session.h"
#include "practice/World.h"

namespace vestarn {

/**
 * A practice world that runs, and is the server that the client starts with. Its time stands still: a player
 * who was told of it has it turn both clocks, and both sides have said all that they have to say before and
 * after. So a run is the same on every machine.
 */
class PracticeWorld : public practice::World {
public:
	PracticeWorld() : PracticeWorld(Options{}) {}
	explicit PracticeWorld(Options options) : World(timeless(std::move(options)))
	{
		start();
		host::settings().serverPort = port();
	}

	/** The client's clock, too. Then it waits until it may go on: a step never meets half of an answer. */
	void turns(int milliseconds)
	{
		settles(); // what the player's last step has sent belongs to the time before
		Clock::turn(milliseconds);
		advance(milliseconds);
		settles();
		pause();
	}

	/**
	 * From now on each answer is late by a time of its own, in milliseconds. Apart: lists, details and
	 * pictures, which change nothing that somebody owns, come out of step with the rest.
	 */
	void isLate(int least, int most, bool isApart = false)
	{
		command(text("late ", least, " ", std::max(least, most), isApart ? " apart" : ""));
	}

	/** The fields of the newest frame of a name, after the player's step. */
	practice::Received last(std::string_view name) const
	{
		const auto all = received(name);
		return all.empty() ? practice::Received{} : all.back();
	}

	/** All that it has heard since it was asked last. */
	std::vector<practice::Received> hears()
	{
		settles();
		auto heard = received();
		command("forget");
		return heard;
	}

	int count(std::string_view name) const { return static_cast<int>(received(name).size()); }

	/** What clients have asked for more than once, where one answer serves for good. */
	std::vector<std::string> askedTwice() const
	{
		std::vector<std::string> asked, twice;
		for (const char* name : {"REQUEST_ICON", "REQUEST_MAPTEMPLATE", "REQUEST_NPCTEMPLATE", "UPDATE_DATA",
								 "UPDATE_MAP", "UPDATE_SKILL", "UPDATE_ITEM"})
			for (const auto& request : received(name)) {
				std::string what = name;
				for (const auto& [_, value] : request.fields)
					what += " " + value;
				(std::ranges::find(asked, what) == asked.end() ? asked : twice).push_back(what);
			}
		return twice;
	}

private:
	static Options timeless(Options options)
	{
		options.followsRealTime = false;
		return options;
	}

	/**
	 * A broken frame leaves one side waiting for the rest: nothing more comes, and that is an end too. Looks
	 * are counted, not time, for a busy machine may stop all of this for seconds.
	 */
	void settles()
	{
		constexpr int patience = 5'000;
		for (int looks = 0; !isSettled(); looks++) {
			if (const auto now = state(); now != lastState_) {
				lastState_ = now;
				looks = 0;
				isStuck_ = false;
			}
			if (isStuck_ || looks > patience) {
				isStuck_ = true;
				return;
			}
			std::this_thread::sleep_for(std::chrono::microseconds(50));
		}
	}

	static std::pair<int, int> state()
	{
		const auto progress = Session_ME::progress();
		return {progress.sent, progress.received};
	}

	bool isSettled() const
	{
		const auto known = lines(); // before the client's own count, which then holds all that has come of it
		const auto [isUnderWay, sent, taken, isOver] = Session_ME::progress();
		if (isUnderWay)
			return false;
		return isOver || std::ranges::any_of(known, [&](const Line& line) {
				   return line.framesTaken == sent && line.framesSent == taken;
			   });
	}

	std::pair<int, int> lastState_{};
	bool isStuck_ = false;
};

} // namespace vestarn
