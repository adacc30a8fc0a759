/*
 * Paints the ground tiles of four sets, their dots for the mini map and the strips for moving
 * water. Two tables steer it: one gathers at compile time what each tile does, the other says
 * which tiles have a drawing of their own. A tile without one gets a plain picture made from its
 * flags, with its number on it. The drawings take their colours from the land of the set, so one
 * function serves several sets, and patterns repeat after one cell so that neighbours join.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <string>

#include "../src/world/NumberList.h"
#include "../src/world/TileFlags.h"
#include "Drawings.h"

namespace art {

namespace {

constexpr int cell = 24;
// Indexed by set, which counts from 1, so the first entry only fills the place. Tiles count from 1
// as well, and the numbers must stay below the 256 of the flag table.
constexpr int tileCounts[] = {0, 120, 141, 143, 103};

using namespace vestarn::TileMap;
// Groups of flags, tested with & to ask whether a tile has at least one of them.
constexpr int wetTile = T_WATERFALL | T_WATERFLOW | T_TOPFALL | T_UNDERWATER;
constexpr int solidTile = T_TOP | T_LEFT | T_RIGHT | T_SOLIDGROUND | T_BOTTOM;
constexpr int deadlyTile = T_DIE | T_HEBI | T_BANG | T_JUM8 | T_NT0 | T_NT1;

// The included list is made of TILES entries, and the macro turns each into a loop over its tiles.
// Flags are combined with |=, so a tile may stand in several entries. As this runs at compile
// time, a tile number outside the table stops the build.
constexpr auto flags = [] {
	std::array<std::array<int, 256>, 5> result{};
#define TILES(set, flag, tiles)                                                                              \
	vestarn::eachNumber(tiles, [&](int tile) { result[set][static_cast<std::size_t>(tile)] |= flag; });
#include "../src/world/tilesets.inc"
#undef TILES
	return result;
}();

/** What the ground of a set is made of. */
struct Land {
	Material soil, turf;
	bool isRock;
	int seed;
};

// The empty first entry lets the set number serve as the index.
const Land lands[] = {
	{},
	{timber, leaf, false, 11},                                    // village
	{{0x2C2438, 0x42240F, 0x75471F, 0xA87038}, jade, false, 23},  // woods
	{{0x16101E, 0x2C2438, 0x4A4058, 0x7C7088}, steel, true, 37},  // cave
	{{0x6E4200, 0x75471F, 0xA87038, 0xD9A765}, paper, false, 53}, // shore
};

using TileDrawing = void (*)(Painter&, const Land&, int variant);

Shape whole() { return box(0, 0, cell, cell); }

/** The same at both sides of a tile, so that neighbours join. */
double along(double x, double size, int seed) { return noise({x, 0}, size, seed, cell); }

void stone(Painter& p, const Land& land, Point at, double size)
{
	// The light patch is smaller and moved up and left, so a dark rim remains at the lower right.
	// Its height is size * 0.7 - 0.8, so size must stay above about 1.15; the smallest used is
	// 1.2.
	p.fill(ellipse(at.x, at.y, size, size * 0.7), land.soil.edge.faint(0.7));
	p.fill(ellipse(at.x - 0.3, at.y - 0.4, size - 0.8, size * 0.7 - 0.8), land.soil.light.faint(0.55));
}

void earth(Painter& p, const Land& land, int variant)
{
	p.fill(whole(), land.soil.dark);
	p.fill(whole(), patches({land.soil.mid.faint(0.42), land.soil.mid.faint(0.3), land.soil.mid.faint(0.36),
							 land.soil.mid.faint(0.2)},
							8, land.seed, cell));
	if (land.isRock) {
		// The cracks meet both sides at the same heights, 7 and 19, so they run on into the next
		// tile.
		p.fill(line({{0, 7}, {8, 9}, {13, 6}, {24, 7}}), land.soil.edge.faint(0.7));
		p.fill(line({{8, 9}, {6, 17}, {0, 19}}), land.soil.edge.faint(0.7));
		p.fill(line({{24, 19}, {16, 18}, {13, 6}}), land.soil.edge.faint(0.5));
		p.fill(line({{1, 8}, {8, 10}, {13, 7}}), land.soil.light.faint(0.3));
	}
	// Every third variant is plain, and the other two have stones in different places, which hides
	// the repetition.
	if (variant % 3 == 1) {
		stone(p, land, {7, 8}, 2.6);
		stone(p, land, {16, 17}, 1.8);
	} else if (variant % 3 == 2) {
		stone(p, land, {17, 7}, 2);
		stone(p, land, {8, 18}, 1.5);
		stone(p, land, {12, 12}, 1.2);
	}
}

