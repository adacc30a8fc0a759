/*
 * Draws moving trails of coloured squares around a cell, picked by its upgrade level. `paint`
 * looks the level up in a table and starts its trails a part of a lap behind each other;
 * `paintTrail` then goes back in time from the head of a trail to its tail. The two
 * `upgradeEffect` functions turn a tick into a place on the square path. Nothing is kept from one
 * frame to the next: the game tick alone moves the dots.
 */
#include "itempanels/UpgradeGlow.h"

#include <algorithm>
#include <iterator>

#include "shell/Canvas.h"
#include "shell/mGraphics.h"

namespace vestarn::UpgradeGlow {

namespace {

constexpr int dots = 6; // of a trail, from its head to its tail
constexpr int size[dots] = {2, 1, 1, 1, 1, 1};
constexpr int ticksBetween = 4;

constexpr int colorBorder[][dots] = {
	{0x0048FF, 0x0041E5, 0x003ACC, 0x0033B3, 0x002B99, 0x002480},
	{0x00B300, 0x009900, 0x008000, 0x006600, 0x004D00, 0x003300},
	{0xFF7F00, 0xE57300, 0xCC6600, 0xB35900, 0x994C00, 0x804000},
	{0xCE00FF, 0xB800E5, 0xA300CC, 0x8F00B3, 0x7A0099, 0x660080},
	{0xFF0019, 0xE50017, 0xCC0014, 0xB30012, 0x99000F, 0x80000D},
};

struct Level {
	int palette;
	int trails;           // the second one is half a lap behind the first, then the quarters between
	int second = palette; // palette of the second trail
};

// The row is the level less 1. Level 4 reads {1, 2, 0}: two trails, the first in palette 1, the
// second still in palette 0 of the levels below it.
constexpr Level levels[highest] = {{0, 1}, {0, 2}, {0, 3}, {1, 2, 0}, {1, 2}, {1, 3}, {1, 4}, {2, 2, 1},
								   {2, 2}, {2, 3}, {2, 4}, {3, 2},    {3, 3}, {3, 4}, {4, 3}, {4, 4}};
constexpr int quartersBehind[] = {0, 2, 1, 3};

void paintTrail(mGraphics& g, int left, int top, int side, int tick, int palette)
{
	// Each dot is drawn where the head was 4 ticks before the last one, so the sixth lies 20 ticks
	// behind.
	for (int dot = 0; dot < dots; dot++, tick -= ticksBetween) {
		g.setColor(colorBorder[palette][dot]);
		g.fillRect(left + upgradeEffectX(tick, side) - size[dot] / 2,
				   top + upgradeEffectY(tick, side) - size[dot] / 2, size[dot], size[dot]);
	}
}

} // namespace

// The path begins at the top left and goes right, down, left and up again. With a side of 20, tick
// 25 is 5 past the first corner: x is 20 here and y is 5 in `upgradeEffectY`. A side of 0 would
// divide by zero.
int upgradeEffectX(int tick, int side)
{
	const int way = tick % (4 * side), rest = tick % side;
	if (way < 0 || way >= 3 * side)
		return 0;
	return way < side ? rest : way < 2 * side ? side : side - rest;
}

int upgradeEffectY(int tick, int side)
{
	const int way = tick % (4 * side), rest = tick % side;
	if (way < 0 || way >= 3 * side)
		return side - rest;
	return way < side ? 0 : way < 2 * side ? rest : side;
}

void paint(mGraphics& g, const Card& cell, int upgrade)
{
	if (upgrade < 1)
		return;
	// Levels above 16 look like 16.
	const Level& level = levels[std::min(upgrade, highest) - 1];
	// The width serves both directions, so the path stays square and centred even in a cell that
	// is not.
	const int side = cell.w - 2;
	const int left = cell.x + cell.w / 2 - side / 2, top = cell.y + cell.h / 2 - side / 2;
	for (int trail = 0; trail < level.trails; trail++)
		paintTrail(g, left, top, side, GameCanvas::gameTick - quartersBehind[trail] * side,
				   trail == 1 ? level.second : level.palette);
}

} // namespace vestarn::UpgradeGlow
