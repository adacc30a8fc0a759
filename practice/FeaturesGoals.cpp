/*
 * Measures what characters have reached and turns it into achievements, daily and weekly gifts,
 * and a season with a ranking. Progress is worked out from measureOf at each request; what is
 * stored is which rewards were claimed, by their position in the tables, and which badge is shown.
 * The handlers in rows first carry out a claim, if one is asked for, and then send the whole
 * screen, so the answer already shows its effect. pointsOf and claim serve both the journey and
 * the season, with board numbers keeping day, week and season apart.
 */
#include "practice/Features.h"

#include <algorithm>

/** What is reached by playing: achievements, the tasks of the day and the week, and the season. */
namespace practice {

namespace {

struct Goal {
	std::string_view name, description, metric;
	Measure measure;
	int target;

	bool isReached(const Hero& hero) const { return measureOf(hero, measure) >= target; }
};

struct Task {
	int board; ///< 1 the day, 2 the week
	Goal goal;
	int points;
};

// Nothing is added up over time: a task counts while its goal is met, so the points can fall again
// if a measure does. On board 1, level 1 and three worn pieces alone give 20 + 30 = 50.
int pointsOf(const Hero& hero, std::span<const Task> tasks, int board)
{
	int points = 0;
	for (const Task& task : tasks)
		if (task.board == board && task.goal.isReached(hero))
			points += task.points;
	return points;
}

void writeGoal(Out& out, const Hero& hero, const Goal& goal)
{
	out.U(goal.name).U(goal.description).U(goal.metric).l(measureOf(hero, goal.measure)).l(goal.target);
}

// --- Achievements ---

struct Achievement {
	int category;
	Goal goal;
	Reward reward;
	int fragments;
	std::string_view badge;
	int color;
};

// Book keeps positions in this table, so moving or removing a row would pass claims on to another
// achievement.
constexpr Achievement achievements[] = {
	{3,
	 {"Bước đầu tiên", "Có mặt ở làng Tone và bắt đầu hành trình.", "Cấp độ", Measure::Level, 1},
	 {.yen = 200},
	 1,
	 "TÂN THỦ",
	 0x2F7D5B},
	{3,
	 {"Vững bước", "Đạt cấp 10 để học những chiêu thức đầu tiên của trường phái mà bạn chọn.", "Cấp độ",
	  Measure::Level, 10},
	 {.yen = 2000, .xu = 100},
	 5,
	 "VỮNG BƯỚC",
	 0x9A6B1F},
	{4, {"Đủ bộ", "Mặc cùng lúc sáu món trang bị.", "Trang bị", Measure::Worn, 6}, {.yen = 500}, 2, "", 0},
	{4,
	 {"Bắt đầu sưu tập", "Mặc món trang bị đầu tiên.", "Trang bị", Measure::Worn, 1},
	 {.yen = 50},
	 1,
	 "",
	 0},
	{2,
	 {"Người của làng", "Hoàn thành ba nhiệm vụ của làng.", "Nhiệm vụ", Measure::Quests, 3},
	 {.xu = 300},
	 3,
	 "ĐỒNG HƯƠNG",
	 0x3A6EA5},
	{1, {"Biết võ", "Học một chiêu thức.", "Chiêu thức", Measure::Skills, 1}, {.yen = 100}, 1, "", 0},
	{2,
	 {"Có bạn đồng hành", "Kết bạn với một người chơi khác.", "Bạn bè", Measure::Friends, 1},
	 {.yen = 300},
	 1,
	 "",
	 0},
};

struct Book {
	static constexpr auto name = "achievements";
	void each(auto& kept) { kept(claimed, shown); }

