/*
 * Loads, places and paints the sky, up to four layered pictures, sun, clouds and fog for a
 * numbered kind of background. loadBG fills the shared state in a fixed order: pictures first,
 * then layer positions, which need the picture heights, then sun and clouds, which need the lower
 * end of the sky. Unless it is night, paintBGGameScr fills the view with one colour and picks a
 * painter by kind. updateBG moves the clouds, and paintFog uses their positions too.
 */
#include "world/Background.h"

#include <algorithm>
#include <array>
#include <vector>

#include "core/Numbers.h"
#include "core/Text.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Screen.h"
#include "shell/Canvas.h"
#include "shell/Image.h"
#include "shell/Main.h"
#include "shell/mGraphics.h"
#include "world/TileMap.h"

namespace vestarn::Background {

using namespace GameCanvas;

namespace {

constexpr int layerCount = 4; // from front to back

// Indexed by kind. A negative layer number means no picture.
constexpr struct {
	int sky;
	int layers[layerCount];
} kinds[] = {
#define BACKGROUND(sky, ...) {sky, {__VA_ARGS__}},
#include "world/backgrounds.inc"
#undef BACKGROUND
};
constexpr int kindCount = std::size(kinds);

int typeBg = -1;
int skyColor = 0;
bool paintBG = false;

struct Layer {
	Ref<Image> image;
	int top = 0;

