/*
 * Runs a card game and a shared lucky draw, and sorts typed text by the number of its box. The
 * draw lives in realm.luckyDraw: showDraw begins one when there are no stakes, joinDraw adds to
 * it, and the finishDraw that beginDraw has scheduled pays the pot and empties the stakes. The
 * next player who looks then starts another.
 */
#include "practice/Play.h"

#include <algorithm>
#include <charconv>
#include <numeric>

/** Nine cards face down, a pot that somebody wins, and what players type into boxes. */
namespace practice {

namespace {

constexpr int turnItem = 340;

void turnCard(Realm& realm, Figure& figure, In& in)
{
	constexpr int prizes[] = {15, 16, 19, 20, 23, 0, 1, 2, 145};
	constexpr std::size_t cards = std::size(prizes);
	const std::size_t card = in.ub();
	const Cells& bag = figure.hero->bag;
	const auto turns = std::ranges::find(bag, turnItem, &Stack::item);
	if (turns == bag.end() || card >= cards)
		return dialog(realm, figure, "Bạn đã hết lượt lật hình. Kỳ trân các ở Giếng Trời có bán.");
	// Checked before the turn item is taken, so that the prize has a cell to go to.
	if (std::ranges::count_if(bag, &Stack::empty) == 0)
		return dialog(realm, figure, "Hành trang đã đầy.");
	// Turns the whole row of prizes by one shift, used for both the picture and the gift. With a
	// shift of 4, card 7 gets index 11 % 9 = 2, which is item 19.
	const std::size_t shift = static_cast<std::size_t>(realm.roll(0, cards - 1));
	Out out(code::LAT_HINH);
	for (std::size_t at = 0; at < cards; ++at)
		out.s(prizes[(at + shift) % cards]);
	realm.tell(figure, std::move(out));
	take(realm, figure, static_cast<int>(turns - bag.begin()), 1);
	give(realm, figure, {prizes[(card + shift) % cards], 1});
	questProgress(realm, figure, Turn, 0);
}

int potOf(const LuckyDraw& draw)
{
	return std::accumulate(draw.stakes.begin(), draw.stakes.end(), 0,
						   [](int sum, const auto& stake) { return sum + stake.second; });
}

// Each coin is a ticket. With stakes of 500 and then 1000, ticket 700 has 200 left after the
// first, so the second wins. There must be a stake, and the result refers into the stakes: copy it
// before they change.
const std::string& drawWinner(Realm& realm, const LuckyDraw& draw)
{
	int ticket = realm.roll(1, std::max(1, potOf(draw)));
	return std::ranges::find_if(draw.stakes, [&](const auto& entry) { return (ticket -= entry.second) <= 0; })
		->first;
}

void finishDraw(Realm& realm)
{
	LuckyDraw& draw = realm.luckyDraw;
	const int pot = potOf(draw);
	draw.lastWinner = drawWinner(realm, draw);
	if (Hero* winner = heroNamed(realm, draw.lastWinner))
		winner->xu += pot;
	// The stakes are emptied before the loop, which goes over the old ones; players who are away
	// still get their staked count cleared.
	for (const auto& [name, _] : std::exchange(draw.stakes, {})) {
		if (Hero* hero = heroNamed(realm, name))
			hero->deeds.staked = 0;
		const Figure* figure = realm.figureNamed(name);
		if (!figure)
			continue;
		if (name == draw.lastWinner)
			sendMoney(realm, *figure);
		notice(realm, *figure,
			   (name == draw.lastWinner ? "Bạn" : draw.lastWinner) +
				   " đã thắng vòng quay: " + std::to_string(pot) + " xu.");
	}
}

/** Two whom the world moves always take part. */
void beginDraw(Realm& realm)
{
	constexpr Ms lasts = 60000;
	LuckyDraw& draw = realm.luckyDraw;
	draw.ends = realm.schedule.now() + lasts;
	draw.stakes = {{"BéMây", 500}, {"GióĐông", 1000}};
	realm.schedule.in(lasts, [&realm] { finishDraw(realm); });
}

void showDraw(Realm& realm, const Figure& figure)
{
	LuckyDraw& draw = realm.luckyDraw;
	// The stakes that beginDraw sets keep the pot above zero for the divisions below.
	if (draw.stakes.empty())
		beginDraw(realm);
	const auto mine = draw.stakes.find(figure.hero->name);
	const int stake = mine == draw.stakes.end() ? 0 : mine->second, pot = potOf(draw);
	const int chance = stake * 100 / pot, rest = stake * 10000 / pot % 100;
	realm.tell(figure, Out(code::ALERT_MESSAGE)
						   .U("typemoi")
						   .U("Vòng quay")
						   .s(static_cast<int>((draw.ends - realm.schedule.now()) / 1000))
						   .U(std::to_string(pot) + " xu")
						   .s(chance)
						   .U((rest < 10 ? "0" : "") + std::to_string(rest))
						   .s(static_cast<int>(draw.stakes.size()))
						   .U("Người thắng: " + draw.lastWinner)
						   .b(0)
						   .U(stake ? std::to_string(stake) : ""));
}

void joinDraw(Realm& realm, Figure& figure, const std::string& typed)
{
	constexpr int most = 1000000;
	int coins = 0;
	std::from_chars(typed.data(), typed.data() + typed.size(), coins);
	// Text without a leading number leaves coins at 0 and is refused here. So is a stake in a draw
	// that ended while the box was open, for nothing would pay it out.
	if (coins < 1 || coins > most || coins > figure.hero->xu || realm.luckyDraw.stakes.empty())
		return dialog(realm, figure, "Số xu không hợp lệ.");
	figure.hero->xu -= coins;
	figure.hero->deeds.staked += coins;
	realm.luckyDraw.stakes[figure.hero->name] += coins;
	sendMoney(realm, figure);
	showDraw(realm, figure);
}

/** Whatever a player has typed, by the number of the box. */
void answerBox(Realm& realm, Figure& figure, In& in)
{
	const int box = in.s();
	const std::string typed = in.U();
	switch (box) {
	case WayToPlayer:
		if (const Figure* other = realm.figureNamed(typed))
			return enter(realm, figure, *other->place, other->x, other->y);
		return notice(realm, figure, "Người này không có mặt.");
	case ClanName: return foundClan(realm, figure, typed);
	case Stake: return joinDraw(realm, figure, typed);
	case RenewDraw:
	case OpenDraw: return showDraw(realm, figure);
	}
}

constexpr PlayRow rows[] = {
	{code::LAT_HINH, turnCard},
	{code::OPEN_TEXT_BOX_ID, answerBox},
};

} // namespace

std::span<const PlayRow> luckRows() { return rows; }

} // namespace practice
