#pragma once

#include <filesystem>

namespace art {

/** One picture of all pictures in a folder, four times as large, to look them over. */
void saveSheet(const std::filesystem::path& folder, const std::filesystem::path& file);

} // namespace art
