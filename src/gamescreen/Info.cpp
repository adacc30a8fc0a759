#include "gamescreen/Info.h"

namespace vestarn {

void Info::addInfo(const std::string& s, int speed, const Ref<mFont>& f) {}
void Info::update() {}
void Info::paint(mGraphics& g) {}
void InfoMe::addInfo(const std::string& s, int speed, const Ref<mFont>& f) {}
void InfoMe::update() {}
void InfoMe::paint(mGraphics& g) {}

} // namespace vestarn
