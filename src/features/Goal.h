#pragma once

#include <cstdint>
#include <string>

namespace vestarn {

class mGraphics;
class myReader;
struct Card;

/** Something to do for points: the journey, the season and the clan have them. */
struct Goal {
	int period = 0; // 1 a day, 2 a week
	std::string name, description, metric;
	std::int64_t progress = 0, target = 0;
	int points = 0;

	bool isDone() const { return progress >= target; }
};

Goal readGoal(myReader& in, bool hasPeriod);

/** In a row, with what its points are called. */
void paintGoal(mGraphics& g, const Card& row, const Goal& goal, const char* points);

} // namespace vestarn
