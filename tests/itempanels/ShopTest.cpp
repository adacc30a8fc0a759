/*
 * Buys, sells and browses in shops opened by a command to the practice server, and checks the
 * texts that describe an item. The shop tests open a panel, move over its grid with keys, choose
 * captions, and then look at the number and the fields of the requests that reached the world.
 * Several of them are about what the client keeps: details and goods that were asked for, and the
 * very item that a question was about. The last test builds a sword by hand and checks its lines
 * without opening a shop.
 */
#include "chars/CharItems.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "itempanels/Bag.h"
#include "itempanels/ItemInfo.h"
#include "net/Service.h"
#include "practice/Tables.h"
#include "shell/mFont.h"
#include "support/Player.h"

namespace vestarn {
namespace {

/** Lan stands in the village, and shops open wherever she is. */
struct Shop : testing::Test {
	Shop() { lan.entersAs("lanhoa").waits(100); }

	void enters(int panel)
	{
		world.command(text("shop ", panel));
		lan.waits(5);
	}

	/** The shop's menus and dialogs take their time. */
	void chooses(const std::string& entry) { lan.clicks(entry).waits(40); }

	// Lists the names in the order of the practice table. The place of a name in the result is the
	// index that a purchase of it must carry.
	static std::vector<std::string> goodsOf(int panel)
	{
		std::vector<std::string> names;
		for (const auto& row : practice::shopRows())
			if (row.panel == panel)
				names.emplace_back(practice::item(row.item)->name);
		return names;
	}

