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
	ShowAdvanced();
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

void toggleSchedule() { SetScheduleEnabled(!scheduleEnabled); }

void tellState()
{
	GameCanvas::startOKDlg(text("Luôn ở gần: ", Empty(priorityName), "\nChặn lời mời: ", OnOff(blockRequests),
								"\nTự gặp NPC: ", Empty(npcName), " - ", OnOff(autoNpc),
								"\nLịch auto: ", ScheduleName(), " - ", OnOff(scheduleEnabled)));
}

} // namespace

void ShowAdvanced()
{
	constexpr int firstMinute = 0, lastMinute = 2359;
	show(
		{
			toggles("Chặn lời mời: ", blockRequests),
			asks("Chặn thêm: ", blockedRequestNames, "Tên cần chặn, cách nhau bằng dấu phẩy"),
			{"NPC tự gặp: " + Empty(npcName), ShowAutoNpcs},
			toggles("Tự gặp NPC: ", autoNpc),
			asks("Chọn dòng menu: ", npcMenuIndex, "", "Dòng nào trong menu của NPC (0 là dòng đầu)"),
			asks("Chọn dòng menu con: ", npcSubMenuIndex, "",
				 "Dòng nào trong menu con của NPC (0 là dòng đầu)"),
			asks("Gặp lại sau: ", npcIntervalSeconds, " giây", "Gặp lại NPC sau bao nhiêu giây (2-300)"),
			Entry::changes(text("Lịch auto: ", OnOff(scheduleEnabled)), toggleSchedule),
			Entry::changes("Chu kỳ: " + ScheduleName(), NextScheduleProfile),
			toggles("Chạy theo giờ: ", scheduleClockMode),
			asksNumber("Giờ bắt đầu: " + FormatMinutes(scheduleStartMinutes),
					   "Giờ bắt đầu dạng HHmm, ví dụ 0830", firstMinute,
					   [](int time) { SetClock(time, true); }),
			asksNumber("Giờ kết thúc: " + FormatMinutes(scheduleEndMinutes),
					   "Giờ kết thúc dạng HHmm, ví dụ 2330", lastMinute,
					   [](int time) { SetClock(time, false); }),
			{"Xem trạng thái", tellState},
		},
		ShowAdvanced);
}

} // namespace vestarn::MenuAutoV2
