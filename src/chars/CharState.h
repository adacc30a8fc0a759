#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <string>

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"
#include "shell/Position.h"

/**
 * What a character is made of, one structure for each subject. `Char` inherits them all.
 */
namespace vestarn {

class Arrow;
class Char;
class ChatPopup;
class Item;
class ItemMap;
class Mob;
class Npc;
class Skill;
struct CharDetails;
struct Domsang;
struct Effect;
struct EffectCharPaint;
struct EffectPaint;
struct MovePoint;
struct NClass;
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
	Array<std::int16_t> idpartThoitrang{-1, -1, -1, -1};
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
	bool canJumpHigh = true;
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

struct CharMoves {
	int cxSend = 0, cySend = 0;
	bool hasLeftExit = true; // since it last asked for another map
	std::int64_t timeSendmove = 0, timelastSendmove = 0;
	std::int64_t currMove = 0;
	bool isLastMove = false;
};

struct CharStats {
	std::int64_t cHP = 0, cMaxHP = 0, cHpNew = 0;
	std::int64_t cMP = 0, cMaxMP = 0;
	std::int64_t cEXP = 0, cExpDown = 0, cExpR = 0;
	int cspeed = 0;
	int eff5BuffHp = 0, eff5BuffMp = 0;
	int autoUpHp = 0;
	int pPoint = 0, sPoint = 0;
	Array<int> potential = Array<int>(4);

	int bijuuPoint = 0, bijuuSkillPoint = 0;
	Array<int> bijuupotential = Array<int>(4);

	Ref<CharDetails> details;
};

struct CharItems {
	int xu = 0, xuInBox = 0; // coins
	int yen = 0;
	int luong = 0;
	Array<Ref<Item>> arrItemBag, arrItemBox; // missing until the server has told their size
	Array<Ref<Item>> arrItemBody;
	Array<Ref<Item>> arrItemMounts = Array<Ref<Item>>(5);
	Array<Ref<Item>> arrItemBijuu = Array<Ref<Item>>(5);
	int inventoryBijuuTemplateId = 0;
	bool inventoryBijuuBoss = false;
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

/** An effect around somebody who uses a skill, and where it plays from the feet. */
struct SkillLayer {
	Ref<EffectCharPaint> effect;
	int frame = 0, dx = 0, dy = 0;
};

/** The animation of the skill in use. */
struct CharSkillInUse {
	Ref<SkillPaint> skillPaint;
	int sType = 0;
	int indexSkill = 0;
	std::array<SkillLayer, 3> layers;
};

/** Where a press of fire has come from. */
struct FireOrder {
	bool isShortcut = false, isFromSlot = false;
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
	int level150EffectTemplateId = 0;
	std::int64_t level150EffectStartedAt = 0;
	int level150EffectX = 0, level150EffectY = 0;

	// The own character alone.
	std::int64_t lastStroke = 0;
	bool isBlinking = false; // after some skills, for a moment
	std::int64_t timeStartBlink = 0;
	FightsOn fightsOn = FightsOn::no;
	FightsOn fightsOnAfterChat = FightsOn::no; // the fire key that sends a line means nothing else
	int startsIn = 0;                          // steps, to fight on with all that goes with it
	bool lockAutoMove = false;                 // and stays where it stands
	std::function<void()> nextSkill;           // chosen while another one was in use
};

/** The server lets the own character attack by itself, around a point. The server ends it, or the login. */
struct CharServersAttack {
	bool isUseitemAuto = false, isAllmap = false;
	int rangeSearch = 0, pointCenterX = 0, pointCenterY = 0;
};

/** A healer watches over one player, and brings that one back. */
struct CharWatch {
	bool isAResuscitate = false, isAFocusDie = false;
	int watchedCharId = 0;
};

struct CharEffects {
	MyVector<Ref<Effect>> vEff;
	MyVector<Ref<Domsang>> vDomsang;
	Ref<EffectCharPaint> eff;
	int indexEff = -1;
	Ref<EffectCharPaint> effTask;
	int indexEffTask = -1;
	int shownEff = -1, shownEffTask = -1; // their frames in the last picture
	bool isEffBatTu = false;
	int count = 0;
	std::int64_t lastUseHP = 0;
	int tickCoat = 0, tickEffmoto = 0, tickEffWolf = 0;
	int effDefaultX = 0, effDefaultY = 0, effDefaultX1 = 0, effDefaultY1 = 0;
	int vitaWolf = 0;
};

struct CharLooks {
	/** Hair, body and legs of fashion: nothing of the parts shows. */
	bool wearsWholeFashion() const { return ID_HAIR >= 0 && ID_Body >= 0 && ID_LEG >= 0; }

