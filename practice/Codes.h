#pragma once

#include <cstdint>
#include <span>
#include <string_view>

namespace practice {

/** Where a code lives: as the command of a frame, or behind one of three envelopes. */
enum class Space { Main, NotLogin, NotMap, Sub };

struct Code {
	Space space;
	std::int8_t value;
	bool operator==(const Code&) const = default;
};

namespace code {
#define CODE(space, name, value, fields) inline constexpr Code name{Space::space, value};
#include "practice/data/codes.inc"
#undef CODE
} // namespace code

struct CodeRow {
	Code code;
	std::string_view name;
	std::string_view fields; ///< what the client sends with it, see data/codes.inc
};

std::span<const CodeRow> allCodes();
/** The row of a code or of a name, or nullptr. */
const CodeRow* findCode(Code code);
const CodeRow* findCode(std::string_view name);

/** The command byte of a space's envelope. */
std::int8_t envelopeOf(Space space);

} // namespace practice
