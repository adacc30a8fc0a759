/*
 * Checks that the client stays in step with a server whose answers come late or not at all. The
 * tests set a delay or silence, act through Service, Combat or a panel while earlier requests are
 * under way, and look at what was sent and what UnderWay still holds. Afterwards settles() lets
 * the answers in, and several tests compare belongings(), the client's view, with the server's own
 * account of them. The last test does this with thousands of random acts, which Rush chooses. Time
 * is counted in steps, 25 to a second.
 */
#include <cstdlib>
#include <random>

#include "autoplay/ManualAuto.h"
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "chars/OwnChar.h"
#include "data/mResources.h"
#include "gamescreen/Combat.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "itempanels/Auction.h"
#include "itempanels/Bag.h"
#include "itempanels/Belongings.h"
#include "itempanels/TradePanel.h"
#include "itempanels/UnderWay.h"
#include "net/Service.h"
#include "panels/LuckyDraw.h"
#include "panels/Panel.h"
#include "panels/PanelState.h"
#include "support/Player.h"

namespace vestarn {
namespace {

/** Lan plays on a line on which answers take their time. */
struct SlowLine : testing::Test {
	SlowLine()
	{
		lan.takesAnyPicture().entersAs("lanhoa").waits(30);
		world.command("money 5000000 20000000 500");
		lan.waits(3);
	}

	// ASSERT leaves only the function it stands in, so after a refused gift the test itself goes
	// on, marked as failed.
	void gets(const std::string& gift)
	{
		ASSERT_FALSE(world.command("give " + gift).starts_with("error")) << gift;
	}

	static Array<Ref<Item>>& bag() { return OwnChar::items().bag; }

	// The first in the order of the cells, or null if there is none.
	static Ref<Item> find(int kind)
	{
		for (const auto& item : bag())
			if (item && item->template_->id == kind)
				return item;
		return nullptr;
	}

	/** Until the last answer has come and the last press has gone out. */
	void settles()
	{
		// The delay has to end before the waiting begins. The 200 steps are eight seconds, enough
		// for answers that were held back until now.
		world.isLate(0, 0);
		lan.waits(200);
	}

