/*
 * Declares painters for single pieces of a character and for its portrait, with a default figure
 * as substitute. Bot and Top paint the back and front layer of one piece, so the figure belongs
 * between the two calls. paintHudAvatar turns to its fallback by itself.
 */
#pragma once

#include <exception>

/** The figure outside the map, in the pose `f`, and what shows when painting fails. */
namespace vestarn {

class Char;
class mGraphics;

void paintWeaponUIBot(const Char& c, mGraphics& g, int cx, int cy, int f);
void paintWeaponUITop(const Char& c, mGraphics& g, int cx, int cy, int f);
void paintPPUIBot(const Char& c, mGraphics& g, int cx, int cy, int f);
void paintPPUITop(const Char& c, mGraphics& g, int cx, int cy, int f);
void paintHeadUI(const Char& c, mGraphics& g, int cx, int cy, int f);
void paintBodyUI(const Char& c, mGraphics& g, int cx, int cy, int f);
void paintLegUI(const Char& c, mGraphics& g, int cx, int cy, int f);
void paintMatNaUI(const Char& c, mGraphics& g, int cx, int cy, int f);
void paintHorseUI(const Char& c, mGraphics& g, int cx, int cy, int f);
void paintHudAvatar(const Char& c, mGraphics& g, int centerX, int centerY);
// Unlike the portraits, it stands at the character's own cx and cy.
void paintDefaultCharacterFallback(const Char& c, mGraphics& g);
void paintDefaultHudAvatarFallback(const Char& c, mGraphics& g, int centerX, int centerY);
void logCharacterRenderFailure(const Char& c, const std::exception& failure);

} // namespace vestarn
