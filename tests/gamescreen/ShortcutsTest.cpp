/*
 * Checks the skill slots on the screen and on the keys, and what happens when a skill is used from
 * them. The fixture enters the practice world with one skill, number 0; learns() adds more and
 * calls sortSkill(), which orders the fighting skills and brings the slots up to date. Tests then
 * read the global slots as lists of numbers, or ask the world which messages arrived.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "chars/Skill.h"
#include "core/Clock.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "gamescreen/Combat.h"
#include "gamescreen/Screen.h"
#include "gamescreen/Shortcuts.h"
#include "gamescreen/World.h"
#include "support/Player.h"

namespace vestarn {
namespace {

using namespace GameScr;
using namespace Shortcuts;

struct ShortcutsTest : testing::Test {
	ShortcutsTest()
	{
		lan.entersAs("lanhoa");
		lan.waits(10);
		world.command("forget");
	}

	// The skill goes into both lists, since one that is missing from them loses its slot. The
	// cool-down of 20 seconds outlasts a test's few steps.
	static Ref<Skill> learns(int id, int type = Skill::SKILL_CLICK_USE_ATTACK)
	{
		const auto skill = make<Skill>();
		skill->template_ = make<SkillTemplate>();
		skill->template_->id = static_cast<std::int8_t>(id);
		skill->template_->type = type;
		skill->coolDown = 20'000;
		me().vSkill.addElement(skill);
		me().vSkillFight.addElement(skill);
		sortSkill();
		return skill;
	}

	static Char& me() { return *Char::getMyChar(); }

	// An empty slot becomes -1, so that a whole row can be compared at once.
	static std::vector<int> ids(const auto& slots)
	{
		std::vector<int> found;
		for (const auto& skill : slots)
			found.push_back(skill ? skill->template_->id : -1);
		return found;
	}

	PracticeWorld world;
	Player lan{world};
};

TEST_F(ShortcutsTest, TheFirstLoginFillsThemAndTheNextOneBringsThemBack)
{
	EXPECT_EQ(ids(onScreenSkill), (std::vector{0, -1, -1, -1, -1}));
	doSetOnScreenSkill(me().myskill->template_);
	ASSERT_EQ(GameCanvas::menu->menuItems.size(), 2) << "the filled slot and the first empty one";
	// The second entry is the first empty slot, so skill 0 then stands in slots 0 and 1. Running
	// the command directly leaves the menu open, which is why it is hidden by hand.
	Ref<Command>(GameCanvas::menu->menuItems.elementAt(1))->performAction();
	GameCanvas::menu->showMenu = false;
	lan.waits(2);
	EXPECT_EQ(world.last("SAVE_RMS")["key"], "OSkill");

	world.command("drop");
	lan.waits(5);
	lan.clicks("OK").waits();
	lan.clicks("Chơi tiếp").waits(20);
	lan.clicks("lanhoa").waits(20);
	// The second 0 can only come from the saved record, because a first login fills just one slot.
	EXPECT_EQ(ids(onScreenSkill), (std::vector{0, 0, -1, -1, -1}));
}

TEST_F(ShortcutsTest, ARecordOfAnyLengthIsHarmless)
{
	for (const int id : {5, 2, 9})
		learns(id);
	EXPECT_EQ(ids(me().vSkillFight), (std::vector{0, 2, 5, 9}));
	// There are five slots: 9, 2 and 5 are known, 77 and 255 leave theirs empty, and the last four
	// bytes have no slot.
	onOSkill(Bytes{9, 77, 255, 2, 5, 9, 9, 9, 9});
	EXPECT_EQ(ids(onScreenSkill), (std::vector{9, -1, -1, 2, 5}));
	onKSkill(Bytes{5});
	EXPECT_EQ(ids(keySkill), (std::vector{5, -1, -1}));
	onKSkill({});
	EXPECT_EQ(ids(keySkill), (std::vector{0, 2, 5})) << "none: the first ones";
	onCSkill(Bytes{9});
	EXPECT_EQ(me().myskill->template_->id, 9);
	onCSkill(Bytes{77});
	EXPECT_EQ(me().myskill->template_->id, 9) << "an unknown one changes nothing";
}

TEST_F(ShortcutsTest, TheSkillKeyGoesThroughTheSlotsAndFireUsesTheChosenOne)
{
	const auto other = learns(2);
	addSkillShortcut(other);
	std::vector<int> chosen;
	for (int i = 0; i < 3; i++) {
		doChangeSkill();
		chosen.push_back(gI().selectedIndexSkill);
	}
	// The empty slots are passed over, so the choice goes from 0 to 1, back to 0 and to 1 again.
	EXPECT_EQ(chosen, (std::vector{1, 0, 1}));
	lan.presses(host::keyReturn);
	EXPECT_EQ(me().myskill, other);
	EXPECT_EQ(gI().selectedIndexSkill, -1);
	EXPECT_FALSE(gI().center) << "fire strikes again";
}

TEST_F(ShortcutsTest, ABetterSkillTakesTheSlotOfTheOldOneAndItsCoolDown)
{
	const auto old = learns(2);
	addSkillShortcut(old);
	// Used just now, so the old skill is cooling down when its successor arrives.
	old->lastTimeUseThisSkill = Clock::steady();
	me().vSkill.removeElement(old);
	me().vSkillFight.removeElement(old);
	// The new object has the same number but no time of use; sortSkill() finds the old one still
	// in the slot and hands both over.
	const auto better = learns(2);
	EXPECT_EQ(onScreenSkill[1], better);
	EXPECT_TRUE(better->isCooldown());

	me().vSkill.removeElement(better); // with another school
	me().vSkillFight.removeElement(better);
	sortSkill();
	EXPECT_EQ(ids(onScreenSkill), (std::vector{0, -1, -1, -1, -1}));
}

/** The buff is sent once, and the sword is in hand again; so it is when the buff can't be used. */
TEST_F(ShortcutsTest, ABuffLeavesTheSwordInHand)
{
	const Ref<Skill> sword = me().myskill;
	const auto buff = learns(2, Skill::SKILL_CLICK_USE_BUFF);
	// The second round falls into the cool-down, so the count stays at 1.
	for (int i = 0; i < 2; i++) {
		Combat::doUseSkill(buff, false, true);
		lan.waits(20);
		EXPECT_EQ(world.count("USE_SKILL_MY_BUFF"), 1);
		EXPECT_EQ(me().myskill, sword);
	}
	// The world must hear of the change back too, or it would still hold the buff as chosen.
	EXPECT_EQ(world.last("SKILL_SELECT")["skill"], "0");
}

TEST_F(ShortcutsTest, WhoIsChosenWhileAnotherStrikesComesAfterIt)
{
	const auto first = me().myskill;
	const auto buff = learns(2, Skill::SKILL_CLICK_USE_BUFF);
	// Starts a strike, so that the buff has to wait; the skill in hand changes only after it.
	me().useSkill(skillPaints[0], Skill::ATT_STAND);
	Combat::doUseSkill(buff, false, true);
	EXPECT_EQ(me().myskill, first);
	lan.waits(20);
	EXPECT_EQ(world.count("USE_SKILL_MY_BUFF"), 1);
}

TEST(SkillTexts, CoolDownsInSeconds)
{
	const struct {
		int coolDown;
		const char* text;
	} cases[] = {{0, "0"},        {5'000, "5"}, {1'500, "1.5"},  {1'250, "1.25"},
				 {1'050, "1.05"}, {800, "0.8"}, {1'005, "1.005"}};
	for (const auto& each : cases) {
		Skill skill;
		skill.coolDown = each.coolDown;
		EXPECT_EQ(skill.strTimeReplay(), each.text);
	}
}

} // namespace
} // namespace vestarn
