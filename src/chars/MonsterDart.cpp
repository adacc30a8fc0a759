/*
 * Flies darts from monsters to a character or a decoy, and injures the target at the end. Both
 * forms of addMonsterDart fill a Dart and launch it into vEffect2, where update steers it until
 * hit removes it. The darts share one list of sparks, and the level of the last one thrown at a
 * character.
 */
#include "chars/MonsterDart.h"

#include <cstdlib>

#include "chars/Char.h"
#include "chars/Domsang.h"
#include "chars/Effect2.h"
#include "chars/Flight.h"
#include "core/Guard.h"
#include "gamescreen/Images.h"
#include "shell/Canvas.h"
#include "shell/Res.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"
#include "world/MapObjects.h"

namespace vestarn::MonsterDart {

namespace {

constexpr int speed = 12 * 1024; // a step, in parts of a pixel
constexpr int longestFlight = 61;
constexpr int sparkFrames = 4;

During<MyVector<Ref<Domsang>>> sparks{thisMap}; // they outlive their dart
int lastLevel = 0;                              // a dart at a decoy looks like the one before it

struct Point {
	int x, y;
};

bool isNear(Point way) { return std::abs(way.x) <= 15 && std::abs(way.y) < 16; }

/** How the darts of stronger monsters look, and what they leave behind. */
struct Look {
	int leastLevel;
	int w, h;  // of the frame in the picture
	int spark; // kind of Domsang
};
// Strongest first, because lookOf takes the first row that the level reaches: 60 gets the row of
// 51. Below 1 there is no look and no spark.
constexpr Look looks[] = {{101, 31, 23, 2}, {51, 14, 14, 5}, {31, 8, 8, 4}, {1, 8, 8, 3}};

const Look* lookOf(int level)
{
	for (const Look& look : looks)
		if (level >= look.leastLevel)
			return &look;
	return nullptr;
}

/** Small images of a boss's dart, each for four steps; 0 shows nothing. */
constexpr struct {
	int boss;
	// Steps in a round; the step divided by 4 is the index, so 20 is the most that five images
	// allow. A round of 20 with four images ends in four empty steps.
	int cycle;
	int images[5];
} bossDarts[] = {
	{114, 7, {1299, 1307}},
	{115, 20, {1379, 1380, 1379, 1382}},
	{116, 17, {1399, 1400, 1401, 1402}},
	{139, 20, {1459, 1380, 1461, 1382}},
	{144, 20, {1459, 1380, 1461, 1382}},
	{163, 20, {1459, 1380, 1461, 1382}},
};

struct Dart : Effect2 {
	void update() override;
	void paint(mGraphics& g) override;

	void launch();
	void turnTo(Point way);
	void setCourse();
	void move(Point way);
	void home();
	Point target() const
	{
		// Without a character the decoy must be set.
		return character ? Point{character->cx, character->cy} : Point{decoy->x, decoy->y};
	}
	void hit();
	void paintBoss(mGraphics& g) const;

	int x = 0, y = 0;
	Ref<Char> character;
	Ref<BuNhin> decoy;
	bool isBoss = false;
	int idBoss = 0, level = 0;
	std::int64_t dame = 0, dameMp = 0;

