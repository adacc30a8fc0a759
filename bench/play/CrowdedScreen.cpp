#include <benchmark/benchmark.h>

#include "Guest.h"
#include "PlainSdl.h"
#include "host/Sdl.h"
#include "support/BusyMap.h"

namespace vestarn {
namespace {

constexpr int field = 21;
constexpr int players = 200, monsters = 100;
constexpr int firstId = 100'000; // above those of the practice world

/** Everybody that a map holds at the busiest time, all of them in view, walking and fighting. */
class Crowd {
public:
	static Crowd& gI()
	{
		static Crowd& crowd = *new Crowd;
		return crowd;
	}

	Crowd()
	{
		guest.entersTheWorld();
		guest.goesTo(field);
		guest.player.waits(20);
		const auto& row = *std::ranges::find(practice::mapRows(), field, &practice::MapRow::id);
		map.emplace(row);
		ground.emplace(row);
		GameScr::vMob = {};
		map->fill(monsters, 0, 0);
		for (int i = 0; i < players; i++)
			arrives(i);
		for (int step = 0; step < 100; step++) { // pictures come from the server meanwhile
			messages();
			guest.player.waits();
			std::this_thread::sleep_for(std::chrono::milliseconds(2));
		}
	}

	/** What a server sends in one step: a fifth of them walk on, every twentieth strikes a monster. */
	void messages()
	{
		turn++;
		for (int i = turn % 5; i < players; i += 5) {
			const int x = placeOf(i) + turn % 60;
			BusyMap::receive(practice::Out(practice::code::PLAYER_MOVE).i(firstId + i).s(x).s(floor(x)));
		}
		for (int i = turn % 20; i < players; i += 20)
			BusyMap::receive(
				practice::Out(practice::code::PLAYER_ATTACK_NPC).i(firstId + i).b(1).b(i % monsters));
	}

private:
	static int placeOf(int i) { return GameScr::cmx + 10 + (GameScr::gW - 80) * i / players; }
	int floor(int x) const { return ground->floorBelow(x, GameScr::cmy); }

	/** Dressed as the residents of the practice world are. */
	void arrives(int i) const
	{
		const auto residents = practice::residentRows();
		const auto& row = residents[i % residents.size()];
		practice::Hero hero = practice::newHero(text(row.name, i), row.gender, row.head);
		hero.classId = 1;
		for (const int id : {row.weapon, row.shirt, row.trousers})
			hero.worn[practice::item(id)->type] = {id, 1};
		hero.hp = hero.maxHp();
		practice::Figure figure;
		figure.hero = &hero;
		figure.x = placeOf(i), figure.y = floor(figure.x);
		practice::Out arrival(practice::code::PLAYER_ADD);
		arrival.i(firstId + i);
		practice::writeOther(arrival, figure);
		BusyMap::receive(arrival);
	}

	Guest& guest = Guest::gI();
	std::optional<BusyMap> map;
	std::optional<practice::Ground> ground;
	int turn = 0;
};

/** The whole game screen, with the messages that have come in; 4 ms are the limit. */
void stepCrowdedScreen(benchmark::State& state)
{
	Crowd& crowd = Crowd::gI();
	for (auto _ : state) {
		Clock::turn(stepLength);
		crowd.messages();
		GameCanvas::update();
	}
	state.counters["players"] = GameScr::vCharInMap.size();
	state.counters["monsters"] = GameScr::vMob.size();
}
BENCHMARK(stepCrowdedScreen)->Unit(benchmark::kMicrosecond);

/** `timesPlainSdl`: how much more it costs than the same quads without the client; 1.3 is the limit. */
void paintCrowdedScreen(benchmark::State& state)
{
	Crowd& crowd = Crowd::gI();
	const auto paint = [] {
		host::beginPicture();
		GameCanvas::paint(Main::g);
		Main::g.reset();
	};
	double client = 0, straight = 0;
	int quads = 0;
	for (auto _ : state) {
		Clock::turn(stepLength);
		crowd.messages();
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
BENCHMARK(paintCrowdedScreen)->UseManualTime()->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace vestarn
