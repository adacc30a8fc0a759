/*
 * Runs fights between two figures and the screens around them. A duel is two figures whose
 * duelWith hold each other's ids. An accepted invitation, or a challenge to a figure without a
 * session, leads to begin, which links the two and starts the timers. It ends by a deciding blow
 * in endsDuel or without a winner in leaveDuel, and either way both sides are cleared. A pursuit
 * is a separate, one-sided mark. Timers carry ids and look the figures up again, since those may
 * be gone by then.
 */
#include "practice/Play.h"

#include <algorithm>

/** Duels by consent, pursuits without it, the arena and its ranking. */
namespace practice {

namespace {

constexpr Ms thinks = 1000, strikes = 2000, longest = 180000;

// Clears only the winner's side; the loser's is the caller's task. An hp of 0 is what leaveDuel
// sends when nobody has won.
void clearDuel(Realm& realm, const Figure& loser, Figure& winner, int hp)
{
	realm.tellAll(*winner.place, Out(code::TEST_END).i(loser.id).i(winner.id).i(hp));
	winner.duelWith = 0;
}

/** One whom the world moves hits back, lightly. */
void hitBack(Realm& realm, int id)
{
	Figure* figure = realm.figure(id);
	Figure* opponent = figure ? realm.figure(figure->duelWith) : nullptr;
	// The next blow is scheduled only at the end of this function, so each early return, such as
	// this one after the duel is over, also stops the chain.
	if (!opponent)
		return;
	if (figure->place != opponent->place)
		return leaveDuel(realm, *figure);
	const int damage = felt(*opponent->hero, figure->hero->attack() / 4, figure->hero->classId);
	// Asked before the blow is dealt: one that would kill ends the duel and is not applied. Past
	// this point hp is greater than damage, so left is at least 1.
	if (endsDuel(realm, *figure, *opponent, damage))
		return;
	const int left = opponent->hero->hp - damage;
	realm.tellAll(*figure->place, Out(code::PLAYER_ATTACK_PLAYER).i(figure->id).b(0).i(opponent->id));
	realm.tellAll(*figure->place,
				  Out(code::HAVE_ATTACK_PLAYER).i(opponent->id).l(left).l(damage).l(opponent->hero->mp).l(0));
	hurt(realm, *opponent, damage);
	realm.schedule.in(strikes, [&realm, id] { hitBack(realm, id); });
}

void begin(Realm& realm, Figure& one, Figure& other)
{
	// Checked again here, since time has passed between the request and the consent, and either
	// may have moved, died or begun another duel.
	if (one.duelWith || other.duelWith || one.place != other.place || one.dead() || other.dead())
		return;
	one.duelWith = other.id;
	other.duelWith = one.id;
	realm.tellAll(*one.place, Out(code::TEST_INVITE_ACCEPT).i(one.id).i(other.id));
	// The opponent's id goes along so that this timer leaves a later duel with somebody else
	// alone.
	realm.schedule.in(longest, [&realm, id = one.id, with = other.id] {
		if (Figure* still = realm.figure(id); still && still->duelWith == with)
			leaveDuel(realm, *still);
	});
	if (!other.session)
		realm.schedule.in(strikes, [&realm, id = other.id] { hitBack(realm, id); });
}

/** Those whom the world moves always agree. */
void challenge(Realm& realm, const Figure& figure, const Figure& other)
{
	realm.schedule.in(thinks, [&realm, id = figure.id, with = other.id] {
		Figure *one = realm.figure(id), *two = realm.figure(with);
		if (one && two)
			begin(realm, *one, *two);
	});
}

void invite(Realm& realm, Figure& figure, In& in)
{
	Figure* other = realm.figure(in.i());
	if (!other || other == &figure || other->place != figure.place || other->duelWith || figure.duelWith)
		return notice(realm, figure, "Người này không tỷ thí được lúc này.");
	if (!other->session)
		return challenge(realm, figure, *other);
	realm.ask(Wish::Duel, figure, *other);
	realm.tell(*other, Out(code::TEST_INVITE).i(figure.id));
}

void accept(Realm& realm, Figure& figure, In& in)
{
	// The challenger may be null, so isAwaited has to turn that down before the pointer is used.
	if (Figure* challenger = realm.figure(in.i()); isAwaited(realm, Wish::Duel, challenger, figure))
		begin(realm, *challenger, figure);
}

void pursue(Realm& realm, Figure& figure, In& in)
{
	const Figure* other = realm.figure(in.i());
	if (!other || other == &figure || other->place != figure.place)
		return;
	figure.pursues = other->id;
	realm.tell(figure, Out(code::ME_CUU_SAT).i(other->id));
	realm.tell(*other, Out(code::ADD_CUU_SAT).i(figure.id));
}

// --- Ranking, arena, dungeon and battlefield ---

/** All who fight one just now, each pair once. */
std::vector<const Figure*> duellists(const Realm& realm)
{
	std::vector<const Figure*> fighting;
	// Both sides hold an id, and only the smaller one is listed: of 5 and 9, 5 < 9 counts and 9 <
	// 5 does not. Without a duel duelWith is 0, which no positive id is below.
	for (const auto& [id, figure] : realm.allFigures())
		if (id < figure->duelWith)
			fighting.push_back(figure.get());
	return fighting;
}

void describeMatch(Realm& realm, Figure& figure, In& in)
{
	const int id = in.left() > 0 ? in.b() : 0;
	const auto fighting = duellists(realm);
	// Matches are numbered from 1 in the order of duellists, just as listMatches sends them.
	if (id < 1 || id > std::ssize(fighting))
		return dialog(realm, figure, "Trận đấu đã kết thúc.");
	const Figure &one = *fighting[static_cast<std::size_t>(id) - 1], &other = *realm.figure(one.duelWith);
	dialog(realm, figure,
		   one.hero->name + " còn " + std::to_string(one.hero->hp) + " HP, " + other.hero->name + " còn " +
			   std::to_string(other.hero->hp) + " HP.");
}

void listMatches(Realm& realm, const Figure& figure)
{
	const auto fighting = duellists(realm);
	if (fighting.empty())
		return dialog(realm, figure, "Lúc này không có trận tỷ thí nào.");
	Out out(code::TEST_DUN_LIST);
	out.b(static_cast<int>(fighting.size()));
	int id = 0;
	for (const Figure* one : fighting)
		out.b(++id).U(one->hero->name).U(realm.figure(one->duelWith)->hero->name);
	realm.tell(figure, std::move(out));
}

void answerRanking(Realm& realm, Figure& figure, In& in)
{
	constexpr int toFight = 1;
	const bool challenges = in.b() == toFight;
	const Figure* other = realm.figureNamed(in.U());
	if (!other || other == &figure)
		return notice(realm, figure, "Người này không có mặt.");
	if (!challenges)
		return dialog(realm, figure, other->hero->name + ": cấp " + std::to_string(other->hero->level()));
	if (!other->session)
		return challenge(realm, figure, *other);
	realm.ask(Wish::Duel, figure, *other);
	realm.tell(*other, Out(code::TEST_DUN_INVITE).i(figure.id));
}

void rewardDungeon(Realm& realm, Figure& figure, In&)
{
	constexpr int envelope = 242;
	int& chests = figure.hero->deeds.chests;
	// The count drops to 0 only after the things are in the bag, so a failed attempt can be
	// repeated.
	if (chests > 0 && give(realm, figure, {envelope, chests}))
		chests = 0;
}

void rewardBattle(Realm& realm, Figure& figure, In&)
{
	notice(realm, figure, "Chưa có phần thưởng chiến trường nào.");
}

void sendRanking(Realm& realm, const Figure& figure)
{
	std::vector<const Hero*> heroes;
	for (const auto& [_, other] : realm.allFigures())
		heroes.push_back(other->hero);
	std::ranges::sort(heroes, std::greater(), &Hero::experience);
	constexpr std::size_t most = 20;
	heroes.resize(std::min(heroes.size(), most));
	Out out(code::RANKED_MATCH);
	out.b(static_cast<int>(heroes.size()));
	for (std::size_t rank = 0; rank < heroes.size(); ++rank)
		out.U(heroes[rank]->name)
			.i(static_cast<int>(rank) + 1)
			.U("Cấp " + std::to_string(heroes[rank]->level()) + ", sẵn sàng");
	realm.tell(figure, std::move(out));
}

constexpr PlayRow rows[] = {
	{code::TEST_INVITE, invite},         {code::TEST_INVITE_ACCEPT, accept},
	{code::TEST_DUN_INVITE, accept},     {code::TEST_GT_INVITE, accept},
	{code::ADD_CUU_SAT, pursue},         {code::TEST_DUN_LIST, describeMatch},
	{code::RANKED_MATCH, answerRanking}, {code::REWARD_PB, rewardDungeon},
	{code::REWARD_CT, rewardBattle},
};

} // namespace

bool endsDuel(Realm& realm, Figure& winner, Figure& loser, int damage)
{
	// True tells the caller to drop the blow. With 40 hp a damage of 40 ends the duel, 39 does
	// not.
	if (winner.duelWith != loser.id || loser.hero->hp > damage)
		return false;
	// A tenth of the full health, but never 0: 250 gives 25, while 7 would give 0 and becomes 1.
	loser.hero->hp = std::max(1, loser.hero->maxHp() / 10);
	loser.duelWith = 0;
	clearDuel(realm, loser, winner, loser.hero->hp);
	return true;
}

/** Without a winner. */
void leaveDuel(Realm& realm, Figure& figure)
{
	// exchange clears this side and hands over the old id in one step, so that both are free
	// afterwards.
	Figure* other = realm.figure(std::exchange(figure.duelWith, 0));
	if (other)
		clearDuel(realm, figure, *other, 0);
}

void rememberKiller(Realm& realm, Figure& killer, const Figure& killed)
{
	constexpr int mostCrimes = 100;
	killed.hero->enemies.insert(killer.hero->name);
	killer.hero->crimes = std::min(killer.hero->crimes + 1, mostCrimes);
	realm.tell(killer, Out(code::UPDATE_PK).b(killer.hero->crimes));
}

void endPursuits(Realm& realm, const Figure& figure)
{
	// Covers both directions: those who pursue this figure, and its own pursuit. Only figures in
	// its current place are reached, so this has to run while the figure still stands there.
	for (Figure* pursuer : figure.place->figures)
		if (pursuer->pursues == figure.id || (pursuer == &figure && pursuer->pursues)) {
			pursuer->pursues = 0;
			realm.tellAll(*figure.place, Out(code::CLEAR_CUU_SAT).i(pursuer->id));
		}
}

void tellNews(Realm& realm, Figure& figure, int news)
{
	enum { newClan, ranking, matches, dungeon, battlefield };
	switch (news) {
	case newClan:
		return realm.tell(figure, Out(code::OPEN_TEXT_BOX_ID).U("Tên gia tộc mới (10 lượng)").s(ClanName));
	case ranking: return sendRanking(realm, figure);
	case matches: return listMatches(realm, figure);
	case dungeon: return reviewSanctum(realm, figure);
	case battlefield: return dialog(realm, figure, "Chưa có chiến trường nào mở ở vùng này.");
	}
}

std::span<const PlayRow> duelRows() { return rows; }

} // namespace practice
