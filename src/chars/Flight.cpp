/*
 * Picks picture and turn for a flight angle from a table of sectors, so that three drawn pictures
 * serve the whole circle.
 */
#include "chars/Flight.h"

#include <algorithm>

#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr struct {
	int upTo; // the last degree that shows so
	FlightView view;
} directions[] = {
	{15, {0, mGraphics::TRANS_NONE}},    {37, {1, mGraphics::TRANS_NONE}},
	{52, {2, mGraphics::TRANS_NONE}},    {75, {1, mGraphics::TRANS_MIRROR_ROT90}},
	{105, {0, mGraphics::TRANS_ROT270}}, {127, {1, mGraphics::TRANS_ROT270}},
	{142, {2, mGraphics::TRANS_ROT270}}, {165, {1, mGraphics::TRANS_MIRROR}},
	{195, {0, mGraphics::TRANS_MIRROR}}, {217, {1, mGraphics::TRANS_ROT180}},
	{232, {2, mGraphics::TRANS_ROT180}}, {255, {1, mGraphics::TRANS_MIRROR_ROT270}},
	{285, {0, mGraphics::TRANS_ROT90}},  {307, {1, mGraphics::TRANS_ROT90}},
	{322, {2, mGraphics::TRANS_ROT90}},  {345, {1, mGraphics::TRANS_MIRROR_ROT180}},
};

} // namespace

FlightView FlightView::of(int angle)
{
	// The limits ascend and the first one not below the angle wins: 60 passes 52 and stops at 75.
	// Above 345 none fits, and the first row closes the circle.
	for (const auto& [upTo, view] : directions)
		if (angle <= upTo)
			return view;
	return directions[0].view;
}

} // namespace vestarn
