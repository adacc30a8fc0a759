/*
 * Lets two client processes meet in one practice world and checks that they travel, trade and keep
 * a party together. Lan is played in the test's own process; Minh runs in another, driven by the
 * function handed to his client. They see each other's records and orders through the automation's
 * folder, while trades and the party go through the world. Globals such as tradeTarget exist once
 * in each process, so each side sets its own, and both clients have to be stepped for anything
 * between them to happen.
 */
#include "autoplay/AdvancedAuto.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/ClientFolder.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "gamescreen/Screen.h"
#include "panels/PanelLists.h"
#include "support/OtherClient.h"
#include "support/Player.h"
#include "world/TileMap.h"

/** Two whole clients on one machine, each a process of its own. */
namespace vestarn {
namespace {

using namespace MultiClientAutomation;
using AutoActivityManager::findBagItem;

constexpr int aSecond = 1000 / stepLength;
// Numbers of items and, below, of maps, as the world's commands and the automation's orders both
// take them.
constexpr int mask = 39, honey = 145;
constexpr int village = 22, hill = 23;

void entersAsMinh(Player& minh)
{
	minh.starts().waits(8);
	minh.clicks("Chơi mới").waits();
	minh.clicks("Chơi mới"); // with another guest than Lan
	EXPECT_TRUE(minh.waitsForText("Tên nhân vật"));
	minh.writes("Tên nhân vật", "minhtu").clicks("Tạo mới");
	EXPECT_TRUE(minh.waitsForText("Tân thủ")); // on the character's card
	minh.clicks("minhtu");
	// The instance is tested first, because a null instance would equal a null currentScreen.
	EXPECT_TRUE(
		minh.waitsFor([] { return GameScr::instance && GameCanvas::currentScreen == GameScr::instance; }));
}

/** The store: gives honey for whatever Lan brings. */
void storesForLan()
{
	// Naming a target also bars the next call from arming the trade again; until there is honey,
	// nothing is armed.
	if (tradeTarget.get().empty() && findBagItem(honey)) {
		tradeTarget = "lanhoa";
		tradeItemIds = text(honey);
		armTrade();
	}
}

/** The player agrees once, and goes to sleep. */
void followsLan()
{
	// Each flag lets its step happen once, however often this is called. The dialog is tested
	// before the exchange, so isAsleep stays false until there is one to agree to; later dialogs
	// are left alone.
	static bool isWished = false, isAsleep = false;
	if (!std::exchange(isWished, true)) {
		autoReconnect = true;
		AdvancedAuto::follow("lanhoa");
	}
	if (GameCanvas::currentDialog && !std::exchange(isAsleep, true))
		GameCanvas::currentDialog->left->performAction();
}

struct TwoClients : testing::Test {
	explicit TwoClients(void (*minhActs)() = storesForLan) : minh{home, entersAsMinh, minhActs} {}

	// Steps both clients in turn until the condition holds or the time is up. The last call counts
	// what the final step brought about; a condition that holds is thus evaluated twice and must
	// change nothing.
	template <class Condition>
	bool comesAbout(Condition condition, int seconds = 30)
	{
		for (int step = 0; step < seconds * aSecond && !condition(); step++) {
			lan.waits();
			minh.waits();
		}
		return condition();
	}

	bool isMinhOn(int map) const
	{
		return std::ranges::any_of(listClients(), [&](const RemoteClientInfo& client) {
			return client.pid == minh.pid() && client.character == "minhtu" && client.mapId == map;
		});
	}

	// Comes first because minh is built with it.
	const Folder home;
	OtherClient minh;
	PracticeWorld world;
	Player lan{world};
};

TEST_F(TwoClients, TravelTogetherAndStoreForEachOther)
{
	lan.takesAnyPicture().keepsRecordsIn(home.path / "data").entersAs("lanhoa");
	ClientFolder::leaveOrder(minh.pid(), text("MAP|", hill)); // for one that had the same number
	minh.enters(world.port());
	EXPECT_TRUE(comesAbout([&] { return isMinhOn(village); }));
	// The order left above must not move him: five seconds pass without his reaching the hill.
	EXPECT_FALSE(comesAbout([&] { return isMinhOn(hill); }, 5));
	// One order with receiver 0 has to move both clients, Lan's own included.
	sendCommand(0, text("map|", hill));
	EXPECT_TRUE(comesAbout([&] { return isMinhOn(hill) && TileMap::mapID == hill; }));

	world.command(text("give ", mask, " 1 @1"));
	world.command(text("give ", honey, " 3 @2"));
	ASSERT_TRUE(comesAbout([] { return bool(findBagItem(mask)); }));
	tradeTarget = "minhtu";
	tradeItemIds = text(mask);
	armTrade();
	EXPECT_TRUE(comesAbout([&] { return lan.reads("hoàn tất"); }));
	const auto owns = [&](const char* who, int item) {
		// Colon and space before the number keep items apart: ": 39 x" is not found in ": 139 x1".
		return world.command(text("belongings ", who)).find(text(": ", item, " x")) != std::string::npos;
	};
	EXPECT_TRUE(owns("@2", mask) && !owns("@2", honey));
	EXPECT_TRUE(owns("@1", honey) && !owns("@1", mask));
	EXPECT_TRUE(findBagItem(honey) && !findBagItem(mask));

	minh.dies();
	// Only Lan is stepped now. Minh is still listed after 7 seconds and gone after 11; the one
	// left is Lan herself.
	lan.waits(7 * aSecond);
	EXPECT_EQ(listClients().size(), 2) << "it may only be slow";
	lan.waits(4 * aSecond);
	EXPECT_EQ(listClients().size(), 1);
}

struct TwoInAParty : TwoClients {
	TwoInAParty() : TwoClients(followsLan) {}
};

TEST_F(TwoInAParty, ComeTogetherAgainWhoeverHasLostTheLine)
{
	constexpr int patience = 90;
	lan.takesAnyPicture().keepsRecordsIn(home.path / "data").entersAs("lanhoa");
	minh.enters(world.port());
	autoReconnect = true;
	AdvancedAuto::groupName = "minhtu";
	AdvancedAuto::autoGroup = true;
	const auto areTogether = [] { return GameScr::vParty.size() == 2; };
	ASSERT_TRUE(comesAbout(areTogether, patience));
	// Numbers go by line, not by player: Lan begins as @1 and Minh as @2, Minh returns as @3 and
	// Lan as @4, so each loses the line twice.
	for (const char* const lost : {"@2", "@1", "@3", "@4"}) {
		world.command(text("drop ", lost));
		// The party must be seen to break first, or the next check would pass on the old one.
		EXPECT_TRUE(comesAbout([&] { return !areTogether(); }, 5)) << lost;
		EXPECT_TRUE(comesAbout(areTogether, patience)) << lost;
	}
}

} // namespace
} // namespace vestarn