	PracticeWorld world;
	Player lan{world};
};

TEST_F(SlowLine, APressAfterASortIsForTheSameThing)
{
	constexpr int sword = 12, crystal = 3;
	gets("12");
	gets("3");
	lan.waits(3);
	// Both are held as objects, since their cells change with the sort.
	const Ref<Item> meant = find(crystal), other = find(sword);
	// Empties the first cell.
	Service::gI().throwItem(0);
	lan.waits(5); // the sort will move all of them
	world.isLate(800, 800);
	Service::gI().bagSort();
	lan.waits(4);
	// This cell is true only before the sort. Sent at once, the number could reach the server
	// after the sort and sell another thing.
	Service::gI().saleItem(meant->indexUI, 1);
	// With the four before, 14 steps or 560 milliseconds have passed, less than the 800 that the
	// answer to the sort takes.
	lan.waits(10);
	EXPECT_EQ(world.count("ITEM_SALE"), 0) << "it waits for the sort";
	settles();
	EXPECT_EQ(world.count("ITEM_SALE"), 1);
	EXPECT_FALSE(Bag::has(meant));
	EXPECT_TRUE(Bag::has(other));
	EXPECT_EQ(belongings(), world.command("belongings"));
}

TEST_F(SlowLine, TheLastPotionIsDrunkOnceWhateverLiesThereThen)
{
	const int cell = 0;
	// Sells until a single piece is left, looking again after each sale.
	while (bag()[cell]->quantity > 1) {
		Service::gI().saleItem(cell, bag()[cell]->quantity - 1);
		lan.waits(3);
	}
	const int kind = bag()[cell]->template_->id;
	ASSERT_EQ(bag()[cell]->template_->type, Item::TYPE_HP) << kind;
	world.isLate(500, 500);
	// The server may have emptied the cell while the client still shows the potion in it, so the
	// sword can land there. A second request for this cell would then use the sword.
	Combat::doUseHP();
	lan.waits();
	gets("12"); // a sword, which would be worn and locked
	lan.waits();
	Combat::doUseHP();
	settles();
	EXPECT_EQ(world.count("ITEM_USE"), 1);
	EXPECT_TRUE(find(12));
	EXPECT_EQ(belongings(), world.command("belongings"));
}

/** Something else may lie in the cell of the last one, but not in that of a stack that is left. */
TEST_F(SlowLine, OnlyTheLastPiecesAreHeldForLong)
{
	constexpr int last = 2;
	const Ref<Item> potions = bag()[0];
	Service::gI().saleItem(0, potions->quantity - last);
	lan.waits(5);
	ASSERT_EQ(potions->quantity, last);
	world.command("silent");
	// No answer comes, so the client still counts two pieces. The first use is held for 20 steps
	// and free by 40, as one piece would be left. The second might be the last one if the first
	// was taken, so it is still held after 80 steps and free only by 100.
	for (const int steps : {20, 80}) { // for five seconds the server may take both
		Service::gI().useItem(0);
		lan.waits(steps);
		EXPECT_TRUE(UnderWay::has(potions)) << steps;
		lan.waits(20);
		EXPECT_FALSE(UnderWay::has(potions)) << steps;
	}
	EXPECT_EQ(world.count("ITEM_USE"), 2);
}

/** By hand and by itself: nobody falls beside a full stack because the server says nothing of the last one.
 */
TEST_F(SlowLine, WhoeverIsThirstyTakesTheNextStackWhenAnAnswerIsLate)
{
	constexpr int last = 0, full = 7;
	Service::gI().saleItem(last, bag()[last]->quantity - 1);
	// Tells the client of a stack of 20 of the same kind in cell 7.
	world.command(text("send ITEM_BAG_ADD b:", full, " s:", bag()[last]->template_->id, " z:1 z:0 s:20"));
	lan.waits(5);
	for (const bool isByItself : {false, true}) {
		SCOPED_TRACE(isByItself);
		// These are 5.2 seconds, longer than a last piece is held.
		lan.waits(130); // nothing is under way
		world.command("silent");
		// Starts the count anew, or the second round would begin with the two requests of the
		// first.
		world.hears();
		Char::getMyChar()->cHP = 10;
		OwnChar::isAHP = isByItself;
		// Drinks by a press or lets the switch do it, then waits 12 steps. After 24 steps there is
		// still one request. By the third call more than a second has passed, and the potion must
		// come from the full stack.
		const auto drinks = [&] {
			if (!isByItself)
				Combat::doUseHP();
			lan.waits(12);
			return world.count("ITEM_USE");
		};
		EXPECT_EQ(drinks(), 1);
		EXPECT_EQ(drinks(), 1) << "the answer may be on its way";
		lan.waits(5);
		EXPECT_EQ(drinks(), 2);
		EXPECT_EQ(world.last("ITEM_USE")["cell"], std::to_string(full));
		// The switch is static and would go on drinking in what follows.
		OwnChar::isAHP = false;
	}
}

/** Alone or beside a task. */
struct NeedsOnASlowLine : SlowLine, testing::WithParamInterface<bool> {};

/** The answer may say that no other is needed. */
TEST_P(NeedsOnASlowLine, AreMetByOnePotionOrMealEach)
{
	Char& me = *Char::getMyChar();
	// isOn refers to the switch itself, which is why the loop can set it although the cases are
	// const.
	const struct {
		const char* name;
		bool& isOn;
		std::function<void()> need;
	} cases[] = {
		{"health", OwnChar::isAHP, [&] { me.cHP = 1; }},
		{"chakra", OwnChar::isAMP, [&] { me.cMP = 1; }},
		{"hunger", OwnChar::isAFood, [] {}},
	};
	OwnChar::aFoodValue = 1;
	if (GetParam())
		FreeMobTreoAuto::toggle();
	for (const auto& [name, isOn, need] : cases) {
		SCOPED_TRACE(name);
		world.isLate(3'500, 3'500);
		world.hears();
		need();
		isOn = true;
		// Eight seconds, while an answer takes three and a half. A second request would show
		// either impatience during the wait or a need that the answer had already met.
		lan.waits(200);
		EXPECT_EQ(world.count("ITEM_USE"), 1);
		isOn = false;
		settles();
	}
}
// Runs the test twice: with false alone, with true beside the task.
INSTANTIATE_TEST_SUITE_P(Tasks, NeedsOnASlowLine, testing::Bool());

/** What has been answered takes no refusal that is meant for another. */
TEST_F(SlowLine, WhatTheServerHasTakenOrOpenedIsAnswered)
{
	constexpr int potions = 0, cell = 4;
	const auto use = [] { Service::gI().useItem(cell); };
	// Each answer shows in its own way that the request about cell 4 was dealt with, though it
	// isn't a plain reply to the use of an item.
	const struct {
		const char* answer;
		std::function<void()> ask;
	} cases[] = {
		{"USE_BOOK_SKILL b:4 s:1", use},
		{"sub -91 b:60 b:4", use}, // a larger bag
		{"SEND_ITEM_TO_AUCTION b:4 i:5", [] { Service::gI().sendToSaleItem(bag()[cell], 100); }},
		{"OPEN_UI b:14", use},
		{"OPEN_MENU_ID U: b:1 U:Mở s:5", use},
		{"OPEN_TEXT_BOX_ID U:Tên s:5", use},
		{"MARRO_SEASON b:0", use},
	};
	for (const auto& [answer, ask] : cases) {
		SCOPED_TRACE(answer);
		// Fills the cell anew, since the case before may have taken the thing out of it.
		world.command("send ITEM_BAG_ADD b:4 s:3 z:0 z:0 s:1");
		lan.waits(3);
		ASSERT_TRUE(bag()[cell]);
		// Keeps the server from answering either request by itself, so that both are open when the
		// chosen answer is sent.
		world.command("silent");
		ask();
		Service::gI().useItem(potions);
		lan.waits(2);
		world.command("silent off");
		ASSERT_TRUE(world.command(text("send ", answer)).starts_with("sent"));
		lan.waits(2);
		EXPECT_FALSE(UnderWay::has(bag()[cell]));
		EXPECT_TRUE(UnderWay::has(bag()[potions]));
		// A refusal names no cell. The request about cell 4 was the earlier one, so if it still
		// counted as open, the refusal could go to it and the potions would stay held.
		world.command("send SERVER_MESSAGE U:\"Chưa dùng được\"");
		lan.waits(2);
		EXPECT_FALSE(UnderWay::has(bag()[potions]));
		GameCanvas::endDlg();
		GameScr::resetButton();
		lan.waits(2);
	}
}

TEST_F(SlowLine, OnlyTheBenchThatMeltsTakesTheCrystal)
{
	// The crystals must melt with success, or there would be nothing made to look for.
	world.command("luck good");
	gets("3 2");
	lan.waits(3);
	const Ref<Item> one = find(3);
	world.isLate(900, 900);
	// The two crystals lie side by side, so the second is in the next cell.
	Service::gI().crystalCollect({one, bag()[one->indexUI + 1]});
	lan.waits();
	// Another bench opens one step after the request, while its answer is still 900 milliseconds
	// away. The new crystal then arrives with the wrong bench open, which must not take hold of
	// it.
	world.command(text("shop ", int{Item::UI_GIAO_DO}));
	lan.waits(60);
	const Ref<Item> made = find(4);
	ASSERT_TRUE(made);
	EXPECT_FALSE(find(3)) << "used up";
	EXPECT_TRUE(Panels::isOpen());
	EXPECT_FALSE(Panels::hold(made)) << "it would be handed over";
	settles();
	EXPECT_EQ(belongings(), world.command("belongings"));
}

TEST_F(SlowLine, ATradeThatIsClosedWhileItEndsLeavesNoGhosts)
{
	gets("12");
	lan.waits(3);
	const Ref<Item> given = find(12);
	// Invites one person after another until a trade opens, as not everybody has to accept.
	const auto opens = [&] {
		for (const auto& person : GameScr::vCharInMap) {
			Service::gI().tradeInvite(person->charID);
			lan.waits(3);
			if (Panels::find<TradePanel>())
				return true;
		}
		return false;
	};
	ASSERT_TRUE(opens());
	const auto trade = Panels::find<TradePanel>();
	trade->offer(given);
	trade->lock();
	// Accepting is possible only some time after the lock, so more than six seconds pass here.
	lan.waits(160);
	ASSERT_TRUE(trade->mayAccept());
	world.isLate(700, 700);
	trade->accept();
	lan.waits();
	// One step after accepting, long before the answer. The sword must stay held although the
	// panel is gone, because the server may already have given it away.
	trade->close();
	EXPECT_TRUE(UnderWay::has(given));
	settles();
	EXPECT_FALSE(Bag::has(given));
	EXPECT_EQ(belongings(), world.command("belongings"));
}

TEST_F(SlowLine, AnAuctionThatWasClosedStaysClosed)
{
	constexpr int seller = 28;
	world.isLate(800, 800);
	Auction::open();
	lan.waits(3);
	// Escape comes three steps after the request. The page arrives during the 40 steps, which are
	// 1.6 seconds, and must not open the panel again.
	lan.presses(host::keyEscape).waits(40);
	EXPECT_EQ(world.count("MENU"), 1) << "the page has come";
	EXPECT_FALSE(Panels::isOpen());
	// The same page asked for through the seller: that it was closed before must not count against
	// this request.
	Service::gI().menu(seller, 0, 0);
	lan.waits(40);
	EXPECT_TRUE(Panels::isOpen()) << "asked for again";
}

TEST_F(SlowLine, AnAuctionThatWasClosedForgetsEveryPageThatItAskedFor)
{
	world.isLate(800, 800);
	Auction::open();
	lan.waits(3);
	// Turning the page sends a second request while the first is open. Forgetting only one of them
	// would let the other page open the panel.
	lan.presses(host::keyRight).waits(3);
	lan.presses(host::keyEscape).waits(60);
	EXPECT_EQ(world.count("MENU"), 2) << "both pages have come";
	EXPECT_FALSE(Panels::isOpen());
}

/** Neither an auction nor a draw whose answer never came swallows the next one. */
TEST_F(SlowLine, WhatSomebodysMenuOffersOpens)
{
	const char* const draw = "send ALERT_MESSAGE U:typemoi U:Quay s:31 U:100 s:0 U:0 s:2 U:Lan b:0 U:";
	const struct {
		std::function<void()> askInVain;
		const char* answer;
	} cases[] = {{[&] {
					  world.command("silent");
					  Auction::open();
				  },
				  "send LOAD_ITEM_AUCTION b:0 i:0"},
				 {[&] {
					  // This draw really opens first. Only the news that it then asks for stay
					  // unanswered.
					  world.command(draw);
					  lan.waits(2);
					  world.command("silent"); // it asks for news by itself
				  },
				  draw}};
	for (const auto& [askInVain, answer] : cases) {
		SCOPED_TRACE(answer);
		askInVain();
		lan.waits(50);
		lan.presses(host::keyEscape).waits(2);
		world.command("silent off");
		EXPECT_FALSE(Panels::isOpen());
		// Here the menu comes from the server, so the client can't tell beforehand what the entry
		// will open. An answer that was waited for in vain must not make it drop this one.
		world.command("send OPEN_UI_NEWMENU U:\"Gian hàng\"");
		lan.waits(10);
		lan.clicks("Gian hàng").waits(40);
		world.command(answer);
		lan.waits(3);
		EXPECT_TRUE(Panels::isOpen());
		GameScr::resetButton();
	}
}

TEST_F(SlowLine, ADrawThatWasClosedStaysClosedWhileMoreNewsOfItCome)
{
	const char* const draw = "send ALERT_MESSAGE U:typemoi U:Quay s:31 U:100 s:0 U:0 s:2 U:Lan b:0 U:";
	world.command("silent");
	// Two presses make two requests. The first news open the draw and Escape closes it, so the
	// second must find it closed and leave it so.
	for (int press = 0; press < 2; press++)
		LuckyDraw::domenuLucky_Draw();
	lan.waits(2);
	world.command("silent off");
	for (const bool isOpen : {true, false}) {
		world.command(draw);
		lan.waits(2);
		EXPECT_EQ(Panels::isOpen(), isOpen);
		lan.presses(host::keyEscape).waits(2);
	}
	// A new press is a new wish and opens it again.
	LuckyDraw::domenuLucky_Draw();
	lan.waits(20);
	EXPECT_TRUE(Panels::isOpen());
}

TEST_F(SlowLine, ADrawWhoseNewsAreLostAsksForThemAgain)
{
	world.command("send ALERT_MESSAGE U:typemoi U:Quay s:600 U:100 s:0 U:0 s:2 U:Lan b:0 U:");
	world.command("silent");
	world.hears();
	// Twelve seconds of the 600 pass: 588 are left, which is 9 * 60 + 48, or 09:48. One second
	// less is accepted too.
	lan.waits(12 * 25);
	EXPECT_EQ(world.count("OPEN_TEXT_BOX_ID"), 2);
	EXPECT_TRUE(lan.reads("09:47") || lan.reads("09:48")) << "it counts on meanwhile";
}

/** Thousands of things that a player does at once, in any order, while the server is still at the last ones.
 */
struct Rush {
	explicit Rush(Player& player, PracticeWorld& practice) : lan(player), world(practice) {}

