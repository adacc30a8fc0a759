/*
 * Builds the menus for picking up items and for the inventory. Both entries on a selected ground
 * item go through one lookup of the current focus, made when the entry is picked, and ask for a
 * selection if there is none. Changes to the pick list go to the auto-play settings.
 */
#include "autoplay/ManualAuto.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/menus/AutoMenu.h"
#include "chars/Char.h"
#include "data/Item.h"
#include "itempanels/Box.h"
#include "shell/Canvas.h"
#include "world/MapObjects.h"

/** What is picked up, and what lies around. */
namespace vestarn::MenuAutoV2 {

using namespace AdvancedAuto;

namespace {

/** Of the item on the ground that the player has selected, or none. */
Ref<ItemTemplate> chosenKind()
{
	const auto item = Char::getMyChar()->itemFocus.get();
	// Null means that nothing is selected or that the item has no template, so callers test it
	// before reading an ID.
	return item ? item->template_ : nullptr;
}

void addChosenItem()
{
	const auto kind = chosenKind();
	if (!kind)
		return GameCanvas::startOKDlg("Hãy chọn một vật phẩm đang nằm trên đất trước.");
	addCustomItemId(kind->id);
	Code::say(text("Đã thêm ID ", kind->id));
}

void tellOfChosenItem()
{
	const auto kind = chosenKind();
	if (!kind)
		return GameCanvas::startOKDlg("Hãy chọn vật phẩm dưới đất để xem nhanh ID và loại.");
	GameCanvas::startOKDlg(
		text(kind->name, "\nID: ", kind->id, " - Loại: ", kind->type, " - Cấp: ", kind->level));
}

} // namespace

void showPickup()
{
	using AutoFeatureManager::autoKichYen;
	constexpr int none = -1;
	// Captions made with text() are fixed while this list is built, so a new filter name shows
	// only when the function runs again.
	show(
		{
			toggles("Nhặt xa: ", GameScr::picksFromAfar),
			Entry::changes(text("Bộ lọc khi nhặt xa: ", pickModeName()), nextPickMode),
			asks("Danh sách ID: ", customItemIds, "Danh sách ID vật phẩm, cách nhau bằng dấu phẩy"),
			{"Thêm đồ đang chọn", addChosenItem},
			asksNumber("Xóa ID khỏi danh sách", "ID vật phẩm cần xóa khỏi danh sách nhặt", none,
					   removeCustomItemId),
			toggles("Nhặt thêm Yên: ", autoKichYen),
		},
		showPickup);
}

void showInventory()
{
	show({
		{"Mở hành trang", [] { Box::open(); }},
		{"Xem ID đồ đang chọn", tellOfChosenItem},
	});
}

} // namespace vestarn::MenuAutoV2
