/*
 * Works out ranks and percentage bonuses from a character's deeds, clan and worn gems, shows them
 * on screens, and runs a daily quiz. Realm, rank, VIP level and active seals are not stored:
 * rungOf, vipLevel and isActive derive them at each call, and the screens share these helpers with
 * the public bonus functions, so both agree. The clan works otherwise: members bring it points,
 * raise spends them on skills, and clanBonus reads the levels from the character's own clanSkills.
 * ClanTasks and Quiz remember what may count only once, until newDay opens it again.
 */
#include "practice/Features.h"

#include <algorithm>

/** How a character grows with the years: its realms and ranks, its clan, its gems, and what it knows. */
namespace practice {

namespace {

// --- Chakra, reputation and VIP ---

/** Minutes of play, leaders that have fallen, and fame. */
struct Rung {
	std::string_view name;
	std::int64_t minutes, leaders, fame;

	bool isReached(const Deeds& deeds) const
	{
		// All three conditions must hold together. Minutes are whole ones, so 119999 ms count as
		// 1.
		return deeds.playedMs / 60000 >= minutes && deeds.leaders >= leaders && deeds.fame >= fame;
	}
};
// The first rung must ask for nothing, so that rungOf gives at least 0, which callers use as an
// index. The rungs have to rise, because the search ends at the first one not reached.
constexpr Rung realms[] = {
	{"Khai Mở", 0, 0, 0}, {"Tụ Khí", 60, 1, 50}, {"Luyện Thể", 600, 10, 300}, {"Hoá Cảnh", 6000, 50, 1500}};
constexpr Rung ranks[] = {{"Vô Danh", 0, 0, 0}, {"Có Tiếng", 0, 0, 100}, {"Lừng Danh", 0, 0, 1000}};

constexpr int vipGold[] = {50, 150, 400, 1000, 2500}; ///< for each level, from the first

/** The last one before the first that is not reached. */
int rungOf(std::span<const Rung> ladder, const Deeds& deeds)
{
	// With 700 minutes, 12 leaders and a fame of 200, the realm at index 2 fails on fame, so the
	// result is 1. When all are reached, the search returns the end and the result is the last
	// rung.
	const auto above = std::ranges::find_if(ladder, [&](const Rung& rung) { return !rung.isReached(deeds); });
	return static_cast<int>(above - ladder.begin()) - 1;
}

void progression(Realm& realm, Figure& figure, In&)
{
	// Comes before the deeds are read, because the time of play decides the realm and is shown as
	// well.
	realm.countTime(figure);
	const Hero& hero = *figure.hero;
	const std::int64_t reputation = hero.deeds.fame;
	const int chakra = rungOf(realms, hero.deeds), rank = rungOf(ranks, hero.deeds);

	Out out(code::PLAYER_PROGRESSION);
	out.b(0).b(chakra).U(realms[chakra].name);
	// Bonuses are counted in units of percent; dividing gives the screen whole percents.
	for (const Bonus bonus : {Bonus::Health, Bonus::Chakra, Bonus::Experience})
		out.s(chakraBonus(hero, bonus) / percent);
	out.l(hero.deeds.playedMs / 1000).l(hero.deeds.leaders);
	// On the highest rung there is no next row to index, so only the flag is sent. The rank and
	// the VIP level below do the same.
	const bool hasNextRealm = chakra + 1 < static_cast<int>(std::size(realms));
	out.z(hasNextRealm);
	if (hasNextRealm)
		out.U(realms[chakra + 1].name)
			.l(realms[chakra + 1].minutes)
			.l(realms[chakra + 1].leaders)
			.l(realms[chakra + 1].fame);
	out.b(rank).U(ranks[rank].name).l(reputation).l(reputation);
	const bool hasNextRank = rank + 1 < static_cast<int>(std::size(ranks));
	out.z(hasNextRank);
	if (hasNextRank)
		out.U(ranks[rank + 1].name).l(ranks[rank + 1].fame);
	constexpr int noMore = 0, noExpiry = 0;
	const int vip = vipLevel(hero);
	out.b(vip).U(vipName(vip)).s(vipBonus(hero, Bonus::Experience) / percent);
	out.s(noMore).s(noMore).s(noMore).z(false).l(noExpiry).l(hero.deeds.gold);
	const bool hasNextVip = vip < static_cast<int>(std::size(vipGold));
	out.z(hasNextVip);
	// The level is also the position of the next threshold: at level 3 this sends vipGold[3],
	// which is 1000.
	if (hasNextVip)
		out.U(vipName(vip + 1)).l(vipGold[vip]);
	realm.tell(figure, std::move(out));
}

// --- The clan ---

struct Task {
	int period; ///< 1 the day, 2 the week
	std::string_view name, description, metric;
	Measure measure;
	int target, reward;
};
constexpr Task tasks[] = {
	{1, "Điểm danh gia tộc", "Có mặt ở làng hôm nay.", "Cấp độ", Measure::Level, 1, 10},
	{1, "Góp quỹ", "Giữ 5.000 Xu để sẵn sàng góp quỹ.", "Xu", Measure::Coins, 5000, 25},
	{1, "Chỉnh tề", "Mặc ít nhất ba món trang bị.", "Trang bị", Measure::Worn, 3, 15},
	{2, "Kết giao", "Kết bạn với hai người chơi.", "Bạn bè", Measure::Friends, 2, 60},
	{2, "Rèn luyện", "Đạt cấp 20 trong tuần.", "Cấp độ", Measure::Level, 20, 120},
};

struct Skill {
	std::string_view name, description;
	int bonus, coins, points;
};
constexpr Skill skills[] = {
	{"Thân Thể", "Tăng HP cho cả gia tộc", 2, 1000, 40},
	{"Trí Lực", "Tăng MP cho cả gia tộc", 2, 1000, 40},
	{"Chiến Ý", "Tăng sát thương", 1, 3000, 90},
	{"Học Hỏi", "Tăng kinh nghiệm nhận được", 1, 2500, 70},
};
constexpr int highestSkill = 10;

/** What the clan has been given points for, by each of its members. */
struct ClanTasks {
	static constexpr auto name = "clan-tasks";
	void each(auto& kept) { kept(done); }
	void newDay(std::int64_t before, std::int64_t today)
	{
		const bool isNewWeek = Realm::weekOf(before) != Realm::weekOf(today);
		// Tasks of the day can pay again each new day, weekly ones only in a new week. Positions
		// outside the table are dropped before they could index tasks.
		std::erase_if(done, [=](std::size_t task) {
			return task >= std::size(tasks) || isNewWeek || tasks[task].period == 1;
		});
	}

