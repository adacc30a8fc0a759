/*
 * Plays the game on a 640 by 360 phone against a practice world, through touches and drawn texts.
 * The fixture logs in, travels to map 21 and waits until the game screen is up; only then do the
 * tests start. Most of them change the character or the world directly, let some steps pass and
 * look at what is drawn. Touches are given in logical pixels, while found texts lie in device
 * pixels.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharMounts.h"
#include "chars/OwnChar.h"
#include "data/SocialRecords.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "gamescreen/Camera.h"
#include "gamescreen/GameTables.h"
#include "gamescreen/Screen.h"
#include "gamescreen/TouchLayout.h"
#include "gamescreen/World.h"
#include "host/DrawingWork.h"
#include "panels/PanelLists.h"
#include "support/Player.h"
#include "world/MapScr.h"
#include "world/MiniMap.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn {
namespace {

using namespace GameScr;
using namespace TouchLayout;

/** Somebody with a phone, in a field with monsters. */
struct OnAPhone : testing::Test {
	OnAPhone()
	{
		host::settings().phone = {{640, 360}};
		player.entersAs("linh");
		world.command("go 21");
		goes(21);
		Char::getMyChar()->ctaskId = 5; // all buttons are there
		player.waits(30);
	}

	void goes(int map)
	{
		// The map number alone is not enough: loading and the change of map must be over too, or
		// later touches would meet another screen.
		EXPECT_TRUE(player.waitsFor([&] {
			return TileMap::mapID == map && !GameCanvas::isLoading && !OwnChar::ischangingMap &&
				   GameCanvas::currentScreen == GameScr::instance;
		}));
	}

	/** A monster that stands still under a point of the screen, and is no target yet. */
	Ref<Mob> monsterAt(int x, int y)
	{
		const Ref<Mob> mob = vMob.elementAt(0);
		// The place is set anew at each try, since the view may still move while the picture is
		// loading. Half the height is added because the monster's y is at its feet, which brings
		// its middle under the point.
		player.waitsFor([&] {
			mob->x = view.x + x;
			mob->y = view.y + y + mob->h / 2;
			return mob->isPaint(); // its picture has come
		});
		mob->isDontMove = true;
		// Cleared last, so that a focus found after the tap can only come from the tap.
		Char::getMyChar()->mobFocus = nullptr;
		return mob;
	}

	PracticeWorld world;
	Player player{world};
};

TEST_F(OnAPhone, ATapMeansTheButtonOrTheMonsterNeverBoth)
{
	const struct {
		const char* name;
		int x, y;
	} buttons[] = {{"health", hpButton.x, hpButton.y},
				   {"chakra", mpButton.x, mpButton.y},
				   {"strike", fireButton.x, fireButton.y}};
	constexpr auto frost = "state 1 60"; // a strike looks for a target by itself
	world.command(frost);
	for (const auto& button : buttons) {
		// The buttons are 34 wide, so 17 is the middle; the monster lies exactly under the thumb.
		monsterAt(button.x + 17, button.y + 17);
		player.clicks(button.x + 17, button.y + 17);
		EXPECT_FALSE(Char::getMyChar()->mobFocus) << button.name;
	}
	const Ref<Mob> mob = monsterAt(view.w / 2, 100);
	player.clicks(view.w / 2, 100);
	EXPECT_EQ(Char::getMyChar()->mobFocus, mob);
}

TEST_F(OnAPhone, TheStickWalksUntilTheThumbLeavesIt)
{
	const Char& me = *Char::getMyChar();
	const int x = me.cx, left = 62, low = GameCanvas::h - 60;
	player.touches(left, low).drags(left + 35, low).waits(10);
	EXPECT_GT(me.cx, x + 20);
	player.lets_go(left + 35, low).waits(10);
	EXPECT_EQ(me.statusMe, Char::A_STAND);
	// Standing is not proof enough, so the place is taken now and compared again five steps later.
	const int end = me.cx;
	player.waits(5);
	EXPECT_EQ(me.cx, end);
}

TEST_F(OnAPhone, TheThumbOnTheStickLeavesMenusToTheOtherOne)
{
	const auto& me = *Char::getMyChar();
	// Finger 1 is the second finger; the thumb that player.touches() put on the stick stays down
	// meanwhile.
	const auto otherTaps = [&](int x, int y) {
		player.finger(1, SDL_FINGERDOWN, x, y).finger(1, SDL_FINGERUP, x, y).waits();
	};
	int chosen = 0;
	const auto opens = [&] {
		GameCanvas::menu->startAt(
			{make<Command>("Một", [&] { chosen = 1; }), make<Command>("Hai", [&] { chosen = 2; })}, 0);
		player.waits(15);
	};
	player.touches(60, GameCanvas::h - 60).drags(90, GameCanvas::h - 60).waits(5);
	ASSERT_EQ(me.statusMe, Char::A_RUN);

	opens();
	const auto second = *Player::find("Hai");
	// Found texts are measured in device pixels and fingers in logical ones, hence the division; 5
	// more reaches inside the letters.
	otherTaps(second.x / mGraphics::zoomLevel + 5, second.y / mGraphics::zoomLevel + 5);
	player.waits(15);
	EXPECT_EQ(chosen, 2);
	const int x = me.cx;
	player.waits(10);
	EXPECT_GT(me.cx, x) << "the stick goes on";

	opens();
	// Lifting the thumb ends the walk, but must not count as a tap beside the open menu, which
	// would close it.
	player.lets_go(90, GameCanvas::h - 60).waits(10);
	EXPECT_TRUE(player.reads("Hai")) << "it closes nothing by leaving the stick";
	player.clicks("Một").waits(15);
	EXPECT_EQ(chosen, 1);
	EXPECT_EQ(me.statusMe, Char::A_STAND);
}

