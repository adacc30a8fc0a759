#include "data/SkillRecords.h"

#include <cmath>

#include "chars/Skill.h"
#include "core/Text.h"
#include "shell/MarroUtil.h"

namespace vestarn {

namespace {

/** Thousandths with as many places as they need. */
std::string inThousands(int value)
{
	std::string digits = text(std::abs(std::int64_t{value}) % 1000 + 1000).substr(1);
	while (!digits.empty() && digits.back() == '0')
		digits.pop_back();
	return text(value < 0 ? "-" : "", std::abs(std::int64_t{value}) / 1000, digits.empty() ? "" : ".",
				digits);
}

} // namespace

const std::string& SkillOption::getOptionString()
{
	if (optionString.empty()) {
		const int id = optionTemplate->id;
		const bool isFraction = id == 62 || id == 64 || id == 70;
		optionString =
			MarroUtil::replace(optionTemplate->name, "#", isFraction ? inThousands(param) : text(param));
	}
	return optionString;
}

void Skills::add(const Ref<Skill>& skill) { skills.put(skill->skillId, skill); }

Ref<Skill> Skills::get(int skillId) { return skills.get(static_cast<std::int16_t>(skillId)); }

} // namespace vestarn
