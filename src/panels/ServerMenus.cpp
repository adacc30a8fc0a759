/*
 * Asks NPCs for their menus and turns what the server sends into commands that reply to it.
 * askForMenu() records in talk who was asked, when and on which visit to the map; the functions
 * that open menus build one command per entry, and offer() shows them. Commands made by answer()
 * note the choice and add a wish before they send, so that endWish() can match what the server
 * opens next to it. Requests and wishes go stale after the time in patience.
 */
#include "panels/ServerMenus.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "core/Clock.h"
#include "core/Time.h"
#include "data/WorldRecords.h"
#include "front/ChatPopup.h"
#include "front/ChatTextField.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "front/Questions.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "itempanels/UnderWay.h"
#include "net/Service.h"
#include "panels/AlertPanel.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn::ServerMenus {

using namespace GameScr;

namespace {

constexpr int position = 3;
constexpr int nobody = -1;
constexpr std::int64_t patience = 10'000; // what comes later is no answer

// INT32_MIN stands for "not yet": it lies far enough back for isRecent() to be false, while the
// subtraction there still fits into 64 bits.
struct Talk {
	int asked = nobody; // template of the one whose menu is awaited
	int visit = 0;      // of the map where that was
	std::int64_t askedAt = INT32_MIN;
	int box = nobody;                  // behind which somebody waits for the menu
	int partner = nobody;              // whom the player talks to
	std::int64_t talkedAt = INT32_MIN; // the player has said the last word to them, not the auto-play
	std::int64_t chosenAt = INT32_MIN; // in a menu, or as an answer
};

During<Talk> talk{thisLogin};
During<MyVector<Wish>> wishes{thisLogin};

bool isRecent(std::int64_t time) { return Clock::steady() - time < patience; }
bool isOfThisMap(int visit) { return visit == TileMap::visits && !OwnChar::ischangingMap; }

using Entries = MyVector<Ref<Command>>;

// A menu that is already open stays: the new entries are dropped, and the request and the wishes
// are left as they were.
void offer(const Entries& entries)
{
	const Ref<Menu> menu = GameCanvas::menu;
	if (InFront::isOpen(InFront::menu))
		return;
	menu->startAt(entries, position);
	menu->isTalk = isRecent(talk.talkedAt);
	menu->isOfNpc = !menu->isTalk;
	talk.asked = nobody;
	// When the auto-play has just asked and the player has not talked, the newest wish stays for
	// whatever the player is waiting for. A menu that nobody asked for recently does end it.
	if (menu->isTalk || !isRecent(talk.askedAt)) // else the auto-play has asked for it
		endWish();
}

/** The player has answered: what the server asks next follows from that. */
void noteChoice()
{
	talk.chosenAt = Clock::steady();
	awaitPage();
}

/** One that the player gives. */
Ref<Command> answer(const std::string& caption, std::function<void()> act)
{
	// The notes come before act(), so that whatever it sends or opens already finds the choice and
	// the wish in place.
	return make<Command>(caption, [act = std::move(act)] {
		talk.talkedAt = Clock::steady();
		noteChoice();
		act();
	});
}

int templateInFocus()
{
	const Ref<Npc> npc = Char::getMyChar()->npcFocus.get();
	return npc && npc->template_ ? npc->template_->npcTemplateId : nobody;
}

/** Who speaks of that kind falls silent. */
void choose(int npcTemplate, int row, int inSecondLevel)
{
	for (const auto& npc : vNpc)
		if (npc->chatPopup && npc->template_ && npc->template_->npcTemplateId == npcTemplate)
			ChatPopup::addChatPopup("", 1, npc);
	Service::gI().menu(npcTemplate, row, inSecondLevel);
}

void openSecondLevel(int npcTemplate, int row, const Array<std::string>& texts)
{
	// texts[0] is the caption of the row itself, so the loop begins at 1 and sends i - 1: with
	// "Shop", "Buy", "Sell", choosing "Sell" sends 1.
	Entries entries;
	for (int i = 1; i < texts.length(); i++)
		entries.addElement(answer(texts[i], [=] { choose(npcTemplate, row, i - 1); }));
	offer(entries);
}

} // namespace

void askForMenu(int npcTemplate, Asker asker)
{
	const std::int64_t now = Clock::steady();
	const bool isPlayer = asker == Asker::player;
	// Fields that are not named here fall back to their defaults, so the old box is forgotten.
	// chosenAt is carried over, as a new request must not erase the player's last choice for
	// hasChosenSince().
	talk = {.asked = npcTemplate,
			.visit = TileMap::visits,
			.askedAt = now,
			.partner = isPlayer ? npcTemplate : nobody,
			.talkedAt = isPlayer ? now : INT32_MIN,
			.chosenAt = talk.chosenAt};
	if (isPlayer)
		awaitPage();
	InfoDlg::showWait();
	// Read after showWait(), so that it denotes the box just put up; stopAwaitingMenu() compares
	// with it.
	talk.box = InfoDlg::shown;
	Service::gI().openMenu(npcTemplate);
}

