#include "shell/Sound.h"

#include <array>

#include "core/Text.h"
#include "host/Sound.h"
#include "shell/Main.h"

namespace vestarn::Sound {

namespace {

/** Lives to the very end, like the thread that plays it. */
struct Clips {
	std::array<host::ClipRef, clipCount> clips;
	host::Player background, run;
};

Clips* loaded = nullptr;

std::string fileName(int id)
{
	// One sword sounds like the other.
	return text(Main::res, "/music/", id == MKiem ? MKiem2 : id);
}

/** Does something with a clip, unless there is none of that id or nothing may start. */
template <class Start>
void start(int id, Start start)
{
	if (loaded && isSound && id >= 0 && id < clipCount)
		start(loaded->clips[id]);
}

void stop(host::Player Clips::*player)
{
	if (loaded)
		(loaded->*player).stop();
}

} // namespace

void init()
{
	auto* const made = new Clips;
	for (int id = 0; id < clipCount; id++)
		made->clips[id] = host::readClip(fileName(id));
	loaded = made;
}

void play(int id, float volume)
{
	start(id, [&](const auto& clip) { host::playOnce(clip, volume); });
}

void click() { play(MBClick, 0.5f); }

void stop() { host::stopEffects(); }

void stopAllBg()
{
	stop();
	for (const auto player : {&Clips::background, &Clips::run})
		stop(player);
}

void playSoundBGLoop(int id, float volume)
{
	start(id, [&](const auto& clip) { loaded->background.play(clip, volume, true); });
}

void stopSoundBG() { stop(&Clips::background); }

bool isPlayingSoundBG() { return loaded && loaded->background.isPlaying(); }

float volumeSoundBG() { return loaded ? loaded->background.volume() : 0; }

void setVolumeSoundBG(float volume)
{
	if (loaded)
		loaded->background.setVolume(volume);
}

void playSoundRun(int id, float volume)
{
	start(id, [&](const auto& clip) { loaded->run.play(clip, volume, false); });
}

bool isPlayingSound() { return loaded && loaded->run.isPlaying(); }

} // namespace vestarn::Sound
