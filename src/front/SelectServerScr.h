#pragma once

#include <string>

#include "core/Array.h"
#include "front/Command.h"
#include "front/FrontLook.h"
#include "front/RememberedPassword.h"
#include "shell/mScreen.h"

namespace vestarn {

/** The first screen to play from: the account and the server. */
class SelectServerScr : public mScreen, public IActionListener {
public:
	SelectServerScr();
	void created();

	void switchToMe() override;
	void update() override;
	void updateKey() override;
	void paint(mGraphics& g) override;
	void perform(int idAction, const Parameter& p) override;

	/** The servers as a menu. */
	void doSelectServer();

	/** Connects if need be, and waits for what the server says. */
	void doViewFAQ();

	/** Takes the server of the last time, else the first of the player's world. */
	static void loadIP();
	static void loadInfoIp(int index);
	static int loadIndexServer();
	static void saveIndexServer(int index);

	/** Twelve digits that name this device from its first start on. */
	static std::string randomNumberlist();
	static void keepDeviceNumber();

	/** The server has made that account for a guest. */
	static bool isGuest(const std::string& user);

	/** The account to go on with is a guest's, or there is none. */
	static bool isVirtualAcc();

	/** The account to go on with, also after a restart. */
	static void keepAccount(const std::string& user, const std::string& password);

	static inline std::string uname, pass;
	static inline std::string unameChange, passChange; // typed on the login screen and not used yet

	int popupX = 0, popupY = 0, popupW = 0, popupH = 0;
	int indexRow = -1; // the highlighted button, -1 for none
	int pendingServerIndex = -1;

private:
	static RememberedPassword& rememberedPassword();
	static void useTypedAccount();

	Array<Ref<Command>> buttons() const;
	FrontLook::Column column() const;
	std::string captionOf(const Ref<Command>& button) const;
	void layOut();

	void playAnew();
	void loginAsGuest();
	void changeAccount();
	void openLogin();
	void continuePlaying();
	void loginAsRemembered();
	void chooseServer(int index);
	void enterServer();
	void updateServers();
	void askForAccount();
	void showAccounts();
	void takeAccount(const std::string& name);

	Ref<Command> cmdChoiMoi, cmdDoiTaiKhoan, cmdChonServer, cmdChoiTiep, cmdUpdLinkSv;
	bool isPassMissing_ = false;    // the protected store has not answered yet
	bool waitsForPassword_ = false; // the player goes on as soon as the protected store has answered
};

} // namespace vestarn
