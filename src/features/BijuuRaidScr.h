#pragma once

#include "features/RaidScr.h"

namespace vestarn {

/** The daily raid on tailed beasts, where the damage of each member counts. */
class BijuuRaidScr : public OnlyFeatureScr<BijuuRaidScr, RaidScr> {
public:
	BijuuRaidScr();

private:
	void send(Action action) const override;
	PartyRow readMember(myReader& in) const override;
	RankRow readRank(myReader& in) const override;
	std::string stateOf(const PartyRow& member) const override;
	std::string subtitle() const override;
};

} // namespace vestarn
