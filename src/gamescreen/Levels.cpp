/*
 * Converts between experience and levels by adding up or taking off what each level costs.
 */
#include "chars/Char.h"
#include "gamescreen/GameTables.h"

namespace vestarn::GameScr {

std::int64_t getMaxExp(int level)
{
	std::int64_t sum = 0;
	for (int i = 0; i <= level && exps.has(i); i++)
		sum += exps[i];
	return sum;
}

Level getLevelExp(std::int64_t exp)
{
	int level = 0;
	// With costs of 100 and 200, 250 gives level 1 and a rest of 150.
	for (; exps.has(level) && exp >= exps[level]; level++)
		exp -= exps[level];
	return {level, exp};
}

void setLevel_Exp(std::int64_t exp, bool value)
{
	const Level now = getLevelExp(exp);
	const Ref<Char>& me = Char::getMyChar();
	if (value)
		me->clevel = now.level;
	me->cExpR = now.rest;
}

} // namespace vestarn::GameScr
