/*
 * Keeps each guardian's animation as data and tells for a moment of the time line which of its 36
 * frames shows and where it stands. The pictures come in through repeated calls of load, two at
 * most in each, and are also entered as numbered icons. Drawing has to cope with a frame that is
 * not there yet.
 */
#include "features/renderers/Guardians.h"

#include <algorithm>
#include <iterator>

#include "core/Clock.h"
#include "core/Text.h"
#include "shell/Image.h"
#include "shell/SmallImage.h"

namespace vestarn::Guardians {

namespace {

constexpr int frames = 36;

/** So many frames of the same length, in milliseconds of the time line. */
struct Run {
	int frames, length;
};

struct Guardian {
	const char* folder;
	int firstIcon;
	Place place;
	struct {
		int reach, from, peak, to;
	} lunge;
	// The frames of a guardian's runs add up to 36 and their times to 900. Runs left out at the
	// end are zero and are passed over.
	Run runs[7];
};

constexpr Guardian guardians[count] = {
	{"Level150Sword", 30000, {20, 60}, {}, {{4, 30}, {4, 26}, {12, 21}, {4, 26}, {4, 34}, {4, 26}, {4, 20}}},
	{"Level150Tieu",
	 31000,
	 {0, 5},
	 {7, 210, 500, 820},
	 {{3, 30}, {3, 28}, {6, 24}, {6, 22}, {6, 30}, {6, 25}, {6, 20}}},
	{"Level150Kunai",
	 32000,
	 {0, 7},
	 {6, 220, 520, 820},
	 {{6, 30}, {6, 25}, {6, 22}, {6, 28}, {6, 25}, {6, 20}}},
	{"Level150Cung", 33000, {0, 4}, {4, 300, 560, 820}, {{6, 30}, {6, 28}, {6, 30}, {6, 22}, {12, 20}}},
	{"Level150Dao",
	 34000,
	 {0, 6},
	 {11, 170, 500, 790},
	 {{6, 24}, {6, 22}, {6, 20}, {6, 27}, {6, 32}, {6, 25}}},
	{"Level150Quat",
	 35000,
	 {0, 4},
	 {5, 230, 550, 830},
	 {{6, 30}, {6, 25}, {6, 24}, {6, 25}, {6, 26}, {6, 20}}},
};

struct Pictures {
	Ref<Image> frames[Guardians::frames];
	int next = 0; // to be looked for
	std::int64_t lookAgainAt = 0;
};
Pictures loaded[count];

/** Skill tables name the pictures by number as well. */
void addIcon(int id, const Ref<Image>& image)
{
	const auto icon = make<MyImage>();
	icon->idImage = id;
	icon->img = image;
	SmallImage::imgNew.put(id, icon);
}

} // namespace

int frameAt(int guardian, int age)
{
	int frame = 0;
	for (const auto& [frames, length] : guardians[guardian].runs) {
		// The sword at 130 is past its first run of 4 * 30 = 120, so it shows frame 4 + 10 / 26 =
		// 4, counted from 0.
		if (age < frames * length)
			return frame + std::max(0, age) / length;
		age -= frames * length;
		frame += frames;
	}
	// Outside the loop frames is the constant 36 again, so every later age stays on the last
	// frame.
	return frames - 1;
}

Place placeAt(int guardian, int age)
{
	auto [x, y] = guardians[guardian].place;
	const auto& [reach, from, peak, to] = guardians[guardian].lunge;
	// Without a lunge all three times are 0, so neither branch runs and nothing divides by zero.
	// With a reach of 7 from 210 to a peak at 500, the age 355 gives 145 * 7 / 290 = 3.
	if (age > from && age <= peak)
		x += (age - from) * reach / (peak - from);
	else if (age > peak && age < to)
		x += reach - reach * (age - peak) / (to - peak);
	return {x, y};
}

const Ref<Image>& picture(int guardian, int frame) { return loaded[guardian].frames[frame]; }

void load(int guardian)
{
	constexpr int atOnce = 2; // they show for longer than a step, so this keeps ahead of them
	constexpr std::int64_t pause = 1'000;
	Pictures& pictures = loaded[guardian];
	// Only attempts to load count against the limit; pictures already there are passed over at no
	// cost.
	for (int left = atOnce; left > 0 && pictures.next < frames; pictures.next++) {
		Ref<Image>& image = pictures.frames[pictures.next];
		if (image)
			continue;
		left--;
		image = Image::createImage(
			text(guardians[guardian].folder, "/frame_", pictures.next < 9 ? "0" : "", pictures.next + 1));
		if (image)
			addIcon(guardians[guardian].firstIcon + pictures.next, image);
	}
	const std::int64_t now = Clock::steady();
	// After the last frame the search starts over for those that failed, but at most once a
	// second.
	if (pictures.next < frames || now < pictures.lookAgainAt)
		return;
	pictures.next = 0;
	pictures.lookAgainAt = now + pause;
}

} // namespace vestarn::Guardians
