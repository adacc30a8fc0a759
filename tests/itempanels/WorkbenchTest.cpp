/*
 * Drives the workbench panels through clicks and keys against a practice server, and checks that
 * the client's bag agrees with the server's. A test usually sets the luck, receives gifts, opens a
 * bench, lays bag cells on it and begins; the outcome is then read from the screen, from the two
 * bag texts or from the count of requests that arrived. Other tests replace the static tables of
 * GameScr to check forecasts, questions and nonsensical values. The last test paints the glow of
 * an upgraded thing on paper and counts its pixels.
 */
#include <sstream>

#include "autoplay/AdvancedAuto.h"
#include "chars/CharItems.h"
#include "core/Log.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/Dialog.h"
#include "gamescreen/GameTables.h"
#include "gamescreen/Info.h"
#include "itempanels/UpgradeGlow.h"
#include "panels/Panel.h"
#include "panels/PanelState.h"
#include "support/Paper.h"
#include "support/Player.h"

namespace vestarn {
namespace {

using Texts = std::vector<std::string>;

/** Lan is rich, and the benches come to her. What she gets lies in her bag from cell 4 on. */
struct Workbench : testing::Test {
	// The members are built before this body runs, so the phone's size is set after lan exists but
	// before she enters.
	explicit Workbench(std::optional<host::ScreenSize> phone = {})
	{
		host::settings().phone = phone;
		lan.takesAnyPicture().entersAs("lanhoa").waits(30);
		world.command("money 5000000 20000000 500");
		// Error lines are gathered instead of failing at once, so that a test can compare them
		// with an empty text at its end.
		Log::setSink([this](Log::Level level, const std::string& line) {
			if (level == Log::Level::error)
				faults += line + "\n";
		});
	}
	// The sink holds this fixture's address and must not outlive it.
	~Workbench() override { Log::setSink({}); }

	/** Each gift: an item, how many, its level. */
	void gets(const Texts& gifts)
	{
		// The bag fills in the order of the gifts, from cell 4 on. "154 1 3" is one thing 154 at
		// level 3 in one cell, while "4 4" fills four cells with one crystal each.
		for (const std::string& gift : gifts)
			ASSERT_FALSE(world.command("give " + gift).starts_with("error")) << gift;
		lan.waits(3);
	}

	void opens(int panel)
	{
		world.command(text("shop ", panel));
		lan.waits(3);
	}

	void clicksCell(int x, int y)
	{
		// The coordinates count from the corner of the panel's frame; 14 more in both directions
		// is the middle of a cell of 28.
		const Card frame = Panels::popup(175, 200, true);
		lan.clicks(frame.x + x + 14, frame.y + y + 14).waits();
	}

	/** Picks the things of these cells on the page with the bag. */
	void lays(const std::vector<int>& cells)
	{
		// Expects the bench's own page to be in front: this key turns to the bag, and the arrow at
		// the end turns back.
		lan.presses(host::keyRight);
		for (const int cell : cells) {
			// Six cells make a row. Cell 8 is the third of the second row: x = 3 + 2 * 28 = 59 and
			// y = 32 + 28 = 60.
			clicksCell(3 + cell % 6 * 28, 32 + cell / 6 * 28);
			lan.clicks(mResources::SELECT);
		}
		const Card frame = Panels::popup(175, 200, true);
		lan.clicks(frame.x + frame.w / 2 + 60, frame.y + 16).waits(5); // the arrow beside the title
	}
	void lays(int from, int to)
	{
		// Both ends are included, so lays(4, 8) picks five cells.
		std::vector<int> cells;
		for (int cell = from; cell <= to; cell++)
			cells.push_back(cell);
		lays(cells);
	}

	/** By the menu of the first thing that lies there. Reads each question before it agrees. */
	void begins()
	{
		lan.presses(host::keyDown);
		lan.clicks(mResources::SELECT).waits(20);
		lan.presses(host::keyRight).presses(host::keyReturn).waits(20);
		// A bench may ask up to three things in a row; the loop ends as soon as no question offers
		// a yes.
		for (int question = 0; question < 3 && lan.reads(mResources::YES); question++)
			lan.clicks(mResources::YES).waits(10);
	}

