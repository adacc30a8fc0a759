/*
 * Holds three benches: one feeds gems to another gem, one works on a single thing to cut a gem or
 * remove gems, and one hands things over. Each fills its cells in take and sends them in begin.
 * The table of experience by level serves both the refusal of useless gems and the bar that
 * foretells the growth.
 */
#include "itempanels/GemBench.h"

#include <algorithm>
#include <iterator>

#include "chars/CharItems.h"
#include "core/Text.h"
#include "net/Service.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

/** Of a gem by its level: what it takes to the next one, and what it gives to another gem. */
constexpr struct {
	// The index is the level, from 0 to 10: a gem of level 3 needs 1,000 for the next one and
	// gives 50 when fed. Check a level with isKnown before using it as an index.
	int needed, given;
} experience[] = {{0, 0},          {200, 10},        {500, 20},        {1'000, 50},
				  {2'000, 100},    {5'000, 200},     {10'000, 500},    {20'000, 1'000},
				  {50'000, 2'000}, {100'000, 5'000}, {100'000, 10'000}};
constexpr int highestLevel = std::size(experience) - 1;

bool isKnown(int level) { return level >= 0 && level <= highestLevel; }

/** Only a gem that needs no experience grows by it. */
bool bringsNothing(const Item& fed, const Item& gem)
{
	// Only level 0 gives nothing, so this holds for a gem of level 0 fed to one of level 1 to 10.
	// Levels outside the table are not refused here.
	return isKnown(fed.upgrade) && isKnown(gem.upgrade) && experience[fed.upgrade].given == 0 &&
		   experience[gem.upgrade].needed > 0;
}

} // namespace

// Growth

void GemBench::take(const Ref<Item>& item)
{
	if (!item->isTypeNgocKham())
		return;
	// The first gem becomes the one that grows, and must be below the highest level; those after
	// it are food. Anything but a gem is ignored without a message.
	if (large() && bringsNothing(*item, *large()))
		refuse(mResources::GEM_BRINGS_NOTHING);
	else if (large())
		putSmall(item);
	else if (item->upgrade < highestLevel)
		slots_.put(0, item);
	else
		refuse(mResources::CAN_NOT_LUYENNGOC);
}

void GemBench::begin()
{
	if (!large())
		return;
	const auto isWasted = [&](const Ref<Item>& fed) { return fed && bringsNothing(*fed, *large()); };
	if (std::ranges::any_of(small(), isWasted)) // laid there for another gem
		return refuse(mResources::GEM_BRINGS_NOTHING);
	if (large()->isLock)
		send();
	else
		ask(mResources::CONFIRM_LUYENNGOC, &GemBench::send);
}

void GemBench::send()
{
	// The gem may have been moved out while the question was open.
	if (large())
		Service::gI().ngockham(Service::LUYENNGOC, nullptr, large(), small());
}

/** Its experience, and what the others will add. */
void GemBench::paintAround(mGraphics& g, const Card& frame) const
{
	constexpr int experienceOption = 104, length = 60;
	const Ref<Item> gem = large();
	if (!gem || !isKnown(gem->upgrade))
		return;
	std::int64_t gain = 0;
	for (const Ref<Item>& fed : small())
		if (fed && isKnown(fed->upgrade))
			gain += experience[fed->upgrade].given;
	const std::int64_t needed = experience[gem->upgrade].needed;
	const std::int64_t has = paramOf(*gem, experienceOption).value_or(0);
	// Nothing is divided when needed is 0, as at level 0. The room left caps the second part, so
	// both together never pass the length of the bar. A gem of level 1 with 50 of 200, fed two of
	// level 2, gets 50 * 60 / 200 = 15 pixels and 40 * 60 / 200 = 12 more, under the text 90/200.
	const auto part = [&](std::int64_t amount, std::int64_t room) {
		return static_cast<int>(needed > 0 ? std::clamp<std::int64_t>(amount * length / needed, 0, room) : 0);
	};
	const int full = part(has, length), more = part(gain, length - full);
	const Card bar = frame.part(109, 51, length, 5);
	const auto fill = [&](int color, int from, int width) {
		g.setColor(color);
		g.fillRect(bar.x + from, bar.y, width, bar.h);
	};
	fill(0, 0, length);
	fill(0x00FF00, 0, full);
	fill(0x069226, full, more);
	bar.centre(g, mFont::tahoma_7_yellow, -15, text(has + gain, "/", needed));
}

// Cutting and removal

void GemCutBench::take(const Ref<Item>& item)
{
	if (isRemoval() ? item->isTypeBody() : item->isTypeNgocKham())
		slots_.put(0, item);
}

namespace {

// Grows with the cube of the level: 135,000 at level 3 and 5,000,000 at level 10. Callers check
// isKnown first, which also keeps the product within an int.
int cuttingPrice(int level) { return 5'000 * level * level * level; }

} // namespace

bool GemCutBench::isOfferedAtTitle() const
{
	return large() && (isRemoval() ||
					   (isKnown(large()->upgrade) && OwnChar::items().xu >= cuttingPrice(large()->upgrade)));
}

void GemCutBench::begin()
{
	if (!large())
		return;
	Service::gI().ngockham(isRemoval() ? Service::THAONGOC : Service::GOTNGOC, nullptr, large(), {});
}

MyVector<Grid> GemCutBench::grids() const
{
	if (page != benchPage)
		return Bench::grids();
	constexpr int size = 28;
	return {{.place = place().part(74, 68, size + 1, size + 1), .count = 1, .size = size}};
}

// Needs a thing in the large cell, which paintAround makes sure of. Removal takes its price from
// an option of the thing itself, or 0 if it has none; cutting works it out from the level.
std::string GemCutBench::priceText() const
{
	constexpr int removalPrice = 122;
	if (isRemoval())
		return text(paramOf(*large(), removalPrice).value_or(0), mResources::YEN);
	if (!isKnown(large()->upgrade))
		return "Cấp vật phẩm chưa được hỗ trợ";
	return text(cuttingPrice(large()->upgrade), mResources::XU);
}

void GemCutBench::paintAround(mGraphics& g, const Card& frame) const
{
	const Card board = frame.part(3, 32, 168, 140);
	g.setColor(0xCC9933);
	g.drawRect(board.x, board.y, board.w, board.h);
	if (!large())
		return;
	const Card cell = grids().firstElement().place;
	const auto& font = mFont::tahoma_7_white;
	cell.centre(g, font, 44, isRemoval() ? mResources::MONEY_SELL2 : mResources::MONEY_SELL);
	cell.centre(g, mFont::tahoma_7_yellow, 56, priceText());
	int y = frame.h - 27 - 68;
	for (const auto& line :
		 font->splitFontVector(isRemoval() ? mResources::HELP_THAONGOC : mResources::HELP_GOTNGOC, 130)) {
		cell.centre(g, font, y, line);
		y += 12;
	}
}

// Hand-over

void HandOverBench::take(const Ref<Item>& item)
{
	// With no empty small cell the choice is ignored, and nothing already there is replaced.
	if (std::ranges::any_of(small(), [](const auto& there) { return !there; }))
		putSmall(item);
}

void HandOverBench::begin()
{
	if (!hasSmall())
		return;
	Service::gI().giaodo(small());
}

} // namespace vestarn
