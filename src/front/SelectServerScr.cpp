/*
 * Shows the buttons to continue, play anew, change the account or choose a server, and keeps the
 * connection pointed at the chosen server. column() builds the buttons anew from the current
 * account and server whenever they are measured, painted or asked for a key, and layOut() places
 * them again in each update(). Choosing a server ends in loadInfoIp(), which sets the address and
 * then connects. Logins first call doViewFAQ() for a fresh line and a waiting dialog; those that
 * wait for stored data are finished by update(), and closing that dialog cancels them.
 */
#include "front/SelectServerScr.h"

#include <algorithm>
#include <utility>

#include "autoplay/Code.h"
#include "data/RMS.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/LanguageScr.h"
#include "front/LoginScr.h"
#include "front/Menu.h"
#include "front/RegisterScr.h"
#include "gamescreen/Screen.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/GameMidlet.h"
#include "shell/Image.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/Res.h"
#include "shell/ServerLine.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

// Shared by paintAgeNotice() and layOut(), which keeps this height free above the title.
constexpr int noticeHeight = 26;

void paintAgeNotice(mGraphics& g, int y)
{
	const int width = std::min(GameCanvas::w - 8, 210);
	// Below a screen width of 178 the text would not fit and nothing is painted: 176 - 8 = 168.
	if (width < 170)
		return;
	const int x = (GameCanvas::w - width) / 2;
	g.setColor(0x202735);
	g.fillRect(x, y, width, noticeHeight);
	g.setColor(0xF0A63A);
	g.drawRect(x, y, width, noticeHeight);
	g.setColor(0xD64242);
	g.fillRect(x + 2, y + 2, 29, noticeHeight - 4);
	const auto& bold = mFont::tahoma_7b_white;
	bold->drawString(g, "12+", x + 16, y + 7, mFont::CENTER);
	bold->drawString(g, "Chơi game quá 180 phút mỗi ngày", x + 35, y + 1, mFont::LEFT, mFont::tahoma_7_grey);
	mFont::tahoma_7_white->drawString(g, "có thể ảnh hưởng tới sức khỏe", x + 35, y + 12, mFont::LEFT,
									  mFont::tahoma_7_grey);
}

/** An entry of the list of servers, which may come anew while the player looks at it. */
struct Server {
	// Copied out of the lists rather than kept as an index, which may mean another server once the
	// list has changed.
	std::string name, host;
	int port;

	explicit Server(int index)
		: name(GameMidlet::nameServer[index]), host(GameMidlet::ipList[index]),
		  port(GameMidlet::portList[index])
	{}
	bool operator==(const Server&) const = default;

	bool isHere() const
	{
		constexpr int usualPort = 14444;
		return port == usualPort && (host == "127.0.0.1" || host == "localhost");
	}

	/** Nothing when it has left the list. */
	void enter() const
	{
		// The index is looked up anew by name, host and port together, and takeServer() gets the
		// one valid now.
		for (int i = 0; i < GameMidlet::ipList.length(); i++)
			if (*this == Server(i))
				return SelectServerScr::takeServer(i);
	}
};

std::string welcome()
{
	return text(
		"Chào mừng bạn đến với vestarn! Trang chủ: ", getFAQLink(),
		"\n\nMột thế giới marro dành cho những người yêu thích hành trình khám phá, cày cuốc và đồng "
		"hành lâu dài.\n\nHãy chơi văn minh, tôn trọng cộng đồng và báo lỗi cho quản trị viên khi cần. "
		"Chúc bạn có những ngày tháng thật vui tại vestarn!");
}

// A server on this machine is entered only after the player confirms the welcome; until then the
// line is closed and the chosen server unchanged. The button holds its own copy of the entry,
// since the list may change while the dialog is open.
void choose(const Server& server)
{
	if (!server.isHere())
		return server.enter();
	if (Session_ME::connected())
		Session_ME::gI().close();
	GameCanvas::startYesNoDlg(welcome(),
							  make<Command>("Vào vestarn",
											[server] {
												GameCanvas::endDlg();
												server.enter();
											}),
							  make<Command>("Để sau", GameCanvas::endDlg));
}

} // namespace

