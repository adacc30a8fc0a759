/*
 * Checks what the bots for trading, upgrading, storing, flipping cards and betting do with the
 * goods of one character. A second, scripted client plays the partner by sending raw messages,
 * while the simulated player runs the real client. Settings are written into shared variables
 * first and then armed; after that the bots act by themselves as time passes. The tests compare
 * what this client has sent with what is left in the bag, and also look for things that must not
 * happen.
 */
#include <algorithm>

#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "itempanels/TradePanel.h"
#include "practice/ScriptedClient.h"
#include "support/Player.h"
#include "world/TileMap.h"

/** Items and money are at stake: what the bots of a client do with them, and with whom. */
namespace vestarn {
namespace {

using namespace MultiClientAutomation;
using AutoActivityManager::findBagItem;

constexpr int aSecond = 1000 / stepLength;
constexpr int invitation = 43, yes = 44, lock = 45, accept = 46, cancel = 57; // messages
constexpr int mask = 39, sword = 154, crystal = 3, essence = 455;
constexpr int box = 4, upgradeBench = 10, refineBench = 44;

struct Bots : testing::Test {
	Bots()
	{
		lan.takesAnyPicture().entersAs("lanhoa");
		world.command("money 5000000 20000000 500");
		world.command(text("give ", mask));
		lan.waits(5);
		// Has to be read before the messages are forgotten. Her login is the latest one, so the
		// last CLIENT_OK is hers.
		lans = world.received("CLIENT_OK").back().client;
		world.command("forget");
	}

	void wantsToGiveMask()
	{
		tradeTarget = "minhtu";
		tradeItemIds = text(mask);
		armTrade();
		ASSERT_TRUE(tradeArmed);
	}

	/** How often this client has sent it. */
	int count(const char* name) const
	{
		// Other clients send to the same world, so a message counts only if it came over her line.
		return static_cast<int>(
			std::ranges::count(world.received(name), lans, [](const auto& frame) { return frame.client; }));
	}

