#pragma once

/** The controls under the player's fingers, and what a tap on the map means. */
namespace vestarn {

class mGraphics;

namespace GameScr {

/** Where buttons and skill slots stand on a screen of this size. */
void placeTouchControls();

void updateKeyTouchControl();

/** A tap on a monster, NPC, character or item takes it as the target. */
void doFocusbyTouch();

/** Opens the list of players here for a long press on the target button. */
void showCharList();

/** True when it took the tap. */
bool updateMobileChatButton();

/** Taps on the lines that tell of new messages. */
void doViewMessagebyTouch();

/** The new-message line that was tapped: 0 private, 1 party or clan; -1 none. */
int messageType();

bool isFreeTreoButtonTouched();

/** A click on it starts or ends the grinding; true when there was one. */
bool touchGrindingButton();
bool isNotPaintTouchControl();

/** The slot of the ring under the finger, or -1. */
int getTouchedOnScreenSkill();

void paintTouchControl(mGraphics& g);
void paintFreeTreoButton(mGraphics& g);

} // namespace GameScr
} // namespace vestarn
