#pragma once

#include <array>
#include <cstdint>
#include <initializer_list>

#include "net/Message.h"

namespace vestarn {

using MessageFunction = void (*)(Message&);

struct MessageRow {
	std::int8_t command = 0;
	MessageFunction function = nullptr;
	bool isOfMap = false; // it names what stands there: while the map waits for its grid, it waits too
};
constexpr bool ofMap = true;

/** What each command of one command space does. Two rows with one command don't compile. */
class MessageTable {
public:
	consteval MessageTable(std::initializer_list<MessageRow> rows)
	{
		for (const MessageRow& row : rows) {
			MessageRow& place = rows_[static_cast<std::uint8_t>(row.command)];
			if (place.function)
				throw "two rows for one command";
			place = row;
		}
	}

	/** Without a function for a command that the client ignores. */
	const MessageRow& find(std::int8_t command) const { return rows_[static_cast<std::uint8_t>(command)]; }

private:
	std::array<MessageRow, 256> rows_{};
};

// The same number means something else in each of them.
extern const MessageTable mainTable;
extern const MessageTable subCommandTable;
extern const MessageTable notMapTable;
extern const MessageTable notLoginTable;

} // namespace vestarn
