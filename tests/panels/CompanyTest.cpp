/*
 * Plays the social side of the game as one client, lan, against a practice server: party, friends,
 * clan, duel and lucky draw. A test acts by a Service request, by keys and clicks, or by a "send"
 * command that makes the server tell some news. It then lets steps pass with waits(), because
 * answers and pictures need them, and looks at the lists, the text on the screen or the server's
 * record of requests. "forget" empties that record, and "withhold" keeps back the messages of one
 * kind. Much of the client's state is static, so some tests put back what they changed.
 */
#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "core/Clock.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "panels/ClanMenus.h"
#include "panels/ClanPanel.h"
#include "panels/ClanQuestions.h"
#include "panels/LuckyDraw.h"
#include "panels/PanelLists.h"
#include "panels/PanelState.h"
#include "panels/SocialMenus.h"
#include "support/Player.h"
#include "world/TileMap.h"

namespace vestarn {
namespace {

struct Company : testing::Test {
	Company()
	{
		lan.entersAs("lanhoa");
		lan.waits(100);
	}

	/** Into the own party. */
	void gathers(std::initializer_list<const char*> names)
	{
		// The steps after each name let the party grow in the given order, on which row numbers
		// depend.
		for (const char* name : names) {
			Service::gI().addParty(name);
			lan.waits(3);
		}
	}

	// Joins the captions into one text, so that a comparison checks their order and finds any that
	// is missing or extra. The text is empty when no menu is open.
	static std::string menu()
	{
		std::string captions;
		if (GameCanvas::menu->showMenu)
			for (const auto& entry : GameCanvas::menu->menuItems)
				captions += (captions.empty() ? "" : ", ") + entry->caption;
		return captions;
	}

	void closesMenu()
	{
		GameCanvas::menu->showMenu = false;
		lan.waits();
	}

