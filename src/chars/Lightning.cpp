/*
 * Draws lightning as jagged lines that are rolled anew on every other step, at most five times
 * before it is removed. addLight picks the targets in reach and makes the first bolts; update
 * replaces them through strike, and paint only draws what bolts_ holds. A chain moves its start
 * along the targets and drops those it has passed.
 */
#include "chars/Lightning.h"

#include <algorithm>
#include <cstdlib>

#include "core/Clock.h"
#include "shell/Canvas.h"
#include "shell/Res.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int core = 0xFCFCFD;
constexpr int reachX = 100, reachY = 50;
constexpr int mostStrikes = 5;
constexpr int leapTime = 310; // milliseconds at a target before the next
constexpr int linesInAStep = 7;

/** A point so far away in a direction, upward for angles below 180. */
std::pair<int, int> away(int x, int y, int angle, int distance)
{
	// Res gives sine and cosine in parts of 1024, which the shift by 10 takes out again.
	return {x + ((distance * Res::cos(angle)) >> 10), y + ((-distance * Res::sin(angle)) >> 10)};
}

} // namespace

void Lightning::addLight(const MyVector<EPosition>& position, const EPosition& firstPos, bool isContinue,
						 int color)
{
	const auto light = make<Lightning>();
	light->start_ = firstPos;
	light->isChain_ = isContinue;
	light->edge_ = color;
	for (const EPosition& target : position)
		if (std::abs(target.x - firstPos.x) < reachX && std::abs(target.y - firstPos.y) < reachY)
			light->targets_.push_back(target);
	light->strike();
	vEffect2.addElement(light);
}

/** A jagged line with a spark here and there. */
Lightning::Bolt Lightning::boltTo(const EPosition& target, const EPosition& origin)
{
	const int heading = Res::angle(target.x - origin.x, origin.y - target.y);
	const int stride = Res::random(15) + 10;
	const int length = Res::distance(origin.x, origin.y, target.x, target.y) - 20;
	Bolt bolt{{origin.x, origin.y}};
	// The bends stop some 20 pixels short of the target. At distance 80 and stride 20 they come at
	// about 20, 40 and 60; below a distance of 20 there is none, and the bolt is one straight
	// line.
	for (int d = stride; Res::distance(origin.x, origin.y, bolt.back().x, bolt.back().y) < length;
		 d += stride) {
		const auto [x, y] = away(origin.x, origin.y, Res::fixangle(heading - 5 + Res::random(10)), d);
		bolt.push_back({x, y, static_cast<int>(bolt.size()) - 1});
	}
	const int joints = static_cast<int>(bolt.size());
	bolt.push_back({target.x, target.y, joints - 1});
	// Sparks spring only from the bends: 0 is the origin, and the target lies at joints.
	for (int k = 1; k < joints; k++)
		for (int sparks = Res::random(2); sparks > 0; sparks--) {
			const auto [x, y] = away(bolt[k].x, bolt[k].y, 180 + Res::random(180), Res::random(10) + 5);
			bolt.push_back({x, y, k, true});
		}
	return bolt;
}

void Lightning::strike()
{
	bolts_.clear();
	EPosition origin = start_;
	for (const EPosition& target : targets_) {
		bolts_.push_back(boltTo(target, origin));
		if (isChain_)
			origin = target;
	}
}

void Lightning::update()
{
	age_++;
	if (GameCanvas::gameTick % 2 == 0)
		return;
	const std::int64_t now = Clock::steady();
	// The last target is never dropped here, so a chain has something to strike until its rolls
	// are used up.
	if (isChain_ && targets_.size() >= 2 && now - lastLeap_ >= leapTime) {
		lastLeap_ = now;
		start_ = targets_.front();
		targets_.erase(targets_.begin());
	}
	strike();
	if (++strikes_ >= mostStrikes || targets_.empty())
		vEffect2.removeElement(self(this));
}

void Lightning::paintLine(mGraphics& g, const Point& point, const Point& other) const
{
	g.setColor(core);
	g.drawLine(point.x, point.y, other.x, other.y);
	if (point.isSpark)
		return;
	g.setColor(edge_);
	g.drawLine(point.x - 1, point.y, other.x - 1, other.y);
	if (isChain_)
		g.drawLine(point.x + 1, point.y, other.x + 1, other.y);
}

void Lightning::paint(mGraphics& g)
{
	// A chain shows seven more lines with each step, and lines outside the view count too. Other
	// bolts show whole at once.
	int left = isChain_ ? linesInAStep * std::max(age_, 1) : INT32_MAX;
	for (const Bolt& bolt : bolts_)
		for (const Point& point : bolt) {
			if (point.joined < 0)
				continue;
			const Point& other = bolt[point.joined];
			if (GameCanvas::isPaint(point.x, point.y) && GameCanvas::isPaint(other.x, other.y))
				paintLine(g, point, other);
			if (--left <= 0)
				return;
		}
}

} // namespace vestarn
