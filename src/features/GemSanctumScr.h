#pragma once

#include "features/DungeonScr.h"

namespace vestarn {

/** Ten floors, each with a boss that leaves fragments of gems behind. */
class GemSanctumScr : public OnlyFeatureScr<GemSanctumScr, DungeonScr> {
public:
	GemSanctumScr();

private:
	enum Action { status, enter, leave, exchange };
	enum { overviewTab, floorsTab, exchangeTab, rankingTab };

	struct FloorData {
		int id;
		std::string name;
		std::int16_t bossTemplate;
		std::int64_t baseHp;
		int fragments;
		bool enabled;
	};
	struct RankData {
		std::string name;
		int floor, seconds;
		std::string finished;
	};

	void ask() override;
	void readAnswer(myReader& in) override;
	SoftKeys keys() override;
	Ref<Command> sends(const std::string& caption, Action action, int gem = 0);

	void tabChosen(int index) override;
	int rowCount() const override;
	int columns() const override;
	int rowTop(int index) const override;
	int rowHeight() const override;
	bool hasChoice() const override { return tab == exchangeTab && !gemIds_.isEmpty(); }

	MyVector<Fact> facts() const override;
	MyVector<Fact> overview() const;
	RowParts::Words remark() const override;
	std::string subtitle() const override;
	void paintRow(mGraphics& g, const Card& row, int index) const override;
	void paintFloor(mGraphics& g, const Card& row, const FloorData& floor) const;
	void paintGem(mGraphics& g, const Card& row, int index) const;
	void paintRank(mGraphics& g, const Card& row, int index) const;

	MyVector<FloorData> floors_;
	MyVector<RankData> ranking_;
	MyVector<std::int16_t> gemIds_;
	bool enabled_ = false;
	int minLevel_ = 0, attempts_ = 0, maxAttempts_ = 0, duration_ = 0;
	std::int64_t fragments_ = 0;
	int exchangeCost_ = 0;
	int chosenGem_ = 0; // stays while the player looks at another tab
};

} // namespace vestarn
