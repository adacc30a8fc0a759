#pragma once

#include <map>
#include <mutex>
#include <string>
#include <utility>

#include "core/Log.h"

namespace vestarn {

/** The errors in the log: one that comes again and again, whatever the player does, is a fault. */
class Complaints {
public:
	Complaints()
	{
		Log::setSink([this](Log::Level level, const std::string& line) {
			const std::scoped_lock hold(lock_);
			if (level == Log::Level::error)
				lines_[line]++;
		});
	}
	~Complaints() { Log::setSink({}); }

	std::map<std::string, int> take()
	{
		const std::scoped_lock hold(lock_);
		return std::exchange(lines_, {});
	}

private:
	std::mutex lock_;
	std::map<std::string, int> lines_;
};

} // namespace vestarn
