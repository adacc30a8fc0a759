/*
 * Finds the game's resources by name and reads them as bytes or as pictures. Both kinds of reading
 * go through resourceFile, which checks the name, adds the possible endings and looks in the
 * folder from the settings or, without one, in that beside the program. Failure gives an empty
 * result, and for pictures also a warning in the log.
 */
#include "host/Resources.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>
#include <algorithm>
#include <filesystem>
#include <fstream>

#include "core/Log.h"
#include "host/Picture.h"
#include "host/Settings.h"

namespace vestarn::host {

namespace {

namespace fs = std::filesystem;

fs::path folderBesideProgram()
{
	// Without a base path the folder is "res" relative to the working directory.
	char* const program = SDL_GetBasePath();
	const fs::path folder = program ? program : "";
	SDL_free(program);
	return folder / "res";
}

fs::path resourceFolder()
{
	// Looked up once, while the settings are asked at each call.
	static const fs::path beside = folderBesideProgram();
	return settings().resources.empty() ? beside : fs::path(settings().resources);
}

/** Names may come from a server. */
bool staysInside(const fs::path& name)
{
	// System calls stop reading a path at a zero byte, so the ending added behind it would be
	// ignored.
	return name.is_relative() && std::ranges::find(name, "..") == name.end() &&
		   name.native().find('\0') == std::string::npos;
}

Bytes readFile(const std::string& file)
{
	// Opened at its end, so that the position is the size; it is negative when the file couldn't
	// be opened.
	std::ifstream in(file, std::ios::binary | std::ios::ate);
	const auto size = in.tellg();
	if (size < 0)
		return {};
	Bytes bytes(size);
	in.seekg(0);
	in.read(reinterpret_cast<char*>(bytes.begin()), size);
	// A file that couldn't be read in full gives nothing rather than a part.
	return in ? bytes : Bytes();
}

} // namespace

std::string resourceFile(const std::string& name, std::initializer_list<const char*> endings)
{
	// "res/map/22" becomes "map/22", since the folder already stands for "res".
	const fs::path inside = name.starts_with("res/") ? name.substr(4) : name;
	if (inside.empty() || !staysInside(inside))
		return {};
	// The order of the endings decides: the first that names a regular file wins.
	for (const char* ending : endings) {
		const fs::path file = resourceFolder() / (inside.native() + ending);
		std::error_code missing;
		if (fs::is_regular_file(file, missing))
			return file;
	}
	return {};
}

Bytes readResource(const std::string& name)
{
	const std::string file = resourceFile(name, {"", ".bin", ".txt"});
	return file.empty() ? Bytes() : readFile(file);
}

PictureRef readPicture(const std::string& name)
{
	const std::string file = resourceFile(name, {".png"});
	if (file.empty()) {
		Log::once(Log::Level::warning, "missing picture: " + name);
		return {};
	}
	auto pixels = decode(readFile(file));
	if (!pixels) {
		Log::once(Log::Level::warning, "damaged picture: " + name);
		return {};
	}
	// Keeps only the path, so dropped pixels cost a new read of the file. The true marks the
	// picture as the client's own, which Picture::texture shows even when the budget is used up.
	return std::make_shared<Picture>(std::move(*pixels),
									 Picture::Source{[file] { return readFile(file); }, true});
}

} // namespace vestarn::host
