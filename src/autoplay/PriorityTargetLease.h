#pragma once

#include <cstdint>

namespace vestarn {

/** Keeps a task at one strong monster, but not for ever: one that loses no health is left alone for a while.
 */
class PriorityTargetLease {
public:
	struct Target {
		int map, zone, id;
		bool operator==(const Target&) const = default;
	};

	bool canSelect(const Target& target, std::int64_t now) const;

	/** Whether the task goes on fighting it. Only elites and leaders are held. */
	bool hold(const Target& target, int rank, std::int64_t currentHp, bool valid, std::int64_t now);

private:
	static constexpr int nobody = -1;

	int map_ = -1, zone_ = -1;
	int target_ = nobody, blocked_ = nobody;
	std::int64_t hp_ = 0;
	std::int64_t progressAt_ = 0, blockedUntil_ = 0;
};

} // namespace vestarn
