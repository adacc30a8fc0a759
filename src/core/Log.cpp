/*
 * Hands lines to one replaceable sink under a mutex, and drops them while none is set. The two
 * limiting functions decide by remembered text under the same mutex, and release it before `write`
 * locks it again.
 */
#include "core/Log.h"

#include <map>
#include <mutex>
#include <set>

#include "core/Clock.h"

namespace vestarn::Log {

namespace {

constexpr std::int64_t quietTime = 10'000;
constexpr std::size_t mostRemembered = 500;

std::mutex lock;

// Never destroyed: threads may log until the very end.
auto& sink = *new std::function<void(Level, const std::string&)>;
auto& lastWritten = *new std::map<std::string, std::int64_t>;
auto& writtenOnce = *new std::set<std::string>;

} // namespace

void write(Level level, const std::string& line)
{
	const std::scoped_lock hold(lock);
	// Runs under the mutex, so a sink must not log anything itself.
	if (sink)
		sink(level, line);
}

void seldom(Level level, const std::string& line)
{
	{
		const std::scoped_lock hold(lock);
		const std::int64_t now = Clock::steady();
		if (lastWritten.size() > mostRemembered)
			std::erase_if(lastWritten, [&](const auto& each) { return now - each.second >= quietTime; });
		// Still over 500 recent lines: drops even a new one, which bounds the table.
		if (lastWritten.size() > mostRemembered)
			return;
		const auto [known, isNew] = lastWritten.try_emplace(line, now);
		if (!isNew && now - known->second < quietTime)
			return;
		known->second = now;
	}
	write(level, line);
}

void once(Level level, const std::string& line)
{
	{
		const std::scoped_lock hold(lock);
		// Lines are never forgotten here, so after 500 different ones all others are dropped.
		if (writtenOnce.size() >= mostRemembered || !writtenOnce.insert(line).second)
			return;
	}
	write(level, line);
}

void setSink(std::function<void(Level, const std::string&)> newSink)
{
	const std::scoped_lock hold(lock);
	sink = std::move(newSink);
}

} // namespace vestarn::Log
