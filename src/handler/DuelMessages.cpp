/*
 * Handles duels, pursuits and the aggression value of the player's character. Two ids on each
 * character carry the state: testCharId names the opponent in a duel and killCharId the one it
 * pursues, and CharFight::nobody clears either. When the player takes part, beginOwnDuel also
 * turns the focus to the opponent and remembers the previous one, which endOwnDuel brings back.
 * Duels between others change only the two characters.
 */
#include <utility>

#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "core/Text.h"
#include "data/mResources.h"
#include "gamescreen/Info.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "handler/Messages.h"
#include "panels/Invitations.h"
#include "shell/mFont.h"

/** Duels by consent, pursuits without it, and what that does to one's name. */
namespace vestarn {

namespace {

constexpr int none = -1;

/** How a duel has ended, over the heads of both, for so many steps. */
enum Mark : std::int8_t { lost = 29, draw = 59, won = 89 };

bool isMe(int charId) { return charId == Char::getMyChar()->charID; }

/** On none when the character is not here. */
void focusOn(const Ref<Char>& other)
{
	// The other kinds of focus are cleared, so at most one target is left.
	Char& me = *Char::getMyChar();
	me.npcFocus = nullptr;
	me.mobFocus = nullptr;
	me.itemFocus = nullptr;
	me.charFocus = other;
	OwnChar::isManualFocus = true;
}

void offer(Message& msg, Invitations::Duel kind)
{
	if (const Ref<Char> challenger = GameScr::findCharInMap(msg.reader().readInt()))
		Invitations::askToFight(challenger, kind);
}

void beginOwnDuel(int opponentId)
{
	GameScr::Screen& screen = GameScr::gI();
	const Ref<Char> opponent = GameScr::findCharInMap(opponentId);
	Char::getMyChar()->testCharId = opponentId;
	focusOn(opponent);
	// The old last focus moves to cPreFocusID. With 7 as the last focus and opponent 12, this
	// leaves 12 as last and 7 as previous; endOwnDuel then turns that into 7 and -1.
	screen.cPreFocusID = std::exchange(screen.cLastFocusID, opponentId);
	opponent->testCharId = Char::getMyChar()->charID;
}

/** The eye goes back to whom it was on before. */
void endOwnDuel()
{
	GameScr::Screen& screen = GameScr::gI();
	Char::getMyChar()->charFocus = nullptr;
	screen.cLastFocusID = std::max(none, std::exchange(screen.cPreFocusID, none));
}

void duelIsOffered(Message& msg) { offer(msg, Invitations::Duel::friendly); }
void clanDuelIsOffered(Message& msg) { offer(msg, Invitations::Duel::clan); }

void duelBegins(Message& msg)
{
	const int first = msg.reader().readInt(), second = msg.reader().readInt();
	// The player may stand in either place, so both are compared.
	if (isMe(first))
		return beginOwnDuel(second);
	if (isMe(second))
		return beginOwnDuel(first);
	GameScr::findCharInMap(first)->testCharId = second;
	GameScr::findCharInMap(second)->testCharId = first;
}

/** Who has left the map already is skipped. */
void duelEnds(Message& msg)
{
	auto& in = msg.reader();
	const int loserId = in.readInt(), winnerId = in.readInt();
	// The health at the end is optional. 120 means a decision: the loser gets mark 29 and 120
	// health, the winner mark 89. With 0, or fewer than four bytes left, both get 59 and no health
	// changes.
	const int hp = in.available() >= 4 ? in.readInt() : 0;
	const bool isDecided = hp > 0;
	const Ref<Char> loser = GameScr::characterById(loserId), winner = GameScr::characterById(winnerId);
	if (loser) {
		loser->resultTest = isDecided ? lost : draw;
		loser->testCharId = CharFight::nobody;
	}
	if (loser && isDecided)
		loser->cHP = hp;
	if (winner) {
		winner->resultTest = isDecided ? won : draw;
		winner->testCharId = CharFight::nobody;
	}
	if (!isMe(loserId) && !isMe(winnerId))
		return;
	endOwnDuel();
	const std::string& words = !isDecided      ? mResources::TEST_END
							   : isMe(loserId) ? mResources::YOU_LOST
											   : mResources::YOU_WIN;
	// The focus has been reset by now even if the opponent has left the map; only the text needs
	// the name.
	if (const Ref<Char> opponent = isMe(loserId) ? winner : loser)
		InfoMe::addInfo(mResources::replace(words, opponent->cName));
}

void someonePursuesMe(Message& msg)
{
	const Ref<Char> pursuer = GameScr::findCharInMap(msg.reader().readInt());
	if (!pursuer)
		return;
	// The reverse of pursuitBegins: here the other character's id points to the player.
	pursuer->killCharId = Char::getMyChar()->charID;
	focusOn(pursuer);
	InfoMe::addInfo(pursuer->cName + mResources::CUU_SAT, 20, mFont::tahoma_7_red);
}

void pursuitBegins(Message& msg)
{
	const int pursued = msg.reader().readInt();
	Char::getMyChar()->killCharId = pursued;
	focusOn(GameScr::findCharInMap(pursued));
}

void pursuitEnds(Message& msg)
{
	GameScr::characterById(msg.reader().readInt())->killCharId = CharFight::nobody;
}

void aggressionChanges(Message& msg)
{
	constexpr int mark = 21;
	Char& me = *Char::getMyChar();
	me.cPk = msg.reader().readByte();
	Info::addInfo(text(mResources::PK_NOW, " ", int{me.cPk}), 15, mFont::tahoma_7_yellow);
	me.callEffTask(mark);
}

constexpr MessageRow rows[] = {
	{Cmd::TEST_INVITE, duelIsOffered},     {Cmd::TEST_GT_INVITE, clanDuelIsOffered},
	{Cmd::TEST_INVITE_ACCEPT, duelBegins}, {Cmd::TEST_END, duelEnds},
	{Cmd::ADD_CUU_SAT, someonePursuesMe},  {Cmd::ME_CUU_SAT, pursuitBegins},
	{Cmd::CLEAR_CUU_SAT, pursuitEnds},     {Cmd::NOT_MAP, Cmd::UPDATE_PK, aggressionChanges},
};

} // namespace

std::span<const MessageRow> duelRows() { return rows; }

} // namespace vestarn
