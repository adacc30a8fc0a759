/*
 * Builds the menus for daily activities, card flipping, and opening and buying items. Each table
 * is made from the current settings, and its function hands itself to `show`, so a change opens it
 * again with fresh captions. The loops that need the character go through `togglesLoop`, which
 * ends the rivals of the one switched on. Buying is armed only after a check and a confirmation,
 * and an answer that changes its settings disarms it.
 */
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
using AdvancedAuto::onOff;

namespace {

/** Only one of them has the character. */
void endOthers(const Setting<bool>& loop)
{
	// Compared by address, as equal values would not tell which loop was just switched on.
	// Training is no part of this list and is stopped separately.
	for (Setting<bool>* const other : {&autoDaily, &autoBeast, &autoGlory, &autoDungeon})
		if (other != &loop)
			*other = false;
	AutoTrainManager::stop(false);
}

Entry togglesLoop(const std::string& caption, Setting<bool>& loop)
{
	// This step runs after the flip, so `loop` already has its new value: switching one off leaves
	// the others alone. The setting is held by reference and must outlive the menu.
	return toggles(caption, loop).then([&loop] {
		if (loop)
			endOthers(loop);
	});
}

void showFlipCards()
{
	show(
		{
			Entry::changes(text("Auto Lật Hình: ", onOff(flipCardsEnabled)), toggleFlipCards),
			explains("Hướng dẫn & điều kiện", "AUTO LẬT HÌNH", flipStatus),
		},
		showFlipCards);
}

void showOpenItems()
{
	show(
		{
			Entry::changes(text("Tự mở vật phẩm: ", onOff(openItemEnabled)), toggleOpenItems),
			asks("ID vật phẩm: ", openItemId, "", "ID vật phẩm cần tự mở"),
			asks("Mỗi ", openItemIntervalSeconds, " giây", "Khoảng mở vật phẩm (1-300 giây)"),
			explains("Xem trạng thái", "TỰ MỞ VẬT PHẨM", openItemStatus),
		},
		showOpenItems);
}

void showAutoBuy();

// Stops at once when armed; otherwise an invalid order is answered with its error, and a valid one
// with a question. The dialog comes between choice and change, so this is a plain entry, and the
// paths that change something reopen the menu themselves.
void startOrStopBuying()
{
	if (buyArmed) {
		stopBuy(true);
		return showAutoBuy();
	}
	if (std::string error; !validateBuy(error))
		return GameCanvas::startOKDlg(error);
	confirm(text("Xác nhận tự mua?\nID ", buyItemId.get(), " - ", buyQuantity.get(), " món/lượt - tối đa ",
				 buyMaxPurchases.get(), " lượt."),
			[] {
				armBuy();
				showAutoBuy();
			});
}

/** What was confirmed holds no longer. */
void buysSomethingElse() { stopBuy(false); }

void showAutoBuy()
{
	show(
		{
			{text("Xác nhận chạy: ", onOff(buyArmed)), startOrStopBuying},
			asks("ID vật phẩm: ", buyItemId, "", "ID vật phẩm cần mua trong shop").then(buysSomethingElse),
			asks("Số lượng/lượt: ", buyQuantity, "", "Số lượng vật phẩm mỗi lượt mua (1-999)")
				.then(buysSomethingElse),
			asks("Giới hạn: ", buyMaxPurchases, " lượt", "Giới hạn số lượt mua (1-100)")
				.then(buysSomethingElse),
			explains("Xem trạng thái", "TỰ MUA Ở CỬA HÀNG", buyStatus),
		},
		showAutoBuy);
}

void showDungeonAuto()
{
	// The tier goes round from 1 to 6: 5 % 6 + 1 gives 6, and 6 % 6 + 1 gives 1 again.
	constexpr int tiers = 6;
	show(
		{
			togglesLoop("Auto Hang Động: ", autoDungeon),
			Entry::changes("Mức: " + dungeonTierName(), [] { dungeonTier = dungeonTier % tiers + 1; }),
			informs("Cách chạy Hang Động", "Tự đến Kanata, vào hang và diệt hết boss."),
		},
		showDungeonAuto);
}

void showLegacyActivities()
{
	show(
		{
			togglesLoop("Auto Danh Vọng: ", autoGlory),
			{"Auto Hang Động", showDungeonAuto},
			informs("Lôi đài / Nâng cấp", "Lôi đài và nâng cấp Danh Vọng cần người chơi tự xác nhận."),
		},
		showLegacyActivities);
}

void showUpgrading()
{
	using namespace MultiClientAutomation;
	// The mode is set before the menu is built from it. Disarming keeps a confirmation given for
	// other work from applying to upgrades.
	workflowMode = upgrades;
	workflowArmed = false;
	showEquipmentWorkflow();
}

} // namespace

void showActivities()
{
	// Plain entries lead to menus of their own, while the toggles and `changes` act here and
	// reopen this one.
	show(
		{
			{text("Auto Lật Hình: ", onOff(flipCardsEnabled)), showFlipCards},
			{text("Tự mở vật phẩm: ", onOff(openItemEnabled)), showOpenItems},
			{text("Tự mua ở cửa hàng: ", buyArmed ? "Đang chạy" : "Chưa chạy"), showAutoBuy},
			Entry::changes(text("Luyện cấp tự động: ", onOff(AutoTrainManager::enabled)),
						   AutoTrainManager::toggle),
			{"Auto Đập Đồ", showUpgrading},
			{"Khảm / chuyển / luyện", showEquipmentWorkflow},
			{"Tự gặp NPC", showAdvanced},
			togglesLoop("NV mỗi ngày: ", autoDaily),
			togglesLoop("Truy bắt Tà Thú: ", autoBeast),
			{"Danh Vọng / Hang Động", showLegacyActivities},
		},
		showActivities);
}

} // namespace vestarn::MenuAutoV2
