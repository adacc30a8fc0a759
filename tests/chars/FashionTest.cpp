/*
 * Dresses a character in six pieces of fashion, delivers their descriptions afterwards and checks
 * that each piece gets loaded while the character advances. The order matters: a piece must be
 * asked for before its description can be filed.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "chars/CharLooks.h"
#include "chars/CharParts.h"
#include "chars/DataSkillEff.h"
#include "chars/Effect.h"
#include "chars/EffectIcons.h"
#include "chars/World.h"
#include "core/Text.h"
#include "gamescreen/Camera.h"
#include "net/DataStream.h"
#include "support/Paper.h"

namespace vestarn {
namespace {

/** One region, one frame that shows it, and an end. */
Bytes description()
{
	DataOutputStream out;
	for (const int field : {1, 0, 0, 0, 4, 4})
		out.writeByte(field);
	out.writeShort(1);
	out.writeByte(1);
	out.writeShort(0);
	out.writeShort(0);
	for (const int field : {0, 0, 0, 4}) // the part, then the length of the sequence
		out.writeByte(field);
	// All four entries show frame 0. With four the horse can be loaded from the same bytes as the
	// other pieces.
	for (int i = 0; i < 4; i++)
		out.writeShort(0);
	for (int i = 0; i < 4; i++)
		out.writeByte(0);
	return out.toByteArray();
}

TEST(WornFashion, ShowsOnceItsDescriptionHasArrived)
{
	const Paper paper(200, 200);
	GameScr::view.w = GameScr::view.h = 200;
	drawMap({"#########"});
	const auto c = make<Char>();
	// Pointers to the fields, so one list serves to set, deliver and check.
	const std::pair<const char*, std::int16_t*> pieces[] = {
		{"weapon", &c->looks->ID_WEAPON}, {"shape", &c->looks->ID_Bien_Hinh}, {"cloak", &c->looks->ID_PP},
		{"name", &c->looks->ID_NAME},     {"rank", &c->looks->ID_RANK},       {"horse", &c->looks->ID_HORSE},
	};
	// The ids run from 40 to 45, so no two pieces share a description.
	std::int16_t id = 40;
	for (const auto& [name, piece] : pieces) {
		*piece = id++;
		// The first request makes the entry that the next loop fills. The horse is asked for as a
		// horse, because its sequence is read differently.
		getPartEff(*piece, piece == &c->looks->ID_HORSE);
	}

	for (const auto& [name, piece] : pieces)
		GameData::listbyteData.get(*piece)->setdata(description());
	for (int i = 0; i < 30; i++) {
		// The tick is moved by hand, as no game loop runs here.
		GameCanvas::gameTick++;
		c->advance();
	}

	for (const auto& [name, piece] : pieces)
		EXPECT_TRUE(getPartEff(*piece, false)->isLoadData) << name;
}

} // namespace
} // namespace vestarn
