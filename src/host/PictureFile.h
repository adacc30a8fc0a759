#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace vestarn::host {

struct Pixels {
	int w = 0, h = 0;
	std::vector<std::uint32_t> colours; // 0xAARRGGBB, row by row
};

/** None when the bytes are no PNG or JPEG, or one that is too large. */
std::optional<Pixels> decode(std::span<const std::uint8_t> bytes);

/** The same, but a large one comes without its colours, which take long: one message may bring a hundred. */
std::optional<Pixels> decodeIfSmall(std::span<const std::uint8_t> bytes);

} // namespace vestarn::host
