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
constexpr int longest = 2'000;   // who still presses then has seen what is open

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
std::int64_t openedAt = 0;

/** By the fire key, or a letter. */
struct {
	std::int64_t at = 0, rest = 0;
	bool isForOthers = false; // than a dialog
} stroke;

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

/** What goes on without a rest is for no dialog that has come meanwhile, nor for the next one. */
void strikes(bool isForOthers)
{
	const std::int64_t now = Clock::steady();
	const bool goesOn = InFront::top() == InFront::dialog && isBusy();
	stroke = {.at = now, .rest = now - stroke.at, .isForOthers = isForOthers || goesOn};
}

bool begins(int key, const Position& place)
{
	const Press press{.key = key, .place = place, .at = Clock::steady()};
	const bool isBurst = last.hasOpenedSomething && last.isRepeatedBy(press) && press.at - openedAt < longest;
	if (isBurst && !isArrow(key) && isSoonAnswered()) {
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
	if (!isRepeated && (keyCode == -5 || keyCode == 10 || keyCode == ' '))
		strikes(isOnMap());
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

void textCame()
{
	last = {};
	strikes(InFront::top() != InFront::dialog);
}

void forget()
{
	keysFromBefore = keysDown;
	last.hasOpenedSomething = true;
	openedAt = Clock::steady();
}

bool isBusy() { return stroke.isForOthers && Clock::steady() - stroke.at < 1'000; }
std::int64_t restBeforeStroke() { return stroke.rest; }

} // namespace vestarn::Presses