	int angle = 0, vx = 0, vy = 0;
	int life = 0;
	FlightView view{};
};

void Dart::launch()
{
	// Angles of the course grow clockwise, as y grows downward: a boss's dart starts straight
	// down, others start upward and to the side of the target.
	angle = isBoss ? 90 : target().x < x ? 240 : 300;
	setCourse();
	vEffect2.addElement(self(this));
}

// The velocity follows the angle only when this is called, at launch and in home; turnTo alone
// does not change it. A dart at a decoy therefore keeps its first velocity.
void Dart::setCourse()
{
	vx = Res::cos(angle) * speed >> 10;
	vy = Res::sin(angle) * speed >> 10;
}

/** At most 15 degrees in a step; one that is close and has missed flies on. */
void Dart::turnTo(Point way)
{
	constexpr int sharpest = 15, reach = 64;
	const int to = Res::angle(way.x, way.y), turn = to - angle;
	if (std::abs(turn) >= 90 && way.x * way.x + way.y * way.y <= reach * reach)
		return;
	// A small turn is made whole, a larger one by 15 degrees the shorter way: from 350 to 10 the
	// turn is -340, so 15 is added and fixangle brings 365 back to 5.
	if (std::abs(turn) < sharpest)
		angle = to;
	else
		angle = Res::fixangle(angle + ((turn >= 0 && turn < 180) || turn <= -181 ? sharpest : -sharpest));
}

void Dart::move(Point way)
{
	x += (vx + way.x) >> 10;
	y += (vy + way.y) >> 10;
}

/** Only those that are thrown at somebody turn after him. */
void Dart::home()
{
	// A dart at a character ages here and again in update, so it flies for at most 31 steps, one
	// at a decoy for 61.
	life++;
	const Point way{character->cx - x, character->cy - character->ch / 2 - y};
	if (isNear(way) || life >= longestFlight)
		return;
	turnTo(way);
	setCourse();
	const Point before{x, y};
	move(way);
	// FlightView has 90 upward, hence the reversed y.
	view = FlightView::of(Res::angle(x - before.x, before.y - y));
}

void Dart::hit()
{
	vEffect2.removeElement(self(this));
	if (character)
		character->doInjure(dame, dameMp, isBoss, idBoss);
	else
		decoy->doInjure();
}

void Dart::update()
{
	if (const Look* look = lookOf(level))
		sparks.addElement(make<Domsang>(x, y, look->spark));
	if (character)
		home();
	life++;
	const Point way{target().x - x, target().y - y};
	if (character && (character->statusMe == Char::A_DEAD || character->statusMe == Char::A_DEADFLY)) {
		x += way.x / 2;
		y += way.y / 2;
	}
	const Point wayToBody{way.x, way.y - 10};
	// A dart whose time is out hits too, wherever it is, so the damage it carries is still dealt.
	if (isNear(wayToBody) || life >= longestFlight)
		return hit();
	turnTo(wayToBody);
	move(wayToBody);
	for (const auto& spark : sparks.snapshot()) {
		spark->update();
		if (spark->frame >= sparkFrames)
			sparks.removeElement(spark);
	}
}

void Dart::paintBoss(mGraphics& g) const
{
	for (const auto& row : bossDarts)
		if (const int image = row.boss == idBoss ? row.images[GameCanvas::gameTick % row.cycle / 4] : 0)
			SmallImage::drawSmallImage(g, image, x, y, mGraphics::TRANS_NONE, mGraphics::CENTRED);
}

void Dart::paint(mGraphics& g)
{
	if (isBoss)
		return paintBoss(g);
	if (const Look* look = lookOf(level)) {
		// Only the strongest look has three pictures, one below the other; the rest stay with the
		// first.
		const int frame = look->leastLevel == looks[0].leastLevel ? view.picture : 0;
		g.drawRegion(Images::imgEffMob, 0, frame * look->h, look->w, look->h, view.transform, x, y, 0);
	}
	for (const auto& spark : sparks)
		spark->paint(g);
}

} // namespace

void addMonsterDart(int x, int y, const Ref<BuNhin>& b)
{
	const auto dart = make<Dart>();
	dart->x = x;
	dart->y = y;
	dart->decoy = b;
	dart->level = lastLevel;
	dart->launch();
}

void addMonsterDart(int x, int y, bool isBoss, int levelBoss, int idBoss, std::int64_t dame,
					std::int64_t dameMp, const Ref<Char>& c)
{
	const auto dart = make<Dart>();
	dart->x = x;
	dart->y = y;
	dart->character = c;
	dart->isBoss = isBoss;
	dart->idBoss = idBoss;
	dart->level = lastLevel = levelBoss;
	dart->dame = dame;
	dart->dameMp = dameMp;
	dart->launch();
}

} // namespace vestarn::MonsterDart
