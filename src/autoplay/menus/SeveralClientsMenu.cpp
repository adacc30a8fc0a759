#include <algorithm>

#include "autoplay/managers/MultiClientAutomation.h"
#include "autoplay/menus/AutoMenu.h"
#include "shell/Canvas.h"
#include "world/TileMap.h"

/** Orders to the other clients on this machine, and what the character does without being watched. */
namespace vestarn::MenuAutoV2 {

using namespace MultiClientAutomation;
using AdvancedAuto::OnOff;

namespace {

constexpr int everyClient = 0;
int selectedRemotePid = everyClient; // takes the orders

std::string RemoteLabel(const std::vector<RemoteClientInfo>& clients)
{
	if (selectedRemotePid == everyClient)
		return "Tất cả client";
	const auto chosen = std::ranges::find(clients, selectedRemotePid, &RemoteClientInfo::pid);
	if (chosen == clients.end())
		return text("PID ", selectedRemotePid, " (mất kết nối)");
	return text(Empty(chosen->character), " (PID ", chosen->pid, ")");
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
		entries.addElement({text(client.pid == selectedRemotePid ? "[x] " : "[ ] ", Empty(client.character),
								 " - PID ", client.pid, " - Map ", client.mapId, " K", client.zoneId),
							[pid = client.pid] { chooseClient(pid); }});
	if (entries.isEmpty())
		entries.addElement(informs("Chưa thấy client", "Chưa nhận được tín hiệu từ client nào khác."));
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
		{"Mục tiêu: " + RemoteLabel(ListClients()), ShowRemoteClients},
		orders("Tàn sát all", "TS|-1", "Bắt đầu tàn sát all"),
		orders("Dừng toàn bộ auto", "STOP", "Dừng auto"),
		asksNumber("Chuyển map...", "ID map muốn chuyển", TileMap::mapID,
				   [](int map) { SendRemote(text("MAP|", map), "Chuyển map"); }),
		orders("Bật nhặt xa", "PICK|1", "Bật nhặt xa"),
		orders("Tắt nhặt xa", "PICK|0", "Tắt nhặt xa"),
		orders("Bật bot VXMM", "VXMM|1", "Bật VXMM"),
		orders("Tắt bot VXMM", "VXMM|0", "Tắt VXMM"),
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
	show({
		toggles("Bot VXMM: ", vxmmEnabled).tells("Bot VXMM: ").then(ShowVxmm),
		{text("Bàn cược: ", tableOfWheel()),
		 [] {
			 vxmmType = 1 - vxmmType;
			 NormalizeVxmmLimits();
			 ShowVxmm();
		 }},
		asks("Cược tối thiểu: ", vxmmMin, "", "Xu cược tối thiểu")
			.then(NormalizeVxmmLimits)
			.says("Đã lưu mức cược tối thiểu"),
		asks("Cược tối đa: ", vxmmMax, "", "Xu cược tối đa")
			.then(NormalizeVxmmLimits)
			.says("Đã lưu mức cược tối đa"),
	});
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
				 " ô, gửi nguyên stack."),
			[] {
				ArmTrade();
				ShowTradeAutomation();
			});
}

void ShowTradeAutomation()
{
	show({
		{text("Giao dịch: ", OnOff(tradeArmed)), startOrStopTrade},
		asks("Người nhận: ", tradeTarget, "Tên nhân vật nhận giao dịch").says("Đã lưu người nhận giao dịch"),
		asks("ID vật phẩm: ", tradeItemIds, "ID vật phẩm gửi, cách nhau dấu phẩy")
			.says("Đã lưu danh sách vật phẩm giao dịch"),
		asks("Tối đa ", tradeMaxSlots, " ô - nguyên stack", "Số ô vật phẩm tối đa mỗi giao dịch (1-12)")
			.then(ShowTradeAutomation),
	});
}

