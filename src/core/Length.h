#pragma once

#include <cstdint>

#include "core/Errors.h"

namespace vestarn {

/** A length or count from outside, refused before any memory is reserved for it. */
inline int checkedLength(std::int64_t announced, std::int64_t left)
{
	if (announced < 0 || announced > left)
		outOfRange(announced, left);
	return static_cast<int>(announced);
}

} // namespace vestarn
