#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Owned.h"
#include "core/Ref.h"
#include "shell/Position.h"

/**
 * The core of a character, one structure for each subject: who it is, where it stands, its health, what it
 * does, and whom it has an eye on. `Char` inherits them all.
 */
namespace vestarn {

class Arrow;
class Char;
class ChatPopup;
class ItemMap;
class Mob;
class Npc;
class Skill;
struct Effect;
struct EffectPaint;
struct GreatSkill;
struct MovePoint;
struct NClass;
struct SkillLayers;
struct SkillPaint;
struct Task;
struct TaskOrder;

struct CharIdentity {
	int charID = 0;
	std::string cName;
	int cgender = 0;
	Ref<NClass> nClass;
	int clevel = 0;
	bool me = false;       // the own character
	bool cmtoChar = false; // the camera follows it
	bool isHuman = false;
	bool isNhanban = false; // a clone
	bool isCaptcha = false;
	int ctaskId = 0;
	Ref<Task> taskMaint;
	MyVector<Ref<TaskOrder>> taskOrders;
	bool paintName = true;
	Ref<ChatPopup> chatPopup;
};

struct CharFight {
	static constexpr int nobody = -9999;

	std::string cClanName;
	std::int8_t ctypeClan = 0;
	std::int8_t cPk = 0;
	std::int8_t cTypePk = 0; // one of Char::PK_...
	std::int8_t resultTest = 0;
	int countKill = 0, countKillMax = 0;
};

struct CharBody {
	int cx = 24, cy = 24; // where its feet stand
	int stoodX = 0, stoodY = 0;
	int cxBefore = 0, cyBefore = 0; // at the start of the step
	int cvx = 0, cvy = 0;
	int breath = 0, stride = 0;  // steps, while it rests or runs
	bool hasJumpedAgain = false; // pushed itself off in the air
	bool isRolling = false;      // out of a high jump
	int statusMe = 6;            // one of Char::A_...
	int cdir = 1;                // 1 right, -1 left
	int cf = 0;                  // the body's frame
	int tick = 0;
	int cw = 22, ch = 32, chw = 11, chh = 16;
	int cyStartFall = 0;
	int inAir = 0;
	std::int8_t isInjure = 0;
	bool isInvisible = false;
	std::int64_t timeSummon = 0;
	int timeBocdau = 0;
	bool isBocdau = false;
	std::int64_t lastUpdateTime = 0;
	bool isPositionDirty = false;
};

struct CharStats {
	std::int64_t cHP = 0, cMaxHP = 0, cHpNew = 0;
	std::int64_t cMP = 0, cMaxMP = 0;
	std::int64_t cEXP = 0, cExpDown = 0, cExpR = 0;
	int cspeed = 0;
	int eff5BuffHp = 0, eff5BuffMp = 0;
	int autoUpHp = 0;
	std::int64_t lastUseHP = 0; // when it last drank a potion by itself
};

struct CharSkills {
	MyVector<Ref<Skill>> vSkill, vSkillFight;
	Ref<Skill> myskill;
	Ref<Skill> lastNormalSkill;
	bool currentFireByShortcut = false;
	std::int64_t lastTimeUseSkill = 0;
};

/** At most one of the four is set. */
struct CharFocus {
	Weak<Mob> mobFocus;
	Weak<Npc> npcFocus;
	Weak<Char> charFocus;
	Weak<ItemMap> itemFocus;
	MyVector<Weak<Shared>> focus; // what the next-target key goes through
};

/** The animation of the skill in use. */
struct CharSkillInUse {
	Ref<SkillPaint> skillPaint;
	int sType = 0;
	int indexSkill = 0;
	Owned<SkillLayers> layers;
};

/** Where a press of fire has come from. */
struct FireOrder {
	bool isShortcut = false, isFromSlot = false;
	bool isByItself = false; // nobody has pressed anything: keys and clicks of this step mean something else
};

/** What it is about to do, and with whom. `Combat::endLostOrder` ends it when that can't be done any more.
 */
struct CharOrder {
	enum class Deed { none, strike, talk, pickUp };

	Deed deed = Deed::none;
	Weak<Shared> target;
	Ref<MovePoint> currentMovePoint; // the way there; of others, where the server has seen them go
	bool hasSetOut = false;          // on that way
	int jumpedAt = -1;
	FireOrder press;       // carried out at its end
	bool isHitDue = false; // the skill in use strikes once; some animations only show
};

/** Whether the own character strikes on by itself. While that starts, it fires and does nothing else. */
enum class FightsOn { no, starting, yes };

/**
 * All that it has under way. It ends when it dies, rises again or leaves the map, and is replaced whole by
 * `Char::endAll`: a new field needs no line anywhere else.
 */
struct CharUnderWay : CharFocus, CharOrder, CharSkillInUse {
	int testCharId = CharFight::nobody; // whom it duels
	int killCharId = CharFight::nobody; // whom it may kill
	bool isDeathDue = false;            // with the next step
	int deathSteps = 0;                 // since it was struck down
	Position grave;                     // where it will lie

	MyVector<Ref<MovePoint>> vMovePoints;
	int cxMoveLast = 0, cyMoveLast = 0; // as the server said last
	Array<std::int16_t> moveFast;       // a jump to another place: counter, x, y

	Ref<Arrow> arrow;
	Array<Ref<Mob>> attMobs;
	Array<Ref<Char>> attChars;
	Array<Ref<EffectPaint>> effPaints;
	Owned<GreatSkill> greatSkill;

	// The own character alone.
	std::int64_t lastStroke = 0;
	bool isBlinking = false; // after some skills, for a moment
	std::int64_t timeStartBlink = 0;
	FightsOn fightsOn = FightsOn::no;
	int startsIn = 0;                // steps, to fight on with all that goes with it
	bool lockAutoMove = false;       // and stays where it stands
	std::function<void()> nextSkill; // chosen while another one was in use
};

/** What the server has laid on it. */
struct CharStates {
	MyVector<Ref<Effect>> vEff;
	bool isEffBatTu = false; // nothing hurts it
};

struct CharCompanions {
	Ref<Mob> mobMe;    // the pet
	Ref<Mob> mobVithu; // the tailed beast
};

} // namespace vestarn
