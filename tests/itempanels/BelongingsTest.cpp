/*
 * Plays as a logged-in player against a practice world and checks that client and server agree on
 * what the player owns. The single tests work through panels, menus and keys, then compare
 * belongings() with the world's own list or count the messages that reached it. The last suite
 * mixes requests, gifts and key presses at random and compares both lists after each turn in which
 * no question is open. Steps are followed by waits(), since panels and answers need some time to
 * arrive.
 */
#include <random>

#include "chars/CharItems.h"
#include "data/mResources.h"
#include "front/Dialog.h"
#include "front/TField.h"
#include "gamescreen/World.h"
#include "itempanels/Belongings.h"
#include "net/Service.h"
#include "panels/Panel.h"
#include "panels/PanelState.h"
#include "support/Player.h"

namespace vestarn {
namespace {

struct Belongings : testing::Test {
	Belongings()
	{
		// The player has to be in the world before the command, which sets the coins that later
		// sums start from: 100000 xu.
		lan.entersAs("lanhoa").waits(100);
		world.command("money 100000 50000 500");
	}

	void enters(int panel)
	{
		world.command(text("shop ", panel));
		lan.waits(10);
	}

	/** Menus take their time. */
	void chooses(const std::string& entry) { lan.clicks(entry).waits(40); }

	/** Into the first cell of the page. */
	void goesDown() { lan.presses(host::keyDown).waits(3); }

	static Array<Ref<Item>>& bag() { return OwnChar::items().bag; }

