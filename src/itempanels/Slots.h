#pragma once

#include "core/Array.h"
#include "core/Ref.h"
#include "data/Item.h"

/** What shops offer, and what lies in the slots of the workbench and of a trade. Missing until it is known.
 */
namespace vestarn::GameScr {

inline Array<Ref<Item>> arrItemWeapon, arrItemStack, arrItemStackLock, arrItemGrocery, arrItemGroceryLock;
inline Array<Ref<Item>> arrItemStore, arrItemBook, arrItemFashion, arrItemClanShop, arrItemElites;
inline Array<Ref<Item>> arrItemLien, arrItemNhan, arrItemNgocBoi, arrItemPhu;
inline Array<Ref<Item>> arrItemNonNam, arrItemNonNu, arrItemAoNam, arrItemAoNu, arrItemGangTayNam,
	arrItemGangTayNu, arrItemQuanNam, arrItemQuanNu, arrItemGiayNam, arrItemGiayNu;

inline Array<Ref<Item>> arrItemUpGrade, arrItemUpPeal, arrItemConvert, arrItemSplit;
inline Ref<Item> itemUpGrade, itemSplit, itemSell;

inline Array<Ref<Item>> arrItemTradeMe, arrItemTradeOrder; // the own offer and the partner's
inline int coinTrade = 0, coinTradeOrder = 0;
inline int typeTrade = 0, typeTradeOrder = 0; // 0 open, 1 locked, 2 accepted

} // namespace vestarn::GameScr
