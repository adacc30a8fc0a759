#pragma once

#include <cstdint>
#include <vector>

#include "chars/Effect.h"
#include "chars/Effect2.h"

namespace vestarn {

/** Bolts from a caster to its targets, each drawn anew a few times. */
class Lightning : public Effect2 {
public:
	/** With `isContinue` it leaps from target to target; else a bolt goes to each. Far targets are spared. */
	static void addLight(const MyVector<EPosition>& position, const EPosition& firstPos, bool isContinue,
						 int color);

	void update() override;
	void paint(mGraphics& g) override;

private:
	struct Point {
		int x, y;
		int joined = -1; // index of the point that a line leads to
		bool isSpark = false;
	};
	using Bolt = std::vector<Point>;

	void strike();
	static Bolt boltTo(const EPosition& target, const EPosition& origin);
	void paintLine(mGraphics& g, const Point& point, const Point& other) const;

	EPosition start_;
	std::vector<EPosition> targets_;
	std::vector<Bolt> bolts_;
	bool isChain_ = false;
	int edge_ = 0xAAB7FC;
	int strikes_ = 0, age_ = 0;
	std::int64_t lastLeap_ = 0;
};

} // namespace vestarn
