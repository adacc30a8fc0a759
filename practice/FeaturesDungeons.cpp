/*
 * Runs timed boss fights, for parties and for single characters, at one round a second, and
 * answers the screens that show them. A request comes in through rows; beginning a fight spends an
 * attempt, calls begin and schedules the first round, and the rounds then schedule one another.
 * Scheduled calls carry ids and the number of the fight instead of figures, so they look
 * everything up again and drop out when another fight has begun. A raid's fight lives with the
 * party, a sanctum's in the character's memory; results go to RaidBook and Sanctum, from which the
 * rankings are drawn.
 */
#include "practice/Features.h"

#include <algorithm>

/** The raids of parties, and the sanctum where each fights alone. */
namespace practice {

namespace {

constexpr Ms betweenStrikes = 1000;

int strikeOf(const Figure& figure) { return 40 + figure.hero->attack(); }

void writeFight(Out& out, const BossFight& fight, std::size_t stages, Ms now)
{
	// Without a fight the stage is no index into the bosses, so an empty boss stands in and the
	// same fields go out as zeros. The stage is sent counted from 1, which leaves 0 for no fight.
	const Boss boss = fight.isOn() ? fight.bosses[fight.stage] : Boss{"", 0};
	out.z(fight.isOn()).b(fight.isOn() ? static_cast<int>(fight.stage) + 1 : 0);
	out.b(static_cast<int>(stages)).s(fight.isOn() ? fight.secondsLeft(now) : 0);
	out.U(boss.name).l(fight.isOn() ? fight.health : 0).l(boss.health);
}

// --- Raids ---

constexpr Boss leaders[] = {
	{"Kẻ Gác Rừng", 700}, {"Song Kiếm", 900}, {"Thợ Rối", 1100}, {"Bóng Trắng", 1300}, {"Chủ Tướng", 1600}};
constexpr Boss beasts[] = {{"Chồn Cát", 900}, {"Mèo Lửa", 1200}, {"Rùa Biển", 1500}};

struct Raid {
	Code code;
	std::span<const Boss> bosses;
	int attempts, seconds;
	bool countsDamage; ///< and tells of each strike; else the screen would come back each second
	Reward reward;
	int seals;
};
// The position here is the raid's id: the template argument in rows, the index of the party's
// fight and the index of the page in RaidBook. As those pages are kept, changing the order would
// hand the records to another raid.
constexpr Raid raids[] = {
	{code::AKATSUKI_RAID, leaders, 2, 900, false, {.yen = 5000, .xu = 500, .luong = 10}, 4},
	{code::BIJUU_RAID, beasts, 3, 600, true, {.yen = 2000, .xu = 200}, 2},
};
constexpr int fewest = 2, most = 6, lowestLevel = 1;

/** What a character has done in each raid. */
struct RaidBook {
	static constexpr auto name = "raids";
	void each(auto& kept) { kept(pages); }
	void newDay(std::int64_t, std::int64_t)
	{
		// Only the attempts belong to the day; clears, times and damage stay.
		for (Page& page : pages)
			page.attempts = 0;
	}

	struct Page {
		// best is in seconds, and 0 stands for no clear yet.
		int attempts = 0, clears = 0, best = 0;
		std::int64_t damage = 0;
		std::string party{}; ///< that was the fastest with this leader
		std::int64_t day = 0;

