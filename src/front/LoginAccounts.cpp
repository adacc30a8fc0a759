#include <algorithm>

#include "core/Text.h"
#include "data/mResources.h"
#include "front/Dialog.h"
#include "front/LoginActions.h"
#include "front/LoginScr.h"
#include "front/TField.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/CanvasActions.h"
#include "shell/GameMidlet.h"
#include "shell/Main.h"

/** Registering an account, and help for who has forgotten a password. */
namespace vestarn {

using namespace LoginAction;

namespace {

constexpr int shortestName = 5;

bool isPlain(const std::string& name)
{
	return std::ranges::all_of(name, [](unsigned char letter) { return TField::setNormal(letter); });
}

/** What is wrong with the form, or nothing. */
std::string faultOf(const std::string& user, const std::string& password, const std::string& repeated)
{
	if (user.empty())
		return mResources::NOT_INPUT_USERNAME;
	if (!isPlain(user))
		return mResources::NOT_SPEC_CHARACTER;
	if (password.empty())
		return mResources::NOT_INPUT_PASS1;
	if (repeated.empty())
		return mResources::NOT_INPUT_PASS2;
	if (letterCount(user) < shortestName)
		return mResources::USERNAME_LENGHT;
	return password == repeated ? "" : mResources::WRONG_PASSWORD;
}

/** To the server of the player's world, while the player reads what goes on. */
void connectFor(const std::string& purpose)
{
	GameMidlet::IP = GameMidlet::ipList[GameMidlet::GetWorldIndex()];
	GameCanvas::connect();
	GameCanvas::startWaitDlg(purpose);
}

} // namespace

/** False when the action is none for an account. */
bool LoginScr::performForAccount(int idAction)
{
	switch (idAction) {
	case startRegistration: actRegister(); break;
	case leaveRegistration: actRegisterLeft(); break;
	case checkRegistration: doRegister(); break;
	case registerAccount: doRegister(tfUser->getText()); break;
	case askForForgotten: askForForgottenAccount(); break;
	case forgottenIsTyped: takeForgottenAccount(); break;
	case newPasswordIsTyped: takeNewPassword(); break;
	case passwordsAreTyped: askAboutNewPassword(); break;
	case changePassword:
		GameCanvas::endDlg();
		recoverPassword();
		break;
	case askWithPhone:
		GameCanvas::startOKDlg(mResources::replace(mResources::GETPASS_BY_NUMPHONE, strNick));
		break;
	default: return false;
	}
	return true;
}

// Registration.

void LoginScr::actRegister()
{
	isRes = true;
	setFocus(0);
	left = command(mResources::CANCEL, leaveRegistration);
}

void LoginScr::actRegisterLeft()
{
	isRes = false;
	setFocus(0);
	left = cmdMenu;
}

void LoginScr::doRegister()
{
	const std::string user = tfUser->getText();
	const std::string fault = faultOf(user, tfPass->getText(), tfRegPass->getText());
	if (!fault.empty())
		return GameCanvas::startOKDlg(fault);
	if (tfEmail->getText().empty())
		return GameCanvas::startYesNoDlg(
			"Bạn chưa nhập Email/số di động, Email/số di động giúp bạn lấy lại mật khẩu khi mất mật khẩu",
			command(mResources::CONTINUE, registerAccount), GameCanvas::no());
	GameCanvas::msgdlg->setInfo(
		text(mResources::REGISTER_TEXT[0], ' ', user, ' ', mResources::REGISTER_TEXT[1]),
		command(mResources::ACCEPT, registerAccount), nullptr, GameCanvas::no());
	GameCanvas::currentDialog = GameCanvas::msgdlg;
}

void LoginScr::doRegister(const std::string& user)
{
	connectFor(mResources::REGISTERING);
	Service::gI().setClientType();
	Service::gI().requestRegisterNew(user, tfPass->getText(), tfEmail->getText());
}

// A forgotten password.

void LoginScr::askForForgottenAccount()
{
	if (Main::isPC)
		return GameCanvas::inputDlg->show(mResources::INPUT_NICK, command(mResources::OK, forgottenIsTyped),
										  TField::INPUT_TYPE_ANY);
	auto& dialog = *GameCanvas::input2Dlg;
	dialog.setTitle(mResources::INPUT_NICK, mResources::NEWPASS);
	dialog.show(mResources::CLAN[0], GameCanvas::command(mResources::CLOSE, CanvasAction::closeDialog),
				command(mResources::OK, newPasswordIsTyped), TField::INPUT_TYPE_ANY,
				TField::INPUT_TYPE_PASSWORD);
}

void LoginScr::takeForgottenAccount()
{
	strNick = GameCanvas::inputDlg->tfInput->getText();
	GameCanvas::endDlg();
	if (strNick.empty())
		return GameCanvas::startOKDlg(mResources::NOT_INPUT_USERNAME);
	doGetForgetPass(strNick);
}

void LoginScr::takeNewPassword()
{
	strNick = GameCanvas::input2Dlg->tfInput->getText();
	newpass = GameCanvas::input2Dlg->tfInput2->getText();
	GameCanvas::endDlg();
	if (strNick.empty())
		return GameCanvas::startOKDlg(mResources::NOT_INPUT_USERNAME);
	if (newpass.empty())
		return GameCanvas::startOKDlg(mResources::NOT_INPUT_PASS);
	recoverPassword();
}

void LoginScr::askAboutNewPassword()
{
	const std::string oldpass = GameCanvas::input2Dlg->tfInput->getText();
	newpass = GameCanvas::input2Dlg->tfInput2->getText();
	GameCanvas::endDlg();
	if (oldpass.empty() || newpass.empty())
		return GameCanvas::startOKDlg(mResources::NOT_INPUT_PASS1);
	GameCanvas::startYesNoDlg(mResources::replace(mResources::ASK_ACC_CHANGE, strNick),
							  command(mResources::YES, changePassword),
							  command(mResources::NO, askWithPhone));
}

void LoginScr::recoverPassword()
{
	if (Main::isPC)
		doGetForgetPass(strNick);
	else
		doGetForgetPassByIMEI(strNick, newpass);
}

void LoginScr::doGetForgetPass(const std::string& user)
{
	GameMidlet::inFoSMS = mResources::INFO_SEND_SMS_FOGETPASS;
	connectFor(mResources::PLEASEWAIT);
	Service::gI().requestForgetPass(user);
}

void LoginScr::doGetForgetPassByIMEI(const std::string& user, const std::string& newpass)
{
	GameMidlet::inFoSMS = mResources::INFO_SEND_SMS_FOGETPASS;
	connectFor(mResources::PLEASEWAIT);
	Service::gI().requestForgetPassByIMEI(user, Main::IMEI, newpass);
}

} // namespace vestarn
