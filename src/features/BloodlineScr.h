#pragma once

#include "features/PowerPage.h"

namespace vestarn {

struct BloodlineData {
	int id = 0; // the level, also the number of its picture
	std::string name;
	int element = 0;
	int primaryColor = 0, secondaryColor = 0; // 0 for the usual ones
	int criticalPermille = 0;
	int accuracyPercent = 0, dodgePercent = 0, criticalDamagePercent = 0, chakraPercent = 0;
};

/** The bloodline that has awakened in the player, and the next one. */
class BloodlineScr : public LevelPage<BloodlineScr, BloodlineData> {
public:
	BloodlineScr();

private:
	void request(bool isUpgrade) const override;
	BloodlineData readLevel(myReader& in) const override;
	void finish(myReader& in) override;
	void paintCard(mGraphics& g, const Card& card, bool isNext, const std::string& label) const override;
	void paintMaxCard(mGraphics& g, const Card& card) const override;
};

} // namespace vestarn
