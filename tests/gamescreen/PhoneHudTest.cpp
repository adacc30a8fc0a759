/*
 * Plays on phones of two sizes and checks that buttons, notes, bubbles and people leave each other
 * room. Each test starts logged in after 100 steps, brings the world into a crowded state by
 * commands or by setting fields, and then looks at drawn texts, layout areas or the pixels of the
 * finished picture. Layout and world positions are logical pixels, texts and pictures are device
 * pixels, so mGraphics::zoomLevel stands between them in nearly every comparison.
 */
#include "autoplay/ManualAuto.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "chars/Char.h"
#include "chars/CharPoints.h"
#include "data/SocialRecords.h"
#include "front/ChatPopup.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Info.h"
#include "gamescreen/Screen.h"
#include "gamescreen/Shortcuts.h"
#include "gamescreen/TouchLayout.h"
#include "gamescreen/World.h"
#include "itempanels/Hub.h"
#include "panels/PanelLists.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "support/Player.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn {
namespace {

/** Whoever plays with thumbs, down to the smallest phone that has room for all. */
struct PhoneHud : testing::TestWithParam<std::pair<int, int>> {
	PhoneHud()
	{
		const auto [w, h] = GetParam();
		// The size has to be set before the login, so that the first layout is already made for
		// it.
		host::settings().phone = {{w, h}};
		lan.entersAs("lanhoa").waits(100);
	}

