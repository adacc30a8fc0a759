#pragma once

#include "features/FeatureScr.h"
#include "features/Goal.h"
#include "features/RowParts.h"

namespace vestarn {

/** The season: its tasks, rewards and ranking. */
class MarroSeasonScr : public OnlyFeatureScr<MarroSeasonScr> {
public:
	MarroSeasonScr();

private:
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

	/** What differs from page to page; a further one is a row more in the .cpp. */
	struct Page {
		const char* name;
		int (*rowCount)(const MarroSeasonScr& me);
		void (MarroSeasonScr::*paintRow)(mGraphics& g, const Card& row, int index) const;
		Ref<Command> (MarroSeasonScr::*key)() = nullptr; // for the selected row
	};
	static const Page pages[];

	void ask() override;
	void readAnswer(myReader& in) override;
	int rowCount() const override;
	SoftKeys keys() override;
	std::string emptyText() const override;
	void paintAround(mGraphics& g, const Card& panel) const override;
	void paintRow(mGraphics& g, const Card& row, int index) const override;
	void paintTask(mGraphics& g, const Card& row, int index) const;
	void paintMilestone(mGraphics& g, const Card& row, int index) const;
	void paintRank(mGraphics& g, const Card& row, int index) const;
	Ref<Command> claimKey();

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
