#pragma once

#include <string_view>
#include <vector>

#include "chars/Char.h"
#include "core/Clock.h"
#include "shell/Canvas.h"
#include "shell/Steps.h"
#include "world/TileMap.h"

namespace vestarn {

/**
 * Makes a map from rows of letters: # ground, which is a wall from the side and a ceiling from below, = a
 * ledge that one jumps through, ~ flowing water, o deep water.
 */
inline void drawMap(const std::vector<std::string_view>& rows)
{
	using namespace TileMap;
	tmh = static_cast<int>(rows.size());
	tmw = static_cast<int>(rows[0].size());
	pxw = tmw * size;
	pxh = tmh * size;
	types = Array<int>(tmw * tmh);
	for (int i = 0; i < types.length(); i++) {
		const char cell = rows[i / tmw][i % tmw];
		types[i] = cell == '#'   ? T_TOP | T_LEFT | T_RIGHT | T_BOTTOM
				   : cell == '=' ? T_TOP
				   : cell == '~' ? T_WATERFLOW
				   : cell == 'o' ? T_WATERFLOW | T_UNDERWATER
								 : T_EMPTY;
	}
}

/** One step of the game as far as characters see it. */
inline void step(Char& c)
{
	Clock::turn(stepLength);
	GameCanvas::gameTick++;
	c.update();
	c.advance();
}

} // namespace vestarn
