/*
 * Takes in chat lines from the server and files them in the tabs of the chat book. A handler reads
 * its message, adds the line to a tab through ChatManager, and then gives a sign that fits the
 * channel: a popup for the speaker, an info text, or a mark for unread lines. Map, private and
 * server chat pass the filter of AdvancedAuto first; party and clan chat do not.
 */
#include "autoplay/AdvancedAuto.h"
#include "chars/Char.h"
#include "data/mResources.h"
#include "front/ChatManager.h"
#include "front/ChatPopup.h"
#include "gamescreen/Info.h"
#include "gamescreen/World.h"
#include "handler/Messages.h"
#include "panels/ChatPanel.h"
#include "panels/Panel.h"
#include "shell/mFont.h"

/** What players say to each other. */
namespace vestarn {

namespace {

/** What somebody says on a channel or to the player alone. */
struct Line {
	explicit Line(myReader& in) : speaker(in.readUTF()), words(in.readUTF()) {}

	bool isUnwanted() const { return AdvancedAuto::shouldBlockChat(speaker, words); }
	void addTo(const std::string& tab) const { ChatManager::gI().addChat(tab, speaker, words); }

	// Members are initialised in this order, so the speaker is read before the words, as the
	// message has them.
	std::string speaker, words;
};

/** The player has that tab of the chat book before the eyes. */
template <class Test>
bool isTabOpen(Test test)
{
	// The test runs only while the panel is open; otherwise no tab counts as open.
	return Panels::find<ChatPanel>() && test(*ChatManager::gI().getCurrentChatTab());
}

bool isTabOpen(ChatTab::Type type)
{
	return isTabOpen([=](const ChatTab& tab) { return tab.type == type; });
}

void chatMap(Message& msg)
{
	const Ref<Char> speaker = GameScr::characterById(msg.reader().readInt());
	const std::string words = msg.reader().readUTF();
	if (!speaker || AdvancedAuto::shouldBlockChat(speaker->cName, words))
		return;
	ChatPopup::addChatPopup(words, 100, speaker);
	ChatManager::gI().addChat(mResources::PUBLICCHAT[0], speaker->cName, words);
}

void chatPrivate(Message& msg)
{
	const Line line(msg.reader());
	if (line.isUnwanted())
		return;
	line.addTo(line.speaker);
	const bool isRead = isTabOpen([&](const ChatTab& tab) { return tab.ownerName == line.speaker; });
	// The line is in the tab already; blocking private chat only keeps the speaker off the waiting
	// list.
	if (!isRead && !ChatManager::gI().blockPrivateChat)
		ChatManager::gI().addWaitList(line.speaker);
}

void chatServer(Message& msg)
{
	const Line line(msg.reader());
	if (line.isUnwanted())
		return;
	line.addTo(mResources::GLOBALCHAT[0]);
	// Blocking global chat hides the info text alone; the line is still in the tab.
	if (!ChatManager::gI().blockGlobalChat)
		Info::addInfo(line.speaker + ": " + line.words, 80, mFont::tahoma_7b_yellow);
}

void chatParty(Message& msg)
{
	const Line line(msg.reader());
	line.addTo(mResources::PARTYCHAT[0]);
	if (!isTabOpen(ChatTab::partyTab))
		ChatManager::isMessagePt = true;
}

void chatClan(Message& msg)
{
	const Line line(msg.reader());
	line.addTo(mResources::CLANCHAT[0]);
	if (!isTabOpen(ChatTab::clanTab))
		ChatManager::isMessageClan = true;
}

constexpr MessageRow rows[] = {
	{Cmd::CHAT_MAP, chatMap},     {Cmd::CHAT_PRIVATE, chatPrivate}, {Cmd::CHAT_SERVER, chatServer},
	{Cmd::CHAT_PARTY, chatParty}, {Cmd::CHAT_CLAN, chatClan},
};

} // namespace

std::span<const MessageRow> chatRows() { return rows; }

} // namespace vestarn
