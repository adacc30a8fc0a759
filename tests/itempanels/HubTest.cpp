/*
 * Plays a logged-in character against a practice server and checks the pages about a character:
 * turning them, wearing and taking off things, spending points, looking at others and riding. Each
 * of these tests gets a fresh world and player. It drives the client by keys, taps and captions,
 * lets steps pass so that answers and menus can arrive, and then compares what can be read on the
 * screen, the client's own Char and the requests that the world has counted. The last test needs
 * no world and checks two number formats alone.
 */
#include "itempanels/Hub.h"
#include "chars/CharItems.h"
#include "chars/CharLooks.h"
#include "chars/CharMounts.h"
#include "chars/CharPoints.h"

#include "chars/Char.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/Menu.h"
#include "gamescreen/Combat.h"
#include "gamescreen/World.h"
#include "itempanels/HubInformation.h"
#include "net/Service.h"
#include "panels/Panel.h"
#include "panels/PanelState.h"
#include "support/Player.h"

namespace vestarn {
namespace {

/** Lan stands in the village and looks at herself. */
struct HubTest : testing::Test {
	HubTest() { lan.entersAs("lanhoa").waits(100); }

	// Looks the character up at each call, so it may be used only after the login in the
	// constructor.
	static Char& me() { return *Char::getMyChar(); }

	/** Menus and dialogs take their time. */
	void chooses(const std::string& caption) { lan.clicks(caption).waits(40); }

	/** Into the number dialog that is open. */
	void answers(const std::string& number)
	{
		lan.types(number).clicks(mResources::ADD);
		lan.waits(5);
	}

