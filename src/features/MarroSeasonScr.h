/*
 * Holds the state of the season's screen: readAnswer fills it from one server message, and the
 * table in pages decides which of the three lists is shown.
 */
#pragma once

#include "features/Goal.h"
#include "features/Pages.h"
#include "features/RowParts.h"

namespace vestarn {

/** The season: its tasks, rewards and ranking. */
class MarroSeasonScr : public OnlyFeatureScr<MarroSeasonScr, Paged<MarroSeasonScr>> {
public:
	MarroSeasonScr();
	static const Page pages[];

private:
	// Filled by position in readAnswer, so the fields must stay in the order of the message.
	struct Milestone {
		int id;
		std::string name;
		int required;
		bool claimed, ready;
		std::int64_t yen, xu;
		int luong;
		std::string items;
	};
	struct Rank {
		int rank;
		std::string name;
		int score;
	};

	void ask() override;
	void readAnswer(myReader& in) override;
	Ref<Command> leftKey() override;
	SoftKeys milestoneKeys();
	std::string emptyText() const override;
	void paintAround(mGraphics& g, const Card& panel) const override;
	void paintTask(mGraphics& g, const Card& row, int index) const;
	void paintMilestone(mGraphics& g, const Card& row, int index) const;
	void paintRank(mGraphics& g, const Card& row, int index) const;

	// While false, name, score and countdown may still be those of an earlier season; only the
	// lists are emptied.
	bool active_ = false;
	int seasonId_ = 0;
	std::string name_, desc_;
	Countdown remaining_;
	int score_ = 0;
	MyVector<Goal> tasks_;
	MyVector<Milestone> milestones_;
	MyVector<Rank> ranks_;
};

} // namespace vestarn
