#pragma once

#include <string>

#include "core/Ref.h"
#include "gamescreen/Ticker.h"

namespace vestarn {

class mFont;
class mGraphics;

/** Notices of the server, in a band along the top. */
namespace Info {

inline int hI = 15; // height that the band takes
inline Ticker ticker{160, false};

void addInfo(const std::string& s, int speed, const Ref<mFont>& f);
void update();
void paint(mGraphics& g);

} // namespace Info

/** One-line notices to the player, in a box near the bottom. */
namespace InfoMe {

inline Ticker ticker{20, true};

void addInfo(const std::string& s);
void addInfo(const std::string& s, int speed, const Ref<mFont>& f);
void update();
void paint(mGraphics& g);

} // namespace InfoMe
} // namespace vestarn
