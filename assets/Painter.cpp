/*
 * Turns shapes given in logical pixels into hard-edged screen pixels and lays colours on them.
 * maskOf() takes a shape through frame_ to a mask of covered pixels; the drawing calls walk over
 * that mask and blend through lay() or write to pixels_ directly. placed() changes frame_ and
 * layer() swaps pixels_ while the given function runs, so the same calls also work turned or on a
 * separate sheet. Later calls lie on top, and outline(), glow(), tint() and the tone changes act
 * on what is there already.
 */
#include "Painter.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>

namespace art {

namespace {

// Not the diagonals: an outline therefore leaves the pixel off each outer corner free.
constexpr std::pair<int, int> neighbours[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}};

} // namespace

/** The screen pixels that a shape covers. */
struct Painter::Mask {
	int left = 0, top = 0, columns = 0, rows = 0;
	std::vector<char> isCovered;

	bool at(int column, int row) const
	{
		const int x = column - left, y = row - top;
		return x >= 0 && y >= 0 && x < columns && y < rows && isCovered[y * columns + x];
	}

	bool isOnEdge(int column, int row) const
	{
		return std::any_of(std::begin(neighbours), std::end(neighbours),
						   [&](auto by) { return !at(column + by.first, row + by.second); });
	}

	/** Of a long thin thing its width, of a ball its radius. */
	double thickness() const
	{
		// A strip of 10 x 4 has 40 pixels, 24 of them on its edge: 80 / 24 = 3.3. An empty mask
		// yields 0.
		int area = 0, edge = 0;
		each([&](int x, int y) { area++, edge += isOnEdge(x, y); });
		return edge > 0 ? 2.0 * area / edge : 0;
	}

	template <class Do>
	void each(Do&& doAt) const
	{
		for (int y = top; y < top + rows; y++)
			for (int x = left; x < left + columns; x++)
				if (at(x, y))
					doAt(x, y);
	}
};

namespace {

/** The order in which the pixels of a small square change from one colour to the next. */
constexpr int pattern[4][4] = {{0, 8, 2, 10}, {12, 4, 14, 6}, {3, 11, 1, 9}, {15, 7, 13, 5}};

std::uint8_t mixed(std::uint8_t from, std::uint8_t to, double amount)
{
	return static_cast<std::uint8_t>(std::lround(from + (to - from) * amount));
}

Colour over(Colour below, Colour above)
{
	// With these cases gone both opacities are above 0, so `all` can be divided by.
	if (above.a == 255 || below.a == 0)
		return above;
	if (above.a == 0)
		return below;
	// Two opacities of 128 give 0.502 + 0.502 * 0.498 = 0.752, which is 192 of 255.
	const double top = above.a / 255.0, bottom = below.a / 255.0 * (1 - top), all = top + bottom;
	Colour result;
	result.r = mixed(below.r, above.r, top / all);
	result.g = mixed(below.g, above.g, top / all);
	result.b = mixed(below.b, above.b, top / all);
	result.a = static_cast<std::uint8_t>(std::lround(all * 255));
	return result;
}

// The same number from 0 to 1 for the same place and seed, so a picture comes out alike each time.
// The unsigned products may wrap around.
double dice(int x, int y, int seed)
{
	std::uint32_t h = static_cast<std::uint32_t>(x) * 374761393u +
					  static_cast<std::uint32_t>(y) * 668265263u +
					  static_cast<std::uint32_t>(seed) * 2246822519u;
	h = (h ^ (h >> 13)) * 1274126177u;
	h ^= h >> 16;
	return (h & 0xFFFF) / 65535.0;
}

/** Colours from dark to light; found by value, since each stands in one material only. */
Colour toneStepped(Colour colour, int steps)
{
	// Opacity is left out of the search and put back at the end. A colour that is no material's
	// tone, as most blended ones, comes back unchanged; edge gets no darker and light no lighter.
	const Colour solid{static_cast<std::uint32_t>(colour.r << 16 | colour.g << 8 | colour.b)};
	for (const Material& material : materials) {
		const Colour tones[] = {material.edge, material.dark, material.mid, material.light};
		const auto found = std::find(std::begin(tones), std::end(tones), solid);
		if (found != std::end(tones))
			return tones[std::clamp(static_cast<int>(found - tones) + steps, 0, 3)].faint(colour.a / 255.0);
	}
	return colour;
}

/** Rows of letters at twice the size, with corners cut where two neighbours agree. */
std::vector<std::string> doubled(const std::vector<std::string>& rows)
{
	const auto at = [&](int x, int y) {
		return y < 0 || y >= static_cast<int>(rows.size()) || x < 0 || x >= static_cast<int>(rows[y].size())
				   ? ' '
				   : rows[y][x];
	};
	std::vector<std::string> result;
	for (int y = 0; y < static_cast<int>(rows.size()); y++) {
		std::string upper, lower;
		for (int x = 0; x < static_cast<int>(rows[y].size()); x++) {
			const char here = at(x, y), up = at(x, y - 1), down = at(x, y + 1), left = at(x - 1, y),
					   right = at(x + 1, y);
			// Example: a blank with 'a' above and to the left, and blanks below and to the right,
			// becomes 'a' in its upper left quarter and stays blank in the other three.
			const bool isCorner = up != down && left != right;
			upper += isCorner && left == up ? left : here;
			upper += isCorner && up == right ? right : here;
			lower += isCorner && left == down ? left : here;
			lower += isCorner && down == right ? right : here;
		}
		result.push_back(upper);
		result.push_back(lower);
	}
	return result;
}

} // namespace

