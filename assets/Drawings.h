/*
 * Declares the entry points that make the game's pictures, fonts, texts and sounds, all of which
 * take the same Output by const reference and return nothing, so a caller learns of a failure only
 * by other means than a result.
 */
#pragma once

#include "Output.h"

/** Everything that is drawn, by subject. */
namespace art {

void drawTitle(const Output& output);
void drawInterface(const Output& output);
void drawTouchControls(const Output& output);
void drawHud(const Output& output);
void drawQuickIcons(const Output& output);
void drawWorldMap(const Output& output);
void drawTiles(const Output& output);
void drawBackgrounds(const Output& output);
void drawSmallEffects(const Output& output);
void drawFigures(const Output& output);
void drawItems(const Output& output);
void drawMonsters(const Output& output);
void drawMounts(const Output& output);
void drawFixedIcons(const Output& output);
void drawSkills(const Output& output);
// Fills the icon numbers from 6000 up to 6293, with gaps, since a new effect begins at every tenth
// number.
void drawEffects(const Output& output);
void drawScenery(const Output& output);
void drawBadges(const Output& output);
void drawAuras(const Output& output);
void drawTailedBeasts(const Output& output);
void drawGuardians(const Output& output);
void copyFonts(const Output& output);
void writeClientTexts(const Output& output);
void composeSounds(const Output& output);

} // namespace art
