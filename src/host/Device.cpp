/*
 * Opens web pages, starts further clients, checks processes and keeps an id for the device. Both
 * kinds of child are started with posix_spawn and then given to collectWhenEnded.
 * startAnotherClient needs keepCommandLine to have been called before.
 */
#include "host/Device.h"

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <cstring>
#include <random>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>
#include <vector>

#include "core/Log.h"
#include "host/Host.h"
#include "host/Store.h"

extern char** environ;

namespace vestarn::host {

namespace {

std::vector<std::string> commandLine;

/** Addresses come from servers too. */
bool isWebAddress(const std::string& address)
{
	const std::string start = lowerCase(address.substr(0, 8));
	return (start.starts_with("http://") || start == "https://") &&
		   std::ranges::none_of(address, [](unsigned char letter) { return letter < ' ' || letter == 0x7F; });
}

void collectWhenEnded(pid_t child)
{
	// A child that nobody waits for stays a zombie, which isRunning would still count as running.
	// The thread is detached so that the caller need not wait.
	std::thread([child] {
		while (waitpid(child, nullptr, 0) < 0 && errno == EINTR) {
		}
	}).detach();
}

std::string randomDigits()
{
	std::random_device random;
	std::string digits;
	for (int i = 0; i < 32; i++)
		digits += "0123456789abcdef"[random() % 16];
	return digits;
}

} // namespace

void keepCommandLine(int count, char** words) { commandLine.assign(words, words + count); }

bool openWebPage(const std::string& address)
{
	if (!isWebAddress(address)) {
		Log::warning("not a web page: ", address);
		return false;
	}
	std::string program = "xdg-open", page = address;
	// No shell takes part, so the address stays a single word whatever signs it holds.
	char* const words[] = {program.data(), page.data(), nullptr};
	pid_t child = 0;
	const int error = posix_spawnp(&child, words[0], nullptr, nullptr, words, environ);
	if (error) {
		Log::warning("no page opened: ", std::strerror(error));
		return false;
	}
	collectWhenEnded(child);
	return true;
}

std::string startAnotherClient()
{
	// Descriptors 0 to 2 stay open for the child.
	constexpr int firstOfItsOwn = 3; // our connections are not for it
	if (commandLine.empty())
		return "this is no program of its own";
	std::vector<char*> words;
	for (std::string& word : commandLine)
		words.push_back(word.data());
	words.push_back(nullptr);

	posix_spawn_file_actions_t files;
	posix_spawn_file_actions_init(&files);
	posix_spawn_file_actions_addclosefrom_np(&files, firstOfItsOwn);
	pid_t child = 0;
	// Starts the same binary even if the first word is no usable path.
	const int error = posix_spawn(&child, "/proc/self/exe", &files, nullptr, words.data(), environ);
	posix_spawn_file_actions_destroy(&files);
	if (error)
		return std::strerror(error);
	collectWhenEnded(child);
	return "";
}

int processId() { return getpid(); }

// Signal 0 only asks. EPERM means that the process exists but belongs to someone else; 0 and
// negative numbers would address groups.
bool isRunning(int process) { return process > 0 && (kill(process, 0) == 0 || errno == EPERM); }

std::string deviceId()
{
	constexpr const char* record = "deviceId";
	if (store::get(record).empty())
		store::putIfMissing(record, randomDigits());
	// Read again, since another client may have stored its id first.
	return store::get(record);
}

} // namespace vestarn::host
