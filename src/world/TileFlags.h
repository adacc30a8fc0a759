#pragma once

/** What a cell is; several can hold. Also for the program that draws the tiles. */
namespace vestarn::TileMap {

constexpr int T_EMPTY = 0;
constexpr int T_TOP = 2;   // one can stand on it
constexpr int T_LEFT = 4;  // stops who moves right
constexpr int T_RIGHT = 8; // stops who moves left
constexpr int T_TREE = 16;
constexpr int T_WATERFALL = 32;
constexpr int T_WATERFLOW = 64;
constexpr int T_TOPFALL = 128;
constexpr int T_OUTSIDE = 256;    // painted before the characters
constexpr int T_DOWN1PIXEL = 512; // a plank under a foot
constexpr int T_BRIDGE = 1024;
constexpr int T_UNDERWATER = 2048;
constexpr int T_SOLIDGROUND = 4096;
constexpr int T_BOTTOM = 8192; // stops a jump
constexpr int T_DIE = 16384;
constexpr int T_HEBI = 32768;
constexpr int T_BANG = 65536;
constexpr int T_JUM8 = 131072;
constexpr int T_NT0 = 262144;
constexpr int T_NT1 = 524288;

} // namespace vestarn::TileMap
