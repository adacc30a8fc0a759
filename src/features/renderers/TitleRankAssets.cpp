/*
 * Finds the badge picture of a title, preferring the frame of its animation that is due now and
 * falling back to the still picture. The frame depends only on the clock, so badges asked for at
 * the same moment pulse together.
 */
#include "core/Clock.h"
#include "core/Text.h"
#include "features/renderers/OnCharacters.h"
#include "features/renderers/PictureSet.h"
#include "features/renderers/Shapes.h"

namespace vestarn::TitleRankAssets {

namespace {

constexpr int titles = 10, frames = 4;

// Title and frame share one number: title 2, frame 3 is 11, which divides back into 2 and 3.
constinit PictureSet<titles * frames> pulsing([](int picture) {
	return text("TitleRanksAnimated/title_0", picture / frames, "_f", picture % frames);
});
constinit PictureSet<titles> still([](int title) { return text("TitleRanks/title_0", title); });

} // namespace

int getPulseFrame()
{
	constexpr int frameTime = 180;
	constexpr int lastFrame = frames - 1;
	// Six steps of 180 ms show frames 0, 1, 2, 3, 2, 1, so a round takes 1080 ms and neither end
	// frame is shown twice running.
	return swing(static_cast<int>(Clock::steady() / frameTime % (2 * lastFrame)), lastFrame);
}

Ref<Image> get(int titleLevel)
{
	if (titleLevel < 0 || titleLevel >= titles)
		return nullptr;
	const Ref<Image>& image = pulsing[titleLevel * frames + getPulseFrame()];
	return image ? image : still[titleLevel];
}

} // namespace vestarn::TitleRankAssets
