#include <algorithm>
#include <functional>
#include <utility>

#include "autoplay/Settings.h"
#include "autoplay/managers/Reconnect.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "data/RMS.h"
#include "data/mResources.h"
#include "front/AccountFiles.h"
#include "front/Command.h"
#include "front/LoginScr.h"
#include "front/Menu.h"
#include "front/SelectServerScr.h"
#include "host/Secrets.h"
#include "host/Settings.h"
#include "host/Store.h"
#include "net/DataStream.h"
#include "net/Service.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/GameMidlet.h"

/** The account to go on with. That of a guest stands nowhere else: with it the characters would be lost. */
namespace vestarn {

namespace {

struct Account {
	std::string user;
	std::string server; // empty in records of earlier clients
};

Account readAccount()
{
	Account account;
	if (const Bytes record = RMS::loadRMS("acc"))
		guard("remembered account", [&] {
			DataInputStream in(record);
			account.user = in.readUTF();
			if (in.available() > 0)
				account.server = in.readUTF();
		});
	return account;
}

/** In one record, so that a killed client never leaves a name with another server. */
void writeAccount(const Account& account)
{
	DataOutputStream out;
	out.writeUTF(account.user);
	out.writeUTF(account.server);
	RMS::saveRMS("acc", out.toByteArray());
}

/** Beside the password stands whose it is: the records may get lost, or still wait for their file. */
constexpr const char* protectedAccount = "account";

std::string protectedText(const Account& account) { return account.server + '\n' + account.user; }

/** Another client may have remembered one meanwhile, and so may records that can't be read. */
std::string guestToLose()
{
	constexpr const char* unknown = "?";
	const std::string& known = SelectServerScr::uname;
	if (SelectServerScr::isGuest(known))
		return known;
	if (known.empty() && (!host::store::isReadable() || host::store::wasDamaged()))
		return unknown;
	const std::string stored = readAccount().user;
	return SelectServerScr::isGuest(stored) ? stored : "";
}

} // namespace

std::string SelectServerScr::address() { return text(GameMidlet::IP, ':', GameMidlet::PORT); }

bool SelectServerScr::isGuest(const std::string& user) { return user.starts_with("tmpusr"); }

bool SelectServerScr::isVirtualAcc() { return uname.empty() || isGuest(uname); }

bool SelectServerScr::isGuestAtRisk() { return isGuest(uname) && rememberedPassword().isRefused(); }

bool SelectServerScr::isAccountOfServer() { return accountServer_ == address(); }

RememberedPassword& SelectServerScr::rememberedPassword()
{
	static RememberedPassword password("pass", {.read = [] { return RMS::loadRMSString("pass"); },
												.erase = [] { RMS::deleteRecord("pass"); }});
	return password;
}

void SelectServerScr::goOnWith(const std::string& user)
{
	uname = user;
	accountServer_ = address();
	Settings::accountIs(GameMidlet::IP, user);
	unameChange.clear();
	passChange.clear();
}

void SelectServerScr::keepAccount(const std::string& user, const std::string& password)
{
	goOnWith(user);
	const Account account{user, accountServer_};
	rememberedPassword().keep(password, {{protectedAccount, protectedText(account)}},
							  [account] { writeAccount(account); });
}

/** While the own guest is at risk, the record still holds the one before. */
void SelectServerScr::keepRegistered(const std::string& user, const std::string& password)
{
	const std::string stored = readAccount().user;
	if (!isGuest(stored) || stored == uname || stored == givenUpGuest_ || isGuestAtRisk())
		return keepAccount(user, password);
	goOnWith(user);
	rememberedPassword().useInThisRun(password);
}

/** One that is known may still be on its way into the record. */
void SelectServerScr::learnAccount()
{
	if (!uname.empty())
		return;
	if (std::exchange(isAccountUnread_, !host::store::isReadable()) && !isAccountUnread_)
		host::secrets::lookAgain(protectedAccount); // it may lie in the same folder
	const Account stored = readAccount();
	uname = stored.user;
	accountServer_ = stored.server;
	if (!uname.empty())
		rememberedPassword().lookAgain();
}

/** Only what stands beside the password surely belongs to it. */
void SelectServerScr::recallAccount()
{
	static bool isRecalled = false;
	if (isRecalled || !host::secrets::isRead(protectedAccount))
		return;
	const std::string kept = host::secrets::get(protectedAccount).value_or("");
	isRecalled = !kept.empty() || !isAccountUnread_;
	if (kept.empty() || kept == protectedText({uname, accountServer_}))
		return;
	const std::size_t end = kept.find('\n');
	accountServer_ = kept.substr(0, end);
	uname = kept.substr(end + 1);
	rememberedPassword().lookAgain();
	writeAccount({uname, accountServer_});
}

void SelectServerScr::unlessGuestIsLost(const std::string& goOn, const Act& act)
{
	learnAccount();
	if (!guestToLose().empty())
		return askWhetherGuestMayBeLost(goOn, act);
	if (!uname.empty() || host::secrets::isRead(protectedAccount))
		return act(*this);
	waitsForGuest_ = {goOn, act, Clock::steady()};
	GameCanvas::startWaitDlg();
}

void SelectServerScr::askWhetherGuestMayBeLost(const std::string& goOn, const Act& act)
{
	GameCanvas::startYesNoDlg(mResources::NEW_ACC_ARLET, make<Command>(goOn, this, act), GameCanvas::no());
}

/** A store that stays silent may know of one. */
void SelectServerScr::goOnOnceGuestIsKnown()
{
	constexpr std::int64_t patience = 10'000;
	if (!waitsForGuest_.act)
		return;
	const bool isKnown = host::secrets::isRead(protectedAccount);
	if (Dialogs::isWaiting() && !isKnown && Clock::steady() - waitsForGuest_.since < patience)
		return;
	const auto [goOn, act, _] = std::exchange(waitsForGuest_, {});
	if (!Dialogs::isWaiting())
		return; // the player did not want to wait
	Dialogs::endWait();
	if (isKnown)
		unlessGuestIsLost(goOn, act);
	else
		askWhetherGuestMayBeLost(goOn, act);
}

// Other accounts.

void SelectServerScr::playAnew() { unlessGuestIsLost(mResources::NEW_PLAY, &SelectServerScr::loginAsGuest); }

void SelectServerScr::loginAsGuest()
{
	doViewFAQ();
	Reconnect::giveUp();
	Service::gI().login(Service::guest, host::settings().guestPassword, LoginScr::protocolVersion);
}

void SelectServerScr::changeAccount()
{
	if (!unameChange.empty() && guestToLose() == givenUpGuest_)
		return openLogin();
	unlessGuestIsLost(mResources::COUNTINUE, &SelectServerScr::openLogin);
}

void SelectServerScr::openLogin()
{
	givenUpGuest_ = guestToLose();
	GameCanvas::endDlg();
	GameCanvas::loginScr->switchToMe();
}

void SelectServerScr::askForAccount()
{
	GameCanvas::menu->startAt({make<Command>("World", this, &SelectServerScr::showAccounts),
							   make<Command>("Việt")}, // nothing to see there yet
							  3);
}

void SelectServerScr::showAccounts()
{
	if (AccountFiles::makeFolder())
		return GameCanvas::startOKDlg("Đã tạo mới thư mục tài khoản");
	MyVector<Ref<Command>> entries;
	for (const auto& name : AccountFiles::names())
		entries.addElement(make<Command>(name, this, [name](SelectServerScr& me) { me.takeAccount(name); }));
	if (entries.isEmpty())
		return GameCanvas::startOKDlg(mResources::NO_ACCOUNT_FILES);
	GameCanvas::menu->startAt(entries, 3);
}

void SelectServerScr::takeAccount(const std::string& name)
{
	if (AccountFiles::makeFolder())
		return GameCanvas::startOKDlg("Đã tạo mới thư mục tài khoản");
	if (!std::ranges::count(AccountFiles::names(), name))
		return GameCanvas::startOKDlg("Không có thông tin");
	AccountFiles::Account account;
	if (!guard("account file", [&] { account = AccountFiles::read(name); }))
		return GameCanvas::startOKDlg("Không đọc được tệp tài khoản này.");
	unlessGuestIsLost(mResources::COUNTINUE, [account](SelectServerScr& me) {
		givenUpGuest_ = guestToLose();
		unameChange = account.user;
		passChange = account.password;
		GameCanvas::endDlg();
		me.switchToMe();
	});
}

// Going on.

void SelectServerScr::continuePlaying()
{
	const bool isRemembered = // confirmed as the form showed it
		unameChange == uname && passChange == rememberedPassword().get() && readAccount().user == uname;
	if (!unameChange.empty() && !isRemembered) {
		if (guestToLose() == givenUpGuest_)
			return playAsTyped();
		return unlessGuestIsLost(mResources::COUNTINUE, &SelectServerScr::playAsTyped);
	}
	unameChange.clear();
	if (isAccountOfServer())
		return goOn();
	GameCanvas::startYesNoDlg(
		mResources::replace(mResources::ASK_OTHER_SERVER, GameMidlet::nameServer[server_]),
		make<Command>(mResources::COUNTINUE_PLAY, this, &SelectServerScr::goOn), GameCanvas::no());
}

/** What is remembered stays until the server has let the other one in. */
void SelectServerScr::playAsTyped()
{
	const std::string user = unameChange, password = passChange;
	if (!uname.empty() || !guestToLose().empty()) { // else "Chơi tiếp" tries it again
		unameChange.clear();
		passChange.clear();
	}
	doViewFAQ();
	Reconnect::giveUp();
	Service::gI().login(user, password, LoginScr::protocolVersion, [=] { keepAccount(user, password); });
}

void SelectServerScr::goOn()
{
	doViewFAQ();
	waitsForPassword_ = true;
	loginOnceRemembered();
}

void SelectServerScr::loginOnceRemembered()
{
	if (waitsForPassword_ && rememberedPassword().isKnown() && host::secrets::isRead(protectedAccount))
		loginAsRemembered();
}

void SelectServerScr::loginAsRemembered()
{
	waitsForPassword_ = false;
	const std::string password = rememberedPassword().get();
	if (password.empty())
		return GameCanvas::startOKDlg(mResources::PASSWORD_NOT_READ);
	Settings::accountIs(GameMidlet::IP, uname); // they tell whether to try again by itself
	Service::gI().login(uname, password, LoginScr::protocolVersion, keepServer);
}

void SelectServerScr::keepServer()
{
	if (isAccountOfServer())
		return;
	accountServer_ = address();
	if (readAccount().user != uname)
		return; // another client has remembered its own
	writeAccount({uname, accountServer_});
	host::secrets::keep(protectedAccount, protectedText({uname, accountServer_}));
}

} // namespace vestarn
