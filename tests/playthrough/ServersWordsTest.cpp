/*
 * Hands the client single messages in the server's name and checks what the character, the
 * monsters, the ground and the screen make of them. The fixture logs one player in to a practice
 * world, and says() sends a message through the world's commands and waits briefly, so that a test
 * can look at the state right after it. The test of things goes the other way: it calls Service
 * and waits until the world's answer has changed the bag and the body.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "chars/CharItems.h"
#include "chars/Effect.h"
#include "chars/OwnChar.h"
#include "data/Item.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "support/Player.h"
#include "world/MapObjects.h"
#include "world/Mob.h"

/** What the server tells of fights, wounds and things shows at once, and stays in step with it. */
namespace vestarn {
namespace {

struct ServersWords : testing::Test {
	ServersWords() { lan.entersAs("lanhoa"); }

	void says(const std::string& message)
	{
		// An answer that doesn't begin with "sent" means that the message never went out, and what
		// follows would be judged on an old state. ASSERT leaves only says(), not the test that
		// called it.
		const std::string answer = world.command("send " + message);
		ASSERT_TRUE(answer.starts_with("sent")) << message << ": " << answer;
		lan.waits(2);
	}

	static Char& me() { return *Char::getMyChar(); }

	// Skips empty cells and gives the cell that the item itself names, or -1 where the bag holds
	// none of that template.
	static int cellOf(int item)
	{
		for (const auto& each : me().items->bag)
			if (each && each->template_->id == item)
				return each->indexUI;
		return -1;
	}

	// Stands before lan, which is built from it and so has to be destroyed first.
	PracticeWorld world;
	Player lan{world};
};

TEST_F(ServersWords, AMonsterIsHitDiesLeavesSomethingAndComesBack)
{
	world.command("go 21");
	lan.waits(20);
	const Ref<Mob> mob = Mob::byId(0);
	ASSERT_TRUE(mob);
	// The first number becomes the monster's health, the second is the damage shown over it.
	says("NPC_HP b:0 l:12 l:48 z:1");
	EXPECT_EQ(mob->hp, 12);
	EXPECT_TRUE(lan.reads("-48"));
	const int things = GameScr::vItemMap.size();
	says("NPC_DIE b:0 l:-1 z:0 s:900 s:15 s:100 s:100");
	EXPECT_TRUE(lan.reads("-32768")) << "large damage is counted down from -1";
	EXPECT_EQ(GameScr::vItemMap.size(), things + 1);
	lan.waits(60);
	EXPECT_EQ(mob->status, Mob::MA_INHELL);
	says("NPC_LIVE b:0 b:1 b:0 l:80");
	EXPECT_EQ(mob->hp, 80);
	EXPECT_NE(mob->status, Mob::MA_INHELL);
}

TEST_F(ServersWords, AMonsterWoundsAndKillsAndOneRevives)
{
	world.command("go 21");
	lan.waits(20);
	const std::int64_t before = me().cHP;
	says("NPC_ATTACK_ME b:0 l:20 l:0 s:-1 b:-1 b:-1");
	lan.waits(60);
	EXPECT_EQ(me().cHP, before - 20);
	says("ME_DIE b:0 s:300 s:300 l:0");
	lan.waits(60);
	EXPECT_EQ(me().statusMe, Char::A_DEAD);
	says("ME_LIVE");
	EXPECT_EQ(me().cHP, me().cMaxHP);
	EXPECT_FALSE(OwnChar::isLockKey());
}

TEST_F(ServersWords, WhoIsRevivedByAnotherPaysForNoRevival)
{
	says("ME_DIE b:0 s:300 s:300 l:0");
	lan.waits(60);
	lan.clicks("Kiệt sức").waits(40);
	// The place is kept while the button is still drawn, since after ME_LIVE its text can't be
	// found any more.
	const auto revival = Player::find("Hồi sinh");
	ASSERT_TRUE(revival);
	says("ME_LIVE");
	EXPECT_FALSE(lan.reads("Hồi sinh"));
	// Clicks where the button was. Found places are divided by the zoom to get the units that
	// clicks() takes.
	lan.clicks(revival->x / mGraphics::zoomLevel, revival->y / mGraphics::zoomLevel).waits(40);
	EXPECT_EQ(world.count("ME_LIVE"), 0);
}

TEST_F(ServersWords, FrostHoldsAndLetsGo)
{
	constexpr int frost = 2;
	int id = 0;
	// Searches by type, so no fixed id is needed, but the templates must hold one of this type for
	// the loop to end.
	while (Effect::effTemplates[id]->type != frost)
		id++;
	const auto number = "b:" + std::to_string(id);
	// Sends x 300 along with the present y, so the character has to be moved to 300 and held
	// there.
	says("ME_ADD_EFFECT " + number + " i:0 i:10000 s:0 s:300 s:" + std::to_string(me().cy));
	EXPECT_TRUE(me().isFastened());
	EXPECT_EQ(me().cx, 300);
	says("ME_REMOVE_EFFECT " + number);
	EXPECT_FALSE(me().isFastened());
	EXPECT_EQ(me().vEff.size(), 0);
}

TEST_F(ServersWords, ThingsAreWhereTheServerHasThem)
{
	constexpr int mask = 39, potion = 15;
	world.command("give 39");
	world.command("hurt 100");
	lan.waits(5);
	ASSERT_GE(cellOf(mask), 0);
	Service::gI().useItem(cellOf(mask));
	lan.waits(5);
	EXPECT_EQ(cellOf(mask), -1);
	ASSERT_TRUE(me().items->body[Item::TYPE_MATNA]);

	// Potions are counted twice, in hpPotion and on the stack in the bag, and both must fall by
	// one.
	const int potions = GameScr::hpPotion;
	Service::gI().useItem(cellOf(potion));
	lan.waits(5);
	EXPECT_EQ(GameScr::hpPotion, potions - 1);
	EXPECT_EQ(me().items->bag[cellOf(potion)]->quantity, potions - 1);

	Service::gI().itemBodyToBag(Item::TYPE_MATNA);
	lan.waits(5);
	EXPECT_GE(cellOf(mask), 0);
	EXPECT_FALSE(me().items->body[Item::TYPE_MATNA]);
}

TEST_F(ServersWords, WhoGainsEnoughRisesALevel)
{
	const int level = me().clevel;
	world.command("experience 5000");
	lan.waits(5);
	EXPECT_GT(me().clevel, level);
	EXPECT_TRUE(lan.reads("+5000"));
}

} // namespace
} // namespace vestarn
