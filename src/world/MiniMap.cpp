/*
 * Builds a miniature of the map from one small block of pixels per tile, and shows a window of it
 * with marks for the player and companions. loadMiniMap makes the picture from blocks cached by
 * tile set; updateMiniMap then finds where the window should be, updateCmMiniMap glides it there
 * and paintMiniMap draws it. The window's size comes from setPosMiniMap and has to be set before
 * the scrolling is worked out.
 */
#include "world/MiniMap.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "chars/Char.h"
#include "core/Text.h"
#include "data/SocialRecords.h"
#include "gamescreen/Images.h"
#include "shell/Canvas.h"
#include "shell/Image.h"
#include "shell/Res.h"
#include "shell/mGraphics.h"
#include "world/TileMap.h"

namespace vestarn::MiniMap {

using namespace TileMap;

namespace {

constexpr int tilesOfSet[] = {0, 120, 141, 143, 103};
constexpr int frameColours[] = {0x503A0A, 0x866318};
constexpr int red = 0xFF0000, green = 0x00FF00;

/** How one cell looks: a square of screen pixels, row by row. */
using Block = std::vector<std::uint32_t>;

std::vector<Block> blocksOfSet[std::size(tilesOfSet)]; // loaded once
Block blackAr;

int cmxMini, cmyMini, cmtoXMini, cmtoYmini, cmdxMini, cmdyMini;
bool isOfNewMap = false; // it is not glided to from the last one

int blockSize() { return sizeMiniMap * mGraphics::zoomLevel; }

Block blockOf(const Ref<Image>& image)
{
	const int edge = blockSize();
	// Starts as opaque black, which remains when there is no image.
	Block block(static_cast<std::size_t>(edge * edge), 0xFF000000);
	if (image)
		for (int i = 0; i < edge * edge; i++)
			block[static_cast<std::size_t>(i)] = host::pixel(*image->texture, i % edge, i / edge);
	return block;
}

const std::vector<Block>& loadColorMiniMap(int tileId)
{
	std::vector<Block>& blocks = blocksOfSet[knownSet(tileId)];
	if (blocks.empty()) {
		if (blackAr.empty())
			loadTileMapArr();
		// Black takes index 0, so that tile n is found at blocks[n]; a set of 120 tiles holds 121
		// blocks.
		blocks.push_back(blackAr); // no tile
		for (int n = 1; n <= tilesOfSet[&blocks - blocksOfSet]; n++)
			blocks.push_back(blockOf(GameCanvas::loadImage(text("/t/mini", tileId, "/", n))));
	}
	return blocks;
}

void paintParty(mGraphics& g)
{
	if (GameCanvas::gameTick % 10 > 7)
		return;
	// A companion outside the window is marked on its border: with a window 100 wide scrolled to
	// 40, x is held between 40 and 140.
	for (const auto& c : Party::companions())
		paintMark(g, std::clamp(c->cx / mapPixels, cmxMini, cmxMini + wMiniMap),
				  std::clamp(c->cy / mapPixels, cmyMini, cmyMini + hMiniMap), green);
}

} // namespace

void loadTileMapArr() { blackAr = blockOf(GameCanvas::loadImage("/black")); }

void loadMiniMap()
{
	const std::vector<Block>& blocks = loadColorMiniMap(tileID);
	const int edge = blockSize();
	isOfNewMap = true;
	imgMiniMap = nullptr;
	if (tmw == 0 || tmh == 0)
		return;
	imgMiniMap = Image::createImage(tmw * edge, tmh * edge);
	for (int y = 0; y < tmh * edge; y++)
		for (int x = 0; x < tmw * edge; x++) {
			// With an edge of 4, pixel 13 belongs to cell 3 and is pixel 1 within its block. Tile
			// numbers beyond the set are drawn black.
			const auto tile = static_cast<std::size_t>(tileAt(x / edge, y / edge));
			const Block& block = tile < blocks.size() ? blocks[tile] : blocks.front();
			host::setPixel(*imgMiniMap->texture, x, y,
						   block[static_cast<std::size_t>(y % edge * edge + x % edge)]);
		}
}

void setPosMiniMap(int x, int y, int w, int h)
{
	posMiniMapX = x;
	posMiniMapY = y;
	wMiniMap = w;
	hMiniMap = h;
}

void updateMiniMap()
{
	const Ref<Char>& me = Char::getMyChar();
	const int x = me->cx / mapPixels, y = me->cy / mapPixels;
	const int w = tmw * sizeMiniMap, h = tmh * sizeMiniMap;
	// A map of 60 in a window of 100 gets -20, which centres it. For a map of 300, a player at 30,
	// 150 or 270 gives 0, 100 or 200.
	if (w < wMiniMap)
		cmtoXMini = (w - wMiniMap) / 2;
	else if (x > w - wMiniMap / 2)
		cmtoXMini = w - wMiniMap;
	else
		cmtoXMini = std::max(x - wMiniMap / 2, 0);
	cmtoYmini = std::min(std::max(y - hMiniMap / 2, 0), h - hMiniMap);
}

void updateCmMiniMap()
{
	if (tmw * sizeMiniMap < wMiniMap && tmh * sizeMiniMap < hMiniMap)
		return;
	// The first call after loading a map jumps straight to the goal and drops what was left of the
	// last glide.
	if (std::exchange(isOfNewMap, false)) {
		updateMiniMap();
		cmxMini = cmtoXMini;
		cmyMini = cmtoYmini;
		cmdxMini = cmdyMini = 0;
	}
	Res::follow(cmyMini, cmtoYmini, cmdyMini);
	Res::follow(cmxMini, cmtoXMini, cmdxMini);
}

void paintMiniMap(mGraphics& g)
{
	GameCanvas::resetTrans(g);
	g.translate(posMiniMapX + 1, posMiniMapY + 2);
	g.setColor(0);
	g.fillRect(-2, -2, wMiniMap + 2, hMiniMap);
	g.setClip(-2, -2, wMiniMap + 4, hMiniMap + 4);
	g.setColor(frameColours[0]);
	g.drawRect(-2, -2, wMiniMap + 2, hMiniMap);
	g.setColor(frameColours[1]);
	g.drawRect(-1, -1, wMiniMap, hMiniMap - 2);

	// Narrowed to the inside of the frame, so that neither the picture nor a mark paints over it.
	g.setClip(0, 0, wMiniMap - 2, hMiniMap - 3);
	// The marks use picture coordinates too, so this one shift moves them along with the picture.
	if (getImageWidth(imgMiniMap) > wMiniMap || getImageHeight(imgMiniMap) > hMiniMap)
		g.translate(-cmxMini, -cmyMini);
	g.drawImage(imgMiniMap, 0, 0);
	const Ref<Char>& me = Char::getMyChar();
	paintMark(g, me->cx / mapPixels, me->cy / mapPixels, red);
	paintParty(g);

	GameCanvas::resetTrans(g);
	if (GameCanvas::isTouch)
		g.drawImage(Images::imgMapBorder, posMiniMapX - 1, posMiniMapY);
}

void paintMark(mGraphics& g, int x, int y, int colour, int edge)
{
	g.setColor(edge);
	g.fillRect(x - 2, y - 2, 5, 5);
	g.setColor(colour);
	g.fillRect(x - 1, y - 1, 3, 3);
}

} // namespace vestarn::MiniMap