	PracticeWorld world;
	Player lan{world};
};

TEST_P(PhoneHud, NoButtonLiesUnderAnother)
{
	using namespace Shortcuts;
	using namespace TouchLayout;
	// Positions carry no size, so the sizes of round buttons, the fire button and skill slots are
	// given here; the Cards bring their own.
	constexpr int button = 34, fire = 54, slot = 24;
	const auto areaOf = [](const Card& card) { return host::Area{card.x, card.y, card.w, card.h}; };
	GameScr::isTouchKey = true;
	std::vector<host::Area> buttons{{hpButton.x, hpButton.y, button, button},
									{mpButton.x, mpButton.y, button, button},
									{targetButton.x, targetButton.y, button, button},
									{chatButton.x, chatButton.y, button, button},
									{fireButton.x, fireButton.y, fire, fire},
									areaOf(leftArea()),
									areaOf(upArea()),
									areaOf(rightArea()),
									areaOf(autoButton())};
	// Nine buttons stand before these in the list, so slot i appears as 9 + i in a failure.
	for (int i = 0; i < slotX.length(); i++)
		buttons.push_back({skillRow.x + slotX[i], slotY[i], slot, slot});
	// Each button is compared only with those before it, which covers every pair once and none
	// with itself.
	for (auto one = buttons.begin(); one != buttons.end(); ++one)
		for (auto other = buttons.begin(); other != one; ++other)
			EXPECT_TRUE(one->cutTo(*other).isEmpty())
				<< one - buttons.begin() << " and " << other - buttons.begin();
}

/** The player complains by itself. */
TEST_P(PhoneHud, AllThatIsToldAtOnceCanBeRead)
{
	world.command("fighter 4");
	lan.waits(20);
	for (const char* const name : {"minhtuan", "hoamai12", "thanhphong", "kimngan", "baolong"}) {
		const auto member = make<Party>(7, 1, name, false);
		// The five names share one character from the map, which is enough to fill the party list.
		member->character = GameScr::vCharInMap.elementAt(0);
		GameScr::vParty.addElement(member);
	}
	Char::getMyChar()->points->ofPotential = Char::getMyChar()->points->ofSkills = 5;
	Info::addInfo("Một thông báo của máy chủ cho mọi người", 50, mFont::tahoma_7_white);
	InfoMe::addInfo("Bạn nhận được một thứ có tên rất dài");
	lan.waits(40);
	EXPECT_TRUE(lan.reads("minhtuan") || lan.reads("+5")) << "as many as there is room for";
	// The first click opens the list and the second one closes it, so that the bag opens over a
	// free screen.
	lan.clicks("Tiện ích").waits(10);
	EXPECT_TRUE(lan.reads("Thủ khố") && lan.reads("Đố vui Marro"));
	lan.clicks("Tiện ích").waits(5);
	Hub::openOwn({Hub::bag});
	InfoMe::addInfo("Hành trang đã đầy, hãy bỏ bớt đồ");
	lan.waits(300);
}

/** With food, points, a task and a target, too: what counts least gives way. */
TEST_P(PhoneHud, TheNotesEndAboveTheThumbAndHideNobody)
{
	Char& me = *Char::getMyChar();
	world.command("go 21 2");
	lan.waits(60);
	for (const char* const command : {"state 4 600", "quest 9"})
		world.command(command);
	me.points->ofPotential = 10;
	me.points->ofSkills = 3;
	FreeMobTreoAuto::toggle();
	lan.waits(40);
	const auto target = Player::find("Mục tiêu: ");
	ASSERT_TRUE(target);
	const int zoom = mGraphics::zoomLevel;
	// The lower end of the text is in device pixels and the free edge in logical ones, hence the
	// factor.
	EXPECT_LE(target->y + target->h, TouchLayout::freeLeftEdge() * zoom);

	// Without the target line and the points there is room for the task's note, which is looked at
	// next.
	FreeMobTreoAuto::toggle();
	me.points->ofPotential = me.points->ofSkills = 0;
	lan.waits(2);
	const auto first = Player::find("Nhập học");
	ASSERT_TRUE(first);
	/** The brightest point of it while she stands there. */
	const auto whiteness = [&](int x) {
		// Puts her at the height of the note, 10 logical pixels below its top, so that only x
		// decides whether she stands behind it.
		me.putAt(GameScr::view.x + x, GameScr::view.y + first->y / zoom + 10);
		lan.waits();
		const host::PictureRef shown = shownPicture();
		unsigned most = 0;
		for (int row = first->y; row < first->y + first->h; row++)
			for (int column = first->x; column < first->x + first->w; column++) {
				const std::uint32_t colour = host::pixel(*shown, column, row);
				// The weakest of the three channels counts, so only a nearly white point scores
				// high: 0xFFFF00 gives 0, 0xF0F0F0 gives 240. The largest over the whole text is
				// then the colour of its letters, whatever map lies around them.
				most = std::max(most, std::min({colour & 0xFF, colour >> 8 & 0xFF, colour >> 16 & 0xFF}));
			}
		return most;
	};
	// Away from the note its letters are nearly pure white; at x = 30 she stands behind them and
	// they turn paler.
	EXPECT_GT(whiteness(GameCanvas::w / 3), 240);
	EXPECT_LT(whiteness(30), 230) << "the map shines through";
}

TEST_P(PhoneHud, ATaskHidesNoNewMessage)
{
	MultiClientAutomation::autoReconnect = true; // else advice takes its place for half a minute
	FreeMobTreoAuto::toggle();
	// The message comes while the automatic fight has its own line on the screen, and its sign
	// must still be there to click.
	world.command("send CHAT_PRIVATE U:BéMây U:\"Chào\"");
	lan.waits(10);
	lan.clicks("+1 tin").waits(10);
	EXPECT_TRUE(lan.reads("@BéMây"));
}

/** At a map's right edge, where the camera follows nobody. */
TEST_P(PhoneHud, ButtonsArePaleOverWhoeverPlays)
{
	/** The middle of the button while she stands at x. */
	const auto looks = [&](const Card& button, int x) {
		// Her feet are at the button's lower edge, so her body covers the middle that is sampled.
		Char::getMyChar()->putAt(GameScr::view.x + x, GameScr::view.y + button.y + button.h);
		lan.waits();
		const int zoom = mGraphics::zoomLevel, half = 5;
		const int middleX = button.x + button.w / 2, middleY = button.y + button.h / 2;
		const host::PictureRef shown = shownPicture();
		std::vector<std::uint32_t> colours;
		// Takes 10 by 10 logical points around the middle, from -5 to 4 each way, one device pixel
		// for each.
		for (int dx = -half; dx < half; dx++)
			for (int dy = -half; dy < half; dy++)
				colours.push_back(host::pixel(*shown, (middleX + dx) * zoom, (middleY + dy) * zoom));
		return colours;
	};
	world.command("quest 3");
	// The map is entered first without a place, because TileMap::tmw is its width only once it is
	// loaded. The second command then uses it to go three tiles from the right edge.
	world.command("go 7");
	lan.waits(20);
	world.command(text("go 7 ", TileMap::tmw - 3));
	lan.waits(60);
	const Position middle = TouchLayout::grindingButton(), target = TouchLayout::targetButton;
	const Card buttons[] = {{middle.x - 16, middle.y - 16, 32, 32},
							{Shortcuts::slotX[0] - 3, Shortcuts::slotY[0] - 3, 31, 31},
							{target.x, target.y, 34, 34}};
	for (const Card& button : buttons) {
		const auto alone = looks(button, GameCanvas::w / 2);
		// Ten pixels further, still away from the button, must look the same. This shows that
		// neither the map nor an animation changes the sample, so a difference in the next line
		// comes from her being there.
		EXPECT_EQ(looks(button, GameCanvas::w / 2 + 10), alone) << button.x;
		EXPECT_NE(looks(button, button.x + button.w / 2), alone) << button.x;
	}
}

TEST_P(PhoneHud, WhatSomebodySaysIsNeverUnderTheIcons)
{
	const Ref<Npc> npc = GameScr::vNpc.elementAt(0);
	npc->cx = GameScr::view.x + GameCanvas::w - 150; // on a high ledge
	npc->cy = GameScr::view.y + 60;
	ChatPopup::addChatPopup("Xin chào", 100, npc);
	lan.waits(10);
	const auto said = Player::find("Xin chào"), icon = Player::find("Lục Đạo");
	ASSERT_TRUE(said && icon);
	// The bubble may start no higher than half way down the icon's label.
	EXPECT_GE(said->y, icon->y + icon->h / 2);
}

TEST_P(PhoneHud, HalfABubbleIsNoneWhereNobodyIsSeen)
{
	const Ref<Npc> npc = GameScr::vNpc.elementAt(0);
	npc->cy = GameScr::view.y + GameCanvas::h * 2 / 3;
	// 20 pixels outside either edge, the long text would still reach into the screen if it were
	// drawn.
	for (const int beside : {-20, GameCanvas::w + 20}) {
		npc->cx = GameScr::view.x + beside;
		ChatPopup::addChatPopup("Nhờ dã luyện Thạch cường hoá một vũ khí", 100, npc);
		lan.waits(10);
		EXPECT_FALSE(lan.reads("Nhờ dã")) << "at " << beside;
	}
}

TEST_P(PhoneHud, WhatSomebodySaysLeavesTheSpeakerFree)
{
	const Ref<Npc> npc = GameScr::vNpc.elementAt(0);
	npc->cx = GameScr::view.x + GameCanvas::w / 2 - 40;
	npc->cy = GameScr::view.y + GameCanvas::h * 2 / 3;
	ChatPopup::addChatPopup("Nhờ dã luyện Thạch cường hoá một vũ khí, một món trang sức và một món áo quần",
							100, npc);
	lan.waits(10);
	const int zoom = mGraphics::zoomLevel;
	// The speaker's body in device pixels: 8 to each side of cx, and from the feet at cy up by the
	// height ch.
	const host::Area body{(npc->cx - GameScr::view.x - 8) * zoom,
						  (npc->cy - GameScr::view.y - npc->ch) * zoom, 16 * zoom, npc->ch * zoom};
	// The text is broken into several lines, and each one is drawn and checked for itself.
	for (const std::string& said : npc->chatPopup->says) {
		const auto line = Player::find(said);
		ASSERT_TRUE(line) << said;
		EXPECT_TRUE(body.cutTo({line->x, line->y, line->w, line->h}).isEmpty()) << line->text;
	}
}

TEST_P(PhoneHud, TheDeadSeeTheirKeyAndNoPotions)
{
	world.command("quest 3");
	lan.waits(20);
	const auto seesPotions = [] {
		// The whole text must be 20, the number on the potions; a part of another number doesn't
		// count.
		return std::ranges::any_of(host::shownTexts(), [](const auto& shown) { return shown.text == "20"; });
	};
	// Without this the check after her death could pass because no potions were ever shown.
	ASSERT_TRUE(seesPotions());
	world.command("slay lanhoa");
	lan.waits(40);
	EXPECT_TRUE(lan.reads("Kiệt sức"));
	EXPECT_FALSE(seesPotions()) << "one of them would lie over the key";
}

// Each test above runs once for each size, so a size added here must have room for all the
// buttons.
INSTANTIATE_TEST_SUITE_P(On, PhoneHud, testing::Values(std::pair(800, 480), std::pair(2400, 1080)));

} // namespace
} // namespace vestarn
