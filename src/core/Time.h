#pragma once

#include <vector>

namespace vestarn {

/**
 * A time that ends, such as the stay on a map. What belongs to it says so where it is declared, and is made
 * anew when the time ends; no other place has to know of it:
 *
 *     struct Water { float volume = 0; bool isStopping = false; };
 *     During<Water> water{thisMap};
 */
class Time {
public:
	class Held {
	public:
		explicit Held(Time& time) { time.held_.push_back(this); }
		Held(const Held&) = delete;
		virtual void renew() = 0;
	};

	void end()
	{
		for (Held* each : held_)
			each->renew();
	}

private:
	std::vector<Held*> held_;
};

template <class T>
class During : Time::Held {
public:
	explicit During(Time& time) : Held(time) {}
	T* operator->() { return &value_; }
	T& operator*() { return value_; }

private:
	void renew() override { value_ = T{}; }
	T value_{};
};

/** Ends in `GameScr::resetAllvector`. */
inline Time thisMap;

/** Ends in `Settings::accountIs`, when another one logs in: a lost line leads back to the same. */
inline Time thisAccount;

/** Ends in `Code::SwitchToMe`, when another one enters: a lost line leads back to the same. */
inline Time thisCharacter;

/** Ends in `Code::Stop`, also with a lost line. */
inline Time thisLogin;

} // namespace vestarn
