/*
 * Paints the world map and two small marks for it. The land isn't drawn by hand: it is whatever
 * lies near enough to one of the listed places, with noise to make the coast wind. The same
 * measure colours the ground and keeps mountains and trees off the shore. The places are painted
 * last, so their markers lie on top.
 */
#include <algorithm>
#include <cmath>

#include "Drawings.h"

namespace art {

namespace {

/** Where the client shows the places of the world. */
constexpr Point places[] = {
	{156, 68},  {140, 75},  {174, 88},  {196, 80},  {195, 107}, {125, 87},  {148, 114}, {156, 136},
	{173, 160}, {199, 168}, {203, 196}, {222, 216}, {264, 219}, {283, 248}, {277, 265}, {298, 276},
	{307, 260}, {311, 232}, {315, 204}, {116, 111}, {90, 82},   {59, 79},   {31, 59},   {252, 168},
	{55, 33},   {81, 28},   {111, 34},  {148, 45},  {187, 20},  {219, 54},  {253, 44},  {278, 19},
	{304, 40},  {311, 60},  {310, 100}, {284, 175}, {309, 165}, {294, 134}, {62, 181},  {92, 199},
	{117, 208}, {99, 221},  {134, 220}, {154, 219}, {175, 221}, {34, 195},  {52, 217},  {40, 246},
	{78, 244},  {59, 250},  {82, 263},  {114, 262}, {179, 241}, {158, 252}, {142, 244}, {215, 240},
	{291, 197}, {242, 139}, {147, 16},  {301, 18},  {71, 208},  {23, 223},  {116, 239}, {126, 186},
	{305, 120}, {286, 119}, {264, 135}, {20, 107},  {46, 125},  {70, 126},  {78, 148}};

constexpr int width = 344, height = 290;

double toNearestPlace(Point at)
{
	double nearest = 1e9;
	for (const Point& place : places)
		nearest = std::min(nearest, std::hypot(place.x - at.x, place.y - at.y));
	return nearest;
}

/** Above 0 on land; the coast winds around the places. */
double inland(Point at) { return 15 + 16 * noise(at, 17, 7) - toNearestPlace(at); }

bool isSnowy(Point at) { return at.y > 172 + 16 * noise(at, 20, 3) && at.x < 124 + 26 * noise(at, 18, 4); }

Colour ground(const Spot& spot)
{
	const double coast = inland(spot.at);
	// Going out to sea, the water is light up to 2.5, then darker, with a second light line
	// between 5 and 6 like a wave.
	if (coast < 0)
		return coast > -2.5 ? water.light : coast > -6 && coast < -5 ? water.light : water.mid;
	if (coast < 1)
		return timber.edge;
	if (coast < 3)
		return timber.light;
	const bool isBright = noise(spot.at, 9, 11) > 0.5;
	if (isSnowy(spot.at))
		return isBright ? paper.light : steel.light;
	return isBright ? leaf.light : leaf.mid;
}

void mountain(Painter& p, Point at)
{
	p.solid(polygon({{at.x - 6, at.y + 4}, {at.x, at.y - 6}, {at.x + 6, at.y + 4}}), steel, 2);
	p.fill(polygon({{at.x - 2, at.y - 3}, {at.x, at.y - 6}, {at.x + 2, at.y - 3}, {at.x, at.y - 2}}),
		   paper.light);
}

void tree(Painter& p, Point at)
{
	p.fill(box(at.x - 0.5, at.y + 1, 1, 3), timber.dark);
	p.solid(polygon({{at.x - 3, at.y + 2}, {at.x, at.y - 5}, {at.x + 3, at.y + 2}}), jade, 1);
}

void worldMap(Painter& p)
{
	p.fill(box(0, 0, width, height), Filling(ground));
	// Whole cells of 12 only: 24 rows and 28 columns, which leaves a narrow strip at the right and
	// bottom without a cell.
	for (int row = 0; row < height / 12; row++)
		for (int column = 0; column < width / 12; column++) {
			// The last argument differs between the two calls; otherwise x and y would shift alike
			// and the marks would stray along diagonals only.
			const Point at{column * 12 + 6 + 5 * noise({column * 9.0, row * 9.0}, 3, 1),
						   row * 12 + 6 + 5 * noise({column * 9.0, row * 9.0}, 3, 2)};
			const double kind = noise(at, 30, 5);
			// A mountain reaches 6 to the side and a marker 3, so a distance of 9 keeps them
			// apart.
			if (inland(at) < 7 || toNearestPlace(at) < 9)
				continue;
			// Kinds from 0.48 to 0.56 stay empty, which leaves open land between woods and
			// mountains.
			if (kind > 0.56)
				mountain(p, at);
			else if (kind < 0.48)
				tree(p, at);
		}
	for (const Point& place : places) {
		p.fill(circle(place.x, place.y, 3), lacquer.edge);
		p.fill(circle(place.x, place.y, 2), flame.mid);
	}
}

void cross(Painter& p) { p.solid(line({{3, 3}, {11, 11}}, 2) | line({{11, 3}, {3, 11}}, 2), red, 0.5); }

void pointer(Painter& p)
{
	p.solid(polygon({{1.5, 1.5}, {1.5, 12}, {4.5, 9.5}, {6.5, 14}, {8.5, 13}, {6.5, 8.5}, {10.5, 8.5}}),
			paper, 1);
}

} // namespace

void drawWorldMap(const Output& output)
{
	output.resources.picture("wm", width, height, worldMap);
	output.resources.picture("u/x", 14, 14, cross);
	output.resources.picture("u/wpt1", 12, 16, pointer);
}

} // namespace art
