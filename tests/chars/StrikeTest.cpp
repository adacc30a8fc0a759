/*
 * Checks whom the own character may hit, at which step a skill strikes and what the search for a
 * focus picks. The function me returns the global own character, which is made anew after myChar
 * is set to null, so rows and focus tests begin without old feuds or targets. Map, party, tick and
 * view are globals as well and are set by hand before the call under test. The focus tests place
 * things around the point 200, 200, call searchFocus and look at which pointer it has set.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "chars/CharFocus.h"
#include "chars/CharServersAttack.h"
#include "chars/CharSkills.h"
#include "chars/OwnChar.h"
#include "chars/Skill.h"
#include "core/Clock.h"
#include "data/SkillRecords.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Combat.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "panels/PanelLists.h"
#include "shell/Canvas.h"
#include "world/MapObjects.h"
#include "world/Mob.h"
#include "world/TileMap.h"

/** Whom the own character may hit, and how long a skill takes. */
namespace vestarn {
namespace {

constexpr int field = 21, village = 22;

Char& me() { return *Char::getMyChar(); }

Ref<Skill> skillOfType(int type)
{
	const auto skill = make<Skill>();
	skill->template_ = make<SkillTemplate>();
	skill->template_->type = type;
	return skill;
}

// The three answers are for the field, for the village, and for the field with the other in one's
// party. declare runs after the rest of the setup and may overrule it. It is a plain function
// pointer and cannot capture, so the lambdas reach the own character through me().
struct Meeting {
	const char* name;
	int mine, theirs;
	bool inField, inVillage, inParty; // may it be hit
	void (*declare)(Char& other) = [](Char&) {};
};

constexpr int other = 7;

// A duel goes before all other rules shown here, even in the village, in a party and within one
// side of a war. A feud counts from either side and within a party, but not in the village. The
// last three rows use PK_DOSAT, which may hit in the field further up, so it is the clone, the
// death or the skill that forbids it.
const Meeting meetings[] = {
	{"peace", Char::PK_NORMAL, Char::PK_NORMAL, false, false, false},
	{"a murderer", Char::PK_NORMAL, Char::PK_DOSAT, true, false, false},
	{"a murderer's view", Char::PK_DOSAT, Char::PK_NORMAL, true, false, false},
	{"two groups", Char::PK_NHOM, Char::PK_NHOM, true, false, false},
	{"one group", Char::PK_NHOM, Char::PK_NORMAL, false, false, false},
	{"one side of a war", Char::PK_PHE1, Char::PK_PHE1, false, false, false},
	{"two sides of a war", Char::PK_PHE1, Char::PK_PHE3, true, false, false},
	{"a duel", Char::PK_PHE1, Char::PK_PHE1, true, true, true, [](Char&) { me().testCharId = other; }},
	{"a feud", 0, 0, true, false, true, [](Char&) { me().killCharId = other; }},
	{"a feud of the other", 0, 0, true, false, true, [](Char& c) { c.killCharId = me().charID; }},
	{"a clone", Char::PK_DOSAT, 0, false, false, false, [](Char& c) { c.isNhanban = true; }},
	{"a dead one", Char::PK_DOSAT, 0, false, false, false, [](Char& c) { c.statusMe = Char::A_DEAD; }},
	{"a healing hand", Char::PK_DOSAT, 0, false, false, false,
	 [](Char&) { me().myskill = skillOfType(Skill::SKILL_CLICK_LIVE); }},
};

TEST(Strike, SparesWhomItMust)
{
	for (const auto& meeting : meetings) {
		// Without a new character, the testCharId, killCharId or skill of the row before would
		// decide this one too.
		Char::myChar = nullptr;
		me().charID = 3;
		me().cTypePk = static_cast<std::int8_t>(meeting.mine);
		me().myskill = skillOfType(Skill::SKILL_CLICK_USE_ATTACK);
		Char c;
		c.charID = other;
		c.cTypePk = static_cast<std::int8_t>(meeting.theirs);
		meeting.declare(c);
		GameScr::vParty.removeAllElements();
		TileMap::mapID = field;
		EXPECT_EQ(me().isMeCanAttackOtherPlayer(c), meeting.inField) << meeting.name;
		TileMap::mapID = village;
		EXPECT_EQ(me().isMeCanAttackOtherPlayer(c), meeting.inVillage) << meeting.name;
		TileMap::mapID = field;
		// The party comes last, as it would change the two answers above. The next row empties it
		// again.
		GameScr::vParty.addElement(make<Party>(other, 1, "friend", false));
		EXPECT_EQ(me().isMeCanAttackOtherPlayer(c), meeting.inParty) << meeting.name;
	}
}

/** The hit of another character shows on its targets, once, however long the skill. */
TEST(Strike, LandsOnceTwoThirdsThroughTheSkill)
{
	// The hit falls at two thirds of the steps, rounded up: 6 steps give 4, and 7 give 4.67 and so
	// 5.
	const struct {
		int steps, hit; // -1: too short to hit
	} cases[] = {{1, -1}, {2, -1}, {3, 2}, {6, 4}, {7, 5}, {9, 6}};
	Clock::stop();
	for (const auto& each : cases) {
		const auto skill = make<SkillPaint>();
		skill->skillStand = Array<SkillInfoPaint>(each.steps);
		const auto striker = make<Char>();
		striker->showSkill(skill, Skill::ATT_STAND);
		striker->isHitDue = true;
		int hit = -1;
		// The loop ends when updateSkillPaint has cleared skillPaint at the end of the skill. Only
		// the first step with effPaints is noted.
		for (int step = 1; striker->skillPaint; step++) {
			striker->indexSkill++; // as each step does last
			updateSkillPaint(*striker);
			if (hit == -1 && striker->effPaints)
				hit = step;
		}
		EXPECT_EQ(hit, each.hit) << each.steps;
	}
}

/** What the own character takes by itself, among things at different places. */
struct Focus : testing::Test {
	Focus()
	{
		Char::myChar = nullptr;
		me().cx = me().cy = 200;
		me().myskill = skillOfType(Skill::SKILL_CLICK_USE_ATTACK);
		// Reach is 50 each way, while the view covers 400. The tick starts odd, because on an even
		// one a lost focus is not yet given up.
		me().myskill->dx = me().myskill->dy = 50;
		GameCanvas::gameTick = 1;
		GameScr::view.x = GameScr::view.y = 0;
		GameCanvas::w = GameScr::view.w = GameScr::view.h = 400;
	}