		void each(auto& kept) { kept(attempts, clears, best, damage, party, day); }
	};
	std::array<Page, Party::raidKinds> pages;
};

/** Those with the highest score; nobody without one. */
template <class Memory>
std::vector<const Hero*> bestOf(Realm& realm, const std::function<int(const Memory&)>& score)
{
	constexpr std::size_t most = 10;
	const auto scoreOf = [&](const Hero* hero) { return score(realm.memory<Memory>(*hero)); };
	std::vector<const Hero*> heroes = realm.accounts.allHeroes();
	// A score of 0 means no entry. It has to go before the sort, since raid scores are negative
	// and would stand below the zeros.
	std::erase_if(heroes, [&](const Hero* hero) { return scoreOf(hero) == 0; });
	std::ranges::stable_sort(heroes, std::greater(), scoreOf);
	// The min keeps resize from filling up a short list with null pointers.
	heroes.resize(std::min(heroes.size(), most));
	return heroes;
}

RaidBook::Page& pageOf(Realm& realm, const Figure& figure, std::size_t raid)
{
	return realm.memory<RaidBook>(figure).pages[raid];
}

/** The leader first; nobody without a party. */
std::vector<Figure*> membersOf(Realm& realm, int party)
{
	std::vector<Figure*> members;
	// Uses find because indexing with an unknown id would create a party.
	if (const auto found = realm.parties.find(party); found != realm.parties.end())
		for (const int id : found->second.members)
			members.push_back(realm.figure(id));
	return members;
}

void sendRaid(Realm& realm, const Figure& figure, std::size_t id)
{
	const Raid& raid = raids[id];
	const auto party = membersOf(realm, figure.party);
	const RaidBook::Page& own = pageOf(realm, figure, id);
	// realm.parties is indexed only after membersOf has found somebody in that party, so looking
	// at the screen creates no entry.
	const BossFight fight = party.empty() ? BossFight() : realm.parties[figure.party].raids[id];

	Out out(raid.code);
	out.b(0).z(true).s(lowestLevel).b(fewest).b(most).b(own.attempts).b(raid.attempts).s(raid.seconds);
	out.z(!party.empty() && party.front() == &figure);
	writeFight(out, fight, raid.bosses.size(), realm.schedule.now());
	out.i(own.best).i(own.clears);
	out.l(raid.reward.yen).l(raid.reward.xu).l(raid.reward.luong).i(raid.seals).i(25);
	out.b(static_cast<int>(party.size()));
	for (const Figure* member : party) {
		out.U(member->hero->name).s(member->hero->level());
		// Damage is an extra field of raids that count it, here and for the winners below, so the
		// layout depends on the raid.
		if (raid.countsDamage)
			out.l(pageOf(realm, *member, id).damage);
	}
	// Negating the time puts the fastest first: 95 seconds give -95, which stands before -120.
	// finishRaid names a party only on its leader's page, so members who did not lead do not
	// appear.
	const auto winners = bestOf<RaidBook>(realm, [id](const RaidBook& book) {
		const RaidBook::Page& page = book.pages[id];
		return page.party.empty() ? 0 : -page.best;
	});
	out.b(static_cast<int>(winners.size()));
	for (const Hero* leader : winners) {
		const RaidBook::Page& page = realm.memory<RaidBook>(*leader).pages[id];
		out.U(leader->name).U(page.party).i(page.best);
		if (raid.countsDamage)
			out.l(page.damage);
		// The day goes out as an offset from today: kept on day 100 and read on day 103, it is -3.
		out.U(realm.written("%d/%m/%Y", page.day - realm.today()));
	}
	realm.tell(figure, std::move(out));
}

void finishRaid(Realm& realm, const std::vector<Figure*>& party, std::size_t id, int seconds)
{
	std::string names;
	for (const Figure* member : party)
		names += (names.empty() ? "" : ", ") + member->hero->name;
	for (const Figure* member : party) {
		RaidBook::Page& page = pageOf(realm, *member, id);
		page.clears++;
		// Has to compare before page.best changes below, or no time would look faster. With a best
		// of 300, a clear in 280 seconds renews the names and the day, and one in 310 leaves them.
		if (member == party.front() && (page.party.empty() || seconds < page.best)) {
			page.party = names;
			page.day = realm.today();
		}
		// The first clear is taken as it is, because the initial 0 would win against any time.
		page.best = page.best > 0 ? std::min(page.best, seconds) : seconds;
		post(realm, *member, "Thắng đại chiến", "Cả đội đã đánh bại mọi đối thủ.", raids[id].reward);
		addSpoils(realm, *member, raids[id].seals);
	}
}

void strikeInRaid(Realm& realm, int partyId, std::size_t id, int number)
{
	const auto party = membersOf(realm, partyId);
	if (party.empty())
		return;
	BossFight& fight = realm.parties[partyId].raids[id];
	if (!fight.isOn() || fight.number != number)
		return;
	// The last boss may fall in the middle of a round; members after that neither strike nor have
	// damage counted.
	for (const Figure* member : party)
		if (fight.isOn()) {
			pageOf(realm, *member, id).damage += strikeOf(*member);
			fight.takes(strikeOf(*member));
		}
	const Ms now = realm.schedule.now();
	// Victory is looked at before the clock, so a last boss that falls in the very round that
	// reaches the end still counts. The fight was on at the start of the round, so only the
	// strikes can have ended it.
	if (!fight.isOn())
		finishRaid(realm, party, id, static_cast<int>((now - fight.began) / 1000));
	else if (now >= fight.end)
		fight.stop();
	// The end is shown in every raid, since no later round would tell of it.
	if (raids[id].countsDamage || !fight.isOn())
		for (const Figure* member : party)
			sendRaid(realm, *member, id);
	// After the end this schedules one more call, which finds the fight off and breaks the chain.
	realm.schedule.in(betweenStrikes, [=, &realm] { strikeInRaid(realm, partyId, id, number); });
}

void startRaid(Realm& realm, Figure& figure, std::size_t id)
{
	const auto party = membersOf(realm, figure.party);
	const auto hasAttempt = [&](const Figure* member) {
		return pageOf(realm, *member, id).attempts < raids[id].attempts;
	};
	// The size is tested first, because an empty party has no front.
	if (party.size() < fewest || party.front() != &figure)
		return dialog(realm, figure, "Cần đội trưởng và ít nhất hai người.");
	if (!std::ranges::all_of(party, hasAttempt))
		return dialog(realm, figure, "Có người đã hết lượt.");
	BossFight& fight = realm.parties[figure.party].raids[id];
	// Stands before the attempts are counted, so a second start during a fight costs nobody
	// anything.
	if (fight.isOn())
		return;
	for (const Figure* member : party) {
		pageOf(realm, *member, id).attempts++;
		pageOf(realm, *member, id).damage = 0;
	}
	fight.begin(raids[id].bosses, realm.schedule.now(), raids[id].seconds);
	// The number is read after begin, so it is that of the new fight. strikeInRaid compares it and
	// so ignores rounds left over from an earlier one.
	realm.schedule.in(betweenStrikes, [=, &realm, party = figure.party, number = fight.number] {
		strikeInRaid(realm, party, id, number);
	});
}

/** What the leader begins or gives up concerns all. */
template <std::size_t id>
void raid(Realm& realm, Figure& figure, In& in)
{
	const int action = in.b();
	const auto party = membersOf(realm, figure.party);
	const bool leads = !party.empty() && party.front() == &figure;
	if (action == 1)
		startRaid(realm, figure, id);
	// The leader stops the fight for all, while anyone else just leaves the party. Attempts
	// already counted stay spent.
	if (action == 2 && leads)
		realm.parties[figure.party].raids[id].stop();
	else if (action == 2)
		leaveParty(realm, figure);
	if (action == 0 || !leads)
		return sendRaid(realm, figure, id);
	for (const Figure* member : party)
		sendRaid(realm, *member, id);
}

// --- The sanctum ---

constexpr Boss floorBosses[] = {
	{"Hang Đá Xanh", 200}, {"Suối Ngầm", 260},  {"Vườn Nấm", 330}, {"Cầu Dây", 410},   {"Động Dơi", 500},
	{"Phòng Pha Lê", 600}, {"Giếng Vọng", 720}, {"Lò Nham", 850},  {"Tháp Gió", 1000}, {"Ngai Ngọc", 1200},
};
constexpr int exchangedGems[] = {18, 148, 149};
constexpr int gemPrice = 10, sanctumSeconds = 300, sanctumAttempts = 3;

// Floors count from 0 here: the first gives 2, the tenth 11, and all ten together 65.
int fragmentsOf(std::size_t floor) { return 2 + static_cast<int>(floor); }

struct Sanctum {
	static constexpr auto name = "sanctum";
	// The fight is not in this list, so a run in progress is not part of what is kept.
	void each(auto& kept) { kept(attempts, highest, seconds, fragments); }
	void newDay(std::int64_t, std::int64_t) { attempts = 0; }

