/*
 * Keeps clans in the realm by name, while each hero carries only a clan name and a rank. Requests
 * arrive through the table of rows; a handler looks up the clan from the hero, checks rank and
 * funds, changes the clan and then sends the changed pages to members who have opened them.
 * Membership is held twice, in the clan's list and in the hero, so joining and leaving must change
 * both. Whatever costs clan coins goes through clanPays, which charges as soon as it agrees. After
 * loading, gatherClans brings lists and heroes into line again.
 */
#include "practice/Play.h"

#include <algorithm>

/** Clans: who belongs to one, what they own together, and what each rank may do. */
namespace practice {

namespace {

// The founding price is paid in the founder's gold, the next two in clan coins.
constexpr int foundingPrice = 10, upgradePrice = 10000, storagePrice = 5000, coinsForPoint = 10;
constexpr Ms eggTime = 90000;

void write(const Realm& realm, Clan& clan, const Hero& hero, int kind, int coins)
{
	constexpr std::size_t longest = 4000;
	// The newest entry goes in front, such as "name,2,500,12:30 01/02" for 500 coins given. Kinds
	// in use are 0 for founding, 1 for expelling, 2 for giving, 3 for taking and 5 for a new
	// level.
	clan.log = hero.name + "," + std::to_string(kind) + "," + std::to_string(coins) + "," +
			   realm.written("%H:%M %d/%m") + "\n" + clan.log;
	// Cutting the end drops the oldest entries. The cut falls just behind a line break, so no half
	// entry stays.
	if (clan.log.size() > longest)
		clan.log.resize(clan.log.rfind('\n', longest) + 1);
}

/** All that members have ever given. */
int givenTo(const Clan& clan)
{
	// Taking coins out doesn't lower this sum, but a member who leaves takes his share of it
	// along, because only the present list is counted.
	int sum = 0;
	for (const auto& person : clan.members)
		sum += person.points;
	return sum;
}

/** Clients ask for a page once, so whoever has seen it hears when it changes. */
enum Page { Info = 1, Members = 2, Storage = 4 };

void sendInfo(Realm& realm, Figure& figure, In&)
{
	const Clan* clan = clanOf(realm, *figure.hero);
	if (!clan)
		return notice(realm, figure, "Bạn chưa có gia tộc. Gặp trưởng làng để lập.");
	// Marked only once there is a clan to show; from now on showAnew includes this figure.
	figure.clanPages |= Info;
	// The list is never empty here, because leave and gatherClans erase clans without members. The
	// threshold sent is the one that grow checks: at level 3 it is 30000 coins given.
	realm.tell(figure, Out(code::REQUEST_CLAN_INFO)
						   .U(clan->name)
						   .U(clan->members.front().name)
						   .U("")
						   .s(static_cast<int>(clan->members.size()))
						   .b(0)
						   .b(clan->level)
						   .i(givenTo(*clan))
						   .i(clan->level * upgradePrice)
						   .i(clan->coins)
						   .i(0)
						   .i(upgradePrice)
						   .U(clan->founded)
						   .U(clan->notice)
						   .i(0)
						   .b(clan->storageLevel));
}

void sendMembers(Realm& realm, Figure& figure, In&)
{
	const Clan* clan = clanOf(realm, *figure.hero);
	if (!clan)
		return;
	figure.clanPages |= Members;
	Out out(code::REQUEST_CLAN_MEMBER);
	out.s(static_cast<int>(clan->members.size()));
	for (const auto& person : clan->members) {
		// Unchecked, so every listed name must belong to a hero; gatherClans strikes out the
		// others.
		const Hero& hero = *heroNamed(realm, person.name);
		out.b(hero.classId).s(hero.level()).b(hero.clanRank).U(hero.name).i(person.points);
		out.z(realm.figureNamed(person.name) != nullptr);
	}
	// A second column follows after all the rows, so both loops must run over the same list in the
	// same order.
	for (const auto& person : clan->members)
		out.i(person.points / 2);
	realm.tell(figure, std::move(out));
}

void sendStorage(Realm& realm, Figure& figure, In&)
{
	constexpr int egg = 5045;
	const Clan* clan = clanOf(realm, *figure.hero);
	if (!clan)
		return;
	figure.clanPages |= Storage;
	Out out(code::REQUEST_CLAN_ITEM);
	out.b(static_cast<int>(clan->storage.size()));
	for (const Stack& stack : clan->storage)
		out.s(stack.quantity).s(stack.item);
	out.b(1);
	// Counts down from the moment set in newClan. At zero or below the second form is sent, which
	// has a different byte after the time and more numbers at its end.
	const Ms left = clan->eggHatches - realm.schedule.now();
	if (left > 0)
		out.U("Trứng rồng").s(egg).s(egg).i(left).b(0).U("Sắp nở:").b(0);
	else
		out.U("Rồng con").s(egg).s(egg).i(-1).b(1).U("Canh kho của gia tộc").i(0).i(0).b(1);
	realm.tell(figure, std::move(out));
}

void sendLog(Realm& realm, Figure& figure, In&)
{
	if (const Clan* clan = clanOf(realm, *figure.hero))
		realm.tell(figure, Out(code::REQUEST_CLAN_LOG).U(clan->log));
}

// Sends only pages that have both changed and been opened: with Info and Storage seen (5) and Info
// and Members changed (3), 5 & 3 leaves Info alone. The senders ignore their input, hence the
// empty one.
void showAnew(Realm& realm, const std::string& clan, int pages)
{
	In nothing({});
	for (const auto& [_, figure] : realm.allFigures()) {
		const int shown = figure->hero->clan == clan ? figure->clanPages & pages : 0;
		if (shown & Info)
			sendInfo(realm, *figure, nothing);
		if (shown & Members)
			sendMembers(realm, *figure, nothing);
		if (shown & Storage)
			sendStorage(realm, *figure, nothing);
	}
}

/** Whoever stands near sees the name of the clan. */
void join(Realm& realm, Figure& figure, Clan& clan, int rank)
{
	// Callers have checked canJoin, so the hero belongs to no clan yet and gets no second entry.
	clan.members.push_back({figure.hero->name});
	figure.hero->clan = clan.name;
	figure.hero->clanRank = rank;
	// Must follow the new entry in the list, since teachClan teaches only those listed there.
	teachClan(realm, clan);
	realm.tellAll(*figure.place, Out(code::CLAN_ACCEPT_INVITE).i(figure.id).U(clan.name).b(rank));
	notice(realm, figure, "Bạn đã vào gia tộc " + clan.name + ".");
	showAnew(realm, clan.name, Info | Members);
}

// Accepts nullptr, so callers can pass on the result of a lookup. Both must stand in the same
// place, at the time of asking and again at the answer.
bool canJoin(const Figure* figure, const Figure& leader)
{
	return figure && figure->hero->clan.empty() && figure->place == leader.place;
}

void invite(Realm& realm, Figure& figure, In& in)
{
	Figure* other = realm.figure(in.i());
	Clan* clan = clanOf(realm, *figure.hero);
	if (!clan || figure.hero->clanRank < Elder || !canJoin(other, figure))
		return notice(realm, figure, "Không mời được người này vào gia tộc.");
	// A figure without a session has no client that could answer, so it joins at once.
	if (!other->session)
		return join(realm, *other, *clan, Member);
	// The wish is noted so that acceptInvitation can tell an answer from an acceptance nobody
	// asked for.
	realm.ask(Wish::Clan, figure, *other);
	realm.tell(*other, Out(code::CLAN_INVITE).i(figure.id).U(clan->name));
}

void acceptInvitation(Realm& realm, Figure& figure, In& in)
{
	const Figure* leader = realm.figure(in.i());
	Clan* clan = leader ? clanOf(realm, *leader->hero) : nullptr;
	// Rank, clan and place are checked anew, because the leader may have lost any of them since
	// the invitation.
	if (isAwaited(realm, Wish::Clan, leader, figure) && clan && leader->hero->clanRank >= Elder &&
		canJoin(&figure, *leader))
		join(realm, figure, *clan, Member);
}

// The reverse of invite: here the newcomer asks, and letJoin is the elder's answer.
void ask(Realm& realm, Figure& figure, In& in)
{
	const Figure* leader = realm.figure(in.i());
	Clan* clan = leader ? clanOf(realm, *leader->hero) : nullptr;
	if (!clan || leader->hero->clanRank < Elder || !canJoin(&figure, *leader))
		return notice(realm, figure, "Không xin vào gia tộc này được.");
	if (!leader->session)
		return join(realm, figure, *clan, Member);
	realm.ask(Wish::JoinClan, figure, *leader);
	realm.tell(*leader, Out(code::CLAN_PLEASE).i(figure.id));
}

void letJoin(Realm& realm, Figure& figure, In& in)
{
	Figure* other = realm.figure(in.i());
	Clan* clan = clanOf(realm, *figure.hero);
	// The one who asked comes first and the one who answers second, so the roles are swapped
	// against acceptInvitation.
	if (isAwaited(realm, Wish::JoinClan, other, figure) && clan && figure.hero->clanRank >= Elder &&
		canJoin(other, figure))
		join(realm, *other, *clan, Member);
}

/** A clan without members is gone, and so is one without its master. */
void leave(Realm& realm, Hero& hero)
{
	// The hero must have a clan; quit and expel make sure of it.
	Clan& clan = *clanOf(realm, hero);
	// A copy, because the clan may be erased and the hero's own name for it is cleared before
	// showAnew needs it.
	const std::string name = clan.name;
	std::erase_if(clan.members, [&](const Clan::Person& person) { return person.name == hero.name; });
	// Needs hero.clan as the key, so it comes before the clearing. The reference to the clan must
	// not be used after this.
	if (clan.members.empty())
		realm.clans.erase(hero.clan);
	hero.clan.clear();
	hero.clanRank = Member;
	hero.clanSkills = {};
	if (Figure* figure = realm.figureNamed(hero.name)) {
		// Forgets the opened pages, so that a later clan isn't shown to a client that hasn't asked
		// for it.
		figure->clanPages = 0;
		realm.tellAll(*figure->place, Out(code::CLAN_MOVEOUT_MEM).i(figure->id));
	}
	showAnew(realm, name, Info | Members);
}

void quit(Realm& realm, Figure& figure, In&)
{
	if (!clanOf(realm, *figure.hero))
		return;
	// This keeps a clan from losing its master by his own wish.
	if (figure.hero->clanRank == ClanMaster)
		return notice(realm, figure, "Tộc trưởng không thể rời gia tộc.");
	leave(realm, *figure.hero);
}

/** A member below the one who asks, or nullptr. */
Hero* memberBelow(Realm& realm, const Figure& figure, const std::string& name)
{
	// Works for heroes who are away, too. The test for an empty clan name keeps two heroes without
	// clans from passing as fellows, and the strict comparison of ranks shuts out equals and
	// oneself.
	Hero* other = heroNamed(realm, name);
	const bool isBelow = other && !figure.hero->clan.empty() && other->clan == figure.hero->clan &&
						 other->clanRank < figure.hero->clanRank;
	return isBelow && leadsClan(*figure.hero) ? other : nullptr;
}

void expel(Realm& realm, Figure& figure, In& in)
{
	Hero* member = memberBelow(realm, figure, in.U());
	if (!member)
		return notice(realm, figure, "Không trục xuất được.");
	// The clan outlives the expulsion, since the one who expels stays in it.
	write(realm, *clanOf(realm, *figure.hero), *member, 1, 0);
	leave(realm, *member);
	if (const Figure* there = realm.figureNamed(member->name))
		notice(realm, *there, figure.hero->name + " đã trục xuất bạn khỏi gia tộc.");
}

void changeRank(Realm& realm, Figure& figure, In& in)
{
	Hero* member = memberBelow(realm, figure, in.U());
	const int rank = in.b();
	// ChiefElder is the highest rank to be given, so no second master can arise. Others who lead
	// may expel, but not change ranks.
	if (!member || figure.hero->clanRank != ClanMaster || rank < Member || rank > ChiefElder)
		return notice(realm, figure, "Không đổi được chức vị.");
	member->clanRank = rank;
	// The same message as on joining, so those nearby learn the new rank.
	if (const Figure* there = realm.figureNamed(member->name))
		realm.tellAll(*there->place, Out(code::CLAN_ACCEPT_INVITE).i(there->id).U(member->clan).b(rank));
	showAnew(realm, member->clan, Members);
}

void changeNotice(Realm& realm, Figure& figure, In& in)
{
	constexpr std::size_t longest = 400;
	Clan* clan = clanOf(realm, *figure.hero);
	if (!clan || !leadsClan(*figure.hero))
		return;
	clan->notice = in.U().substr(0, longest);
	// Goes to every present member whether or not the page was opened, so showAnew isn't needed.
	for (const auto& [_, other] : realm.allFigures())
		if (other->hero->clan == clan->name)
			realm.tell(*other, Out(code::CLAN_CHANGE_ALERT).U(clan->notice));
}

void giveCoins(Realm& realm, Figure& figure, In& in)
{
	Hero& hero = *figure.hero;
	Clan* clan = clanOf(realm, hero);
	const int coins = in.i();
	// Refusing zero and less matters: a negative gift would draw coins out of the clan.
	if (!clan || coins <= 0 || coins > hero.xu)
		return notice(realm, figure, "Không đóng góp được.");
	hero.xu -= coins;
	clan->coins += coins;
	// A gift of 250 adds 250 coins and 25 points for skills; below 10 coins it adds no such
	// points. The member's own count grows by the full 250.
	clan->points += coins / coinsForPoint;
	// Relies on the hero being in the list whenever he has a clan.
	std::ranges::find(clan->members, hero.name, &Clan::Person::name)->points += coins;
	write(realm, *clan, hero, 2, coins);
	realm.tell(figure, Out(code::INPUT_COIN_CLAN).i(hero.xu));
	notice(realm, figure, "Bạn đã góp " + std::to_string(coins) + " xu cho gia tộc.");
	showAnew(realm, clan->name, Info | Members);
}

void takeCoins(Realm& realm, Figure& figure, In& in)
{
	Hero& hero = *figure.hero;
	Clan* clan = clanOf(realm, hero);
	const int coins = in.i();
	// Only the master may take, and no more than there is. What members have given stays on their
	// count, so the clan's experience doesn't suffer.
	if (!clan || hero.clanRank != ClanMaster || coins <= 0 || coins > clan->coins)
		return notice(realm, figure, "Không rút được.");
	hero.xu += coins;
	clan->coins -= coins;
	write(realm, *clan, hero, 3, coins);
	realm.tell(figure, Out(code::UPDATE_OUT_CLAN).i(hero.xu).i(clan->coins));
	notice(realm, figure, "Bạn đã rút " + std::to_string(coins) + " xu của gia tộc.");
	showAnew(realm, clan->name, Info);
}

void grow(Realm& realm, Figure& figure, In&)
{
	constexpr int highest = 40;
	Clan* clan = clanOf(realm, *figure.hero);
	if (!clan || clan->level >= highest)
		return;
	// Experience is compared but not spent. Going from level 3 to 4 needs 30000 given in all, and
	// then 10000 coins from the funds.
	if (givenTo(*clan) < clan->level * upgradePrice)
		return notice(realm, figure, "Gia tộc chưa đủ kinh nghiệm: hãy cùng nhau góp quỹ.");
	// Comes last because it charges; a check behind it could fail with the coins already gone.
	if (!clanPays(realm, figure, upgradePrice))
		return;
	++clan->level;
	write(realm, *clan, *figure.hero, 5, upgradePrice);
	showAnew(realm, clan->name, Info);
}

void unlockStorage(Realm& realm, Figure& figure, In&)
{
	constexpr int most = 5;
	Clan* clan = clanOf(realm, *figure.hero);
	// clanPays stands at the end of the condition for the same reason: nothing is charged without
	// a clan or at the highest level.
	if (!clan || clan->storageLevel >= most || !clanPays(realm, figure, storagePrice))
		return;
	realm.tell(figure, Out(code::OPEN_CLAN_ITEM).b(++clan->storageLevel));
	showAnew(realm, clan->name, Info);
}

// The cell must exist. When its last piece goes, the stack is erased and all later cells move down
// by one.
void takeOne(Clan& clan, std::size_t cell)
{
	if (--clan.storage[cell].quantity == 0)
		clan.storage.erase(clan.storage.begin() + static_cast<std::ptrdiff_t>(cell));
}

/** One piece of what lies there goes to a member. */
void handOut(Realm& realm, const Figure& figure, Figure* receiver, std::size_t cell)
{
	Clan* clan = clanOf(realm, *figure.hero);
	// give comes last because it acts: it runs only when all else is in order, and only its
	// success lets the piece be taken from the storage.
	if (!clan || !leadsClan(*figure.hero) || cell >= clan->storage.size() || !receiver ||
		receiver->hero->clan != clan->name || !give(realm, *receiver, {clan->storage[cell].item, 1}))
		return notice(realm, figure, "Không gửi được vật phẩm.");
	takeOne(*clan, cell);
	showAnew(realm, clan->name, Storage);
}

void sendThing(Realm& realm, Figure& figure, In& in)
{
	// Read in a statement of its own, since the order in which arguments are evaluated isn't fixed
	// and the cell comes before the name.
	const std::size_t cell = in.ub();
	Figure* receiver = realm.figureNamed(in.U());
	handOut(realm, figure, receiver, cell);
}

/** A card is worth points for the skills of all; other things go to whoever uses them. */
void useThing(Realm& realm, Figure& figure, In& in)
{
	constexpr int card = 281, pointsOfCard = 50;
	const std::size_t cell = in.ub();
	const Stack* used = clanStack(realm, *figure.hero, cell);
	// An empty cell or a missing right ends here too, and handOut then refuses it with its notice.
	if (!used || used->item != card || !leadsClan(*figure.hero))
		return handOut(realm, figure, &figure, cell);
	Clan& clan = *clanOf(realm, *figure.hero);
	// As many points as a gift of 500 coins brings.
	clan.points += pointsOfCard;
	takeOne(clan, cell);
	notice(realm, figure, "Gia tộc có thêm 50 điểm kỹ năng.");
	showAnew(realm, clan.name, Storage);
}

void inviteToBattle(Realm& realm, Figure& figure, In&)
{
	notice(realm, figure, "Chưa đến giờ gia tộc chiến.");
}

// Ties each client code to its handler; the span from clanRows makes the table known outside.
constexpr PlayRow rows[] = {
	{code::REQUEST_CLAN_INFO, sendInfo},
	{code::REQUEST_CLAN_MEMBER, sendMembers},
	{code::REQUEST_CLAN_ITEM, sendStorage},
	{code::REQUEST_CLAN_LOG, sendLog},
	{code::CLAN_INVITE, invite},
	{code::CLAN_ACCEPT_INVITE, acceptInvitation},
	{code::CLAN_PLEASE, ask},
	{code::CLAN_ACCEPT_PLEASE, letJoin},
	{code::CLAN_OUT, quit},
	{code::CLAN_MOVEOUT_MEM, expel},
	{code::CLAN_CHANGE_TYPE, changeRank},
	{code::CLAN_CHANGE_ALERT, changeNotice},
	{code::INPUT_COIN_CLAN, giveCoins},
	{code::OUTPUT_COIN_CLAN, takeCoins},
	{code::CLAN_UP_LEVEL, grow},
	{code::OPEN_CLAN_ITEM, unlockStorage},
	{code::CLAN_SEND_ITEM, sendThing},
	{code::CLAN_USE_ITEM, useThing},
	{code::INVITE_CLANDUN, inviteToBattle},
	{code::MOI_GTC, inviteToBattle},
	{code::MOI_TATCA_GTC, inviteToBattle},
	{code::GO_GTCHIEN, inviteToBattle},
};

Clan& newClan(Realm& realm, Hero& master, const std::string& name)
{
	// Replaces a clan of the same name, so callers first check that there is none.
	Clan& clan = realm.clans[name] = {.name = name};
	clan.notice = "c1Chào mừng đến gia tộc " + name + "!";
	clan.members.push_back({master.name});
	clan.storage = {{23, 20}, {19, 5}, {281, 2}};
	clan.eggHatches = realm.schedule.now() + eggTime;
	clan.founded = realm.written("%d/%m/%Y");
	master.clan = name;
	master.clanRank = ClanMaster;
	write(realm, clan, master, 0, clan.coins);
	return clan;
}

} // namespace

// Gives nullptr when the hero's clan name is not among the clans. The pointer holds until that
// clan is erased.
Clan* clanOf(Realm& realm, const Hero& hero)
{
	const auto clan = realm.clans.find(hero.clan);
	return clan == realm.clans.end() ? nullptr : &clan->second;
}

bool leadsClan(const Hero& hero) { return hero.clanRank >= ChiefElder; }

// True means that the coins are already gone, so callers make all their other checks first. The
// faults are tested in order, and the clan is looked into only once it is known to exist.
bool clanPays(Realm& realm, const Figure& figure, int price)
{
	Clan* clan = clanOf(realm, *figure.hero);
	const char* const fault = !clan                      ? "Bạn chưa có gia tộc."
							  : !leadsClan(*figure.hero) ? "Chỉ tộc trưởng và tộc phó được dùng xu gia tộc."
							  : clan->coins < price ? "Ngân sách gia tộc không đủ."
													: nullptr;
	if (fault) {
		dialog(realm, figure, fault);
		return false;
	}
	clan->coins -= price;
	notice(realm, figure, "Gia tộc còn " + std::to_string(clan->coins) + " xu.");
	return true;
}

// The pointer leads into the storage itself, so it must not be used after takeOne, which may erase
// the stack.
const Stack* clanStack(Realm& realm, const Hero& hero, std::size_t cell)
{
	const Clan* clan = clanOf(realm, hero);
	return clan && cell < clan->storage.size() ? &clan->storage[cell] : nullptr;
}

/** Its list of members is what counts. The first one leads when nobody else does. */
void gatherClans(Realm& realm)
{
	// First clears the clan of heroes whose clan is gone or doesn't list them; the next loop
	// writes the name into all who are listed.
	for (Hero* hero : realm.accounts.allHeroesToChange()) {
		const Clan* clan = clanOf(realm, *hero);
		if (!clan || std::ranges::count(clan->members, hero->name, &Clan::Person::name) == 0)
			hero->clan.clear();
	}
	for (auto& [name, clan] : realm.clans) {
		// Comes before the rest of the loop, which follows each name to its hero without a check.
		std::erase_if(clan.members,
					  [&](const Clan::Person& person) { return !heroNamed(realm, person.name); });
		std::erase_if(clan.storage, &Stack::empty);
		for (const Clan::Person& person : clan.members)
			heroNamed(realm, person.name)->clan = name;
		const auto isMaster = [&](const Clan::Person& person) {
			return heroNamed(realm, person.name)->clanRank == ClanMaster;
		};
		if (!clan.members.empty() && std::ranges::none_of(clan.members, isMaster))
			heroNamed(realm, clan.members.front().name)->clanRank = ClanMaster;
		teachClan(realm, clan);
	}
	// Done after the loop, since erasing clans while going over them would break it.
	std::erase_if(realm.clans, [](const auto& entry) { return entry.second.members.empty(); });
}

// Levels are set, not added, so teaching the same clan again changes nothing. A skill number
// beyond the hero's list is passed over.
void teachClan(Realm& realm, const Clan& clan)
{
	for (const Clan::Person& person : clan.members)
		for (const auto& [skill, level] : clan.skills)
			if (Hero& hero = *heroNamed(realm, person.name); skill < hero.clanSkills.size())
				hero.clanSkills[skill] = level;
}

void foundOldClan(Realm& realm)
{
	const std::string name = "RừngTre";
	Hero* const master = heroNamed(realm, freeName(realm, "AnhTre"));
	// An existing clan of this name is left as it is, so calling this again founds nothing new.
	if (master && !realm.clans.contains(name))
		newClan(realm, *master, name);
}

void foundClan(Realm& realm, Figure& figure, const std::string& name)
{
	Hero& hero = *figure.hero;
	// All conditions are checked before gold is spent, and the test for the name keeps newClan
	// from replacing another clan.
	if (!hero.clan.empty() || realm.clans.contains(name) || !isSuitableName(name) ||
		hero.luong < foundingPrice)
		return dialog(realm, figure, "Không lập được gia tộc với tên này.");
	hero.spendGold(foundingPrice);
	newClan(realm, hero, name);
	realm.tell(figure, Out(code::CREATE_CLAN).U(name).i(hero.luong));
	notice(realm, figure,
		   "Bạn đã lập gia tộc " + name + ", hết " + std::to_string(foundingPrice) + " lượng.");
	realm.tellAll(*figure.place, Out(code::CLAN_ACCEPT_INVITE).i(figure.id).U(name).b(ClanMaster), &figure);
}

std::span<const PlayRow> clanRows() { return rows; }

} // namespace practice
