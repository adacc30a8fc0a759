#pragma once

#include "practice/Wire.h"

#include <filesystem>
#include <map>

namespace practice {

/** The drawn pictures, read on demand: data/PICTURES.md tells what there should be. */
class Pictures {
public:
	explicit Pictures(std::filesystem::path folder) : folder_(std::move(folder)) {}

	/** One transparent pixel when nobody has drawn it. */
	const Bytes& icon(int id, int zoom);
	const Bytes& monster(int id, int number, int zoom);

private:
	const Bytes& read(const std::string& name);

	std::filesystem::path folder_;
	std::map<std::string, Bytes> cache_;
};

} // namespace practice
