#include "shell/ServerLine.h"

#include <string>
#include <utility>

#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/managers/Reconnect.h"
#include "chars/OwnChar.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "core/Text.h"
#include "core/Time.h"
#include "data/mResources.h"
#include "front/ChatTextField.h"
#include "front/Dialog.h"
#include "front/LoginScr.h"
#include "front/SelectServerScr.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/GameMidlet.h"
#include "shell/Steps.h"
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

struct News {
	std::int64_t expectedSince = 0;
	int received = 0; // messages before
	int questions = 0;
	int stepsInVain = 0; // a device that sleeps makes none
	bool isMissing = false;
};
During<News> news{thisLogin};

bool isHeldUp() { return isLoading || OwnChar::ischangingMap || Dialogs::isWaiting(); }

void openServerChoice()
{
	endDlg();
	LoginScr::isAutoLogin = false;
	selectsvScr->switchToMe();
}

/** The server's last words may tell why. */
void tellOfFailure(bool isLineLost)
{
	const std::string why = Reconnect::lastWords();
	const std::string& what = isLineLost ? mResources::LINE_LOST : mResources::SERVER_MAINTENANCE;
	msgdlg = make<MsgDlg>();
	msgdlg->setInfo(why.empty() ? what : text(mResources::LINE_LOST, "\n", why), nullptr,
					make<Command>(mResources::OK, openServerChoice), nullptr);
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

void expectNews()
{
	if (news.expectedSince == 0)
		news = News{.expectedSince = Clock::steady(), .received = Session_ME::progress().received};
	news.questions++;
}

bool isSilent() { return news.isMissing; }

bool isDead()
{
	constexpr int several = 3, twoMinutes = 120'000 / stepLength;
	return news.questions >= several && news.stepsInVain >= twoMinutes;
}

void watchForNews()
{
	if (news.expectedSince == 0)
		return;
	if (Session_ME::receiving() || Session_ME::progress().received != news.received) {
		news = News{};
		return;
	}
	news.isMissing = Clock::steady() - news.expectedSince >= patience;
	news.stepsInVain++;
}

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
	else if (isHeldUp() || Reconnect::lastWords().empty()) // else the player reads why it was refused
		tellOfFailure(false);
}

/** A server may end a line that nobody uses: the next login opens another. */
void takeLostConnection()
{
	if (!isDisconnected.exchange(false))
		return;
	const bool isMissed = Session_ME::isLoggedIn || isHeldUp();
	const bool isLineLost = Session_ME::isLoggedIn && !Session_ME::connected();
	disconnect();
	if (!isMissed)
		return;
	PrivateDailyAuto::lineIsCut();
	Reconnect::lineIsCut();
	isLoading = OwnChar::ischangingMap = false;
	instance->resetsToLogin = false;
	doResetToLoginScr();
	tellOfFailure(isLineLost);
}

void paintLoading(mGraphics& g)
{
	g.setColor(0);
	g.fillRect(0, 0, w, h);
	mFont::tahoma_7b_yellow->drawString(g, mResources::LOADING, halfW, halfH + 20, mFont::CENTER);
	paintShukiren(halfW, halfH, g);
	ChatTextField::gI().paint(g);
}

} // namespace vestarn::ServerLine
