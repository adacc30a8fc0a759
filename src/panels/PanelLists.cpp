/*
 * Sorts and searches the lists of people behind the social panels. Two flags shared with those
 * panels decide the clan's order, and switchOnline() sorts again as soon as it changes one of
 * them. Friends have a plain order by type and name, while clan members are compared by
 * standsBefore(), which leaves some pairs undecided, so sortClan() moves them row by row.
 */
#include "panels/PanelLists.h"

#include <tuple>
#include <utility>

#include "chars/Char.h"
#include "core/Text.h"
#include "data/mResources.h"

namespace vestarn::GameScr {

namespace {

/** Whether a member stands before another one. Equal ones keep their order. */
bool standsBefore(const Member& one, const Member& other)
{
	if (isViewClanMemOnline && one.isOnline != other.isOnline)
		return one.isOnline;
	// Reached with both away, as a mixed pair is settled above: neither goes first, and they stay
	// as they were.
	if (isViewClanMemOnline && !one.isOnline)
		return false;
	const auto total = std::pair(one.pointClan, other.pointClan);
	const auto week = std::pair(one.pointClanWeek, other.pointClanWeek);
	if (isSortClanByPointWeek) {
		const auto mine = std::tuple(week.first, total.first, one.type);
		const auto theirs = std::tuple(week.second, total.second, other.type);
		// Higher week points win, then total points, then type: 5 points this week beat 3 whatever
		// the totals. After a full tie, names count only between equal levels; with different
		// levels neither stands before the other.
		return mine != theirs ? mine > theirs : one.level == other.level && one.name < other.name;
	}
	const auto mine = std::tuple(one.type, total.first, week.first, one.level);
	const auto theirs = std::tuple(other.type, total.second, week.second, other.level);
	return mine != theirs ? mine > theirs : one.name < other.name;
}

} // namespace

bool leadsParty() { return !vParty.isEmpty() && vParty.firstElement()->charId == Char::getMyChar()->charID; }

std::string onlineCaption()
{
	// Names what the switch will do, not the present state: "off" while the filter is on.
	return text(mResources::CLAN_MENU[0], ": ", isViewClanMemOnline ? mResources::OFF : mResources::ON);
}

void switchOnline()
{
	isViewClanMemOnline = !isViewClanMemOnline;
	sortClan();
}

void sortList(MyVector<Ref<Friend>>& people)
{
	people.sort([](const Ref<Friend>& one, const Ref<Friend>& other) {
		return one->type != other->type ? one->type > other->type : one->friendName < other->friendName;
	});
}

/** Step by step: members whose order is left open would confuse any cleverer way. */
void sortClan()
{
	for (int last = 1; last < vClan.size(); last++)
		for (int row = last; row > 0; row--) {
			const Ref<Member> before = vClan.elementAt(row - 1), member = vClan.elementAt(row);
			// Stops at the first row that the member does not beat, so ties keep their order. The
			// loop ends whatever the comparison answers, which std::sort would not promise for an
			// inconsistent one.
			if (!standsBefore(*member, *before))
				break;
			vClan.setElementAt(member, row - 1);
			vClan.setElementAt(before, row);
		}
}

// True means that the name is absent, as rowOf() gives -1 then.
bool checkExistFriend(const std::string& strName) { return rowOf(vFriend, strName) < 0; }

void actRemoveWaitAcceptFriend(const std::string& name)
{
	for (const auto& person : vFriend)
		if (person->friendName == name && person->type == Friend::waiting) {
			vFriend.removeElement(person);
			// The loop must end here, because the removal changes the list it runs over.
			break;
		}
	vFriendWait.removeElementAt(rowOf(vFriendWait, name));
}

} // namespace vestarn::GameScr
