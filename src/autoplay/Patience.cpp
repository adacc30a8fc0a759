/*
 * Each pair of what and state has one entry with its own growing pause. allows finds or makes the
 * entry and starts the next pause when it agrees; awaited reads the same list for the player.
 */
#include "autoplay/Patience.h"

#include <algorithm>
#include <cstdint>
#include <vector>

#include "autoplay/GrowingPause.h"
#include "core/Clock.h"
#include "core/Time.h"

namespace vestarn::Patience {

namespace {

struct Request {
	std::string what, state;
	// When asked without a break, the pauses are 3, 6, 12, 24, 48 and then 60 seconds.
	GrowingPause pause{3'000, 60'000}; // the first ones are short, for answers that got lost
	std::int64_t wantedAt = 0;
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
	// Noted even when the answer is no: whoever keeps asking is remembered through a pause far
	// longer than the 10 seconds of memory.
	wanted.wantedAt = Clock::steady();
	if (!wanted.pause.isOver())
		return false;
	wanted.pause.begin();
	return true;
}

std::string awaited()
{
	constexpr std::int64_t aMoment = 2'000;
	const auto found = std::ranges::find_if(requests, [](const Request& each) {
		// One try may still be answered; from the second on, the first counts as in vain.
		return each.pause.tries() > 1 && Clock::steady() - each.wantedAt < aMoment;
	});
	return found == requests.end() ? "" : found->what;
}

} // namespace vestarn::Patience
