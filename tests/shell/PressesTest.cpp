/*
 * Presses keys and clicks far too fast against a practice server, to prove that nothing is
 * answered before a player could have read it and that no request goes out twice. Fixtures log a
 * player in, bring up a dialog, menu or panel, fire bursts at the place of its answer, and then
 * look at the painted text or at the requests the server has counted. Tests run for the PC and for
 * a phone; bursts by key run on the PC only. Each round must end on the bare map, since the next
 * one reuses the same world.
 */
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "features/BijuuRaidScr.h"
#include "features/BloodlineScr.h"
#include "features/ClanProgressionScr.h"
#include "features/GemSanctumScr.h"
#include "features/MarroCraftingScr.h"
#include "features/QuickHud.h"
#include "features/TitleScr.h"
#include "features/TreasureScr.h"
#include "front/ChatPopup.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "front/Questions.h"
#include "gamescreen/GameTables.h"
#include "itempanels/Bag.h"
#include "net/Service.h"
#include "panels/ClanMenus.h"
#include "panels/Panel.h"
#include "shell/InFront.h"
#include "support/Player.h"

namespace vestarn {
namespace {

constexpr int toLook = 15; // steps until somebody has seen what is new
// Marks a front that ignores a burst however long it lasts; takesABurst() caps it at 3,000 ms so
// that the test ends.
constexpr int never = INT32_MAX;

/** What lies in front, and after how many milliseconds it hears a burst that began before it. */
struct Front {
	void (*opens)();
	const char* answer; // where one clicks
	int hearsBurst;
};

// Every front shows this text, so reading it on the screen tells whether the front is still open.
// In the menus it is also the answer.
const char* const words = "Hội làng";

const Front fronts[] = {
	{[] { GameCanvas::startOKDlg(words); }, "OK", 300},
	{[] { ChatPopup::addChatPopupMultiLine(text(words, "\nHết"), 999, Char::getMyChar()); }, "Tiếp", 300},
	{[] { GameCanvas::menu->startAt({make<Command>(words)}, 0); }, words, 300},
	{[] { GameCanvas::menu->startToSpend({make<Command>(words)}, 0); }, words, 1'000},
	{[] { GameCanvas::startYesNoDlg(words, [] {}); }, "Có", never},
	{[] { Questions::ask(words, {}, [](const std::string&) {}); }, "Đồng ý", never},
	{[] { GameCanvas::startWaitDlg(words, [] {}); }, "Hủy", never},
};

/** By the fire key, the mouse or a finger. */
struct InFrontOfAll : testing::TestWithParam<std::optional<host::ScreenSize>> {
	InFrontOfAll()
	{
		// Set before she enters, so that the whole session runs in this layout; an empty value is
		// the PC.
		host::settings().phone = GetParam();
		lan.takesAnyPicture().entersAs("lanhoa").waits(60);
	}

	/** Where the answer will be. */
	void looksFor(const Front& front)
	{
		// Opens the front once just to learn where its answer is painted, because later clicks
		// begin before the front exists. Painted places are divided by the zoom to get the units
		// that clicks() takes.
		front.opens();
		lan.waits(toLook);
		const auto found = Player::find(front.answer);
		ASSERT_TRUE(found) << front.answer;
		x = (found->x + found->w / 2) / mGraphics::zoomLevel;
		y = (found->y + found->h / 2) / mGraphics::zoomLevel;
		leaves();
	}

	void leaves()
	{
		// The bound keeps a front that refuses to close from hanging the test.
		for (int presses = 0; presses < 4 && InFront::top() != InFront::map; presses++)
			lan.presses(host::keyEscape).waits(2);
		lan.waits(toLook);
	}

	/** It opens by the first press, or at least right after it. */
	void opensByPress(const Front& front)
	{
		// With keys, Return confirms a first dialog whose command opens the front, so the burst
		// goes on from the very press that opened it. A click hits the future place of the answer
		// first, and the front opens straight afterwards.
		if (isByKey)
			GameCanvas::startOK("Trước", front.opens);
		lan.waits(toLook);
		presses();
		if (!isByKey)
			front.opens();
	}

	void presses() { isByKey ? lan.presses(host::keyReturn) : lan.clicks(x, y); }

	void bursts(int milliseconds)
	{
		// A round counts as four steps: two for the wait and two for the press itself. bursts(1)
		// is therefore exactly one press.
		for (int passed = 0; passed < milliseconds; passed += 4 * stepLength) {
			presses();
			lan.waits(2);
		}
	}

	void isHeldFromBefore(const Front& front)
	{
		// Key and pointer both go down before the front opens and are released over its answer 30
		// steps later. Neither release may count as an answer.
		host::push({.kind = host::Event::keyDown, .key = host::keyReturn});
		lan.touches(x, y);
		front.opens();
		lan.waits(2 * toLook);
		host::push({.kind = host::Event::keyUp, .key = host::keyReturn});
		lan.lets_go(x, y).waits(toLook);
		EXPECT_TRUE(lan.reads(words)) << "held from before";
		leaves();
	}

	void takesABurst(const Front& front)
	{
		opensByPress(front);
		// Stops 160 ms short of the limit: 140 ms of presses for a limit of 300, 840 for 1,000,
		// and 2,840 where a burst is never heard.
		bursts(std::min(front.hearsBurst, 3'000) - 160);
		EXPECT_TRUE(lan.reads(words)) << "nobody has read it";
		if (front.hearsBurst == never)
			lan.waits(8); // and then one press is enough
		// Without a pause, 480 ms more carry the burst over its limit, as in 140 + 480 = 620
		// against 300. A front that never hears bursts needs the eight quiet steps first, and then
		// a single press must do.
		bursts(front.hearsBurst == never ? 1 : 480);
		lan.waits(toLook);
		EXPECT_FALSE(lan.reads(words));
		leaves();
	}

	// Must stay above lan, which is built from it and must be destroyed before it.
	PracticeWorld world;
	Player lan{world};
	bool isByKey = false;
	int x = 0, y = 0;
};

TEST_P(InFrontOfAll, HearsOnlyWhoCanHaveReadIt)
{
	for (const Front& front : fronts) {
		SCOPED_TRACE(front.answer);
		// A fatal assertion only leaves the function it stands in; this makes a missing answer end
		// the test instead of going on with stale coordinates.
		ASSERT_NO_FATAL_FAILURE(looksFor(front));
		isHeldFromBefore(front);
		for (const bool isKey : {false, true}) {
			SCOPED_TRACE(isKey ? "by key" : "by click");
			isByKey = isKey;
			if (!isKey || host::isPC())
				takesABurst(front);
		}
	}
}

INSTANTIATE_TEST_SUITE_P(On, InFrontOfAll, testing::Values(std::nullopt, host::ScreenSize{800, 480}));

struct DoubleClick : testing::TestWithParam<std::optional<host::ScreenSize>> {};

TEST_P(DoubleClick, ShowsWhatOneClickShows)
{
	// Each button of the map with a text that only has to be readable once its panel is open.
	const std::pair<const char*, const char*> buttons[] = {{"Bản thân", "THÔNG TIN CƠ BẢN"},
														   {"Năng lực", "lên Hạ Nhẫn"},
														   {"Trung tâm", "Lượt hang động"},
														   {"Tiện ích", "Thủ khố"}};
	host::settings().phone = GetParam();
	PracticeWorld world;
	Player lan{world};
	lan.takesAnyPicture().entersAs("lanhoa").waits(60);
	lan.clicks("Trung tâm").waits(toLook);
	// The first click closes the panel, so the second lands on whatever lies beneath the closing
	// key.
	lan.doubleClicks("Đóng").waits(toLook);
	EXPECT_EQ(InFront::top(), InFront::map) << "what lies behind the key opens nothing";
	EXPECT_EQ(world.count("ITEM_USE"), 0) << "nor is it drunk";
	// The trade opens first and the message above it, so the second click on the message's closing
	// key falls on the trade.
	world.command("send OPEN_UI_TRADE U:BéMây");
	world.command("send ALERT_MESSAGE U:Tin U:\"Hội làng\"");
	lan.waits(toLook);
	lan.doubleClicks("Đóng").waits(toLook);
	EXPECT_FALSE(lan.reads("Hội làng"));
	EXPECT_EQ(world.count("TRADE_CANCEL"), 0) << "the trade lay below";
	lan.presses(host::keyEscape).waits(toLook);
	for (const auto& [button, shows] : buttons) {
		// The second click falls on the panel that the first one opened, and must neither close it
		// nor lead away from it.
		lan.doubleClicks(button).waits(toLook);
		EXPECT_TRUE(lan.reads(shows)) << button;
		lan.presses(host::keyEscape).waits(toLook);
	}
	lan.presses(host::keyF1).presses(host::keyReturn).presses(host::keyReturn).waits(toLook);
	EXPECT_TRUE(lan.reads("Thủ khố")) << "by keys, which begin at the last button";
}

TEST(HeldKey, GoesOnInADialogWhenAPanelEndsBehindIt)
{
	PracticeWorld world;
	Player lan{world};
	lan.entersAs("lanhoa").waits(60);
	world.command("send OPEN_UI_TRADE U:BéMây");
	lan.waits(toLook);
	Questions::ask(words, {}, [](const std::string&) {});
	lan.waits(toLook);
	lan.types("12345678");
	// No release is ever sent: the key stays down while the server ends the trade behind the
	// question.
	host::push({.kind = host::Event::keyDown, .key = host::keyBackspace});
	lan.waits();
	ASSERT_FALSE(lan.reads("12345678"));
	world.command("send TRADE_CANCEL");
	lan.waits(2);
	ASSERT_FALSE(Panels::isOpen());
	// Repeated key-down events stand for the held key. At least three of the eight digits must go,
	// since even "123456" may no longer be readable.
	for (int repeats = 0; repeats < 20; repeats++) {
		host::push({.kind = host::Event::keyDown, .key = host::keyBackspace});
		lan.waits();
	}
	EXPECT_FALSE(lan.reads("123456"));
}

INSTANTIATE_TEST_SUITE_P(On, DoubleClick, testing::Values(std::nullopt, host::ScreenSize{800, 480}));

// Declared early because a Deed points to functions that take a Burst, while Burst itself reads
// the fields of a Deed.
struct Burst;

/** What sells, spends, locks or destroys. */
struct Deed {
	const char* name;
	// Must leave the caption visible on the screen, since the burst looks it up there.
	void (*prepares)(Burst& t);
	const char* caption; // of the key that begins it
	// Zero means that there is no key, and the deed is clicked in the key round as well.
	int key;             // on a PC
	const char* request; // sent once in the end
	// Each must be answered by a burst of its own, and the request may not go out before the last.
	int questions;       // before that
};

/** Lan is rich, and presses far too often. */
struct Burst : testing::TestWithParam<std::optional<host::ScreenSize>> {
	Burst()
	{
		host::settings().phone = GetParam();
		lan.takesAnyPicture().entersAs("lanhoa").waits(30);
		// One player and one world serve all the deeds in both rounds, so what they spend is
		// granted here once and in plenty.
		world.command("luck good");
		world.command("money 5000000 20000000 5000");
		world.command("deeds 1000 100");
		world.command("experience 1000000");
		Service::gI().addParty("BéMây");
		foundsRichClan();
	}

	/** What she gets lies in her bag from cell 4 on. */
	void lays(int bench, const std::vector<std::string>& gifts, int things)
	{
		// Gives the gifts, opens the bench and selects the given number of cells one by one. That
		// number counts cells, not gifts: {"154 1 3", "0 4"} fills five.
		for (const std::string& gift : gifts)
			world.command("give " + gift);
		world.command(text("shop ", bench));
		lan.waits(5);
		const Card frame = Panels::popup(175, 200, true);
		lan.presses(host::keyRight).waits(2);
		for (int cell = 4; cell < 4 + things; cell++) {
			// Six cells to a row, 28 apart: cell 4 lies at x + 129, y + 46, and cell 6 starts the
			// second row at x + 17, y + 74.
			lan.clicks(frame.x + 17 + cell % 6 * 28, frame.y + 46 + cell / 6 * 28).waits();
			lan.clicks(mResources::SELECT).waits(2);
		}
		lan.clicks(frame.x + frame.w / 2 + 60, frame.y + 16).waits(5); // the arrow beside the title
	}

	void foundsRichClan()
	{
		constexpr int nameOfClan = 7;
		// The name goes first and the coins second, each with a few steps for the server to
		// respond.
		Service::gI().textBoxId(nameOfClan, "GióSớm");
		lan.waits(3);
		Service::gI().inputCoinClan(200'000);
		lan.waits(3);
	}

	template <class Screen>
	void opens()
	{
		Screen::gI().open();
		lan.waits(toLook);
	}

	/** Unless she is in it. */
	template <class Screen>
	void fights(const std::string& begins)
	{
		opens<Screen>();
		// The button is there only while no fight is running; if an earlier deed has already begun
		// one, opening the screen is enough.
		if (lan.reads(begins))
			lan.clicks(begins).waits(toLook);
	}

	void chooses(const std::string& gift, int shop)
	{
		// With no things to lay, this only gives the item and opens the shop. The four steps to
		// the right match the four cells that lie before the gift.
		lays(shop, {gift}, 0);
		lan.presses(host::keyRight).presses(host::keyDown);
		for (int cell = 0; cell < 4; cell++)
			lan.presses(host::keyRight);
	}

	void opensMenuOf(const std::string& item)
	{
		world.command("give " + item);
		lan.waits(3);
		// Relies on the gift being in cell 4, which holds only if the deed before has emptied the
		// bag from there on.
		Bag::selectKey(OwnChar::items().bag[4])->performAction();
	}

	/** Four times, in less than half a second. */
	void bursts(const std::string& caption, int key)
	{
		// Looked up once, before the first press. Later clicks hit the same spot even when a
		// question has opened over it, which is just what is being tested.
		const auto place = Player::find(caption);
		ASSERT_TRUE(place) << caption;
		const int zoom = mGraphics::zoomLevel;
		for (int presses = 0; presses < 4; presses++) {
			if (key != 0)
				lan.presses(key);
			else
				lan.clicks((place->x + place->w / 2) / zoom, (place->y + place->h / 2) / zoom);
			lan.waits();
		}
	}

	void does(const Deed& deed, int key)
	{
		SCOPED_TRACE(text(deed.name, key ? " by key" : " by click"));
		deed.prepares(*this);
		lan.waits(toLook);
		// Drops the requests counted during the preparation, so that the count of 1 below belongs
		// to the bursts alone.
		world.command("forget");
		ASSERT_NO_FATAL_FAILURE(bursts(deed.caption, key));
		for (int question = 0; question < deed.questions; question++) {
			lan.waits(toLook);
			// The surplus presses of the burst before must not have answered this question. Only
			// now, after a time to look, does a new burst say yes.
			ASSERT_EQ(world.count(deed.request), 0) << "nobody has read question " << question;
			ASSERT_NO_FATAL_FAILURE(bursts(mResources::YES, key ? host::keyF1 : 0));
		}
		// Four presses on the last answer still make one request; zero would mean that the answer
		// was lost.
		EXPECT_EQ(world.count(deed.request), 1);
		lan.waits(toLook);
		for (int presses = 0; presses < 6 && InFront::top() != InFront::map; presses++)
			lan.presses(host::keyEscape).waits(toLook);
		// Throws away what the deed left from cell 4 on, so that the next gifts land there again.
		// The first four cells stay as they are.
		for (const auto& item : Array<Ref<Item>>(OwnChar::items().bag))
			if (item && item->indexUI >= 4)
				Service::gI().throwItem(item->indexUI);
		lan.waits(toLook);
	}

	PracticeWorld world;
	Player lan{world};
};

// The order matters, because the world is kept from deed to deed: the sanctum and the raid are
// entered first and left by the deed after.
const Deed deeds[] = {
	{"split", [](Burst& t) { t.lays(Item::UI_SPLIT, {"154 1 3"}, 1); }, "Bắt đầu", host::keyF1, "SPLIT", 1},
	{"wasteful upgrade, which locks",
	 [](Burst& t) {
		 // Fixed values make the offering wasteful regardless of the loaded tables, which is why
		 // two questions are expected here and one for the plain split.
		 GameScr::crystals.fill(100);
		 GameScr::upWeapon.fill(80);
		 t.lays(Item::UI_UPGRADE, {"154 1 3", "0 4"}, 5);
	 },
	 "Bắt đầu", host::keyF1, "UPGRADE", 2},
	{"conversion",
	 [](Burst& t) {
		 t.lays(Item::UI_CONVERT, {"156 1 5", "157", "269"}, 3);
	 },
	 "Bắt đầu", host::keyF1, "CONVERT_UPGRADE", 1},
	{"melting, which locks", [](Burst& t) { t.lays(Item::UI_UPPEARL_LOCK, {"3 2"}, 2); }, "Bắt đầu",
	 host::keyF1, "UPPEARL_LOCK", 1},
	{"growth of a gem, which locks",
	 [](Burst& t) {
		 t.lays(Item::UI_LUYEN_NGOC, {"18 1 1", "18 1 5"}, 2);
	 },
	 "Bắt đầu", host::keyF1, "NGOCKHAM", 1},
	{"wasteful inlay, which locks",
	 [](Burst& t) {
		 t.lays(Item::UI_KHAM_NGOC, {"18", "154", "4 5"}, 7);
	 },
	 "Bắt đầu", host::keyF1, "NGOCKHAM", 2},
	{"cut of a gem", [](Burst& t) { t.lays(Item::UI_GOT_NGOC, {"18 1 2"}, 1); }, "Bắt đầu", host::keyF1,
	 "NGOCKHAM", 0},
	{"refinement",
	 [](Burst& t) {
		 t.lays(Item::UI_TINH_LUYEN_AO, {"154", "455 3"}, 4);
	 },
	 "Bắt đầu", host::keyF1, "TINH_LUYEN", 0},
	{"sale", [](Burst& t) { t.chooses("154", Item::UI_WEAPON); }, "Bán", host::keyF1, "ITEM_SALE", 1},
	{"use, which locks", [](Burst& t) { t.opensMenuOf("12"); }, "Sử dụng", host::keyReturn, "ITEM_USE", 1},
	{"recycling",
	 [](Burst& t) {
		 // The item must be in the bag before the screen opens; after the change of tab, the down
		 // key moves on to the list.
		 t.world.command("give 154");
		 t.opens<MarroCraftingScr>();
		 t.lan.clicks("TÁI CHẾ").waits(2);
		 t.lan.presses(host::keyDown);
	 },
	 "Tái chế", host::keyReturn, "MARRO_CRAFTING", 1},
	{"title", [](Burst& t) { t.opens<TitleScr>(); }, "Nâng cấp", host::keyReturn, "PLAYER_TITLE", 1},
	{"beast", [](Burst& t) { t.opens<TreasureScr>(); }, "Nâng cấp", host::keyReturn, "PLAYER_TREASURE", 1},
	{"bloodline", [](Burst& t) { t.opens<BloodlineScr>(); }, "Thức tỉnh", host::keyReturn, "PLAYER_BLOODLINE",
	 1},
	{"clan's level", [](Burst&) { ClanMenus::openAffairs(false); }, "Nâng cấp", 0, "CLAN_UP_LEVEL", 1},
	{"clan's skill",
	 [](Burst& t) {
		 t.opens<ClanProgressionScr>();
		 t.lan.clicks("KỸ NĂNG BANG");
	 },
	 "Nâng cấp", host::keyReturn, "CLAN_PROGRESSION", 1},
	{"entering the sanctum", [](Burst& t) { t.opens<GemSanctumScr>(); }, "Vào Bí Cảnh", host::keyReturn,
	 "GEM_SANCTUM", 0},
	{"leaving the sanctum", [](Burst& t) { t.fights<GemSanctumScr>("Vào Bí Cảnh"); }, "Rời ải",
	 host::keyReturn, "GEM_SANCTUM", 1},
	{"raid", [](Burst& t) { t.opens<BijuuRaidScr>(); }, "Mở raid", host::keyReturn, "BIJUU_RAID", 0},
	{"leaving the raid", [](Burst& t) { t.fights<BijuuRaidScr>("Mở raid"); }, "Rời raid", host::keyReturn,
	 "BIJUU_RAID", 1},
};

TEST_P(Burst, NeitherAnswersWhatNobodyHasReadNorPaysTwice)
{
	// Clicks come first and keys second, over the same table and in the same world.
	for (const bool isByKey : {false, true})
		for (const Deed& deed : deeds)
			if (!isByKey || host::isPC()) {
				// Stops at the first fatal failure, since a deed broken off halfway skips its
				// clearing up and would spoil those after it.
				ASSERT_NO_FATAL_FAILURE(does(deed, isByKey ? deed.key : 0));
			}
}

INSTANTIATE_TEST_SUITE_P(On, Burst, testing::Values(std::nullopt, host::ScreenSize{2400, 1080}));

} // namespace
} // namespace vestarn
