/*
 * Exchanges state and orders between client processes through files that carry the process id in
 * their name. A client replaces its own state file and reads those of all; orders are appended to
 * the file of the one they are for, which moves that file aside before reading it. Other processes
 * may change the folder at any moment, so errors of the file system count as nothing found.
 */
#include "autoplay/managers/ClientFolder.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>
#include <optional>

#include "core/Clock.h"
#include "core/Numbers.h"
#include "host/Device.h"
#include "host/OwnFiles.h"
#include "host/Settings.h"

namespace vestarn::ClientFolder {

namespace {

namespace files = std::filesystem;

constexpr const char *start = "client_", *stateEnd = ".state", *orderEnd = ".cmd";

files::path folder() { return host::ownFolder(host::dataFolder() + "/VESTARN_MultiClient"); }

files::path fileOf(int pid, const char* end) { return folder() / text(start, pid, end); }

/** Nobody but a client should write there, but who knows. */
std::string readSmall(const files::path& file)
{
	constexpr std::size_t most = 16 * 1024;
	std::error_code ignored;
	// `symlink_status` looks at the entry itself, so a link is turned away, as is a folder or a
	// missing file.
	if (!files::is_regular_file(files::symlink_status(file, ignored)))
		return "";
	std::string content(most, '\0');
	std::ifstream in(file, std::ios::binary);
	in.read(content.data(), most);
	// Cuts the buffer to what was read, which is nothing if the file did not open.
	content.resize(static_cast<std::size_t>(in.gcount()));
	return validText(content);
}

std::vector<std::string> split(const std::string& content, char separator)
{
	std::vector<std::string> parts;
	std::istringstream in(content);
	// A separator at the very end adds no empty part: two orders, each with its line break, give
	// two parts.
	for (std::string part; std::getline(in, part, separator);)
		parts.push_back(part);
	return parts;
}

/** One line with tabs between the fields. */
std::string clean(std::string value)
{
	// A tab within a name would shift the fields behind it, and a line break would make two orders
	// of one.
	std::ranges::replace_if(
		value,
		[](char letter) {
			return isOneOf(letter, {'\t', '\r', '\n'});
		},
		' ');
	return value;
}

int numberOr0(const std::string& field) { return numberIn(field).value_or(0); }

int pidOf(const files::path& file)
{
	// For client_123.state the stem is client_123, and 123 is left behind the prefix. The name
	// must begin with the prefix, as `forEachFile` makes sure; `substr` throws on a shorter one.
	return numberOr0(file.stem().string().substr(std::string_view(start).size()));
}

std::optional<RemoteClientInfo> readState(const files::path& file)
{
	constexpr int longestName = 40;
	const std::vector<std::string> fields = split(readSmall(file), '\t');
	if (fields.size() < 7)
		return std::nullopt;
	// The pid comes from the file name, not from the content. A heartbeat that can't be read
	// becomes 0, which `all` takes for long past.
	return RemoteClientInfo{.pid = pidOf(file),
							.character = lettersOf(fields[0], 0, longestName),
							.account = lettersOf(fields[1], 0, longestName),
							.mapId = numberOr0(fields[2]),
							.zoneId = numberOr0(fields[3]),
							.level = numberOr0(fields[4]),
							.xu = numberOr0(fields[5]),
							.heartbeat = numberIn<std::int64_t>(fields[6]).value_or(0)};
}

bool isOfClient(const files::path& file) { return file.filename().string().starts_with(start); }

void forEachFile(const std::function<void(const files::path&)>& act)
{
	std::error_code error;
	for (files::directory_iterator file(folder(), error), end; !error && file != end; file.increment(error))
		if (isOfClient(file->path()))
			act(file->path());
}

} // namespace

void tell(const RemoteClientInfo& me)
{
	// Written under another name and then renamed, so that others don't read a half-written line.
	const files::path file = fileOf(me.pid, stateEnd), unfinished = fileOf(me.pid, ".new");
	const std::string line = text(clean(me.character), '\t', clean(me.account), '\t', me.mapId, '\t',
								  me.zoneId, '\t', me.level, '\t', me.xu, '\t', me.heartbeat);
	std::error_code ignored;
	if (host::writeOwnFile(unfinished, line))
		files::rename(unfinished, file, ignored);
}

std::vector<RemoteClientInfo> all()
{
	constexpr std::int64_t patience = 10'000;
	const std::int64_t now = Clock::wall();
	std::vector<RemoteClientInfo> clients;
	forEachFile([&](const files::path& file) {
		// Order files and unfinished ones have other endings and are passed over. A heartbeat of
		// 50'000 still counts at 60'000 and is removed at 60'001.
		const auto client = file.extension() == stateEnd ? readState(file) : std::nullopt;
		std::error_code ignored;
		if (client && std::abs(now - client->heartbeat) > patience) // the clock may have been put back
			files::remove(file, ignored);
		else if (client)
			clients.push_back(*client);
	});
	return clients;
}

void clearUp()
{
	forEachFile([](const files::path& file) {
		std::error_code ignored;
		// This also removes files under the client's own number, so it has to run before the first
		// `tell`.
		if (const int pid = pidOf(file); pid == host::processId() || !host::isRunning(pid))
			files::remove(file, ignored);
	});
}

void leaveOrder(int pid, const std::string& order)
{
	// Appended, so orders that have not been taken yet stay in front of the new one.
	host::writeOwnFile(fileOf(pid, orderEnd), clean(order) + "\n", host::Writing::appends);
}

/** Out of the way first: whatever comes meanwhile is in a new file. */
std::vector<std::string> takeOrders(int pid)
{
	const files::path taken = fileOf(pid, ".taken");
	std::error_code error;
	files::rename(fileOf(pid, orderEnd), taken, error);
	// Usually there is just no file, which means no orders.
	if (error)
		return {};
	std::vector<std::string> orders = split(readSmall(taken), '\n');
	files::remove(taken, error);
	return orders;
}

} // namespace vestarn::ClientFolder
