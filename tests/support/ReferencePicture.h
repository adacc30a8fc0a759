#pragma once

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>
#include <string>

#include "core/Array.h"
#include "host/Drawing.h"
#include "host/Host.h"

namespace vestarn {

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
		const Path kept =
			Path(__FILE__).parent_path().parent_path() / "playthrough/pictures" / (name_ + ".png");
		const Path folder = std::filesystem::canonical("/proc/self/exe").parent_path() / "pictures";
		const Path seen = folder / (name_ + ".png");
		std::filesystem::create_directories(folder);
		ASSERT_TRUE(host::savePicture(seen));
		if (std::getenv("RENEW_PICTURES")) {
			std::filesystem::create_directories(kept.parent_path());
			std::filesystem::copy_file(seen, kept, std::filesystem::copy_options::overwrite_existing);
			return;
		}
		const host::PictureRef wanted = read(kept), shown = read(seen);
		ASSERT_TRUE(wanted && shown) << "no picture " << kept;
		ASSERT_EQ(host::pictureWidth(*wanted), host::pictureWidth(*shown)) << name_;
		ASSERT_EQ(host::pictureHeight(*wanted), host::pictureHeight(*shown)) << name_;
		EXPECT_LE(difference(*wanted, *shown, folder / (name_ + "-differences.ppm")), mostPixels)
			<< "pixels differ from " << kept << ", see " << folder;
	}

private:
	using Path = std::filesystem::path;

	static constexpr int sameColour =
		24; // in each of red, green and blue: fonts are drawn a little differently
	static constexpr int mostPixels = 100;

	static host::PictureRef read(const Path& file)
	{
		std::ifstream in(file, std::ios::binary);
		const std::string bytes{std::istreambuf_iterator<char>(in), {}};
		return host::decodePicture(
			std::span(reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()));
	}

	static bool isSame(std::uint32_t one, std::uint32_t other)
	{
		const auto part = [](std::uint32_t colour, int shift) {
			return static_cast<int>(colour >> shift & 0xFF);
		};
		return std::ranges::all_of(std::initializer_list<int>{0, 8, 16}, [&](int shift) {
			return std::abs(part(one, shift) - part(other, shift)) <= sameColour;
		});
	}

	/** How many pixels; they are red in the file, and the rest is pale. */
	static int difference(const host::Picture& wanted, const host::Picture& shown, const Path& file)
	{
		const int w = host::pictureWidth(shown), h = host::pictureHeight(shown);
		std::ofstream out(file, std::ios::binary);
		out << "P6 " << w << " " << h << " 255\n";
		int count = 0;
		for (int y = 0; y < h; y++)
			for (int x = 0; x < w; x++) {
				const std::uint32_t colour = host::pixel(shown, x, y);
				const bool differs = !isSame(host::pixel(wanted, x, y), colour);
				const char grey = static_cast<char>(160 + (colour >> 8 & 0xFF) / 4);
				out.write(differs ? "\xFF\0\0" : std::string(3, grey).data(), 3);
				count += differs;
			}
		return count;
	}

	const std::string name_;
};

} // namespace vestarn
