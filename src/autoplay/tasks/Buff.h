#pragma once

#include <string>

#include "autoplay/Auto.h"

namespace vestarn {

/** Stays with the party's leader, brings it back to life and strengthens it. */
class Buff : public Auto {
public:
	Buff(bool isHsx, bool isBuff);

	void run(Script& script) override;
	std::string toString() const override;

	/** The place that another program may have named counts no longer. */
	static void forgetPlace();

private:
	bool strikeNow();
	void takePlace(Script& script);
	bool chat();
	bool drinkUnlessPayable(Script& script, const Skill& skill);
	bool revive(Script& script, const Ref<Char>& leader);
	void strengthen(Script& script, const Ref<Char>& leader);

	const bool revives_, strengthens_;
	std::int64_t strengthenedAt_ = 0, chattedAt_ = 0, struckAt_ = 0; // when it last did so
};

} // namespace vestarn
