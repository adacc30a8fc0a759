/*
 * Checks how held keys change the character's state, direction and speed. The fixture puts the
 * game screen up without a login, and look() presses a set of keys and calls updateKey() once,
 * with no game step after it. So the numbers compared are those the keys set, before movement or
 * gravity can touch them. Later tests cover what takes the keys away from walking: roots, the chat
 * line and a tapped place.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "chars/Effect.h"
#include "core/Clock.h"
#include "data/WorldRecords.h"
#include "front/ChatTextField.h"
#include "front/TField.h"
#include "gamescreen/Screen.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "support/Player.h"

namespace vestarn {
namespace {

// Bits, so that one case can hold several keys, as in up | right.
enum Held { none = 0, left = 1, right = 2, up = 4, upLeft = 8, upRight = 16 };

constexpr int speed = 5;

// The first state, direction and speeds are put in before the look, the new ones are expected
// after it. Negative cdir is left, negative cvy is upwards.
struct KeysCase {
	const char* name;
	int state, cdir, cvx, cvy;
	int held;
	int newState, newCdir, newCvx, newCvy;
};

// A standing character needs two looks to run the other way: the first only turns it, the second
// gives it speed. A runner turns in one look and keeps its cvx, here still +5 with cdir -1.
const KeysCase cases[] = {
	{"stands, turns first", Char::A_STAND, 1, 0, 0, left, Char::A_STAND, -1, 0, 0},
	{"stands, then runs", Char::A_STAND, -1, 0, 0, left, Char::A_RUN, -1, -speed, 0},
	{"stands, jumps straight up", Char::A_STAND, 1, 0, 0, up, Char::A_JUMP, 1, 0, -10},
	{"stands, jumps to a side", Char::A_STAND, 1, 0, 0, upLeft, Char::A_JUMP, -1, -4, -10},
	{"runs, jumps as fast as it ran", Char::A_RUN, 1, speed, 0, up | right, Char::A_JUMP, 1, speed, -10},
	{"runs, turns", Char::A_RUN, 1, speed, 0, left, Char::A_RUN, -1, speed, 0},
	{"in the air, goes on", Char::A_JUMP, 1, 0, -8, right, Char::A_JUMP, 1, speed, -8},
	{"falls, can be steered", Char::A_FALL, 1, 0, 4, right | up, Char::A_FALL, 1, speed, 4},
	{"on water, walks slowly", Char::A_WATERRUN, 1, 0, 0, right, Char::A_WATERRUN, 1, 5, 0},
	{"under water, swims up", Char::A_WATERDOWN, 1, 0, 0, up, Char::A_JUMP, 1, 0, -10},
	{"under water, no way to a side", Char::A_WATERDOWN, 1, 0, 0, right, Char::A_WATERDOWN, 1, 0, 0},
	{"strikes, slides on", Char::A_ATTK, 1, 0, 0, right, Char::A_ATTK, 1, speed - 2, 0},
	{"dead, lies", Char::A_DEAD, 1, 0, 0, up | right, Char::A_DEAD, 1, 0, 0},
};

struct MovementKeys : testing::Test {
	MovementKeys()
	{
		player.starts();
		GameCanvas::currentScreen = self(&GameScr::gI());
		me.cspeed = speed;
		me.cHP = me.cMaxHP = 100;
	}

	/** One look at the keys, without the step that would move the character. */
	static void look(int held)
	{
		// Keys held by the look before would otherwise add to these.
		GameCanvas::clearKeyHold();
		const std::pair<int, int> keys[] = {{left, Key::NUM4},
											{right, Key::NUM6},
											{up, Key::NUM2},
											{upLeft, Key::NUM1},
											{upRight, Key::NUM3}};
		for (const auto& [key, logical] : keys)
			if (held & key)
				GameCanvas::keyHold[logical] = true;
		GameScr::gI().updateKey();
	}

	Player player;
	Char& me = *Char::getMyChar();
};

