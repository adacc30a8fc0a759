#pragma once

namespace vestarn {

/** The raid on a tailed beast, for a party. */
struct BijuuRaidScr {
	static BijuuRaidScr& gI();
	void open();
};

} // namespace vestarn
