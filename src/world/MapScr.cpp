#include "world/MapScr.h"

namespace vestarn {

MapScr& MapScr::gI()
{
	if (!instance)
		instance = make<MapScr>();
	return *instance;
}

} // namespace vestarn
