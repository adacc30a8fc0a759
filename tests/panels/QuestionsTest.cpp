/*
 * Lets a client play against a practice world and checks how it deals with what other players, the
 * server and NPCs ask. Many cases click an answer through sentBy and compare the messages that
 * reach the world; others read the screen. The cases about fighting turn on the number of steps
 * between strokes and questions, since a stroke that was meant for a foe must not agree to
 * anything. Dialogs and the menu are global, so a reply left by the world is often cleared with
 * endDlg before the next question.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "chars/CharItems.h"
#include "chars/OwnChar.h"
#include "data/Item.h"
#include "data/SocialRecords.h"
#include "data/mResources.h"
#include "front/ChatManager.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "front/TField.h"
#include "gamescreen/World.h"
#include "itempanels/ItemQuestions.h"
#include "panels/AccountProtection.h"
#include "panels/ChatMenu.h"
#include "panels/ClanQuestions.h"
#include "panels/GameMenu.h"
#include "panels/Invitations.h"
#include "panels/ServerMenus.h"
#include "support/Player.h"
#include "world/MapObjects.h"
#include "world/Npc.h"

namespace vestarn {
namespace {

using namespace ClanQuestions;
using namespace GameScr;
using namespace Invitations;
using namespace ServerMenus;

/** In the village, where others ask for things. */
struct QuestionsTest : testing::Test {
	explicit QuestionsTest(std::optional<host::ScreenSize> phone = {})
	{
		// Set before the client enters. Without a size it is cleared, so that a phone of an
		// earlier test does not linger.
		host::settings().phone = phone;
		player.takesAnyPicture().entersAs("linh");
		player.waits(20);
		other->charID = 77;
		other->cName = "minh";
	}

	/** The names and fields of what the world gets when that is clicked. */
	std::string sentBy(std::string_view answer)
	{
		// What has arrived up to here is not part of the answer. Each later message becomes its
		// name, its values after blanks and a semicolon, as in "PARTY_ACCEPT 77;", and silence
		// gives an empty string.
		const std::size_t before = world.received().size();
		player.clicks(answer).waits(15);
		std::string sent;
		const auto all = world.received();
		for (std::size_t i = before; i < all.size(); i++) {
			if (all[i].name == "REQUEST_ICON" || all[i].name == "DAILY_ROUTE")
				continue; // a picture that came into sight; the client asks for the plan by itself
			sent += all[i].name;
			for (const auto& [_, value] : all[i].fields)
				sent += " " + value;
			sent += ";";
		}
		return sent;
	}

	// A question can stand there as a dialog or as a menu, so both have to be gone before it
	// counts as answered.
	static bool isAsked() { return GameCanvas::currentDialog || GameCanvas::menu->showMenu; }

	PracticeWorld world;
	Player player{world};
	const Ref<Char> other = make<Char>();
};

TEST_F(QuestionsTest, EachAnswerSendsWhatItWasOfferedFor)
{
	const std::string yes = mResources::YES, no = mResources::NO;
	// A refusal is not the same everywhere: for a party it names the player, for a trade it
	// carries nothing, and for a duel nothing is sent at all.
	const struct {
		const char* name;
		std::function<void()> ask;
		std::string answer, sent;
	} cases[] = {
		{"party", [] { askToJoinParty("minh", 77); }, yes, "PARTY_ACCEPT 77;"},
		{"no party", [] { askToJoinParty("minh", 77); }, no, "PARTY_CANCEL 77;"},
		{"into the own party", [] { askToTakeIntoParty("minh"); }, yes, "ACCEPT_PLEASE_PARTY minh;"},
		{"trade", [] { askToTrade("minh", 77); }, yes, "TRADE_INVITE_ACCEPT 77;"},
		{"no trade", [] { askToTrade("minh", 77); }, no, "TRADE_INVITE_CANCEL;"},
		{"duel", [&] { askToFight(other, Duel::friendly); }, yes, "TEST_INVITE_ACCEPT 77;"},
		{"arena", [&] { askToFight(other, Duel::arena); }, yes, "TEST_DUN_INVITE 77;"},
		{"clans", [&] { askToFight(other, Duel::clan); }, yes, "TEST_GT_INVITE 77;"},
		{"no duel", [&] { askToFight(other, Duel::friendly); }, no, ""},
		{"clan", [&] { askToJoinClan(other, "Rồng"); }, yes, "CLAN_ACCEPT_INVITE 77;"},
		{"into the own clan", [&] { askToTakeIntoClan(other); }, yes, "CLAN_ACCEPT_PLEASE 77;"},
		{"clan battle", [] { askToJoinClanBattle("minh"); }, yes, "GO_GTCHIEN;"},
		{"of the server", [] { askToConfirm("Thật không?", 5); }, yes, "OPEN_UI_CONFIRM_ID 5;"},
	};
	for (const auto& each : cases) {
		each.ask();
		player.waits();
		EXPECT_EQ(sentBy(each.answer), each.sent) << each.name;
		EXPECT_FALSE(isAsked()) << each.name;
	}
}

