/*
 * Paints the tiles in view in two passes: paintTilemap for what lies behind the characters,
 * paintOutTilemap for flowing water, outside tiles and the ground below the map. Each visible cell
 * becomes a Cell, which looks up its tile and flags, and a painter chosen by the set of tiles
 * turns it into a picture or a frame of moving water. The water strips are shared by all maps and
 * come from loadTileImage, which has to run first.
 */
#include <algorithm>

#include "gamescreen/Camera.h"
#include "shell/Canvas.h"
#include "shell/mGraphics.h"
#include "world/Background.h"
#include "world/TileMap.h"

namespace vestarn::TileMap {

namespace {

Ref<Image> imgWaterfall, imgTopWaterfall, imgWaterflow, imgflowRiver;

// The first two run through four frames, one or two ticks each; flowFrame has two frames of four
// ticks.
int fastFrame() { return GameCanvas::gameTick % 4; }
int slowFrame() { return GameCanvas::gameTick % 8 / 2; }
int flowFrame() { return GameCanvas::gameTick % 8 / 4; }

// Made from column and row alone; the rest is looked up in the grid. Outside it tile and flags are
// 0, so above() can be asked in the top row too.
struct Cell {
	int i, j;
	int tile = tileAt(i, j);
	int flags = tileTypeAt(i, j);

