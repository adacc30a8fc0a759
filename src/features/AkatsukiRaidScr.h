#pragma once

#include "features/RaidScr.h"

namespace vestarn {

/** The weekly raid on a row of leaders. */
class AkatsukiRaidScr : public OnlyFeatureScr<AkatsukiRaidScr, RaidScr> {
public:
	AkatsukiRaidScr();

private:
	void send(Action action) const override;
	PartyRow readMember(myReader& in) const override;
	RankRow readRank(myReader& in) const override;
	std::string stateOf(const PartyRow& member) const override { return "Sẵn sàng"; }
	std::string subtitle() const override;
};

} // namespace vestarn
