#include "features/ClanProgressionScr.h"

#include "core/Text.h"
#include "features/RowParts.h"
#include "front/Command.h"
#include "net/Service.h"

namespace vestarn {

using namespace RowParts;

ClanProgressionScr::ClanProgressionScr()
	: OnlyFeatureScr({.title = "BANG HỘI 2.0",
					  .tabs = {"NHIỆM VỤ & CỐNG HIẾN", "KỸ NĂNG BANG"},
					  .loading = "Đang đồng bộ dữ liệu bang...",
					  .failure = "Không đọc được dữ liệu Bang Hội 2.0.",
					  .freeHeight = 30,
					  .listTop = 116,
					  .listBottom = 12,
					  .isChoiceKept = true})
{}

void ClanProgressionScr::ask() { Service::gI().requestClanProgression(0, 0); }

void ClanProgressionScr::opened()
{
	showTab(tasksTab);
	period_ = today;
}

void ClanProgressionScr::readAnswer(myReader& in)
{
	hasClan_ = in.readBoolean();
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
		return Skill{in.readInt(), in.readUTF(),  in.readUTF(),  in.readUnsignedByte(), in.readUnsignedByte(),
					 in.readInt(), in.readLong(), in.readLong(), in.readBoolean()};
	});
	choosePeriod(period_);
}

void ClanProgressionScr::choosePeriod(int chosen)
{
	period_ = chosen;
	visible_ = rowsWhere(tasks_, [=](const Goal& task) { return task.period == chosen; });
}

int ClanProgressionScr::rowCount() const { return tab == tasksTab ? visible_.size() : skills_.size(); }

SoftKeys ClanProgressionScr::keys()
{
	SoftKeys keys{.left = nextTab(tab == tasksTab ? "Kỹ năng" : "Nhiệm vụ")};
	if (const Skill& skill = skills_.elementAt(selected); tab == skillsTab && leader_ && skill.ready)
		keys.center = request("Nâng cấp", [id = skill.id] { Service::gI().requestClanProgression(1, id); });
	return keys;
}

Card ClanProgressionScr::periodButton(const Card& panel) const
{
	return panel.part(panel.w - 161, 67, 145, 19);
}

bool ClanProgressionScr::clickAround(const Card& panel)
{
	if (!hasClan_ || tab != tasksTab || !periodButton(panel).isTouched())
		return false;
	choosePeriod(period_ == today ? thisWeek : today);
	showTab(tasksTab);
	return true;
}

// --- The picture ---

std::string ClanProgressionScr::emptyText() const
{
	return hasClan_ ? "Chưa có dữ liệu trong mục này." : "Bạn chưa gia nhập Gia tộc.";
}

void ClanProgressionScr::paintAround(mGraphics& g, const Card& panel) const
{
	if (!hasClan_)
		return list().centre(g, mFont::tahoma_7_silver, 45,
							 "Hãy dùng chức năng Gia tộc gốc để tạo hoặc xin gia nhập trước.");
	const Card summary = panel.part(10, 64, 0, 46);
	const std::string name = text(clanName_, " · Cấp ", clanLevel_);
	summary.paint(g, 0x14263A, 0x35556F);
	if (tab == tasksTab) {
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

void ClanProgressionScr::paintRow(mGraphics& g, const Card& row, int index) const
{
	paintBox(g, row, index == selected);
	if (tab == tasksTab)
		paintGoal(g, row, visible_.elementAt(index), "cống hiến");
	else
		paintSkill(g, row, skills_.elementAt(index));
}

void ClanProgressionScr::paintSkill(mGraphics& g, const Card& row, const Skill& skill) const
{
	paintLine(g, row, 5, {mFont::tahoma_7b_white, text(skill.name, " · Cấp ", skill.level, "/", skill.max)},
			  {skill.ready ? mFont::tahoma_7b_green : mFont::tahoma_7_yellow,
			   text(amount(skill.coin), " Xu · ", amount(skill.points), " điểm")});
	paintLine(g, row, 21, {mFont::tahoma_7_silver, text(skill.desc, " · +", skill.bonus, "% mỗi cấp")});
}

} // namespace vestarn