	// One matching flag is enough here, unlike TileMap::tileTypeAt with flags, which wants them
	// all.
	bool is(int flag) const { return flags & flag; }
	bool isWater() const { return is(T_WATERFLOW | T_UNDERWATER); }
	Cell above(int rows = 1) const { return {i, j - rows}; }
};

template <class Paint>
void eachVisible(Paint paint)
{
	// The end column and row are not painted themselves. Clipping to the grid keeps the painters
	// away from cells that do not exist.
	const int right = std::min(GameScr::endColumn, tmw), bottom = std::min(GameScr::endRow, tmh);
	for (int i = std::max(GameScr::firstColumn, 0); i < right; i++)
		for (int j = std::max(GameScr::firstRow, 0); j < bottom; j++)
			paint(Cell{i, j});
}

void drawFrame(mGraphics& g, const Ref<Image>& strip, int frame, const Cell& at)
{
	// The frames lie below one another in the strip: frame 2 starts at row 48.
	g.drawRegion(strip, 0, frame * size, size, size, 0, at.i * size, at.j * size,
				 mGraphics::TOP | mGraphics::LEFT);
}

void drawPicture(mGraphics& g, int picture, int x, int y)
{
	// Picture -1, from an empty cell or riverBed, has no slot and draws nothing.
	if (imgTileMap.has(picture))
		g.drawImage(imgTileMap[picture], x, y);
}

/** Trees stand a little behind the map. */
int treeX(int x)
{
	// Distances from the middle of the view shrink to 22/24, so a tree 48 pixels away is drawn 44
	// away and lags behind when the view moves.
	const int fromMiddle = x - GameScr::view.x - GameScr::view.w / 2;
	return GameScr::view.x + GameScr::view.w / 2 + (size - 2) * fromMiddle / size;
}

void drawTile(mGraphics& g, int picture, const Cell& at)
{
	const int x = at.i * size, y = at.j * size;
	drawPicture(g, picture, at.is(T_TREE) ? treeX(x) : x, y);
	// Drawn a second time one pixel lower, over the first; trees are left out because they were
	// shifted sideways.
	if (at.is(T_DOWN1PIXEL) && !at.is(T_TREE))
		drawPicture(g, picture, x, y + 1);
}

// Water takes the look of what lies above it: earth goes on below the surface, a fall below its foot. These
// give the picture (tile number - 1) that a cell of water shows, in each set.

/** Under these nothing shows but the river itself. */
int riverBed(int above)
{
	switch (above) {
	case 0:
	case 13:
	case 14:
	case 20:
	case 21:
	case 22:
	case 24:
	case 25: return -1;
	case 6: return 7;
	case 16:
	case 19:
	case 23: return 17;
	case 45:
	case 52:
	case 53: return 56;
	default: return above - 1;
	}
}

int villageBed(const Cell&) { return 21; }

int fieldBed(const Cell& water)
{
	// Tiles 19 and 35 do not tell what lies above the water, so the row over them decides: 19
	// below 60 gives picture 60, while 60 directly above the water gives 110.
	const int above = water.above().tile, second = water.above(2).tile;
	if (above == 19 || above == 35)
		return second == 55 ? 54 : second > 39 ? second : 21;
	return above == 55 ? 54 : above > 39 ? 110 : 21;
}

int caveBed(const Cell& water)
{
	const int above = water.above().tile;
	// Tile 25 is looked through to the one above it. Rock 30 gives its own picture 29; 45 is the
	// exception.
	const int rock = above == 25 ? water.above(2).tile : above;
	return rock == 45 ? 43 : rock - 1;
}

void paintWater(mGraphics& g, const Cell& cell, int (*bed)(const Cell&))
{
	const Cell above = cell.above();
	// A fall goes on into the water below it. The bed shows only under solid ground, which
	// addFlags also sets on flowing water further down the column; other water keeps its own
	// picture.
	if (above.is(T_WATERFALL))
		drawFrame(g, imgWaterfall, fastFrame(), cell);
	else
		drawTile(g, above.is(T_SOLIDGROUND) ? bed(cell) : cell.tile - 1, cell);
}

void paintVillageTile(mGraphics& g, const Cell& cell)
{
	if (cell.is(T_WATERFALL))
		drawFrame(g, imgWaterfall, fastFrame(), cell);
	else if (cell.isWater())
		paintWater(g, cell, villageBed);
	else
		drawTile(g, cell.tile - 1, cell);
}

void paintTileWithFalls(mGraphics& g, const Cell& cell, int (*bed)(const Cell&))
{
	// The fall is asked before the water, so a cell with both flags moves as a fall.
	if (cell.is(T_WATERFALL))
		drawFrame(g, imgWaterfall, slowFrame(), cell);
	else if (cell.is(T_TOPFALL))
		drawFrame(g, imgTopWaterfall, slowFrame(), cell);
	else if (cell.isWater())
		paintWater(g, cell, bed);
	else
		drawTile(g, cell.tile - 1, cell);
}

void paintFieldTile(mGraphics& g, const Cell& cell)
{
	if (cell.tile == 134) // looks like the one before it
		drawPicture(g, 132, cell.i * size, cell.j * size);
	else
		paintTileWithFalls(g, cell, fieldBed);
}

void paintCaveTile(mGraphics& g, const Cell& cell) { paintTileWithFalls(g, cell, caveBed); }

void paintRiverTile(mGraphics& g, const Cell& cell)
{
	// `own` is the picture of the tile itself; flowing water takes one from the tile above, and
	// possibly none, leaving just the river that paintInFront adds.
	const int own = cell.tile - 1;
	drawTile(g, cell.is(T_WATERFLOW) ? riverBed(cell.above().tile) : own, cell);
}

void paintPlainTile(mGraphics& g, const Cell& cell) { drawTile(g, cell.tile - 1, cell); }

// Indexed by knownSet, so the order must follow the set numbers; entry 0 serves unknown sets.
constexpr void (*tilePainters[])(mGraphics&, const Cell&) = {
	paintPlainTile, paintVillageTile, paintFieldTile, paintCaveTile, paintRiverTile,
};

/** For low graphics: the same for all sets, and all of it behind the characters. */
void paintSimpleTile(mGraphics& g, const Cell& cell)
{
	paintVillageTile(g, cell);
	// The flow is drawn over the tile in the same pass, except on falls, which have their own
	// movement.
	if (cell.is(T_WATERFLOW) && !cell.is(T_WATERFALL))
		drawFrame(g, imgWaterflow, flowFrame(), cell);
}

void coverSides(mGraphics& g)
{
	if (!hasBareSides())
		return;
	g.setColor(0);
	g.fillRect(GameScr::view.x, 0, 80, pxh);
	// Begins one cell before the right end, so the last column is covered as well.
	g.fillRect(pxw - size, 0, 50, pxh);
}

void paintInFront(mGraphics& g, const Cell& cell)
{
	if (cell.is(T_WATERFLOW))
		drawFrame(g, tileID == 4 ? imgflowRiver : imgWaterflow, flowFrame(), cell);
	if (cell.is(T_OUTSIDE))
		drawPicture(g, cell.tile - 1, cell.i * size, cell.j * size);
}

/** The ground goes on below the map, where the touch controls lie. */
void paintBelowMap(mGraphics& g)
{
	const int right = std::min(GameScr::endColumn, tmw);
	for (int i = GameScr::firstColumn; i < right; i++) {
		// The last row but one decides how its column goes on; four rows are then filled, from the
		// last row of the map to three below it. Columns left of the grid read as empty and draw
		// nothing.
		const Cell last{i, tmh - 2};
		const bool isSurface = last.is(T_TOP | T_WATERFLOW);
		// A surface or flowing water would look wrong when repeated downwards, so the ground found
		// by loadMap takes its place; map 64 has a fixed picture.
		const int picture = !isSurface ? last.tile - 1 : mapID == 64 ? 115 : defaultSolidTile;
		for (int j = tmh - 1; j <= tmh + 2; j++) {
			if (last.is(T_WATERFALL))
				drawFrame(g, imgWaterfall, fastFrame(), {i, j});
			else
				drawPicture(g, picture, i * size, j * size);
		}
	}
}

} // namespace

void loadTileImage()
{
	const auto load = [](Ref<Image>& image, const char* path) {
		// Strips that are already loaded are kept, so this can be called for each map.
		if (!image)
			image = GameCanvas::loadImage(path);
	};
	load(imgWaterfall, "/t/wtf");
	load(imgTopWaterfall, "/t/twtf");
	load(imgWaterflow, "/t/wts");
	load(imgflowRiver, "/t/wts1");
}

bool hasBareSides()
{
	const int screenPixels = GameCanvas::w * mGraphics::zoomLevel;
	return mapID == 6 && screenPixels > pxw && mGraphics::zoomLevel != 3;
}

void paintTilemap(mGraphics& g)
{
	if (ground.isHidden)
		return;
	const auto paint = GameCanvas::lowGraphic ? paintSimpleTile : tilePainters[knownSet(tileID)];
	eachVisible([&](const Cell& cell) {
		// Outside tiles are left to paintInFront, except in low graphics, where they are painted
		// here with the rest.
		if (cell.tile != 0 && (GameCanvas::lowGraphic || !cell.is(T_OUTSIDE)))
			paint(g, cell);
	});
	coverSides(g);
}

void paintOutTilemap(mGraphics& g)
{
	if (ground.isHidden)
		return;
	if (Background::isFullGraphics())
		eachVisible([&](const Cell& cell) { paintInFront(g, cell); });
	// Needed just when the touch controls are shown and the view reaches the last rows of the map.
	if (GameCanvas::isTouch && GameCanvas::isTouchControl && GameScr::endRow >= tmh - 2)
		paintBelowMap(g);
}

} // namespace vestarn::TileMap
