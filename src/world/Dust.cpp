/*
 * Runs short dust and splash animations in two fixed pools of two slots each. Starting claims a
 * free slot at frame 0, updateDust moves it and advances its frame until the frames run out and
 * the slot is free again, and paintDust draws what is on the screen. Loading either kind also
 * frees its slots, which ends whatever was playing there.
 */
#include "world/Dust.h"

#include <algorithm>

#include "core/Text.h"
#include "shell/Canvas.h"
#include "shell/mGraphics.h"
#include "world/Background.h"

namespace vestarn::Dust {

using namespace GameCanvas;

namespace {

struct Puff {
	int x = 0, y = 0;
	int state = -1; // -1 free

	bool isFree() const { return state < 0; }
};

constexpr int dustFrames = 5, splashFrames = 3;
Ref<Image> imgDust[2][dustFrames];
Ref<Image> imgWS[splashFrames];
Puff dust[2];
Puff splashes[2];

bool start(Puff& puff, int x, int y)
{
	if (!Background::isFullGraphics() || !puff.isFree())
		return false;
	puff = {x, y, 0};
	return true;
}

void paint(mGraphics& g, const Puff& puff, const Ref<Image>* frames)
{
	if (!puff.isFree() && isPaint(puff.x, puff.y))
		g.drawImage(frames[puff.state], puff.x, puff.y, mGraphics::CENTRED);
}

} // namespace

void loadDust()
{
	std::ranges::fill(dust, Puff{});
	// The first picture stands for the whole set: once it is there, nothing is loaded again.
	if (!Background::isFullGraphics() || imgDust[0][0])
		return;
	for (int row = 0; row < 2; row++)
		for (int frame = 0; frame < dustFrames; frame++)
			imgDust[row][frame] = loadImage(text("/e/d", row, frame));
}

void loadWaterSplash()
{
	std::ranges::fill(splashes, Puff{});
	if (Background::isFullGraphics())
		for (int frame = 0; frame < splashFrames; frame++)
			imgWS[frame] = loadImage(text("/e/w", frame));
}

bool startDust(int dir, int x, int y) { return start(dust[dir == 1 ? 0 : 1], x, y); }
// With both slots busy this picks slot 1, which start then refuses.
bool startWaterSplash(int x, int y) { return start(splashes[splashes[0].isFree() ? 0 : 1], x, y); }

void updateDust()
{
	for (Puff& each : dust) {
		if (each.isFree())
			continue;
		// Slot 0, taken for direction 1, drifts left and slot 1 drifts right.
		each.x += &each == dust ? -1 : 1;
		each.y--;
		if (++each.state >= dustFrames)
			each.state = -1;
	}
	for (Puff& each : splashes) {
		if (each.isFree())
			continue;
		each.y--;
		if (gameTick % 2 == 0 && ++each.state >= splashFrames)
			each.state = -1;
	}
}

void paintDust(mGraphics& g)
{
	for (const Puff& each : dust)
		paint(g, each, imgDust[&each - dust]);
	for (const Puff& each : splashes)
		paint(g, each, imgWS);
}

} // namespace vestarn::Dust
