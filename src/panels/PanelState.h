#pragma once

#include <cstdint>
#include <string>

#include "core/Array.h"
#include "front/Scroll.h"

namespace vestarn {

class mGraphics;

/** Which panels of the game screen are open, what is selected in them, and where they stand. */
namespace GameScr {

#define PANEL(flag, kind) inline bool flag = false;
#include "panels/panels.inc"
#undef PANEL

inline bool isShopOnline = false; // the store sells for real money; outlives the panel

inline int indexMenu = 0;      // the panel's tab
inline int indexTitle = 0;     // 0 the title bar, 1 and 2 the grids or lists below it
inline int indexSelect = 0;    // cell of a grid
inline int indexRow = -1;      // row of a list, -1 none
inline int indexRowMax = 0;    // rows of the list that shows
inline int indexSize = 28;     // height of a row, edge of a cell
inline int indexCard = -1;     // of the lucky spin
inline int indexBijuuMenu = 0; // page of the tailed beast's tab
inline int indexItemUse = -1;  // bag cell whose item is in use
inline int popupX = 0, popupY = 0, popupW = 140, popupH = 160;
inline int xstart = 0, ystart = 0; // of the list or grid in the popup
inline int columns = 6, rows = 0;
inline Scroll scrMain, scrInfo;       // the list or grid, and the text beside it
inline std::string svTitle, svAction; // the server's words for the storage box
inline bool isTypeXu = false;         // crystals are combined for coins
inline bool isViewNext = false;       // the item as it is one upgrade further
inline bool isViewClanMemOnline = false;
inline bool isSortClanByPointWeek = false;
inline bool isViewClanInvite = true;
inline int typeActive = 0;               // protection of the account: 0 off, 1 locked, 2 unlocked
inline Array<std::int16_t> arrItemSprin; // the spin's cards that are turned over

/** Opens a panel by its number among `Item::UI_...`, and asks for what it shows. Others stay open. */
void doOpenUI(int typeUI);

/** Closes whatever is open and gives back what lay in its slots. */
void resetButton();

/** Centres a popup; wide panels fill the width that there is. */
void setPopupSize(int w, int h);

bool isPaintUI();    // a panel with the bag's grid is open
bool isOpenUI();     // a panel has the keys
bool isPaintPopup(); // any panel is open
bool isSmallUI();    // it keeps the width that it asked for

/** The chat book at its current tab. */
void openUIChatTab();

/** The players on this map. */
void doShowCharInMap();

void doCloseItemInfo();

/** To the newest line of the open list. */
void scrollDownAlert();

// What each step and each picture does for the panels that are open.
void updatePanelKeys();
void paintOpenPanel(mGraphics& g);
void paintListPanels(mGraphics& g);

/** The soft keys for what is selected. */
void updateCommandForUI();

/** Template of the NPC that the quest leads to, or -1. */
int getTaskNpcId();

/** The map that the quest leads to, or below 0. */
int getTaskMapId();

} // namespace GameScr
} // namespace vestarn
