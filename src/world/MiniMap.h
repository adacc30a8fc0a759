#pragma once

#include "core/Ref.h"
#include "world/TileMap.h"

namespace vestarn {

class Image;
class mGraphics;

/** The small map in a corner of the screen. */
namespace MiniMap {

constexpr int sizeMiniMap = 2;                         // pixels for each cell
constexpr int mapPixels = TileMap::size / sizeMiniMap; // of the map, for each pixel of the mini map
inline Ref<Image> imgMiniMap;
inline int posMiniMapX = 0, posMiniMapY = 0, wMiniMap = 0, hMiniMap = 0;
void loadTileMapArr();
void loadMiniMap();
void setPosMiniMap(int x, int y, int w, int h);
void updateMiniMap();
void updateCmMiniMap();
void paintMiniMap(mGraphics& g);

/** The dot that stands for somebody or something on a small map. */
void paintMark(mGraphics& g, int x, int y, int colour, int edge = 0xFFFFFF);

} // namespace MiniMap
} // namespace vestarn
