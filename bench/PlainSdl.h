#pragma once

#include <functional>

namespace vestarn {

/** All that some work has drawn, to be drawn again without the client: what SDL alone needs for it. */
class PlainSdl {
public:
	explicit PlainSdl(const std::function<void()>& work);
	void draw() const;
	int quads() const;
};

/** Until SDL has drawn everything. */
double secondsFor(const std::function<void()>& work);

} // namespace vestarn
