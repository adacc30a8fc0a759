/*
 * Builds the menu for refusing invitations, visiting an NPC and scheduling the auto-play.
 * `showAdvanced` is the hub: `showAutoNpcs` lists who stands on the map, `chooseNpc` stores the
 * choice and returns to the hub, whose captions then show it.
 */
#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/menus/AutoMenu.h"
#include "gamescreen/World.h"
#include "shell/Canvas.h"
#include "world/Npc.h"

/** Invitations, visits to an NPC, and the hours of the auto-play. */
namespace vestarn::MenuAutoV2 {

using namespace AdvancedAutoExtras;
using AdvancedAuto::onOff;

namespace {

// Id and name are set together, because the captions and the status show only the name.
void chooseNpc(const NpcTemplate& kind)
{
	npcId = kind.npcTemplateId;
	npcName = kind.name;
	showAdvanced();
}

void showAutoNpcs()
{
	// The entries capture the template and not the NPC, so a choice doesn't depend on the list
	// staying as it was. An NPC without a template is left out.
	Entries entries;
	for (const auto& npc : GameScr::vNpc)
		if (npc && npc->template_)
			entries.addElement({text(npc->template_->name, " - ID ", npc->template_->npcTemplateId),
								[kind = npc->template_] { chooseNpc(*kind); }});
	// Keeps the menu from coming up empty, and tells why there is nothing to choose.
	if (entries.isEmpty())
		entries.addElement(informs("Không có NPC", "Map hiện tại không có NPC để chọn."));
	show(entries);
}

// Goes through the setter, where `toggles` would assign the flag directly.
void toggleSchedule() { setScheduleEnabled(!scheduleEnabled); }

void tellState()
{
	GameCanvas::startOKDlg(text("Luôn ở gần: ", valueOrUnset(priorityName),
								"\nChặn lời mời: ", onOff(blockRequests),
								"\nTự gặp NPC: ", valueOrUnset(npcName), " - ", onOff(autoNpc),
								"\nLịch auto: ", scheduleName(), " - ", onOff(scheduleEnabled)));
}

} // namespace

void showAdvanced()
{
	// Taken when an answer holds no number, written as HHmm like the answers: 0 is 00:00 and 2359
	// is 23:59.
	constexpr int firstMinute = 0, lastMinute = 2359;
	show(
		{
			toggles("Chặn lời mời: ", blockRequests),
			asks("Chặn thêm: ", blockedRequestNames, "Tên cần chặn, cách nhau bằng dấu phẩy"),
			{"NPC tự gặp: " + valueOrUnset(npcName), showAutoNpcs},
			toggles("Tự gặp NPC: ", autoNpc),
			asks("Chọn dòng menu: ", npcMenuIndex, "", "Dòng nào trong menu của NPC (0 là dòng đầu)"),
			asks("Chọn dòng menu con: ", npcSubMenuIndex, "",
				 "Dòng nào trong menu con của NPC (0 là dòng đầu)"),
			asks("Gặp lại sau: ", npcIntervalSeconds, " giây", "Gặp lại NPC sau bao nhiêu giây (2-300)"),
			Entry::changes(text("Lịch auto: ", onOff(scheduleEnabled)), toggleSchedule),
			Entry::changes("Chu kỳ: " + scheduleName(), nextScheduleProfile),
			toggles("Chạy theo giờ: ", scheduleClockMode),
			asksNumber("Giờ bắt đầu: " + formatMinutes(scheduleStartMinutes),
					   "Giờ bắt đầu dạng HHmm, ví dụ 0830", firstMinute,
					   [](int time) { setClock(time, true); }),
			asksNumber("Giờ kết thúc: " + formatMinutes(scheduleEndMinutes),
					   "Giờ kết thúc dạng HHmm, ví dụ 2330", lastMinute,
					   [](int time) { setClock(time, false); }),
			{"Xem trạng thái", tellState},
		},
		showAdvanced);
}

} // namespace vestarn::MenuAutoV2