/** Whoever strikes every 160 ms has not read what others ask. */
TEST_F(QuestionsTest, OnlyWhoRestsAnswersOthersByFire)
{
	const std::pair<const char*, std::function<void()>> invitations[] = {
		{"party", [] { askToJoinParty("minh", 77); }},
		{"into the own party", [] { askToTakeIntoParty("minh"); }},
		{"trade", [] { askToTrade("minh", 77); }},
		{"duel", [&] { askToFight(other, Duel::friendly); }},
		{"clan", [&] { askToJoinClan(other, "Rồng"); }},
		{"into the own clan", [&] { askToTakeIntoClan(other); }},
		{"clan battle", [] { askToJoinClanBattle("minh"); }},
		{"the server", [] { askToConfirm("Nộp 10 lượng?", 5); }},
	};
	// The world may reply with a dialog of its own, which must not pass for the invitation. The
	// flag tells them apart.
	const auto isInvited = [] { return GameCanvas::currentDialog && GameCanvas::currentDialog->isOfOthers; };
	const auto fights = [&](int key) {
		for (int strokes = 0; strokes < 10; strokes++)
			player.presses(key).waits(2);
	};
	for (const auto& [name, ask] : invitations) {
		// A stroke just before the question, so that it comes up in the middle of a fight.
		player.presses(host::keyReturn);
		ask();
		// Thirty strokes in all. Going over to another key and back must not count as a rest
		// either.
		for (const int key : {int{host::keyReturn}, int{' '}, int{host::keyReturn}})
			fights(key);
		EXPECT_TRUE(isInvited()) << name;
		// After this rest the very key that was ignored before gives the answer.
		player.waits(25);
		player.presses(host::keyReturn).waits(2);
		EXPECT_FALSE(isInvited()) << name;
		GameCanvas::endDlg(); // what the world says to it
	}
}

/** Whoever buys by F1, or looks for the next target by F2, means something else. */
TEST_F(QuestionsTest, OthersGetNoAnswerBySoftKeysWithinASecond)
{
	// Each soft key is tried twice on the same question: after 10 steps it must do nothing, and
	// after some 20 more it has to close it.
	for (const int key : {int{host::keyF1}, int{host::keyF2}}) {
		askToTrade("minh", 77);
		player.waits(10);
		player.presses(key).waits(2);
		EXPECT_TRUE(player.reads("minh")) << key;
		player.waits(20);
		player.presses(key).waits(2);
		EXPECT_FALSE(player.reads("minh")) << key;
		GameCanvas::endDlg(); // what the world says to it
	}
}

TEST_F(QuestionsTest, WhatFollowsAChoiceIsAnsweredAtOnce)
{
	openPlainMenu(12, {"Nộp"});
	player.waits(10);
	player.presses(host::keyReturn).waits(4);
	GameCanvas::endDlg(); // what the world says to it
	// Comes right after the player's own choice from the menu, so ten steps later return may
	// answer it, without the long rest that an invitation needs.
	askToConfirm("Nộp 10 lượng?", 5);
	player.waits(10);
	player.presses(host::keyReturn).waits(2);
	EXPECT_FALSE(player.reads("Nộp 10"));

	GameCanvas::endDlg();
	askToConfirm("Nộp thêm?", 6);
	player.waits(10);
	player.presses(host::keyReturn).waits(2);
	EXPECT_FALSE(player.reads("Nộp thêm")) << "it follows from the answer";

	GameCanvas::endDlg();
	// Another key breaks the chain: the next question no longer follows from the last answer, and
	// a return two steps after it leaves it open.
	player.presses(host::keyLeft);
	askToConfirm("Trả 100 lượng?", 7);
	player.waits(2);
	player.presses(host::keyReturn).waits(2);
	EXPECT_TRUE(player.reads("Trả 100")) << "the player does something else";
}

TEST_F(QuestionsTest, ANoticeOutlastsTheStrokesOfAFight)
{
	player.presses(host::keyReturn).waits(6);
	GameCanvas::startOKDlg("Bảo trì lúc 12 giờ");
	for (int strokes = 0; strokes < 2; strokes++) {
		// Strokes this close together belong to a fight and leave the notice open; the 15 steps
		// after the loop are rest enough to close it.
		player.waits(6);
		player.presses(host::keyReturn);
		EXPECT_TRUE(player.reads("Bảo trì")) << strokes;
	}
	player.waits(15);
	player.presses(host::keyReturn).waits(2);
	EXPECT_FALSE(player.reads("Bảo trì"));
}

