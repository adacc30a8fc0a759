#pragma once

#include <cstdint>
#include <functional>
#include <map>

namespace practice {

using Ms = std::int64_t;

/** The world's clock, and what waits for its time. The program turns it with the real time, a test by hand.
 */
class Schedule {
public:
	using Action = std::function<void()>;

	Ms now() const { return time; }
	void in(Ms delay, Action action) { waiting.emplace(time + delay, std::move(action)); }
	void every(Ms period, Action action)
	{
		in(period, [this, period, action = std::move(action)] {
			action();
			every(period, action);
		});
	}
	/** Lets time pass; each action sees the moment that it was set for. */
	void advance(Ms span)
	{
		const Ms end = time + span;
		while (!waiting.empty() && waiting.begin()->first <= end) {
			const auto next = waiting.extract(waiting.begin());
			time = next.key();
			next.mapped()();
		}
		time = end;
	}

private:
	Ms time = 0;
	std::multimap<Ms, Action> waiting;
};

} // namespace practice
