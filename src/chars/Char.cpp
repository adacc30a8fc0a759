#include "chars/Char.h"

#include "autoplay/Code.h"
#include "chars/CharDetails.h"
#include "chars/Skill.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "data/SkillRecords.h"
#include "net/Message.h"

namespace vestarn {

namespace {

/** The pictures of a mount's poses until the worn one's are known. */
Array<Array<int>> firstMountFrames()
{
	return {{3049, 3050}, {3051, 3051, 3052, 3052, 3053, 3053}, {3054}, {3055},
			{3056},       {3049, 3049, 3049, 3050, 3050, 3050}};
}

} // namespace

Char::Char()
{
	details = make<CharDetails>();
	lastUseHP = Clock::steady();
	frameMount = firstMountFrames();
}

const Ref<Char>& Char::getMyChar()
{
	if (!myChar) {
		myChar = make<Char>();
		myChar->cmtoChar = true;
		myChar->me = true;
		myChar->timelastSendmove = Clock::steady();
	}
	return myChar;
}

void Char::readParam(Message& msg)
{
	guard("stats", [&] {
		cspeed = msg.reader().readByte();
		cMaxHP = msg.reader().readLong();
		cMaxMP = msg.reader().readLong();
	});
}

int Char::getSpeed() const
{
	if (Code::hasOwnSpeed)
		return Code::ownSpeed;
	return isWolf || isMoto ? cspeed + 2 : cspeed;
}

int Char::getSys() const
{
	const int classId = nClass->classId;
	return classId >= 1 && classId <= 6 ? (classId + 1) / 2 : 0;
}

void Char::applyPermanentVip(int level, const std::string& name)
{
	if (level < 0 || vipLevel > level)
		return;
	vipLevel = static_cast<std::int8_t>(level);
	vipName = canonicalVipName(level, name);
}

std::string Char::canonicalVipName(int level, const std::string& fallback)
{
	if (level <= 0)
		return "Thường";
	return level > 10 && !fallback.empty() ? fallback : text("VIP ", level);
}

Ref<Skill> Char::getSkill(const Ref<SkillTemplate>& skillTemplate) const
{
	// By number: the templates are new objects whenever the skill table was read again.
	for (const auto& skill : vSkill)
		if (skillTemplate && skill->template_->id == skillTemplate->id)
			return skill;
	return {};
}

void Char::setThoiTrang(const Array<std::int16_t>& ids)
{
	if (!ids)
		return;
	std::int16_t* const fashion[] = {&ID_HAIR, &ID_Body,  &ID_LEG,  &ID_WEAPON, &ID_PP,
									 &ID_NAME, &ID_HORSE, &ID_RANK, &ID_MAT_NA, &ID_Bien_Hinh};
	for (int i = 0; i < std::ssize(fashion); i++)
		*fashion[i] = ids[i];
}

} // namespace vestarn
