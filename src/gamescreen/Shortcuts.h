#pragma once

#include "core/Array.h"
#include "core/Ref.h"
#include "core/Time.h"
#include "shell/Position.h"

namespace vestarn {

class Skill;
class mGraphics;
struct SkillTemplate;

/**
 * The skills at hand: three keys and five slots on the screen. The server keeps them, with the skill in hand,
 * for the character and for its clone.
 */
namespace Shortcuts {

inline During<Array<Ref<Skill>>> keySkill{thisLogin, 3};
inline During<Array<Ref<Skill>>> onScreenSkill{thisLogin, 5};
inline bool isPaintSelectSkill = false;
inline Array<int> slotX, slotY;
inline Position skillRow;

/** The skills for fights in the order of their templates; slots and skills in hand take their levels of now.
 */
void sortSkill();

/** Asks the server for what it keeps. */
void loadSkillShortcut();

// Its answers; no bytes when it keeps nothing yet.
void onKSkill(const Bytes& kSkillID);
void onOSkill(const Bytes& oSkillID);
void onCSkill(const Bytes& cSkillID);

/** A skill that was learned goes where there is room. */
void addSkillShortcut(const Ref<Skill>& skill);

/** Ask for the key or the slot that shall use a skill. */
void doSetKeySkill(const Ref<SkillTemplate>& skillTemplate);
void doSetOnScreenSkill(const Ref<SkillTemplate>& skillTemplate);

/** Highlights the next slot; fire uses it. */
void doChangeSkill();

/** Small phones: the slots make room for the notices. */
void placeSkillRow();
void paintSelectedSkill(mGraphics& g);

/** The corner of the first slot, or false where there is no place beside it. */
bool findQuickHudAnchor(int& left, int& top);

} // namespace Shortcuts
} // namespace vestarn
