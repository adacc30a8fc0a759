#include "panels/ChatMenu.h"

#include "data/mResources.h"
#include "front/ChatManager.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "host/Device.h"
#include "panels/ChatPanel.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"

namespace vestarn::ChatMenu {

using namespace GameScr;

namespace {

Ref<Command> entryOf(const Ref<ChatTab>& tab)
{
	const auto entry = make<Command>(tab->ownerName, [tab] {
		ChatManager::gI().switchToTab(tab);
		openUIChatTab();
	});
	entry->blinks = [tab] { return ChatManager::gI().findWaitPerson(tab->ownerName); };
	return entry;
}

Ref<Command> blockEntry(const std::string& caption, bool ChatManager::*isBlocked)
{
	const auto state = [=] { return ChatManager::gI().*isBlocked ? mResources::ON : mResources::OFF; };
	return make<Command>(caption + state(), [=] {
		ChatManager::gI().*isBlocked = !(ChatManager::gI().*isBlocked);
		GameCanvas::startOKDlg(caption + state());
	});
}

} // namespace

void openPrivateChat(const std::string& name)
{
	ChatManager& chat = ChatManager::gI();
	const Ref<ChatTab> known = chat.findTab(name);
	chat.switchToTab(known ? known : chat.addNewTab(name));
	openUIChatTab();
	if (host::isPC()) // where letters would turn the pages
		Panels::find<ChatPanel>()->write();
}

void doShowListChatTab()
{
	MyVector<Ref<Command>> entries;
	for (const auto& tab : ChatManager::gI().chatTabs)
		entries.addElement(entryOf(tab));
	entries.addElement(make<Command>(mResources::BLOCK_MESSAGE, doShowBlockMessageMenu));
	entries.addElement(make<Command>(mResources::CHAT_ADMIN, domenuErrorAdim));
	GameCanvas::menu->startAt(entries, 0);
}

void doShowBlockMessageMenu()
{
	GameCanvas::menu->startAt({blockEntry(mResources::BLOCK_GLOBAL_CHAT, &ChatManager::blockGlobalChat),
							   blockEntry(mResources::BLOCK_PRIVATE_CHAT, &ChatManager::blockPrivateChat)},
							  0);
}

} // namespace vestarn::ChatMenu
