/*
 * Turns the command line into Settings and works out the folders for data and keys. `readSettings`
 * looks each option up in one table and lets its row check and store the value, and `printHelp`
 * prints from the same table, so a new row serves both. A wrong option leaves its exit code in
 * `exitCode` for `settingsExitCode`. The folder functions read the shared settings and the
 * environment anew at each call, so the settings must be in place before they are asked.
 */
#include "host/Settings.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>
#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <iostream>

#include "core/Numbers.h"
#include "host/OwnFiles.h"

namespace vestarn::host {

namespace {

int exitCode = 0;

// `standard` gives the default that the help shows. `set` throws when it can't use the value, and
// `takes` then tells the person what was expected.
struct Option {
	const char* name;
	const char* takes;
	const char* meaning;
	std::string (*standard)(const Settings&);
	void (*set)(Settings&, const std::string& value);
};

// Both bounds are allowed: as a port 1 and 65535 pass, 0 and 65536 don't.
template <class Number>
Number numberBetween(Number least, Number most, std::string_view written)
{
	const auto number = parseNumber<Number>(written);
	if (number < least || number > most)
		throw BadNumber("out of range");
	return number;
}

/** The host stands between the first and the last colon, since it may hold some itself. */
void setServer(Settings& settings, const std::string& value)
{
	const auto first = value.find(':');
	const auto last = value.rfind(':');
	// Refuses an empty name, a single colon and an empty host. `Home:::1:14444` has its outer
	// colons at 4 and 8, which leaves `::1` as the host.
	if (first == 0 || first == std::string::npos || last <= first + 1)
		throw Failure("incomplete");
	settings.serverPort = numberBetween(1, 65535, std::string_view(value).substr(last + 1));
	settings.serverName = value.substr(0, first);
	settings.serverHost = value.substr(first + 1, last - first - 1);
}

void setPhone(Settings& settings, const std::string& value)
{
	// `800x600` is cut at 3 into 800 and 600.
	const auto cross = value.find('x');
	if (cross == std::string::npos)
		throw Failure("incomplete");
	const std::string_view size = value;
	settings.phone = ScreenSize{numberBetween(100, 10'000, size.substr(0, cross)),
								numberBetween(100, 10'000, size.substr(cross + 1))};
}

// The member is a template argument, so that each instance is a plain function whose pointer fits
// into the table.
template <auto field>
void setText(Settings& settings, const std::string& value)
{
	settings.*field = value;
}

template <auto field>
void setFolder(Settings& settings, const std::string& value)
{
	// An empty folder means the default one elsewhere, so `--data=` would silently choose that.
	if (value.empty())
		throw Failure("no folder");
	settings.*field = value;
}

template <auto field>
std::string textOf(const Settings& settings)
{
	return settings.*field;
}

std::string serverOf(const Settings& settings)
{
	return text(settings.serverName, ':', settings.serverHost, ':', settings.serverPort);
}

// clang-format off
constexpr Option options[] = {
	{"--server", "NAME:HOST:PORT", "the server that the client offers", serverOf, setServer},
	{"--data", "DIR", "folder of records and files",
		[](const Settings&) -> std::string { return "your data folder"; }, setFolder<&Settings::data>},
	{"--resources", "DIR", "folder of pictures, fonts, sounds and maps",
		[](const Settings&) -> std::string { return "res beside the program"; }, setFolder<&Settings::resources>},
	{"--phone", "WIDTHxHEIGHT", "play as on a phone with such a screen",
		[](const Settings&) -> std::string { return "a window for a PC"; }, setPhone},
	{"--guest-password", "TEXT", "password of guest accounts",
		textOf<&Settings::guestPassword>, setText<&Settings::guestPassword>},
	{"--web-page", "ADDRESS", "page that the website button opens",
		textOf<&Settings::webPage>, setText<&Settings::webPage>},
	{"--site-caption", "TEXT", "caption of the website button",
		textOf<&Settings::siteCaption>, setText<&Settings::siteCaption>},
};
// clang-format on

void printHelp()
{
	static constexpr std::size_t column = 32;
	const auto indented = [](std::string start) {
		// At least two spaces stay before the next column: a start of 31 characters grows to 33,
		// not 32.
		start.resize(std::max(column, start.size() + 2), ' ');
		return start;
	};
	std::cout << "vestarn: an online role-playing game\n\nUsage: vestarn [OPTION]...\n\n";
	// `standard` gets fresh Settings, so the help shows the built-in defaults even after other
	// options were read.
	for (const auto& option : options)
		std::cout << indented(text("  ", option.name, ' ', option.takes)) << option.meaning << '\n'
				  << indented("") << "(default: " << option.standard({}) << ")\n";
	std::cout << indented("  --help") << "show this and end\n";
}

// Gives `nullopt`, so that `readSettings` can report and return in one statement.
std::nullopt_t refused(const std::string& reason)
{
	std::cerr << "vestarn: " << reason << " (--help lists the options)\n";
	exitCode = 2;
	return std::nullopt;
}

const Option* optionNamed(const std::string& name)
{
	const auto found = std::ranges::find(options, name, &Option::name);
	return found == std::end(options) ? nullptr : found;
}

bool isHome(const char* folder)
{
	std::error_code missing;
	// The root itself has no relative path and so is no home.
	return folder && std::filesystem::path(folder).has_relative_path() &&
		   std::filesystem::is_directory(folder, missing);
}

/** Where the system has a home folder for each user but this one has none, files would land in its root. */
bool isHomeless()
{
	const char* const home = std::getenv("HOME");
	return home && !isHome(home);
}

std::string userDataFolder()
{
	// SDL prefers XDG_DATA_HOME, so with that set a bad HOME doesn't matter.
	if (isHomeless() && !std::getenv("XDG_DATA_HOME"))
		return nowhere;
	char* const folder = SDL_GetPrefPath("", "vestarn");
	const std::string result = folder ? ownFolder(folder) : nowhere;
	SDL_free(folder);
	return result;
}

} // namespace

std::optional<Settings> readSettings(int count, char** words)
{
	Settings result;
	exitCode = 0;
	for (int i = 1; i < count; i++) {
		const std::string word = words[i];
		// Only the first sign separates: `--data=/tmp/a=b` gives `/tmp/a=b`. Without one the name
		// is the whole word and the value is the next word, even if that begins with dashes.
		const auto sign = word.find('=');
		const std::string name = word.substr(0, sign);
		if (word == "--help") {
			printHelp();
			return std::nullopt;
		}
		const Option* const option = optionNamed(name);
		if (!option)
			return refused("unknown option " + name);
		// Keeps `++i` below from running past the last word.
		if (sign == std::string::npos && i + 1 == count)
			return refused(text(name, " needs ", option->takes));
		const std::string value = sign == std::string::npos ? words[++i] : word.substr(sign + 1);
		try {
			option->set(result, value);
		} catch (const Failure&) {
			return refused(text(name, " takes ", option->takes, ", not \"", value, '"'));
		}
	}
	return result;
}

int settingsExitCode() { return exitCode; }

Settings& settings()
{
	static Settings& current = *new Settings; // threads may ask until the very end
	return current;
}

std::string dataFolder()
{
	if (settings().data.empty())
		return userDataFolder();
	// `./saves` and `saves` become the same path, which matters because the key ring finds its
	// entries by this text.
	return ownFolder(std::filesystem::absolute(settings().data).lexically_normal());
}

std::string keyFolder()
{
	const char* const chosen = std::getenv("XDG_CONFIG_HOME");
	const char* const home = std::getenv("HOME");
	std::filesystem::path folder = chosen ? chosen : "";
	// A relative XDG_CONFIG_HOME is passed over: with `conf` there and a home at `/home/me`, the
	// folder is `/home/me/.config/vestarn`.
	if (!folder.is_absolute() && isHome(home))
		folder = std::filesystem::path(home) / ".config";
	// A relative folder would move with the directory that the client is started in, and the key
	// would not be found again.
	if (!folder.is_absolute())
		return nowhere;
	return ownFolder(folder / "vestarn");
}

} // namespace vestarn::host