/** Grass, moss or sand that hangs over the earth. */
void turf(Painter& p, const Land& land, int variant)
{
	earth(p, land, variant);
	p.fill(whole(), Filling([&](const Spot& spot) {
			   const double x = spot.at.x, y = spot.at.y;
			   // Where the turf ends in this column. If each wave gives 0.5, lower is 8.25 and
			   // sheen 2.25: light down to 2.25, mid to 5.75, dark to 8.25, an edge to 9.25 and a
			   // faint shadow to 10.75. Below that the earth shows. The seeds differ so that the
			   // waves do not run in step.
			   const double lower = 5 + 5 * along(x, 2, land.seed) + 1.5 * along(x, 6, land.seed + 1);
			   const double sheen = 1 + 2.5 * along(x, 3, land.seed + 2);
			   if (y > lower + 1)
				   return y < lower + 2.5 ? land.soil.edge.faint(0.4) : Colour();
			   if (y > lower)
				   return land.turf.edge;
			   return y > lower - 2.5 ? land.turf.dark : y > sheen ? land.turf.mid : land.turf.light;
		   }));
	if (variant % 3 == 1) // a tuft
		for (const double lean : {-2.0, 0.0, 2.0})
			p.fill(line({{9, 5}, {9 + lean, 1.5}}), land.turf.light);
	if (variant % 3 == 2 && !land.isRock) {
		p.fill(circle(15, 3.5, 1.2), paper.light);
		p.fill(circle(15, 3.5, 0.5), gold.mid);
	}
}

/** The outer side of a wall. */
void side(Painter& p, const Land& land, bool isRight)
{
	// Light comes from the left: that side gets a bright strip inside its outline, the right side
	// a dark one.
	const double x = isRight ? cell - 1.0 : 0;
	p.fill(box(isRight ? cell - 4 : 1, 0, 3, cell),
		   isRight ? land.soil.edge.faint(0.45) : land.soil.light.faint(0.45));
	p.fill(box(x, 0, 1, cell), land.soil.edge);
}

void corner(Painter& p, const Land& land, bool isRight)
{
	// Variant 0 has no tuft or flower, which would sit badly beside the rounding.
	turf(p, land, 0);
	const double x = isRight ? cell - 1.0 : 0;
	// As tall as a cell although it starts at 8; the excess falls below the picture.
	p.fill(box(isRight ? cell - 3 : 1, 8, 2, cell),
		   isRight ? land.soil.edge.faint(0.45) : land.soil.light.faint(0.45));
	p.fill(box(x, 4, 1, 7), land.turf.edge);
	p.fill(box(x, 11, 1, cell), land.soil.edge);
	const double from = isRight ? cell - 4.0 : 0, centre = isRight ? cell - 4.0 : 4;
	// Rounds the outer corner within a 4 by 4 square. The band between radius 3.2 and 4.2 becomes
	// the outline, and what lies outside 4.2 is then erased. The erasing has to follow the turf,
	// which fills the whole square.
	p.fill((box(from, 0, 4, 4) - circle(centre, 4, 3.2)) & circle(centre, 4, 4.2), land.turf.edge);
	p.erase(box(from, 0, 4, 4) - circle(centre, 4, 4.2));
}

// These two only fix the side, to fit the TileDrawing signature that the table needs.
void leftCorner(Painter& p, const Land& land, int) { corner(p, land, false); }
void rightCorner(Painter& p, const Land& land, int) { corner(p, land, true); }

