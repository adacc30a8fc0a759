/*
 * Compares the last picture that the host drew with a PNG kept among the sources, and fails the
 * test when more than a few pixels differ. The shown picture goes through a temporary PNG and the
 * same decoder as the kept one, so both are judged as decoded pixels. Existence and equal size are
 * checked before pixels are counted, because the counting reads both pictures at the same
 * coordinates. On a failure the new picture and a map of the differences are written first, then
 * the failure is told.
 */
#pragma once

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>
#include <string>
#include <unistd.h>

#include "core/Array.h"
#include "core/Text.h"
#include "host/Drawing.h"
#include "host/Host.h"

namespace vestarn {

inline host::PictureRef pictureIn(const std::filesystem::path& file)
{
	// A file that can't be opened gives no bytes, so the decoder gets an empty span. compare()
	// tests the result before it uses it.
	std::ifstream in(file, std::ios::binary);
	const std::string bytes{std::istreambuf_iterator<char>(in), {}};
	return host::decodePicture(std::span(reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()));
}

/** What the player sees. */
inline host::PictureRef shownPicture()
{
	// The process id keeps test programs that run side by side from overwriting each other's
	// picture.
	const auto file = std::filesystem::temp_directory_path() / text("vestarn-", getpid(), ".png");
	host::savePicture(file);
	const host::PictureRef shown = pictureIn(file);
	std::filesystem::remove(file);
	return shown;
}

/**
 * A picture that somebody looked at and found good: tests/playthrough/pictures/NAME.png. With
 * RENEW_PICTURES=1 in the environment the last picture takes its place. When they differ, the folder
 * `pictures` beside the test program holds the new one, and one with the differences in red.
 */
class ReferencePicture {
public:
	explicit ReferencePicture(std::string name) : name_(std::move(name)) {}

	void compare() const
	{
		// Two steps up from this header lead to the folder of the tests. The path is fixed when
		// the header is compiled, so the sources must still be there at run time.
		const Path kept =
			Path(__FILE__).parent_path().parent_path() / "playthrough/pictures" / (name_ + ".png");
		if (std::getenv("RENEW_PICTURES")) {
			std::filesystem::create_directories(kept.parent_path());
			ASSERT_TRUE(host::savePicture(kept));
			return;
		}
		// ASSERT leaves compare() only: the test that called it goes on.
		const host::PictureRef wanted = pictureIn(kept), shown = shownPicture();
		ASSERT_TRUE(shown);
		ASSERT_TRUE(wanted) << "no picture " << kept;
		ASSERT_EQ(host::pictureWidth(*wanted), host::pictureWidth(*shown)) << name_;
		ASSERT_EQ(host::pictureHeight(*wanted), host::pictureHeight(*shown)) << name_;
		const int different = differences(*wanted, *shown);
		if (different <= mostPixels)
			return;
		// On Linux this link names the running program, so the report lands beside it whatever the
		// working directory is.
		const Path report = std::filesystem::canonical("/proc/self/exe").parent_path() / "pictures";
		std::filesystem::create_directories(report);
		host::savePicture(report / (name_ + ".png"));
		markDifferences(*wanted, *shown, report / (name_ + "-differences.ppm"));
		ADD_FAILURE() << different << " pixels differ from " << kept << ", see " << report;
	}

private:
	using Path = std::filesystem::path;

	// With 100 in one picture, 124 in the other still passes and 125 does not.
	static constexpr int sameColour =
		24; // in each of red, green and blue: fonts are drawn a little differently
	static constexpr int mostPixels = 100;

	static bool isSame(std::uint32_t one, std::uint32_t other)
	{
		const auto part = [](std::uint32_t colour, int shift) {
			return static_cast<int>(colour >> shift & 0xFF);
		};
		// Shifts 0, 8 and 16 take blue, green and red. The top byte is left out, so a difference
		// in alpha alone does not count.
		return std::ranges::all_of(std::initializer_list<int>{0, 8, 16}, [&](int shift) {
			return std::abs(part(one, shift) - part(other, shift)) <= sameColour;
		});
	}

	static int differences(const host::Picture& wanted, const host::Picture& shown)
	{
		int count = 0;
		for (int y = 0; y < host::pictureHeight(shown); y++)
			for (int x = 0; x < host::pictureWidth(shown); x++)
				count += !isSame(host::pixel(wanted, x, y), host::pixel(shown, x, y));
		return count;
	}

	/** In red, all else pale. */
	static void markDifferences(const host::Picture& wanted, const host::Picture& shown, const Path& file)
	{
		const int w = host::pictureWidth(shown), h = host::pictureHeight(shown);
		std::ofstream out(file, std::ios::binary);
		out << "P6 " << w << " " << h << " 255\n";
		for (int y = 0; y < h; y++)
			for (int x = 0; x < w; x++) {
				const std::uint32_t colour = host::pixel(shown, x, y);
				// A quarter of the green on top of 160 gives 160 to 223: the picture stays
				// recognisable, yet pale enough for the red to stand out.
				const char grey = static_cast<char>(160 + (colour >> 8 & 0xFF) / 4);
				const char pale[] = {grey, grey, grey}, red[] = {'\xFF', 0, 0};
				out.write(isSame(host::pixel(wanted, x, y), colour) ? pale : red, 3);
			}
	}

	const std::string name_;
};

} // namespace vestarn
