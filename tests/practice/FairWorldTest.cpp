/*
 * Checks the rules that the practice world keeps between players: invitations, clans, trades,
 * parties, fights, quests and lost lines. Each test sends requests as a client would and waits for
 * the message that shows the result at whoever should get it. A message that has been waited for
 * is taken from the line, so the order of listening matters, and a step may listen just to clear
 * the way. Lan enters first and is @1 for commands, Minh is @2, and commands about a player that
 * carry no number reach Minh here.
 */
#include "practice/Codes.h"
#include "practice/Ground.h"
#include "practice/ScriptedClient.h"
#include "practice/World.h"

#include <gtest/gtest.h>
#include <list>

using namespace practice;

namespace {

/** Lan and Minh stand side by side in a world that has nobody else, and whose clock the test turns. */
struct FairWorld : testing::Test {
	FairWorld()
	{
		world.start();
		lan.emplace(world.port());
		lan->enterWorld("Lan");
		minh.emplace(world.port());
		minh->enterWorld("Minh");
		// The greeting is read away, so that a later lineFor finds what the test has caused.
		for (ScriptedClient* client : {&*lan, &*minh})
			lineFor(*client); // how to talk
	}

	static void ask(ScriptedClient& client, Code code, const std::string& payload = "")
	{
		if (code.space == Space::Main)
			client.send(code.value, payload);
		else
			client.sendSub(envelopeOf(code.space), code.value, payload);
	}

	// A false costs the whole wait, and it is the proof where something must not come. Messages of
	// another space arrive in an envelope, so there the code itself is looked for as the second
	// number.
	static bool hears(ScriptedClient& client, Code code, int milliseconds = 200)
	{
		const bool isMain = code.space == Space::Main;
		return client
			.within(milliseconds, isMain ? code.value : envelopeOf(code.space), isMain ? 0 : code.value)
			.has_value();
	}

	static ScriptedClient::Message answer(ScriptedClient& client, Code code)
	{
		return code.space == Space::Main ? client.expect(code.value)
										 : client.expect(envelopeOf(code.space), code.value);
	}

	/** What comes next at the edge of the screen. */
	static std::string lineFor(ScriptedClient& client) { return answer(client, code::SERVER_MESSAGE).text(); }

	World world{{.followsRealTime = false, .residents = 0}};
	// Optional, so that a test can drop a line with reset and take a new one with emplace.
	// Declared after the world, they end before it does.
	std::optional<ScriptedClient> lan, minh;
};

} // namespace

TEST_F(FairWorld, NobodyIsDrawnIntoAnythingUnasked)
{
	constexpr int clanName = 7;
	ask(*lan, code::CREATE_PARTY);
	ask(*lan, code::OPEN_TEXT_BOX_ID, s(clanName) + U("MâyTrắng"));
	// Reading the news of Lan's clan here also keeps it from being taken for the result of the
	// clan case below, which has the same code.
	ASSERT_TRUE(hears(*minh, code::CLAN_ACCEPT_INVITE)) << "Lan has one now";
	struct Case {
		const char* what;
		Code question, agreement, result;
	};
	const Case cases[] = {
		{"a duel", code::TEST_INVITE, code::TEST_INVITE_ACCEPT, code::TEST_INVITE_ACCEPT},
		{"a clan", code::CLAN_INVITE, code::CLAN_ACCEPT_INVITE, code::CLAN_ACCEPT_INVITE},
		{"a party", code::PARTY_INVITE, code::PARTY_ACCEPT, code::PLAYER_IN_PARTY},
		{"a trade", code::TRADE_INVITE, code::TRADE_INVITE_ACCEPT, code::OPEN_UI_TRADE},
	};
	for (const auto& [what, question, agreement, result] : cases) {
		SCOPED_TRACE(what);
		ask(*minh, agreement, i(lan->id));
		EXPECT_FALSE(hears(*minh, result)) << "Lan has not asked";
		ask(*lan, question, question == code::PARTY_INVITE ? U("Minh") : i(minh->id));
		ASSERT_TRUE(hears(*minh, question));
		ask(*minh, agreement, i(lan->id));
		EXPECT_TRUE(hears(*minh, result));
	}
}

