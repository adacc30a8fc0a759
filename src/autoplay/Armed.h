#pragma once

#include "core/Time.h"

namespace vestarn {

/**
 * A switch for what costs money or things, or is more than others can do: off again after each login, unless
 * it names a longer time.
 */
class Armed {
public:
	explicit Armed(Time& time = thisLogin) : switch_(time) {}

	operator bool() const { return switch_.isOn; }
	operator bool&() { return switch_.isOn; }
	bool operator=(bool isOn) { return switch_.isOn = isOn; }

private:
	struct Switch {
		bool isOn = false;
	};

	During<Switch> switch_;
};

} // namespace vestarn
