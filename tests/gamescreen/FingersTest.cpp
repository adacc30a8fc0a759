/*
 * Plays on a phone with several fingers at once: the left thumb steers by stick or arrows while
 * the right one taps buttons, and neither may disturb the other. Each test enters a practice
 * world, moves the fingers by SDL events and then looks at the character's position or at what the
 * world was sent. All of it runs on a small and a large screen, each with and without arrows, so
 * places come from the layout and not from fixed numbers.
 */
#include "autoplay/ManualAuto.h"
#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "front/ChatPopup.h"
#include "front/Menu.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Screen.h"
#include "gamescreen/Shortcuts.h"
#include "gamescreen/TouchLayout.h"
#include "gamescreen/World.h"
#include "shell/Input.h"
#include "support/Player.h"
#include "world/Mob.h"
#include "world/TileMap.h"

namespace vestarn {
namespace {

using namespace TouchLayout;

struct Phone {
	const char* name;
	int w, h;
	bool hasArrows;

	// GoogleTest finds this by its name and prints the phone's name for a failing case instead of
	// raw bytes.
	friend void PrintTo(const Phone& phone, std::ostream* out) { *out << phone.name; }
};

/** Somebody who plays with two thumbs and more. */
struct Fingers : testing::TestWithParam<Phone> {
	Fingers()
	{
		// The size of the screen is set before the player enters. The choice between stick and
		// arrows follows after entering, and the helpers below read it to find their places.
		host::settings().phone = {{GetParam().w, GetParam().h}};
		player.entersAs("linh");
		world.command("quest 3");
		player.waits(30);
		GameScr::isTouchKey = GetParam().hasArrows;
		player.waits();
	}

	static constexpr int left = 1, right = 2;

	/** Where the thumb leans to the right. */
	static Position place(int lean)
	{
		// With arrows the lean does not matter: every lean gives the same point on the right
		// arrow. Without them it is the distance from the resting stick.
		const Card arrow = rightArea();
		return GameScr::isTouchKey ? Position(arrow.x + 15, arrow.y + 15)
								   : Position(restingStick().x + lean, restingStick().y);
	}
	// Down in the middle first, then 30 to the right, since the stick needs a way to lean. The
	// finger stays down until it is lifted by the matching call.
	void steers()
	{
		player.finger(left, SDL_FINGERDOWN, place(0).x, place(0).y);
		player.finger(left, SDL_FINGERMOTION, place(30).x, place(30).y).waits(4);
	}
	void stops() { player.finger(left, SDL_FINGERUP, place(30).x, place(30).y).waits(10); }
	void down(int which, const Position& at) { player.finger(which, SDL_FINGERDOWN, at.x, at.y); }
	void up(int which, const Position& at) { player.finger(which, SDL_FINGERUP, at.x, at.y); }

	// Notices only a walk to the right, the way the thumb leans. It takes six steps of the game
	// itself, so calling it moves the test on.
	bool walks()
	{
		const int x = Char::getMyChar()->cx;
		player.waits(6);
		return Char::getMyChar()->cx > x;
	}

