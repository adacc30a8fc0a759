/*
 * Lets other characters arrive, refresh, die and leave by messages, and checks their looks,
 * effects and the focus of the own character on them. comes writes a whole arrival for id 5 from a
 * few chosen looks and returns the character found on the map afterwards. As the id stays the
 * same, each further call replaces the one before.
 */
#include "chars/CharLooks.h"
#include "gamescreen/World.h"
#include "handler/Fields.h"
#include "handler/Samples.h"
#include "support/Player.h"

namespace vestarn {
namespace {

using samples::arrives, samples::payloadOf, samples::Sample;

struct OtherCharactersTest : testing::Test {
	OtherCharactersTest()
	{
		player.starts();
		for (const auto& table : samples::dataTables())
			arrives(table);
	}

	// For part and pet -1 means none; a part given here is used for weapon, body and legs alike.
	struct Looks {
		int gender = 0, part = -1, pet = -1, effect = 0;
	};

	/** Somebody arrives without fashion. */
	static Ref<Char> comes(const Looks& looks)
	{
		myWriter out;
		samples::Fields fields(out);
		// The order is that of the arrival message. The id 5 at its start is what the search at
		// the end and the messages of the other tests refer to.
		fields.i(5).U("").b({0, 0, 0, looks.gender}).s(2).U("an").l({9, 9}).s(1);
		fields.s({looks.part, looks.part, looks.part}).b(looks.pet).s({24, 24, 0, 0});
		fields.b(1).b(looks.effect).i({0, 1000}).s(0).b({1, 0}).s({-1, -1, -1, -1});
		Message message(Cmd::PLAYER_ADD, out.getData());
		Controller::gI().onMessage(message);
		return GameScr::findCharInMap(5);
	}

	Player player;
};

TEST_F(OtherCharactersTest, BarePartsFollowTheGender)
{
	// Without parts the weapon is 15 for both genders, while body and legs are 10 and 9 for gender
	// 0, and 1 and 0 for gender 1. Given parts win over the gender.
	const struct {
		Looks looks;
		int weapon, body, legs;
	} cases[] = {
		{{.gender = 0}, 15, 10, 9},
		{{.gender = 1}, 15, 1, 0},
		{{.gender = 1, .part = 7}, 7, 7, 7},
	};
	for (const auto& each : cases) {
		const auto c = comes(each.looks);
		EXPECT_EQ(c->looks->weapon, each.weapon);
		EXPECT_EQ(c->looks->body, each.body);
		EXPECT_EQ(c->looks->leg, each.legs);
		EXPECT_EQ(c->looks->ID_HAIR, -1);
		EXPECT_EQ(c->looks->ID_Bien_Hinh, -1);
	}
	EXPECT_EQ(GameScr::vCharInMap.size(), 1) << "who comes again takes the old place";
}

TEST_F(OtherCharactersTest, SomebodyWithThingsUnknownHereComesWithoutThem)
{
	// The slot is emptied so that pet 3 has no template, whatever the tables brought.
	Mob::arrMobTemplate[3] = nullptr;
	const auto c = comes({.pet = 3, .effect = 99});
	ASSERT_TRUE(c);
	EXPECT_FALSE(c->mobMe);
	EXPECT_EQ(c->vEff.size(), 0);
}

TEST_F(OtherCharactersTest, ARefreshKeepsEachEffectOnce)
{
	// The first sample brings the character, the second refreshes it and is sent twice. Adding
	// without a look at what is there would give more than one effect.
	const auto others = samples::otherCharacters();
	for (int time = 0; time < 3; time++)
		arrives(others[time == 0 ? 0 : 1]);
	EXPECT_EQ(GameScr::vCharInMap.elementAt(0)->vEff.size(), 1);
}

TEST_F(OtherCharactersTest, WhoDiesOrLeavesIsNoTargetAnyMore)
{
	Char& me = *Char::getMyChar();
	// A death tells the place after the id, a departure only the id.
	const auto send = [](int command, bool hasPlace) {
		myWriter out;
		samples::Fields fields(out);
		fields.i(5);
		if (hasPlace)
			fields.b(0).s({24, 24});
		Message message(static_cast<std::int8_t>(command), out.getData());
		Controller::gI().onMessage(message);
	};
	me.charFocus = comes({});
	send(Cmd::PLAYER_DIE, true);
	EXPECT_FALSE(me.charFocus);
	me.charFocus = comes({});
	send(Cmd::PLAYER_REMOVE, false);
	EXPECT_FALSE(me.charFocus);
	EXPECT_EQ(GameScr::vCharInMap.size(), 0);
}

} // namespace
} // namespace vestarn
