#include <set>

#include "autoplay/ManualAuto.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/menus/AutoMenu.h"
#include "chars/Char.h"
#include "chars/Skill.h"
#include "gamescreen/World.h"
#include "shell/Canvas.h"
#include "world/Mob.h"

/** What is fought, with which skills, and when it ends. */
namespace vestarn::MenuAutoV2 {

using namespace AdvancedAuto;

namespace {

/** One of each kind on this map; no bosses. */
void ShowMobs()
{
	Entries entries;
	std::set<int> kinds;
	for (const auto& mob : GameScr::vMob) {
		if (!mob || mob->isBoss || !kinds.insert(mob->templateId).second)
			continue;
		const std::string name = mob->getTemplate()->name;
		entries.addElement({text(name, " - ID ", mob->templateId), [name, kind = mob->templateId] {
								targetMobId = kind;
								Code::TS(kind, -1);
								Code::Paint("Tàn sát: " + name);
							}});
	}
	if (entries.isEmpty())
		entries.addElement(informs("Không có quái", "Map hiện tại không có quái thường để chọn."));
	show(entries);
}

/** Attacks that take turns. */
void ShowSkills()
{
	Entries entries;
	for (const auto& skill : Char::getMyChar()->vSkill) {
		if (!skill || !skill->template_ || skill->template_->type != Skill::SKILL_CLICK_USE_ATTACK)
			continue;
		const int id = skill->template_->id;
		const char* const mark = IsSkillSelected(id) ? "[x] " : "[ ] ";
		entries.addElement({text(mark, skill->template_->name, " - ID ", id), [id] {
								if (ToggleSkill(id))
									ShowSkills();
								else
									GameCanvas::startOKDlg("Chỉ được chọn tối đa 5 skill.");
							}});
	}
	entries.addElement({"Xóa danh sách skill", [] {
							selectedSkillIds = "";
							ShowSkills();
						}});
	show(entries);
}

void startChosenMassacre() { Code::TS(targetMobId, -1); }

} // namespace

void ShowCombat()
{
	show({
		Entry{"Tàn sát mọi quái", [] { Code::TS(-1, -1); }}.says("Tàn sát tất cả quái"),
		Entry{text("Train theo cấp: ", OnOff(AutoTrainManager::enabled)), AutoTrainManager::Toggle}.then(
			ShowCombat),
		explains("Map train đề xuất", "AUTO TRAIN THEO LEVEL", AutoTrainManager::StatusText),
		{"Chọn quái", ShowMobs},
		asks("Tàn sát ID: ", targetMobId, "", "ID quái cần tàn sát")
			.then(startChosenMassacre)
			.tells("Tàn sát ID: "),
		{"Chọn tối đa 5 skill", ShowSkills},
		toggles("Tự đánh: ", GameScr::isTudanh).then([] { pkPlayersOnly = false; }).tells("Tự đánh: "),
		asks("Dừng khi HP: ", hpStopPercent, "%", "Dừng auto khi HP còn bao nhiêu %")
			.then([] { hpGuard = true; })
			.tells("Dừng auto khi HP <= "),
		toggles("Bảo vệ HP: ", hpGuard).tells("Bảo vệ HP: "),
		Entry{"Dừng auto", Code::Abort}.says("Đã dừng auto"),
		toggles("Đánh Tinh Anh: ", attackElite).tells("Đánh Tinh Anh: ").then(ShowCombat),
		toggles("Đánh Thủ Lĩnh: ", attackLeader).tells("Đánh Thủ Lĩnh: ").then(ShowCombat),
		toggles("Gom quái: ", autoGatherMobs).then(ShowCombat),
	});
}

} // namespace vestarn::MenuAutoV2
