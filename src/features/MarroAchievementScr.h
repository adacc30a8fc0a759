#pragma once

#include "features/FeatureScr.h"

namespace vestarn {

/** The book of achievements: rewards to claim, and a badge to show. */
class MarroAchievementScr : public OnlyFeatureScr<MarroAchievementScr> {
public:
	MarroAchievementScr();

private:
	struct Row {
		int id, category;
		std::string name, description, metric;
		std::int64_t progress, target;
		bool claimed, selectedBadge;
		std::int64_t yen, xu;
		int luong, fragments;
		std::string badge;
		int badgeColor;

		bool isComplete() const { return progress >= target; }
	};

	void ask() override;
	void readAnswer(myReader& in) override;
	void tabChosen(int index) override;
	int rowCount() const override { return visible_.size(); }
	SoftKeys keys() override;
	void paintAround(mGraphics& g, const Card& panel) const override;
	void paintRow(mGraphics& g, const Card& row, int index) const override;
	void filter();

	int claimedCount_ = 0;
	MyVector<Row> rows_, visible_; // those of the tab
};

} // namespace vestarn
