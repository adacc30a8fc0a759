#include "autoplay/Patience.h"

#include <algorithm>
#include <cstdint>
#include <vector>

#include "core/Clock.h"
#include "core/Time.h"

namespace vestarn::Patience {

namespace {

struct Request {
	std::string what, state;
	int times = 0;
	std::int64_t askedAt = 0, wantedAt = 0;

	/** The first pauses are short, for answers that got lost; five requests fit into the first minute. */
	std::int64_t pause() const
	{
		constexpr std::int64_t first = 3'000, longest = 60'000;
		constexpr int doublings = 5;
		return times == 0 ? 0 : std::min(longest, first << std::min(times - 1, doublings));
	}
	bool isDue() const { return Clock::steady() - askedAt >= pause(); }
};

During<std::vector<Request>> requests{thisLogin};

/** Whoever comes back later than that asks seldom enough. */
void forgetOldOnes()
{
	constexpr std::int64_t memory = 10'000;
	std::erase_if(requests, [](const Request& each) { return Clock::steady() - each.wantedAt >= memory; });
}

Request& request(const std::string& what, const std::string& state)
{
	const auto known = std::ranges::find_if(
		requests, [&](const Request& each) { return each.what == what && each.state == state; });
	return known != requests.end() ? *known : requests.emplace_back(Request{what, state});
}

} // namespace

bool allows(const std::string& what, const std::string& state)
{
	forgetOldOnes();
	Request& wanted = request(what, state);
	wanted.wantedAt = Clock::steady();
	if (!wanted.isDue())
		return false;
	wanted.times++;
	wanted.askedAt = wanted.wantedAt;
	return true;
}

std::string awaited()
{
	constexpr std::int64_t aMoment = 2'000;
	const auto found = std::ranges::find_if(requests, [](const Request& each) {
		return each.times > 1 && Clock::steady() - each.wantedAt < aMoment;
	});
	return found == requests.end() ? "" : found->what;
}

} // namespace vestarn::Patience
