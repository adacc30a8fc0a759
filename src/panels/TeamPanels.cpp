/*
 * Lists the player's party and the parties on the map, and offers what can be done with the chosen
 * one. Rows come straight from the shared lists vParty and vPtMap, which may change while a menu
 * is open. Commands therefore keep a name instead of a row or an object and look it up again when
 * they are chosen.
 */
#include "panels/TeamPanels.h"

#include "autoplay/Reunion.h"
#include "chars/Char.h"
#include "core/Text.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "net/Service.h"
#include "panels/MemberMenu.h"
#include "panels/PanelLists.h"
#include "panels/PanelState.h"
#include "panels/SocialMenus.h"
#include "shell/Canvas.h"
#include "shell/mFont.h"

namespace vestarn {

using GameScr::vParty;
using GameScr::vPtMap;

namespace {

constexpr int position = 3;

bool isMe(const Party& member) { return member.charId == Char::getMyChar()->charID; }

// These two tests go to MemberMenu along with the name, as the check whether it is still in the
// list concerned.
bool isInParty(const std::string& name) { return GameScr::rowOf(vParty, name) >= 0; }
bool isOnMap(const std::string& leader) { return GameScr::rowOf(vPtMap, leader) >= 0; }

/** Only who is near can be looked at. */
void viewMember(const std::string& name)
{
	// The name has to be in the party still, as the member is used at once. A member without a
	// character, or the player, is passed over.
	const Ref<Party> member = vParty.elementAt(GameScr::rowOf(vParty, name));
	if (!member->character || isMe(*member))
		return;
	Service::gI().viewInfo(name);
	GameScr::resetButton();
}

/** The server knows members by their rows, which may have changed since the menu was opened. */
MemberMenu::Act withRow(void (Service::*send)(int row))
{
	// The row is looked up when the entry is chosen: if the menu was opened for row 3 and the
	// member in row 1 has left since, 2 is sent.
	return [send](const std::string& name) { (Service::gI().*send)(GameScr::rowOf(vParty, name)); };
}

void openMemberMenu(const std::string& name)
{
	const auto& captions = mResources::TEAMLEADER_SELECT;
	MemberMenu menu(name, isInParty);
	// The two requests that go by row are offered to the leader alone; chat, friendship and
	// viewing are there for everybody.
	if (GameScr::leadsParty()) {
		menu.offer(captions[0], withRow(&Service::moveMember));
		menu.offer(captions[1], withRow(&Service::changeTeamLeader));
		menu.offerFriendship().offerChat(mResources::CHAR_ORDER[7]);
		menu.offer(mResources::CHAR_ORDER[6], viewMember).open(position);
	} else {
		menu.offerChat(mResources::CHAR_ORDER[7]).offerFriendship();
		menu.offer(mResources::CHAR_ORDER[6], viewMember).open(0);
	}
}

void openLeaderMenu()
{
	// Read once, so that the caption and the request agree even if the lock changes while the menu
	// is open. The party must not be empty, which softKeys() ensures by asking leadsParty() first.
	const bool isLocked = vParty.firstElement()->isLock;
	GameCanvas::menu->startAt({make<Command>(mResources::OUT_TEAM, Reunion::leaveParty),
							   make<Command>(isLocked ? mResources::UNLOCK_TEAM : mResources::LOCK_TEAM,
											 [isLocked] { Service::gI().lockParty(!isLocked); })},
							  position);
}

void openMenuWithoutParty()
{
	GameCanvas::menu->startAt({make<Command>(mResources::CREATE_TEAM, [] { Service::gI().createParty(); }),
							   make<Command>(mResources::ACTIONS[4], SocialMenus::doShowFindTeamUI)},
							  0);
}

// A vector of Ref<Party> does not convert to one of Ref<Shared>, so the references are copied one
// by one. They still point to the same objects, which lets row() cast them back and compare them
// with the leader.
template <class T>
MyVector<Ref<Shared>> allOf(const MyVector<Ref<T>>& people)
{
	MyVector<Ref<Shared>> entries;
	for (const auto& person : people)
		entries.addElement(person);
	return entries;
}

} // namespace

Array<std::string> TeamPanel::titles() const { return {mResources::TEAM}; }
const std::string& TeamPanel::emptyText() const { return mResources::NOT_TEAM; }
MyVector<Ref<Shared>> TeamPanel::entries() const { return allOf(vParty); }

ListPanel::Row TeamPanel::row(const Ref<Shared>& entry) const
{
	const Ref<Party> member = entry.as<Party>();
	const Ref<Char> here = member->character.get();
	// Tested before the leader's colour: a leader without a character here is green too, and no
	// level is shown because it comes from the character.
	if (!here)
		return {member->iconId, mFont::tahoma_7_green, member->name};
	return {member->iconId, member == vParty.firstElement() ? mFont::tahoma_7_yellow : mFont::tahoma_7_white,
			text(member->name, " - ", mResources::level, ": ", here->clevel)};
}

SoftKeys TeamPanel::softKeys()
{
	// The left key depends on the party: without one it offers to create or find one, the leader
	// gets a menu, and others simply leave.
	SoftKeys keys{.right = closeKey()};
	if (vParty.isEmpty())
		keys.left = make<Command>(mResources::MENU, openMenuWithoutParty);
	else if (GameScr::leadsParty())
		keys.left = make<Command>(mResources::TEAMLEADER, openLeaderMenu);
	else
		keys.left = make<Command>(mResources::OUT_TEAM, Reunion::leaveParty);
	// No key without a chosen row or on the player's own row.
	if (const Ref<Party> member = chosen<Party>(); member && !isMe(*member))
		keys.center = make<Command>(mResources::SELECT, [name = member->name] { openMemberMenu(name); });
	return keys;
}

Array<std::string> FindTeamPanel::titles() const { return {mResources::FINDTEAM}; }
const std::string& FindTeamPanel::emptyText() const { return mResources::NOT_TEAM_MAP; }
MyVector<Ref<Shared>> FindTeamPanel::entries() const { return allOf(vPtMap); }

ListPanel::Row FindTeamPanel::row(const Ref<Shared>& entry) const
{
	constexpr int icon = 647;
	const Ref<Party> party = entry.as<Party>();
	return {icon, mFont::tahoma_7_white,
			text(party->name, " - ", mResources::level, ": ", party->level, " (", party->size, ")")};
}

void FindTeamPanel::openMenu()
{
	MyVector<Ref<Command>> entries{make<Command>(mResources::REFRESH, [] { Service::gI().openFindParty(); })};
	if (const Ref<Party> party = chosen<Party>())
		entries.addElement(make<Command>(mResources::INPUT_TEAM, [name = party->name] {
			// The list may have been refreshed while the menu was open; a party that is gone from
			// it gets no request.
			if (isOnMap(name))
				Service::gI().pleaseInputParty(name);
		}));
	GameCanvas::menu->startAt(entries, position);
}

SoftKeys FindTeamPanel::softKeys()
{
	SoftKeys keys{.left = make<Command>(mResources::MENU, this, &FindTeamPanel::openMenu),
				  .right = closeKey()};
	const Ref<Party> party = chosen<Party>();
	// A party bears its leader's name, so this leaves out the one that the player leads.
	if (party && party->name != Char::getMyChar()->cName)
		keys.center = make<Command>(mResources::SELECT, [name = party->name] {
			MemberMenu(name, isOnMap)
				.offerInfo()
				.offerChat(mResources::CHAT)
				.offerFriendship()
				.open(position);
		});
	return keys;
}

} // namespace vestarn
