#pragma once

#include <array>

#include "shell/Card.h"
#include "shell/Position.h"

namespace vestarn {

/** Where the controls under the player's fingers stand on a screen of this size, and what room they leave. */
namespace TouchLayout {

// Each at its upper left corner.
inline Position leftButton, rightButton, upButton;
inline Position fireButton, hpButton, mpButton, targetButton, chatButton;

/** Buttons and skill slots. */
void placeTouchControls();

/** Below the notices along the upper edge. */
void placeChatButton();

/** A phone whose lower edge has no room for a line beside the buttons. */
bool isSmallPhone();

// The arrows of a phone, or the stick in their place: its middle while nobody holds it.
Card leftArea();
Card upArea();
Card rightArea();
Position restingStick();

/** Each with the key that it holds; those beside the upper one jump to that side. */
struct Arrow {
	Card card;
	int key;
};
std::array<Arrow, 5> arrows();

/** A thumb that comes down there steers, by the stick or the arrows. */
bool steers(const Position& touch);

/** How far down the left edge is free: to the left thumb, or to the button for the chat on a PC. */
int freeLeftEdge();

/** Begins and ends the grinding; its middle. */
Position grindingButton();

/** "MenuAuto", beside the skills or the left thumb. */
Card autoButton();

/** What can be written on between the controls for the left and for the right hand. */
struct Span {
	int left, right;
};
Span betweenThumbs();

/** The same at the lower edge, beside "MenuAuto" or above it. */
Card lineBetweenThumbs(int height);

} // namespace TouchLayout
} // namespace vestarn