	std::set<std::size_t> done;
};

void bringPoints(Realm& realm, const Figure& figure, Clan& clan)
{
	auto& done = realm.memory<ClanTasks>(figure).done;
	// The insertion stands last, so a task is marked only once its goal is met, and its result
	// tells whether it was new. Repeated requests thus pay once in a period for each member. The
	// goals are only measured: the coins that a task asks for are not taken.
	for (std::size_t at = 0; at < std::size(tasks); ++at)
		if (measureOf(*figure.hero, tasks[at].measure) >= tasks[at].target && done.insert(at).second)
			clan.points += tasks[at].reward;
}

int levelOf(const Clan& clan, std::size_t skill)
{
	// A skill that was never raised has no entry and counts as level 0; looking it up adds none.
	const auto known = clan.skills.find(skill);
	return known == clan.skills.end() ? 0 : known->second;
}

bool canRaise(const Clan& clan, std::size_t skill)
{
	// The price grows with the level to be reached: the third skill from 3 to 4 costs 4 * 3000 =
	// 12000 coins and 4 * 90 = 360 points.
	const int next = levelOf(clan, skill) + 1;
	return next <= highestSkill && clan.coins >= next * skills[skill].coins &&
		   clan.points >= next * skills[skill].points;
}

void raise(Clan& clan, std::size_t skill)
{
	// Tests nothing, so canRaise must have agreed before. The level is raised first, which makes
	// next the same number as there and the price the one that was tested. A skill without an
	// entry starts from 0.
	const int next = ++clan.skills[skill];
	clan.coins -= next * skills[skill].coins;
	clan.points -= next * skills[skill].points;
}

void clanProgression(Realm& realm, Figure& figure, In& in)
{
	const Hero& hero = *figure.hero;
	Clan* const clan = clanOf(realm, hero);
	if (!clan)
		return realm.tell(figure, Out(code::CLAN_PROGRESSION).b(0).z(false));
	if (in.b() == 1) {
		const auto skill = static_cast<std::size_t>(in.i());
		// The bound check stands before canRaise, which indexes skills. Whatever fails, the
		// leader's role included, leads to the same message.
		if (leadsClan(hero) && skill < std::size(skills) && canRaise(*clan, skill)) {
			raise(*clan, skill);
			// The bonus of a member comes from clanSkills and not from the clan's own map, so
			// teachClan follows each raise.
			teachClan(realm, *clan);
			sendSkills(realm, figure);
		} else {
			dialog(realm, figure, "Quỹ gia tộc chưa đủ.");
		}
	}
	// Comes after the raise, so points brought now can be spent from the next request on, and
	// before the clan's points are sent.
	bringPoints(realm, figure, *clan);
	// Relies on the hero being listed by name among the members of the clan.
	const int given = std::ranges::find(clan->members, hero.name, &Clan::Person::name)->points;
	Out out(code::CLAN_PROGRESSION);
	out.b(0).z(true).U(clan->name).b(clan->level).l(clan->coins).l(given).l(given).l(clan->points);
	out.s(static_cast<int>(std::size(tasks)));
	int id = 0;
	for (const Task& task : tasks)
		out.i(id++)
			.b(task.period)
			.U(task.name)
			.U(task.description)
			.U(task.metric)
			.l(measureOf(hero, task.measure))
			.l(task.target)
			.i(task.reward);
	out.z(leadsClan(hero)).s(static_cast<int>(std::size(skills)));
	for (std::size_t at = 0; at < std::size(skills); ++at) {
		const auto& [name, description, bonus, coins, points] = skills[at];
		const int level = levelOf(*clan, at), next = level + 1;
		out.i(static_cast<int>(at)).U(name).U(description).b(level).b(highestSkill).i(bonus);
		out.l(next * coins).l(next * points).z(leadsClan(hero) && canRaise(*clan, at));
	}
	realm.tell(figure, std::move(out));
}

// --- Gems ---

struct Gem {
	int item, level;
};

/** Their kinds in the order in which seals count them; the first has no item here, and no seal asks for it.
 */
constexpr int gemKinds[] = {-1, 18, 149, 148};

struct Seal {
	std::string_view name;
	int level;
	// Counts by position in gemKinds: {0, 2, 0, 1} asks for two gems of item 18 and one of item
	// 148.
	std::array<int, 4> required;
	Gains gains;
	int color;
};
constexpr Seal seals[] = {
	{"Ấn Sương Mai", 1, {0, 1, 1, 0}, {150, 100, 0, 0, 0}, 0x48CFFF},
	{"Ấn Lửa Rừng", 2, {0, 2, 0, 1}, {0, 0, 225, 3, 0}, 0xE8673C},
	{"Ấn Trường Thành", 5, {0, 2, 2, 2}, {500, 500, 300, 5, 10}, 0xF2BC2E},
};

constexpr int sockets = 1; ///< of each piece

std::vector<Gem> gemsIn(std::span<const Stack> worn)
{
	std::vector<Gem> gems;
	// A negative gem marks a piece without one. Leaving it out also keeps the -1 in gemKinds from
	// matching anything.
	for (const Stack& stack : worn)
		if (!stack.empty() && stack.gem >= 0)
			gems.push_back({stack.gem, stack.gemLevel});
	return gems;
}

/** The second set only waits. */
std::span<const Stack> wornBy(const Hero& hero) { return std::span(hero.worn).first(wornSlots); }

bool isActive(const Seal& seal, const std::vector<Gem>& gems)
{
	// A gem above the seal's level counts too, so one of level 5 serves seals of level 1, 2 and 5.
	// Gems are not used up, and the same ones may hold several seals active. A kind with 0
	// required passes, since no count is below 0.
	for (std::size_t kind = 0; kind < std::size(gemKinds); ++kind)
		if (std::ranges::count_if(gems, [&](const Gem& gem) {
				return gem.item == gemKinds[kind] && gem.level >= seal.level;
			}) < seal.required[kind])
			return false;
	return true;
}

void inscription(Realm& realm, Figure& figure, In&)
{
	const auto worn = wornBy(*figure.hero);
	const auto all = gemsIn(worn);
	Out out(code::GEM_INSCRIPTION);
	out.b(0).z(true).b(0).b(0).b(0);
	// Has to equal the number of pieces written by the loop, which is why both pass over empty
	// slots.
	out.b(static_cast<int>(std::ranges::count_if(worn, std::not_fn(&Stack::empty))));
	for (const Stack& stack : worn) {
		if (stack.empty())
			continue;
		// A span of one stack lets gemsIn look at this piece alone.
		const auto gems = gemsIn(std::span(&stack, 1));
		out.b(stack.row().type).s(stack.item).b(stack.upgrade).b(sockets).b(static_cast<int>(gems.size()));
		for (const Gem& gem : gems)
			out.s(gem.item).b(gem.level);
	}
	out.b(static_cast<int>(std::size(seals)));
	int id = 0;
	for (const Seal& seal : seals) {
		out.s(id++).U(seal.name).b(seal.level);
		for (const int count : seal.required)
			out.b(count);
		seal.gains.write(out);
		out.i(seal.color).z(isActive(seal, all)).z(true);
	}
	realm.tell(figure, std::move(out));
}

// --- The quiz ---

struct Question {
	std::string_view text;
	std::array<std::string_view, 3> choices;
	int right;
};
constexpr Question questions[] = {
	{"Người mới bắt đầu hành trình ở đâu?", {"Làng Tone", "Bãi Cát Trắng", "Hang Đá Lạnh"}, 0},
	{"Món nào giúp hồi máu khi đang chiến đấu?", {"Giày", "Bình máu", "Ngọc bội"}, 1},
	{"Một nhóm có nhiều nhất mấy người?", {"Ba", "Bốn", "Sáu"}, 2},
	{"Hồng ngọc được khảm vào đâu để tăng sức tấn công?", {"Áo", "Vũ khí", "Nhẫn"}, 1},
	{"Quà thưởng của ngày được gửi đến đâu?", {"Hộp thư", "Rương", "Chợ"}, 0},
};
constexpr int passed = 4;

struct Quiz {
	static constexpr auto name = "quiz";
	void each(auto& kept) { kept(answered, right); }
	void newDay(std::int64_t, std::int64_t) { *this = {}; }

