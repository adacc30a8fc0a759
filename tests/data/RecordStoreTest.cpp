/*
 * Writes records through RMS and looks at the raw text in host::store, or puts raw text there and
 * reads it through RMS. The fixture holds a Folder while a test runs. Covered are the stored form
 * of each kind of value, what unreadable records yield, which names clearing removes, and use from
 * eight threads at once.
 */
#include <gtest/gtest.h>

#include <thread>
#include <vector>

#include "data/RMS.h"
#include "host/Store.h"
#include "support/Folder.h"

namespace vestarn {
namespace {

struct RecordStore : testing::Test {
	Folder folder;
};

TEST_F(RecordStore, KeepsTheWrittenFormOfEarlierRuns)
{
	const auto written = [](const char* name) { return host::store::get(name); };
	RMS::saveRMS("bytes", Bytes{10, 255, 0});
	// The number is kept as one byte, C8, and read back signed: 200 - 256 = -56.
	RMS::saveRMSInt("number", 200);
	// The stored byte is reversed: 00 stands for true and 01 for false.
	RMS::saveRMSBool("yes", true);
	RMS::saveRMSBool("no", false);
	// The two bytes of é in UTF-8, C3 A9, follow their count, 0002.
	RMS::saveRMSString("text", "é");
	EXPECT_EQ(written("bytes"), "0AFF00");
	EXPECT_EQ(written("number"), "C8");
	EXPECT_EQ(written("yes"), "00");
	EXPECT_EQ(written("no"), "01");
	EXPECT_EQ(written("text"), "0002C3A9");

	EXPECT_EQ(RMS::loadRMS("bytes"), (Bytes{10, 255, 0}));
	EXPECT_EQ(RMS::loadRMSInt("number"), -56);
	EXPECT_TRUE(RMS::loadRMSBool("yes"));
	EXPECT_FALSE(RMS::loadRMSBool("no"));
	EXPECT_EQ(RMS::loadRMSString("text"), "é");
	host::store::put("small letters", "0aff");
	EXPECT_EQ(RMS::loadRMS("small letters"), (Bytes{10, 255}));
}

TEST_F(RecordStore, MissingAndDamagedRecordsReadAsNone)
{
	RMS::saveRMS("empty", Bytes(0));
	host::store::put("odd", "0AF");
	host::store::put("junk", "0G");
	for (const char* name : {"never written", "empty", "odd", "junk"}) {
		EXPECT_FALSE(RMS::loadRMS(name)) << name;
		EXPECT_EQ(RMS::loadRMSInt(name), -1) << name;
		EXPECT_FALSE(RMS::loadRMSBool(name)) << name;
		EXPECT_FALSE(RMS::loadRMSString(name)) << name;
	}
	// One byte is too short for the two-byte count, so the record exists but holds no text.
	RMS::saveRMS("no text", Bytes{0x80});
	EXPECT_FALSE(RMS::loadRMSString("no text"));
}

TEST_F(RecordStore, ClearingTakesOnlyWhatTheServerSendsAgain)
{
	const std::vector<std::string> gameData{
		"kx_arrow", "kx_effect",  "kx_image", "kx_part", "kx_skill",     "data",       "dataVersion",
		"map",      "mapVersion", "skill",    "item",    "skillVersion", "itemVersion"};
	const std::vector<std::string> kept{"indLanguage", "kxlogin", "RUzavu", "1234"};
	for (const auto& names : {gameData, kept})
		for (const auto& name : names)
			RMS::saveRMSInt(name, 5);
	RMS::clearRMS();
	for (const auto& name : gameData)
		EXPECT_FALSE(RMS::loadRMS(name)) << name;
	for (const auto& name : kept)
		EXPECT_EQ(RMS::loadRMSInt(name), 5) << name;
}

TEST_F(RecordStore, EveryThreadGetsItsOwnRecord)
{
	// A jthread joins when it is destroyed, so the threads are done before the fixture's folder
	// goes.
	std::vector<std::jthread> threads;
	for (int i = 0; i < 8; i++)
		threads.emplace_back([name = std::to_string(i), i] {
			for (int round = 0; round < 50; round++) {
				// The highest value is 7 + 49 = 56, which a signed byte still holds.
				RMS::saveRMSInt(name, i + round);
				ASSERT_EQ(RMS::loadRMSInt(name), i + round);
			}
		});
}

} // namespace
} // namespace vestarn
