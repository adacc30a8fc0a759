#pragma once

#include "features/Goal.h"
#include "features/Pages.h"
#include "features/RowParts.h"

namespace vestarn {

/** The tasks of the day and of the week, whose points lead to rewards. */
class MarroJourneyScr : public OnlyFeatureScr<MarroJourneyScr, Paged<MarroJourneyScr>> {
public:
	MarroJourneyScr();
	static const Page pages[]; // a board each; another kind of page brings its own rows

private:
	struct Milestone {
		int id, period;
		std::string name;
		int required;
		bool claimed, ready;
		std::int64_t yen, xu;
		int luong, fragments;
		std::string items;
	};
	struct Board {
		int points = 0;
		Countdown reset;
		MyVector<Goal> tasks;
		MyVector<Milestone> milestones;
	};

	void ask() override;
	void readAnswer(myReader& in) override;
	void opened() override { showTab(tab); }
	void tabChosen(int index) override;
	int rowCount() const override { return board().tasks.size(); }
	bool hasChoice() const override { return false; }
	bool clickAround(const Card& panel) override;
	SoftKeys keys() override;
	void paintAround(mGraphics& g, const Card& panel) const override;
	void paintRow(mGraphics& g, const Card& row, int index) const override;
	void paintMilestone(mGraphics& g, const Card& card, const Milestone& milestone, bool isSelected) const;

	const Board& board() const { return boards_[tab]; }
	Card milestoneAt(const Card& panel, int index) const;

	Board boards_[2]; // the day, the week
	int selectedMilestone_ = 0;
};

} // namespace vestarn
