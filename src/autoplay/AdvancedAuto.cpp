#include "autoplay/AdvancedAuto.h"

#include <algorithm>
#include <array>

#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/Lists.h"
#include "autoplay/ManualAuto.h"
#include "chars/Char.h"
#include "chars/Skill.h"
#include "gamescreen/Screen.h"
#include "world/MapObjects.h"

namespace vestarn::AdvancedAuto {

namespace {

// Fields of other rooms that are kept with the rest.
const StoredField nightMode(kept, "night_mode", GameScr::CheDoDem);
const StoredField keepLevel(kept, "keep_level", GameScr::GiuLV);
const StoredField revivesForGold(kept, "revive_luong", GameScr::HoiSinhLuong);
const StoredField pauseOnTheWay(kept, "next_map_ms", Code::SpNextMap, 500, 50, 5000);

constexpr std::array classCodes{"", "kiem", "tieu", "kunai", "cung", "dao", "quat"}; // by school

int skillCursor = 0; // of the next chosen skill: they take turns

} // namespace

void Update()
{
	kept.EnsureLoaded();
	Auto::Actions::isTinhAnh = attackElite;
	Auto::Actions::isThuLinh = attackLeader;
}

void ResetForAccount() { kept.ResetForAccount(); }
void DisableRuntime() {}

const char* OnOff(bool isOn) { return isOn ? "Bật" : "Tắt"; }

bool AllowPk(const Ref<Char>& player)
{
	return player && !ContainsName(blockedPkNames.get(), player->cName) &&
		   (targetPkNames.get().empty() || ContainsName(targetPkNames.get(), player->cName));
}

bool ShouldBlockChat(const std::string& sender, const std::string& message) { return {}; }

bool ShouldPick(const ItemMap& item)
{
	constexpr int material = 27, firstUnworn = 12;
	if (!item.template_)
		return false;
	const ItemTemplate& kind = *item.template_;
	switch (pickMode) {
	case equipment: return kind.type < firstUnworn;
	case questItemsAndMaterials:
		return kind.isVatPhamNhiemVu() || isOneOf(kind.id, {11, 12}) || kind.type == material;
	case listed: return ContainsNumber(customItemIds.get(), kind.id);
	default: return true;
	}
}

bool IsUsableCombatSkill(const Char& me, const Ref<Skill>& skill)
{
	constexpr int margin = 100;
	return skill && skill->template_ && skill->template_->type == Skill::SKILL_CLICK_USE_ATTACK &&
		   !skill->isCooldown(margin) && me.cMP >= skill->manaUse;
}

/** Those that the player has chosen in turn, then the one in hand, then any. */
Ref<Skill> SelectCombatSkill(const Ref<Char>& me)
{
	if (!me)
		return nullptr;
	const auto first = [&](auto suits) {
		const auto found = std::ranges::find_if(me->vSkill, [&](const Ref<Skill>& skill) {
			return IsUsableCombatSkill(*me, skill) && suits(*skill);
		});
		return found == me->vSkill.end() ? nullptr : *found;
	};
	const std::vector<int> chosen = ParseNumbers(selectedSkillIds.get());
	const int count = static_cast<int>(chosen.size());
	for (int i = 0; i < count; i++) {
		const int place = (skillCursor + i) % count;
		if (const Ref<Skill> skill =
				first([&](const Skill& s) { return s.template_->id == chosen[place]; })) {
			skillCursor = (place + 1) % count;
			return skill;
		}
	}
	return IsUsableCombatSkill(*me, me->myskill) ? me->myskill : first([](const Skill&) { return true; });
}

std::string CurrentClassCode()
{
	const Ref<Char> me = Char::myChar;
	const std::size_t school = me && me->nClass ? me->nClass->classId : 0;
	return school < classCodes.size() ? classCodes[school] : "";
}

bool IsValidClassCode(const std::string& value)
{
	return !value.empty() && std::ranges::count(classCodes, lowerCase(value)) > 0;
}

bool HandleChat(const std::string& raw) { return false; }

} // namespace vestarn::AdvancedAuto
