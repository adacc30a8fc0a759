#include "gamescreen/Screen.h"

namespace vestarn::GameScr {

void Screen::onChatFromMe(const std::string& text, const std::string& to) {}
void Screen::onCancelChat() {}

} // namespace vestarn::GameScr
