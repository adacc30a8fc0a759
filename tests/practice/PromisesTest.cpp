#include "practice/ScriptedClient.h"
#include "practice/Tables.h"
#include "practice/World.h"

#include <algorithm>
#include <gtest/gtest.h>

/** What menus and things are called is what they do. */
namespace {

struct Promises : testing::Test {
	static constexpr int arrival = -18, wayHome = -9, alert = 53, feature = -28, sanctum = -45, useItem = 11,
						 says = 38;

	Promises()
	{
		world.start();
		lan = std::make_unique<ScriptedClient>(world.port());
		lan->enterWorld("Lan");
	}

	void comesTo(int map)
	{
		world.command("go " + std::to_string(map));
		lan->expect(arrival);
	}

	void chooses(int npc, std::string_view caption, int option = 0)
	{
		int entry = 0;
		for (const auto& row : practice::menuRows())
			if (row.npc == npc && entry++ >= 0 && row.caption == caption)
				return lan->send(29, b(0) + b(npc) + b(entry - 1) + b(option));
		ADD_FAILURE() << caption << " is not offered";
	}

	int owns(const std::string& money)
	{
		const std::string all = world.command("belongings");
		return std::stoi(all.substr(all.find(money + " ") + money.size() + 1));
	}

	practice::World world{{.followsRealTime = false, .residents = 0}};
	std::unique_ptr<ScriptedClient> lan;
};

} // namespace

TEST_F(Promises, WhoeverHasAPlaceSavedComesHomeThere)
{
	constexpr int storekeeper = 5, kojin = 10, field = 21;
	comesTo(kojin);
	chooses(storekeeper, "Lưu toạ độ");
	lan->expect(says);
	comesTo(field);
	world.command("hurt 100000");
	lan->send(wayHome);
	EXPECT_EQ(lan->expect(arrival).number(1), kojin);
}

TEST_F(Promises, AProfessorLeadsToTheOwnSchool)
{
	constexpr int professor = 16, far = 65, harunna = 27;
	world.command("school 6");
	comesTo(far);
	chooses(professor, "Vào trường");
	EXPECT_EQ(lan->expect(arrival).number(1), harunna);
}

TEST_F(Promises, TheRefereeKnowsTheRulesAndTheWayIntoTheDungeon)
{
	constexpr int referee = 25;
	chooses(referee, "Luật đấu");
	EXPECT_EQ(lan->expect(alert).text(), "Luật đấu");
	chooses(referee, "Bí Cảnh Ngọc");
	lan->expect(feature, sanctum);
}

TEST_F(Promises, TheBookOfTheVillageOpensWhatNothingElseDoes)
{
	constexpr int chief = 12, journey = -43, season = -39, achievements = -44, progress = -49, workshop = -42,
				  prices = -40, clan = -41, raid = -38;
	const auto& row =
		*std::ranges::find(practice::menuRows(), practice::OpenFeature, &practice::MenuRow::action);
	world.command("quest 3"); // which is somebody else's
	int option = 0;
	for (const int page : {journey, season, achievements, progress, workshop, prices, clan, raid}) {
		chooses(chief, row.caption, option++);
		lan->expect(feature, page);
	}
	EXPECT_EQ(std::ranges::count(row.caption, '>'), option);
}

TEST_F(Promises, AnEnvelopeHoldsMoney)
{
	const int before = owns("yen");
	world.command("give 242");
	lan->send(useItem, b(4));
	lan->expect(-30, -123);
	EXPECT_GT(owns("yen"), before);
}

TEST_F(Promises, ThingsOutliveAQuestUnlessTheyBelongToIt)
{
	constexpr int letter = 147, wayBack = 151;
	for (const int item : {letter, wayBack})
		world.command("give " + std::to_string(item));
	world.command("quest 1");
	const std::string left = world.command("belongings");
	EXPECT_EQ(left.find(": 147 "), std::string::npos) << "clients have thrown it away";
	EXPECT_NE(left.find(": 151 "), std::string::npos);
}