	// Declared before the player, who is built from it and so needs it to exist first.
	PracticeWorld world;
	Player player{world};
};

Position middle(const Position& button) { return {button.x + 17, button.y + 17}; }

TEST_P(Fingers, TheThumbSteersWhicheverCameFirst)
{
	const Position swords = middle(fireButton);
	// In the first round the thumb comes down first, in the second it joins a finger that already
	// rests on the swords.
	for (const bool isFirst : {true, false}) {
		if (!isFirst)
			down(right, swords);
		player.waits(3);
		steers();
		EXPECT_TRUE(walks()) << isFirst;
		if (isFirst)
			down(right, swords);
		player.waits(3);
		EXPECT_TRUE(walks()) << isFirst;
		up(right, swords);
		player.waits(3);
		EXPECT_TRUE(walks()) << "lifting another one stops nobody";
		stops();
		EXPECT_FALSE(walks());
		world.command("go 22 12");
		player.waits(20);
	}
}

TEST_P(Fingers, EveryButtonTakesATapWhileTheThumbSteers)
{
	const int potions = GameScr::hpPotion;
	Char& me = *Char::getMyChar();
	me.cHP = 10;
	// The order matters: the grinding is switched on by one entry and off by the next, and the
	// swords need the focus set below. Each condition must be false before its tap, otherwise the
	// tap would prove nothing.
	const struct {
		const char* name;
		Position place;
		std::function<bool()> isDone;
	} buttons[] = {
		{"the swords", middle(fireButton), [&] { return world.count("PLAYER_ATTACK_NPC") > 0; }},
		{"a potion", middle(hpButton), [&] { return GameScr::hpPotion < potions; }},
		{"a skill",
		 {Shortcuts::slotX[1] + 12, Shortcuts::slotY[1] + 12},
		 [] { return GameScr::gI().selectedIndexSkill == 1; }},
		{"the grinding", grindingButton(), FreeMobTreoAuto::isOn},
		{"its end", grindingButton(), [] { return !FreeMobTreoAuto::isOn(); }},
		{"the target", middle(targetButton), [] { return OwnChar::isManualFocus; }},
		{"MenuAuto", {autoButton().x + 20, autoButton().y + 20}, [] { return GameCanvas::menu->showMenu; }},
		{"the chat", middle(chatButton), host::isScreenKeyboardOpen},
	};
	steers();
	const Ref<Mob> mob = GameScr::vMob.elementAt(0);
	mob->x = me.cx + 20;
	mob->y = me.cy;
	me.mobFocus = mob;
	for (const auto& [name, at, isDone] : buttons) {
		EXPECT_FALSE(isDone()) << name;
		down(right, at);
		player.waits(2);
		up(right, at);
		EXPECT_TRUE(player.waitsFor(isDone)) << name;
		// An open menu lies over the game, so it is closed before the next button is tried.
		if (GameCanvas::menu->showMenu)
			player.presses(host::keyEscape).waits(10);
	}
	// After all those taps, a menu and the keyboard, the steering finger still counts as held.
	EXPECT_TRUE(GameCanvas::thumb);
}

/** Whoever only taps twice fights on by itself from then on. */
TEST_P(Fingers, OnTheWayEachTapOnTheSwordsStrikes)
{
	constexpr int taps = 10, pause = 14; // steps, and the second tap of a double one comes in time
	const Position swords = middle(fireButton);
	world.command("go 21");
	world.command("withhold NPC_DIE");
	player.waits(40);
	Char& me = *Char::getMyChar();
	const Ref<Mob> mob = GameScr::vMob.elementAt(0);
	const auto tapsSwords = [&](int times) {
		// Attacks from earlier are dropped, so the count afterwards is that of these taps alone.
		world.command("forget");
		for (int tap = 0; tap < times; tap++) {
			// Restored before every tap: the mob would otherwise run out of life, and the steering
			// thumb would carry the character out of reach.
			mob->hp = mob->maxHp;
			me.putAt(mob->x - 15, mob->y);
			me.mobFocus = mob;
			down(right, swords);
			player.waits(2);
			up(right, swords);
			player.waits(pause - 2);
		}
	};
	steers();
	// On the way ten taps are ten strikes and nothing more. Standing still, two taps start the
	// fight that goes on by itself, and steering ends it.
	tapsSwords(taps);
	EXPECT_EQ(world.count("PLAYER_ATTACK_NPC"), taps);
	EXPECT_EQ(me.fightsOn, FightsOn::no);
	stops();
	player.waits(30);
	tapsSwords(2);
	EXPECT_NE(me.fightsOn, FightsOn::no);
	steers();
	EXPECT_EQ(me.fightsOn, FightsOn::no);
}

/** Thumbs that overlap: none of them is lost, in the order in which they lift. */
TEST_P(Fingers, TapsOfTwoAtOnceAreTwo)
{
	world.command("captcha linh");
	player.waits(20);
	ASSERT_TRUE(Char::getMyChar()->isCaptcha);
	const auto middleOf = [](const Card& card) { return Position(card.x + 15, card.y + 15); };
	const Position one = middleOf(leftArea()), other = middleOf(upArea());
	// Both fingers are down together and lift with no step between them, so the game meets two
	// finished taps at once. The left arrow adds 0 and the upper one 1, in the order of lifting.
	down(left, one);
	down(right, other);
	player.waits();
	up(left, one);
	up(right, other);
	player.waits(4);
	const auto& row = GameScr::gI().arrowCaptcha;
	EXPECT_EQ(row[row.length() - 2], 0);
	EXPECT_EQ(row[row.length() - 1], 1);
}

/** What has been held has served its purpose: letting go of it answers and takes away nothing. */
TEST_P(Fingers, ToStopIsNoTap)
{
	const Position swords = middle(fireButton);
	world.command("go 21");
	player.waits(40);
	const Ref<Mob> mob = GameScr::vMob.elementAt(0);
	mob->isDontMove = true;
	mob->x = Char::getMyChar()->cx + 40;
	mob->y = Char::getMyChar()->cy;
	Char::getMyChar()->mobFocus = mob;
	steers();
	// The swords are held while the thumb lifts, and then that finger slides by 14 and 10 before
	// it leaves. It is still a tap: the thumb's end may not use it up.
	down(right, swords);
	player.waits(2);
	stops();
	player.finger(right, SDL_FINGERMOTION, swords.x + 14, swords.y + 10).waits();
	up(right, {swords.x + 14, swords.y + 10});
	EXPECT_TRUE(player.waitsFor([&] { return world.count("PLAYER_ATTACK_NPC") > 0; }));

	steers();
	// The captcha appears under a thumb that is already down. Lifting it must not be taken for an
	// answer, so nothing is sent.
	world.command("captcha linh");
	player.waits(10);
	stops();
	EXPECT_EQ(world.count("EFFECT_OR_CAPTCHA"), 0);
}

TEST_P(Fingers, TheThumbTurnsRoundWhileSomebodySpeaks)
{
	steers();
	ChatPopup::addChatPopupMultiLine("Một\nHai", 999, Char::getMyChar());
	player.waits(2);
	// The thumb is not lifted but moved to the other side, onto the left arrow or to a lean of
	// -30. The position must then fall, although a speech is open.
	const Position other = GameScr::isTouchKey ? middle({leftArea().x, leftArea().y}) : place(-30);
	player.finger(left, SDL_FINGERMOTION, other.x, other.y).waits(6);
	const int x = Char::getMyChar()->cx;
	player.waits(6);
	EXPECT_LT(Char::getMyChar()->cx, x);
}

/** It comes down again below what lies over the map: another finger closes that, and the walk goes on. */
TEST_P(Fingers, AWaitingThumbKeepsNothingOpen)
{
	world.command("send ALERT_MESSAGE U:Tin U:\"Hội làng\"");
	player.waits(15);
	steers();
	const auto key = Player::find("Đóng");
	ASSERT_TRUE(key);
	// The button is found in pixels of the screen, while fingers are given in the game's own
	// units, so its middle is divided by the zoom.
	const Position close((key->x + key->w / 2) / mGraphics::zoomLevel,
						 (key->y + key->h / 2) / mGraphics::zoomLevel);
	down(right, close);
	player.waits(2);
	up(right, close);
	player.waits(4);
	EXPECT_FALSE(player.reads("Hội làng"));
	EXPECT_TRUE(walks());
	stops();
	EXPECT_FALSE(walks());
}

/** Called away with a thumb on the stick, the player comes back to one who stands, and can steer again. */
TEST_P(Fingers, WhoIsCalledAwayStands)
{
	steers();
	// The window loses its focus without the thumb ever being lifted. The walk has to end all the
	// same, and a new touch of the same finger has to count.
	SDL_Event away{};
	away.type = SDL_WINDOWEVENT;
	away.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
	SDL_PushEvent(&away);
	player.waits(10);
	EXPECT_FALSE(walks());
	steers();
	EXPECT_TRUE(walks());
}

INSTANTIATE_TEST_SUITE_P(On, Fingers,
						 testing::Values(Phone{"Small", 800, 480, false},
										 Phone{"SmallWithArrows", 800, 480, true},
										 Phone{"Large", 2400, 1080, false},
										 Phone{"LargeWithArrows", 2400, 1080, true}),
						 [](const auto& info) { return std::string(info.param.name); });

} // namespace
} // namespace vestarn
