#include "shell/Timer.h"

#include <cstdint>

#include "core/Clock.h"
#include "core/Guard.h"
#include "gamescreen/Screen.h"

namespace vestarn::Timer {

namespace {

int idAction = 0;
std::int64_t timeExecute = 0;
bool isON = false;

} // namespace

void setTimer(const Weak<IActionListener>&, int action, int timeEllapse)
{
	idAction = action;
	timeExecute = Clock::steady() + timeEllapse;
	isON = true;
}

void update()
{
	if (!isON || Clock::steady() <= timeExecute)
		return;
	isON = false;
	if (idAction > 0)
		guard("timer", [] { GameScr::gI().perform(idAction, {}); });
}

} // namespace vestarn::Timer
