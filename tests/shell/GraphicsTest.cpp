/*
 * Compares what mGraphics paints with places and colours worked out by hand. For turned regions,
 * expected() builds a map from pixel to colour that must equal the whole painted paper, so a stray
 * pixel fails as much as a missing one. The shapes are compared by the area they cover, in screen
 * pixels at double size. Last come an anchored arrow and the state that a painter leaves when it
 * throws.
 */
#include <map>

#include "shell/mGraphics.h"
#include "support/Paper.h"

namespace vestarn {

namespace {

// The flips are applied to the source and the quarter turns to the place, so a transform is
// described by both together; "mirror and half turn" comes down to a flip upside down.
struct Turn {
	const char* name;
	int transform;
	bool isMirrored, isUpsideDown;
	int quarters; // clockwise, after the flips
};

constexpr Turn turns[] = {
	{"none", mGraphics::TRANS_NONE, false, false, 0},
	{"mirror and half turn", mGraphics::TRANS_MIRROR_ROT180, false, true, 0},
	{"mirror", mGraphics::TRANS_MIRROR, true, false, 0},
	{"half turn", mGraphics::TRANS_ROT180, true, true, 0},
	{"mirror and three quarters", mGraphics::TRANS_MIRROR_ROT270, true, false, 3},
	{"a quarter", mGraphics::TRANS_ROT90, false, false, 1},
	{"three quarters", mGraphics::TRANS_ROT270, false, false, 3},
	{"mirror and a quarter", mGraphics::TRANS_MIRROR_ROT90, false, true, 3},
	{"unknown", 8, false, false, 0},
};

/** Each pixel in a colour of its own. */
std::uint32_t colourAt(int x, int y) { return 0xFF000080 | (x + 1) * 10 << 16 | (y + 1) * 10 << 8; }

struct Point {
	int x, y;
	auto operator<=>(const Point&) const = default;
	friend void PrintTo(const Point& point, std::ostream* out) { *out << point.x << "," << point.y; }
};

/** Where a pixel of an area lands when the area turns about its middle, worked out in half pixels. */
Point turned(Point pixel, const host::Area& area, int quarters)
{
	int middleX = 2 * area.x + area.w, middleY = 2 * area.y + area.h;
	// An area with one odd and one even side can't turn onto whole pixels, so the middle of the
	// odd side moves half a pixel back: 7 x 4 at (20, 18) has its doubled middle at 46, 40 instead
	// of 47, 40.
	if (quarters != 0 && (area.w + area.h) % 2 != 0)
		(area.w % 2 != 0 ? middleX : middleY) -= 1;
	int dx = 2 * pixel.x + 1 - middleX, dy = 2 * pixel.y + 1 - middleY;
	for (int i = 0; i < quarters; i++)
		dx = std::exchange(dy, dx) * -1;
	return {(middleX + dx - 1) / 2, (middleY + dy - 1) / 2};
}

/** A region of 7 × 4 from (2, 3) of its picture, drawn at (20, 18), as it must look. */
std::map<Point, int> expected(const Turn& turn, int zoom, const std::optional<host::Area>& clip)
{
	const host::Area area{20 * zoom, 18 * zoom, 7 * zoom, 4 * zoom};
	std::map<Point, int> pixels;
	for (int y = 0; y < area.h; y++)
		for (int x = 0; x < area.w; x++) {
			const Point place{area.x + x, area.y + y};
			// The cut is made on the place before the turn: of the area at zoom 1, the clip {22,
			// 19, 4, 2} leaves columns 22 to 25 and rows 19 and 20, and these eight pixels then
			// turn.
			const bool isCut = clip && (place.x < clip->x * zoom || place.x >= (clip->x + clip->w) * zoom ||
										place.y < clip->y * zoom || place.y >= (clip->y + clip->h) * zoom);
			const int sourceX = 2 * zoom + (turn.isMirrored ? area.w - 1 - x : x);
			const int sourceY = 3 * zoom + (turn.isUpsideDown ? area.h - 1 - y : y);
			// The opacity is dropped, as the paper gives back colours without it.
			if (!isCut)
				pixels[turned(place, area, turn.quarters)] = colourAt(sourceX, sourceY) & 0xFFFFFF;
		}
	return pixels;
}

void expectRegions(int zoom)
{
	Paper paper(50, 40, zoom);
	const auto image = imageOf(12 * zoom, 10 * zoom, colourAt);
	// The first round has no clip, the second cuts inside the region.
	for (const std::optional<host::Area>& clip : {std::optional<host::Area>(), {{22, 19, 4, 2}}})
		for (const Turn& turn : turns) {
			SCOPED_TRACE(testing::Message() << turn.name << (clip ? ", cut" : "") << ", zoom " << zoom);
			paper.paint([&](mGraphics& g) {
				if (clip)
					g.setClip(clip->x, clip->y, clip->w, clip->h);
				g.drawRegion(image, 2, 3, 7, 4, turn.transform, 20, 18, 0);
			});
			std::map<Point, int> shown;
			for (int y = 0; y < paper.height(); y++)
				for (int x = 0; x < paper.width(); x++)
					if (paper.at(x, y) != 0)
						shown[{x, y}] = paper.at(x, y);
			EXPECT_EQ(shown, expected(turn, zoom, clip));
		}
}

} // namespace

TEST(Graphics, TurnsMirrorsAndCutsRegions) { expectRegions(1); }
TEST(Graphics, TurnsMirrorsAndCutsRegionsAtDoubleSize) { expectRegions(2); }

struct Shape {
	const char* name;
	Paper::Painter paint;
	host::Area covered; // screen pixels
};

TEST(Graphics, CoversTheRightPixelsAtDoubleSize)
{
	Paper paper(60, 40, 2);
	const auto image = imageOf(42, 22, colourAt);
	// Areas are twice the units. The outline of 10 x 5 covers 11 x 6 units, hence 22 x 12. The
	// picture of 42 x 22 is in screen pixels already: its middle at (60, 40) puts its corner at
	// (39, 29), and its lower right corner there puts it at (18, 18).
	const Shape shapes[] = {
		{"moved fill",
		 [](mGraphics& g) {
			 g.translate(3, 4);
			 g.fillRect(10, 10, 5, 5);
		 },
		 {26, 28, 10, 10}},
		{"negative fill", [](mGraphics& g) { g.fillRect(10, 10, -5, 5); }, {}},
		{"outline", [](mGraphics& g) { g.drawRect(1, 1, 10, 5); }, {2, 2, 22, 12}},
		{"level line", [](mGraphics& g) { g.drawLine(10, 5, 0, 5); }, {0, 10, 20, 2}},
		{"circle", [](mGraphics& g) { g.fillCircle(5, 6, 10); }, {10, 12, 20, 20}},
		{"picture by its middle",
		 [&](mGraphics& g) { g.drawImage(image, 30, 20, mGraphics::HCENTER | mGraphics::VCENTER); },
		 {39, 29, 42, 22}},
		{"picture by its lower right corner",
		 [&](mGraphics& g) { g.drawImage(image, 30, 20, mGraphics::RIGHT | mGraphics::BOTTOM); },
		 {18, 18, 42, 22}},
		{"mirrored stretch to the left",
		 [&](mGraphics& g) { g.drawImageScale(image, 30, 5, 10, 10, 2); },
		 {40, 10, 20, 20}},
		{"a stretched region is cut",
		 [&](mGraphics& g) {
			 g.setClip(10, 10, 5, 5);
			 g.drawRegionScale(image, 0, 0, 21, 11, 0, 0, 0, 60, 40, mGraphics::LEFT | mGraphics::TOP, 255);
		 },
		 {20, 20, 10, 10}},
		{"a new clip replaces the old one",
		 [](mGraphics& g) {
			 g.setClip(0, 0, 5, 5);
			 // Had the two clips been intersected, nothing would be left to paint.
			 g.setClip(10, 10, 5, 5);
			 g.fillRect(0, 0, 60, 40);
		 },
		 {20, 20, 10, 10}},
		{"a clip moves with its translation",
		 [](mGraphics& g) {
			 g.translate(10, 0);
			 g.setClip(0, 0, 5, 5);
			 // Moving on after the clip is set leaves the clip where it was: it starts at 20, not
			 // at 22.
			 g.translate(1, 1);
			 g.fillCircle(-20, -20, 60);
		 },
		 {20, 0, 10, 10}},
		{"a clip without any width", [](mGraphics& g) { g.setClip(5, 5, 0, 9), g.fillCircle(0, 0, 30); }, {}},
	};
	for (const Shape& shape : shapes) {
		SCOPED_TRACE(shape.name);
		paper.paint([&](mGraphics& g) {
			g.setColor(0xFFFFFF);
			shape.paint(g);
		});
		// Smallest area around all that is not black; it stays empty when nothing was painted.
		const host::Area covered = paper.painted();
		EXPECT_EQ(covered, shape.covered)
			<< covered.x << " " << covered.y << " " << covered.w << " " << covered.h;
	}
}

TEST(Graphics, ShowsAnArrowThatPointsDownAtTheLowerEdge)
{
	Paper paper(60, 40, 2);
	const auto arrow = imageOf(16, 12, colourAt);
	paper.paint([&](mGraphics& g) {
		g.setClip(0, 0, 60, 40);
		g.drawRegion(arrow, 0, 0, 8, 6, mGraphics::TRANS_ROT90, 50, 31,
					 mGraphics::HCENTER | mGraphics::VCENTER);
	});
	// The region of 8 x 6 units stands 6 x 8 after the turn, 12 x 16 pixels. Around the middle
	// (100, 62) that begins at 94 and 54.
	EXPECT_EQ(paper.painted(), (host::Area{94, 54, 12, 16}));
}

TEST(Graphics, PutsBackWhatAFailedPainterLeaves)
{
	Paper paper(60, 40);
	paper.paint([](mGraphics& g) {
		g.setColor(0x00FF00);
		try {
			const mGraphics::Kept kept(g);
			g.translate(7, 7);
			g.setClip(0, 0, 1, 1);
			g.setColor(0xFF0000);
			// Leaving the block destroys kept, which puts translation, clip and colour back before
			// the fill below.
			throw MissingObject("a picture");
		} catch (const Failure&) {
		}
		g.fillRect(2, 3, 4, 5);
	});
	EXPECT_EQ(paper.painted(), (host::Area{2, 3, 4, 5}));
	EXPECT_EQ(paper.at(2, 3), 0x00FE00) << "a colour's parts are 256ths";
}

} // namespace vestarn
