#pragma once

#include <string>

#include "core/Containers.h"
#include "core/Ref.h"
#include "core/Time.h"
#include "data/SocialRecords.h"

/** People that the social panels list. */
namespace vestarn::GameScr {

inline During<MyVector<Ref<Party>>> vParty{thisLogin}; // the player's own party
inline During<MyVector<Ref<Party>>> vPtMap{thisLogin}; // parties to join
inline During<MyVector<Ref<Clan_ThanThu>>> clan_thanthu{thisLogin};
inline During<MyVector<Ref<Friend>>> vFriend{thisLogin}, vFriendWait{thisLogin}, vEnemies{thisLogin};
inline During<MyVector<Ref<Member>>> vClan{thisLogin};
inline During<MyVector<Ref<Shared>>> vList{thisLogin}; // of the arena: its matches, or those to challenge

inline bool isViewClanMemOnline = false; // lists leave out who is away
inline bool isSortClanByPointWeek = false;

/** The player leads a party. */
bool leadsParty();

/** What the menus say of the first, and its switch. */
std::string onlineCaption();
void switchOnline();

/** Highest type first, then by name. */
void sortList(MyVector<Ref<Friend>>& people);
void sortClan();

/** Nobody in the friend list has that name. */
bool checkExistFriend(const std::string& strName);

/** Takes out who waits to become a friend. */
void actRemoveWaitAcceptFriend(const std::string& name);

inline const std::string& nameOf(const Friend& person) { return person.friendName; }
inline const std::string& nameOf(const Member& person) { return person.name; }
inline const std::string& nameOf(const Party& person) { return person.name; }

/** The row of the first one with that name, or -1. */
template <class Person>
int rowOf(const MyVector<Ref<Person>>& people, const std::string& name)
{
	for (int row = 0; row < people.size(); row++)
		if (nameOf(*people.elementAt(row)) == name)
			return row;
	return -1;
}

} // namespace vestarn::GameScr
