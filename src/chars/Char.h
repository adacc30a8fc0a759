#pragma once

#include <cstdint>
#include <string>

#include "chars/CharState.h"
#include "chars/MainObject.h"
#include "core/Array.h"
#include "core/Owned.h"
#include "core/Ref.h"
#include "core/Time.h"

namespace vestarn {

class Message;
class mGraphics;
struct BodyFrames;
struct CharDecorations;
struct CharDetails;
struct CharEffects;
struct CharItems;
struct CharLooks;
struct CharMounts;
struct CharPoints;
struct CharSent;
struct CharServersAttack;
struct CharWatch;
struct SkillInfoPaint;
struct SkillTemplate;

/** What a character can have an eye on. */
enum class Target { monster, npc, character, item, none = -1 };

/**
 * A character: the player's own one, those of other players, and, derived from it, the NPCs. Only what most
 * rooms ask for stands here and in CharState.h; the rest stands in headers of its own, such as CharLooks.h.
 */
class Char : public MainObject,
			 public CharIdentity,
			 public CharFight,
			 public CharBody,
			 public CharStats,
			 public CharSkills,
			 public CharUnderWay,
			 public CharStates,
			 public CharCompanions {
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
	static constexpr int jumpSpeed = -10;     // upwards
	static constexpr int delaySendmove = 250; // milliseconds between move messages
	static constexpr int PK_NORMAL = 0, PK_PHE = 1, PK_BANG = 2, PK_DOSAT = 3;
	static constexpr int PK_NHOM = 1, PK_PHE1 = 4, PK_PHE2 = 5, PK_PHE3 = 6; // the sides of a faction war

	Char();

	// Char.cpp: the record itself.
	static const Ref<Char>& getMyChar();
	void readParam(Message& msg);
	int getSpeed() const;
	int getSys() const; // the element of its school, 0 for none
	Ref<Skill> getSkill(const Ref<SkillTemplate>& skillTemplate) const;
	void setThoiTrang(const Array<std::int16_t>& ids) override;

	// CharStates.cpp: one step of what it does.
	virtual void update();

	void stand();
	bool isAtRest() const { return statusMe == A_STAND || statusMe == A_NOTHING; }
	bool isRunning() const { return statusMe == A_RUN || statusMe == A_WATERRUN; }
	bool isDying() const { return statusMe == A_DEADFLY || statusMe == A_DEAD; }

	bool doUsePotion(int type);

	// CharDeath.cpp: hits, death and revival.
	/** It dies, rises again or leaves the map: nothing that it had under way goes on. */
	void endAll();
	void waitToDie(int toX, int toY);
	void liveFromDead();
	void doInjure(std::int64_t HPShow, std::int64_t MPShow, bool isBoss, int idBoss);

	// CharMoves.cpp: where it goes.
	void moveTo(int toX, int toY);

	/** The server, or whoever tells it, puts it there: it is on its way to nowhere, and does not fall on. */
	void putAt(int x, int y);

	// CharSkills.cpp: a skill from its start to its end.
	/** Uses it. The own character does not before its cool-down is over, and pays for it. */
	void useSkill(const Ref<SkillPaint>& skillPaint, int sType);

	/** Only shows it: nothing is struck, nothing paid. */
	void showSkill(const Ref<SkillPaint>& skillPaint, int sType);
	void endSkill();

	bool mayChooseNextSkill() const; // so far gone that the next one may be chosen
	int skillReachX() const;
	int skillReachY() const;
	bool isUseLongRangeWeapon() const;
	const Array<SkillInfoPaint>& skillInfoPaint1() const;
	void callEffTask(int effId);

	// CharStrike.cpp: whom a skill hits.
	/** The hit of the skill in use, once; the server hears of the own one. */
	void strike();

	/** The own character may hit it, with the skill in hand. */
	bool isMeCanAttackOtherPlayer(const Char& cAtt) const;
	bool isOnASide() const { return cTypePk >= PK_PHE1 && cTypePk <= PK_PHE3; } // in a war of three
	bool isEnemyOf(const Char& c) const; // by what both have declared, or because it is wanted
	static bool isInVillage();           // a village: there is peace

	// CharFocus.cpp: whom it has an eye on.
	/** Drops the targets of all other kinds. */
	void clearFocus(Target but);

	// CharPaint.cpp: the order of its layers.
	bool isPaint() const; // in the camera's view
	bool isGone() const;  // hidden, or on its way to another place
	virtual void paint(mGraphics& g);

	// CharAdvance.cpp
	/** Last in each step: the counters of what the picture shows, and the hits that land with it. */
	virtual void advance();

	static inline During<Ref<Char>> myChar{thisLogin};

	// The server has laid that state on it, and its time is not over.
	bool isFrozen() const;
	bool isFastened() const; // can't leave its place: frozen, or held by roots

	static const BodyFrames CharInfo;

	// What only some rooms need of it, each in the header of its class.
	Owned<CharItems> items;
	Owned<CharLooks> looks;
	Owned<CharMounts> mount;
	Owned<CharDecorations> decorations;
	Owned<CharEffects> effects;
	Owned<CharPoints> points;
	Owned<CharSent> sent;
	Owned<CharServersAttack> serversAttack;
	Owned<CharWatch> watch;
	Owned<CharDetails> details;
};

} // namespace vestarn
