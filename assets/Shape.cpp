/*
 * Builds areas as a bounding box paired with a test that answers for one point and one pixel size.
 * Nothing is rasterised here: moving, turning, mirroring and combining wrap the earlier test in a
 * new one, so a query runs down through the layers to the basic outlines. The box is worked out
 * apart from the test, and the test does not consult it, so a change to one must be matched in the
 * other. Smooth outlines are first broken into short straight pieces and then handed to the
 * polygon or stroke code.
 */
#include "Shape.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace art {

namespace {

constexpr double radians(double degrees) { return degrees * std::numbers::pi / 180; }

// With y pointing down, positive degrees turn clockwise: (1, 0) about the origin by 90 gives (0,
// 1), which lies below.
Point turnedAbout(Point p, Point about, double degrees)
{
	const double s = std::sin(radians(degrees)), c = std::cos(radians(degrees));
	const double dx = p.x - about.x, dy = p.y - about.y;
	return {about.x + dx * c - dy * s, about.y + dx * s + dy * c};
}

Bounds boundsOf(const std::vector<Point>& points, double margin = 0)
{
	// No points give an all-zero box, and the margin is not applied to it.
	if (points.empty())
		return {};
	// Starts from the first point rather than from zero, so that the origin is not drawn into the
	// box.
	Bounds b{points[0].x, points[0].y, points[0].x, points[0].y};
	for (const Point& p : points)
		b = {std::min(b.left, p.x), std::min(b.top, p.y), std::max(b.right, p.x), std::max(b.bottom, p.y)};
	return {b.left - margin, b.top - margin, b.right + margin, b.bottom + margin};
}

/** Points along the soft curve between `b` and `c`, whose neighbours are `a` and `d`. */
void addBend(std::vector<Point>& to, Point a, Point b, Point c, Point d)
{
	// Catmull-Rom polynomial for one coordinate: it gives b at t = 0 and c at t = 1, while a and d
	// only set the slopes there.
	const auto between = [](double a, double b, double c, double d, double t) {
		return 0.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t +
					  (3 * b - a - 3 * c + d) * t * t * t);
	};
	// About three pieces for two units of length: a distance of 10 gives 15 steps. The limits keep
	// short bends round and long ones affordable.
	const int steps = std::clamp(static_cast<int>(std::hypot(c.x - b.x, c.y - b.y) * 1.5), 3, 40);
	// Stops short of t = 1, so `c` is not added. The next bend starts with it; an open curve has
	// to add its last point itself.
	for (int i = 0; i < steps; i++) {
		const double t = static_cast<double>(i) / steps;
		to.push_back({between(a.x, b.x, c.x, d.x, t), between(a.y, b.y, c.y, d.y, t)});
	}
}

/** A hair line counts across its steeper side, so that it has no gaps and no doubled pixels. */
bool touchesSegment(Point p, Point a, Point b, double width, double pixel)
{
	const double dx = b.x - a.x, dy = b.y - a.y, length = std::hypot(dx, dy);
	// Place of the foot of the perpendicular as a fraction of the segment, below 0 or above 1 past
	// the ends. A segment without length would divide by zero, so it takes 0.
	const double along = length > 0 ? ((p.x - a.x) * dx + (p.y - a.y) * dy) / (length * length) : 0;
	const double t = std::clamp(along, 0.0, 1.0);
	// Wide strokes and single dots go by the distance to the nearest point of the segment, which
	// makes the ends round. The tiny extra keeps points exactly on the rim from dropping out
	// through rounding.
	if (width > pixel || length == 0)
		return std::hypot(p.x - a.x - t * dx, p.y - a.y - t * dy) <= std::max(width, pixel) / 2 + 1e-6;

	// Distance measured along the shorter axis, not at right angles. For a segment going 10 right
	// and 10 down, a point 1 to the right of its start counts as 1 away, not 0.71, and misses at
	// pixel size 1.
	const double across =
		std::abs((p.x - a.x) * dy - (p.y - a.y) * dx) / std::max(std::abs(dx), std::abs(dy));
	// How far the point lies past the nearer end; 0 while it is beside the segment.
	const double beyond = std::abs(along - t) * length;
	return across <= pixel / 2 && beyond <= pixel / 2;
}

} // namespace

Shape Shape::moved(double dx, double dy) const
{
	return {{bounds_.left + dx, bounds_.top + dy, bounds_.right + dx, bounds_.bottom + dy},
			[inner = covers_, dx, dy](Point p, double pixel) {
				// The outline stays as it is and the asked point goes the opposite way.
				return inner({p.x - dx, p.y - dy}, pixel);
			}};
}

