/*
 * Turns a hero's look levels into messages that other players see, and sells the next level of
 * three of them. A level below zero means the look is not there yet, and paid levels end at 9. The
 * layers table joins a look's name, field and message, and changeLook and showLooks walk it. The
 * pages table adds contents and prices: showPage takes a player's request, pays checks and
 * charges, and the new level is told to everybody in the place.
 */
#include "practice/Play.h"

#include <algorithm>

/** What players have earned, as everybody sees it on them, and the pages on which they earn more. */
namespace practice {

namespace {

constexpr int highest = 9;

// A row's position is the level it belongs to. lookOf indexes into it, so the data must hold at
// least highest + 1 rows.
constexpr LookRow looks[] = {
#define ROW(...) {__VA_ARGS__},
#include "practice/data/looks.inc"
#undef ROW
};

// The clamp lets callers pass a level that has no row: -1 reads row 0, and 12 reads row 9.
const LookRow& lookOf(int level) { return looks[std::clamp(level, 0, highest)]; }

/** Auras of gear and seals have five tiers. */
int tierOf(int level) { return (level + 2) / 2; }

/** Messages of this kind tell how a character looks; kind 0 fills a page. */
enum Kind { Page, Look, Action };

void writeBloodline(Out& out, int level) { out.b(level).b(level).i(0).i(0); }

Out titleOf(const Figure& figure)
{
	const int level = figure.hero->looks.title;
	return Out(code::PLAYER_TITLE).b(Look).i(figure.id).b(level).U(lookOf(level).title).b(level);
}

Out beastOf(const Figure& figure)
{
	return Out(code::PLAYER_TREASURE).b(Look).i(figure.id).b(figure.hero->looks.beast);
}

Out bloodlineOf(const Figure& figure)
{
	Out out(code::PLAYER_BLOODLINE);
	out.b(Look).i(figure.id);
	writeBloodline(out, figure.hero->looks.bloodline);
	return out;
}

Out progressionOf(const Figure& figure)
{
	// Three chakra levels make one vip step, cut at 3: level 1 gives 0, level 2 gives 1, level 5
	// gives 2, level 8 gives 3.
	const int level = figure.hero->looks.chakra, vip = std::min(3, (level + 1) / 3);
	Out out(code::PLAYER_PROGRESSION);
	out.b(Look).i(figure.id).b(level).b(level).U(lookOf(level).title);
	return out.b(vip).U(vip > 0 ? "VIP " + std::to_string(vip) : "Thường");
}

Out auraOf(const Figure& figure)
{
	// An aura of -1 is sent too, when it is taken off; the first byte after the id then says so.
	const int level = figure.hero->looks.aura;
	return Out(code::MARRO_EQUIPMENT_COLLECTION)
		.b(Look)
		.i(figure.id)
		.b(level >= 0)
		.b(tierOf(level))
		.b(level % 7)
		.i(0);
}

Out sealsOf(const Figure& figure)
{
	constexpr int gold = 0xF2BC2E;
	const int level = figure.hero->looks.seals;
	return Out(code::GEM_INSCRIPTION)
		.b(Look)
		.i(figure.id)
		.b(level < 0 ? 0 : tierOf(level))
		.i(gold)
		.U("Ấn Kim");
}

/** A beast that walks along by itself. */
Out keptBeastOf(const Figure& figure)
{
	// Tested here because lookOf would turn -1 into row 0 and send that row's follower.
	const int level = figure.hero->looks.kept;
	return Out(code::MAP_ITEM).b(-1).b(1).i(figure.id).s(level < 0 ? 0 : lookOf(level).follower).b(true);
}

struct Layer {
	std::string_view name;
	int Looks::*level;
	Out (*message)(const Figure&);
};
// showLooks sends in this order and changeLook matches these names, so a new look needs a row here
// to reach either.
constexpr Layer layers[] = {
	{"title", &Looks::title, titleOf},
	{"beast", &Looks::beast, beastOf},
	{"bloodline", &Looks::bloodline, bloodlineOf},
	{"chakra", &Looks::chakra, progressionOf},
	{"aura", &Looks::aura, auraOf},
	{"seals", &Looks::seals, sealsOf},
	{"kept", &Looks::kept, keptBeastOf},
};

// The pages: what there is, what comes next, and its price.

struct PageRow {
	Code code;
	int Looks::*level;
	// Called for the level at hand and again for the next one, so it must write the same fields
	// for both.
	void (*writeLevel)(Out&, int level);
	std::int64_t (*earned)(const Deeds&); ///< what the next level asks for, beside money
	int first;                            ///< of it, for the first level that is paid
	Out (*message)(const Figure&);
};

void writeTitle(Out& out, int level)
{
	out.b(level).U(lookOf(level).title).b(level);
	for (const Bonus bonus : {Bonus::AgainstIce, Bonus::AgainstFire, Bonus::AgainstWind,
							  Bonus::AgainstSchools, Bonus::Recovery, Bonus::Shield})
		out.i(titleBonus(level, bonus));
}

/** What a tailed beast does by itself, and how long it rests then. */
constexpr Ms beastRests = 5000;
constexpr int beastDamage(int level) { return 15 * (level + 1); }

void writeBeast(Out& out, int level)
{
	out.b(level).U(lookOf(level).beast).l(beastDamage(level)).i(beastRests);
	out.b(beastBonus(level, Bonus::AgainstMonsters) / percent);
	out.b(beastBonus(level, Bonus::AgainstPlayers) / percent);
}

void writeBlood(Out& out, int level)
{
	constexpr int permille = percent / 10;
	out.b(level).U(lookOf(level).bloodline).b(level).i(0).i(0);
	out.s(bloodlineBonus(level, Bonus::Critical) / permille);
	for (const Bonus bonus : {Bonus::Accuracy, Bonus::Dodge, Bonus::CriticalDamage, Bonus::Chakra})
		out.s(bloodlineBonus(level, bonus) / percent);
}

// titlePage, beastPage and bloodlinePage pick their rows by index, so this order is fixed.
constexpr PageRow pages[] = {
	{code::PLAYER_TITLE, &Looks::title, writeTitle,
	 [](const Deeds& deeds) -> std::int64_t { return deeds.kills; }, 40, titleOf},
	{code::PLAYER_TREASURE, &Looks::beast, writeBeast,
	 [](const Deeds& deeds) -> std::int64_t { return deeds.leaders; }, 1, beastOf},
	{code::PLAYER_BLOODLINE, &Looks::bloodline, writeBlood, [](const Deeds& deeds) { return deeds.blood; },
	 400, bloodlineOf},
};

// Deeds, yen and xu rise with the square of the level, luong in step with it. Title level 3 asks
// for 40 * 3 * 3 = 360 kills, 4500 yen, 2700 xu and 3 luong.
struct Price {
	Price(const PageRow& page, int level)
		: count(std::int64_t{page.first} * level * level), yen(500 * level * level), xu(300 * level * level),
		  luong(level)
	{}
	std::int64_t count;
	int yen, xu, luong;
};

// Everything is compared before anything is taken, so a refusal leaves the hero untouched. Deeds
// are a threshold and are not used up.
bool pays(Hero& hero, const PageRow& page, const Price& price)
{
	if (page.earned(hero.deeds) < price.count || hero.yen < price.yen || hero.xu < price.xu ||
		hero.luong < price.luong)
		return false;
	hero.yen -= price.yen;
	hero.xu -= price.xu;
	hero.spendGold(price.luong);
	return true;
}

void sendPage(Realm& realm, const Figure& figure, const PageRow& page)
{
	const Hero& hero = *figure.hero;
	const int level = hero.looks.*page.level;
	Out out(page.code);
	out.b(Page);
	page.writeLevel(out, level);
	out.z(level < highest);
	if (level < highest) {
		const Price price(page, level + 1);
		page.writeLevel(out, level + 1);
		out.l(page.earned(hero.deeds)).l(price.count).l(price.yen).l(price.xu).i(price.luong);
	}
	if (page.code == code::PLAYER_TREASURE)
		out.U("Mỗi đòn của Vĩ thú trả lại 1% HP và MP cho chủ.");
	realm.tell(figure, std::move(out));
}

/** Whoever looks at a page for the first time begins with its first level. */
void showPage(Realm& realm, Figure& figure, In& in, const PageRow& page)
{
	const bool isUpgrade = in.b() != 0;
	int& level = figure.hero->looks.*page.level;
	// Taken before the next line lifts -1 to 0, so that a first visit counts as a change and is
	// told to the others.
	const int before = level;
	level = std::max(0, level);
	// A first visit that asks for an upgrade starts from level 0 and pays for level 1.
	if (isUpgrade && level < highest) {
		if (pays(*figure.hero, page, Price(page, level + 1)))
			++level;
		else
			dialog(realm, figure, "Bạn chưa đủ điều kiện.");
	}
	sendMoney(realm, figure);
	sendPage(realm, figure, page);
	if (level == before)
		return;
	sendSkills(realm, figure);
	realm.tellAll(*figure.place, page.message(figure));
	if (page.code == code::PLAYER_BLOODLINE) {
		Out awakening(page.code);
		awakening.b(Action).i(figure.id);
		writeBloodline(awakening, level);
		realm.tellAll(*figure.place, awakening);
	}
}

void titlePage(Realm& realm, Figure& figure, In& in) { showPage(realm, figure, in, pages[0]); }
void beastPage(Realm& realm, Figure& figure, In& in) { showPage(realm, figure, in, pages[1]); }
void bloodlinePage(Realm& realm, Figure& figure, In& in) { showPage(realm, figure, in, pages[2]); }

/** What the beast wears. */
Out gearOf(const Figure& figure)
{
	Out out(code::MAP_ITEM);
	out.b(-1).b(0).i(figure.id);
	for (const Stack& stack : figure.hero->looks.gear) {
		out.s(stack.item);
		if (!stack.empty())
			out.b(stack.upgrade).l(-1).b(0).b(0);
	}
	return out;
}

void undressBeast(Realm& realm, Figure& figure, In& in)
{
	const int action = in.b();
	const std::size_t slot = in.ub();
	auto& gear = figure.hero->looks.gear;
	if (action != 0 || slot >= gear.size() || gear[slot].empty())
		return;
	// The bag gets the gear before the slot is cleared: when it has no room, the beast keeps what
	// it wears.
	if (!give(realm, figure, gear[slot]))
		return dialog(realm, figure, "Hành trang đã đầy.");
	gear[slot] = {};
	realm.tellAll(*figure.place, gearOf(figure));
}

constexpr PlayRow rows[] = {
	{code::MAP_ITEM, undressBeast},
	{code::PLAYER_TITLE, titlePage},
	{code::PLAYER_TREASURE, beastPage},
	{code::PLAYER_BLOODLINE, bloodlinePage},
};

} // namespace

std::span<const LookRow> allLooks() { return looks; }

// A level below zero is step 0 and gives nothing. Level 4 is step 5: 750 against fire, ice or
// wind, and 500 for the other three.
int titleBonus(int level, Bonus bonus)
{
	const int step = level < 0 ? 0 : level + 1;
	switch (bonus) {
	case Bonus::AgainstFire:
	case Bonus::AgainstIce:
	case Bonus::AgainstWind: return 150 * step;
	case Bonus::AgainstSchools:
	case Bonus::Shield:
	case Bonus::Recovery: return 100 * step;
	default: return 0;
	}
}

int beastBonus(int level, Bonus bonus)
{
	// Without this, level -1 would give -1 percent against monsters. Level 0 gives 2 percent there
	// and 1 percent against players.
	if (level < 0)
		return 0;
	switch (bonus) {
	case Bonus::AgainstMonsters: return (3 * level + 2) * percent;
	case Bonus::AgainstPlayers: return (level + 1) * percent;
	default: return 0;
	}
}

int bloodlineBonus(int level, Bonus bonus)
{
	const int step = level < 0 ? 0 : level + 1;
	switch (bonus) {
	case Bonus::Critical: return 100 * step;
	case Bonus::Accuracy: return 200 * step;
	case Bonus::Dodge: return 100 * step;
	case Bonus::CriticalDamage: return 500 * step;
	case Bonus::Chakra: return 300 * step;
	default: return 0;
	}
}

// False when no layer has this name. The level is stored as given, and a negative one takes the
// look off: showLooks then leaves it out.
bool changeLook(Realm& realm, Figure& figure, std::string_view layer, int level)
{
	bool isKnown = false;
	for (const Layer& each : layers) {
		if (layer != each.name && layer != "all")
			continue;
		isKnown = true;
		figure.hero->looks.*each.level = level;
		realm.tellAll(*figure.place, each.message(figure));
	}
	return isKnown;
}

void showLooks(Realm& realm, const Figure& whose, const Figure& to)
{
	for (const Layer& layer : layers)
		if (whose.hero->looks.*layer.level >= 0)
			realm.tell(to, layer.message(whose));
}

void dressBeast(Realm& realm, Figure& figure, int item, int slot)
{
	// With at, a slot out of range throws; a negative one becomes a huge index and throws too.
	figure.hero->looks.gear.at(static_cast<std::size_t>(slot)) = {item, 1};
	realm.tellAll(*figure.place, gearOf(figure));
}

void beastHelps(Realm& realm, Figure& figure, int target)
{
	Hero& hero = *figure.hero;
	Looks& own = hero.looks;
	Beast& beast = figure.place->beasts[static_cast<std::size_t>(target)];
	if (own.beast < 0 || realm.schedule.now() < own.beastRestsUntil)
		return;
	// The rest begins before the damage is known, so a target with 1 hp left uses it up as well.
	own.beastRestsUntil = realm.schedule.now() + beastRests;
	// With 40 hp left and a level 4 beast, min(39, 75) leaves the target 1 hp.
	const int damage = std::min(beast.hp - 1, beastDamage(own.beast)); // the last blow is its holder's
	if (damage < 1)
		return;
	beast.hp -= damage;
	// One percent in whole points, up to the maximum: a maximum of 250 gives 2, one below 100
	// gives nothing.
	hero.hp = std::min(hero.maxHp(), hero.hp + hero.maxHp() / 100);
	hero.mp = std::min(hero.maxMp(), hero.mp + hero.maxMp() / 100);
	sendHealth(realm, figure);
	realm.tellAll(*figure.place, Out(code::PLAYER_TREASURE)
									 .b(Action)
									 .i(figure.id)
									 .b(own.beast)
									 .b(0)
									 .i(target)
									 .l(beast.hp)
									 .s(beast.x)
									 .s(beast.y)
									 .l(damage));
}

Out followerSheet(const LookRow& look, const Bytes& picture)
{
	constexpr int frames = 8;
	Out out(code::REQUEST_NPCTEMPLATE);
	out.s(look.follower).b(0).b(1).block(picture);
	out.z(true).b(frames); // it walks through all of them, and has no blows
	for (int frame = 0; frame < frames; ++frame)
		out.b(frame);
	out.b(0).i(1).b(frames);
	// The picture is read row by row: with 4 columns, frame 5 lies in column 1 of row 1, both
	// counted from 0.
	for (int frame = 0; frame < frames; ++frame)
		out.b(0)
			.b(frame % look.columns * look.width)
			.b(frame / look.columns * look.height)
			.b(look.width)
			.b(look.height);
	out.s(frames);
	for (int frame = 0; frame < frames; ++frame)
		out.b(1).s(-look.width / 2).s(-look.height).b(frame).b(0).b(0);
	constexpr int unused = 1 + 1 + 3 + 4; // an empty sequence, a byte, three empty lists, four bytes
	return std::move(out.raw(Bytes(unused)));
}

std::span<const PlayRow> lookRows() { return rows; }

} // namespace practice
