#pragma once

#include "features/PowerPage.h"

namespace vestarn {

/** The tailed beast that the player holds, and the next one. */
class TreasureScr : public PowerPage {
public:
	struct TreasureData {
		int id = 0; // the level, also which beast it is
		std::string name;
		std::int64_t trueDamage = 0;
		int cooldownMs = 0;
		int pvePercent = 0, pvpPercent = 0;
	};

	static TreasureScr& gI();
	TreasureScr();

	TreasureData current, next;
	std::string leechInfo = "Chưa có thông tin hút HP/MP từ server.";

private:
	void request(bool isUpgrade) const override;
	void readCurrent(myReader& in) override;
	void readNext(myReader& in) override;
	void finish(myReader& in) override;
	std::string nextName() const override { return next.name; }
	int level(bool isNext) const override { return (isNext ? next : current).id; }
	void paintCard(mGraphics& g, const Card& card, bool isNext, const std::string& label) const override;
	void paintMaxCard(mGraphics& g, const Card& card) const override;
	SoftKeys keys() override;
};

} // namespace vestarn
