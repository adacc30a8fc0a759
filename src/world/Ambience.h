#pragma once

#include <vector>

#include "chars/Effect2.h"
#include "shell/Position.h"

namespace vestarn {

class mGraphics;

/** Leaves or snow that fall over the whole view. */
class AnimateEffect : public Effect2 {
public:
	enum Kind { RAIN, FALLING_LEAVES, SNOW = 3 };

	AnimateEffect(Kind type, int number);
	void update() override;
	void paint(mGraphics& g) override;

	/** What falls may still leave the view; nothing new comes. */
	void stop() { isStop_ = true; }

	int number() const { return static_cast<int>(list_.size()); }

private:
	int depths() const { return type_ == SNOW ? 3 : 4; }
	void updateSnow();
	void updateFallingLeaves();

	/** Those that have left the view come back above it. */
	void replace(auto hasLeft);

	const Kind type_;
	std::vector<Position> list_; // tenths of a pixel
	bool isStop_ = false;
};

} // namespace vestarn
