#pragma once

#include <string>

#include "core/Ref.h"

namespace vestarn {

class mFont;
class mGraphics;

/** Notices of the server, in a band along the top. */
namespace Info {

inline int hI = 15; // height that the band takes

void addInfo(const std::string& s, int speed, const Ref<mFont>& f);
void update();
void paint(mGraphics& g);

} // namespace Info

/** One-line notices to the player, near the bottom of the game screen. */
namespace InfoMe {

void addInfo(const std::string& s, int speed, const Ref<mFont>& f);
void update();
void paint(mGraphics& g);

} // namespace InfoMe
} // namespace vestarn
