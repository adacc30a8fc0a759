/*
 * Plays clips through three audio driver settings and checks what a player says of itself while
 * they run. Each test starts from a fresh folder with a long clip, a short one and a damaged one,
 * and readClip() finds them by a path without its ending. Where lengths matter the game clock is
 * stopped and turned by hand; elsewhere soon() waits for a clip to end.
 */
#include "host/Sound.h"

#include <bit>
#include <gtest/gtest.h>
#include <thread>

#include "core/Clock.h"
#include "support/Folder.h"
#include "support/Soon.h"

namespace vestarn::host {
namespace {

/** A sound file of silence. */
std::string silence(int milliseconds)
{
	const auto number = [](std::uint32_t value, int bytes) {
		return std::string(std::bit_cast<std::array<char, 4>>(value).data(), bytes);
	};
	// One byte for each sample: 100 ms make 800 bytes, 60'000 ms make 480'000. The product stays
	// within 32 bits up to about 536'000 ms.
	const std::uint32_t rate = 8000, size = rate * milliseconds / 1000;
	// The first size counts all that follows its own field: 36 bytes of header, then the samples.
	// In unsigned 8-bit sound 0x80 is the middle, so it is silent.
	return "RIFF" + number(36 + size, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
		   number(rate, 4) + number(rate, 4) + number(1, 2) + number(8, 2) + "data" + number(size, 4) +
		   std::string(size, '\x80');
}

class SoundTest : public testing::TestWithParam<const char*> {
protected:
	SoundTest()
	{
		setenv("SDL_AUDIODRIVER", GetParam(), 1);
		setenv("ALSA_CONFIG_PATH", "/dev/null", 1); // a driver without a device
		folder.write("res/music/0.wav", silence(60'000));
		folder.write("res/music/1.wav", silence(100));
		folder.write("res/music/2.wav", "no sound");
	}

	static bool ends(const Player& player)
	{
		return soon([&] { return !player.isPlaying(); });
	}

	const Folder folder;
};

TEST_P(SoundTest, PlayersKnowWhetherTheyPlay)
{
	const ClipRef music = readClip("res/music/0"), step = readClip("res/music/1"),
				  damaged = readClip("res/music/2");
	EXPECT_FALSE(readClip("res/music/3"));

	Player player, other;
	EXPECT_FALSE(player.isPlaying());
	player.play(step, 0.8f, true);
	EXPECT_FLOAT_EQ(player.volume(), 0.8f);
	other.play(step, 1, false);
	EXPECT_TRUE(other.isPlaying());
	EXPECT_TRUE(ends(other)) << "one played once has its length";
	EXPECT_TRUE(player.isPlaying()) << "a loop goes on";

	Clock::stop();
	// Replaces the loop of the short clip. The stopped clock lets a minute of music pass without
	// waiting for it.
	player.play(music, 1, false);
	Clock::turn(59'000);
	EXPECT_TRUE(soon([&] { return player.isPlaying(); })) << "once its length is known";
	Clock::turn(1'000);
	EXPECT_FALSE(player.isPlaying());
	Clock::run();

	player.play(damaged, 1, true);
	EXPECT_TRUE(ends(player));
	player.play(music, 1, true);
	player.play(nullptr, 1, true);
	EXPECT_FALSE(player.isPlaying());
}

TEST_P(SoundTest, AnythingMayBePlayedFromAnyThread)
{
	std::vector<std::jthread> threads;
	for (int i = 0; i < 4; i++)
		threads.emplace_back([] {
			Player player;
			for (int j = 0; j < 50; j++) {
				// Every fourth round asks for clip 3, which has no file, so playing must also bear
				// a clip that isn't there.
				const ClipRef clip = readClip("res/music/" + std::to_string(j % 4));
				playOnce(clip, 0.5f);
				player.play(clip, 1, j % 2);
				player.setVolume(0.1f);
				stopEffects();
			}
		});
	// Destroying a jthread joins it, so the last part runs alone and shows that sound still works.
	threads.clear();
	Player player;
	player.play(readClip("res/music/1"), 1, false);
	EXPECT_TRUE(ends(player));
}

INSTANTIATE_TEST_SUITE_P(Devices, SoundTest, testing::Values("dummy", "missing", "alsa"),
						 [](const auto& test) { return std::string(test.param); });

} // namespace
} // namespace vestarn::host
