#pragma once

#include <string>

#include "core/Array.h"

namespace vestarn {

/**
 * Every text that the client shows of its own, in the language last loaded; all are empty before the first
 * load.
 */
namespace mResources {

using Texts = Array<std::string>;

constexpr int Lang_VI = 0;
constexpr int Lang_EN = 1;
constexpr int Lang_CAM = 2;

extern int languageID;

#define TEXT(name, vietnamese, english) extern std::string name;
#define LIST(name, vietnamese, english) extern Texts name;
#define TABLE(name, vietnamese, english) extern Array<Texts> name;
#include "data/textlists.inc"
#include "data/texts.inc"
#include "data/texttables.inc"
#undef TEXT
#undef LIST
#undef TABLE

/** Overwrites every text; whoever holds an old list keeps the old language. Only Lang_VI is Vietnamese. */
void loadLanguage(int id);

/** The text with every `#` replaced. */
std::string replace(const std::string& str, const std::string& replacement);

} // namespace mResources

} // namespace vestarn
