#include "world/MapScr.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <utility>

#include "autoplay/Code.h"
#include "chars/Char.h"
#include "core/Guard.h"
#include "data/SocialRecords.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "gamescreen/Screen.h"
#include "net/Service.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Res.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "world/MapObjects.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

constexpr int worldSize = 340;
constexpr int reach = 9; // pixels from a marker
constexpr int white = 0xFFFFFF, black = 0, red = 0xFF0000, yellow = 0xFFFF00, grey = 0xAAAAAA,
			  green = 0x00FF00, blue = 0x0000FF;

/** Where each map lies on the picture of the world; (1, 1): nowhere. */
constexpr struct {
	int x, y;
} markers[] = {{1, 1},     {156, 68},  {140, 75},  {174, 88},  {196, 80},  {195, 107}, {125, 87},  {148, 114},
			   {156, 136}, {173, 160}, {199, 168}, {203, 196}, {222, 216}, {264, 219}, {283, 248}, {277, 265},
			   {298, 276}, {307, 260}, {311, 232}, {315, 204}, {116, 111}, {90, 82},   {59, 79},   {31, 59},
			   {252, 168}, {55, 33},   {81, 28},   {111, 34},  {148, 45},  {187, 20},  {219, 54},  {253, 44},
			   {278, 19},  {304, 40},  {311, 60},  {310, 100}, {284, 175}, {309, 165}, {294, 134}, {62, 181},
			   {92, 199},  {117, 208}, {99, 221},  {134, 220}, {154, 219}, {175, 221}, {34, 195},  {52, 217},
			   {40, 246},  {78, 244},  {59, 250},  {82, 263},  {114, 262}, {179, 241}, {158, 252}, {142, 244},
			   {1, 2},     {215, 240}, {291, 197}, {242, 139}, {147, 16},  {301, 18},  {71, 208},  {23, 223},
			   {116, 239}, {126, 186}, {305, 120}, {286, 119}, {264, 135}, {20, 107},  {46, 125},  {70, 126},
			   {78, 148},  {2, 3}};

bool isBlinkOn() { return GameCanvas::gameTick % 10 <= 7; }

/** On a plate of its own, since the land is as bright as letters. Near an edge of the world it grows inwards.
 */
void paintName(mGraphics& g, const Ref<mFont>& font, int map, int x, int y, int worldX)
{
	const std::string& name = TileMap::mapNames[map];
	const int width = font->getWidth(name);
	const int left = worldX < 100 ? x : worldX < 201 ? x - width / 2 : x - width;
	g.setColor(black, 0.65f);
	g.fillRect(left - 4, y - 1, width + 8, font->getHeight() + 2);
	font->drawString(g, name, left, y, mFont::LEFT);
}

} // namespace

MapScr& MapScr::gI()
{
	if (!instance)
		instance = make<MapScr>();
	return *instance;
}

void MapScr::switchToMe()
{
	mScreen::switchToMe();
	if (!imgMap) {
		imgMap = GameCanvas::loadImage("/wm");
		imgX = GameCanvas::loadImage("/u/x");
		imgPointer = GameCanvas::loadImage("/u/wpt1");
		mapW = getImageWidth(imgMap);
		mapH = getImageHeight(imgMap);
	}
	if (mapW < GameCanvas::w)
		dx = GameCanvas::w / 2 - mapW / 2 - 12;
	if (mapH < GameCanvas::h)
		dy = GameCanvas::h / 2 - mapH / 2;
	isDragged = false;
	lastpoint = -1;
	resetCMLim();
}

SoftKeys MapScr::softKeys()
{
	return {.left = make<Command>("Đến", [map = mpoint] { Code::GoMap(map); }),
			.center = make<Command>(mResources::CHANGE, this, &MapScr::changeMode),
			.right = make<Command>(mResources::CLOSE, this, &MapScr::close),
			.row = SoftKeys::inMiddle};
}

bool MapScr::hasMarker(int mapId) const
{
	return mapId >= 0 && mapId < static_cast<int>(std::size(markers)) &&
		   (markers[mapId].x != 1 || markers[mapId].y != 1);
}

MapScr::Point MapScr::markerOf(int mapId) const
{
	return hasMarker(mapId) ? Point{markers[mapId].x + dx, markers[mapId].y + dy} : Point{1 + dx, 1 + dy};
}

