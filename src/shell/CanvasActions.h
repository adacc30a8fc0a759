#pragma once

#include <string>

#include "front/Command.h"

/** Numbered actions, for the screens that still name them so. */
namespace vestarn {

namespace CanvasAction {
enum : int { closeDialog = 8882, chooseServer = 8884, endClient = 8885, askBeforeLosingGuest = 8886 };
}

namespace GameCanvas {
Ref<Command> command(const std::string& caption, int action);
void startOK(const std::string& info, int action, const Parameter&);
} // namespace GameCanvas

} // namespace vestarn
