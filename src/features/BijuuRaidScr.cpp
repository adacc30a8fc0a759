#include "features/BijuuRaidScr.h"

namespace vestarn {

BijuuRaidScr& BijuuRaidScr::gI()
{
	static BijuuRaidScr instance;
	return instance;
}
void BijuuRaidScr::open() {}

} // namespace vestarn
