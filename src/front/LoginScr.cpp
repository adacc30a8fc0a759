/*
 * Runs the login form, which with `isRes` set is also the form for registering. created() makes
 * the four fields once; fields() tells which of them take part in typing, focus and painting. Each
 * update() looks for the remembered password, may log in by itself and lays the fields out, while
 * updateKey() turns input into focus moves, confirm() or leave(). The name is read from its record
 * at once but the password arrives later, so `waitsForPassword_` and `logsInByItself_` carry the
 * intention over the steps between. doLogin() connects and sends the account.
 */
#include "front/LoginScr.h"

#include <utility>

#include "core/Guard.h"
#include "core/Text.h"
#include "data/RMS.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/FrontLook.h"
#include "front/Menu.h"
#include "front/SelectServerScr.h"
#include "front/TField.h"
#include "gamescreen/Screen.h"
#include "host/Device.h"
#include "net/DataStream.h"
#include "net/Service.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/GameMidlet.h"
#include "shell/Image.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/Main.h"
#include "shell/Paint.h"
#include "shell/ServerLine.h"
#include "shell/Sound.h"
#include "shell/mFont.h"

namespace vestarn {

namespace {

using enum GameCanvas::LogicalKey;

constexpr int fieldDistance = 35;
constexpr int frameMargin = 15; // around the fields
constexpr int noTip = -1;

struct SavedLogin {
	std::string user, password;
};

/** The password is in there only when an earlier client has written it. */
SavedLogin readLogin()
{
	// Without a record both texts stay empty, which the callers take for no login.
	SavedLogin saved;
	if (const Bytes record = RMS::loadRMS("kxlogin"))
		guard("remembered login", [&] {
			DataInputStream in(record);
			saved.user = in.readUTF();
			saved.password = in.readUTF();
		});
	return saved;
}

void writeLogin(const std::string& user)
{
	DataOutputStream out;
	out.writeUTF(user);
	// The empty second text keeps the layout that readLogin() expects, and it overwrites a
	// password left there by an earlier client.
	out.writeUTF("");
	RMS::saveRMS("kxlogin", out.toByteArray());
}

RememberedPassword& rememberedPassword()
{
	// Made at the first call and shared from then on. `read` reports an empty old password as
	// none, and `erase` writes the record again with the name alone.
	static RememberedPassword password("kxlogin", {.read = []() -> MaybeText {
													   const std::string old = readLogin().password;
													   return old.empty() ? MaybeText() : old;
												   },
												   .erase = [] { writeLogin(readLogin().user); }});
	return password;
}

/** Stored texts may be longer than any that was typed. */
void fill(TField& field, const std::string& stored)
{
	field.setText(lettersOf(stored, 0, field.maxTextLength));
}

const mResources::Texts& tips() { return mResources::tips[host::isPC() ? 1 : 0]; }

} // namespace

LoginScr::LoginScr() = default;

void LoginScr::created()
{
	loadTitle();
	// A canvas of 160 gives 135, one of 320 gives 155.
	const int width = std::clamp(GameCanvas::w - 30, 135, 155);
	const auto field = [&](const std::string& name, int kind, int next) {
		const auto made = make<TField>(GameCanvas::halfW - width / 2, 0, width, ITEM_HEIGHT + 2);
		made->name = made->title_Null = name;
		made->setInputType(kind);
		// `next` is the index that follows the field. For the password it is 2, which exists only
		// while registering; typeInto() copes with an index that has no field.
		made->cmdDoneAction = make<Command>("", this, [next](LoginScr& me) { me.typeInto(next); });
		return made;
	};
	tfUser = field(mResources::USERNAME, TField::INPUT_ACCOUNT, 1);
	tfPass = field(mResources::PASSWORD, TField::INPUT_TYPE_PASSWORD, 2);
	tfRegPass = field(mResources::REPASSWORD, TField::INPUT_TYPE_PASSWORD, 3);
	tfEmail = field("Email/số di động", TField::INPUT_ACCOUNT, 4);
	fieldsTop_ = GameCanvas::halfH - ITEM_HEIGHT - 5;
	layOut();

	GameCanvas::lowGraphic = wantsLowGraphics();
	// 1 ticks the box and logs in by itself, 2 unticks it. With anything else, as on a first
	// start, the box is ticked but nothing happens by itself.
	const int remembered = RMS::loadRMSInt("check");
	isCheck = remembered != 2;
	isAutoLogin = remembered == 1;
	chooseForm(false);
}

Ref<LoginScr> LoginScr::gI() { return GameCanvas::loginScr; }

void LoginScr::loadTitle()
{
	if (!imgTitle)
		imgTitle = GameCanvas::loadImage(Main::isAppTeam ? "/tt1" : "/tt");
}

Array<Ref<TField>> LoginScr::fields() const
{
	if (isRes)
		return {tfUser, tfPass, tfRegPass, tfEmail};
	return {tfUser, tfPass};
}

// Opening it.

void LoginScr::switchToMe()
{
	loadSettings();
	SelectServerScr::keepDeviceNumber();
	FrontLook::openBackground();
	FrontLook::playTheme();
	GameScr::instance = nullptr;
	isInGame_ = false;
	openForm(false);
	// Only after openForm(), which resets `logsInByItself_`. The remembered account is used by
	// itself only if the chosen server is the one of the last login.
	if (isAutoLogin && !host::isPC() && RMS::loadRMSString("lastServer") == SelectServerScr::address()) {
		GameCanvas::startWaitDlg(mResources::LOGGING);
		logsInByItself_ = true;
	}
}

void LoginScr::switchToMe(bool registers)
{
	isInGame_ = true;
	openForm(registers);
}

void LoginScr::openForm(bool registers)
{
	mScreen::switchToMe();
	// Emptying the name also makes chooseForm(false) load the remembered account again.
	for (const auto& field : {tfUser, tfPass})
		field->setText(""); // else the next name would follow the one that was refused
	chooseForm(registers);
	GameCanvas::menu = make<Menu>();
	GameCanvas::isGPRS = false;
	logsInByItself_ = false;
}

/** What was typed to register may be played with. */
void LoginScr::chooseForm(bool registers)
{
	isRes = registers;
	if (registers)
		for (const auto& field : fields())
			field->setText("");
	else if (tfUser->getText().empty())
		loadPass();
	setFocus(0);
}

SoftKeys LoginScr::softKeys()
{
	const auto key = [this](const std::string& caption, auto act) {
		return make<Command>(caption, this, act);
	};
	const auto ok = key(mResources::OK, &LoginScr::confirm);
	if (isInGame_ || isRes)
		return {.left = key(mResources::CANCEL, &LoginScr::leave), .right = ok};
	return {.left = key(mResources::FORGETPASS, &LoginScr::askForWebPage),
			.center = key(mResources::MENU, &LoginScr::doMenu),
			.right = ok};
}

void LoginScr::unLoad() { host::closeScreenKeyboard(); }

void LoginScr::loadSettings()
{
	// Only a stored 2 turns the sound off, so it is on when nothing was stored.
	Sound::isSound = RMS::loadRMSInt("isSound") != 2;
	if (host::isPC())
		GameCanvas::isChangMapKey = RMS::loadRMSInt("mapKey") == 2;
	GameScr::isTouchKey = host::isPC() && RMS::loadRMSInt("isSoftKey") != 2;
}

// The remembered login.

void LoginScr::savePass()
{
	// The same numbers that created() reads: a ticked box means that the next start may log in by
	// itself.
	RMS::saveRMSInt("check", isCheck ? 1 : 2);
	saveLastServer(SelectServerScr::address());
	writeLogin(isCheck ? tfUser->getText() : "");
	// The record gets the name alone; the password goes to the protected store, or is removed from
	// it.
	if (isCheck)
		rememberedPassword().keep(tfPass->getText());
	else
		rememberedPassword().forget();
}

/** The password follows when the protected store has answered. */
void LoginScr::loadPass()
{
	const SavedLogin saved = readLogin();
	if (!isCheck || saved.user.empty())
		return;
	fill(*tfUser, saved.user);
	// A password typed for another name must not stay beside the loaded one; an empty field is
	// also what takeRememberedPassword() waits to fill.
	tfPass->setText("");
	waitsForPassword_ = true;
}

void LoginScr::takeRememberedPassword()
{
	rememberedPassword().moveOld();
	if (!waitsForPassword_ || !rememberedPassword().isKnown())
		return;
	waitsForPassword_ = false;
	// The player may have typed while the store was silent. The password is filled in only if its
	// field is still empty and the name is still the stored one.
	if (tfPass->getText().empty() && tfUser->getText() == readLogin().user)
		fill(*tfPass, rememberedPassword().get());
}

void LoginScr::logInByItself()
{
	// Looked at first, so that a wait dialog the player has closed calls off the login even in the
	// step in which the password arrives.
	if (!Dialogs::isWaiting())
		logsInByItself_ = false; // the player did not want to wait
	if (!logsInByItself_ || waitsForPassword_)
		return;
	logsInByItself_ = false;
	// Ended before doLogin(), which may return without sending anything and would then leave the
	// wait dialog standing.
	Dialogs::endWait();
	doLogin();
}

void LoginScr::saveLastServer(const std::string& serverInfo) { RMS::saveRMSString("lastServer", serverInfo); }

void LoginScr::doLogin()
{
	// The tick picks the tip: tick 1234 with 10 tips shows number 4.
	showTip(GameCanvas::gameTick % tips().length());
	const std::string user = trim(lowerCase(tfUser->getText()));
	const std::string password = tfPass->getText(); // as it was registered
	if (user == "viewcode")
		return GameCanvas::startOKDlg("IMEI : " + Main::IMEI);
	if (user.empty())
		return;
	// Index 1 is the password field.
	if (password.empty())
		return setFocus(1);
	ServerLine::connect();
	GameCanvas::startWaitDlg(mResources::LOGGING);
	// The callback holds copies of the name and the password, so it keeps the account that was
	// sent, whatever the fields contain by then.
	Service::gI().login(user, password, protocolVersion,
						[=] { SelectServerScr::keepAccount(user, password); });
	isLoggingIn = true;
	savePass();
	setFocus(0);
}

void LoginScr::confirm() { isRes ? doRegister() : takeTypedAccount(); }

/** Nothing of what was typed is used. */
void LoginScr::leave()
{
	if (isInGame_)
		GameScr::gI().switchToMe();
	else if (isRes)
		actRegisterLeft();
	else
		GameCanvas::selectsvScr->switchToMe();
}

/** The next screen plays with it. */
void LoginScr::takeTypedAccount()
{
	// Handed over only as a pair; if either is empty, the server choice opens with the values it
	// had before.
	if (!tfUser->getText().empty() && !tfPass->getText().empty()) {
		SelectServerScr::unameChange = tfUser->getText();
		SelectServerScr::passChange = tfPass->getText();
	}
	GameCanvas::selectsvScr->switchToMe();
}

// Steps and input.

void LoginScr::update()
{
	FrontLook::drift(60);
	takeRememberedPassword();
	logInByItself();
	// Fields rest while something else lies in front of the screen.
	if (InFront::isFree(InFront::screen))
		for (const auto& field : fields())
			field->update();
	// Once a tip has been shown, the next follows every hundred ticks, and the first comes after
	// the last.
	if (tipId_ != noTip && GameCanvas::gameTick % 100 == 0)
		showTip((tipId_ + 1) % tips().length());
	layOut();
}

int LoginScr::frameHeight() const { return isRes ? 155 : 95; }

/** The fields make room for the keyboard on the screen, the frame for the soft keys. */
void LoginScr::layOut()
{
	if (host::isScreenKeyboardOpen()) {
		const int target = (GameCanvas::h / 2 - 60) / 2;
		const int way = target - fieldsTop_;
		// Half of the way is gone in each step: from 130 to a target of 50 the next place is 90. A
		// shift rounds down, so -1 still moves by one, but +1 would become 0 and never arrive;
		// hence the jump when 0 or 1 is left.
		fieldsTop_ = way >= 0 && way < 2 ? target : fieldsTop_ + (way >> 1);
	} else {
		// The frame begins `frameMargin` above the fields; at this height its lower edge ends 2
		// pixels above the soft keys.
		const int lowest = GameCanvas::h - softKeyBar - 2 - frameHeight() + frameMargin;
		fieldsTop_ = std::min(GameCanvas::halfH - ITEM_HEIGHT - 5, lowest);
	}
	int y = fieldsTop_;
	// The fields of the other form are placed too, so that they are already right when the form
	// changes.
	for (const auto& field : {tfUser, tfPass, tfRegPass, tfEmail}) {
		field->y = y;
		y += fieldDistance;
	}
}

void LoginScr::setFocus(int field)
{
	focus = field;
	int i = 0;
	// An index without a field takes the focus from all four.
	for (const auto& each : {tfUser, tfPass, tfRegPass, tfEmail})
		each->setFocus(i++ == field);
}

void LoginScr::keyPress(int keyCode)
{
	for (const auto& field : fields())
		if (field->isFocused())
			field->keyPressed(keyCode);
	// Kept until updateKey(), where it has to come before the soft key pressed along with it.
	isEscape_ |= keyCode == GameCanvas::escape;
	mScreen::keyPress(keyCode);
}

void LoginScr::updateKey()
{
	if (std::exchange(isEscape_, false)) { // which also presses the right soft key
		GameCanvas::clearKeyPressed();
		return leave();
	}
	const auto all = fields();
	if (const int field = FrontLook::nextField(focus, all.length()); field != focus)
		setFocus(field);
	// If no field has the focus, the loop ends at the number of fields. nextField() takes this as
	// outside the form and enters it anew with the next move.
	if (GameCanvas::isPointerJustRelease) // the fields have taken or given up the focus
		for (focus = 0; focus < all.length() && !all[focus]->isFocused();)
			focus++;
	if (GameCanvas::keyPressedz[fireKey]) {
		GameCanvas::clearKeyPressed();
		// Fire goes to the next field and confirms on the last: with two fields, index 2 does not
		// exist after the password.
		return all.has(focus + 1) ? typeInto(focus + 1) : confirm();
	}
	mScreen::updateKey();
	// Unused presses are dropped, so that they do not act in a later step.
	GameCanvas::clearKeyPressed();
}

/** The next one, when a field has been filled in; behind the last one: none. */
void LoginScr::typeInto(int field)
{
	setFocus(field);
	if (const auto all = fields(); all.has(field))
		all[field]->setFocusWithKb(true);
}

void LoginScr::askForWebPage()
{
	const auto open = make<Command>(mResources::OK, [] {
		GameCanvas::endDlg();
		openSite();
	});
	GameCanvas::startYesNoDlg("Bạn có muốn reset mật khẩu?", open, GameCanvas::no());
}

void LoginScr::openSite()
{
	if (!GameMidlet::platformRequest(getFAQLink()))
		GameCanvas::startOKDlg(mResources::LINK_NOT_OPENED);
}

// The picture.

void LoginScr::showTip(int tip)
{
	tipId_ = tip;
	const int margin = host::isPC() ? 40 : 100;
	// The lines are broken here once for each tip, so that paintTip() only has to draw them.
	currentTip_ = mFont::tahoma_7_white->splitStrInLine(tips()[tip], GameCanvas::w - margin);
}

void LoginScr::paintTip(mGraphics& g) const
{
	if (!currentTip_)
		return;
	int y = tfUser->y - frameMargin;
	for (const auto& line : currentTip_) {
		mFont::tahoma_7_white->drawString(g, line, GameCanvas::halfW, y, mFont::CENTER, mFont::tahoma_7_grey);
		y += 10;
	}
}

void LoginScr::paint(mGraphics& g)
{
	FrontLook::paintBackground(g);
	// Behind a dialog the form gives way to the tip, which begins at the height where the frame
	// would.
	if (InFront::top() == InFront::dialog) {
		paintTip(g);
	} else {
		const int top = tfUser->y - frameMargin;
		GameCanvas::paintz->paintFrame(GameCanvas::halfW - 92, top, 184, frameHeight(), g);
		const int title = tfUser->y - (GameCanvas::h <= 220 ? 40 : 45);
		if (title >= getImageHeight(imgTitle) / 2) // else the keyboard has pushed it out
			FrontLook::paintTitle(g, title);
		for (const auto& field : fields())
			field->paint(g);
		GameCanvas::resetTrans(g);
	}
	// During a login the count of received bytes stands in the place of the version, as a sign
	// that something arrives.
	mFont::tahoma_7_grey->drawString(g, isLoggingIn ? Session_ME::strRecvByteCount() : protocolVersion,
									 GameCanvas::w - 5, 5, mFont::RIGHT);
	mScreen::paint(g);
}

} // namespace vestarn
