#pragma once

#include <string>

#include "core/Array.h"
#include "core/Ref.h"

namespace vestarn {

class Image;

/** Pictures that the server sends once: each is kept in a record, and read from there whenever it is needed.
 */
namespace ServerPicture {

/** None when there is no record. A damaged one goes, so that the picture is asked for again. */
Ref<Image> load(const std::string& record);

/** None, and nothing is kept, when it is no picture. */
Ref<Image> keep(const std::string& record, const Bytes& data);

/** Also false for one that has to be asked for again: neither memory nor a record had room for it. */
bool isHere(const Ref<Image>& image);

} // namespace ServerPicture
} // namespace vestarn