	// Has to stand before the player, who is built on it and so is also destroyed first.
	PracticeWorld world;
	Player lan{world};
};

TEST_F(Belongings, ThingsAndCoinsGoIntoTheBoxAndOutAgain)
{
	enters(Item::UI_BOX);
	lan.presses(host::keyRight);
	goesDown();
	// Keeps hold of the thing itself, so the checks below can tell whether it has moved rather
	// than been replaced by an equal one.
	const Ref<Item> potions = bag()[0];
	chooses(mResources::GETIN);
	EXPECT_TRUE(OwnChar::items().box[0] == potions);
	EXPECT_FALSE(bag()[0]);

	lan.presses(host::keyUp);
	chooses(mResources::MENU);
	chooses(mResources::GETINMONEY);
	// More than the 100000 the player has: the client must refuse by itself, so no message may
	// reach the world.
	lan.types("999999").clicks(mResources::ACCEPT).waits(5);
	EXPECT_TRUE(lan.reads(mResources::NOT_ENOUGH_COIN_IN));
	EXPECT_EQ(world.count("BOX_COIN_IN"), 0);
	GameCanvas::endDlg();
	lan.waits(2);
	chooses(mResources::MENU);
	chooses(mResources::GETINMONEY);
	lan.types("30000").clicks(mResources::ACCEPT).waits(5);
	lan.presses(host::keyLeft).waits(3);
	EXPECT_TRUE(lan.reads("30.000"));
	goesDown();
	chooses(mResources::GETOUT);
	EXPECT_TRUE(bag()[0] == potions);
	EXPECT_EQ(belongings(), world.command("belongings"));
}

/** The next sale would hit another thing. */
TEST_F(Belongings, WhoPressesOnAfterAThingHasGoneSortsNothing)
{
	world.command("give 12 1 2");
	lan.waits(3);
	const Ref<Item> thing = OwnChar::items().bag[4];
	ASSERT_TRUE(thing);
	// The first press moves the thing away, and from then on the same key would sort. Eight more
	// presses in quick succession must not do that; after a pause of 25 the next press counts
	// again and sorts once.
	const auto pressesOn = [&](const char* caption, const char* sort) {
		const auto count = world.count(sort);
		lan.presses(host::keyF1).waits(2);
		EXPECT_FALSE(lan.reads(caption)) << "it has gone";
		for (int presses = 0; presses < 8; presses++)
			lan.presses(host::keyF1).waits(6);
		EXPECT_EQ(world.count(sort), count);
		lan.waits(25);
		lan.presses(host::keyF1).waits(2);
		EXPECT_EQ(world.count(sort), count + 1);
	};
	const auto opensBag = [&](int panel) {
		enters(panel);
		lan.presses(host::keyRight).presses(host::keyDown);
		// Four to the right of the first cell is cell 4, where the given thing lies.
		for (int cell = 0; cell < 4; cell++)
			lan.presses(host::keyRight);
		lan.waits(5);
	};
	opensBag(Item::UI_BOX);
	pressesOn(mResources::GETIN.c_str(), "BAG_SORT");
	lan.presses(host::keyUp).presses(host::keyLeft).presses(host::keyDown).waits(5);
	pressesOn(mResources::GETOUT.c_str(), "BOX_SORT");
	lan.presses(host::keyEscape).waits(5);

	opensBag(Item::UI_WEAPON);
	lan.presses(host::keyF1).waits(10);
	std::string question;
	// The question is broken into lines to fit the dialog, so they are joined before the name is
	// looked for.
	for (const std::string& line : GameCanvas::currentDialog->info)
		question += line + " ";
	EXPECT_NE(question.find(thing->template_->name + " +2 "), std::string::npos) << question;
	pressesOn(mResources::YES.c_str(), "BAG_SORT");
	// All those presses after the answer sold nothing more.
	EXPECT_EQ(world.count("ITEM_SALE"), 1);
}

TEST_F(Belongings, ABoxForOnePurposeHasTheServersWords)
{
	world.command("send OPEN_UI b:4 U:\"Đồ gia tộc\" U:\"Nhận lấy\"");
	lan.waits(10);
	EXPECT_TRUE(lan.reads("Đồ gia tộc"));
	EXPECT_FALSE(lan.reads(mResources::MENU));
}

/** With and without a level, which only the end of the message tells apart. */
TEST_F(Belongings, AThingThatTheTablesLackHidesNoOther)
{
	enters(Item::UI_BOX);
	const auto& box = OwnChar::items().box;
	const std::string potion = " s:15 z:0 z:0 s:7", known = " s:12 z:0 b:3 z:0 s:1";
	// Six cells: the unknown thing in 1 and 4, an empty one in 2, the known in 3 and potions in 0
	// and 5. With a level the unknown takes one value more. Were its end misjudged, all that
	// follows would be read from the wrong place, which the level in cell 3 and the 7 in cell 5
	// would show.
	for (const std::string level : {"", " b:5"}) {
		const std::string unknown = " s:9999 z:1" + level + " z:0 s:2";
		world.command("send OPEN_UI_BOX i:70 b:6" + potion + unknown + " s:-1" + known + unknown + potion);
		lan.waits(10);
		ASSERT_EQ(box.length(), 6);
		EXPECT_EQ(box[1]->quantity, 2);
		EXPECT_EQ(box[1]->upgrade, level.empty() ? 0 : 5);
		EXPECT_EQ(box[3]->upgrade, 3);
		EXPECT_EQ(box[5]->quantity, 7);
		lan.presses(host::keyDown).presses(host::keyRight).waits(5);
		EXPECT_TRUE(lan.reads(mResources::UNKNOWN_ITEM));
		lan.presses(host::keyUp);
	}
	// The same for a message that adds a single thing, here to cell 9.
	world.command("send ITEM_BAG_ADD b:9 s:9998 z:0 b:4 z:0 s:3");
	lan.waits(2);
	EXPECT_EQ(bag()[9]->quantity, 3);
}

TEST_F(Belongings, WhatIsWornIsToldBesideWhatIsLookedAt)
{
	enters(Item::UI_WEAPON);
	goesDown();
	lan.presses(host::keyRight).waits(10);
	EXPECT_TRUE(lan.reads(mResources::WORN));
	EXPECT_TRUE(lan.reads("Kiếm gỗ"));
	EXPECT_TRUE(lan.reads("Tấn công +10"));
}

TEST_F(Belongings, AThingIsSoldToOtherPlayersAndTheirsAreBought)
{
	world.command("give 12");
	const int cell = 4;
	enters(Item::UI_AUCTION_SALE);
	lan.presses(host::keyRight);
	goesDown();
	// A panel starts at its first cell, so the thing's number is also the number of steps to it.
	for (int i = 0; i < cell; i++)
		lan.presses(host::keyRight);
	chooses(mResources::SELECT);
	lan.presses(host::keyUp).presses(host::keyLeft).waits(3);
	goesDown();
	const auto field = Panels::top()->field();
	lan.clicks(field->x + 10, field->y + 10).types("720").waits(2);
	chooses(mResources::SELECT);
	chooses(mResources::SALE);
	EXPECT_TRUE(lan.reads("720"));
	chooses(mResources::YES);
	// The thing leaves the bag as soon as it is offered, not when somebody buys it.
	EXPECT_FALSE(bag()[cell]);
	EXPECT_FALSE(Panels::isOpen());
	EXPECT_EQ(belongings(), world.command("belongings"));

	world.command("go 20");
	lan.waits(200);
	constexpr int weapons = 2, dealer = 28;
	Service::gI().menu(dealer, 0, weapons);
	lan.waits(10);
	EXPECT_TRUE(lan.reads("lanhoa"));
	goesDown();
	// The same entry is chosen twice and the second time turns the order round. A smaller y is
	// higher up in the list.
	for (const char* first : {"720 ", "480 "}) { // the dearest first, then the cheapest
		chooses(mResources::SELECT);
		chooses(mResources::SORT);
		chooses("theo giá");
		const char* second = first[0] == '7' ? "480 " : "720 ";
		EXPECT_LT(lan.find(first)->y, lan.find(second)->y);
	}
	lan.clicks("480 ").waits(5);
	chooses(mResources::SELECT);
	chooses(mResources::BUY);
	EXPECT_TRUE(lan.reads("480"));
	chooses(mResources::YES);
	EXPECT_TRUE(lan.reads("/4")) << "the list is a new one";
	EXPECT_EQ(belongings(), world.command("belongings"));
	// The 720 asked for the player's own thing isn't among the coins; the 480 paid for the other
	// one is gone.
	EXPECT_EQ(OwnChar::items().xu, 100000 - 5000 - 480);
}

/** Thousands of things that a player does and a server says, in any order. */
struct AnyOrder {
	// The seed settles all the draws, so a failing run can be repeated with its number. Player and
	// world are kept as references and must outlive this.
	AnyOrder(Player& player, PracticeWorld& practice, int seed) : lan(player), world(practice), random(seed)
	{}

