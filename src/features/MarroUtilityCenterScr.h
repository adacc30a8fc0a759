/*
 * Holds the state and the page description of a tabbed screen for activities, auction, mail, seals
 * and prize wheels. The Own part of a page says which action fetches its contents, what paints
 * around its rows and how much height that takes. Answers fill the private fields, from which the
 * keys are built; the public static counters carry the last summary to code outside the class.
 */
#pragma once

#include "features/Pages.h"
#include "features/RowParts.h"

namespace vestarn {

/** The player's activities, mail and prizes. */
class MarroUtilityCenterScr : public OnlyFeatureScr<MarroUtilityCenterScr, Paged<MarroUtilityCenterScr>> {
	// These numbers go to the server, so an entry put in between would shift those after it:
	// listMails is 3 and buyForSeals is 9.
	enum Action {
		summary = 0,
		enterMarket = 2,
		listMails,
		claimMail,
		claimAllMails,
		showWheel,
		spin,
		listSeals,
		buyForSeals
	};
	struct Own {
		Action asks;                                                // for what it shows
		void (Me::*paint)(mGraphics& g, const Card& content) const; // around its rows
		int bareHeight;                                             // without rows
		int above = 0, below = 0;                                   // the rows
	};

public:
	using Page = PageOf<MarroUtilityCenterScr, Own>;
	static const Page pages[]; // in UtilityCenterPages.cpp
	MarroUtilityCenterScr();
	void receive(int kind, myReader& in) override;

	// What the last summary has told, and to whom; -1 before.
	static inline int SummaryPlayerId = -1;
	// 0 means none left, whereas -1 means not told yet; compare SummaryPlayerId with the own
	// character's id before using them.
	static inline int DailyRemaining = -1, DailyLimit = -1;
	static inline int DungeonRemaining = -1;

private:
	struct MailData {
		std::int64_t id;
		std::string sender, title, body, reward;
		bool claimed;
		std::string createdAt, expiresAt;
	};
	// Serves the wheel and the seal shop alike: wheel rows have cost 0, shop rows have weight 0.
	struct RewardData {
		int id;
		std::string label, reward;
		int weight;        // on the wheel
		std::int64_t cost; // in seals
	};

	void ask() override;
	void readAnswer(myReader& in) override;
	void readMails(myReader& in);
	void readWheel(myReader& in);
	void readWheelResult(myReader& in);
	void readBossShop(myReader& in);

	void opened() override;
	void tabChosen(int index) override;
	SoftKeys activityKeys();
	SoftKeys auctionKeys();
	SoftKeys mailKeys();
	SoftKeys sealsKeys();
	SoftKeys wheelKeys();
	Ref<Command> sends(const std::string& caption, Action action, std::int64_t id = 0);

	Card tabAt(int index) const override;
	std::string loadingText() const override;
	int rowTop(int index) const override;
	int contentHeight() const override;
	void paintAround(mGraphics& g, const Card& panel) const override;
	void paintContent(mGraphics& g, const Card& content) const override;
	void paintActivity(mGraphics& g, const Card& content) const;
	void paintAuction(mGraphics& g, const Card& content) const;
	void paintMailText(mGraphics& g, const Card& content) const;
	void paintSealsHead(mGraphics& g, const Card& content) const;
	void paintWheelHead(mGraphics& g, const Card& content) const;
	void paintMail(mGraphics& g, const Card& row, int index) const;
	void paintSealReward(mGraphics& g, const Card& row, int index) const;
	void paintWheelReward(mGraphics& g, const Card& row, int index) const;
	void paintReward(mGraphics& g, const Card& row, const RewardData& reward, bool isSelected,
					 const RowParts::Words& price, int letters) const;
	int getWheelPercent(int weight) const;

	int owner_ = -1;          // who has looked at it last
	// Kept after the request, so that a later ask() fetches the same contents again.
	Action wanted_ = summary; // what the contents are asked for with
	int dayLogin_ = 0, timeOnline_ = 0;
	int dailyLeft_ = 0, dailyMax_ = 0, dungeonsLeft_ = 0;
	int vipLevel_ = 0;
	std::string vipName_ = "Thường";
	std::int64_t bossSeals_ = 0;
	struct {
		int tickets = 0, spins = 0;
	} wheels_[2]; // the normal one, the one for VIPs
	bool freeNormal_ = false;
	// 0 or 1, the index into wheels_. The server's wheel answer sets it, not the key that asks for
	// the other wheel.
	int wheelType_ = 0;
	bool wheelAllowed_ = true;
	MyVector<MailData> mails_;
	MyVector<RewardData> wheelRewards_, bossRewards_;
};

} // namespace vestarn
