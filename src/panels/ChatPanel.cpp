#include "panels/ChatPanel.h"

#include "core/Text.h"
#include "data/mResources.h"
#include "front/ChatManager.h"
#include "front/ChatTextField.h"
#include "gamescreen/Screen.h"
#include "shell/Paint.h"

namespace vestarn {

namespace {

/** A line may begin with the code of a font, which holds for those after it too. */
MyVector<TextBox::Line> coloured(const MyVector<std::string>& lines)
{
	const Ref<mFont> fonts[] = {mFont::tahoma_7_white,  mFont::tahoma_7b_yellow, mFont::tahoma_7b_white,
								mFont::tahoma_7_yellow, mFont::tahoma_7b_red,    mFont::tahoma_7_red,
								mFont::tahoma_7_grey,   mFont::tahoma_7b_blue,   mFont::tahoma_7_blue,
								mFont::tahoma_7_green};
	Ref<mFont> font = mFont::tahoma_7_white;
	MyVector<TextBox::Line> coloured;
	for (const auto& line : lines) {
		const bool hasCode = line.size() >= 2 && line[0] == 'c' && line[1] >= '0' && line[1] <= '9';
		if (hasCode)
			font = fonts[line[1] - '0'];
		coloured.addElement({font, line.substr(hasCode ? 2 : 0)});
	}
	return coloured;
}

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

Array<std::string> ChatPanel::titles() const
{
	const auto& tabs = ChatManager::gI().chatTabs;
	Array<std::string> names(tabs.size());
	for (int i = 0; i < tabs.size(); i++)
		names[i] = tabs.elementAt(i)->ownerName;
	return names;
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
	newest_.clear();
	update();
}

/** New lines are followed. */
void ChatPanel::update()
{
	ChatManager& book = ChatManager::gI();
	page = book.currentTabIndex;
	const auto& lines = book.getCurrentChatTab()->contents;
	text_.show(coloured(lines), textPlace().part(7, 4));
	if (const auto newest = text(lines.size(), lines.elementAt(lines.size() - 1)); newest != newest_) {
		newest_ = newest;
		text_.scrollToEnd();
	}
}

void ChatPanel::updateKeys()
{
	text_.updateKeys();
	text_.moveBy(GameCanvas::downwards());
	PagePanel::updateKeys();
}

Card ChatPanel::textPlace() const { return place().part(8, 34, 173, 134); }

SoftKeys ChatPanel::softKeys()
{
	const Ref<ChatTab> tab = ChatManager::gI().getCurrentChatTab();
	const auto chat = [tab] { ChatTextField::gI().startChat(self(&GameScr::gI()), receiverOf(*tab)); };
	return {.left = make<Command>(mResources::CHAT, chat), .right = closeKey()};
}

void ChatPanel::paint(mGraphics& g) const
{
	PagePanel::paint(g);
	textPlace().paint(g, Paint::COLORDARK, 0xCF9F38);
	text_.paint(g);
}

} // namespace vestarn
