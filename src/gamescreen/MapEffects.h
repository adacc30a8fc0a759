#pragma once

#include <string>

#include "core/Array.h"
#include "core/Ref.h"
#include "core/Time.h"
#include "shell/Image.h"

namespace vestarn {

class mGraphics;

/** Numbers and words that rise from a hit, water that splashes, lanterns. All positions are map pixels. */
namespace GameScr {

struct FlyText {
	bool isFree() const { return state < 0; }

	std::string text;
	int colour = 0; // one of mFont::RED ...
	int x = 0, y = 0, dx = 0, dy = 0;
	int state = -1; // how far it has gone
};

struct Splash {
	bool isFree() const { return state < 0; }

	int x = 0, y = 0, dir = 1;
	int frame = 0;
	int state = -1; // its age in steps
};

inline During<Array<FlyText>> flyTexts{thisMap, 5};
inline During<Array<Splash>> splashes{thisMap, 2};
inline Array<Ref<Image>> imgSplash;

/** Dropped when five are on their way. */
void startFlyText(const std::string& flyString, int x, int y, int dx, int dy, int color);

/** False when there are two already. */
bool startSplash(int x, int y, int dir);
void startLanterns(int x, int y);

void updateFlyText();
void updateSplash();
void updateLanterns();

void paintFlyText(mGraphics& g);
void paintSplash(mGraphics& g);
void paintLanterns(mGraphics& g);

/** Their pictures, once. */
void loadSplash();

} // namespace GameScr
} // namespace vestarn
