/*
 * Lets a player enter a practice world and checks what characters show about them: decorations, a
 * following beast, its gear and a guardian's strike. The world's commands either change a look or
 * send a raw message to the client. The client needs some steps of lan.waits to take it in, so a
 * check comes after a command and a wait. The results are read straight from the client's own
 * Char, decorations and monsters.
 */
#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharItems.h"
#include "chars/SkillPictures.h"
#include "data/Item.h"
#include "data/WorldRecords.h"
#include "features/InventoryBijuuPacket.h"
#include "features/renderers/OnCharacters.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "support/Player.h"
#include "world/MapObjects.h"
#include "world/Mob.h"

namespace vestarn {
namespace {

TEST(Looks, ShowOnEverybodyAndStayOnTheNextMap)
{
	PracticeWorld world;
	Player lan{world};
	lan.entersAs("lanhoa");
	world.command("look all 9");
	// The second command gives another character level 4, so that the title and its pictures are
	// also checked on somebody other than the player.
	world.command("look all 4 BéMây");
	lan.waits(60);
	const Char& me = *Char::getMyChar();
	EXPECT_EQ(me.decorations->treasureLevel, 9);
	// Level 9 was asked for, but the equipment tier and the number of gems end at 5.
	EXPECT_EQ(me.decorations->equipmentEffectTier, 5);
	EXPECT_EQ(me.decorations->gemInscriptionCount, 5);
	EXPECT_EQ(me.decorations->chakraRealmLevel, 9);
	EXPECT_TRUE(me.mobVithu);
	ASSERT_FALSE(GameScr::vCharInMap.isEmpty());
	EXPECT_EQ(GameScr::vCharInMap.elementAt(0)->decorations->titleName, "Tinh Anh");
	EXPECT_TRUE(TitleRankAssets::get(4));
	EXPECT_EQ(world.askedTwice(), std::vector<std::string>{});

	// The title is taken away before the map changes. The new map therefore has to keep both the
	// looks that remain and the absence of the title.
	world.command("look title -1");
	world.command("go 21");
	lan.waits(30);
	EXPECT_EQ(me.decorations->treasureLevel, 9);
	EXPECT_EQ(me.decorations->titleLevel, -1);
}

TEST(Looks, ChangeWholeOrNotAtAll)
{
	PracticeWorld world;
	Player lan{world};
	lan.entersAs("lanhoa");
	world.command("look all 3");
	lan.waits(5);
	const Char& me = *Char::getMyChar();
	// Both are copies, so title still holds the old name after the messages below.
	const std::string title = me.decorations->titleName, id = std::to_string(me.charID);
	// The three messages carry new values in their leading fields: level 7 with the name Kage,
	// realm 7 and a gem colour. Level and name are compared separately afterwards, so a message
	// that was taken over by half is noticed too.
	world.command("send PLAYER_TITLE b:1 i:" + id + " b:7 U:Kage");
	world.command("send PLAYER_PROGRESSION b:1 i:" + id + " b:7 b:7");
	world.command("send GEM_INSCRIPTION b:1 i:" + id + " b:5 i:1");
	lan.waits(3);
	EXPECT_EQ(me.decorations->titleLevel, 3);
	EXPECT_EQ(me.decorations->titleName, title);
	EXPECT_EQ(me.decorations->chakraRealmLevel, 3);
	EXPECT_NE(me.decorations->gemInscriptionColor, 1);
}

TEST(Looks, AFollowerHidesNoMonstersOfItsKind)
{
	PracticeWorld world;
	Player lan{world};
	lan.entersAs("lanhoa").waits(30);
	world.command("go 21");
	lan.waits(200);
	ASSERT_FALSE(GameScr::vMob.isEmpty());
	// The follower gets the template of a monster on this map, so both share one set of pictures.
	const int ordinary = GameScr::vMob.elementAt(0)->templateId;
	const Ref<MobTemplate> kind = Mob::arrMobTemplate[ordinary];
	ASSERT_TRUE(kind->imgs.has(0));
	world.hears();
	world.command(text("send MAP_ITEM b:-1 b:1 i:", Char::getMyChar()->charID, " s:", ordinary, " b:1"));
	// Looking after each step catches pictures that vanish for a moment and are loaded again.
	for (int step = 0; step < 300; step++) {
		lan.waits();
		ASSERT_TRUE(kind->imgs.has(0)) << step;
	}
	EXPECT_TRUE(Char::getMyChar()->mobVithu);
	EXPECT_EQ(world.count("REQUEST_NPCTEMPLATE"), 0) << "its pictures are all there";
}

TEST(Looks, ABeastStrikesWithItsHolder)
{
	PracticeWorld world;
	Player lan{world};
	lan.entersAs("lanhoa");
	world.command("look beast 3");
	world.command("go 21");
	lan.waits(30);
	Char& me = *Char::getMyChar();
	const std::string id = std::to_string(me.charID);
	const Ref<Mob> mob = GameScr::vMob.elementAt(0);
	// The 17 becomes the monster's hp. The place 5, 5 is not used, because the target is on the
	// map and its own x counts.
	world.command("send PLAYER_TREASURE b:2 i:" + id + " b:3 b:0 i:0 l:17 s:5 s:5 l:40");
	lan.waits(2);
	EXPECT_EQ(mob->hp, 17);
	EXPECT_EQ(me.decorations->treasureTargetX, mob->x);
	// After two steps the strike is still on its way; the impact shows within the next 15.
	EXPECT_FALSE(me.decorations->treasureImpactShown);
	lan.waits(15);
	EXPECT_TRUE(me.decorations->treasureImpactShown);

	// Nobody of that id strikes, at something that is gone.
	world.command("send PLAYER_TREASURE b:2 i:987654 b:99 b:0 i:250 l:1 s:5 s:5 l:40");
	// This target does not exist, so the place in the message is used and the y becomes 6.
	world.command("send PLAYER_TREASURE b:2 i:" + id + " b:77 b:1 i:987654 l:1 s:5 s:6 l:40");
	lan.waits(5);
	EXPECT_EQ(me.decorations->treasureTargetY, 6);
}

TEST(Looks, ABeastGivesItsGearBack)
{
	PracticeWorld world;
	Player lan{world};
	lan.entersAs("lanhoa");
	world.command("gear 144 3");
	lan.waits(3);
	const Ref<Char>& me = Char::getMyChar();
	ASSERT_TRUE(me->items->bijuu[3]);
	// The request goes to the world and its answer moves the item, hence the wait before looking
	// at place 3 and the bag.
	Service::gI().removeInventoryBijuu(3);
	lan.waits(3);
	EXPECT_FALSE(me->items->bijuu[3]);
	// Cells of the bag can be empty, so the item is tested before its template is read.
	EXPECT_TRUE(std::ranges::any_of(
		me->items->bag, [](const Ref<Item>& item) { return item && item->template_->id == 144; }));
}

TEST(Looks, AGuardianStrikesOnceAndLetsGo)
{
	PracticeWorld world;
	Player lan{world};
	lan.entersAs("lanhoa");
	world.command("go 21");
	lan.waits(30);
	Char& me = *Char::getMyChar();
	const Ref<Mob> mob = GameScr::vMob.elementAt(1);
	me.target = mob;
	me.cx = mob->x - 20;
	// The skill is started by hand and a hit is marked as due, which leaves the moment of the
	// attack to the skill's own delay.
	me.showSkill(GameScr::entry(GameScr::skillPaints, 104), 0);
	me.isHitDue = true;
	world.command("forget");
	// Counted from the start of the skill, there is no attack after 20 steps and exactly one after
	// 35, when skillPaint is gone as well. After 47 steps the guardian itself has been cleared.
	lan.waits(20);
	EXPECT_EQ(world.count("PLAYER_ATTACK_NPC"), 0);
	lan.waits(15);
	EXPECT_EQ(world.count("PLAYER_ATTACK_NPC"), 1);
	EXPECT_FALSE(me.skillPaint);
	EXPECT_EQ(me.greatSkill->templateId, 104) << "it shows a little longer";
	lan.waits(12);
	EXPECT_EQ(me.greatSkill->templateId, 0);
}

} // namespace
} // namespace vestarn
