#include "core/Errors.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>

namespace vestarn {

void missingObject(const char* type)
{
	// The compiler's name for a type is readable only once it is taken apart.
	const std::unique_ptr<char, decltype(&std::free)> name(
		abi::__cxa_demangle(type, nullptr, nullptr, nullptr), std::free);
	throw MissingObject(std::string("missing object: ") + (name ? name.get() : type));
}

void outOfRange(long long index, long long length)
{
	throw OutOfRange("index " + std::to_string(index) + " outside " + std::to_string(length));
}

} // namespace vestarn
