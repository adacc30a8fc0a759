#include <algorithm>

#include "Drawings.h"

namespace art {

namespace {

/** A throwing star with four blades. */
void throwingStar(Painter& p, double cx, double cy, double radius, double turn)
{
	p.placed({.x = cx, .y = cy, .turn = turn}, [&] {
		p.solid(star(0, 0, 4, radius * 0.36, radius), steel);
		p.fill(circle(0, 0, radius * 0.17), ink.edge);
	});
}

/** A board of polished wood with a golden rim, plain in the middle for the sake of the captions. */
void board(Painter& p, double w, double h, double radius, bool isFocused)
{
	const double line = 1.0 / p.zoom(), wood = std::max(1.5, 2 * line); // the rim stays visible at zoom 1
	p.fill(rounded(0, 0, w, h, radius), lacquer.edge);
	p.fill(rounded(line, line, w - 2 * line, h - 2 * line, radius - line),
		   isFocused ? gold.light : gold.dark);
	p.soft(rounded(wood, wood, w - 2 * wood, h - 2 * wood, radius - wood),
		   isFocused ? lacquer : shadedLacquer, 1.5);
}

// The frame: five pieces that the client puts around every window.

constexpr double rail = 2;       // thickness of the frame; also the height of a piece of its sides
constexpr int railTile = 12;     // length of a piece of its upper and lower edge
constexpr int cornerLength = 38; // up to 37 pixels of the upper edge are left to the corners
constexpr Colour railColours[] = {lacquer.edge, flame.dark, flame.light, lacquer.edge}; // from the outside

/** A piece of the frame from the origin on, its outer side at `outer`; `inward` is 1 or -1. */
void drawRail(Painter& p, double length, bool isUpright, double outer = 0, int inward = 1)
{
	constexpr double stripe = rail / 4;
	for (int i = 0; i < 4; i++) {
		const double at = outer + inward * stripe * i - (inward < 0 ? stripe : 0);
		p.fill(isUpright ? box(at, 0, stripe, length) : box(0, at, length, stripe), railColours[i]);
	}
}

void frameCorner(Painter& p)
{
	const bool hasRails = p.zoom() > 1; // at zoom 1 the client draws lines in their place
	if (hasRails) {
		drawRail(p, cornerLength, false);
		drawRail(p, 12, true);
	}
	p.solid(polygon({{0.5, 0.5}, {11, 0.5}, {8.5, 4}, {4, 4}, {4, 8.5}, {0.5, 11}}), gold, 0.5);
	p.solid(circle(3.2, 3.2, 1.2), red, 0.5);
}

/** Hangs from the middle of the upper edge. */
void frameOrnament(Painter& p)
{
	if (p.zoom() == 1) { // drawn below the edge there: keep it flat
		p.solid(polygon({{10, 0}, {26, 0}, {22, 3}, {14, 3}}), gold, 1);
		return;
	}
	const Shape wing = curve({{17, 7}, {11, 4.5}, {7, 7.5}, {2, 5.5}}, 1.5);
	p.solid(wing | wing.mirrored(18), gold, 0.5);
	p.solid(circle(18, 6, 5), lacquer, 1);
	throwingStar(p, 18, 6, 4.5, 20);
}

void drawFrame(const PictureFolder& pictures)
{
	pictures.picture("hd/bd0", cornerLength, 14, frameCorner);
	pictures.picture("hd/bd1", railTile, rail, [](Painter& p) { drawRail(p, railTile, false); });
	pictures.picture("hd/bd2", 36, 12, frameOrnament);
	pictures.picture("hd/bd3", rail, rail, [](Painter& p) { drawRail(p, rail, true, rail, -1); });
	pictures.picture("hd/bd4", rail, rail, [](Painter& p) { drawRail(p, rail, true); });
}

// Buttons and boxes.

/** The lowest rows stay clear: they lie below the screen's edge where the key stands on it. */
void softKey(Painter& p, bool isFocused)
{
	board(p, 70, 19, 5, isFocused);
	for (const double x : {4.5, 65.5})
		p.solid(star(x, 9.5, 4, 1, 2.5), isFocused ? gold : flame, 0.5);
}

void menuEntry(Painter& p, bool isHighlighted)
{
	board(p, 59, 59, 7, isHighlighted);
	const Colour carving = isHighlighted ? flame.light : lacquer.light;
	for (const double turn : {0.0, 90.0, 180.0, 270.0})
		p.placed({.x = 29.5, .y = 29.5, .turn = turn}, [&] {
			p.fill(curve({{-24, -15}, {-24, -21}, {-21, -24}, {-15, -24}}), carving);
			p.fill(circle(-20.5, -20.5, 1), carving);
		});
}

/** Left end, middle and right end under each other, first plain, then focused. */
void textBox(Painter& p)
{
	for (const bool isFocused : {false, true})
		for (const int piece : {0, 1, 2})
			p.placed({.y = 81.0 * isFocused + 27 * piece}, [&] {
				p.inside(box(0, 0, 29, 27), [&] {
					const double x = -29.0 * piece; // each piece shows its part of one long box
					p.fill(rounded(x, 0, 87, 23, 4), isFocused ? flame.light : lacquer.light);
					p.fill(rounded(x + 1, 1, 85, 21, 3), ink.edge);
					p.fill(rounded(x + 1.5, 2.5, 84, 19, 2.5), lacquer.edge);
				});
			});
}

void selectionCursor(Painter& p)
{
	for (const double turn : {0.0, 90.0, 180.0, 270.0})
		p.placed({.x = 18, .y = 18, .turn = turn}, [&] {
			p.solid(polygon({{-16, -16}, {-7, -16}, {-9, -13.5}, {-13.5, -13.5}, {-13.5, -9}, {-16, -7}}),
					gold, 0.5);
		});
}

void clearCross(Painter& p) { p.solid(line({{3, 3}, {9, 9}}, 2) | line({{9, 3}, {3, 9}}, 2), red, 0.5); }

void ageBadge(Painter& p)
{
	p.fill(rounded(0, 0, 28, 16, 4), paper.light);
	p.fill(rounded(1, 1, 26, 14, 3), red.mid);
	const Shape one = line({{4.5, 5.5}, {6.5, 4}, {6.5, 12}}, 1.8);
	const Shape two =
		line({{10, 5.5}, {11.5, 4}, {14, 4}, {15, 5.5}, {14.5, 7.5}, {10, 12}, {15.5, 12}}, 1.8);
	const Shape plus = line({{18.5, 8}, {24, 8}}, 1.8) | line({{21.25, 5.2}, {21.25, 10.8}}, 1.8);
	p.fill(one | two | plus, paper.light);
}

void waitStar(Painter& p)
{
	for (int frame = 0; frame < 3; frame++)
		throwingStar(p, 8, 8 + 16 * frame, 7, 30 * frame);
}

} // namespace

void drawInterface(const Output& output)
{
	const PictureFolder& pictures = output.resources;
	drawFrame(pictures);
	pictures.picture("hd/btnl", 70, 22, [](Painter& p) { softKey(p, false); });
	pictures.picture("hd/btnlf", 70, 22, [](Painter& p) { softKey(p, true); });
	pictures.picture("hd/btnlBig0", 60, 60, [](Painter& p) { menuEntry(p, false); });
	pictures.picture("hd/btnlBig1", 60, 60, [](Painter& p) { menuEntry(p, true); });
	pictures.picture("hd/tf", 29, 162, textBox);
	pictures.picture("u/select", 36, 36, selectionCursor);
	pictures.picture("black", 4, 4, [](Painter& p) { p.fill(box(0, 0, 4, 4), ink.edge); });
	pictures.picture("er", 12, 12, clearCross);
	pictures.picture("plus12", 28, 16, ageBadge);
	pictures.picture("u/f", 16, 48, waitStar);
}

} // namespace art
