/*
 * Registers an account, or asks the server for help with a forgotten password. Both go the same
 * way: the typed texts are checked, a fault is shown in a dialog, and a confirming command calls
 * the method that connects, puts up the wait dialog and sends the request. The registration form
 * is the login screen's own, while a forgotten account is asked for in the shared input dialogs.
 * registered() ends the wait and leaves the form.
 */
#include <algorithm>

#include "core/Text.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "front/LoginScr.h"
#include "front/SelectServerScr.h"
#include "front/TField.h"
#include "gamescreen/Screen.h"
#include "host/Device.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/GameMidlet.h"
#include "shell/Main.h"
#include "shell/ServerLine.h"

/** Registering an account, and help for who has forgotten a password. */
namespace vestarn {

namespace {

constexpr int shortestName = 5;

bool isPlain(const std::string& name)
{
	// The letters are taken as unsigned, so bytes beyond ASCII arrive as 128 to 255 and not as
	// negative numbers.
	return std::ranges::all_of(name, [](unsigned char letter) { return TField::setNormal(letter); });
}

/** What is wrong with the form, or nothing. */
std::string faultOf(const std::string& user, const std::string& password, const std::string& repeated)
{
	// The first fault found is the one reported, so the player sees one at a time and empty fields
	// come before finer checks.
	if (user.empty())
		return mResources::NOT_INPUT_USERNAME;
	if (!isPlain(user))
		return mResources::NOT_SPEC_CHARACTER;
	if (password.empty())
		return mResources::NOT_INPUT_PASS1;
	if (repeated.empty())
		return mResources::NOT_INPUT_PASS2;
	// Letters are counted, not bytes: a name of four is refused, one of five passes.
	if (letterCount(user) < shortestName)
		return mResources::USERNAME_LENGHT;
	return password == repeated ? "" : mResources::WRONG_PASSWORD;
}

/** To the chosen server, while the player reads what goes on. */
void connectFor(const std::string& purpose)
{
	ServerLine::connect();
	GameCanvas::startWaitDlg(purpose);
}

} // namespace

// Registration.

void LoginScr::actRegister() { chooseForm(true); }
void LoginScr::actRegisterLeft() { chooseForm(false); }

void LoginScr::doRegister()
{
	const std::string user = tfUser->getText();
	const std::string fault = faultOf(user, tfPass->getText(), tfRegPass->getText());
	if (!fault.empty())
		return GameCanvas::startOKDlg(fault);
	// The name is copied now, while the password and the email are read from their fields when the
	// command runs.
	const auto sends = [user](LoginScr& me) { me.doRegister(user); };
	// A missing email is no fault: the player is told what it is good for and may go on without
	// it.
	if (tfEmail->getText().empty())
		return GameCanvas::startYesNoDlg(
			"Bạn chưa nhập Email/số di động, Email/số di động giúp bạn lấy lại mật khẩu khi mất mật khẩu",
			make<Command>(mResources::CONTINUE, this, sends), GameCanvas::no());
	GameCanvas::startYesNoDlg(
		text(mResources::REGISTER_TEXT[0], ' ', user, ' ', mResources::REGISTER_TEXT[1]),
		make<Command>(mResources::ACCEPT, this, sends), GameCanvas::no());
}

void LoginScr::doRegister(const std::string& user)
{
	connectFor(mResources::REGISTERING);
	// The server learns the client type ahead of the request that follows.
	Service::gI().setClientType();
	Service::gI().requestRegisterNew(user, tfPass->getText(), tfEmail->getText());
}

void LoginScr::registered()
{
	Dialogs::endWait();
	// Whoever registered out of a running game returns to it; others go to the server choice.
	if (isInGame_)
		GameScr::gI().switchToMe();
	else
		GameCanvas::selectsvScr->switchToMe();
}

// A forgotten password.

void LoginScr::askForForgottenAccount()
{
	// On a PC the name alone is asked for; elsewhere a new password is asked for too and sent with
	// the device's number.
	if (host::isPC()) {
		const auto take = [](LoginScr& me) {
			// Copied before the dialog ends, since its next show() empties the field.
			const std::string user = GameCanvas::inputDlg->tfInput->getText();
			GameCanvas::endDlg();
			if (user.empty())
				return GameCanvas::startOKDlg(mResources::NOT_INPUT_USERNAME);
			me.doGetForgetPass(user);
		};
		return GameCanvas::inputDlg->show(mResources::INPUT_NICK, make<Command>(mResources::OK, this, take),
										  TField::INPUT_TYPE_ANY);
	}
	const auto take = [](LoginScr& me) {
		const std::string user = GameCanvas::input2Dlg->tfInput->getText();
		const std::string newpass = GameCanvas::input2Dlg->tfInput2->getText();
		GameCanvas::endDlg();
		// The dialog is already closed here, so after a fault the player has to open it again.
		if (user.empty())
			return GameCanvas::startOKDlg(mResources::NOT_INPUT_USERNAME);
		if (newpass.empty())
			return GameCanvas::startOKDlg(mResources::NOT_INPUT_PASS);
		me.doGetForgetPassByIMEI(user, newpass);
	};
	auto& dialog = *GameCanvas::input2Dlg;
	// Must come before show(), which wraps the info by the margin set here.
	dialog.setTitle(mResources::INPUT_NICK, mResources::NEWPASS);
	dialog.show(mResources::CLAN[0], make<Command>(mResources::CLOSE, GameCanvas::endDlg),
				make<Command>(mResources::OK, this, take), TField::INPUT_TYPE_ANY,
				TField::INPUT_TYPE_PASSWORD);
}

void LoginScr::doGetForgetPass(const std::string& user)
{
	// Stored before the request goes out, so that it is in place when an answer comes.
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
