/*
 * Keeps a swarm of snowflakes or leaves falling around the camera's view. The constructor scatters
 * them, update moves them by kind, and replace puts those that have left back in at new random
 * places. Positions are world coordinates in tenths of a pixel, so painting divides by ten before
 * taking off the view's corner.
 */
#include "world/Ambience.h"

#include "gamescreen/Camera.h"
#include "shell/Canvas.h"
#include "shell/Image.h"
#include "shell/MarroUtil.h"
#include "shell/Res.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

using GameScr::view;

const FrameImage& snowFrames()
{
	static const FrameImage frames(GameCanvas::loadImage("/u/tuyet"), 5, 5);
	return frames;
}

const FrameImage& leafFrames()
{
	static const FrameImage frames(GameCanvas::loadImage("/u/cobay"), 16, 10);
	return frames;
}

/** Flakes far away move less with the camera than near ones. */
int drift(int depth) { return (2 - depth) * view.x * 20 / 120; }

} // namespace

AnimateEffect::AnimateEffect(Kind type, int number) : type_(type)
{
	for (int i = 0; i < number; i++) {
		Position each;
		each.x = (view.x + 5 * Res::random((GameCanvas::w + 40) / 5)) * 10 - 200;
		each.y = (view.y + 5 * Res::random(GameCanvas::h / 5)) * 10 - 200;
		each.h = Res::random(depths());
		each.limitY = 16 + 4 * Res::random(3);
		each.v = Res::random(-1, 1);
		each.color = Res::random(each.limitY);
		list_.push_back(each);
	}
}

void AnimateEffect::update()
{
	if (type_ == SNOW)
		updateSnow();
	else if (type_ == FALLING_LEAVES)
		updateFallingLeaves();
}

void AnimateEffect::replace(auto hasLeft)
{
	// After stop, those that have left are erased first, so the loop below finds none to bring
	// back and the list only shrinks.
	if (isStop_)
		std::erase_if(list_, hasLeft);
	for (Position& each : list_) {
		if (!hasLeft(each))
			continue;
		each.x = Res::random((GameCanvas::w + 40) / 5) * 50 + view.x * 10 - 200;
		each.y = (view.y + 5 * Res::random(GameCanvas::h / 5) - GameCanvas::halfH) * 10;
		each.h = Res::random(depths());
	}
}

void AnimateEffect::updateSnow()
{
	for (Position& flake : list_) {
		flake.x += 2 * (flake.h + 1);
		flake.y += 5 * (flake.h + 1);
	}
	// The bound depends on depth: a flake at depth 2 goes 30 pixels above the view's lower edge,
	// one at depth 0 already 90 above it.
	replace([](const Position& flake) { return flake.y / 10 > 30 * flake.h + view.y + GameCanvas::h - 90; });

	// The view's width plus a 10 pixel margin on either side, in tenths, so a flake leaving one
	// side comes in at the other.
	const int width = 10 * GameCanvas::w + 200;
	for (Position& flake : list_) {
		if (flake.x / 10 + drift(flake.h) < view.x - 10)
			flake.x += width;
		if (flake.x / 10 + drift(flake.h) > view.x + GameCanvas::w + 10)
			flake.x -= width;
	}
}

void AnimateEffect::updateFallingLeaves()
{
	for (Position& leaf : list_) {
		leaf.x += 10 * leaf.v;
		leaf.y += 10;
		if (++leaf.color >= leaf.limitY)
			leaf.color = 0;
	}
	replace([](const Position& leaf) {
		const int x = leaf.x / 10;
		return leaf.y / 10 > 40 * leaf.h + view.y + GameCanvas::h - 120 || x < view.x - GameCanvas::halfW ||
			   x > view.x + GameCanvas::w + GameCanvas::halfW;
	});
}

void AnimateEffect::paint(mGraphics& g)
{
	const mGraphics::Kept kept(g);
	GameCanvas::resetTrans(g);
	for (const Position& each : list_) {
		const int x = each.x / 10 - view.x, y = each.y / 10 - view.y;
		// The counter stays below limitY, so the frame is 0 to 3: with limitY 20, color 13 gives
		// 13 / 5 = 2.
		if (type_ == FALLING_LEAVES)
			leafFrames().drawFrame(each.color / (each.limitY / 4), x, y, mGraphics::TRANS_NONE,
								   mGraphics::CENTRED, g);
		else if (type_ == SNOW && each.h > 0)
			snowFrames().drawFrame(each.h, x + drift(each.h), y, mGraphics::TRANS_MIRROR, 0, g);
	}
}

} // namespace vestarn
