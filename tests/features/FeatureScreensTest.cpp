/*
 * Plays the feature screens as a user would, against a practice world that answers like a server.
 * Commands to the world make it send a page, hold answers back or move its state on, and the
 * Player presses, clicks, waits some steps and reads what is shown. Most tests start from a
 * fixture where Lan is already in the village. A page opens only if the client is waiting for one,
 * so the tests either ask through a screen or menu or call ServerMenus::awaitPage before a message
 * is sent.
 */
#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharItems.h"
#include "core/Log.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "features/BijuuRaidScr.h"
#include "features/GemInscriptionScr.h"
#include "features/MarroEquipmentCollectionScr.h"
#include "features/MarroQuizScr.h"
#include "features/MarroSeasonScr.h"
#include "features/MarroUtilityCenterScr.h"
#include "front/Command.h"
#include "gamescreen/Screen.h"
#include "itempanels/Bag.h"
#include "net/Service.h"
#include "panels/Panel.h"
#include "panels/ServerMenus.h"
#include "support/Player.h"

namespace vestarn {
namespace {

// A page takes the place of the game as the current screen, so this is false while one is open.
bool isInGame() { return GameCanvas::currentScreen == GameScr::instance; }

/** Lan stands in the village, and the server shows her a screen. */
struct FeatureScreens : testing::Test {
	explicit FeatureScreens(int w = 0, int h = 0)
	{
		// The size has to be set before Lan enters. With 0 the phone setting is left alone.
		if (w > 0)
			host::settings().phone = {{w, h}};
		lan.entersAs("lanhoa").waits(100);
	}

	/** Somebody whom she has asked for it. */
	void shows(const std::string& screen)
	{
		// Without this the message would count as news that nobody asked for and would open
		// nothing.
		ServerMenus::awaitPage();
		world.command("feature " + screen);
		lan.waits(toLook);
	}

	static constexpr int toLook = 15; // steps: nobody buys what they have not seen yet

	void foundsClan()
	{
		constexpr int nameOfClan = 7;
		// Sends the name as the answer to text box 7, without opening the box.
		Service::gI().textBoxId(nameOfClan, "GióSớm");
		lan.waits(3);
	}

	PracticeWorld world;
	// Needs the world above it, which is built first and destroyed last.
	Player lan{world};
};

/** Somebody who tries all keys in every screen, and reads all that it shows. */
struct EveryFeatureScreen : FeatureScreens, testing::WithParamInterface<std::pair<int, int>> {
	EveryFeatureScreen() : FeatureScreens(GetParam().first, GetParam().second)
	{
		// The base has already brought Lan into the village, so only errors logged from here on
		// are gathered.
		Log::setSink([this](Log::Level level, const std::string& line) {
			if (level == Log::Level::error)
				faults += line + "\n";
		});
	}
	// The sink holds a pointer to this fixture and must be gone before the fixture is.
	~EveryFeatureScreen() override { Log::setSink({}); }

	// Goes through one open screen and expects that nothing but Escape closes it and that no error
	// is logged. A failed ASSERT ends only this call, and the next screen is still tried.
	void tries(const std::string& name)
	{
		SCOPED_TRACE(name);
		ASSERT_FALSE(isInGame());
		// Each round goes down three rows and up one, then presses right, so that a later round
		// can work on another tab or column.
		for (int tab = 0; tab < 5; tab++) {
			for (const int key : {host::keyDown, host::keyDown, host::keyDown, host::keyUp, host::keyRight})
				lan.presses(key).waits(1);
			host::push({.kind = host::Event::wheel, .y = -1});
			// A drag of 60 upwards from the middle scrolls by touch, after the wheel has done so
			// above.
			lan.touches(GameCanvas::halfW, GameCanvas::halfH)
				.drags(GameCanvas::halfW, GameCanvas::halfH - 60);
			lan.lets_go(GameCanvas::halfW, GameCanvas::halfH - 60).waits(2);
		}
		ASSERT_FALSE(isInGame());
		lan.presses(host::keyEscape).waits(2);
		EXPECT_TRUE(isInGame()) << "Escape leaves";
		// exchange also empties the faults, so that one screen's errors are not blamed on the
		// next.
		EXPECT_EQ(std::exchange(faults, ""), "");
	}

