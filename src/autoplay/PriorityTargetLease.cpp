/*
 * hold is called again and again with the monster's present health, and each new low gives it
 * another 30 seconds. When they run out, that monster is blocked for 5 seconds, and a change of
 * map or zone forgets everything.
 */
#include "autoplay/PriorityTargetLease.h"

#include "world/Mob.h"

namespace vestarn {

bool PriorityTargetLease::canSelect(const Target& target, std::int64_t now) const
{
	return target != Target{map_, zone_, blocked_} || now >= blockedUntil_;
}

bool PriorityTargetLease::hold(const Target& target, int rank, std::int64_t currentHp, bool valid,
							   std::int64_t now)
{
	constexpr std::int64_t patience = 30'000, pause = 5'000;
	if (target.map != map_ || target.zone != zone_) {
		map_ = target.map;
		zone_ = target.zone;
		target_ = blocked_ = nobody;
		blockedUntil_ = 0;
	}
	if (currentHp < 1 || (rank != Mob::elite && rank != Mob::leader) || !valid) {
		target_ = nobody;
		return false;
	}
	if (!canSelect(target, now))
		return false;
	// hp_ is the lowest health so far: falling from 500 to 480 renews the time, healing to 490
	// does not.
	if (target.id != target_ || currentHp < hp_) {
		target_ = target.id;
		hp_ = currentHp;
		progressAt_ = now;
		return true;
	}
	if (now - progressAt_ < patience)
		return true;
	blockedUntil_ = now + pause;
	blocked_ = target.id;
	target_ = nobody;
	return false;
}

} // namespace vestarn
