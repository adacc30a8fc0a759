#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <utility>

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"

/** Menus and boxes that the server fills, each with what the choice sends. */
namespace vestarn::ServerMenus {

enum class Asker { player, autoPlay };

/** Asks the NPC of that template what it offers, wherever it stands. The player waits for the answer. */
void askForMenu(int npcTemplate, Asker asker = Asker::player);

/**
 * Whose menu has come: that of the NPC that was asked, else of the one in focus, -1 without one. None when
 * the map was left since.
 */
std::optional<int> askedNpc();

/** The player has just talked to somebody of that template, near or from afar. */
bool isPartner(int npcTemplate);

/** The player has chosen from somebody's menu or answered a question since then: what comes may follow. */
bool hasChosenSince(std::int64_t time);

/** Something that the player has asked for, by a word or the use of a thing. */
struct Wish {
	std::int64_t at = 0;
	int visit = 0; // of the map

	/** The player has struck or written since, or left the map: what comes now would disturb. */
	bool isPast() const;
};

/** The player has asked for something that may open a page. */
void awaitPage();

/** Called by whatever the server opens: that answers the newest wish, if there is one. Words answer none. */
std::optional<Wish> endWish();

/** Words have come: nobody is held up any longer, but the menu may still follow. */
void stopAwaitingMenu();

/** What that NPC offers. Each row begins with its caption; others behind that are a second level. */
void openNpcMenu(int npcTemplate, const MyVector<Array<std::string>>& rows);

/** Answers to what an NPC has asked. */
void createMenu(const Array<std::string>& menu, int npcTemplate);

/** The same without a second level, also when it belongs to nobody. */
void openPlainMenu(int npcTemplate, const MyVector<std::string>& captions);

/** Captions with their numbers; `text` stands above them. */
void openMenuWithAlert(const std::string& text, const MyVector<std::pair<std::string, int>>& entries);

void askToConfirm(const std::string& question, int id);
void askForText(const std::string& question, int boxId);

} // namespace vestarn::ServerMenus
