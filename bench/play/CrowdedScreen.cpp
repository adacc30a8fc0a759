#include "Scene.h"

namespace vestarn {
namespace {

constexpr int field = 21;
constexpr int players = 200, monsters = 100;
constexpr int firstId = 100'000; // above those of the practice world

/** Everybody that a map holds at the busiest time, all of them in view, walking and fighting. */
class Crowd : public Scene {
public:
	static Crowd& gI()
	{
		static Crowd& crowd = *new Crowd;
		return crowd;
	}

	Crowd() : Scene(field, monsters)
	{
		const auto residents = practice::residentRows();
		for (int i = 0; i < players; i++)
			arrives(firstId + i, residents[i % residents.size()], 1, placeOf(i), floor(placeOf(i)));
		warmUp(100);
	}

	/** A fifth of them walk on, every twentieth strikes a monster. */
	void messages() override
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
	static int placeOf(int i) { return GameScr::view.x + 10 + (GameScr::view.w - 80) * i / players; }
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
