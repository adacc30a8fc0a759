/*
 * Paints the controls that lie on a touch screen: buttons, slots, the stick and the frame of the
 * mini map. Each function paints one picture in that picture's own units, and the last function
 * pairs it with a file name and a size. The sizes there and the fixed centres and radii in the
 * functions belong together, so change both at once. The round buttons share one base, and the
 * pressed state changes just its colours.
 */
#include "Drawings.h"

namespace art {

namespace {

/** A round wooden button for a finger. */
void roundButton(Painter& p, double radius, bool isPressed)
{
	// The centre comes from the width alone, so the picture must be square and twice the radius
	// wide: 34 for 17, 44 for 22.
	const double c = p.width() / 2.0;
	// Each disc covers all but the rim of the one before, which leaves rings 1 wide: edge, gold,
	// edge.
	p.fill(circle(c, c, radius), lacquer.edge.faint(0.9));
	p.fill(circle(c, c, radius - 1), isPressed ? gold.light : gold.dark);
	p.fill(circle(c, c, radius - 2), lacquer.edge);
	p.soft(circle(c, c, radius - 2.5), isPressed ? flame : shadedLacquer, 1.5);
}

void arrow(Painter& p, const Material& material)
{
	p.solid(polygon({{2, 2}, {12.5, 7.5}, {2, 13}, {5, 7.5}}), material, 1);
}

void target(Painter& p)
{
	p.solid(ring(9, 9, 7, 2), gold, 0.5);
	for (const double turn : {0.0, 90.0, 180.0, 270.0})
		p.placed({.x = 9, .y = 9, .turn = turn}, [&] { p.fill(box(-0.5, -8.5, 1, 4), red.mid); });
	p.solid(circle(9, 9, 1.5), red, 0.5);
}

/** A crossed pair of blades on a large button: strike. */
void strikeButton(Painter& p, bool isPressed)
{
	roundButton(p, 22, isPressed);
	const auto blade = [&] {
		p.solid(polygon({{-1.8, 5}, {1.8, 5}, {2, -11}, {-0.5, -15}}), steel, 1);
		p.solid(box(-4, 5, 8, 1.5), gold, 0.5);
		p.solid(box(-1, 7, 2, 6), red, 0.5);
	};
	// The same blade is painted twice about one point, once mirrored. The second lies on top where
	// they cross.
	p.placed({.x = 22, .y = 22.5, .turn = -42, .isMirrored = true}, blade);
	p.placed({.x = 22, .y = 22.5, .turn = 42}, blade);
}

/** A round flask with a cork. */
void potion(Painter& p, const Material& liquid)
{
	p.solid(rounded(5.5, 3, 5, 5, 1), steel, 1);
	p.solid(rounded(5.5, 1, 5, 2.5, 1), timber, 0.5);
	// The body comes after the neck and hides its lower end: the neck runs down to 8, the body
	// begins at 11 - 5 = 6.
	p.ball(8, 11, 5.5, 5, liquid);
	p.fill(ellipse(6, 9, 1.2, 1.6), paper.light);
}

void speechButton(Painter& p)
{
	roundButton(p, 17, false);
	// Bubble and tail are joined first, so that no edge runs between them.
	p.solid(rounded(8, 9, 18, 12, 4) | polygon({{11, 18}, {18, 20}, {10, 26}}), paper, 1);
	for (const double x : {13, 17, 21})
		p.fill(circle(x, 15, 1), lacquer.mid);
}

void skillSlot(Painter& p)
{
	p.fill(rounded(0, 0, 26, 26, 3), lacquer.edge);
	p.fill(rounded(0.5, 0.5, 25, 25, 2.5), gold.dark);
	p.fill(rounded(1.5, 1.5, 23, 23, 2), lacquer.edge);
	// The discs of colour below are opaque. Without clearing the middle first, the faint fill
	// would lie on them and the slot would not be translucent.
	p.erase(box(2, 2, 22, 22));
	p.fill(box(2, 2, 22, 22), ink.edge.faint(0.45));
}

void stickRing(Painter& p)
{
	p.fill(circle(30, 30, 29), ink.edge.faint(0.35));
	p.fill(ring(30, 30, 30, 3), lacquer.edge.faint(0.7));
	p.fill(ring(30, 30, 29, 1.5), gold.mid.faint(0.8));
	for (const double turn : {0.0, 90.0, 180.0, 270.0})
		p.placed({.x = 30, .y = 30, .turn = turn}, [&] {
			p.fill(polygon({{-4, -20}, {0, -25}, {4, -20}}), paper.light.faint(0.7));
		});
}

void stickKnob(Painter& p)
{
	p.ball(13, 13, 12, 12, lacquer);
	p.fill(ring(13, 13, 9, 1), gold.mid);
}

/** Lies over the mini map of 60 x 42. */
void mapBorder(Painter& p)
{
	const Shape whole = rounded(0, 0, 62, 44, 3);
	// The picture is 1 larger than the map on each side, while this frame is 2.5 wide, so it
	// covers the outer 1.5 of the map.
	p.fill(whole - box(2.5, 2.5, 57, 39), lacquer.edge);
	p.fill(rounded(0.5, 0.5, 61, 43, 2.5) - box(2, 2, 58, 40), gold.dark);
	// The box is shifted by 0.5 and just as large, so only a strip of light along the top and left
	// remains.
	p.fill(rounded(0.5, 0.5, 61, 43, 2.5) - box(1, 1, 61, 43), gold.light);
	for (const Point corner : {Point{3, 3}, {59, 3}, {3, 41}, {59, 41}})
		p.solid(circle(corner.x, corner.y, 1.5), gold, 0.5);
}

} // namespace

void drawTouchControls(const Output& output)
{
	const PictureFolder& pictures = output.resources;
	pictures.picture("hd/button", 34, 34, [](Painter& p) { roundButton(p, 17, false); });
	pictures.picture("hd/button2", 34, 34, [](Painter& p) { roundButton(p, 17, true); });
	pictures.picture("hd/arrow", 15, 15, [](Painter& p) { arrow(p, gold); });
	pictures.picture("hd/arrow2", 15, 15, [](Painter& p) { arrow(p, paper); });
	pictures.picture("hd/focus", 18, 18, target);
	pictures.picture("hd/right", 44, 44, [](Painter& p) { strikeButton(p, false); });
	pictures.picture("hd/right2", 44, 44, [](Painter& p) { strikeButton(p, true); });
	pictures.picture("hd/hpp", 16, 18, [](Painter& p) { potion(p, red); });
	pictures.picture("hd/mpp", 16, 18, [](Painter& p) { potion(p, water); });
	pictures.picture("hd/chat", 34, 34, speechButton);
	pictures.picture("hd/skill", 26, 26, skillSlot);
	pictures.picture("hd/analog1", 60, 60, stickRing);
	pictures.picture("hd/analog2", 26, 26, stickKnob);
	pictures.picture("hd/mapborder", 62, 44, mapBorder);
}

} // namespace art
