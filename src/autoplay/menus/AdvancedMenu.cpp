#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/menus/AutoMenu.h"
#include "gamescreen/World.h"
#include "shell/Canvas.h"
#include "world/Npc.h"

/** Invitations, visits to an NPC, and the hours of the auto-play. */
namespace vestarn::MenuAutoV2 {

using namespace AdvancedAutoExtras;
using AdvancedAuto::OnOff;

namespace {

void chooseNpc(const NpcTemplate& kind)
{
	npcId = kind.npcTemplateId;
	npcName = kind.name;
	Code::Paint("Auto NPC: " + kind.name);
}

void ShowAutoNpcs()
{
	Entries entries;
	for (const auto& npc : GameScr::vNpc)
		if (npc && npc->template_)
			entries.addElement({text(npc->template_->name, " - ID ", npc->template_->npcTemplateId),
								[kind = npc->template_] { chooseNpc(*kind); }});
	if (entries.isEmpty())
		entries.addElement(informs("Không có NPC", "Map hiện tại không có NPC để chọn."));
	show(entries);
}

void toggleSchedule()
{
	SetScheduleEnabled(!scheduleEnabled);
	Code::Paint(text("Lịch auto: ", OnOff(scheduleEnabled)));
	ShowAdvanced();
}

void changeProfile()
{
	NextScheduleProfile();
	Code::Paint("Lịch: " + ScheduleName());
	ShowAdvanced();
}

void tellState()
{
	GameCanvas::startOKDlg(text("Ưu tiên farm: ", Empty(priorityName), "\nChống spam: ", OnOff(blockRequests),
								"\nAuto NPC: ", Empty(npcName), " - ", OnOff(autoNpc),
								"\nLịch auto: ", ScheduleName(), " - ", OnOff(scheduleEnabled)));
}

} // namespace

void ShowAdvanced()
{
	constexpr int firstMinute = 0, lastMinute = 2359;
	show({
		toggles("Chống spam: ", blockRequests).tells("Chống spam lời mời: ").then(ShowAdvanced),
		asks("Danh sách chặn: ", blockedRequestNames, "Tên cần chặn, cách nhau bằng dấu phẩy")
			.says("Đã lưu danh sách chặn"),
		{"Chọn NPC tự động", ShowAutoNpcs},
		toggles("Auto NPC: ", autoNpc).tells("Auto NPC: ").then(ShowAdvanced),
		asks("Menu chính NPC: ", npcMenuIndex, "", "Chỉ số menu chính của NPC (bắt đầu từ 0)")
			.then(ShowAdvanced),
		asks("Menu con NPC: ", npcSubMenuIndex, "", "Chỉ số menu con của NPC (bắt đầu từ 0)")
			.then(ShowAdvanced),
		asks("Lặp NPC: ", npcIntervalSeconds, " giây", "Khoảng lặp Auto NPC (2-300 giây)")
			.tells("Auto NPC mỗi "),
		{text("Lịch auto: ", OnOff(scheduleEnabled)), toggleSchedule},
		{"Chu kỳ: " + ScheduleName(), changeProfile},
		toggles("Chạy theo giờ: ", scheduleClockMode).then(ShowAdvanced),
		asksNumber("Giờ bắt đầu: " + FormatMinutes(scheduleStartMinutes), "Giờ bắt đầu dạng HHmm, ví dụ 0830",
				   firstMinute, [](int time) { SetClock(time, true); })
			.then(ShowAdvanced),
		asksNumber("Giờ kết thúc: " + FormatMinutes(scheduleEndMinutes), "Giờ kết thúc dạng HHmm, ví dụ 2330",
				   lastMinute, [](int time) { SetClock(time, false); })
			.then(ShowAdvanced),
		{"Xem trạng thái", tellState},
	});
}

} // namespace vestarn::MenuAutoV2