	// Declared before lan, which is built on it and therefore also destroyed before it.
	PracticeWorld world;
	Player lan{world};
};

TEST_F(Company, AMenuMeansTheMemberWhereverTheyStandByNow)
{
	gathers({"BéMây", "AnhTre", "GióĐông"});
	ASSERT_EQ(GameScr::vParty.size(), 4);
	SocialMenus::doShowTeamUI();
	lan.waits(3);
	// Three times down leads from row 0, lan, to row 3, GióĐông, whose menu Return opens. Once
	// BéMây has gone that row is 2, and the request must carry the 2.
	lan.presses(host::keyDown).presses(host::keyDown).presses(host::keyDown).presses(host::keyReturn);
	lan.waits(8);
	GameScr::vParty.removeElementAt(1); // BéMây goes while the menu is open
	lan.clicks("Đuổi khỏi").waits(12);
	EXPECT_EQ(world.last("MOVE_MEMBER").fields.at(0).second, "2") << "GióĐông has moved up";

	// Without this the count below would still include the first expulsion.
	world.command("forget");
	lan.presses(host::keyDown).presses(host::keyReturn).waits(8);
	GameScr::vParty.removeAllElements();
	lan.clicks("Đuổi khỏi").waits(12);
	EXPECT_EQ(world.count("MOVE_MEMBER"), 0) << "nobody else is expelled";
}

/** The clan's storage comes anew while the player types who shall have it. */
TEST_F(Company, AGiftFromTheClanIsWhatWasChosen)
{
	// Answering text box 7 with a name founds the clan.
	Service::gI().textBoxId(7, "MâyTrắng");
	Service::gI().requestClanInfo();
	lan.waits(3);
	const auto has = [&](const char* things) {
		world.command(text("send REQUEST_CLAN_ITEM ", things));
		lan.waits(3);
	};
	// After the number of things, each one is a pair: 3, 15 and then 1, 12. The second is chosen;
	// it stands first in the next list and is missing from the last.
	has("b:2 s:3 s:15 s:1 s:12 b:0");
	// Kept from the first list while newer ones arrive, so its old place, 1, must not be what is
	// sent.
	const Ref<Item> chosen = OwnChar::clan->items[1];
	const auto gives = [&] {
		ClanQuestions::askForReceiver(chosen);
		lan.waits(2);
	};
	gives();
	has("b:3 s:1 s:12 s:3 s:15 s:4 s:16 b:0");
	lan.types("BéMây").clicks(mResources::OK).waits(3);
	EXPECT_EQ(world.last("CLAN_SEND_ITEM").fields.at(0).second, "0") << "where it lies now";
	world.command("forget");
	gives();
	has("b:2 s:3 s:15 s:4 s:16 b:0");
	lan.types("BéMây").clicks(mResources::OK).waits(3);
	EXPECT_EQ(world.count("CLAN_SEND_ITEM"), 0) << "somebody else has it";
}

TEST_F(Company, AFriendWhoWaitsIsListedOnceAndAccepted)
{
	world.command("send FRIEND_INVITE U:BéMây");
	world.command("send FRIEND_INVITE U:BéMây");
	Service::gI().addFriend("AnhTre");
	lan.waits(3);
	SocialMenus::doShowFriendUI();
	lan.waits(3);
	// BéMây, who was invited twice, and AnhTre make two.
	ASSERT_EQ(GameScr::vFriend.size(), 2) << "one entry for a name";
	EXPECT_TRUE(lan.reads("chờ xác nhận"));

	lan.presses(host::keyReturn).waits(8);
	lan.clicks("Đồng ý").waits(12);
	ASSERT_EQ(GameScr::vFriend.size(), 2);
	for (const auto& person : GameScr::vFriend)
		EXPECT_EQ(person->type, Friend::mutual) << person->friendName;
	EXPECT_TRUE(GameScr::vFriendWait.isEmpty());
}

TEST_F(Company, EachRankOfAClanMayDoWhatItMay)
{
	constexpr int village = 22, camp = 98;
	// Ranks are 4 for the master, 3 chief elder, 2 elder and 0 member. The menu depends on both
	// ranks and on the map: the master may dismiss an elder but appoint a member, and the
	// invitation is to the war in the camp but to the territory in the village. The rows of the
	// master do not offer to leave the clan.
	const struct {
		const char* name;
		int mine, theirs, map;
		const char* offered;
	} cases[] = {
		{"master, elder, at war", 4, 2, camp, "Bãi nhiệm, Mời vào gia tộc chiến, Trục xuất, Cấu hình"},
		{"master, member", 4, 0, village, "Bổ nhiệm, Mời vào lãnh địa, Trục xuất, Cấu hình"},
		{"master, herself", 4, 4, village, "Cấu hình"},
		{"chief elder, member", 3, 0, village, "Trục xuất, Mời vào lãnh địa, Cấu hình, Rời gia tộc"},
		{"chief elder, master", 3, 4, village, "Cấu hình, Rời gia tộc"},
		{"member, member", 0, 0, village, "Cấu hình, Rời gia tộc"},
	};
	for (const auto& each : cases) {
		Char::getMyChar()->ctypeClan = static_cast<std::int8_t>(each.mine);
		TileMap::mapID = each.map;
		ClanMenus::openRanks(Member(1, 9, each.theirs, "minh", 0, true), [] {});
		EXPECT_EQ(menu(), each.offered) << each.name;
		closesMenu();
	}
	// mapID is static and outlives the fixture.
	TileMap::mapID = village;
}

TEST_F(Company, MembersStandByRankOrByTheWeek)
{
	const auto add = [](const char* name, int level, int rank, int points, int week, bool isOnline) {
		const auto member = make<Member>(1, level, rank, name, points, isOnline);
		member->pointClanWeek = week;
		GameScr::vClan.addElement(member);
	};
	const auto order = [] {
		std::string names;
		for (const auto& member : GameScr::vClan)
			names += member->name;
		return names;
	};
	// Added in reverse, so that sorting has work to do. Rank puts a first. Then level counts
	// before being online, so c (9, away) stands before d (5, online), and b precedes c by being
	// online.
	add("d", 5, 0, 10, 1, true);
	add("c", 9, 0, 10, 1, false);
	add("b", 9, 0, 10, 1, true);
	add("a", 1, 4, 0, 0, false);
	GameScr::sortClan();
	EXPECT_EQ(order(), "abcd");
	GameScr::isSortClanByPointWeek = true;
	GameScr::sortClan();
	// For the week b, c and d have 1 point and a has 0, so a falls to the end in spite of the
	// highest rank.
	EXPECT_EQ(order(), "bcda");
	GameScr::isSortClanByPointWeek = false;
	// Starts from bcda: b and d come forward, and c stays before a.
	GameScr::switchOnline();
	EXPECT_EQ(order(), "bdca") << "those who are away keep their order";
}

TEST_F(Company, AClanIsFoundedAndLivesOnItsFivePages)
{
	Service::gI().textBoxId(7, "MâyTrắng");
	lan.waits(3);
	EXPECT_EQ(Char::getMyChar()->cClanName, "MâyTrắng");
	for (const auto& person : GameScr::vCharInMap)
		if (person->cName == "BéMây")
			Service::gI().clanInvite(person->charID);
	lan.waits(3);

	Panels::open<ClanPanel>(ClanPanel::info);
	lan.waits(5);
	EXPECT_TRUE(lan.reads("Thành viên: 2/50"));
	lan.presses(host::keyRight).waits(3);
	EXPECT_TRUE(lan.reads("BéMây - cấp"));
	lan.presses(host::keyRight).waits(3);
	lan.presses(host::keyDown).waits(3);
	EXPECT_TRUE(lan.reads("Cơm nắm")) << "its details are asked for";
	// Up takes back the Down before Right turns the page. Five times Right in all leads round to
	// the first page.
	lan.presses(host::keyUp).presses(host::keyRight).waits(3);
	EXPECT_TRUE(lan.reads("Thành lập gia tộc"));
	lan.presses(host::keyRight).waits(3);
	EXPECT_TRUE(lan.reads("Trứng rồng"));
	lan.presses(host::keyRight).waits(3);
	EXPECT_TRUE(lan.reads("Thành viên: 2/50")) << "and around";

	GameScr::resetButton();
	Service::gI().moveOutClan("BéMây");
	lan.waits(3);
	for (const auto& person : GameScr::vCharInMap)
		EXPECT_NE(person->cClanName, "MâyTrắng") << person->cName;
}

TEST_F(Company, TheCursorStaysInAListThatHasBecomeShorter)
{
	Service::gI().textBoxId(7, "MâyTrắng");
	lan.waits(3);
	Panels::open<ClanPanel>(ClanPanel::members);
	lan.waits(5);
	const auto tells = [&](const std::string& names) {
		std::string people, weeks;
		for (const char name : names) {
			// The message carries all the people first and then one week number for each, so the
			// two texts are gathered apart and joined behind the count.
			people += text(" b:1 s:5 b:0 U:Lan", name, " i:0 z:1");
			weeks += " i:0";
		}
		world.command(text("send REQUEST_CLAN_MEMBER s:", names.size(), people, weeks));
		lan.waits(20);
	};
	tells("ABCDEFGH");
	for (int row = 0; row < 8; row++)
		lan.presses(host::keyDown);
	ASSERT_TRUE(lan.reads("8/8"));
	GameScr::vClan.removeAllElements(); // until the answer comes
	lan.waits(10);
	// The cursor stood in row 8. It must not stay beyond the seven rows, nor may the short time
	// with an empty list send it back to the top.
	tells("ABCDEFG");
	EXPECT_TRUE(lan.reads("7/7"));
	EXPECT_TRUE(lan.reads("LanG")) << "the list shows the cursor";
}

TEST_F(Company, WhoeverIsExpelledCanStillTurnThePages)
{
	Service::gI().textBoxId(7, "MâyTrắng");
	lan.waits(3);
	Panels::open<ClanPanel>(ClanPanel::storage);
	lan.waits(5);
	lan.presses(host::keyDown).waits(3);
	// The expulsion comes while the cursor has been moved down in the storage; Right must still
	// lead on to the statistics.
	world.command(text("send CLAN_MOVEOUT_MEM i:", Char::getMyChar()->charID));
	lan.waits(3);
	lan.presses(host::keyRight).waits(3);
	EXPECT_TRUE(lan.reads(mResources::CLAN[ClanPanel::statistics]));
}

TEST_F(Company, AListOpensWhereItsCursorIs)
{
	for (int school = 1; school <= 6; school++)
		world.command(text("fighter ", school));
	lan.waits(5);
	const Ref<Char> last = GameScr::vCharInMap.lastElement();
	GameScr::gI().cLastFocusID = last->charID;
	GameScr::doShowCharInMap();
	lan.waits(20);
	EXPECT_TRUE(lan.reads(last->cName + " - "));

	std::string zones = "send OPEN_UI_ZONE b:60";
	// Two bytes for each zone. Number 45 of 0 to 59 lies far down, so reading it shows that the
	// list has opened there.
	for (int zone = 0; zone < 60; zone++)
		zones += " b:1 b:0";
	TileMap::zoneID = 45;
	world.command(zones);
	lan.waits(20);
	EXPECT_TRUE(lan.reads("45"));
}

/** The server only tells who has gone. */
TEST_F(Company, AnOpenListAsksWhoIsStillInTheClan)
{
	Service::gI().textBoxId(7, "MâyTrắng");
	lan.waits(3);
	Panels::open<ClanPanel>(ClanPanel::members);
	lan.waits(3);
	ASSERT_EQ(GameScr::vClan.size(), 1);
	// This person is not in the clan, so the list that is asked for anew comes back with lanhoa
	// alone.
	world.command(text("send CLAN_MOVEOUT_MEM i:", GameScr::vCharInMap.firstElement()->charID));
	lan.waits(3);
	EXPECT_EQ(GameScr::vClan.size(), 1);
	EXPECT_TRUE(lan.reads("lanhoa - cấp"));

	world.command(text("send CLAN_MOVEOUT_MEM i:", Char::getMyChar()->charID));
	lan.waits(3);
	EXPECT_TRUE(GameScr::vClan.isEmpty()) << "who is expelled has nothing to ask";
}

TEST_F(Company, NobodyInheritsThePeopleOfAnotherAccount)
{
	world.command("send FRIEND_INVITE U:BéMây");
	lan.waits(3);
	ASSERT_EQ(GameScr::vFriendWait.size(), 1);
	// The lists are static, so without clearing them here the next account would find this
	// invitation.
	GameCanvas::resetToLoginScr();
	lan.waits(3);
	EXPECT_TRUE(GameScr::vFriendWait.isEmpty());
}

TEST_F(Company, ADuelLeavesBothAliveAndTheFocusWhereItWas)
{
	const Ref<Char> person = GameScr::vCharInMap.firstElement();
	const int before = GameScr::vCharInMap.lastElement()->charID;
	// With one and the same person the last check could not tell whether the focus was put back.
	ASSERT_NE(before, person->charID);
	GameScr::gI().cLastFocusID = before;
	Service::gI().testInvite(person->charID);
	ASSERT_TRUE(lan.waitsFor([&] { return Char::getMyChar()->testCharId == person->charID; }));
	EXPECT_TRUE(Char::getMyChar()->charFocus == person);
	// The blow decides the duel against the player, who must keep some HP all the same.
	world.command("hurt 280");
	ASSERT_TRUE(lan.waitsFor([] { return Char::getMyChar()->testCharId == Char::nobody; }));
	EXPECT_GT(Char::getMyChar()->cHP, 0);
	EXPECT_GT(person->resultTest, Char::getMyChar()->resultTest) << "won and lost";
	EXPECT_EQ(GameScr::gI().cLastFocusID, before);
}

TEST_F(Company, TheLuckyDrawCountsDown)
{
	const std::int64_t now = Clock::steady();
	const std::pair<int, const char*> texts[] = {{75'000, "01:15"}, {600'000, "10:00"}, {12'000, "12s"},
												 {5'000, "05s"},    {900, ""},          {-5'000, ""}};
	// The function takes a start and a length in seconds. A start 20 s before the wanted end
	// leaves exactly "left" milliseconds: 75,000 gives 01:15, 5,000 gives 05s, and less than a
	// second gives nothing.
	for (const auto& [left, text] : texts)
		EXPECT_EQ(LuckyDraw::getTimeCountDown(now + left - 20'000, 20), text);

	// With the server's news kept back the panel counts by itself. 100 steps of 40 ms take 4 s,
	// from 14 s down to about 10, and by then joining is closed.
	world.command("withhold ALERT_MESSAGE");
	LuckyDraw::showLucky_Draw({.title = "Quay", .time = 14, .numPlayer = 2});
	lan.waits();
	EXPECT_TRUE(lan.reads("Tham gia"));
	lan.waits(100);
	EXPECT_FALSE(lan.reads("Tham gia")) << "too late";
}

TEST_F(Company, LateNewsOfAClosedDrawOpensAndClosesNothing)
{
	const std::string news = "send ALERT_MESSAGE U:typemoi U:Quay s:29 U:100 s:0 U:0 s:2 U:Lan b:0 U:";
	const auto asksForNews = [&] {
		LuckyDraw::showLucky_Draw({.title = "Quay", .time = 31, .numPlayer = 2});
		world.command("withhold ALERT_MESSAGE");
		world.command("forget");
		// 40 steps are 1.6 s, in which the client asks for news once. The answer is kept back, so
		// that the test can send it by hand after the draw was closed.
		lan.waits(40);
		ASSERT_EQ(world.count("OPEN_TEXT_BOX_ID"), 1);
		world.command("withhold off");
	};
	asksForNews();
	lan.presses(host::keyEscape).waits(2);
	world.command("send OPEN_UI_TRADE U:BéMây");
	lan.waits(2);
	world.command(news);
	lan.waits(2);
	EXPECT_TRUE(lan.reads("BéMây")) << "the trade stays";
	lan.presses(host::keyEscape).waits(2);
	// The first news was the late answer to the client's question. This one answers nothing, so it
	// counts as the server's own wish to open the panel.
	world.command(news);
	lan.waits(2);
	EXPECT_TRUE(Panels::find<LuckyDrawPanel>()) << "the server opens it";

	world.command("withhold ALERT_MESSAGE");
	lan.clicks("Tham gia").waits(15);
	// The answer to joining comes after Escape and must not bring the panel back.
	lan.types("50").presses(host::keyReturn).waits(2);
	lan.presses(host::keyEscape).waits(2);
	world.command("withhold off");
	world.command(news);
	lan.waits(2);
	EXPECT_FALSE(Panels::isOpen()) << "the player has joined and gone on";
}

TEST_F(Company, ADrawWhoseNewsAreLostIsAskedForAgain)
{
	world.command("withhold ALERT_MESSAGE");
	world.command("forget");
	LuckyDraw::showLucky_Draw({.title = "Quay", .time = 60, .numPlayer = 2});
	// 400 steps of 40 ms are 16 s. The first question got no answer, so a second one follows. Of
	// 60 s about 44 remain, or 43 after a slight delay.
	lan.waits(16'000 / 40);
	EXPECT_EQ(world.count("OPEN_TEXT_BOX_ID"), 2);
	EXPECT_TRUE(lan.reads("44s") || lan.reads("43s")) << "it counts on";
}

/** A server that answers with draws which are over would be asked without end. */
TEST_F(Company, AnOverdueDrawIsAskedForOnceASecond)
{
	world.command("withhold ALERT_MESSAGE");
	world.command("forget");
	// 75 steps of 40 ms make 3 s. Asking at each step would give 75 requests; one a second gives 2
	// to 4, depending on where the seconds begin.
	for (int step = 0; step < 75; step++) {
		LuckyDraw::showLucky_Draw({.title = "Quay", .time = 0, .numPlayer = 2});
		lan.waits();
	}
	EXPECT_GE(world.count("OPEN_TEXT_BOX_ID"), 2);
	EXPECT_LE(world.count("OPEN_TEXT_BOX_ID"), 4);
}

} // namespace
} // namespace vestarn
