/*
 * Places up to three commands along the bottom of the screen and lets them be pressed, touched and
 * painted. Each of these starts by placing the keys anew from the current screen size and row, so
 * the area that reacts is the area that is painted.
 */
#include "shell/SoftKeys.h"

#include <algorithm>
#include <array>
#include <utility>

#include "front/Command.h"
#include "shell/Canvas.h"
#include "shell/Card.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/Sound.h"
#include "shell/mScreen.h"

namespace vestarn {

namespace {

using enum GameCanvas::LogicalKey;

/** Upper left corners of keys with short captions. */
struct Corners {
	int left, center, right, y;
};

// The limits 115 and 160 equal the left key's distance from the middle, so its corner never falls
// off the screen. Narrower screens use the edges. With two keys below a text and a middle of 120,
// they stand at 40 and 130.
Corners cornersOf(const SoftKeys& keys)
{
	const int middle = GameCanvas::w / 2;
	const int y = GameCanvas::h - mScreen::softKeyBar;
	if (keys.row == SoftKeys::belowText && !keys.center)
		return {middle - 80, 0, middle + 10, y};
	if (keys.row == SoftKeys::belowText && middle >= 115)
		return {middle - 115, middle - 35, middle + 45, y};
	if (keys.row == SoftKeys::inMiddle && middle >= 160)
		return {middle - 160, middle - 35, middle + 88, y};
	return {1, middle - 35, GameCanvas::w - 73, GameCanvas::h - mScreen::cmdH};
}

/** The command where it shows, wholly on the screen. */
Ref<Command> placed(const Ref<Command>& command, int x, int y)
{
	if (!command || command->isPosCmd())
		return command;
	// The place is set on a copy, so the command itself can be placed differently next time.
	const auto key = make<Command>(*command);
	key->setpos(x, y);
	const Card card = key->card();
	constexpr int unseen = 2; // a canvas is so much wider than what shows
	// On a screen 240 wide, a card at 170 that is 76 wide moves left by 8.
	key->x += std::max(0, -card.x) - std::max(0, card.x + card.w + unseen - GameCanvas::w);
	return key;
}

SoftKeys placed(const SoftKeys& keys)
{
	const Corners at = cornersOf(keys);
	return {placed(keys.left, at.left, at.y), placed(keys.center, at.center, at.y),
			placed(keys.right, at.right, at.y)};
}

} // namespace

SoftKeys SoftKeys::now() { return InFront::softKeys(); }

bool SoftKeys::act() const
{
	const SoftKeys keys = placed(*this);
	// The order decides when several are pressed at once: the centre goes first, and one call
	// performs one command.
	const std::pair<Ref<Command>, int> each[] = {
		{keys.center, fireKey}, {keys.left, leftSoftKey}, {keys.right, rightSoftKey}};
	for (const auto& [command, key] : each) {
		// Reading the key also clears it, so one press acts once. The key of a missing command is
		// left as it is.
		if (!command || (!std::exchange(GameCanvas::keyPressedz[key], false) && !command->isClicked()))
			continue;
		GameCanvas::useUpClick();
		Sound::click();
		command->performAction();
		return true;
	}
	return false;
}

bool SoftKeys::isTouched() const
{
	const SoftKeys keys = placed(*this);
	return std::ranges::any_of(std::array{keys.left, keys.center, keys.right},
							   [](const auto& key) { return key && key->isTouched(); });
}

void SoftKeys::paint(mGraphics& g) const
{
	const SoftKeys keys = placed(*this);
	for (const auto& command : {keys.left, keys.center, keys.right})
		if (command)
			command->paint(g);
}

} // namespace vestarn