void MapScr::resetCMLim()
{
	const int w = GameCanvas::w, h = GameCanvas::h;
	const int mw = getImageWidth(TileMap::imgMiniMap), mh = getImageHeight(TileMap::imgMiniMap);
	xM = std::max(0, (w - mw) / 2);
	yM = std::max(0, (h - mh - 20) / 2);
	if (modeCurrentMap) {
		const Char& me = *Char::getMyChar();
		mcmxLim = mw - w + 20;
		mcmyLim = mh - h + 40;
		maxPX = std::max(mw + 20, w);
		maxPY = std::max(mh + 40, h - softKeyBar);
		mfx = xM + me.cx / TileMap::mapPixels;
		mfy = yM + me.cy / TileMap::mapPixels;
	} else {
		const Point here = markerOf(TileMap::mapID);
		mcmxLim = worldSize - w;
		mcmyLim = worldSize - h;
		maxPX = dx + 330;
		maxPY = dy + 310;
		mfx = here.x;
		mfy = here.y;
	}
	maxPX -= 10;
	maxPY -= 10;
	mcmxLim = std::max(0, mcmxLim);
	mcmyLim = std::max(0, mcmyLim);
	mcmx = mcmy = 0;
	followPointerWithCamera();
	if (hasMarker(TileMap::mapID))
		findMapNearestPoint();
	else
		mpoint = -1;
}

void MapScr::findMapNearestPoint()
{
	mpoint = -1;
	for (int map = 0; !modeCurrentMap && mpoint < 0 && map < static_cast<int>(std::size(markers)); map++) {
		const Point marker = markerOf(map);
		if (hasMarker(map) && std::abs(mfx - marker.x) <= reach && std::abs(mfy - marker.y) <= reach)
			mpoint = map;
	}
}

void MapScr::updateKey()
{
	mScreen::updateKey();
	if (GameCanvas::currentScreen != this)
		return;
	moveCamera();
	movePointerByKeys();
	taskmapId = GameScr::getTaskMapId();
	drag();
	GameCanvas::clearKeyPressed();
}

void MapScr::followPointerWithCamera()
{
	mcmtoX = mfx - GameCanvas::w / 2;
	mcmtoY = mfy - GameCanvas::h / 2;
}

void MapScr::moveCamera()
{
	Res::follow(mcmx, mcmtoX, mcmdx, 2);
	Res::follow(mcmy, mcmtoY, mcmdy, 2);
	mcmx = std::clamp(mcmx, 0, mcmxLim);
	mcmy = std::clamp(mcmy, 0, mcmyLim);
}

void MapScr::movePointerByKeys()
{
	constexpr int step = 4;
	const int across = GameCanvas::heldSideways(), down = GameCanvas::heldDownwards();
	if (across == 0 && down == 0)
		return;
	mfx = std::clamp(mfx + step * across, dx - 10, maxPX);
	mfy = std::clamp(mfy + step * down, dy - 10, maxPY);
	followPointerWithCamera();
	findMapNearestPoint();
	lastpoint = -1;
}

void MapScr::drag()
{
	const bool isOnMap = GameCanvas::pyFirst < GameCanvas::h - softKeyBar;
	if (GameCanvas::isPointerDown && isOnMap) {
		if (!std::exchange(isDragged, true)) {
			lastX = GameCanvas::pxFirst;
			lastY = GameCanvas::pyFirst;
		}
		mcmx = mcmtoX = std::clamp(mcmx + lastX - GameCanvas::px, 0, mcmxLim);
		mcmy = mcmtoY = std::clamp(mcmy + lastY - GameCanvas::py, 0, mcmyLim);
		lastX = GameCanvas::px;
		lastY = GameCanvas::py;
		return;
	}
	isDragged = false;
	if (isOnMap && GameCanvas::isClicked())
		tap();
}

/** The second one on the same marker asks to be taken there. */
void MapScr::tap()
{
	mfx = mcmx + GameCanvas::pxLast - 8;
	mfy = mcmy + GameCanvas::pyLast - 8;
	findMapNearestPoint();
	if (mpoint < 0 || mpoint != lastpoint) {
		lastpoint = mpoint;
		return;
	}
	Service::gI().adminMove(mpoint);
	mpoint = lastpoint = -1;
}

void MapScr::changeMode()
{
	modeCurrentMap = !modeCurrentMap;
	lastpoint = -1;
	resetCMLim();
}

void MapScr::close()
{
	if (const auto& me = Char::getMyChar(); me->cHP <= 0 || me->statusMe == Char::A_DEAD)
		me->cHP = 0;
	GameScr::gI().switchToMe();
}

void MapScr::paint(mGraphics& g)
{
	g.setColor(black);
	g.fillRect(0, 0, GameCanvas::w, GameCanvas::h);
	g.translate(10 - mcmx, 10 - mcmy);
	if (modeCurrentMap)
		paintCurrentMap(g);
	else
		paintWorld(g);
	g.drawImage(imgPointer, mfx - 2, mfy);
	mScreen::paint(g);
	paintLegend(g);
}

