#pragma once

#include "features/Goal.h"
#include "features/Pages.h"

namespace vestarn {

/** What the clan has to do together, and the skills that it buys with it. */
class ClanProgressionScr : public OnlyFeatureScr<ClanProgressionScr, Paged<ClanProgressionScr>> {
	struct Own {
		bool hasPeriods = false; // a button above the list turns them
	};

public:
	using Page = PageOf<ClanProgressionScr, Own>;
	static const Page pages[];
	ClanProgressionScr();

private:
	enum Period { today = 1, thisWeek };

	struct Skill {
		int id;
		std::string name, desc;
		int level, max, bonus;
		std::int64_t coin, points;
		bool ready;
	};

	void ask() override;
	void readAnswer(myReader& in) override;
	void opened() override;
	SoftKeys skillKeys();

	Card periodButton(const Card& panel) const;
	bool clickAround(const Card& panel) override;
	void choosePeriod(int chosen);

	std::string emptyText() const override;
	void paintAround(mGraphics& g, const Card& panel) const override;
	void paintTask(mGraphics& g, const Card& row, int index) const;
	void paintSkill(mGraphics& g, const Card& row, int index) const;

	MyVector<Goal> tasks_, visible_; // all, and those of the period
	MyVector<Skill> skills_;
	int period_ = today;
	bool hasClan_ = false, leader_ = false;
	std::string clanName_;
	int clanLevel_ = 0;
	std::int64_t clanCoin_ = 0, bank_ = 0;
	std::int64_t total_ = 0, available_ = 0; // what the player has contributed
};

} // namespace vestarn
