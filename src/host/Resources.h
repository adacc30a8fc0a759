#pragma once

#include <string>

#include "core/Array.h"
#include "host/Drawing.h"

namespace vestarn::host {

/**
 * The bytes of a resource named as the game names it, without an ending: "res/map/22", "res/agent". Missing
 * when there is no such resource. A name that leaves the resource folder names nothing.
 */
Bytes readResource(const std::string& name);

/** None when it is missing or no picture. */
PictureRef readPicture(const std::string& name);

/** The file behind a resource of one of the given endings, or an empty text. */
std::string resourceFile(const std::string& name, std::initializer_list<const char*> endings);

} // namespace vestarn::host
