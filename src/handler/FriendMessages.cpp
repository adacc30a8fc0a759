/*
 * Keeps the lists of friends and enemies in step with the server. Whole lists replace vFriend and
 * vEnemies, while single messages add or remove one person by name. People who have asked and wait
 * for an answer are also held in vFriendWait, so that they outlast a new list from the server.
 * After a single change showFriends sorts and redraws, provided the friend panel is open.
 */
#include "core/Text.h"
#include "data/mResources.h"
#include "gamescreen/Info.h"
#include "handler/Lists.h"
#include "handler/Messages.h"
#include "panels/FriendPanels.h"
#include "panels/PanelLists.h"
#include "panels/SocialMenus.h"
#include "shell/mFont.h"

/** Friends and enemies. */
namespace vestarn {

using GameScr::rowOf;
using GameScr::vEnemies;
using GameScr::vFriend;
using GameScr::vFriendWait;

namespace {

// Empties the list and fills it from the message. readLastByte refuses a missing byte, so a person
// whose entry is cut short is not added and reading ends there.
void readPeople(myReader& in, MyVector<Ref<Friend>>& people)
{
	people.removeAllElements();
	readRest(in, [&] {
		const std::string name = in.readUTF();
		people.addElement(make<Friend>(name, readLastByte(in)));
	});
}

/** Only what shows is kept in order: the list comes anew when it is opened. */
void showFriends()
{
	if (!Panels::find<FriendPanel>())
		return;
	GameScr::sortList(vFriend);
	SocialMenus::refreshFriends();
}

void friendList(Message& msg)
{
	readPeople(msg.reader(), vFriend);
	// readPeople has emptied vFriend, so those who wait must be put back before sorting.
	for (const auto& person : vFriendWait)
		vFriend.addElement(person);
	GameScr::sortList(vFriend);
}

void enemyList(Message& msg) { readPeople(msg.reader(), vEnemies); }

void someoneAddsMe(Message& msg)
{
	const auto person = make<Friend>(msg.reader().readUTF(), Friend::waiting);
	const std::string& name = person->friendName;
	constexpr int mostWaiting = 200; // a flood ends
	// Somebody who waits already is not added again and does not count against the limit. With 200
	// waiting, a new name is dropped without a notice.
	if (rowOf(vFriendWait, name) < 0) {
		if (vFriendWait.size() >= mostWaiting)
			return;
		vFriendWait.addElement(person);
	}
	InfoMe::addInfo(name + " " + mResources::FRIEND_ADDED, 20, mFont::tahoma_7_white);
	if (!Panels::find<FriendPanel>() || !GameScr::checkExistFriend(name))
		return;
	vFriend.addElement(person);
	showFriends();
}

void friendIsAdded(Message& msg)
{
	enum Result { added, isMutual };
	const std::string name = msg.reader().readUTF();
	const int result = readLastByte(msg.reader());
	// The person no longer waits, whatever the result byte says.
	GameScr::actRemoveWaitAcceptFriend(name);
	if (result == added) {
		InfoMe::addInfo(text(mResources::YOU_ADD, " ", name, " ", mResources::TO_LIST));
		vFriend.addElement(make<Friend>(name, Friend::added));
	} else if (result == isMutual) {
		// The old entry goes before the mutual one is put in front, so that the name does not
		// stand there twice.
		vFriend.removeElementAt(rowOf(vFriend, name));
		InfoMe::addInfo(text(mResources::YOU_AND, " ", name, " ", mResources::BE_FRIEND));
		vFriend.insertElementAt(make<Friend>(name, Friend::mutual), 0);
	}
	showFriends();
}

void friendIsRemoved(Message& msg)
{
	const std::string name = msg.reader().readUTF();
	// A name that is not in the list changes nothing, and its waiting entry stays too.
	if (const int row = rowOf(vFriend, name); row >= 0) {
		vFriend.removeElementAt(row);
		GameScr::actRemoveWaitAcceptFriend(name);
	}
	showFriends();
}

void enemyIsRemoved(Message& msg)
{
	vEnemies.removeElementAt(rowOf(vEnemies, msg.reader().readUTF()));
	GameScr::sortList(vEnemies);
}

constexpr MessageRow rows[] = {
	{Cmd::SUB_COMMAND, Cmd::REQUEST_FRIEND, friendList},
	{Cmd::SUB_COMMAND, Cmd::REQUEST_ENEMIES, enemyList},
	{Cmd::FRIEND_INVITE, someoneAddsMe},
	{Cmd::FRIEND_ADD, friendIsAdded},
	{Cmd::SUB_COMMAND, Cmd::FRIEND_REMOVE, friendIsRemoved},
	{Cmd::SUB_COMMAND, Cmd::ENEMIES_REMOVE, enemyIsRemoved},
};

} // namespace

std::span<const MessageRow> friendRows() { return rows; }

} // namespace vestarn
