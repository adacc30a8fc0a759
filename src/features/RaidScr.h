#pragma once

#include "features/DungeonScr.h"
#include "features/Pages.h"

namespace vestarn {

/** A raid of a party: the fight, who takes part, and the fastest parties of the week. */
class RaidScr : public Paged<RaidScr, DungeonScr> {
	struct Own {
		Cards (Me::*cards)() const; // without rows
	};

public:
	using Page = PageOf<RaidScr, Own>;
	static const Page pages[];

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
	RaidScr(const Theme& theme, const Texts& texts);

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
	void ask() final { send(status); }
	void readAnswer(myReader& in) final;
	Ref<Command> leftKey() final;
	SoftKeys fightKeys();
	bool hasChoice() const final { return false; }
	void paintMember(mGraphics& g, const Card& row, int index) const;
	void paintRank(mGraphics& g, const Card& row, int index) const;

	std::string result() const final;
	Cards cards() const final { return (this->*page().own.cards)(); }
	Cards overview() const;
	Cards noParty() const;
	Cards noRanking() const;
	RowParts::Words remark() const;

	const Texts texts_;

	MyVector<PartyRow> party_;
	MyVector<RankRow> ranking_;
	bool enabled_ = false;
	int minLevel_ = 0, minMembers_ = 0, maxMembers_ = 0;
	int attempts_ = 0, maxAttempts_ = 0, durationSeconds_ = 0;
	bool leader_ = false;
	int bestTime_ = 0, weeklyClears_ = 0;
	std::int64_t rewardYen_ = 0, rewardXu_ = 0, rewardLuong_ = 0;
	int rewardSeals_ = 0, rewardReputation_ = 0;
};

} // namespace vestarn
