/*
 * Draws heads in layers: the hair behind, the face with its mood, then whatever falls over the
 * face. The map of looks gives each part number its two hair functions, lashes and clothing
 * material, and drawHead calls them in that order. Wind is handed through to the hair functions,
 * which move the loose points and leave the roots in place. The hat and the rolled-up figure reuse
 * the same pieces at a smaller scale and a tilt.
 */
#include <map>

#include "Figures.h"

/** Heads around their middle (0, 0), looking right: the chin at y 9, the eyes at y 1. */
namespace art {

namespace {

/** How far a point of the hair gives way to the wind, blown back and up. */
Point blown(Point p, double wind, double by) { return {p.x - wind * by, p.y - wind * by * 0.8}; }

/** What the hair leaves open: the fringe is its upper edge, from the ear to the brow. */
Shape faceBelow(const std::vector<Point>& fringe)
{
	// The fringe is closed to the right and below at 14, beyond the skull, so that subtracting it
	// clears the whole face. The points must run from the ear to the brow, or the outline would
	// cross itself. For jagged, the added corners are (14, -3), (14, 14) and (-8, 14).
	std::vector<Point> open = fringe;
	open.insert(open.end(), {{14, fringe.back().y}, {14, 14}, {fringe.front().x, 14}});
	return polygon(open);
}

// Reaches from -10.5 to 9.5 across, slightly larger than the face, so a rim of hair remains above
// and behind it.
const Shape skull = ellipse(-0.5, -1.2, 10, 9.3);
const std::vector<Point> jagged{{-8, 8.5},   {-5.2, 3.5}, {-4.6, -0.5}, {-2.5, -4},  {-1, -1.5},
								{1.5, -4.5}, {3.5, -1.8}, {6, -4.5},    {7.5, -2.5}, {9, -3}};
const std::vector<Point> straight{{-6, 9}, {-4.2, 4}, {-4, -1.8}, {1, -2.4}, {8.8, -2}};
const std::vector<Point> parted{{-7.5, 8.5}, {-4.8, 4}, {-4.2, -0.2}, {0.5, -2.6},
								{4, -6.2},   {6, -3.6}, {8.8, -1.5}};

void cap(Painter& p, const Material& hair, const std::vector<Point>& fringe)
{
	// The hair is the skull less the opening, so the fringe alone shapes its front edge.
	p.solid(skull - faceBelow(fringe), hair, 1.6);
}

void ribbon(Painter& p, Point at, const Material& cloth) { p.solid(circle(at.x, at.y, 1.4), cloth, 0.6); }

/** A band around the forehead, its ends fluttering at the back. */
void headband(Painter& p, const Material& cloth, double wind)
{
	const Point knot{-9.3, -2};
	// The knot stays fixed, the middle moves a little and the tip most, so the ends stream out.
	// With wind 0.5 the longer tip goes from (-12.8, 4) to (-14.8, 2.4).
	for (const double drop : {6.0, 3.5})
		p.solid(curve({knot, blown(knot + Point{-2.5, drop * 0.6}, wind, 1.5),
					   blown(knot + Point{-3.5, drop}, wind, 4)},
					  1.4),
				cloth, 0.5);
	// Painted after the ends, so that the band covers the place where they are tied.
	p.solid(curve({{-9.5, -2.5}, {-3, -3.8}, {4, -4}, {8.7, -3.2}}, 2.2), cloth, 0.7);
}

// What lies behind the face, and what falls over it.

void shortBack(Painter& p, double wind)
{
	// Tips are blown and the points between them are not, so the hair keeps its hold on the head.
	// With wind 1 the tip at (-12, 2.5) moves to (-13, 1.7).
	p.solid(polygon({{-5, -8},
					 blown({-11.5, -3}, wind, 0.7),
					 {-9.5, -1},
					 blown({-12, 2.5}, wind, 1),
					 {-8.5, 3.5},
					 blown({-9, 7}, wind, 1),
					 {-3, 6}}),
			ink, 1);
}

void shortFront(Painter& p, double wind)
{
	p.solid(polygon({{-6, -8}, {-3, -12.2}, {-1, -10}, {3, -12.5}, {4, -9.5}, {8, -8}}), ink, 1);
	cap(p, ink, jagged);
	headband(p, red, wind);
}

/** Curls that stand out all around. */
void curlsBack(Painter& p, const Material& hair, double wind)
{
	// Whole curls slide back with the wind without rising, unlike the points moved by blown.
	for (const Point curl :
		 {Point{-4, 6}, {-8.5, 3.5}, {-10, -2}, {-8.5, -7.5}, {-3.5, -10}, {8, -8}, {3, -10.5}})
		p.ball(curl.x - wind, curl.y, 4.3, 4, hair);
}

void curlsFront(Painter& p, const Material& hair)
{
	cap(p, hair, jagged);
	// The comparison counts as 1 or 0, so the two middle curls sit at -7.8 and the outer ones at
	// -6.8, following the curve of the head.
	for (const double x : {-6.0, -1.5, 3.0, 7.0})
		p.ball(x, -6.8 - (x > -5 && x < 6), 2.9, 2.6, hair);
}

// Looks holds functions of painter and wind, so each hair colour needs its own pair; the unnamed
// parameter merely keeps the signature.
void blackBack(Painter& p, double wind) { curlsBack(p, ink, wind); }
void blackFront(Painter& p, double) { curlsFront(p, ink); }
void copperBack(Painter& p, double wind) { curlsBack(p, red, wind); }
void copperFront(Painter& p, double) { curlsFront(p, red); }

void spikesBack(Painter& p, double wind)
{
	p.solid(polygon({{-3, -9},
					 blown({-12, -9}, wind, 1),
					 {-9.5, -5},
					 blown({-14, -2}, wind, 1),
					 {-9.5, 0},
					 blown({-13, 5}, wind, 1),
					 {-7, 4},
					 {-8, 8},
					 {-2, 5}}),
			timber, 1);
}

void spikesFront(Painter& p, double wind)
{
	const Shape spikes = polygon({{-9, -5},
								  blown({-9, -13}, wind, 1.5),
								  {-4, -9},
								  blown({-1, -15.5}, wind, 2),
								  {2, -9.5},
								  blown({8, -13.5}, wind, 2),
								  {7, -7},
								  blown({12, -7}, wind, 1),
								  {8, -3}});
	// Spikes and skull are joined before the face is cut out, so they get one common outline
	// without a seam.
	p.solid((spikes | skull) - faceBelow(jagged), timber, 1.6);
}

/** Hair that falls over the shoulders. */
void goldenBack(Painter& p, double wind)
{
	// The lower points are blown more than twice as far as the upper one, so the long hair swings
	// from the neck. It must be painted behind the face, as it reaches in to x 2.
	p.solid(blob({{-2, -9},
				  {-10, -6},
				  blown({-12.5, 3}, wind, 1.5),
				  blown({-12.5, 8.5}, wind, 3.5),
				  blown({-7.5, 10}, wind, 3.5),
				  {-3, 8},
				  {2, 0}}),
			gold, 1.3);
	p.fill(curve({{-9, 0}, blown({-10, 4}, wind, 2), blown({-9.5, 8}, wind, 3)}), gold.dark);
}

void goldenFront(Painter& p, double)
{
	cap(p, gold, jagged);
	p.solid(star(-5, -6.5, 5, 1.1, 2.4), red, 0.5);
}

void knotBack(Painter& p, double wind)
{
	p.solid(blob({{-8, -3}, blown({-10.5, 3}, wind, 1), {-7, 7}, {-2, 5}}), red, 1);
	// The knot moves sideways by the wind itself and does not change shape.
	p.ball(-3 - wind, -12.5, 4, 3.6, red);
}

void knotFront(Painter& p, double)
{
	cap(p, red, jagged);
	p.solid(curve({{-6, -9.8}, {-3, -10.3}, {0.5, -10}}, 1.5), gold, 0.5);
}

void bobBack(Painter& p, double wind)
{
	p.solid(blob({{-4, -9}, {-11, -4}, blown({-12, 4}, wind, 1.5), blown({-8, 9.5}, wind, 2), {-2, 7}}),
			timber, 1.3);
}

void bobFront(Painter& p, double)
{
	cap(p, timber, straight);
	p.solid(ellipse(-6, -4.5, 1.8, 1.2), leaf, 0.5);
}

void bunsBack(Painter& p, double wind)
{
	// One bun goes under the back hair and the other over it. Their ribbons belong to bunsFront,
	// because the skull's hair is painted later and would cover them.
	p.ball(6.5 - wind, -10, 3.8, 3.6, ink);
	p.solid(blob({{-7, -4}, blown({-10.5, 3}, wind, 1), {-7, 7.5}, {-2, 5}}), ink, 1);
	p.ball(-8.5 - wind, -9.5, 4.3, 4, ink);
}

void bunsFront(Painter& p, double)
{
	cap(p, ink, jagged);
	ribbon(p, {-5.8, -7.5}, red);
	ribbon(p, {4.8, -8.8}, red);
}

void foxMask(Painter& p, double)
{
	// The mask covers the eyes and mouth that face has already painted, so the mood does not show
	// on this head; it has slits of its own instead.
	cap(p, ink, straight);
	for (const double x : {-3.5, 7.0})
		p.solid(polygon({{x - 2.5, -6}, {x - 0.5, -13}, {x + 3, -6.5}}), paper, 1);
	p.solid(blob({{-5, -6}, {2, -8.5}, {9, -6}, {9.5, 0}, {6.5, 6}, {4, 9}, {0, 6.5}, {-5, 1}}), paper, 1.3);
	p.fill(polygon({{-3.5, -7.5}, {-3.5, -10.5}, {-2, -7.5}}), red.mid);
	p.fill(polygon({{7, -8}, {7.2, -10.5}, {8.5, -7.5}}), red.mid);
	p.fill(curve({{-2, 0.5}, {0, -0.8}, {2, 0.8}}, 1.2), ink.edge);
	p.fill(curve({{5.5, 0.8}, {7, -0.8}, {8.5, 0.3}}, 1.2), ink.edge);
	p.fill(ellipse(4.3, 5.8, 1.2, 0.9), ink.edge);
	for (const double y : {3.0, 4.6})
		p.fill(line({{-2.5, y}, {0.5, y + 0.5}}), red.mid);
	p.fill(ellipse(3.8, -4, 0.9, 1.8), red.mid);
}

void beard(Painter& p, const Material& hair, double length)
{
	// Length lowers just the two points at the chin: 4.5 takes the tip to 12.5, and 2 takes it to
	// 10, with the chin at 9. The upper edge stays put.
	p.solid(blob({{-6, 1},
				  {-5.5, 6},
				  {0, 7 + length},
				  {4, 8 + length},
				  {7.5, 6},
				  {8.5, 2},
				  {5.5, 4},
				  {3, 3.8},
				  {0, 4.2},
				  {-3, 4}}),
			hair, 1);
	// The beard hides the mouth drawn by face, so one is drawn again here, the same for every
	// mood.
	p.fill(line({{2.5, 5.9}, {5, 5.9}}, 0.8), red.dark);
}

void oldManFront(Painter& p, double)
{
	// There is no cap for this head, so the crown stays bare and the hair is a tuft at the side.
	p.solid(blob({{-9.5, -1}, {-10, 4}, {-6, 4}, {-6.5, -2}}), paper, 0.8);
	beard(p, paper, 4.5);
	p.solid(line({{-1, -2.5}, {2, -2}}, 1), paper, 0.5);
	p.solid(line({{6, -2}, {8.5, -2.5}}, 1), paper, 0.5);
}

void greyBunBack(Painter& p, double) { p.ball(-6, -10, 4.8, 4.2, steel); }

void greyBunFront(Painter& p, double)
{
	cap(p, steel, parted);
	// The pin's middle is (-6, -10), the centre of the bun, so the two must be moved together.
	p.fill(line({{-10, -13}, {-2, -7}}), lacquer.light);
	// The rings lie around the eyes, whose centres are at x 0.75 and 6.75.
	for (const double x : {1.2, 6.8})
		p.fill(ring(x, 1.7, 2.5, 0.5), gold.dark);
}

} // namespace

// Outside the unnamed namespace, since other files may call it too; it is also used below by the
// straw-hat head and the rolled-up hat.
void drawHat(Painter& p)
{
	p.solid(polygon({{-15, -2.5}, {-1, -13.5}, {1.5, -13.5}, {15, -3}, {8, -1.2}, {0, -0.8}, {-8, -1}}), gold,
			2);
	// The straws fan out from the crown: the one that ends at x -9 on the brim begins at -0.7.
	for (const double x : {-9.0, -4.0, 1.0, 6.0, 10.5})
		p.fill(line({{0.2 + x * 0.1, -12}, {x, -2}}), gold.dark);
}

namespace {

void strawHat(Painter& p, double)
{
	// The hair goes first, so that the brim covers its upper end.
	p.solid(blob({{-9, -3}, {-9.5, 4}, {-6, 6}, {-5, -3}}), ink, 1);
	drawHat(p);
	p.fill(line({{3, 5}, {5, 4.6}}), skin.edge);
}

void smithFront(Painter& p, double wind)
{
	p.solid(blob({{-9.8, -2}, {-9.5, 4}, {-6, 4}, {-6.5, -3}}), timber, 0.8);
	beard(p, timber, 2);
	// Follows the side hair, so that the band runs across it.
	headband(p, paper, wind);
}

using Hair = void (*)(Painter&, double wind);

/** A head: its hair, and the clothes that its owner wears when rolled up. */
struct Look {
	// Behind may be null, for heads with nothing at the back; before is called without a test and
	// must be set.
	Hair behind, before;
	bool hasLashes;
	// Read by drawRolledUp alone; a standing figure's clothes do not come from here.
	const Material* cloth;
};

/** The styles of new characters are what their names in the client say. */
const std::map<int, Look> looks{
	{2, {shortBack, shortFront, false, &water}},      {11, {bobBack, bobFront, true, &violet}},
	{22, {shortBack, foxMask, false, &ink}},          {23, {blackBack, blackFront, false, &water}},
	{24, {knotBack, knotFront, false, &water}},       {25, {spikesBack, spikesFront, false, &water}},
	{26, {goldenBack, goldenFront, true, &violet}},   {27, {bunsBack, bunsFront, true, &violet}},
	{28, {copperBack, copperFront, true, &violet}},   {29, {nullptr, oldManFront, false, &steel}},
	{30, {greyBunBack, greyBunFront, false, &steel}}, {31, {nullptr, strawHat, false, &leaf}},
	{32, {nullptr, smithFront, false, &timber}},
};

void eye(Painter& p, double x, double width, Mood mood, double lash)
{
	// A hurt eye is a squeezed angle and returns early, so lashes are left out as well.
	if (mood == Mood::Hurt) {
		p.fill(line({{x - 0.5, 0.5}, {x + 2, 1.8}, {x - 0.5, 3}}, 0.6), ink.edge);
		return;
	}
	p.fill(rounded(x, -0.5, width, 4.5, 1), ink.edge);
	p.fill(rounded(x + 0.5, 2, width - 1, 1.5, 0.5), ink.mid);
	p.fill(box(x + 0.5, 0, 1, 1.5), paper.light);
	if (lash != 0) { // turned up at the outer corner
		// The sign of lash picks the corner and its size the length. The left eye, at x -0.5 with
		// lash -1.2, gets a line from -0.2 to -1.4; zero means no lash.
		const double corner = lash < 0 ? x + 0.3 : x + width - 0.3;
		p.fill(line({{corner, 0.3}, {corner + lash, -0.7}}, 0.6), ink.edge);
	}
}

void face(Painter& p, Mood mood, bool hasLashes)
{
	p.solid(ellipse(0.3, 0.5, 9, 8.5), skin, 1.5);
	for (const double x : {-1.5, 7.5})
		p.fill(ellipse(x, 4.8, 1.5, 0.9), red.light.faint(0.55));
	eye(p, -0.5, 2.5, mood, hasLashes ? -1.2 : 0);
	eye(p, 5.5, 2.5, mood, hasLashes ? 0.8 : 0);
	// The brows fall toward the nose, from y -2 to -0.6, and nearly touch the eyes, which gives
	// the stern look.
	if (mood == Mood::Determined) {
		p.fill(line({{-1.5, -2}, {2.5, -0.6}}, 1), ink.edge);
		p.fill(line({{5, -0.6}, {8.5, -2}}, 1), ink.edge);
	}
	if (mood == Mood::Friendly)
		p.fill(curve({{2.8, 5.8}, {4, 6.5}, {5.4, 5.8}}), red.dark);
	else
		p.fill(ellipse(4.2, 6.2, 1.5, mood == Mood::Hurt ? 0.8 : 1.2), red.dark);
}

} // namespace

void drawHead(Painter& p, int part, Mood mood, double wind)
{
	// An unknown part throws std::out_of_range.
	const Look& look = looks.at(part);
	if (look.behind)
		look.behind(p, wind);
	// The face must lie between the two hair layers: it covers the hair behind, and the fringe,
	// beard or mask then covers parts of it.
	face(p, mood, look.hasLashes);
	look.before(p, wind);
}

void drawRolledUpHat(Painter& p)
{
	// The same place, turn and scale as the head in drawRolledUp, so that the hat fits when laid
	// over that picture. Change both together.
	p.placed({.x = 2, .y = -3, .turn = 20, .scale = 0.8}, [&] { drawHat(p); });
}

void drawRolledUp(Painter& p, int headPart)
{
	const Material& cloth = *looks.at(headPart).cloth;
	// The body comes first, the tilted head over it, and then the near arm and hand, which
	// therefore lie in front of the face.
	p.solid(blob({{-9, -4}, {-11, 3}, {-7, 10}, {1, 11.5}, {8, 8}, {8, 0}, {0, -4}}), cloth, 2);
	p.solid(limb({3, 9.5}, {8, 8}, 4, 3.2), timber, 1);
	// Mood and wind are fixed here, so the rolled-up picture depends on the head part alone.
	p.placed({.x = 2, .y = -3, .turn = 20, .scale = 0.8},
			 [&] { drawHead(p, headPart, Mood::Determined, 0.5); });
	p.solid(limb({-6, 3}, {0, 7.5}, 4, 3.4) | limb({0, 7.5}, {5, 6}, 3.4, 3), cloth, 1);
	p.ball(6, 5.8, 1.7, 1.7, skin);
}

} // namespace art
