#pragma once

#include <cstdint>

namespace vestarn {

/** What a character looks like: the parts of its figure, and the fashion over them. */
struct CharLooks {
	/** Hair, body and legs of fashion: nothing of the parts shows. */
	bool wearsWholeFashion() const { return ID_HAIR >= 0 && ID_Body >= 0 && ID_LEG >= 0; }

	std::int16_t head = 0, body = 0, leg = 0, weapon = 0;
	std::int16_t coat = -1, glove = -1;

	// Fashion over the parts, -1 for none, each with its counter and the frame that shows.
	std::int16_t ID_HAIR = -1, ID_Body = -1, ID_LEG = -1, ID_WEAPON = -1, ID_PP = -1, ID_NAME = -1,
				 ID_HORSE = -1, ID_RANK = -1, ID_MAT_NA = -1, ID_Bien_Hinh = -1;
	int fHair = 0, fBody = 0, fLeg = 0, fWeapon = 0, fPP = 0, fName = 0, fRank = 0, fMatNa = 0, fBienhinh = 0;
	int FrameHair = 0, FrameBody = 0, FrameLeg = 0, FrameWeapon = 0, FramePP = 0, FrameName = 0,
		FrameRank = 0, FrameMatna = 0, FrameBienHinh = 0, FrameHorse = 0;

	std::int8_t frameFix = 2;
	int seatDx = 0, seatDy = 0, dy = 0;
	int heightCharName = 0;
	int tickCoat = 0;
};

} // namespace vestarn
