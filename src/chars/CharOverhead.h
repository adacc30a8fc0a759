#pragma once

#include "core/Ref.h"

/** What stands over the head of a character. */
namespace vestarn {

class Char;
class mFont;
class mGraphics;

void paintCharName_HP_MP_Overhead(const Char& c, mGraphics& g);

/** How high that reaches above the feet. */
int overheadHeight(const Char& c);
void paintHp(const Char& c, mGraphics& g, int px, int py);
int getClassColor(const Char& c);
const Ref<mFont>& getTitleFont(int style);
bool isStandingStillForTitle(const Char& c);
void paintNameInSameParty(const Char& c, mGraphics& g);

} // namespace vestarn