TEST_F(FairWorld, WhatAClanSaysReachesIt)
{
	constexpr int clanName = 7;
	ask(*lan, code::OPEN_TEXT_BOX_ID, s(clanName) + U("MâyTrắng"));
	ask(*lan, code::CHAT_CLAN, U("chào"));
	EXPECT_TRUE(hears(*lan, code::CHAT_CLAN));
	EXPECT_FALSE(hears(*minh, code::CHAT_CLAN));
	ask(*lan, code::CLAN_INVITE, i(minh->id));
	ASSERT_TRUE(hears(*minh, code::CLAN_INVITE));
	ask(*minh, code::CLAN_ACCEPT_INVITE, i(lan->id));
	ask(*minh, code::CHAT_CLAN, U("chào"));
	// Lan's own words were read above, so these can only be Minh's.
	EXPECT_TRUE(hears(*lan, code::CHAT_CLAN));
}

/** A line may bring some blows at once, but in the long run it strikes as often as the skill allows. */
TEST_F(FairWorld, BlowsHaveAPauseAndAReach)
{
	constexpr int snail = 2, coolDown = 500;
	for (const char* client : {"@1", "@2"})
		world.command(std::string("go 21 17 ") + client);
	const auto strikes = [&](int blows, int pause) {
		int seen = 0;
		for (int blow = 0; blow < blows; ++blow) {
			ask(*minh, code::PLAYER_ATTACK_NPC, b(snail));
			// With a pause each blow is heard before time moves on; without one all are sent in
			// the same moment of the world, and only the loop below counts them.
			if (pause > 0) {
				seen += hears(*lan, code::PLAYER_ATTACK_NPC);
				world.advance(pause);
			}
		}
		while (hears(*lan, code::PLAYER_ATTACK_NPC))
			++seen;
		return seen;
	};
	EXPECT_EQ(strikes(8, coolDown), 8);
	// Ten cool-downs of rest, so that the eight blows before don't count against the forty that
	// follow in no time at all. Of those, three to eight may be seen.
	world.advance(10 * coolDown);
	const int atOnce = strikes(40, 0);
	EXPECT_GE(atOnce, 3);
	EXPECT_LE(atOnce, 8);

	world.advance(20000); // the snail is back
	ask(*minh, code::PLAYER_ATTACK_NPC, b(snail));
	EXPECT_TRUE(hears(*lan, code::NPC_HP));
	world.command("go 21 60 @2");
	// The cool-down has passed, so only the distance of 43 columns can be why nothing is hit.
	world.advance(coolDown);
	ask(*minh, code::PLAYER_ATTACK_NPC, b(snail));
	EXPECT_FALSE(hears(*lan, code::NPC_HP)) << "from far away";
}

/** Its player's menu stays closed, and blows are spent on somebody who can't be hit. */
TEST_F(FairWorld, APursuitEndsForThePursuerToo)
{
	const auto place = [&](const std::string& map, const char* client) {
		world.command("go " + map + " 17 " + client);
	};
	// The first entry is spelled out as a pair, since the list takes its type from it.
	for (const auto& [who, ends] : {std::pair("the pursued falls", "slay Lan"),
									{"it leaves", "go 23 @1"},
									{"the pursuer falls", "slay Minh"}}) {
		// The round before has felled one of them or sent Lan to another map, so both are put on
		// one spot again.
		for (const char* client : {"@1", "@2"})
			place("21", client);
		ask(*minh, code::ADD_CUU_SAT, i(lan->id));
		ASSERT_TRUE(hears(*minh, code::ME_CUU_SAT));
		world.command(ends);
		const auto cleared = minh->within(200, code::CLEAR_CUU_SAT.value);
		ASSERT_TRUE(cleared) << who;
		// In all three endings the message names Minh, who pursues, even where Lan is the one who
		// falls or leaves.
		EXPECT_EQ(ScriptedClient::Message(*cleared).number(4), minh->id);
	}
}

