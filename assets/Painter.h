#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Palette.h"
#include "Shape.h"

/**
 * A painter of small pictures. One description in logical pixels is drawn once for each zoom: a picture of
 * 24 x 24 has 24 x 24 pixels at zoom 1 and 48 x 48 at zoom 2, both with hard edges.
 *
 *     void drawPeach(Painter& p)
 *     {
 *         p.solid(curve({{12, 7}, {13, 4}, {15, 3}}, 1.5), timber);  // three tones and an outline
 *         p.ball(12, 14, 8, 7, red);                                 // the same, round
 *         p.fill(ellipse(16, 5, 3, 1.5), leaf.light);                // one colour, no outline
 *     }
 *     output.icons.picture("5023", 24, 24, drawPeach);               // see Output.h
 *
 * - solid() and ball() put the outline around the shape, one screen pixel wide: keep a pixel free at the
 * border.
 * - The light comes from the upper left by itself, also on what is turned or mirrored with placed().
 * - layer() draws on a sheet of its own, so that outline(), glow() and the like reach only what is on it.
 */
namespace art {

/** One screen pixel: where it lies in logical pixels, and its column and row. */
struct Spot {
	Point at;
	int column, row;
};

/** What a shape is filled with: a colour, or one that changes from place to place. */
class Filling {
public:
	Filling(Colour colour) : colourAt_([colour](const Spot&) { return colour; }) {}
	Filling(std::function<Colour(const Spot&)> colourAt) : colourAt_(std::move(colourAt)) {}

	Colour operator()(const Spot& spot) const { return colourAt_(spot); }

private:
	std::function<Colour(const Spot&)> colourAt_;
};

/** Runs through the colours between two points, mixing neighbours in a fine pattern. */
Filling gradient(std::vector<Colour> colours, Point from, Point to);

/**
 * Patches of the colours, `size` wide. Repeats after `period`, when given, so that tiles join without seams.
 */
Filling patches(std::vector<Colour> colours, double size, int seed, double period = 0);

/** 0 to 1, softly changing; the same at both zooms. */
double noise(Point at, double size, int seed, double period = 0);

/** Where a part is put: its own (0, 0) comes to (x, y). */
struct Place {
	double x = 0, y = 0;
	double turn = 0; // degrees clockwise
	double scale = 1;
	bool isMirrored = false;
};

/** One letter to a colour; others stay clear. */
struct LetterColour {
	char letter;
	Colour colour;
};

class Painter {
public:
	Painter(int width, int height, int zoom);

	int width() const { return width_; }
	int height() const { return height_; }
	int zoom() const { return zoom_; }

	void fill(const Shape& shape, const Filling& filling);

	/**
	 * Three tones and an outline. `depth` is how far light and shadow reach in; by itself a fifth of the
	 * size.
	 */
	void solid(const Shape& shape, const Material& material, double depth = 0);

	/** The same without the outline. */
	void soft(const Shape& shape, const Material& material, double depth = 0);

	/** An egg or ball with its light on the upper left. */
	void ball(double cx, double cy, double rx, double ry, const Material& material);

	/**
	 * Pixel by pixel, for faces and signs: a row of letters for each row of pixels. Rounded off at zoom 2.
	 */
	void stamp(double x, double y, const std::vector<std::string_view>& rows,
			   const std::vector<LetterColour>& colours);

	void erase(const Shape& shape);

	/** Moves, turns, mirrors or scales what `draw` draws. */
	void placed(const Place& place, const std::function<void()>& draw);

	/** Draws on a clear sheet that is then laid over the picture. */
	void layer(const std::function<void()>& draw);

	/** Draws only what lies inside the shape: patterns on cloth, waves in a cup. */
	void inside(const Shape& shape, const std::function<void()>& draw);

	/** A line of one screen pixel around all that is drawn so far. */
	void outline(Colour colour);

	/** A halo around all that is drawn so far, fading over `reach`. */
	void glow(Colour colour, double reach);

	/** Makes what is drawn inside the shape one tone of its material darker (or lighter). */
	void darken(const Shape& shape);
	void lighten(const Shape& shape);

	/** Mixes all that is drawn with a colour: 0 leaves it, 1 hides it. Distance, hurt, frost. */
	void tint(Colour colour, double amount);

	Colour pixel(int column, int row) const;
	const std::vector<Colour>& pixels() const { return pixels_; } // row by row, width * zoom wide

private:
	struct Mask;
	/** Logical to screen pixels and back: x' = a x + c y + e, y' = b x + d y + f. */
	struct Frame {
		double a, b, c, d, e, f;
		Point operator()(Point p) const { return {a * p.x + c * p.y + e, b * p.x + d * p.y + f}; }
		Frame inverse() const;
		double size() const; // of one logical pixel on the screen
	};

	int columns() const { return width_ * zoom_; }
	int rows() const { return height_ * zoom_; }
	Mask maskOf(const Shape& shape) const;
	void lay(int column, int row, Colour colour);
	void shadeMask(const Mask& mask, const Material& material, double depth);
	void outlineMask(const Mask& mask, Colour colour);
	void changeTones(const Shape& shape, int steps);

	int width_, height_, zoom_;
	Frame frame_;
	std::vector<Colour> pixels_;
};

} // namespace art
