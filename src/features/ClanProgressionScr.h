#pragma once

#include "features/FeatureScr.h"
#include "features/Goal.h"

namespace vestarn {

/** What the clan has to do together, and the skills that it buys with it. */
class ClanProgressionScr : public OnlyFeatureScr<ClanProgressionScr> {
public:
	ClanProgressionScr();

private:
	enum { tasksTab, skillsTab };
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
	int rowCount() const override;
	SoftKeys keys() override;

	Card periodButton(const Card& panel) const;
	bool clickAround(const Card& panel) override;
	void choosePeriod(int chosen);

	std::string emptyText() const override;
	void paintAround(mGraphics& g, const Card& panel) const override;
	void paintRow(mGraphics& g, const Card& row, int index) const override;
	void paintSkill(mGraphics& g, const Card& row, const Skill& skill) const;

	MyVector<Goal> tasks, visible; // all, and those of the period
	MyVector<Skill> skills;
	int period = today;
	bool hasClan = false, leader = false;
	std::string clanName;
	int clanLevel = 0;
	std::int64_t clanCoin = 0, bank = 0;
	std::int64_t total = 0, available = 0; // what the player has contributed
};

} // namespace vestarn