void leftWall(Painter& p, const Land& land, int variant)
{
	// The earth fills the whole tile, so the side has to be painted over it afterwards.
	earth(p, land, variant);
	side(p, land, false);
}

void rightWall(Painter& p, const Land& land, int variant)
{
	earth(p, land, variant);
	side(p, land, true);
}

/** Planks to jump on; in a cave a slab of stone. */
void ledge(Painter& p, const Land& land, int)
{
	if (land.isRock) {
		p.solid(rounded(0.5, 1, 23, 8, 2), steel, 2);
		p.fill(line({{9, 3}, {11, 5}, {10, 8}}), steel.edge.faint(0.6));
		return;
	}
	// The posts come before the plank, which covers their upper ends from 5 to 6.
	p.solid(box(4, 5, 3, 5), timber, 1);
	p.solid(box(17, 5, 3, 5), timber, 1);
	p.solid(rounded(0.5, 1, 23, 5, 1), timber, 1.5);
	p.fill(line({{3, 3.5}, {12, 3.5}}), timber.dark);
	p.fill(line({{15, 4.5}, {21, 4.5}}), timber.dark);
}

void bridge(Painter& p, const Land&, int)
{
	p.fill(box(0, 6, cell, 3), timber.edge);
	p.fill(box(0, 6, cell, 1), timber.dark);
	// Four planks of 6 fill the cell exactly, so a row of bridge tiles runs on evenly. Painting
	// only 5.5 of each leaves a dark gap.
	for (int plank = 0; plank < 4; plank++) {
		p.fill(box(plank * 6, 0, 6, 6), timber.edge);
		p.fill(box(plank * 6, 0, 5.5, 5), timber.mid);
		p.fill(box(plank * 6, 0, 5.5, 1.5), timber.light);
	}
	p.fill(polygon({{10, 9}, {14, 9}, {13, 13}, {11, 13}}), timber.dark);
}

void deepWater(Painter& p, const Land&, int)
{
	p.fill(whole(), water.dark);
	p.fill(whole(),
		   patches({water.mid.faint(0.25), water.mid.faint(0.35), water.mid.faint(0.45)}, 12, 3, cell));
}

void waterSurface(Painter& p, const Land& land, int variant)
{
	deepWater(p, land, variant);
	p.fill(whole(), gradient({water.mid, water.mid.faint(0.5), water.mid.faint(0)}, {0, 5}, {0, 20}));
	// Clears the deep water painted above the surface, so it must follow the fills. The bright
	// line then lies from 4 to 5, and flowFrame counts on a surface at 5.
	p.erase(box(0, 0, cell, 4));
	p.fill(box(0, 4, cell, 1), water.light);
}

/** Streaks that run down; each frame a quarter farther. */
void streaks(Painter& p, int frame)
{
	p.fill(whole(), Filling([frame](const Spot& spot) {
			   const double start = 1.6 * along(spot.at.x, 2, 5) + along(spot.at.x, 6, 6);
			   // One wave is as high as a cell, so stacked tiles join. Each frame moves it down by
			   // 6 of 24, and a fifth frame would equal the first. The start differs from column
			   // to column, which breaks the wave into streaks.
			   const double value = std::sin(((spot.at.y - 6 * frame) / cell + start) * 2 * std::numbers::pi);
			   return value > 0.85   ? paper.light
					  : value > 0.3  ? water.light
					  : value > -0.7 ? water.mid
									 : water.dark;
		   }));
}

// The still tile is the first frame of the moving strip, so the two match.
void waterfall(Painter& p, const Land&, int) { streaks(p, 0); }

void fallTopFrame(Painter& p, int frame)
{
	streaks(p, frame);
	// Six blots of foam cross the cell. Their heights come from a wave that moves a quarter of a
	// cell each frame, so they too return after four frames.
	for (int x = 0; x < cell; x += 4)
		p.fill(ellipse(x + 2, 3 + along(x + frame * 6, 4, 8) * 3, 3, 2.5), paper.light);
	p.erase(box(0, 0, cell, 1.5));
}

