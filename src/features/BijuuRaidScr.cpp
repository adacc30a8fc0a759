/*
 * Fits the shared raid screen to the daily raid: the constructor supplies its wording, and the
 * overrides pass on the player's action and read the rows. Here a party row also brings the
 * member's damage, which stateOf turns into the text beside the member.
 */
#include "features/BijuuRaidScr.h"

#include "core/Text.h"
#include "net/Service.h"

namespace vestarn {

BijuuRaidScr::BijuuRaidScr()
	: OnlyFeatureScr({.heading = "ĐẠI CHIẾN VĨ THÚ",
					  .loading = "Đang gọi đội hình...",
					  .failure = "Không đọc được Đại chiến Vĩ thú.",
					  .comesForward = false},
					 {
						 .startKey = "Mở raid",
						 .leaveKey = "Rời raid",
						 .fighting = "TRẬN CHIẾN ĐANG DIỄN RA",
						 .ready = "SẴN SÀNG XUẤT TRẬN",
						 .limit = "Thời gian tối đa ",
						 .attempts = "LƯỢT HÔM NAY",
						 .noAttempts = "Bạn đã dùng hết lượt.",
						 .clears = " lần vượt ải",
						 .reward = "PHẦN THƯỞNG CƠ BẢN",
						 .rewardNote = "có thưởng thêm cho đóng góp cao.",
						 .closed = "Ải đang tạm đóng.",
						 .notLeader = "Chỉ đội trưởng có thể mở raid.",
						 .noParty = "Hãy lập đội trước khi mở raid.",
						 .gather = "Tất cả thành viên phải đứng cùng khu vực.",
						 .noRanking = "Chưa có tổ đội vượt ải.",
					 })
{}

void BijuuRaidScr::send(Action action) const { Service::gI().requestBijuuRaid(action); }

RaidScr::PartyRow BijuuRaidScr::readMember(myReader& in) const
{
	// Read from left to right, as braces guarantee; the damage comes last.
	return {in.readUTF(), in.readUnsignedShort(), in.readLong()};
}

RaidScr::RankRow BijuuRaidScr::readRank(myReader& in) const
{
	// Only three fields are filled here, because a value that the page doesn't keep stands before
	// the time.
	RankRow rank{in.readUTF(), in.readUTF(), in.readInt()};
	// Must still be read, or the next readUTF would start at the wrong place.
	in.readLong(); // the damage of the whole party
	rank.finishedAt = in.readUTF();
	return rank;
}

std::string BijuuRaidScr::stateOf(const PartyRow& member) const
{
	return text(RowParts::amount(member.damage), " sát thương");
}

std::string BijuuRaidScr::subtitle() const { return "Phó bản tổ đội · 3 giai đoạn · quà gửi qua Hộp thư"; }

} // namespace vestarn
