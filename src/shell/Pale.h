#pragma once

#include <utility>

namespace vestarn {

/** While it lives, what lies behind shines through whatever is painted. */
class Pale {
public:
	explicit Pale(bool isPale) : before_(std::exchange(strength, isPale ? 0.55f : strength)) {}
	~Pale() { strength = before_; }
	Pale(const Pale&) = delete;
	Pale& operator=(const Pale&) = delete;

	static inline float strength = 1;

private:
	const float before_;
};

} // namespace vestarn
