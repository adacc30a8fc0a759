/*
 * Shows a map to scroll and point at, in one of two modes: the world picture with its markers, or
 * the miniature of the current map. Opening the screen or changing the mode runs resetCMLim, which
 * sets limits, camera, pointer and the way to the quest for that mode. After that updateKey
 * scrolls, moves the pointer by keys or touch and looks up the map under it, and paint draws from
 * this state. The pointer is kept in picture coordinates, and the camera is subtracted when
 * painting.
 */
#include "world/MapScr.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <utility>

#include "autoplay/Code.h"
#include "autoplay/travel/MapRoute.h"
#include "chars/Char.h"
#include "core/Guard.h"
#include "data/SocialRecords.h"
#include "data/WorldRecords.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "panels/PanelState.h"
#include "panels/QuestTargets.h"
#include "shell/Canvas.h"
#include "shell/Image.h"
#include "shell/Input.h"
#include "shell/Res.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "world/MapObjects.h"
#include "world/MiniMap.h"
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

// On for ticks 0 to 7 of every ten, off for the last two.
bool isBlinkOn() { return GameCanvas::gameTick % 10 <= 7; }

/** Whatever the map shows there. */
void paintOnDark(mGraphics& g, const Ref<mFont>& font, const std::string& line, int x, int y)
{
	g.setColor(black, 0.65f);
	g.fillRect(x - 4, y - 1, font->getWidth(line) + 8, font->getHeight() + 2);
	font->drawString(g, line, x, y, mFont::LEFT);
}

/** On a plate of its own, since the land is as bright as letters. Near an edge of the world it grows inwards.
 */
void paintName(mGraphics& g, const Ref<mFont>& font, int map, int x, int y, int worldX)
{
	const std::string& name = TileMap::mapNames[map];
	const int width = font->getWidth(name);
	// worldX only chooses the alignment, on a scale of about 300: at 50 the name starts at x, at
	// 150 it is centred on x, at 250 it ends there.
	paintOnDark(g, font, name, worldX < 100 ? x : worldX < 201 ? x - width / 2 : x - width, y);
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
	if (!imgMap_) {
		imgMap_ = GameCanvas::loadImage("/wm");
		imgX_ = GameCanvas::loadImage("/u/x");
		imgPointer_ = GameCanvas::loadImage("/u/wpt1");
		mapW_ = getImageWidth(imgMap_);
		mapH_ = getImageHeight(imgMap_);
	}
	// On a screen 400 wide a picture of 340 gets 200 - 170 - 12 = 18. A picture as large as the
	// screen or larger leaves the offset alone.
	if (mapW_ < GameCanvas::w)
		dx_ = GameCanvas::w / 2 - mapW_ / 2 - 12;
	if (mapH_ < GameCanvas::h)
		dy_ = GameCanvas::h / 2 - mapH_ / 2;
	isDragged_ = false;
	lastTapped_ = -1;
	resetCMLim();
}

SoftKeys MapScr::softKeys()
{
	SoftKeys keys{.center = make<Command>(mResources::CHANGE, this, &MapScr::changeMode),
				  .right = make<Command>(mResources::CLOSE, this, &MapScr::close),
				  .row = SoftKeys::inMiddle};
	// The chosen map is copied when the keys are built, so the command goes to the map chosen at
	// that moment.
	if (!modeCurrentMap) // which knows no places
		keys.left = make<Command>("Đến", [map = chosenMap] { Code::goToMap(map); });
	return keys;
}

bool MapScr::hasMarker(int mapId) const
{
	// The range is checked before the table is read, so ids below 0 or past its end simply have no
	// marker.
	return mapId >= 0 && mapId < static_cast<int>(std::size(markers)) &&
		   (markers[mapId].x != 1 || markers[mapId].y != 1);
}

MapScr::Point MapScr::markerOf(int mapId) const
{
	// resetCMLim asks without checking first, so a map without a marker still needs a point: the
	// pointer then starts in the upper left corner of the picture.
	return hasMarker(mapId) ? Point{markers[mapId].x + dx_, markers[mapId].y + dy_} : Point{1 + dx_, 1 + dy_};
}

