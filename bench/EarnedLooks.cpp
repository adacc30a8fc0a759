/*
 * Measures how long sixty fully decorated characters take to paint and to step. Both benchmarks
 * work inside a Painting, where drawing is allowed: they build Heroes, which fills
 * GameScr::vCharInMap, and call getReady before the first measurement. The painting one then
 * repeats a single frame, so that measurePicture can hold it against one recording; the other runs
 * only the logic.
 */
#include <benchmark/benchmark.h>

#include "Painting.h"
#include "PlainSdl.h"
#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharLooks.h"
#include "chars/SkillPictures.h"
#include "core/Clock.h"
#include "data/SkillRecords.h"
#include "features/renderers/Guardians.h"
#include "gamescreen/Camera.h"
#include "gamescreen/World.h"
#include "shell/mGraphics.h"
#include "support/BusyMap.h"

namespace vestarn {

namespace {

constexpr int people = 60, highest = 9;

/** Each of them has earned all that there is, and every second one has called its guardian. */
class Heroes {
public:
	Heroes() : map_(practice::mapRows().front())
	{
		// Stopped before any guardian gets its startedAt, so that all of them begin at one moment
		// and getReady can bring them to mid-strike with a single turn.
		Clock::stop();
		const practice::LookRow& elder = practice::allLooks().back();
		practice::Pictures pictures(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "world");
		BusyMap::receive(
			practice::followerSheet(elder, pictures.monster(elder.follower, 0, mGraphics::zoomLevel)));
		for (int i = 0; i < people; i++)
			add(i);
	}
	~Heroes() { Clock::run(); }

	void step()
	{
		GameCanvas::gameTick++;
		guardEach("update a character", GameScr::vCharInMap, [](Char& c) { c.update(); });
		guardEach("show a character", GameScr::vCharInMap, [](Char& c) { c.advance(); });
	}

	void paint(mGraphics& g)
	{
		// This runs many times on one g, twenty times in getReady alone, so the shift below must
		// not add up from call to call.
		const mGraphics::Kept kept(g);
		g.translate(-GameScr::view.x, -GameScr::view.y);
		guardEach("paint a character", GameScr::vCharInMap, [&](Char& c) { c.paint(g); });
	}

	void getReady(mGraphics& g)
	{
		constexpr int steps = 20; // until all pictures are loaded
		for (int i = 0; i < steps; i++) {
			step();
			paint(g);
			map_.sendIcons();
		}
		Clock::turn(Guardians::shownFor / 2); // in the middle of a strike
	}

private:
	void add(int i)
	{
		const auto c = make<Char>();
		c->charID = i + 1;
		c->cName = "Minh";
		// Spreads them evenly, beginning 20 from the left edge: in a view 240 wide, number 30
		// stands at 20 + 200 * 30 / 60 = 120. They fill four rows, 50 apart.
		c->cx = GameScr::view.x + 20 + (GameScr::view.w - 40) * i / people;
		c->cy = GameScr::view.y + 90 + i % 4 * 50;
		c->cHP = c->cMaxHP = 100;
		c->statusMe = Char::A_NOTHING;
		c->looks->head = 2, c->looks->body = 1, c->looks->leg = 0, c->looks->weapon = 12;
		c->decorations->titleLevel = c->decorations->treasureLevel = c->decorations->bloodlineLevel =
			c->decorations->chakraRealmLevel = highest;
		c->decorations->titleName = "Kage";
		c->decorations->equipmentEffectEnabled = true;
		c->decorations->equipmentEffectTier = 5;
		c->decorations->gemInscriptionCount = 5;
		if (i % 2 == 0) {
			// Number 0 gets the first guardian, number 2 the next, starting over after
			// Guardians::count of them.
			c->greatSkill->templateId = Guardians::first + i / 2 % Guardians::count;
			c->greatSkill->startedAt = Clock::steady();
			c->greatSkill->x = c->cx + 80, c->greatSkill->y = c->cy - 18;
		}
		GameScr::vCharInMap.addElement(c);
	}

	BusyMap map_;
};

/** 1.3 times plain SDL is the limit. */
void paintEarnedLooks(benchmark::State& state)
{
	const Painting painting([&](mGraphics& g) {
		Heroes heroes;
		heroes.getReady(g);
		const auto paint = [&] { heroes.paint(g); };
		measurePicture(state, paint);
	});
}
BENCHMARK(paintEarnedLooks)->UseManualTime()->Unit(benchmark::kMicrosecond);

/** One logic step of all of them; 4000 microseconds are the limit. */
void stepEarnedLooks(benchmark::State& state)
{
	const Painting painting([&](mGraphics& g) {
		Heroes heroes;
		heroes.getReady(g);
		for (auto _ : state)
			heroes.step();
	});
}
BENCHMARK(stepEarnedLooks)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace vestarn
