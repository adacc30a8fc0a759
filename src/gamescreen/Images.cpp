/*
 * Loads the shared pictures from a table that pairs each variable with its path, then reads which
 * versions of the game data are stored on the device. A new picture needs its variable and a row
 * in the table.
 */
#include "gamescreen/Images.h"

#include "data/RMS.h"
#include "gamescreen/GameTables.h"
#include "shell/Canvas.h"
#include "shell/Image.h"
#include "shell/mScreen.h"
#include "world/TileMap.h"

namespace vestarn::Images {

using namespace GameScr;

namespace {

struct Picture {
	// Points to the variable itself, so that the loop in load_GameScr can fill it.
	Ref<Image>* image;
	const char* path;
};

const Picture pictures[] = {
	{&GameCanvas::imgPlus12, "/plus12"},
	{&imgEggMonters, "/trung1"},
	{&imgSelect, "/u/select"},
	{&imgMatcho, "/hd/mat"},
	{&imgFiremoto, "/hd/lua"},
	{&imgEffMob, "/eff/g132"},
	{&imgEffMob1, "/eff/g10"},
	{&imgEffMob2, "/eff/g6"},
	{&imgEffMob3, "/eff/g99"},
	{&imgsmokeFollow, "/eff/g9"},
	{&imgTf, "/hd/tf"},
	{&imgMenu1, "/hd/btnlBig0"},
	{&imgMenu2, "/hd/btnlBig1"},
	{&imgButton, "/hd/button"},
	{&imgButton2, "/hd/button2"},
	{&imgHpp, "/hd/hpp"},
	{&imgMpp, "/hd/mpp"},
	{&imgRight, "/hd/right"},
	{&imgRight2, "/hd/right2"},
	{&imgSkill, "/hd/skill"},
	{&imgLbtn, "/hd/btnl"},
	{&imgLbtnFocus, "/hd/btnlf"},
	{&imgArrow, "/hd/arrow"},
	{&imgArrow2, "/hd/arrow2"},
	{&imgChat, "/hd/chat"},
	{&imgFocus, "/hd/focus"},
	{&imgMapBorder, "/hd/mapborder"},
	{&imgAnalog1, "/hd/analog1"},
	{&imgAnalog2, "/hd/analog2"},
};

/** 0 when nothing is stored yet. */
std::int8_t storedVersion(const char* record)
{
	const Bytes version = RMS::loadRMS(record);
	// Only the first byte counts, taken as signed: 200 would become -56.
	return version ? static_cast<std::int8_t>(version[0]) : 0;
}

} // namespace

void load_GameScr()
{
	for (const auto& [image, path] : pictures)
		*image = GameCanvas::loadImage(path);
	// Has to follow the loop, since the width of a command is measured on a picture loaded there.
	mScreen::cmdW = getImageWidth(imgLbtn);

	vcData = storedVersion("dataVersion");
	vcMap = storedVersion("mapVersion");
	vcSkill = storedVersion("skillVersion");
	vcItem = storedVersion("itemVersion");
}

void loadImg() { TileMap::loadTileImage(); }

} // namespace vestarn::Images
