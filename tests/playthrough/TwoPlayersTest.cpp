/*
 * Checks what one player's client makes of another player's deeds: party, friendship, duel, clan
 * and trade. Lan is a whole client with a screen, while Minh is a scripted connection that sends
 * single messages to the same practice world. What Minh sends reaches Lan by way of the world and
 * shows once her client has been stepped, which is why waits stand between a message and its
 * checks. Destroying Minh's client is how he leaves.
 */
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "itempanels/TradePanel.h"
#include "net/Cmd.h"
#include "net/Service.h"
#include "panels/PanelLists.h"
#include "panels/PanelState.h"
#include "panels/SocialMenus.h"
#include "practice/ScriptedClient.h"
#include "shell/Steps.h"
#include "support/Player.h"

namespace vestarn {
namespace {

/** Lan plays the client; Minh is somebody else on the same map. */
struct TwoPlayers : testing::Test {
	// Lan enters first and then gets 100 steps in which to learn of Minh, whom other() has to find
	// on her map.
	TwoPlayers()
	{
		lan.entersAs("lan");
		minh = std::make_unique<ScriptedClient>(world.port());
		minh->enterWorld("minh");
		lan.waits(100);
	}

	// The assert leaves just this helper: if the question never comes, "Có" is not clicked but the
	// calling test goes on.
	void agrees(std::string_view question)
	{
		ASSERT_TRUE(lan.waitsForText(question));
		lan.clicks("Có").waits(5);
	}

	static int me() { return Char::getMyChar()->charID; }
	// Dereferences what the search finds, so it may be called only while Minh is on Lan's map, not
	// after minh.reset().
	Char& other() const { return *GameScr::findCharInMap(minh->id); }

	PracticeWorld world;
	Player lan{world};
	std::unique_ptr<ScriptedClient> minh;
};

TEST_F(TwoPlayers, FormAPartyAndPart)
{
	minh->send(Cmd::PARTY_INVITE, U("lan"));
	agrees("minh mời bạn vào nhóm");
	ASSERT_EQ(GameScr::vParty.size(), 2);
	EXPECT_EQ(GameScr::vParty.firstElement()->name, "minh");
	// Place 1 counts from 0: Minh leads at 0, Lan stands at 1 and is first afterwards.
	minh->sendSub(Cmd::SUB_COMMAND, Cmd::CHANGE_TEAMLEADER, b(1));
	lan.waits(5);
	EXPECT_EQ(GameScr::vParty.firstElement()->name, "lan");
	minh.reset();
	lan.waits(5);
	EXPECT_EQ(GameScr::vParty.size(), 1);
}

TEST_F(TwoPlayers, AreFriendsAndOneGoesOffline)
{
	minh->send(Cmd::FRIEND_INVITE, U("lan"));
	lan.waits(5);
	// The second half of the friendship; with Minh's invitation it makes the entry mutual.
	Service::gI().addFriend("minh");
	SocialMenus::doShowFriendUI();
	lan.waits(5);
	ASSERT_EQ(GameScr::vFriend.size(), 1);
	EXPECT_EQ(GameScr::vFriend.firstElement()->type, Friend::mutual);
	minh.reset();
	lan.waits(5);
	// Asks for the list anew. The friend keeps his entry when he goes offline, and just its type
	// changes.
	SocialMenus::doShowFriendUI();
	lan.waits(5);
	ASSERT_EQ(GameScr::vFriend.size(), 1);
	EXPECT_NE(GameScr::vFriend.firstElement()->type, Friend::mutual) << "greyed";
}

TEST_F(TwoPlayers, FightADuelUntilOneLeaves)
{
	minh->send(Cmd::TEST_INVITE, i(me()));
	agrees("minh muốn tỷ thí");
	EXPECT_EQ(Char::getMyChar()->testCharId, minh->id);
	EXPECT_EQ(other().testCharId, me());
	minh.reset();
	lan.waits(5);
	EXPECT_EQ(Char::getMyChar()->testCharId, Char::nobody);
	EXPECT_FALSE(Char::getMyChar()->charFocus);
}

TEST_F(TwoPlayers, ShareAClanUntilOneIsExpelled)
{
	// Gives the clan name that Minh must bear once Lan has agreed.
	Service::gI().textBoxId(7, "MâyTrắng");
	lan.waits(5);
	minh->sendSub(Cmd::SUB_COMMAND, Cmd::CLAN_PLEASE, i(me()));
	agrees("minh muốn xin vào gia tộc");
	EXPECT_EQ(other().cClanName, "MâyTrắng");
	EXPECT_TRUE(lan.reads("MâyTrắng")) << "over the head";
	Service::gI().moveOutClan("minh");
	lan.waits(5);
	EXPECT_EQ(other().cClanName, "");
}

struct Trading : TwoPlayers {
	// Opens the trade before each test. The assert needs a function that returns void, which a
	// constructor is not, and when it fails GoogleTest skips the test body.
	void SetUp() override
	{
		Service::gI().tradeInvite(minh->id);
		lan.waits(5);
		minh->send(Cmd::TRADE_INVITE_ACCEPT, i(me()));
		lan.waits(10);
		ASSERT_TRUE(trade());
	}

