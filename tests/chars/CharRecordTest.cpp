/*
 * Checks what a character record holds and how it changes: its creation for a login, its titles,
 * element and speed, what messages write into it, and how it finds skills. No picture is painted.
 * Most tests make a Char of their own; the first uses the shared one from getMyChar(), which lives
 * as long as the login.
 */
#include "autoplay/Code.h"
#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharItems.h"
#include "chars/CharLooks.h"
#include "chars/CharMounts.h"
#include "chars/CharSent.h"
#include "chars/Skill.h"
#include "chars/World.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "core/Time.h"
#include "data/Item.h"
#include "data/SkillRecords.h"
#include "net/Message.h"

#include <gtest/gtest.h>

namespace vestarn {
namespace {

TEST(CharRecord, TheOwnCharacterIsMadeWhenItIsAskedFor)
{
	// With the clock standing still, the time of creation can be compared exactly.
	Clock::stop();
	const Ref<Char> me = Char::getMyChar();
	EXPECT_TRUE(me->me && me->cmtoChar);
	EXPECT_EQ(me->sent->lastTime, Clock::steady());
	EXPECT_EQ(me->statusMe, Char::A_NOTHING);
	EXPECT_TRUE(Char::getMyChar() == me);

	thisLogin.end();
	// The old one is still held by this test, so the new one cannot have taken over its address.
	EXPECT_FALSE(Char::getMyChar() == me);
	EXPECT_FALSE(make<Char>()->me);
}

TEST(CharRecord, AVipLevelNeverFalls)
{
	Char c;
	EXPECT_EQ(c.decorations->vipName, "Thường");
	const struct {
		// The rows build on each other. Level 2 after 5 changes nothing, level 5 ignores the name
		// it is given, and level 12 uses it, falling back to "VIP 12" if it is empty.
		int level;
		const char *name, *expected;
	} news[] = {
		{-1, "none", "Thường"}, {0, "gold", "Thường"}, {5, "gold", "VIP 5"}, {2, "gold", "VIP 5"},
		{-1, "gold", "VIP 5"},  {10, "", "VIP 10"},    {12, "gold", "gold"}, {12, "", "VIP 12"},
	};
	for (const auto& [level, name, expected] : news) {
		c.decorations->applyPermanentVip(level, name);
		EXPECT_EQ(c.decorations->vipName, expected) << level << name;
	}
	EXPECT_EQ(c.decorations->vipLevel, 12);
}

TEST(CharRecord, TheSchoolGivesTheElement)
{
	Char c;
	// There is no element without a class, so the class must be set first.
	EXPECT_THROW(c.getSys(), MissingObject);
	c.nClass = make<NClass>();
	// Classes 1 and 2 share element 1, 3 and 4 share 2, 5 and 6 share 3; 0 and 7 have none of
	// these.
	const int elements[] = {0, 1, 1, 2, 2, 3, 3, 0};
	for (c.nClass->classId = 0; c.nClass->classId < 8; c.nClass->classId++)
		EXPECT_EQ(c.getSys(), elements[c.nClass->classId]) << c.nClass->classId;
}

TEST(CharRecord, AnimalsAndMachinesAreFaster)
{
	Char c;
	c.cspeed = 5;
	EXPECT_EQ(c.getSpeed(), 5);
	c.mount->isWolf = true;
	EXPECT_EQ(c.getSpeed(), 7);
	// Both together still add 2, not 4.
	c.mount->isMoto = true;
	EXPECT_EQ(c.getSpeed(), 7);
	Code::hasOwnSpeed = true;
	Code::ownSpeed = 12;
	// The own speed replaces the sum; neither the 5 nor the mount counts any more.
	EXPECT_EQ(c.getSpeed(), 12);
}

TEST(CharRecord, AMessageCutShortChangesWhatItHolds)
{
	// One byte of speed, then two numbers of eight bytes with the highest first: 256 and 2 to the
	// power of 32.
	const Bytes whole{6, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0};
	for (int length = 0; length <= whole.length(); length++) {
		Char c;
		// The 3 marks what was not touched. A number that is cut off leaves its field alone, but a
		// missing speed becomes 0.
		c.cspeed = c.cMaxHP = c.cMaxMP = 3;
		Message message(0, Bytes(std::span(whole.begin(), length)));
		c.readParam(message);
		EXPECT_EQ(c.cspeed, length >= 1 ? 6 : 0) << length;
		EXPECT_EQ(c.cMaxHP, length >= 9 ? 256 : 3) << length;
		EXPECT_EQ(c.cMaxMP, length >= 17 ? std::int64_t{1} << 32 : 3) << length;
	}
}

TEST(CharRecord, FashionComesAsTenNumbers)
{
	Char c;
	const auto worn = [&] {
		return Array<std::int16_t>{
			c.looks->ID_HAIR, c.looks->ID_Body,  c.looks->ID_LEG,  c.looks->ID_WEAPON, c.looks->ID_PP,
			c.looks->ID_NAME, c.looks->ID_HORSE, c.looks->ID_RANK, c.looks->ID_MAT_NA, c.looks->ID_Bien_Hinh};
	};
	const Array<std::int16_t> fashion{1, 2, 3, 4, 5, 6, 7, 8, 9, 10};
	c.setThoiTrang(fashion);
	EXPECT_EQ(worn(), fashion);
	// An empty list is ignored instead of undressing the character.
	c.setThoiTrang({});
	EXPECT_EQ(worn(), fashion);
}

TEST(CharRecord, ALearnedSkillIsFoundAfterTheTablesWereReadAgain)
{
	// Makes a new object on each call, so a skill can only be found by the id of its template.
	const auto templateOf = [](int id) {
		auto made = make<SkillTemplate>();
		made->id = static_cast<std::int8_t>(id);
		return made;
	};
	Char c;
	for (const int id : {4, 5}) {
		c.vSkill.addElement(make<Skill>());
		c.vSkill.lastElement()->template_ = templateOf(id);
	}
	EXPECT_TRUE(c.getSkill(templateOf(5)) == c.vSkill.elementAt(1));
	EXPECT_FALSE(c.getSkill(templateOf(6)));
	EXPECT_FALSE(c.getSkill(nullptr));
}

TEST(CharRecord, UpgradesAndSetsWakeTheOptionsOfAnItem)
{
	Item item;
	for (const int type : {2, 0, 2, 3, 4, 5, 6, 7, 8, 2}) {
		item.options.addElement(make<ItemOption>());
		item.options.lastElement()->optionTemplate =
			make<ItemOptionTemplate>(ItemOptionTemplate{.name = "", .type = type});
	}
	// Type 2 wakes by sets, counted from the front: two sets wake places 0 and 2, and place 9
	// needs a third. Types 3 to 8 wake by upgrade, higher types later: 16 reaches type 7, 15 only
	// type 6. Type 0 stays asleep.
	const struct {
		int upgrade, sets;
		const char* active; // one digit for each option
	} cases[] = {
		{16, 2, "1011111100"}, {15, 3, "1011111001"}, {13, 1, "1001110000"}, {11, 0, "0001100000"},
		{7, 0, "0001000000"},  {3, 0, "0000000000"},  {4, -1, "0001000000"},
	};
	for (const auto& row : cases) {
		item.upgrade = row.upgrade;
		kickOption(item, row.sets);
		std::string active;
		for (const auto& option : item.options)
			active += text(option->active);
		EXPECT_EQ(active, row.active) << row.upgrade << " " << row.sets;
	}
}

} // namespace
} // namespace vestarn
