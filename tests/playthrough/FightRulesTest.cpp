/*
 * Plays one rule of combat at a time through the client against a practice world. A test enters
 * the field, sets the state that matters by hand or by a server message, lets steps pass, and then
 * reads the player, the screen or the messages that the world has counted. Waiting is part of the
 * proof, because presses and messages take effect in later steps. Where nothing is supposed to
 * happen, a test waits long enough for it to have happened.
 */
#include <functional>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Code.h"
#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "chars/CharInfo.h"
#include "chars/CharItems.h"
#include "chars/CharMotion.h"
#include "chars/CharMounts.h"
#include "chars/CharParts.h"
#include "chars/Effect2.h"
#include "chars/OwnChar.h"
#include "core/Clock.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "gamescreen/Combat.h"
#include "gamescreen/Screen.h"
#include "gamescreen/Shortcuts.h"
#include "panels/GameMenu.h"
#include "playthrough/InTheField.h"
#include "world/Npc.h"
#include "world/TileMap.h"

/** What fire, skills and the help of the client do, and where the server's word puts somebody. */
namespace vestarn {
namespace {

using FightRules = InTheField;

TEST_F(FightRules, ASkillThatCantBeUsedIsNotTakenInHand)
{
	constexpr int revival = 49;
	// The revival needs somebody who has fallen, and here all stand. The refusal has to come
	// before the skill in hand is changed.
	entersField();
	joins(6);
	const Ref<Skill> inHand = me().myskill, slow = skill(27);
	ASSERT_TRUE(inHand && slow);
	Combat::doUseSkill(skill(revival), true, true);
	EXPECT_TRUE(waitsUntil([&] { return lan.reads("gục"); })) << "nobody has fallen";
	EXPECT_EQ(me().myskill, inHand);

	// A last use of just now starts the cool-down. Both values of the second argument are tried,
	// as neither way of asking may put a cooling skill in hand.
	slow->lastTimeUseThisSkill = Clock::steady();
	for (const bool isKey : {true, false}) {
		Combat::doUseSkill(slow, isKey, true);
		lan.waits(3);
		EXPECT_EQ(me().myskill, inHand) << "it cools down";
	}

	// Zero lifts the cool-down set above. The target is out of reach, so the skill is in hand
	// while the player approaches; a walking key then ends the approach, and the earlier skill has
	// to come back.
	slow->lastTimeUseThisSkill = 0;
	aimsAt(Mob::byId(1));
	Combat::doUseSkill(slow, true, true);
	lan.waits(3);
	ASSERT_TRUE(Combat::isApproaching());
	EXPECT_EQ(me().myskill, slow);
	lan.holds(host::keyLeft, 3).waits(3);
	EXPECT_EQ(me().myskill, inHand) << "the way to its target has ended";
}

/** It would stay in hand, and the fire button would do nothing. */
TEST_F(FightRules, NoTaskStrikesWithWhatIsNotLearned)
{
	entersField();
	joins(1);
	const Ref<Skill> learned = me().myskill;
	// A skill with no points is not learned. Only the one in hand keeps a point, so it is the one
	// possible choice.
	for (const auto& each : me().vSkill)
		each->point = each == learned ? 1 : 0;
	EXPECT_EQ(AdvancedAuto::selectCombatSkill(Char::getMyChar()), learned);
	// With the only learned skill cooling down, the choice has to be empty and not fall back on
	// one without points.
	learned->lastTimeUseThisSkill = Clock::steady();
	EXPECT_FALSE(AdvancedAuto::selectCombatSkill(Char::getMyChar())) << "it cools down";
}

TEST_F(FightRules, ASlotWalksUpOnFlatGroundWithoutAJump)
{
	entersField();
	joins(1);
	aimsAt(Mob::byId(1));
	// This hits the second slot, 12 inside its left and upper edges.
	lan.clicks(Shortcuts::skillRow.x + Shortcuts::slotX[1] + 12, Shortcuts::slotY[1] + 12);
	bool hasJumped = false;
	EXPECT_TRUE(waitsUntil([&] {
		// The jump is remembered from step to step, since the status at the moment of the attack
		// would no longer tell of an earlier one.
		hasJumped = hasJumped || me().statusMe == Char::A_JUMP;
		return world.count("PLAYER_ATTACK_NPC") > 0;
	}));
	EXPECT_FALSE(hasJumped);
}

TEST_F(FightRules, WhoeverCantReachATargetReadsIt)
{
	entersField();
	joins(1);
	const Ref<Mob> bird = Mob::byId(1);
	// The monster is held still so that it stays where the next line lifts it: 200 higher, as y
	// grows downwards.
	bird->isDontMove = true;
	bird->y -= 200;
	aimsAt(bird);
	lan.presses(host::keyReturn);
	EXPECT_TRUE(waitsUntil([&] { return lan.reads("Không với tới"); }));
	EXPECT_EQ(world.count("PLAYER_ATTACK_NPC"), 0);
}

TEST_F(FightRules, PotionsAndBuffsAreUsedWhenTheyCanBe)
{
	constexpr int ownBuff = 4;
	entersField();
	OwnChar::isAHP = OwnChar::isABuff = true;
	OwnChar::aHpValue = 50;
	// Seven tenths of the full life are taken: of 1000 points 300 are left, which has to be low
	// enough for the limit of 50 set above.
	world.command(text("hurt ", me().cMaxHP * 7 / 10));
	EXPECT_TRUE(waitsUntil([&] { return world.count("ITEM_USE") > 0; }, 20));

	joins(1);
	EXPECT_TRUE(waitsUntil([&] { return world.count("USE_SKILL_MY_BUFF") > 0; }));
	// The buff loses its points, while its cool-down and the running effects are cleared. Nothing
	// but the missing points then keeps the automatic use from trying, and it has to give up
	// without a dialog.
	skill(ownBuff)->point = 0;
	skill(ownBuff)->lastTimeUseThisSkill = 0;
	me().vEff = {};
	lan.waits(50);
	EXPECT_FALSE(GameCanvas::currentDialog) << "it tells of a skill that nobody has asked for";
}

/** A potion may heal bit by bit. */
TEST_F(FightRules, ATaskGivesTheLastPotionTimeWhoeverHasDrunkIt)
{
	constexpr int twoSeconds = 50;
	lan.entersAs("lanhoa").waits(100);
	// Without this message the client never learns that it was healed. Its life stays at 10, so
	// the wish for a potion persists and only the waiting time holds the next one back.
	world.command("withhold ME_LOAD_HP");
	me().cHP = 10;
	OwnChar::isAHP = true;
	ASSERT_TRUE(waitsUntil([&] { return world.count("ITEM_USE") == 1; }, 20));
	for (int potions = 1; potions < 3; potions++) {
		// Starting the task anew must not forget when the last potion was drunk. In the first
		// round the count has to stay at 1 for 50 steps and then pass it; in the second the same
		// goes for 2.
		Code::massacre(-1, -1);
		lan.waits(twoSeconds);
		EXPECT_EQ(world.count("ITEM_USE"), potions);
		EXPECT_TRUE(waitsUntil([&] { return world.count("ITEM_USE") > potions; }, 20));
	}
}

/** It cools down for long: fire would do nothing meanwhile. */
TEST_F(FightRules, AStrengtheningThatIsCutShortStaysInNobodysHand)
{
	constexpr int ownBuff = 4;
	entersField();
	joins(1);
	// Death and return are both told by the server, with 30 steps between them in which the player
	// lies there.
	const auto dies = [&] {
		says("ME_DIE b:0 s:", me().cx, " s:", me().cy, " l:0");
		lan.waits(30);
		says("ME_LIVE");
	};
	const auto travels = [&] { world.command("go 21 60"); };
	const int inHand = me().myskill->template_->id;
	// The first entry gives the list its type. The second stands in braces, which keeps it out of
	// the deduction and lets it be converted to that type.
	for (const auto& end : {std::function<void()>(dies), {travels}}) {
		skill(ownBuff)->lastTimeUseThisSkill = 0;
		Combat::doUseSkill(skill(ownBuff), true, true);
		lan.waits();
		// The strengthening has to be still under way here, or the end that follows would cut
		// nothing short.
		ASSERT_TRUE(me().isHitDue);
		end();
		lan.waits(30);
		EXPECT_EQ(me().myskill->template_->id, inHand);
	}
}

TEST_F(FightRules, AfterAStrokeNobodyWhoOnlyTalksTakesTheFocus)
{
	constexpr int fiveSeconds = 125; // steps
	lan.entersAs("lanhoa").waits(10);
	const Ref<Npc> npc = GameScr::vNpc.elementAt(0);
	// Standing on top of the character makes it the natural choice, and with the manual focus off
	// the client is free to take it.
	me().putAt(npc->cx, npc->cy);
	aimsAt(nullptr);
	OwnChar::isManualFocus = false;
	me().lastStroke = Clock::steady();
	// The stroke keeps talkers away for 125 steps. The first look comes after 115 of them, when
	// nobody may be in focus, and the second after 135, when the character has to be.
	lan.waits(fiveSeconds - 10);
	EXPECT_FALSE(me().npcFocus);
	lan.waits(20);
	EXPECT_EQ(me().npcFocus, npc);
	npc->hide();
	lan.waits(4);
	EXPECT_FALSE(me().npcFocus == npc) << "it is hidden";
}

TEST_F(FightRules, WhatCannotBePickedUpStandsInNobodysWay)
{
	entersField();
	const Ref<Mob> mob = GameScr::vMob.elementAt(0);
	// The thing is laid where both the monster and the player stand, so each of them is near
	// enough to be the next focus.
	me().putAt(mob->x, mob->y);
	says("ITEMMAP_ADD s:900 s:15 s:", mob->x, " s:", mob->y);
	lan.waits(10);
	const Ref<ItemMap> thing = GameScr::vItemMap.lastElement();
	aimsAt(thing);
	// The first look comes soon after the request, the second some 50 steps later. Only then has
	// the thing been unanswered for long enough to yield to the monster.
	lan.presses(host::keyReturn).waits(10);
	EXPECT_EQ(me().itemFocus, thing) << "the answer may be on its way";
	lan.waits(50);
	EXPECT_TRUE(me().mobFocus) << "the server has kept it: the bag is full, or it belongs to somebody else";
	aimsAt(thing);
	lan.waits(10);
	EXPECT_EQ(me().itemFocus, thing) << "the player may still choose it";
}

TEST_F(FightRules, AMonsterRisesWithoutWhatWasLaidOnIt)
{
	entersField();
	const Ref<Mob> mob = Mob::byId(1);
	// Death can be told by either of two messages, and both have to end with a monster free of all
	// three states.
	for (const char* death : {"NPC_DIE b:1 l:100 b:0", "main 78 b:1"}) {
		for (const char* state : {"NPC_IS_FIRE", "NPC_IS_ICE", "NPC_IS_MOVE"})
			says(state, " b:1 b:1");
		GameScr::doShowMap(); // no step of its death is made
		lan.waits(3);
		ASSERT_TRUE(mob->isIce);
		// Death and return arrive with no step between them, so the states have to be cleared by
		// the messages themselves and not by the animation of dying.
		says(death);
		says("NPC_LIVE b:1 b:1 b:0 l:100");
		lan.waits(3);
		GameScr::gI().switchToMe();
		EXPECT_FALSE(mob->isFire || mob->isIce || mob->isDontMove) << death;
	}
}

TEST_F(FightRules, ALeapInAFallLandsOnTheLedge)
{
	entersField();
	const int x = 21 * TileMap::size + 12;
	int y = 0;
	// Goes down the column to the first tile one can stand on; its upper edge is the height
	// expected below. The column has to hold such a tile, or the loop would not end.
	while (!TileMap::tileTypeAt(x, y, TileMap::T_TOP))
		y += TileMap::size;
	// The leap ends either 5 above the ledge or exactly on it. In both cases the player has to
	// stand on the ledge and not fall through.
	for (const int above : {5, 0}) {
		me().putAt(17 * TileMap::size, 5 * TileMap::size);
		me().statusMe = Char::A_FALL;
		// A larger y is lower, so this fall began 100 beneath the ledge.
		me().cyStartFall = y + 100; // it had jumped from below
		me().moveFast = {0, static_cast<std::int16_t>(x), static_cast<std::int16_t>(y - above)};
		lan.waits(60);
		EXPECT_EQ(me().cy, y) << above;
	}
}

TEST_F(FightRules, OnlyTheLivingLeaveTheMap)
{
	entersField();
	const Ref<Waypoint> exit = TileMap::exits.elementAt(0);
	// The player dies 5 inside the left and lower edges of the exit.
	says("ME_DIE b:0 s:", exit->minX + 5, " s:", exit->maxY - 5, " l:0");
	lan.waits(60);
	// Shows that the body does lie in the exit; otherwise the missing map change would prove
	// nothing.
	EXPECT_TRUE(isInWaypoint(me()));
	EXPECT_EQ(world.count("MAP_CHANGE"), 0);
}

TEST_F(FightRules, WhoeverDiesToGetHomeLiesWhereTheyStood)
{
	lan.entersAs("lanhoa").waits(10);
	world.command("go 20");
	// The height counts only once the player has come to rest after the journey.
	lan.waits(40);
	const int ground = me().cy;
	GameMenu::goHomeByDying();
	ASSERT_TRUE(waitsUntil([] { return me().statusMe == Char::A_DEAD; }));
	EXPECT_EQ(me().cy, ground);
}

TEST_F(FightRules, ARefusedExitEndsTheWayThere)
{
	entersField();
	aimsAt(Mob::byId(1));
	// Two presses make the player fight on, so there is a walk under way that could resume after
	// the refusal.
	for (int press = 0; press < 2; press++)
		lan.presses(host::keyReturn).waits(3);
	ASSERT_NE(me().fightsOn, FightsOn::no);
	// The server puts the player back where it already stands. Any later change of x can then only
	// come from a walk that was not ended.
	const int x = me().cx;
	says("RESET_POINT s:", x, " s:", me().cy);
	lan.waits(60);
	EXPECT_EQ(me().cx, x);
}

TEST_F(FightRules, OthersStandWhereTheServerPutsThem)
{
	entersField();
	const Ref<Char> other = fighterComes();
	const int x = me().cx, y = me().cy, id = other->charID;
	const std::string place = text(" s:", x + 60, " s:", y);
	// Three messages carry a place, in different positions among their fields. Before each one the
	// other player is sent to 100 on the left, so arriving 60 on the right cannot be left over
	// from the message before.
	for (const std::string& words :
		 {text("REQUEST_PLAYERS b:1 i:", id, place, " l:100"), text("main 64 i:", id, place, " i:", id),
		  text("PLAYER_LOAD_LIVE i:", id, " l:100 l:100", place)}) {
		other->moveTo(x - 100, y);
		lan.waits(3);
		says(words);
		lan.waits(40);
		EXPECT_NEAR(other->cx, x + 60, 3) << words;
	}
}

TEST_F(FightRules, NobodyIsPursuedByASlipOfTheFinger)
{
	entersField();
	Combat::openPlayerMenu(fighterComes());
	lan.waits(40);
	// The menu entry alone must send nothing; the request goes out with the answer to the question
	// that follows.
	lan.clicks("Cừu sát").waits(40);
	EXPECT_TRUE(world.received("ADD_CUU_SAT").empty());
	lan.clicks(mResources::YES).waits(10);
	EXPECT_EQ(world.received("ADD_CUU_SAT").size(), 1);
}

/** The hunter is at war with everybody, but means only those who have killed. */
TEST_F(FightRules, WhoHuntsKillersBesideATaskStrikesNobodyElse)
{
	entersField();
	joins(1);
	// The skill that reaches the most targets is the one that could most easily catch a bystander,
	// so the task is limited to it.
	const auto widest = std::ranges::max_element(me().vSkill, {}, &Skill::maxFight);
	AdvancedAuto::selectedSkillIds = text((*widest)->template_->id);
	const Ref<Char> other = fighterComes();
	const auto isStruck = [&] {
		const int before = world.count("PLAYER_ATTACK_N_P");
		return waitsUntil(
			[&] {
				// The other player is put right in front again at each check. If it is not struck,
				// that is by choice and not because it was out of reach.
				other->putAt(me().cx + 10 * me().cdir, me().cy);
				return world.count("PLAYER_ATTACK_N_P") > before;
			},
			500);
	};
	AutoFeatureManager::autoPkNegative = true;
	Code::massacre(-1, Mob::byId(1)->mobId);
	EXPECT_FALSE(isStruck());
	// The player has to be at war here, or sparing the other one would prove nothing.
	EXPECT_EQ(me().cTypePk, Char::PK_DOSAT);
	other->cPk = 1;
	EXPECT_TRUE(isStruck());
	// The switch is static and would outlive the player, so leaving for the login has to turn it
	// off.
	GameCanvas::resetToLoginScr();
	lan.waits(3);
	EXPECT_FALSE(AutoFeatureManager::autoPkNegative);
}

TEST_F(FightRules, NobodyIsHuntedInTheHoursOfRest)
{
	entersField();
	joins(1);
	fighterComes()->cPk = 1;
	const auto strikes = [&] { return world.count("PLAYER_ATTACK_PLAYER"); };
	AutoFeatureManager::autoPkNegative = true;
	ASSERT_TRUE(waitsUntil([&] { return strikes() > 0; }, 500));
	AdvancedAutoExtras::setScheduleEnabled(true);
	// The clock is moved on by the length of the active hours, turned from minutes into
	// milliseconds: 30 minutes would be 1,800,000.
	Clock::turn(AdvancedAutoExtras::scheduleOnMinutes() * 60'000);
	lan.waits(50);
	EXPECT_EQ(me().cTypePk, Char::PK_NORMAL);
	// Counted only after 50 steps of rest, so that a stroke already under way is not held against
	// the rule.
	const int before = strikes();
	lan.waits(200);
	EXPECT_EQ(strikes(), before);
}

TEST_F(FightRules, APursuitThatIEndIsOver)
{
	entersField();
	const Ref<Char> other = fighterComes();
	says("ME_CUU_SAT i:", other->charID);
	lan.waits(2);
	ASSERT_EQ(me().killCharId, other->charID);
	// This message names the pursuer, while the one above names the pursued. With the player's own
	// number it has to end the player's own pursuit.
	says("CLEAR_CUU_SAT i:", me().charID);
	lan.waits(2);
	EXPECT_EQ(me().killCharId, CharFight::nobody);
}

TEST_F(FightRules, NewLimitsHealNobody)
{
	lan.entersAs("lanhoa").waits(10);
	world.command("hurt 100");
	lan.waits(100);
	const auto hp = me().cHP;
	// Some life has to be missing, or healing could not show.
	ASSERT_LT(hp, me().cMaxHP);
	world.command("inlay 1 18 1"); // a gem on the weapon
	lan.waits(10);
	EXPECT_EQ(me().cHP, hp);
}

TEST_F(FightRules, TheFigureFollowsWhatIsWorn)
{
	constexpr int mask = 39, motorbike = 485, stag = 580;
	entersField();
	// The mounts expected below have to appear without this message.
	world.command("withhold LOAD_THU_CUOI");
	for (const int item : {mask, motorbike, stag})
		world.command(text("give ", item));
	lan.waits(5);
	const auto wears = [&](int id) {
		const auto& bag = me().items->bag;
		// The position in the bag is the distance from its beginning to the item found. Empty
		// places are null and are passed over.
		useItem(me(), static_cast<int>(
						  std::ranges::find_if(
							  bag, [&](const auto& item) { return item && item->template_->id == id; }) -
						  bag.begin()));
		lan.waits(5);
	};
	const int face = headPartId(me());
	wears(mask);
	EXPECT_NE(headPartId(me()), face);

	const auto expectsMaskShown = [&] {
		const int masked = getHeadId(me()).id;
		// Takes the mask off for a moment without telling the server, compares both ways of
		// finding the head with and without it, and puts it back for the next mount.
		const Ref<Item> worn = std::exchange(me().items->body[Item::TYPE_MATNA], nullptr);
		EXPECT_EQ(headPartId(me()), face);
		EXPECT_NE(getHeadId(me()).id, masked);
		me().items->body[Item::TYPE_MATNA] = worn;
	};
	wears(motorbike);
	EXPECT_TRUE(me().mount->isMoto);
	expectsMaskShown();
	wears(stag);
	EXPECT_TRUE(me().mount->isNewMount && !me().mount->isMoto && !me().mount->isMotoBehind);
	expectsMaskShown();
}

TEST_F(FightRules, WhatIsSaidEndsBehindTheWorldMap)
{
	constexpr int untilRead = 100; // steps
	entersField();
	GameScr::doShowMap();
	lan.waits(3);
	// Speech is an effect, and here it has to run out although the map covers the field. The count
	// rises by one and is back where it was after about 100 steps.
	const int before = Effect2::vEffect2.size();
	says("CHAT_MAP i:", me().charID, " U:chao");
	lan.waits(3);
	EXPECT_EQ(Effect2::vEffect2.size(), before + 1);
	lan.waits(untilRead);
	EXPECT_EQ(Effect2::vEffect2.size(), before);
}

TEST_F(FightRules, TheHighestLevelIsFull)
{
	entersField();
	// The amount does not fit into 32 bits, and it goes beyond the last level, where the share
	// shown has to stop at 100.00%.
	says("PLAYER_UP_EXP l:7000000000000");
	lan.waits(10);
	EXPECT_TRUE(lan.reads("100.00%"));
}

} // namespace
} // namespace vestarn
