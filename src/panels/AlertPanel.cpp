#include "panels/AlertPanel.h"

namespace vestarn::GameScr {

void showAlert(const std::string& title, const std::string& str, bool withMenuShow) {}
void doCloseAlert() {}

} // namespace vestarn::GameScr
