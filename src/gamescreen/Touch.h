#pragma once

#include "shell/Position.h"

/** The controls under the player's fingers, and what a tap on the map means. */
namespace vestarn {

struct Card;
class mGraphics;

namespace Touch {

// Each at its upper left corner.
inline Position leftButton, rightButton, upButton;
inline Position fireButton, hpButton, mpButton, targetButton, chatButton;

/** Where buttons and skill slots stand on a screen of this size (TouchLayout.cpp). */
void placeTouchControls();

/** A phone whose lower edge has no room for a line beside the buttons. */
bool isSmallPhone();

/** What can be written on between the controls for the left and for the right hand. */
struct Span {
	int left, right;
};
Span betweenThumbs();

// The arrows of a phone.
Card leftArea();
Card upArea();
Card rightArea();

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
