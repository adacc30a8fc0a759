#include "autoplay/ManualAuto.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/menus/AutoMenu.h"
#include "chars/Char.h"
#include "panels/PanelState.h"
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
	return item ? item->template_ : nullptr;
}

void changeFilter()
{
	NextPickMode();
	Code::Paint(text("Lọc đồ: ", PickModeName()));
	ShowPickup();
}

void addChosenItem()
{
	const auto kind = chosenKind();
	if (!kind)
		return GameCanvas::startOKDlg("Hãy chọn một vật phẩm đang nằm trên đất trước.");
	AddCustomItemId(kind->id);
	Code::Paint(text("Đã thêm ID ", kind->id));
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

void ShowPickup()
{
	using AutoFeatureManager::autoKichYen;
	constexpr int none = -1;
	show({
		toggles("Nhặt xa: ", GameScr::HutVatPham).tells("Nhặt xa: "),
		{text("Bộ lọc: ", PickModeName()), changeFilter},
		asks("Danh sách ID: ", customItemIds, "Danh sách ID vật phẩm, cách nhau bằng dấu phẩy")
			.says("Đã lưu danh sách ID nhặt đồ"),
		{"Thêm đồ đang chọn", addChosenItem},
		asksNumber("Xóa ID nhặt", "ID vật phẩm cần xóa khỏi danh sách nhặt", none, RemoveCustomItemId)
			.says("Đã cập nhật danh sách nhặt")
			.then(ShowPickup),
		toggles("Nhặt thêm Yên: ", autoKichYen)
			.then([] { GameScr::HutVatPham = GameScr::HutVatPham || autoKichYen; })
			.tells("Luôn nhặt thêm Yên: ")
			.then(ShowPickup),
	});
}

void ShowInventory()
{
	show({
		{"Mở hành trang", [] { GameScr::doOpenUI(Item::UI_BOX); }},
		{"Xem ID đồ chọn", tellOfChosenItem},
	});
}

} // namespace vestarn::MenuAutoV2
