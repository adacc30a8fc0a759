/*
 * Builds the fighting menu and its two choosers. `showMobs` starts the hunt as soon as a kind is
 * picked, while `showSkills` opens itself again after each accepted change so that several can be
 * marked. `showCombat` ties them to the settings for targets, training and the HP limit.
 */
#include <set>

#include "autoplay/ManualAuto.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/menus/AutoMenu.h"
#include "chars/Char.h"
#include "chars/Skill.h"
#include "data/WorldRecords.h"
#include "gamescreen/World.h"
#include "shell/Canvas.h"
#include "world/Mob.h"

/** What is fought, with which skills, and when it ends. */
namespace vestarn::MenuAutoV2 {

using namespace AdvancedAuto;

namespace {

/** One of each kind on this map; no bosses. */
void showMobs()
{
	Entries entries;
	std::set<int> kinds;
	for (const auto& mob : GameScr::vMob) {
		// The boss test stands before `insert`, so a boss doesn't use up its kind and an ordinary
		// mob with the same id is still listed. `second` is false for a kind already seen.
		if (!mob || mob->isBoss || !kinds.insert(mob->templateId).second)
			continue;
		const std::string name = mob->getTemplate()->name;
		// Name and kind are copied, so the entry works even if that mob is gone when it is chosen.
		entries.addElement({text(name, " - ID ", mob->templateId), [name, kind = mob->templateId] {
								targetMobId = kind;
								Code::massacre(kind, -1);
								Code::say("Tàn sát: " + name);
							}});
	}
	if (entries.isEmpty())
		entries.addElement(informs("Không có quái", "Map hiện tại không có quái thường để chọn."));
	show(entries);
}

/** Attacks that take turns. */
void showSkills()
{
	Entries entries;
	for (const auto& skill : Char::getMyChar()->vSkill) {
		if (!skill || !skill->template_ || skill->template_->type != Skill::SKILL_CLICK_USE_ATTACK)
			continue;
		const int id = skill->template_->id;
		// The marks are fixed when the table is made, so a change has to build it again.
		const char* const mark = isSkillSelected(id) ? "[x] " : "[ ] ";
		entries.addElement({text(mark, skill->template_->name, " - ID ", id), [id] {
								if (toggleSkill(id))
									showSkills();
								else
									GameCanvas::startOKDlg("Chỉ được chọn tối đa 5 skill.");
							}});
	}
	entries.addElement({"Xóa danh sách skill", [] {
							selectedSkillIds = "";
							showSkills();
						}});
	show(entries);
}

// Runs as a step after the answer is stored, so it reads the id just typed.
void startChosenMassacre() { Code::massacre(targetMobId, -1); }

} // namespace

void showCombat()
{
	// In the entry for an id, the order of steps matters: the answer is stored, the hunt starts,
	// the id is told, and `closes` keeps the menu from covering the game. Flipping the fighting
	// toggle, on or off, also clears `pkPlayersOnly`. For the HP limit, an answer without a number
	// counts as the usual percentage.
	show(
		{
			Entry{"Tàn sát mọi quái", [] { Code::massacre(-1, -1); }}.says("Tàn sát tất cả quái"),
			{"Chọn quái để tàn sát", showMobs},
			asks("", targetMobId, "", "ID quái cần tàn sát (số sau tên quái)")
				.reads("Tàn sát theo ID: " + (targetMobId < 0 ? "Chưa đặt" : text(targetMobId.get())))
				.then(startChosenMassacre)
				.tells("Tàn sát ID: ")
				.closes(),
			Entry{"Dừng auto", Code::stopAll}.says("Đã dừng auto"),
			Entry::changes(text("Luyện cấp tự động: ", onOff(AutoTrainManager::enabled)),
						   AutoTrainManager::toggle),
			explains("Nơi luyện cấp gợi ý", "LUYỆN CẤP TỰ ĐỘNG", AutoTrainManager::statusText),
			{"Chọn tối đa 5 skill", showSkills},
			toggles("Tự đánh: ", GameScr::isFightingByItself).then([] { pkPlayersOnly = false; }),
			asksNumber("Dừng khi HP dưới: " + (hpGuard ? text(hpStopPercent.get(), "%") : "Tắt"),
					   "Dừng auto khi HP còn dưới bao nhiêu % (0: không dừng)", hpStopPercent.usual(),
					   stopBelow),
			toggles("Đánh Tinh Anh: ", attackElite),
			toggles("Đánh Thủ Lĩnh: ", attackLeader),
			toggles("Gom quái: ", autoGatherMobs),
		},
		showCombat);
}

} // namespace vestarn::MenuAutoV2
