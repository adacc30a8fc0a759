#pragma once

#include <functional>
#include <initializer_list>
#include <vector>

/** Outlines in logical pixels, x to the right, y down; halves show at zoom 2. */
namespace art {

struct Point {
	double x = 0, y = 0;
};

struct Bounds {
	double left = 0, top = 0, right = 0, bottom = 0;
};

/** An area that can tell of any point whether it lies inside. */
class Shape {
public:
	/** `pixel` is the size of a screen pixel: nothing thinner than that is drawn. */
	using Covers = std::function<bool(Point at, double pixel)>;

	Shape(const Bounds& bounds, Covers covers) : bounds_(bounds), covers_(std::move(covers)) {}

	bool covers(Point at, double pixel) const { return covers_(at, pixel); }
	const Bounds& bounds() const { return bounds_; }

	Shape moved(double dx, double dy) const;
	Shape turned(double degrees, Point about) const; // clockwise
	Shape mirrored(double x) const;                  // left and right of the line at x

private:
	Bounds bounds_;
	Covers covers_;
};

Shape operator|(const Shape& a, const Shape& b); // both together
Shape operator&(const Shape& a, const Shape& b); // where they overlap
Shape operator-(const Shape& a, const Shape& b); // the first without the second

Shape box(double x, double y, double w, double h);
Shape rounded(double x, double y, double w, double h, double radius);
Shape ellipse(double cx, double cy, double rx, double ry);
Shape circle(double cx, double cy, double radius);
Shape ring(double cx, double cy, double radius, double width); // `radius` to the outer edge
Shape sector(double cx, double cy, double radius, double fromDegrees, double toDegrees); // 0 right, 90 down

/** Straight from corner to corner. */
Shape polygon(std::vector<Point> corners);

/** Softly round through all points, closed: hair, bushes, clouds, bodies. */
Shape blob(const std::vector<Point>& points);

/** Strokes with round ends. One of width 0 is as thin as the screen allows. */
Shape line(const std::vector<Point>& points, double width = 0);
Shape curve(const std::vector<Point>& points, double width = 0); // softly through all points
Shape limb(Point from, Point to, double widthFrom,
		   double widthTo); // grows or tapers: arms, legs, blades, horns

/** A star or throwing star: `inner` and `outer` are the radii of its notches and tips. */
Shape star(double cx, double cy, int tips, double inner, double outer, double degrees = -90);

} // namespace art