void SelectServerScr::switchToMe()
{
	Code::suspend();
	if (Session_ME::isLoggedIn)
		Session_ME::gI().close();
	LoginScr::loadSettings();
	GameCanvas::isKiemduyet = RMS::loadRMSInt("isKiemduyet") == 0;
	FrontLook::openBackground();
	FrontLook::playTheme();
	mScreen::switchToMe();
	GameScr::instance = nullptr;

	// Waits left from an earlier visit are dropped, or update() could act on them now.
	indexRow = -1;
	waitsForPassword_ = false;
	waitsForGuest_ = {};

	// Must come before layOut(), whose column depends on the account; loadTitle() must too, as the
	// height of the title is measured there.
	learnAccount();
	RegisterScr::forget();
	GameCanvas::menu->menuSelectedItem = server_;
	keepDeviceNumber();
	LoginScr::loadTitle();
	layOut();
}

/** From top to bottom: the age notices, the title where there is room for it, the buttons. */
void SelectServerScr::layOut()
{
	constexpr int tickerHeight = 16, firstButton = 50;
	constexpr int below = 5; // the last frame leaves its box, and the canvas the screen, by two rows each
	const bool isSmall = GameCanvas::w == 128 || GameCanvas::h <= 208;
	popupW = isSmall ? 126 : 170;
	popupH = isSmall ? 160 : 175;
	popupX = GameCanvas::w / 2 - popupW / 2;
	popupY = GameCanvas::h / 2 - popupH / 2 - (GameCanvas::h <= 250 ? 10 : 0);

	const int titleHeight = getImageHeight(LoginScr::imgTitle);
	const int usualTitle = popupY + 10;
	// Otherwise the notice goes just above the usual place of the title, its 26 rows and one more,
	// but within 0 to 12.
	noticeY_ = GameCanvas::isKiemduyet ? tickerHeight : std::clamp(usualTitle - titleHeight / 2 - 27, 0, 12);
	const int free = noticeY_ + noticeHeight + 1;
	const int lowest = GameCanvas::h - column().height() - below;
	// The title shows only if it fits between the notice and the highest place the buttons may be
	// pushed to. With free = 27, a title of 40 and lowest = 53, 67 is too far down and it is left
	// out.
	isTitleShown_ = free + titleHeight <= lowest;
	titleY_ = std::max(usualTitle, free + titleHeight / 2);
	const int above = isTitleShown_ ? free + titleHeight : free;
	// Works on the top of the first button, so firstButton must equal the 50 added in column().
	// The limit at the bottom is applied last and wins: with popupY = 14, above = 27 and lowest =
	// 53 the button moves from 64 to 53, and popupY becomes 3.
	popupY = std::min(std::max(popupY + firstButton, above), lowest) - firstButton;
}

FrontLook::Column SelectServerScr::column()
{
	MyVector<Ref<Command>> buttons;
	const auto add = [&](const std::string& caption, void (SelectServerScr::*act)()) {
		buttons.addElement(make<Command>(caption, this, act));
	};
	// This button comes first, so the others move down by one as soon as an account is known or
	// typed.
	if (!uname.empty() || !unameChange.empty())
		add(mResources::COUNTINUE_PLAY + accountToContinue(), &SelectServerScr::continuePlaying);
	add(mResources::NEW_PLAY, &SelectServerScr::playAnew);
	add(mResources::CHANGE_ACC, &SelectServerScr::changeAccount);
	add(mResources::SERVER + GameMidlet::nameServer[server_], &SelectServerScr::doSelectServer);
	add(mResources::UPDATE_LINKSV, &SelectServerScr::updateServers);
	return {popupX + 10, popupY + 50, popupW - 20, buttons};
}

/** A guest has no name of its own to show. */
std::string SelectServerScr::accountToContinue() const
{
	// A typed account goes before the remembered one, as it does in continuePlaying().
	if (!unameChange.empty())
		return ": " + unameChange;
	return isGuest(uname) ? "" : ": " + uname;
}

SoftKeys SelectServerScr::softKeys()
{
	return {.left = make<Command>(mResources::LANGUAGE, this, &SelectServerScr::chooseArea),
			.right = make<Command>("Tài khoản", this, &SelectServerScr::askForAccount)};
}

void SelectServerScr::update()
{
	// The records are tried again in each step until they can be read. This precedes
	// recallAccount(), which compares the account with the one kept beside the password.
	if (isAccountUnread_)
		learnAccount();
	recallAccount();
	rememberedPassword().moveOld();
	goOnOnceGuestIsKnown();
	// Checked before the login below, so that a player who closed the waiting dialog isn't logged
	// in after all.
	if (waitsForPassword_ && !Dialogs::isWaiting())
		waitsForPassword_ = false; // the player did not want to wait
	loginOnceRemembered();
	FrontLook::drift();
	layOut();
}

