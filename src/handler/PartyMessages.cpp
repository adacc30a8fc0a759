/*
 * Keeps the own party list and the list of parties on the map as the server reports them, and
 * answers or shows invitations. vParty is ordered, with the leader in front. Whenever members or
 * their order change, the former list is copied first, so that Reunion can compare the two, and
 * the team menu is refreshed afterwards.
 */
#include "autoplay/Reunion.h"
#include "autoplay/managers/AdvancedAutoExtras.h"
#include "data/mResources.h"
#include "gamescreen/Info.h"
#include "handler/Lists.h"
#include "handler/Messages.h"
#include "net/Service.h"
#include "panels/Invitations.h"
#include "panels/PanelLists.h"
#include "panels/SocialMenus.h"
#include "shell/mFont.h"

/** The own party, and those on the map. */
namespace vestarn {

using GameScr::vParty;

namespace {

void partyInvites(Message& msg)
{
	const int id = msg.reader().readInt();
	const std::string name = msg.reader().readUTF();
	// Blocking comes first, so a blocked name is refused even if Reunion wants it. Only when
	// neither applies is the player asked.
	if (AdvancedAutoExtras::shouldBlockRequest(name))
		Service::gI().addPartyCancel(id);
	else if (Reunion::isWantedWith(name))
		Service::gI().addPartyAccept(id);
	else
		Invitations::askToJoinParty(name, id);
}

void someoneAsksForParty(Message& msg) { Invitations::askToTakeIntoParty(msg.reader().readUTF()); }

void partyChanges(Message& msg)
{
	constexpr int most = 6;
	auto& in = msg.reader();
	// Copied before the list is emptied, or there would be nothing left to compare with.
	const MyVector<Ref<Party>> before = vParty;
	vParty.removeAllElements();
	const bool isLocked = in.readBoolean();
	// The lock is sent once for the party and given to each member. The name is read inside the
	// call, after id and class have been taken in their order.
	const auto readMember = [&] {
		const int id = in.readInt(), classId = in.readByte();
		vParty.addElement(make<Party>(id, classId, in.readUTF(), isLocked));
	};
	readRest(in, readMember, most);
	Reunion::partyChanges(before);
	SocialMenus::refreshTeam();
}

void partyIsOver(Message&)
{
	vParty.removeAllElements();
	SocialMenus::refreshTeam();
}

void partyExpelsMe(Message& msg)
{
	// partyIsOver does not read its message, so it can be called with this one.
	partyIsOver(msg);
	Reunion::forget();
	InfoMe::addInfo(mResources::MOVEOUT_ME, 20, mFont::tahoma_7_yellow);
}

/** The old one and the new one change places. */
void leaderChanges(Message& msg)
{
	const int row = msg.reader().readByte();
	// Both are held before anything is written, as the first write would otherwise lose one of
	// them. With row 2 in A, B, C the list becomes C, B, A: only two places change.
	const Ref<Party> leader = vParty.elementAt(row), old = vParty.firstElement();
	if (!leader)
		return;
	const MyVector<Ref<Party>> before = vParty;
	vParty.setElementAt(old, row);
	vParty.setElementAt(leader, 0);
	Reunion::partyChanges(before);
	SocialMenus::refreshTeam();
	InfoMe::addInfo(leader->name + mResources::TEAMLEADER_CHANGE, 20, mFont::tahoma_7_yellow);
}

/** For all of them: any member may lead it next. */
void partyIsLocked(Message& msg)
{
	const bool isLocked = msg.reader().readBoolean();
	for (const auto& member : vParty)
		member->isLock = isLocked;
}

void partiesOnMap(Message& msg)
{
	auto& in = msg.reader();
	// The message brings the whole list, so the former one is dropped.
	GameScr::vPtMap.removeAllElements();
	readRest(in, [&] {
		const int classId = in.readByte(), level = in.readUnsignedShort();
		const std::string leader = in.readUTF();
		GameScr::vPtMap.addElement(make<Party>(classId, level, leader, readLastByte(in)));
	});
}

constexpr MessageRow rows[] = {
	{Cmd::PARTY_INVITE, partyInvites},
	{Cmd::PLEASE_INPUT_PARTY, someoneAsksForParty},
	{Cmd::PLAYER_IN_PARTY, partyChanges},
	{Cmd::PARTY_OUT, partyIsOver},
	{Cmd::SUB_COMMAND, Cmd::MOVE_MEMBER, partyExpelsMe},
	{Cmd::SUB_COMMAND, Cmd::CHANGE_TEAMLEADER, leaderChanges},
	{Cmd::SUB_COMMAND, Cmd::LOCK_PARTY, partyIsLocked},
	{Cmd::SUB_COMMAND, Cmd::FIND_PARTY, partiesOnMap},
};

} // namespace

std::span<const MessageRow> partyRows() { return rows; }

} // namespace vestarn