void MapScr::resetCMLim()
{
	const int w = GameCanvas::w, h = GameCanvas::h;
	const int mw = getImageWidth(MiniMap::imgMiniMap), mh = getImageHeight(MiniMap::imgMiniMap);
	currentMapX_ = std::max(0, (w - mw) / 2);
	currentMapY_ = std::max(0, (h - mh - 20) / 2);
	if (modeCurrentMap) {
		const Char& me = *Char::getMyChar();
		cameraLimitX_ = mw - w + 20;
		cameraLimitY_ = mh - h + 40;
		pointerLimitX_ = std::max(mw + 20, w);
		pointerLimitY_ = std::max(mh + 40, h - softKeyBar);
		pointerX = currentMapX_ + me.cx / MiniMap::mapPixels;
		pointerY = currentMapY_ + me.cy / MiniMap::mapPixels;
	} else {
		const Point here = markerOf(TileMap::mapID);
		cameraLimitX_ = worldSize - w;
		cameraLimitY_ = worldSize - h;
		pointerLimitX_ = dx_ + 330;
		pointerLimitY_ = dy_ + 310;
		pointerX = here.x;
		pointerY = here.y;
	}
	pointerLimitX_ -= 10;
	pointerLimitY_ -= 10;
	// When the picture fits the screen the difference is negative, such as 340 - 400 = -60. It
	// becomes 0, since std::clamp in moveCamera and drag needs an upper bound that is not below
	// the lower one.
	cameraLimitX_ = std::max(0, cameraLimitX_);
	cameraLimitY_ = std::max(0, cameraLimitY_);
	cameraX = cameraY = 0;
	findWayToQuest();
	// Comes after the pointer is placed, because the camera's goal is derived from it.
	followPointerWithCamera();
	if (hasMarker(TileMap::mapID))
		chooseNearestMap();
	else
		chosenMap = -1;
}

void MapScr::findWayToQuest()
{
	// Cleared first, so that each early return below means no way to show; wayOut_ counts only
	// while nextMap_ is set.
	nextMap_ = -1;
	const int questMap = QuestTargets::getTaskMapId();
	const auto way = questMap < 0 ? std::nullopt : TileMap::findRoute(TileMap::mapID, questMap);
	if (!way || way->empty())
		return;
	// Only the first hop matters, as it is the one that leaves the current map.
	const TileMap::Hop& hop = way->front();
	if (hop.npc) {
		// The character who drives there must be present on this map, or nextMap_ stays -1.
		for (const auto& npc : GameScr::vNpc)
			if (npc->template_ && npc->template_->npcTemplateId == hop.npc->npc) {
				wayOut_ = {npc->cx, npc->cy};
				nextMap_ = hop.to;
			}
		return;
	}
	const auto& exits = TileMap::neighbours(hop.from);
	// Relies on neighbours and exits having the same order: the neighbour at index 2 is reached by
	// the exit at index 2. An index without an exit gives up here.
	const auto exit = static_cast<int>(std::ranges::find(exits, hop.to) - exits.begin());
	if (!TileMap::exits.has(exit))
		return;
	const Waypoint& out = *TileMap::exits.elementAt(exit);
	wayOut_ = {(out.minX + out.maxX) / 2, (out.minY + out.maxY) / 2};
	nextMap_ = hop.to;
}

void MapScr::chooseNearestMap()
{
	chosenMap = -1;
	// The first marker within reach wins, not the closest. With no offset, a pointer at (147, 74)
	// is 9 and 6 from map 1 and 7 and 1 from map 2, and map 1 is chosen. On the current map
	// nothing is chosen.
	for (int map = 0; !modeCurrentMap && chosenMap < 0 && map < static_cast<int>(std::size(markers)); map++) {
		const Point marker = markerOf(map);
		if (hasMarker(map) && std::abs(pointerX - marker.x) <= reach &&
			std::abs(pointerY - marker.y) <= reach)
			chosenMap = map;
	}
}

void MapScr::updateKey()
{
	mScreen::updateKey();
	// The base class may have changed the screen, and then the input left over is not for this
	// one.
	if (GameCanvas::currentScreen != this)
		return;
	moveCamera();
	movePointerByKeys();
	// Read afresh at each update, while the way there is worked out only in resetCMLim.
	taskmapId = QuestTargets::getTaskMapId();
	drag();
	GameCanvas::clearKeyPressed();
}

void MapScr::followPointerWithCamera()
{
	// The goal may lie outside the picture: a pointer at 100 on a screen 400 wide gives -100, and
	// moveCamera holds the camera at 0.
	cameraGoalX_ = pointerX - GameCanvas::w / 2;
	cameraGoalY_ = pointerY - GameCanvas::h / 2;
}

void MapScr::moveCamera()
{
	Res::follow(cameraX, cameraGoalX_, cameraRestX_, 2);
	Res::follow(cameraY, cameraGoalY_, cameraRestY_, 2);
	cameraX = std::clamp(cameraX, 0, cameraLimitX_);
	cameraY = std::clamp(cameraY, 0, cameraLimitY_);
}

void MapScr::movePointerByKeys()
{
	constexpr int step = 4;
	const int across = GameCanvas::heldSideways(), down = GameCanvas::heldDownwards();
	if (across == 0 && down == 0)
		return;
	pointerX = std::clamp(pointerX + step * across, dx_ - 10, pointerLimitX_);
	pointerY = std::clamp(pointerY + step * down, dy_ - 10, pointerLimitY_);
	followPointerWithCamera();
	chooseNearestMap();
	// Moving by keys forgets the last tap, so the next tap on that marker counts as a first one
	// again.
	lastTapped_ = -1;
}

