#include "front/SelectServerScr.h"

#include <algorithm>
#include <utility>

#include "autoplay/Code.h"
#include "core/Guard.h"
#include "data/RMS.h"
#include "data/mResources.h"
#include "front/AccountFiles.h"
#include "front/FrontLook.h"
#include "front/LoginScr.h"
#include "front/Menu.h"
#include "gamescreen/Screen.h"
#include "host/Settings.h"
#include "net/Service.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/CanvasActions.h"
#include "shell/GameMidlet.h"
#include "shell/Res.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

enum Action : int {
	playsAnew = 1000,
	changesAccount = 1001,
	showsServers = 1002,
	continues = 1003,
	playsAnewForSure = 10001,
	changesAccountForSure = 10004,
	choosesServer = 20000,
	updatesServers = 20100,
	entersServer = 21000,
	asksForAccount = 30000,
	showsAccounts = 30001,
	looksAtViet = 30002, // nothing to see there yet
	takesAccount = 30003,
};

constexpr const char* guestName = "-1";

/** Above the title, wherever that stands. */
void paintAgeNotice(mGraphics& g, int titleTop)
{
	const int width = std::min(GameCanvas::w - 8, 210);
	if (width < 170)
		return;
	const int x = (GameCanvas::w - width) / 2;
	const int y = std::clamp(titleTop - 27, 0, 12);
	g.setColor(0x202735);
	g.fillRect(x, y, width, 26);
	g.setColor(0xF0A63A);
	g.drawRect(x, y, width, 26);
	g.setColor(0xD64242);
	g.fillRect(x + 2, y + 2, 29, 22);
	const auto& bold = mFont::tahoma_7b_white;
	bold->drawString(g, "12+", x + 16, y + 7, mFont::CENTER);
	bold->drawString(g, "Chơi game quá 180 phút mỗi ngày", x + 35, y + 1, mFont::LEFT, mFont::tahoma_7_grey);
	mFont::tahoma_7_white->drawString(g, "có thể ảnh hưởng tới sức khỏe", x + 35, y + 12, mFont::LEFT,
									  mFont::tahoma_7_grey);
}

bool isHere(int server)
{
	constexpr int usualPort = 14444;
	const std::string& address = GameMidlet::ipList[server];
	return GameMidlet::portList[server] == usualPort && (address == "127.0.0.1" || address == "localhost");
}

std::string welcome()
{
	return text(
		"Chào mừng bạn đến với vestarn! Trang chủ: ", getFAQLink(),
		"\n\nMột thế giới marro dành cho những người yêu thích hành trình khám phá, cày cuốc và đồng "
		"hành lâu dài.\n\nHãy chơi văn minh, tôn trọng cộng đồng và báo lỗi cho quản trị viên khi cần. "
		"Chúc bạn có những ngày tháng thật vui tại vestarn!");
}

} // namespace

SelectServerScr::SelectServerScr() = default;

void SelectServerScr::created()
{
	const auto button = [&](int action) { return make<Command>("", self(this), action); };
	cmdChoiMoi = button(playsAnew);
	cmdDoiTaiKhoan = button(changesAccount);
	cmdChonServer = button(showsServers);
	cmdChoiTiep = button(continues);
	cmdUpdLinkSv = button(updatesServers);
}

void SelectServerScr::switchToMe()
{
	Code::Stop();
	if (Session_ME::isLoggedIn)
		Session_ME::gI().close();
	LoginScr::loadSettings();
	GameCanvas::isKiemduyet = RMS::loadRMSInt("isKiemduyet") == 0;
	FrontLook::openBackground();
	mScreen::switchToMe();
	GameScr::instance = nullptr;
	layOut();

	left = GameCanvas::command(mResources::LANGUAGE, CanvasAction::askBeforeLosingGuest);
	right = make<Command>("Tài khoản", self(this), asksForAccount);
	indexRow = -1;
	waitsForPassword_ = false;

	if (uname.empty()) // else it may still be on its way into the record
		uname = RMS::loadRMSString("acc").value_or("");
	pass = rememberedPassword().get();
	isPassMissing_ = true;
	const int stored = loadIndexServer();
	const int server = GameMidlet::ipList.has(stored) ? stored : GameMidlet::GetWorldIndex();
	GameCanvas::menu->menuSelectedItem = server;
	GameMidlet::IP = GameMidlet::ipList[server];
	keepDeviceNumber();
	LoginScr::loadTitle();
}

void SelectServerScr::layOut()
{
	const bool isSmall = GameCanvas::w == 128 || GameCanvas::h <= 208;
	popupW = isSmall ? 126 : 170;
	popupH = isSmall ? 160 : 175;
	popupX = GameCanvas::w / 2 - popupW / 2;
	popupY = GameCanvas::h / 2 - popupH / 2 - (GameCanvas::h <= 250 ? 10 : 0);
}

