/*
 * Words a skill option for display and keeps the table that finds a skill by its id.
 */
#include "data/SkillRecords.h"

#include <charconv>

#include "chars/Skill.h"
#include "core/Text.h"
#include "data/mResources.h"

namespace vestarn {

namespace {

/** With as many places as a single-precision number needs. */
std::string inThousands(int value)
{
	char digits[32];
	const auto [end, error] =
		std::to_chars(digits, std::end(digits), static_cast<float>(value) / 1000, std::chars_format::fixed);
	return {digits, end};
}

} // namespace

std::string SkillOption::getOptionString() const
{
	const int id = optionTemplate->id;
	// For these three ids the value is shown divided by 1000: a param of 1500 reads 1.5.
	const bool isFraction = id == 62 || id == 64 || id == 70;
	return mResources::replace(optionTemplate->name, isFraction ? inThousands(param) : text(param));
}

void Skills::add(const Ref<Skill>& skill) { skills.put(skill->skillId, skill); }

// The id is narrowed to the 16 bits of the table's key.
Ref<Skill> Skills::get(int skillId) { return skills.get(static_cast<std::int16_t>(skillId)); }

} // namespace vestarn
