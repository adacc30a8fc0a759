#pragma once

#include "practice/Schedule.h"
#include "practice/Wire.h"

#include <optional>

namespace practice {

/** What the world does wrong on request, to show how a client takes it. */
struct Mischief {
	enum class Key { Good, Missing, Empty, Negative, Cut };

	Key key = Key::Good;
	Bytes fixedKey; ///< in place of a random one
	bool silent = false;
	std::optional<Code> withheld; ///< never sent
	std::string refusal;          ///< every login is refused with this text
	/** For the next answer. */
	std::optional<std::size_t> cutAfter;
	std::optional<std::int32_t> falseLength;
	/** For the next connection, from its first moment. */
	std::optional<Ms> dropAfter;
	/** Answers are late, each by a time of its own; what isn't about belongings may overtake them. */
	struct {
		Ms least = 0, most = 0;
		bool isOutOfStep = false;
	} late;
	/** From now on. */
	bool hugeIcons = false, strangeMonsters = false, strangePeople = false;
};

} // namespace practice
