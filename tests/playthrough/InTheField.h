/*
 * A fixture for tests that put a logged-in character among monsters and then let the server send
 * it messages. A test calls entersField first, joins if it needs skills, and then sets targets,
 * brings in a second player or sends messages, stepping on until a condition holds.
 */
#pragma once

#include <string>

#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "chars/Skill.h"
#include "gamescreen/World.h"
#include "support/Player.h"
#include "world/MapObjects.h"
#include "world/Mob.h"

namespace vestarn {

/** A player among monsters, to whom the server may say anything. */
struct InTheField : testing::Test {
	static Char& me() { return *Char::getMyChar(); }

	void entersField(int column = 17)
	{
		lan.entersAs("lanhoa").waits(10);
		world.command(text("go 21 ", column));
		lan.waits(40);
	}

	/** With skills for every level. */
	void joins(int school)
	{
		world.command("experience 5000000");
		world.command(text("school ", school));
		lan.waits(40);
	}

	// Clears the old focus first, then relies on each cast giving nothing for a target of another
	// kind.
	static void aimsAt(const Ref<Shared>& target)
	{
		me().clearFocus(Target::none);
		me().mobFocus = target.as<Mob>();
		me().charFocus = target.as<Char>();
		me().itemFocus = target.as<ItemMap>();
		OwnChar::isManualFocus = true;
	}

	static Ref<Skill> skill(int id)
	{
		const auto found =
			std::ranges::find_if(me().vSkill, [&](const auto& each) { return each->template_->id == id; });
		return found == me().vSkill.end() ? Ref<Skill>() : *found;
	}

	/** Another player, who stands still wherever a message puts that one. */
	Ref<Char> fighterComes()
	{
		// Withheld before the fighter comes, so that no move of its own undoes the place a test
		// gives it.
		world.command("withhold PLAYER_MOVE");
		world.command("fighter 1");
		lan.waits(10);
		// Takes the newest entry for the fighter, so nobody else may arrive in these ten steps.
		return GameScr::vCharInMap.lastElement();
	}

	template <class... Fields>
	void says(const Fields&... fields)
	{
		const std::string answer = world.command(text("send ", fields...));
		// A failed ASSERT leaves only this helper; the calling test goes on.
		ASSERT_FALSE(answer.starts_with("error")) << answer;
	}

	template <class Condition>
	bool waitsUntil(Condition condition, int steps = 200)
	{
		// Checks before each step and once more after the last, so a condition that already holds
		// costs no step.
		while (steps-- > 0 && !condition())
			lan.waits();
		return condition();
	}

	PracticeWorld world;
	Player lan{world};
};

} // namespace vestarn
