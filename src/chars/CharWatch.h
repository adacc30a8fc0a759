#pragma once

namespace vestarn {

/** A healer watches over one player, and brings that one back. */
struct CharWatch {
	bool isAResuscitate = false, isAFocusDie = false;
	int charId = 0;
};

} // namespace vestarn
