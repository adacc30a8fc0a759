/*
 * Builds one table from data/codes.inc and searches it by code or by name, giving the first match.
 * Codes.h makes its constants from the same list, so both always agree.
 */
#include "practice/Codes.h"

#include <algorithm>

namespace practice {

namespace {

constexpr CodeRow rows[] = {
#define CODE(space, name, value, fields) {{Space::space, value}, #name, fields},
#include "practice/data/codes.inc"
#undef CODE
};

} // namespace

std::span<const CodeRow> allCodes() { return rows; }

const CodeRow* findCode(Code code)
{
	const auto row = std::ranges::find(rows, code, &CodeRow::code);
	return row == std::end(rows) ? nullptr : row;
}

const CodeRow* findCode(std::string_view name)
{
	const auto row = std::ranges::find(rows, name, &CodeRow::name);
	return row == std::end(rows) ? nullptr : row;
}

std::int8_t envelopeOf(Space space)
{
	// Main has no envelope, which 0 expresses.
	switch (space) {
	case Space::NotLogin: return -29;
	case Space::NotMap: return -28;
	case Space::Sub: return -30;
	case Space::Main: break;
	}
	return 0;
}

} // namespace practice
