/*
 * Handlers for what the server says outside ordinary play: dialogs, alerts, chat lines, task
 * counters and a few small corrections to the own character. The table at the end ties each
 * command to one function, which reads its fields from the message in wire order and passes them
 * on. Most texts also go to Reconnect::hears, so that reconnecting can react to the wording.
 * Whether an own character exists decides the route: with one, text goes to the info line or the
 * alert panel, and without one it ends the waits and opens a box.
 */
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/managers/Reconnect.h"
#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "data/WorldRecords.h"
#include "data/mResources.h"
#include "front/ChatManager.h"
#include "front/SelectCharScr.h"
#include "gamescreen/Combat.h"
#include "gamescreen/Info.h"
#include "gamescreen/Screen.h"
#include "handler/CharacterRecords.h"
#include "handler/Messages.h"
#include "handler/Notices.h"
#include "itempanels/UnderWay.h"
#include "panels/AlertPanel.h"
#include "panels/LuckyDraw.h"
#include "panels/PanelState.h"
#include "panels/ServerMenus.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/mFont.h"
#include "shell/mScreen.h"
#include "world/MapObjects.h"
#include "world/Npc.h"

namespace vestarn {

namespace {

/** The item that the player reached for is not theirs. */
void leaveItemAlone()
{
	// The pulse goes out even when no item is in focus; only the waiting mark needs one.
	ItemMap::picked.pulse();
	if (const auto item = Char::getMyChar()->itemFocus.get())
		item->isWait = true;
}

/** Words may be all that comes for an answer. */
void endWaits()
{
	ServerMenus::stopAwaitingMenu();
	Dialogs::endWait();
	GameCanvas::currentScreen->stopWaiting();
}

LuckyDraw::Draw readLuckyDraw(myReader& in)
{
	// The fields are read one statement at a time because their order is the wire order. Some
	// numbers come as text, such as percentWin2 beside the short percentWin1, so the types must
	// not be evened out.
	LuckyDraw::Draw draw;
	draw.title = in.readUTF();
	draw.time = in.readShort();
	draw.totalMoney = in.readUTF();
	draw.percentWin1 = in.readShort();
	draw.percentWin2 = in.readUTF();
	draw.numPlayer = in.readShort();
	draw.winnerInfo = in.readUTF();
	draw.typeLucky = in.readByte();
	draw.myMoney = in.readUTF();
	return draw;
}

} // namespace

void tellPlayer(const std::string& text, int speed)
{
	Reconnect::hears(text);
	// In the game only the wait for a menu ends here, and the line shows in yellow at the given
	// speed. The box below belongs to the time before a character exists, when the selection
	// screen must also learn that its choice was turned down.
	if (hasOwnCharacter()) {
		ServerMenus::stopAwaitingMenu();
		return InfoMe::addInfo(text, speed, mFont::tahoma_7_yellow);
	}
	endWaits();
	SelectCharScr::selectionRefused();
	GameCanvas::startOKDlg(text);
}

namespace {

void serverDialog(Message& msg)
{
	const std::string text = msg.reader().readUTF();
	// Without an own character, a dialog counts as a refusal of the character selection.
	if (!hasOwnCharacter())
		SelectCharScr::selectionRefused();
	Reconnect::hears(text);
	endWaits();
	UnderWay::refuse(true);
	GameCanvas::startOKDlg(text);
}

void serverAlert(Message& msg)
{
	const std::string text = msg.reader().readUTF();
	Reconnect::hears(text);
	AutoFeatureManager::observeServerMessage(text);
	Info::addInfo(text, 150, mFont::tahoma_7b_yellow);
	ChatManager::gI().addChat(mResources::GLOBALCHAT[0], mResources::SERVER_ALERT, text);
}

void serverMessage(Message& msg)
{
	const std::string text = msg.reader().readUTF();
	tellPlayer(text, 50);
	UnderWay::refuse(false);
	// The server sends no code for this case, so the wording itself is matched. The line has
	// already been shown by then.
	if (text.find("Vật phẩm của người khác") != std::string::npos)
		leaveItemAlone();
}

void alertMessage(Message& msg)
{
	auto& in = msg.reader();
	const std::string title = in.readUTF();
	// This title marks another layout: the lucky draw's fields follow in place of a text, so the
	// test must come before the next readUTF.
	if (title == "typemoi")
		return LuckyDraw::showLucky_Draw(readLuckyDraw(in));
	const std::string text = in.readUTF();
	if (!hasOwnCharacter())
		return tellPlayer(text, 20); // there is no game yet in which it could open
	// Only alerts inside the game get here; tellPlayer has already called hears for the others, so
	// no text is heard twice.
	Reconnect::hears(text);
	AutoFeatureManager::observeAlert(title, text);
	GameScr::showAlert(title, text);
}

void alertOpenWeb(Message& msg)
{
	auto& in = msg.reader();
	// Declarators are initialised from left to right, so the three strings come off in wire order.
	// The fourth is the only read among the call's arguments, whose order of evaluation C++ leaves
	// open.
	const std::string left = in.readUTF(), right = in.readUTF(), address = in.readUTF();
	GameCanvas::openWeb(left, right, address, in.readUTF());
}

void alertSendSms(Message& msg)
{
	auto& in = msg.reader();
	const std::string left = in.readUTF(), right = in.readUTF();
	const int port = in.readShort();
	const std::string syntax = in.readUTF();
	GameCanvas::sendSms(left, right, port, syntax, in.readUTF());
}

void achievementProgress(Message& msg)
{
	Char::getMyChar()->countKill = msg.reader().readUnsignedShort();
	Char::getMyChar()->countKillMax = msg.reader().readUnsignedShort();
}

void taskProgress(Message& msg)
{
	GameCanvas::taskTick = 50;
	const auto& me = Char::getMyChar();
	me->taskMaint->count = msg.reader().readShort();
	// Reaching an NPC may itself be the aim of a step, so the task effect is cleared only while
	// one is in focus.
	if (me->npcFocus)
		Npc::clearEffTask();
}

/** The server puts the character where it belongs: it did not change the map after all. */
void resetPoint(Message& msg)
{
	OwnChar::ischangingMap = false;
	// x needs a statement of its own: two reads inside one call could run in either order and swap
	// the coordinates.
	const int x = msg.reader().readShort();
	Char::getMyChar()->putAt(x, msg.reader().readShort());
	Combat::resetAuto(); // it would lead there again
}

void hiddenQuest(Message& msg) { GameScr::gI().hiddenQuestKind = msg.reader().readByte(); }

constexpr MessageRow rows[] = {
	{Cmd::SERVER_DIALOG, serverDialog},
	{Cmd::SERVER_ALERT, serverAlert},
	{Cmd::SERVER_MESSAGE, serverMessage},
	{Cmd::ALERT_MESSAGE, alertMessage},
	{Cmd::ALERT_OPEN_WEB, alertOpenWeb},
	{Cmd::ALERT_SEND_SMS, alertSendSms},
	{Cmd::UPDATE_ACHIEVEMENT, achievementProgress},
	{Cmd::TASK_UPDATE, taskProgress},
	{Cmd::RESET_POINT, resetPoint},
	{Cmd::NV_BIAN, hiddenQuest},
};

} // namespace

std::span<const MessageRow> noticeRows() { return rows; }

} // namespace vestarn
