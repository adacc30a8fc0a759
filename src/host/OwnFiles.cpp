/*
 * Keeps the client's files to its own user. Folders and files are made with rights for the owner
 * alone, and a folder that others own or may write to is exchanged for a path in which nothing can
 * be made. Callers can therefore use the result of ownFolder as it is: writing there simply fails.
 */
#include "host/OwnFiles.h"

#include <algorithm>
#include <fcntl.h>
#include <filesystem>
#include <sys/stat.h>
#include <unistd.h>

#include "core/Log.h"

namespace vestarn::host {

namespace {

// A folder that is missing or can't be examined counts as not open, so its name is returned
// unchanged.
bool isOpenToOthers(const std::string& folder)
{
	struct stat status {};
	return stat(folder.c_str(), &status) == 0 && S_ISDIR(status.st_mode) &&
		   (status.st_uid != geteuid() || (status.st_mode & (S_IWGRP | S_IWOTH)) != 0);
}

} // namespace

std::string ownFolder(const std::string& folder)
{
	std::error_code ignored; // whoever uses the folder finds out that it is missing
	std::filesystem::create_directories(std::filesystem::path(folder).parent_path(), ignored);
	// Does nothing to a folder that exists, whose owner and rights are therefore checked
	// afterwards.
	mkdir(folder.c_str(), S_IRWXU);
	if (!isOpenToOthers(folder))
		return folder;
	Log::once(Log::Level::warning,
			  text("nothing is kept: others own the folder ", folder, " or may write there"));
	return nowhere;
}

bool takesFiles(const std::string& folder)
{
	std::error_code refused;
	// A folder that can't be listed counts as empty here.
	return access(folder.c_str(), W_OK | X_OK) == 0 &&
		   std::ranges::all_of(std::filesystem::directory_iterator(folder, refused),
							   [](const auto& each) { return access(each.path().c_str(), W_OK) == 0; });
}

bool writeOwnFile(const std::string& file, std::string_view bytes, Writing writing)
{
	const int end = writing == Writing::appends ? O_APPEND : O_TRUNC;
	// The rights given here count only for a new file.
	const int out = open(file.c_str(), O_WRONLY | O_CREAT | O_NOFOLLOW | O_CLOEXEC | end, S_IRUSR | S_IWUSR);
	if (out < 0)
		return false;
	fchmod(out, S_IRUSR | S_IWUSR); // an earlier version may have made it
	// A partial write is a failure too. When replacing, the old contents are gone by then.
	const bool isWritten = write(out, bytes.data(), bytes.size()) == std::ssize(bytes);
	return close(out) == 0 && isWritten;
}

} // namespace vestarn::host
