#pragma once

#include <string>

#include "autoplay/Auto.h"

namespace vestarn {

/** Stays with the party's leader, brings it back to life and strengthens it. */
class Buff : public Auto {
public:
	Buff(bool isHsx, bool isBuff);

	void Run(Script& script) override;
	std::string ToString() const override;

	/** The place that another program may have named counts no longer. */
	static void forgetPlace();

private:
	bool strikes();
	void takePlace(Script& script);
	bool talks();
	bool revives(Script& script, const Ref<Char>& leader);
	void strengthens(Script& script, const Ref<Char>& leader);

	const bool isHsx, isBux;
	std::int64_t buff = 0, talk = 0, mob = 0; // when it last did so
};

} // namespace vestarn
