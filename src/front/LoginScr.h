#pragma once

#include <string>

#include "core/Array.h"
#include "shell/mScreen.h"

namespace vestarn {

class Image;
class TField;

/**
 * The form for an account: to play with one, or to register one. Its settings menu also serves the game
 * screen.
 */
class LoginScr : public mScreen {
public:
	LoginScr();
	void created();

	static Ref<LoginScr> gI();

	void switchToMe() override;

	/** Over the game, which goes on behind it; with true to register the account of the guest who plays. */
	void switchToMe(bool isRes);
	void unLoad() override;
	void keyPress(int keyCode) override;
	void update() override;
	void updateKey() override;
	void paint(mGraphics& g) override;
	SoftKeys softKeys() override;

	/** Logs in at once with what the form holds. */
	void doLogin();
	void savePass();
	void loadPass();

	/** The server that the automatic login is for. */
	static void saveLastServer(const std::string& serverInfo);

	static void loadTitle();
	static void openSite();

	/** The device's own choice. The auto-play may ask for them as well. */
	static bool wantsLowGraphics();

	/** The sound and the keys that the player chose in an earlier run. */
	static void loadSettings();

	// LoginSettings.cpp
	void doMenu();
	void domenuConfig();
	void askChangeScreen();
	void doChangeScreen();
	void doResetToSelectLanguage();

	// LoginAccounts.cpp
	void actRegister();
	void actRegisterLeft();
	void doRegister();
	void doRegister(const std::string& user);

	/** The server has taken the account of the form. */
	void registered();
	void doGetForgetPass(const std::string& user);
	void doGetForgetPassByIMEI(const std::string& user, const std::string& newpass);

	/** What a login tells the server of this client. */
	static constexpr const char* protocolVersion = "2.1.8";

	static inline Ref<Image> imgTitle; // of the other screens before the game as well
	static inline bool isAutoLogin = false;
	static inline bool isLoggingIn = false;

	Ref<TField> tfUser, tfPass, tfRegPass, tfEmail;
	int focus = 0;       // the field that is typed into, from the top; behind the last one: none
	bool isCheck = true; // the account is remembered
	bool isRes = false;  // registers

private:
	Array<Ref<TField>> fields() const;
	void openForm(bool registers);
	void chooseForm(bool registers);
	int frameHeight() const;
	void layOut();
	void setFocus(int field);
	void typeInto(int field);
	void confirm();
	void leave();
	void takeTypedAccount();
	void takeRememberedPassword();
	void logInByItself();
	void askForWebPage();
	void showTip(int tip);
	void paintTip(mGraphics& g) const;

	// LoginSettings.cpp
	void askForArea();

	// LoginAccounts.cpp
	void askForForgottenAccount();

	Array<std::string> currentTip_; // while the player waits
	int tipId_ = -1;
	int fieldsTop_ = 0;             // top of the first field; it moves up for the keyboard on the screen
	bool isInGame_ = false;         // opened from there
	bool isEscape_ = false;         // pressed since the last step
	bool waitsForPassword_ = false; // the remembered one, for the form
	bool logsInByItself_ = false;   // as soon as the password is there
};

} // namespace vestarn
