#pragma once

#include <benchmark/benchmark.h>

#include "Guest.h"
#include "PlainSdl.h"
#include "host/Sdl.h"
#include "support/BusyMap.h"

namespace vestarn {

/** Another player comes, dressed as those are whom the practice world moves. */
inline void arrives(int id, const practice::ResidentRow& row, int classId, int x, int y)
{
	practice::Hero hero = practice::newHero(text(row.name, id), row.gender, row.head);
	hero.classId = classId;
	for (const int item : {row.weapon, row.shirt, row.trousers})
		hero.worn[practice::item(item)->type] = {item, 1};
	hero.hp = hero.maxHp();
	practice::Figure figure;
	figure.hero = &hero;
	figure.x = x, figure.y = y;
	practice::Out arrival(practice::code::PLAYER_ADD);
	arrival.i(id);
	practice::writeOther(arrival, figure);
	BusyMap::receive(arrival);
}

/** A field full of players and monsters who do what the server says. */
class Scene {
public:
	virtual ~Scene() = default;

	/** What comes from the server in one step. */
	virtual void messages() = 0;

protected:
	Scene(int field, int monsters) : row_(rowOf(field)), ground_(row_)
	{
		guest_.entersTheWorld();
		guest_.goesTo(field);
		guest_.player.waits(20);
		map_.emplace(row_);
		GameScr::vMob = {};
		map_->fill(monsters, 0, 0);
	}

	/** Pictures come from the server meanwhile. */
	void warmUp(int steps)
	{
		for (int step = 0; step < steps; step++) {
			messages();
			guest_.player.waits();
			std::this_thread::sleep_for(std::chrono::milliseconds(2));
		}
	}

	int floor(int x) const { return ground_.floorBelow(x, GameScr::view.y); }

	int turn = 0;

private:
	static const practice::MapRow& rowOf(int field)
	{
		return *std::ranges::find(practice::mapRows(), field, &practice::MapRow::id);
	}

	const practice::MapRow& row_;
	const practice::Ground ground_;
	Guest& guest_ = Guest::gI();
	std::optional<BusyMap> map_;
};

/** Steps the whole game screen, with the messages that have come in. */
template <class Messages>
void measureSteps(benchmark::State& state, Messages messages)
{
	for (auto _ : state) {
		Clock::turn(stepLength);
		messages();
		GameCanvas::update();
	}
	state.counters["players"] = GameScr::vCharInMap.size();
	state.counters["monsters"] = GameScr::vMob.size();
}

/** `timesPlainSdl`: how much more a picture costs than the same quads without the client. */
template <class Messages>
void measurePictures(benchmark::State& state, Messages messages)
{
	const auto paint = [] {
		host::beginPicture();
		GameCanvas::paint(Main::g);
		Main::g.reset();
	};
	double client = 0, straight = 0;
	int quads = 0;
	for (auto _ : state) {
		Clock::turn(stepLength);
		messages();
		GameCanvas::update();
		const PlainSdl plain(paint); // each text of this picture is known from now on
		const double taken = secondsFor(paint);
		straight += secondsFor([&] { plain.draw(); });
		client += taken;
		quads = plain.quads();
		state.SetIterationTime(taken);
	}
	state.counters["quads"] = quads;
	state.counters["timesPlainSdl"] = client / straight;
}

} // namespace vestarn
