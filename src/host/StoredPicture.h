#pragma once

#include <functional>

#include "core/Array.h"
#include "host/Drawing.h"

namespace vestarn::host {

/** Instead of keeping the bytes in memory it reads them again when it needs them. */
PictureRef decodePicture(std::span<const std::uint8_t> bytes, std::function<Bytes()> readAgain);

/** It had to give its memory back, and its bytes are nowhere any more: it shows nothing. */
bool isLost(const Picture& picture);

} // namespace vestarn::host
