#pragma once

#include <optional>
#include <string>

namespace vestarn::host {

struct ScreenSize {
	int w, h;
};

/** What a person can set on the command line, with what holds otherwise. */
struct Settings {
	std::string serverName = "Practice";
	std::string serverHost = "127.0.0.1";
	int serverPort = 14444;
	std::string data;      // folder of records and files; empty: the user's own data folder
	std::string resources; // folder of pictures, fonts, sounds, maps; empty: `res` beside the program
	std::optional<ScreenSize> phone;
	std::string guestPassword = "80607";
	std::string webPage = "https://example.org/";
	std::string siteCaption;
};

/**
 * Reads the options; prints the help or what is wrong with them and gives none when the client shall not
 * start.
 */
std::optional<Settings> readSettings(int count, char** words);

/** What the program ends with when `readSettings` gave none: 0 after the help, 2 after a wrong option. */
int settingsExitCode();

/** The settings of this run. Tests change them before they open the host. */
Settings& settings();

/**
 * The folder for records and files, made when it is missing. Without a home, or where others may write, it is
 * one that takes no file.
 */
std::string dataFolder();

/** The same for keys to what lies in the data folder. */
std::string keyFolder();

} // namespace vestarn::host
