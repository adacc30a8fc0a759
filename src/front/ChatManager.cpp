/*
 * Keeps the chat book of the current account: four channel tabs first, then a private tab for each
 * other name that speaks. Messages go through ChatManager::addChat, which finds or makes the tab
 * by its owner's name, and the tab trims its own lines. The wait list holds names, not tabs, so it
 * must be cleared along with a tab that goes; callers put names on it themselves.
 */
#include "front/ChatManager.h"

#include <algorithm>

#include "core/Time.h"
#include "data/mResources.h"
#include "shell/mFont.h"

namespace vestarn {

namespace {

constexpr int mostLines = 50;
constexpr std::size_t mostBytes = 100'000; // of a tab
constexpr int mostTabs = 100;
constexpr int channels = 4; // tabs that always exist

bool isFull(const MyVector<std::string>& lines)
{
	std::size_t bytes = 0;
	for (const auto& line : lines)
		bytes += line.size();
	return lines.size() > mostLines || bytes > mostBytes;
}

template <class Add>
void append(ChatTab& tab, Add add)
{
	// Adds first and trims afterwards: a tab of 50 lines that gets a name and a text has 52, so
	// the lines at index 1 go twice. One line is always left, even when it alone is over the byte
	// limit.
	add();
	while (isFull(tab.contents) && tab.contents.size() > 1)
		tab.contents.removeElementAt(1); // the first line tells what the tab is for
}

} // namespace

ChatTab::ChatTab(std::string ownerName, int type) : type(type), ownerName(std::move(ownerName)) {}

void ChatTab::addInfo(const std::string& text)
{
	append(*this, [&] {
		for (const auto& line : mFont::tahoma_7_white->splitFontVector(text, 170))
			contents.addElement(line);
	});
}

void ChatTab::addChat(const std::string& whoChat, const std::string& text)
{
	append(*this, [&] {
		contents.addElement("c3@" + whoChat);
		contents.addElement("c0" + text); // whole, as the links in it are
	});
}

ChatManager& ChatManager::gI()
{
	static During<Ref<ChatManager>> book{thisAccount};
	// Made on first use, and again whenever the holder has been emptied, with fresh notes each
	// time.
	if (!book) {
		book = make<ChatManager>();
		book->addNotes();
	}
	return *book;
}

ChatManager::ChatManager()
{
	// Positions matter: the channels stay at 0 to 3 and private tabs follow from 4. They are not
	// the Type values, as the global tab stands at 2 but its type is 3.
	const std::pair<const Array<std::string>&, ChatTab::Type> tabs[channels] = {
		{mResources::PUBLICCHAT, ChatTab::publicTab},
		{mResources::PARTYCHAT, ChatTab::partyTab},
		{mResources::GLOBALCHAT, ChatTab::globalTab},
		{mResources::CLANCHAT, ChatTab::clanTab},
	};
	for (const auto& [texts, type] : tabs)
		chatTabs.addElement(make<ChatTab>(texts[0], type));
}

/** What each channel is for. */
void ChatManager::addNotes()
{
	for (const auto* texts :
		 {&mResources::GLOBALCHAT, &mResources::PARTYCHAT, &mResources::CLANCHAT, &mResources::PUBLICCHAT})
		for (int i = 1; i < texts->length(); i++)
			findTab((*texts)[0])->addInfo("c8" + (*texts)[i]);
}

Ref<ChatTab> ChatManager::findTab(const std::string& ownerName) const
{
	for (const auto& tab : chatTabs)
		if (tab->ownerName == ownerName)
			return tab;
	return {};
}

void ChatManager::addChat(const std::string& ownerName, const std::string& whoChat, const std::string& text)
{
	Ref<ChatTab> tab = findTab(ownerName);
	if (!tab)
		tab = addNewTab(ownerName);
	tab->addChat(whoChat, text);
}

// Doesn't look for a tab of the same name, so call findTab first: a second one would never be
// found, as the first match wins.
Ref<ChatTab> ChatManager::addNewTab(const std::string& friendName)
{
	if (chatTabs.size() >= mostTabs)
		dropOldestReadTab();
	const auto tab = make<ChatTab>(friendName, ChatTab::privateTab);
	chatTabs.addElement(tab);
	return tab;
}

void ChatManager::dropOldestReadTab()
{
	// Skips the channels, then the tabs whose owner still waits for an answer. If all up to the
	// last one wait, the last goes in any case, so there is always room.
	int oldest = channels;
	while (oldest < chatTabs.size() - 1 && findWaitPerson(chatTabs.elementAt(oldest)->ownerName))
		oldest++;
	removeFromWaitList(chatTabs.elementAt(oldest)->ownerName);
	chatTabs.removeElementAt(oldest);
	// Keeps the same tab in view: with tab 7 showing and tab 5 dropped, it is now 6. If the shown
	// tab itself went, the one before it shows.
	if (currentTabIndex >= oldest)
		currentTabIndex--;
}

/** The one before it shows when it was the last. */
void ChatManager::removeTab(const Ref<ChatTab>& tab)
{
	removeFromWaitList(tab->ownerName);
	chatTabs.removeElement(tab);
	currentTabIndex = std::min(currentTabIndex, chatTabs.size() - 1);
}

Ref<ChatTab> ChatManager::getCurrentChatTab() const { return chatTabs.elementAt(currentTabIndex); }

// Stored unchecked and used as it is by getCurrentChatTab, so it must be a position in chatTabs.
void ChatManager::switchToTab(int index) { currentTabIndex = index; }

void ChatManager::switchToTab(const Ref<ChatTab>& tab) { currentTabIndex = chatTabs.indexOf(tab); }

void ChatManager::addWaitList(const std::string& nick)
{
	// Each name stands here once, so that a single removal is enough to clear it.
	if (!waitList.contains(nick))
		waitList.addElement(nick);
}

void ChatManager::removeFromWaitList(const std::string& nick) { waitList.removeElement(nick); }

bool ChatManager::findWaitPerson(const std::string& nick) const { return waitList.contains(nick); }

int ChatManager::postWaitPerson() const
{
	// Starts at 3, the last channel, so the clan tab can be found as well as the private ones; -1
	// means nobody waits.
	for (int i = channels - 1; i < chatTabs.size(); i++)
		if (findWaitPerson(chatTabs.elementAt(i)->ownerName))
			return i;
	return -1;
}

} // namespace vestarn
