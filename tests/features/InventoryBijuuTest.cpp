/*
 * Writes MAP_ITEM messages by hand, passes them to Controller::onMessage and looks at what they
 * leave on the player's own character. One message kind fills the places for a beast's gear, the
 * other brings or removes the beast that follows. The fixture fills the static template tables
 * first, because the handler looks up ids there. Both tests also send input that has to be refused
 * without harm to what an earlier message set.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "chars/CharItems.h"
#include "data/Item.h"
#include "data/WorldRecords.h"
#include "features/InventoryBijuuPacket.h"
#include "gamescreen/GameTables.h"
#include "handler/Controller.h"
#include "handler/Fields.h"
#include "net/Cmd.h"
#include "net/Message.h"
#include "world/Mob.h"

namespace vestarn {
namespace {

constexpr int gear = InventoryBijuuPacket::gear, beast = InventoryBijuuPacket::beast, nothing = -1;

// Item 30 and mob kind 1 are the known ones here. Mob kind 0 exists in the table but is null, and
// the character answers to id 7.
struct TailedBeast : testing::Test {
	TailedBeast()
	{
		me->charID = 7;
		me->cx = 200, me->cy = 100, me->cdir = 1;
		const auto fang = make<ItemTemplate>();
		fang->id = 30;
		ItemTemplates::add(fang);
		GameScr::iOptionTemplates = {make<ItemOptionTemplate>()};
		Mob::arrMobTemplate = {nullptr, make<MobTemplate>()};
	}

	template <class Write>
	void arrives(Write write)
	{
		myWriter out;
		samples::Fields fields(out);
		write(fields.b(-1));
		Message message(Cmd::MAP_ITEM, out.getData());
		Controller::gI().onMessage(message);
	}

	Ref<Char> me = Char::getMyChar();
};

TEST_F(TailedBeast, WearsWhatTheServerTells)
{
	arrives([](auto& fields) {
		fields.b(gear).i(7).s(nothing);
		// The unknown item still has to be read to its end, with its one option of value 5.
		// Otherwise the entry for item 30 would start at the wrong byte. The five entries are
		// nothing, 99, 30, nothing, nothing, so the fang lands at index 2.
		fields.s(99).b(1).l(-1).b(0).b({1, 0}).i(5); // of a kind that nobody knows
		fields.s(30).b(3).l(-1).b(2).b(0);
		fields.s({nothing, nothing});
	});
	EXPECT_FALSE(me->items->bijuu[1]);
	const Ref<Item> fang = me->items->bijuu[2];
	ASSERT_TRUE(fang);
	EXPECT_EQ(fang->upgrade, 3);
	EXPECT_TRUE(fang->isLock);

	// None of these changes anything.
	arrives([](auto& fields) { fields.b(gear).i(7).s({nothing, nothing, nothing, nothing}); });
	// -2 is neither an item nor the -1 for an empty place.
	arrives([](auto& fields) { fields.b(gear).i(7).s({-2, nothing, nothing, nothing, nothing}); });
	// It announces 200 options and ends there.
	arrives([](auto& fields) { fields.b(gear).i(7).s(30).b(3).l(-1).b(2).b(200); });
	arrives([](auto& fields) { fields.b(2).i(7).l(0); });
	// Well formed, but meant for character 8. Applied to this one, it would empty all five places
	// and the check below would fail.
	arrives([](auto& fields) { fields.b(gear).i(8).s({nothing, nothing, nothing, nothing, nothing}); });
	EXPECT_EQ(me->items->bijuu[2], fang);
}

TEST_F(TailedBeast, ComesAndGoes)
{
	arrives([](auto& fields) { fields.b(beast).i(7).s(1).b(1); });
	ASSERT_TRUE(me->mobVithu);
	// The holder stands at 200, so the beast appears 72 away from him.
	EXPECT_EQ(me->mobVithu->x, 128);
	EXPECT_TRUE(me->mobVithu->isBoss);

	arrives([](auto& fields) { fields.b(beast).i(7).s(-3).b(1); });
	EXPECT_TRUE(me->mobVithu) << "a kind below 0 is refused";
	// Unlike a negative kind, one beyond the table takes the present beast away.
	arrives([](auto& fields) { fields.b(beast).i(7).s(30'000).b(1); });
	EXPECT_FALSE(me->mobVithu) << "nobody knows that kind";
	// With 0 as the last byte no beast appears, whether the kind is known (1) or a null entry (0).
	arrives([](auto& fields) { fields.b(beast).i(7).s(1).b(0); });
	arrives([](auto& fields) { fields.b(beast).i(7).s(0).b(0); });
	EXPECT_FALSE(me->mobVithu);
}

} // namespace
} // namespace vestarn