	// Both ends can be drawn.
	int any(int from, int to) { return std::uniform_int_distribution(from, to)(random); }

	void acts()
	{
		Service& ask = Service::gI();
		// Goes two past the 30 cells that belongings() lists, and often names an empty cell, so
		// requests that make no sense are sent as well.
		const int cell = any(0, 31);
		// One of eighteen numbers; using a thing has two of them and so comes twice as often as
		// the others.
		switch (any(0, 17)) {
		case 0: return ask.itemBagToBox(cell);
		case 1: return ask.itemBoxToBag(cell);
		case 2: return ask.bagSort();
		case 3: return ask.boxSort();
		case 4:
		case 5: return ask.useItem(cell);
		case 6: return ask.itemBodyToBag(any(0, 16));
		case 7: return ask.inputNumSplit(cell, any(0, 6));
		case 8: return ask.saleItem(cell, any(0, 4));
		case 9: return ask.throwItem(cell);
		case 10: return ask.buyItem(any(2, 35), any(0, 6), any(0, 3));
		// Includes zero and negative amounts, besides ones that may exceed what is there.
		case 11: return any(0, 1) ? ask.boxCoinIn(any(-5, 900)) : ask.boxCoinOut(any(-5, 900));
		case 12: return static_cast<void>(world.command(text("give ", any(12, 37), " ", any(1, 9))));
		case 13: return GameScr::doOpenUI(any(2, 51));
		case 14: return trades();
		case 15: return static_cast<void>(lan.presses(any(0, 1) ? host::keyDown : host::keyRight));
		case 16: return static_cast<void>(lan.presses(any(0, 3) ? host::keyF1 : host::keyF2));
		case 17: return static_cast<void>(lan.presses(host::keyReturn));
		}
	}

	/** With whoever stands there. */
	void trades()
	{
		// Each person has an even chance and the first one drawn ends the search: of two, the
		// first is asked in 1/2 of the calls, the second in 1/4, and nobody in the rest.
		for (const auto& person : GameScr::vCharInMap)
			if (any(0, 1))
				return Service::gI().tradeInvite(person->charID);
	}

	Player& lan;
	PracticeWorld& world;
	std::mt19937 random;
};

// Only the interface for the parameter is added, as the fixture already derives from testing::Test
// and TestWithParam would bring in a second one.
struct InAnyOrder : Belongings, testing::WithParamInterface<int> {};

TEST_P(InAnyOrder, BelongingsAreWhatTheServerKnows)
{
	lan.takesAnyPicture();
	// Asks for the box first, so that its cells can be compared from the first turn on.
	Service::gI().requestItem(Item::UI_BOX);
	lan.waits(3);
	AnyOrder anything(lan, world, GetParam());
	std::string last;
	int changes = 0;
	for (int turn = 0; turn < 200; turn++) {
		for (int i = 0; i < 3; i++)
			anything.acts();
		lan.waits(2);
		const std::string known = world.command("belongings");
		// While a question waits for its turn or has just gone out, the two lists may rightly
		// differ, so such a turn isn't judged. A difference in any other turn ends the run and
		// prints both.
		ASSERT_TRUE(!isAllTold() || belongings() == known) << turn << ": " << belongings() << "\n" << known;
		// Puts the new list in place of the last and counts the turn if they differ.
		changes += std::exchange(last, known) != known;
		// In turns 0, 50, 100 and 150 open dialogs and panels are cleared and the coins filled up,
		// so that one of them can't block the rest of the run or leave nothing to buy with.
		if (turn % 50 == 0) {
			GameCanvas::endDlg();
			GameScr::closeAllButLine(); // a trade stays until then
			world.command("money 100000 50000 500");
			lan.waits(2);
		}
	}
	// Without this the test could pass because hardly anything happened in its 600 actions.
	EXPECT_GT(changes, 100);
}

// The end of the range is left out: seeds 1 to 6.
INSTANTIATE_TEST_SUITE_P(Belongings, InAnyOrder, testing::Range(1, 7));

} // namespace
} // namespace vestarn