	static std::string ownBag()
	{
		// Has to keep the same form as the server's lines, since the tests compare the two texts
		// as they are. Empty cells are left out.
		std::string lines;
		for (const auto& item : OwnChar::items().bag)
			if (item)
				lines += text(item->indexUI, ": ", item->template_->id, " x", item->quantity, " +",
							  item->upgrade, item->isLock ? " locked\n" : "\n");
		return lines;
	}

	/** What the server says of the same. */
	std::string serversBag()
	{
		std::istringstream lines(world.command("belongings"));
		std::string bag;
		// Other belongings are dropped, and "bag 4: 154 x1 +4 locked" becomes "4: 154 x1 +4
		// locked".
		for (std::string line; std::getline(lines, line);)
			if (const std::string kind = "bag "; line.starts_with(kind))
				bag += line.substr(kind.size()) + "\n";
		return bag;
	}

	/** Without what every newcomer has. */
	std::string gifts()
	{
		std::string rest = serversBag();
		// A newcomer's things fill cells 0 to 3, one line each. If a line end is missing, npos + 1
		// is 0 and nothing is erased.
		for (int cell = 0; cell < 4; cell++)
			rest.erase(0, rest.find('\n') + 1);
		return rest;
	}

	// The dialog alone would not tell, as questions and refusals are dialogs too.
	static bool isWaiting() { return GameCanvas::currentDialog && GameCanvas::msgdlg->isWait; }

