#pragma once

#include <string>

/** The way to the tabs of the chat book. */

namespace vestarn::ChatMenu {

/** The tab of that player, new when there is none. */
void openPrivateChat(const std::string& name);

/** Who waits for an answer blinks. */
void doShowListChatTab();
void doShowBlockMessageMenu();

/** Reports to those who run the game. */
void domenuErrorAdim();

} // namespace vestarn::ChatMenu