double noise(Point at, double size, int seed, double period)
{
	// A whole number of cells must fit the period, or a seam would show: a period of 32 with a
	// size of 5 gets 6 cells of 5.33.
	const int cells = period > 0 ? std::max(1, static_cast<int>(std::lround(period / size))) : 0;
	if (cells > 0)
		size = period / cells;
	const auto corner = [&](int x, int y) {
		return cells > 0 ? dice((x % cells + cells) % cells, (y % cells + cells) % cells, seed)
						 : dice(x, y, seed);
	};
	const double x = at.x / size, y = at.y / size;
	const int column = static_cast<int>(std::floor(x)), row = static_cast<int>(std::floor(y));
	const auto eased = [](double t) { return t * t * (3 - 2 * t); };
	const double right = eased(x - column), down = eased(y - row);
	return std::lerp(std::lerp(corner(column, row), corner(column + 1, row), right),
					 std::lerp(corner(column, row + 1), corner(column + 1, row + 1), right), down);
}

// `colours` must not be empty, and `from` and `to` must differ, since their distance is divided
// by.
Filling gradient(std::vector<Colour> colours, Point from, Point to)
{
	return Filling([=](const Spot& spot) {
		const double dx = to.x - from.x, dy = to.y - from.y;
		const double along = ((spot.at.x - from.x) * dx + (spot.at.y - from.y) * dy) / (dx * dx + dy * dy);
		const int last = static_cast<int>(colours.size()) - 1;
		const double step = std::clamp(along, 0.0, 1.0) * last;
		// Three colours at 0.3 of the way give step 0.6. Of the 16 thresholds 10 lie below that,
		// so 10 of 16 pixels take the second colour and 6 the first. The pattern follows the
		// screen, even in a turned part.
		const double threshold = (pattern[spot.row & 3][spot.column & 3] + 0.5) / 16;
		return colours[std::min(last,
								static_cast<int>(step) + (step - std::floor(step) > threshold ? 1 : 0))];
	});
}

Filling patches(std::vector<Colour> colours, double size, int seed, double period)
{
	return Filling([=](const Spot& spot) {
		const double value =
			0.7 * noise(spot.at, size, seed, period) + 0.3 * noise(spot.at, size / 2, seed + 1, period);
		// Kept below 1 so that the index stays in range: of four colours 0.999 picks number 3.
		const double spread = std::clamp((value - 0.2) / 0.6, 0.0, 0.999); // noise keeps to the middle
		return colours[static_cast<std::size_t>(spread * colours.size())];
	});
}

Painter::Frame Painter::Frame::inverse() const
{
	const double whole = a * d - b * c;
	return {d / whole, -b / whole, -c / whole, a / whole, (c * f - d * e) / whole, (b * e - a * f) / whole};
}

double Painter::Frame::size() const { return std::sqrt(std::abs(a * d - b * c)); }

Painter::Painter(int width, int height, int zoom)
	: width_(width), height_(height),
	  zoom_(zoom), frame_{static_cast<double>(zoom), 0, 0, static_cast<double>(zoom), 0, 0},
	  pixels_(static_cast<std::size_t>(width * zoom) * (height * zoom))
{}

Painter::Mask Painter::maskOf(const Shape& shape) const
{
	const Bounds& b = shape.bounds();
	double left = 1e9, top = 1e9, right = -1e9, bottom = -1e9;
	for (const Point corner :
		 {Point{b.left, b.top}, {b.right, b.top}, {b.left, b.bottom}, {b.right, b.bottom}}) {
		const Point p = frame_(corner);
		left = std::min(left, p.x), right = std::max(right, p.x);
		top = std::min(top, p.y), bottom = std::max(bottom, p.y);
	}
	// A little beyond the picture, so that its border does not count as the shape's own.
	Mask mask;
	mask.left = std::max(-8, static_cast<int>(std::floor(left)));
	mask.top = std::max(-8, static_cast<int>(std::floor(top)));
	// A shape wholly off the picture would come out negative here; it gets an empty mask instead.
	mask.columns = std::max(0, std::min(columns() + 8, static_cast<int>(std::ceil(right))) - mask.left);
	mask.rows = std::max(0, std::min(rows() + 8, static_cast<int>(std::ceil(bottom))) - mask.top);
	mask.isCovered.resize(static_cast<std::size_t>(mask.columns) * mask.rows);

	// Each pixel is tested once, at its centre, brought back to the shape's own coordinates. It is
	// covered or not, which keeps edges hard.
	const Frame back = frame_.inverse();
	const double pixel = 1 / frame_.size();
	for (int y = 0; y < mask.rows; y++)
		for (int x = 0; x < mask.columns; x++)
			mask.isCovered[y * mask.columns + x] =
				shape.covers(back({mask.left + x + 0.5, mask.top + y + 0.5}), pixel);
	return mask;
}