std::optional<int> askedNpc()
{
	// Age is tested before the map: a stale request counts as none, and the focus decides even if
	// the map has changed since.
	if (talk.asked == nobody || !isRecent(talk.askedAt))
		return templateInFocus();
	return isOfThisMap(talk.visit) ? std::optional(talk.asked) : std::nullopt;
}

bool isPartner(int npcTemplate)
{
	return talk.partner == npcTemplate && isOfThisMap(talk.visit) && isRecent(talk.talkedAt);
}

bool hasChosenSince(std::int64_t time) { return talk.chosenAt > time; }

bool Wish::isPast() const
{
	const ChatTextField& line = ChatTextField::gI();
	// Strictly later, so that the word or blow of the same moment does not spoil its own wish: at
	// 500 a wish made at 500 still holds, at 501 it is past.
	return !isOfThisMap(visit) || line.isOpen() || std::max(line.lastChatTime, gI().struckAt) > at;
}

void awaitPage()
{
	// Wishes are appended in order of time, so the stale ones stand in front and the loop can stop
	// at the first recent one.
	while (!wishes.isEmpty() && !isRecent(wishes.firstElement().at))
		wishes.removeElementAt(0);
	wishes.addElement({Clock::steady(), TileMap::visits});
}

/** The newest, for those before it may have waited in vain. */
std::optional<Wish> endWish()
{
	// These two steps come before the test for a wish, because the waiting ends even when no wish
	// is left.
	UnderWay::useIsAnswered();
	stopAwaitingMenu();
	// The last wish is the newest: if it is stale, so are the others. Removing just that one
	// leaves older wishes to later answers.
	if (wishes.isEmpty() || !isRecent(wishes.lastElement().at))
		return std::nullopt;
	const Wish newest = wishes.lastElement();
	wishes.removeElementAt(wishes.size() - 1);
	return newest;
}

// Hides the waiting box just while it is still the one that askForMenu() put up, so that a later
// box stays.
void stopAwaitingMenu()
{
	if (InfoDlg::isLock && InfoDlg::shown == talk.box)
		InfoDlg::hide();
}

void openNpcMenu(int npcTemplate, const MyVector<Array<std::string>>& rows)
{
	if (npcTemplate == nobody)
		return;
	// size() is read before the entry is added, so it is the row's index from 0: the third row
	// sends 2. Each row needs at least its caption.
	Entries entries;
	for (const auto& texts : rows)
		entries.addElement(answer(texts[0], [=, row = entries.size()] {
			if (texts.length() < 2)
				choose(npcTemplate, row, 0);
			else
				openSecondLevel(npcTemplate, row, texts);
		}));
	offer(entries);
}

void createMenu(const Array<std::string>& menu, int npcTemplate)
{
	Entries entries;
	for (const auto& caption : menu)
		entries.addElement(answer(caption, [npcTemplate, entry = entries.size()] {
			Service::gI().getTask(npcTemplate, entry, -1);
		}));
	offer(entries);
}

void openPlainMenu(int npcTemplate, const MyVector<std::string>& captions)
{
	Entries entries;
	for (const auto& caption : captions)
		entries.addElement(answer(caption, [=, row = entries.size()] {
			Service::gI().menu(npcTemplate == nobody ? 0 : npcTemplate, row, 0);
		}));
	offer(entries);
}

void openMenuWithAlert(const std::string& text, const MyVector<std::pair<std::string, int>>& entries)
{
	// The text stays open beside the menu until an entry is chosen; the command keeps a reference
	// to close it. Without a text there is no panel.
	const Ref<AlertPanel> words = text.empty() ? nullptr : Panels::open<AlertPanel>("", text);
	Entries offered;
	for (const auto& [caption, id] : entries)
		offered.addElement(answer(caption, [words, id = id] {
			Service::gI().menuId(id);
			if (words)
				words->close();
		}));
	offer(offered);
}

/** Unless it follows a choice, it may come in the middle of anything. */
void askToConfirm(const std::string& question, int id)
{
	endWish();
	const auto agree = [id] {
		noteChoice();
		Service::gI().sendUIConfirmID(id);
	};
	// No press since the choice means that the question follows from it: pressed at 900 and chosen
	// at 905 gives the plain dialog, but another press at 1200 makes it a question of others.
	if (GameCanvas::lastTimePress <= talk.chosenAt)
		GameCanvas::startYesNoDlg(question, agree);
	else
		GameCanvas::startQuestionOfOthers(question, agree);
}

void askForText(const std::string& question, int boxId)
{
	endWish();
	Questions::ask(question, {}, [boxId](const std::string& typed) {
		noteChoice();
		Service::gI().textBoxId(boxId, typed);
	});
}

} // namespace vestarn::ServerMenus
