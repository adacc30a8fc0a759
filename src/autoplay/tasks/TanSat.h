#pragma once

#include "autoplay/Auto.h"

namespace vestarn {

/** Massacre: stays where it was started and kills monsters of one kind, or all. */
class TanSat : public Auto {
public:
	/** -1: any kind, any monster. An order is fulfilled whatever stands in the way. */
	TanSat(int templateId, int mobId, bool isOrdered = false);

	void Run(Script& script) override;
	std::string ToString() const override;

	/** Once, from the next step on. */
	void leaveZone() { leavesZone_ = true; }

	const int templateId, mobId;

private:
	const bool isOrdered_;
	bool leavesZone_ = false;
};

} // namespace vestarn
