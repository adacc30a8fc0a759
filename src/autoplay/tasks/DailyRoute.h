#pragma once

#include "autoplay/Auto.h"
#include "autoplay/tasks/PrivatePickupBudget.h"

namespace vestarn {

/** Does what the server has planned for the day, phase by phase. */
class DailyRoute : public Auto {
public:
	void Run(Script& script) override;
	std::string ToString() const override;
	bool isDailyRoute() const override { return true; }

private:
	bool hasStrayed();
	void duel();
	void leaveByDoor();
	void fight(Script& script);
	Ref<ItemMap> wantedThing();

	/** True once in so long. */
	bool isTimeToPick(std::int64_t pause);

	static inline PrivatePickupBudget pickupBudget; // a pause of the plan changes nothing of it
	std::int64_t lastPick = 0, lastThere_ = 0;
};

} // namespace vestarn
