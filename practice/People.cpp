/*
 * Opens the menus of NPCs, takes the player's choice and carries it out. choose reads a choice
 * first as the answer to an open question, then as the quest entry, then as one of the NPC's rows
 * in menuRows, whose action follow runs. askPlayer leaves a question and its callback in
 * figure.question, and choose uses it up, so a figure has at most one open.
 */
#include "practice/Features.h"

#include <algorithm>
#include <utility>

/** The NPCs: their menus, and what they do for the player. */
namespace practice {

namespace {

// Being on the same map is enough; distance plays no part.
bool standsHere(const Figure& figure, int npc)
{
	return std::ranges::any_of(placeRows(), [&](const PlaceRow& row) {
		return row.kind == Person && row.id == npc && row.map == figure.place->map->id;
	});
}

/** For good: whoever just presses on looks around first. */
void chooseClass(Realm& realm, Figure& figure, int npc, std::string_view name)
{
	if (figure.hero->classId != 0)
		return say(realm, figure, npc, "Con đã có thầy rồi.");
	// The name must be in classRows, since what the search finds is used at once. offerClasses
	// passes an empty name only for a hero who has a class, and then the return above comes first.
	const int chosen = std::ranges::find(classRows(), name, &ClassRow::name)->id;
	// Runs when a later message brings the answer, so npc and chosen are copied, while realm and
	// figure are held by reference and must outlive the question. Answer 1 is the second text and
	// joins; 0 backs out.
	const auto join = [&, npc, chosen](std::size_t answer) {
		if (answer != 1)
			return;
		joinClass(realm, figure, chosen);
		say(realm, figure, npc,
			"Từ nay con là " + std::string(rowOf(classRows(), chosen)->name) + ". " +
				std::string(practice::npc(npc)->greeting));
	};
	askPlayer(realm, figure, npc, "Chọn phái rồi thì không đổi được nữa. Con chắc chưa?",
			  {"Để con xem thêm", "Con chắc rồi"}, join);
}

void offerClasses(Realm& realm, Figure& figure, int npc)
{
	if (figure.hero->classId != 0)
		return chooseClass(realm, figure, npc, {}); // who says that it is too late
	std::vector<std::string_view> names;
	for (const ClassRow& row : classRows())
		if (row.master == npc)
			names.push_back(row.name);
	// The list is local, so the callback takes a copy, and the answer is an index into it. Nothing
	// is settled yet: chooseClass asks once more.
	askPlayer(realm, figure, npc, "Con muốn theo phái nào?", names, [&, npc, names](std::size_t answer) {
		if (answer < names.size())
			chooseClass(realm, figure, npc, names[answer]);
	});
}

void chat(Realm& realm, Figure& figure, int npc)
{
	const QuestStepRow* step = currentStep(*figure.hero);
	if (step && step->goal == Meet && step->target == npc)
		talkAboutQuest(realm, figure, npc);
	else
		say(realm, figure, npc, std::string(practice::npc(npc)->greeting) + callTo(*figure.hero, npc));
}

void travelTo(Realm& realm, Figure& figure, std::string_view name)
{
	// The menu's text is the key, so it must match a name in worldMaps to the letter.
	goTo(realm, figure, std::ranges::find(worldMaps(), name, &MapRow::name)->id);
}

/** There is one way in from each gate; from elsewhere it is the own school, or the nearest. */
void goToSchool(Realm& realm, Figure& figure)
{
	constexpr struct {
		int gate, school, head;
	} schools[] = {{56, 72, 10}, {0, 27, 11}, {73, 1, 9}};
	const int map = figure.place->map->id, head = personFor(*figure.hero, ownHead);
	// A gate goes before the hero's own school: from map 0 the way leads to 27 for everybody.
	// Elsewhere the head decides, so 9 leads to map 1; if no row fits, it is the first school, 72.
	auto way = std::ranges::find_if(schools, [&](const auto& each) { return each.gate == map; });
	if (way == std::end(schools))
		way = std::ranges::find_if(schools, [&](const auto& each) { return each.head == head; });
	goTo(realm, figure, way == std::end(schools) ? schools[0].school : way->school);
}

void savePlace(Realm& realm, Figure& figure, int npc)
{
	realm.memory<Home>(figure).map = figure.place->map->id;
	say(realm, figure, npc, "Ta ghi rồi. Từ nay con trở về " + std::string(figure.place->map->name) + ".");
}

void tellRules(Realm& realm, const Figure& figure)
{
	realm.tell(figure, Out(code::ALERT_MESSAGE)
						   .U("Luật đấu")
						   .U("- Tỷ thí khi cả hai cùng chịu.\n"
							  "- Ai cạn máu trước thì thua, nhưng không chết.\n"
							  "- Quá ba phút, hoặc có người rời đi, thì hoà."));
}

/** The screens that clients never ask for by themselves. */
void openFeature(Realm& realm, Figure& figure, std::string_view name)
{
	constexpr struct {
		std::string_view name;
		Code code;
	} features[] = {{"Hành trình", code::MARRO_JOURNEY},     {"Mùa giải", code::MARRO_SEASON},
					{"Thành tựu", code::MARRO_ACHIEVEMENT},  {"Tiến trình", code::PLAYER_PROGRESSION},
					{"Xưởng nhẫn cụ", code::MARRO_CRAFTING}, {"Giá chợ", code::MARRO_MARKET},
					{"Bang hội", code::CLAN_PROGRESSION},    {"Đại chiến", code::AKATSUKI_RAID}};
	const auto found = std::ranges::find(features, name, [](const auto& each) { return each.name; });
	showFeature(realm, figure, found->code);
}

void replaceSword(Realm& realm, Figure& figure, int npc)
{
	static constexpr int sword = 194;
	const Hero& hero = *figure.hero;
	const auto isIn = [](const auto& cells) { return std::ranges::count(cells, sword, &Stack::item) > 0; };
	// All three places are searched, so a sword put away in the box doesn't earn a second one. If
	// give fails, nothing is said here and the player can ask again.
	if (isIn(hero.bag) || isIn(hero.box) || isIn(hero.worn))
		say(realm, figure, npc, "Kiếm của con vẫn còn đó mà.");
	else if (give(realm, figure, Stack{sword, 1}))
		say(realm, figure, npc, "Lần này nhớ giữ cho kỹ nhé.");
}

void follow(Realm& realm, Figure& figure, const MenuRow& entry, std::size_t option)
{
	// The first text is the entry itself and its answers follow, so option 0 picks texts[1]. With
	// three texts, options 0 and 1 are valid and 2 ends below. A lone text leaves nothing to
	// choose, and Travel then takes it as the destination.
	const auto texts = textsOf(entry.caption);
	const std::string_view choice = option + 1 < texts.size() ? texts[option + 1] : std::string_view();
	if (texts.size() > 1 && choice.empty())
		return;
	switch (entry.action) {
	case OpenAuction: return showAuction(realm, figure, static_cast<int>(option));
	case OpenPanel: return realm.tell(figure, Out(code::OPEN_UI).b(entry.panel));
	case OpenZones: return showZones(realm, figure);
	case Travel: return travelTo(realm, figure, texts.size() > 1 ? choice : texts[0]);
	case GoToSchool: return goToSchool(realm, figure);
	case Chat: return chat(realm, figure, entry.npc);
	case JoinClass: return chooseClass(realm, figure, entry.npc, choice);
	case TellNews: return tellNews(realm, figure, entry.panel);
	case OfferClasses: return offerClasses(realm, figure, entry.npc);
	case TaskOrder: return handleOrder(realm, figure, entry.npc, entry.panel, option);
	case GloryOrder: return handleGlory(realm, figure, entry.npc, option);
	case LostSword: return replaceSword(realm, figure, entry.npc);
	case SavePlace: return savePlace(realm, figure, entry.npc);
	case TellRules: return tellRules(realm, figure);
	case OpenSanctum: return showSanctum(realm, figure);
	case Caves:
		return option == 0 ? rewardForCaves(realm, figure, entry.npc) : travelTo(realm, figure, choice);
	case OpenFeature: return openFeature(realm, figure, choice);
	}
}

/** Two of them answer everywhere: the auction also opens from the utility centre. */
bool canHear(const Figure& figure, int npc)
{
	constexpr int sage = 25, auctioneer = 28;
	return npc == sage || npc == auctioneer || standsHere(figure, npc);
}

void openMenu(Realm& realm, Figure& figure, In& in)
{
	const int npc = in.s();
	if (!canHear(figure, npc))
		return;
	// A question left open would take the first choice from this menu as its answer.
	figure.question = {};
	renewWhatIsNeeded(realm, figure, npc);
	Out out(code::OPEN_UI_MENU);
	// The quest's caption is entry 0, which choose relies on. An NPC with neither quest nor menu
	// rows gives a greeting, and no menu is sent.
	if (const std::string caption = questCaption(*figure.hero, npc); !caption.empty())
		out.U(caption);
	else if (std::ranges::count(menuRows(), npc, &MenuRow::npc) == 0)
		return say(realm, figure, npc, practice::npc(npc)->greeting);
	realm.tell(figure, std::move(out));
}

void choose(Realm& realm, Figure& figure, int npc, std::size_t entry, std::size_t option)
{
	if (!canHear(figure, npc) || figure.dead())
		return;
	// The question is taken out before its callback runs, so that the callback can ask the next
	// one, as offerClasses does through chooseClass. A choice made with another NPC drops the
	// question and counts as a menu entry.
	if (const auto asked = std::exchange(figure.question, {}); asked.then && asked.npc == npc)
		return asked.then(entry);
	// A quest shifts the NPC's own rows by one: entry 2 is then the second row, without a quest
	// the third.
	if (!questCaption(*figure.hero, npc).empty() && entry-- == 0)
		return talkAboutQuest(realm, figure, npc);
	for (const MenuRow& row : menuRows())
		if (row.npc == npc && entry-- == 0)
			return follow(realm, figure, row, option);
}

void chooseEntry(Realm& realm, Figure& figure, In& in)
{
	in.b();
	const int npc = in.ub();
	const std::size_t entry = in.ub();
	// Just one value is read inside the call, because C++ doesn't fix the order in which arguments
	// are evaluated.
	choose(realm, figure, npc, entry, in.ub());
}

void askForQuest(Realm& realm, Figure& figure, In& in)
{
	const int npc = in.ub();
	const std::size_t entry = in.ub();
	// An open question goes first, so its answer is never mistaken for taking a quest. What
	// takeQuest turns down is treated as a menu choice, with option 0 if the message holds none.
	if (!figure.question.then && canHear(figure, npc) && takeQuest(realm, figure, npc, entry))
		return;
	choose(realm, figure, npc, entry, in.left() > 0 ? in.ub() : 0);
}

constexpr PlayRow rows[] = {
	{code::OPEN_UI_MENU, openMenu},
	{code::MENU, chooseEntry},
	{code::TASK_GET, askForQuest},
};

} // namespace

/** Clients show no speech of somebody who is not there. */
void say(Realm& realm, const Figure& figure, int npc, std::string_view text)
{
	realm.tell(figure, Out(code::OPEN_UI_SAY).s(npc).U(text));
	if (!standsHere(figure, npc))
		notice(realm, figure, text);
}

void askPlayer(Realm& realm, Figure& figure, int npc, std::string_view text,
			   const std::vector<std::string_view>& answers, std::function<void(std::size_t answer)> then)
{
	Out out(code::OPEN_UI_CONFIRM);
	out.s(npc).U(text).b(static_cast<int>(answers.size()));
	for (const auto answer : answers)
		out.U(answer);
	realm.tell(figure, std::move(out));
	figure.question = {npc, std::move(then)};
}

std::span<const PlayRow> peopleRows() { return rows; }

} // namespace practice
