/*
 * Shows a season under three tabs, for tasks, milestones and ranks, with a summary box above the
 * rows. ask() sends one request, readAnswer fills all three lists from the one answer, and the
 * table of pages ties each tab to its list, its row painter and, for milestones, its keys. Without
 * an active season the lists stay empty, the box is left out and emptyText says so.
 */
#include "features/MarroSeasonScr.h"

#include <algorithm>
#include <iterator>

#include "core/Text.h"
#include "front/Command.h"
#include "net/Service.h"
#include "shell/mFont.h"

namespace vestarn {

using namespace RowParts;

namespace {

// Whole hours below a day, days and hours from there on: 1'800 seconds are raised to 1 hour,
// 90'000 give 1 day and 1 hour. Zero also reads as 1 hour.
std::string timeText(std::int64_t seconds)
{
	constexpr int hour = 3'600, day = 24 * hour;
	if (seconds < day)
		return text(std::max<std::int64_t>(1, seconds / hour), " giờ");
	return text(seconds / day, " ngày ", seconds % day / hour, " giờ");
}

} // namespace

const MarroSeasonScr::Page MarroSeasonScr::pages[] = {
	{.name = "NHIỆM VỤ", .rowCount = sizeOf<&Me::tasks_>, .paintRow = &Me::paintTask},
	{.name = "MỐC THƯỞNG",
	 .rowCount = sizeOf<&Me::milestones_>,
	 .paintRow = &Me::paintMilestone,
	 .keys = &Me::milestoneKeys},
	{.name = "XẾP HẠNG", .rowCount = sizeOf<&Me::ranks_>, .paintRow = &Me::paintRank},
};

MarroSeasonScr::MarroSeasonScr()
	: OnlyFeatureScr({.title = "MÙA GIẢI MARRO",
					  .tabs = tabsOf(pages),
					  .loading = "Đang tải mùa giải...",
					  .failure = "Không đọc được Mùa giải Marro.",
					  .freeHeight = 30,
					  .listTop = 116,
					  .listBottom = 12,
					  .isChoiceKept = true})
{}

void MarroSeasonScr::ask() { Service::gI().requestMarroSeason(0, 0); }

void MarroSeasonScr::readAnswer(myReader& in)
{
	active_ = in.readBoolean();
	// Cleared before the early return, so an answer without a season leaves no rows of an earlier
	// one.
	tasks_ = {};
	milestones_ = {};
	ranks_ = {};
	if (!active_)
		return;
	seasonId_ = in.readInt();
	name_ = in.readUTF();
	desc_ = in.readUTF();
	remaining_ = Countdown(in.readLong());
	score_ = in.readInt();
	tasks_ = readRows<Goal>(in, [&] { return readGoal(in, false); });
	milestones_ = readRows<Milestone>(in, [&] {
		// Braces evaluate their parts from left to right, so these reads follow the stream; the
		// arguments of a call in parentheses would not promise that order.
		return Milestone{in.readInt(),  in.readUTF(),  in.readInt(), in.readBoolean(), in.readBoolean(),
						 in.readLong(), in.readLong(), in.readInt(), in.readUTF()};
	});
	ranks_ = readRows<Rank>(in, [&] { return Rank{in.readUnsignedByte(), in.readUTF(), in.readInt()}; });
}

// tab counts from 0, so the first of the three pages reads 1/3.
Ref<Command> MarroSeasonScr::leftKey() { return nextTab(text("Mục ", tab + 1, "/", std::size(pages))); }

SoftKeys MarroSeasonScr::milestoneKeys()
{
	const Milestone& chosen = milestones_.elementAt(selected);
	if (!chosen.ready || chosen.claimed)
		return {};
	// The id is copied, since chosen refers into a list that the next answer replaces.
	return {.center = request("Nhận mốc", [id = chosen.id] { Service::gI().requestMarroSeason(1, id); })};
}

std::string MarroSeasonScr::emptyText() const
{
	return active_ ? "Chưa có dữ liệu trong mục này." : "Hiện chưa có mùa giải đang mở.";
}

void MarroSeasonScr::paintAround(mGraphics& g, const Card& panel) const
{
	if (!active_)
		return;
	const Card summary = panel.part(10, 64, 0, 44);
	summary.paint(g, 0x14263A, 0x35556F);
	paintLine(g, summary, 5, {mFont::tahoma_7b_white, name_},
			  {mFont::tahoma_7b_yellow, text(score_, " điểm · còn ", timeText(remaining_.left()))});
	paintLine(g, summary, 23, {mFont::tahoma_7_silver, desc_});
}

void MarroSeasonScr::paintTask(mGraphics& g, const Card& row, int index) const
{
	paintBox(g, row, index == selected);
	paintGoal(g, row, tasks_.elementAt(index), "điểm");
}

void MarroSeasonScr::paintRank(mGraphics& g, const Card& row, int index) const
{
	const Rank& rank = ranks_.elementAt(index);
	paintBox(g, row, index == selected);
	row.left(g, mFont::tahoma_7b_yellow, 12, 13, text("#", rank.rank));
	paintLine(g, row, 13, {mFont::tahoma_7b_white, rank.name},
			  {mFont::tahoma_7_white, text(rank.score, " điểm")}, 58);
}

void MarroSeasonScr::paintMilestone(mGraphics& g, const Card& row, int index) const
{
	const Milestone& milestone = milestones_.elementAt(index);
	// Claimed is asked first, so a milestone that is both ready and claimed shows as claimed, in
	// line with milestoneKeys, which then offers no key.
	const Words state = milestone.claimed ? Words{mFont::tahoma_7_green, "ĐÃ NHẬN"}
						: milestone.ready ? Words{mFont::tahoma_7b_yellow, "CÓ THỂ NHẬN"}
										  : Words{mFont::tahoma_7_silver, "CHƯA ĐỦ"};
	paintBox(g, row, index == selected);
	paintLine(g, row, 5,
			  {milestone.claimed ? mFont::tahoma_7b_green : mFont::tahoma_7b_white,
			   text(milestone.name, " · ", milestone.required, " điểm")},
			  state);
	paintLine(g, row, 21,
			  {mFont::tahoma_7_silver, text(amount(milestone.yen), " Yên · ", amount(milestone.xu), " Xu · ",
											milestone.luong, " Lượng")});
}

} // namespace vestarn