	std::set<std::size_t> claimed;
	// The default is one past the last row and matches none, so no badge is worn.
	std::size_t shown = std::size(achievements); ///< whose badge is worn
};

void achievementBook(Realm& realm, Figure& figure, In& in)
{
	const Hero& hero = *figure.hero;
	Book& book = realm.memory<Book>(figure);
	const int action = in.b();
	// Only an action brings an id; for a mere look none is read. A negative id turns into a huge
	// unsigned number and fails the bound check below.
	const std::size_t id = action ? static_cast<std::size_t>(in.i()) : 0;
	if (action && id < std::size(achievements)) {
		// Action 2 wears a badge, which has to be claimed first. For action 1, give stands last in
		// the condition because it hands out the reward: it is tried only when the achievement is
		// reached and unclaimed, and the claim is noted only when it succeeds, so a failed one can
		// be repeated.
		if (action == 2 && book.claimed.contains(id))
			book.shown = id;
		else if (action == 1 && !book.claimed.contains(id) && achievements[id].goal.isReached(hero) &&
				 give(realm, figure, achievements[id].reward))
			book.claimed.insert(id);
	}
	Out out(code::MARRO_ACHIEVEMENT);
	out.b(0).s(static_cast<int>(std::size(achievements))).s(static_cast<int>(book.claimed.size())).i(0);
	for (std::size_t at = 0; at < std::size(achievements); ++at) {
		const Achievement& row = achievements[at];
		out.i(static_cast<int>(at)).b(row.category);
		writeGoal(out, hero, row.goal);
		out.z(book.claimed.contains(at)).z(book.shown == at);
		out.l(row.reward.yen).l(row.reward.xu).i(row.reward.luong).i(row.fragments).U(row.badge).i(row.color);
	}
	realm.tell(figure, std::move(out));
}

// --- The journey ---

constexpr Task journeyTasks[] = {
	{1, {"Điểm danh", "Vào làng hôm nay.", "Cấp độ", Measure::Level, 1}, 20},
	{1, {"Chuẩn bị lên đường", "Mặc ít nhất ba món trang bị.", "Trang bị", Measure::Worn, 3}, 30},
	{1, {"Luyện tập", "Hạ 30 quái trong hôm nay.", "Quái", Measure::KillsToday, 30}, 30},
	{1, {"Việc trong ngày", "Trả ba nhiệm vụ mỗi ngày.", "Nhiệm vụ", Measure::OrdersToday, 3}, 40},
	{2, {"Chăm luyện", "Hạ 300 quái trong tuần này.", "Quái", Measure::KillsThisWeek, 300}, 100},
	{2, {"Bền bỉ", "Hạ 1.000 quái trong tuần này.", "Quái", Measure::KillsThisWeek, 1000}, 100},
};

// A gift for gathering points on one board. The tasks of the day sum to 120 and those of the week
// to 200, just what the highest steps ask, so those two need every task of their board.
struct Step {
	int board, points;
	std::string_view name;
	Reward reward;
};

constexpr Step journeySteps[] = {
	{1, 20, "Quà điểm danh", {.yen = 300}},   {1, 60, "Quà chăm chỉ", {.yen = 600, .xu = 50}},
	{1, 120, "Quà trọn ngày", {.luong = 5}},  {2, 100, "Quà tuần", {.xu = 500}},
	{2, 200, "Quà trọn tuần", {.luong = 20}},
};

/** Gives what is claimed, when it is earned, and remembers it. */
void claim(Realm& realm, Figure& figure, std::set<std::size_t>& claimed, std::span<const Step> steps,
		   std::size_t id, const std::function<int(int)>& points)
{
	// The id is checked before it indexes the steps. The claim is noted together with the posting,
	// so a step pays once until newDay forgets it.
	if (id < steps.size() && !claimed.contains(id) && points(steps[id].board) >= steps[id].points) {
		claimed.insert(id);
		post(realm, figure, std::string(steps[id].name), "Phần thưởng cho những gì bạn đã làm.",
			 steps[id].reward);
	}
}

constexpr int month = 30;

/** From now to the end of the last one of so many days. */
std::int64_t secondsUntil(const Realm& realm, std::int64_t daysAfterToday)
{
	// With 100 seconds left today and 2 more days, this gives 100 + 172800 = 172900.
	return realm.secondsLeftToday() + 86400 * daysAfterToday;
}

struct Journey {
	static constexpr auto name = "journey";
	void each(auto& kept) { kept(claimed); }
	void newDay(std::int64_t before, std::int64_t today)
	{
		const bool isNewWeek = Realm::weekOf(before) != Realm::weekOf(today);
		// Steps of the day are forgotten each time, those of the week only when the week changes.
		// A position beyond the table is dropped by the first test, before it could index
		// journeySteps.
		std::erase_if(claimed, [=](std::size_t step) {
			return step >= std::size(journeySteps) || isNewWeek || journeySteps[step].board == 1;
		});
	}

