#pragma once

#include <exception>
#include <string_view>

#include "core/Errors.h"
#include "core/Log.h"

namespace vestarn {

/**
 * Runs something whose failure must not reach what comes after it, and says whether it went well. Failures
 * are logged under the name given. ScriptStopped passes through.
 */
template <class Work>
bool guard(std::string_view what, Work&& work)
{
	try {
		work();
		return true;
	} catch (const std::exception& failure) {
		Log::seldom(Log::Level::error, text(what, ": ", failure.what()));
		return false;
	}
}

/**
 * Does the work for each object of a list, each under its own guard, so that one bad object never stops the
 * others. The list may change meanwhile; each object lives at least as long as its turn.
 */
template <class List, class Work>
void guardEach(std::string_view what, const List& list, Work&& work)
{
	for (const auto& object : list.snapshot())
		if (object)
			guard(what, [&] { work(*object); });
}

} // namespace vestarn
