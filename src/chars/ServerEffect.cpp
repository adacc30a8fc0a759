/*
 * Plays effects of the game data frame by frame, at a place or on a character. begin looks up the
 * effect and puts a Playing on vEffect2, and the public functions then fill in where and how long.
 * update first waits for the pictures, then steps the frame, and calls end when the rounds or the
 * time are used up or the followed character has left.
 */
#include "chars/ServerEffect.h"

#include <algorithm>

#include "chars/Char.h"
#include "chars/Effect2.h"
#include "core/Clock.h"
#include "data/PaintRecords.h"
#include "gamescreen/World.h"
#include "shell/Canvas.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"
#include "world/Background.h"

namespace vestarn::ServerEffect {

namespace {

constexpr int flashEffect = 120;

struct Playing : Effect2 {
	void update() override;
	void paint(mGraphics& g) override;
	Ref<Char> followed() const override { return c; }
	bool awaitPictures();
	void end();

	Ref<EffectCharPaint> eff;
	int frame = 0; // the frame that shows
	int x = 0, y = 0;
	int dir = 1;
	Ref<Char> c; // whom it follows, or none
	int loopCount = 0;
	std::int64_t endTime = 0; // 0: it plays so many times
	int patience = 12;        // steps until it begins without its pictures
};

/** The first time they are still on their way: all of them are asked for at once. */
bool Playing::awaitPictures()
{
	const auto isHere = [](const EffectInfoPaint& frame) {
		return frame.idImg <= 0 || SmallImage::isExistingImage(frame.idImg);
	};
	// count_if visits every frame, where all_of would stop at the first missing picture and leave
	// the rest unasked for.
	const bool areAllHere = std::ranges::count_if(eff->arrEfInfo, isHere) == eff->arrEfInfo.length();
	// With pictures missing it holds for 11 steps and begins on the twelfth anyway.
	patience = areAllHere ? 0 : patience - 1;
	return patience > 0;
}

void Playing::end()
{
	if (eff->idEf == flashEffect)
		Background::flash.steps = 0;
	vEffect2.removeElement(self(this));
}

void Playing::update()
{
	if (patience > 0 && awaitPictures())
		return;
	if (++frame >= eff->arrEfInfo.length()) {
		frame = 0;
		// A count of 2 plays twice, and 0 or less still plays once. With an end time the count is
		// not looked at.
		if (endTime == 0 && --loopCount <= 0)
			return end();
	}
	const bool isOver = endTime != 0 && Clock::steady() > endTime;
	// The own character is exempt. Others end it only on a tick that 11 divides, so the effect may
	// linger a little after they left.
	const bool hasLeft = c && c != Char::myChar && !GameScr::vCharInMap.contains(c);
	if (isOver || (hasLeft && GameCanvas::gameTick % 11 == 0))
		end();
}

void Playing::paint(mGraphics& g)
{
	const EffectInfoPaint& frame = eff->arrEfInfo[this->frame];
	const int left = (c ? c->cx : x) + frame.dx * dir, top = (c ? c->cy : y) + frame.dy;
	if (GameCanvas::isPaint(left, top))
		SmallImage::drawSmallImage(g, frame.idImg, left, top, mGraphics::facing(dir), mGraphics::CENTRED);
}

/** None for an unknown number and for an effect without frames. */
Ref<Playing> begin(int id)
{
	const Ref<EffectCharPaint> eff = GameScr::entry(GameScr::effectPaints, id);
	// A missing array throws on length(), so it is tested first; an empty one would leave paint
	// without a frame 0.
	if (!eff || !eff->arrEfInfo || eff->arrEfInfo.length() == 0)
		return {};
	const auto playing = make<Playing>();
	playing->eff = eff;
	Effect2::vEffect2.addElement(playing);
	return playing;
}

} // namespace

void addServerEffect(int id, int cx, int cy, int loopCount, int dir)
{
	if (const auto playing = begin(id)) {
		playing->x = cx;
		playing->y = cy;
		playing->loopCount = loopCount;
		playing->dir = dir;
	}
}

void addServerEffect(int id, const Ref<Char>& c, int loopCount)
{
	if (const auto playing = begin(id)) {
		playing->c = c;
		playing->loopCount = loopCount;
	}
}

void addServerEffectWithTime(int id, const Ref<Char>& c, std::int64_t timeLengthInSecond)
{
	if (const auto playing = begin(id)) {
		playing->c = c;
		playing->endTime = Clock::steady() + timeLengthInSecond * 1000;
	}
}

} // namespace vestarn::ServerEffect
