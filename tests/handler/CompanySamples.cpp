/*
 * Builds sample messages in which a second character, with id 950, takes part beside the player.
 * message() joins the head, a function that writes the fields and a check, and puts that character
 * on the map before the payload is written. The checks read shared lists and fields that the
 * messages fill, so the order within a family counts: the lock needs the party sent before it, and
 * the notice and the log need the clan.
 */
#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharItems.h"
#include "chars/OwnChar.h"
#include "data/Item.h"
#include "data/SocialRecords.h"
#include "front/Command.h"
#include "gamescreen/World.h"
#include "handler/Fields.h"
#include "handler/Samples.h"
#include "panels/ArenaPanels.h"
#include "panels/LuckySpin.h"
#include "panels/PanelLists.h"
#include "world/MapObjects.h"

/** Parties, friends, duels, clans, contests, and what they leave on characters. */
namespace vestarn::samples {

namespace {

constexpr int minhId = 950;

/** Somebody near, whom no message has made. */
Char& minh()
{
	// Searched again on each call, so repeated calls make no doubles, and a character who has left
	// the map is replaced by a fresh one.
	if (const Ref<Char> here = GameScr::findCharInMap(minhId))
		return *here;
	const auto c = make<Char>();
	c->charID = minhId;
	c->cName = "minh";
	// The list now holds the character too, which keeps the returned reference valid after c is
	// gone.
	GameScr::vCharInMap.addElement(c);
	return *c;
}

Char& me() { return *Char::getMyChar(); }

// write runs when the payload is made and isUnderstood after the message has arrived, both long
// after the family's function has returned. They must not hold references to its local variables.
Sample message(std::string_view name, int space, std::int8_t command, std::function<void(Fields&)> write,
			   std::function<bool()> isUnderstood)
{
	return {.name = name,
			.space = space,
			.command = command,
			.write =
				[write = std::move(write)](myWriter& out) {
					// Called for its effect: the character has to be on the map before a message
					// that names him arrives.
					minh();
					Fields fields(out);
					write(fields);
				},
			.isUnderstood = std::move(isUnderstood)};
}

// Zero counts as no space, and the payload then has no leading byte that names the command.
constexpr int mainSpace = 0;

} // namespace

std::vector<Sample> parties()
{
	using GameScr::vParty;
	// The first byte is the lock, not a count. No number of members is sent, so the reader has to
	// go on until the payload ends, taking an id, a byte and a name each time.
	const auto ofTwo = [](Fields& f) { f.b(1).i(me().charID).b(1).U("lan").i(minhId).b(2).U("minh"); };
	return {
		message(
			"invitation", mainSpace, Cmd::PARTY_INVITE, [](Fields& f) { f.i(minhId).U("minh"); },
			isDialogOpen),
		message(
			"application", mainSpace, Cmd::PLEASE_INPUT_PARTY, [](Fields& f) { f.U("minh"); }, isDialogOpen),
		message(
			"parties on the map", Cmd::SUB_COMMAND, Cmd::FIND_PARTY,
			[](Fields& f) { f.b(1).s(40'000).U("minh").b(3).b(2).s(7).U("an").b(1); },
			[] { return GameScr::vPtMap.size() == 2 && GameScr::vPtMap.elementAt(0)->level == 40'000; }),
		message("party", mainSpace, Cmd::PLAYER_IN_PARTY, ofTwo,
				[] {
					// Compares addresses: the entry must point to the character on the map, not to
					// a copy of him.
					return vParty.size() == 2 && vParty.elementAt(1)->character == &minh() &&
						   vParty.elementAt(0)->isLock;
				}),
		message(
			"lock", Cmd::SUB_COMMAND, Cmd::LOCK_PARTY, [](Fields& f) { f.b(0); },
			[] { return !vParty.elementAt(0)->isLock; }),
		message(
			"expulsion", Cmd::SUB_COMMAND, Cmd::MOVE_MEMBER, [](Fields&) {}, [] { return vParty.isEmpty(); }),
		message(
			"end", mainSpace, Cmd::PARTY_OUT, [](Fields&) {}, [] { return vParty.isEmpty(); }),
	};
}

std::vector<Sample> friends()
{
	using GameScr::vFriend;
	// By these checks checkExistFriend() is true for a name that is absent: it is false for "an",
	// who is listed, and true for "minh" once he is removed. rowOf() gives a negative row for an
	// absent name.
	return {
		message(
			"friends", Cmd::SUB_COMMAND, Cmd::REQUEST_FRIEND,
			[](Fields& f) { f.U("an").b(0).U("minh").b(3); },
			[] { return GameScr::rowOf(vFriend, "minh") >= 0 && !GameScr::checkExistFriend("an"); }),
		message(
			"somebody who waits", mainSpace, Cmd::FRIEND_INVITE, [](Fields& f) { f.U("binh"); },
			[] { return GameScr::rowOf(GameScr::vFriendWait, "binh") >= 0; }),
		message(
			"a mutual friend", mainSpace, Cmd::FRIEND_ADD, [](Fields& f) { f.U("an").b(1); },
			[] {
				// "an" was listed with 0 by the first sample; the 1 sent here has to make him a
				// mutual friend.
				return vFriend.elementAt(0)->friendName == "an" &&
					   vFriend.elementAt(0)->type == Friend::mutual;
			}),
		message(
			"the end of a friendship", Cmd::SUB_COMMAND, Cmd::FRIEND_REMOVE, [](Fields& f) { f.U("minh"); },
			[] { return GameScr::checkExistFriend("minh"); }),
		message(
			"enemies", Cmd::SUB_COMMAND, Cmd::REQUEST_ENEMIES, [](Fields& f) { f.U("an").b(0); },
			[] { return GameScr::vEnemies.size() == 1; }),
		message(
			"a forgiven enemy", Cmd::SUB_COMMAND, Cmd::ENEMIES_REMOVE, [](Fields& f) { f.U("an"); },
			[] { return GameScr::rowOf(GameScr::vEnemies, "an") < 0; }),
	};
}

std::vector<Sample> duels()
{
	// Several commands carry nothing but this id, and only the command decides what it means.
	const auto fromMinh = [](Fields& f) { f.i(minhId); };
	// Pursuit has two directions: after ADD_CUU_SAT the killCharId of minh names the player, after
	// ME_CUU_SAT that of the player names minh. CLEAR_CUU_SAT comes after them and must empty the
	// field that the first one set.
	return {
		message("challenge", mainSpace, Cmd::TEST_INVITE, fromMinh, isDialogOpen),
		message("challenge to the clan", mainSpace, Cmd::TEST_GT_INVITE, fromMinh, isDialogOpen),
		message("challenge to the arena", mainSpace, Cmd::TEST_DUN_INVITE, fromMinh, isDialogOpen),
		message(
			"duel", mainSpace, Cmd::TEST_INVITE_ACCEPT,
			[](Fields& f) {
				// Both fighters are named, and the client has to take the one who is not the
				// player as opponent and focus.
				f.i({me().charID, minhId});
			},
			[] { return me().testCharId == minhId && me().charFocus == &minh(); }),
		message(
			"its end", mainSpace, Cmd::TEST_END,
			[](Fields& f) {
				// The 40 becomes the hit points of the character named first. The opponent and the
				// focus that the duel has set must both be cleared.
				f.i({minhId, me().charID, 40});
			},
			[] { return minh().cHP == 40 && me().testCharId == Char::nobody && !me().charFocus; }),
		message("pursuer", mainSpace, Cmd::ADD_CUU_SAT, fromMinh,
				[] { return minh().killCharId == me().charID && me().charFocus == &minh(); }),
		message("pursued", mainSpace, Cmd::ME_CUU_SAT, fromMinh, [] { return me().killCharId == minhId; }),
		message("end of the pursuit", mainSpace, Cmd::CLEAR_CUU_SAT, fromMinh,
				[] { return minh().killCharId == Char::nobody; }),
		message(
			"aggression", Cmd::NOT_MAP, Cmd::UPDATE_PK, [](Fields& f) { f.b(3); },
			[] { return me().cPk == 3; }),
	};
}

std::vector<Sample> clans()
{
	const auto beasts = [](Fields& f) {
		// One stored thing with quantity 20, then two beasts.
		f.b(1).s({20, 0}).b(2);
		// This beast has -1, two lines of text and then two numbers, the second being maxExp. The
		// next has 3600, no lines, and a text in place of the numbers. A reader that takes the
		// wrong layout loses its place in the payload.
		f.U("Cáo").s({7, 8}).i(-1).b(2).U("a").U("b").i({5, 10}).b(3);
		f.U("Trứng").s({7, 8}).i(3600).b(0).U("Sắp nở").b(1);
	};
	const auto areBeasts = [] {
		const auto& all = GameScr::clan_thanthu;
		return OwnChar::clan->items[0]->quantity == 20 && all.size() == 2 &&
			   all.elementAt(0)->vecInfo.size() == 2 && all.elementAt(0)->maxExp == 10 &&
			   all.elementAt(1)->str_trungno == "Sắp nở";
	};
	// The clan record has to come before the samples that read OwnChar::clan. The expulsion stays
	// last, as it clears the clan name that "new member" gives to minh and empties the list of
	// members.
	return {
		message(
			"foundation", Cmd::NOT_MAP, Cmd::CREATE_CLAN, [](Fields& f) { f.U("Mây").i(12); },
			[] {
				return me().cClanName == "Mây" && me().ctypeClan == Clan::TYPE_TOCTRUONG &&
					   me().items->luong == 12;
			}),
		message(
			"clan", Cmd::NOT_MAP, Cmd::REQUEST_CLAN_INFO,
			[](Fields& f) {
				// The 12 is the total, the 7 at the end of the five numbers is coinUp, and the
				// last byte is itemLevel.
				f.U("Mây").U("lan").U("").s(12).b({1, 2}).i({3, 4, 5, 6, 7}).U("01/01").U("Chào").i(8).b(3);
			},
			[] {
				return OwnChar::clan->total == 12 && OwnChar::clan->coinUp == 7 &&
					   OwnChar::clan->itemLevel == 3;
			}),
		message(
			"members", Cmd::NOT_MAP, Cmd::REQUEST_CLAN_MEMBER,
			[](Fields& f) {
				// The points of the week follow after all members, in the order sent: 50 for "an"
				// and 60 for "lan". "lan" is expected in front although sent second, so the points
				// must be given out before the list is put in its final order.
				f.s(2).b(1).s(9).b(0).U("an").i(5).b(1).b(2).s(8).b(4).U("lan").i(6).b(1).i({50, 60});
			},
			[] {
				const auto& members = GameScr::vClan;
				return members.size() == 2 && members.elementAt(0)->name == "lan" &&
					   members.elementAt(0)->pointClanWeek == 60;
			}),
		message("storage and beasts", Cmd::NOT_MAP, Cmd::REQUEST_CLAN_ITEM, beasts, areBeasts),
		message(
			"log", Cmd::NOT_MAP, Cmd::REQUEST_CLAN_LOG, [](Fields& f) { f.U("lan,2,500,12:00"); },
			[] { return OwnChar::clan->log.find("500") != std::string::npos; }),
		message(
			"notice", Cmd::NOT_MAP, Cmd::CLAN_CHANGE_ALERT, [](Fields& f) { f.U("Họp"); },
			[] { return OwnChar::clan->alert == "Họp"; }),
		message(
			"more storage", Cmd::NOT_MAP, Cmd::OPEN_CLAN_ITEM, [](Fields& f) { f.b(4); },
			[] { return OwnChar::clan->itemLevel == 4; }),
		message(
			"withdrawal", Cmd::NOT_MAP, Cmd::UPDATE_OUT_CLAN,
			[](Fields& f) {
				// First what the player has now, then what the clan has.
				f.i({70, 80});
			},
			[] { return me().items->xu == 70 && OwnChar::clan->coin == 80; }),
		message(
			"contribution", Cmd::NOT_MAP, Cmd::INPUT_COIN_CLAN, [](Fields& f) { f.i(60); },
			[] { return me().items->xu == 60; }),
		message(
			"new member", Cmd::SUB_COMMAND, Cmd::CLAN_ACCEPT_INVITE,
			[](Fields& f) { f.i(minhId).U("Mây").b(2); },
			[] { return minh().cClanName == "Mây" && minh().ctypeClan == 2; }),
		message(
			"invitation", Cmd::SUB_COMMAND, Cmd::CLAN_INVITE, [](Fields& f) { f.i(minhId).U("Mây"); },
			isDialogOpen),
		message(
			"application", Cmd::SUB_COMMAND, Cmd::CLAN_PLEASE, [](Fields& f) { f.i(minhId); }, isDialogOpen),
		message(
			"expulsion", Cmd::NOT_MAP, Cmd::CLAN_MOVEOUT_MEM, [](Fields& f) { f.i(minhId); },
			[] { return minh().cClanName.empty() && GameScr::vClan.isEmpty(); }),
	};
}

std::vector<Sample> contests()
{
	return {
		message(
			"matches", mainSpace, Cmd::TEST_DUN_LIST,
			[](Fields& f) {
				// The first 2 is the number of matches. The 1 and the other 2 belong to the
				// matches themselves, each standing before a pair of names.
				f.b({2, 1}).U("a").U("b").b(2).U("c").U("d");
			},
			[] { return GameScr::vList.size() == 2 && Panels::find<BattlePanel>(); }),
		message(
			"ranking", mainSpace, Cmd::RANKED_MATCH, [](Fields& f) { f.b(1).U("an").i(7).U("sẵn sàng"); },
			[] {
				// The matches and the ranking share vList, so the cast holds only once the ranking
				// has replaced the entries left by the sample before.
				return GameScr::vList.elementAt(0).as<Ranked>()->ranked == 7 && Panels::find<RankedPanel>();
			}),
		message(
			"dungeon points", Cmd::NOT_MAP, Cmd::POINT_PB, [](Fields& f) { f.s(5); },
			[] { return OwnChar::dungeonPoints == 5; }),
		message(
			"battlefield points", Cmd::NOT_MAP, Cmd::CHIENTRUONG_INFO, [](Fields& f) { f.s(6); },
			[] { return OwnChar::battlefieldPoints == 6; }),
		message(
			"dungeon review", Cmd::NOT_MAP, Cmd::REVIEW_PB,
			[](Fields& f) {
				// The numbers are not checked; what counts is that the left key offers the reward
				// afterwards.
				f.s({120, 300}).b(80).s(2);
			},
			[] { return GameScr::gI().softKeys().left->caption == mResources::REWARD; }),
		message(
			"battlefield review", Cmd::NOT_MAP, Cmd::REVIEW_CT, [](Fields& f) { f.U("Thắng").b(1); },
			[] { return GameScr::gI().softKeys().left->caption == mResources::REWARD; }),
		message(
			"cards", Cmd::NOT_MAP, Cmd::LAT_HINH,
			[](Fields& f) {
				// Only the last of the nine is 999, so a reader that starts late or stops early
				// does not have it at index 8.
				f.s({0, 1, 0, 1, 0, 1, 0, 1, 999});
			},
			[] { return LuckySpin::arrItemSprin[8] == 999; }),
	};
}

std::vector<Sample> decorationsOfCharacters()
{
	return {
		message(
			"title", Cmd::NOT_MAP, Cmd::PLAYER_TITLE, [](Fields& f) { f.b(1).i(minhId).b(3).U("Hero").b(1); },
			[] { return minh().decorations->titleName == "Hero" && minh().decorations->titleStyle == 1; }),
		message(
			"treasure", Cmd::NOT_MAP, Cmd::PLAYER_TREASURE, [](Fields& f) { f.b(1).i(minhId).b(4); },
			[] { return minh().decorations->treasureLevel == 4; }),
		message(
			"treasure's blow", Cmd::NOT_MAP, Cmd::PLAYER_TREASURE,
			[](Fields& f) {
				// With 2 in front instead of 1 the message tells of a blow: it names the player,
				// then the one who is struck, whose hit points must become 77.
				f.b(2).i(me().charID).b({4, 1}).i(minhId).l(77).s({5, 6}).l(9);
			},
			[] { return minh().cHP == 77; }),
		message(
			"bloodline", Cmd::NOT_MAP, Cmd::PLAYER_BLOODLINE,
			[](Fields& f) {
				// CharacterSamples sends the bloodline with 1 in front, here it is 2; the level,
				// element and colours follow in the same order.
				f.b(2).i(minhId).b({5, 1}).i({10, 20});
			},
			[] {
				return minh().decorations->bloodlineLevel == 5 &&
					   minh().decorations->bloodlineSecondaryColor == 20;
			}),
		message(
			"progression", Cmd::NOT_MAP, Cmd::PLAYER_PROGRESSION,
			[](Fields& f) {
				f.b(1).i(minhId).b({6, 7}).U("Chuunin").b(2).U("VIP");
			},
			[] { return minh().decorations->reputationRankName == "Chuunin"; }),
	};
}

} // namespace vestarn::samples