TEST_F(QuestionsTest, AFightThatClosesANoticeAgreesToNothingBehindIt)
{
	player.presses(host::keyReturn).waits(6);
	GameCanvas::startOKDlg("Bảo trì lúc 12 giờ");
	// Asked while the notice stands, so it waits behind it and can be read once the notice is
	// gone.
	askToTrade("minh", 77);
	// Steady strokes do close the notice in the end, but none of them may go on to accept the
	// trade. That takes the rest of 25 steps below.
	for (int strokes = 0; strokes < 20; strokes++)
		player.presses(host::keyReturn).waits(6);
	EXPECT_FALSE(player.reads("Bảo trì"));
	EXPECT_TRUE(player.reads("minh"));
	player.waits(25);
	player.presses(host::keyReturn).waits(2);
	EXPECT_FALSE(player.reads("minh"));
}

struct QuestionsOnASmallPhone : QuestionsTest {
	QuestionsOnASmallPhone() : QuestionsTest(host::ScreenSize{360, 240}) {}
};

/** There the key that refuses lies below the skills. */
TEST_F(QuestionsOnASmallPhone, ATapOfAFightAnswersNobody)
{
	askToJoinParty("minh", 77);
	player.waits();
	// A tap right after the question counts as a blow: nothing is sent and the question stays.
	EXPECT_EQ(sentBy(mResources::NO), "");
	EXPECT_TRUE(isAsked());
	player.waits(10);
	// The party question is still open, so the two are answered in the order they came: first the
	// party of 77, then the trade.
	askToTrade("lam", 78);
	EXPECT_EQ(sentBy(mResources::NO), "PARTY_CANCEL 77;");
	EXPECT_EQ(sentBy(mResources::NO), "TRADE_INVITE_CANCEL;") << "who has answered one fights no more";
}

TEST_F(QuestionsTest, WhatIsTypedGoesOutWhenItIsSound)
{
	const std::string ok = mResources::OK, accept = mResources::ACCEPT;
	// The limit for the contribution: 100 coins go out, 101 do not.
	OwnChar::items().xu = 100;
	// A stack of five in cell 1. Four can be split off, while five would leave nothing behind and
	// is refused.
	const auto split = [] {
		const auto item = make<Item>();
		item->quantity = 5;
		item->indexUI = 1;
		item->typeUI = Item::UI_BAG;
		OwnChar::items().bag = Array<Ref<Item>>{nullptr, item};
		ItemQuestions::askForSplit(1);
	};
	const auto gift = make<Item>();
	gift->indexUI = 3;
	// Replaces the storage while the question is open. The gift comes back as another object,
	// perhaps in another cell, so the answer has to look for it again instead of trusting the old
	// cell 3. A negative cell leaves it out altogether.
	const auto bringsStorageAnew = [&](int cell) {
		OwnChar::clan = make<Clan>();
		OwnChar::clan->items = Array<Ref<Item>>(5);
		if (cell >= 0)
			OwnChar::clan->items[cell] = gift->clone();
	};
	const auto giveAway = [&](int cellByThen) {
		// Runs after giveAway has returned, so it copies the cell and the helper. The helper
		// refers to the gift, which lives as long as the test.
		return [=] {
			askForReceiver(gift);
			bringsStorageAnew(cellByThen);
		};
	};
	const struct {
		const char* name;
		std::function<void()> ask;
		std::string typed, answer, sent, told;
	} cases[] = {
		{"a part", split, "4", ok, "ITEM_SPLIT 1 4;", ""},
		{"the whole stack", split, "5", ok, "", mResources::INVALID_NUMSPLIT},
		{"no number", split, "", ok, "", mResources::INVALID_NUMSPLIT},
		{"coins", askForClanContribution, "100", accept, "INPUT_COIN_CLAN 100;", ""},
		{"too many coins", askForClanContribution, "101", accept, "", ""},
		{"nothing", askForClanWithdrawal, "0", accept, "", ""},
		{"a name", giveAway(3), "minh", ok, "CLAN_SEND_ITEM 3 minh;", ""},
		{"a thing that has moved", giveAway(1), "minh", ok, "CLAN_SEND_ITEM 1 minh;", ""},
		{"a thing that is gone", giveAway(-1), "minh", ok, "", mResources::NOT_ENOUGH_QUANTITY},
		{"no name", giveAway(3), "", ok, "", mResources::INVALID_NUM},
		{"a text", [] { askForText("Mã quà?", 9); }, "abc", accept, "OPEN_TEXT_BOX_ID 9 abc;", ""},
	};
	for (const auto& each : cases) {
		each.ask();
		player.waits();
		if (!each.typed.empty())
			player.types(each.typed);
		EXPECT_EQ(sentBy(each.answer), each.sent) << each.name;
		EXPECT_TRUE(player.reads(each.told)) << each.name;
		GameCanvas::endDlg();
	}
}