	std::string faults;
};

TEST_P(EveryFeatureScreen, CanBeReadPlayedAndClosed)
{
	// Comes first so that the clan page has a clan to show.
	foundsClan();
	for (const char* name : {"MARRO_SEASON", "MARRO_JOURNEY", "MARRO_ACHIEVEMENT", "MARRO_CRAFTING",
							 "MARRO_MARKET", "MARRO_EQUIPMENT_COLLECTION", "PLAYER_PROGRESSION",
							 "CLAN_PROGRESSION", "GEM_INSCRIPTION", "GEM_SANCTUM", "AKATSUKI_RAID"}) {
		shows(name);
		tries(name);
	}
	// The last three are opened by the client itself, which asks the server, and not by a page
	// that is sent.
	MarroUtilityCenterScr::gI().open();
	lan.waits(toLook);
	tries("utility centre");
	BijuuRaidScr::gI().open();
	lan.waits(toLook);
	tries("raid");
	MarroQuizScr::gI().open();
	lan.waits(toLook);
	tries("quiz");
}

// The pair 0, 0 keeps the usual screen; the others are a large wide one and a very small one.
INSTANTIATE_TEST_SUITE_P(On, EveryFeatureScreen,
						 testing::Values(std::pair(0, 0), std::pair(2400, 1080), std::pair(320, 240)));

TEST(FeatureScreensOutside, StayThereUntilThePlayerIsInTheWorld)
{
	PracticeWorld world;
	Player lan{world};
	lan.starts().waits(8);
	lan.clicks("Chơi mới").waits(20);
	// She is still on the way to a character here, so the page must not cover the button "Tạo
	// mới".
	world.command("send MARRO_SEASON b:0 b:0");
	lan.waits(3);
	EXPECT_TRUE(lan.reads("Tạo mới"));
}

/** However late the answer is, and whoever was asked before it came. */
TEST_F(FeatureScreens, WhatAnybodyIsAskedForComesForward)
{
	// The limit is counted in steps: ten thousand milliseconds divided by the length of a step.
	constexpr int chief = 12, sage = 25, tenSeconds = 10'000 / stepLength;
	// Asks somebody for the menu and clicks through the entries one after another. It waits up to
	// ten seconds for an entry to appear, but only toLook steps after the last click, so a late
	// page may still be on its way when it returns.
	const auto asks = [&](int npc, const std::vector<std::string>& entries) {
		ServerMenus::askForMenu(npc);
		for (const std::string& entry : entries) {
			for (int steps = 0; steps < tenSeconds && !lan.reads(entry); steps++)
				lan.waits();
			lan.waits(toLook);
			lan.clicks(entry).waits(toLook);
		}
	};
	// The entry in the chief's menu and the heading of the page that it must open.
	const std::pair<const char*, const char*> pages[] = {
		{"Hành trình", "HÀNH TRÌNH"}, {"Mùa giải", "MÙA GIẢI"},
		{"Thành tựu", "THÀNH TỰU"},   {"Tiến trình", "TIẾN TRÌNH"},
		{"Xưởng", "XƯỞNG"},           {"Giá chợ", "CHỢ MARRO"},
		{"Bang hội", "BANG HỘI"},     {"Đại chiến", "ĐẠI CHIẾN AKATSUKI"},
	};
	for (const auto& [entry, heading] : pages) {
		asks(chief, {"Sổ làng", entry});
		EXPECT_TRUE(lan.reads(heading));
		lan.presses(host::keyEscape).waits(2);
	}

	lan.takesAnyPicture(); // a menu covers a page
	// From here two pages are under way at once. The season page must come forward although the
	// sage has been asked since, and the sage's page must follow once the first is closed.
	world.isLate(9'000, 9'000);
	asks(chief, {"Sổ làng", "Mùa giải"});
	asks(sage, {"Bí Cảnh"});
	EXPECT_TRUE(lan.reads("MÙA GIẢI"));
	lan.presses(host::keyEscape).waits(tenSeconds);
	EXPECT_TRUE(lan.reads("BÍ CẢNH NGỌC"));
}

TEST_F(FeatureScreens, APageThatWasLeftOpensWhenSomebodyElseIsAskedForIt)
{
	world.command("silent");
	// She leaves before an answer has come, so the client has a page on record that it should not
	// open any more.
	MarroSeasonScr::gI().open();
	lan.waits(toLook);
	lan.presses(host::keyEscape).waits(2);
	world.command("silent off");
	// Choosing the entry in a menu is a new request for the same page. It must lift the refusal
	// left by the Escape above.
	ServerMenus::createMenu({"Mùa giải"}, 12);
	lan.waits(toLook);
	lan.clicks("Mùa giải").waits(toLook);
	world.command("feature MARRO_SEASON");
	lan.waits(toLook);
	EXPECT_TRUE(lan.reads("MÙA GIẢI"));
}

/** They may be about anything. */
TEST_F(FeatureScreens, WordsThatComeWhileAPageWaitsDontTakeItAway)
{
	const struct {
		const char* code;
		void (*open)();
	} pages[] = {
		{"MARRO_EQUIPMENT_COLLECTION", [] { MarroEquipmentCollectionScr::gI().open(); }},
		{"GEM_INSCRIPTION", [] { GemInscriptionScr::gI().open(); }},
		{"MARRO_UTILITY_CENTER", [] { MarroUtilityCenterScr::gI().open(); }},
		{"MARRO_QUIZ", [] { MarroQuizScr::gI().open(); }},
	};
	for (const auto& [code, open] : pages) {
		// Only this page is held back, so the dialog sent below arrives while the client still
		// waits for it.
		world.command(text("withhold ", code));
		open();
		lan.waits(toLook);
		world.command("send SERVER_DIALOG U:\"Hội làng bắt đầu\"");
		lan.waits(toLook);
		lan.clicks("OK").waits(2);
		// OK leads back to the game because the page has not come yet. The wait must outlast the
		// dialog, or the page sent next would not open.
		EXPECT_TRUE(isInGame()) << code;
		world.command("withhold off");
		world.command(text("feature ", code));
		lan.waits(toLook);
		EXPECT_FALSE(isInGame()) << code;
		lan.presses(host::keyEscape).waits(2);
	}
}

TEST_F(FeatureScreens, AThingMayOpenAPageAndAPotionNone)
{
	world.command("give 143");
	lan.waits(3);
	// Uses the thing in a cell of the bag, then has the server send the same page. Whether it
	// opens depends only on whether using the thing made the client wait for a page.
	const auto uses = [&](int cell) {
		Bag::selectKey(OwnChar::items().bag[cell])->performAction();
		lan.waits(toLook);
		lan.clicks(mResources::USE).waits(toLook);
		world.command("feature MARRO_SEASON");
		lan.waits(toLook);
	};
	uses(0);
	EXPECT_FALSE(lan.reads("MÙA GIẢI"));
	uses(4);
	EXPECT_TRUE(lan.reads("MÙA GIẢI"));
}

TEST_F(FeatureScreens, ARunThatEndsDisturbsNobody)
{
	shows("GEM_SANCTUM");
	lan.clicks("Vào Bí Cảnh").waits(toLook);
	lan.presses(host::keyEscape).waits(2);
	// Opens the chat line and leaves words in it, so that the news below has something to disturb.
	lan.presses('0').types("đang đánh");
	// Moves the world's time on far enough for the run to end while she is back in the village.
	world.command("advance 300000");
	EXPECT_TRUE(lan.waitsForText("BÍ CẢNH NGỌC: đã kết thúc · "));
	EXPECT_TRUE(isInGame());
	EXPECT_TRUE(lan.reads("đang đánh")) << "the line is still written";
}

TEST_F(FeatureScreens, AnAnswerThatBreaksOffIsToldAndAskedForAgain)
{
	// The proper answer is held back so that the broken one below is the first to arrive.
	world.command("withhold MARRO_UTILITY_CENTER");
	MarroUtilityCenterScr::gI().open();
	lan.waits(2);
	world.command("withhold off");
	// The message stops after three fields, too early for a page of the centre to be read.
	world.command("send MARRO_UTILITY_CENTER b:0 i:7 i:42");
	lan.waits(toLook);
	EXPECT_TRUE(lan.reads("Không đọc được"));
	lan.presses(host::keyReturn).waits(2);
	EXPECT_FALSE(lan.reads("HOẠT ĐỘNG")) << "nothing that it was not told";
	lan.clicks("Thử lại").waits(3);
	EXPECT_TRUE(lan.reads("HOẠT ĐỘNG"));
}

TEST_F(FeatureScreens, WithoutAnAnswerThePlayerIsFreeAgainAfterTenSeconds)
{
	MarroUtilityCenterScr::gI().open();
	lan.waits(toLook);
	lan.clicks("Hộp thư").waits(3);
	world.command("withhold MARRO_UTILITY_CENTER");
	// Starts the count at zero, so that the requests made on the way here are left out.
	world.command("forget");
	lan.clicks("Nhận thư").presses(host::keyReturn).waits(1);
	EXPECT_EQ(world.count("MARRO_UTILITY_CENTER"), 1) << "a second press does nothing";
	// With the step above this makes 241 steps, just short of ten seconds, so the notice still
	// stands. Ten more pass the limit and bring the button back.
	lan.waits(240);
	EXPECT_TRUE(lan.reads("Đang mở Hộp thư..."));
	lan.waits(10);
	EXPECT_TRUE(lan.reads("Nhận thư"));

	// This goes past the limit in one wait. The wheel was never told of, so its page may offer
	// only another try.
	lan.clicks("Vòng quay").waits(255);
	world.command("withhold off");
	EXPECT_FALSE(lan.reads("VÒNG QUAY")) << "nothing that it was not told";
	lan.clicks("Thử lại").waits(3);
	EXPECT_TRUE(lan.reads("Giải đặc biệt"));
}

TEST_F(FeatureScreens, WhatTheJourneyEarnsLiesInTheMailbox)
{
	shows("MARRO_JOURNEY");
	// The reward is not paid out at once: it goes to the mailbox, which the second half of the
	// test opens.
	lan.clicks("Quà điểm danh").clicks("Nhận mốc").waits(3);
	EXPECT_TRUE(lan.reads("ĐÃ NHẬN"));
	lan.presses(host::keyF2).waits(2);

	MarroUtilityCenterScr::gI().open();
	lan.waits(toLook);
	lan.clicks("Hộp thư").waits(3);
	const int yen = OwnChar::items().yen;
	// The new letter is not the first one, so she goes down to it before she claims it.
	for (int row = 0; row < 3; row++)
		lan.presses(host::keyDown);
	EXPECT_TRUE(lan.reads("Quà điểm danh"));
	lan.clicks("Nhận thư").waits(3);
	EXPECT_EQ(OwnChar::items().yen, yen + 300);
	EXPECT_FALSE(lan.reads("Nhận thư")) << "it is claimed";
}

TEST_F(FeatureScreens, NobodyReadsTheMailOfAnotherCharacter)
{
	const auto opensCentre = [&] {
		MarroUtilityCenterScr::gI().open();
		lan.waits(3);
	};
	opensCentre();
	lan.clicks("Hộp thư").waits(3);
	lan.presses(host::keyF2).waits(2);
	opensCentre();
	// The centre opens again on the mailbox where she left it, which is right only as long as the
	// same character plays.
	EXPECT_TRUE(lan.reads("Quà tân thủ")) << "the page that was left";
	lan.presses(host::keyF2).waits(2);
	// Only the id on the client changes, which is enough for the centre to drop the old page and
	// start at its first tab.
	Char::getMyChar()->charID++; // somebody else plays now
	opensCentre();
	EXPECT_TRUE(lan.reads("HOẠT ĐỘNG"));
	EXPECT_TRUE(lan.reads("Lượt nhận nhiệm vụ còn lại")) << "a full bar means that all are left";
	EXPECT_FALSE(lan.reads("Quà tân thủ"));
}

TEST_F(FeatureScreens, ToolsAreMadeOfWhatIsInStock)
{
	// The second figure is the yen, the 1000 that the checks below start from.
	world.command("money 0 1000");
	world.command("give 12 3");
	shows("MARRO_CRAFTING");
	lan.presses(host::keyReturn).waits(3);
	EXPECT_EQ(OwnChar::items().yen, 1000) << "there is nothing in stock yet";
	lan.clicks("TÁI CHẾ").waits(2);
	lan.presses(host::keyDown); // the hat is locked
	for (int sword = 0; sword < 2; sword++) {
		// The first Return brings only the warning that the thing can't be got back, and the
		// second one agrees to it.
		lan.presses(host::keyReturn).waits(toLook);
		EXPECT_TRUE(lan.reads("không lấy lại được"));
		lan.presses(host::keyReturn).waits(toLook);
		lan.presses(host::keyDown);
	}
	// Changes the things behind the client's list without telling the page. The next two presses
	// must notice that the cells no longer match and ask for the list, action 0, in place of
	// taking apart something else.
	for (const auto& item : OwnChar::items().bag)
		if (item)
			item->upgrade++; // other things have come into the cells
	lan.presses(host::keyReturn).waits(toLook);
	lan.presses(host::keyReturn).waits(toLook);
	EXPECT_EQ(world.last("MARRO_CRAFTING")["action"], "0") << "the list is asked for anew";
	lan.clicks("CHẾ TẠO").waits(2);
	lan.presses(host::keyReturn).waits(3);
	// The two swords have given the stock that was missing before, and the tool costs 1000 - 800 =
	// 200 yen.
	EXPECT_EQ(OwnChar::items().yen, 800);
}

TEST_F(FeatureScreens, TheMarketOpensWhereItIsSeen)
{
	shows("MARRO_MARKET");
	lan.clicks("Mở chợ").waits(5);
	// The market is a panel over the game, so the page has to close first or it would cover it.
	EXPECT_TRUE(isInGame());
	EXPECT_TRUE(Panels::isOpen());
}

TEST_F(FeatureScreens, TheAuraCanBeHidden)
{
	shows("MARRO_EQUIPMENT_COLLECTION");
	EXPECT_TRUE(Char::getMyChar()->decorations->equipmentEffectEnabled);
	lan.clicks("Ẩn hào quang").waits(3);
	EXPECT_FALSE(Char::getMyChar()->decorations->equipmentEffectEnabled);
	EXPECT_TRUE(lan.reads("Hiện hào quang"));
}

TEST_F(FeatureScreens, TimesAreToldInWords)
{
	struct Case {
		const char* screen;
		std::string message, shown;
	};
	// These three build a whole message in which only the time differs; a field is a letter for
	// its kind and a value.
	const auto season = [](int seconds) {
		return text("b:0 b:1 i:1 U:A U:B l:", seconds, " i:5 s:0 s:0 s:0");
	};
	const auto journey = [](int seconds) { return text("b:0 i:0 i:0 l:", seconds, " l:0 s:0 s:0"); };
	const auto listing = [](int seconds) {
		return text("b:0 l:1 l:2 s:0 s:1 i:1 i:1 U:A s:0 b:0 l:5 i:", seconds);
	};
	// At most two units are shown and the rest is dropped: 3662 seconds are 1 hour, 1 minute and 2
	// seconds, told as "1 giờ 1 phut". Too little for the smallest unit still counts as one, so 59
	// seconds are 1 minute and a season with 0 left has 1 hour. Only a listing at 0 has run out,
	// "hết hạn".
	const Case cases[] = {
		{"MARRO_SEASON", season(90'000), "còn 1 ngày 1 giờ"},
		{"MARRO_SEASON", season(0), "còn 1 giờ"},
		{"MARRO_JOURNEY", journey(90'001), "1 ngày 1 giờ"},
		{"MARRO_JOURNEY", journey(3'662), "1 giờ 1 phút"},
		{"MARRO_JOURNEY", journey(59), "sau 1 phút"},
		{"MARRO_MARKET", listing(0), "hết hạn"},
		{"MARRO_MARKET", listing(59), "còn 1 phút"},
		{"MARRO_MARKET", listing(7'200), "còn 2 giờ"},
	};
	for (const auto& [screen, message, shown] : cases) {
		ServerMenus::awaitPage();
		world.command(text("send ", screen, " ", message));
		lan.waits(2);
		// The market shows its own listings on a tab of their own, which the other two pages don't
		// have.
		if (lan.reads("TIN ĐANG BÁN CỦA TÔI"))
			lan.clicks("TIN ĐANG BÁN CỦA TÔI").waits(2);
		EXPECT_TRUE(lan.reads(shown)) << screen << ": " << shown;
	}
}

TEST_F(FeatureScreens, APartyWinsARaid)
{
	Service::gI().addParty("BéMây");
	lan.waits(5);
	MarroUtilityCenterScr::gI().open();
	lan.waits(toLook);
	lan.clicks("Đại chiến").waits(toLook);
	lan.clicks("Mở raid").waits(60);
	EXPECT_TRUE(lan.reads("Giai đoạn 1/3")) << "it is told of the fight without asking";
	lan.clicks("Tổ đội").waits(2);
	EXPECT_TRUE(lan.reads("Thành viên · BéMây"));
	// The button to leave, "Rời raid", belongs to the overview and must not show on the party's
	// tab.
	EXPECT_FALSE(lan.reads("Rời raid"));
	lan.clicks("Tổng quan").waits(2);
	EXPECT_TRUE(lan.reads("Rời raid"));

	// The fight goes on without her watching, long enough to be won, as the count of one clear
	// below shows.
	lan.presses(host::keyF2).waits(1500);
	EXPECT_TRUE(isInGame()) << "news of a fight that nobody watches opens nothing";
	BijuuRaidScr::gI().open();
	lan.waits(toLook);
	EXPECT_TRUE(lan.reads("1 lần vượt ải"));
}

TEST_F(FeatureScreens, EachMemberIsToldThatTheRaidHasBegun)
{
	// No page is awaited here, so the messages can only give news. The first says that the fight
	// is not on and must stay silent; the second differs in that one field and must be told.
	for (const char* isFighting : {"0", "1"}) {
		world.command(text("send AKATSUKI_RAID b:0 b:1 s:1 b:2 b:6 b:1 b:2 s:125 b:0 b:", isFighting,
						   " b:1 b:5 s:59 U:A l:900 l:0 i:60 i:0 l:1 l:2 l:3 i:4 i:5 b:0 b:0"));
		lan.waits(toLook);
		EXPECT_EQ(lan.reads("ĐẠI CHIẾN AKATSUKI: đã bắt đầu"), *isFighting == '1');
	}
	EXPECT_TRUE(isInGame());
}

TEST_F(FeatureScreens, OnlyWhoMayDoItIsOfferedARaid)
{
	struct Case {
		// The fields are kept as text because they are pasted into the message as they stand. The
		// attempts are those already used: with 2 the page says that none are left this week.
		const char *name, *isEnabled, *attempts, *isLeader, *isInRaid, *shown, *hidden;
	};
	const Case cases[] = {
		{"leader", "1", "0", "1", "0", "Xuất chiến", "Chỉ đội trưởng"},
		{"member", "1", "0", "0", "0", "Chỉ đội trưởng có thể mở chiến dịch.", "Xuất chiến"},
		{"no attempts left", "1", "2", "1", "0", "Bạn đã dùng hết lượt tuần này.", "Xuất chiến"},
		{"closed", "0", "0", "1", "0", "Chiến dịch đang tạm đóng.", "Xuất chiến"},
		{"member in the fight", "1", "1", "0", "1", "Rời trận", "Chỉ đội trưởng"},
	};
	for (const auto& [name, isEnabled, attempts, isLeader, isInRaid, shown, hidden] : cases) {
		SCOPED_TRACE(name);
		ServerMenus::awaitPage();
		world.command(text("send AKATSUKI_RAID b:0 b:", isEnabled, " s:1 b:2 b:6 b:", attempts,
						   " b:2 s:125 b:", isLeader, " b:", isInRaid,
						   " b:1 b:5 s:59 U:A l:900 l:0 i:60 i:1 l:1 l:2 l:3 i:4 i:5 b:0 b:0"));
		lan.waits(2);
		EXPECT_TRUE(lan.reads(shown));
		EXPECT_FALSE(lan.reads(hidden));
		// Seconds are shown as minutes and seconds: 60 is 1:00, 59 is 0:59 and the limit of 125 is
		// 2:05. Inside the fight the time left takes the place of the limit.
		EXPECT_TRUE(lan.reads("Nhanh nhất: 1:00"));
		EXPECT_TRUE(lan.reads(*isInRaid == '1' ? "Còn 0:59" : "Tối đa 2:05"));
	}
}

TEST_F(FeatureScreens, TheSanctumPaysInFragmentsThatBuyGems)
{
	// Counts the cells that hold the gem bought below. Empty cells are null and must be skipped
	// before the name is read.
	const auto gems = [] {
		return std::ranges::count_if(OwnChar::items().bag, [](const Ref<Item>& item) {
			return item && item->template_->name == "Lục ngọc";
		});
	};
	shows("GEM_SANCTUM");
	// Waits long enough for five floors, then asks for the page again to see what they have paid.
	lan.clicks("Vào Bí Cảnh").waits(700);
	lan.clicks("Làm mới").waits(toLook);
	EXPECT_TRUE(lan.reads("ĐANG CHINH PHỤC"));
	EXPECT_TRUE(lan.reads("20 Mảnh")) << "of five floors";

	const auto before = gems();
	lan.clicks("Đổi Ngọc").waits(2);
	// Down picks another gem in the list. The visit to another tab and back must not reset that
	// choice, or the wrong gem would be bought.
	lan.presses(host::keyDown).clicks("10 tầng").clicks("Đổi Ngọc"); // the choice stays
	lan.clicks("Đổi 1 viên").waits(3);
	EXPECT_EQ(gems(), before + 1);
	EXPECT_TRUE(lan.reads("Đổi 1 viên")) << "the page stays";
}

TEST_F(FeatureScreens, TheQuizAsksAndRewards)
{
	MarroQuizScr::gI().open();
	lan.waits(toLook);
	// Five presses down and four up, with the answer button checked before each one.
	for (int i = 0; i < 9; i++) {
		EXPECT_TRUE(lan.reads("Trả lời")) << "the keys never leave the answers, press " << i;
		lan.presses(i < 5 ? host::keyDown : host::keyUp);
	}
	world.command("forget");
	// One answer for each of the five questions, of which four are right. The 40 steps leave time
	// for the next question to appear.
	for (const char* answer : {"Làng Tone", "Bình máu", "Sáu", "Vũ khí", "Chợ"}) {
		lan.clicks(answer).waits(2);
		lan.clicks("Trả lời").waits(40);
	}
	EXPECT_EQ(world.count("MARRO_QUIZ"), 5);
	EXPECT_TRUE(lan.reads("Đúng 4 câu"));
	EXPECT_TRUE(lan.reads("Đã gửi thư thưởng."));
	EXPECT_FALSE(lan.reads("Trả lời"));

	world.command("withhold MARRO_QUIZ");
	// Reload is pressed twice, 100 steps apart. After 300 steps the first wait would be over, but
	// the second has run for only 200, so the page still loads. Sixty more end that one too, and
	// the old result returns.
	for (const int steps : {100, 200}) {
		lan.clicks("Tải lại");
		lan.waits(steps);
	}
	EXPECT_TRUE(lan.reads("Đang tải...")) << "the wait begins anew";
	lan.waits(60);
	EXPECT_TRUE(lan.reads("Đúng 4 câu")) << "it is not forgotten";
}

/** It is played once a day. */
TEST_F(FeatureScreens, WhoPressesOnAnswersNoQuestionOfTheQuizUnread)
{
	MarroQuizScr::gI().open();
	lan.waits(toLook);
	world.command("forget");
	// The count is not reset between the rounds, so it goes to 1 and then 2. Eight presses three
	// steps apart last 24 steps, longer than toLook, and must still send only one answer. A
	// further one needs a pause without any press.
	for (const int answers : {1, 2}) {
		for (int presses = 0; presses < 8; presses++)
			lan.presses(host::keyReturn).waits(3);
		EXPECT_EQ(world.count("MARRO_QUIZ"), answers);
		lan.waits(toLook);
	}
}

TEST_F(FeatureScreens, ALeaderRaisesWhatTheClanCanPay)
{
	shows("CLAN_PROGRESSION");
	EXPECT_TRUE(lan.reads("Bạn chưa gia nhập Gia tộc."));
	foundsClan();
	// The page has to be sent again, since the one before was made for somebody without a clan.
	shows("CLAN_PROGRESSION");
	lan.clicks("NHIỆM VỤ HÔM NAY").waits(2);
	EXPECT_TRUE(lan.reads("Kết giao"));
	EXPECT_FALSE(lan.reads("Góp quỹ"));
	lan.clicks("KỸ NĂNG BANG").waits(2);
	EXPECT_FALSE(lan.reads("Nâng cấp")) << "nobody has given anything";
	world.command("money 4000");
	// Lan gives 2000 of her coins to the clan. The first level costs 1000, so 1000 are left, and
	// that is too little for the next one.
	Service::gI().inputCoinClan(2000);
	lan.waits(3);
	shows("CLAN_PROGRESSION");
	lan.clicks("KỸ NĂNG BANG").waits(2);
	lan.clicks("Nâng cấp").waits(15);
	// The price is told in a question first, and nothing is paid until she says yes.
	EXPECT_TRUE(lan.reads("Nâng cấp Thân Thể. Gia tộc trả 1.000 Xu"));
	lan.clicks(mResources::YES).waits(3);
	EXPECT_TRUE(lan.reads("Thân Thể · Cấp 1/10"));
	EXPECT_TRUE(lan.reads("Quỹ 1.000 Xu · Điểm bang 185"));
	EXPECT_FALSE(lan.reads("Nâng cấp")) << "the next level is too dear";
}

TEST_F(FeatureScreens, WhatTheOwnCharacterHasEarnedIsKnownToIt)
{
	const Char& me = *Char::getMyChar();
	shows("GEM_INSCRIPTION");
	EXPECT_EQ(me.decorations->gemInscriptionCount, 0);
	world.command("inlay 1 18 1");
	world.command("inlay 2 149 1");
	// The new inlays reach the character only with the next message of the page, so it is asked
	// for again before the check.
	shows("GEM_INSCRIPTION");
	EXPECT_EQ(me.decorations->gemInscriptionCount, 1);
	EXPECT_EQ(me.decorations->gemInscriptionName, "Ấn Sương Mai");
	lan.clicks("Xem Ấn Thuật").waits(2);
	EXPECT_TRUE(lan.reads("HP +1.5% MP +1%"));
	// A message full of zeros must take the inscription away again, and not leave the old count
	// standing.
	world.command("send GEM_INSCRIPTION b:0 b:1 b:0 b:0 b:0 b:0 b:0");
	lan.waits(2);
	EXPECT_EQ(me.decorations->gemInscriptionCount, 0);

	// Sends a full progression message in which only the VIP level varies. The realm level 4 and
	// the rank name B are fixed in it and are looked for below.
	const auto progression = [&](int vip) {
		ServerMenus::awaitPage();
		world.command(
			text("send PLAYER_PROGRESSION b:0 b:4 U:A s:1 s:1 s:1 l:1 l:1 b:0 b:3 U:B l:1 l:1 b:0 b:", vip,
				 " U: s:1 s:1 s:1 s:1 b:1 l:1 l:1 b:0"));
		lan.waits(2);
	};
	// The higher level comes first, so the second message tries to lower it. The character must
	// keep VIP 9 while the page shows VIP 8.
	progression(9);
	progression(8);
	EXPECT_EQ(me.decorations->chakraRealmLevel, 4);
	EXPECT_EQ(me.decorations->reputationRankName, "B");
	EXPECT_EQ(me.decorations->vipName, "VIP 9") << "it never goes down";
	EXPECT_TRUE(lan.reads("VIP 8")) << "but the page tells what it was told";
	EXPECT_TRUE(lan.reads("đã hết hạn"));
	EXPECT_TRUE(lan.reads("Đã đạt Cảnh giới Chakra cao nhất"));
}

} // namespace
} // namespace vestarn
