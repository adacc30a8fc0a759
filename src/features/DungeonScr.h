#pragma once

#include "features/FeatureScr.h"
#include "features/RowParts.h"

namespace vestarn {

/** A place to fight through: what it asks and gives stands on cards, the ranking of the week in rows. */
class DungeonScr : public FeatureScr {
public:
	void receive(int kind, myReader& in) override;
	void paint(mGraphics& g) override;

protected:
	struct Theme {
		std::string heading{};
		std::string loading{}, failure{};
		int chosenTab = 0x174657, chosenTabBorder = 0x3ABAD4;
		int leader = 0x173B45; // behind the first ones of a list
		int boss = 0xD34A48;   // what is left of its health
		int w = 620;
		bool comesForward = true;
	};
	DungeonScr(const Theme& theme, const MyVector<std::string>& tabs);

	/** The fight that is going on. */
	struct Fight {
		bool isOn = false;
		int stage = 0, totalStages = 0;
		Countdown remainingSeconds;
		std::string bossName;
		std::int64_t bossHp = 0, bossMaxHp = 0;
	};
	static Fight readFight(myReader& in);

	struct Fact {
		std::string title, value, note;
		bool showsBoss = false; // how much health it has left
	};

	struct Cards {
		MyVector<Fact> facts{};
		RowParts::Words remark{}; // below them
	};

	/** Of a page without rows. */
	virtual Cards cards() const = 0;

	/** Gives up the fight, and with it an attempt that counts. */
	Ref<Command> leaveKey(const std::string& caption, bool isForAll, std::function<void()> send);

	/** What the fights have brought, for whoever doesn't look when one ends. */
	virtual std::string result() const = 0;

	/** Right of the heading. */
	virtual std::string subtitle() const = 0;

	Card tabAt(int index) const override;
	int contentHeight() const override;
	void paintContent(mGraphics& g, const Card& content) const override;

	/** The background of a row; the first ones of a list stand out. */
	void paintPlace(mGraphics& g, const Card& row, bool isAhead) const;

	/** Minutes and seconds: 2:05. */
	static std::string formatTime(std::int64_t seconds);

	Fight fight;

private:
	int heightOf(const Fact& fact) const;
	bool isOnOneLine(const Fact& fact) const;
	void paintFact(mGraphics& g, const Card& card, const Fact& fact) const;

	const Theme theme_;
};

} // namespace vestarn
