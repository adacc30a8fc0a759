#pragma once

#include <string>

#include "core/Containers.h"
#include "core/Ref.h"

namespace vestarn {

/** What was said on a channel or with one other player. */
class ChatTab : public Shared {
public:
	enum Type { publicTab, partyTab, privateTab, globalTab, clanTab };

	ChatTab(std::string ownerName, int type);
	void addInfo(const std::string& text);
	void addChat(const std::string& whoChat, const std::string& text);

	int type;
	std::string ownerName;
	MyVector<std::string> contents; // lines, each with the code of its font
};

/** The chat book, and who waits for an answer. */
class ChatManager : public Shared {
public:
	static ChatManager& gI();

	ChatManager();
	Ref<ChatTab> findTab(const std::string& ownerName) const;
	void addChat(const std::string& ownerName, const std::string& whoChat, const std::string& text);
	Ref<ChatTab> addNewTab(const std::string& friendName);
	Ref<ChatTab> getCurrentChatTab() const;
	void removeTab(const Ref<ChatTab>& tab);
	void switchToTab(int index);
	void switchToTab(const Ref<ChatTab>& tab);

	void addWaitList(const std::string& nick);
	void removeFromWaitList(const std::string& nick);
	bool findWaitPerson(const std::string& nick) const;
	int postWaitPerson() const;

	MyVector<Ref<ChatTab>> chatTabs;
	int currentTabIndex = 0;
	MyVector<std::string> waitList;

	bool blockGlobalChat = false, blockPrivateChat = false;

	static inline bool isMessageClan = false, isMessagePt = false;

private:
	void addNotes();
	void dropOldestReadTab();
};

} // namespace vestarn
