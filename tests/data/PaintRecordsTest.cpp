/*
 * Writes the binary tables for parts, effects, arrows and skills, stores them as records and
 * checks what the decoders put into GameScr. A table pairs a writer with its decoder and with a
 * check of the result, so the same tests serve all four. A whole record replaces the old table; a
 * damaged one must leave it as it was and drop the data version, so that the next login fetches
 * the data again.
 */
#include "data/PaintRecords.h"

#include <gtest/gtest.h>

#include "data/RMS.h"
#include "data/SkillRecords.h"
#include "gamescreen/GameTables.h"
#include "gamescreen/World.h"
#include "net/DataStream.h"
#include "support/Folder.h"

namespace vestarn {
namespace {

/** A row of numbers, each in so many bytes. */
void write(myWriter& out, int width, std::initializer_list<int> numbers)
{
	// Any width but 1 is written as a short.
	for (const int number : numbers)
		width == 1 ? out.writeByte(number) : out.writeShort(number);
}

// The number of images is not written: it follows from the type, 8, 18, 10 or 2, and the reader
// has to know it. Values are derived from the position, so image 17 of type 1 has id 1017 and
// offsets -18 and 18, as hasParts expects.
Bytes parts()
{
	DataOutputStream out;
	write(out, 2, {4});
	for (const auto& [type, images] : {std::pair{0, 8}, {1, 18}, {2, 10}, {3, 2}}) {
		write(out, 1, {type});
		for (int image = 0; image < images; image++) {
			write(out, 2, {1000 * type + image});
			write(out, 1, {-image - 1, image + 1});
		}
	}
	return out.toByteArray();
}

Bytes effects()
{
	DataOutputStream out;
	// The 2 is the count of effects and the 7 the id of the first, which has no images; the
	// second, -8, has two.
	write(out, 2, {2, 7});
	write(out, 1, {0});
	write(out, 2, {-8});
	write(out, 1, {2});
	for (const int image : {500, 501}) {
		write(out, 2, {image});
		write(out, 1, {-3, 4});
	}
	return out.toByteArray();
}

Bytes arrows()
{
	DataOutputStream out;
	// The count, then for each arrow its id and three images: 7 with 1, 2, 3 and 8 with 4, 5, 6.
	write(out, 2, {2, 7, 1, 2, 3, 8, 4, 5, 6});
	return out.toByteArray();
}

Bytes skills()
{
	DataOutputStream out;
	write(out, 2, {2});
	// The higher id comes first, so a reader cannot size its table by the order of the entries.
	for (const int id : {5, 0}) {
		write(out, 2, {id, 50 + id});
		write(out, 1, {3});
		// Two lists follow each other, first two steps for standing, then one for flying. The
		// status byte is the negated step, which makes it -1 in the second.
		for (const int steps : {2, 1}) {
			write(out, 1, {steps});
			for (int step = 0; step < steps; step++) {
				write(out, 1, {-step});
				write(out, 2, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, -12});
			}
		}
	}
	return out.toByteArray();
}

bool hasParts()
{
	const auto& [head, body, legs, weapon] =
		std::tie(GameScr::parts[0], GameScr::parts[1], GameScr::parts[2], GameScr::parts[3]);
	const PartImage& last = body->images[17];
	return GameScr::parts.length() == 4 && head->images.length() == 8 && legs->images.length() == 10 &&
		   weapon->images.length() == 2 && weapon->type == 3 && last.id == 1017 && last.dx == -18 &&
		   last.dy == 18;
}

bool hasEffects()
{
	const auto& effect = *GameScr::effectPaints[1];
	const auto& last = effect.arrEfInfo[1];
	return GameScr::effectPaints.length() == 2 && GameScr::effectPaints[0]->arrEfInfo.length() == 0 &&
		   effect.idEf == -8 && effect.arrEfInfo.length() == 2 && last.idImg == 501 && last.dx == -3 &&
		   last.dy == 4;
}

bool hasArrows()
{
	return GameScr::arrowPaints.length() == 2 && GameScr::arrowPaints[1]->id == 8 &&
		   GameScr::arrowPaints[1]->imgId == Array<int>{4, 5, 6};
}

bool hasSkills()
{
	const auto& paint = *GameScr::skillPaints[5];
	const SkillInfoPaint& s = paint.skillStand[1];
	const auto& [first, second, third] = s.starts;
	const int read[] = {first.effectId, first.dx, first.dy, second.effectId, second.dx, second.dy,
						third.effectId, third.dx, third.dy, s.arrowId,       s.arrowDx, s.arrowDy};
	const int written[] = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, -12};
	// The table is indexed by skill id, not by position in the record: skill 5 makes it 6 long,
	// and slots without an animation stay empty.
	return GameScr::skillPaints.length() == 6 && GameScr::skillPaints[0]->id == 0 &&
		   !GameScr::skillPaints[1] && paint.id == 5 && paint.effId == 55 && paint.numEff == 3 &&
		   paint.skillfly.length() == 1 && s.status == -1 && std::ranges::equal(read, written);
}

struct Table {
	const char* record;
	Bytes (*whole)();
	void (*decode)();
	bool (*isThere)();
	int spare; // single bytes at its end, which read as 0 when they are missing
	// Records that have to be refused as a whole, leaving the table read before them in place.
	std::vector<Bytes> damaged;
};

