#include "support/Player.h"

namespace vestarn {
namespace {

struct Trouble {
	const char* name;
	std::vector<std::string> begins; ///< told to the world before the player logs in
	int seconds;                     ///< until the player knows
	const char* reads;
	std::vector<std::string> ends{};

	friend void PrintTo(const Trouble& which, std::ostream* out) { *out << which.name; }
};

constexpr const char* noAnswer = "đang bảo trì hoặc quá tải";

struct InTrouble : testing::TestWithParam<Trouble> {
	void tells(const std::vector<std::string>& commands)
	{
		for (const auto& command : commands)
			EXPECT_FALSE(world.command(command).starts_with("error")) << command;
	}

	PracticeWorld world;
	Player lan{world};
};

TEST_P(InTrouble, ThePlayerReadsWhatHappenedAndTriesAgain)
{
	const Trouble& trouble = GetParam();
	lan.starts().waits(8);
	tells(trouble.begins);
	lan.clicks("Chơi mới").waits(trouble.seconds * 1000 / stepLength);
	ASSERT_TRUE(lan.reads(trouble.reads));

	tells(trouble.ends);
	lan.clicks("OK").waits();
	lan.clicks("Chơi mới").waits(20);
	EXPECT_TRUE(lan.reads("Tên nhân vật")) << "the world has not let the player in";
}

INSTANTIATE_TEST_SUITE_P(
	Servers, InTrouble,
	testing::Values(
		Trouble{"Refuses", {"refuse \"Tài khoản đã bị khoá\""}, 1, "Tài khoản đã bị khoá", {"refuse off"}},
		Trouble{"StaysSilent", {"silent"}, 11, noAnswer, {"silent off"}},
		Trouble{"DropsTheLine", {"silent", "drop"}, 1, noAnswer, {"silent off"}},
		Trouble{"StopsWithinAMessage", {"length 60000"}, 31, noAnswer},
		Trouble{"NamesAnImpossibleLength", {"length 2147483647"}, 1, noAnswer},
		Trouble{"NamesANegativeLength", {"length -5"}, 1, noAnswer}),
	[](const auto& info) { return std::string(info.param.name); });

TEST_F(InTrouble, AServerThatIsDownIsToldOfAndTriedAgain)
{
	world.stop();
	lan.starts().waits(10);
	EXPECT_TRUE(lan.reads(noAnswer)) << "before the player has done anything";
	lan.clicks("OK").waits();
	lan.clicks("Chơi mới").waits(5);
	EXPECT_TRUE(lan.reads(noAnswer));
	world.start();
	lan.clicks("OK").waits();
	lan.clicks("Chơi mới").waits(20);
	EXPECT_TRUE(lan.reads("Tên nhân vật"));
}

TEST_F(InTrouble, AServerWithoutAKeyIsGivenUpAfterTenSeconds)
{
	world.command("key missing");
	lan.starts().waits(8);
	lan.clicks("Chơi mới").waits(260);
	EXPECT_TRUE(lan.reads(noAnswer));
	world.command("key good");
	lan.clicks("OK").waits();
	lan.clicks("Chơi mới").waits(20);
	EXPECT_TRUE(lan.reads("Tên nhân vật"));
}

TEST_F(InTrouble, WhoCancelsTheWaitCanTryAgain)
{
	lan.starts().waits(8);
	world.command("silent");
	lan.clicks("Chơi mới").waits(5);
	EXPECT_TRUE(lan.reads("Xin chờ"));
	lan.clicks("Hủy").waits();
	world.command("silent off");
	lan.clicks("Chơi mới").waits(20);
	EXPECT_TRUE(lan.reads("Tên nhân vật"));
}

TEST_F(InTrouble, WhoseLineFailsOnTheWayIntoTheWorldCanTryAgain)
{
	lan.entersAs("lanhoa");
	world.command("drop");
	lan.waits(5);
	lan.clicks("OK").waits();
	world.command("drop 480"); // so early that it counts as refused
	lan.clicks("Chơi tiếp").waits(2);
	world.command("silent");
	lan.clicks("lanhoa").waits(20);
	world.command("silent off");
	lan.clicks("OK").waits();
	lan.clicks("Chơi tiếp").waits(20);
	EXPECT_TRUE(lan.reads("lanhoa"));
}

TEST_F(InTrouble, AnOpenChatLineEndsWithTheGame)
{
	lan.entersAs("lanhoa");
	lan.presses('0');
	world.command("drop");
	lan.waits(5);
	lan.clicks("OK").waits();
	EXPECT_TRUE(lan.reads("Tài khoản")) << "the keys of the servers, not those of the chat line";
}

} // namespace
} // namespace vestarn
