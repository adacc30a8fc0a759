#pragma once

#include <string>

namespace vestarn {

namespace GameScr {

/** A draw in which players stake money, as the server describes it. */
struct LuckyDraw {
	std::string title;
	int time = 0; // seconds left
	std::string totalMoney;
	int percentWin1 = 0, percentWin2 = 0;
	int numPlayer = 0;
	std::string winnerInfo;
	int typeLucky = 0;
	std::string myMoney;
};

inline int typeLucky_Draw = 0; // of the one that is open

/** Opens it, or renews what it shows. */
void showLucky_Draw(const LuckyDraw& draw);

/** Cards to turn over. */
void openLuckySpin();

} // namespace GameScr
} // namespace vestarn
