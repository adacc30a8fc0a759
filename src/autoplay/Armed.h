#pragma once

#include "core/Time.h"

namespace vestarn {

/** A switch for what costs money or things, or is more than others can do: off again after each login. */
class Armed {
public:
	operator bool() const { return *isOn_; }
	operator bool&() { return *isOn_; }
	bool operator=(bool isOn) { return *isOn_ = isOn; }

private:
	mutable During<bool> isOn_{thisLogin};
};

} // namespace vestarn
