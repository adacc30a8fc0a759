#pragma once

#include <cstdint>
#include <string>

#include "core/Array.h"
#include "core/Ref.h"

namespace vestarn {

class Char;
class Mob;
struct EffectCharPaint;

struct EffectTemplate {
	/** What a state does to whoever has it, by the server's numbers. The client only shows all others. */
	enum Type {
		fed = 0,    // health and chakra grow
		shield = 1, // health grows all the time, in a ring of light
		frost = 2,  // holds whoever has it, as stun and roots do
		stun = 3,
		healing = 4, // health grows
		dodge = 7,   // most blows miss
		hidden = 11,
		sheltered = 12, // hidden, and as good as fed
		poison = 13,
		roots = 14,
		medicine = 17, // health grows; another potion is wasted meanwhile
		vigour = 23    // there is room for more health
	};

	std::int8_t id = 0;
	std::int8_t type = 0;
	int iconId = 0;
	std::string name;
};

/** A status effect on a character for a while. Throws for an unknown template: such an effect is not made. */
struct Effect {
	static inline Array<Ref<EffectTemplate>> effTemplates;

	Effect(int templateId, std::int64_t timeStart, int milliseconds, int param);

	Ref<EffectTemplate> template_;
	std::int64_t timeStart; // seconds of the client's clock
	int timeLength;         // seconds
	std::int16_t param;
};

/** One hit of an attack on one target, which it owns for its few frames. */
struct EffectPaint {
	int getImgId() const;

	int index = 0;
	Ref<Mob> eMob;
	Ref<Char> eChar;
	Ref<EffectCharPaint> effCharPaint;
	bool isFly = false;
};

/** A point joined to another one of its list. */
struct EPosition {
	EPosition() = default;
	EPosition(int x, int y, int follow = 0) : x(x), y(y), follow(static_cast<std::int8_t>(follow)) {}

	int x = 0, y = 0;
	std::int8_t follow = 0; // index of the other point; below 0: none
	std::int8_t count = 0;
	std::int8_t dir = 1;
	std::int16_t index = -1;
};

/** The bytes of a data effect's animation, as received. */
struct EffectData {
	void setdata(const Bytes& bytes);

	Bytes data;
};

} // namespace vestarn
