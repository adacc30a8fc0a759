#pragma once

#include "features/PowerPage.h"

namespace vestarn {

struct TreasureData {
	int id = 0; // the level, also which beast it is
	std::string name;
	std::int64_t trueDamage = 0;
	int cooldownMs = 0;
	int pvePercent = 0, pvpPercent = 0;
};

/** The tailed beast that the player holds, and the next one. */
class TreasureScr : public LevelPage<TreasureScr, TreasureData> {
public:
	TreasureScr();

private:
	void request(bool isUpgrade) const override;
	TreasureData readLevel(myReader& in) const override;
	void finish(myReader& in) override;
	void paintCard(mGraphics& g, const Card& card, bool isNext, const std::string& label) const override;
	void paintMaxCard(mGraphics& g, const Card& card) const override;
	SoftKeys keys() override;

	std::string leechInfo_;
};

} // namespace vestarn
