/*
 * Fits the shared raid screen to the weekly raid: the constructor supplies its colours and
 * wording, and the overrides pass on the player's action and read the rows of the party and the
 * ranking.
 */
#include "features/AkatsukiRaidScr.h"

#include "core/Text.h"
#include "net/Service.h"

namespace vestarn {

AkatsukiRaidScr::AkatsukiRaidScr()
	: OnlyFeatureScr({.heading = "ĐẠI CHIẾN AKATSUKI",
					  .loading = "Đang triệu tập đội hình...",
					  .failure = "Không đọc được Đại chiến Akatsuki.",
					  .chosenTab = 0x4A1820,
					  .chosenTabBorder = 0xD64D58,
					  .leader = 0x3A1B24,
					  .boss = 0xB8323E},
					 {
						 .startKey = "Xuất chiến",
						 .leaveKey = "Rời trận",
						 .fighting = "CHIẾN DỊCH ĐANG DIỄN RA",
						 .ready = "SẴN SÀNG ĐỘT KÍCH",
						 .limit = "Tối đa ",
						 .attempts = "LƯỢT TRONG TUẦN",
						 .noAttempts = "Bạn đã dùng hết lượt tuần này.",
						 .clears = " lần chiến thắng",
						 .reward = "PHẦN THƯỞNG CỐ ĐỊNH",
						 .rewardNote = "gửi qua Hộp thư.",
						 .closed = "Chiến dịch đang tạm đóng.",
						 .notLeader = "Chỉ đội trưởng có thể mở chiến dịch.",
						 .noParty = "Hãy lập đội trước khi xuất chiến.",
						 .gather = "Các thành viên phải đứng cùng khu vực.",
						 .noRanking = "Chưa có tổ đội đẩy lùi Akatsuki.",
					 })
{}

void AkatsukiRaidScr::send(Action action) const { Service::gI().requestAkatsukiRaid(action); }

RaidScr::PartyRow AkatsukiRaidScr::readMember(myReader& in) const
{
	// Initializers in braces run from left to right, so the name is read before the number. This
	// raid's rows bring no damage.
	return {in.readUTF(), in.readUnsignedShort()};
}

RaidScr::RankRow AkatsukiRaidScr::readRank(myReader& in) const
{
	// The reads must keep the order of the message: two texts, a number, a text.
	return {in.readUTF(), in.readUTF(), in.readInt(), in.readUTF()};
}

std::string AkatsukiRaidScr::subtitle() const
{
	// The number of leaders is taken from the fight's data, not fixed in the text.
	return text("Chiến dịch Zizudo · ", fight.totalStages, " thủ lĩnh · quà cố định");
}

} // namespace vestarn
