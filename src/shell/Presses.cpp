#include "shell/Presses.h"

#include <cstdint>
#include <cstdlib>
#include <set>

#include "core/Clock.h"
#include "shell/InFront.h"

namespace vestarn::Presses {

namespace {

constexpr int doublePress = 300; // milliseconds between its two
constexpr int tremble = 20;      // pixels between them

struct Press {
	int key = 0; // none: a finger
	Position place{};
	std::int64_t at = 0;
	bool hasOpenedSomething = false;

	bool isRepeatedBy(const Press& next) const
	{
		return next.key == key && std::abs(next.place.x - place.x) <= tremble &&
			   std::abs(next.place.y - place.y) <= tremble && next.at - at < doublePress;
	}
};

Press last;
std::set<int> keysDown, keysFromBefore;

/** Nothing is answered by them. */
bool isArrow(int key) { return key >= -4 && key <= -1; }

bool isOnMap() { return InFront::isFree(InFront::map); }

/** One press answers it, read or not. */
bool isSoonAnswered()
{
	const auto top = InFront::top();
	return top >= InFront::menu || top == InFront::speech;
}

bool begins(int key, const Position& place)
{
	const Press press{.key = key, .place = place, .at = Clock::steady()};
	if (last.hasOpenedSomething && !isArrow(key) && last.isRepeatedBy(press) && isSoonAnswered()) {
		// To its end a burst means nothing. Of speech only each second press: who can read does so fast.
		last.at = press.at;
		last.hasOpenedSomething = InFront::top() != InFront::speech;
		return false;
	}
	last = press;
	return true;
}

} // namespace

bool isMeant(int keyCode)
{
	const bool isRepeated = !keysDown.insert(keyCode).second;
	if (!isRepeated && !begins(keyCode, {}))
		keysFromBefore.insert(keyCode);
	return !keysFromBefore.contains(keyCode) || isOnMap();
}

void keyLifts(int keyCode)
{
	keysDown.erase(keyCode);
	keysFromBefore.erase(keyCode);
}

bool isMeant(const Position& place) { return begins(0, place); }

void fingerLifts()
{
	if (last.key == 0)
		last.at = Clock::steady();
}

void textCame() { last = {}; }

void forget()
{
	keysFromBefore = keysDown;
	last.hasOpenedSomething = true;
}

} // namespace vestarn::Presses
