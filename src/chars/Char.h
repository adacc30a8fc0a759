#pragma once

#include <cstdint>
#include <exception>
#include <span>
#include <string>
#include <string_view>

#include "chars/CharInfo.h"
#include "chars/CharState.h"
#include "chars/MainObject.h"
#include "core/Time.h"

namespace vestarn {

class DataSkillEff;
class Message;
class Script;
class mFont;
class Clan;
struct Part;
struct SkillInfoPaint;
struct SkillTemplate;

/** What a character can have an eye on. */
enum class Target { monster, npc, character, item, none = -1 };

/**
 * A character: the player's own one, those of other players, and, derived from it, the NPCs. Its operations
 * are spread over the files Char*.cpp by subject, in the order below.
 */
class Char : public MainObject,
			 public CharIdentity,
			 public CharFight,
			 public CharBody,
			 public CharMoves,
			 public CharStats,
			 public CharItems,
			 public CharSkills,
			 public CharUnderWay,
			 public CharServersAttack,
			 public CharWatch,
			 public CharEffects,
			 public CharLooks,
			 public CharMounts,
			 public CharDecorations {
public:
	enum Action {
		A_STAND = 1,
		A_RUN,
		A_JUMP,
		A_FALL,
		A_DEADFLY,
		A_NOTHING,
		A_ATTK,
		A_WATERRUN = 10,
		A_WATERDOWN,
		A_DEAD = 14,
		A_HIDE
	};
	static constexpr int wolfVitality = 500;  // a weaker wolf is not ridden
	static constexpr int jumpSpeed = -10;     // upwards
	static constexpr int delaySendmove = 250; // milliseconds between move messages
	static constexpr int PK_NORMAL = 0, PK_PHE = 1, PK_BANG = 2, PK_DOSAT = 3;
	static constexpr int PK_NHOM = 1, PK_PHE1 = 4, PK_PHE2 = 5, PK_PHE3 = 6; // the sides of a faction war

	Char();

	// Char.cpp: the record itself.
	static const Ref<Char>& getMyChar();
	void readParam(Message& msg, std::string_view pos);
	int getSpeed() const;
	int getSys() const; // the element of its school, 0 for none
	void applyPermanentVip(int level, const std::string& name);
	static std::string canonicalVipName(int level, const std::string& fallback);
	Ref<Skill> getSkill(const Ref<SkillTemplate>& skillTemplate) const;
	void setThoiTrang(const Array<std::int16_t>& ids) override;
	static void kickOption(Item& item, int maxKick);

	/** Which hidden options the own equipment gives: they need partners, or the own element. */
	void updateKickOption();

	// CharItems.cpp: items on their way between bag, body and box.
	void useItem(int indexUI);
	void itemBodyToBag(Message& msg);
	void itemMonToBag(Message& msg);
	void itemBagToBox(Message& msg);
	void itemBoxToBag(Message& msg);
	void crystalCollect(Message& msg, bool isCoin);
	void bagSort();
	void boxSort();
	void clearTask();

	/** Potions and spin turns at hand always follow from the bag: after each change of it. */
	static void countBag();

	/** The figure shows what is worn. */
	void wearPart(int slot);

	// CharStates.cpp: one step of what it does.
	virtual void update();

	/** Takes the pose of one who stands, or of one who waits for its next move. */
	void stand();
	void halt();
	void raiseDust() const; // on both sides of its feet
	bool isAtRest() const { return statusMe == A_STAND || statusMe == A_NOTHING; }
	bool isRunning() const { return statusMe == A_RUN || statusMe == A_WATERRUN; }
	bool isDying() const { return statusMe == A_DEADFLY || statusMe == A_DEAD; }

	// CharUpkeep.cpp: potions and buffs that the own character uses by itself, and what effects do to it.
	void useByItself();
	void feelEffects();
	bool doUsePotion(int type);

	// CharGround.cpp, CharAir.cpp, CharWater.cpp: moving over the map, each a state.
	void updateStand();
	void updateRun();
	void updateJump();
	void updateFall();
	void updateWaterRun();
	void updateWaterDown();
	void updateCharInBridge();

	/** Rides on its motorbike or whatever else it has but a wolf. */
	void mountMachine();

	/** Gets on its wolf, or off its motorbike, after a while of rest. */
	void restWithMount();

	// CharDeath.cpp: hits, death and revival.
	/** It dies, rises again or leaves the map: nothing that it had under way goes on. */
	void endAll();
	void startDie(int toX, int toY);
	void waitToDie(int toX, int toY);
	void updateDeadFly();
	void liveFromDead();
	void doInjure(std::int64_t HPShow, std::int64_t MPShow, bool isBoss, int idBoss);

	// CharMoves.cpp: where it goes, and what the server hears of it.
	void sendMove();
	void tellPlace();
	bool isInWaypoint() const;

	/** Asks for the next map from within an exit, once. */
	bool askToLeaveMap();
	static int getDistance(int x, int x2);
	void moveTo(int toX, int toY);

	/** The server, or whoever tells it, puts it there: it is on its way to nowhere, and does not fall on. */
	void putAt(int x, int y);

	/** Towards the point that the server has named. False when it was put at the last of too many. */
	bool approachMovePoint();
	void takeLastPosition();
	void fixMove();

	// CharSkills.cpp: a skill from its start to its end.
	/** Uses it. The own character does not before its cool-down is over, and pays for it. */
	void useSkill(const Ref<SkillPaint>& skillPaint, int sType);

	/** Only shows it: nothing is struck, nothing paid. */
	void showSkill(const Ref<SkillPaint>& skillPaint, int sType);
	void updateSkillPaint();
	void endSkill();

	bool mayChooseNextSkill() const; // so far gone that the next one may be chosen

	/** After a buff, and after a skill that a key has called, the skill before it is in hand again. */
	void saveLoadPreviousSkill();
	void playSound(const Ref<SkillPaint>& skillPaint) const;
	int skillReachX() const;
	int skillReachY() const;
	bool isUseLongRangeWeapon() const;
	const Array<SkillInfoPaint>& skillInfoPaint1() const;
	void callEff(int effId);
	void callEffTask(int effId);

	// CharStrike.cpp: whom a skill hits.
	/** The hit of the skill in use, once; the server hears of the own one. */
	void strike();
	void showHits(std::span<const Ref<Mob>> mobs, std::span<const Ref<Char>> chars);

	/** The own character may hit it, with the skill in hand. */
	bool isMeCanAttackOtherPlayer(const Char& cAtt) const;
	bool isTeam(const Char& c) const;                                           // in the own party
	bool isOnASide() const { return cTypePk >= PK_PHE1 && cTypePk <= PK_PHE3; } // in a war of three
	bool isEnemyOf(const Char& c) const; // by what both have declared, or because it is wanted
	static bool isInVillage();           // a village: there is peace
	void previewTreasureAttack(int targetX, int targetY);
	void startTreasureAttack(int level, int targetX, int targetY, std::int64_t damage);
	void startBloodlineAwaken(int level, int element, int primaryColor, int secondaryColor);

	// CharFocus.cpp: whom it has an eye on.
	/** The nearest target, unless the player has chosen one that is still in view. */
	void searchFocus();

	/** The next thing in view. */
	void focusNext();

	/** The nearest monster in view, however far. */
	void focusNearestMob();

	/** Drops the targets of all other kinds. */
	void clearFocus(Target but);
	void deFocusNPC();
	Ref<Shared> inFocus() const;
	bool hasFocus() const { return mobFocus || npcFocus || charFocus || itemFocus; }

	/** The monster fights for its side of a faction war. */
	bool isAllyOf(const Mob& mob) const;
	static bool isCharInScreen(const Char& c);
	static int getIndexChar(int ID);

	// autoplay/travel/Movement.cpp: where the auto-play puts the own character, and whom it looks for.
	/** At once, and the server hears of the way there; -1 keeps a coordinate. False when it stands there. */
	static bool moveAtOnce(int x, int y);
	static bool walkUpTo(int x, int y);         // unless it is near enough to touch
	static bool moveToGroundNear(int x, int y); // to ground near there

	/** Takes it into focus. */
	static void goToNpc(Script& script, const Ref<Npc>& npc);

	/** Goes to the nearest of that kind and chooses from its menu, without opening it. */
	static void chooseFromNpc(Script& script, int npcID, int menuID, int optionID);
	static Ref<Npc> findNpc(int id);
	static int distance(int x1, int y1, int x2, int y2); // how far apart two points are
	static Ref<TaskOrder> findTask(int taskId);

	// CharMounts.cpp: what it rides and what follows it.
	bool isHaveWolf() const;
	bool isHaveMoto() const;
	bool isHaveNewMount() const;
	bool isOldHorse() const;
	Ref<Item> getValidMountItem() const;
	static bool isImportedAnimatedPet(int templateId);
	void takeMountFrames();

	/** It sits on the mount that it wears now, or on none. */
	void rideWorn();
	void updateNewMount();
	void paintBehindNewMount(mGraphics& g) const;
	void paintNewMount(mGraphics& g, const Ref<Part>& pW, const Ref<Part>& ph, std::span<const int> idCoat,
					   const Ref<DataSkillEff>& partMatna) const;

	/** The wolf or motorbike with its rider, and what moves in that picture with each step. */
	void paintOldMount(mGraphics& g, const Ref<Part>& weapon) const;
	void advanceOldMount();
	void updateRiderFrame();
	int getFrameHorse() const;
	int getDyHorse() const;
	void updateEffwolfMove();
	void updateEffmotoMove();
	void updateEffectWolf();
	void updateMobMe();
	void updateMobVithu();
	void startCoatEffect(int x, int y);

	// CharPaint.cpp: the order of its layers.
	bool isPaint() const; // in the camera's view
	bool isGone() const;  // hidden, or on its way to another place
	virtual void paint(mGraphics& g);

	// CharFigure.cpp: the figure itself.
	void paintCharWithoutSkill(mGraphics& g) const;

	// CharAdvance.cpp
	/** Last in each step: the counters of what the picture shows, and the hits that land with it. */
	virtual void advance();

	// CharOverhead.cpp: what stands over its head.
	void paintCharName_HP_MP_Overhead(mGraphics& g) const;

	/** How high that reaches above the feet. */
	int overheadHeight() const;
	void paintHp(mGraphics& g, int px, int py) const;
	int getClassColor() const;
	static const Ref<mFont>& getTitleFont(int style);
	bool isStandingStillForTitle() const;
	void paintNameInSameParty(mGraphics& g) const;

	// CharDecorations.cpp: what belongs to its bloodline, its treasure, its coat and its gloves.
	void paintBloodline(mGraphics& g) const;
	void paintJinchuriki(mGraphics& g) const;

	/** The tailed beast that strikes: larger than all, so it rises behind whoever fights. */
	void paintApparition(mGraphics& g) const;
	void advanceJinchuriki();
	std::span<const int> getClassCoat() const;  // pictures, one after the other; empty for none
	std::span<const int> getClanEffect() const; // five pictures, or none
	void paintClanEffect(mGraphics& g, int x, int y) const;
	void paintClanEffectRun(mGraphics& g, int x, int y) const;
	void paintClanEffect2(mGraphics& g, int x, int y) const;

	// CharParts.cpp: which pictures its ids name.
	static Ref<DataSkillEff> getPartEff(int id, bool ishorse);

	/** Forgets the animations that nobody has asked for in a minute. */
	static void forgetUnusedParts();

	/** The part for its head: a worn mask takes its place, unless a costume covers all. */
	int headPartId() const;

	/** The worn hat, which lies over the own hair: none on a mask, a costume, or when it has no picture. */
	Ref<Part> hat() const;
	void setDefaultPart();
	void setDefaultWeapon();
	void setDefaultBody();
	void setDefaultLeg();
	static Ref<Part> getDefaultHead(int gender);

	/** The default one until all its pictures have arrived. */
	static Ref<Part> wholeHead(int partId, int gender);
	static Ref<Part> getSafeCharacterPart(int partId, int fallbackId);
	static bool isPartEffectReady(const Ref<DataSkillEff>& effect);
	static bool isFashionReady(int id);
	bool hasPartFullBodyCostumeVisual() const;
	bool hasFullBodyCostumeVisual() const;
	int getClassicMaskPart() const; // -1 for none

	/** The frame of each piece of fashion in the pose of now. */
	int getFrameHair() const;
	int getFrameBody() const;
	int getFrameWeapon() const;
	int getFrameLeg() const;
	int getFrameMatna() const;
	int getFrameRank() const;
	int getFrameName() const;
	int getFrameBienHinh() const;
	int getFramePP() const;

	/** How far fashion moves with its rider: to the right, and up. */
	int getxs() const;
	int getys() const;

	/** The template of the mount; throws without one. */
	int mountId() const;

	// CharRider.cpp: the pictures of a rider.
	RiderPicture getHeadId() const;
	RiderPicture getBodyPaintId() const;
	int getLegId() const;

	// CharLayers.cpp: what it wears over its parts. The bob `f` counts while it stands.
	void paintWeaponBot(mGraphics& g, int cx, int cy, int f, const Ref<DataSkillEff>& partWeapon) const;
	void paintWeaponTop(mGraphics& g, int cx, int cy, int f, const Ref<DataSkillEff>& partWeapon) const;
	void paintMatNaBot(mGraphics& g, int cx, int cy, int f, const Ref<DataSkillEff>& partMatNa) const;
	void paintMatNaTop(mGraphics& g, int cx, int cy, int f, const Ref<DataSkillEff>& partMatNa) const;
	void paintClassicMaskPart(mGraphics& g, int x, int y, int frame) const;
	void paintBody(mGraphics& g, int cx, int cy, int f) const;
	void paintHair(mGraphics& g, int cx, int cy, int f) const;
	void paintPP_Bot(mGraphics& g) const;
	void paintPP_Top(mGraphics& g) const;

	// CharPreviews.cpp: the figure outside the map, in the pose `f`, and what shows when painting fails.
	void paintWeaponUIBot(mGraphics& g, int cx, int cy, int f) const;
	void paintWeaponUITop(mGraphics& g, int cx, int cy, int f) const;
	void paintPPUIBot(mGraphics& g, int cx, int cy, int f) const;
	void paintPPUITop(mGraphics& g, int cx, int cy, int f) const;
	void paintHeadUI(mGraphics& g, int cx, int cy, int f) const;
	void paintBodyUI(mGraphics& g, int cx, int cy, int f) const;
	void paintLegUI(mGraphics& g, int cx, int cy, int f) const;
	void paintMatNaUI(mGraphics& g, int cx, int cy, int f) const;
	void paintHorseUI(mGraphics& g, int cx, int cy, int f) const;
	void paintHudAvatar(mGraphics& g, int centerX, int centerY) const;
	void paintDefaultCharacterFallback(mGraphics& g) const;
	void paintDefaultHudAvatarFallback(mGraphics& g, int centerX, int centerY) const;

	void logCharacterRenderFailure(const std::exception& failure) const;

	static inline During<Ref<Char>> myChar{thisLogin};
	static inline During<Ref<Clan>> clan{thisLogin}; // the own one

	// What the own character does by itself.
	static inline bool isAHP = false, isAMP = false, isAFood = false, isABuff = false;
	static inline int aHpValue = 20, aMpValue = 20, aFoodValue = 70;
	static inline bool isAPickYen = false, isAPickYHM = false, isAPickYHMS = false, isANoPick = false;
	static inline bool fallAttack = false;

	static inline int dungeonPoints = 0, battlefieldPoints = 0;
	static int battlefieldRank();             // the rank that the points of the battlefield give
	static inline bool isSendMove = true;     // a move message is due
	static inline bool ischangingMap = false; // asked for another map, not yet answered

	/** Its keys do nothing: it lies dead, is stunned, or waits for another map. */
	static bool isLockKey();

	/** The server has laid a state of that type on it, and its time is not over. */
	bool isHeldBy(EffectTemplate::Type type) const;
	bool isFrozen() const { return isHeldBy(EffectTemplate::frost); }
	bool isFastened() const { return isFrozen() || isHeldBy(EffectTemplate::roots); } // can't leave its place
	static inline bool isManualFocus = false;

	static const BodyFrames CharInfo;
	static inline mHashtable<int, Ref<DataSkillEff>> ALL_PART_EFF; // by the id of the fashion or horse
};

} // namespace vestarn
