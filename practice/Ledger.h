#pragma once

#include <algorithm>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

namespace practice {

/** A file of lines: first all that there was when it was written anew, then each change since. A change
 * counts as a whole or not at all, whatever happens while it is written: the disk may be full, or the world
 * be killed. Each part ends with its sum. */
class Ledger {
public:
	/** Without a path nothing is kept. Throws when another world has the file, or nobody can. */
	explicit Ledger(std::filesystem::path path);
	~Ledger();
	Ledger(const Ledger&) = delete;
	Ledger& operator=(const Ledger&) = delete;

	bool isKept() const { return !path_.empty(); }
	/** False when it is not as a world has left it: it is damaged, or from an older version. Throws when it
	 * can't be read, for then nothing may take its place. */
	bool read(const std::function<void(const std::string& line)>& take) const;
	/** The file as it is stays beside the next one. */
	bool setAside() const;

	/** Nobody else has written there, or taken it away. */
	bool isAsLeft() const;
	/** Adds a change. False when it doesn't fit on the disk. */
	bool add(std::string_view lines);
	using Write = std::function<void(std::string_view lines)>;
	/** The old file stays until all of the new one is written. */
	bool writeAnew(const std::function<void(const Write& write)>& writeAll);
	/** It holds more old lines than new ones. */
	bool isLong() const { return added_ > std::max(size_, least); }

private:
	static constexpr std::uintmax_t least = 1 << 20;

	const std::filesystem::path path_;
	int lock_ = -1;                       ///< a file that is held as long as the world lives
	std::uintmax_t size_ = 0, added_ = 0; ///< bytes of the whole, and of the changes behind it
};

} // namespace practice