	// Both ends are included.
	int any(int from, int to) { return std::uniform_int_distribution(from, to)(random); }

	/** Never of the kinds that she wants to keep. */
	int cell()
	{
		const auto& bag = OwnChar::items().bag;
		const int cell = any(0, bag.length() - 1);
		// -1 is no cell, and an empty cell may be returned as well, so the requests are also tried
		// with nothing to act on.
		return bag[cell] && bag[cell]->template_->id == treasure ? -1 : cell;
	}

	Array<Ref<Item>> some(int kind, int most)
	{
		// Always as long as asked for, with null in the places left over, so crafts are also tried
		// with too little. A kind below zero stands for any crystal.
		Array<Ref<Item>> found(most);
		int count = 0;
		for (const auto& item : OwnChar::items().bag)
			if (item && count < most && (kind < 0 ? item->isTypeCrystal() : item->template_->id == kind))
				found[count++] = item;
		return found;
	}

	Ref<Item> equipment()
	{
		for (const auto& item : OwnChar::items().bag)
			if (item && item->isTypeBody() && item->template_->id != treasure && any(0, 1))
				return item;
		return nullptr;
	}

	void crafts()
	{
		Service& ask = Service::gI();
		switch (any(0, 6)) {
		case 0: return ask.crystalCollect(some(-1, any(2, 5)));
		case 1: return ask.crystalCollectLock(some(-1, any(2, 5)));
		case 2: return ask.upgradeItem(equipment(), some(-1, any(1, 5)), any(0, 1));
		case 3: return ask.splitItem(equipment());
		case 4: return ask.luyenthach(some(455, 9));
		case 5:
			// Called only with a piece of equipment, whereas upgradeItem and splitItem above may
			// get null.
			if (const auto item = equipment())
				ask.tinhluyen(item, some(455, 3));
			return;
		case 6: return ask.giaodo(some(143, 2));
		}
	}

