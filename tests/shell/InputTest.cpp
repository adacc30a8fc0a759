/*
 * Drives keys, taps and text through the host's event queue or straight into GameCanvas, then
 * compares what GameCanvas holds with the expected state. Key tests read two arrays: one tells
 * which keys are down now, the other which presses still wait to be taken. They run on a screen
 * that takes nothing, so a press stays visible until a test clears it. Pointer tests check
 * positions, edges and the line between click and drag.
 */
#include "shell/Input.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "front/TField.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Screen.h"
#include "support/AtTheDoor.h"
#include "world/TileMap.h"

namespace vestarn {
namespace {

/** Keeps the keys for the test to look at. */
struct StillScreen : mScreen {
	// A screen that took its keys here could empty the arrays during the step that delivers the
	// event, before the test compares them.
	void updateKey() override {}
	void paint(mGraphics&) override {}
};

struct InputTest : AtTheDoor {
	InputTest() { make<StillScreen>()->switchToMe(); }

	void keyIs(host::Event::Kind kind, int key)
	{
		// Pushing only queues the event; the wait after it lets the program handle it before the
		// arrays are read.
		host::push({.kind = kind, .key = key});
		player.waits();
	}
	void keyDown(int key) { keyIs(host::Event::keyDown, key); }
	void keyUp(int key) { keyIs(host::Event::keyUp, key); }

