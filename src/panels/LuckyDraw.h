#pragma once

#include <cstdint>
#include <string>

#include "front/Scroll.h"
#include "panels/PagePanel.h"
#include "panels/TextBox.h"

namespace vestarn {

/** A draw in which players stake money. */
namespace LuckyDraw {

/** As the server describes it. */
struct Draw {
	std::string title;
	int time = 0; // seconds left
	std::string totalMoney{};
	int percentWin1 = 0;
	std::string percentWin2{}; // the digits behind the point
	int numPlayer = 0;
	std::string winnerInfo{};
	int typeLucky = 0;
	std::string myMoney{}; // empty before the player has joined
};

/** Opens it, or renews what it shows. */
void showLucky_Draw(const Draw& draw);

/** Asks the server for it. */
void domenuLucky_Draw();

/** What is left of so many seconds from then on: 05s, 12s, 01:15; empty in the last one. */
std::string getTimeCountDown(std::int64_t timeStart, int secondCount);

} // namespace LuckyDraw

/** The draw, which counts down and is renewed by the server. */
class LuckyDrawPanel : public PagePanel {
public:
	explicit LuckyDrawPanel(const LuckyDraw::Draw& draw) { show(draw); }
	void created() { update(); }
	void show(const LuckyDraw::Draw& draw);
	void update() override;
	void updateKeys() override;
	void paint(mGraphics& g) const override;
	SoftKeys softKeys() override;

protected:
	Card place() const override { return Panels::popup(175, 200); }
	Array<std::string> titles() const override { return {draw_.title}; }
	void closed() override;

private:
	Card textPlace() const;
	std::int64_t left() const; // milliseconds
	void refresh();
	void paintPercent(mGraphics& g) const;

	LuckyDraw::Draw draw_;
	std::int64_t timeStart_ = 0;
	std::string timeC_;
	MyVector<TextBox::Line> lines_;
	Scroll scroll_;
};

} // namespace vestarn
