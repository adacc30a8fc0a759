#include "shell/ServerLine.h"

#include <utility>

#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/managers/Reconnect.h"
#include "chars/OwnChar.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "data/mResources.h"
#include "front/Dialog.h"
#include "front/LoginScr.h"
#include "front/SelectServerScr.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/GameMidlet.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn::ServerLine {

using namespace GameCanvas;

namespace {

constexpr int patience = 10'000; // milliseconds

struct {
	void (*giveUp)() = nullptr;
	std::int64_t since = 0;
} awaited;

bool isHeldUp() { return isLoading || OwnChar::ischangingMap || Dialogs::isWaiting(); }

void openServerChoice()
{
	endDlg();
	LoginScr::isAutoLogin = false;
	selectsvScr->switchToMe();
}

/** Nobody answers there. */
void tellOfFailure()
{
	if (Dialogs::hasNotice())
		return; // which may be the server's last word
	msgdlg = make<MsgDlg>();
	msgdlg->setInfo(mResources::SERVER_MAINTENANCE, nullptr, make<Command>(mResources::OK, openServerChoice),
					nullptr);
	Dialogs::openBehind(msgdlg);
}

} // namespace

void connect()
{
	if (Session_ME::connected())
		return;
	disconnect(); // the last one may have ended in this very step
	Session_ME::gI().connect(GameMidlet::IP, GameMidlet::PORT);
}

void disconnect()
{
	Session_ME::gI().close();
	isConnectFail = isDisconnected = false;
}

void awaitAnswer(void (*giveUp)()) { awaited = {giveUp, Clock::steady()}; }

void giveUp() { isDisconnected = true; }

void watchForAnswer()
{
	if (!awaited.giveUp)
		return;
	const std::int64_t now = Clock::steady();
	if (!isHeldUp())
		awaited = {};
	else if (Session_ME::receiving())
		awaited.since = now; // a slow line, not a silent server
	else if (now - awaited.since > patience) {
		Log::warning("an answer of the server is missing");
		std::exchange(awaited, {}).giveUp();
	}
}

/** Whoever enters the world or plays there has lost the line, also when the session never saw it stand. */
void takeFailedConnection()
{
	if (!isConnectFail.exchange(false))
		return;
	if (Session_ME::isLoggedIn)
		isDisconnected = true;
	else
		tellOfFailure();
}

/** A server may end a line that nobody uses: the next login opens another. */
void takeLostConnection()
{
	if (!isDisconnected.exchange(false))
		return;
	const bool isMissed = Session_ME::isLoggedIn || isHeldUp();
	disconnect();
	if (!isMissed)
		return;
	PrivateDailyAuto::lineIsCut();
	Reconnect::lineIsCut();
	isLoading = OwnChar::ischangingMap = false;
	instance->resetsToLogin = false;
	doResetToLoginScr();
	tellOfFailure();
}

void paintLoading(mGraphics& g)
{
	g.setColor(0);
	g.fillRect(0, 0, w, h);
	mFont::tahoma_7b_yellow->drawString(g, mResources::LOADING, halfW, halfH + 20, mFont::CENTER);
	paintShukiren(halfW, halfH, g);
}

} // namespace vestarn::ServerLine
