#pragma once

namespace vestarn {

/** The gems that the worn equipment carries, and their seals. */
struct GemInscriptionScr {
	static GemInscriptionScr& gI();
	void open();
};

} // namespace vestarn
