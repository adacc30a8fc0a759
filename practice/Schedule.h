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

	Ms now() const { return time_; }
	void in(Ms delay, Action action) { waiting_.emplace(time_ + delay, std::move(action)); }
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
		const Ms end = time_ + span;
		while (!waiting_.empty() && waiting_.begin()->first <= end) {
			const auto next = waiting_.extract(waiting_.begin());
			time_ = next.key();
			next.mapped()();
		}
		time_ = end;
	}

private:
	Ms time_ = 0;
	std::multimap<Ms, Action> waiting_;
};

} // namespace practice
