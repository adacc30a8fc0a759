/*
 * Runs a trade as a pair of deals in realm.deals, one under each figure's id and each naming the
 * other through its with. An invitation that is accepted opens both, lock fills in one side, and
 * the second accept calls exchange. A deal goes from Open to Locked to Accepted, and handlers
 * ignore messages that don't fit its stage. Both entries are made together and erased together, so
 * neither side is left trading alone. A partner without a session gets its steps taken for it at
 * once.
 */
#include "practice/Play.h"

#include <algorithm>
#include <limits>

/** Two players exchange things: both lock their offers, then both accept. */
namespace practice {

namespace {

constexpr std::size_t largestOffer = 12;

// The pointer leads into realm.deals and must not be used once that entry is erased.
Deal* dealOf(Realm& realm, const Figure& figure)
{
	const auto deal = realm.deals.find(figure.id);
	return deal == realm.deals.end() ? nullptr : &deal->second;
}

void begin(Realm& realm, const Figure& one, const Figure& other)
{
	realm.deals[one.id] = {.with = other.id};
	realm.deals[other.id] = {.with = one.id};
	realm.tell(one, Out(code::OPEN_UI_TRADE).U(other.hero->name));
	realm.tell(other, Out(code::OPEN_UI_TRADE).U(one.hero->name));
}

// Neither may be trading already: begin overwrites both entries, and a third figure would be left
// with a deal whose partner no longer names it.
bool canMeet(Realm& realm, const Figure& figure, const Figure* other)
{
	return other && other != &figure && other->place == figure.place && !other->dead() && !figure.dead() &&
		   !dealOf(realm, figure) && !dealOf(realm, *other);
}

void invite(Realm& realm, Figure& figure, In& in)
{
	const Figure* other = realm.figure(in.i());
	if (!canMeet(realm, figure, other))
		return notice(realm, figure, "Người này không giao dịch được.");
	if (!other->session)
		return begin(realm, figure, *other); // those that the world moves are always ready
	// Remembers the wish, which acceptInvitation later looks for; an acceptance that nobody asked
	// for is ignored.
	realm.ask(Wish::Trade, figure, *other);
	realm.tell(*other, Out(code::TRADE_INVITE).i(figure.id));
}

void acceptInvitation(Realm& realm, Figure& figure, In& in)
{
	const Figure* inviter = realm.figure(in.i());
	if (!isAwaited(realm, Wish::Trade, inviter, figure))
		return;
	// Checked again, because either of them may have moved, died or begun another trade since the
	// invitation.
	if (!canMeet(realm, figure, inviter))
		return notice(realm, figure, "Người này không giao dịch được.");
	begin(realm, *inviter, figure);
}

void refuseInvitation(Realm& realm, Figure& figure, In&)
{
	for (const Figure* inviter : realm.refuse(Wish::Trade, figure))
		notice(realm, *inviter, figure.hero->name + " không muốn giao dịch.");
}

/** What lies in those cells; nothing when one can't be given away. */
std::vector<std::pair<std::size_t, Stack>> offerOf(const Hero& hero, In& in)
{
	std::vector<std::pair<std::size_t, Stack>> offer;
	for (int left = in.ub(); left > 0; --left) {
		const std::size_t cell = in.ub();
		// The range is tested first, as the later tests index the bag. A cell named twice would
		// otherwise be handed over twice. One bad cell makes the whole offer empty, which lock
		// notices by its size.
		const bool isGood =
			cell < hero.bag.size() && !hero.bag[cell].empty() && !hero.bag[cell].locked &&
			offer.size() < largestOffer &&
			std::ranges::none_of(offer, [&](const auto& other) { return other.first == cell; });
		if (!isGood)
			return {};
		offer.emplace_back(cell, hero.bag[cell]);
	}
	return offer;
}

void tellOffer(Realm& realm, const Figure& to, const Deal& deal)
{
	Out out(code::TRADE_LOCK_ITEM);
	out.i(deal.coins).b(static_cast<int>(deal.offer.size()));
	for (const auto& [_, stack] : deal.offer) {
		out.s(stack.item);
		// The upgrade is written for these things only, so an entry's length depends on its item.
		if (isWearableOrGem(stack.row()))
			out.b(stack.upgrade);
		out.z(false).s(stack.quantity);
	}
	realm.tell(to, std::move(out));
}

/** Somebody whom the world moves pays what a shop would, and adds something to eat. */
void answerOffer(Realm& realm, Figure& trader, const Figure& partner, const Deal& offered)
{
	constexpr int honey = 145, purse = 100000;
	Hero& hero = *trader.hero;
	Deal& deal = realm.deals[trader.id];
	hero.xu = std::max(hero.xu, purse);
	std::int64_t worth = 0;
	// Halves the price before multiplying: a price of 25 and a quantity of 3 give 12 * 3 = 36. The
	// sum is 64 bits wide and is capped by the trader's xu only afterwards, so a large offer can't
	// overflow.
	for (const auto& [_, stack] : offered.offer)
		worth += std::int64_t{stack.row().price} / 2 * stack.quantity;
	deal.coins = static_cast<int>(std::min<std::int64_t>(worth, hero.xu));
	if (deal.coins >= item(honey)->price) {
		// The gift takes the last cell of the bag, whatever lay there, and the offer names that
		// same cell so that hasOffer finds it.
		hero.bag.back() = {honey, 1};
		deal.offer = {{hero.bag.size() - 1, hero.bag.back()}};
	}
	deal.stage = Deal::Locked;
	tellOffer(realm, partner, deal);
}

void lock(Realm& realm, Figure& figure, In& in)
{
	Deal* deal = dealOf(realm, figure);
	if (!deal || deal->stage != Deal::Open)
		return;
	const int coins = in.i();
	// Taken before offerOf reads on: what is left is a count byte and one byte for each cell. With
	// 4 bytes left 3 things are expected, and an offer that came back empty because of a bad cell
	// has size 0 and is refused. An honest empty offer leaves 1 byte and expects 0.
	const std::size_t things = in.left() - 1;
	auto offer = offerOf(*figure.hero, in);
	// Negative coins would draw money from the partner, as giveAway subtracts them.
	if (coins < 0 || coins > figure.hero->xu || offer.size() != things) {
		dialog(realm, figure, "Không giao dịch được những thứ này.");
		endTrade(realm, figure);
		return realm.tell(figure, Out(code::TRADE_CANCEL));
	}
	deal->coins = coins;
	deal->offer = std::move(offer);
	deal->stage = Deal::Locked;
	Figure& partner = *realm.figure(deal->with);
	tellOffer(realm, partner, *deal);
	if (!partner.session)
		answerOffer(realm, partner, figure, *deal);
}

bool hasOffer(const Hero& hero, const Deal& deal)
{
	// The bag and the xu may have changed since the offer was locked, so each cell must still hold
	// the very stack that was shown.
	return deal.coins <= hero.xu && std::ranges::all_of(deal.offer, [&](const auto& entry) {
			   return hero.bag[entry.first] == entry.second;
		   });
}

/** Once what is given away has left the bag. */
bool hasRoom(const Hero& hero, const Deal& given, const Deal& taken)
{
	// Tries it out on a copy. Each stack is put there before the next one looks for a cell, so two
	// stacks can't count on the same free space.
	Cells bag = hero.bag;
	for (const auto& [cell, _] : given.offer)
		bag[cell] = {};
	for (const auto& [_, stack] : taken.offer) {
		const int cell = cellFor(bag, stack);
		if (cell < 0)
			return false;
		Stack& there = bag[static_cast<std::size_t>(cell)];
		there = {stack.item, there.quantity + stack.quantity};
	}
	// Keeps the sum within an int: a hero with 2147483000 xu can take 647 more at most.
	return taken.coins <= std::numeric_limits<int>::max() - hero.xu;
}

/** The client drops what it has offered by itself. */
void giveAway(Hero& hero, const Deal& deal)
{
	for (const auto& [cell, _] : deal.offer)
		hero.bag[cell] = {};
	hero.xu -= deal.coins;
}

void receive(Realm& realm, Figure& figure, const Deal& deal)
{
	for (const auto& [_, stack] : deal.offer)
		give(realm, figure, stack);
	figure.hero->xu += deal.coins;
	realm.tell(figure, Out(code::TRADE_OK).i(figure.hero->xu));
}

void exchange(Realm& realm, Figure& one, Figure& other)
{
	// Copies, because the entries are erased next. The trade is over either way, whether the
	// checks below succeed or not.
	const Deal ones = realm.deals[one.id], others = realm.deals[other.id];
	for (const Figure* figure : {&one, &other})
		realm.deals.erase(figure->id);
	const bool isGood = one.place == other.place && hasOffer(*one.hero, ones) &&
						hasOffer(*other.hero, others) && hasRoom(*one.hero, ones, others) &&
						hasRoom(*other.hero, others, ones);
	if (!isGood) {
		for (const Figure* figure : {&one, &other}) {
			notice(realm, *figure, "Giao dịch không thành: thiếu chỗ hoặc thiếu đồ.");
			realm.tell(*figure, Out(code::TRADE_CANCEL));
		}
		return;
	}
	// Both give before either receives, since hasRoom counted on the cells that this empties.
	giveAway(*one.hero, ones);
	giveAway(*other.hero, others);
	receive(realm, one, others);
	receive(realm, other, ones);
}

void accept(Realm& realm, Figure& figure, In&)
{
	Deal* deal = dealOf(realm, figure);
	if (!deal || deal->stage != Deal::Locked)
		return;
	Figure& partner = *realm.figure(deal->with);
	Deal& theirs = realm.deals[partner.id];
	// Nobody can accept before the partner has locked, so the offer being accepted is already
	// fixed.
	if (theirs.stage == Deal::Open)
		return;
	deal->stage = Deal::Accepted;
	realm.tell(partner, Out(code::TRADE_ACCEPT));
	if (!partner.session) {
		theirs.stage = Deal::Accepted;
		realm.tell(figure, Out(code::TRADE_ACCEPT));
	}
	// The first to accept finds the partner still Locked and waits; the second finds Accepted and
	// sets off the exchange. It comes last, because exchange erases both deals used here.
	if (theirs.stage == Deal::Accepted)
		exchange(realm, figure, partner);
}

void cancel(Realm& realm, Figure& figure, In&) { endTrade(realm, figure); }

constexpr PlayRow rows[] = {
	{code::TRADE_INVITE, invite},
	{code::TRADE_INVITE_ACCEPT, acceptInvitation},
	{code::TRADE_INVITE_CANCEL, refuseInvitation},
	{code::TRADE_LOCK_ITEM, lock},
	{code::TRADE_ACCEPT, accept},
	{code::TRADE_CANCEL, cancel},
};

} // namespace

// Does nothing without a trade. Only the partner is told, so a caller whose own client must hear
// of it sends TRADE_CANCEL itself, as lock does.
void endTrade(Realm& realm, const Figure& figure)
{
	const Deal* deal = dealOf(realm, figure);
	if (!deal)
		return;
	// Found before the erasing, which leaves deal pointing at nothing.
	const Figure& partner = *realm.figure(deal->with);
	realm.deals.erase(figure.id);
	realm.deals.erase(partner.id);
	realm.tell(partner, Out(code::TRADE_CANCEL));
	notice(realm, partner, figure.hero->name + " đã ngừng giao dịch.");
}

std::span<const PlayRow> tradeRows() { return rows; }

} // namespace practice
