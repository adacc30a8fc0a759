#pragma once

#include <optional>

#include "autoplay/Auto.h"

namespace vestarn {

/** Massacre: stays where it was started and kills monsters of one kind, or all. */
class TanSat : public Auto {
public:
	/** -1: any kind, any monster. */
	TanSat(int templateId, int mobId);

	void run(Script& script) override;
	std::string toString() const override;

	/** Once, from the next step on. */
	void leaveZone() { leavesZone_ = true; }

	const int templateId, mobId;
	std::optional<Prey> order; // whatever the player fights otherwise

private:
	bool leavesZone_ = false;
};

} // namespace vestarn
