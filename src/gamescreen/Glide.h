#pragma once

#include "core/Ref.h"
#include "shell/mGraphics.h"

/**
 * Where a graphics card draws, several pictures follow one step. In them the world glides: whatever has
 * moved, and the camera, is shown on its way, as far as the step is over.
 */
namespace vestarn::Glide {

/** The part of the last step that the next picture shows, 0 to 1. */
inline double shown = 1;

/** Takes the places of all that can move; first in each step. */
void remember();

/** Screen pixels from where an object stands to where it is shown. */
struct Offset {
	int x = 0, y = 0;
};
Offset offsetOf(const Shared& object, int x, int y);

/** Paints an object that stands at (x, y), on its way there. */
template <class Painter>
void paint(mGraphics& g, const Shared& object, int x, int y, Painter painter)
{
	const mGraphics::Kept kept(g);
	const Offset offset = offsetOf(object, x, y);
	g.shift(offset.x, offset.y);
	painter();
}

/** While it lives the camera stands where the picture shows it. */
class Camera {
public:
	Camera();
	~Camera();
	Camera(const Camera&) = delete;
	Camera& operator=(const Camera&) = delete;

	/** What the map is moved by beside that, for less than a logical pixel. */
	Offset rest;

private:
	const int x_, y_;
};

} // namespace vestarn::Glide
