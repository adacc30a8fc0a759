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
		Held& operator=(const Held&) = delete;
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

/** A list, a reference or a structure, used like any other. */
template <class T>
class During : public T, Time::Held {
public:
	template <class... Arguments>
	explicit During(Time& time, const Arguments&... arguments)
		: T(arguments...), Held(time), first_(arguments...)
	{}
	using T::operator=;

private:
	void renew() override { static_cast<T&>(*this) = first_; }
	const T first_;
};

// What a character has under way, and its order with its target, are replaced whole in the same way: by
// `Char::endAll` and `Combat::endLostOrder`. A longer time ends all those before it.

/** Ends in `GameScr::leaveMap`. */
inline Time thisMap;

/** Ends in `GameCanvas::doResetToLoginScr`. */
inline Time thisLogin;

/** Ends in `readIdentity` (handler/OwnCharacter.cpp), when another one plays: a lost line leads back to the
 * same. */
inline Time thisCharacter;

/** Ends in `Settings::accountIs`, when another one logs in. */
inline Time thisAccount;

} // namespace vestarn
