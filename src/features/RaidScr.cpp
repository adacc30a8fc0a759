/*
 * Holds the state of a raid and shows it on three tabs: an overview in cards, the party and the
 * weekly ranking. readAnswer() replaces the whole state, and the table of pages then tells which
 * methods give the rows, cards and keys of the open tab. The captions come from texts_, so one
 * class serves raids that are worded differently. Commands only send a request; what is shown
 * changes with the next answer.
 */
#include "features/RaidScr.h"

#include "core/Text.h"
#include "front/Command.h"
#include "shell/mFont.h"

namespace vestarn {

using namespace RowParts;

// The order is that of the tabs, since the open tab is the index into this table and the
// constructor takes the names from it. A pitch of 35 with rows 31 high leaves 4 between them.
const RaidScr::Page RaidScr::pages[] = {
	{.name = "Tổng quan", .keys = &Me::fightKeys, .own = {&Me::overview}},
	{.name = "Tổ đội",
	 .rowCount = sizeOf<&Me::party_>,
	 .paintRow = &Me::paintMember,
	 .pitch = 35,
	 .rowHeight = 31,
	 .own = {&Me::noParty}},
	{.name = "BXH tuần",
	 .rowCount = sizeOf<&Me::ranking_>,
	 .paintRow = &Me::paintRank,
	 .pitch = 30,
	 .rowHeight = 27,
	 .own = {&Me::noRanking}},
};

RaidScr::RaidScr(const Theme& theme, const Texts& texts) : Paged(theme, tabsOf(pages)), texts_(texts) {}

void RaidScr::readAnswer(myReader& in)
{
	// Emptied first, so that rows of the answer before can't stand beside new numbers if reading
	// breaks off. The reads below follow the order of the answer and can't be swapped.
	party_ = {};
	ranking_ = {};
	enabled_ = in.readBoolean();
	minLevel_ = in.readUnsignedShort();
	minMembers_ = in.readUnsignedByte();
	maxMembers_ = in.readUnsignedByte();
	attempts_ = in.readUnsignedByte();
	maxAttempts_ = in.readUnsignedByte();
	durationSeconds_ = in.readUnsignedShort();
	leader_ = in.readBoolean();
	fight = readFight(in);
	bestTime_ = in.readInt();
	weeklyClears_ = in.readInt();
	rewardYen_ = in.readLong();
	rewardXu_ = in.readLong();
	rewardLuong_ = in.readLong();
	rewardSeals_ = in.readInt();
	rewardReputation_ = in.readInt();
	// The count is an argument, so it is read before the first row; one byte allows up to 255.
	party_ = readRows<PartyRow>(in, in.readUnsignedByte(), [&] { return readMember(in); });
	ranking_ = readRows<RankRow>(in, in.readUnsignedByte(), [&] { return readRank(in); });
}

// No page sets a left key, so this one is on all tabs, in place of the key to the next tab.
Ref<Command> RaidScr::leftKey()
{
	return request("Làm mới", [this] { send(status); });
}

SoftKeys RaidScr::fightKeys()
{
	// A running fight comes first: it can be left even when the raid has closed or no attempts
	// remain.
	if (fight.isOn)
		return {.center = leaveKey(texts_.leaveKey, leader_, [this] { send(leave); })};
	if (enabled_ && leader_ && attempts_ < maxAttempts_)
		return {.center = request(texts_.startKey, [this] { send(start); })};
	return {};
}

std::string RaidScr::result() const { return text(weeklyClears_, texts_.clears); }

// --- The cards ---

DungeonScr::Cards RaidScr::noParty() const
{
	return {.facts = {{"CHƯA CÓ TỔ ĐỘI", texts_.noParty, texts_.gather}}};
}

DungeonScr::Cards RaidScr::noRanking() const
{
	return {
		.facts = {{"BXH TUẦN ĐANG TRỐNG", texts_.noRanking, "Tổ đội hoàn thành nhanh nhất sẽ đứng đầu."}}};
}

DungeonScr::Cards RaidScr::overview() const
{
	// While a fight runs, the first card tells its stage and the time left, otherwise what is
	// needed to enter.
	const Fact state =
		fight.isOn
			? Fact{texts_.fighting,
				   text("Giai đoạn ", fight.stage, "/", fight.totalStages, " · ", fight.bossName),
				   text("Còn ", formatTime(fight.remainingSeconds.left())), true}
			: Fact{texts_.ready, text("Cần ", minMembers_, "-", maxMembers_, " người · cấp ", minLevel_, "+"),
				   text(texts_.limit, formatTime(durationSeconds_))};
	return {
		{state,
		 {texts_.attempts, text(attempts_, " / ", maxAttempts_),
		  attempts_ < maxAttempts_ ? "Mỗi thành viên đều phải còn lượt." : texts_.noAttempts},
		 {"THÀNH TÍCH TUẦN", text(weeklyClears_, texts_.clears),
		  bestTime_ <= 0 ? "Chưa có thời gian tốt nhất." : text("Nhanh nhất: ", formatTime(bestTime_))},
		 {texts_.reward,
		  text(amount(rewardYen_), " Yên · ", amount(rewardXu_), " Xu · ", amount(rewardLuong_), " Lượng"),
		  text(rewardSeals_, " Ấn Thủ Lĩnh · ", rewardReputation_, " Uy danh · ", texts_.rewardNote)}},
		remark()};
}

Words RaidScr::remark() const
{
	// A closed raid outweighs the hint about the leader, which is dropped during a fight, when
	// nothing is to be started.
	if (!enabled_)
		return {mFont::tahoma_7_red, texts_.closed};
	if (!leader_ && !fight.isOn)
		return {mFont::tahoma_7_silver, texts_.notLeader};
	return {};
}

// --- The rows ---

void RaidScr::paintMember(mGraphics& g, const Card& row, int index) const
{
	const PartyRow& member = party_.elementAt(index);
	// The first row is taken for the leader, so this relies on the order in which the party was
	// sent.
	paintPlace(g, row, index == 0);
	paintLine(g, row, 4,
			  {mFont::tahoma_7b_white, text(index == 0 ? "Đội trưởng · " : "Thành viên · ", member.name)},
			  {mFont::tahoma_7_yellow, stateOf(member)}, 8, 8);
	paintLine(g, row, 17, {mFont::tahoma_7_silver, text("Cấp ", member.level)}, {}, 8);
}

void RaidScr::paintRank(mGraphics& g, const Card& row, int index) const
{
	const RankRow& rank = ranking_.elementAt(index);
	// The place is the position in the list, not a number from the answer: index 0 reads "#1", and
	// the first three stand out. The other texts start at 35 to leave room for it.
	paintPlace(g, row, index < 3);
	row.left(g, mFont::tahoma_7b_yellow, 7, 7, text("#", index + 1));
	paintLine(g, row, 2, {mFont::tahoma_7b_white, rank.leader},
			  {mFont::tahoma_7_yellow, formatTime(rank.seconds)}, 35, 8);
	paintLine(g, row, 14, {mFont::tahoma_7_silver, shortened(rank.party, 52)},
			  {mFont::tahoma_7_silver, rank.finishedAt}, 35, 8);
}

} // namespace vestarn