Shape Shape::turned(double degrees, Point about) const
{
	// The new box encloses the turned old box, not the outline itself, so it can be loose. A 10 by
	// 10 box turned twice by 45 degrees grows to 20 by 20.
	std::vector<Point> corners{{bounds_.left, bounds_.top},
							   {bounds_.right, bounds_.top},
							   {bounds_.right, bounds_.bottom},
							   {bounds_.left, bounds_.bottom}};
	for (Point& corner : corners)
		corner = turnedAbout(corner, about, degrees);
	return {boundsOf(corners), [inner = covers_, degrees, about](Point p, double pixel) {
				return inner(turnedAbout(p, about, -degrees), pixel);
			}};
}

Shape Shape::mirrored(double x) const
{
	// The sides swap so that left stays the smaller: 2 to 5 mirrored at 10 becomes 15 to 18.
	return {{2 * x - bounds_.right, bounds_.top, 2 * x - bounds_.left, bounds_.bottom},
			[inner = covers_, x](Point p, double pixel) {
				return inner({2 * x - p.x, p.y}, pixel);
			}};
}

Shape operator|(const Shape& a, const Shape& b)
{
	const Bounds &p = a.bounds(), &q = b.bounds();
	// Both shapes are captured as copies, so temporaries may be combined freely.
	return {{std::min(p.left, q.left), std::min(p.top, q.top), std::max(p.right, q.right),
			 std::max(p.bottom, q.bottom)},
			[a, b](Point at, double pixel) { return a.covers(at, pixel) || b.covers(at, pixel); }};
}

Shape operator&(const Shape& a, const Shape& b)
{
	const Bounds &p = a.bounds(), &q = b.bounds();
	// Boxes that lie apart give an inverted result: 0 to 2 with 5 to 7 has left 5 and right 2.
	return {{std::max(p.left, q.left), std::max(p.top, q.top), std::min(p.right, q.right),
			 std::min(p.bottom, q.bottom)},
			[a, b](Point at, double pixel) { return a.covers(at, pixel) && b.covers(at, pixel); }};
}

Shape operator-(const Shape& a, const Shape& b)
{
	// Taking away cannot enlarge the first shape, so its box still holds, though it may be wider
	// than what is left.
	return {a.bounds(),
			[a, b](Point at, double pixel) { return a.covers(at, pixel) && !b.covers(at, pixel); }};
}

Shape box(double x, double y, double w, double h)
{
	// The right and bottom edges do not count, so two boxes that share an edge do not both cover
	// the points on it.
	return {{x, y, x + w, y + h},
			[=](Point p, double) { return p.x >= x && p.x < x + w && p.y >= y && p.y < y + h; }};
}

Shape rounded(double x, double y, double w, double h, double radius)
{
	return {{x, y, x + w, y + h}, [=](Point p, double) {
				// Distance past the inner rectangle that remains when `radius` is taken off each
				// side; 0 within it. With size 24 and radius 4, (1, 1) gives 3 and 3, and 18 > 16
				// puts it outside, while (1, 12) gives 3 and 0 and is inside.
				const double dx = std::max({x + radius - p.x, p.x - (x + w - radius), 0.0});
				const double dy = std::max({y + radius - p.y, p.y - (y + h - radius), 0.0});
				return dx * dx + dy * dy <= radius * radius;
			}};
}

Shape ellipse(double cx, double cy, double rx, double ry)
{
	return {{cx - rx, cy - ry, cx + rx, cy + ry}, [=](Point p, double) {
				// Scales to a unit circle. A radius of 0 covers nothing, since the division gives
				// infinity or NaN and the comparison fails.
				const double dx = (p.x - cx) / rx, dy = (p.y - cy) / ry;
				return dx * dx + dy * dy <= 1;
			}};
}

Shape circle(double cx, double cy, double radius) { return ellipse(cx, cy, radius, radius); }

Shape ring(double cx, double cy, double radius, double width)
{
	return {{cx - radius, cy - radius, cx + radius, cy + radius}, [=](Point p, double pixel) {
				const double distance = std::hypot(p.x - cx, p.y - cy);
				// The width grows inwards from `radius` and is at least one pixel. Radius 9.2 with
				// width 1.5 covers distances above 7.7 up to 9.2.
				return distance <= radius && distance > radius - std::max(width, pixel);
			}};
}

