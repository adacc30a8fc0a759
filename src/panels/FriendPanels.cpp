/*
 * Lists friends and enemies and offers what can be done with the person under the cursor.
 * AcquaintancePanel turns people() into rows, less those the online switch leaves out, and paints
 * them; FriendPanel and EnemyPanel supply the list, the texts and the keys. The centre key opens a
 * MemberMenu, whose own entries here pass the person's name on to Service.
 */
#include "panels/FriendPanels.h"

#include "core/Text.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "front/Questions.h"
#include "net/Service.h"
#include "panels/MemberMenu.h"
#include "panels/PanelLists.h"
#include "shell/Canvas.h"
#include "shell/mFont.h"

namespace vestarn {

using GameScr::vEnemies;
using GameScr::vFriend;

namespace {

const Ref<mFont>& fontOf(const Friend& person)
{
	constexpr int addedMe = 1, addedBoth = 2;
	switch (person.type) {
	case addedMe:
	case addedBoth: return mFont::tahoma_7_green;
	case Friend::mutual: return mFont::tahoma_7_white;
	// Flashes: of ten ticks, 0 to 7 are yellow, 8 and 9 red.
	case Friend::waiting: return GameCanvas::gameTick % 10 < 8 ? mFont::tahoma_7_yellow : mFont::tahoma_7_red;
	default: return mFont::tahoma_7_silver;
	}
}

void addFriend(const std::string& typed)
{
	if (trim(typed).empty())
		GameCanvas::startOKDlg(mResources::NOT_INPUT_NAME);
	else
		Service::gI().addFriend(typed);
}

void askForFriend() { Questions::ask(mResources::BE_FRIEND_WITH, {}, addFriend); }

void remove(const std::string& name) { Service::gI().removeFriend(name); }

// Besides asking the server, it runs actRemoveWaitAcceptFriend, the call that also turns down a
// waiting request in openFriendMenu.
void removeFriend(const std::string& name)
{
	remove(name);
	GameScr::actRemoveWaitAcceptFriend(name);
}

// The menu gets the name and a test that looks it up in vFriend anew, so it depends on no row
// number, which may shift meanwhile. Accepting a waiting person sends the same addFriend request
// as asking for a friend.
void openFriendMenu(const Friend& person)
{
	MemberMenu menu(person.friendName, [](const auto& name) { return GameScr::rowOf(vFriend, name) >= 0; });
	menu.offerInfo().offerChat(mResources::CHAT);
	if (person.type == Friend::waiting) {
		menu.offer(mResources::ACCEPT, [](const std::string& name) { Service::gI().addFriend(name); });
		menu.offer(mResources::CANCEL, GameScr::actRemoveWaitAcceptFriend);
	} else {
		menu.offerParty().offerWay();
		menu.offer(mResources::DELETE, mResources::CONFIRM_REMOVE_FRIEND, removeFriend);
	}
	menu.open(0);
}

// Deleting sends the same removeFriend request as for a friend, but without
// actRemoveWaitAcceptFriend.
void openEnemyMenu(const Friend& person)
{
	MemberMenu menu(person.friendName, [](const auto& name) { return GameScr::rowOf(vEnemies, name) >= 0; });
	menu.offerChat(mResources::CHAT).offerParty().offerWay();
	menu.offer(mResources::DELETE, mResources::CONFIRM_REMOVE_FRIEND, remove).open(3);
}

// Nobody chosen means no key. The command captures the Ref itself, so openMenu still has its
// person when the list has changed since.
Ref<Command> keyFor(const Ref<Friend>& person, void (*openMenu)(const Friend&))
{
	return person ? make<Command>(mResources::SELECT, [=] { openMenu(*person); }) : nullptr;
}

} // namespace

// With isViewClanMemOnline set only the type mutual stays, so waiting requests are hidden too.
MyVector<Ref<Shared>> AcquaintancePanel::entries() const
{
	MyVector<Ref<Shared>> shown;
	for (const auto& person : people())
		if (!GameScr::isViewClanMemOnline || person->type == Friend::mutual)
			shown.addElement(person);
	return shown;
}

// As a ring the rows lead from the last to the first and back, so up and down don't leave the list
// for the title.
MyVector<Grid> AcquaintancePanel::grids() const
{
	Grid list = ListPanel::grids().firstElement();
	list.isRing = true;
	return {list};
}

void AcquaintancePanel::paintCell(mGraphics& g, const Card& cell, int index) const
{
	// The cast holds because entries() puts nothing but Friends into the list.
	const Ref<Friend> person = at(index).as<Friend>();
	const Card box = paintRow(g, cell, index);
	const int middle = box.h / 2 - 6;
	box.left(g, fontOf(*person), 6, middle, person->friendName);
	if (person->type == Friend::waiting)
		box.right(g, mFont::tahoma_7_blue, 6, middle, mResources::CONFIRM_FRIEND);
}

// The switch comes first: selectFirst reads the entries again at once and so puts the cursor into
// the list as it is now filtered.
Ref<Command> AcquaintancePanel::onlineEntry()
{
	return make<Command>(GameScr::onlineCaption(), this, [](AcquaintancePanel& me) {
		GameScr::switchOnline();
		me.selectFirst();
	});
}

Array<std::string> FriendPanel::titles() const { return {mResources::FRIENDS[0]}; }
const std::string& FriendPanel::emptyText() const { return mResources::NO_FRIEND; }
const MyVector<Ref<Friend>>& FriendPanel::people() const { return vFriend; }

void FriendPanel::openMenu()
{
	GameCanvas::menu->startAt({make<Command>(mResources::ADDNEW, askForFriend), onlineEntry()}, 0);
}

SoftKeys FriendPanel::softKeys()
{
	return {.left = make<Command>(mResources::LIST, this, &FriendPanel::openMenu),
			.center = keyFor(chosen<Friend>(), openFriendMenu),
			.right = closeKey()};
}

Array<std::string> EnemyPanel::titles() const { return {mResources::FRIENDS[1]}; }
const std::string& EnemyPanel::emptyText() const { return mResources::YOU_KILLED; }
const MyVector<Ref<Friend>>& EnemyPanel::people() const { return vEnemies; }

void EnemyPanel::openMenu() { GameCanvas::menu->startAt({onlineEntry()}, 0); }

SoftKeys EnemyPanel::softKeys()
{
	return {.left = make<Command>(mResources::LIST, this, &EnemyPanel::openMenu),
			.center = keyFor(chosen<Friend>(), openEnemyMenu),
			.right = closeKey()};
}

} // namespace vestarn
