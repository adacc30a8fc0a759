/*
 * Lists achievements by category and lets the player claim a reward or show a badge. readAnswer
 * keeps the full list, filter copies the current tab's rows into a second one, and selection, keys
 * and painting work on that copy alone. So filter has to run after a new answer and after a change
 * of tab. What a row offers follows from its progress and two flags sent by the server, and
 * nothing is changed here when a key is pressed.
 */
#include "features/MarroAchievementScr.h"

#include "core/Text.h"
#include "features/RowParts.h"
#include "front/Command.h"
#include "net/Service.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

using namespace RowParts;

MarroAchievementScr::MarroAchievementScr()
	: OnlyFeatureScr({.title = "SỔ TAY THÀNH TỰU MARRO",
					  .tabs = {"Tất cả", "Chiến đấu", "Phiêu lưu", "Trưởng thành", "Sưu tập"},
					  .loading = "Đang tổng hợp hành trình Marro...",
					  .failure = "Không đọc được Sổ Tay Thành Tựu.",
					  .w = 760,
					  .h = 550,
					  .inside = 0x0D1824,
					  .titleBar = 0x173D58,
					  .tabHeight = 22,
					  .listTop = 78,
					  .listBottom = 54,
					  .pitch = 46,
					  .rowHeight = 42,
					  .dragStep = 22})
{}

void MarroAchievementScr::ask() { Service::gI().requestMarroAchievement(0, 0); }

void MarroAchievementScr::readAnswer(myReader& in)
{
	// The number of rows comes first in the message but the rows come last, so it is kept while
	// the values between are read.
	const int count = in.readUnsignedShort();
	claimedCount_ = in.readUnsignedShort();
	// Not used, but its four bytes must be consumed before the rows.
	in.readInt();
	// Fifteen values by position: the braces read them from left to right, in the order of Row's
	// fields.
	rows_ = readRows<Row>(in, count, [&] {
		return Row{in.readInt(),  in.readUnsignedByte(), in.readUTF(),     in.readUTF(),     in.readUTF(),
				   in.readLong(), in.readLong(),         in.readBoolean(), in.readBoolean(), in.readLong(),
				   in.readLong(), in.readInt(),          in.readInt(),     in.readUTF(),     in.readInt()};
	});
	filter();
}

void MarroAchievementScr::tabChosen(int index)
{
	// filter needs the new tab, so the switch comes first.
	showTab(index);
	filter();
}

/** The first tab shows all, the others one category each. */
void MarroAchievementScr::filter()
{
	// Tab numbers double as category numbers: tab 2 shows category 2. Reordering the captions
	// would mismatch them.
	visible_ = rowsWhere(rows_, [&](const Row& row) { return tab == 0 || row.category == tab; });
}

SoftKeys MarroAchievementScr::keys()
{
	const auto sends = [](int action, int id) {
		return [=] { Service::gI().requestMarroAchievement(action, id); };
	};
	// Action 0 asks again, 1 claims and 2 shows a badge. Refreshing stays possible when the tab
	// has no rows.
	SoftKeys keys{.left = request("Làm mới", sends(0, 0))};
	if (!visible_.has(selected))
		return keys;
	const Row& chosen = visible_.elementAt(selected);
	// Claiming comes first. The badge can be shown once the reward is claimed, if there is one and
	// it isn't showing already, so a row offers one of the two or neither.
	if (!chosen.claimed && chosen.isComplete())
		keys.center = request("Nhận thưởng", sends(1, chosen.id));
	else if (chosen.claimed && !chosen.badge.empty() && !chosen.selectedBadge)
		keys.center = request("Trưng huy hiệu", sends(2, chosen.id));
	return keys;
}

void MarroAchievementScr::paintAround(mGraphics& g, const Card& panel) const
{
	// Counts over the whole list, whatever the tab shows.
	panel.centre(g, mFont::tahoma_7_silver, 61,
				 text("Đã nhận ", claimedCount_, "/", rows_.size(),
					  " mốc · tiến trình được đồng bộ từ dữ liệu hiện tại"));
	if (!isShowing() || !visible_.has(selected))
		return;
	const Row& chosen = visible_.elementAt(selected);
	// The strip starts 50 above the panel's lower edge and is 40 high, which leaves 10 below it.
	// It describes the selected row.
	Card details = panel.part(10, panel.h - 50, 0, 40);
	g.setColor(0x172638);
	g.fillRect(details.x, details.y, details.w, details.h);
	// A badge without a colour of its own, sent as 0 or less, gets the default blue.
	const int color = chosen.badgeColor > 0 ? chosen.badgeColor : 0x55C7DF;
	paintStripe(g, details, color);
	if (!chosen.badge.empty()) {
		const Card badge = details.part(details.w - 118, 8, 105, 25);
		badge.paint(g, color, 0xE8F4FF);
		badge.centre(g, mFont::tahoma_7b_white, 7, chosen.badge);
		// Narrowed after the badge has been placed, so that the two lines below stop before it.
		details.w -= 118;
	}
	paintLine(g, details, 5,
			  {mFont::tahoma_7b_white,
			   text(chosen.metric, ": ", amount(chosen.progress), "/", amount(chosen.target))});
	paintLine(g, details, 21,
			  {mFont::tahoma_7_silver, text("Quà: ", amount(chosen.yen), " Yên · ", amount(chosen.xu),
											" Xu · ", chosen.luong, " Lượng · ", chosen.fragments, " Mảnh")});
}

void MarroAchievementScr::paintRow(mGraphics& g, const Card& row, int index) const
{
	struct Style {
		int inside, border, bar;
		// A reference, so it must be bound to one of the lasting fonts and not to a temporary.
		const Ref<mFont>& name;
		Words state;
	};
	const Row& shown = visible_.elementAt(index);
	// Claimed is tested first because a claimed row is normally complete too, and would otherwise
	// look as if its reward were still waiting.
	const Style style =
		shown.claimed ? Style{0x142C2B,
							  0x4FAF83,
							  0x4FAF83,
							  mFont::tahoma_7b_green,
							  {mFont::tahoma_7_green, shown.selectedBadge ? "ĐANG TRƯNG" : "ĐÃ NHẬN"}}
		: shown.isComplete()
			? Style{0x152537,
					0xD9A63E,
					0xD9A63E,
					mFont::tahoma_7b_yellow,
					{mFont::tahoma_7b_yellow, "NHẬN ĐƯỢC"}}
			: Style{0x152537,
					0x36536D,
					0x3A9BB7,
					mFont::tahoma_7b_white,
					{mFont::tahoma_7_white, text(amount(shown.progress), "/", amount(shown.target))}};
	// Selection replaces the inside and the border, while the name, state and bar keep the colours
	// of the row's state.
	const int border = index == selected ? 0x5ED5E8 : style.border;
	row.paint(g, index == selected ? 0x234F68 : style.inside, border);
	paintStripe(g, row, border);
	paintLine(g, row, 5, {style.name, shown.name}, style.state, 11, 10);
	// The text stops 134 from the right edge and the bar begins at 126, so they don't touch.
	paintLine(g, row, 22, {mFont::tahoma_7_silver, shortened(shown.description, 58)}, {}, 11, 134);
	paintProgress(g, row.part(row.w - 126, 25, 116, 5), shown.progress, shown.target, style.bar);
}

} // namespace vestarn
