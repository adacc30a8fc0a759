#pragma once

#include "features/PowerPage.h"

namespace vestarn {

/** The bloodline that has awakened in the player, and the next one. */
class BloodlineScr : public PowerPage {
public:
	struct BloodlineData {
		int id = 0; // the level, also the number of its picture
		std::string name;
		int element = 0;
		int primaryColor = 0, secondaryColor = 0; // 0 for the usual ones
		int criticalPermille = 0;
		int accuracyPercent = 0, dodgePercent = 0, criticalDamagePercent = 0, chakraPercent = 0;
	};

	static BloodlineScr& gI();
	BloodlineScr();

	BloodlineData current, next;

private:
	void request(bool isUpgrade) const override;
	void readCurrent(myReader& in) override;
	void readNext(myReader& in) override;
	void finish(myReader& in) override;
	std::string nextName() const override { return next.name; }
	int level(bool isNext) const override { return (isNext ? next : current).id; }
	void paintCard(mGraphics& g, const Card& card, bool isNext, const std::string& label) const override;
	void paintMaxCard(mGraphics& g, const Card& card) const override;
};

} // namespace vestarn