TEST_F(OnAPhone, ARiderOfThePartyHasItsNameOnce)
{
	world.command("fighter 4");
	player.waits(20);
	const Ref<Char> other = vCharInMap.elementAt(0);
	// The other character is now both on the map and in the party, two reasons to write its name
	// above it.
	const auto member = make<Party>(other->charID, 1, other->cName, false);
	member->character = other;
	vParty.addElement(member);
	for (const bool isWolf : {false, true}) {
		other->mount->isWolf = isWolf;
		player.waits(2);
		// Collects the different heights at which the name is drawn. Letters and shadow lie one
		// logical pixel apart, so a spread up to zoomLevel is one name; a second name elsewhere
		// would exceed it.
		std::set<int> lines;
		for (const auto& shown : host::shownTexts())
			if (shown.isOnMap && shown.text == other->cName)
				lines.insert(shown.y);
		ASSERT_FALSE(lines.empty());
		constexpr int shadow = 1;
		EXPECT_LE(*lines.rbegin() - *lines.begin(), shadow * mGraphics::zoomLevel) << isWolf;
	}
}

TEST_F(OnAPhone, TheTimeOfDayGoesOnWhileTheDeviceSleeps)
{
	EXPECT_TRUE(player.reads(" - 12:0"));
	// 3,600,000 milliseconds are one hour, which takes the shown time from 12:0 to 13:0.
	Clock::sleepDevice(3'600'000);
	player.waits(2);
	EXPECT_TRUE(player.reads(" - 13:0"));
}

TEST_F(OnAPhone, TheSmallMapOpensTheLargeOne)
{
	player.clicks(MiniMap::posMiniMapX + 20, MiniMap::posMiniMapY + 20);
	EXPECT_EQ(GameCanvas::currentScreen.get(), &MapScr::gI());
}

TEST_F(OnAPhone, ShowsWhatTheMomentAllows)
{
	Char& me = *Char::getMyChar();
	vParty.addElement(make<Party>(99, 1, "Minh", false)); // somewhere else
	const struct {
		const char* name;
		// The flag that brings the moment about, or null for plain play. It is set for one case
		// only and taken back afterwards, so that the cases don't add up.
		bool* sets;
		bool loading, status, party;
	} cases[] = {
		{"playing", nullptr, false, true, true},
		{"with arrows to repeat", &me.isCaptcha, false, true, false},
		{"without an interface", &instance->hideInterface, false, false, false},
		{"on the way to another map", &OwnChar::ischangingMap, true, false, false},
	};
	for (const auto& c : cases) {
		if (c.sets)
			*c.sets = true;
		player.waits(2);
		EXPECT_EQ(player.reads(mResources::LOADING), c.loading) << c.name;
		EXPECT_EQ(player.reads("EXP "), c.status) << c.name;
		EXPECT_EQ(player.reads("Minh"), c.party) << c.name;
		if (c.sets)
			*c.sets = false;
	}
}

TEST_F(OnAPhone, TheStatusTellsWhatIsLeft)
{
	Char& me = *Char::getMyChar();
	me.cHP = 40;
	me.cMaxHP = 160;
	me.clevel = 1;
	exps = {100, 800};
	const struct {
		// At level 1 the measure is exps[1] = 800: 100 gathered is 12.50%, 8 is 1.00%. Any debt is
		// shown instead of what was gathered, so 40 owed gives -5.00% despite the 100.
		std::int64_t gathered, owed;
		const char* text;
	} cases[] = {{100, 0, "EXP 12.50%"}, {8, 0, "EXP 1.00%"}, {100, 40, "EXP -5.00%"}};
	for (const auto& c : cases) {
		me.cExpR = c.gathered;
		me.cExpDown = c.owed;
		player.waits();
		EXPECT_TRUE(player.reads(c.text)) << c.text;
	}
	EXPECT_TRUE(player.reads("40/160"));
}

TEST_F(OnAPhone, ARankOfAnyLengthIsCutQuickly)
{
	CharDecorations& mine = *Char::getMyChar()->decorations;
	mine.reputationRankLevel = 1;
	mine.reputationRankName = std::string(60'000, 'a');
	// The counter runs on through the whole program, so only the difference counts. Shortening
	// 60,000 letters one at a time would need thousands of measurements; halving needs about 16.
	const int before = host::drawingWork.textsMeasured;
	player.waits();
	EXPECT_TRUE(player.reads("aaa"));
	EXPECT_LT(host::drawingWork.textsMeasured - before, 50);
}

} // namespace
} // namespace vestarn
