#include "Scene.h"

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
		const auto residents = practice::residentRows();
		for (int i = 0; i < players; i++)
			arrives(firstId + i, residents[i % residents.size()], 1, placeOf(i), floor(placeOf(i)));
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

	Guest& guest = Guest::gI();
	std::optional<BusyMap> map;
	std::optional<practice::Ground> ground;
	int turn = 0;
};

/** 4 ms are the limit. */
void stepCrowdedScreen(benchmark::State& state)
{
	Crowd& crowd = Crowd::gI();
	measureSteps(state, [&] { crowd.messages(); });
}
BENCHMARK(stepCrowdedScreen)->Unit(benchmark::kMicrosecond);

/** 1.3 times plain SDL is the limit. */
void paintCrowdedScreen(benchmark::State& state)
{
	Crowd& crowd = Crowd::gI();
	measurePictures(state, [&] { crowd.messages(); });
}
BENCHMARK(paintCrowdedScreen)->UseManualTime()->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace vestarn