	int height() const { return getImageHeight(image); }
};

struct Cloud {
	int x, y;
};

// Below any kind loadBG works with, as it raises negative ones to 0, so the first call always
// loads.
int saveIDBg = -10;
std::array<Layer, layerCount> layers;
Ref<Image> imgSun, imgCloud, imgfog, imgfog1;
int sunX, sunY;
std::vector<Cloud> clouds;

std::string layerPicture(int kind, int layer)
{
	if (kind == 12 && layer == 3)
		return "/bg/bg39";
	// Kind 10 names its three nearer layers as if all were layer 0; an empty result leaves that
	// layer without an image.
	const int number = kinds[kind].layers[layer];
	return number < 0 ? "" : text("/bg/bg", kind == 10 && layer < 3 ? 0 : layer, number);
}

void loadLayers(int kind)
{
	// Cleared before the early return, so that no picture of the last kind is left when the
	// graphics are low.
	layers = {};
	if (kind >= kindCount || !isFullGraphics())
		return;
	for (int i = 0; i < layerCount; i++)
		if (const std::string picture = layerPicture(kind, i); !picture.empty())
			layers[i].image = loadImage(picture);
}

void loadSky(int kind)
{
	imgSun = imgCloud = imgfog = imgfog1 = nullptr;
	if (kind <= 1) {
		imgCloud = loadImage("/bg/cl0");
		imgSun = loadImage("/bg/sun0");
	} else if (kind == 2) {
		imgCloud = loadImage("/bg/cl1");
		imgSun = loadImage("/bg/sun1");
	} else if (isOneOf(kind, {7, 11, 12}) && TileMap::mapID != 20) {
		imgCloud = loadImage("/bg/cl0");
	} else if (isOneOf(kind, {13, 15})) {
		imgCloud = loadImage("/bg/cl2");
	}
	if (kind == 12) {
		imgfog = loadImage("/bg/cloud0");
		imgfog1 = loadImage("/bg/cloud1");
	}
}

/** Each layer stands on the one before it, some sunk in a little. Gives the lower end of the open sky. */
int placeLayers(int kind)
{
	auto& [front, middle, far, farthest] = layers;
	const int bottom = GameScr::view.h;
	front.top = bottom - front.height();
	const int horizon = front.top - middle.height();
	middle.top = horizon;
	far.top = horizon - far.height();
	farthest.top = horizon - farthest.height() - 10;
	int sky = far.image ? far.top + 11 : bottom;
	int lowest = horizon; // what must not lie above two thirds of the view

	if (kind >= 2 && kind <= 13) {
		struct Sunk {
			int kind, middle, far;
		};
		constexpr Sunk sunk[] = {{4, 9, 6}, {6, 12, 0}, {9, 16, 10}, {13, 60, 0}};
		// Kind 4, for example, sinks the middle layer 9 pixels and ends the far one 6 below the
		// middle's new top.
		const auto* row = std::ranges::find(sunk, kind, &Sunk::kind);
		const Sunk by = row == std::end(sunk) ? Sunk{kind, 0, 0} : *row;
		middle.top += middle.image ? by.middle : 0;
		far.top = middle.top + by.far - far.height();
		farthest.top = middle.top + (kind == 9 ? 6 : 0) - farthest.height();
		sky = kind == 2 ? h : farthest.top;
		if (kind != 13)
			lowest = middle.top;
	}
	// How far the layers must come down: with a view 300 high and lowest at 150, 2 * 300 / 3 - 150
	// gives 50. It never raises them.
	const int lower = std::max(0, 2 * bottom / 3 - lowest);
	if (kind <= 1)
		front.top += lower;
	if (kind <= 6)
		middle.top += lower;
	far.top += lower;
	farthest.top += lower;

	// These run after the lowering: kind 8 overrides what was worked out, and kind 10 needs
	// far.top in its final place.
	if (kind == 8)
		front.top = middle.top = GameScr::view.h / 2 - 50;
	if (kind == 10)
		farthest.top = far.top - farthest.height();
	if (kind == 11 || kind == 12)
		farthest.top = bottom - farthest.height();
	if (kind == 14)
		far.top += 12;
	if (kind == 15 || kind == 16)
		middle.top += 100;
	return sky + lower;
}

void placeSky(int kind, int sky)
{
	const int width = GameScr::view.w;
	sunX = 3 * width / 4;
	sunY = sky / (kind == 2 ? 5 : 3);
	if (kind == 2)
		clouds = {{width / 3, sky / 3 - 35},
				  {3 * width / 4, sky / 3 + 12},
				  {width / 3 - 15, sky / 3 + 12},
				  {width / 15, sky / 2 + 12},
				  {2 * width / 3 + 25, sky / 3 + 12}};
	else
		clouds = {{width / 3, sky / 2 - 8}, {2 * width / 3, sky / 2 + 8}};
}

/** Side by side over the whole view; the farther a layer, the slower it moves with the camera. */
void paintLayer(mGraphics& g, int index, int step = 0)
{
	const Layer& layer = layers[index];
	if (step == 0)
		step = getImageWidth(layer.image);
	// Also keeps the modulo below from dividing by zero.
	if (!layer.image || step < 1)
		return;
	const int speed = isOneOf(typeBg, {5, 10}) ? 1 : index + 1;
	const int shift = (GameScr::view.x >> speed) % step;
	// Starts at or left of the view's edge for either sign: with step 24, a shift of 2 starts at
	// -2 and one of -5 at -19.
	for (int x = shift < 0 ? -shift - step : -shift; x < GameScr::view.w; x += step)
		g.drawImage(layer.image, x, layer.top);
}

void paintSun(mGraphics& g) { g.drawImage(imgSun, sunX, sunY, mGraphics::CENTRED); }

void paintClouds(mGraphics& g, int higher = 0)
{
	for (const Cloud& cloud : clouds)
		g.drawImage(imgCloud, cloud.x, cloud.y - higher, mGraphics::CENTRED);
}

void fillView(mGraphics& g, int colour, int top = 0)
{
	g.setColor(colour);
	g.fillRect(0, top, GameScr::view.w, GameScr::view.h);
}

void paintVillage(mGraphics& g)
{
	paintLayer(g, 0, 24);
	paintLayer(g, 1, 24);
	paintLayer(g, 3, 64);
	paintSun(g);
	paintClouds(g);
	paintLayer(g, 2, 192);
}

void paintOpenCountry(mGraphics& g)
{
	paintSun(g);
	paintClouds(g);
	if (typeBg == 2)
		return;
	for (int i = layerCount - 1; i >= 0; i--)
		paintLayer(g, i);
}

void paintFarCountry(mGraphics& g)
{
	const int map = TileMap::mapID;
	paintLayer(g, 3);
	if (map != 45)
		paintLayer(g, 2);
	if (map != 52)
		paintLayer(g, 1);
	if (map == 45 || map == 55)
		fillView(g, 0x110000, layers[0].top + 20);
	paintLayer(g, 0);
	paintClouds(g, isOneOf(typeBg, {13, 15}) ? 130 : 0);
}

} // namespace

bool isFullGraphics() { return !lowGraphic && !Main::isIpod && mGraphics::zoomLevel != 1; }

void loadBG(int typeBG)
{
	const int kind = std::max(typeBG, 0);
	if (kind == saveIDBg && paintBG == isFullGraphics())
		return;
	saveIDBg = typeBg = kind;
	// A kind past the end of the table borrows the sky of kind 0; loadLayers gives it no pictures.
	skyColor = kinds[kind < kindCount ? kind : 0].sky;
	loadLayers(kind);
	loadSky(kind);
	placeSky(kind, placeLayers(kind));
	paintBG = isFullGraphics();
}

void paintBGGameScr(mGraphics& g)
{
	if (GameScr::isNight)
		return;
	if (flash.steps > 0) {
		// Black for eight ticks out of ten, white for the other two, until updateBallEffect has
		// counted the steps down.
		fillView(g, gameTick % 10 < 8 ? 0x000000 : 0xFFFFFF);
		return;
	}
	fillView(g, skyColor);
	if (!paintBG || lowGraphic || typeBg >= kindCount)
		return;
	if (typeBg <= 1)
		paintVillage(g);
	else if (typeBg <= 6)
		paintOpenCountry(g);
	else
		paintFarCountry(g);
}

void updateBG()
{
	if (!isFullGraphics() || !imgCloud)
		return;
	const int w = getImageWidth(imgCloud);
	// Each further cloud waits 8 ticks longer per pixel: the first moves every 16 ticks, the
	// second every 24.
	int pause = 16;
	for (Cloud& cloud : clouds) {
		if (gameTick % pause == 0 && ++cloud.x > GameScr::view.w + w / 2)
			cloud.x = -w / 2;
		pause += 8;
	}
}

void updateBallEffect()
{
	if (flash.steps > 0)
		flash.steps--;
}

void paintFog(mGraphics& g)
{
	if (imgfog1)
		for (const Cloud& cloud : clouds)
			g.drawImage(imgfog1, cloud.x, 100, mGraphics::CENTRED);
	const int w = getImageWidth(imgfog);
	if (w < 1)
		return;
	// The fog is laid in map coordinates: with w 100 and the view at 250 it starts at 200, and it
	// never starts below 0.
	const int first = std::max(GameScr::view.x / w, 0) * w;
	const int right = std::min(TileMap::pxw, GameScr::view.x + GameScr::view.w + w);
	for (int x = first; x < right; x += w)
		g.drawImage(imgfog, x, TileMap::pxh, mGraphics::CENTRED);
}

} // namespace vestarn::Background