TEST_F(FairWorld, IdleLinesShutNobodyOut)
{
	// A list leaves every client where it was made, while a growing vector would have to move
	// them. None of them logs in, so all 320 are lines without a player.
	std::list<ScriptedClient> idle;
	for (int line = 0; line < 320; ++line)
		idle.emplace_back(world.port());
	ScriptedClient hoa(world.port());
	hoa.enterWorld("Hoa");
	ask(*lan, code::CHAT_MAP, U("còn đây"));
	EXPECT_TRUE(hears(hoa, code::CHAT_MAP)) << "and whoever plays goes on playing";
}

/** The pages promise what fights and limits then keep. */
TEST_F(FairWorld, HonoursCount)
{
	const auto limits = [&](const std::string& command) {
		world.command(command);
		auto told = minh->expect(-30, code::ME_LOAD_SKILL.value);
		told.skip(1);
		// Read in a statement of its own, as the order in which the arguments of a call are
		// evaluated isn't fixed and the two numbers follow each other on the line.
		const auto hp = told.number(8);
		return std::pair(hp, told.number(8));
	};
	const auto before = limits("inlay 1 18 1"); // a ruby alone brings no seal
	const auto after = limits("inlay 2 18 1");
	EXPECT_EQ(before, after);
	const auto sealed = limits("inlay 6 149 1"); // but with a blue one it does: +1.5 % and +1 %
	// Multiplied first, as these are whole numbers: 1000 becomes 1015.
	EXPECT_EQ(sealed.first, before.first * 1015 / 1000);
	// The 55 are added before the percent: 1000 gives 1055 * 101 / 100, which is 1065.
	EXPECT_EQ(sealed.second, (before.second + 55) * 101 / 100);
}

TEST_F(FairWorld, WhoAsksForTheZonesWhereNobodyKeepsThemGoesHomeByDying)
{
	constexpr int keepersColumn = 5, elsewhere = 40;
	world.command("go 22 " + std::to_string(keepersColumn));
	ask(*minh, code::OPEN_UI_ZONE);
	EXPECT_TRUE(hears(*minh, code::OPEN_UI_ZONE));
	world.command("go 22 " + std::to_string(elsewhere));
	ask(*minh, code::OPEN_UI_ZONE);
	EXPECT_TRUE(hears(*minh, code::ME_DIE));
	ask(*minh, code::ME_BACK);
	EXPECT_TRUE(hears(*minh, code::ME_LIVE));
}

TEST_F(FairWorld, WhatFindsNoRoomInTheBagWaits)
{
	constexpr int cell = 10;
	const auto owns = [&](const std::string& thing) {
		return world.command("belongings").find(thing) != std::string::npos;
	};
	// It gets its place before the second command fills the bag.
	world.command("give 340");
	world.command("give 12 25");
	ask(*minh, code::LAT_HINH, b(0));
	EXPECT_TRUE(hears(*minh, code::SERVER_DIALOG));
	EXPECT_TRUE(owns(": 340 x1")) << "the turn is not used";
	ask(*minh, code::ITEM_SALE, b(cell));
	ask(*minh, code::LAT_HINH, b(0));
	EXPECT_TRUE(hears(*minh, code::LAT_HINH));
	EXPECT_FALSE(owns(": 340 x1"));
}

TEST_F(FairWorld, ASchoolIsForGoodSoWhoJustPressesOnJoinsNone)
{
	// No has the same entry as the choice that opened the question, so whoever presses the first
	// line again has refused.
	constexpr int head = 9, column = 53, no = 0, yes = 1;
	const auto chooses = [&](int entry) { ask(*minh, code::MENU, b(0) + b(head) + b(entry) + b(0)); };
	world.command("quest 9");
	world.command("go 22 " + std::to_string(column));
	for (const int answer : {no, yes}) {
		chooses(0);
		EXPECT_TRUE(hears(*minh, code::OPEN_UI_CONFIRM));
		chooses(answer);
		EXPECT_EQ(hears(*minh, code::ME_LOAD_CLASS), answer == yes);
	}
}