Array<Ref<Command>> SelectServerScr::buttons() const
{
	if (uname.empty() && unameChange.empty())
		return {cmdChoiMoi, cmdDoiTaiKhoan, cmdChonServer, cmdUpdLinkSv};
	return {cmdChoiTiep, cmdChoiMoi, cmdDoiTaiKhoan, cmdChonServer, cmdUpdLinkSv};
}

FrontLook::Column SelectServerScr::column() const { return {popupX, popupY, popupW, buttons().length()}; }

std::string SelectServerScr::captionOf(const Ref<Command>& button) const
{
	if (button == cmdChoiMoi)
		return mResources::NEW_PLAY;
	if (button == cmdDoiTaiKhoan)
		return mResources::CHANGE_ACC;
	if (button == cmdChonServer)
		return mResources::SERVER + "vestarn";
	if (button == cmdUpdLinkSv)
		return mResources::UPDATE_LINKSV;
	const std::string& account = unameChange.empty() ? uname : unameChange;
	const bool isNamed = !unameChange.empty() || !isGuest(uname);
	return mResources::COUNTINUE_PLAY + (isNamed ? ": " + account : "");
}

void SelectServerScr::update()
{
	rememberedPassword().moveOld();
	if (pass.empty() && std::exchange(isPassMissing_, !rememberedPassword().isKnown()))
		pass = rememberedPassword().get();
	if (waitsForPassword_ && !GameCanvas::currentDialog)
		waitsForPassword_ = false; // the player did not want to wait
	if (waitsForPassword_ && rememberedPassword().isKnown())
		loginAsRemembered();
	FrontLook::drift();
	mScreen::update();
}

void SelectServerScr::updateKey()
{
	if (GameCanvas::currentDialog)
		return;
	if (column().isChosen(indexRow))
		return buttons()[indexRow]->performAction();
	mScreen::updateKey();
	GameCanvas::clearKeyPressed();
}

void SelectServerScr::paint(mGraphics& g)
{
	FrontLook::paintBackground(g);
	FrontLook::paintTitle(g, popupY + 10);
	paintAgeNotice(g, popupY + 10 - getImageHeight(LoginScr::imgTitle) / 2);
	if (!GameCanvas::currentDialog && !GameCanvas::menu->showMenu) {
		const Array<Ref<Command>> rows = buttons();
		Array<std::string> captions(rows.length());
		std::ranges::transform(rows, captions.begin(), [&](const auto& row) { return captionOf(row); });
		column().paint(g, captions, indexRow);
	}
	mScreen::paint(g);
}

void SelectServerScr::perform(int idAction, const Parameter& p)
{
	switch (idAction) {
	case playsAnew: return playAnew();
	case playsAnewForSure: loginAsGuest(); return useTypedAccount();
	case changesAccount: return changeAccount();
	case changesAccountForSure: return openLogin();
	case showsServers: return doSelectServer();
	case continues: return continuePlaying();
	case choosesServer: return chooseServer(p.number());
	case entersServer: return enterServer();
	case updatesServers: return updateServers();
	case asksForAccount: return askForAccount();
	case showsAccounts: return showAccounts();
	case takesAccount: return takeAccount(p.text());
	default: return;
	}
}

void SelectServerScr::doViewFAQ()
{
	if (!Session_ME::connected())
		GameCanvas::connect();
	GameCanvas::startWaitDlg();
}

// The account.

bool SelectServerScr::isGuest(const std::string& user) { return user.starts_with("tmpusr"); }

bool SelectServerScr::isVirtualAcc() { return uname.empty() || isGuest(uname); }

RememberedPassword& SelectServerScr::rememberedPassword()
{
	static RememberedPassword password("pass", {.read = [] { return RMS::loadRMSString("pass"); },
												.erase = [] { RMS::deleteRecord("pass"); }});
	return password;
}

void SelectServerScr::keepAccount(const std::string& user, const std::string& password)
{
	uname = user;
	pass = password;
	unameChange.clear();
	passChange.clear();
	rememberedPassword().keep(password, [user] { RMS::saveRMSString("acc", user); });
}

void SelectServerScr::useTypedAccount()
{
	if (!unameChange.empty())
		keepAccount(std::string(unameChange), std::string(passChange));
}

void SelectServerScr::playAnew()
{
	if (uname.empty() || !isVirtualAcc())
		return loginAsGuest();
	GameCanvas::startYesNoDlg(mResources::NEW_ACC_ARLET,
							  make<Command>(mResources::COUNTINUE_PLAY, self(this), playsAnewForSure),
							  GameCanvas::no());
}