const Table tables[] = {
	{"kx_part",
	 parts,
	 PaintRecords::readPart,
	 hasParts,
	 2,
	 {{0xFF, 0xFF}, {0x7F, 0xFF}, {0, 1, 4, 0, 0, 0, 0}, {0, 1, 0xFF, 0, 0, 0, 0}}},
	{"kx_effect",
	 effects,
	 PaintRecords::readEffect,
	 hasEffects,
	 2,
	 {{0xFF, 0xFF}, {0, 1, 0, 0, 0xFF}, {0, 1, 0, 0, 100}}},
	{"kx_arrow", arrows, PaintRecords::readArrow, hasArrows, 0, {{0xFF, 0xFF}, {0x7F, 0xFF, 0, 0}}},
	{"kx_skill", skills, PaintRecords::readSkill, hasSkills, 0, {{0x80, 0}, {0, 1, 0, 5, 0, 0, 0, 0xFF, 0}}},
};

// Within this namespace the fixture hides the decoders of the same name, so the tables that refer
// to them have to stand above it.
struct PaintRecords : testing::Test {
	PaintRecords()
	{
		auto nClass = make<NClass>();
		nClass->skillTemplates = {make<SkillTemplate>(), make<SkillTemplate>()};
		// The highest known id sets the length of skillPaints, here 6.
		nClass->skillTemplates[0]->id = 5;
		GameScr::classes = {nClass};
	}

	/** True when the next login will fetch the data again. */
	static bool decode(const Table& table, const Bytes& record)
	{
		// Both the version in memory and the stored one start at 9. A decoder that refuses its
		// record has to change both, since a mismatch would leave the next login in doubt; the
		// answer is whether 9 is gone.
		GameScr::vcData = 9;
		RMS::saveRMSInt("dataVersion", 9);
		RMS::saveRMS(table.record, record);
		table.decode();
		EXPECT_EQ(RMS::loadRMSInt("dataVersion") == 9, GameScr::vcData == 9) << table.record;
		return GameScr::vcData != 9;
	}

	const Folder folder;
};

TEST_F(PaintRecords, AWholeTableTakesThePlaceOfTheOldOne)
{
	for (const auto& table : tables) {
		table.decode(); // nothing is stored yet
		EXPECT_FALSE(GameScr::parts || GameScr::effectPaints || GameScr::arrowPaints || GameScr::skillPaints);
		EXPECT_FALSE(decode(table, table.whole())) << table.record;
		EXPECT_TRUE(table.isThere()) << table.record;
		// These tables are static, so they are emptied for the next round, which expects none of
		// them before its record is stored.
		GameScr::parts = {}, GameScr::effectPaints = {}, GameScr::arrowPaints = {}, GameScr::skillPaints = {};
	}
	// A count of zero is a whole record: the table exists and is empty, which is not the same as
	// missing.
	EXPECT_FALSE(decode(tables[2], {0, 0}));
	EXPECT_EQ(GameScr::arrowPaints.length(), 0);
}

TEST_F(PaintRecords, ADamagedOneChangesNothingAndIsFetchedAgain)
{
	for (const auto& table : tables) {
		const Bytes whole = table.whole();
		decode(table, whole);
		for (int length = 0; length < whole.length(); length++) {
			// With spare 2, a record that lacks its last one or two bytes is still accepted; with
			// spare 0, any cut is damage. Length 0, an empty record, counts as damaged too.
			const bool isDamaged = length < whole.length() - table.spare;
			EXPECT_EQ(decode(table, Bytes(std::span(whole.begin(), length))), isDamaged)
				<< table.record << " cut at " << length;
			// An accepted cut has replaced the table with zeros at its end, so the check applies
			// just to refused ones, which must leave the old table whole.
			EXPECT_TRUE(table.isThere() || !isDamaged) << table.record << " cut at " << length;
		}
		// Brings back the full values that the last accepted cuts have overwritten.
		decode(table, whole);
		for (const Bytes& damaged : table.damaged) {
			EXPECT_TRUE(decode(table, damaged)) << table.record;
			EXPECT_TRUE(table.isThere()) << table.record;
		}
	}
}

TEST_F(PaintRecords, SkillsAreDrawnOnlyOnceTheyAreKnown)
{
	// Takes away what the fixture has set up, so that no skill id is known while the record is
	// decoded.
	GameScr::classes = {};
	decode(tables[3], skills());
	EXPECT_FALSE(GameScr::skillPaints);
}

TEST_F(PaintRecords, AnAnimationOfNoKnownSkillIsLeftOut)
{
	// An unknown skill is no damage: its animation is passed over, the version stays, and the
	// entry for skill 5 is still read.
	EXPECT_FALSE(
		decode(tables[3], {0, 3, 0, 6, 0, 0, 0, 0, 0, 0, 5, 0, 7, 0, 0, 0, 0xFF, 0xFF, 0, 0, 0, 0, 0}));
	EXPECT_EQ(GameScr::skillPaints.length(), 6);
	EXPECT_EQ(GameScr::skillPaints[5]->effId, 7);
}

} // namespace
} // namespace vestarn
