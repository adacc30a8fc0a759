#pragma once

#include "Output.h"

/** Everything that is drawn, by subject. */
namespace art {

void drawTitle(const Output& output);
void drawInterface(const Output& output);
void drawTouchControls(const Output& output);
void drawHud(const Output& output);
void drawWorldMap(const Output& output);
void drawSmallEffects(const Output& output);
void copyFonts(const Output& output);
void writeClientTexts(const Output& output);
void composeSounds(const Output& output);

} // namespace art