TEST_F(QuestionsTest, ACodeIsTypedUnseenAndChecked)
{
	// Goes the whole way from the offer to the typed code and returns what was sent, so an empty
	// result means that the code was refused.
	const auto protect = [&](const std::string& code) {
		AccountProtection::enable();
		player.waits();
		player.clicks(mResources::YES).types(code);
		EXPECT_FALSE(player.reads(code)) << "over the player's shoulder";
		return sentBy(mResources::ACCEPT);
	};
	// The first is one digit short, the second has six digits but lies below 100000. Each has a
	// message of its own.
	const std::pair<const char*, const std::string&> faulty[] = {
		{"12345", mResources::ALERT_PRIVATE_PASS_1},
		{"099999", mResources::ALERT_PRIVATE_PASS_3},
	};
	for (const auto& [code, fault] : faulty) {
		EXPECT_EQ(protect(code), "") << code;
		EXPECT_TRUE(player.reads(fault)) << code;
		player.clicks(mResources::OK);
	}
	// Cut to six digits this is 100000, which passes both checks.
	EXPECT_NE(protect("1000007"), "") << "the seventh digit does not fit";

	GameCanvas::endDlg(); // what the world has said to it
	// Leaves a question for the code behind by escape; the next text of nine letters must not
	// inherit its limit.
	AccountProtection::unlock();
	player.waits();
	player.presses(host::keyEscape);
	EXPECT_FALSE(isAsked());
	askForText("Mã quà?", 9);
	player.waits();
	player.types("abcdefghi");
	EXPECT_EQ(GameCanvas::inputDlg->tfInput->getText(), "abcdefghi") << "the limit was that of the code";
}

TEST_F(QuestionsTest, AnNpcAnswersForItsRowsAndTheirSecondLevel)
{
	const Ref<Npc> npc = vNpc.elementAt(0);
	const std::string id = text(npc->template_->npcTemplateId);
	const auto open = [&] {
		Char::getMyChar()->npcFocus = npc;
		// The first text of a row is its label, the others are its second level.
		openNpcMenu(npc->template_->npcTemplateId, {{"Chuyện"}, {"Cửa hàng", "Áo", "Nón"}});
		player.waits(15);
	};
	open();
	EXPECT_EQ(sentBy("Chuyện"), "MENU 0 " + id + " 0 0;");
	open();
	// A row with a second level sends nothing yet but opens that level. Nón is the second option
	// of the second row, hence "1 1" below.
	EXPECT_EQ(sentBy("Cửa hàng"), "");
	player.waits(10);
	EXPECT_EQ(sentBy("Nón"), "MENU 0 " + id + " 1 1;");

	// These rows carry numbers of their own, and the answer is that number, 50, not the position
	// of the row.
	openMenuWithAlert("", {{"Một", 40}, {"Hai", 50}});
	player.waits(15);
	EXPECT_EQ(sentBy("Hai"), "OPEN_MENU_ID 50;");
}

TEST_F(QuestionsTest, AFallenPlayerGoesHome)
{
	world.command("hurt 100000000");
	// The blow has to arrive before the menu for the fallen is opened.
	player.waits(15);
	GameMenu::actDead();
	player.waits(15);
	EXPECT_EQ(sentBy(mResources::DIES[2]), "ME_BACK;");
}

TEST_F(QuestionsTest, TheListOfChatsOpensATabAndBlocks)
{
	ChatManager::gI().addChat("minh", "minh", "Chào");
	ChatMenu::doShowListChatTab();
	player.waits(15);
	player.clicks("minh").waits(15);
	EXPECT_EQ(ChatManager::gI().getCurrentChatTab()->ownerName, "minh");
	ChatMenu::doShowBlockMessageMenu();
	player.waits(15);
	// The entry names the present state, not what a click does: OFF turns the block on, and the
	// text then ends in ON.
	player.clicks(mResources::OFF).waits(15);
	EXPECT_TRUE(ChatManager::gI().blockGlobalChat);
	EXPECT_TRUE(player.reads(mResources::BLOCK_GLOBAL_CHAT + mResources::ON));
}

} // namespace
} // namespace vestarn
