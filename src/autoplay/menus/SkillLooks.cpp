/*
 * Lets the player choose a school and then a tier, and gives the template of the skill in hand the
 * look of the chosen skill. The table has one row per school and one column per tier; the menus
 * are built from it.
 */
#include "autoplay/menus/AutoMenu.h"
#include "chars/Char.h"
#include "chars/Skill.h"

/** The skill in hand shows the pictures of a higher one, on this screen only. */
namespace vestarn::MenuAutoV2 {

namespace {

constexpr const char* tiers[] = {"7x", "8x", "10x"};

constexpr struct School {
	const char* name;
	// In the order of tiers, whose length sets the size: "Kiếm 8x" is the second column and gives
	// 73.
	int skills[std::size(tiers)]; // templates
} schools[] = {
	{"Tiêu", {62, 78, 83}}, {"Kiếm", {61, 73, 79}},  {"Quạt", {66, 77, 84}},
	{"Đao", {65, 74, 80}},  {"Kunai", {63, 85, 81}}, {"Cung", {64, 76, 82}},
};

void wear(const std::string& name, int skill)
{
	Code::say("Hình chiêu: " + name);
	const Ref<Char> me = Char::getMyChar();
	// The look is written to the template, not to the skill. With no skill in hand nothing is
	// changed.
	if (me->myskill && me->myskill->template_)
		me->myskill->template_->look = skill;
}

void showLooks(const School& school)
{
	Entries entries;
	for (std::size_t tier = 0; tier < std::size(tiers); tier++) {
		const std::string name = text(school.name, " ", tiers[tier]);
		entries.addElement({name, [name, skill = school.skills[tier]] { wear(name, skill); }});
	}
	show(entries);
}

} // namespace

void showSkillLooks()
{
	Entries entries;
	for (const School& school : schools)
		entries.addElement({school.name, [&school] { showLooks(school); }});
	show(entries);
}

} // namespace vestarn::MenuAutoV2