TEST_F(FairWorld, WhoeverAgreesTooLateHearsIt)
{
	const std::tuple<Code, std::string, Code> invitations[] = {
		{code::PARTY_INVITE, U("Lan"), code::PARTY_ACCEPT},
		{code::TRADE_INVITE, i(lan->id), code::TRADE_INVITE_ACCEPT},
		{code::TEST_INVITE, i(lan->id), code::TEST_INVITE_ACCEPT},
	};
	for (const auto& [asks, payload, agrees] : invitations) {
		ask(*minh, asks, payload);
		ASSERT_TRUE(hears(*lan, asks));
		// Kept before the line goes, for Lan still answers to this id afterwards.
		const int inviter = minh->id;
		minh.reset();
		ASSERT_TRUE(hears(*lan, code::PLAYER_REMOVE));
		ask(*lan, agrees, i(inviter));
		EXPECT_EQ(lineFor(*lan), "Người này không còn chờ nữa.");
		minh.emplace(world.port());
		minh->enterWorld("Minh" + std::to_string(inviter)); // another guest
	}
}

TEST_F(FairWorld, ARaidOutlivesItsLeaderAndTellsAll)
{
	constexpr int begins = 1, givesUp = 2, second = 1000, patience = 900 * second;
	// The state is the twelfth byte of the page. Each call takes one page from the line, so it
	// also shows that a page has come.
	const auto isOn = [&](ScriptedClient& client) {
		ScriptedClient::Message page = answer(client, code::AKATSUKI_RAID);
		page.skip(11);
		return page.number(1) == 1;
	};
	const auto unite = [&] {
		ask(*minh, code::PARTY_INVITE, U("Lan"));
		ASSERT_TRUE(hears(*lan, code::PARTY_INVITE));
		ask(*lan, code::PARTY_ACCEPT, i(minh->id));
		ASSERT_TRUE(hears(*minh, code::PLAYER_IN_PARTY));
	};
	unite();
	ask(*minh, code::AKATSUKI_RAID, b(begins));
	EXPECT_TRUE(isOn(*lan)) << "who has lost an attempt knows for what";
	minh.reset();
	ASSERT_TRUE(hears(*lan, code::PLAYER_REMOVE));
	ask(*lan, code::AKATSUKI_RAID, b(0));
	EXPECT_TRUE(isOn(*lan));
	world.advance(patience);
	// Nothing was asked since the last page, so the end is told without a request.
	EXPECT_FALSE(isOn(*lan));

	minh.emplace(world.port());
	minh->enterWorld("Hoa");
	// Lan is still in the party that the lost leader left, and steps out of it before the new
	// invitation.
	ask(*lan, code::PARTY_OUT);
	unite();
	ask(*minh, code::AKATSUKI_RAID, b(begins));
	EXPECT_TRUE(isOn(*lan));
	ask(*minh, code::AKATSUKI_RAID, b(givesUp));
	EXPECT_FALSE(isOn(*lan));
}

TEST_F(FairWorld, ARunThroughTheSanctumWaitsForALostLine)
{
	constexpr int begins = 1, second = 1000;
	const auto returns = [&] {
		minh->enterWorld("Minh", "minh", "secret");
		ask(*minh, code::GEM_SANCTUM, b(0));
	};
	ask(*minh, code::COMFIRM_ACCOUNT, U("minh") + U("secret") + U(""));
	answer(*minh, code::SERVER_DIALOG);
	ask(*minh, code::GEM_SANCTUM, b(begins));
	for (const int away : {5 * second, 400 * second}) {
		minh.emplace(world.port());
		ASSERT_TRUE(hears(*lan, code::PLAYER_REMOVE));
		world.advance(away);
		returns();
		ScriptedClient::Message page = answer(*minh, code::GEM_SANCTUM);
		page.skip(20);
		// It is one and the same run: back after 5 s it is still on, after another 400 s it is
		// over, with the limit at 300 s.
		EXPECT_EQ(page.number(1) == 1, away < 300 * second);
	}
}