void MapScr::drag()
{
	// Judged by where the press began, so a press that starts on the soft keys does not drag the
	// map, wherever it moves.
	const bool isOnMap = GameCanvas::pyFirst < GameCanvas::h - softKeyBar;
	if (GameCanvas::isPointerDown && isOnMap) {
		// The first step of a press measures from where it began, later ones from the previous
		// position.
		if (!std::exchange(isDragged_, true)) {
			lastX_ = GameCanvas::pxFirst;
			lastY_ = GameCanvas::pyFirst;
		}
		// The picture follows the finger: from 200 to 190 the camera moves 10 to the right. The
		// goal is set as well, or moveCamera would pull the picture back.
		cameraX = cameraGoalX_ = std::clamp(cameraX + lastX_ - GameCanvas::px, 0, cameraLimitX_);
		cameraY = cameraGoalY_ = std::clamp(cameraY + lastY_ - GameCanvas::py, 0, cameraLimitY_);
		lastX_ = GameCanvas::px;
		lastY_ = GameCanvas::py;
		return;
	}
	isDragged_ = false;
	if (isOnMap && GameCanvas::isClicked())
		tap();
}

/** The second one on the same marker asks to be taken there. */
void MapScr::tap()
{
	// Reverses the shift in paint. With the camera at 40, a tap at 100 gives 132, and the pointer
	// is drawn from 132 - 2 + 10 - 40 = 100.
	pointerX = cameraX + GameCanvas::pxLast - 8;
	pointerY = cameraY + GameCanvas::pyLast - 8;
	chooseNearestMap();
	// A tap beside all markers stores -1, so two taps on one marker must follow each other
	// directly.
	if (chosenMap < 0 || chosenMap != lastTapped_) {
		lastTapped_ = chosenMap;
		return;
	}
	Service::gI().adminMove(chosenMap);
	chosenMap = lastTapped_ = -1;
}

void MapScr::changeMode()
{
	modeCurrentMap = !modeCurrentMap;
	lastTapped_ = -1;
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
	g.translate(10 - cameraX, 10 - cameraY);
	if (modeCurrentMap)
		paintCurrentMap(g);
	else
		paintWorld(g);
	g.drawImage(imgPointer_, pointerX - 2, pointerY);
	mScreen::paint(g);
	paintLegend(g);
}

void MapScr::paintCurrentMap(mGraphics& g) const
{
	const auto at = [&](int x, int y) {
		return Point{x / MiniMap::mapPixels + currentMapX_, y / MiniMap::mapPixels + currentMapY_};
	};
	const Ref<Char>& me = Char::getMyChar();
	g.drawImage(MiniMap::imgMiniMap, currentMapX_, currentMapY_);
	guardEach("mark a monster", GameScr::vMob, [&](const Mob& mob) {
		if (mob.status == Mob::MA_INHELL)
			return;
		const Point place = at(mob.x, mob.y);
		// For a player of level 20, monsters below 18 are grey, 18 to 22 yellow and above 22 red.
		g.setColor(mob.level < me->clevel - 2 ? grey : mob.level > me->clevel + 2 ? red : yellow);
		g.fillRect(place.x - 1, place.y - 1, 3, 3);
	});
	guardEach("mark a friend", Party::companions(), [&](const Char& c) {
		const Point place = at(c.cx, c.cy);
		if (isBlinkOn())
			MiniMap::paintMark(g, place.x, place.y, green);
	});
	guardEach("mark an NPC", GameScr::vNpc, [&](const Npc& npc) {
		const Point place = at(npc.cx, npc.cy);
		MiniMap::paintMark(g, place.x, place.y, green);
		if (npc.hasQuestMark())
			g.drawImage(imgX_, place.x, place.y, mGraphics::CENTRED);
	});
	guardEach("mark an exit", TileMap::exits, [&](const Waypoint& exit) {
		const Point place = at((exit.minX + exit.maxX) / 2, (exit.minY + exit.maxY) / 2);
		if (isBlinkOn())
			MiniMap::paintMark(g, place.x, place.y, white, black);
	});
	const Point here = at(me->cx, me->cy);
	MiniMap::paintMark(g, here.x, here.y, GameCanvas::gameTick % 10 > 5 ? blue : white);
	paintWayToQuest(g);
}