	static Ref<Mob> mobAt(int id, int x, int templateId = 0)
	{
		const auto mob = make<Mob>(Mob::Arrival{
			.mobId = id, .templateId = templateId, .hp = 1, .maxHp = 1, .x = x, .y = 200, .status = 5});
		GameScr::vMob.addElement(mob);
		return mob;
	}
};

TEST_F(Focus, TakesTheNearestInReachAndKeepsIt)
{
	// From 200 these are 70, 40 and 40 away, so the first is beyond the reach of 50 and the other
	// two tie.
	const auto far = mobAt(0, 270), near = mobAt(1, 240), same = mobAt(2, 160);
	searchFocus(me());
	EXPECT_EQ(me().mobFocus, near) << "the first of two at one distance";
	same->x = 190;
	searchFocus(me());
	EXPECT_EQ(me().mobFocus, near) << "stays while in reach";
	near->x = 300;
	searchFocus(me());
	EXPECT_EQ(me().mobFocus, same);

	me().mobFocus = far; // by hand
	// At 70 it is out of reach but inside the view: a choice by hand is bound to the view alone.
	OwnChar::isManualFocus = true;
	searchFocus(me());
	EXPECT_EQ(me().mobFocus, far) << "as long as it is in view";
	far->x = 900;
	GameCanvas::gameTick = 2;
	searchFocus(me());
	EXPECT_EQ(me().mobFocus, far) << "every other step only";
	GameCanvas::gameTick = 3;
	searchFocus(me());
	EXPECT_EQ(me().mobFocus, same);
	// The mob at 900 still lives, but it is out of view, so nothing is left to take.
	same->status = near->status = Mob::MA_INHELL;
	searchFocus(me());
	EXPECT_FALSE(inFocus(me()));
}

TEST_F(Focus, GoesOnFromOneSoldierToAnother)
{
	constexpr int tower = 200, soldier = 97;
	me().cTypePk = Char::PK_PHE1;
	const auto own = mobAt(0, 210, tower);
	mobAt(1, 205, soldier);
	searchFocus(me());
	EXPECT_FALSE(inFocus(me())) << "both are of its side";
	// The beast is 20 away and is taken although tower and soldier are nearer, at 10 and 5.
	const auto beast = mobAt(2, 220);
	searchFocus(me());
	EXPECT_EQ(me().mobFocus, beast);
	// Once the target has fallen, the own side's tower is taken after all, and before the soldier,
	// who is nearer.
	beast->status = Mob::MA_INHELL;
	searchFocus(me());
	EXPECT_EQ(me().mobFocus, own) << "in the heat of the fight";
}

TEST_F(Focus, TakesWhomTheServerPlays)
{
	const auto charAt = [](int id, int x) {
		const auto c = make<Char>();
		c->charID = id;
		c->cx = x;
		c->cy = 200;
		GameScr::vCharInMap.addElement(c);
		return c;
	};
	// The player with id 7 is nearest and is passed over, since only negative ids are taken here.
	// Of these -2 goes before -1, though it is one further away.
	charAt(7, 201);
	const auto guest = charAt(-1, 202), guard = charAt(-2, 203);
	searchFocus(me());
	EXPECT_EQ(me().charFocus, guard);
	guard->cx = 390;
	searchFocus(me());
	EXPECT_EQ(me().charFocus, guest) << "only after another";
}

TEST_F(Focus, GoesFarForThingsWhileTheServerLetsItStrikeByItself)
{
	// At 180 away it is far beyond the reach of 50 and is left alone until the two fields below
	// are set.
	const auto thing = make<ItemMap>(1, 0, 380, 200);
	GameScr::vItemMap.addElement(thing);
	searchFocus(me());
	EXPECT_FALSE(inFocus(me()));
	me().serversAttack->isUseitemAuto = true;
	me().fightsOn = FightsOn::yes;
	searchFocus(me());
	EXPECT_EQ(me().itemFocus, thing);

	OwnChar::isANoPick = true;
	// A focus that is held would stay, so it is cleared first. The thing is then 5 away and the
	// mob 20, yet the mob is taken.
	me().itemFocus = nullptr;
	thing->x = 205;
	const auto mob = mobAt(0, 220);
	searchFocus(me());
	EXPECT_EQ(me().mobFocus, mob) << "what nobody wants holds up nothing";
}

} // namespace
} // namespace vestarn
