#pragma once

#include <cstdint>
#include <string>

#include "chars/MainObject.h"
#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"
#include "core/Time.h"

namespace vestarn {

class Char;
struct BuNhin;
struct EggMonters;
struct MobTemplate;

/** What the server has laid on a monster. It ends with the monster's life. */
struct MobStates {
	bool isDisable = false, isDontMove = false, isFire = false, isIce = false, isWind = false;
};

/** A monster, also a pet. The server commands it, the client moves it in between. */
class Mob : public MainObject, public MobStates {
public:
	enum Status {
		MA_INHELL,
		MA_DEADFLY,
		MA_STANDWAIT,
		MA_ATTACK,
		MA_STANDFLY,
		MA_WALK,
		MA_FALL,
		MA_INJURE,
		MA_NOTACTIVE,
		MA_DISAPPEAR,
		MA_REVIVAL
	};

	/** How its kind moves. */
	enum Type { TYPE_DUNG, TYPE_DI, TYPE_NHAY, TYPE_LET, TYPE_BAY, TYPE_BAY_DAU, TYPE_HIDE };

	enum class Phase { strikes, returns };

	/** How a dead one flies off. */
	struct Fall {
		int speed = 0, drift = 0; // down, to the right
		int bounceRest = 0;       // steps until it may bounce again
	};

	/** What the server tells of a monster when it appears. */
	struct Arrival {
		int mobId = 0;
		MobStates states = {};
		int templateId = 0;
		int sys = 0;
		std::int64_t hp = 0;
		int level = 0;
		std::int64_t maxHp = 0;
		int x = 0, y = 0;
		int status = 0;
		int levelBoss = 0;
		bool isBoss = false;
		bool removeWhenDie = false;
	};

	explicit Mob(const Arrival& arrival);

	/** Makes the egg that some monsters hatch from. */
	void created();

	void update();
	void paint(mGraphics& g) const;

	/** Last in each step: the counters of what the picture shows. */
	void advance();

	void startAttack(const Ref<Char>& cFocus);
	void startAttack(const Ref<BuNhin>& bFocus);
	void setTypeAtk(int idSkill_atk, int typeAtk, int typeTool);
	void startDie();

	/** At once: where it was something else lies, or nothing. */
	void vanish();

	/** It comes back where it lives. */
	void riseAgain();
	void setInjure();
	void attackOtherInRange();

	/** None when its kind is unknown. */
	const Ref<MobTemplate>& getTemplate() const;
	bool isUpdate() const;
	bool isPaint() const;
	int getHPColor() const;

	/** The monster of that id on the map, or none. */
	static Ref<Mob> byId(int id);
	static std::string nameOfKind(int templateId);
	static bool isKindHere(int templateId);

	static inline Array<Ref<MobTemplate>> arrMobTemplate;
	static inline During<MyVector<Ref<EggMonters>>> vEggMonster{thisMap};
	static inline std::int64_t timewait = 2000;

	std::int16_t mobId;
	int templateId;
	std::int16_t level = 0;

	enum Rank { usual, elite, leader, beast };
	std::int16_t levelBoss = usual; ///< the rank among its kind
	bool isBoss = false;            ///< of the large kinds, which throw and shake the ground
	int sys = 0;
	bool removeWhenDie = false;

	std::int64_t hp = 0, maxHp = 0;
	int x = 0, y = 0, xFirst = 0, yFirst = 0;
	int w = 0, h = 0;
	int dir = 1, dirV = 1;

	int status = MA_STANDWAIT;
	int frame = 0, frameIndex = 0, frameTick = 0;
	int restSteps = 0;
	Phase attackPhase = Phase::strikes;
	int attackSteps = 0;
	Fall fall;
	int timeStatus = 0;
	std::int64_t timeCurrent = 0, timeStartDie = 0;
	std::int8_t indexlongden = -1; // place in the bobbing of one that floats, or -1

	Weak<Char> cFocus;
	Weak<BuNhin> bFocus;
	int typeAtt = 0; // 0 a character, 1 a decoy
	std::int64_t dame = 0, dameMp = 0;
	bool isBusyAttackSomeOne = true; // a hit is still to land
	Weak<Char> injureBy;
	bool injureThenDie = false;
	Weak<Mob> mobToAttack;
	Weak<Char> charToAttack;
	int idSkill_atk = -1, typeAtk = 0, typeTool = 0;

private:
	// MobAttacks.cpp
	void beginAttack();
	void attack();
	void approachTargetOfPet();
};

} // namespace vestarn