	/** The numbers of all logical keys that are set. */
	static std::vector<int> set(const Array<bool>& keys)
	{
		std::vector<int> result;
		// Indices come out in ascending order, so expected lists must be sorted too, as in {2,
		// 20}.
		for (int i = 0; i < keys.length(); i++)
			if (keys[i])
				result.push_back(i);
		return result;
	}
};

using Keys = std::vector<int>;

TEST_F(InputTest, AKeyIsHeldUntilItIsLetGo)
{
	keyDown('w');
	EXPECT_EQ(set(GameCanvas::keyHold), Keys{Key::NUM2});
	EXPECT_EQ(set(GameCanvas::keyPressedz), Keys{Key::NUM2});
	keyUp('w');
	EXPECT_EQ(set(GameCanvas::keyHold), Keys{});
}

TEST_F(InputTest, EachKeyHasItsPlace)
{
	// Two keys may share a place: F2 and Escape both set 13.
	const std::pair<int, int> places[] = {
		{host::keyReturn, 5},
		{host::keyF1, 12},
		{host::keyF2, 13},
		{host::keyF3, 29},
		{host::keyUp, 24},
		{host::keyDown, 25},
		{host::keyLeft, 23},
		{host::keyRight, 22},
		{host::keyEscape, 13},
		{'-', 30},
		{'=', 31},
		{'q', 14},
		{'e', 15},
		{'s', 17},
		{'a', 18},
		{'d', 19},
		{'0', 0},
		{'7', 7},
		{'9', 9},
	};
	for (const auto& [key, place] : places) {
		// A press outlives the release of its key, so without this the next comparison would also
		// find the place of the key before.
		GameCanvas::clearKeyPressed();
		keyDown(key);
		EXPECT_EQ(set(GameCanvas::keyPressedz), Keys{place}) << "key " << key;
		keyUp(key);
		EXPECT_EQ(set(GameCanvas::keyHold), Keys{}) << "key " << key;
	}
	GameCanvas::clearKeyPressed();
	for (const int key : {int{','}, int{'2'}, int{' '}, int{'p'}})
		keyDown(key);
	EXPECT_EQ(set(GameCanvas::keyPressedz), Keys{}) << "unknown keys, and those of the game screen";
}

TEST_F(InputTest, TabActsWhenItIsLetGo)
{
	// Going down leaves no trace; place 32 is set by the release alone.
	keyDown(host::keyTab);
	EXPECT_EQ(set(GameCanvas::keyPressedz), Keys{});
	keyUp(host::keyTab);
	EXPECT_EQ(set(GameCanvas::keyPressedz), Keys{32});
}

TEST_F(InputTest, DigitsMoveOnTheGameScreenOnly)
{
	GameScr::gI().switchToMe();
	// These calls bypass the queue and no step follows, so the game screen gets no turn to take
	// the keys before they are compared.
	GameCanvas::keyPressed('2');
	GameCanvas::keyPressed(' ');
	EXPECT_EQ(set(GameCanvas::keyPressedz), (Keys{2, 20}));
	GameCanvas::clearKeyPressed();
	GameCanvas::isMoveNumberPad = false;
	GameCanvas::keyPressed('2');
	EXPECT_EQ(set(GameCanvas::keyPressedz), Keys{});
}

TEST_F(InputTest, ADirectionIsReadOnce)
{
	const struct {
		std::vector<int> keys;
		int sideways, downwards;
	} cases[] = {
		{{'a'}, -1, 0},
		{{'d'}, 1, 0},
		{{'w'}, 0, -1},
		{{'s'}, 0, 1},
		{{host::keyLeft}, -1, 0},
		{{host::keyRight}, 1, 0},
		{{host::keyUp}, 0, -1},
		{{host::keyDown}, 0, 1},
		{{'d', host::keyRight, host::keyUp}, 1, -1},
		{{'a', 'd'}, 0, 0},
	};
	for (const auto& [keys, sideways, downwards] : cases) {
		for (const int key : keys)
			player.presses(key);
		EXPECT_EQ(GameCanvas::sideways(), sideways) << "key " << keys[0];
		EXPECT_EQ(GameCanvas::downwards(), downwards) << "key " << keys[0];
		// The first reading takes the presses, including both keys of a doubled direction, so the
		// second finds none.
		EXPECT_EQ(GameCanvas::sideways(), 0) << "key " << keys[0];
		EXPECT_EQ(GameCanvas::downwards(), 0) << "key " << keys[0];
	}
}

TEST_F(InputTest, ATapFindsWhatIsPaintedThere)
{
	// A touch at (100, 50) plus the view's (24, 10) is (124, 60) in the map, inside the box from
	// (120, 55) to (130, 65). On map 6 the hit is expected 40 further right, at 164, so the two
	// boxes change places.
	GameScr::view.x = 24;
	GameScr::view.y = 10;
	TileMap::pxw = GameCanvas::w / 2;
	const std::pair<int, int> maps[] = {{1, 0}, {6, 40}}; // that one is drawn beside its edge
	for (const auto& [map, margin] : maps) {
		TileMap::mapID = map;
		player.touches(100, 50);
		EXPECT_TRUE(GameCanvas::isPointerInGame(120 + margin, 55, 10, 10)) << "map " << map;
		EXPECT_FALSE(GameCanvas::isPointerInGame(160 - margin, 55, 10, 10)) << "map " << map;
		// Ends this touch so that the next map starts with a new one.
		player.lets_go(100, 50);
	}
}

TEST_F(InputTest, AClickMayTrembleByNinePixels)
{
	// Nine pixels on both axes at once are still a click; the tenth, at x = 110, ends it for good,
	// even when the pointer returns to its start.
	player.touches(100, 100).drags(109, 91);
	EXPECT_TRUE(GameCanvas::isPointerClick);
	player.drags(110, 100);
	EXPECT_FALSE(GameCanvas::isPointerClick);
	player.drags(100, 100);
	EXPECT_FALSE(GameCanvas::isPointerClick) << "a drag does not become a click again";
}

TEST_F(InputTest, ThePointerIsInsideWithTheEdges)
{
	player.touches(50, 60);
	// 40 + 10 = 50 touches the pointer's x exactly and counts as inside; with width 9 the box ends
	// at 49.
	EXPECT_TRUE(GameCanvas::isPointerHoldIn(40, 50, 10, 10));
	EXPECT_FALSE(GameCanvas::isPointerHoldIn(40, 50, 9, 10));
	// Called directly, so no step has passed and the release can still be seen; the wait below
	// lets it expire.
	GameCanvas::pointerReleased(50, 60);
	EXPECT_TRUE(GameCanvas::isPointerHoldIn(50, 60, 1, 1)) << "just let go";
	player.waits();
	EXPECT_FALSE(GameCanvas::isPointerHoldIn(50, 60, 1, 1)) << "nobody has taken the click";
}

TEST_F(InputTest, LettersAreTextWhileAFieldIsOpenAndKeysAfterwards)
{
	GameCanvas::inputDlg->show("Name?", make<Command>("OK", GameCanvas::endDlg), TField::INPUT_TYPE_ANY);
	player.waits(6);
	// A key event alone adds no letter: the text checked below does not begin with "w". Once
	// Return has closed the dialog, the same event sets a key again and typed text no longer
	// reaches the field.
	keyDown('w');
	player.types("Lan Ếch!");
	EXPECT_EQ(GameCanvas::inputDlg->tfInput->getText(), "Lan Ếch!");
	player.presses(host::keyReturn);
	player.waits();
	keyDown('w');
	player.types("more");
	EXPECT_EQ(GameCanvas::inputDlg->tfInput->getText(), "Lan Ếch!");
	EXPECT_EQ(set(GameCanvas::keyPressedz), Keys{Key::NUM2});
}

} // namespace
} // namespace vestarn