/** Their points may be spent, and nothing better for sale. */
TEST_F(FairWorld, WhatAPupilHasTriedBeforeTheQuestCounts)
{
	constexpr int strength = 0, learns = 1, spreads = 2, arms = 1, cell = 4;
	const auto isDoneAtOnce = [&](int quest, int step) {
		world.command("quest " + std::to_string(quest) + " " + std::to_string(step));
		// The quest itself is awaited first, so that the step heard next is one it brought about
		// at once.
		minh->expect(code::TASK_GET.value);
		return hears(*minh, code::TASK_NEXT);
	};
	world.command("experience 30000");
	world.command("school 1");
	EXPECT_TRUE(isDoneAtOnce(9, learns));
	EXPECT_FALSE(isDoneAtOnce(9, spreads));
	ask(*minh, code::POTENTIAL_UP, b(strength) + s(1));
	EXPECT_TRUE(hears(*minh, code::TASK_NEXT));
	// The same step is set again and passes without a new deed, as the points spent earlier count.
	EXPECT_TRUE(isDoneAtOnce(9, spreads));
	EXPECT_FALSE(isDoneAtOnce(12, arms));
	world.command("give 22 1 1");
	ask(*minh, code::ITEM_USE, b(cell));
	EXPECT_TRUE(hears(*minh, code::TASK_NEXT));
	EXPECT_TRUE(isDoneAtOnce(12, arms));
}

/** Clients forget a party of one with the next map. */
TEST_F(FairWorld, WhoeverIsAloneInAPartyCanFindAnother)
{
	const auto sizesOfParties = [&] {
		ask(*lan, code::FIND_PARTY);
		auto list = answer(*lan, code::FIND_PARTY);
		std::vector<int> sizes;
		while (!list.ended()) {
			list.skip(3);
			// The name is read only to get past it to the size of the party.
			list.text();
			sizes.push_back(static_cast<int>(list.number(1)));
		}
		return sizes;
	};
	const auto invites = [&](Code reply) {
		ask(*lan, code::PARTY_INVITE, U("Minh"));
		answer(*minh, code::PARTY_INVITE);
		ask(*minh, reply, i(lan->id));
	};
	for (int press = 0; press < 2; ++press) {
		ask(*minh, code::CREATE_PARTY);
		EXPECT_TRUE(hears(*minh, code::PLAYER_IN_PARTY)) << "press " << press;
	}
	invites(code::PARTY_CANCEL);
	EXPECT_NE(lineFor(*lan).find("không muốn"), std::string::npos);
	// One number is one party: the second press has made no other, and the refusal has not added
	// anybody.
	EXPECT_EQ(sizesOfParties(), std::vector{1}) << "only Minh has one";
	invites(code::PARTY_ACCEPT);
	answer(*minh, code::PLAYER_IN_PARTY);
	EXPECT_EQ(sizesOfParties(), std::vector{2});
	ask(*minh, code::PARTY_OUT);
	answer(*minh, code::PARTY_OUT);
	EXPECT_EQ(sizesOfParties(), std::vector{1});
	world.command("go 22 @1");
	EXPECT_EQ(sizesOfParties(), std::vector<int>());
}

/** Whom he names answers nothing: it is for the one who leads them now. */
TEST_F(FairWorld, ALeaderWhoHasLostTheLineLeadsTheOthersAgain)
{
	ScriptedClient an(world.port());
	an.enterWorld("An");
	const auto invites = [&](const char* name, ScriptedClient& who) {
		ask(*minh, code::PARTY_INVITE, U(name));
		answer(who, code::PARTY_INVITE);
		ask(who, code::PARTY_ACCEPT, i(minh->id));
		answer(*minh, code::PLAYER_IN_PARTY);
	};
	invites("Lan", *lan);
	invites("An", an);
	minh.emplace(world.port());
	ASSERT_TRUE(hears(*lan, code::PLAYER_REMOVE));
	minh->enterWorld("Minh2");
	// An is named but Lan gets the request, since the lead passed to Lan when Minh was lost. After
	// Lan's yes all three are in one party again, under Minh2.
	invites("An", *lan);
	EXPECT_TRUE(hears(an, code::CHANGE_TEAMLEADER));
	ask(*minh, code::FIND_PARTY);
	auto list = answer(*minh, code::FIND_PARTY);
	list.skip(3);
	EXPECT_EQ(list.text(), "Minh2");
	EXPECT_EQ(list.number(1), 3);
}