Colour Painter::pixel(int column, int row) const
{
	const bool isInside = column >= 0 && row >= 0 && column < columns() && row < rows();
	return isInside ? pixels_[row * columns() + column] : Colour{};
}

// Masks reach up to 8 pixels over the border, so places off the picture are dropped here.
void Painter::lay(int column, int row, Colour colour)
{
	if (column >= 0 && row >= 0 && column < columns() && row < rows()) {
		Colour& below = pixels_[row * columns() + column];
		below = over(below, colour);
	}
}

// The filling is given the point in the current frame, so a gradient moves and turns with its
// part.
void Painter::fill(const Shape& shape, const Filling& filling)
{
	const Frame back = frame_.inverse();
	maskOf(shape).each([&](int x, int y) { lay(x, y, filling({back({x + 0.5, y + 0.5}), x, y})); });
}

// Walks one pixel beyond the mask on each side, because the line lies on uncovered pixels next to
// covered ones. The shape's own pixels stay as they are.
void Painter::outlineMask(const Mask& mask, Colour colour)
{
	for (int y = mask.top - 1; y <= mask.top + mask.rows; y++)
		for (int x = mask.left - 1; x <= mask.left + mask.columns; x++)
			if (!mask.at(x, y) && std::any_of(std::begin(neighbours), std::end(neighbours),
											  [&](auto by) { return mask.at(x + by.first, y + by.second); }))
				lay(x, y, colour);
}

// Looks `by` pixels to the upper left and to the lower right: uncovered only there means light,
// only here dark, both or neither mid. These steps follow the screen and not the frame, so turned
// parts are lit from the same side.
void Painter::shadeMask(const Mask& mask, const Material& material, double depth)
{
	const int reach =
		static_cast<int>(std::lround(depth > 0 ? depth * frame_.size() : mask.thickness() * 0.35));
	const int by = std::max(1, reach);
	mask.each([&](int x, int y) {
		const bool isLit = !mask.at(x - by, y - by), isShaded = !mask.at(x + by, y + by);
		lay(x, y, isLit == isShaded ? material.mid : isLit ? material.light : material.dark);
	});
}

void Painter::solid(const Shape& shape, const Material& material, double depth)
{
	const Mask mask = maskOf(shape);
	outlineMask(mask, material.edge);
	shadeMask(mask, material, depth);
}

void Painter::soft(const Shape& shape, const Material& material, double depth)
{
	shadeMask(maskOf(shape), material, depth);
}

void Painter::ball(double cx, double cy, double rx, double ry, const Material& material)
{
	const Mask mask = maskOf(ellipse(cx, cy, rx, ry));
	outlineMask(mask, material.edge);
	const Point middle = frame_({cx, cy});
	const double half = std::max(1.0, (mask.columns + mask.rows) / 4.0);
	mask.each([&](int x, int y) {
		const double dx = (x + 0.5 - middle.x) / half, dy = (y + 0.5 - middle.y) / half;
		// The light sits at (-0.35, -0.4) of the radius. The middle is 0.53 from it and gets the
		// mid tone; a point at (0.7, 0.7) is 1.52 away and gets the dark one.
		const double fromLight = std::hypot(dx + 0.35, dy + 0.4);
		lay(x, y, fromLight < 0.45 ? material.light : fromLight < 1.05 ? material.mid : material.dark);
	});
}

void Painter::stamp(double x, double y, const std::vector<std::string_view>& rows,
					const std::vector<LetterColour>& colours)
{
	std::vector<std::string> letters(rows.begin(), rows.end());
	if (zoom_ > 1)
		letters = doubled(letters);
	// At zoom 2 each letter has become 2 x 2, drawn as boxes of half a logical pixel, so the sign
	// keeps its size.
	const double size = 1.0 / zoom_;
	for (std::size_t row = 0; row < letters.size(); row++)
		for (std::size_t column = 0; column < letters[row].size(); column++)
			for (const auto& [letter, colour] : colours)
				if (letter == letters[row][column])
					fill(box(x + column * size, y + row * size, size, size), colour);
}

