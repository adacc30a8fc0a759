#include "autoplay/Code.h"

#include "chars/Char.h"

namespace vestarn::Code {

void SwitchToMe() {}
void Fixed() {}
void Stop() {}
bool ChatMod(const std::string& text) { return false; }
void GoMap(int mapID) {}
void Paint(const std::string& text) {}
void PaintG(mGraphics& g) {}
std::string nameOfTask() { return {}; }
void Die() {}

} // namespace vestarn::Code

namespace vestarn {

bool Char::Move(int cxSend, int cySend) { return false; }

} // namespace vestarn