	// The world stands before the player who is built from it: it is made first and destroyed
	// last.
	PracticeWorld world;
	Player lan{world};
};

TEST_F(HubTest, KeysGoRoundThePagesAndTapsLeadToEach)
{
	Hub::openOwn({Hub::information});
	lan.waits(2);
	EXPECT_EQ(world.count("VIEW_INFO"), 1) << "the server knows more of the own character";
	// The round began on the information page and the seventh press comes back to it, so the loop
	// closes the circle.
	const std::string inOrder[] = {"Trang bị", "Hành trang", "Kỹ năng", "Tiềm năng",
								   "Thú cưỡi", "Vĩ thú",     "Chỉ số"};
	for (const std::string& page : inOrder) {
		lan.presses(host::keyRight).waits(2);
		EXPECT_TRUE(lan.reads(page)) << page;
	}
	EXPECT_TRUE(lan.reads("THÔNG TIN CƠ BẢN"));
	lan.presses(host::keyLeft).waits(2);
	EXPECT_TRUE(lan.reads("Chưa có Vĩ thú"));
	// The first pair settles the type of the list, which lets the others be plain braces. The
	// second text of a pair stands on the page that the tap has to bring up.
	for (const auto& [tab, shows] : {std::pair("Phát triển", "Điểm kỹ năng"),
									 {"Tiềm năng", "Điểm tiềm năng"},
									 {"Đồng hành", "Tên thú cưỡi"},
									 {"Túi đồ", "Lượng"},
									 {"Tổng quan", "Hỏa chống"},
									 {"Nâng cao", "PHÒNG THỦ"},
									 {"Thành tích", "Điểm hoạt động"}}) {
		lan.clicks(tab).waits(2);
		EXPECT_TRUE(lan.reads(shows)) << tab;
	}
	lan.presses(host::keyF2).waits(2);
	EXPECT_FALSE(Panels::isOpen());
}

TEST_F(HubTest, ThingsAreWornAndTakenOff)
{
	const int plain = me().looks->body;
	// May be empty. The swap below is then still checked, as an empty Ref must lie in the cell
	// that the armour left.
	const Ref<Item> before = me().items->body[Item::TYPE_AO];
	world.command("experience 20000");
	world.command("give 28"); // for men of level 5
	lan.waits(100);           // it is told on the map
	Hub::openOwn({Hub::bag});
	lan.waits(2);
	// The gift lands in cell 4: down enters the grid at cell 0, and four steps to the right lead
	// there.
	constexpr int cell = 4;
	const Ref<Item> armour = me().items->bag[cell];
	lan.presses(host::keyDown);
	for (int i = 0; i < cell; i++)
		lan.presses(host::keyRight);
	lan.waits(5);
	// Stops here if another thing is chosen, since the clicks below would use that one.
	ASSERT_TRUE(lan.reads(armour->template_->name));
	chooses(mResources::SELECT);
	chooses(mResources::USE);
	chooses(mResources::YES); // it will be locked
	EXPECT_TRUE(me().items->body[Item::TYPE_AO] == armour);
	EXPECT_TRUE(me().items->bag[cell] == before) << "in its place";
	EXPECT_EQ(me().looks->body, armour->template_->part) << "the figure shows it";

	Hub::openOwn({Hub::equipment});
	lan.presses(host::keyDown).presses(host::keyDown).waits(5);
	ASSERT_TRUE(lan.reads(armour->template_->name));
	chooses(mResources::SELECT);
	chooses("Cất vào"); // in two lines
	EXPECT_FALSE(me().items->body[Item::TYPE_AO]);
	EXPECT_EQ(me().looks->body, plain);
}

TEST_F(HubTest, TheSecondSetHasPlacesOfItsOwn)
{
	Hub::openOwn({Hub::equipment});
	lan.waits(2);
	chooses(mResources::tbi2);
	// Cell 16 of the one array of worn things belongs to the second set. The request has to carry
	// this number and not the place on the page.
	const Ref<Item> hat = me().items->body[16];
	ASSERT_TRUE(hat);
	lan.presses(host::keyDown).waits(5);
	chooses(mResources::SELECT);
	chooses("Cất vào"); // in two lines
	EXPECT_EQ(world.last("ITEM_BODY_TO_BAG")["slot"], "16");
	// Once taken off, the same object lies in the bag and its indexUI is the cell there.
	EXPECT_TRUE(me().items->bag[hat->indexUI] == hat);
	chooses(mResources::tbi1);
	lan.clicks(GameCanvas::halfW, GameCanvas::halfH + 70); // right of the bottom row
	EXPECT_FALSE(Panels::top()->softKeys().left) << "no hidden thing is chosen";
}

TEST_F(HubTest, PotentialPointsAreSpentOneByOneAndManyAtOnce)
{
	world.command("school 3");
	lan.waits(5);
	// Set in the client's Char alone. One point goes first: 5 become 4 and the row rises from 5 to
	// 6. Then 7 are refused as more than 4, and 3 lift the row to 9.
	me().points->ofPotential = 5;
	Hub::openOwn({Hub::potential});
	lan.presses(host::keyDown).presses(host::keyDown).waits(2);
	// The first click is on the soft key, the second on the menu entry with the same caption.
	chooses(mResources::UPPOINT);
	chooses(mResources::UPPOINT);
	EXPECT_EQ(me().points->potential[1], 6);
	EXPECT_EQ(me().points->ofPotential, 4);

	chooses(mResources::UPPOINT);
	chooses(mResources::UPPOINTS);
	answers("7");
	EXPECT_TRUE(lan.reads(mResources::NOT_ENOUGH_POINT));
	lan.waits(8); // a double click on the answer is none to the notice
	lan.clicks("OK").waits(5);
	EXPECT_TRUE(lan.reads(mResources::INPUT_POINT)) << "asks again";
	// Blanks around the number do no harm.
	answers(" 3 ");
	lan.waits(5);
	EXPECT_EQ(me().points->potential[1], 9);

	// Zero and less close the dialog without a word, and the count shows that no request went out.
	const int before = world.count("POTENTIAL_UP");
	for (const char* const nothing : {"0", "-3"}) {
		chooses(mResources::UPPOINT);
		chooses(mResources::UPPOINTS);
		answers(nothing);
		EXPECT_FALSE(GameCanvas::currentDialog) << nothing;
	}
	EXPECT_EQ(world.count("POTENTIAL_UP"), before);
}

/** Whatever happens behind a question, its answer goes where it was asked for. */
TEST_F(HubTest, APointGoesToTheRowThatItWasAskedFor)
{
	world.command("school 3");
	lan.waits(5);
	Hub::openOwn({Hub::potential});
	lan.waits(2);
	lan.clicks(mResources::NAMEPOTENTIAL[2]).waits(2);
	lan.clicks(mResources::NAMEPOTENTIAL[2]).waits(40); // a second tap asks
	chooses(mResources::UPPOINTS);
	// Shuts the page behind the open number dialog. The dialog must know its row by itself: 2
	// points on row 2 make 7 out of 5.
	GameScr::closeAllButLine();
	answers("2");
	EXPECT_EQ(world.last("POTENTIAL_UP")["row"], "2");
	EXPECT_EQ(me().points->potential[2], 7);
}

TEST_F(HubTest, SkillPointsThatNoRequestCanCarryAreRefused)
{
	Hub::openOwn({Hub::skills});
	lan.presses(host::keyDown).waits(2);
	// Enough for 257, so that the refusal can't come from a lack of points. In a byte 257 would
	// wrap round to 257 - 256 = 1.
	me().points->ofSkills = 300;
	chooses(mResources::UPPOINT);
	chooses(mResources::UPPOINTS);
	answers("257"); // one, in a byte
	EXPECT_TRUE(lan.reads(mResources::ERRONUMBER));
	EXPECT_EQ(world.count("SKILL_UP"), 0);
	GameCanvas::endDlg();
	world.command("experience 20000");
	lan.waits(5);
	// Read anew after the experience has come, so only the difference of one point counts and not
	// the 300 from above.
	const int points = me().points->ofSkills;
	chooses(mResources::UPPOINT);
	chooses(mResources::UPPOINT);
	EXPECT_EQ(me().points->ofSkills, points - 1);
	EXPECT_TRUE(lan.reads(mResources::replace(mResources::LEVELNOW, "2")));
}

TEST_F(HubTest, AnotherPlayersPagesAreNeitherBlankNorOurs)
{
	Hub::openOwn({Hub::information});
	lan.waits(2);
	// Chosen on the own pages just before the other player's are opened: if the choice were
	// carried over, there would be nothing to show.
	lan.clicks("Nâng cao").waits(2); // a view that others don't have
	GameScr::resetButton();
	const Ref<Char> other = GameScr::vCharInMap.elementAt(0);
	Combat::openPlayerMenu(other);
	lan.waits(40);
	chooses("Xem");
	ASSERT_TRUE(lan.reads(other->cName));

	// The first right turns to the equipment, down enters the grid, and there the second right
	// moves on to the weapon instead of turning the page.
	lan.presses(host::keyRight).presses(host::keyDown).presses(host::keyRight).waits(5);
	EXPECT_TRUE(lan.reads(other->items->body[Item::TYPE_VUKHI]->template_->name));
	EXPECT_FALSE(lan.reads(mResources::SELECT)) << "it can't be taken off";
	// Up leaves the grid, so that right turns pages again.
	lan.presses(host::keyUp).presses(host::keyRight).waits(2);
	EXPECT_TRUE(lan.reads(mResources::MENUME[Hub::mounts]));
	lan.presses(host::keyRight).waits(2);
	EXPECT_TRUE(lan.reads(mResources::MENUME[Hub::information])) << "keys know three pages";
	// The place is found in pixels of the screen, while clicks() takes units before the zoom,
	// hence the division. The left arrow is 18 units to the left of the title.
	const auto title = *Player::find(mResources::MENUME[Hub::information]);
	lan.clicks(title.x / mGraphics::zoomLevel - 18, title.y / mGraphics::zoomLevel + 5).waits(2);
	EXPECT_TRUE(lan.reads("Chưa có Vĩ thú")) << "the arrows know one more";
	lan.presses(host::keyReturn).waits(40);
	EXPECT_TRUE(lan.reads("Điểm")) << "the way to the own beast";
}

TEST_F(HubTest, WhatWasToldOfAStrangerShowsWhenTheRestMakesNoSense)
{
	// A school that doesn't exist, sent after the name: what was read before it has to stay on the
	// screen.
	constexpr const char* unknownSchool = "b:99";
	world.command(text("send VIEW_INFO i:5555 U:nguoila s:2 b:0 ", unknownSchool));
	lan.waits(3);
	EXPECT_TRUE(lan.reads("nguoila"));
	lan.presses(host::keyRight).presses(host::keyDown).waits(3);
	EXPECT_TRUE(lan.reads(mResources::MENUME[Hub::equipment]));
	EXPECT_TRUE(lan.reads(mResources::PLEASEWAIT)) << "nobody has said what it wears";
}

TEST_F(HubTest, AMountIsShownAndLetGo)
{
	world.command("experience 9000000");
	world.command("give 443");
	lan.waits(60);
	// Sought by its kind, as the gift may lie in any cell.
	for (const auto& item : me().items->bag)
		if (item && item->template_->id == CharMounts::greyWolf)
			Service::gI().useItem(item->indexUI);
	lan.waits(10);
	Hub::openOwn({Hub::mounts});
	lan.waits(5);
	EXPECT_TRUE(lan.reads("Sói xám"));
	EXPECT_TRUE(lan.reads("1000/1000")) << "its vitality";
	lan.presses(host::keyDown).presses(host::keyRight).waits(2);
	chooses(mResources::MOVEOUT);
	EXPECT_TRUE(lan.reads(mResources::MON_NAME));
	EXPECT_FALSE(me().mount->isMounted());
}

TEST(HubSheet, PercentagesAreWrittenShort)
{
	// Tenths are written only when there are some: 125 gives 12.5%, but 120 gives 12%.
	const std::pair<int, const char*> permille[] = {{125, "12.5%"}, {120, "12%"}, {-10, "-1%"}, {0, "0%"}};
	for (const auto& [value, written] : permille)
		EXPECT_EQ(formatPermille(value), written);
	// Hundredths come as two digits or not at all: 1550 gives 15.50%, 1500 gives 15%. For -5 the
	// whole part is 0 and has no sign of its own, so the minus must be written separately.
	const std::pair<int, const char*> basisPoints[] = {
		{1505, "15.05%"}, {1550, "15.50%"}, {1500, "15%"}, {-5, "-0.05%"}};
	for (const auto& [value, written] : basisPoints)
		EXPECT_EQ(formatBasisPoints(value), written);
}

} // namespace
} // namespace vestarn
