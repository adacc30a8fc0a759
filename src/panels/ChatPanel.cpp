/*
 * Shows one tab of the chat book at a time and keeps the panel's page in step with ChatManager's
 * current tab. Turning a page switches the manager to that tab and clears its waiting marks;
 * update() then reads the page number back from the manager and fetches the lines anew. Tabs and
 * their lines stay with ChatManager, so hiding a tab or sending words goes through shared state
 * and not through a copy held here.
 */
#include "panels/ChatPanel.h"

#include "chars/Char.h"
#include "core/Text.h"
#include "data/mResources.h"
#include "front/ChatManager.h"
#include "front/ChatTextField.h"
#include "front/Command.h"
#include "gamescreen/Screen.h"
#include "host/Device.h"
#include "net/Service.h"
#include "panels/GameMenu.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"

namespace vestarn {

namespace {

// A channel is addressed by the first entry of its resource array, a private tab by its owner's
// name. In the private case the reference points into the tab, which must outlive its use.
const std::string& receiverOf(const ChatTab& tab)
{
	switch (tab.type) {
	case ChatTab::publicTab: return mResources::PUBLICCHAT[0];
	case ChatTab::partyTab: return mResources::PARTYCHAT[0];
	case ChatTab::globalTab: return mResources::GLOBALCHAT[0];
	case ChatTab::clanTab: return mResources::CLANCHAT[0];
	default: return tab.ownerName;
	}
}

} // namespace

void ChatPanel::created()
{
	page = ChatManager::gI().currentTabIndex;
	pageChanged();
}

Card ChatPanel::place() const
{
	const bool isLow = host::isPC() && GameCanvas::h <= 208;
	return Panels::popup(190, isLow ? 124 : 176);
}

Array<std::string> ChatPanel::titles() const
{
	const auto& tabs = ChatManager::gI().chatTabs;
	Array<std::string> names(tabs.size());
	for (int i = 0; i < tabs.size(); i++)
		names[i] = tabs.elementAt(i)->ownerName;
	return names;
}

MyVector<std::string> ChatPanel::lines() const { return ChatManager::gI().getCurrentChatTab()->contents; }

/** Not under an open line: it is written for this page. */
void ChatPanel::turnPages(int by)
{
	if (!InFront::isOpen(InFront::chatLine))
		ReadingPanel::turnPages(by);
}

/** What is read waits no longer. */
void ChatPanel::pageChanged()
{
	ChatManager& book = ChatManager::gI();
	book.switchToTab(page);
	const Ref<ChatTab> tab = book.getCurrentChatTab();
	book.removeFromWaitList(tab->ownerName);
	if (tab->type == ChatTab::clanTab)
		ChatManager::isMessageClan = false;
	if (tab->type == ChatTab::partyTab)
		ChatManager::isMessagePt = false;
	// Forgetting the newest line makes update() take the page's last line for a new one, so that
	// it is marked on a freshly turned page too.
	newest_.clear();
	update();
}

/** New lines are followed. */
void ChatPanel::update()
{
	page = ChatManager::gI().currentTabIndex;
	ReadingPanel::update();
	const auto said = lines();
	// The count is part of the comparison, so a repeated line is still noticed: "ok" as the fourth
	// and again as the fifth line gives "4ok" and then "5ok".
	if (const auto newest = text(said.size(), said.elementAt(said.size() - 1)); newest != newest_) {
		newest_ = newest;
		text_.markLast();
	}
}

/** Whoever writes goes on without it. */
void ChatPanel::closed() { ChatTextField::gI().endsWhenSent = true; }

void ChatPanel::write()
{
	ChatTextField::gI().startChat(self(&GameScr::gI()), receiverOf(*ChatManager::gI().getCurrentChatTab()));
}

SoftKeys ChatPanel::softKeys()
{
	const Ref<ChatTab> tab = ChatManager::gI().getCurrentChatTab();
	// The command holds the tab it was made for, so that one is removed even if another has become
	// current since. The page is read back afterwards because the manager decides which tab is
	// current then.
	const auto hide = [tab](ChatPanel& me) {
		ChatManager::gI().removeTab(tab);
		me.page = ChatManager::gI().currentTabIndex;
		me.pageChanged();
	};
	SoftKeys keys{.left = make<Command>(mResources::CHAT, this, &ChatPanel::write),
				  .center = lineKey(),
				  .right = closeKey()};
	// lineKey() has the first claim on the centre. Hiding takes the place only when it is free,
	// and only for private tabs.
	if (!keys.center && tab->type == ChatTab::privateTab)
		keys.center = make<Command>(mResources::HIDE_TAB, this, hide);
	return keys;
}

MyVector<Ref<Command>> ChatPanel::entriesFor(const std::string& name) const
{
	auto entries = ReadingPanel::entriesFor(name);
	entries.addElement(make<Command>(mResources::MOVETO, [name] { GameMenu::goToPlayer(name); }));
	entries.addElement(make<Command>(mResources::CHAR_ORDER[6], [name] {
		Service::gI().viewInfo(name);
		GameScr::resetButton();
	}));
	return entries;
}

} // namespace vestarn
