/*
 * Lays out a panel with tabs and a heading, and fills a page without rows with a stack of cards
 * taken from cards(). isOnOneLine decides whether a card needs an extra line; heightOf,
 * contentHeight and paintFact build on that one answer, so the scroll range of the base class fits
 * what is painted. Messages run through the base class first, and what they changed in the fight
 * or in result() decides whether a player on another screen gets a line of news.
 */
#include "features/DungeonScr.h"

#include <algorithm>
#include <utility>

#include "core/Text.h"
#include "front/Command.h"
#include "gamescreen/Info.h"
#include "shell/Canvas.h"
#include "shell/MarroUtil.h"
#include "shell/mFont.h"

namespace vestarn {

using namespace RowParts;

namespace {

constexpr int inset = 8, lineHeight = 13, gap = 5;

} // namespace

DungeonScr::DungeonScr(const Theme& theme, const MyVector<std::string>& tabs)
	: FeatureScr({.tabs = tabs,
				  .loading = theme.loading,
				  .failure = theme.failure,
				  .w = theme.w,
				  .h = 550,
				  .freeWidth = 12,
				  .y = 6,
				  .inside = 0x0D1824,
				  .tabHeight = 19,
				  .chosenTab = theme.chosenTab,
				  .chosenTabBorder = theme.chosenTabBorder,
				  .sideways = turnTabsAround,
				  .listTop = 52,
				  .listBottom = 8,
				  .dragStep = 1,
				  .comesForward = theme.comesForward}),
	  theme_(theme)
{}

// The braces read their fields from left to right, so the order of the members of Fight is the
// order in the message.
DungeonScr::Fight DungeonScr::readFight(myReader& in)
{
	return {in.readBoolean(), in.readUnsignedByte(), in.readUnsignedByte(), Countdown(in.readUnsignedShort()),
			in.readUTF(),     in.readLong(),         in.readLong()};
}

void DungeonScr::receive(int kind, myReader& in)
{
	// Both are taken before the base class reads the message, since afterwards there is nothing
	// left to compare with.
	const bool wasOn = fight.isOn;
	const std::string before = result();
	FeatureScr::receive(kind, in);
	// While a fight goes on, a changed result() alone is no news; it counts once the fight is off.
	const bool isNews = isShowing() && (fight.isOn != wasOn || (!fight.isOn && result() != before));
	if (!isNews || GameCanvas::currentScreen == this)
		return;
	const std::string ending = wasOn ? "đã kết thúc · " : "";
	InfoMe::addInfo(text(theme_.heading, ": ", fight.isOn ? "đã bắt đầu, tính một lượt" : ending + result()));
}

// The key has to be offered in the centre: requestAfter looks there for this same caption before
// it sends.
Ref<Command> DungeonScr::leaveKey(const std::string& caption, bool isForAll, std::function<void()> send)
{
	return requestAfter(text(isForAll ? "Cả đội" : "Bạn", " sẽ mất lượt này. Bạn có chắc muốn rời đi không?"),
						caption, std::move(send));
}

std::string DungeonScr::formatTime(std::int64_t seconds)
{
	seconds = std::max<std::int64_t>(0, seconds);
	// Minutes don't turn into hours: 3725 seconds give 62:05.
	return text(seconds / 60, ":", MarroUtil::twoDigits(seconds % 60));
}

/** Along the top, in place of a title. */
Card DungeonScr::tabAt(int index) const
{
	const Card frame = panel();
	const int width = (frame.w - 20) / tabCount();
	return frame.part(11 + index * width, 7, width - 2, 19);
}

void DungeonScr::paint(mGraphics& g)
{
	FeatureScr::paint(g);
	constexpr int dy = 34, margin = 14, apart = 12;
	const Card frame = panel();
	frame.left(g, mFont::tahoma_7b_yellow, margin, dy, theme_.heading);
	if (isShowing())
		paintLine(g, frame, dy, {}, {mFont::tahoma_7_silver, subtitle()},
				  margin + mFont::tahoma_7b_yellow->getWidth(theme_.heading) + apart, margin);
}

// --- The cards ---

bool DungeonScr::isOnOneLine(const Fact& fact) const
{
	// The three insets are the left edge, the space between title and value, and the right edge.
	return mFont::tahoma_7b_yellow->getWidth(fact.title) + mFont::tahoma_7b_white->getWidth(fact.value) +
			   3 * inset <=
		   list().w;
}

int DungeonScr::heightOf(const Fact& fact) const
{
	return 37 + (isOnOneLine(fact) ? 0 : lineHeight) + (fact.showsBoss ? 9 : 0);
}

int DungeonScr::contentHeight() const
{
	if (rowCount() > 0)
		return FeatureScr::contentHeight();
	const auto [facts, remark] = cards();
	// Starting at -gap takes away the gap after the last card: two cards of 37 give -5 + 42 + 42 =
	// 79. With a remark that gap stays, as it parts the cards from the remark.
	int height = remark.text.empty() ? -gap : lineHeight;
	for (const Fact& fact : facts)
		height += heightOf(fact) + gap;
	return height;
}

void DungeonScr::paintContent(mGraphics& g, const Card& content) const
{
	// Rows are painted one by one through paintRow, so cards are for pages without any.
	if (rowCount() > 0)
		return;
	const auto [facts, remark] = cards();
	Card card = content;
	for (const Fact& fact : facts) {
		card.h = heightOf(fact);
		paintFact(g, card, fact);
		card.y += card.h + gap;
	}
	if (!remark.text.empty())
		card.centre(g, remark.font, 0, remark.text);
}

void DungeonScr::paintFact(mGraphics& g, const Card& card, const Fact& fact) const
{
	const Words title{mFont::tahoma_7b_yellow, fact.title}, value{mFont::tahoma_7b_white, fact.value};
	int dy = 5;
	card.paint(g, 0x122938, 0x2A4658);
	if (isOnOneLine(fact)) {
		paintLine(g, card, dy, title, value, inset, inset);
	} else {
		paintLine(g, card, dy, title, {}, inset, inset);
		paintLine(g, card, dy += lineHeight, value, {}, inset, inset);
	}
	paintLine(g, card, dy + 15, {mFont::tahoma_7_silver, shortened(fact.note, 96)}, {}, inset, inset);
	// The bar stands in the 9 pixels that heightOf adds. A total of at least 1 keeps paintProgress
	// from getting zero.
	if (fact.showsBoss)
		paintProgress(g, card.part(inset, card.h - 9, 0, 6), fight.bossHp,
					  std::max<std::int64_t>(1, fight.bossMaxHp), theme_.boss);
}

void DungeonScr::paintPlace(mGraphics& g, const Card& row, bool isAhead) const
{
	row.paint(g, isAhead ? theme_.leader : 0x122938, isAhead ? 0xC18E32 : 0x2A4658);
}

} // namespace vestarn