void SelectServerScr::updateKey()
{
	// The action may have left this screen or opened a dialog, so the step ends here.
	if (const auto button = column().chosen(indexRow))
		return button->performAction();
	mScreen::updateKey();
	GameCanvas::clearKeyPressed();
}

void SelectServerScr::paint(mGraphics& g)
{
	FrontLook::paintBackground(g);
	if (isTitleShown_)
		FrontLook::paintTitle(g, titleY_);
	paintAgeNotice(g, noticeY_);
	// The buttons are hidden while something is in front of the screen.
	if (InFront::isFree(InFront::screen))
		column().paint(g, indexRow);
	mScreen::paint(g);
}

void SelectServerScr::doViewFAQ()
{
	constexpr int forItsKey = 1;
	// One message may have gone out already; from the second on, the line is dropped and opened
	// again.
	if (Session_ME::progress().sent > forItsKey)
		ServerLine::disconnect(); // what it still answers is not for this login
	ServerLine::connect();
	GameCanvas::startWaitDlg();
}

// The area and the server.

void SelectServerScr::chooseArea() { unlessGuestIsLost(mResources::COUNTINUE, &SelectServerScr::openAreas); }

void SelectServerScr::openAreas()
{
	// The way here may have led through the question or the wait of unlessGuestIsLost(), whose
	// dialog would still be open.
	GameCanvas::endDlg();
	GameCanvas::languageScr->switchToMe();
}

void SelectServerScr::doSelectServer()
{
	const int last = GameMidlet::getLastIndex();
	// The list holds two groups, split after `last`. With last = 2 and five servers, isWorldver
	// shows 3 and 4, otherwise 0 to 2.
	const int first = GameMidlet::isWorldver ? last + 1 : 0;
	const int end = GameMidlet::isWorldver ? GameMidlet::ipList.length() : last + 1;
	MyVector<Ref<Command>> entries;
	for (int i = first; i < end; i++)
		entries.addElement(
			make<Command>(GameMidlet::nameServer[i], [server = Server(i)] { choose(server); }));
	GameCanvas::menu->startAt(entries, 0);
	if (GameMidlet::serverST.has(server_))
		GameCanvas::menu->menuSelectedItem = GameMidlet::serverST[server_];
}

void SelectServerScr::updateServers()
{
	GameCanvas::startWaitDlg();
	GameMidlet::useBuiltServer();
	GameCanvas::endDlg();
}

void SelectServerScr::loadIP()
{
	const int stored = loadIndexServer();
	// A stored index may lie outside the present list. The fallback isn't saved, so only
	// takeServer() changes the remembered choice.
	loadInfoIp(GameMidlet::ipList.has(stored) ? stored : GameMidlet::getWorldIndex());
}

void SelectServerScr::takeServer(int index)
{
	saveIndexServer(index);
	loadInfoIp(index);
}

void SelectServerScr::loadInfoIp(int index)
{
	// The old session is closed before the address changes, and connect(), which is given no
	// address, comes after IP and PORT are set. The account is left alone, so continuePlaying()
	// can notice that it belongs to another server.
	if (Session_ME::connected())
		Session_ME::gI().close();
	server_ = index;
	GameMidlet::IP = GameMidlet::ipList[index];
	GameMidlet::PORT = GameMidlet::portList[index];
	GameMidlet::serverLogin = GameMidlet::serverLoginList[index];
	mResources::loadLanguage(mResources::Lang_VI);
	GameCanvas::menu->menuSelectedItem = GameMidlet::serverST[index];
	ServerLine::connect();
}

int SelectServerScr::loadIndexServer() { return RMS::loadRMSInt("indServer"); }
void SelectServerScr::saveIndexServer(int index) { RMS::saveRMSInt("indServer", index); }

std::string SelectServerScr::randomNumberlist()
{
	// Kept as text, so that leading zeros count among the twelve digits.
	std::string digits;
	for (int i = 0; i < 12; i++)
		digits += static_cast<char>('0' + Res::random(0, 9));
	return digits;
}

void SelectServerScr::keepDeviceNumber()
{
	// Runs on each visit to this screen, so a number that is already stored must stay.
	if (!RMS::loadRMSString("random"))
		RMS::saveIfMissing("random", randomNumberlist());
}

} // namespace vestarn
