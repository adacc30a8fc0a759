#include "autoplay/managers/Reconnect.h"

#include <algorithm>
#include <cstdint>

#include "autoplay/Code.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "core/Clock.h"
#include "core/Containers.h"
#include "core/Text.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "front/SelectServerScr.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/ServerLine.h"

namespace vestarn::Reconnect {

namespace {

struct State {
	bool isWanted = false;
	bool isGivenUp = false; // the player goes on with another account, as soon as a server lets it in
	bool isTrying = false, wasHeard = false; // the server has answered
	std::int64_t cutAt = 0, triedAt = 0;
	int refusals = 0; // one after the other
} state;

struct Words {
	std::string text;
	std::int64_t heardAt;
};
MyVector<Words> heard; // the newest last
std::int64_t takenOverAt = INT32_MIN;

bool tellsOfAnotherLogin(const std::string& words)
{
	const std::string plain = lowerCase(words);
	return plain.find("đăng nhập") != std::string::npos && plain.find("nơi khác") != std::string::npos;
}

/** Somebody plays this account elsewhere: each would throw the other out again and again. */
bool isThrownOut()
{
	constexpr std::int64_t aMoment = 10'000;
	return Clock::steady() - takenOverAt < aMoment;
}

/** After each refusal it waits twice as long: up to some minutes. */
std::int64_t pause()
{
	constexpr std::int64_t usual = 8'000;
	constexpr int most = 6;
	return usual << std::min(state.refusals, most);
}

/** The player does something else there. */
bool isPlayerBusy()
{
	const Ref<Dialog> dialog = GameCanvas::currentDialog;
	return GameCanvas::currentScreen != GameCanvas::selectsvScr || InFront::isOpen(InFront::menu) ||
		   (dialog && (dialog->left || dialog->right));
}

/** On its own server; and the player has typed no other one meanwhile. */
bool isAccountThere()
{
	return !SelectServerScr::uname.empty() && SelectServerScr::unameChange.empty() &&
		   SelectServerScr::isAccountOfServer();
}

/** By another client on this machine: each would throw the other out again and again. */
bool isAccountTaken()
{
	return std::ranges::any_of(MultiClientAutomation::listClients(), [](const RemoteClientInfo& client) {
		return client.pid != MultiClientAutomation::currentPid() && client.account == SelectServerScr::uname;
	});
}

void tryAgain()
{
	state.triedAt = Clock::steady();
	if (isAccountTaken())
		return;
	state.refusals += state.wasHeard;
	state.wasHeard = false;
	GameCanvas::selectsvScr->continuePlaying();
	if (!Dialogs::isWaiting())
		return; // the player reads why it can't
	state.isTrying = true;
	GameCanvas::startWaitDlg("Đang tự đăng nhập lại...", [] {
		state = {.triedAt = state.triedAt};
		ServerLine::disconnect();
	});
}

/** The server has answered with words in place of the characters, and waits for another login. */
bool isRefused() { return state.isTrying && Session_ME::connected() && !Dialogs::isWaiting(); }

} // namespace

void hears(const std::string& words)
{
	constexpr int most = 3;
	const std::int64_t now = Clock::steady();
	heard.addElement({words, now});
	if (heard.size() > most)
		heard.removeElementAt(0);
	if (tellsOfAnotherLogin(words))
		takenOverAt = now;
}

std::string lastWords()
{
	constexpr std::int64_t aMoment = 3'000;
	std::string all;
	for (const auto& [words, heardAt] : heard)
		if (Clock::steady() - heardAt < aMoment && all.find(words) == std::string::npos)
			all += (all.empty() ? "" : "\n") + words;
	return all;
}

void lineIsCut()
{
	state.isWanted = !isThrownOut() && !state.isGivenUp;
	state.cutAt = Clock::steady();
}

void giveUp() { state = {.isGivenUp = true, .triedAt = state.triedAt}; }

void update()
{
	if (MultiClientAutomation::autoReconnect && Code::task && ServerLine::isDead())
		ServerLine::giveUp(); // the task would strike at pictures all night
	if (Session_ME::isLoggedIn || !MultiClientAutomation::autoReconnect)
		state = {.triedAt = state.triedAt};
	if (!state.isWanted)
		return;
	if (isRefused()) {
		state.wasHeard = true;
		state.isTrying = false;
		ServerLine::disconnect();
	}
	if (Session_ME::connected()) {
		state.wasHeard |= Session_ME::progress().received > 1; // its key is no answer yet
		return;
	}
	constexpr std::int64_t aMoment = 1'000; // who has taken the account over tells the others meanwhile
	const std::int64_t now = Clock::steady();
	if (now - state.cutAt >= aMoment && now - state.triedAt >= pause() && isAccountThere() && !isPlayerBusy())
		tryAgain();
}

} // namespace vestarn::Reconnect
