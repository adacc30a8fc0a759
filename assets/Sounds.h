#pragma once

#include <filesystem>

namespace art {

/** The login theme and those of the ten villages. */
void composeThemes(const std::filesystem::path& folder);

/** Clicks, blows, steps and what is heard in the open. */
void composeEffects(const std::filesystem::path& folder);

} // namespace art
