/*
 * Keeps the client's picture of the clan in step with the server: its data, members, storage,
 * beasts and money, and the clan name and rank that characters carry. The clan itself lives in
 * OwnChar::clan, the members in GameScr::vClan and the beasts in GameScr::clan_thanthu. ownClan()
 * creates the clan object when it is needed for clan info or a log, while clanStorage,
 * clanStorageGrows and clanMoneyIsTaken use OwnChar::clan directly and so need it to exist. When
 * the player leaves, the object and the beasts are dropped.
 */
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "chars/OwnChar.h"
#include "data/Item.h"
#include "data/SocialRecords.h"
#include "gamescreen/World.h"
#include "handler/Lists.h"
#include "handler/Messages.h"
#include "handler/Things.h"
#include "panels/Invitations.h"
#include "panels/PanelLists.h"
#include "panels/PanelState.h"
#include "panels/SocialMenus.h"

/** The own clan, and who belongs to which. */
namespace vestarn {

namespace {

constexpr int joined = 21; // effect
constexpr int noRank = -1;

Clan& ownClan()
{
	// The object is created once and then filled in place, so a later clanInfo leaves the items
	// already loaded as they are.
	if (!OwnChar::clan)
		OwnChar::clan = make<Clan>();
	return *OwnChar::clan;
}

Ref<Item> readItem(myReader& in, int cell)
{
	const auto item = make<Item>();
	item->typeUI = Item::UI_CLAN;
	item->indexUI = cell;
	// The quantity comes before the template id. The cell is not sent: it is the place in the
	// list.
	item->quantity = pieces(in.readShort());
	item->template_ = ItemTemplates::orUnknown(in.readShort());
	return item;
}

/** An egg tells when it hatches, a beast what it can do. */
Ref<Clan_ThanThu> readBeast(myReader& in)
{
	const std::string name = in.readUTF();
	const int icon = in.readShort(), picture = in.readShort(), hatchTime = in.readInt();
	int lines = in.readByte(), exp = -1, mostExp = -1;
	std::string egg;
	MyVector<std::string> words;
	// A negative time means hatched: `lines` texts follow, then two numbers. With -1 and 2 lines,
	// that is two texts, exp and mostExp. Otherwise a single text about the egg follows, `lines`
	// is not used, and both numbers stay -1.
	if (hatchTime < 0) {
		for (; lines > 0; lines--)
			words.addElement(in.readUTF());
		exp = in.readInt();
		mostExp = in.readInt();
	} else {
		egg = in.readUTF();
	}
	return make<Clan_ThanThu>(name, readLastByte(in), icon, picture, hatchTime, egg, words, exp, mostExp);
}

void enterInClan(Char& c, const std::string& clan, int rank)
{
	c.cClanName = clan;
	c.ctypeClan = static_cast<std::int8_t>(rank);
}

void clanInfo(Message& msg)
{
	auto& in = msg.reader();
	Clan& clan = ownClan();
	clan.name = in.readUTF();
	clan.main_name = in.readUTF();
	clan.assist_name = in.readUTF();
	clan.total = in.readShort();
	clan.openDun = in.readByte();
	clan.level = in.readByte();
	for (int* number : {&clan.exp, &clan.expNext, &clan.coin, &clan.freeCoin, &clan.coinUp})
		*number = in.readInt();
	clan.reg_date = in.readUTF();
	clan.alert = in.readUTF();
	clan.use_card = in.readInt();
	clan.itemLevel = in.readByte();
}

void clanMembers(Message& msg)
{
	auto& in = msg.reader();
	auto& members = GameScr::vClan;
	members.removeAllElements();
	constexpr int most = 1'000; // far more than the highest clan has; they are put in order step by step
	for (int left = checkedLength(in.readShort(), most); left > 0; left--) {
		const int classId = in.readByte(), level = in.readUnsignedShort(), rank = in.readByte();
		const std::string name = in.readUTF();
		const int points = in.readInt();
		// The one read among the arguments; C++ leaves their order open, so two reads here could
		// swap.
		members.addElement(make<Member>(classId, level, rank, name, points, in.readBoolean()));
	}
	// The weekly points come as a second run after the whole list, in the order of the members as
	// sent. Sorting before this loop would give them to the wrong people.
	for (const auto& member : members)
		member->pointClanWeek = in.readInt();
	GameScr::sortClan();
}

void clanStorage(Message& msg)
{
	constexpr int cells = 30;
	auto& in = msg.reader();
	auto& items = OwnChar::clan->items;
	// A fresh array, so cells that the message does not fill are empty instead of showing the
	// previous items.
	items = Array<Ref<Item>>(cells);
	const int count = in.readByte();
	for (int cell = 0; cell < count; cell++)
		items[cell] = readItem(in, cell);

	GameScr::clan_thanthu.removeAllElements();
	for (int left = in.readByte(); left > 0; left--)
		GameScr::clan_thanthu.addElement(readBeast(in));
}

void clanLog(Message& msg) { ownClan().writeLog(msg.reader().readUTF()); }

void clanNotice(Message& msg)
{
	if (OwnChar::clan)
		OwnChar::clan->alert = msg.reader().readUTF();
}

void clanStorageGrows(Message& msg) { OwnChar::clan->itemLevel = msg.reader().readByte(); }

void clanMoneyIsTaken(Message& msg)
{
	OwnChar::items().xu = msg.reader().readInt();
	OwnChar::clan->coin = msg.reader().readInt();
}

void clanMoneyIsGiven(Message& msg)
{
	OwnChar::items().xu = msg.reader().readInt();
	GameScr::makeRoom();
}

void clanIsFounded(Message& msg)
{
	Char& me = *Char::getMyChar();
	enterInClan(me, msg.reader().readUTF(), Clan::TYPE_TOCTRUONG);
	me.items->luong = msg.reader().readInt();
	me.callEffTask(joined);
}

void memberLeavesClan(Message& msg)
{
	const Ref<Char> member = GameScr::characterById(msg.reader().readInt());
	GameScr::vClan.removeAllElements();
	if (member)
		enterInClan(*member, "", noRank);
	// Somebody else has left, or somebody who is not on the map: the own clan stays and the menu
	// is refreshed. Past this line the player is the one who left.
	if (member != Char::getMyChar())
		return SocialMenus::refreshClan();
	OwnChar::clan = nullptr;
	GameScr::clan_thanthu.removeAllElements();
}

void someoneJoinsClan(Message& msg)
{
	auto& in = msg.reader();
	Char& member = *GameScr::characterById(in.readInt());
	const std::string clan = in.readUTF();
	enterInClan(member, clan, in.readByte());
	if (member.me)
		member.callEffTask(joined);
}

void clanInvites(Message& msg)
{
	const Ref<Char> inviter = GameScr::findCharInMap(msg.reader().readInt());
	Invitations::askToJoinClan(inviter, msg.reader().readUTF());
}

void someoneAsksForClan(Message& msg)
{
	// When such requests are not to be shown, the id is left unread.
	if (GameScr::isViewClanInvite)
		Invitations::askToTakeIntoClan(GameScr::findCharInMap(msg.reader().readInt()));
}

constexpr MessageRow rows[] = {
	{Cmd::NOT_MAP, Cmd::REQUEST_CLAN_INFO, clanInfo},
	{Cmd::NOT_MAP, Cmd::REQUEST_CLAN_MEMBER, clanMembers},
	{Cmd::NOT_MAP, Cmd::REQUEST_CLAN_ITEM, clanStorage},
	{Cmd::NOT_MAP, Cmd::REQUEST_CLAN_LOG, clanLog},
	{Cmd::NOT_MAP, Cmd::CLAN_CHANGE_ALERT, clanNotice},
	{Cmd::NOT_MAP, Cmd::OPEN_CLAN_ITEM, clanStorageGrows},
	{Cmd::NOT_MAP, Cmd::UPDATE_OUT_CLAN, clanMoneyIsTaken},
	{Cmd::NOT_MAP, Cmd::INPUT_COIN_CLAN, clanMoneyIsGiven},
	{Cmd::NOT_MAP, Cmd::CREATE_CLAN, clanIsFounded},
	{Cmd::NOT_MAP, Cmd::CLAN_MOVEOUT_MEM, memberLeavesClan},
	{Cmd::SUB_COMMAND, Cmd::CLAN_ACCEPT_INVITE, someoneJoinsClan},
	{Cmd::SUB_COMMAND, Cmd::CLAN_INVITE, clanInvites},
	{Cmd::SUB_COMMAND, Cmd::CLAN_PLEASE, someoneAsksForClan},
};

} // namespace

std::span<const MessageRow> clanRows() { return rows; }

} // namespace vestarn