void fallTop(Painter& p, const Land&, int) { fallTopFrame(p, 0); }

/** What grows before the feet: grass, flowers, ferns; in a cave crystals and mushrooms. */
void plants(Painter& p, const Land& land, int variant)
{
	// The cave picture ignores the variant, so its tiles all look the same.
	if (land.isRock) {
		p.solid(polygon({{4, 24}, {3, 15}, {6, 11}, {8, 15}, {9, 24}}), water, 1.5);
		p.solid(polygon({{9, 24}, {10, 18}, {12, 16}, {13, 24}}), water, 1);
		p.solid(box(17, 17, 2, 7), paper, 1);
		p.solid(ellipse(18, 17, 4, 3) - box(12, 18, 12, 6), jade, 1.5);
		return;
	}
	// The shore has paper for turf, and its plants take leaf instead. The test compares the middle
	// colour, so it applies to each land whose turf shares it.
	const Material& green = land.turf.mid == paper.mid ? leaf : land.turf;
	for (int blade = 0; blade < 9; blade++) {
		// The variant moves the sample to another row of the noise, so each variant has blades of
		// its own.
		const double x = 2.5 + blade * 2.4, height = 6 + 6 * noise({x, variant * 9.0}, 3, land.seed);
		const double lean = 4 * noise({x, 50}, 3, land.seed + variant) - 2;
		p.fill(limb({x, 24}, {x + lean, 24 - height}, 2, 0.5), blade % 2 ? green.mid : green.dark);
		p.fill(line({{x, 22}, {x + lean * 0.8, 25 - height}}), green.light);
	}
	// Variant 0 is grass alone; 1 has red flowers and 2 violet ones.
	if (variant % 3 == 0)
		return;
	const Material& petals = variant % 3 == 1 ? red : violet;
	for (const Point at : {Point{6, 13}, {15, 11}, {19, 16}}) {
		p.fill(circle(at.x, at.y, 2), petals.mid);
		p.fill(circle(at.x - 0.5, at.y - 0.5, 1), petals.light);
	}
}

/** Rock that hangs from a ceiling. */
void teeth(Painter& p, const Land& land, int)
{
	// Both sides end at a height of 5, so neighbouring pieces join. The dark line below repeats
	// the lower points of this outline, so change both together.
	const Shape hanging =
		polygon({{0, 0}, {24, 0}, {24, 5}, {20, 14}, {17, 6}, {13, 9}, {8, 21}, {4, 8}, {0, 5}});
	p.layer([&] {
		earth(p, land, 0);
		// The earth covers the full cell, so everything outside the outline is taken away again
		// before the edge is drawn.
		p.erase(whole() - hanging);
		p.fill(line({{0, 5}, {4, 8}, {8, 21}, {13, 9}, {17, 6}, {20, 14}, {24, 5}}), land.soil.edge);
		p.fill(line({{5, 7}, {8, 18}}), land.soil.light.faint(0.6));
	});
}

// The place of a tile in its list is its variant: in "22 20 21 23", tile 22 is variant 0 and tile
// 20 variant 1. Reordering a list therefore changes the pictures. If two rows of a set named the
// same tile, the first would win.
constexpr struct {
	int set;
	std::string_view tiles;
	TileDrawing draw;
} drawnTiles[] = {
	{1, "2-6", turf},           {1, "22 20 21 23", earth}, {1, "37", leftCorner},     {1, "36", rightCorner},
	{1, "38", leftWall},        {1, "39", rightWall},      {1, "1", ledge},           {1, "7", bridge},
	{1, "19", waterSurface},    {1, "35", deepWater},      {1, "17", waterfall},      {1, "18", fallTop},
	{1, "32-34", plants},       {2, "1 3-6", turf},        {2, "22 20 21 23", earth}, {2, "37", leftCorner},
	{2, "36", rightCorner},     {2, "38", leftWall},       {2, "39", rightWall},      {2, "2", ledge},
	{2, "7", bridge},           {2, "19", waterSurface},   {2, "35", deepWater},      {2, "17", waterfall},
	{2, "18", fallTop},         {2, "32-34", plants},      {3, "1-5", turf},          {3, "12 9 10", earth},
	{3, "6", leftCorner},       {3, "7", rightCorner},     {3, "15", leftWall},       {3, "16", rightWall},
	{3, "11", ledge},           {3, "17", bridge},         {3, "25", waterSurface},   {3, "34", deepWater},
	{3, "23", waterfall},       {3, "24", fallTop},        {3, "26 33", plants},      {3, "8", teeth},
	{4, "1-6", turf},           {4, "7 8 18 57", earth},   {4, "9", leftCorner},      {4, "10", rightCorner},
	{4, "11", leftWall},        {4, "12", rightWall},      {4, "43-45", ledge},       {4, "13 14", bridge},
	{4, "76 77", waterSurface}, {4, "78", deepWater},      {4, "30-32", plants},
};

