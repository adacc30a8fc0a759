#pragma once

#include <cstdint>
#include <vector>

namespace vestarn {

/** How often each thing on the ground is still tried: what can't be had must hold nobody up. */
class PrivatePickupBudget {
public:
	/** Counts a try. False when it has to leave the thing alone for now. */
	bool takeTry(int map, int zone, int id, std::int64_t now);

private:
	struct Thing {
		int id, attempts = 0;
		std::int64_t blockedUntil = 0;
	};

	Thing& thing(int id);

	int map_ = -1, zone_ = -1;
	std::vector<Thing> things_;
	std::size_t oldest_ = 0;
};

} // namespace vestarn
