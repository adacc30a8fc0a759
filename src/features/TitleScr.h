#pragma once

#include <array>

#include "features/PowerPage.h"

namespace vestarn {

/** The title that the player holds, and the next one. */
class TitleScr : public PowerPage {
public:
	struct TitleData {
		int id = 0; // the level, also the number of its badge
		std::string name;
		int style = 0;
		std::array<int, 6> stats{}; // hundredths of a percent
	};

	static TitleScr& gI();
	TitleScr();

	TitleData current, next;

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
