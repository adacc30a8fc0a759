/*
 * Handles what NPCs say, ask and offer, along with text prompts, waiting notices and the map's
 * time. Words and questions are shown only for an NPC that the player is talking to: in a popup
 * over its head if it can be found, otherwise as a notice. Menus for an NPC belong to the one last
 * asked, as `ServerMenus` remembers it, and come to nothing without one. Handlers that open
 * something first end the waiting notice, where the player's request may have left one.
 */
#include <algorithm>

#include "autoplay/managers/AutoFeatureManager.h"
#include "chars/Char.h"
#include "core/Clock.h"
#include "core/Length.h"
#include "data/WorldRecords.h"
#include "data/mResources.h"
#include "front/ChatPopup.h"
#include "front/Dialog.h"
#include "gamescreen/Info.h"
#include "gamescreen/MapEffects.h"
#include "gamescreen/World.h"
#include "handler/Lists.h"
#include "handler/Messages.h"
#include "panels/Invitations.h"
#include "panels/ServerMenus.h"
#include "panels/ZonePanel.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/Input.h"
#include "shell/mFont.h"
#include "world/Npc.h"

/** What NPCs say and offer, and what the server asks, shows and counts down meanwhile. */
namespace vestarn {

namespace {

// Popups get this long a life so that the player has time to read them.
constexpr int untilRead = 1000; // steps

void tell(const std::string& line) { InfoMe::addInfo(line, 20, mFont::tahoma_7_yellow); }

bool isOf(const Ref<Npc>& npc, int templateId)
{
	// An empty reference or an NPC without a template matches no id.
	return npc && npc->template_ && npc->template_->npcTemplateId == templateId;
}

/** The one in focus, or one that the player has asked from afar. Words of any other are not shown. */
bool isTalkedTo(int templateId)
{
	return isOf(Char::getMyChar()->npcFocus.get(), templateId) || ServerMenus::isPartner(templateId);
}

/** Of those whom the player sees. */
Ref<Npc> speakerOf(int templateId)
{
	// The NPC in focus wins without a test of whether it is on the screen; only the others must be
	// in view. An empty result sends the caller to `speakFromAfar`.
	if (const Ref<Npc> focus = Char::getMyChar()->npcFocus.get(); isOf(focus, templateId))
		return focus;
	for (const auto& npc : GameScr::vNpc)
		if (isOf(npc, templateId) && GameCanvas::isPaint(npc->cx, npc->cy))
			return npc;
	return {};
}

/** In a notice. */
void speakFromAfar(int templateId, std::string words)
{
	// A notice is one line, so breaks become spaces. The text is taken by value because it is
	// changed here.
	std::ranges::replace(words, '\n', ' ');
	tell(text(GameScr::entry(Npc::arrNpcTemplate, templateId)->name, ": ", words));
}

MyVector<std::string> readCaptions(myReader& in)
{
	MyVector<std::string> captions;
	// A byte tells 256 choices apart, 0 to 255.
	constexpr int most = 256; // a choice goes out as a byte
	const auto read = [&] { captions.addElement(in.readUTF()); };
	readRest(in, read, most);
	return captions;
}

Array<std::string> readTexts(myReader& in)
{
	// The count told by the server is held against the bytes left before the array is made.
	Array<std::string> texts(checkedLength(in.readByte(), in.available()));
	for (auto& each : texts)
		each = in.readUTF();
	return texts;
}

void endWait()
{
	InfoDlg::hide();
	GameCanvas::letGoOfKeys();
}

void npcSpeaks(Message& msg)
{
	const int id = msg.reader().readShort();
	const std::string words = msg.reader().readUTF();
	// Stands before the check below, so automation also learns of words that the player isn't
	// shown.
	AutoFeatureManager::observeNpcMessage(id, words);
	InfoDlg::hide(); // the menu of whoever was asked may still follow
	if (!isTalkedTo(id))
		return;
	if (const Ref<Npc> npc = speakerOf(id))
		ChatPopup::addChatPopupMultiLine(words, untilRead, npc);
	else
		speakFromAfar(id, words);
}

void npcAsks(Message& msg)
{
	auto& in = msg.reader();
	const int id = in.readShort();
	InfoDlg::hide();
	if (!isTalkedTo(id))
		return;
	// The question and then the answers follow the id. They are left unread when the NPC isn't the
	// one talked to.
	const std::string question = in.readUTF();
	if (const Ref<Npc> npc = speakerOf(id))
		ChatPopup::addChatPopup(question, untilRead, npc);
	else
		speakFromAfar(id, question);
	// The menu opens in both cases, also when the question went into a notice.
	ServerMenus::createMenu(readTexts(in), id);
}

/** The server's own entries, then those that the NPC always has. */
void npcOffers(Message& msg)
{
	endWait();
	MyVector<Array<std::string>> rows;
	// Each caption becomes a row with a single entry. The server's rows come first, so a caption's
	// place in the message is also its place in the menu.
	for (const auto& caption : readCaptions(msg.reader()))
		rows.addElement({caption});
	const auto asked = ServerMenus::askedNpc();
	if (!asked)
		return;
	if (const auto& npc = GameScr::entry(Npc::arrNpcTemplate, *asked))
		for (const auto& row : npc->menu)
			rows.addElement(row);
	ServerMenus::openNpcMenu(*asked, rows);
}

/** Rows of their own in place of all that the NPC has. */
void npcOffersRows(Message& msg)
{
	endWait();
	auto& in = msg.reader();
	MyVector<Array<std::string>> rows;
	// At most this many rows are read; the message may end the list sooner.
	const int count = in.readByte();
	readRest(
		in,
		[&] {
			const auto row = readTexts(in);
			checkedLength(1, row.length()); // an empty one ends the list
			rows.addElement(row);
		},
		count);
	if (const auto asked = ServerMenus::askedNpc())
		ServerMenus::openNpcMenu(*asked, rows);
}

void menuOpens(Message& msg)
{
	if (const auto asked = ServerMenus::askedNpc())
		ServerMenus::openPlainMenu(*asked, readCaptions(msg.reader()));
}

void menuWithAlertOpens(Message& msg)
{
	auto& in = msg.reader();
	const std::string alert = in.readUTF();
	MyVector<std::pair<std::string, int>> entries;
	// A count of zero or less gives a menu with the alert alone.
	for (int left = in.readByte(); left > 0; left--) {
		const std::string caption = in.readUTF();
		entries.addElement({caption, in.readShort()});
	}
	ServerMenus::openMenuWithAlert(alert, entries);
}

void textIsAskedFor(Message& msg)
{
	// The question is read in its own statement because the order in which arguments are evaluated
	// isn't fixed, and the number must be read after it.
	const std::string question = msg.reader().readUTF();
	ServerMenus::askForText(question, msg.reader().readShort());
}

void answerIsAskedFor(Message& msg)
{
	// The id comes first in the message although it is the second argument, so it is read
	// beforehand.
	const int id = msg.reader().readByte();
	ServerMenus::askToConfirm(msg.reader().readUTF(), id);
}

void clanBattleInvites(Message& msg) { Invitations::askToJoinClanBattle(msg.reader().readUTF()); }

void waitBegins(Message& msg) { InfoDlg::showWait(msg.reader().readUTF()); }

void waitEnds(Message& msg)
{
	// Waiting shows in three places, and all are cleared here whatever started it. The line of
	// text after that is optional.
	GameCanvas::isLoading = false;
	InfoDlg::hide();
	Dialogs::endWait();
	if (msg.reader().available() > 0)
		tell(msg.reader().readUTF());
}

/** Whoever was escorted waits again where it was met. */
void escortFails(Message& msg)
{
	// Only the first hidden NPC is brought back. One without a template is passed over.
	for (const auto& npc : GameScr::vNpc)
		if (npc->statusMe == Char::A_HIDE && npc->template_) {
			npc->statusMe = Char::A_STAND;
			break;
		}
	// Reasons other than 1 and 2 bring the NPC back without a notice.
	switch (msg.reader().readByte()) {
	case 1: return tell(mResources::PROTECT_FAR);
	case 2: return tell(mResources::PROTECT_INJURE);
	}
}

void mapTimeBegins(Message& msg)
{
	// The start is in seconds of the client's clock, and the time told counts from the arrival of
	// this message.
	GameScr::stay = {.start = Clock::steady() / 1000, .length = msg.reader().readInt()};
}

void npcChanges(Message& msg)
{
	constexpr int lantern = 31;
	// The byte is a place in `vNpc`, not a template id, so it fits only the list of the current
	// map. That is why the row is marked `ofMap`.
	const Ref<Npc> npc = GameScr::vNpc.elementAt(msg.reader().readByte());
	npc->statusMe = msg.reader().readByte();
	// Lanterns start from this NPC's place when it is being hidden, not when it appears.
	if (npc->statusMe == Char::A_HIDE && npc->template_ && npc->template_->npcTemplateId == lantern)
		MapEffects::startLanterns(npc->cx, npc->cy);
}

constexpr MessageRow rows[] = {
	{Cmd::OPEN_UI_SAY, npcSpeaks},
	{Cmd::OPEN_UI_CONFIRM, npcAsks},
	{Cmd::OPEN_UI_MENU, npcOffers},
	{Cmd::OPEN_UI_MENU1, npcOffersRows},
	{Cmd::OPEN_UI_NEWMENU, menuOpens},
	{Cmd::OPEN_MENU_ID, menuWithAlertOpens},
	{Cmd::OPEN_TEXT_BOX_ID, textIsAskedFor},
	{Cmd::OPEN_UI_CONFIRM_ID, answerIsAskedFor},
	{Cmd::NOT_MAP, Cmd::MOI_GTC, clanBattleInvites},
	{Cmd::OPEN_UI_ZONE, GameScr::openUIZone},
	{Cmd::SUB_COMMAND, Cmd::SHOW_WAIT, waitBegins},
	{Cmd::SUB_COMMAND, Cmd::END_WAIT, waitEnds},
	{Cmd::SUB_COMMAND, Cmd::TASK_FOLLOW_FAIL, escortFails, ofMap},
	{Cmd::SUB_COMMAND, Cmd::MAP_TIME, mapTimeBegins},
	{Cmd::SUB_COMMAND, Cmd::NPC_PLAYER_UPDATE, npcChanges, ofMap},
};

} // namespace

std::span<const MessageRow> talkRows() { return rows; }

} // namespace vestarn
