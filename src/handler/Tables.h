#pragma once

#include <array>
#include <cstdint>
#include <initializer_list>

#include "net/Message.h"

namespace vestarn {

using MessageFunction = void (*)(Message&);

struct MessageRow {
	std::int8_t command;
	MessageFunction function;
};

/** What each command of one command space does. Two rows with one command don't compile. */
class MessageTable {
public:
	consteval MessageTable(std::initializer_list<MessageRow> rows)
	{
		for (const MessageRow& row : rows) {
			MessageFunction& place = functions_[static_cast<std::uint8_t>(row.command)];
			if (place)
				throw "two rows for one command";
			place = row.function;
		}
	}

	/** None for a command that the client ignores. */
	MessageFunction find(std::int8_t command) const { return functions_[static_cast<std::uint8_t>(command)]; }

private:
	std::array<MessageFunction, 256> functions_{};
};

// The same number means something else in each of them.
extern const MessageTable mainTable;
extern const MessageTable subCommandTable;
extern const MessageTable notMapTable;
extern const MessageTable notLoginTable;

} // namespace vestarn