Shape sector(double cx, double cy, double radius, double fromDegrees, double toDegrees)
{
	return {{cx - radius, cy - radius, cx + radius, cy + radius}, [=](Point p, double) {
				const double degrees = std::atan2(p.y - cy, p.x - cx) * 180 / std::numbers::pi;
				// Angle passed since the start, from 0 up to 360. The 720 keeps the dividend from
				// going negative for starts up to 540. From 180 to 360, a point straight above has
				// -90, which gives 90 and is inside; one straight below gives 270 and is not.
				const double past = std::fmod(degrees - fromDegrees + 720, 360);
				return std::hypot(p.x - cx, p.y - cy) <= radius && past <= toDegrees - fromDegrees;
			}};
}

Shape polygon(std::vector<Point> corners)
{
	// Has to be taken before the corners are moved into the test.
	const Bounds bounds = boundsOf(corners);
	return {bounds, [corners = std::move(corners)](Point p, double) {
				bool isInside = false;
				// `j` trails one behind `i` and starts at the last corner, which closes the
				// outline. Without corners it wraps around, but the loop does not run.
				for (std::size_t i = 0, j = corners.size() - 1; i < corners.size(); j = i++) {
					const Point &a = corners[i], &b = corners[j];
					// Flips for each edge crossed by a ray to the right. Counting just one end of
					// an edge makes a shared corner count once, and it skips level edges, which
					// would divide by zero.
					if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x)
						isInside = !isInside;
				}
				return isInside;
			}};
}

Shape blob(const std::vector<Point>& points)
{
	const std::size_t n = points.size();
	std::vector<Point> corners;
	// Neighbours wrap around to close the outline; adding n before subtracting 1 keeps the
	// unsigned index from running below 0.
	for (std::size_t i = 0; i < n; i++)
		addBend(corners, points[(i + n - 1) % n], points[i], points[(i + 1) % n], points[(i + 2) % n]);
	return polygon(std::move(corners));
}

Shape line(const std::vector<Point>& points, double width)
{
	// The margin is the full width, at least 1, though a stroke reaches only half its width to
	// either side. The rest leaves room for hair lines raised to pixel size.
	return {boundsOf(points, std::max(width, 1.0)), [points, width](Point p, double pixel) {
				if (points.size() == 1)
					return touchesSegment(p, points[0], points[0], width, pixel);
				// Without points the loop does not run and nothing is covered.
				for (std::size_t i = 1; i < points.size(); i++)
					if (touchesSegment(p, points[i - 1], points[i], width, pixel))
						return true;
				return false;
			}};
}

Shape curve(const std::vector<Point>& points, double width)
{
	std::vector<Point> bends;
	// At the ends, where a neighbour is lacking, the end point stands in for it: of three points,
	// the first bend uses 0, 0, 1, 2 and the second 0, 1, 2, 2.
	for (std::size_t i = 1; i < points.size(); i++)
		addBend(bends, points[i < 2 ? 0 : i - 2], points[i - 1], points[i],
				points[std::min(i + 1, points.size() - 1)]);
	// The bends leave out their end, so it is added here. This needs at least one point; a single
	// one becomes a dot.
	bends.push_back(points.back());
	return line(bends, width);
}

Shape limb(Point from, Point to, double widthFrom, double widthTo)
{
	return {boundsOf({from, to}, std::max({widthFrom, widthTo, 1.0})), [=](Point p, double pixel) {
				const double dx = to.x - from.x, dy = to.y - from.y, square = dx * dx + dy * dy;
				const double along = square > 0 ? ((p.x - from.x) * dx + (p.y - from.y) * dy) / square : 0;
				const double t = std::clamp(along, 0.0, 1.0);
				// The width follows the place along the limb: from 6 to 1 it is 3.5 halfway. It
				// does not fall below a pixel, so thin tips stay visible.
				const double width = std::max(widthFrom + (widthTo - widthFrom) * t, pixel);
				return std::hypot(p.x - from.x - t * dx, p.y - from.y - t * dy) <= width / 2;
			}};
}

Shape star(double cx, double cy, int tips, double inner, double outer, double degrees)
{
	std::vector<Point> corners;
	for (int i = 0; i < 2 * tips; i++) {
		// Even corners are tips, odd ones notches, 180 / tips degrees apart. Starting with 180.0
		// keeps the division from being cut to whole degrees.
		const double angle = radians(degrees + 180.0 * i / tips), radius = i % 2 ? inner : outer;
		corners.push_back({cx + radius * std::cos(angle), cy + radius * std::sin(angle)});
	}
	return polygon(std::move(corners));
}

} // namespace art