	std::int16_t head = 0, body = 0, leg = 0, weapon = 0;
	std::int16_t coat = -1, glove = -1;

	// Fashion over the parts, -1 for none, each with its counter and the frame that shows.
	std::int16_t ID_HAIR = -1, ID_Body = -1, ID_LEG = -1, ID_WEAPON = -1, ID_PP = -1, ID_NAME = -1,
				 ID_HORSE = -1, ID_RANK = -1, ID_MAT_NA = -1, ID_Bien_Hinh = -1;
	int fHair = 0, fBody = 0, fLeg = 0, fWeapon = 0, fPP = 0, fName = 0, fRank = 0, fMatNa = 0, fBienhinh = 0;
	int FrameHair = 0, FrameBody = 0, FrameLeg = 0, FrameWeapon = 0, FramePP = 0, FrameName = 0,
		FrameRank = 0, FrameMatna = 0, FrameBienHinh = 0, FrameHorse = 0;

	std::int8_t frameFix = 2;
	int seatDx = 0, seatDy = 0, dy = 0;
	int heightCharName = 0;
};

struct CharMounts {
	/** The mounts that are drawn from fixed pictures, by template. */
	enum OldMount { greyWolf = 443, whiteWolf = 523, redMotorbike = 485, blackMotorbike = 524 };

	static constexpr int mountSlot = 4; // of `arrItemMounts`; the others hold its equipment

	bool isMounted() const { return isWolf || isMoto || isNewMount; }

	bool isWolf = false, isMoto = false, isNewMount = false, isMotoBehind = false;
	Ref<Mob> mobMe;    // the pet
	Ref<Mob> mobVithu; // the tailed beast
	int tickWolf = 0;
	Array<Array<int>> frameMount;
	int tickNewMount = 0, fNewMount = 0, dyMount = 0;
	int frameByHorse = 0, riderFrame = 0, horseFrame = 0;
	int newHorseDy = 0, newHorseDx = 0;
};

struct CharDecorations {
	std::int8_t titleLevel = -1;
	std::string titleName;
	std::int8_t titleStyle = 0;
	std::int8_t chakraRealmLevel = -1;
	std::int8_t reputationRankLevel = -1;
	std::string reputationRankName;
	std::int8_t vipLevel = -1;
	std::string vipName = "Thường";

	std::int8_t treasureLevel = -1;
	std::int64_t treasureAttackStartedAt = 0;
	int treasureTargetX = 0, treasureTargetY = 0;
	std::int64_t treasureImpactDamage = 0;
	bool treasureImpactShown = false, treasureAttackAwaitingServer = false;

	std::int8_t bloodlineLevel = -1;
	std::int8_t bloodlineElement = 0;
	int bloodlinePrimaryColor = 0, bloodlineSecondaryColor = 0;
	std::int64_t bloodlineAwakenStartedAt = 0;

	int jinchurikiFollowerX = 0, jinchurikiFollowerY = 0;
	std::int8_t jinchurikiFollowerLevel = -1;
	bool jinchurikiFollowerReady = false;
	std::int64_t jinchurikiRenderRetryAt = 0;

	int gemInscriptionCount = 0, gemInscriptionColor = 0;
	std::string gemInscriptionName;
	bool equipmentEffectEnabled = false;
	std::int8_t equipmentEffectTier = 0, equipmentEffectStyle = 0;
	int equipmentEffectColor = 0;
};

} // namespace vestarn
