/*
 * Checks which pictures a character is made of and where they go. Lookups of parts, costumes,
 * fashion and riders are compared as numbers and offsets; the figure at the end is painted for
 * real and measured in pixels. GameScr::parts, the tables of CharPartInfo and the loaded fashion
 * are shared by all characters, so tests that need parts call makeParts first. What one test reads
 * into these tables can outlive it.
 */
#include "chars/Char.h"
#include "chars/CharInfo.h"
#include "chars/CharItems.h"
#include "chars/CharLooks.h"
#include "chars/CharMounts.h"
#include "chars/CharPartInfo.h"
#include "chars/CharParts.h"
#include "chars/CharPreviews.h"
#include "chars/DataSkillEff.h"
#include "data/Item.h"
#include "data/PaintRecords.h"
#include "gamescreen/World.h"
#include "net/Message.h"
#include "shell/Image.h"
#include "shell/SmallImage.h"
#include "support/Paper.h"

namespace vestarn {
namespace {

constexpr int woman = 0, man = 1;
constexpr int wolf = 443, redMotorbike = 485, blackMotorbike = 524;

/** Heads 0 to 299, but for an empty place at 7. */
void makeParts()
{
	GameScr::parts = Array<Ref<Part>>(300);
	for (auto& part : GameScr::parts)
		part = make<Part>(0);
	GameScr::parts[7] = nullptr;
}

// A rider's pictures depend on the template of the item in slot 4, so item and template are both
// set before any picture is asked for.
Ref<Char> rider(int mount)
{
	auto c = make<Char>();
	c->items->mounts[4] = make<Item>();
	c->items->mounts[4]->template_ = make<ItemTemplate>();
	c->items->mounts[4]->template_->id = static_cast<std::int16_t>(mount);
	c->statusMe = Char::A_RUN;
	return c;
}

TEST(Parts, AnyNumberFromTheServerLeadsToAPartOrToNone)
{
	makeParts();
	constexpr int none = -1;
	// The first number counts if it leads to a part, then the fallback, and then the result is
	// null. 300 is one past the end and 7 lies inside but is empty; both are treated as no part.
	const struct {
		const char* name;
		int part, fallback, expected;
	} cases[] = {
		{"a part that there is", 30, 9, 30},
		{"also without a good fallback", 299, 5000, 299},
		{"no part", -1, 9, 9},
		{"beyond the table", 300, 9, 9},
		{"an empty place", 7, 9, 9},
		{"nothing at all", -1, -1, none},
		{"a fallback that is empty", 5000, 7, none},
	};
	for (const auto& row : cases)
		EXPECT_TRUE(getSafeCharacterPart(row.part, row.fallback) ==
					GameScr::entry(GameScr::parts, row.expected))
			<< row.name;
	EXPECT_TRUE(getDefaultHead(woman) == GameScr::parts[27]);
	EXPECT_TRUE(getDefaultHead(man) == GameScr::parts[2]);

	// Without a table even the default head is missing, and callers get null.
	GameScr::parts = {};
	EXPECT_FALSE(getSafeCharacterPart(2, 2));
	EXPECT_FALSE(getDefaultHead(man));
}

TEST(Parts, CostumesCoverTheBodyWhenTheirThreePartsBelongTogether)
{
	// Numbers in a row are not enough: 287, 288 and 289 fail while 286, 287 and 288 pass. The last
	// row has plain parts and passes through the fashion number 4, worn as hair, body and legs at
	// once.
	const struct {
		std::int16_t head, body, leg, hair;
		bool expected;
	} cases[] = {
		{286, 287, 288, -1, true},  {305, 306, 307, -1, true}, {287, 288, 289, -1, false},
		{286, 287, 289, -1, false}, {2, 1, 0, 4, true},
	};
	for (const auto& row : cases) {
		Char c;
		c.looks->head = row.head, c.looks->body = row.body, c.looks->leg = row.leg;
		c.looks->ID_HAIR = c.looks->ID_Body = c.looks->ID_LEG = row.hair;
		EXPECT_EQ(hasFullBodyCostumeVisual(c), row.expected) << row.head << ' ' << row.leg;
	}
}

TEST(Parts, FashionRunsWithItsRider)
{
	const auto c = rider(wolf);
	c->cf = 1;
	c->looks->fBody = c->looks->fLeg = 3;
	c->looks->FrameBody = 2;
	c->mount->isWolf = true;
	// The expected 63 and 61 are 2 apart, just as fBody 3 and cf 1 are: on a running wolf the body
	// takes the ride's frame, at rest the character's own.
	EXPECT_EQ(getFrameBody(*c), 63);
	c->statusMe = Char::A_STAND;
	EXPECT_EQ(getFrameBody(*c), 61);

	// A horse of fashion moves the legs only.
	c->mount->isWolf = false;
	// Number 0 is a horse like others. The body shows 61 again although he runs, while the legs
	// take the 3 of fLeg.
	c->looks->ID_HORSE = 0;
	c->statusMe = Char::A_RUN;
	EXPECT_EQ(getFrameBody(*c), 61);
	EXPECT_EQ(getFrameLeg(*c), 3);
}

TEST(Riders, PicturesFollowPartPoseAndMount)
{
	makeParts();
	// Head and body get the same part number in each row. Rearing up on the wolf moves the head of
	// part 2 from 0, -3 in a jump to 2, -5, but leaves the body as in the jump. An unknown mount
	// still gives pictures, with no offset for the body.
	const struct {
		const char* name;
		int mount, part, status;
		bool rearsUp;
		RiderPicture head, body;
	} cases[] = {
		{"a ponytail on a motorbike", blackMotorbike, 11, Char::A_RUN, false, {147, -7, -2}, {9, -5, -2}},
		{"a jump", wolf, 2, Char::A_JUMP, false, {33, 0, -3}, {13, 3, -3}},
		{"rearing up", wolf, 2, Char::A_RUN, true, {33, 2, -5}, {13, 3, -3}},
		{"leather in a jump", wolf, 3, Char::A_JUMP, false, {33, 2, -5}, {45, 4, -4}},
		{"an unknown mount", 1, 3, Char::A_RUN, false, {33, -1, -3}, {41, 0, 0}},
	};
	for (const auto& row : cases) {
		const auto c = rider(row.mount);
		c->looks->head = c->looks->body = static_cast<std::int16_t>(row.part);
		c->statusMe = row.status;
		c->isBocdau = row.rearsUp;
		const RiderPicture head = getHeadId(*c), body = getBodyPaintId(*c);
		EXPECT_EQ(std::tie(head.id, head.dx, head.dy), std::tie(row.head.id, row.head.dx, row.head.dy))
			<< row.name;
		EXPECT_EQ(std::tie(body.id, body.dx, body.dy), std::tie(row.body.id, row.body.dx, row.body.dy))
			<< row.name;
	}
	const auto c = rider(wolf);
	c->looks->head = 300;
	// There is no fallback here as in getSafeCharacterPart: a head one past the table throws, and
	// so does a character without a mount.
	EXPECT_THROW(getHeadId(*c), OutOfRange);
	EXPECT_THROW(getBodyPaintId(*make<Char>()), MissingObject);
}

/** The server's tables: head 30 on the red motorbike in each pose, legs 5, no bodies, one mount. */
Bytes tablesOfServer()
{
	// Each list is led by a byte with its length, and its numbers take two bytes each. The whole
	// is 61 bytes long: 34 for the heads, 5 for the legs, 1 for the bodies and 21 for the mount.
	myWriter out;
	out.writeByte(1);
	for (int pose = 0; pose < 3; pose++) {
		out.writeByte(5);
		// The last two numbers are the offset. Its dy equals the pose, which lets a test see which
		// of the three was chosen.
		for (const int number : {30, 700 + pose, redMotorbike, -2, pose})
			out.writeShort(number);
	}
	out.writeByte(2);
	out.writeShort(5), out.writeShort(800);
	out.writeByte(0);
	out.writeByte(1);
	out.writeShort(900);
	for (int pose = 0; pose < 6; pose++)
		out.writeByte(1), out.writeShort(4000 + pose);
	return out.getData();
}

void read(std::span<const std::uint8_t> table)
{
	Message msg(0, Bytes(table));
	CharPartInfo::doSetInfo(msg);
}

TEST(Riders, TheServersTablesComeFirst)
{
	makeParts();
	// The table gives only the offset to the result below; the picture's number is this 1234 from
	// the part itself, not one of the 700s.
	GameScr::parts[30]->images[2].id = 1234;
	const auto c = rider(redMotorbike);
	c->looks->head = 30;
	c->looks->leg = 5;
	EXPECT_EQ(getLegId(*c), 26);

	const Bytes whole = tablesOfServer();
	read(whole);
	const RiderPicture normal = getHeadId(*c);
	// A plain run uses the second pose, with dy 1, and rearing up the third, with 2. A jump uses
	// the first, with 0, and goes before rearing up, as isBocdau is still set then.
	EXPECT_EQ(std::tuple(normal.id, normal.dx, normal.dy), std::tuple(1234, -2, 1));
	c->isBocdau = true;
	EXPECT_EQ(getHeadId(*c).dy, 2);
	c->statusMe = Char::A_JUMP;
	EXPECT_EQ(getHeadId(*c).dy, 0);
	EXPECT_EQ(getLegId(*c), 800);
	EXPECT_EQ(CharPartInfo::newMount.get(900)[5], Array<int>{4005});

	// Cut anywhere, it leaves what came before; legs outlive the next tables.
	for (int length = 0; length < whole.length(); length++)
		read(std::span<const std::uint8_t>(whole).first(length));
	// An empty message also clears the tables of heads and mounts, not just those entries that a
	// new message would replace.
	read({});
	EXPECT_EQ(CharPartInfo::head_jump.size() + CharPartInfo::newMount.size(), 0);
	EXPECT_EQ(getLegId(*c), 800);
}

TEST(Fashion, IsForgottenAMinuteAfterItsLastUse)
{
	Clock::stop();
	const auto cloak = getPartEff(12, false);
	EXPECT_FALSE(getPartEff(-1, false));
	// Exactly a minute is not yet too long. The lookup that follows counts as a use and finds the
	// same object, even with another second argument; 61 seconds later the part is gone.
	Clock::turn(60'000);
	forgetUnusedParts();
	EXPECT_TRUE(getPartEff(12, true) == cloak);
	Clock::turn(61'000);
	forgetUnusedParts();
	EXPECT_EQ(ALL_PART_EFF.size(), 0);
}

/** A figure of three plain blocks: a head of 8, a body of 6, legs of 7 high, which meet above the feet. */
struct Figure : testing::Test {
	static constexpr int red = 0xC02020, green = 0x20C020, blue = 0x2020C0;
	static constexpr int x = 50, feet = 80;

	Figure()
	{
		makeParts();
		// Seen from the feet, the head takes the rows 21 to 14 above them, the body 13 to 8 and
		// the legs 7 to 1. These parts 2, 1 and 0 are also what a man falls back on, which the
		// portrait's test needs.
		add(2, 0, 0, 9002, 12, 8, red, {-6, -21});
		add(1, 1, 1, 9001, 10, 6, green, {-5, -13});
		add(0, 2, 1, 9000, 8, 7, blue, {-4, -7});
		c->cgender = man;
		c->looks->head = 2, c->looks->body = 1, c->looks->leg = 0;
	}

	struct Corner {
		int x, y;
	};

	/** The picture's upper left corner seen from the feet, for a figure that stands. */
	void add(int part, int type, int image, int icon, int w, int h, int colour, Corner corner)
	{
		// CharInfo lists head, legs and body, so the types 1 and 2 change places here.
		const int column = type == 0 ? 0 : type == 1 ? 2 : 1;
		const auto& [number, dx, dy] = Char::CharInfo[0][column];
		// ASSERT_EQ works only in a function that returns void, so it can stand here but not in
		// the constructor.
		ASSERT_EQ(number, image);
		GameScr::parts[part] = make<Part>(type);
		// Painting adds dx and subtracts dy. The offset is therefore worked back the other way, so
		// that the picture ends up at the wanted corner.
		GameScr::parts[part]->images[image] = {static_cast<std::int16_t>(icon),
											   static_cast<std::int8_t>(corner.x - dx),
											   static_cast<std::int8_t>(corner.y + dy)};
		auto entry = make<MyImage>();
		// The left column is bright, so that a mirrored picture shows.
		entry->img =
			imageOf(w, h, [=](int column, int) { return column == 0 ? 0xFFFFFFFF : 0xFF000000 | colour; });
		SmallImage::imgNew.put(icon, entry);
	}

	Paper paper{100, 100};
	Ref<Char> c = make<Char>();
};

TEST_F(Figure, ItsPartsMeet)
{
	c->cx = x, c->cy = feet;
	// The box reaches from x - 6 to x + 5 and covers the same area when mirrored, so only the
	// bright column tells the directions apart. The other pixels lie in the rows just above and
	// below each joint.
	for (const int cdir : {1, -1}) {
		c->cdir = cdir;
		paper.paint([&](mGraphics& g) { paintDefaultCharacterFallback(*c, g); });
		const host::Area all = paper.painted();
		EXPECT_EQ(std::tuple(all.x, all.y, all.w, all.h), std::tuple(x - 6, feet - 21, 12, 21)) << cdir;
		EXPECT_EQ(paper.at(x, feet - 14), red);
		EXPECT_EQ(paper.at(x, feet - 13), green);
		EXPECT_EQ(paper.at(x, feet - 8), green);
		EXPECT_EQ(paper.at(x, feet - 7), blue);
		EXPECT_EQ(paper.at(cdir == 1 ? x - 6 : x + 5, feet - 20), 0xFFFFFF) << cdir;
	}
}

TEST_F(Figure, ThePortraitShowsItWhateverTheServerSaid)
{
	const auto portrait = [&] {
		const host::Area all = paper.paint([&](mGraphics& g) { paintHudAvatar(*c, g, x, 40); }).painted();
		return std::tuple(all.x, all.y, all.w, all.h);
	};
	const auto whole = portrait();
	// The feet come 16 below the given y, at 56, and the head's top 21 above them, at 35.
	EXPECT_EQ(whole, std::tuple(x - 6, 40 + 16 - 21, 12, 21));
	// One number is past the table, one below zero and one leads to the empty place 7. The default
	// part steps in for each.
	c->looks->head = 32000, c->looks->body = -5, c->looks->leg = 7;
	EXPECT_EQ(portrait(), whole);
	c->looks->ID_HAIR = c->looks->ID_Body = c->looks->ID_LEG = 3; // a costume that is still on its way
	EXPECT_EQ(portrait(), whole);

	// Hair of fashion, here without a picture, takes the place of the head once it is there.
	c->looks->ID_Body = c->looks->ID_LEG = -1;
	EXPECT_EQ(portrait(), whole);
	const auto hair = getPartEff(3, false);
	hair->listFrame.addElement(make<FrameEff>());
	// The hair's only frame holds no picture, so the head's 8 rows vanish. Body and legs remain,
	// 10 wide and 6 + 7 = 13 high.
	hair->isLoadData = true;
	EXPECT_EQ(portrait(), std::tuple(x - 5, 40 + 16 - 13, 10, 13));
}

} // namespace
} // namespace vestarn
