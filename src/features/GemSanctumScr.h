/*
 * Declares the gem dungeon's screen: its tabs, the records of one server answer, and the actions
 * its keys send. Own adds to a page what this screen needs beyond the general fields, and page()
 * leads the overrides to it. The lists and numbers are replaced by readAnswer, while the chosen
 * gem is the player's and outlives a change of tab.
 */
#pragma once

#include "features/DungeonScr.h"
#include "features/Pages.h"

namespace vestarn {

/** Ten floors, each with a boss that leaves fragments of gems behind. */
class GemSanctumScr : public OnlyFeatureScr<GemSanctumScr, Paged<GemSanctumScr, DungeonScr>> {
	struct Own {
		Cards (Me::*cards)() const = nullptr; // without rows
		bool isShop = false;
	};

public:
	using Page = PageOf<GemSanctumScr, Own>;
	static const Page pages[];
	GemSanctumScr();

private:
	// The values go to the server as 0 to 3 in this order, so inserting or moving one changes what
	// the keys mean there.
	enum Action { status, enter, leave, exchange };

	// Filled by position from the message: fields must stay in the order in which readAnswer reads
	// them.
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
	Ref<Command> leftKey() override { return sends("Làm mới", status); }
	SoftKeys fightKeys();
	SoftKeys exchangeKeys();
	Ref<Command> sends(const std::string& caption, Action action, int gem = 0);

	void tabChosen(int index) override;
	int floorColumns() const;
	// Rows can be chosen in the shop alone, and not while it is empty.
	bool hasChoice() const override { return page().own.isShop && !gemIds_.isEmpty(); }

	Cards cards() const override;
	Cards overview() const;
	Cards noRanking() const;
	std::string result() const override;
	std::string subtitle() const override;
	void paintFloor(mGraphics& g, const Card& row, int index) const;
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
