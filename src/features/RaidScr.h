#pragma once

#include "features/DungeonScr.h"

namespace vestarn {

/** A raid of a party: the fight, who takes part, and the fastest parties of the week. */
class RaidScr : public DungeonScr {
protected:
	enum Action { status, start, leave };

	/** How one raid speaks of itself, apart from the other. */
	struct Texts {
		const char *startKey, *leaveKey;
		const char *fighting, *ready, *limit; // the first card
		const char *attempts, *noAttempts;
		const char *clears, *reward, *rewardNote;
		const char *closed, *notLeader;
		const char *noParty, *gather;
		const char* noRanking;
	};
	RaidScr(const Theme& theme, const Texts& texts) : DungeonScr(theme), texts_(texts) {}

	struct PartyRow {
		std::string name;
		int level;
		std::int64_t damage = 0;
	};
	struct RankRow {
		std::string leader, party;
		int seconds;
		std::string finishedAt{};
	};

	virtual void send(Action action) const = 0;
	virtual PartyRow readMember(myReader& in) const = 0;
	virtual RankRow readRank(myReader& in) const = 0;

	/** What a member has done so far, or that it is ready. */
	virtual std::string stateOf(const PartyRow& member) const = 0;

private:
	enum { overviewTab, partyTab, rankingTab };

	void ask() final { send(status); }
	void readAnswer(myReader& in) final;
	SoftKeys keys() final;
	int rowCount() const final;
	int rowTop(int index) const final;
	int rowHeight() const final;
	bool hasChoice() const final { return false; }
	void paintRow(mGraphics& g, const Card& row, int index) const final;

	MyVector<Fact> facts() const final;
	MyVector<Fact> overview() const;
	RowParts::Words remark() const final;

	const Texts texts_;

	MyVector<PartyRow> party;
	MyVector<RankRow> ranking;
	bool enabled = false;
	int minLevel = 0, minMembers = 0, maxMembers = 0;
	int attempts = 0, maxAttempts = 0, durationSeconds = 0;
	bool leader = false;
	int bestTime = 0, weeklyClears = 0;
	std::int64_t rewardYen = 0, rewardXu = 0, rewardLuong = 0;
	int rewardSeals = 0, rewardReputation = 0;
};

} // namespace vestarn