	std::set<std::size_t> claimed;
};

void journey(Realm& realm, Figure& figure, In& in)
{
	const Hero& hero = *figure.hero;
	// Comes before the claims and the points are read, as both depend on the day.
	realm.beginDay(*figure.hero);
	auto& claimed = realm.memory<Journey>(figure).claimed;
	const auto points = [&](int board) { return pointsOf(hero, journeyTasks, board); };
	if (in.b() == 1)
		claim(realm, figure, claimed, std::span(journeySteps), static_cast<std::size_t>(in.i()), points);
	Out out(code::MARRO_JOURNEY);
	out.b(0).i(points(1)).i(points(2)).l(secondsUntil(realm, 0));
	std::int64_t daysOfWeek = 0;
	// Counts the days after today that still belong to this week, so it stays 0 on the last one.
	while (Realm::weekOf(realm.today() + daysOfWeek + 1) == Realm::weekOf(realm.today()))
		++daysOfWeek;
	out.l(secondsUntil(realm, daysOfWeek));
	out.s(static_cast<int>(std::size(journeyTasks)));
	int id = 0;
	for (const Task& task : journeyTasks) {
		out.i(id++).b(task.board);
		writeGoal(out, hero, task.goal);
		out.i(task.points);
	}
	out.s(static_cast<int>(std::size(journeySteps)));
	for (std::size_t at = 0; at < std::size(journeySteps); ++at) {
		const Step& step = journeySteps[at];
		const bool isClaimed = claimed.contains(at);
		out.i(static_cast<int>(at)).b(step.board).U(step.name).i(step.points).z(isClaimed);
		// The same conditions as in claim, so the screen offers just what a claim would grant.
		out.z(!isClaimed && points(step.board) >= step.points);
		out.l(step.reward.yen).l(step.reward.xu).i(step.reward.luong).i(0).U(textOf(step.reward));
	}
	realm.tell(figure, std::move(out));
}

// --- The season ---

constexpr Task seasonTasks[] = {
	{0, {"Ra mắt", "Bước vào mùa giải.", "Cấp độ", Measure::Level, 1}, 100},
	{0, {"Thợ săn", "Đạt cấp 15 trước khi mùa giải kết thúc.", "Cấp độ", Measure::Level, 15}, 400},
	{0, {"Hào phóng", "Có 100.000 Xu.", "Xu", Measure::Coins, 100000}, 500},
};
// The tasks give at most 100 + 400 + 500 = 1000, so the last step needs all of them. Claims are
// kept by position here too.
constexpr Step seasonSteps[] = {
	{0, 100, "Khởi đầu", {.yen = 1000}},
	{0, 500, "Tinh anh", {.xu = 1000}},
	{0, 1000, "Huyền thoại", {.luong = 100}},
};
struct Season {
	static constexpr auto name = "season";
	void each(auto& kept) { kept(claimed); }
	void newDay(std::int64_t before, std::int64_t today)
	{
		// Whole division numbers the seasons: day 59 gives 1 and day 60 gives 2, so the claims are
		// cleared between them. A change of day within one season leaves them alone.
		if (before / month != today / month)
			claimed.clear();
	}

	std::set<std::size_t> claimed;
};

void writeRanking(Out& out, const Realm& realm)
{
	constexpr std::size_t most = 20;
	// Ranks by the points of this moment. Characters without points are not left out, and equals
	// keep the order of allHeroes but get places of their own.
	const auto scoreOf = [](const Hero* hero) { return pointsOf(*hero, seasonTasks, 0); };
	std::vector<const Hero*> ranking = realm.accounts.allHeroes();
	std::ranges::stable_sort(ranking, std::greater(), scoreOf);
	ranking.resize(std::min(ranking.size(), most));
	out.s(static_cast<int>(ranking.size()));
	int place = 0;
	for (const Hero* hero : ranking)
		out.b(++place).U(hero->name).i(scoreOf(hero));
}

void season(Realm& realm, Figure& figure, In& in)
{
	const Hero& hero = *figure.hero;
	auto& claimed = realm.memory<Season>(figure).claimed;
	const int score = pointsOf(hero, seasonTasks, 0);
	// The season has a single board, so the function handed to claim ignores its argument and
	// returns the score computed above.
	if (in.b() == 1)
		claim(realm, figure, claimed, std::span(seasonSteps), static_cast<std::size_t>(in.i()),
			  [=](int) { return score; });
	Out out(code::MARRO_SEASON);
	// The season ends with its last day: on day 65, which is 5 days in, 30 - 1 - 5 = 24 days
	// follow today.
	out.b(0)
		.z(true)
		.i(1)
		.U("Mùa Gió Mùa")
		.U("Vượt thử thách để ghi tên lên bảng vàng.")
		.l(secondsUntil(realm, month - 1 - realm.today() % month))
		.i(score);
	out.s(static_cast<int>(std::size(seasonTasks)));
	int id = 0;
	for (const Task& task : seasonTasks) {
		out.i(id++);
		writeGoal(out, hero, task.goal);
		out.i(task.points);
	}
	out.s(static_cast<int>(std::size(seasonSteps)));
	for (std::size_t at = 0; at < std::size(seasonSteps); ++at) {
		const Step& step = seasonSteps[at];
		const bool isClaimed = claimed.contains(at);
		out.i(static_cast<int>(at)).U(step.name).i(step.points).z(isClaimed);
		// Uses the score taken before the claim, which is enough because a claim alters no points
		// directly, only the set.
		out.z(!isClaimed && score >= step.points);
		out.l(step.reward.yen).l(step.reward.xu).i(step.reward.luong).U(textOf(step.reward));
	}
	writeRanking(out, realm);
	realm.tell(figure, std::move(out));
}

constexpr PlayRow rows[] = {
	{code::MARRO_ACHIEVEMENT, achievementBook},
	{code::MARRO_JOURNEY, journey},
	{code::MARRO_SEASON, season},
};

} // namespace

std::span<const PlayRow> goalRows() { return rows; }

} // namespace practice
