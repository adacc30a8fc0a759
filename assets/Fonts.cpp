#include <algorithm>
#include <fstream>
#include <stdexcept>

#include "Drawings.h"

namespace art {

namespace {

namespace fs = std::filesystem;

/** Each has an open licence and every Vietnamese letter. */
struct Face {
	const char* name; // as the client asks for it
	const char* file;
	const char* package;
	int size; // in logical pixels
};

constexpr Face faces[] = {
	{"barmeneb", "Roboto-Bold.ttf", "fonts-roboto-hinted", 10},
	{"chelthm", "Roboto-Medium.ttf", "fonts-roboto-hinted", 10},
	{"hud", "RobotoCondensed-Bold.ttf", "fonts-roboto-hinted", 9},
	{"staccato", "YanoneKaffeesatz-Bold.otf", "fonts-yanone-kaffeesatz", 15},
};

/** Fonts for small sizes come in a folder of their own, which sorts before the others. */
fs::path installedFont(const Face& face)
{
	std::vector<fs::path> found;
	for (const char* folder : {"/usr/share/fonts", "/usr/local/share/fonts"})
		if (fs::exists(folder))
			for (const auto& entry : fs::recursive_directory_iterator(folder))
				if (entry.path().filename() == face.file)
					found.push_back(entry.path());
	if (found.empty())
		throw std::runtime_error(std::string(face.file) + " is missing: install the package " + face.package);
	return *std::min_element(found.begin(), found.end());
}

} // namespace

void copyFonts(const Output& output)
{
	for (const int zoom : {1, 2}) {
		const fs::path folder = output.resourceFolder / "FontSys" / ("x" + std::to_string(zoom));
		fs::create_directories(folder);
		std::ofstream sizes(folder / "sizes");
		for (const Face& face : faces) {
			fs::copy_file(installedFont(face), folder / (std::string(face.name) + ".ttf"),
						  fs::copy_options::overwrite_existing);
			sizes << face.name << ' ' << face.size * zoom << '\n';
		}
	}
}

void writeClientTexts(const Output& output)
{
	fs::create_directories(output.resourceFolder);
	std::ofstream(output.resourceFolder / "agent") << "vestarn\n";
	std::ofstream(output.resourceFolder / "provider") << "0\n";
}

} // namespace art
