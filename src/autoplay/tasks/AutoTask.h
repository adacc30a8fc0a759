#pragma once

#include <string>

#include "autoplay/Auto.h"

namespace vestarn {

/** Follows the main quest. */
class AutoTask : public Auto {
public:
	/** For a school in its short form, up to a level; -1 for no limit. */
	AutoTask(std::string phai, int LorETask);

	void Run(Script& script) override;
	std::string ToString() const override;

protected:
	bool waitsForPrey() const override { return true; }
};

} // namespace vestarn
