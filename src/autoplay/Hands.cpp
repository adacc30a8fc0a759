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
#include "features/QuickHud.h"
#include "front/ChatTextField.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "gamescreen/Combat.h"
#include "itempanels/ShopPanel.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/ServerLine.h"

namespace vestarn::Hands {

namespace {

std::int64_t leftAloneAt = 0; // the player has let go for so long that others may act again
std::int64_t heldBackAt = INT32_MIN;
std::int64_t openedAt = 0; // whatever lies over the map

/** By a key or a tap, on the way to whom the player has chosen. A fight by itself sets ways, too. */
bool isOnPlayersWay()
{
	const Char& me = *Char::myChar;
	return Combat::isApproaching() && !me.mobFocus && me.fightsOn == FightsOn::no;
}

/** By keys, the stick or a tap; what lies over the map has them to itself. */
bool moves()
{
	using enum GameCanvas::LogicalKey;
	const int keys[] = {Key::NUM1, Key::NUM2, Key::NUM3,  Key::NUM4, Key::NUM6,
						fireKey,   leftArrow, rightArrow, upArrow};
	if (!InFront::isFree(InFront::speech))
		return false;
	return isOnPlayersWay() || std::ranges::any_of(keys, [](int key) { return GameCanvas::keyHold[key]; });
}

/** Not for good: what is open may have been left so, or come by itself. */
bool isInUse()
{
	constexpr std::int64_t patience = 60'000;
	return Clock::steady() - GameCanvas::lastTimePress < patience;
}

bool trades() { return !PanelWork::tradePartner().empty(); }

/** With somebody who stands here. */
bool deals()
{
	if (InFront::isOpen(InFront::menu))
		return GameCanvas::menu->isTalk && GameCanvas::menu->isInUse();
	return trades() || ((Panels::find<ShopPanel>() || PanelWork::isBoxOpen()) && isInUse());
}

/** The player writes or has opened something over the map. Whoever has chosen a way from there leaves it. */
bool isAnythingOpen()
{
	const Ref<Dialog> dialog = GameCanvas::currentDialog;
	const bool isField = dialog && (dialog == GameCanvas::inputDlg || dialog == GameCanvas::input2Dlg);
	const bool leaves = Code::isOnWay && Dialogs::isWaiting();
	return !leaves && (isField || MarroQuickHud::isOpen() || InFront::isOpen(InFront::screen) ||
					   ChatTextField::gI().isOpen() || InFront::isOpen(InFront::panel));
}

void watchWhatOpens()
{
	static bool wasOpen = false;
	if (!std::exchange(wasOpen, isAnythingOpen()) && wasOpen)
		openedAt = Clock::steady();
}

/** It was used since, or came as the answer to a press. */
bool isOpenForPlayer()
{
	constexpr std::int64_t answer = 3'000;
	return isAnythingOpen() && GameCanvas::lastTimePress > openedAt - answer;
}

} // namespace

bool arePlayers() { return Clock::steady() < leftAloneAt || Char::getMyChar()->isCaptcha || deals(); }

void playerActs()
{
	constexpr std::int64_t patience = 2'000;
	leftAloneAt = Clock::steady() + patience;
}

bool mustStay()
{
	const bool isBusy = GameCanvas::menu->isInUse() || trades() || (isOpenForPlayer() && isInUse());
	if (isBusy)
		heldBackAt = Clock::steady();
	return isBusy;
}

bool isHeldBack()
{
	constexpr std::int64_t aMoment = 1'000;
	return arePlayers() || Clock::steady() - heldBackAt < aMoment;
}

void update()
{
	static bool wasPlayers = false;
	watchWhatOpens();
	if (moves())
		playerActs();
	if (std::exchange(wasPlayers, arePlayers()) || !wasPlayers)
		return;
	Code::letGo();
	GameScr::dropQueuedAttack();
}

Owner owner()
{
	const bool isOnErrand = Code::isOnErrand(),
			   hasTask = Code::task && !AdvancedAutoExtras::rests(Code::task);
	if ((!isOnErrand && !hasTask) || arePlayers())
		return player;
	return isOnErrand ? errand : task;
}

} // namespace vestarn::Hands