/** Over the exit, or whoever drives there; under it where the name would hide another exit. */
void MapScr::paintWayToQuest(mGraphics& g) const
{
	if (!TileMap::mapNames.has(nextMap_))
		return;
	constexpr int above = 18, below = 5;
	const int x = wayOut_.x / MiniMap::mapPixels, y = wayOut_.y / MiniMap::mapPixels;
	// With this exit at y 60 and another one 10 aside at y 50, the name moves from 42 down to 65.
	// Requiring more than 0 also keeps the exit from counting itself.
	const bool isUnderAnother = std::ranges::any_of(TileMap::exits, [&](const auto& exit) {
		const int dx = std::abs((exit->minX + exit->maxX) / 2 / MiniMap::mapPixels - x);
		const int higher = y - (exit->minY + exit->maxY) / 2 / MiniMap::mapPixels;
		return dx < above && higher > 0 && higher <= above;
	});
	// The last argument scales x to a width of 300, which lets paintName's limits fit a miniature
	// of any width; a width of 0 does not divide by zero.
	paintName(g, mFont::tahoma_7_yellow, nextMap_, currentMapX_ + x,
			  currentMapY_ + (isUnderAnother ? y + below : y - above),
			  300 * x / std::max(1, getImageWidth(MiniMap::imgMiniMap)));
}

void MapScr::paintWorld(mGraphics& g) const
{
	g.drawImage(imgMap_, dx_, dy_);
	// Height of the name already drawn, which paintNameOfChosen has to avoid; the quest's map
	// takes precedence over the current one.
	int labelY = 0;
	if (TileMap::mapNames.has(TileMap::mapID) && hasMarker(TileMap::mapID)) {
		const Point here = markerOf(TileMap::mapID);
		GameCanvas::paintShukiren(here.x, here.y, g);
		if (taskmapId < 0) {
			labelY = here.y - 20;
			paintName(g, mFont::tahoma_7_yellow, TileMap::mapID, here.x, labelY, here.x - dx_);
		}
	}
	if (hasMarker(taskmapId)) {
		paintQuestMap(g);
		labelY = markerOf(taskmapId).y - 20;
	}
	for (const auto& order : Char::getMyChar()->taskOrders)
		if (order && hasMarker(order->mapId)) {
			const Point place = markerOf(order->mapId);
			g.drawImage(imgX_, place.x, place.y, mGraphics::CENTRED);
		}
	paintNameOfChosen(g, labelY);
}

void MapScr::paintQuestMap(mGraphics& g) const
{
	const Point place = markerOf(taskmapId);
	if (TileMap::mapNames.has(taskmapId))
		paintName(g, mFont::tahoma_7_white, taskmapId, place.x, place.y - 20, place.x - dx_);
	g.drawImage(imgX_, place.x, place.y, mGraphics::CENTRED);
}

/** Above the marker, or below it where another name stands. */
void MapScr::paintNameOfChosen(mGraphics& g, int labelY) const
{
	// This map has its name on the picture already, so choosing it adds nothing.
	const int named = taskmapId >= 0 ? taskmapId : TileMap::mapID;
	if (chosenMap == named || !TileMap::mapNames.has(chosenMap))
		return;
	const Point place = markerOf(chosenMap);
	// For a marker at 200, a name at 140 is far enough to write above, at 180, while one at 170
	// sends the new name below, to 220.
	int y = place.y - labelY > 49 || labelY >= place.y - 20 ? place.y - 20 : place.y + 20;
	if (y < labelY && labelY - y <= 19)
		y -= 5;
	// Checked last, because the names can still overlap after the choice and the shift above.
	if (std::abs(y - labelY) < mFont::tahoma_7_yellow->getHeight() + 2) // one name over the other
		y = place.y + 20;
	paintName(g, mFont::tahoma_7_yellow, chosenMap, place.x, y, place.x - dx_);
}

void MapScr::paintLegend(mGraphics& g) const
{
	const auto& font = mFont::tahoma_7_white;
	// The current map shows its own name when it has no NPCs; otherwise the line explains the
	// quest mark.
	const bool isNamed = modeCurrentMap && GameScr::vNpc.isEmpty();
	if (!isNamed && !modeCurrentMap && taskmapId < 0)
		return;
	const std::string& line = isNamed ? TileMap::mapName : mResources::ME_TASK;
	const int x = isNamed ? 10 : 22;
	const int leftKey = std::max(0, GameCanvas::w / 2 - 160); // as keys in the middle stand
	// On a screen 640 wide the left key starts at 160, so a line that ends before it can stay at
	// the bottom; a longer one is raised above the keys.
	const bool meetsSoftKey = leftKey < x + font->getWidth(line);
	const int bottom = GameCanvas::h - (meetsSoftKey ? softKeyBar : 0);
	if (!isNamed)
		g.drawImage(imgX_, 10, bottom - 12, mGraphics::CENTRED);
	paintOnDark(g, font, line, x, bottom - 17);
}

} // namespace vestarn
