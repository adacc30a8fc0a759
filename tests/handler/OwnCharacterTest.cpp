/*
 * Loads the own character from sample messages and checks what survives an odd one: an end cut
 * off, an item without a template, a second load, and tables read anew. The constructor delivers
 * the tables first, because the load looks up items and skills in them. Tests either change the
 * bytes of the finished payload or give the sample another write function, and then read the
 * character that all loads share.
 */
#include "chars/CharItems.h"
#include "chars/CharLooks.h"
#include "gamescreen/World.h"
#include "handler/Fields.h"
#include "handler/Samples.h"
#include "support/Player.h"

namespace vestarn {
namespace {

using samples::arrives, samples::payloadOf, samples::Sample;

struct OwnCharacterTest : testing::Test {
	OwnCharacterTest()
	{
		player.starts();
		for (const auto& table : samples::dataTables())
			arrives(table);
	}

	/** The end of the message: ten fashion ids, then the second equipment, of which one item is worn. */
	static constexpr int fashion = 20, secondEquipment = 4 + 15 * 2;

	// A member and not a constant, so that one test can replace its write function; each test gets
	// a fresh copy.
	Sample load = samples::ownCharacter()[0];
	Player player;
};

TEST_F(OwnCharacterTest, TheWardrobeMayBeMissing)
{
	Char& me = *Char::getMyChar();
	const Bytes whole = payloadOf(load);
	// Bytes missing at the end. The whole wardrobe is 20 + 34 = 54; without 44 of them only five
	// fashion ids remain and none is used. With 20 missing, 14 bytes of the second equipment still
	// come, enough for the item in slot 17.
	const struct {
		const char* name;
		int missing;
		int horse; // fashion of one layer
		bool hasSecond;
	} cases[] = {
		{"all of it", fashion + secondEquipment, -1, false},
		{"half of the fashion", fashion / 2 + secondEquipment, -1, false},
		{"the second equipment", secondEquipment, 7, false},
		{"the end of the second equipment", 20, 7, true},
		{"nothing", 0, 7, true},
	};
	for (const auto& each : cases) {
		SCOPED_TRACE(each.name);
		arrives(load, Bytes(std::span(whole.begin(), whole.length() - each.missing)));
		EXPECT_EQ(me.looks->ID_HORSE, each.horse);
		EXPECT_EQ(me.items->body[17] != nullptr, each.hasSecond);
		// The load has to run to its end even when the wardrobe is short.
		EXPECT_EQ(me.statusMe, Char::A_FALL);
	}
}

TEST_F(OwnCharacterTest, AThingThatTheTablesLackHidesNothingBehindIt)
{
	const Char& me = *Char::getMyChar();
	Bytes payload = payloadOf(load);
	const std::uint8_t inBag[] = {0, 0, 1, 9, 0, 0, 7, 255, 255}; // a sword, and the next cell is empty
	const auto sword = std::ranges::search(payload, inBag);
	ASSERT_FALSE(sword.empty());
	// Both bytes of the template id become 99, which makes 99 * 256 + 99 = 25'443, an id the
	// tables lack. The fields behind it must still be read, or all later items would shift.
	sword[0] = sword[1] = 99;
	arrives(load, payload);
	EXPECT_EQ(me.items->bag[1]->upgrade, 9);
	EXPECT_EQ(me.items->bag[1]->quantity, 7);
	EXPECT_EQ(me.items->body[1]->upgrade, 4);
	EXPECT_EQ(me.items->body[17]->upgrade, 2);
}

TEST_F(OwnCharacterTest, WhatLiesInTheBagIsCountedAnew)
{
	constexpr int spinTurn = 340, potion = 341;
	for (const int id : {spinTurn, potion}) {
		const auto kind = make<ItemTemplate>();
		kind->id = static_cast<std::int16_t>(id);
		kind->type = id == potion ? Item::TYPE_HP : Item::TYPE_TASK;
		ItemTemplates::add(kind);
	}
	load.write = [](myWriter& out) {
		samples::Fields fields(out);
		fields.i(77).U("").b({3, 0}).s(2).b(5).U("lan").b({0, 1});
		fields.l({200, 150, 80, 70, 150, 0}).s({0, 0}).b(0).i({5, 1, 2, 3, 4, 6}).b(0).i({0, 0, 0});
		// Two cells: 4 spin turns and 40'000 potions, a quantity beyond a signed short.
		fields.b(2).s(spinTurn).b({0, 0}).s(4).s(potion).b({0, 0}).s(40'000);
	};
	// Loaded twice on purpose: adding to the old counts would give 8 and 80'000.
	for (int time = 0; time < 2; time++)
		arrives(load);
	EXPECT_EQ(GameScr::gI().spinsLeft, 4);
	EXPECT_EQ(GameScr::hpPotion, 40'000);
}

/** The skill in use follows to its new level, also when the tables have been read again since. */
TEST_F(OwnCharacterTest, TheSkillInUseStaysInUse)
{
	Char& me = *Char::getMyChar();
	me.myskill = Skills::get(401);
	// Reading the skills again comes between choosing 401 and the load, so the skill held is from
	// before that reading. The load brings 402, and the one in use must be the entry of the
	// current tables.
	arrives(samples::dataTables()[3]);
	arrives(load);
	EXPECT_EQ(me.myskill, Skills::get(402));
	EXPECT_EQ(me.vSkillFight.size(), 1);
	EXPECT_EQ(me.getSkill(GameScr::classes[0]->skillTemplates[0]), me.myskill);
}

} // namespace
} // namespace vestarn
