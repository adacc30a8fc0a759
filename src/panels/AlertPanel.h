#pragma once

#include <string>

namespace vestarn {

/** The popup with a long text: alerts of the server and of the auto-play. */
namespace GameScr {

/** With `withMenuShow` it stands lower, clear of an open menu. */
void showAlert(const std::string& title, const std::string& str, bool withMenuShow);
void doCloseAlert();

} // namespace GameScr
} // namespace vestarn
