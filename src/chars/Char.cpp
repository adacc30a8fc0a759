/*
 * Sets up a character's record, hands out the player's own one and answers what follows from its
 * stored values, such as speed, element and known skills. The own character is made when getMyChar
 * finds none, and OwnChar::items reaches its items through the same call.
 */
#include "chars/Char.h"

#include "autoplay/Code.h"
#include "chars/CharDecorations.h"
#include "chars/CharDetails.h"
#include "chars/CharEffects.h"
#include "chars/CharItems.h"
#include "chars/CharLooks.h"
#include "chars/CharMounts.h"
#include "chars/CharPoints.h"
#include "chars/CharSent.h"
#include "chars/CharServersAttack.h"
#include "chars/CharWatch.h"
#include "chars/Skill.h"
#include "chars/SkillPictures.h"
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
	lastUseHP = Clock::steady();
	mount->poses = firstMountFrames();
}

const Ref<Char>& Char::getMyChar()
{
	if (!myChar) {
		myChar = make<Char>();
		myChar->cmtoChar = true;
		myChar->me = true;
		myChar->sent->lastTime = Clock::steady();
	}
	return myChar;
}

CharItems& OwnChar::items() { return *Char::getMyChar()->items; }

void Char::readParam(Message& msg)
{
	// The order of reading is that of the message. If it breaks off, the values read before stay
	// set.
	guard("stats", [&] {
		cspeed = msg.reader().readByte();
		cMaxHP = msg.reader().readLong();
		cMaxMP = msg.reader().readLong();
	});
}

int Char::getSpeed() const
{
	// A speed set in Code goes before everything else, for whichever character is asked; otherwise
	// a wolf or a moto adds 2.
	if (Code::hasOwnSpeed)
		return Code::ownSpeed;
	return mount->isWolf || mount->isMoto ? cspeed + 2 : cspeed;
}

int Char::getSys() const
{
	const int classId = nClass->classId;
	// Two schools share an element: 1 and 2 give 1, 3 and 4 give 2, 5 and 6 give 3.
	return classId >= 1 && classId <= 6 ? (classId + 1) / 2 : 0;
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
	// The order here is the order of the ids, and there must be at least ten of them.
	std::int16_t* const fashion[] = {
		&looks->ID_HAIR, &looks->ID_Body,  &looks->ID_LEG,  &looks->ID_WEAPON, &looks->ID_PP,
		&looks->ID_NAME, &looks->ID_HORSE, &looks->ID_RANK, &looks->ID_MAT_NA, &looks->ID_Bien_Hinh};
	for (int i = 0; i < std::ssize(fashion); i++)
		*fashion[i] = ids[i];
}

} // namespace vestarn