	PracticeWorld world;
	Player lan{world};
};

TEST_F(Shop, WhatIsShownIsWhatIsBoughtInWhateverOrderItCame)
{
	enters(Item::UI_GROCERY);
	lan.presses(host::keyDown);
	const auto goods = goodsOf(Item::UI_GROCERY);
	// At least six, which is one full row of the grid.
	ASSERT_GT(goods.size(), 5U);
	for (std::size_t i = 0; i < goods.size(); i++) {
		// The details come from the server, so the name may take a while to appear.
		EXPECT_TRUE(lan.waitsForText(goods[i])) << i;
		chooses(mResources::BUY);
		chooses(mResources::BUY);
		EXPECT_EQ(world.last("ITEM_BUY")["index"], text(i)) << goods[i];
		GameCanvas::endDlg();
		// Rows have six cells. After i = 5, down leads from cell 5 to cell 11, and five steps left
		// lead back to cell 6, the next one in order.
		lan.presses(i % 6 == 5 ? host::keyDown : host::keyRight);
		for (int back = 0; i % 6 == 5 && back < 5; back++)
			lan.presses(host::keyLeft);
	}
}

TEST_F(Shop, SeveralAreBoughtAtOnce)
{
	enters(Item::UI_STACK);
	lan.presses(host::keyDown);
	chooses(mResources::BUY);
	chooses(mResources::BUYS);
	lan.types("12").clicks(mResources::ACCEPT).waits(2);
	EXPECT_EQ(world.last("ITEM_BUY")["quantity"], "12");
}

TEST_F(Shop, TwentyFiveAreBoughtInTenSecondsByKeys)
{
	enters(Item::UI_GROCERY);
	lan.presses(host::keyDown).presses(host::keyF1).waits(20);
	lan.presses(host::keyEscape).waits(10); // only the first menu slides in
	// One purchase waits 3 + 3 = 6 steps, so 25 take 150 steps, or six seconds at 25 steps a
	// second. The count shows that no press was lost or taken twice.
	for (int bought = 0; bought < 25; bought++) {
		lan.presses(host::keyF1).waits(3);
		lan.presses(host::keyReturn).waits(3);
	}
	EXPECT_EQ(world.count("ITEM_BUY"), 25);
}

TEST_F(Shop, DetailsAreAskedForOnceAndAgainWhenNoAnswerComes)
{
	enters(Item::UI_GROCERY);
	// The server still counts what it hears but gives no answer.
	world.command("silent");
	lan.presses(host::keyDown).waits(50);
	// Coming back to the first item asks nothing, as its question is still fresh. Only after the
	// next 100 steps is it put again, which makes three.
	lan.presses(host::keyRight).presses(host::keyLeft).waits(20);
	EXPECT_EQ(world.count("REQUEST_ITEM_INFO"), 2) << "one for each of the two";
	lan.waits(100);
	EXPECT_EQ(world.count("REQUEST_ITEM_INFO"), 3);
	world.command("silent off");
	// The fourth request is answered, and 200 more steps must bring no fifth.
	EXPECT_TRUE(lan.waitsForText("15 xu"));
	lan.waits(200);
	EXPECT_EQ(world.count("REQUEST_ITEM_INFO"), 4) << "all is known";
}

TEST_F(Shop, OpenedTwiceItAsksOnceAndAnewAfterTheNextLogin)
{
	enters(Item::UI_STORE);
	lan.presses(host::keyF2);
	enters(Item::UI_STORE);
	EXPECT_EQ(world.count("REQUEST_ITEM"), 1);
	// Breaks the connection. Goods kept from before it must not outlive the new login, so the same
	// shop asks a second time.
	world.command("drop");
	lan.waits(5);
	lan.clicks("OK").waits();
	lan.clicks("Chơi tiếp").waits(20);
	lan.clicks("lanhoa").waits(20);
	enters(Item::UI_STORE);
	EXPECT_EQ(world.count("REQUEST_ITEM"), 2);
}

TEST_F(Shop, EachTurnOfTheStoresPagesShowsWhatIsSoldNow)
{
	enters(Item::UI_STORE);
	lan.presses(host::keyRight).waits(5);
	lan.presses(host::keyLeft).waits(5);
	// One for the opening and one for each turn, though the page that the left key returns to was
	// shown before.
	EXPECT_EQ(world.count("REQUEST_ITEM"), 3);
}

TEST_F(Shop, TheAuctionShowsItsBestOffersFirstAndCanBeLeftWhenAllAreSold)
{
	// Twelve offers with prices from 701 to 712, the dearest last. Sorted by price, 712 has to
	// come first, with the choice on 1/12.
	std::string offers = "send LOAD_ITEM_AUCTION b:0 i:12";
	for (int i = 1; i <= 12; i++)
		offers += text(" i:", i, " i:9000 s:1 U:Lan i:", 700 + i, " s:194");
	world.command(offers);
	lan.waits(5);
	lan.presses(host::keyDown).waits(5);
	chooses(mResources::SELECT);
	chooses(mResources::SORT);
	chooses("theo giá");
	EXPECT_TRUE(lan.reads("712 "));
	EXPECT_TRUE(lan.reads("1/12"));

	// An empty list has no cell to stand on, but the keys must still lead up and over to the next
	// tab.
	world.command("send LOAD_ITEM_AUCTION b:0 i:0");
	lan.waits(5);
	lan.presses(host::keyUp).presses(host::keyRight).waits(5);
	EXPECT_TRUE(lan.reads(mResources::MENUSTANDS[1]));
}

TEST_F(Shop, AQuestionIsNeverAnsweredForAnotherItem)
{
	enters(Item::UI_WEAPON);
	lan.presses(host::keyRight).presses(host::keyDown);
	auto& bag = OwnChar::items().bag;
	// With a single piece, the sale goes straight to yes or no.
	bag[0]->quantity = 1;
	lan.waits(2);
	chooses(mResources::SALE);
	ASSERT_TRUE(lan.reads(mResources::YES));
	// The copy looks the same but is another object. The question remembers the object and not the
	// cell, so the yes sells nothing. Asked anew, it sells the copy.
	bag[0] = bag[0]->clone(); // the server has put something else there
	chooses(mResources::YES);
	EXPECT_EQ(world.count("ITEM_SALE"), 0);

	chooses(mResources::SALE);
	chooses(mResources::YES);
	EXPECT_EQ(world.last("ITEM_SALE")["cell"], "0");
}

TEST_F(Shop, WhatWasWornAtTheLoginIsSoldOnceItIsTakenOff)
{
	// Held from before it is taken off: the same object moves to the bag, and its indexUI then
	// tells how many steps right it lies.
	const Ref<Item> sword = OwnChar::items().body[Item::TYPE_VUKHI];
	ASSERT_TRUE(sword);
	Service::gI().itemBodyToBag(Item::TYPE_VUKHI);
	lan.waits(5);
	enters(Item::UI_WEAPON);
	lan.presses(host::keyRight).presses(host::keyDown);
	for (int i = 0; i < sword->indexUI; i++)
		lan.presses(host::keyRight);
	lan.waits(2);
	chooses(mResources::SALE);
	chooses(mResources::YES);
	EXPECT_EQ(world.last("ITEM_SALE")["cell"], text(sword->indexUI));
	EXPECT_FALSE(Bag::has(sword));
}

/** A line by its beginning, or none. */
const TextBox::Line* lineOf(const MyVector<TextBox::Line>& lines, const std::string& beginning)
{
	// The result points into the given lines and lasts only as long as they do. A temporary list
	// may be passed if the pointer is looked at within the same expression.
	const auto line =
		std::ranges::find_if(lines, [&](const auto& each) { return each.text.starts_with(beginning); });
	return line == lines.end() ? nullptr : &*line;
}

TEST_F(Shop, OptionsAndNeedsHaveTheirColours)
{
	Item sword;
	sword.template_ = ItemTemplates::get(12); // from level 5
	sword.typeUI = Item::UI_BAG;
	sword.expires = -1;
	// Between the two thresholds: at 8 the option of type 4 is already green, while that of type 5
	// waits for 12 and stays silver.
	sword.upgrade = 8;
	const auto option = [&](const std::string& name, int type) {
		const auto kind = make<ItemOptionTemplate>();
		kind->name = name;
		kind->type = type;
		const auto one = make<ItemOption>();
		one->optionTemplate = kind;
		sword.options.addElement(one);
	};
	option("always", 1);
	option("hidden", 2);
	option("from 8", 4);
	option("from 12", 5);

	const auto lines = linesAbout(sword);
	const std::pair<std::string, const Ref<mFont>&> cases[] = {
		{"Kiếm thép +8", mFont::tahoma_7b_yellow}, {mResources::LEVELNEED, mFont::tahoma_7_red},
		{"always", mFont::tahoma_7_green},         {"hidden", mFont::tahoma_7_silver},
		{"from 8", mFont::tahoma_7_green},         {"from 12", mFont::tahoma_7_silver},
	};
	for (const auto& [line, font] : cases) {
		ASSERT_TRUE(lineOf(lines, line)) << line;
		EXPECT_TRUE(lineOf(lines, line)->font == font) << line;
	}
	EXPECT_EQ(std::ranges::count(lines, mResources::LINE[1], &TextBox::Line::text), 1) << "said once";

	EXPECT_FALSE(lineOf(lines, mResources::MAX_OPTIONS));
	// Nothing but the place where the sword is shown changes, and that alone adds the line.
	sword.typeUI = Item::UI_LUCKY_SPIN;
	EXPECT_TRUE(lineOf(linesAbout(sword), mResources::MAX_OPTIONS)) << "a prize is the best of its kind";
}

} // namespace
} // namespace vestarn
