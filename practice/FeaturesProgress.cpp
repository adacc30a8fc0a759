#include "practice/Features.h"

#include <algorithm>

/** How a character grows with the years: its realms and ranks, its clan, its gems, and what it knows. */
namespace practice {

namespace {

// --- Chakra, reputation and VIP ---

struct Rung {
	std::string_view name;
	int needed;
};
constexpr Rung realms[] = {{"Khai Mở", 0}, {"Tụ Khí", 30}, {"Luyện Thể", 600}, {"Hoá Cảnh", 6000}};
constexpr Rung ranks[] = {{"Vô Danh", 0}, {"Có Tiếng", 50}, {"Lừng Danh", 500}};

int rungOf(std::span<const Rung> ladder, std::int64_t amount)
{
	const auto above = std::ranges::find_if(ladder, [=](const Rung& rung) { return rung.needed > amount; });
	return static_cast<int>(above - ladder.begin()) - 1;
}

void progression(Realm& realm, Figure& figure, In&)
{
	constexpr int vipLevel = 1;
	constexpr std::int64_t minutes = 45, leaders = 3, noExpiry = 0;
	const std::int64_t reputation = 20 * figure.hero->level() + 40;
	const int chakra = rungOf(realms, minutes), rank = rungOf(ranks, reputation);

	Out out(code::PLAYER_PROGRESSION);
	out.b(0).b(chakra).U(realms[chakra].name).s(2 + chakra).s(1 + chakra).s(5);
	out.l(60 * minutes).l(leaders);
	const bool hasNextRealm = chakra + 1 < static_cast<int>(std::size(realms));
	out.z(hasNextRealm);
	if (hasNextRealm)
		out.U(realms[chakra + 1].name).l(realms[chakra + 1].needed).l(10).l(200);
	out.b(rank).U(ranks[rank].name).l(reputation).l(reputation / 2);
	const bool hasNextRank = rank + 1 < static_cast<int>(std::size(ranks));
	out.z(hasNextRank);
	if (hasNextRank)
		out.U(ranks[rank + 1].name).l(ranks[rank + 1].needed);
	out.b(vipLevel).U("VIP 1").s(10).s(2).s(1).s(20).z(true).l(noExpiry);
	out.l(120'000).z(true).U("VIP 2").l(500'000);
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

int levelOf(const Clan& clan, std::size_t skill)
{
	const auto known = clan.skills.find(skill);
	return known == clan.skills.end() ? 0 : known->second;
}

bool canRaise(const Clan& clan, std::size_t skill)
{
	const int next = levelOf(clan, skill) + 1;
	return next <= highestSkill && clan.coins >= next * skills[skill].coins &&
		   clan.points >= next * skills[skill].points;
}

void raise(Clan& clan, std::size_t skill)
{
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
		if (leadsClan(hero) && skill < std::size(skills) && canRaise(*clan, skill))
			raise(*clan, skill);
		else
			dialog(realm, figure, "Quỹ gia tộc chưa đủ.");
	}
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

/** Their kinds in the order in which seals count them; the first has no item here. */
constexpr int gemKinds[] = {-1, 18, 149, 148};

struct Seal {
	std::string_view name;
	int level;
	std::array<int, 4> required;
	int health, chakra, damage, accuracy, resistance, color;
};
constexpr Seal seals[] = {
	{"Ấn Sương Mai", 1, {0, 1, 1, 0}, 150, 100, 0, 0, 0, 0x48CFFF},
	{"Ấn Lửa Rừng", 2, {0, 2, 0, 1}, 0, 0, 225, 3, 0, 0xE8673C},
	{"Ấn Trường Thành", 5, {1, 2, 2, 2}, 500, 500, 300, 5, 10, 0xF2BC2E},
};

/** Weapons carry two gems, clothes one, and what is upgraded has more room. */
std::vector<Gem> gemsIn(const Stack& stack)
{
	if (stack.row().type == Weapon)
		return {{18, 3}, {149, 1}};
	return stack.row().type == Shirt ? std::vector<Gem>{{148, 1}} : std::vector<Gem>{};
}

int socketsOf(const Stack& stack) { return std::min(3, 2 + stack.upgrade / 4); }

bool isActive(const Seal& seal, const std::vector<Gem>& gems)
{
	for (std::size_t kind = 0; kind < std::size(gemKinds); ++kind)
		if (std::ranges::count_if(gems, [&](const Gem& gem) {
				return gem.item == gemKinds[kind] && gem.level >= seal.level;
			}) < seal.required[kind])
			return false;
	return true;
}

void inscription(Realm& realm, Figure& figure, In&)
{
	std::vector<Gem> all;
	std::vector<const Stack*> worn;
	for (const Stack& stack : figure.hero->worn)
		if (!stack.empty())
			worn.push_back(&stack);
	Out out(code::GEM_INSCRIPTION);
	out.b(0).z(true).b(3).b(2).b(1).b(static_cast<int>(worn.size()));
	for (const Stack* stack : worn) {
		const auto gems = gemsIn(*stack);
		out.b(stack->row().type).s(stack->item).b(stack->upgrade).b(socketsOf(*stack));
		out.b(static_cast<int>(gems.size()));
		for (const Gem& gem : gems)
			out.s(gem.item).b(gem.level);
		all.insert(all.end(), gems.begin(), gems.end());
	}
	out.b(static_cast<int>(std::size(seals)));
	int id = 0;
	for (const Seal& seal : seals) {
		out.s(id++).U(seal.name).b(seal.level);
		for (const int count : seal.required)
			out.b(count);
		out.i(seal.health).i(seal.chakra).i(seal.damage).s(seal.accuracy).s(seal.resistance);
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
	void newDay() { *this = {}; }

	int answered = 0, right = 0;
};

void quiz(Realm& realm, Figure& figure, In& in)
{
	constexpr auto count = static_cast<int>(std::size(questions));
	Quiz& today = realm.memory<Quiz>(figure);
	if (in.b() == 1) {
		const int question = in.b(), option = in.b();
		if (question == today.answered && question < count) {
			today.answered++;
			today.right += option == questions[question].right;
			if (today.answered == count && today.right >= passed)
				post(realm, figure, "Đố vui", "Bạn đã trả lời đúng phần lớn câu hỏi.", {.yen = 1500});
		}
	}
	const bool isDone = today.answered == count;
	Out out(code::MARRO_QUIZ);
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

std::span<const PlayRow> progressRows() { return rows; }

} // namespace practice
