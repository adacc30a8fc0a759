#include "practice/Ledger.h"

#include <cerrno>
#include <fcntl.h>
#include <fstream>
#include <optional>
#include <stdexcept>
#include <sys/file.h>
#include <system_error>
#include <unistd.h>
#include <utility>
#include <vector>

namespace practice {

namespace {

constexpr std::string_view changeBegins = "change", partEnds = "done";

/** Tells whether lines are still those that were written. */
class Sum {
public:
	void add(std::string_view text)
	{
		for (const char letter : text)
			value_ = (value_ ^ static_cast<std::uint8_t>(letter)) * 1099511628211u;
	}
	/** The last line of what was added. */
	std::string end() const { return std::string(partEnds) + ' ' + std::to_string(value_); }
	bool operator==(const Sum&) const = default;

private:
	std::uint64_t value_ = 14695981039346656037u;
};

/** A file that is open for writing. */
class Opened {
public:
	Opened(const std::filesystem::path& path, int how)
		: file_(open(path.c_str(), O_WRONLY | O_CLOEXEC | how, 0600))
	{}
	~Opened() { close(); }
	Opened(const Opened&) = delete;
	Opened& operator=(const Opened&) = delete;

	bool write(std::string_view text)
	{
		while (!text.empty()) {
			const ssize_t written = ::write(file_, text.data(), text.size());
			if (written < 0 && errno != EINTR)
				return false;
			text.remove_prefix(static_cast<std::size_t>(std::max<ssize_t>(0, written)));
		}
		return true;
	}
	bool cutTo(std::uintmax_t size) { return ftruncate(file_, static_cast<off_t>(size)) == 0; }
	bool close() { return ::close(std::exchange(file_, -1)) == 0; }

private:
	int file_;
};

std::filesystem::path beside(std::filesystem::path path, const char* end) { return path += end; }

} // namespace

/** By its real name: a second one would have a lock of its own, and be replaced by a file. */
Ledger::Ledger(std::filesystem::path path) : path_(std::filesystem::weakly_canonical(path))
{
	if (path_.empty())
		return;
	const auto lock = beside(path_, ".lock");
	lock_ = open(lock.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
	if (lock_ < 0)
		throw std::system_error(errno, std::generic_category(), lock.string());
	if (flock(lock_, LOCK_EX | LOCK_NB) != 0) {
		close(lock_);
		throw std::runtime_error("another world keeps " + path_.string());
	}
}

Ledger::~Ledger()
{
	if (lock_ >= 0)
		close(lock_);
}

/** The last change may have no end. One in the middle has only lost that line. */
bool Ledger::read(const std::function<void(const std::string& line)>& take) const
{
	std::ifstream file(path_);
	bool isAsWritten = true;
	Sum sum;
	std::optional<std::vector<std::string>> change;
	const auto endPart = [&](bool isWhole) {
		isAsWritten &= isWhole;
		std::ranges::for_each(change.value_or(std::vector<std::string>()), take);
		change.reset();
		sum = {};
	};
	for (std::string line; std::getline(file, line) && !(change && file.eof());) {
		if (line == changeBegins) {
			endPart(sum == Sum());
			change.emplace();
		} else if (line.starts_with(partEnds)) {
			endPart(line == sum.end());
		} else {
			sum.add(line + '\n');
			change ? change->push_back(line) : take(line);
		}
	}
	if (file.bad() || (!file.is_open() && std::filesystem::exists(path_)))
		throw std::runtime_error(path_.string() + " can't be read");
	return isAsWritten && (change || sum == Sum());
}

/** As a second name where that is possible: it needs no room. */
bool Ledger::setAside() const
{
	const auto aside = beside(path_, ".before");
	std::error_code error;
	std::filesystem::remove(aside, error);
	std::filesystem::create_hard_link(path_, aside, error);
	return !error || std::filesystem::copy_file(path_, aside, error);
}

bool Ledger::isAsLeft() const
{
	std::error_code error;
	return std::filesystem::file_size(path_, error) == size_ + added_;
}

bool Ledger::add(std::string_view lines)
{
	Sum sum;
	sum.add(lines);
	std::string change(changeBegins);
	((change += '\n') += lines) += sum.end() + '\n';
	Opened file(path_, O_APPEND);
	if (!file.write(change)) {
		file.cutTo(size_ + added_); // half of it counts for nothing, but takes room
		return false;
	}
	added_ += change.size();
	return file.close();
}

bool Ledger::writeAnew(const std::function<void(const Write& write)>& writeAll)
{
	const auto fresh = beside(path_, ".new");
	std::error_code error;
	std::filesystem::remove(fresh, error);
	Opened file(fresh, O_CREAT);
	std::uintmax_t size = 0;
	bool isDone = true;
	Sum sum;
	const auto write = [&](std::string_view lines) {
		isDone = isDone && file.write(lines);
		size += lines.size();
		sum.add(lines);
	};
	writeAll(write);
	write(sum.end() + '\n');
	if (isDone = file.close() && isDone; isDone) {
		std::filesystem::rename(fresh, path_, error);
		isDone = !error;
	}
	if (!isDone)
		std::filesystem::remove(fresh, error); // it takes the room that changes need
	size_ = isDone ? size : size_ + added_;
	added_ = 0;
	return isDone;
}

} // namespace practice
