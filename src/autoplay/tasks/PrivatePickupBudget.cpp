/*
 * Grants three tries for each thing on the ground and then refuses it for a minute, with all
 * counts dropped when the map or zone changes.
 */
#include "autoplay/tasks/PrivatePickupBudget.h"

#include <algorithm>

namespace vestarn {

bool PrivatePickupBudget::takeTry(int map, int zone, int id, std::int64_t now)
{
	constexpr int mostAttempts = 3;
	constexpr std::int64_t block = 60'000;
	if (map != map_ || zone != zone_) {
		things_.clear();
		oldest_ = 0;
		map_ = map;
		zone_ = zone;
	}
	Thing& it = thing(id);
	if (now < it.blockedUntil)
		return false;
	if (it.blockedUntil > 0)
		it = {id};
	// The third try is still granted and starts the block: made at 5000, it closes the thing until
	// 65000, after which it counts from zero again.
	if (++it.attempts == mostAttempts)
		it.blockedUntil = now + block;
	return true;
}

/** A new one takes the place of the oldest when there are many. */
PrivatePickupBudget::Thing& PrivatePickupBudget::thing(int id)
{
	constexpr std::size_t most = 128;
	const auto known = std::ranges::find(things_, id, &Thing::id);
	if (known != things_.end())
		return *known;
	if (things_.size() < most)
		return things_.emplace_back(Thing{id});
	// The index runs round the 128 places in the order in which they were filled.
	return things_[oldest_++ % most] = {id};
}

} // namespace vestarn