void MapScr::paintCurrentMap(mGraphics& g) const
{
	const auto at = [&](int x, int y) {
		return Point{x / TileMap::mapPixels + xM, y / TileMap::mapPixels + yM};
	};
	const Ref<Char>& me = Char::getMyChar();
	g.drawImage(TileMap::imgMiniMap, xM, yM);
	guardEach("mark a monster", GameScr::vMob, [&](const Mob& mob) {
		const Point place = at(mob.x, mob.y);
		g.setColor(mob.level < me->clevel - 2 ? grey : mob.level > me->clevel + 2 ? red : yellow);
		g.fillRect(place.x - 1, place.y - 1, 3, 3);
	});
	guardEach("mark a friend", Party::companions(), [&](const Char& c) {
		const Point place = at(c.cx, c.cy);
		if (isBlinkOn())
			TileMap::paintMark(g, place.x, place.y, green);
	});
	guardEach("mark an NPC", GameScr::vNpc, [&](const Npc& npc) {
		const Point place = at(npc.cx, npc.cy);
		TileMap::paintMark(g, place.x, place.y, green);
		g.drawImage(imgX, place.x, place.y, mGraphics::CENTRED);
	});
	guardEach("mark an exit", TileMap::vGo, [&](const Waypoint& exit) {
		const Point place = at((exit.minX + exit.maxX) / 2, (exit.minY + exit.maxY) / 2);
		if (isBlinkOn())
			TileMap::paintMark(g, place.x, place.y, white, black);
	});
	const Point here = at(me->cx, me->cy);
	TileMap::paintMark(g, here.x, here.y, GameCanvas::gameTick % 10 > 5 ? blue : white);
}

void MapScr::paintWorld(mGraphics& g) const
{
	g.drawImage(imgMap, dx, dy);
	int labelY = 0;
	if (TileMap::mapNames.has(TileMap::mapID) && hasMarker(TileMap::mapID)) {
		const Point here = markerOf(TileMap::mapID);
		GameCanvas::paintShukiren(here.x, here.y, g);
		if (taskmapId < 0) {
			labelY = here.y - 20;
			paintName(g, mFont::tahoma_7_yellow, TileMap::mapID, here.x, labelY, here.x - dx);
		}
	}
	if (hasMarker(taskmapId)) {
		paintQuestMap(g);
		labelY = markerOf(taskmapId).y - 20;
	}
	for (const auto& order : Char::getMyChar()->taskOrders)
		if (order && hasMarker(order->mapId)) {
			const Point place = markerOf(order->mapId);
			g.drawImage(imgX, place.x, place.y, mGraphics::CENTRED);
		}
	paintNameOfChosen(g, labelY);
}

void MapScr::paintQuestMap(mGraphics& g) const
{
	const Point place = markerOf(taskmapId);
	if (TileMap::mapNames.has(taskmapId))
		paintName(g, mFont::tahoma_7_white, taskmapId, place.x, place.y - 20, place.x - dx);
	g.drawImage(imgX, place.x, place.y, mGraphics::CENTRED);
}

/** Above the marker, or below it where another name stands. */
void MapScr::paintNameOfChosen(mGraphics& g, int labelY) const
{
	const int named = taskmapId >= 0 ? taskmapId : TileMap::mapID;
	if (mpoint == named || !TileMap::mapNames.has(mpoint))
		return;
	const Point place = markerOf(mpoint);
	int y = place.y - labelY > 49 || labelY >= place.y - 20 ? place.y - 20 : place.y + 20;
	if (y < labelY && labelY - y <= 19)
		y -= 5;
	paintName(g, mFont::tahoma_7_yellow, mpoint, place.x, y, place.x - dx);
}

void MapScr::paintLegend(mGraphics& g) const
{
	const auto& font = mFont::tahoma_7_white;
	const bool isNamed = modeCurrentMap && GameScr::vNpc.isEmpty();
	if (!isNamed && !modeCurrentMap && taskmapId < 0)
		return;
	const std::string& line = isNamed ? TileMap::mapName : mResources::ME_TASK;
	const int x = isNamed ? 10 : 20;
	const bool meetsSoftKey = left && left->x < x + font->getWidth(line);
	const int bottom = GameCanvas::h - (meetsSoftKey ? softKeyBar : 0);
	if (!isNamed)
		g.drawImage(imgX, 10, bottom - 12, mGraphics::CENTRED);
	font->drawString(g, line, x, bottom - 17, mFont::LEFT);
}

} // namespace vestarn
