/*
 * Gives the feature screens their shared building blocks: a countdown, number and text formatting,
 * the reading and wording of bonuses, and painters for lines, bars, icons and stripes. The
 * painters place everything relative to the card they are given and keep no state. Only Countdown
 * remembers something, namely when its seconds were told.
 */
#include "features/RowParts.h"

#include <algorithm>

#include "core/Clock.h"
#include "core/Text.h"
#include "data/ItemRecords.h"
#include "front/FrontLook.h"
#include "net/Message.h"
#include "shell/Card.h"
#include "shell/MarroUtil.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

// A negative number of seconds counts as already run out.
Countdown::Countdown(std::int64_t seconds)
	: seconds_(std::max<std::int64_t>(0, seconds)), toldAt_(Clock::steady())
{}

std::int64_t Countdown::left() const
{
	// The steady clock counts milliseconds, and the division drops the started second: 90 seconds
	// told 2500 ms ago leave 90 - 2 = 88.
	return std::max<std::int64_t>(0, seconds_ - (Clock::steady() - toldAt_) / 1000);
}

namespace {

std::string percent(int hundredths) { return MarroUtil::decimal(hundredths, 2) + "%"; }

} // namespace

namespace RowParts {

std::string amount(std::int64_t number)
{
	return MarroUtil::numberToString(std::max<std::int64_t>(0, number));
}

std::string shortened(const std::string& line, int letters)
{
	std::string whole = line;
	std::ranges::replace_if(
		whole, [](char c) { return c == '\n' || c == '\r'; }, ' ');
	// The dots count towards the limit: with 10 letters allowed, a longer text keeps 7 and gets
	// three dots.
	return letterCount(whole) <= letters ? whole : lettersOf(whole, 0, std::max(0, letters - 3)) + "...";
}

Bonuses readBonuses(myReader& in)
{
	// Braces evaluate from left to right, so the fields are read in the order in which Bonuses
	// declares them.
	return {in.readInt(), in.readInt(), in.readInt(), in.readShort(), in.readShort()};
}

std::string inWords(const Bonuses& bonuses)
{
	std::string all;
	const auto add = [&](int value, const char* name, const std::string& shown) {
		// Bonuses of 0 or less are left out: accuracy 5 and resistance 12 alone give "CX +5% Kháng
		// +12".
		if (value > 0)
			all += text(all.empty() ? "" : " ", name, " +", shown);
	};
	add(bonuses.hp, "HP", percent(bonuses.hp));
	add(bonuses.mp, "MP", percent(bonuses.mp));
	add(bonuses.damage, "ST", percent(bonuses.damage));
	add(bonuses.accuracy, "CX", text(bonuses.accuracy, "%"));
	add(bonuses.resistance, "Kháng", text(bonuses.resistance));
	return all;
}

void paintLine(mGraphics& g, const Card& card, int dy, const Words& left, const Words& right, int leftMargin,
			   int rightMargin)
{
	constexpr int gap = 6;
	int room = card.w - leftMargin - rightMargin;
	// The right font is touched only when there is text, which lets the default empty Words go
	// without one.
	if (!right.text.empty()) {
		const std::string shown = FrontLook::shortened(*right.font, right.text, room);
		card.right(g, right.font, rightMargin, dy, shown);
		// On a card 200 wide with the default margins, a right text of 50 leaves 200 - 20 - 50 - 6
		// = 124 for the left one.
		room -= right.font->getWidth(shown) + gap;
	}
	constexpr int leastRoom = 16; // no place for dots alone
	if (!left.text.empty() && room >= leastRoom)
		card.left(g, left.font, leftMargin, dy, FrontLook::shortened(*left.font, left.text, room));
}

void paintProgress(mGraphics& g, const Card& bar, std::int64_t done, std::int64_t all, int color)
{
	const double share = all <= 0 ? 1 : static_cast<double>(done) / static_cast<double>(all);
	g.setColor(0x08121B);
	g.fillRect(bar.x, bar.y, bar.w, bar.h);
	g.setColor(color);
	// The clamp keeps the bar inside its trough when done is negative or above all; 30 of 120 on a
	// bar 80 wide fills 20.
	g.fillRect(bar.x, bar.y, static_cast<int>(std::clamp(share, 0.0, 1.0) * bar.w), bar.h);
}

void paintIcon(mGraphics& g, int icon, int x, int y)
{
	SmallImage::drawSmallImage(g, icon, x, y, mGraphics::TRANS_NONE, mGraphics::CENTRED);
}

void paintItem(mGraphics& g, int itemId, int x, int y)
{
	if (const auto item = ItemTemplates::get(itemId))
		paintIcon(g, item->iconID, x, y);
}

void paintStripe(mGraphics& g, const Card& card, int color)
{
	g.setColor(color);
	g.fillRect(card.x, card.y, 4, card.h);
}

} // namespace RowParts
} // namespace vestarn