	// Looked up anew at each call, so it turns null as soon as the panel has closed.
	static Ref<TradePanel> trade() { return Panels::find<TradePanel>(); }
	void locks(int coins) const { minh->send(Cmd::TRADE_LOCK_ITEM, i(coins) + b(0)); }

	// Six seconds in steps, which pass between the second lock and Lan's acceptance.
	static constexpr int lastLook = 6'000 / stepLength;
};

TEST_F(Trading, LeavesThingsFreeWhenThePartnerCancelsAtLast)
{
	const auto& bag = OwnChar::items().bag;
	// The first empty cell, where the gift is expected to land. It must be found before the gift
	// arrives and fills it.
	const int cell = static_cast<int>(std::ranges::find(bag, nullptr) - bag.begin());
	world.command("give 12 1 @1"); // to Lan
	lan.waits(5);
	trade()->offer(bag[cell]);
	trade()->lock();
	locks(0);
	lan.waits(lastLook);
	trade()->accept();
	lan.waits(5);
	minh->send(Cmd::TRADE_CANCEL);
	lan.waits(5);
	ASSERT_FALSE(trade());
	// The sale shows that the item is free again: it must get through to the world after the trade
	// was cancelled.
	Service::gI().saleItem(cell, 1);
	lan.waits(5);
	EXPECT_EQ(world.count("ITEM_SALE"), 1);
}

TEST_F(Trading, OffersNoCoinsThatAreSpentMeanwhile)
{
	world.command("money 1000 0 0 @1");
	lan.presses(host::keyRight).presses(host::keyDown); // into the bag, and on to an empty cell
	// Moves on until a cell offers to send coins, for at most 30 cells, so a missing command fails
	// the test instead of hanging it.
	for (int cell = 0; cell < 30 && !lan.reads(mResources::SENDMONEY); cell++)
		lan.presses(host::keyRight);
	lan.clicks(mResources::SENDMONEY).waits(5);
	lan.types("800").clicks(mResources::ACCEPT).waits(5);
	EXPECT_TRUE(lan.reads("Xu: 200"));
	// The offer was 800 of 1000, leaving 200. With 300 left in the purse it must shrink to 300,
	// which leaves 0, and the lock must send that amount.
	world.command("money 300 0 0 @1"); // a shop lies over the trade
	lan.waits(5);
	EXPECT_TRUE(lan.reads("Xu: 0"));
	trade()->lock();
	lan.waits(5);
	EXPECT_EQ(world.last("TRADE_LOCK_ITEM")["coins"], "300");
	EXPECT_TRUE(trade()) << "it is accepted";
}

TEST_F(Trading, StaysWhenAThingWasPutUpForSale)
{
	world.command("give 12 1 @1");
	world.command("money 50000 0 0 @1");
	lan.waits(5);
	const auto& bag = OwnChar::items().bag;
	// Points to the cell and not to the item, so it can show later that the cell was emptied.
	// Empty cells hold null, hence the test before template_ is read.
	const auto sword =
		std::ranges::find_if(bag, [](const Ref<Item>& item) { return item && item->template_->id == 12; });
	GameScr::doOpenUI(Item::UI_AUCTION_SALE);
	Service::gI().sendToSaleItem(*sword, 500);
	lan.waits(5);
	EXPECT_FALSE(*sword);
	EXPECT_EQ(Panels::top(), trade()) << "the stand has closed, and nothing else";
}

} // namespace
} // namespace vestarn
