#pragma once

#include <functional>

#include "core/Ref.h"

namespace vestarn {

class Dialog;
class MsgDlg;

/**
 * Questions and notices, which the player reads one after the other: none takes the place of another unread.
 * What somebody opens by answering one follows it at once. The box about the line, which waits for the server
 * or tells that it is gone, gives way to them, and shows again as long as it holds.
 */
namespace Dialogs {

/** In front of the player, or behind what is open already. */
void open(const Ref<Dialog>& dialog);

/** One is in front, and not answered yet: the keys and the pointer are for it. */
bool isRead();

/** What is opened by it takes the place of the one in front. */
void answer(const std::function<void()>& act);

/** What it opens comes before the one in front, which waits for its turn. */
void askFirst(const std::function<void()>& ask);

/** About the line: it takes the place of the last one. */
void openBehind(const Ref<MsgDlg>& box);

/** The player waits behind a box for an answer. */
bool isWaiting();

/** It has come: only that box closes, no question that has come meanwhile. */
void endWait();

/** Each step: the next one comes forward. */
void update();

/** The login ends, and with it what was asked in the game. Notices stay, such as the server's last words. */
void endQuestions();

} // namespace Dialogs
} // namespace vestarn
