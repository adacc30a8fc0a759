/*
 * Runs the world: it holds sessions, figures, places and the schedule, and carries each frame from
 * a connection to the row that handles it. A session first gets a key through sendKey; other
 * frames before that close the line, and later ones go from received to answer, which finds the
 * handler by code. Replies go through tell, send and sendLate, where the mischief settings may
 * spoil, drop or delay them. What players own is gathered from sessions, clans and sales and
 * written by save, which advance calls at most once a second of schedule time.
 */
#include "practice/Realm.h"

#include "practice/Play.h"

#include <algorithm>
#include <ctime>
#include <iomanip>
#include <iostream>

namespace practice {

namespace {

constexpr std::size_t mostSessions = 300;
constexpr std::size_t keyLength = 16;

template <typename Row>
const Row* rowFor(std::initializer_list<std::span<const Row>> tables, Code code)
{
	for (const auto& table : tables)
		for (const Row& row : table)
			if (row.code == code)
				return &row;
	return nullptr;
}

Ms wallClock()
{
	const std::time_t now = std::time(nullptr);
	std::tm local{};
	localtime_r(&now, &local);
	// Local time in milliseconds, written as if it were UTC: seven hours east adds 25,200 seconds.
	// written can therefore use gmtime_r without shifting twice.
	return 1000 * (Ms{now} + local.tm_gmtoff);
}

} // namespace

// Without real time the world starts at noon: the clock is rounded down to midnight and half a day
// is added, so 15:30 becomes 12:00. The minute timer adds up played time in pieces, so little is
// uncounted while somebody stays.
Realm::Realm(const Options& options)
	: accounts(options.keep), pictures(options.pictures),
	  began_(options.followsRealTime ? wallClock() : wallClock() / day * day + day / 2), dice_(options.seed)
{
	makePlaces();
	wakeResidents(*this, options.residents);
	if (options.residents > 0)
		gatherVisitors(*this);
	remember();
	foundOldClan(*this);
	constexpr Ms minute = 60'000;
	schedule.every(minute, [this] {
		for (const auto& [_, session] : sessions_)
			if (session->figure) {
				countTime(*session->figure);
				greetNewcomer(*this, *session->figure);
			}
	});
}

/** What was under way when the world ended is settled here. */
void Realm::remember()
{
	for (const auto& [kind, line] : accounts.shared()) {
		// Kept works both ways: made from a line it fills the value, made empty it collects one,
		// as gatherChanges does. The kinds named here must match the ones written there.
		Kept kept(line);
		if (kind == "clan") {
			Clan clan;
			kept(clan);
			clans[clan.name] = std::move(clan);
		} else if (kind == "sale") {
			kept(sales.emplace_back());
		}
	}
	std::erase_if(sales, [](const Sale& sale) { return !item(sale.item); });
	gatherClans(*this);
	numberOffers(*this);
	// Coins still staked go back to their heroes. exchange zeroes the stake in the same step, so a
	// later start can't pay it twice.
	for (Hero* hero : accounts.allHeroesToChange())
		hero->xu += std::exchange(hero->deeds.staked, 0);
}

void Realm::gatherChanges()
{
	for (const Remembered* memory : std::exchange(changedMemories_, {}))
		memory->keep();
	for (const auto& [_, session] : sessions_)
		if (session->account)
			accounts.mayChange(*session->account);
	std::vector<std::pair<std::string, std::string>> shared;
	const auto keep = [&](const char* kind, auto& value) {
		Kept kept;
		kept(value);
		shared.emplace_back(kind, kept.line());
	};
	for (auto& [_, clan] : clans)
		keep("clan", clan);
	for (Sale& sale : sales)
		keep("sale", sale);
	accounts.share(std::move(shared));
}

void Realm::save()
{
	if (!accounts.isKept())
		return;
	gatherChanges();
	savedAt_ = schedule.now();
	const bool isKept = accounts.save();
	// Players hear of it when the outcome changes, not at each try: after a success, the row
	// failure, failure, success gives one warning and one relief.
	if (std::exchange(isKept_, isKept) == isKept)
		return;
	std::cerr << (isKept ? "all is kept again\n" : "the accounts can't be written: is the disk full?\n");
	for (const auto& [_, session] : sessions_)
		if (session->figure)
			tellWhetherKept(*this, *session->figure);
}

void Realm::advance(Ms span)
{
	constexpr Ms pause = 1000;
	schedule.advance(span);
	if (schedule.now() - savedAt_ >= pause)
		save();
}

bool Realm::end()
{
	save();
	return accounts.saveAnew() || isKept_;
}

std::string Realm::written(const char* format, std::int64_t daysFromNow) const
{
	const std::time_t then = (began_ + schedule.now() + daysFromNow * day) / 1000;
	std::tm parts{};
	gmtime_r(&then, &parts);
	std::ostringstream text;
	text << std::put_time(&parts, format);
	return text.str();
}

void Realm::beginDay(Hero& hero) const
{
	const std::int64_t before = std::exchange(hero.deeds.lastDay, today());
	// Later calls on the same day end here. The day's kills and the orders start anew with each
	// new day, the week's kills only when the week differs as well.
	if (before == today())
		return;
	++hero.deeds.days;
	hero.deeds.killsToday = 0;
	if (weekOf(before) != weekOf(today()))
		hero.deeds.killsThisWeek = 0;
	for (Order& order : hero.orders)
		order.done = 0;
}

void Realm::countTime(Figure& figure)
{
	// exchange moves the mark to now while the old one is subtracted: counted until 60,000 and now
	// 90,000 adds 30,000, and a second call at once adds 0. So the minute timer and vanish can
	// both call it.
	figure.hero->deeds.playedMs += schedule.now() - std::exchange(figure.countedUntil, schedule.now());
}

void Realm::ask(Wish wish, const Figure& by, const Figure& of)
{
	constexpr Ms patience = 120000;
	// Called for its side effect: an earlier wish of the same kind between the two is removed, so
	// just the new deadline counts.
	wasAsked(wish, by, of);
	asked_.push_back({wish, by.id, of.id, schedule.now() + patience});
}

bool Realm::wasAsked(Wish wish, const Figure& by, const Figure& of)
{
	std::erase_if(asked_, [&](const Asked& each) { return each.until < schedule.now(); });
	return std::erase_if(asked_, [&](const Asked& each) {
			   return each.wish == wish && each.by == by.id && each.of == of.id;
		   }) > 0;
}

std::vector<Figure*> Realm::refuse(Wish wish, const Figure& of)
{
	std::vector<Figure*> disappointed;
	std::erase_if(asked_, [&](const Asked& each) {
		const bool isMeant = each.wish == wish && each.of == of.id;
		if (Figure* by = isMeant ? figure(each.by) : nullptr)
			disappointed.push_back(by);
		return isMeant;
	});
	return disappointed;
}

void Realm::makePlaces()
{
	for (const MapRow& map : worldMaps()) {
		// One ground serves all zones of a map. The places keep its address, so it must stay where
		// it is in grounds_.
		const Ground& ground = grounds_.emplace(map.id, Ground(map)).first->second;
		for (int zone = 0; zone < map.zones; ++zone) {
			places_.push_back(std::make_unique<Place>(Place{&map, &ground, zone, {}, {}, {}}));
			populate(*this, *places_.back());
		}
	}
}

/** Whoever has been at the door for longest leaves it to the newcomer. */
bool Realm::makeRoom()
{
	if (sessions_.size() < mostSessions)
		return true;
	// A line that is already closing is passed over, as closing it again would gain no room.
	// Whoever has a figure is not thrown out here; if nobody is idle, welcome drops the new
	// socket.
	const auto idle = std::ranges::find_if(
		sessions_, [](const auto& entry) { return !entry.second->figure && entry.second->line->isOpen(); });
	if (idle == sessions_.end())
		return false;
	idle->second->line->close();
	return true;
}

void Realm::welcome(asio::ip::tcp::socket socket)
{
	if (!makeRoom())
		return;
	const int id = ++nextLine_;
	auto session = std::make_unique<Session>();
	session->line = std::make_shared<Connection>(std::move(socket), id);
	// The first callback holds this reference, which works because the session lives on the heap
	// until closed erases it; closed itself finds it by id.
	Session& here = *sessions_.emplace(id, std::move(session)).first->second;
	here.line->start([this, &here](const Frame& frame) { received(here, frame); },
					 [this, id] { closed(id); });

	if (const auto delay = std::exchange(mischief.dropAfter, {}))
		schedule.in(*delay, [line = here.line] { line->close(); });
}

void Realm::closeAll()
{
	for (const auto& [_, session] : sessions_)
		session->line->close();
}

void Realm::closed(int id)
{
	const auto session = sessions_.find(id);
	leaveAccount(*session->second);
	sessions_.erase(session);
}

void Realm::leaveAccount(Session& session)
{
	if (session.figure)
		vanish(*session.figure);
	// Comes after vanish, which still adds played time to the hero, so that the account is
	// reported with it.
	if (Account* account = std::exchange(session.account, nullptr))
		accounts.mayChange(*account);
}

void Realm::received(Session& session, const Frame& frame)
{
	log.add(schedule.now(), session.line->id, frame);
	if (mischief.silent)
		return;
	if (frame.code == code::GET_SESSION_ID)
		return sendKey(session);
	if (!session.keyed)
		return session.line->close();
	try {
		answer(session, frame);
	} catch (const TooShort&) {
		// A client's broken message hurts nobody but itself.
	} catch (const std::exception& error) {
		std::cerr << "client " << session.line->id << ": " << error.what() << "\n";
		session.line->close();
	}
}

void Realm::answer(Session& session, const Frame& frame)
{
	In in(frame.payload);
	// These rows work with the session alone. The others need a figure; without one the frame is
	// dropped in silence.
	if (const auto* row = rowFor({doorRows(), dataRows()}, frame.code))
		return row->handle(*this, session, in);
	const auto* row =
		rowFor({travelRows(),  fightRows(),      growthRows(),  belongingRows(),  mountRows(), lookRows(),
				marketRows(),  tradeRows(),      auctionRows(), peopleRows(),     talkRows(),  companyRows(),
				clanRows(),    duelRows(),       luckRows(),    protectionRows(), craftRows(), gemRows(),
				featureRows(), dailyRouteRows(), unopenedRows()},
			   frame.code);
	if (row && session.figure)
		row->handle(*this, *session.figure, in);
}

void Realm::sendKey(Session& session)
{
	if (session.keyed || mischief.key == Mischief::Key::Missing)
		return;
	Bytes key = mischief.fixedKey;
	if (key.empty())
		for (std::size_t at = 0; at < keyLength; ++at)
			key.push_back(static_cast<std::uint8_t>(roll(1, 255)));

	// The announced length is fixed before Cut shortens the bytes: a key of 16 is then announced
	// as 16 and sent as 8, while Negative announces -16 with all 16 bytes.
	int count = static_cast<int>(key.size());
	if (mischief.key == Mischief::Key::Negative)
		count = -count;
	if (mischief.key == Mischief::Key::Empty) {
		key.clear();
		count = 0;
	}
	if (mischief.key == Mischief::Key::Cut)
		key.resize(key.size() / 2);
	// Goes out before useKey, for the client learns the key from this very frame.
	session.line->send(frameOf(Out(code::GET_SESSION_ID).b(count).raw(key)));
	session.line->useKey(key);
	session.keyed = true;
}

void Realm::send(Session& session, Out message)
{
	if (mischief.silent || mischief.withheld == message.code())
		return;
	// exchange clears the setting, so one message is spoiled and the next goes out whole;
	// falseLength below works alike.
	if (const auto length = std::exchange(mischief.cutAfter, {}))
		message.payload().resize(std::min(*length, message.payload().size()));
	sendLate(session, message.code(), frameOf(message, std::exchange(mischief.falseLength, {})));
}

/** Never out of its order among those of its kind, and all that changes what somebody owns is of one. */
void Realm::sendLate(Session& session, Code code, Bytes frame)
{
	const auto& late = mischief.late;
	constexpr Code alone[] = {code::REQUEST_ITEM_INFO, code::REQUEST_ITEM_PLAYER, code::VIEW_ITEM_AUCTION,
							  code::OPEN_UI_SHOP,      code::LOAD_ITEM_AUCTION,   code::REQUEST_ICON};
	const auto kind = std::ranges::find(alone, code);
	const bool mayOvertake = late.isOutOfStep && kind != std::end(alone);
	// Slot 0 is the common queue; with isOutOfStep each code in alone has its own, from 1 to 6.
	// max keeps the order inside a queue: if the last message is due at 1300, one drawn for 1050
	// waits until 1300 as well.
	Ms& last = session.lastDue[mayOvertake ? 1 + static_cast<int>(kind - std::begin(alone)) : 0];
	const Ms delay = late.most > 0 ? roll(static_cast<int>(late.least), static_cast<int>(late.most)) : 0;
	last = std::max(last, schedule.now() + delay);
	if (last <= schedule.now())
		return session.line->send(std::move(frame));
	schedule.in(last - schedule.now(),
				[line = session.line, frame = std::move(frame)] { line->send(frame); });
}

void Realm::tell(const Figure& figure, Out message)
{
	if (figure.session)
		send(*figure.session, std::move(message));
}

void Realm::tellAll(const Place& place, const Out& message, const Figure* except)
{
	for (const Figure* figure : place.figures)
		if (figure != except)
			tell(*figure, message);
}

namespace {

/** The same in every login, also after the world was started anew: clients keep wishes by it. */
int numberOfPlayer(std::string_view name)
{
	constexpr std::uint32_t first = 1'000'000, most = 2'000'000'000;
	// FNV-1a over the bytes, where the overflow of the unsigned sum is intended. The result lies
	// between 1,000,000 and 2,000,999,999, so it fits a positive int.
	std::uint32_t sum = 2166136261u;
	for (const char letter : name)
		sum = (sum ^ static_cast<std::uint8_t>(letter)) * 16777619u;
	return static_cast<int>(first + sum % most);
}

} // namespace

Figure& Realm::appear(Hero& hero, Session* session, bool isShadow)
{
	auto figure = std::make_unique<Figure>();
	figure->id = isShadow ? -++nextFigure_ : ++nextFigure_;
	// If the number from the name is taken already, the one from the counter stays.
	if (const int own = numberOfPlayer(hero.name); session && !figures_.contains(own))
		figure->id = own;
	figure->hero = &hero;
	figure->session = session;
	figure->countedUntil = schedule.now();
	return *figures_.emplace(figure->id, std::move(figure)).first->second;
}

// Trade, party and place are left while the figure can still be found by id. The erase at the end
// destroys it, so the caller's reference is dead afterwards.
void Realm::vanish(Figure& figure)
{
	endTrade(*this, figure);
	leaveParty(*this, figure);
	leave(*this, figure);
	countTime(figure);
	std::erase_if(asked_, [&](const Asked& each) { return each.by == figure.id || each.of == figure.id; });
	if (figure.session)
		figure.session->figure = nullptr;
	figures_.erase(figure.id);
}

Figure* Realm::figure(int id)
{
	const auto found = figures_.find(id);
	return found == figures_.end() ? nullptr : found->second.get();
}

Figure* Realm::figureNamed(std::string_view name)
{
	const auto found =
		std::ranges::find_if(figures_, [&](const auto& entry) { return entry.second->hero->name == name; });
	return found == figures_.end() ? nullptr : found->second.get();
}

Place* Realm::place(int map, int zone)
{
	const auto found = std::ranges::find_if(
		places_, [&](const auto& place) { return place->map->id == map && place->zone == zone; });
	return found == places_.end() ? nullptr : found->get();
}

void notice(Realm& realm, const Figure& figure, std::string_view text)
{
	realm.tell(figure, Out(code::SERVER_MESSAGE).U(text));
}

void dialog(Realm& realm, const Figure& figure, std::string_view text)
{
	realm.tell(figure, Out(code::SERVER_DIALOG).U(text));
}

bool isAwaited(Realm& realm, Wish wish, const Figure* by, const Figure& of)
{
	const bool isFromAfar = wish == Wish::Party || wish == Wish::JoinParty;
	// The wish is used up even if the place doesn't fit, so one answer may ask just once. Party
	// wishes hold across places.
	const bool is = by && realm.wasAsked(wish, *by, of) && (isFromAfar || by->place == of.place);
	if (!is)
		notice(realm, of, "Người này không còn chờ nữa.");
	return is;
}

void tellWhetherKept(Realm& realm, const Figure& figure)
{
	if (realm.isKept())
		notice(realm, figure, "Thế giới đã lưu lại được, không có gì bị mất.");
	else
		dialog(realm, figure, "Ổ đĩa của thế giới đã đầy: những gì bạn có từ lúc này chưa được lưu.");
}

} // namespace practice
