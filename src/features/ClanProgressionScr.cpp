/*
 * Shows the clan's tasks and skills on two tabs and lets those with the right buy skill levels.
 * readAnswer replaces the rows with those from the server, and choosePeriod filters tasks_ into
 * visible_, which the first tab draws. The pages table gives each tab its row count, painter and
 * keys.
 */
#include "features/ClanProgressionScr.h"

#include "core/Text.h"
#include "features/RowParts.h"
#include "front/Command.h"
#include "net/Service.h"
#include "shell/mFont.h"

namespace vestarn {

using namespace RowParts;

// The first tab counts visible_, not tasks_, so that its row numbers fit what paintTask looks up.
const ClanProgressionScr::Page ClanProgressionScr::pages[] = {
	{.name = "NHIỆM VỤ & CỐNG HIẾN",
	 .keyHere = "Nhiệm vụ",
	 .rowCount = sizeOf<&Me::visible_>,
	 .paintRow = &Me::paintTask,
	 .own = {.hasPeriods = true}},
	{.name = "KỸ NĂNG BANG",
	 .keyHere = "Kỹ năng",
	 .rowCount = sizeOf<&Me::skills_>,
	 .paintRow = &Me::paintSkill,
	 .keys = &Me::skillKeys},
};

ClanProgressionScr::ClanProgressionScr()
	: OnlyFeatureScr({.title = "BANG HỘI 2.0",
					  .tabs = tabsOf(pages),
					  .loading = "Đang đồng bộ dữ liệu bang...",
					  .failure = "Không đọc được dữ liệu Bang Hội 2.0.",
					  .freeHeight = 30,
					  .listTop = 116,
					  .listBottom = 12,
					  .isChoiceKept = true})
{}

// The first number tells a plain question from a purchase, which skillKeys sends as 1 with the
// skill's id.
void ClanProgressionScr::ask() { Service::gI().requestClanProgression(0, 0); }

void ClanProgressionScr::opened()
{
	showTab(0);
	// Only the number is set here; the rows are filtered when readAnswer hands it to choosePeriod.
	period_ = today;
}

void ClanProgressionScr::readAnswer(myReader& in)
{
	hasClan_ = in.readBoolean();
	// Emptied before the early return, so that a player who has left the clan doesn't keep its
	// rows.
	tasks_ = visible_ = {};
	skills_ = {};
	if (!hasClan_)
		return;
	clanName_ = in.readUTF();
	clanLevel_ = in.readUnsignedByte();
	clanCoin_ = in.readLong();
	total_ = in.readLong();
	available_ = in.readLong();
	bank_ = in.readLong();
	tasks_ = readRows<Goal>(in, [&] { return readGoal(in, true); });
	leader_ = in.readBoolean();
	skills_ = readRows<Skill>(in, [&] {
		// The braces read from left to right, so the members of Skill must stay in the order of
		// the message.
		return Skill{in.readInt(), in.readUTF(),  in.readUTF(),  in.readUnsignedByte(), in.readUnsignedByte(),
					 in.readInt(), in.readLong(), in.readLong(), in.readBoolean()};
	});
	// Filters the new tasks by the period already chosen, so an answer doesn't turn the list back
	// to today.
	choosePeriod(period_);
}

void ClanProgressionScr::choosePeriod(int chosen)
{
	period_ = chosen;
	visible_ = rowsWhere(tasks_, [=](const Goal& task) { return task.period == chosen; });
}

SoftKeys ClanProgressionScr::skillKeys()
{
	const Skill& skill = skills_.elementAt(selected);
	// Without the right to upgrade, or while the skill isn't ready, there is no key at all.
	if (!leader_ || !skill.ready)
		return {};
	const std::string question = text("Nâng cấp ", skill.name, ". Gia tộc trả ", amount(skill.coin), " Xu · ",
									  amount(skill.points), " điểm. Bạn có muốn tiếp tục không?");
	// The id is copied, because skill refers into skills_, which a new answer may replace before
	// the player has replied.
	return {.center = requestAfter(question, "Nâng cấp",
								   [id = skill.id] { Service::gI().requestClanProgression(1, id); })};
}

// Both the painting and the touch test take the place from here, so they can't drift apart. It
// starts 161 from the right edge and is 145 wide, which leaves 16 free.
Card ClanProgressionScr::periodButton(const Card& panel) const
{
	return panel.part(panel.w - 161, 67, 145, 19);
}

bool ClanProgressionScr::clickAround(const Card& panel)
{
	// The same conditions under which the button is painted, so the skill tab doesn't react to a
	// touch there.
	if (!hasClan_ || !page().own.hasPeriods || !periodButton(panel).isTouched())
		return false;
	choosePeriod(period_ == today ? thisWeek : today);
	showTab(tab);
	return true;
}

// --- The picture ---

std::string ClanProgressionScr::emptyText() const
{
	return hasClan_ ? "Chưa có dữ liệu trong mục này." : "Bạn chưa gia nhập Gia tộc.";
}

void ClanProgressionScr::paintAround(mGraphics& g, const Card& panel) const
{
	// The clan's name and sums keep their old values when readAnswer finds no clan, so nothing
	// below may be painted then.
	if (!hasClan_)
		return list().centre(g, mFont::tahoma_7_silver, 45,
							 "Hãy dùng chức năng Gia tộc gốc để tạo hoặc xin gia nhập trước.");
	const Card summary = panel.part(10, 64, 0, 46);
	const std::string name = text(clanName_, " · Cấp ", clanLevel_);
	summary.paint(g, 0x14263A, 0x35556F);
	if (page().own.hasPeriods) {
		const Card button = periodButton(panel);
		button.paint(g, 0x234E68, 0x5CBED7);
		button.centre(g, mFont::tahoma_7b_yellow, 5,
					  period_ == today ? "NHIỆM VỤ HÔM NAY" : "NHIỆM VỤ TUẦN NÀY");
		paintLine(g, summary, 7, {mFont::tahoma_7b_white, name}, {}, 10, 160);
	} else {
		paintLine(g, summary, 7, {mFont::tahoma_7b_white, name},
				  {mFont::tahoma_7_silver,
				   leader_ ? "Bạn có quyền nâng kỹ năng" : "Chỉ Tộc trưởng/Tộc phó được nâng"},
				  10);
	}
	paintLine(
		g, summary, 28,
		{mFont::tahoma_7_silver, text("Quỹ ", amount(clanCoin_), " Xu · Điểm bang ", amount(bank_),
									  " · Cá nhân ", amount(total_), " (còn ", amount(available_), ")")},
		{}, 10);
}

void ClanProgressionScr::paintTask(mGraphics& g, const Card& row, int index) const
{
	paintBox(g, row, index == selected);
	paintGoal(g, row, visible_.elementAt(index), "cống hiến");
}

void ClanProgressionScr::paintSkill(mGraphics& g, const Card& row, int index) const
{
	const Skill& skill = skills_.elementAt(index);
	paintBox(g, row, index == selected);
	// The price is green once the skill can be bought, for members without the right to buy too.
	paintLine(g, row, 5, {mFont::tahoma_7b_white, text(skill.name, " · Cấp ", skill.level, "/", skill.max)},
			  {skill.ready ? mFont::tahoma_7b_green : mFont::tahoma_7_yellow,
			   text(amount(skill.coin), " Xu · ", amount(skill.points), " điểm")});
	paintLine(g, row, 21, {mFont::tahoma_7_silver, text(skill.desc, " · +", skill.bonus, "% mỗi cấp")});
}

} // namespace vestarn
