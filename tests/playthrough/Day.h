#pragma once

#include <gtest/gtest.h>

#include <string>

#include "chars/Char.h"
#include "data/WorldRecords.h"
#include "support/Player.h"

namespace vestarn {

constexpr int aSecond = 1000 / stepLength, aMinute = 60 * aSecond;

/** A player in the practice world who starts something long and leaves it alone. */
struct Day {
	Day()
	{
		lan.takesAnyPicture(); // there are many
		lan.entersAs("lanhoa").waits(aSecond);
		world.command("forget");
	}

	static Char& me() { return *Char::getMyChar(); }
	static int step() { return me().taskMaint ? me().taskMaint->index : -1; }

	template <class Condition>
	bool waitsUntil(Condition condition, int minutes = 5)
	{
		for (int left = minutes * aMinute; left > 0 && !condition(); left--)
			lan.waits();
		return condition();
	}

	bool reaches(int quest, int minutes = 5)
	{
		return waitsUntil([=] { return me().ctaskId >= quest; }, minutes);
	}

	/** All that the world has heard; it invents another name for each guest. */
	std::string record() const
	{
		std::string lines;
		for (const auto& frame : world.received())
			if (frame.name != "LOGIN")
				lines += frame.text() + "\n";
		return lines;
	}

	PracticeWorld world;
	Player lan{world};
};

} // namespace vestarn