	int answered = 0, right = 0;
};

void quiz(Realm& realm, Figure& figure, In& in)
{
	constexpr auto count = static_cast<int>(std::size(questions));
	Quiz& today = realm.memory<Quiz>(figure);
	if (in.b() == 1) {
		const int question = in.b(), option = in.b();
		// answered is also the index of the open question, so an answer sent twice or out of turn
		// is ignored.
		if (question == today.answered && question < count) {
			// Counting up first makes the last answer reach count. That happens once a day, as no
			// further question is accepted, and so the reward is posted at most once.
			today.answered++;
			today.right += option == questions[question].right;
			if (today.answered == count && today.right >= passed)
				post(realm, figure, "Đố vui", "Bạn đã trả lời đúng phần lớn câu hỏi.", {.yen = 1500});
		}
	}
	const bool isDone = today.answered == count;
	Out out(code::MARRO_QUIZ);
	// When the quiz is over, -1 takes the place of the open question, and no text follows.
	out.b(0).i(0).b(today.answered).b(today.right).b(count).b(isDone ? -1 : today.answered);
	out.z(isDone && today.right >= passed);
	if (!isDone) {
		const Question& open = questions[today.answered];
		out.U(open.text).b(static_cast<int>(open.choices.size()));
		for (const std::string_view choice : open.choices)
			out.U(choice);
	}
	realm.tell(figure, std::move(out));
}

constexpr PlayRow rows[] = {
	{code::PLAYER_PROGRESSION, progression},
	{code::CLAN_PROGRESSION, clanProgression},
	{code::GEM_INSCRIPTION, inscription},
	{code::MARRO_QUIZ, quiz},
};

} // namespace

void tellRank(Realm& realm, const Figure& figure)
{
	// progression sends the same code with a first byte of 0; the 1 here marks this shorter form,
	// which carries the figure's id.
	constexpr int look = 1;
	const Deeds& deeds = figure.hero->deeds;
	const int rank = rungOf(ranks, deeds), vip = vipLevel(*figure.hero);
	realm.tell(figure, Out(code::PLAYER_PROGRESSION)
						   .b(look)
						   .i(figure.id)
						   .b(rungOf(realms, deeds))
						   .b(rank)
						   .U(ranks[rank].name)
						   .b(vip)
						   .U(vipName(vip)));
}

void gainFame(Realm& realm, Figure& figure, int fame)
{
	// Fame counts on both ladders, so the realm and the rank may rise at once; both are worked out
	// again in tellRank.
	figure.hero->deeds.fame += fame;
	tellRank(realm, figure);
}

int vipLevel(const Hero& hero)
{
	// The thresholds rise, so the number of those met is the level: 500 gold meets 50, 150 and
	// 400, which makes 3.
	return static_cast<int>(
		std::ranges::count_if(vipGold, [&](int needed) { return hero.deeds.gold >= needed; }));
}

std::string vipName(int level) { return level > 0 ? "VIP " + std::to_string(level) : "Thường"; }

int vipBonus(const Hero& hero, Bonus bonus)
{
	constexpr int eachLevel = 2 * percent;
	// Level 3 gives 3 * 2 = 6 percent of experience, and other bonuses get nothing from it.
	return bonus == Bonus::Experience ? vipLevel(hero) * eachLevel : 0;
}

int chakraBonus(const Hero& hero, Bonus bonus)
{
	// The lowest realm is 0 and gives nothing; realm 2 gives 4 percent of health and 2 percent
	// each of chakra and experience.
	const int rung = rungOf(realms, hero.deeds);
	switch (bonus) {
	case Bonus::Health: return 2 * rung * percent;
	case Bonus::Chakra:
	case Bonus::Experience: return rung * percent;
	default: return 0;
	}
}

int clanBonus(const Hero& hero, Bonus bonus)
{
	// Tied by position to skills and clanSkills, so the three must keep one order. Level 4 of the
	// third skill adds 4 * 1 percent of damage.
	constexpr Bonus taught[] = {Bonus::Health, Bonus::Chakra, Bonus::Damage, Bonus::Experience};
	int sum = 0;
	for (std::size_t skill = 0; skill < std::size(taught); ++skill)
		if (taught[skill] == bonus)
			sum += hero.clanSkills[skill] * skills[skill].bonus * percent;
	return sum;
}

int sealBonus(const Hero& hero, Bonus bonus)
{
	const auto gems = gemsIn(wornBy(hero));
	int sum = 0;
	// The gains of all active seals add up. Without gems the seals are not even tested.
	for (const Seal& seal : seals)
		if (!gems.empty() && isActive(seal, gems))
			sum += seal.gains.of(bonus);
	return sum;
}

std::span<const PlayRow> progressRows() { return rows; }

} // namespace practice
