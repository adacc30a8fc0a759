/*
 * Builds the boxes and hands them to Dialogs, which decides when each is seen. Questions and
 * notices go through tell and may queue behind others; boxes that wait go through wait and take
 * the place of the last one about the line. Most keys are made by answer, which closes the box and
 * then acts.
 */
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "front/LoginScr.h"
#include "front/SelectServerScr.h"
#include "front/TField.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/GameMidlet.h"
#include "shell/MarroUtil.h"
#include "shell/ServerLine.h"

/** Message boxes in their usual forms. */
namespace vestarn::GameCanvas {

namespace {

void tell(const std::string& info, const Ref<Command>& left, const Ref<Command>& center,
		  const Ref<Command>& right)
{
	// A new box each time, because the former one may still wait unread and must keep its text.
	msgdlg = make<MsgDlg>();
	msgdlg->setInfo(info, left, center, right);
	Dialogs::open(msgdlg);
}

/** `steps`: it ends by itself; 0: never. */
void wait(const std::string& info, const Ref<Command>& cancel, int steps)
{
	msgdlg = make<MsgDlg>();
	msgdlg->setInfo(info, nullptr, cancel, nullptr);
	msgdlg->isWait = true;
	// Dialogs::update counts this down, also while another dialog covers the box.
	msgdlg->timeShow = steps;
	Dialogs::openBehind(msgdlg);
}

/** Before the game nothing of what was asked for is wanted any more. */
void stopWaiting()
{
	// Cancelling before the login drops the connection; in the game it just closes the box.
	if (!Session_ME::isLoggedIn)
		ServerLine::disconnect();
}

Ref<Command> answer(const std::string& caption, const std::function<void()>& act)
{
	return make<Command>(caption, [act] {
		// Closing comes first: a dialog opened by the act would otherwise be closed in its place.
		// An empty act leaves an answer that just closes.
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

void startOKDlg(const std::string& info)
{
	startOK(info, {});
	// A message shown this way also ends the automatic login, which startOK does not.
	LoginScr::isAutoLogin = false;
}

void startOK(const std::string& info, std::function<void()> act)
{
	startNotice(info, mResources::OK, std::move(act));
}

void startNotice(const std::string& info, const std::string& key, std::function<void()> act)
{
	tell(info, nullptr, answer(key, act), nullptr);
}

void startWaitDlg() { startWaitDlg(mResources::PLEASEWAIT); }

void startWaitDlg(const std::string& info) { startWaitDlg(info, stopWaiting); }

void startWaitDlg(const std::string& info, std::function<void()> cancel)
{
	wait(info, answer(mResources::CANCEL, std::move(cancel)), 0);
}

void startWaitDlgWithoutCancel()
{
	// 500 steps make 20 seconds at 25 steps a second, 40 ms each.
	constexpr int twentySeconds = 500;
	wait(mResources::PLEASEWAIT, nullptr, twentySeconds);
}

void startWaitDlgIpad(const std::string& info, bool isIpad)
{
	wait(info, nullptr, 0);
	msgdlg->isIpad = isIpad;
}

void startYesNoDlg(const std::string& info, std::function<void()> yes, std::function<void()> no)
{
	// The yes is needed twice, for its own key and for the centre one without a caption, so it is
	// copied and not moved.
	tell(info, answer(mResources::YES, yes), answer("", yes), answer(mResources::NO, no));
}

void startYesNoDlg(const std::string& info, const Ref<Command>& cmdYes, const Ref<Command>& cmdNo)
{
	tell(info, cmdYes, nullptr, cmdNo);
}

void startQuestionOfOthers(const std::string& info, std::function<void()> yes, std::function<void()> no)
{
	startYesNoDlg(info, std::move(yes), std::move(no));
	// msgdlg is still the box just made, even if it waits in the queue, so the mark does not fall
	// on the one in front.
	msgdlg->isOfOthers = true;
}

void openWeb(const std::string& strLeft, const std::string& strRight, const std::string& url,
			 const std::string& str)
{
	tell(str, answer(strLeft, [url] { MarroUtil::downloadGame(url); }), nullptr, answer(strRight, {}));
}

void sendSms(const std::string& strLeft, const std::string& strRight, int port, const std::string& syntax,
			 const std::string& str)
{
	const auto send = [port, syntax] {
		GameMidlet::sendSMS(syntax, text("sms://", port), says(mResources::SENT_SUCCESS2),
							says(mResources::SENT_UNSUCCESS));
	};
	tell(str, answer(strLeft, send), nullptr, answer(strRight, {}));
}

} // namespace vestarn::GameCanvas