// Takes 0 to 9 only, as the digit is the index. Each pixel is 2 by 2, so a digit measures 6 by 10;
// the eighth, i = 7, lies at column 1 and row 2, an offset of (2, 4).
void digit(Painter& p, int digit, double x, double y, Colour colour)
{
	// Three by five pixels, row by row.
	constexpr const char* shapes[] = {
		"111101101101111", "010110010010111", "111001111100111", "111001111001111", "101101111001001",
		"111100111001111", "111100111101111", "111001001010010", "111101111101111", "111101111001111"};
	for (int i = 0; i < 15; i++)
		if (shapes[digit][i] == '1')
			p.fill(box(x + i % 3 * 2, y + i / 3 * 2, 2, 2), colour);
}

/** A tile that no map of ours uses yet: what it does, and its number. */
void numbered(Painter& p, const Land& land, int does, int tile)
{
	// Solid comes before wet here, so a tile that is both shows as earth.
	const bool isSolid = does & solidTile;
	if (isSolid)
		earth(p, land, 0);
	else if (does & wetTile)
		deepWater(p, land, 0);
	else
		p.fill(rounded(1, 1, 22, 22, 4),
			   (does & (T_TREE | T_OUTSIDE) ? land.turf.dark : land.soil.edge).faint(0.7));
	// The tint covers the whole tile, so the strips that mark the sides come after it and keep
	// their colours.
	if (does & deadlyTile)
		p.fill(whole(), red.mid.faint(0.5));
	if (does & T_TOP)
		p.fill(box(0, 0, cell, 4), land.turf.mid);
	if (does & T_LEFT)
		p.fill(box(0, 0, 3, cell), land.soil.edge);
	if (does & T_RIGHT)
		p.fill(box(cell - 3, 0, 3, cell), land.soil.edge);
	if (does & T_BOTTOM)
		p.fill(box(0, cell - 3, cell, 3), land.soil.edge);
	const std::string number = std::to_string(tile);
	// Centres the number, at 7 for each digit with its gap. Three digits start at 2 and end at 22,
	// one digit runs from 9 to 15.
	double x = 12.5 - 3.5 * static_cast<double>(number.size());
	for (const char each : number) {
		// A dark copy one step down and right comes first, so the number stays readable on any
		// ground.
		digit(p, each - '0', x + 1, 8, ink.edge);
		digit(p, each - '0', x, 7, paper.light);
		x += 7;
	}
}

void drawTile(Painter& p, int set, int tile)
{
	const int does = flags[static_cast<std::size_t>(set)][static_cast<std::size_t>(tile)];
	for (const auto& row : drawnTiles) {
		int variant = 0, found = -1;
		if (row.set == set)
			vestarn::eachNumber(row.tiles, [&](int each) {
				// Counts through the list and notes the place of the tile; -1 means that this row
				// does not have it.
				if (each == tile)
					found = variant;
				variant++;
			});
		if (found >= 0)
			return row.draw(p, lands[set], found);
	}
	// Reached when no row names the tile, so a number missing from the table still gets a picture.
	numbered(p, lands[set], does, tile);
}

