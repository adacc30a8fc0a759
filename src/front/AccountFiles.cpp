/*
 * Lists and reads small account files in one folder below the data folder. names gives bare file
 * names, which read joins to the same folder again. Trouble with the folder is not reported, while
 * a file without two parts makes read throw.
 */
#include "front/AccountFiles.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "core/Errors.h"
#include "host/Settings.h"
#include "shell/Res.h"

namespace vestarn::AccountFiles {

namespace {

namespace files = std::filesystem;

files::path folder() { return files::path(host::dataFolder()) / "Acc" / "World"; }

} // namespace

bool makeFolder()
{
	std::error_code failed; // then there are no files either
	// False both when the folder was there already and when it could not be made.
	return files::create_directories(folder(), failed);
}

std::vector<std::string> names()
{
	std::vector<std::string> found;
	std::error_code failed;
	// A folder that can't be opened gives an empty loop, and so an empty list.
	for (const auto& entry : files::directory_iterator(folder(), failed))
		if (entry.is_regular_file(failed))
			found.push_back(entry.path().filename());
	std::ranges::sort(found);
	return found;
}

Account read(const std::string& name)
{
	constexpr std::size_t longest = 4096;
	std::ifstream in(folder() / name, std::ios::binary);
	std::string content(longest, '\0');
	in.read(content.data(), longest);
	// Cuts the buffer to what was really read; a file that didn't open leaves nothing, and at most
	// 4096 bytes count.
	content.resize(in.gcount());
	const auto parts = Res::split(content, ",");
	if (parts.length() < 2)
		throw Failure("no account in the file");
	return {parts[0], parts[1]};
}

} // namespace vestarn::AccountFiles
