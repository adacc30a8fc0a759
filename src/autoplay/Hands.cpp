#include "autoplay/Hands.h"

#include <algorithm>
#include <utility>

#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/managers/PanelWork.h"
#include "chars/Char.h"
#include "core/Clock.h"
#include "front/Menu.h"
#include "itempanels/ShopPanel.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/mSystem.h"

namespace vestarn::Hands {

namespace {

std::int64_t leftAloneAt = 0; // the player has let go for so long that others may act again

/** By keys, the stick or a tap; what lies over the map has them to itself. */
bool moves()
{
	constexpr int keys[] = {1,
							2,
							3,
							4,
							6,
							GameCanvas::fireKey,
							GameCanvas::leftArrow,
							GameCanvas::rightArrow,
							GameCanvas::upArrow};
	if (!InFront::isFree(InFront::speech))
		return false;
	return Char::myChar->currentMovePoint ||
		   std::ranges::any_of(keys, [](int key) { return GameCanvas::keyHold[key]; });
}

/** With somebody who stands here. Not for good: it may have been left open, or come by itself. */
bool deals()
{
	constexpr std::int64_t patience = 60'000;
	if (GameCanvas::menu->showMenu)
		return GameCanvas::menu->isTalk && GameCanvas::menu->isInUse();
	const bool isOpen =
		Panels::find<ShopPanel>() || PanelWork::isBoxOpen() || !PanelWork::tradePartner().empty();
	return isOpen && mSystem::currentTimeMillis() - GameCanvas::lastTimePress < patience;
}

} // namespace

bool arePlayers() { return Clock::steady() < leftAloneAt || deals(); }

void playerActs()
{
	constexpr std::int64_t patience = 2'000;
	leftAloneAt = Clock::steady() + patience;
}

void update()
{
	static bool wasPlayers = false;
	if (moves())
		playerActs();
	if (std::exchange(wasPlayers, arePlayers()) || !wasPlayers)
		return;
	Code::letGo();
	GameScr::DropPendingAutoSkillAttack();
}

Owner owner()
{
	const bool isOnErrand = Code::isOnErrand(), hasTask = Code::T && !AdvancedAutoExtras::rests(Code::T);
	if ((!isOnErrand && !hasTask) || arePlayers())
		return player;
	return isOnErrand ? errand : task;
}

} // namespace vestarn::Hands
