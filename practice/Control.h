#pragma once

#include "practice/Realm.h"

namespace practice {

/** Does what a line of text asks, as a person or a test types it; "help" lists the commands. */
std::string obey(Realm& realm, std::string_view line);

} // namespace practice
