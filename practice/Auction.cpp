/*
 * Lets players offer, inspect and buy goods, with the offers stored in each seller's own Hero
 * instead of a common list. Every search therefore walks the heroes of all accounts and the
 * realm's residents, and an id has to be unique across both. Ids up to the number of stand rows
 * belong to the residents' stock from stockStand(), and numberOffers() and newId() give players
 * the ones above. buy() checks everything first, then moves goods and money and sends the page
 * again.
 */
#include "practice/Play.h"

#include <algorithm>
#include <limits>

/** What players sell each other through the world. An offer stands until somebody takes it. */
namespace practice {

namespace {

constexpr int fee = 5000, taxPercent = 1;
constexpr std::size_t mostOffers = 20;

std::vector<const Hero*> sellers(const Realm& realm)
{
	std::vector<const Hero*> all = realm.accounts.allHeroes();
	for (const auto& hero : realm.residents)
		all.push_back(hero.get());
	return all;
}

/** Stones, then what is worn by its place on the body, then the rest. */
int pageOf(const ItemRow& item)
{
	// Page 0 is taken by the crystals, so a worn type is shifted by one: type 0 is on page 1.
	constexpr int stones = 0, rest = 11;
	if (item.type <= Charm)
		return item.type + 1;
	return item.type == Crystal ? stones : rest;
}

const Offer* offerOf(const Hero& hero, int id)
{
	const auto offer = std::ranges::find(hero.offers, id, &Offer::id);
	return offer == hero.offers.end() ? nullptr : &*offer;
}

int newId(Realm& realm)
{
	// Starting from the table size keeps these ids free even if no player offers anything. With 12
	// stand rows and a highest offer of 15 the next id is 16; without offers above the rows it is
	// 13.
	int highest = static_cast<int>(standRows().size()); // those of the world itself
	for (const Hero* hero : sellers(realm))
		for (const Offer& offer : hero->offers)
			highest = std::max(highest, offer.id);
	return highest + 1;
}

void putOnSale(Realm& realm, Figure& figure, In& in)
{
	Hero& hero = *figure.hero;
	const std::size_t cell = in.ub();
	const int price = in.i();
	// The range of the cell is tested before the bag is indexed, as the number comes from the
	// client. Locked items, which include whatever was once worn, can't be sold.
	const bool isGood = cell < hero.bag.size() && !hero.bag[cell].empty() && !hero.bag[cell].locked &&
						price > 0 && hero.xu >= fee && hero.offers.size() < mostOffers;
	if (!isGood)
		return dialog(realm, figure, "Không gửi bán được vật phẩm này.");
	// The whole stack leaves the bag in the step that creates the offer, so it is not in both
	// places. The fee is due now, whether or not anybody buys.
	hero.offers.push_back({newId(realm), price, std::exchange(hero.bag[cell], {})});
	hero.xu -= fee;
	realm.tell(figure, Out(code::SEND_ITEM_TO_AUCTION).b(static_cast<int>(cell)).i(hero.xu));
}

void describe(Realm& realm, Figure& figure, In& in)
{
	const int id = in.i();
	for (const Hero* hero : sellers(realm))
		if (const Offer* offer = offerOf(*hero, id)) {
			const ItemRow& row = offer->stack.row();
			Out out(code::VIEW_ITEM_AUCTION);
			out.i(id).i(row.price / 2);
			if (isWearableOrGem(row)) {
				out.b(offer->stack.upgrade);
				writeOptions(out, offer->stack);
			}
			return realm.tell(figure, std::move(out));
		}
}

void pay(Realm& realm, Hero& buyer, Hero& seller, int price)
{
	// The tax is rounded down: of 250 xu the seller gets 248, and below 100 nothing is withheld.
	// The product is taken in 64 bits so that a higher percentage can't overflow it.
	const int gain = price - static_cast<int>(std::int64_t{price} * taxPercent / 100);
	buyer.xu -= price;
	seller.xu += gain;
	// The seller has the money already, playing or not; only the message needs a figure.
	if (const Figure* figure = realm.figureNamed(seller.name))
		realm.tell(*figure, Out(code::ME_UP_COIN_BAG).i(gain));
}

/** Prices are told for a month. */
void remember(Realm& realm, const Offer& offer)
{
	constexpr int month = 30;
	// The day exactly 30 days back is dropped too: on day 100 a sale of day 70 goes and one of day
	// 71 stays.
	std::erase_if(realm.sales, [&](const Sale& sale) { return sale.day <= realm.today() - month; });
	realm.sales.push_back({offer.stack.item, offer.stack.upgrade, offer.price, realm.today()});
}

/** nullptr when nobody sells it any longer. */
Hero* sellerOf(Realm& realm, int id)
{
	const auto sells = [id](const auto& hero) { return offerOf(*hero, id) != nullptr; };
	if (const auto resident = std::ranges::find_if(realm.residents, sells); resident != realm.residents.end())
		return resident->get();
	// Accounts hand out read-only heroes here, so that searching marks nobody as changed. Only the
	// seller that was found is fetched again through findHero(), which has the account written by
	// the next save().
	const auto all = realm.accounts.allHeroes();
	const auto player = std::ranges::find_if(all, sells);
	return player == all.end() ? nullptr : realm.accounts.findHero((*player)->name);
}

/** Whoever takes the own goods back pays nothing. */
void buy(Realm& realm, Figure& figure, In& in)
{
	const int id = in.i();
	Hero& hero = *figure.hero;
	Hero* const seller = sellerOf(realm, id);
	if (!seller)
		return dialog(realm, figure, "Món này đã có người mua.");
	// This is a copy, because the original is erased before the goods are handed over.
	const Offer offer = *offerOf(*seller, id);
	const bool isOwn = seller == &hero;
	if (!isOwn && offer.price > hero.xu)
		return dialog(realm, figure, "Bạn không đủ xu.");
	// All that could fail is tested before anything changes. give() chooses its cell by the same
	// cellFor(), so its result needs no further look below.
	if (cellFor(hero.bag, offer.stack) < 0 ||
		(!isOwn && offer.price > std::numeric_limits<int>::max() - seller->xu))
		return dialog(realm, figure, "Không mua được lúc này.");
	std::erase_if(seller->offers, [&](const Offer& each) { return each.id == id; });
	give(realm, figure, offer.stack);
	if (!isOwn) {
		pay(realm, hero, *seller, offer.price);
		remember(realm, offer);
	}
	realm.tell(figure, Out(code::ITEM_BUY).i(hero.xu).i(hero.yen).i(hero.luong));
	showAuction(realm, figure, pageOf(offer.stack.row()));
}

constexpr PlayRow rows[] = {
	{code::SEND_ITEM_TO_AUCTION, putOnSale},
	{code::VIEW_ITEM_AUCTION, describe},
	{code::BUY_ITEM_AUCTION, buy},
};

} // namespace

/** Each is renewed daily, at a time of its own. */
int secondsLeft(const Realm& realm, const Offer& offer)
{
	constexpr Ms day = 24 * 3600, apart = 5003;
	// The result lies between 1 and 86400 seconds. At second 10 offer 3 gives 86400 - (10 + 15009)
	// = 71381.
	return static_cast<int>(day - (realm.schedule.now() / 1000 + offer.id * apart) % day);
}

// Numbers the players' offers consecutively after the stand rows: with 12 rows the first gets 13.
// Ids that a client has seen before this are no longer valid.
void numberOffers(Realm& realm)
{
	int id = static_cast<int>(standRows().size());
	for (Hero* hero : realm.accounts.allHeroesToChange())
		for (Offer& offer : hero->offers)
			offer.id = ++id;
}

// False means only that the bag has no room. An unknown id counts as done, since there is nothing
// left to return.
bool takeBack(Realm& realm, Figure& figure, int id)
{
	auto& offers = figure.hero->offers;
	const auto offer = std::ranges::find(offers, id, &Offer::id);
	if (offer == offers.end())
		return true;
	if (!give(realm, figure, offer->stack))
		return false;
	offers.erase(offer);
	return true;
}

void showAuction(Realm& realm, const Figure& figure, int page)
{
	// The number of entries goes before them but is known only afterwards, so they are collected
	// in a packet of their own, of which just the payload is sent.
	Out entries(code::LOAD_ITEM_AUCTION);
	int count = 0;
	for (const Hero* hero : sellers(realm))
		for (const Offer& offer : hero->offers)
			if (pageOf(offer.stack.row()) == page) {
				++count;
				entries.i(offer.id).i(secondsLeft(realm, offer)).s(offer.stack.quantity);
				entries.U(hero->name).i(offer.price).s(offer.stack.item);
			}
	realm.tell(figure, Out(code::LOAD_ITEM_AUCTION).b(page).i(count).raw(entries.payload()));
}

void stockStand(Hero& hero)
{
	int id = 0;
	for (const StandRow& row : standRows()) {
		// Rows of other sellers are counted as well, which keeps the ids of different residents
		// apart: the third row has id 3, whoever sells it.
		++id;
		if (row.seller == hero.name)
			hero.offers.push_back({id, row.price, {row.item, row.quantity}});
	}
}

std::span<const PlayRow> auctionRows() { return rows; }

} // namespace practice
