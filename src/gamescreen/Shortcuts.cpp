#include "gamescreen/Shortcuts.h"

#include "chars/Char.h"
#include "chars/Skill.h"
#include "net/Service.h"

namespace vestarn::GameScr {

void doChangeSkill() {}

void sortSkill()
{
	Char::getMyChar()->vSkillFight.sort(
		[](const auto& one, const auto& other) { return one->template_->id < other->template_->id; });
}

void loadSkillShortcut()
{
	for (const char* const slots : {"KSkill", "OSkill", "CSkill"})
		Service::gI().loadRMS(slots);
}

void onKSkill(const Bytes& slots) {}
void onOSkill(const Bytes& slots) {}
void onCSkill(const Bytes& slots) {}
void addSkillShortcut(const Ref<Skill>& skill) {}

void paintSelectedSkill(mGraphics& g) {}

} // namespace vestarn::GameScr
