#pragma once

#include <string>

#include "core/Ref.h"
#include "core/Time.h"
#include "gamescreen/Ticker.h"

namespace vestarn {

class mFont;
class mGraphics;

/** Notices of the server, in a band along the top. */
namespace Info {

inline int height = 15; // height that the band takes
inline During<Ticker> ticker{thisLogin, 160, false};

void addInfo(const std::string& s, int speed, const Ref<mFont>& f);
void update();
void paint(mGraphics& g);

} // namespace Info

/** One-line notices to the player, in a box near the bottom. */
namespace InfoMe {

inline During<Ticker> ticker{thisLogin, 20, true};

void addInfo(const std::string& s);
void addInfo(const std::string& s, int speed, const Ref<mFont>& f);
void update();
void paint(mGraphics& g);

} // namespace InfoMe
} // namespace vestarn
