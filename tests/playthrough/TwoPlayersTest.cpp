#include "chars/Char.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "net/Cmd.h"
#include "net/Service.h"
#include "panels/PanelLists.h"
#include "panels/PanelState.h"
#include "panels/SocialMenus.h"
#include "practice/ScriptedClient.h"
#include "support/Player.h"

namespace vestarn {
namespace {

/** Lan plays the client; Minh is somebody else on the same map. */
struct TwoPlayers : testing::Test {
	TwoPlayers()
	{
		lan.entersAs("lan");
		minh = std::make_unique<ScriptedClient>(world.port());
		minh->enterWorld("minh");
		lan.waits(100);
	}

	void agrees(std::string_view question)
	{
		ASSERT_TRUE(lan.waitsForText(question));
		lan.clicks("Có").waits(5);
	}

	static int me() { return Char::getMyChar()->charID; }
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
	Service::gI().addFriend("minh");
	SocialMenus::doShowFriendUI();
	lan.waits(5);
	ASSERT_EQ(GameScr::vFriend.size(), 1);
	EXPECT_EQ(GameScr::vFriend.firstElement()->type, Friend::mutual);
	minh.reset();
	lan.waits(5);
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

} // namespace
} // namespace vestarn
