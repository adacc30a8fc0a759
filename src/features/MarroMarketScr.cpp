/*
 * Shows what goods have sold for and the player's own offers, on two tabs of one screen. A single
 * answer brings the allowed price range and both lists, which replace the former ones; each page
 * names the list it counts, its painter and its keys. The price tab leads to the market itself,
 * and on the other tab an offer can be withdrawn by its id.
 */
#include "features/MarroMarketScr.h"

#include <algorithm>

#include "core/Text.h"
#include "features/RowParts.h"
#include "front/Command.h"
#include "gamescreen/Screen.h"
#include "net/Service.h"
#include "shell/mFont.h"

namespace vestarn {

using namespace RowParts;

namespace {

// Rounded down to whole hours or minutes, but at least 1 minute while time remains: 7,199 seconds
// give 1 hour, 30 give 1 minute, and 0 counts as expired.
std::string timeText(int seconds)
{
	constexpr int minute = 60, hour = 60 * minute;
	if (seconds <= 0)
		return "hết hạn";
	return seconds < hour ? text(std::max(1, seconds / minute), " phút") : text(seconds / hour, " giờ");
}

} // namespace

const MarroMarketScr::Page MarroMarketScr::pages[] = {
	{.name = "BẢNG GIÁ 30 NGÀY",
	 .keyHere = "Bảng giá",
	 .empty = "Chưa đủ giao dịch để tạo bảng giá.",
	 .rowCount = sizeOf<&Me::prices_>,
	 .paintRow = &Me::paintPrice,
	 .keys = &Me::priceKeys},
	{.name = "TIN ĐANG BÁN CỦA TÔI",
	 .keyHere = "Tin của tôi",
	 .empty = "Bạn chưa có tin nào đang bán.",
	 .rowCount = sizeOf<&Me::mine_>,
	 .rowId = idIn<&Me::mine_>,
	 .paintRow = &Me::paintListing,
	 .keys = &Me::listingKeys},
};

MarroMarketScr::MarroMarketScr()
	: OnlyFeatureScr({.title = "CHỢ MARRO",
					  .tabs = tabsOf(pages),
					  .loading = "Đang tải dữ liệu thị trường...",
					  .failure = "Không đọc được dữ liệu Chợ Marro.",
					  .h = 530,
					  .freeHeight = 30,
					  .listTop = 112,
					  .listBottom = 13,
					  .isChoiceKept = true})
{}

// Action 0 loads this screen, 1 opens the market, and 2 withdraws the listing whose id goes with
// it.
void MarroMarketScr::ask() { Service::gI().requestMarroMarket(0, 0); }

void MarroMarketScr::readAnswer(myReader& in)
{
	minPrice_ = in.readLong();
	maxPrice_ = in.readLong();
	prices_ = readRows<Price>(in, [&] {
		// The braces keep the reads in sequence from left to right, so the fields of Price must
		// stay in the order of the message. The same holds for Listing below.
		return Price{in.readInt(), in.readUTF(),  in.readUnsignedByte(), in.readUnsignedByte(),
					 in.readInt(), in.readLong(), in.readLong(),         in.readLong()};
	});
	mine_ = readRows<Listing>(in, [&] {
		return Listing{
			in.readInt(),          in.readInt(),  in.readUTF(), in.readUnsignedShort(),
			in.readUnsignedByte(), in.readLong(), in.readInt(),
		};
	});
}

SoftKeys MarroMarketScr::priceKeys()
{
	return {.center = make<Command>("Mở chợ", [] {
				GameScr::gI().switchToMe(); // where the market opens
				Service::gI().requestMarroMarket(1, 0);
			})};
}

SoftKeys MarroMarketScr::listingKeys()
{
	// Without a row under selected there is nothing to withdraw, hence no keys.
	if (!mine_.has(selected))
		return {};
	// The id is copied now, so the command still names this listing after an answer has refilled
	// mine_.
	return {.center = request(
				"Hủy tin", [id = mine_.elementAt(selected).id] { Service::gI().requestMarroMarket(2, id); })};
}

void MarroMarketScr::paintAround(mGraphics& g, const Card& panel) const
{
	const Card rules = panel.part(10, 64, 0, 40);
	rules.paint(g, 0x14263A, 0x35556F);
	paintLine(
		g, rules, 6,
		{mFont::tahoma_7b_white, "Giao dịch qua Ziriva · có lịch sử giá và chống chuyển đồ bất thường"});
	paintLine(g, rules, 23,
			  {mFont::tahoma_7_yellow,
			   text("Biên giá được phép: ", amount(minPrice_), " - ", amount(maxPrice_), " Xu")});
}

void MarroMarketScr::paintPrice(mGraphics& g, const Card& row, int index) const
{
	const Price& price = prices_.elementAt(index);
	// A value of 0 leaves the element out of the line.
	const std::string element = price.sys > 0 ? text(" · hệ ", price.sys) : "";
	paintBox(g, row, index == selected);
	paintLine(g, row, 5, {mFont::tahoma_7b_white, text(price.name, " +", price.up, element)},
			  {mFont::tahoma_7b_yellow, text("TB ", amount(price.avg), " Xu")});
	paintLine(g, row, 21, {mFont::tahoma_7_silver, text(price.sales, " giao dịch đã hoàn tất")},
			  {mFont::tahoma_7_white, text("Thấp ", amount(price.min), " · Cao ", amount(price.max))});
}

void MarroMarketScr::paintListing(mGraphics& g, const Card& row, int index) const
{
	const Listing& listing = mine_.elementAt(index);
	paintBox(g, row, index == selected);
	paintIcon(g, listing.icon, row.x + 22, row.y + 22);
	paintLine(g, row, 5, {mFont::tahoma_7b_white, text(listing.name, " +", listing.up)},
			  {mFont::tahoma_7b_yellow, text(amount(listing.price), " Xu")}, 45);
	// The time left is the one in the last answer; it does not run down between answers.
	paintLine(g, row, 21,
			  {mFont::tahoma_7_silver, text("Mã tin #", listing.id, " · còn ", timeText(listing.left))}, {},
			  45);
}

} // namespace vestarn
