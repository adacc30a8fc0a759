/*
 * Runs parties and the lists of friends and enemies. A figure holds the number of its party, and
 * the realm keeps the party under it as a list of figure ids whose first entry leads. Invitations
 * and requests are noted as wishes, and the answer is matched against them; figures without a
 * session can't answer and agree at once. Both ways end in join, which checks room and lead again.
 * Friends are kept as names in the hero, so they also work for those who are away.
 */
#include "practice/Play.h"

#include <algorithm>

/** Parties, friends, and looking at other players. */
namespace practice {

namespace {

constexpr std::size_t largestParty = 6;

// Gives nullptr for a figure without a party, whose number is 0. The pointer must not be used once
// the party is erased.
Party* partyOf(Realm& realm, const Figure& figure)
{
	const auto party = realm.parties.find(figure.party);
	return party == realm.parties.end() ? nullptr : &party->second;
}

bool leads(Realm& realm, const Figure& figure)
{
	const Party* party = partyOf(realm, figure);
	return party && party->members.front() == figure.id;
}

void sendParty(Realm& realm, const Party& party)
{
	// Every id must still have its figure, so a figure has to leave its party before it goes from
	// the realm.
	Out out(code::PLAYER_IN_PARTY);
	out.z(party.locked);
	for (const int id : party.members)
		out.i(id).b(realm.figure(id)->hero->classId).U(realm.figure(id)->hero->name);
	for (const int id : party.members)
		realm.tell(*realm.figure(id), out);
}

// A party of one counts as being alone, so whoever opened a party and found nobody can still join
// another.
bool isAlone(Realm& realm, const Figure& figure)
{
	const Party* party = partyOf(realm, figure);
	return !party || party->members.size() == 1;
}

/** A new one, unless there is one already. */
Party& partyLedBy(Realm& realm, Figure& figure)
{
	// An existing party is returned even if somebody else leads it; callers who need the lead
	// check it themselves.
	if (!figure.party) {
		figure.party = ++realm.lastParty;
		realm.parties[figure.party].members = {figure.id};
	}
	return *partyOf(realm, figure);
}

void createParty(Realm& realm, Figure& figure, In&) { sendParty(realm, partyLedBy(realm, figure)); }

bool mayInvite(Realm& realm, const Figure& figure) { return !figure.party || leads(realm, figure); }

void join(Realm& realm, Figure& figure, Figure& leader)
{
	const Party* const led = partyOf(realm, leader);
	// Checked before anything changes, so a refused figure keeps its own party. A leader without a
	// party passes, and gets one below.
	if (!isAlone(realm, figure) || !mayInvite(realm, leader) || (led && led->members.size() >= largestParty))
		return notice(realm, figure, "Không thể vào nhóm này.");
	// Gives up a party of one, which is erased by this. It must come before the new number is set,
	// because leaveParty works on the present number and resets it.
	leaveParty(realm, figure);
	Party& party = partyLedBy(realm, leader);
	figure.party = leader.party;
	party.members.push_back(figure.id);
	sendParty(realm, party);
}

void promote(Realm& realm, Party& party, std::size_t row)
{
	// The old leader takes the row of the new one and the others keep theirs. The row must exist.
	std::swap(party.members[0], party.members[row]);
	for (const int id : party.members)
		realm.tell(*realm.figure(id), Out(code::CHANGE_TEAMLEADER).b(static_cast<int>(row)));
}

/** Who leads others brings them along: so a leader who has lost the line leads them again. */
void follow(Realm& realm, Figure& figure, Figure& leader)
{
	// Example: 7 leads 8 and accepts an invitation from 5, who is alone. 5 joins them, giving 7,
	// 8, 5, and promoting the last row makes it 5, 8, 7.
	if (isAlone(realm, figure) || !isAlone(realm, leader))
		return join(realm, figure, leader);
	join(realm, leader, figure);
	// join may have refused, so the lead changes only if both are now in one party.
	if (leader.party == figure.party)
		promote(realm, *partyOf(realm, leader), partyOf(realm, leader)->members.size() - 1);
}

void invite(Realm& realm, Figure& figure, In& in)
{
	Figure* other = realm.figureNamed(in.U());
	// Two parties with company on both sides can't be merged, so at least one side must be alone.
	// This also rules out inviting somebody from one's own party.
	if (!other || other == &figure || !(isAlone(realm, *other) || isAlone(realm, figure)))
		return notice(realm, figure, "Không mời được người này.");
	if (!mayInvite(realm, figure))
		return notice(realm, figure, "Chỉ nhóm trưởng được mời.");
	if (!isAlone(realm, *other))
		other = realm.figure(partyOf(realm, *other)->members.front()); // who answers for all
	if (!other->session)
		return follow(realm, *other, figure); // those that the world moves are glad of company
	realm.ask(Wish::Party, figure, *other);
	realm.tell(*other, Out(code::PARTY_INVITE).i(figure.id).U(figure.hero->name));
}

void acceptInvitation(Realm& realm, Figure& figure, In& in)
{
	if (Figure* leader = realm.figure(in.i()); isAwaited(realm, Wish::Party, leader, figure))
		follow(realm, figure, *leader);
}

void refuseInvitation(Realm& realm, Figure& figure, In& in)
{
	if (const Figure* leader = realm.figure(in.i()); leader && realm.wasAsked(Wish::Party, *leader, figure))
		notice(realm, *leader, figure.hero->name + " không muốn vào nhóm.");
}

void askToJoin(Realm& realm, Figure& figure, In& in)
{
	Figure* leader = realm.figureNamed(in.U());
	const Party* party = leader ? partyOf(realm, *leader) : nullptr;
	// The lock stops only those who ask; the leader's invitations don't look at it.
	if (!party || party->locked)
		return notice(realm, figure, "Nhóm này đang khoá.");
	if (!leader->session)
		return join(realm, figure, *leader);
	realm.ask(Wish::JoinParty, figure, *leader);
	realm.tell(*leader, Out(code::PLEASE_INPUT_PARTY).U(figure.hero->name));
}

void letJoin(Realm& realm, Figure& figure, In& in)
{
	if (Figure* other = realm.figureNamed(in.U()); isAwaited(realm, Wish::JoinParty, other, figure))
		join(realm, *other, figure);
}

void quitParty(Realm& realm, Figure& figure, In&) { leaveParty(realm, figure); }

void handOverLead(Realm& realm, Figure& figure, In& in)
{
	const std::size_t row = in.ub();
	Party* party = partyOf(realm, figure);
	// Whoever leads has a party, so the pointer is valid once the first test has passed.
	if (leads(realm, figure) && row < party->members.size())
		promote(realm, *party, row);
}

void expel(Realm& realm, Figure& figure, In& in)
{
	const std::size_t row = in.ub();
	const Party* party = partyOf(realm, figure);
	// Row 0 is the leader, who can only leave by quitting.
	if (!leads(realm, figure) || row == 0 || row >= party->members.size())
		return;
	// Looked up before leaving, because the rows shift when the member is erased.
	Figure& member = *realm.figure(party->members[row]);
	leaveParty(realm, member);
	realm.tell(member, Out(code::MOVE_MEMBER));
}

void lockParty(Realm& realm, Figure& figure, In& in)
{
	const bool locked = in.z();
	if (!leads(realm, figure))
		return;
	partyOf(realm, figure)->locked = locked;
	for (const int id : partyOf(realm, figure)->members)
		realm.tell(*realm.figure(id), Out(code::LOCK_PARTY).z(locked));
}

void findParties(Realm& realm, Figure& figure, In&)
{
	Out out(code::FIND_PARTY);
	for (const auto& [_, party] : realm.parties) {
		const Figure& leader = *realm.figure(party.members.front());
		// Only the leader's place counts, wherever the other members are.
		if (leader.place == figure.place)
			out.b(leader.hero->classId)
				.s(leader.hero->level())
				.U(leader.hero->name)
				.b(static_cast<int>(party.members.size()));
	}
	realm.tell(figure, std::move(out));
}

/** Those whom the world moves like whoever likes them. */
bool likes(const Figure& figure, const Figure& other)
{
	// Such figures have no client to add a friend with, so they count as liking everybody.
	return !figure.session || figure.hero->friends.contains(other.hero->name);
}

void listFriends(Realm& realm, Figure& figure, In&)
{
	constexpr int known = 0, mutualFriends = 3;
	Out out(code::REQUEST_FRIEND);
	for (const std::string& name : figure.hero->friends) {
		const Figure* other = realm.figureNamed(name); // those who are away don't stand out
		out.U(name).b(other && likes(*other, figure) ? mutualFriends : known);
	}
	realm.tell(figure, std::move(out));
}

void addFriend(Realm& realm, Figure& figure, In& in)
{
	constexpr std::size_t mostFriends = 100;
	const std::string name = in.U();
	Hero* other = heroNamed(realm, name);
	if (!other || other == figure.hero || figure.hero->friends.size() >= mostFriends)
		return notice(realm, figure, "Không kết bạn được với " + name.substr(0, 30) + ".");
	// Only a new name counts for the quest, so adding the same friend again brings no progress.
	if (figure.hero->friends.insert(name).second)
		questProgress(realm, figure, Befriend, 0);
	const Figure* there = realm.figureNamed(name);
	// Somebody away is judged by the stored list alone.
	const bool both = there ? likes(*there, figure) : other->friends.contains(figure.hero->name);
	realm.tell(figure, Out(code::FRIEND_ADD).U(name).b(both ? 1 : 0));
	// If the liking isn't mutual yet, the other gets an invitation. Answering it sends
	// FRIEND_INVITE back, which is handled here again and makes it mutual.
	if (there)
		realm.tell(*there, both ? Out(code::FRIEND_ADD).U(figure.hero->name).b(1)
								: Out(code::FRIEND_INVITE).U(figure.hero->name));
}

void removeFriend(Realm& realm, Figure& figure, In& in)
{
	const std::string name = in.U();
	// One request serves both lists, and an answer goes out only for a list that held the name.
	// The other side's list stays as it is.
	if (figure.hero->friends.erase(name))
		realm.tell(figure, Out(code::FRIEND_REMOVE).U(name));
	if (figure.hero->enemies.erase(name))
		realm.tell(figure, Out(code::ENEMIES_REMOVE).U(name));
}

void listEnemies(Realm& realm, Figure& figure, In&)
{
	constexpr int away = 0, here = 3;
	Out out(code::REQUEST_ENEMIES);
	for (const std::string& name : figure.hero->enemies)
		out.U(name).b(realm.figureNamed(name) ? here : away);
	realm.tell(figure, std::move(out));
}

constexpr PlayRow rows[] = {
	{code::CREATE_PARTY, createParty},
	{code::PARTY_INVITE, invite},
	{code::PARTY_ACCEPT, acceptInvitation},
	{code::PARTY_CANCEL, refuseInvitation},
	{code::PLEASE_INPUT_PARTY, askToJoin},
	{code::ACCEPT_PLEASE_PARTY, letJoin},
	{code::PARTY_OUT, quitParty},
	{code::CHANGE_TEAMLEADER, handOverLead},
	{code::MOVE_MEMBER, expel},
	{code::LOCK_PARTY, lockParty},
	{code::FIND_PARTY, findParties},
	{code::REQUEST_FRIEND, listFriends},
	{code::FRIEND_INVITE, addFriend},
	{code::FRIEND_REMOVE, removeFriend},
	{code::REQUEST_ENEMIES, listEnemies},
	{code::VIEW_INFO, inspect},
};

} // namespace

// Looks among the present figures first and then in the accounts, so callers needn't care whether
// the hero is away.
Hero* heroNamed(Realm& realm, std::string_view name)
{
	const Figure* figure = realm.figureNamed(name);
	return figure ? figure->hero : realm.accounts.findHero(name);
}

void leaveLoneParty(Realm& realm, Figure& figure)
{
	if (isAlone(realm, figure))
		leaveParty(realm, figure);
}

void leaveParty(Realm& realm, Figure& figure)
{
	Party* party = partyOf(realm, figure);
	if (!party)
		return;
	// Taken out first, so that the new list goes only to those who remain. If the leader goes, the
	// next in the list leads: 5, 8, 7 without 5 is led by 8.
	std::erase(party->members, figure.id);
	if (party->members.empty())
		realm.parties.erase(figure.party);
	else
		sendParty(realm, *party);
	// Reset only now, because erasing the party needs the number.
	figure.party = 0;
	realm.tell(figure, Out(code::PARTY_OUT));
}

std::span<const PlayRow> companyRows() { return rows; }

} // namespace practice