/** A cell on the mini map. */
void drawMini(Painter& p, const Land& land, int does)
{
	const bool isSolid = does & solidTile;
	// The first match decides: wet comes before solid, unlike in numbered. A tile without any of
	// these flags gets the edge colour of the soil.
	const Colour body = does & wetTile                ? water.mid
						: isSolid                     ? land.soil.dark
						: does & (T_TREE | T_OUTSIDE) ? land.turf.dark
													  : land.soil.edge;
	p.fill(box(0, 0, 2, 2), does & T_BRIDGE ? timber.mid : body);
	// A bridge keeps its timber colour even when it can be stood on.
	if (does & T_TOP && !(does & T_BRIDGE))
		p.fill(box(0, 0, 2, 1), land.turf.mid);
}

void flowFrame(Painter& p, int frame, double opacity)
{
	// Who dives shows alike in this cell and in the deep below it, which has nothing before it.
	p.fill(box(0, 5, cell, cell),
		   gradient({water.mid.faint(opacity), water.mid.faint(opacity / 2), water.mid.faint(0)}, {0, 5},
					{0, cell}));
	p.fill(whole(), Filling([frame](const Spot& spot) {
			   // Waves of 12 fit twice into the cell, so they join sideways. A frame moves them by
			   // half a wave, so two frames make the loop. The crest lies between 2 and 6.
			   const double crest = 4 + 2 * std::sin((spot.at.x + frame * 6) * 2 * std::numbers::pi / 12);
			   constexpr double surface = 5; // of what lies behind: nothing shows through below a crest
			   // Below a crest at 2 the light water reaches down to the surface at 5; below one at
			   // 6 it reaches 7.5.
			   return spot.at.y < crest - 0.5                      ? Colour()
					  : spot.at.y < crest + 0.5                    ? paper.light
					  : spot.at.y < std::max(surface, crest + 1.5) ? water.light
																   : Colour();
		   }));
	// The glints move 3 to the right in the second frame and still end inside the cell, at 22 at
	// most.
	for (const Point at : {Point{4, 12}, {15, 17}})
		p.fill(line({{at.x + frame * 3, at.y}, {at.x + frame * 3 + 4, at.y}}), water.light.faint(0.8));
}

} // namespace

void drawTiles(const Output& output)
{
	for (int set = 1; set <= 4; set++)
		for (int tile = 1; tile <= tileCounts[set]; tile++)
			for (const int zoom : {1, 2}) {
				const auto folder = output.resourceFolder / ("x" + std::to_string(zoom)) / "t";
				const std::string name = std::to_string(set) + "/";
				// The map dot has its own small canvas, 2 by 2 before zooming.
				Painter picture(cell, cell, zoom), mini(2, 2, zoom);
				drawTile(picture, set, tile);
				drawMini(mini, lands[set],
						 flags[static_cast<std::size_t>(set)][static_cast<std::size_t>(tile)]);
				// At zoom 1 the game counts the tiles from 0.
				savePng(picture,
						folder / ("tile" + name + std::to_string(zoom == 1 ? tile - 1 : tile) + ".png"));
				// Unlike the large tiles, these count from 1 at both zooms.
				savePng(mini, folder / ("mini" + name + std::to_string(tile) + ".png"));
			}
	const PictureFolder& pictures = output.resources;
	// The height of each strip must match its number of frames: these two need four for a full
	// cycle, the surfaces below only two.
	pictures.picture("t/wtf", cell, 4 * cell, strip(4, cell, streaks));
	pictures.picture("t/twtf", cell, 4 * cell, strip(4, cell, fallTopFrame));
	pictures.picture("t/wts", cell, 2 * cell,
					 strip(2, cell, [](Painter& p, int i) { flowFrame(p, i, 0.3); }));
	// The same waves as the strip before, with denser water below the surface.
	pictures.picture("t/wts1", cell, 2 * cell,
					 strip(2, cell, [](Painter& p, int i) { flowFrame(p, i, 0.75); }));
}

} // namespace art
