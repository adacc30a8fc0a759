#pragma once

#include "features/FeatureScr.h"
#include "features/RowParts.h"

namespace vestarn {

/** How far the own character has come: its realm of chakra, its reputation, its VIP level. */
class MarroProgressionScr : public OnlyFeatureScr<MarroProgressionScr> {
public:
	MarroProgressionScr();

private:
	/** The next level, or none, and what it needs. */
	struct Chakra {
		std::int8_t level = 0;
		std::string name;
		int hp = 0, mp = 0, exp = 0; // percent
		std::int64_t seconds = 0, leaders = 0;
		bool hasNext = false;
		std::string nextName{};
		std::int64_t needMinutes = 0, needLeaders = 0, needReputation = 0;
	};
	struct Reputation {
		std::int8_t level = 0;
		std::string name;
		std::int64_t total = 0, available = 0;
		bool hasNext = false;
		std::string nextName{};
		std::int64_t needTotal = 0;
	};
	struct Vip {
		std::int8_t level = 0;
		std::string name;
		int exp = 0, daily = 0, dungeon = 0, teleport = 0;
		bool map = false;
		std::int64_t expiresAt = 0, totalRecharge = 0;
		bool hasNext = false;
		std::string nextName{};
		std::int64_t nextRecharge = 0;
	};

	void ask() override;
	void readAnswer(myReader& in) override;
	static Chakra readChakra(myReader& in);
	static Reputation readReputation(myReader& in);
	static Vip readVip(myReader& in);
	Ref<Command> constantKey() override;
	SoftKeys keys() override;

	// Three cards share the height that there is; on a low screen one scrolls to the last.
	int cardHeight() const;
	int contentHeight() const override;
	void paintContent(mGraphics& g, const Card& content) const override;
	void paintChakra(mGraphics& g, const Card& card) const;
	void paintReputation(mGraphics& g, const Card& card) const;
	void paintVip(mGraphics& g, const Card& card) const;

	Chakra chakra_;
	Reputation reputation_;
	Vip vip_;
};

} // namespace vestarn
