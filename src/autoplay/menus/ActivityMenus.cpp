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
	show(
		{
			Entry::changes(text("Auto Lật Hình: ", OnOff(flipCardsEnabled)), ToggleFlipCards),
			explains("Hướng dẫn & điều kiện", "AUTO LẬT HÌNH", FlipStatus),
		},
		ShowFlipCards);
}

void ShowOpenItems()
{
	show(
		{
			Entry::changes(text("Tự mở vật phẩm: ", OnOff(openItemEnabled)), ToggleOpenItems),
			asks("ID vật phẩm: ", openItemId, "", "ID vật phẩm cần tự mở"),
			asks("Mỗi ", openItemIntervalSeconds, " giây", "Khoảng mở vật phẩm (1-300 giây)"),
			explains("Xem trạng thái", "TỰ MỞ VẬT PHẨM", OpenItemStatus),
		},
		ShowOpenItems);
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
	confirm(text("Xác nhận tự mua?\nID ", buyItemId.get(), " - ", buyQuantity.get(), " món/lượt - tối đa ",
				 buyMaxPurchases.get(), " lượt."),
			[] {
				ArmBuy();
				ShowAutoBuy();
			});
}

/** What was confirmed holds no longer. */
void buysSomethingElse() { StopBuy(false); }

void ShowAutoBuy()
{
	show(
		{
			{text("Xác nhận chạy: ", OnOff(buyArmed)), startOrStopBuying},
			asks("ID vật phẩm: ", buyItemId, "", "ID vật phẩm cần mua trong shop").then(buysSomethingElse),
			asks("Số lượng/lượt: ", buyQuantity, "", "Số lượng vật phẩm mỗi lượt mua (1-999)")
				.then(buysSomethingElse),
			asks("Giới hạn: ", buyMaxPurchases, " lượt", "Giới hạn số lượt mua (1-100)")
				.then(buysSomethingElse),
			explains("Xem trạng thái", "TỰ MUA Ở CỬA HÀNG", BuyStatus),
		},
		ShowAutoBuy);
}

void ShowDungeonAuto()
{
	constexpr int tiers = 6;
	show(
		{
			togglesLoop("Auto Hang Động: ", autoDungeon),
			Entry::changes("Mức: " + DungeonTierName(), [] { dungeonTier = dungeonTier % tiers + 1; }),
			informs("Cách chạy Hang Động", "Tự đến Kanata, vào hang và diệt hết boss."),
		},
		ShowDungeonAuto);
}

void ShowLegacyActivities()
{
	show(
		{
			togglesLoop("Auto Danh Vọng: ", autoGlory),
			{"Auto Hang Động", ShowDungeonAuto},
			informs("Lôi đài / Nâng cấp", "Lôi đài và nâng cấp Danh Vọng cần người chơi tự xác nhận."),
		},
		ShowLegacyActivities);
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
	show(
		{
			{text("Auto Lật Hình: ", OnOff(flipCardsEnabled)), ShowFlipCards},
			{text("Tự mở vật phẩm: ", OnOff(openItemEnabled)), ShowOpenItems},
			{text("Tự mua ở cửa hàng: ", buyArmed ? "Đang chạy" : "Chưa chạy"), ShowAutoBuy},
			Entry::changes(text("Luyện cấp tự động: ", OnOff(AutoTrainManager::enabled)),
						   AutoTrainManager::Toggle),
			{"Auto Đập Đồ", showUpgrading},
			{"Khảm / chuyển / luyện", ShowEquipmentWorkflow},
			{"Tự gặp NPC", ShowAdvanced},
			togglesLoop("NV mỗi ngày: ", autoDaily),
			togglesLoop("Truy bắt Tà Thú: ", autoBeast),
			{"Danh Vọng / Hang Động", ShowLegacyActivities},
		},
		ShowActivities);
}

} // namespace vestarn::MenuAutoV2
