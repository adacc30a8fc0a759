/*
 * Shows points, tasks and rewards for two periods, the day and the week, each kept in a Board. One
 * answer carries both; readAnswer() deals its tasks and milestones out by period, and the tab
 * picks the board that keys, rows and painters use. The list holds the tasks, while the milestones
 * stand as cards below it, where a touch chooses one and the centre key claims it.
 */
#include "features/MarroJourneyScr.h"

#include <algorithm>

#include "core/Text.h"
#include "front/Command.h"
#include "front/FrontLook.h"
#include "net/Service.h"
#include "shell/mFont.h"

namespace vestarn {

using namespace RowParts;

namespace {

// Two units at most, each rounded down: 90,000 seconds give 1 day 1 hour, 5,400 give 1 hour 30
// minutes. Below a minute, and even at 0, it says 1 minute.
std::string timeText(std::int64_t seconds)
{
	constexpr int minute = 60, hour = 60 * minute, day = 24 * hour;
	if (seconds >= day)
		return text(seconds / day, " ngày ", seconds % day / hour, " giờ");
	if (seconds < hour)
		return text(std::max<std::int64_t>(1, seconds / minute), " phút");
	return text(seconds / hour, " giờ ", seconds % hour / minute, " phút");
}

} // namespace

// The index of a page is also the index into boards_, and the period in the message is that index
// plus 1.
const MarroJourneyScr::Page MarroJourneyScr::pages[] = {
	{.name = "HÔM NAY", .keyHere = "Hôm nay"},
	{.name = "TUẦN NÀY", .keyHere = "Tuần này"},
};

MarroJourneyScr::MarroJourneyScr()
	: OnlyFeatureScr({.title = "HÀNH TRÌNH MARRO",
					  .tabs = tabsOf(pages),
					  .loading = "Đang đồng bộ nhiệm vụ và phần thưởng...",
					  .failure = "Không đọc được Hành Trình Marro.",
					  .w = 760,
					  .h = 550,
					  .listTop = 106,
					  .listBottom = 72,
					  .pitch = 44,
					  .rowHeight = 40,
					  .dragStep = 44})
{}

void MarroJourneyScr::ask() { Service::gI().requestMarroJourney(0, 0); }

void MarroJourneyScr::readAnswer(myReader& in)
{
	for (Board& each : boards_)
		each.points = in.readInt();
	// A loop of its own, since both point totals come before both countdowns in the message.
	for (Board& each : boards_)
		each.reset = Countdown(in.readLong());
	const auto tasks = readRows<Goal>(in, [&] { return readGoal(in, true); });
	const auto milestones = readRows<Milestone>(in, [&] {
		return Milestone{in.readInt(),     in.readUnsignedByte(), in.readUTF(),  in.readInt(),
						 in.readBoolean(), in.readBoolean(),      in.readLong(), in.readLong(),
						 in.readInt(),     in.readInt(),          in.readUTF()};
	});
	for (int i = 0; i < std::ssize(boards_); i++) {
		// Period 1 goes to boards_[0] and period 2 to boards_[1]; an entry with another period
		// appears on neither.
		boards_[i].tasks = rowsWhere(tasks, [&](const Goal& task) { return task.period == i + 1; });
		boards_[i].milestones =
			rowsWhere(milestones, [&](const Milestone& milestone) { return milestone.period == i + 1; });
	}
}

void MarroJourneyScr::tabChosen(int index)
{
	// The other board has its own milestones, where the old index might mean another reward or
	// none.
	selectedMilestone_ = 0;
	showTab(index);
}

SoftKeys MarroJourneyScr::keys()
{
	SoftKeys keys{.left = leftKey()};
	// The centre key is there only for a milestone that is ready and unclaimed. Its id is copied
	// into the command, so a later choice cannot change what that command claims.
	if (const Milestone& chosen = board().milestones.elementAt(selectedMilestone_);
		chosen.ready && !chosen.claimed)
		keys.center = request("Nhận mốc", [id = chosen.id] { Service::gI().requestMarroJourney(1, id); });
	return keys;
}

/** They share the width of the panel's foot. */
Card MarroJourneyScr::milestoneAt(const Card& panel, int index) const
{
	// At least 1, so that an empty board does not divide by zero. Five milestones in a panel 760
	// wide get 148 each: a card of 145 and a gap of 3, with the third at x 306.
	const int pitch = (panel.w - 20) / std::max(1, board().milestones.size());
	return panel.part(10 + index * pitch, panel.h - 57, pitch - 3, 49);
}

bool MarroJourneyScr::clickAround(const Card& panel)
{
	// Uses the same milestoneAt() as the painting, so that touch and picture agree.
	for (int i = 0; i < board().milestones.size(); i++)
		if (milestoneAt(panel, i).isTouched())
			return selectedMilestone_ = i, true;
	return false;
}

void MarroJourneyScr::paintAround(mGraphics& g, const Card& panel) const
{
	if (!isShowing())
		return;
	const auto& milestones = board().milestones;
	const Card summary = panel.part(10, 64, 0, 40);
	summary.paint(g, 0x14263A, 0x35556F);
	paintStripe(g, summary, 0x49BBD3);
	// Stays empty when the board has no milestone at the chosen index.
	Words reward;
	if (milestones.has(selectedMilestone_)) {
		const Milestone& chosen = milestones.elementAt(selectedMilestone_);
		reward = {mFont::tahoma_7_yellow, text(amount(chosen.yen), " Yên · ", amount(chosen.xu), " Xu · ",
											   chosen.luong, " Lượng · ", chosen.fragments, " Mảnh")};
	}
	paintLine(g, summary, 6,
			  {mFont::tahoma_7b_white, text("Tiến độ ", lowerCase(tabName()), ": ", board().points, " điểm")},
			  reward, 13);
	paintLine(g, summary, 23,
			  {mFont::tahoma_7_silver, text("Tự làm mới sau ", timeText(board().reset.left()),
											" · quà được gửi vào Hộp thư Trung tâm Marro")},
			  {}, 13);
	panel.left(g, mFont::tahoma_7b_white, 12, panel.h - 70, "MỐC THƯỞNG CỐ ĐỊNH");
	for (int i = 0; i < milestones.size(); i++)
		paintMilestone(g, milestoneAt(panel, i), milestones.elementAt(i), i == selectedMilestone_);
}

void MarroJourneyScr::paintMilestone(mGraphics& g, const Card& card, const Milestone& milestone,
									 bool isSelected) const
{
	struct Style {
		int inside, border;
		const Ref<mFont>&points, &state;
		const char* text;
	};
	// Claimed is tested before ready, so a reward already taken shows as taken even if both flags
	// are set. Selection changes the fill only of a milestone not yet reached, but the border in
	// all three cases.
	const Style style =
		milestone.claimed
			? Style{0x285647, 0x58C994, mFont::tahoma_7b_green, mFont::tahoma_7_green, "ĐÃ NHẬN"}
		: milestone.ready
			? Style{0x8C6A24, 0xE2B84D, mFont::tahoma_7b_yellow, mFont::tahoma_7_yellow, "CÓ THỂ NHẬN"}
			: Style{isSelected ? 0x245A74 : 0x182C40, 0x3C5A73, mFont::tahoma_7b_white,
					mFont::tahoma_7_silver, "CHƯA ĐỦ"};
	const auto centred = [&](const Ref<mFont>& font, int dy, const std::string& line) {
		card.centre(g, font, dy, FrontLook::shortened(*font, line, card.w - 4));
	};
	card.paint(g, style.inside, isSelected ? 0x69D9EB : style.border);
	centred(style.points, 4, text(milestone.required, " ĐIỂM"));
	centred(mFont::tahoma_7_white, 19, shortened(milestone.name, 18));
	centred(style.state, 34, style.text);
}

void MarroJourneyScr::paintRow(mGraphics& g, const Card& row, int index) const
{
	const Goal& task = board().tasks.elementAt(index);
	const bool isDone = task.isDone();
	const int border = isDone ? 0x4EAF82 : 0x36536D;
	row.paint(g, isDone ? 0x142D2A : 0x152537, border);
	paintStripe(g, row, border);
	paintLine(g, row, 5, {isDone ? mFont::tahoma_7b_green : mFont::tahoma_7b_white, task.name},
			  {mFont::tahoma_7_yellow, text("+", task.points, " điểm")}, 11, 10);
	paintLine(g, row, 20, {mFont::tahoma_7_silver, shortened(task.description, 62)},
			  {mFont::tahoma_7_white,
			   isDone ? "HOÀN THÀNH" : text(amount(task.progress), "/", amount(task.target))},
			  11, 10);
	paintProgress(g, row.part(row.w - 136, 34, 120, 4), task.progress, task.target,
				  isDone ? 0x4EAF82 : 0x3A9BB7);
}

} // namespace vestarn
