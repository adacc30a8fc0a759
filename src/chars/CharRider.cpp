/*
 * Finds the picture and the offset of a rider's head and body, and the picture of its legs.
 * getHeadId and getBodyPaintId first ask toldByServer, which reads the tables of CharPartInfo for
 * the pose; when these lack the part or the mount, rowOf searches the tables below and gives a
 * common row for unknown parts. Both depend on mountId, so the character needs an item in its
 * mount slot. Offsets along x are for facing right, and whoever paints multiplies them by cdir.
 */
#include <algorithm>
#include <iterator>
#include <optional>

#include "chars/Char.h"
#include "chars/CharInfo.h"
#include "chars/CharLooks.h"
#include "chars/CharMounts.h"
#include "chars/CharPartInfo.h"
#include "chars/CharParts.h"
#include "data/PaintRecords.h"
#include "gamescreen/World.h"

/**
 * Somebody who rides a wolf or a motorbike is put together from pictures of their own. The server names those
 * of newer parts; the tables here know the older ones.
 */
namespace vestarn {

namespace {

using enum CharMounts::OldMount;
using Offset = CharPartInfo::Offset;

// The raised offset comes before the level one, while a BodyRow has level first. Both halves have
// the same type, so a swapped pair still compiles.
struct HeadRow {
	int head, icon;
	Offset raised, level; // in a jump or rearing up, and else
};

constexpr HeadRow heads[] = {
	{11, 147, {0, -3}, {-2, -1}},    {23, 427, {1, -4}, {-1, -2}},    {24, 430, {1, -4}, {-1, -2}},
	{25, 433, {3, -4}, {1, -2}},     {26, 436, {0, -3}, {-2, -1}},    {27, 439, {0, -3}, {-2, -1}},
	{28, 442, {0, -3}, {-2, -1}},    {112, 148, {1, -4}, {-1, -2}},   {113, 443, {-1, -3}, {-3, -1}},
	{124, 1235, {1, -4}, {-1, -2}},  {125, 1237, {-1, -3}, {-1, -2}}, {126, 1255, {-1, -4}, {-1, -2}},
	{127, 1257, {-1, -4}, {-3, -2}}, {137, 1309, {0, -3}, {-2, -1}},  {138, 1311, {0, -3}, {-2, -1}},
	{139, 1315, {2, -5}, {0, -3}},   {140, 1313, {3, -4}, {1, -2}},   {146, 1416, {1, -3}, {-1, -1}},
	{147, 1418, {-2, -4}, {-4, -2}}, {148, 1422, {0, -4}, {-2, -2}},  {149, 1424, {-2, -4}, {-4, -2}},
	{150, 1441, {0, -4}, {-2, -2}},  {151, 1439, {-2, -4}, {-4, -2}}, {152, 1447, {1, -4}, {-1, -2}},
	{153, 1445, {0, -3}, {-2, -1}},  {158, 1585, {-2, -3}, {-4, -1}}, {159, 1589, {0, -3}, {-2, -1}},
	{160, 1587, {2, -2}, {0, 0}},    {161, 1595, {3, -3}, {1, -1}},   {162, 1597, {-5, -3}, {-7, -1}},
	{163, 1604, {-3, -2}, {-5, 0}},  {179, 1978, {3, -3}, {1, -1}},   {182, 2006, {3, -3}, {1, -1}},
	{185, 2129, {-4, -3}, {-6, -1}}, {188, 2156, {0, -3}, {-2, -1}},  {205, 2451, {0, -3}, {-2, -1}},
	{210, 2519, {0, -5}, {-2, -3}},  {211, 2521, {-1, -3}, {-3, -1}}, {212, 2523, {-2, -2}, {-4, 0}},
	{213, 2525, {0, -3}, {0, -1}},   {214, 2526, {1, -3}, {-1, -1}},
};
constexpr HeadRow otherHead = {-1, 33, {2, -5}, {-1, -3}};

/** The head that everybody starts with sits deeper in a jump than rearing up. */
constexpr int plainHead = 2;
constexpr Offset plainHeadInJump = {0, -3};

/** A picture and its offsets by mount. */
struct BodyPicture {
	// Each offset is final for its mount, whereas that of a HeadRow is a base to which headOnMount
	// adds.
	int icon;
	Offset wolf, redMotorbike, blackMotorbike;
};

struct BodyRow {
	int body;
	BodyPicture level, raised;
};

constexpr BodyRow bodies[] = {
	{1, {9, {2, -1}, {0, 0}, {-5, -2}}, {13, {4, -4}, {-1, -4}, {-8, -6}}},
	{3, {41, {0, -3}, {0, -1}, {-5, -3}}, {45, {4, -4}, {-1, -4}, {-8, -6}}},
	{5, {70, {0, -2}, {-1, -1}, {-6, -2}}, {73, {4, -3}, {-1, -4}, {-9, -7}}},
	{7, {97, {0, -2}, {-1, -1}, {-6, -2}}, {101, {4, -3}, {-1, -4}, {-9, -7}}},
	{10, {133, {0, -2}, {-1, -1}, {-6, -2}}, {137, {4, -3}, {-1, -4}, {-9, -7}}},
	{18, {369, {0, -2}, {-1, -1}, {-6, -2}}, {365, {4, -3}, {-1, -4}, {-9, -7}}},
	{20, {395, {0, -2}, {-1, -1}, {-6, -2}}, {391, {4, -3}, {-1, -4}, {-9, -7}}},
	{22, {421, {0, -2}, {-1, -1}, {-6, -2}}, {417, {4, -3}, {-1, -4}, {-9, -7}}},
	{29, {468, {0, -2}, {0, -1}, {-6, -2}}, {472, {1, -3}, {-3, -3}, {-11, -6}}},
	{32, {502, {0, -2}, {0, -1}, {-6, -2}}, {506, {1, -3}, {-3, -3}, {-11, -6}}},
	{34, {540, {0, -2}, {0, -1}, {-5, -2}}, {531, {3, -3}, {-1, -4}, {-8, -7}}},
	{36, {555, {0, -2}, {0, -1}, {-5, -2}}, {559, {3, -3}, {-1, -4}, {-8, -7}}},
	{38, {794, {0, -2}, {0, -1}, {-5, -2}}, {798, {3, -3}, {-1, -4}, {-8, -7}}},
	{42, {966, {0, -2}, {0, -1}, {-5, -2}}, {970, {3, -3}, {-1, -4}, {-8, -7}}},
	{94, {1139, {0, -2}, {0, -1}, {-5, -2}}, {1142, {0, -4}, {-4, -4}, {-12, -7}}},
	{141, {1343, {-2, -1}, {-3, 0}, {-7, -1}}, {1348, {3, -4}, {-1, -4}, {-9, -7}}},
	{154, {1479, {0, 0}, {0, 1}, {-3, -1}}, {1487, {-3, 0}, {-8, 0}, {-15, -3}}},
	{156, {1502, {3, -2}, {0, 2}, {-3, 0}}, {1507, {1, -3}, {-4, -3}, {-10, -7}}},
	{157, {1808, {0, -1}, {-1, -1}, {-6, -2}}, {1812, {4, -4}, {-1, -4}, {-8, -7}}},
	{173, {1834, {0, -1}, {-1, -1}, {-6, -2}}, {1838, {4, -4}, {-1, -4}, {-8, -7}}},
	{180, {1955, {0, -1}, {-1, -1}, {-6, -2}}, {1959, {4, -4}, {-1, -4}, {-8, -7}}},
	{183, {1983, {0, -1}, {-1, -1}, {-6, -2}}, {1987, {4, -4}, {-1, -4}, {-8, -7}}},
	{186, {2135, {0, -1}, {-2, -1}, {-8, -2}}, {2117, {-3, -2}, {-6, -2}, {-14, -5}}},
	{189, {2135, {0, -1}, {-2, -1}, {-8, -2}}, {2144, {-3, -2}, {-6, -2}, {-14, -5}}},
	{197, {2337, {-3, 0}, {-4, 0}, {-5, -1}}, {2342, {-1, -4}, {-5, -4}, {-10, -6}}},
	{199, {2363, {-3, 0}, {-4, 0}, {-5, -1}}, {2373, {-1, -4}, {-5, -4}, {-10, -6}}},
	{206, {2456, {-3, 0}, {-4, 0}, {-9, -1}}, {2459, {-1, -4}, {-5, -4}, {-10, -6}}},
};
// The key -1 is a filler: this row is handed to rowOf as the answer for bodies without a row.
constexpr BodyRow otherBody = {-1, {9, {2, -1}, {0, 0}, {-5, -2}}, {13, {3, -3}, {0, -4}, {-7, -6}}};

struct LegRow {
	int leg, icon;
};

constexpr LegRow legs[] = {{4, 58},   {6, 86},    {8, 114},    {9, 123},    {17, 353},  {19, 379},
						   {21, 405}, {30, 484},  {33, 518},   {35, 544},   {37, 571},  {39, 810},
						   {43, 982}, {95, 1156}, {142, 1360}, {155, 1494}, {157, 1519}};
constexpr int otherLegs = 26;

// Gives the first row whose key member equals id, else other. The result is a reference, so a
// temporary passed as other has to be read within the same expression, as getLegId does.
template <class Row, int count>
const Row& rowOf(const Row (&rows)[count], int Row::*key, int id, const Row& other)
{
	const auto found = std::ranges::find(rows, id, key);
	return found == std::end(rows) ? other : *found;
}

/** The server's tables of a part, one for each pose of its rider. */
struct PoseTables {
	// All three have one type, so only the order in the callers' braces ties a table to its pose.
	const CharPartInfo::Table &usual, &jumping, &rearing;
};

/** What the table for the pose says, when it knows both the part and the mount. */
std::optional<RiderPicture> toldByServer(const Char& c, int partId, const PoseTables& tables)
{
	const int mount = mountId(c);
	const Ref<Part> part = GameScr::parts[partId];
	// A jump goes before rearing up when both hold.
	const auto& table = c.statusMe == Char::A_JUMP ? tables.jumping
						: c.isBocdau               ? tables.rearing
												   : tables.usual;
	const Ref<CharPartInfo> entry = table.get(partId);
	// getDxDy gives (0, 0) for an unknown mount, which may also be a real offset, so contains has
	// to decide whether the caller turns to its own tables.
	if (!entry || !entry->item.contains(mount))
		return {};
	const auto [dx, dy] = entry->getDxDy(mount);
	// A part that is there gives its picture at frameFix, and idSmall serves when there is none.
	// The offsets are the server's in both cases.
	return RiderPicture{part ? part->images[c.looks->frameFix].id : entry->idSmall, dx, dy};
}

// Added to the base offset of a head. Wolves get (0, 0), so the rows fit them as they are; a
// motorbike also shifts the head further back when raised.
Offset headOnMount(int mount, bool isRaised)
{
	switch (mount) {
	case CharMounts::redMotorbike: return isRaised ? Offset{-2, 1} : Offset{0, 1};
	case CharMounts::blackMotorbike: return isRaised ? Offset{-7, -1} : Offset{-5, -1};
	default: return {0, 0};
	}
}

Offset bodyOnMount(const BodyPicture& picture, int mount)
{
	switch (mount) {
	case CharMounts::greyWolf:
	case CharMounts::whiteWolf: return picture.wolf;
	case CharMounts::redMotorbike: return picture.redMotorbike;
	case CharMounts::blackMotorbike: return picture.blackMotorbike;
	default: return {0, 0};
	}
}

} // namespace

RiderPicture getHeadId(const Char& c)
{
	using Info = CharPartInfo;
	const int part = headPartId(c);
	if (const auto told = toldByServer(c, part, {Info::head_normal, Info::head_jump, Info::head_boc_dau}))
		return *told;

	const bool isJumping = c.statusMe == Char::A_JUMP, isRaised = isJumping || c.isBocdau;
	const HeadRow& row = rowOf(heads, &HeadRow::head, part, otherHead);
	// Head 11 on the black motorbike: level, (-2, -1) and (-5, -1) make (-7, -2); in a jump, (0,
	// -3) and (-7, -1) make (-7, -4). Head 2 has no row and takes otherHead, but in a jump its
	// base is (0, -3) instead of (2, -5).
	const Offset base = !isRaised ? row.level : isJumping && part == plainHead ? plainHeadInJump : row.raised;
	const Offset moved = headOnMount(mountId(c), isRaised);
	return {row.icon, base.dx + moved.dx, base.dy + moved.dy};
}

RiderPicture getBodyPaintId(const Char& c)
{
	using Info = CharPartInfo;
	if (const auto told =
			toldByServer(c, c.looks->body, {Info::body_normal, Info::body_jump, Info::body_boc_dau}))
		return *told;

	const BodyRow& row = rowOf(bodies, &BodyRow::body, c.looks->body, otherBody);
	// Body 1 on the red motorbike shows picture 13 at (-1, -4) in a jump or rearing up, else
	// picture 9 at (0, 0).
	const BodyPicture& picture = c.statusMe == Char::A_JUMP || c.isBocdau ? row.raised : row.level;
	const Offset moved = bodyOnMount(picture, mountId(c));
	return {picture.icon, moved.dx, moved.dy};
}

// Neither pose nor mount counts for the legs. Without a server entry, leg 4 gives picture 58 and a
// leg that has no row gives 26.
int getLegId(const Char& c)
{
	if (const Ref<CharPartInfo> entry = CharPartInfo::leg.get(c.looks->leg))
		return entry->idSmall;
	return rowOf(legs, &LegRow::leg, c.looks->leg, LegRow{c.looks->leg, otherLegs}).icon;
}

} // namespace vestarn
