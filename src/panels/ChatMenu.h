#pragma once

/** The way to the tabs of the chat book. */
namespace vestarn::GameScr {

/** Who waits for an answer blinks. */
void doShowListChatTab();
void doShowBlockMessageMenu();

/** Reports to those who run the game. */
void domenuErrorAdim();

} // namespace vestarn::GameScr
