#pragma once

#include "autoplay/Auto.h"
#include "autoplay/tasks/PrivatePickupBudget.h"

namespace vestarn {

/** Does what the server has planned for the day, phase by phase. */
class DailyRoute : public Auto {
public:
	void run(Script& script) override;
	std::string toString() const override;
	bool isDailyRoute() const override { return true; }

private:
	bool checkForStraying();
	void duel();
	void leaveByDoor();
	void fight(Script& script);
	Ref<ItemMap> wantedThing();

	/** True once in so long. */
	bool takePickTurn(std::int64_t pause);

	static inline PrivatePickupBudget pickupBudget_; // a pause of the plan changes nothing of it
	std::int64_t lastPick_ = 0, lastThere_ = 0;
};

} // namespace vestarn
