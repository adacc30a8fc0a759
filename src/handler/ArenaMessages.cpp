/*
 * Reads the server's messages on challenges, rankings, points and rewards and passes them to
 * whatever shows them. Lists go through readRows into GameScr::vList, which matches and rankings
 * share, so each handler refills it before it opens its own list. Reviews become one text for an
 * alert, with a reward action only where there is something to fetch.
 */
#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "core/Text.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "handler/Lists.h"
#include "handler/Messages.h"
#include "net/Service.h"
#include "panels/AlertPanel.h"
#include "panels/Invitations.h"
#include "panels/LuckySpin.h"
#include "panels/PanelLists.h"
#include "panels/SocialMenus.h"
#include "shell/MarroUtil.h"

/** The arena, what dungeon and battlefield have earned, and the lucky spin. */
namespace vestarn {

namespace {

/** A row that can't be read is left out. */
template <class Row, class Read>
void readRows(myReader& in, int count, Read readInto)
{
	// What is left of the former list may be of another row type, so it goes before the first new
	// row comes.
	GameScr::vList.removeAllElements();
	readRest(
		in,
		[&] {
			// The row joins the list only after readInto has come through, so one that breaks off
			// half way isn't shown.
			const auto row = make<Row>();
			readInto(*row);
			GameScr::vList.addElement(row);
		},
		count);
}

void arenaChallenges(Message& msg)
{
	// A challenger who isn't on this map is passed over without a word.
	if (const Ref<Char> challenger = GameScr::findCharInMap(msg.reader().readInt()))
		Invitations::askToFight(challenger, Invitations::Duel::arena);
}

void arenaMatches(Message& msg)
{
	auto& in = msg.reader();
	readRows<DunItem>(in, in.readByte(), [&](DunItem& match) {
		match.id = in.readByte();
		match.name1 = in.readUTF();
		match.name2 = in.readUTF();
	});
	SocialMenus::doShowListUI();
}

void rankedPlayers(Message& msg)
{
	auto& in = msg.reader();
	// The count is unsigned here: 200 arrives as 200, where readByte, as used for the matches,
	// would give -56.
	readRows<Ranked>(in, in.readUnsignedByte(), [&](Ranked& player) {
		player.name = in.readUTF();
		player.ranked = in.readInt();
		player.place = in.readUTF();
	});
	SocialMenus::doShowRankedListUI();
}

void dungeonPoints(Message& msg) { OwnChar::dungeonPoints = msg.reader().readShort(); }
void battlefieldPoints(Message& msg) { OwnChar::battlefieldPoints = msg.reader().readShort(); }

void dungeonReview(Message& msg)
{
	auto& in = msg.reader();
	// Declarators are evaluated from left to right, so the reads keep the order of the message.
	const int points = in.readShort(), seconds = in.readShort(), teamwork = in.readByte();
	const int chests = in.readShort();
	if (points == 0)
		return GameScr::showAlert(mResources::REVIEW, std::string(10, ' ') + mResources::EMPTY_INFO);
	const std::string time = seconds == 0 ? mResources::NOT_FINISH
										  : text(mResources::TIME_FINISH, ": ", MarroUtil::getTime(seconds));
	GameScr::showAlert(mResources::REVIEW,
					   text(mResources::PROPERTY, ": ", points, "\n\n", time, "\n\n", mResources::TEAMWORK,
							": ", teamwork, "\n\n", mResources::REWARD, ": ", chests, " ",
							mResources::LUCKY_GIFT, "\n\n"),
					   chests > 0 ? &Service::rewardPB : nullptr);
}

void battlefieldReview(Message& msg)
{
	auto& in = msg.reader();
	const std::string words = in.readUTF();
	// The flag may be missing, so available() is asked first; without a flag nothing counts as
	// earned.
	const bool hasEarned = in.available() > 0 && in.readBoolean();
	GameScr::showAlert(mResources::RESULT, words, hasEarned ? &Service::rewardCT : nullptr);
}

void cardsAreTurned(Message& msg)
{
	Array<std::int16_t> templates(LuckySpin::cards);
	for (auto& card : templates)
		card = msg.reader().readShort();
	LuckySpin::reveal(templates);
}

constexpr MessageRow rows[] = {
	{Cmd::TEST_DUN_INVITE, arenaChallenges},
	{Cmd::TEST_DUN_LIST, arenaMatches},
	{Cmd::RANKED_MATCH, rankedPlayers},
	{Cmd::NOT_MAP, Cmd::POINT_PB, dungeonPoints},
	{Cmd::NOT_MAP, Cmd::CHIENTRUONG_INFO, battlefieldPoints},
	{Cmd::NOT_MAP, Cmd::REVIEW_PB, dungeonReview},
	{Cmd::NOT_MAP, Cmd::REVIEW_CT, battlefieldReview},
	{Cmd::NOT_MAP, Cmd::LAT_HINH, cardsAreTurned},
};

} // namespace

std::span<const MessageRow> arenaRows() { return rows; }

} // namespace vestarn
