#include "Scene.h"

namespace vestarn {
namespace {

constexpr int field = 23;
constexpr int players = 30, monsters = 100;
constexpr int firstId = 200'000; // above those of the practice world

/** Players of all schools among a hundred monsters, who strike with all that they have and are struck. */
class GreatFight : public Scene {
public:
	static GreatFight& gI()
	{
		static GreatFight& fight = *new GreatFight;
		return fight;
	}

	/** Each player strikes twice in a second, each monster every two. */
	void messages() override
	{
		turn++;
		for (int i = turn % 12; i < players; i += 12)
			playerStrikes(i);
		for (int i = turn % 50; i < monsters; i += 50)
			monsterStrikes(i);
	}

private:
	GreatFight() : Scene(field, monsters)
	{
		const auto rows = practice::fighterRows();
		for (int i = 0; i < players; i++) {
			const auto& fighter = rows[i % rows.size()];
			const int x = GameScr::view.x + 10 + (GameScr::view.w - 20) * i / players;
			arrives(firstId + i, fighter, fighter.classId, x, floor(x));
		}
		warmUp(200);
	}

	/** With one skill of its school after the other; each target shows its wound. */
	void playerStrikes(int i)
	{
		const int school = practice::fighterRows()[i % practice::fighterRows().size()].classId;
		std::vector<const practice::SkillRow*> skills;
		for (const auto& skill : practice::skillRows())
			if (skill.classId == school && skill.type == practice::Attack)
				skills.push_back(&skill);
		const practice::SkillRow& skill = *skills[(turn / 12 + i) % skills.size()];
		practice::Out strike(practice::code::PLAYER_ATTACK_NPC);
		strike.i(firstId + i).b(skill.id);
		for (int target = 0; target < skill.targets; target++)
			strike.b((i * 3 + target) % monsters);
		BusyMap::receive(strike);
		for (int target = 0; target < skill.targets; target++)
			BusyMap::receive(practice::Out(practice::code::NPC_HP)
								 .b((i * 3 + target) % monsters)
								 .l(500)
								 .l(120)
								 .z(i % 5 == 0));
	}

	void monsterStrikes(int i) const
	{
		BusyMap::receive(practice::Out(practice::code::NPC_ATTACK_PLAYER)
							 .b(i)
							 .i(firstId + i % players)
							 .l(400)
							 .l(100)
							 .s(i % 4 == 0 ? 2 : -1)
							 .b(0)
							 .b(0));
	}
};

/** 4 ms are the limit. */
void stepGreatFight(benchmark::State& state)
{
	GreatFight& fight = GreatFight::gI();
	measureSteps(state, [&] { fight.messages(); });
}
BENCHMARK(stepGreatFight)->Unit(benchmark::kMicrosecond);

/** 1.3 times plain SDL is the limit. */
void paintGreatFight(benchmark::State& state)
{
	GreatFight& fight = GreatFight::gI();
	measurePictures(state, [&] { fight.messages(); });
}
BENCHMARK(paintGreatFight)->UseManualTime()->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace vestarn
