#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "front/FrontLook.h"
#include "front/RememberedPassword.h"
#include "shell/mScreen.h"

namespace vestarn {

/** The first screen to play from: the account and the server. */
class SelectServerScr : public mScreen {
public:
	void switchToMe() override;
	void update() override;
	void updateKey() override;
	void paint(mGraphics& g) override;
	SoftKeys softKeys() override;

	/** The servers as a menu. */
	void doSelectServer();

	/** Logs in with the account to go on with; the player is asked where it may cost anything. */
	void continuePlaying();

	/** Waits for what the server says, on a line that nothing was asked on yet. */
	void doViewFAQ();

	/** Takes the server of the last time, else the first of the player's world. */
	static void loadIP();
	static void loadInfoIp(int index);

	/** The same by the player's choice, which is remembered. */
	static void takeServer(int index);
	static int loadIndexServer();
	static void saveIndexServer(int index);

	/** Twelve digits that name this device from its first start on. */
	static std::string randomNumberlist();
	static void keepDeviceNumber();

	/** The chosen server, by which accounts are told apart. */
	static std::string address();

	/** The server has made that account for a guest. */
	static bool isGuest(const std::string& user);

	/** The account to go on with is a guest's, or there is none. */
	static bool isVirtualAcc();

	/** It is a guest's, and nothing has taken its password yet: with the client it would be lost for good. */
	static bool isGuestAtRisk();

	/** The account to go on with on the chosen server, also after a restart. */
	static void keepAccount(const std::string& user, const std::string& password);

	/**
	 * The same for one that the player has just registered, and could type again. While another client's
	 * guest is remembered, whom nobody has given up, it is the one to go on with in this run only.
	 */
	static void keepRegistered(const std::string& user, const std::string& password);

	/** The account to go on with is for the chosen server. */
	static bool isAccountOfServer();

	/** Of that account. */
	static RememberedPassword& rememberedPassword();

	static inline std::string uname;
	static inline std::string unameChange, passChange; // typed on the login screen and not used yet

	int popupX = 0, popupY = 0, popupW = 0, popupH = 0;
	int indexRow = -1; // the highlighted button, -1 for none

private:
	using Act = std::function<void(SelectServerScr&)>;

	FrontLook::Column column();
	std::string accountToContinue() const;
	void layOut();
	void chooseArea();
	void openAreas();
	void updateServers();

	// SelectServerAccounts.cpp
	static void goOnWith(const std::string& user);
	static void learnAccount();
	static void recallAccount();

	/** Does it; first the player is asked when it costs the characters of a guest. */
	void unlessGuestIsLost(const std::string& goOn, const Act& act);
	void askWhetherGuestMayBeLost(const std::string& goOn, const Act& act);
	void goOnOnceGuestIsKnown();

	void playAnew();
	void loginAsGuest();
	void changeAccount();
	void openLogin();
	void playAsTyped();
	void goOn();
	void loginOnceRemembered();
	void loginAsRemembered();
	static void keepServer();
	void askForAccount();
	void showAccounts();
	void takeAccount(const std::string& name);

	static inline int server_ = 0;            // the chosen one in the list
	static inline std::string accountServer_; // that of the account to go on with; empty: not known
	static inline std::string givenUpGuest_;  // the player was warned before typing another account

	/** The records could not be read yet, and may hold one. */
	static inline bool isAccountUnread_ = false;

	int noticeY_ = 0, titleY_ = 0;  // the title by its middle
	bool isTitleShown_ = true;      // there is room for it
	bool waitsForPassword_ = false; // the player goes on as soon as the protected store has answered

	/** The same, when it alone can tell whether there is a guest to lose. */
	struct {
		std::string goOn;
		Act act;
		std::int64_t since = 0;
	} waitsForGuest_;
};

} // namespace vestarn
