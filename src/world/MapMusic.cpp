/*
 * Plays a theme when a map begins, an ambient clip at long intervals, and a waterfall loop that
 * swells and fades. The state sits in one record for the current map: setPosWater fills its list
 * of waterfalls, and updateMusic compares that list with the player and the view at each call to
 * raise or lower the loop. The theme is started separately, by loadMusicBackground.
 */
#include "world/MapMusic.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "chars/Char.h"
#include "core/Time.h"
#include "gamescreen/Camera.h"
#include "shell/Canvas.h"
#include "shell/Sound.h"
#include "world/Background.h"
#include "world/TileMap.h"

namespace vestarn::MapMusic {

using namespace TileMap;

namespace {

constexpr struct {
	int map;
	Sound::Clip clip;
} villageThemes[] = {
	{1, Sound::MHirosaki}, {10, Sound::MKojin},  {17, Sound::MSanzu},   {22, Sound::MTone},
	{27, Sound::MHaruna},  {32, Sound::MChai},   {38, Sound::MChakumi}, {43, Sound::MEchigo},
	{48, Sound::MOshin},   {72, Sound::MOokaza},
};

constexpr float themeVolume = 0.8f, ambientVolume = 0.4f;
constexpr float loudestWater = 0.1f, fade = 0.01f; // a step

struct PosWater {
	int x, y;
};

struct MapSounds {
	bool hasTheme = false;            // it has begun: it goes on behind other screens
	std::vector<PosWater> totalWater; // the upper left corners of waterfalls
	float volume = 0;
	bool isStopping = false;
};

During<MapSounds> here{thisMap};

bool isWithin(int value, int from, int length) { return value >= from && value <= from + length; }

/** A waterfall is on the screen, and near. */
bool getPosVsMainChar()
{
	const Ref<Char>& me = Char::getMyChar();
	const int w = GameCanvas::w, h = GameCanvas::h;
	// The corner itself must be in view, and the player at most one screen width and height away
	// from it.
	return std::ranges::any_of(here.totalWater, [&](const PosWater& water) {
		return isWithin(me->cx, water.x - w, 2 * w) && isWithin(me->cy, water.y - h, 2 * h) &&
			   isWithin(water.x, GameScr::view.x, w) && isWithin(water.y, GameScr::view.y, h);
	});
}

void playAmbience()
{
	if (isLeafy())
		Sound::play(Sound::MChimKeu, ambientVolume);
	else if (isSnowy())
		Sound::play(Sound::MGiotuyet, ambientVolume);
	else if (mapID == 29 || mapID == 35)
		Sound::play(Sound::MHangdong, ambientVolume);
	else if (mapID >= 50 && mapID <= 52)
		Sound::play(Sound::MDeKeu, ambientVolume);
}

void updateWater()
{
	// A fade-out under way is not turned round: a waterfall that comes near again has to wait
	// until the fade has ended.
	if (!here.isStopping && getPosVsMainChar()) {
		here.volume = std::min(here.volume + fade, loudestWater);
		if (!Sound::isPlayingSoundBG())
			Sound::playSoundBGLoop(Sound::MNuocChay, here.volume);
		Sound::setVolumeSoundBG(here.volume);
		return;
	}
	if (!Sound::isPlayingSoundBG())
		return;
	const float left = Sound::volumeSoundBG() - fade;
	Sound::setVolumeSoundBG(std::max(left, 0.0f));
	// Half a step is the limit instead of zero, because repeated float subtraction may miss 0 by a
	// little. From 0.03 the loop passes about 0.02 and 0.01 and stops at the third call.
	here.isStopping = left > fade / 2;
	if (!here.isStopping) {
		Sound::stopSoundBG();
		here.volume = 0;
	}
}

} // namespace

void setPosWater()
{
	here.totalWater.clear();
	for (int i = 0; i < tmw; i++)
		for (int j = 0; j < tmh; j++)
			if ((tileTypeAt(i, j) & (T_WATERFALL | T_OUTSIDE)) == T_WATERFALL)
				here.totalWater.push_back({i * size, j * size});
}

void loadMusicBackground()
{
	// The flag is set and its old value tested in one go, so a repeated call neither stops nor
	// restarts the theme.
	if (std::exchange(here.hasTheme, true))
		return;
	Sound::stopAllBg();
	for (const auto& [map, clip] : villageThemes)
		if (map == mapID)
			Sound::play(clip, themeVolume);
}

void updateMusic()
{
	if (GameCanvas::gameTick % 700 == 0 && Background::isFullGraphics())
		playAmbience();
	updateWater();
}

} // namespace vestarn::MapMusic
