#pragma once

#include "core/Ref.h"
#include "shell/mScreen.h"

namespace vestarn {

/** The map of the world, to look where one is and to travel. */
class MapScr : public mScreen {
public:
	static MapScr& gI();

	static inline Ref<MapScr> instance;
};

} // namespace vestarn