void SelectServerScr::loginAsGuest()
{
	doViewFAQ();
	Service::gI().login(guestName, host::settings().guestPassword, LoginScr::protocolVersion);
}

void SelectServerScr::changeAccount()
{
	if (uname.empty() || !isVirtualAcc() || !unameChange.empty())
		return openLogin();
	GameCanvas::startYesNoDlg(mResources::NEW_ACC_ARLET,
							  make<Command>(mResources::COUNTINUE, self(this), changesAccountForSure),
							  GameCanvas::no());
}

void SelectServerScr::openLogin()
{
	GameCanvas::currentDialog = nullptr;
	GameCanvas::loginScr->switchToMe();
}

void SelectServerScr::continuePlaying()
{
	doViewFAQ();
	useTypedAccount();
	waitsForPassword_ = !rememberedPassword().isKnown();
	if (!waitsForPassword_)
		loginAsRemembered();
}

void SelectServerScr::loginAsRemembered()
{
	waitsForPassword_ = false;
	pass = rememberedPassword().get();
	Service::gI().login(uname, pass, LoginScr::protocolVersion);
}

void SelectServerScr::askForAccount()
{
	GameCanvas::menu->startAt(
		{make<Command>("World", self(this), showsAccounts), make<Command>("Việt", self(this), looksAtViet)},
		3);
}

void SelectServerScr::showAccounts()
{
	if (AccountFiles::makeFolder())
		return GameCanvas::startOKDlg("Đã tạo mới thư mục tài khoản");
	MyVector<Ref<Command>> entries;
	for (const auto& name : AccountFiles::names())
		entries.addElement(make<Command>(name, self(this), takesAccount, name));
	if (entries.isEmpty())
		return GameCanvas::startOKDlg("Hiện không có tài khoản trong danh sách");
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
	keepAccount(account.user, account.password);
	switchToMe();
}

// The server.

void SelectServerScr::doSelectServer()
{
	const int last = GameMidlet::GetLastIndex();
	const int first = GameMidlet::isWorldver ? last + 1 : 0;
	const int end = GameMidlet::isWorldver ? GameMidlet::ipList.length() : last + 1;
	MyVector<Ref<Command>> entries;
	for (int i = first; i < end; i++)
		entries.addElement(make<Command>(GameMidlet::nameServer[i], self(this), choosesServer, i));
	GameCanvas::menu->startAt(entries, 0);
	if (const int stored = loadIndexServer(); GameMidlet::serverST.has(stored))
		GameCanvas::menu->menuSelectedItem = GameMidlet::serverST[stored];
}

void SelectServerScr::chooseServer(int index)
{
	if (!isHere(index))
		return loadInfoIp(index);
	if (Session_ME::connected())
		Session_ME::gI().close();
	pendingServerIndex = index;
	GameCanvas::startYesNoDlg(welcome(), make<Command>("Vào vestarn", self(this), entersServer),
							  GameCanvas::command("Để sau", CanvasAction::closeDialog));
}

void SelectServerScr::enterServer()
{
	GameCanvas::endDlg();
	const int index = std::exchange(pendingServerIndex, -1);
	if (GameMidlet::ipList.has(index))
		loadInfoIp(index);
}

void SelectServerScr::updateServers()
{
	GameCanvas::startWaitDlg();
	GameMidlet::getStrSv();
	GameCanvas::endDlg();
}

void SelectServerScr::loadIP()
{
	const int stored = loadIndexServer();
	loadInfoIp(GameMidlet::ipList.has(stored) ? stored : GameMidlet::GetWorldIndex());
}

void SelectServerScr::loadInfoIp(int index)
{
	if (Session_ME::connected())
		Session_ME::gI().close();
	saveIndexServer(index);
	GameMidlet::IP = GameMidlet::ipList[index];
	GameMidlet::PORT = GameMidlet::portList[index];
	GameMidlet::serverLogin = GameMidlet::serverLoginList[index];
	mResources::loadLanguage(mResources::Lang_VI);
	GameCanvas::menu->menuSelectedItem = GameMidlet::serverST[index];
	GameCanvas::connect();
}

int SelectServerScr::loadIndexServer() { return RMS::loadRMSInt("indServer"); }
void SelectServerScr::saveIndexServer(int index) { RMS::saveRMSInt("indServer", index); }

std::string SelectServerScr::randomNumberlist()
{
	std::string digits;
	for (int i = 0; i < 12; i++)
		digits += static_cast<char>('0' + Res::random(0, 9));
	return digits;
}

void SelectServerScr::keepDeviceNumber()
{
	if (!RMS::loadRMSString("random"))
		RMS::saveRMSString("random", randomNumberlist());
}

} // namespace vestarn
