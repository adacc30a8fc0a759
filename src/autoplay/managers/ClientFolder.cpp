#include "autoplay/managers/ClientFolder.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <optional>

#include "core/Clock.h"
#include "core/Numbers.h"
#include "host/Settings.h"

namespace vestarn::ClientFolder {

namespace {

namespace files = std::filesystem;

constexpr const char *start = "client_", *stateEnd = ".state", *orderEnd = ".cmd";

files::path folder()
{
	const files::path folder = files::path(host::dataFolder()) / "VESTARN_MultiClient";
	std::error_code ignored;
	files::create_directories(folder, ignored);
	return folder;
}

files::path fileOf(int pid, const char* end) { return folder() / text(start, pid, end); }

/** Nobody but a client should write there, but who knows. */
std::string readSmall(const files::path& file)
{
	constexpr std::size_t most = 16 * 1024;
	std::error_code ignored;
	if (!files::is_regular_file(files::symlink_status(file, ignored)))
		return "";
	std::string content(most, '\0');
	std::ifstream in(file, std::ios::binary);
	in.read(content.data(), most);
	content.resize(static_cast<std::size_t>(in.gcount()));
	return validText(content);
}

std::vector<std::string> split(const std::string& content, char separator)
{
	std::vector<std::string> parts;
	std::istringstream in(content);
	for (std::string part; std::getline(in, part, separator);)
		parts.push_back(part);
	return parts;
}

/** One line with tabs between the fields. */
std::string Clean(std::string value)
{
	std::ranges::replace_if(
		value,
		[](char letter) {
			return isOneOf(letter, {'\t', '\r', '\n'});
		},
		' ');
	return value;
}

int numberOr0(const std::string& field) { return numberIn(field).value_or(0); }

std::optional<RemoteClientInfo> readState(const files::path& file)
{
	constexpr int longestName = 40;
	const std::string name = file.stem();
	const std::vector<std::string> fields = split(readSmall(file), '\t');
	if (fields.size() < 7)
		return std::nullopt;
	return RemoteClientInfo{.pid = numberOr0(name.substr(std::string_view(start).size())),
							.character = lettersOf(fields[0], 0, longestName),
							.account = lettersOf(fields[1], 0, longestName),
							.mapId = numberOr0(fields[2]),
							.zoneId = numberOr0(fields[3]),
							.level = numberOr0(fields[4]),
							.xu = numberOr0(fields[5]),
							.heartbeat = numberIn<std::int64_t>(fields[6]).value_or(0)};
}

bool isState(const files::path& file)
{
	return file.filename().string().starts_with(start) && file.extension() == stateEnd;
}

} // namespace

void tell(const RemoteClientInfo& me)
{
	const files::path file = fileOf(me.pid, stateEnd), unfinished = fileOf(me.pid, ".new");
	std::ofstream out(unfinished, std::ios::binary);
	out << Clean(me.character) << '\t' << Clean(me.account) << '\t' << me.mapId << '\t' << me.zoneId << '\t'
		<< me.level << '\t' << me.xu << '\t' << me.heartbeat;
	out.close();
	std::error_code ignored;
	if (out)
		files::rename(unfinished, file, ignored);
}

std::vector<RemoteClientInfo> all()
{
	constexpr std::int64_t patience = 10'000;
	const std::int64_t now = Clock::ofDevice();
	std::vector<RemoteClientInfo> clients;
	std::error_code error;
	for (files::directory_iterator file(folder(), error), end; !error && file != end; file.increment(error)) {
		const auto client = isState(file->path()) ? readState(file->path()) : std::nullopt;
		std::error_code ignored;
		if (client && std::abs(now - client->heartbeat) > patience) // the clock may have been put back
			files::remove(file->path(), ignored);
		else if (client)
			clients.push_back(*client);
	}
	return clients;
}

void leaveOrder(int pid, const std::string& order)
{
	std::ofstream(fileOf(pid, orderEnd), std::ios::app) << Clean(order) + "\n";
}

/** Out of the way first: whatever comes meanwhile is in a new file. */
std::vector<std::string> takeOrders(int pid)
{
	const files::path taken = fileOf(pid, ".taken");
	std::error_code error;
	files::rename(fileOf(pid, orderEnd), taken, error);
	if (error)
		return {};
	std::vector<std::string> orders = split(readSmall(taken), '\n');
	files::remove(taken, error);
	return orders;
}

} // namespace vestarn::ClientFolder
