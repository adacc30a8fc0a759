#pragma once

#include <atomic>
#include <functional>
#include <string>

#include "core/Text.h"

namespace vestarn::Log {

enum class Level { debug, message, warning, error };

void write(Level level, const std::string& line);

/** Off by default: what is written for developers costs nothing then. */
inline std::atomic<bool> isDebugOn{false};

template <class... Parts>
void debug(const Parts&... parts)
{
	if (isDebugOn)
		write(Level::debug, text(parts...));
}
template <class... Parts>
void message(const Parts&... parts)
{
	write(Level::message, text(parts...));
}
template <class... Parts>
void warning(const Parts&... parts)
{
	write(Level::warning, text(parts...));
}
template <class... Parts>
void error(const Parts&... parts)
{
	write(Level::error, text(parts...));
}

/** For what can happen sixty times a second: the same line is written once in ten seconds at most. */
void seldom(Level level, const std::string& line);

/** For what stays wrong the whole time, such as a missing picture. */
void once(Level level, const std::string& line);

/** Where lines go; the host sets it. Called from any thread. */
void setSink(std::function<void(Level, const std::string&)> sink);

} // namespace vestarn::Log
