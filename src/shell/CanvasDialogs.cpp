#include "data/mResources.h"
#include "front/Dialog.h"
#include "front/LoginScr.h"
#include "front/TField.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/CanvasActions.h"
#include "shell/GameMidlet.h"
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
	endDlg();
	if (!Session_ME::isLoggedIn)
		disconnect();
}

} // namespace

Ref<Command> command(const std::string& caption, int action, const Parameter& p)
{
	return make<Command>(caption, instance, action, p);
}

Ref<Command> no() { return command(mResources::NO, CanvasAction::closeDialog); }

void startOKDlg(const std::string& info)
{
	open(info, nullptr, command(mResources::OK, CanvasAction::closeDialog), nullptr);
	LoginScr::isAutoLogin = false;
}

void startOK(const std::string& info, int actionID, const Parameter& p)
{
	msgdlg->setInfo(info, nullptr, command(mResources::OK, actionID, p), nullptr);
	msgdlg->show();
}

void startWaitDlg() { startWaitDlg(mResources::PLEASEWAIT); }

void startWaitDlg(const std::string& info)
{
	open(info, nullptr, make<Command>(mResources::CANCEL, stopWaiting), nullptr);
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

void startYesNoDlg(const std::string& info, int iYes, const Parameter& pYes, int iNo, const Parameter& pNo)
{
	// The key without a caption lets the fire key answer yes.
	msgdlg->setInfo(info, command(mResources::YES, iYes, pYes), command("", iYes, pYes),
					command(mResources::NO, iNo, pNo));
	msgdlg->show();
}

void startYesNoDlg(const std::string& info, const Ref<Command>& cmdYes, const Ref<Command>& cmdNo)
{
	msgdlg->setInfo(info, cmdYes, nullptr, cmdNo);
	msgdlg->show();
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

void openWeb(const std::string& strLeft, const std::string& strRight, const std::string& url,
			 const std::string& str)
{
	open(str, command(strLeft, CanvasAction::openPage, url), nullptr,
		 command(strRight, CanvasAction::closeDialog));
}

void sendSms(const std::string& strLeft, const std::string& strRight, int port, const std::string& syntax,
			 const std::string& str)
{
	open(str, command(strLeft, CanvasAction::sendMessageToPort, Parameter::Address(port, syntax)), nullptr,
		 command(strRight, CanvasAction::closeDialog));
}

void sendSms(const std::string& syntax, const std::string& firNum)
{
	startWaitDlg(mResources::SENDINGMSG);
	GameMidlet::sendSMS(syntax, firNum, command("", CanvasAction::messageSent),
						command("", CanvasAction::messageNotSent));
}

} // namespace vestarn::GameCanvas
