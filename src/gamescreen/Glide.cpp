/*
 * Works out how far objects and the camera are from their new places while a step is being shown.
 * remember has to run before anything moves, or old and new places would be equal and nothing
 * would glide. Painting then asks offsetOf for each object, and a Camera shifts the shared view
 * for as long as it lives; with shown at 1 neither changes anything.
 */
#include "gamescreen/Glide.h"

#include <cmath>
#include <cstdlib>
#include <unordered_map>

#include "chars/Char.h"
#include "gamescreen/Camera.h"
#include "gamescreen/World.h"
#include "world/MapObjects.h"
#include "world/Mob.h"

namespace vestarn::Glide {

namespace {

constexpr int jump = 48; // who goes farther in a step has not walked

struct Place {
	int x, y;
};

std::unordered_map<const Shared*, Place> before;
Place cameraBefore;

/** Screen pixels that are still to go. */
int left(int from, int to)
{
	// From 100 to 110 with shown at 0.25 and zoom 2 this gives -10 * 0.75 * 2 = -15.
	return static_cast<int>(std::lround((from - to) * (1 - shown) * mGraphics::zoomLevel));
}

Offset offset(Place from, Place to)
{
	if (std::abs(to.x - from.x) > jump || std::abs(to.y - from.y) > jump)
		return {};
	return {left(from.x, to.x), left(from.y, to.y)};
}

/** Moves a coordinate of the camera by whole logical pixels; the rest moves the map the other way. */
int move(int& coordinate, int pixels)
{
	const int zoom = mGraphics::zoomLevel;
	// Rounding down keeps the rest between 1 - zoom and 0 for either direction: -15 pixels at zoom
	// 2 move the coordinate by -8 and return -1.
	const int whole = static_cast<int>(std::floor(static_cast<double>(pixels) / zoom));
	coordinate += whole;
	return whole * zoom - pixels;
}

} // namespace

void remember()
{
	before.clear();
	const auto take = [](const Shared& object, int x, int y) { before[&object] = {x, y}; };
	for (const auto& each : GameScr::vCharInMap)
		take(*each, each->cx, each->cy);
	for (const auto& each : GameScr::vMob)
		take(*each, each->x, each->y);
	for (const auto& each : GameScr::vItemMap)
		take(*each, each->x, each->y);
	if (const Ref<Char>& me = Char::myChar)
		take(*me, me->cx, me->cy);
	cameraBefore = {GameScr::view.x, GameScr::view.y};
}

Offset offsetOf(const Shared& object, int x, int y)
{
	if (shown >= 1)
		return {};
	const auto found = before.find(&object);
	// What appeared after remember has no old place and is shown where it stands.
	return found == before.end() ? Offset{} : offset(found->second, {x, y});
}

Camera::Camera() : x_(GameScr::view.x), y_(GameScr::view.y)
{
	if (shown >= 1)
		return;
	const Offset back = offset(cameraBefore, {x_, y_});
	rest = {move(GameScr::view.x, back.x), move(GameScr::view.y, back.y)};
	GameScr::setVisibleTiles();
}

Camera::~Camera()
{
	GameScr::view.x = x_;
	GameScr::view.y = y_;
	if (shown < 1)
		GameScr::setVisibleTiles();
}

} // namespace vestarn::Glide