	PracticeWorld world;
	Player lan{world};
	int lans = 0; // number of her line
};

TEST_F(Bots, WhatWasPromisedGoesToThePartnerOnce)
{
	ScriptedClient minh(world.port());
	minh.enterWorld("minhtu");
	lan.waits(5);
	wantsToGiveMask();
	lan.waits(aSecond);
	// The invitation carries the id of the one who invites in four bytes, and the answer has to
	// name the same id.
	const std::string id = i(static_cast<int>(minh.expect(invitation).number(4)));
	minh.send(yes, id);
	lan.waits(5);
	ASSERT_TRUE(Panels::find<TradePanel>());
	EXPECT_EQ(count("TRADE_LOCK_ITEM"), 0) << "time to look";
	lan.waits(3 * aSecond);
	EXPECT_EQ(count("TRADE_LOCK_ITEM"), 1);
	lan.waits(10 * aSecond);
	// However long it takes, she must not accept before the partner's side is fixed.
	EXPECT_EQ(count("TRADE_ACCEPT"), 0) << "the partner has not locked";
	minh.send(lock, i(0) + b(0));
	lan.waits(7 * aSecond);
	EXPECT_EQ(count("TRADE_ACCEPT"), 1);
	// Her acceptance alone moves nothing; the mask leaves the bag when the partner accepts too.
	EXPECT_TRUE(findBagItem(mask));
	minh.send(accept);
	lan.waits(5);
	EXPECT_FALSE(findBagItem(mask));
	EXPECT_FALSE(Panels::find<TradePanel>());
	EXPECT_TRUE(lan.reads("hoàn tất"));
	EXPECT_FALSE(tradeArmed);
	// The order is used up after one trade, so no second invitation may follow.
	lan.waits(20 * aSecond);
	EXPECT_EQ(count("TRADE_INVITE"), 1);
}

TEST_F(Bots, APartnerMayGoBackOnIt)
{
	ScriptedClient minh(world.port());
	minh.enterWorld("minhtu");
	lan.waits(5);
	wantsToGiveMask();
	lan.waits(aSecond);
	minh.send(yes, i(static_cast<int>(minh.expect(invitation).number(4))));
	// The partner locks at once, so this time she gets as far as accepting before it is called
	// off.
	minh.send(lock, i(0) + b(0));
	lan.waits(10 * aSecond);
	EXPECT_EQ(count("TRADE_ACCEPT"), 1);
	minh.send(cancel);
	lan.waits(5);
	EXPECT_TRUE(lan.reads("thành.")) << "it has not come to anything";
	EXPECT_TRUE(findBagItem(mask));
}

/** A task waits behind the trade. */
TEST_F(Bots, APartnerWhoSleepsEndsIt)
{
	ScriptedClient minh(world.port());
	minh.enterWorld("minhtu");
	lan.waits(5);
	const auto meets = [&] {
		minh.send(invitation, i(Char::getMyChar()->charID));
		lan.waits(5);
		// An armed trade may take the invitation by itself, and then there is no question to
		// answer. The second time nothing is armed and the player has to say yes.
		if (lan.reads(mResources::YES))
			lan.clicks(mResources::YES).waits(5);
		ASSERT_TRUE(Panels::find<TradePanel>());
		// Longer than the bot waits for a silent partner.
		lan.waits(65 * aSecond);
	};
	wantsToGiveMask();
	meets();
	EXPECT_FALSE(Panels::find<TradePanel>() || tradeArmed);
	EXPECT_TRUE(lan.reads("minhtu không trả lời"));
	meets();
	EXPECT_TRUE(Panels::find<TradePanel>()) << "that is the player's own";
}

TEST_F(Bots, NobodyElseGetsIt)
{
	wantsToGiveMask();
	ScriptedClient other(world.port());
	// The name differs from the target only in its capitals, and that has to be enough to make it
	// somebody else.
	other.enterWorld("MinhTu");
	lan.waits(2 * aSecond);
	EXPECT_EQ(count("TRADE_INVITE"), 0);
	other.send(invitation, i(Char::getMyChar()->charID));
	lan.waits(5);
	EXPECT_FALSE(Panels::find<TradePanel>()) << "the player is asked";
	lan.clicks(mResources::YES).waits(5);
	ASSERT_TRUE(Panels::find<TradePanel>());
	// A partner who has locked must not draw the mask into a trade that the player took by hand.
	other.send(lock, i(0) + b(0));
	lan.waits(20 * aSecond);
	EXPECT_EQ(count("TRADE_LOCK_ITEM"), 0);
	EXPECT_EQ(count("TRADE_ACCEPT"), 0);
	EXPECT_TRUE(tradeArmed) << "for the right one";
}

TEST_F(Bots, AnItemIsUpgradedUpToTheChosenLevel)
{
	const auto getsCrystals = [&] {
		world.command(text("give ", crystal, " 2"));
		lan.waits(5);
	};
	world.command(text("give ", sword));
	getsCrystals();
	workflowMode = upgrades;
	workflowTargetId = sword;
	workflowMaterialIds = text(crystal);
	workflowMaxAttempts = 50;
	workflowUpgradeTarget = 1;
	armWorkflow();
	lan.waits(5 * aSecond);
	EXPECT_EQ(count("UPGRADE"), 0) << "no bench is open";
	world.command(text("shop ", upgradeBench));
	// An attempt can fail and use up its crystals, so there are up to twenty rounds with new ones.
	// A workflow that has ended itself is armed again.
	for (int tries = 0; tries < 20 && findBagItem(sword)->upgrade == 0; tries++) {
		if (!workflowArmed)
			armWorkflow();
		getsCrystals();
		lan.waits(4 * aSecond);
	}
	EXPECT_EQ(findBagItem(sword)->upgrade, 1);
	// The level is reached now. Fresh crystals must stay in the bag, although attempts are left
	// and the bench is open.
	getsCrystals();
	lan.waits(5 * aSecond);
	EXPECT_FALSE(workflowArmed);
	EXPECT_TRUE(findBagItem(crystal)) << "nothing is wasted on it";
}

TEST_F(Bots, EachLevelIsRefinedWithWhatItTakes)
{
	// Ten pieces in all: the first level takes 3 and leaves 7, the second takes 5 and leaves 2,
	// too few for a third.
	constexpr int first = 3, second = 5, tooFew = 2;
	world.command("luck good");
	world.command(text("give ", sword));
	world.command(text("give ", essence, ' ', first + second + tooFew));
	workflowMode = refines;
	workflowTargetId = sword;
	workflowMaterialIds = text(essence);
	workflowMaxAttempts = 50;
	armWorkflow();
	world.command(text("shop ", refineBench));
	lan.waits(15 * aSecond);
	EXPECT_EQ(count("TINH_LUYEN"), 2);
	// Counts places in the bag, some of which may be empty, and not a quantity within one place.
	EXPECT_EQ(std::ranges::count_if(OwnChar::items().bag,
									[](const auto& item) { return item && item->template_->id == essence; }),
			  tooFew);
	EXPECT_FALSE(workflowArmed);
}

TEST_F(Bots, TheOpenBoxIsFilledAndEmptied)
{
	storageItemIds = text(mask);
	storageMode = storesItems;
	lan.waits(5 * aSecond);
	EXPECT_TRUE(findBagItem(mask)) << "the box is closed";
	// Switched off while the box opens, so that the question below is there before the storing
	// begins.
	storageMode = noStorage;
	world.command(text("shop ", box));
	lan.waits(5);
	// An open question must not hold up the storing.
	GameCanvas::startYesNoDlg("minhtu muốn kết bạn", [] {}); // nobody answers it
	storageMode = storesItems;
	lan.waits(5 * aSecond);
	GameCanvas::endDlg();
	EXPECT_FALSE(findBagItem(mask));
	EXPECT_EQ(count("ITEM_BAG_TO_BOX"), 1);
	storageMode = takesItems;
	lan.waits(5 * aSecond);
	EXPECT_TRUE(findBagItem(mask));
}

TEST_F(Bots, CardsAreTurnedUntilNoTurnIsLeft)
{
	constexpr int turn = 340, home = 22, shore = 72;
	AutoActivityManager::toggleFlipCards();
	lan.waits(5);
	EXPECT_FALSE(AutoActivityManager::flipCardsEnabled) << "too young";
	world.command("experience 900000000");
	world.command("quest 16"); // the school at the shore lets nobody in before
	world.command(text("give ", turn, " 3"));
	lan.waits(5);
	ASSERT_EQ(TileMap::mapID, home);
	AutoActivityManager::toggleFlipCards();
	// The bot switches itself off when no turn is left; three minutes are the limit for the way
	// and the cards.
	for (int second = 0; second < 180 && AutoActivityManager::flipCardsEnabled; second++)
		lan.waits(aSecond);
	EXPECT_EQ(TileMap::mapID, shore);
	EXPECT_EQ(count("LAT_HINH"), 3);
	EXPECT_FALSE(AutoActivityManager::flipCardsEnabled);
}

TEST_F(Bots, StakesStayWithinThePurse)
{
	world.command("money 50000 0 0");
	lan.waits(5);
	vxmmEnabled = true;
	lan.waits(100 * aSecond);
	const auto bets = world.received("OPEN_TEXT_BOX_ID");
	// The range shows that it does bet in that time, but not without a pause between two stakes.
	EXPECT_GE(bets.size(), 3);
	EXPECT_LE(bets.size(), 8);
	for (const auto& bet : bets)
		EXPECT_LE(std::stoi(bet["text"]), 50'000) << bet.text();
	world.command("money 5000 0 0");
	// Drops the earlier bets from the count. With 5000 in the purse not a single one may follow.
	world.command("forget");
	lan.waits(40 * aSecond);
	EXPECT_EQ(count("OPEN_TEXT_BOX_ID"), 0);
}

} // namespace
} // namespace vestarn