	/** With somebody who takes any offer; sometimes it is closed while its end is under way. */
	void trades()
	{
		const auto trade = Panels::find<TradePanel>();
		if (!trade) {
			for (const auto& person : GameScr::vCharInMap)
				if (any(0, 1))
					return Service::gI().tradeInvite(person->charID);
			return;
		}
		// The bag is read directly here, so -1 becomes cell 0. Since the treasure may lie there,
		// its kind is checked once more below.
		const Ref<Item> thing = OwnChar::items().bag[std::max(cell(), 0)];
		// A fitting thing is offered two times out of three. Otherwise the trade is locked, which
		// lets it come to an end.
		if (trade->mayOffer() && thing && !thing->isLock && thing->template_->id != treasure && any(0, 2))
			trade->offer(thing);
		else if (trade->mayOffer())
			trade->lock();
		else if (trade->mayAccept()) {
			trade->accept();
			accepted++;
			if (any(0, 1))
				trade->close();
		}
		GameCanvas::endDlg();
	}

	void acts()
	{
		Service& ask = Service::gI();
		// An open trade moves on with each call, otherwise one begins in one call of 61. Another
		// act follows either way, so the bag also changes while a trade is open.
		if (Panels::find<TradePanel>() || any(0, 60) == 0)
			trades();
		// Nineteen equal chances. Acts with two numbers, such as using an item or crafting, come
		// twice as often.
		switch (any(0, 18)) {
		case 0: return ask.itemBagToBox(cell());
		case 1: return ask.itemBoxToBag(any(0, 29));
		case 2: return ask.bagSort();
		case 3: return ask.boxSort();
		case 4:
		case 5: return ask.useItem(cell());
		case 6: return ask.itemBodyToBag(any(0, 16));
		case 7: return ask.inputNumSplit(cell(), any(1, 6));
		case 8: return ask.saleItem(cell(), any(1, 2));
		case 9: return ask.throwItem(cell());
		case 10: return ask.buyItem(any(2, 35), any(0, 6), any(1, 3));
		// The range starts below zero, so amounts that make no sense are tried too.
		case 11: return any(0, 1) ? ask.boxCoinIn(any(-5, 900)) : ask.boxCoinOut(any(-5, 900));
		case 12:
		case 13: {
			// 455 stands here three times and so makes up 3 of 14 gifts, because luyenthach wants
			// nine of them at once.
			constexpr int gifts[] = {0, 1, 2, 3, 4, 12, 143, 154, 156, 455, 455, 455, 20, 22};
			return static_cast<void>(
				world.command(text("give ", gifts[any(0, std::size(gifts) - 1)], " ", any(1, 4))));
		}
		case 14:
		case 15: return crafts();
		case 16: return GameScr::doOpenUI(any(2, 51));
		case 17: return static_cast<void>(lan.presses(any(0, 1) ? host::keyDown : host::keyRight));
		case 18: return any(0, 1) ? Combat::doUseHP() : Combat::doUseMP();
		}
	}

