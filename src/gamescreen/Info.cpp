#include "gamescreen/Info.h"

namespace vestarn::InfoMe {

void addInfo(const std::string& s, int speed, const Ref<mFont>& f) {}

} // namespace vestarn::InfoMe