	// Declared before the world and the player, so it is destroyed after them.
	std::string faults;
	PracticeWorld world;
	Player lan{world};
};

// One row of the table of crafts: what is given, how many cells from 4 on are laid on the bench,
// and what the bag has to hold afterwards.
struct CraftCase {
	const char* name;
	int panel;
	const char* luck;
	Texts gifts;
	int things;
	std::string left; // of the gifts
};

struct Crafts : Workbench, testing::WithParamInterface<CraftCase> {};

TEST_P(Crafts, LeaveClientAndServerWithTheSameBag)
{
	const CraftCase& craft = GetParam();
	world.command(text("luck ", craft.luck));
	gets(craft.gifts);
	opens(craft.panel);
	// With five things these are the cells 4 to 8.
	lays(4, 3 + craft.things);
	begins();
	EXPECT_FALSE(isWaiting());
	// The expected text proves the result on the server; the comparison after it proves that the
	// client came to the same by itself.
	EXPECT_EQ(gifts(), craft.left);
	EXPECT_EQ(ownBag(), serversBag());
	GameCanvas::endDlg();
	// Closing must not put back things that the craft has used up, so the bags are compared a
	// second time.
	lan.presses(host::keyF2);
	EXPECT_FALSE(Panels::isOpen());
	EXPECT_EQ(ownBag(), serversBag()) << "nothing comes back";
	EXPECT_EQ(faults, "");
}

// Good and bad luck fix the outcome. A failed upgrade falls from +3 to +2, but with the gold bench
// it stays at +3. A failed melting returns one of the two crystals. A conversion moves the +5 from
// 156 to 157 and uses up 269. After an inlay the gem in cell 4 and the crystal in cell 6 are gone,
// whether it succeeded or not, and only cell 5 is left.
const CraftCase crafts[] = {
	{"Upgrade", Item::UI_UPGRADE, "good", {"154 1 3", "4 4"}, 5, "4: 154 x1 +4 locked\n"},
	{"FailedUpgrade", Item::UI_UPGRADE, "bad", {"154 1 3", "4 4"}, 5, "4: 154 x1 +2 locked\n"},
	{"ProtectedUpgrade", Item::UI_UPGRADE_GOLD, "bad", {"154 1 3", "4", "158"}, 3, "4: 154 x1 +3 locked\n"},
	{"Melting", Item::UI_UPPEARL, "good", {"3 2"}, 2, "4: 4 x1 +0\n"},
	{"FailedMelting", Item::UI_UPPEARL, "bad", {"3 2"}, 2, "4: 3 x1 +0\n"},
	{"MeltingForKin", Item::UI_UPPEARL_LOCK, "good", {"3 2"}, 2, "4: 4 x1 +0 locked\n"},
	{"Split",
	 Item::UI_SPLIT,
	 "good",
	 {"154 1 2"},
	 1,
	 "4: 154 x1 +0\n5: 2 x1 +0\n6: 1 x1 +0\n7: 0 x1 +0\n8: 0 x1 +0\n"},
	{"Conversion",
	 Item::UI_CONVERT,
	 "good",
	 {"156 1 5", "157", "269"},
	 3,
	 "4: 156 x1 +0 locked\n5: 157 x1 +5 locked\n"},
	{"Essences", Item::UI_LUYEN_THACH, "good", {"455 9"}, 9, "4: 456 x1 +0\n"},
	{"FailedEssences", Item::UI_LUYEN_THACH, "bad", {"455 9"}, 9, "4: 455 x1 +0\n"},
	{"EssencesWithCrystal", Item::UI_LUYEN_THACH, "good", {"456 3", "11"}, 4, "4: 457 x1 +0\n"},
	{"Refinement", Item::UI_TINH_LUYEN_AO, "good", {"154", "455 3"}, 4, "4: 154 x1 +0\n"},
	{"Transfer", Item::UI_TINH_LUYEN_THU, "good", {"155 1 12", "454 20"}, 21, "4: 155 x1 +12\n"},
	{"GrownGem", Item::UI_LUYEN_NGOC, "good", {"18 1 1", "18 1 5"}, 2, "4: 18 x1 +2 locked\n"},
	{"Inlay", Item::UI_KHAM_NGOC, "good", {"18", "154", "4"}, 3, "5: 154 x1 +0 locked\n"},
	{"FailedInlay", Item::UI_KHAM_NGOC, "bad", {"18", "154", "4"}, 3, "5: 154 x1 +0 locked\n"},
	{"CutGem", Item::UI_GOT_NGOC, "good", {"18 1 2"}, 1, "4: 18 x1 +2\n"},
	{"HandOver", Item::UI_GIAO_DO, "good", {"143 3", "144 2"}, 2, ""},
};

// The names become parts of test names, so they have to be unique and made of letters and digits.
INSTANTIATE_TEST_SUITE_P(All, Crafts, testing::ValuesIn(crafts),
						 [](const auto& craft) { return std::string(craft.param.name); });

// The pair is the phone's width, with 0 for no phone, and the language.
struct WordsOfABench : Workbench, testing::WithParamInterface<std::pair<int, int>> {
	// GetParam() is static, so it can be read here although the base that offers it is not built
	// yet.
	WordsOfABench() : Workbench(sizeOf(GetParam().first)) {}

