#pragma once

namespace vestarn {

/** The server lets the own character attack by itself, around a point. The server ends it, or the login. */
struct CharServersAttack {
	bool isUseitemAuto = false, isAllmap = false;
	int rangeSearch = 0, pointCenterX = 0, pointCenterY = 0;
};

} // namespace vestarn
