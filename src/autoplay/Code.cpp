#include "autoplay/Code.h"

namespace vestarn::Code {

void SwitchToMe() {}
void Fixed() {}
void Stop() {}
bool ChatMod(const std::string& text) { return false; }
void GoMap(int mapID) {}

} // namespace vestarn::Code
