#include <algorithm>

#include "autoplay/managers/MultiClientAutomation.h"
#include "autoplay/menus/AutoMenu.h"
#include "shell/Canvas.h"
#include "shell/Main.h"
#include "world/TileMap.h"

/** Orders to the other clients on this machine, and what the character does without being watched. */
namespace vestarn::MenuAutoV2 {

using namespace MultiClientAutomation;
using AdvancedAuto::OnOff;

namespace {

constexpr int everyClient = 0;
int selectedRemotePid = everyClient; // takes the orders

/** By its character; windows have no names. */
std::string nameOf(const RemoteClientInfo& client)
{
	return client.character.empty() ? "Chưa vào game" : client.character;
}

std::string RemoteLabel(const std::vector<RemoteClientInfo>& clients)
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
	Code::Paint("Đang điều khiển: " + RemoteLabel(ListClients()));
}

void ShowRemoteClients()
{
	Entries entries;
	for (const auto& client : ListClients())
		entries.addElement({text(client.pid == selectedRemotePid ? "[x] " : "[ ] ", nameOf(client), " - Map ",
								 client.mapId, " K", client.zoneId),
							[pid = client.pid] { chooseClient(pid); }});
	if (entries.isEmpty())
		entries.addElement(informs("Chưa có cửa sổ nào khác", "Hãy mở thêm cửa sổ game trên máy này."));
	show(entries);
}

void SendRemote(const std::string& command, const std::string& label)
{
	SendCommand(selectedRemotePid, command);
	Code::Paint(label + " - " + RemoteLabel(ListClients()));
}

Entry orders(const std::string& caption, const std::string& command, const std::string& label)
{
	return {caption, [=] { SendRemote(command, label); }};
}

void ShowRemoteCommands()
{
	show({
		{"Cửa sổ: " + RemoteLabel(ListClients()), ShowRemoteClients},
		orders("Tàn sát mọi quái", "TS|-1", "Bắt đầu tàn sát"),
		orders("Dừng toàn bộ auto", "STOP", "Dừng auto"),
		asksNumber("Chuyển map...", "ID map muốn chuyển", TileMap::mapID,
				   [](int map) { SendRemote(text("MAP|", map), "Chuyển map"); })
			.closes(),
		orders("Bật nhặt xa", "PICK|1", "Bật nhặt xa"),
		orders("Tắt nhặt xa", "PICK|0", "Tắt nhặt xa"),
		orders("Bật vòng xoay may mắn", "VXMM|1", "Bật vòng xoay may mắn"),
		orders("Tắt vòng xoay may mắn", "VXMM|0", "Tắt vòng xoay may mắn"),
	});
}

const char* tableOfWheel() { return vxmmType == 0 ? "Thường" : "VIP"; }

/** The table takes no other stakes. The least is settled first, so the most never ends below it. */
void NormalizeVxmmLimits()
{
	const auto [least, most] =
		vxmmType == 0 ? std::pair(10'000, 1'000'000) : std::pair(10'000'000, 50'000'000);
	vxmmMin = std::clamp(vxmmMin.get(), least, most);
	vxmmMax = std::clamp(vxmmMax.get(), vxmmMin.get(), most);
}

void ShowVxmm()
{
	show(
		{
			toggles("Tự đặt cược: ", vxmmEnabled),
			Entry::changes(text("Bàn cược: ", tableOfWheel()),
						   [] {
							   vxmmType = 1 - vxmmType;
							   NormalizeVxmmLimits();
						   }),
			asks("Cược tối thiểu: ", vxmmMin, "", "Xu cược tối thiểu").then(NormalizeVxmmLimits),
			asks("Cược tối đa: ", vxmmMax, "", "Xu cược tối đa").then(NormalizeVxmmLimits),
		},
		ShowVxmm);
}

void ShowTradeAutomation();

void startOrStopTrade()
{
	if (tradeArmed) {
		tradeArmed = false;
		Code::Paint("Đã tắt giao dịch tự động");
		return ShowTradeAutomation();
	}
	if (std::string error; !ValidateTrade(error))
		return GameCanvas::startOKDlg(error);
	confirm(text("Xác nhận giao dịch MỘT LẦN tới ", tradeTarget.get(), "?\nTối đa ", tradeMaxSlots.get(),
				 " ô, gửi cả chồng."),
			[] {
				ArmTrade();
				ShowTradeAutomation();
			});
}

void ShowTradeAutomation()
{
	show(
		{
			{text("Giao dịch: ", OnOff(tradeArmed)), startOrStopTrade},
			asks("Người nhận: ", tradeTarget, "Tên nhân vật nhận giao dịch"),
			asks("ID vật phẩm: ", tradeItemIds, "ID vật phẩm gửi, cách nhau dấu phẩy"),
			asks("Tối đa ", tradeMaxSlots, " ô, gửi cả chồng", "Số ô vật phẩm tối đa mỗi giao dịch (1-12)"),
		},
		ShowTradeAutomation);
}

void ShowStorageAutomation()
{
	show(
		{
			Entry::changes(text("Chế độ: ", StorageName()), NextStorageMode),
			asks("ID vật phẩm: ", storageItemIds, "ID vật phẩm kho, cách nhau dấu phẩy"),
			informs("Cần mở rương trước", "Chức năng chỉ chạy khi giao diện rương đang mở."),
			informs("Không cất tất cả", "Để an toàn, chức năng không còn chế độ cất toàn bộ vật phẩm."),
		},
		ShowStorageAutomation);
}

void disarmWorkflow() { workflowArmed = false; }

void confirmWorkflow()
{
	confirm(text("Xác nhận chạy ", WorkflowName(), "?\nMục tiêu ID ", workflowTargetId.get(), " - tối đa ",
				 workflowMaxAttempts.get(), " lần."),
			[] {
				ArmWorkflow();
				ShowEquipmentWorkflow();
			});
}

std::string stateOfAll()
{
	const auto clients = ListClients();
	return text("Cửa sổ khác: ", clients.size(), "\nĐang điều khiển: ", RemoteLabel(clients),
				"\nTự kết nối lại: ", OnOff(autoReconnect), "\nVòng xoay may mắn: ", OnOff(vxmmEnabled),
				" - ", tableOfWheel(), " - ", vxmmMin.get(), "-", vxmmMax.get(),
				"\nGiao dịch: ", OnOff(tradeArmed), " - ", Empty(tradeTarget), "\nKho: ", StorageName(),
				"\nTrang bị: ", WorkflowName(), " - ID ", workflowTargetId.get());
}

} // namespace

void ShowEquipmentWorkflow()
{
	const bool isUpgrade = workflowMode == upgrades;
	Entries entries{
		Entry::changes(text("Chế độ: ", WorkflowName()), NextWorkflowMode),
		asks("ID mục tiêu: ", workflowTargetId, "", "ID trang bị/ngọc mục tiêu").then(disarmWorkflow),
		asks("ID nguyên liệu: ", workflowMaterialIds, "ID nguyên liệu, cách nhau dấu phẩy")
			.then(disarmWorkflow),
	};
	if (isUpgrade) {
		entries.addElement(asks("Đập đến: +", workflowUpgradeTarget, "", "Auto Đập Đồ đến mốc + mấy? (1-16)")
							   .then(disarmWorkflow));
		entries.addElement(toggles("", workflowUpgradeGold)
							   .reads(text("Chi phí: ", workflowUpgradeGold ? "Lượng" : "Xu/Yên"))
							   .then(disarmWorkflow));
	}
	entries.addElement(asks("Giới hạn: ", workflowMaxAttempts, " lần", "Số lần thực hiện tối đa (1-100)")
						   .then(disarmWorkflow));
	entries.addElement({text("Xác nhận chạy: ", OnOff(workflowArmed)), confirmWorkflow});
	entries.addElement(informs("Điều kiện chạy", isUpgrade
													 ? "Mở giao diện Nâng cấp NPC trước khi chạy."
													 : "Chức năng chỉ chạy khi đang mở đúng giao diện NPC."));
	show(entries, ShowEquipmentWorkflow);
}

void ShowAutomation()
{
	Entries entries;
	if (Main::isPC) { // a phone shows one game at a time
		const auto clients = ListClients();
		entries = {
			{text("Cửa sổ khác: ", clients.size()), ShowRemoteClients},
			{"Ra lệnh: " + RemoteLabel(clients), ShowRemoteCommands},
			Entry::changes("Chọn tất cả cửa sổ", [] { selectedRemotePid = everyClient; }),
			{"Mở thêm cửa sổ game", LaunchClone},
		};
	}
	for (const Entry& entry : Entries{
			 toggles("Tự kết nối lại: ", autoReconnect),
			 {"Vòng xoay may mắn", ShowVxmm},
			 {"Giao dịch tự động", ShowTradeAutomation},
			 {"Kho tự động", ShowStorageAutomation},
			 {"Khảm / chuyển / luyện", ShowEquipmentWorkflow},
			 explains("Xem trạng thái", "CỬA SỔ KHÁC & BOT", stateOfAll),
		 })
		entries.addElement(entry);
	show(entries, ShowAutomation);
}

} // namespace vestarn::MenuAutoV2
