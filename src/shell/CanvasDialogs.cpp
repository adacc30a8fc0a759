#include "data/mResources.h"
#include "front/Dialog.h"
#include "front/LoginScr.h"
#include "front/SelectServerScr.h"
#include "front/TField.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/GameMidlet.h"
#include "shell/MarroUtil.h"
#include "shell/ServerLine.h"

/** The one message box in its usual forms. */
namespace vestarn::GameCanvas {

namespace {

void open(const std::string& info, const Ref<Command>& left, const Ref<Command>& center,
		  const Ref<Command>& right)
{
	msgdlg->setInfo(info, left, center, right);
	currentDialog = msgdlg;
}

/** Before the game nothing of what was asked for is wanted any more. */
void stopWaiting()
{
	if (!Session_ME::isLoggedIn)
		disconnect();
}

Ref<Command> answer(const std::string& caption, const std::function<void()>& act)
{
	return make<Command>(caption, [act] {
		endDlg();
		if (act)
			act();
	});
}

} // namespace

Ref<Command> no() { return answer(mResources::NO, {}); }

Ref<Command> says(const std::string& line)
{
	return make<Command>("", [line] { startOKDlg(line); });
}

void openServerChoice()
{
	LoginScr::isAutoLogin = false;
	selectsvScr->switchToMe();
}

void startOKDlg(const std::string& info)
{
	startOK(info, {});
	LoginScr::isAutoLogin = false;
}

void startOK(const std::string& info, std::function<void()> act)
{
	open(info, nullptr, answer(mResources::OK, act), nullptr);
}

void startWaitDlg() { startWaitDlg(mResources::PLEASEWAIT); }

void startWaitDlg(const std::string& info)
{
	open(info, nullptr, answer(mResources::CANCEL, stopWaiting), nullptr);
	msgdlg->isWait = true;
}

void startWaitDlgWithoutCancel()
{
	open(mResources::PLEASEWAIT, nullptr, nullptr, nullptr);
	msgdlg->timeShow = 500;
	msgdlg->isWait = true;
}

void startWaitDlgIpad(const std::string& info, bool isIpad)
{
	msgdlg->setInfoIpad(info, nullptr, nullptr, nullptr, isIpad);
	currentDialog = msgdlg;
	msgdlg->isWait = true;
}

void startYesNoDlg(const std::string& info, std::function<void()> yes, std::function<void()> no)
{
	open(info, answer(mResources::YES, yes), answer("", yes), answer(mResources::NO, no));
}

void startYesNoDlg(const std::string& info, const Ref<Command>& cmdYes, const Ref<Command>& cmdNo)
{
	open(info, cmdYes, nullptr, cmdNo);
}

void endDlg()
{
	constexpr int usualLimit = 500;
	if (inputDlg)
		inputDlg->tfInput->setMaxTextLenght(usualLimit);
	if (input2Dlg) {
		input2Dlg->tfInput->setMaxTextLenght(usualLimit);
		input2Dlg->tfInput2->setMaxTextLenght(usualLimit);
	}
	msgdlg->isIpad = false;
	currentDialog = nullptr;
}

bool isWaiting() { return currentDialog && currentDialog == msgdlg && msgdlg->isWait; }

void endWait()
{
	if (isWaiting())
		endDlg();
}

void openWeb(const std::string& strLeft, const std::string& strRight, const std::string& url,
			 const std::string& str)
{
	open(str, answer(strLeft, [url] { MarroUtil::downloadGame(url); }), nullptr, answer(strRight, {}));
}

void sendSms(const std::string& strLeft, const std::string& strRight, int port, const std::string& syntax,
			 const std::string& str)
{
	open(str, answer(strLeft, [port, syntax] { MarroUtil::sendMsDK(syntax, port); }), nullptr,
		 answer(strRight, {}));
}

void sendSms(const std::string& syntax, const std::string& firNum)
{
	startWaitDlg(mResources::SENDINGMSG);
	GameMidlet::sendSMS(syntax, firNum, says(mResources::SENTMSG), says(mResources::NOSENDMSG));
}

} // namespace vestarn::GameCanvas
