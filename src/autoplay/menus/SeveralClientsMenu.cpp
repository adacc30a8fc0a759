/*
 * Builds the menus for orders to other game windows and for the automations of betting, trade,
 * storage and equipment. Orders are short texts sent to the process in selectedRemotePid, or to
 * all windows while that is zero. Trade and equipment work are armed only after a confirmation,
 * and the equipment settings that call disarmWorkflow take it back when edited. Most menus hand
 * themselves to show, and their captions are made anew from the settings on each call.
 */
#include <algorithm>

#include "autoplay/managers/MultiClientAutomation.h"
#include "autoplay/menus/AutoMenu.h"
#include "host/Device.h"
#include "shell/Canvas.h"
#include "world/TileMap.h"

/** Orders to the other clients on this machine, and what the character does without being watched. */
namespace vestarn::MenuAutoV2 {

using namespace MultiClientAutomation;
using AdvancedAuto::onOff;

namespace {

constexpr int everyClient = 0;
// Lasts as long as the program runs and is not reset when the chosen window closes; remoteLabel
// then says so.
int selectedRemotePid = everyClient; // takes the orders

/** By its character; windows have no names. */
std::string nameOf(const RemoteClientInfo& client)
{
	return client.character.empty() ? "Chưa vào game" : client.character;
}

// The caller passes the list, so that a count and a label shown together come from the same look
// at the windows.
std::string remoteLabel(const std::vector<RemoteClientInfo>& clients)
{
	if (selectedRemotePid == everyClient)
		return "Tất cả cửa sổ";
	const auto chosen = std::ranges::find(clients, selectedRemotePid, &RemoteClientInfo::pid);
	if (chosen == clients.end())
		return "Cửa sổ đã đóng";
	return nameOf(*chosen);
}

void chooseClient(int pid)
{
	selectedRemotePid = pid;
	// The choice has to be stored first, since remoteLabel reads it.
	Code::say("Đang điều khiển: " + remoteLabel(listClients()));
}

void showRemoteClients()
{
	Entries entries;
	for (const auto& client : listClients())
		entries.addElement({text(client.pid == selectedRemotePid ? "[x] " : "[ ] ", nameOf(client), " - Map ",
								 client.mapId, " K", client.zoneId),
							[pid = client.pid] { chooseClient(pid); }});
	if (entries.isEmpty())
		entries.addElement(informs("Chưa có cửa sổ nào khác", "Hãy mở thêm cửa sổ game trên máy này."));
	show(entries);
}

void sendRemote(const std::string& command, const std::string& label)
{
	// The target is read at the moment of sending, so an order goes to the latest choice, even one
	// made after the entry was built.
	sendCommand(selectedRemotePid, command);
	Code::say(label + " - " + remoteLabel(listClients()));
}

Entry orders(const std::string& caption, const std::string& command, const std::string& label)
{
	// Copies the texts, because the entry runs after this function has returned.
	return {caption, [=] { sendRemote(command, label); }};
}

void showRemoteCommands()
{
	show({
		{"Cửa sổ: " + remoteLabel(listClients()), showRemoteClients},
		orders("Tàn sát mọi quái", "TS|-1", "Bắt đầu tàn sát"),
		orders("Dừng toàn bộ auto", "STOP", "Dừng auto"),
		asksNumber("Chuyển map...", "ID map muốn chuyển", TileMap::mapID,
				   [](int map) { sendRemote(text("MAP|", map), "Chuyển map"); })
			.closes(),
		orders("Bật nhặt xa", "PICK|1", "Bật nhặt xa"),
		orders("Tắt nhặt xa", "PICK|0", "Tắt nhặt xa"),
		orders("Bật vòng xoay may mắn", "VXMM|1", "Bật vòng xoay may mắn"),
		orders("Tắt vòng xoay may mắn", "VXMM|0", "Tắt vòng xoay may mắn"),
	});
}

const char* tableOfWheel() { return vxmmType == 0 ? "Thường" : "VIP"; }

/** The table takes no other stakes. The least is settled first, so the most never ends below it. */
void normalizeVxmmLimits()
{
	const auto [least, most] =
		vxmmType == 0 ? std::pair(10'000, 1'000'000) : std::pair(10'000'000, 50'000'000);
	// From the first table with 10,000 to 1,000,000, a change to the other lifts both limits to
	// 10,000,000. Changing back from 10,000,000 to 50,000,000 brings both down to 1,000,000. The
	// upper clamp needs a least that is not above most, which this line has just ensured.
	vxmmMin = std::clamp(vxmmMin.get(), least, most);
	vxmmMax = std::clamp(vxmmMax.get(), vxmmMin.get(), most);
}

void showVxmm()
{
	show(
		{
			toggles("Tự đặt cược: ", vxmmEnabled),
			Entry::changes(text("Bàn cược: ", tableOfWheel()),
						   [] {
							   // Switches between 0 and 1. The limits follow afterwards, because
							   // their range is chosen by the new table.
							   vxmmType = 1 - vxmmType;
							   normalizeVxmmLimits();
						   }),
			asks("Cược tối thiểu: ", vxmmMin, "", "Xu cược tối thiểu").then(normalizeVxmmLimits),
			asks("Cược tối đa: ", vxmmMax, "", "Xu cược tối đa").then(normalizeVxmmLimits),
		},
		showVxmm);
}

// Declared ahead, since startOrStopTrade opens this menu again to show the new state.
void showTradeAutomation();

void startOrStopTrade()
{
	// Switching off needs no question and no valid settings; only arming goes through the check
	// and the confirmation.
	if (tradeArmed) {
		tradeArmed = false;
		Code::say("Đã tắt giao dịch tự động");
		return showTradeAutomation();
	}
	// validateTrade fills in the reason for a refusal, which is shown in place of the
	// confirmation.
	if (std::string error; !validateTrade(error))
		return GameCanvas::startOKDlg(error);
	confirm(text("Xác nhận giao dịch MỘT LẦN tới ", tradeTarget.get(), "?\nTối đa ", tradeMaxSlots.get(),
				 " ô, gửi cả chồng."),
			[] {
				armTrade();
				showTradeAutomation();
			});
}

void showTradeAutomation()
{
	show(
		{
			{text("Giao dịch: ", onOff(tradeArmed)), startOrStopTrade},
			asks("Người nhận: ", tradeTarget, "Tên nhân vật nhận giao dịch"),
			asks("ID vật phẩm: ", tradeItemIds, "ID vật phẩm gửi, cách nhau dấu phẩy"),
			asks("Tối đa ", tradeMaxSlots, " ô, gửi cả chồng", "Số ô vật phẩm tối đa mỗi giao dịch (1-12)"),
		},
		showTradeAutomation);
}

void showStorageAutomation()
{
	// Mode and IDs are plain settings in this menu, with no arming step as for trade.
	show(
		{
			Entry::changes(text("Chế độ: ", storageName()), nextStorageMode),
			asks("ID vật phẩm: ", storageItemIds, "ID vật phẩm kho, cách nhau dấu phẩy"),
			informs("Cần mở rương trước", "Chức năng chỉ chạy khi giao diện rương đang mở."),
			informs("Không cất tất cả", "Để an toàn, chức năng không còn chế độ cất toàn bộ vật phẩm."),
		},
		showStorageAutomation);
}

// Attached to edits of target, materials, upgrade level, currency and limit, so that a
// confirmation given for former values does not carry over to new ones.
void disarmWorkflow() { workflowArmed = false; }

void confirmWorkflow()
{
	// The question shows the values as they are now; arming happens in the callback, after which
	// the menu is built again with the new state.
	confirm(text("Xác nhận chạy ", workflowName(), "?\nMục tiêu ID ", workflowTargetId.get(), " - tối đa ",
				 workflowMaxAttempts.get(), " lần."),
			[] {
				armWorkflow();
				showEquipmentWorkflow();
			});
}

std::string stateOfAll()
{
	// One listing serves both the count and the name of the chosen window.
	const auto clients = listClients();
	return text("Cửa sổ khác: ", clients.size(), "\nĐang điều khiển: ", remoteLabel(clients),
				"\nTự kết nối lại: ", onOff(autoReconnect), "\nVòng xoay may mắn: ", onOff(vxmmEnabled),
				" - ", tableOfWheel(), " - ", vxmmMin.get(), "-", vxmmMax.get(),
				"\nGiao dịch: ", onOff(tradeArmed), " - ", valueOrUnset(tradeTarget),
				"\nKho: ", storageName(), "\nTrang bị: ", workflowName(), " - ID ", workflowTargetId.get());
}

} // namespace

void showEquipmentWorkflow()
{
	const bool isUpgrade = workflowMode == upgrades;
	Entries entries{
		Entry::changes(text("Chế độ: ", workflowName()), nextWorkflowMode),
		asks("ID mục tiêu: ", workflowTargetId, "", "ID trang bị/ngọc mục tiêu").then(disarmWorkflow),
		asks("ID nguyên liệu: ", workflowMaterialIds, "ID nguyên liệu, cách nhau dấu phẩy")
			.then(disarmWorkflow),
	};
	// Level and currency matter to upgrades only, so the other modes do not show them.
	if (isUpgrade) {
		entries.addElement(asks("Đập đến: +", workflowUpgradeTarget, "", "Auto Đập Đồ đến mốc + mấy? (1-16)")
							   .then(disarmWorkflow));
		// The caption names the currency instead of on or off: Lượng if the flag is set, Xu/Yên if
		// not.
		entries.addElement(toggles("", workflowUpgradeGold)
							   .reads(text("Chi phí: ", workflowUpgradeGold ? "Lượng" : "Xu/Yên"))
							   .then(disarmWorkflow));
	}
	entries.addElement(asks("Giới hạn: ", workflowMaxAttempts, " lần", "Số lần thực hiện tối đa (1-100)")
						   .then(disarmWorkflow));
	entries.addElement({text("Xác nhận chạy: ", onOff(workflowArmed)), confirmWorkflow});
	entries.addElement(informs("Điều kiện chạy", isUpgrade
													 ? "Mở giao diện Nâng cấp NPC trước khi chạy."
													 : "Chức năng chỉ chạy khi đang mở đúng giao diện NPC."));
	show(entries, showEquipmentWorkflow);
}

void showAutomation()
{
	Entries entries;
	if (host::isPC()) { // a phone shows one game at a time
		const auto clients = listClients();
		entries = {
			{text("Cửa sổ khác: ", clients.size()), showRemoteClients},
			{"Ra lệnh: " + remoteLabel(clients), showRemoteCommands},
			Entry::changes("Chọn tất cả cửa sổ", [] { selectedRemotePid = everyClient; }),
			{"Mở thêm cửa sổ game", launchClone},
		};
	}
	// These follow the window entries on a PC and stand alone elsewhere, so the list may be empty
	// before this loop.
	for (const Entry& entry : Entries{
			 toggles("Tự kết nối lại: ", autoReconnect),
			 {"Vòng xoay may mắn", showVxmm},
			 {"Giao dịch tự động", showTradeAutomation},
			 {"Kho tự động", showStorageAutomation},
			 {"Khảm / chuyển / luyện", showEquipmentWorkflow},
			 explains("Xem trạng thái", "CỬA SỔ KHÁC & BOT", stateOfAll),
		 })
		entries.addElement(entry);
	show(entries, showAutomation);
}

} // namespace vestarn::MenuAutoV2
