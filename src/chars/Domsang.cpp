/*
 * Steps and draws short animations whose frames lie below each other in one picture. The type
 * picks the picture, its number of rows and its placement; other types neither move nor show.
 * frame is not stopped at the last row.
 */
#include "chars/Domsang.h"

#include "gamescreen/Images.h"
#include "shell/Image.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

struct Strip {
	const Ref<Image>* image;
	int rows;
	int dx, dy;
	int anchor;
};

constexpr int corner = mGraphics::LEFT | mGraphics::TOP;

// The place in this table is the type, so the order matters.
const Strip strips[] = {
	{&Images::imgMatcho, 6, 0, 0, 0},
	{&Images::imgFiremoto, 6, 0, 0, mGraphics::ON_FEET},
	{&Images::imgsmokeFollow, 4, 20, 4, corner},
	{&Images::imgEffMob1, 4, 20, 4, corner},
	{&Images::imgEffMob2, 4, 20, 4, corner},
	{&Images::imgEffMob3, 4, 20, 4, corner},
};

} // namespace

/** The first kind changes its picture in every step, the others in every second one. */
void Domsang::update()
{
	// step counts only for types above 0: their first update keeps frame 0, the second gives 1.
	if (type == 0 || (type > 0 && type < std::ssize(strips) && step++ % 2 == 1))
		frame++;
}

void Domsang::paint(mGraphics& g) const
{
	if (type < 0 || type >= std::ssize(strips))
		return;
	const Strip& strip = strips[type];
	const int height = getImageHeight(*strip.image) / strip.rows;
	g.drawRegion(*strip.image, 0, frame * height, getImageWidth(*strip.image), height, mGraphics::TRANS_NONE,
				 xS + strip.dx, yS + strip.dy, strip.anchor);
}

} // namespace vestarn