void Painter::erase(const Shape& shape)
{
	maskOf(shape).each([&](int x, int y) {
		if (x >= 0 && y >= 0 && x < columns() && y < rows())
			pixels_[y * columns() + x] = {};
	});
}

void Painter::placed(const Place& place, const std::function<void()>& draw)
{
	const double angle = place.turn * std::numbers::pi / 180, flip = place.isMirrored ? -1 : 1;
	const double c = std::cos(angle) * place.scale, s = std::sin(angle) * place.scale;
	const Frame outer = frame_;
	const Point origin = outer({place.x, place.y});
	// Mirrors the part's own x first, then turns and scales, then moves, all within the outer
	// frame, so nested calls combine. With a turn of 90 the point (0, -18.2) comes to (18.2, 0). A
	// scale of 0 would leave no inverse to draw with.
	frame_ = {outer.a * c * flip + outer.c * s * flip,
			  outer.b * c * flip + outer.d * s * flip,
			  outer.c * c - outer.a * s,
			  outer.d * c - outer.b * s,
			  origin.x,
			  origin.y};
	draw();
	frame_ = outer;
}

void Painter::layer(const std::function<void()>& draw)
{
	// The first swap makes pixels_ an empty sheet for `draw`. After the second, `below` holds what
	// was drawn, which is why it is the upper colour in over().
	std::vector<Colour> below(pixels_.size());
	below.swap(pixels_);
	draw();
	below.swap(pixels_);
	std::transform(pixels_.begin(), pixels_.end(), below.begin(), pixels_.begin(), over);
}

void Painter::inside(const Shape& shape, const std::function<void()>& draw)
{
	// Taken before `draw` runs, in the caller's frame. The clearing happens on the sheet, so the
	// picture under it keeps what lies outside the shape.
	const Mask mask = maskOf(shape);
	layer([&] {
		draw();
		for (int y = 0; y < rows(); y++)
			for (int x = 0; x < columns(); x++)
				if (!mask.at(x, y))
					pixels_[y * columns() + x] = {};
	});
}

void Painter::outline(Colour colour)
{
	Mask mask{0, 0, columns(), rows(), std::vector<char>(pixels_.size())};
	std::transform(pixels_.begin(), pixels_.end(), mask.isCovered.begin(),
				   [](Colour c) { return c.a > 127; });
	outlineMask(mask, colour);
}

void Painter::glow(Colour colour, double reach)
{
	// A copy, so that halo pixels already set do not count as drawn for the next ones.
	const std::vector<Colour> drawn = pixels_;
	const int steps = std::max(1, static_cast<int>(std::lround(reach * zoom_)));
	const auto isDrawn = [&](int x, int y) {
		return x >= 0 && y >= 0 && x < columns() && y < rows() && drawn[y * columns() + x].a > 127;
	};
	const auto distance = [&](int x, int y) {
		// steps + 1 means nothing within reach and gives strength 0. The corners of the square are
		// farther than that, so the halo comes out round.
		double nearest = steps + 1;
		for (int dy = -steps; dy <= steps; dy++)
			for (int dx = -steps; dx <= steps; dx++)
				if (isDrawn(x + dx, y + dy))
					nearest = std::min(nearest, std::hypot(dx, dy));
		return nearest;
	};
	for (int y = 0; y < rows(); y++)
		for (int x = 0; x < columns(); x++) {
			// Reach 3 at zoom 1: distance 1 gives 1 - 1 / 4 = 0.75, distance 3 gives 0.25. Faint
			// pixels of the drawing stay on top of the halo.
			const double strength = isDrawn(x, y) ? 0 : 1 - distance(x, y) / (steps + 1);
			if (strength > 0)
				pixels_[y * columns() + x] =
					over(colour.faint(strength * 0.7 * colour.a / 255), drawn[y * columns() + x]);
		}
}

// Replaces the pixel instead of laying over it, so a translucent one keeps its opacity.
void Painter::changeTones(const Shape& shape, int steps)
{
	maskOf(shape).each([&](int x, int y) {
		if (x >= 0 && y >= 0 && x < columns() && y < rows())
			pixels_[y * columns() + x] = toneStepped(pixels_[y * columns() + x], steps);
	});
}

void Painter::darken(const Shape& shape) { changeTones(shape, -1); }

void Painter::lighten(const Shape& shape) { changeTones(shape, 1); }

// Opacity is kept, so clear pixels stay clear. Step tones before tinting, as toneStepped() seldom
// finds a mixed colour.
void Painter::tint(Colour colour, double amount)
{
	for (Colour& pixel : pixels_) {
		pixel.r = mixed(pixel.r, colour.r, amount);
		pixel.g = mixed(pixel.g, colour.g, amount);
		pixel.b = mixed(pixel.b, colour.b, amount);
	}
}

} // namespace art
