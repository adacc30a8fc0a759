#pragma once

#include <string>
#include <string_view>

namespace vestarn::host {

/**
 * A folder for files of the client's own, made when it is missing so that nobody else can look inside. Where
 * others could lay a file or a link in their place, the result is a folder that takes none.
 */
std::string ownFolder(const std::string& folder);

/** For who has no home: nothing can be made inside, not even by root. */
constexpr const char* nowhere = "/dev/null";

/** False where rights are in the way, of the folder or of a file in it; a full disk isn't. */
bool takesFiles(const std::string& folder);

enum class Writing { replaces, appends };

/** Nobody else can read it. False when it can't, also where a link has taken the file's place. */
bool writeOwnFile(const std::string& file, std::string_view bytes, Writing writing = Writing::replaces);

} // namespace vestarn::host
