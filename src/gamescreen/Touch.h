#pragma once

/** The controls under the player's fingers, and what a tap on the map means. */
namespace vestarn {

class mGraphics;

namespace Touch {

/** A tap on a monster, NPC, character or item takes it as the target (TouchTargets.cpp). */
void doFocusbyTouch();

/** All buttons; a tap that none of them takes chooses a target. */
void updateKeyTouchControl();

/** Opens the list of players here for a long press on the target button. */
void showCharList();

/** Taps on the lines that tell of new messages. */
void doViewMessagebyTouch();

// True when they took the tap.
bool updateMobileChatButton();
bool touchGrindingButton(); // starts or ends the grinding

void paintTouchControl(mGraphics& g);
void paintFreeTreoButton(mGraphics& g);

} // namespace Touch
} // namespace vestarn
