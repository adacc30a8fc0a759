#include "world/Ambience.h"

#include "gamescreen/Camera.h"
#include "shell/Canvas.h"
#include "shell/MarroUtil.h"
#include "shell/Res.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

using GameScr::cmx;
using GameScr::cmy;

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
int drift(int depth) { return (2 - depth) * cmx * 20 / 120; }

} // namespace

AnimateEffect::AnimateEffect(Kind type, int number) : type(type)
{
	for (int i = 0; i < number; i++) {
		Position each;
		each.x = (cmx + 5 * Res::rnd((GameCanvas::w + 40) / 5)) * 10 - 200;
		each.y = (cmy + 5 * Res::rnd(GameCanvas::h / 5)) * 10 - 200;
		each.h = Res::rnd(depths());
		each.limitY = 16 + 4 * Res::rnd(3);
		each.v = Res::random(-1, 1);
		each.color = Res::rnd(each.limitY);
		list.push_back(each);
	}
}

void AnimateEffect::update()
{
	if (type == SNOW)
		updateSnow();
	else if (type == FALLING_LEAVES)
		updateFallingLeaves();
}

void AnimateEffect::replace(auto hasLeft)
{
	if (isStop)
		std::erase_if(list, hasLeft);
	for (Position& each : list) {
		if (!hasLeft(each))
			continue;
		each.x = Res::rnd((GameCanvas::w + 40) / 5) * 50 + cmx * 10 - 200;
		each.y = (cmy + 5 * Res::rnd(GameCanvas::h / 5) - GameCanvas::hh) * 10;
		each.h = Res::rnd(depths());
	}
}

void AnimateEffect::updateSnow()
{
	for (Position& flake : list) {
		flake.x += 2 * (flake.h + 1);
		flake.y += 5 * (flake.h + 1);
	}
	replace([](const Position& flake) { return flake.y / 10 > 30 * flake.h + cmy + GameCanvas::h - 90; });

	const int width = 10 * GameCanvas::w + 200;
	for (Position& flake : list) {
		if (flake.x / 10 + drift(flake.h) < cmx - 10)
			flake.x += width;
		if (flake.x / 10 + drift(flake.h) > cmx + GameCanvas::w + 10)
			flake.x -= width;
	}
}

void AnimateEffect::updateFallingLeaves()
{
	for (Position& leaf : list) {
		leaf.x += 10 * leaf.v;
		leaf.y += 10;
		if (++leaf.color >= leaf.limitY)
			leaf.color = 0;
	}
	replace([](const Position& leaf) {
		const int x = leaf.x / 10;
		return leaf.y / 10 > 40 * leaf.h + cmy + GameCanvas::h - 120 || x < cmx - GameCanvas::hw ||
			   x > cmx + GameCanvas::w + GameCanvas::hw;
	});
}

void AnimateEffect::paint(mGraphics& g)
{
	const mGraphics::Kept kept(g);
	GameCanvas::resetTrans(g);
	for (const Position& each : list) {
		const int x = each.x / 10 - cmx, y = each.y / 10 - cmy;
		if (type == FALLING_LEAVES)
			leafFrames().drawFrame(each.color / (each.limitY / 4), x, y, mGraphics::TRANS_NONE,
								   mGraphics::CENTRED, g);
		else if (type == SNOW && each.h > 0)
			snowFrames().drawFrame(each.h, x + drift(each.h), y, mGraphics::TRANS_MIRROR, 0, g);
	}
}

} // namespace vestarn
