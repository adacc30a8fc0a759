#pragma once

namespace vestarn {

/** The questions of the day. */
struct MarroQuizScr {
	static MarroQuizScr& gI();
	void open();
};

} // namespace vestarn
