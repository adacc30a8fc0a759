/*
 * Plays clips through Sound without a real device and checks its two queries, one for the
 * background music and one for the other sounds. The cases cover calls before init, ids out of
 * range and the switch isSound.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "core/Clock.h"
#include "host/Settings.h"
#include "shell/Sound.h"

namespace vestarn {
namespace {

struct SoundTest : testing::Test {
	SoundTest()
	{
		// SDL looks at this variable when audio is opened, so it has to be set before a test calls
		// init.
		setenv("SDL_AUDIODRIVER", "dummy", 1);
		Clock::stop();
	}
};

TEST_F(SoundTest, NothingPlaysBeforeTheStart)
{
	Sound::playSoundRun(Sound::MBuocChan, 0.8f);
	Sound::play(Sound::MBClick, 1);
	Sound::stopAllBg();
	EXPECT_FALSE(Sound::isPlayingSound());
	EXPECT_FALSE(Sound::isPlayingSoundBG());
}

TEST_F(SoundTest, MusicAndStepsPlayBesideEachOther)
{
	Sound::init();
	Sound::playSoundBGLoop(Sound::MTone, 0.5f);
	Sound::playSoundRun(Sound::MBuocChan, 0.8f);
	EXPECT_TRUE(Sound::isPlayingSoundBG());
	EXPECT_TRUE(Sound::isPlayingSound());
	EXPECT_FLOAT_EQ(Sound::volumeSoundBG(), 0.5f);

	Sound::stopAllBg();
	EXPECT_FALSE(Sound::isPlayingSoundBG());
	// These are the nearest ids that name no clip, one below the first and one past the last;
	// neither may start anything.
	for (const int id : {-1, static_cast<int>(Sound::clipCount)}) {
		Sound::play(id, 1);
		Sound::playSoundRun(id, 1);
		EXPECT_FALSE(Sound::isPlayingSound());
	}
}

TEST_F(SoundTest, SwitchedOffNothingNewStarts)
{
	Sound::init();
	Sound::playSoundBGLoop(Sound::MTone, 0.5f);
	Sound::isSound = false;
	EXPECT_TRUE(Sound::isPlayingSoundBG()) << "what plays goes on until it is stopped";
	Sound::playSoundRun(Sound::MBuocChan, 1);
	EXPECT_FALSE(Sound::isPlayingSound());
	// The old music has to end first, or the last check could not tell it from newly started
	// music.
	Sound::stopSoundBG();
	Sound::playSoundBGLoop(Sound::MTone, 1);
	EXPECT_FALSE(Sound::isPlayingSoundBG());
}

} // namespace
} // namespace vestarn
