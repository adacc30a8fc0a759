#pragma once

#include <cstdint>
#include <string>

#include "core/Ref.h"

namespace vestarn {

class mFont;
class mGraphics;
class myReader;
struct Card;

/** Seconds that run down since the server has told them. */
class Countdown {
public:
	Countdown() = default;
	explicit Countdown(std::int64_t seconds);
	std::int64_t left() const;

private:
	std::int64_t seconds_ = 0, toldAt_ = 0;
};

/** What the rows of feature screens are made of. */
namespace RowParts {

/** A number of what somebody has or needs, in groups of three digits; never below 0. */
std::string amount(std::int64_t number);

/** Line breaks become blanks; of a text with more letters the first ones stay, with dots behind them. */
std::string shortened(const std::string& line, int letters);

/** What something worn gives. */
struct Bonuses {
	int hp, mp, damage; // in hundredths of a percent: 250 is 2.5%
	int accuracy;       // percent
	int resistance;
};
Bonuses readBonuses(myReader& in);
std::string inWords(const Bonuses& bonuses);

struct Words {
	Ref<mFont> font{};
	std::string text{};
};

/**
 * One line of a card: what stands at its right end shows whole where it can, and the left end takes the room
 * that is left.
 */
void paintLine(mGraphics& g, const Card& card, int dy, const Words& left, const Words& right = {},
			   int leftMargin = 11, int rightMargin = 9);

/** How much of something is done: all of it when there is nothing to do. */
void paintProgress(mGraphics& g, const Card& bar, std::int64_t done, std::int64_t all, int color);

/** An icon around that point. */
void paintIcon(mGraphics& g, int icon, int x, int y);

/** That of an item; nothing for one that the client doesn't know. */
void paintItem(mGraphics& g, int itemId, int x, int y);

/** A narrow stripe along the left edge. */
void paintStripe(mGraphics& g, const Card& card, int color);

} // namespace RowParts
} // namespace vestarn
