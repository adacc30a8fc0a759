/*
 * Plays one client against a world started for the test and checks that menu entries, things and
 * requests do what their words say. The fixture starts the world before it connects and brings
 * "Lan" onto a map; a test then changes the world by text commands and acts over the client's
 * line. Messages are read in order and those passed over are gone, so a test has to expect them in
 * the order they come.
 */
#include "practice/Codes.h"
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

	// The entry is sent as its place among the rows of that npc, counted from 0: rows of others do
	// not raise the count, so a caption in the third row of an npc goes out as 2. The first match
	// ends the search, and a missing caption fails the test with nothing sent.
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

	// Stands before the client so that it is built first and destroyed last: the line closes while
	// the world still exists.
	practice::World world{{.followsRealTime = false, .residents = 0}};
	std::unique_ptr<ScriptedClient> lan;
};

} // namespace

TEST_F(Promises, WhoeverHasAPlaceSavedComesHomeThere)
{
	constexpr int storekeeper = 5, kojin = 10, field = 21;
	comesTo(kojin);
	chooses(storekeeper, "Lưu toạ độ");
	// Waits for the answer before leaving, so that the place is asked for on map 10 and not on 21,
	// where the hero falls.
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
	// Takes the first row with this action, so the table must hold one; its caption is then looked
	// up among the chief's rows.
	const auto& row =
		*std::ranges::find(practice::menuRows(), practice::OpenFeature, &practice::MenuRow::action);
	world.command("quest 3"); // which is somebody else's
	int option = 0;
	for (const int page : {journey, season, achievements, progress, workshop, prices, clan, raid}) {
		chooses(chief, row.caption, option++);
		lan->expect(feature, page);
	}
	// After the loop option is 8, the number of pages opened, so the caption must hold eight '>',
	// one for each choice.
	EXPECT_EQ(std::ranges::count(row.caption, '>'), option);
}

TEST_F(Promises, AnEnvelopeHoldsMoney)
{
	const int before = owns("yen");
	world.command("give 242");
	lan->send(useItem, b(4));
	// The answer has to come before the money is counted again, or the old sum could be read.
	lan->expect(-30, -123);
	EXPECT_GT(owns("yen"), before);
}

TEST_F(Promises, WhateverTakesOrBringsSomethingSaysHowMuch)
{
	using namespace practice;
	constexpr int clanName = 7, stake = 100, openDraw = 102, minute = 60'000, message = -24;
	const auto asks = [&](Code code, const std::string& payload) {
		return code.space == Space::Main ? lan->send(code.value, payload)
										 : lan->sendSub(envelopeOf(code.space), code.value, payload);
	};
	struct Case {
		const char* what;
		Code code;
		std::string payload;
		int passes; ///< until it ends
		const char* words;
	};
	const Case cases[] = {
		{"founding a clan", code::OPEN_TEXT_BOX_ID, s(clanName) + U("MâyTrắng"), 0, "10 lượng"},
		{"a contribution", code::INPUT_COIN_CLAN, i(300), 0, "300 xu"},
		{"protection", code::ME_ACTIVE, i(123456), 0, "100 xu"},
		{"a draw", code::OPEN_TEXT_BOX_ID, s(stake) + U("800"), minute, "2300 xu"},
		{"a run through the sanctum", code::GEM_SANCTUM, b(1), 10 * minute, "Mảnh Ngọc"},
	};
	world.command("money 5000 0 50");
	asks(code::OPEN_TEXT_BOX_ID, s(openDraw) + U(""));
	lan->expect(alert);
	for (const auto& [what, code, payload, passes, words] : cases) {
		world.command("forget");
		asks(code, payload);
		// Sending only writes to the line. The world must have met the request before the clock is
		// moved, or the minute of the draw could pass before the draw is asked for.
		ASSERT_TRUE(world.waitFor(findCode(code)->name, 3000)) << what;
		world.advance(passes);
		bool isSaid = false;
		while (!isSaid) {
			// Lines without the words are passed over; the case fails once no further line comes
			// within 500 ms.
			auto line = lan->within(500, message);
			ASSERT_TRUE(line) << what << " says nothing of " << words;
			isSaid = line->text().find(words) != std::string::npos;
		}
	}
}

TEST_F(Promises, ThingsOutliveAQuestUnlessTheyBelongToIt)
{
	constexpr int letter = 147, wayBack = 151;
	for (const int item : {letter, wayBack})
		world.command("give " + std::to_string(item));
	world.command("quest 1");
	const std::string left = world.command("belongings");
	// The colon and the spaces make the whole number match: 147 is not found in 1470 or 2147.
	EXPECT_EQ(left.find(": 147 "), std::string::npos) << "clients have thrown it away";
	EXPECT_NE(left.find(": 151 "), std::string::npos);
}