	BossFight fight;
	int attempts = 0, highest = 0, seconds = 0;
	std::int64_t fragments = 0;
};

constexpr std::size_t chestEvery = 5; // floors

/** What a run has brought. */
void endRun(Realm& realm, const Figure& figure, BossFight& fight)
{
	// This sum is only for the message, as strikeInSanctum has already credited each floor. After
	// 7 floors it tells of 2 + 3 + ... + 8 = 35 fragments and 7 / 5 = 1 chest. The stage is read
	// before stop for this reason.
	int fragments = 0;
	for (std::size_t floor = 0; floor < fight.stage; ++floor)
		fragments += fragmentsOf(floor);
	std::string text = "Bí Cảnh Ngọc: qua " + std::to_string(fight.stage) + " tầng, nhận " +
					   std::to_string(fragments) + " Mảnh Ngọc";
	if (const std::size_t chests = fight.stage / chestEvery; chests > 0)
		text += " và " + std::to_string(chests) + " rương";
	notice(realm, figure, text + ".");
	fight.stop();
}

/** A run that was over while nobody was there ends now. */
Sanctum& sanctumOf(Realm& realm, const Figure& figure)
{
	Sanctum& own = realm.memory<Sanctum>(figure);
	// strikeInSanctum gives up on an absent character once the end has come and leaves the fight
	// on; it is closed here at the next request.
	if (own.fight.isOn() && realm.schedule.now() > own.fight.end)
		endRun(realm, figure, own.fight);
	return own;
}

void sendSanctum(Realm& realm, const Figure& figure)
{
	const Sanctum& sanctum = sanctumOf(realm, figure);
	Out out(code::GEM_SANCTUM);
	out.b(0).z(true).s(lowestLevel).b(sanctum.attempts).b(sanctumAttempts).s(sanctumSeconds);
	out.l(sanctum.fragments).i(gemPrice);
	writeFight(out, sanctum.fight, std::size(floorBosses), realm.schedule.now());
	out.b(static_cast<int>(std::size(floorBosses)));
	for (std::size_t floor = 0; floor < std::size(floorBosses); ++floor)
		out.b(static_cast<int>(floor) + 1)
			.U(floorBosses[floor].name)
			.s(-1)
			.l(floorBosses[floor].health)
			.i(fragmentsOf(floor))
			.z(true);
	out.b(static_cast<int>(std::size(exchangedGems)));
	for (const int gem : exchangedGems)
		out.s(gem);
	// A floor weighs as much as the full time of a run, so height comes first and time decides
	// between equals: 5 floors in 290 seconds give 1210, 4 floors in 100 seconds only 1100.
	const auto climbers = bestOf<Sanctum>(
		realm, [](const Sanctum& each) { return each.highest * sanctumSeconds - each.seconds; });
	out.b(static_cast<int>(climbers.size()));
	for (const Hero* climber : climbers) {
		const Sanctum& best = realm.memory<Sanctum>(*climber);
		out.U(climber->name).b(best.highest).i(best.seconds).U("");
	}
	realm.tell(figure, std::move(out));
}

/** Whoever has lost the line goes on afterwards. */
void strikeInSanctum(Realm& realm, int figureId, int number, Ms end)
{
	const Ms now = realm.schedule.now();
	// The end travels with the call, because the fight that holds it is reached through the
	// figure, which may be absent.
	const auto goOn = [=, &realm] { strikeInSanctum(realm, figureId, number, end); };
	Figure* figure = realm.figure(figureId);
	// The clock runs on during an absence, but no strike falls until the figure is back.
	if (!figure && now < end)
		realm.schedule.in(betweenStrikes, goOn);
	if (!figure)
		return;
	Sanctum& sanctum = realm.memory<Sanctum>(*figure);
	BossFight& fight = sanctum.fight;
	if (!fight.isOn() || fight.number != number)
		return;
	// The floor is read before the strike, since takes may move the stage on.
	if (const std::size_t floor = fight.stage; fight.takes(strikeOf(*figure))) {
		sanctum.fragments += fragmentsOf(floor);
		figure->hero->deeds.chests += (floor + 1) % chestEvery == 0;
		// The time is noted only together with a new height. With a highest of 3, floor index 3
		// makes it 4, while index 2 changes nothing.
		if (static_cast<int>(floor) >= sanctum.highest) {
			sanctum.highest = static_cast<int>(floor) + 1;
			sanctum.seconds = static_cast<int>((now - fight.began) / 1000);
		}
	}
	// The fight was on before this strike, so being off now means that the last boss fell. This
	// must precede endRun, which also stops runs that ran out of time.
	if (!fight.isOn())
		questProgress(realm, *figure, Win, 0);
	if (!fight.isOn() || now >= end) {
		endRun(realm, *figure, fight);
		return sendSanctum(realm, *figure);
	}
	realm.schedule.in(betweenStrikes, goOn);
}

void exchange(Realm& realm, Figure& figure, std::int64_t& fragments, int gem)
{
	if (std::ranges::find(exchangedGems, gem) == std::end(exchangedGems) || fragments < gemPrice)
		return dialog(realm, figure, "Bạn chưa đủ Mảnh Ngọc.");
	// Payment follows only when the gem found room. fragments refers to the character's own count,
	// so this changes it directly.
	if (give(realm, figure, Stack{.item = gem, .quantity = 1, .upgrade = 1, .locked = true}))
		fragments -= gemPrice;
	else
		dialog(realm, figure, "Hành trang đã đầy.");
}

void sanctum(Realm& realm, Figure& figure, In& in)
{
	// Closing an overdue run first lets the same request begin a new one.
	Sanctum& own = sanctumOf(realm, figure);
	switch (in.b()) {
	case 1:
		if (own.fight.isOn() || own.attempts >= sanctumAttempts)
			break;
		own.attempts++;
		own.fight.begin(floorBosses, realm.schedule.now(), sanctumSeconds);
		realm.schedule.in(betweenStrikes, [&realm, id = figure.id, number = own.fight.number,
										   end = own.fight.end] { strikeInSanctum(realm, id, number, end); });
		break;
	case 2:
		if (own.fight.isOn())
			endRun(realm, figure, own.fight);
		break;
	case 3: exchange(realm, figure, own.fragments, in.s()); break;
	}
	sendSanctum(realm, figure);
}

constexpr PlayRow rows[] = {
	{code::AKATSUKI_RAID, raid<0>},
	{code::BIJUU_RAID, raid<1>},
	{code::GEM_SANCTUM, sanctum},
};

} // namespace

int sanctumsLeft(Realm& realm, const Figure& figure)
{
	return std::max(0, sanctumAttempts - realm.memory<Sanctum>(figure).attempts);
}

void reviewSanctum(Realm& realm, const Figure& figure)
{
	constexpr int pointsOfFloor = 10, alone = 0;
	const Sanctum& sanctum = realm.memory<Sanctum>(figure);
	// Ten points a floor: a highest of 7 is sent as 70.
	realm.tell(figure, Out(code::REVIEW_PB)
						   .s(sanctum.highest * pointsOfFloor)
						   .s(sanctum.seconds)
						   .b(alone)
						   .s(figure.hero->deeds.chests));
}

void showSanctum(Realm& realm, Figure& figure) { sendSanctum(realm, figure); }

std::span<const PlayRow> dungeonRows() { return rows; }

} // namespace practice