	static constexpr int treasure = 158;
	int accepted = 0;

	Player& lan;
	PracticeWorld& world;
	// The seed is fixed, so the generator gives the same numbers in each run of the test.
	std::mt19937 random{11};
};

/** So many minutes of the game's time: SLOW_LINE_MINUTES, else two. */
TEST_F(SlowLine, ClientAndServerAgreeInTheEndAndNothingElseIsTouched)
{
	const char* const wanted = std::getenv("SLOW_LINE_MINUTES");
	const int minutes = wanted ? std::atoi(wanted) : 2;
	constexpr int stepsOfARun = 20 * 25; // twenty seconds
	Rush rush(lan, world);
	gets(text(Rush::treasure, " 1"));
	Service::gI().requestItem(Item::UI_BOX);
	lan.waits(5);
	ASSERT_TRUE(find(Rush::treasure));
	// Three runs of twenty seconds make a minute, so two minutes are six runs.
	for (int run = 0; run < minutes * 3; run++) {
		// The delay lies between 80 and 1000 milliseconds, then between 0 and 1000, then at
		// exactly 1000. This changes in threes and the last argument of isLate in twos, so six
		// runs meet each combination once.
		const int least = run % 3 == 0 ? 80 : run % 3 == 1 ? 0 : 1000;
		world.isLate(least, 1000, run % 2 == 1);
		// 167 rounds of three steps with none to two acts each, about 167 acts in a run.
		for (int step = 0; step < stepsOfARun; step += 3) {
			for (int i = rush.any(0, 2); i > 0; i--)
				rush.acts();
			lan.waits(3);
		}
		settles();
		GameCanvas::endDlg();
		// Gives the two sides time to agree. The check after it then reports how they differ if
		// they don't.
		lan.waitsFor([&] { return belongings() == world.command("belongings"); }); // on a busy machine
		ASSERT_EQ(belongings(), world.command("belongings")) << "after run " << run;
		ASSERT_TRUE(find(Rush::treasure)) << "touched in run " << run;
		// Open questions must not pile up from run to run.
		ASSERT_TRUE(GameScr::gI().questions.size() < 20) << GameScr::gI().questions.size();
		// After each third run the money is renewed and the bag emptied from cell 6 on, except for
		// the treasure. No delay is set at this point, so a few steps are enough.
		if (run % 3 == 2) { // room for more
			world.command("money 5000000 20000000 500");
			for (int cell = 6; cell < bag().length(); cell++)
				if (bag()[cell] && bag()[cell]->template_->id != Rush::treasure)
					Service::gI().throwItem(cell);
			lan.waits(5);
		}
	}
	// Makes sure that chance brought some trades to their end, or the agreement would say nothing
	// about them.
	EXPECT_GT(rush.accepted, 0) << "trades";
}

} // namespace
} // namespace vestarn
