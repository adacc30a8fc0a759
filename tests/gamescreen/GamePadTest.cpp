/*
 * Turns a finger's distance from where it came down into one of the held number keys. A screen
 * that leaves keys alone is shown, the pad is updated by hand after each movement, and the held
 * keys are compared: one for a direction, none near the middle or once the finger has left.
 */
#include "gamescreen/GamePad.h"
#include "shell/Input.h"
#include "support/AtTheDoor.h"

namespace vestarn {
namespace {

using Keys = std::vector<int>;

Keys heldKeys()
{
	Keys held;
	for (int i = 0; i < GameCanvas::keyHold.length(); i++)
		if (GameCanvas::keyHold[i])
			held.push_back(i);
	return held;
}

/** Keeps the keys for the test to look at. */
struct StillScreen : mScreen {
	bool isStage() const override { return true; }
	void updateKey() override {}
	void paint(mGraphics&) override {}
};

struct StickCase {
	const char* name;
	int dx, dy;
	Keys held;

	friend void PrintTo(const StickCase& which, std::ostream* out) { *out << which.name; }
};

// The base is already a GoogleTest fixture, so only the interface for parameters is added.
struct GamePadTest : AtTheDoor, testing::WithParamInterface<StickCase> {
	GamePadTest() : AtTheDoor(host::ScreenSize{2400, 1080}) {}
};

TEST_P(GamePadTest, TurnsTheFingerIntoAKey)
{
	make<StillScreen>()->switchToMe();

	// This touch sets the middle, and the drag is measured from it.
	player.touches(80, 220);
	GamePad::update();
	player.drags(80 + GetParam().dx, 220 + GetParam().dy);
	player.waits(4); // the finger rests
	GamePad::update();
	EXPECT_EQ(heldKeys(), GetParam().held);
	player.drags(81, 219).waits(4);
	GamePad::update();
	EXPECT_EQ(heldKeys(), Keys{}) << "back in the middle";
	player.lets_go(80, 220);
	GamePad::update();
	EXPECT_EQ(heldKeys(), Keys{});
}

// The keys lie as on a telephone: 2 is up, 4 left, 6 right, 1 and 3 the upper corners. A distance
// of 4 and -4 is too small, while 20 and 3 is still plainly to the right.
INSTANTIATE_TEST_SUITE_P(Stick, GamePadTest,
						 testing::Values(StickCase{"Rests", 4, -4, {}}, StickCase{"Right", 20, 3, {6}},
										 StickCase{"StraightRight", 30, 0, {6}},
										 StickCase{"Left", -60, 0, {4}}, StickCase{"Up", 0, -25, {2}},
										 StickCase{"UpAndLeft", -15, -20, {1}},
										 StickCase{"UpAndRight", 20, -20, {3}}),
						 [](const auto& info) { return std::string(info.param.name); });

} // namespace
} // namespace vestarn
