#pragma once

#include <array>

#include "features/PowerPage.h"

namespace vestarn {

struct TitleData {
	int id = 0; // the level, also the number of its badge
	std::string name;
	int style = 0;
	std::array<int, 6> stats{}; // hundredths of a percent
};

/** The title that the player holds, and the next one. */
class TitleScr : public LevelPage<TitleScr, TitleData> {
public:
	TitleScr();

private:
	void request(bool isUpgrade) const override;
	TitleData readLevel(myReader& in) const override;
	void finish(myReader& in) override;
	void paintCard(mGraphics& g, const Card& card, bool isNext, const std::string& label) const override;
	void paintMaxCard(mGraphics& g, const Card& card) const override;
};

} // namespace vestarn