TEST_F(FairWorld, WhoeverIsLeftInATradeIsToldByWhom)
{
	ask(*lan, code::TRADE_INVITE, i(minh->id));
	answer(*minh, code::TRADE_INVITE);
	ask(*minh, code::TRADE_INVITE_ACCEPT, i(lan->id));
	answer(*minh, code::OPEN_UI_TRADE);
	ask(*minh, code::TRADE_CANCEL);
	answer(*lan, code::TRADE_CANCEL);
	EXPECT_NE(lineFor(*lan).find("Minh"), std::string::npos);
}

/** Whoever has seen a page of the clan doesn't ask for it again. */
TEST_F(FairWorld, AClanSharesItsCoinsAndItsPages)
{
	constexpr int clanName = 7, shop = 34, ruby = 0;
	ask(*lan, code::OPEN_TEXT_BOX_ID, s(clanName) + U("MâyTrắng"));
	answer(*lan, code::CREATE_CLAN);
	// Lan looks at the page once here; when Minh joins, it comes again unasked.
	ask(*lan, code::REQUEST_CLAN_MEMBER);
	answer(*lan, code::REQUEST_CLAN_MEMBER);
	ask(*lan, code::CLAN_INVITE, i(minh->id));
	answer(*minh, code::CLAN_INVITE);
	ask(*minh, code::CLAN_ACCEPT_INVITE, i(lan->id));
	EXPECT_EQ(answer(*lan, code::REQUEST_CLAN_MEMBER).number(2), 2) << "the master sees who has come";

	world.command("money 8000 0 0 @1");
	ask(*lan, code::INPUT_COIN_CLAN, i(7000));
	answer(*lan, code::INPUT_COIN_CLAN);
	ask(*minh, code::ITEM_BUY, b(shop) + b(ruby));
	EXPECT_TRUE(hears(*minh, code::SERVER_DIALOG)) << "a member doesn't spend them";
	ask(*lan, code::ITEM_BUY, b(shop) + b(ruby));
	// 8000 less the 7000 given to the clan: the purchase was paid from what the clan has.
	EXPECT_EQ(answer(*lan, code::ITEM_BUY).number(4), 1000) << "the own ones are untouched";
	EXPECT_NE(world.command("belongings @1").find(": 18 x1"), std::string::npos);

	ask(*minh, code::REQUEST_CLAN_ITEM);
	const auto before = answer(*minh, code::REQUEST_CLAN_ITEM).payload;
	ask(*lan, code::CLAN_USE_ITEM, b(0));
	EXPECT_NE(answer(*minh, code::REQUEST_CLAN_ITEM).payload, before) << "somebody has taken one";
	ask(*lan, code::CLAN_MOVEOUT_MEM, U("Minh"));
	answer(*minh, code::CLAN_MOVEOUT_MEM);
	EXPECT_NE(lineFor(*minh).find("trục xuất"), std::string::npos);
}

TEST(Residents, StayWhereOthersMeetThem)
{
	constexpr int lowestGround = 18 * Ground::cell, figureId = 4;
	World world{{.followsRealTime = false, .residents = 2}};
	world.start();
	ScriptedClient lan{world.port()};
	lan.enterWorld("Lan");
	// Twenty minutes of the world at once; the moves made in them wait on the line and are read
	// until 200 ms bring no more.
	world.command("advance 1200000");
	int walks = 0;
	for (auto walk = lan.within(200, code::PLAYER_MOVE.value); walk;
		 walk = lan.within(200, code::PLAYER_MOVE.value)) {
		walk->skip(figureId);
		const auto x = walk->number(2);
		ASSERT_LE(walk->number(2), lowestGround) << "under the bridge, at " << x;
		walks++;
	}
	// Without walks the loop above would have checked nothing.
	EXPECT_GT(walks, 100);
}
