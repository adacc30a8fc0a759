/*
 * Runs scripts one step at a time on a stopped clock, so that their order can be foretold exactly.
 * A script goes on until it sleeps, waits, hands work away or ends, and a later step takes it up
 * again; what it did is written to diary. Scripts and the test take turns, which is why diary and
 * freed need no lock.
 */
#include "core/Script.h"

#include <atomic>
#include <chrono>
#include <gtest/gtest.h>
#include <string>
#include <thread>

#include "core/Clock.h"
#include "core/Errors.h"

namespace vestarn {
namespace {

struct ScriptTest : testing::Test {
	ScriptTest() { Clock::stop(); }
	// Runs before diary and freed are destroyed, so no script is left that could still write to
	// them.
	~ScriptTest() override { Script::quit(); }

	// Time moves before the scripts do, so a sleep of 80 that begins in one step ends in the
	// second step after it.
	static void steps(int count)
	{
		for (; count > 0; count--) {
			Clock::turn(40);
			Script::step();
		}
	}

	/** What a script holds; no lock guards the counter. */
	struct Held : Shared {
		explicit Held(int& freed) : freed(freed) {}
		~Held() override { freed++; }
		int& freed;
	};
	int freed = 0;
	std::string diary;
};

TEST_F(ScriptTest, ScriptsAndStepsTakeTurnsInTheSameOrder)
{
	for (const char* name : {"a", "b", "c"})
		Script::start(name, [this, name](Script& script) {
			while (true) {
				diary += name;
				// b sleeps through two clock turns and the others through one, so b is missing
				// from the second and fourth step.
				script.sleep(*name == 'b' ? 80 : 0);
			}
		});
	EXPECT_EQ(diary, "") << "they begin in the next step";
	for (int i = 0; i < 4; i++) {
		steps(1);
		diary += " ";
	}
	EXPECT_EQ(diary, "abc ac abc ac ");
}

TEST_F(ScriptTest, AWaitEndsWithItsReplyOrItsTime)
{
	Script::Gate gate;
	Script::start("asks twice", [&](Script& script) {
		diary += script.wait(gate, 1000) ? "reply " : "time-out ";
		diary += script.wait(gate, 80) ? "reply " : "time-out ";
		diary += script.wait(gate, 80) ? "reply " : "time-out ";
	});
	steps(1);
	gate.pulse(); // between two steps, as messages come
	steps(1);
	EXPECT_EQ(diary, "reply ");
	// The second wait began at 80 on the clock and runs out at 160, two steps on.
	steps(2);
	EXPECT_EQ(diary, "reply time-out ") << "one pulse ends one wait";
	steps(1);
	// Clock and pulse now compete: the third wait, begun at 160, is over at 240, the very step
	// that finds the pulse, and the pulse wins.
	gate.pulse();
	steps(1);
	EXPECT_EQ(diary, "reply time-out reply ") << "a reply in the last moment counts";
}

TEST_F(ScriptTest, WhatEndsAllFreesAllAtOnce)
{
	const auto held = make<Held>(freed);
	// The local held is one owner; a count above one means that some script's closure still keeps
	// a copy.
	const auto holds = [&] { return held.shared().use_count() > 1; };
	for (const int length : {0, 1'000'000})
		Script::start("waits", [held, length](Script& script) {
			while (true)
				script.sleep(length);
		});
	steps(3);
	Script::start("has not begun", [held, this](Script&) { diary += "begun"; });
	EXPECT_TRUE(holds());
	// Frees a script that wakes each step, one that sleeps long and one not yet begun, without a
	// further step.
	Script::stopAll();
	EXPECT_FALSE(holds());
	steps(1);
	EXPECT_EQ(diary, "");
}

TEST_F(ScriptTest, OneThatEndsAllEndsAtItsNextWait)
{
	const Weak<Script> other = Script::start("other", [held = make<Held>(freed)](Script& script) {
		while (true)
			script.sleep(0);
	});
	const Weak<Script> ender = Script::start("ender", [this, held = make<Held>(freed)](Script& script) {
		script.sleep(40);
		Script::stopAll();
		diary += "goes on to ";
		try {
			script.sleep(0);
		} catch (const std::exception&) {
			diary += "a guard ";
		}
		diary += "the end";
	});
	steps(1);
	EXPECT_TRUE(other->isRunning());
	steps(2);
	EXPECT_EQ(diary, "goes on to ");
	EXPECT_EQ(freed, 2);
	EXPECT_FALSE(other);
	EXPECT_FALSE(ender);
}

TEST_F(ScriptTest, ItsLastWordsMayStartAndStopOthers)
{
	struct LastWords {
		std::string& diary;
		~LastWords()
		{
			Script::stopAll();
			// Captures the fixture's string itself, not this, since LastWords is gone when the
			// successor runs in the next step.
			Script::start("successor", [&diary = diary](Script&) { diary += "successor"; });
		}
	};
	Script::start("first", [this](Script& script) {
		const LastWords words{diary};
		script.sleep(1'000'000);
	});
	steps(1);
	Script::stopAll();
	steps(1);
	EXPECT_EQ(diary, "successor");
}

TEST_F(ScriptTest, FilesAreReadAwayFromTheGameAndHandedOverInTheNextStep)
{
	Script::start("reader", [this](Script& script) {
		const auto game = std::this_thread::get_id();
		const auto read = [](const std::string& file, std::thread::id game) {
			std::this_thread::sleep_for(std::chrono::milliseconds(20));
			return std::this_thread::get_id() == game ? "in the game's way" : "read " + file;
		};
		diary += script.away(read, std::string("buffmap"), game);
		try {
			script.away([] { throw MissingResource(" no such file"); });
		} catch (const MissingResource& failure) {
			diary += failure.what();
		}
	});
	// The first step starts the reading and the second hands it over. No real time is given
	// between them, so the step itself has to wait for the 20 ms.
	steps(2);
	EXPECT_EQ(diary, "read buffmap");
	steps(1);
	EXPECT_EQ(diary, "read buffmap no such file");
}

TEST_F(ScriptTest, WhatIsBeingWrittenOutlivesTheScriptButNotTheClient)
{
	// Static, because the writing goes on after its script has ended; atomic, because another
	// thread sets it.
	static std::atomic<int> written;
	written = 0;
	Script::start("writer", [](Script& script) {
		script.away(
			[](const std::string& text) {
				std::this_thread::sleep_for(std::chrono::milliseconds(50));
				written = static_cast<int>(text.size());
			},
			std::string(100, 'x'));
	});
	steps(1);
	Script::stopAll();
	EXPECT_EQ(written, 0) << "nobody has waited for it";
	// Waits for the writing to finish. The fixture's destructor calls quit again, so a second call
	// must do no harm.
	Script::quit();
	EXPECT_EQ(written, 100);
}

TEST_F(ScriptTest, TheMainThreadDoesWhatOnlyItMay)
{
	const auto main = std::this_thread::get_id();
	Script::start("script", [this, main](Script& script) {
		script.onMain([&] { diary += std::this_thread::get_id() == main ? "main " : "other "; });
		try {
			script.onMain([] { throw BadNumber("failure "); });
		} catch (const BadNumber& failure) {
			diary += failure.what();
		}
		// The stop takes hold at the script's next call to onMain, so the text in between is still
		// written. All of this fits in one step.
		script.onMain(Script::stopAll);
		diary += "not yet ";
		script.onMain([&] { diary += "too late"; });
	});
	steps(1);
	EXPECT_EQ(diary, "main failure not yet ");
}

} // namespace
} // namespace vestarn
