/*
 * Sends texts from the server to a started client and checks what it does with them: what it marks
 * as waiting, what it shows, and which addresses it refuses to open. The helper says turns a list
 * of strings into one message, written in order without a count. The chat test depends on the open
 * tab and panel, which must be set up before the messages come.
 */
#include "handler/Samples.h"
#include "panels/ChatPanel.h"
#include "shell/GameMidlet.h"
#include "support/Player.h"
#include "world/MapObjects.h"

namespace vestarn {
namespace {

struct Notices : testing::Test {
	Notices() { player.starts().waits(8); }

	static void says(std::int8_t command, const std::vector<std::string>& texts, int space = 0)
	{
		samples::arrives({.name = "texts", .space = space, .command = command, .write = [&](myWriter& out) {
							  for (const std::string& text : texts)
								  out.writeUTF(text);
						  }});
	}

	Player player;
};

TEST_F(Notices, AnItemOfSomebodyElseIsLeftAlone)
{
	const auto item = make<ItemMap>(5, 0, 100, 100);
	// The message names no item, so the focused one is meant. The first text must leave it alone,
	// which shows that the wording decides.
	Char::getMyChar()->itemFocus = item;
	says(Cmd::SERVER_MESSAGE, {"Bạn nhận được 5 yên"});
	EXPECT_FALSE(item->isWait);
	says(Cmd::SERVER_MESSAGE, {"Vật phẩm của người khác, hãy đợi"});
	EXPECT_TRUE(item->isWait);
}

TEST_F(Notices, WhatThePlayerReadsNowIsNotAnnounced)
{
	Char::getMyChar()->cName = "lan"; // is in the game
	ChatManager& book = ChatManager::gI();
	// Both the tab and the panel must be open for a message to count as read. Then minh is not
	// announced, while an and the party are.
	book.switchToTab(book.addNewTab("minh"));
	Panels::open<ChatPanel>();
	says(Cmd::CHAT_PRIVATE, {"minh", "Chào"});
	says(Cmd::CHAT_PRIVATE, {"an", "Chào"});
	says(Cmd::CHAT_PARTY, {"an", "Đi thôi"});
	EXPECT_FALSE(book.findWaitPerson("minh"));
	EXPECT_TRUE(book.findWaitPerson("an"));
	EXPECT_TRUE(ChatManager::isMessagePt);

	// The flag is still set from the party message above and is cleared by hand, so that only the
	// next message could set it again.
	ChatManager::isMessagePt = false;
	book.switchToTab(book.findTab(mResources::PARTYCHAT[0]));
	says(Cmd::CHAT_PARTY, {"an", "Nhanh lên"});
	EXPECT_FALSE(ChatManager::isMessagePt);
}

TEST_F(Notices, AShortMessageIsShownAndNotSent)
{
	says(Cmd::SEND_SMS, {"123", "abc"}, Cmd::NOT_LOGIN);
	player.waits();
	EXPECT_TRUE(player.reads("abc"));
	EXPECT_TRUE(player.reads("gửi tới 123"));
}

TEST_F(Notices, OnlyWebPagesAreOpened)
{
	for (const char* address : {"file:///etc/passwd", "javascript:alert(1)", "-x", "ftp://example.org"})
		EXPECT_FALSE(GameMidlet::platformRequest(address)) << address;
}

} // namespace
} // namespace vestarn