	static std::optional<host::ScreenSize> sizeOf(int phoneWidth)
	{
		// A width of 800 gives a height of 480.
		return phoneWidth > 0 ? std::optional(host::ScreenSize{phoneWidth, phoneWidth * 3 / 5})
							  : std::nullopt;
	}
};

TEST_P(WordsOfABench, ShowToTheirLastLetter)
{
	// Comes before the array, which copies the texts in the language of that moment.
	mResources::loadLanguage(GetParam().second);
	const std::pair<int, std::string> benches[] = {
		{Item::UI_UPGRADE, mResources::HELPUPGRADE[2]},
		{Item::UI_UPPEARL_LOCK, mResources::HELPCRYSTAL[2]},
		{Item::UI_LUYEN_THACH, mResources::LUYEN_THACH[2]},
		{Item::UI_CONVERT, mResources::UPGRADE_CONDITION[2]},
		{Item::UI_KHAM_NGOC, mResources::HELPKHAMNGOC[1]},
	};
	for (const auto& [bench, words] : benches) {
		opens(bench);
		// The last word stands for the whole text: if it is visible in its full height, nothing
		// was cut off at the end. For a single word npos + 1 is 0, and the whole text is sought.
		const auto end = Player::find(words.substr(words.rfind(' ') + 1));
		ASSERT_TRUE(end) << words;
		EXPECT_EQ(end->visibleH, end->h) << words;
	}
}

INSTANTIATE_TEST_SUITE_P(On, WordsOfABench,
						 testing::Values(std::pair(0, 0), std::pair(0, 1), std::pair(800, 0),
										 std::pair(800, 1)));

TEST_F(Workbench, ShowsAllThatIsKnownOfAThingToHandOver)
{
	world.command("luck good");
	gets({"18 1 2", "155", "4"});
	// First a gem is inlaid, so that the thing in cell 5 has more lines to show at the next bench.
	opens(Item::UI_KHAM_NGOC);
	lays(4, 6);
	begins();
	opens(Item::UI_GIAO_DO);
	lays(5, 5);
	lan.presses(host::keyDown).waits(3);
	const auto row = Player::find("Tinh luyện cấp 0");
	ASSERT_TRUE(row);
	EXPECT_EQ(row->visibleH, row->h);
}

TEST_F(Workbench, AGemComesOutAgain)
{
	world.command("luck good");
	gets({"18 1 2", "154", "4"});
	opens(Item::UI_KHAM_NGOC);
	lays(4, 6);
	begins();
	opens(Item::UI_THAO_NGOC);
	lays(5, 5);
	EXPECT_TRUE(lan.reads("3000" + mResources::YEN)) << "the price";
	begins();
	// The gem is back in cell 4 with its level 2, but locked; the thing keeps its cell.
	EXPECT_EQ(gifts(), "4: 18 x1 +2 locked\n5: 154 x1 +0 locked\n");
	EXPECT_EQ(ownBag(), serversBag());
}

TEST_F(Workbench, BothThingsOfAConversionCanBeTakenOutAgain)
{
	gets({"156 1 5", "157", "269"});
	opens(Item::UI_CONVERT);
	lays(4, 6);
	const auto& bag = OwnChar::items().bag;
	lan.presses(host::keyDown);
	for (const int cell : {4, 5}) {
		// A thing on the bench stays in its bag cell and is merely held, so its cell serves to ask
		// for it before and after.
		ASSERT_TRUE(Panels::hold(bag[cell]));
		lan.clicks(mResources::SELECT).waits(40);
		lan.clicks(mResources::MOVEOUT).waits(20);
		EXPECT_FALSE(Panels::hold(bag[cell]));
		lan.presses(host::keyRight).waits(2);
	}
}

TEST_F(Workbench, ADoublePressPaysOnce)
{
	gets({"18 1 2"});
	opens(Item::UI_GOT_NGOC);
	lays(4, 4);
	// Starts the count of requests anew, so that the numbers below belong to the presses alone.
	world.command("forget");
	const int coins = OwnChar::items().xu;
	lan.presses(host::keyF1).waits(2);
	// Comes two ticks after the first press, while that request is still under way; it must not
	// send a second one.
	lan.presses(host::keyF1).waits(15);
	EXPECT_EQ(world.count("NGOCKHAM"), 1);
	EXPECT_LT(OwnChar::items().xu, coins);
	lan.presses(host::keyF1).waits(5);
	EXPECT_EQ(world.count("NGOCKHAM"), 2) << "once more, having seen it";
}

TEST_F(Workbench, TellsOfTheNextLevelWhoeverWantsToKnow)
{
	gets({"154 1 3"});
	opens(Item::UI_UPGRADE);
	lays(4, 4);
	lan.presses(host::keyDown).waits(5);
	EXPECT_TRUE(lan.reads("Trường kiếm +3"));
	// Changes nothing but the description: the thing itself stays at +3, and the bag goes on
	// showing that.
	AdvancedAuto::showRefinementInfo = true;
	lan.waits(2);
	EXPECT_TRUE(lan.reads("Trường kiếm +4"));
	lan.presses(host::keyUp).presses(host::keyRight).presses(host::keyDown).waits(2);
	EXPECT_FALSE(lan.reads("Trường kiếm +4")) << "in the bag things are as they are";
}

TEST_F(Workbench, AfterARefinementTheBenchTellsOfTheLevelAfterIt)
{
	world.command("luck good");
	gets({"154", "455 3"});
	opens(Item::UI_TINH_LUYEN_AO);
	lays(4, 7);
	lan.waits(5);
	// The chance belongs to level 0. After the success the same bench has to show the chance of
	// the next level, 45%, without being opened again.
	ASSERT_TRUE(lan.reads("60%"));
	begins();
	lan.waits(10);
	EXPECT_TRUE(lan.reads("45%"));
}

TEST_F(Workbench, WithoutAnAnswerTheWaitEndsAndNothingIsLost)
{
	gets({"154 1 3", "4 4"});
	const std::string before = ownBag();
	opens(Item::UI_UPGRADE);
	lays(4, 8);
	// The server then leaves requests unanswered, so the waiting dialog can end only by its own
	// time limit.
	world.command("silent");
	begins();
	EXPECT_TRUE(isWaiting());
	lan.waits(260);
	EXPECT_FALSE(GameCanvas::currentDialog);
	EXPECT_EQ(ownBag(), before);
	lan.presses(host::keyF2);
	EXPECT_EQ(ownBag(), before);

	world.command("silent off");
	// The late answer arrives when the bench is already closed. It still has to raise the thing to
	// the level in its last byte, 4, and to take the stones out of the bag; its third number
	// becomes the yen.
	world.command("send UPGRADE b:1 i:1 i:2 i:3 b:4"); // after all
	lan.waits(3);
	EXPECT_TRUE(ownBag().ends_with("\n4: 154 x1 +4 locked\n")) << "what was used up is no ghost";
	EXPECT_EQ(OwnChar::items().yen, 3);
}

TEST_F(Workbench, ABenchThatClosesEndsItsWait)
{
	gets({"154 1 3", "4 4"});
	opens(Item::UI_UPGRADE);
	lays(4, 8);
	world.command("silent");
	begins();
	ASSERT_TRUE(isWaiting());
	// The panel goes away without an answer, and the dialog that waited on its behalf has to go
	// with it.
	GameScr::resetButton();
	EXPECT_FALSE(isWaiting());
}

TEST_F(Workbench, ForeseesWhatTheServersTablesSay)
{
	// The cells: 4 holds the thing at +3, 5 the one at +4, 6 to 8 the crystals 0, and 9 and 10 the
	// crystals 3.
	gets({"154 1 3", "154 1 4", "0 3", "3 2"});
	GameScr::crystals = {100, 3, 9, 27, 81};
	// The entry at a thing's level is what its next level needs. One crystal of 100 against 80
	// would be 125%, which the limit cuts to 60%; the gold bench shows half as much again, 90%. At
	// level 4 the need is 0, and the chance is given as 0% instead of dividing by it.
	GameScr::upWeapon = {10, 20, 40, 80, 0};
	GameScr::maxPercents.fill(60);
	const struct {
		const char* name;
		int panel;
		std::vector<int> cells;
		std::string line;
	} cases[] = {
		{"at most what the level allows", Item::UI_UPGRADE, {4, 6}, ": 60%"},
		{"careful work", Item::UI_UPGRADE_GOLD, {4, 6}, ": 90%"},
		{"a level without an entry", Item::UI_UPGRADE, {5, 6}, ": 0%"},
		{"54 of 81", Item::UI_UPPEARL, {9, 10}, ": 66%"},
		{"the fifth crystal", Item::UI_UPPEARL, {9, 10}, mResources::CRYSTALOUT + " 5"},
	};
	for (const auto& each : cases) {
		// Melting compares neighbouring levels. Two crystals of 27 give 54 of the 81 for the next
		// one: 66.6%, shown as 66%. The changed entry stays for the split below.
		if (each.panel == Item::UI_UPPEARL)
			GameScr::crystals[0] = 1;
		opens(each.panel);
		lays(each.cells);
		EXPECT_TRUE(lan.reads(each.line)) << each.name;
		lan.presses(host::keyF2);
	}

	// The four levels of this thing took 10 + 20 + 40 + 80 = 150. The half, 75, is paid out from
	// the largest crystal that fits downwards.
	opens(Item::UI_SPLIT); // half of 150: 27, 27, 9, 9, 3
	lays(5, 5);
	lan.presses(host::keyDown).presses(host::keyDown);
	for (const int level : {4, 4, 3, 3, 2}) {
		EXPECT_TRUE(lan.reads(text("Tinh thạch cấp ", level)));
		lan.presses(host::keyRight);
	}
	lan.waitsFor([] { return InfoMe::ticker.isEmpty(); }); // it tells of the stones, too
	EXPECT_FALSE(lan.reads("Tinh thạch"));
}

TEST_F(Workbench, AGemShowsWhatItHasAndWillGain)
{
	gets({"18 1 3", "18 2 2", "18 1 0"});
	opens(Item::UI_LUYEN_NGOC);
	// The gem in cell 4 is the one that grows; the two of level 2 in cells 5 and 6 feed it and
	// bring 40 together, hence 440 after the 400 set below.
	lays(4, 6);
	lan.waits(10);
	for (const auto& option : OwnChar::items().bag[4]->options)
		if (option->optionTemplate->id == 104)
			option->param = 400;
	lan.waits();
	EXPECT_TRUE(lan.reads("440/1000"));
	lan.presses(host::keyF2);

	opens(Item::UI_LUYEN_NGOC); // at level 0 nothing is needed, by which nothing can be divided
	const int asked = world.count("REQUEST_ITEM_INFO");
	// The details never arrive, so a bench that asked again with each picture would send many
	// requests in the 100 ticks.
	world.command("silent");
	lays(7, 7);
	lan.waits(100);
	EXPECT_TRUE(lan.reads("0/0"));
	EXPECT_EQ(world.count("REQUEST_ITEM_INFO"), asked + 1) << "not in every picture";
	EXPECT_EQ(faults, "");
}

TEST_F(Workbench, AGemGrowsOnlyByWhatBringsExperience)
{
	gets({"18 1 2", "18 1 0", "18 1 0", "18 1 1"});
	opens(Item::UI_LUYEN_NGOC);
	// A gem of level 0 brings nothing to one of level 2 and is refused, so it must not stay held.
	lays({4, 5});
	EXPECT_TRUE(lan.reads("không cho kinh nghiệm"));
	lan.clicks(mResources::CLOSE).waits(3);
	EXPECT_FALSE(Panels::hold(OwnChar::items().bag[5]));
	lan.presses(host::keyF2);

	opens(Item::UI_LUYEN_NGOC);
	lays({5, 6});
	lan.clicks(mResources::BEGIN).waits(15);
	lan.clicks(mResources::YES).waits(5);
	// Cell 6 has been used up, and the gem in cell 5 has risen although its companion was of level
	// 0 as well.
	EXPECT_EQ(gifts(), "4: 18 x1 +2\n5: 18 x1 +1 locked\n7: 18 x1 +1\n") << "the first level needs none";
}

TEST_F(Workbench, OffersToBeginAtTheTitleOnceAllLiesThere)
{
	gets({"18 1 1", "18 1 1", "154", "455 3"});
	const struct {
		int panel;
		std::vector<int> parts, all;
	} cases[] = {{Item::UI_LUYEN_NGOC, {4}, {4, 5}},
				 {Item::UI_TINH_LUYEN_AO, {6}, {6, 7, 8, 9}},
				 {Item::UI_THAO_NGOC, {}, {6}}};
	for (const auto& [panel, parts, all] : cases) {
		// The same bench is tried with a part and then with everything it needs; the choice to
		// begin may appear in the second case alone.
		for (const auto& cells : {parts, all}) {
			opens(panel);
			lays(cells);
			EXPECT_EQ(lan.reads(mResources::BEGIN), cells == all) << "panel " << panel;
			lan.presses(host::keyF2);
		}
	}
}

TEST_F(Workbench, SplitsOnlyWhatTheBagHasRoomFor)
{
	// 4 cells of a newcomer, 1 thing and 22 others fill 27 of 30.
	gets({"154 1 2", "12 22"}); // three cells are free, and four crystals come out
	opens(Item::UI_SPLIT);
	lays(4, 4);
	lan.clicks(mResources::BEGIN).waits(3);
	EXPECT_TRUE(lan.reads(mResources::BAG_FULL));
	lan.clicks(mResources::CLOSE).waits(3);
	// Emptied in the client's bag alone, which is enough: the check for room is made before the
	// server is asked.
	OwnChar::items().bag[5] = nullptr;
	lan.clicks(mResources::BEGIN).waits(3);
	EXPECT_TRUE(lan.reads(mResources::CONFIRMSPLIT));
}

TEST_F(Workbench, AsksBeforeStonesAreWastedAndBeforeALock)
{
	gets({"154 1 3", "0 3"});
	// Each crystal is worth 100 and the level needs 80, so two give 250% and three give 375%. Only
	// the second case brings the question about waste, and it comes before the one about the lock.
	GameScr::crystals.fill(100);
	GameScr::upWeapon.fill(80);
	opens(Item::UI_UPGRADE);
	lays(4, 6);
	lan.presses(host::keyReturn).waits(3); // at the title; 250 %
	EXPECT_TRUE(lan.reads(mResources::CONFIRMUPGRADE));
	lan.clicks(mResources::NO).waits(3);
	lan.presses(host::keyF2);
	opens(Item::UI_UPGRADE);
	lays(4, 7);
	lan.clicks(mResources::BEGIN).waits(3);
	EXPECT_TRUE(lan.reads(mResources::PERCENT_BIG));
	lan.clicks(mResources::YES).waits(3);
	EXPECT_TRUE(lan.reads(mResources::CONFIRMUPGRADE));
	lan.clicks(mResources::NO).waits(3);
	EXPECT_EQ(world.count("UPGRADE"), 0);
}

TEST_F(Workbench, AsksTheSameBeforeAGemIsInlaid)
{
	gets({"18", "154", "4 1", "4 1", "4 1", "4 1"});
	opens(Item::UI_KHAM_NGOC);
	lays(4, 9);
	lan.clicks(mResources::BEGIN).waits(3);
	EXPECT_TRUE(lan.reads(mResources::PERCENT_BIG));
	// The second question has to remain open after this click, and nothing may have been sent by
	// then.
	lan.clicks(mResources::YES).waits(10); // a double click agrees to one
	EXPECT_TRUE(lan.reads(mResources::CONFIRMUPGRADE));
	EXPECT_EQ(world.count("NGOCKHAM"), 0);
	lan.clicks(mResources::YES).waits(3);
	EXPECT_EQ(world.count("NGOCKHAM"), 1);
}

TEST_F(Workbench, TakesOnlyWhatBelongsThere)
{
	// These lie in the cells 4 to 10 in this order, and the cases name them by cell.
	gets({"12", "154 1 8", "9", "457", "154 1 11", "18 1 10", "143"});
	const struct {
		int panel, cell;
		const std::string& why;
	} cases[] = {
		{Item::UI_UPGRADE, 4, mResources::BODY_NOTUPGRADE},
		{Item::UI_UPGRADE, 5, mResources::BODY_MAXUPGRADE},
		{Item::UI_UPGRADE, 10, mResources::ONLY_UPGRADE},
		{Item::UI_UPPEARL, 4, mResources::ONLY_CRYSTAL},
		{Item::UI_LUYEN_THACH, 6, mResources::ONLY_LUYENTHACH5},
		{Item::UI_LUYEN_THACH, 7, mResources::ONLY_LUYENTHACH1},
		{Item::UI_SPLIT, 4, mResources::ONLY_BODY},
		{Item::UI_TINH_LUYEN_AO, 10, mResources::CAN_NOT_TINHLUYEN},
		{Item::UI_TINH_LUYEN_THU, 8, mResources::CAN_NOT_DICHCHUYEN},
		{Item::UI_CONVERT, 6, mResources::ONLY_CONVERT},
		{Item::UI_LUYEN_NGOC, 9, mResources::CAN_NOT_LUYENNGOC},
	};
	for (const auto& [panel, cell, why] : cases) {
		opens(panel);
		lan.presses(host::keyRight);
		clicksCell(3 + cell % 6 * 28, 32 + cell / 6 * 28);
		lan.clicks(mResources::SELECT);
		std::string told;
		// The dialog keeps its text broken into lines; joined with spaces it can be compared with
		// the resource. Without a dialog the text stays empty and the case fails.
		for (const std::string& line :
			 GameCanvas::currentDialog ? GameCanvas::msgdlg->info : Array<std::string>(0))
			told += (told.empty() ? "" : " ") + line;
		EXPECT_EQ(told, trim(why)) << "panel " << panel;
		GameCanvas::endDlg();
		lan.presses(host::keyF2);
	}
}

TEST_F(Workbench, TablesThatMakeNoSenseHarmNobody)
{
	gets({"154 1 3", "4 2", "18 1 0", "18 1 1"});
	// They range from no table at all, over short ones, zeros and negative needs, to values whose
	// sum doesn't fit an int. Each takes the place of all six tables at once.
	const Array<int> tables[] = {
		{}, {0}, Array<int>(20), {-5, -5, -5, -5, -5}, {INT32_MAX, 1, INT32_MAX, INT32_MAX}};
	for (const auto& table : tables) {
		for (auto* each : {&GameScr::crystals, &GameScr::upWeapon, &GameScr::coinUpWeapons,
						   &GameScr::maxPercents, &GameScr::coinUpCrystals, &GameScr::goldUps})
			*each = table;
		for (const int panel : {Item::UI_UPGRADE_GOLD, Item::UI_UPPEARL, Item::UI_SPLIT, Item::UI_LUYEN_NGOC,
								Item::UI_KHAM_NGOC}) {
			opens(panel);
			lan.presses(host::keyRight);
			for (int cell = 4; cell < 9; cell++) {
				clicksCell(3 + cell % 6 * 28, 32 + cell / 6 * 28);
				// Not every cell offers the choice on every bench, so it is clicked only when it
				// is there.
				if (lan.reads(mResources::SELECT))
					lan.clicks(mResources::SELECT);
				GameCanvas::endDlg(); // some things don't belong there
				lan.waits();
			}
			lan.presses(host::keyUp).presses(host::keyUp).presses(host::keyLeft).waits(3);
			if (lan.reads(mResources::BEGIN))
				lan.clicks(mResources::BEGIN).waits(3);
			GameCanvas::endDlg();
			lan.presses(host::keyF2);
		}
	}
	EXPECT_EQ(faults, "");
}

/** The renderer may round. */
bool isNear(int colour, int other)
{
	// Compares red, green and blue separately: 0x0048FF and 0x0049FE are near, as each part
	// differs by at most 1.
	bool isNear = true;
	for (const int shift : {0, 8, 16})
		isNear &= std::abs((colour >> shift & 0xFF) - (other >> shift & 0xFF)) <= 1;
	return isNear;
}

TEST(UpgradeGlow, RunsInAsManyTrailsAsTheLevelHas)
{
	Paper paper(40, 40);
	// The trails move with the ticks; a fixed one gives the same picture each time.
	GameCanvas::gameTick = 1000;
	const struct {
		int level, trails, head;
	} cases[] = {{0, 0, 0},         {1, 1, 0x0048FF}, {3, 3, 0x0048FF},  {7, 4, 0x00B300},
				 {8, 1, 0xFF7F00},  {9, 2, 0xFF7F00}, {12, 2, 0xCE00FF}, {14, 4, 0xCE00FF},
				 {16, 4, 0xFF0019}, {99, 4, 0xFF0019}};
	for (const auto& [level, trails, head] : cases) {
		paper.paint([&](mGraphics& g) { UpgradeGlow::paint(g, {5, 5, 28, 28}, level); });
		int pixels = 0;
		for (int y = 0; y < 40; y++)
			for (int x = 0; x < 40; x++)
				pixels += head > 0 && isNear(paper.at(x, y), head);
		EXPECT_EQ(pixels, trails * 4) << "heads of 2 × 2 pixels at level " << level;
	}
}

} // namespace
} // namespace vestarn
