#pragma once

/** Which panel of the game screen is open, and what is selected in it. */
namespace vestarn::GameScr {

inline int indexSelect = 0, indexRow = -1, indexMenu = 0, indexTitle = 0, indexSize = 28;
inline bool isPaintAlert = false;
inline bool isPaintMessage = false;
inline bool isMessageMenu = false;
inline bool isPaintAuctionSale = false; // what one sells oneself
inline int typeLucky_Draw = 0;

/** Closes whatever is open and gives back what lay in its slots. */
void resetButton();
void doCloseAlert();

/** To the newest line of the open list. */
void scrollDownAlert();

} // namespace vestarn::GameScr