void ShowStorageAutomation()
{
	show({
		{text("Chế độ: ", StorageName()),
		 [] {
			 NextStorageMode();
			 Code::Paint(text("Kho tự động: ", StorageName()));
			 ShowStorageAutomation();
		 }},
		asks("ID vật phẩm: ", storageItemIds, "ID vật phẩm kho, cách nhau dấu phẩy")
			.says("Đã lưu danh sách vật phẩm kho"),
		informs("Cần mở rương trước", "Chức năng chỉ chạy khi giao diện rương đang mở."),
		informs("Không cất tất cả", "Để an toàn, chức năng không còn chế độ cất toàn bộ vật phẩm."),
	});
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
	return text("Client hoạt động: ", clients.size(), "\nMục tiêu điều khiển: ", RemoteLabel(clients),
				"\nTự kết nối lại: ", OnOff(autoReconnect), "\nVXMM: ", OnOff(vxmmEnabled), " - ",
				tableOfWheel(), " - ", vxmmMin.get(), "-", vxmmMax.get(), "\nGiao dịch: ", OnOff(tradeArmed),
				" - ", Empty(tradeTarget), "\nKho: ", StorageName(), "\nTrang bị: ", WorkflowName(), " - ID ",
				workflowTargetId.get());
}

} // namespace

void ShowEquipmentWorkflow()
{
	const bool isUpgrade = workflowMode == upgrades;
	Entries entries{
		{text("Chế độ: ", WorkflowName()),
		 [] {
			 NextWorkflowMode();
			 Code::Paint(text("Quy trình trang bị: ", WorkflowName()));
			 ShowEquipmentWorkflow();
		 }},
		asks("ID mục tiêu: ", workflowTargetId, "", "ID trang bị/ngọc mục tiêu")
			.then(disarmWorkflow)
			.says("Đã lưu ID mục tiêu"),
		asks("ID nguyên liệu: ", workflowMaterialIds, "ID nguyên liệu, cách nhau dấu phẩy")
			.then(disarmWorkflow)
			.says("Đã lưu nguyên liệu quy trình"),
	};
	if (isUpgrade) {
		entries.addElement(asks("Đập đến: +", workflowUpgradeTarget, "", "Auto Đập Đồ đến mốc + mấy? (1-16)")
							   .then(disarmWorkflow)
							   .then(ShowEquipmentWorkflow));
		entries.addElement(toggles("", workflowUpgradeGold)
							   .reads(text("Chi phí: ", workflowUpgradeGold ? "Lượng" : "Xu/Yên"))
							   .then(disarmWorkflow)
							   .then(ShowEquipmentWorkflow));
	}
	entries.addElement(asks("Giới hạn: ", workflowMaxAttempts, " lần", "Số lần thực hiện tối đa (1-100)")
						   .then(disarmWorkflow)
						   .then(ShowEquipmentWorkflow));
	entries.addElement({text("Xác nhận chạy: ", OnOff(workflowArmed)), confirmWorkflow});
	entries.addElement(informs("Điều kiện chạy", isUpgrade
													 ? "Mở giao diện Nâng cấp NPC trước khi chạy."
													 : "Chức năng chỉ chạy khi đang mở đúng giao diện NPC."));
	show(entries);
}

void ShowAutomation()
{
	const auto clients = ListClients();
	show({
		{text("Client đang chạy: ", clients.size()), ShowRemoteClients},
		{"Mục tiêu: " + RemoteLabel(clients), ShowRemoteCommands},
		Entry{"Chọn tất cả client", [] { selectedRemotePid = everyClient; }}.says(
			"Đang điều khiển tất cả client"),
		{"Mở thêm client", LaunchClone},
		toggles("Tự kết nối lại: ", autoReconnect).tells("Tự kết nối lại: "),
		{"Bot VXMM", ShowVxmm},
		{"Giao dịch tự động", ShowTradeAutomation},
		{"Kho tự động", ShowStorageAutomation},
		{"Khảm / chuyển / luyện", ShowEquipmentWorkflow},
		explains("Xem trạng thái", "ĐIỀU PHỐI & BOT", stateOfAll),
	});
}

} // namespace vestarn::MenuAutoV2
