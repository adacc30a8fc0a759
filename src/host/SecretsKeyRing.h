#pragma once

#include <string>

#include "core/Text.h"

/** The desktop's key ring. Each call may wait for a person, and throws a Failure when no key ring answers. */
namespace vestarn::host::keyRing {

MaybeText read(const std::string& name);
void write(const std::string& name, const std::string& text);
void remove(const std::string& name);

} // namespace vestarn::host::keyRing
