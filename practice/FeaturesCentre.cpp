/*
 * Keeps a Centre for each character, reached through realm.memory, and serves the requests of one
 * code whose first byte names the action. Letters, spins and purchases all go through give, and a
 * letter is marked, or a ticket or seals are taken, only after it has succeeded. Afterwards the
 * changed list is sent again. post and addSpoils fill the same Centre from outside and send
 * nothing; the client sees the change when it next asks.
 */
#include "practice/Features.h"

#include <algorithm>

/** The utility centre: what one does each day, letters, a shop for seals and two wheels of fortune. */
namespace practice {

namespace {

struct Letter {
	std::int64_t id;
	std::string title, body;
	Reward reward;
	bool claimed = false;
	std::int64_t day = 0; ///< on which it came

	void each(auto& kept) { kept(id, title, body, reward, claimed, day); }
};

struct Centre {
	static constexpr auto name = "centre";
	void each(auto& kept) { kept(seals, tickets, spins, freeSpin, letters); }
	// A new day brings back only the free spin; unused tickets and seals stay as they are.
	void newDay(std::int64_t, std::int64_t) { freeSpin = true; }

	std::int64_t seals = 0;
	int tickets[2] = {0, 0}, spins[2] = {0, 0};
	bool freeSpin = true;
	std::vector<Letter> letters = {
		{1,
		 "Chào mừng đến làng Tone",
		 "Trưởng làng gửi bạn chút lộ phí. Hãy ghé quầy tạp hoá trước khi lên đường.",
		 {.yen = 500}},
		{2, "Quà tân thủ", "Uống khi máu xuống thấp.", {.item = 15, .quantity = 5}},
	};
};

// A wheel goes by weight and the shop by seals, so the other one is 0 in each table.
struct Prize {
	std::string_view label;
	Reward reward;
	int weight, seals;
};

constexpr Prize shop[] = {
	{"Túi Yên", {.yen = 2000}, 0, 2},
	{"Hồng ngọc", {.item = 18, .quantity = 1}, 0, 5},
	{"Rương Lượng", {.luong = 50}, 0, 200},
};
// The weights must add up to the highest roll in spin: 1 + 999 = 1000 here, and 10 + 60 + 30 = 100
// for the other wheel.
constexpr Prize normalWheel[] = {
	{"Giải đặc biệt", {.luong = 10}, 1, 0},
	{"Giải khuyến khích", {.yen = 100}, 999, 0},
};
constexpr Prize vipWheel[] = {
	{"Đại đao", {.item = 25, .quantity = 1}, 10, 0},
	{"Xu", {.xu = 1000}, 60, 0},
	{"Bình máu lớn", {.item = 19, .quantity = 3}, 30, 0},
};

std::span<const Prize> wheel(int type)
{
	return type ? std::span<const Prize>(vipWheel) : std::span<const Prize>(normalWheel);
}

Out answer(int kind) { return Out(code::MARRO_UTILITY_CENTER).b(kind); }

void showSummary(Realm& realm, Figure& figure)
{
	constexpr std::int64_t hour = 3600 * 1000;
	const Centre& centre = realm.memory<Centre>(figure);
	const auto unread = std::ranges::count(centre.letters, false, &Letter::claimed);
	realm.countTime(figure);
	const Deeds& deeds = figure.hero->deeds;
	const auto [left, aDay] = ordersLeft(realm, *figure.hero, 0);
	realm.tell(figure, answer(0)
						   .i(deeds.days)
						   .i(deeds.playedMs / hour)
						   .i(left)
						   .i(aDay)
						   .i(sanctumsLeft(realm, figure))
						   .b(vipLevel(*figure.hero))
						   .U(vipName(vipLevel(*figure.hero)))
						   .i(unread)
						   .l(centre.seals)
						   .i(centre.tickets[0])
						   .i(centre.tickets[1])
						   .i(centre.spins[0])
						   .i(centre.spins[1])
						   .z(centre.freeSpin));
}

void showLetters(Realm& realm, const Figure& figure)
{
	Centre& centre = realm.memory<Centre>(figure);
	Out out = answer(1).s(static_cast<int>(centre.letters.size()));
	for (Letter& letter : centre.letters) {
		// The date is set when such a letter is first shown and then kept, so on later days
		// written gets a negative offset, such as -2 after two days.
		if (letter.day == 0) // those that everybody starts with
			letter.day = realm.today();
		out.l(letter.id)
			.U("Trưởng làng")
			.U(letter.title)
			.U(letter.body)
			.U(textOf(letter.reward))
			.z(letter.claimed)
			.U(realm.written("%d/%m/%Y", letter.day - realm.today()))
			.U("");
	}
	realm.tell(figure, std::move(out));
}

void showWheel(Realm& realm, const Figure& figure, int type)
{
	const Centre& centre = realm.memory<Centre>(figure);
	Out out = answer(2)
				  .b(type)
				  .i(centre.tickets[type])
				  .i(centre.spins[type])
				  .z(type == 0 && centre.freeSpin)
				  .z(true)
				  .s(static_cast<int>(wheel(type).size()));
	int id = 0;
	for (const Prize& prize : wheel(type))
		out.i(id++).U(prize.label).U(textOf(prize.reward)).i(prize.weight);
	realm.tell(figure, std::move(out));
}

void showShop(Realm& realm, const Figure& figure)
{
	Out out = answer(4).l(realm.memory<Centre>(figure).seals).s(static_cast<int>(std::size(shop)));
	int id = 0;
	for (const Prize& prize : shop)
		out.i(id++).U(prize.label).l(prize.seals).U(textOf(prize.reward));
	realm.tell(figure, std::move(out));
}

/** All of them for -1. */
void claim(Realm& realm, Figure& figure, std::int64_t id)
{
	auto& letters = realm.memory<Centre>(figure).letters;
	// No return after the notice: the loop then finds nothing to claim, and the list is still
	// sent. An empty list counts as all claimed.
	if (id == -1 && std::ranges::all_of(letters, &Letter::claimed))
		notice(realm, figure, "Bạn đã nhận hết thư rồi.");
	// When the bag is full, give fails and that letter stays unclaimed for another try, while the
	// following ones are still tried.
	for (Letter& letter : letters)
		if (!letter.claimed && (id == -1 || letter.id == id))
			letter.claimed = give(realm, figure, letter.reward);
	showLetters(realm, figure);
}

void spin(Realm& realm, Figure& figure, int type)
{
	Centre& centre = realm.memory<Centre>(figure);
	const bool isFree = type == 0 && centre.freeSpin;
	if (!isFree && centre.tickets[type] == 0)
		return dialog(realm, figure, "Bạn đã hết vé quay.");
	// The walk through the weights stops where the roll is used up. On the second wheel 65 leaves
	// 55 after the first prize and -5 after the next, so that one wins; 100 leaves 90, 30 and 0.
	// As the weights add up to the highest roll, some prize is always found.
	int rest = realm.roll(1, type ? 100 : 1000);
	const auto prize = std::ranges::find_if(wheel(type), [&](const Prize& each) {
		rest -= each.weight;
		return rest <= 0;
	});
	if (!give(realm, figure, prize->reward))
		return;
	if (isFree)
		centre.freeSpin = false;
	else
		centre.tickets[type]--;
	centre.spins[type]++;
	realm.tell(figure, answer(3).b(type).U(prize->label).U(textOf(prize->reward)).z(isFree));
	showWheel(realm, figure, type);
}

void buy(Realm& realm, Figure& figure, std::size_t id)
{
	Centre& centre = realm.memory<Centre>(figure);
	// A negative number from the client has become a huge one in size_t, so the first test refuses
	// it before shop is indexed.
	if (id >= std::size(shop) || shop[id].seals > centre.seals)
		return dialog(realm, figure, "Bạn không đủ Ấn Thủ Lĩnh.");
	if (give(realm, figure, shop[id].reward))
		centre.seals -= shop[id].seals;
	showShop(realm, figure);
}

void utilityCentre(Realm& realm, Figure& figure, In& in)
{
	constexpr int auctionPanel = 37;
	switch (in.b()) {
	case 0: return showSummary(realm, figure);
	case 2:
		notice(realm, figure, "Muốn gửi bán, hãy tìm Kỳ trân các ở Giếng Trời.");
		return realm.tell(figure, Out(code::OPEN_UI).b(auctionPanel));
	case 3: return showLetters(realm, figure);
	case 4: return claim(realm, figure, in.l());
	case 5: return claim(realm, figure, -1);
	// z gives false or true, thus 0 or 1, which keeps the type within tickets and spins.
	case 6: return showWheel(realm, figure, in.z());
	case 7: return spin(realm, figure, in.z());
	case 8: return showShop(realm, figure);
	case 9: return buy(realm, figure, static_cast<std::size_t>(in.i()));
	}
}

constexpr PlayRow rows[] = {{code::MARRO_UTILITY_CENTER, utilityCentre}};

} // namespace

void post(Realm& realm, const Figure& figure, std::string title, std::string body, const Reward& reward)
{
	auto& letters = realm.memory<Centre>(figure).letters;
	// Letters are only added at the end, and the new one is unclaimed, so the clearing below
	// cannot remove it. The last id is therefore the highest, and no number comes twice.
	const std::int64_t id = letters.empty() ? 1 : letters.back().id + 1;
	letters.push_back({id, std::move(title), std::move(body), reward, false, realm.today()});
	constexpr std::size_t most = 100;
	// One claimed letter goes at most, the one nearest the front and so the oldest. Unclaimed ones
	// are not dropped, so the list may grow beyond the limit.
	if (letters.size() > most)
		if (const auto old = std::ranges::find(letters, true, &Letter::claimed); old != letters.end())
			letters.erase(old);
}

void addSpoils(Realm& realm, const Figure& figure, int seals)
{
	Centre& centre = realm.memory<Centre>(figure);
	centre.seals += seals;
	for (int& tickets : centre.tickets)
		++tickets;
}

std::span<const PlayRow> centreRows() { return rows; }

} // namespace practice
