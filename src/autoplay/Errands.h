#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "autoplay/Auto.h"
#include "autoplay/Turn.h"
#include "core/Time.h"

/**
 * What the auto-play does with the character in between, such as turning cards: the task rests meanwhile. An
 * errand is a class on Auto.h, like a task. Whoever wants one only says so. The runner finds the time, ends
 * one that gets nowhere, which comes again later each time, and leads the character back to where its task,
 * its leader or a fight had it.
 */
namespace vestarn::Errands {

struct Wish {
	Ref<Auto> errand;
	Turn turn{};
};
inline During<std::vector<Wish>> wishes{thisCharacter};

/** Says in each step whether an errand of that class is wanted. It goes on until it is wanted no longer. */
template <class Errand>
void follow(bool isWanted)
{
	const auto known = std::ranges::find_if(
		wishes, [](const Wish& each) { return bool(each.errand.template as<Errand>()); });
	if (!isWanted && known != wishes.end())
		wishes.erase(known);
	else if (isWanted && known == wishes.end())
		wishes.push_back({make<Errand>()});
}

/** Each step, after all have said what they want. */
void update();

/** The one that has the character, or none. */
Ref<Auto> current();

/** For the status: the one that has had the character for a while, and those that came to nothing. */
std::string underWay();
std::string inVain();

/** The character stops where it is, and is led back once all is done. */
void letGo();

/** It stays where it is: something else begins here. */
void forgetWayBack();

} // namespace vestarn::Errands
