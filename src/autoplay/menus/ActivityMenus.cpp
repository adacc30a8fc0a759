#include "autoplay/ManualAuto.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "autoplay/menus/AutoMenu.h"
#include "shell/Canvas.h"

/** What comes back each day, and what uses items up. */
namespace vestarn::MenuAutoV2 {

using namespace AutoActivityManager;
using namespace AutoFeatureManager;
using AdvancedAuto::OnOff;

namespace {

/** Only one of them has the character. */
void endOthers(const Setting<bool>& loop)
{
	for (Setting<bool>* const other : {&autoDaily, &autoBeast, &autoGlory, &autoDungeon})
		if (other != &loop)
			*other = false;
	AutoTrainManager::Stop(false);
}

Entry togglesLoop(const std::string& caption, Setting<bool>& loop)
{
	return toggles(caption, loop).then([&loop] {
		if (loop)
			endOthers(loop);
	});
}

void ShowFlipCards()
{
	show({
		Entry{text("Auto Lật Hình: ", OnOff(flipCardsEnabled)), ToggleFlipCards}.then(ShowFlipCards),
		explains("Hướng dẫn & điều kiện", "AUTO LẬT HÌNH", FlipStatus),
	});
}

void ShowOpenItems()
{
	show({
		Entry{text("Bật/Tắt: ", OnOff(openItemEnabled)), ToggleOpenItems}.then(ShowOpenItems),
		asks("ID vật phẩm: ", openItemId, "", "ID vật phẩm cần tự mở").then(ShowOpenItems),
		asks("Mỗi ", openItemIntervalSeconds, " giây", "Khoảng mở vật phẩm (1-300 giây)").then(ShowOpenItems),
		explains("Xem trạng thái", "AUTO MỞ VẬT PHẨM", OpenItemStatus),
	});
}

void ShowAutoBuy();

void startOrStopBuying()
{
	if (buyArmed) {
		StopBuy(true);
		return ShowAutoBuy();
	}
	if (std::string error; !ValidateBuy(error))
		return GameCanvas::startOKDlg(error);
	confirm(text("Xác nhận Auto Buy?\nID ", buyItemId.get(), " - ", buyQuantity.get(), " món/lượt - tối đa ",
				 buyMaxPurchases.get(), " lượt."),
			[] {
				ArmBuy();
				ShowAutoBuy();
			});
}

/** What was confirmed holds no longer. */
void buysSomethingElse()
{
	StopBuy(false);
	ShowAutoBuy();
}

void ShowAutoBuy()
{
	show({
		{text("Xác nhận chạy: ", OnOff(buyArmed)), startOrStopBuying},
		asks("ID vật phẩm: ", buyItemId, "", "ID vật phẩm cần mua trong shop").then(buysSomethingElse),
		asks("Số lượng/lượt: ", buyQuantity, "", "Số lượng vật phẩm mỗi lượt mua (1-999)")
			.then(buysSomethingElse),
		asks("Giới hạn: ", buyMaxPurchases, " lượt", "Giới hạn số lượt mua (1-100)").then(buysSomethingElse),
		explains("Xem trạng thái", "AUTO BUY SHOP", BuyStatus),
	});
}

void ShowDungeonAuto()
{
	constexpr int tiers = 6;
	show({
		togglesLoop("Auto Hang Động: ", autoDungeon).tells("Auto Hang Động: ").then(ShowDungeonAuto),
		{"Mức: " + DungeonTierName(),
		 [] {
			 dungeonTier = dungeonTier % tiers + 1;
			 ShowDungeonAuto();
		 }},
		informs("Cách chạy Hang Động", "Tự đến Kanata, vào hang và diệt hết boss."),
	});
}

void ShowLegacyActivities()
{
	show({
		togglesLoop("Auto Danh Vọng: ", autoGlory).tells("Auto Danh Vọng: ").then(ShowLegacyActivities),
		{"Auto Hang Động", ShowDungeonAuto},
		informs("Lôi đài / Nâng cấp", "Lôi đài và nâng cấp Danh Vọng cần người chơi tự xác nhận."),
	});
}

void showUpgrading()
{
	using namespace MultiClientAutomation;
	workflowMode = upgrades;
	workflowArmed = false;
	ShowEquipmentWorkflow();
}

} // namespace

void ShowActivities()
{
	show({
		{text("Auto Lật Hình: ", OnOff(flipCardsEnabled)), ShowFlipCards},
		{text("Auto mở vật phẩm: ", OnOff(openItemEnabled)), ShowOpenItems},
		{text("Auto Buy Shop: ", buyArmed ? "Đang chạy" : "Chưa chạy"), ShowAutoBuy},
		Entry{text("Auto Up theo cấp: ", OnOff(AutoTrainManager::enabled)), AutoTrainManager::Toggle}.then(
			ShowActivities),
		{"Auto Đập Đồ", showUpgrading},
		{"Khảm / chuyển / luyện", ShowEquipmentWorkflow},
		{"Auto NPC tùy chỉnh", ShowAdvanced},
		togglesLoop("NV mỗi ngày: ", autoDaily).tells("Auto NV mỗi ngày: ").then(ShowActivities),
		togglesLoop("Truy bắt Tà Thú: ", autoBeast).tells("Auto Tà Thú: ").then(ShowActivities),
		{"Danh Vọng / Hang Động", ShowLegacyActivities},
	});
}

} // namespace vestarn::MenuAutoV2