TEST_F(MovementKeys, DoWhatTheStateAllows)
{
	for (const KeysCase& c : cases) {
		me.statusMe = c.state;
		me.cdir = c.cdir;
		me.cvx = c.cvx;
		me.cvy = c.cvy;
		// A second jump spent in one case must not be missing in the next.
		me.hasJumpedAgain = false;
		look(c.held);
		EXPECT_EQ(me.statusMe, c.newState) << c.name;
		EXPECT_EQ(me.cdir, c.newCdir) << c.name;
		EXPECT_EQ(me.cvx, c.newCvx) << c.name;
		EXPECT_EQ(me.cvy, c.newCvy) << c.name;
	}
}

TEST_F(MovementKeys, ASecondJumpComesOnceNearTheTop)
{
	me.statusMe = Char::A_JUMP;
	me.cvy = -4;
	look(up);
	EXPECT_EQ(me.cvy, -4) << "still rising";
	// The second jump opens once cvy has slowed to -3; at -4 the key does nothing. It gives -7,
	// less than the -10 from the ground, and is then used up until hasJumpedAgain is cleared.
	me.cvy = -3;
	look(up);
	EXPECT_EQ(me.cvy, -7);
	me.cvy = -3;
	look(up);
	EXPECT_EQ(me.cvy, -3) << "no third one";
}

TEST_F(MovementKeys, WhoIsBoundOnlyTurns)
{
	me.statusMe = Char::A_STAND;
	me.cdir = 1;
	Effect::effTemplates = {make<EffectTemplate>()};
	Effect::effTemplates[0]->type = EffectTemplate::roots;
	// The start is given in seconds and the length in milliseconds, so the roots hold for a
	// minute.
	me.vEff.addElement(make<Effect>(0, Clock::steady() / 1000, 60'000, 0));
	// The first left turns and the second would run if nothing held the feet.
	for (const int held : {right, up, left, left}) {
		look(held);
		EXPECT_EQ(me.statusMe, Char::A_STAND);
	}
	EXPECT_EQ(me.cdir, -1);
}

TEST_F(MovementKeys, WriteWhileTheChatLineIsOpen)
{
	me.statusMe = Char::A_STAND;
	me.cdir = 1;
	GameCanvas::keyAsciiPress = '0';
	look(none);
	ChatTextField& chat = ChatTextField::gI();
	ASSERT_TRUE(chat.isShow);

	// The same keys would make a standing character jump; with the chat line open they leave it
	// alone.
	look(right | up);
	EXPECT_EQ(me.statusMe, Char::A_STAND);
	EXPECT_TRUE(chat.isShow);

	GameCanvas::keyPressedz[13] = true;
	look(none);
	EXPECT_FALSE(chat.isShow) << "the right soft key closes it";
	look(right);
	EXPECT_EQ(me.statusMe, Char::A_RUN);
}

TEST_F(MovementKeys, GoOnWhileTheMouseClicks)
{
	me.statusMe = Char::A_RUN;
	me.cdir = 1;
	look(right);
	GameCanvas::pointerPressed(200, 60);
	GameCanvas::pointerReleased(200, 60);
	// updateKey() is called directly, because look() would clear the held key and set it again,
	// and so hide a click that had released it.
	GameScr::gI().updateKey();
	EXPECT_TRUE(GameCanvas::keyHold[Key::NUM6]);
}

TEST_F(MovementKeys, EndAWalkToATappedPlace)
{
	me.statusMe = Char::A_STAND;
	me.currentMovePoint = make<MovePoint>(100, 100, 0, 1);
	look(none);
	EXPECT_TRUE(me.currentMovePoint);
	// A pressed key ends the walk, while the look without keys above leaves the move point in
	// place.
	GameCanvas::keyPressedz[Key::NUM4] = true;
	look(none);
	EXPECT_FALSE(me.currentMovePoint);
}

} // namespace
} // namespace vestarn
