/*
 * Moves a hero through a chain of quests, each a list of steps from a table. The state is three
 * numbers in the hero: the quest, its step, which is -1 until the quest is taken, and the count
 * within that step. Deeds arrive through questProgress, talks through talkAboutQuest and
 * takeQuest, used things through useForQuest; they meet in nextStep, which either opens the next
 * step or calls finishQuest. A new step is checked at once by seeWhatIsDone, which may call
 * questProgress again, so several fulfilled steps can pass within one call.
 */
#include "practice/Crafts.h"
#include "practice/Features.h"

#include <algorithm>

/** Quests: how far a hero is, who has a part in them, and what comes of it. */
namespace practice {

namespace {

// Table order is step order, since hero.step is an index into this list. The pointers lead into
// the table itself, so they stay usable after the hero has moved on.
std::vector<const QuestStepRow*> stepsOf(int quest)
{
	std::vector<const QuestStepRow*> steps;
	for (const QuestStepRow& step : questStepRows())
		if (step.quest == quest)
			steps.push_back(&step);
	return steps;
}

/** Who has something to say about a step. */
int speakerOf(const Hero& hero, const QuestStepRow& step)
{
	switch (step.goal) {
	case TalkTo:
	case Answer:
	case Lesson:
	case Escort: return personFor(hero, step.target);
	case Challenge: return step.npc;
	default: return nobody;
	}
}

/** How far the hero is with a step after the newest deed. */
int countFor(const Hero& hero, const QuestStepRow& step)
{
	// Goals that are a condition are measured anew, so asking twice does no harm; the others add
	// one per call and rely on one report per deed. After a count of 2 a further kill gives 3,
	// while a pile of 5 collected pieces gives 5 however often it is asked.
	switch (step.goal) {
	case Collect: {
		const auto pile = std::ranges::find(hero.bag, step.target, &Stack::item);
		return pile == hero.bag.end() ? 0 : pile->quantity;
	}
	case Reach: return hero.map == step.target ? 1 : 0;
	case Rise: return hero.level();
	case Wear: return static_cast<int>(std::ranges::count(hero.worn, step.target, &Stack::item));
	case Befriend: return static_cast<int>(hero.friends.size());
	default: return hero.count + 1;
	}
}

/** The monster that a step is about, also for what it drops; -1 for none. */
int preyOf(const QuestStepRow& step)
{
	if (step.goal == Kill || step.goal == Challenge)
		return step.target;
	const auto dropper = std::ranges::find(monsterRows(), step.target, &MonsterRow::drop);
	return step.goal == Collect && dropper != monsterRows().end() ? dropper->id : -1;
}

void handOver(Realm& realm, Figure& figure, const QuestStepRow& step)
{
	Cells& bag = figure.hero->bag;
	const auto pile = std::ranges::find(bag, step.target, &Stack::item);
	if (pile != bag.end())
		take(realm, figure, static_cast<int>(pile - bag.begin()), std::min(step.count, pile->quantity));
}

void finishQuest(Realm& realm, Figure& figure)
{
	Hero& hero = *figure.hero;
	// Holds on to the finished row, because passQuests raises hero.quest. The collected things are
	// taken before that, and the reward comes after it, as passQuests empties the cells with quest
	// things. By then the step is -1 too, which callTo needs to name the next giver. If give
	// fails, the thing goes by post.
	const QuestRow& done = *quest(hero.quest);
	for (const QuestStepRow* step : stepsOf(done.id))
		if (step->goal == Collect)
			handOver(realm, figure, *step);
	constexpr int fameOfQuest = 20;
	hero.xu += done.coins;
	gainFame(realm, figure, fameOfQuest);
	passQuests(realm, figure, hero.quest + 1);
	const int giver = personFor(hero, done.giver);
	say(realm, figure, giver, std::string(done.thanks) + callTo(hero, giver));
	sendMoney(realm, figure);
	if (done.item >= 0 && !give(realm, figure, Stack{done.item, 1}))
		post(realm, figure, std::string(done.name), std::string(done.thanks),
			 {.item = done.item, .quantity = 1});
	gainExperience(realm, figure, done.experience);
}

constexpr int rope = 231, turnItem = 340, ring = 36;
constexpr int adornment = 2; ///< among what a step wants improved

int bookOf(const Hero& hero)
{
	constexpr int books[] = {-1, 40, 49, 58, 67, 76, 85}; // by class
	return books[hero.classId];
}

/** What a step needs and nobody sells. */
Stack neededFor(const Hero& hero, const QuestStepRow& step)
{
	// An empty stack means that nothing has to be given. A Challenge without a person needs the
	// rope, since useForQuest starts it from there instead of a talk.
	switch (step.goal) {
	case Use: return item(step.target)->type == QuestThing ? Stack{step.target, 1} : Stack{};
	case Read: return {bookOf(hero), 1};
	case Challenge: return step.npc < 0 ? Stack{rope, 1} : Stack{};
	case Turn: return {turnItem, step.count};
	case Improve: return step.target == adornment ? Stack{ring, 1} : Stack{};
	default: return {};
	}
}

/** What is opened in the village opens anywhere. */
bool isThePlaceFor(const Figure& figure, const QuestStepRow& step)
{
	constexpr int gourd = 219;
	constexpr struct {
		int item, from, to;
	} spots[] = {{233, 1600, 1920}, {266, 60, 320}}; // where the map has its cross, and the stage
	// A step on the quest's own map passes wherever the hero stands. Otherwise the map has to
	// match first; then the gourd asks for water, and the things in spots for a stretch of x with
	// both ends included: thing 233 works at 1600 and at 1920, not at 1599. Other things work on
	// the whole map.
	if (step.map == quest(step.quest)->map)
		return true;
	if (step.map != figure.place->map->id)
		return false;
	if (step.target == gourd)
		return figure.place->ground->isWater(figure.x, figure.y);
	return std::ranges::none_of(spots, [&](const auto& spot) {
		return spot.item == step.target && (figure.x < spot.from || figure.x > spot.to);
	});
}

void handOverWhatIsNeeded(Realm& realm, Figure& figure)
{
	// Needs a running step, as currentStep is read unchecked. One piece in the bag is enough to
	// give nothing, so repeated calls don't add up.
	if (const Stack needed = neededFor(*figure.hero, *currentStep(*figure.hero));
		!needed.empty() && std::ranges::count(figure.hero->bag, needed.item, &Stack::item) == 0)
		give(realm, figure, needed);
}

/** What is to be tried once may already have taken the last point, and the best thing to wear. */
bool hasPractised(const Hero& hero, const QuestStepRow& step)
{
	switch (step.goal) {
	case Spread: return hero.potential != Hero{}.potential;
	case Learn: return std::ranges::any_of(hero.skills, [](const auto& known) { return known.second > 1; });
	case Improve:
		return std::ranges::any_of(hero.worn, [&](const Stack& worn) {
			const auto kind = worn.empty() ? std::nullopt : kindOf(worn.row());
			return kind && worn.upgrade > 0 && questTargetOf(*kind) == step.target;
		});
	default: return false;
	}
}

/** Who begins a step may have the thing or the friends, stand at the place, or have practised before. */
void seeWhatIsDone(Realm& realm, Figure& figure)
{
	const QuestStepRow& step = *currentStep(*figure.hero);
	handOverWhatIsNeeded(realm, figure);
	// These goals may be fulfilled already, with no new deed to report them. questProgress
	// measures them and may come back here through nextStep; the chain ends at the first step that
	// isn't fulfilled, or with the quest.
	if (step.goal == Collect || step.goal == Reach || step.goal == Rise || step.goal == Wear ||
		step.goal == Befriend || hasPractised(*figure.hero, step))
		questProgress(realm, figure, step.goal, step.target);
}

void nextStep(Realm& realm, Figure& figure)
{
	Hero& hero = *figure.hero;
	hero.count = 0;
	// With three steps, the last one goes from 2 to 3, which ends the quest; passQuests then sets
	// the step back to -1 and sends TASK_FINISH, so TASK_NEXT is left out.
	if (++hero.step == static_cast<int>(stepsOf(hero.quest).size()))
		return finishQuest(realm, figure);
	realm.tell(figure, Out(code::TASK_NEXT));
	seeWhatIsDone(realm, figure);
}

/** Steps that are answers share the questions of the first one. */
std::vector<const QuestionRow*> questionsFor(const Hero& hero)
{
	const int step = currentStep(hero)->goal == Answer ? 0 : hero.step;
	std::vector<const QuestionRow*> found;
	for (const QuestionRow& row : questionRows())
		if (row.quest == hero.quest && row.step == step)
			found.push_back(&row);
	return found;
}

/** The answer to one of the questions, and the next one behind it. */
void judge(Realm& realm, Figure& figure, int npc, std::size_t number, std::size_t answer);

/** One after the other. */
void examine(Realm& realm, Figure& figure, int npc, std::size_t number)
{
	const QuestionRow& row = *questionsFor(*figure.hero)[number];
	askPlayer(realm, figure, npc, row.text, textsOf(row.answers),
			  [&, npc, number](std::size_t answer) { judge(realm, figure, npc, number, answer); });
}

void judge(Realm& realm, Figure& figure, int npc, std::size_t number, std::size_t answer)
{
	const auto questions = questionsFor(*figure.hero);
	// Fetched before nextStep moves the hero, for the reply belongs to the step that was just
	// answered.
	const std::string_view reply = currentStep(*figure.hero)->answer;
	if (static_cast<int>(answer) != questions[number]->right)
		return say(realm, figure, npc, "Chưa đúng. Nghĩ kỹ rồi quay lại nhé.");
	if (number + 1 < questions.size())
		return examine(realm, figure, npc, number + 1);
	const bool isShared = currentStep(*figure.hero)->goal == Answer;
	const QuestStepRow* step = nullptr;
	// One examination covers a whole row of Answer steps. If steps 0 to 2 are answers and step 3
	// is a Kill, the loop runs three times and stops at 3; a Lesson passes once. A finished quest
	// leaves no step, which ends the loop too.
	do {
		nextStep(realm, figure);
		step = currentStep(*figure.hero);
	} while (isShared && step && step->goal == Answer);
	say(realm, figure, npc, reply.empty() ? "Đúng rồi. Ta hỏi tiếp nhé." : reply);
}

/** A ground that has no way in, and no exit. */
int secretGroundOf(int npc)
{
	constexpr int belowCliff = 78;
	constexpr struct {
		int npc, ground;
	} grounds[] = {{9, 73}, {10, 56}, {11, 0}, {15, 74}};
	const auto row = std::ranges::find(grounds, npc, [](const auto& each) { return each.npc; });
	return row == std::end(grounds) ? belowCliff : row->ground;
}

/** "#" stands for the one with which this player talks. */
std::string withButton(const Figure& figure, std::string_view text)
{
	std::string words(text);
	if (const std::size_t at = words.find('#'); at != std::string::npos)
		words.replace(at, 1, figure.session && figure.session->isPhone ? "nút hai thanh kiếm" : "phím Enter");
	return words;
}

/** They leave their place and go with the hero. */
void takeAlong(Realm& realm, Figure& figure, int npc)
{
	constexpr int hidden = 15;
	// The message carries a position, not an id: the people of this map are numbered from 0 in
	// table order, so those before the one who leaves must be counted as well.
	int index = 0;
	for (const PlaceRow& row : placeRows())
		if (row.kind == Person && row.map == figure.place->map->id) {
			if (row.id == npc)
				realm.tell(figure, Out(code::NPC_PLAYER_UPDATE).b(index).b(hidden));
			++index;
		}
	// Marks that somebody follows; leadOn does nothing while this is 0.
	figure.hero->count = 1;
	say(realm, figure, npc, "Nhà bà em ở phía tây. Mình đi thôi!");
}

} // namespace

const QuestStepRow* currentStep(const Hero& hero)
{
	// -1 stands for a quest that is offered but not begun, so null tells callers to look at the
	// giver instead. Other numbers must lie within the list.
	return hero.step < 0 ? nullptr : stepsOf(hero.quest)[static_cast<std::size_t>(hero.step)];
}

int personFor(const Hero& hero, int npc)
{
	return npc == ownHead ? rowOf(classRows(), hero.classId)->master : npc;
}

std::string questCaption(const Hero& hero, int npc)
{
	const QuestRow* row = quest(hero.quest);
	if (!row)
		return {};
	const auto isHere = [&](int map) { return map == ownHead || map == hero.map; };
	if (const QuestStepRow* step = currentStep(hero))
		return speakerOf(hero, *step) == npc && isHere(step->map) ? std::string(step->name) : std::string();
	return personFor(hero, row->giver) == npc && isHere(row->map) ? "Nhiệm vụ: " + std::string(row->name)
																  : std::string();
}

std::string callTo(const Hero& hero, int speaker)
{
	// There is a text only between two quests, and not if the next giver is the speaker or
	// ownHead. The leading space lets finishQuest append it to the thanks.
	const QuestRow* next = hero.step < 0 ? quest(hero.quest) : nullptr;
	return next && next->giver != ownHead && next->giver != speaker
			   ? " " + std::string(npc(next->giver)->name) + " đang cần con giúp."
			   : "";
}

void greetNewcomer(Realm& realm, const Figure& figure)
{
	const Hero& hero = *figure.hero;
	const QuestRow& first = *quest(0);
	if (hero.quest == first.id && hero.step < 0 && hero.map == first.map)
		notice(realm, figure,
			   withButton(figure, "Bấm # để nói chuyện với " + std::string(npc(first.giver)->name) + "."));
}

void talkAboutQuest(Realm& realm, Figure& figure, int npc)
{
	Hero& hero = *figure.hero;
	const QuestStepRow* step = currentStep(hero);
	if (step && (step->goal == Answer || step->goal == Lesson))
		return examine(realm, figure, npc, 0);
	if (step && step->goal == Challenge)
		return goTo(realm, figure, secretGroundOf(npc));
	if (step && step->goal == Escort)
		return takeAlong(realm, figure, npc);
	if (step) {
		// Kept because nextStep may raise hero.quest. The step pointer outlives the move, as it
		// leads into the table and not into the hero.
		const int before = hero.quest;
		nextStep(realm, figure);
		if (hero.quest == before) // else they are thanked
			say(realm, figure, npc, step->answer.empty() ? practice::npc(npc)->greeting : step->answer);
		return;
	}
	say(realm, figure, npc, withButton(figure, quest(hero.quest)->description));
	beginStep(realm, figure, 0);
}

// True means that the chosen entry belonged to the quest and is dealt with. A lesson with a single
// question takes the entry itself as the answer; an offered quest claims just entry 0 and asks
// once more before talkAboutQuest begins it.
bool takeQuest(Realm& realm, Figure& figure, int npc, std::size_t entry)
{
	const Hero& hero = *figure.hero;
	const QuestStepRow* step = currentStep(hero);
	if (step && step->goal == Lesson && step->target == npc && questionsFor(hero).size() == 1) {
		judge(realm, figure, npc, 0, entry); // who knows the question needn't wait for it
		return true;
	}
	const QuestRow* offered = step ? nullptr : quest(hero.quest);
	if (!offered || personFor(hero, offered->giver) != npc || entry != 0)
		return false;
	askPlayer(realm, figure, npc, withButton(figure, offered->description), {"Nhận nhiệm vụ", "Để sau"},
			  [&, npc](std::size_t answer) {
				  if (answer == 0)
					  talkAboutQuest(realm, figure, npc);
			  });
	return true;
}

void renewWhatIsNeeded(Realm& realm, Figure& figure, int npc)
{
	const Hero& hero = *figure.hero;
	if (currentStep(hero) && personFor(hero, quest(hero.quest)->giver) == npc)
		handOverWhatIsNeeded(realm, figure);
}

/** Clients count them one by one, and throw away what belongs to them. Numbers without a quest are passed
 * over. */
void passQuests(Realm& realm, Figure& figure, int next)
{
	Hero& hero = *figure.hero;
	hero.step = -1;
	// Goes on over numbers that have no quest, but not beyond the last row. With quests 2 and 5
	// and nothing between, finishing 2 asks for 3 and stops at 5, with three TASK_FINISH messages.
	// The quest things are cleared at each number.
	while (hero.quest < next || (!quest(hero.quest) && hero.quest < questRows().back().id)) {
		++hero.quest;
		realm.tell(figure, Out(code::TASK_FINISH));
		for (Stack& stack : hero.bag)
			if (!stack.empty() && stack.row().type == QuestThing)
				stack = {};
	}
}

void sendQuest(Realm& realm, const Figure& figure)
{
	const Hero& hero = *figure.hero;
	const QuestRow& row = *quest(hero.quest);
	const auto steps = stepsOf(row.id);
	Out out(code::TASK_GET);
	out.s(row.id)
		.b(hero.step)
		.U(row.name)
		.U(withButton(figure, row.description))
		.b(static_cast<int>(steps.size()));
	for (const QuestStepRow* step : steps)
		out.U(step->name);
	out.s(hero.count);
	for (const QuestStepRow* step : steps)
		out.s(step->count);
	// What the steps are after, for a client that plays by itself.
	out.b(1).s(steps[0]->goal == Rise ? steps[0]->target : 0);
	for (const QuestStepRow* step : steps)
		out.s(preyOf(*step))
			.b(preyOf(*step) < 0 ? 0 : monster(preyOf(*step))->rank)
			.s(step->goal == Collect ? step->target : -1);
	realm.tell(figure, std::move(out));
}

void beginStep(Realm& realm, Figure& figure, int step)
{
	figure.hero->step = step;
	figure.hero->count = 0;
	// The quest has to go out first: seeWhatIsDone may send counts and further steps, which mean
	// nothing to a client without it.
	sendQuest(realm, figure);
	seeWhatIsDone(realm, figure);
}

void questProgress(Realm& realm, Figure& figure, Goal goal, int target)
{
	constexpr Ms bringsBack = 2000;
	Hero& hero = *figure.hero;
	const QuestStepRow* step = currentStep(hero);
	if (step && step->goal == Challenge && goal == Kill)
		goal = Challenge;
	if (!step || step->goal != goal || (goal != Rise && step->target != target))
		return;
	const int before = hero.count;
	hero.count = countFor(hero, *step);
	if (step->count > 0 && hero.count != before)
		realm.tell(figure, Out(code::TASK_UPDATE).s(hero.count));
	// A count of 0 in the table still asks for one deed. With 10 wanted, the step stays until
	// countFor gives 10 or more.
	if (hero.count < std::max(1, step->count))
		return;
	const int map = figure.place->map->id;
	// A map without exits would hold the winner, so a timer leads home. It looks the figure up by
	// id and compares the map, for two seconds later the player may be gone or elsewhere.
	if (goal == Challenge && std::ranges::count(exitRows(), map, &ExitRow::map) == 0)
		realm.schedule.in(bringsBack, [&realm, id = figure.id, map] {
			Figure* hero = realm.figure(id);
			if (hero && hero->place && hero->place->map->id == map)
				goHome(realm, *hero);
		});
	nextStep(realm, figure);
}

bool useForQuest(Realm& realm, Figure& figure, int cell)
{
	constexpr int noPerson = -2;
	const QuestStepRow* step = currentStep(*figure.hero);
	const Stack& used = figure.hero->bag[static_cast<std::size_t>(cell)];
	if (!step)
		return false;
	// The rope leads to the secret ground and isn't taken here, unlike the things below, of which
	// one is used up.
	if (step->goal == Challenge && step->npc < 0 && used.item == rope && isThePlaceFor(figure, *step)) {
		goTo(realm, figure, secretGroundOf(noPerson));
		return true;
	}
	const bool isMeant = (step->goal == Use && step->target == used.item && isThePlaceFor(figure, *step)) ||
						 (step->goal == Read && used.item == bookOf(*figure.hero));
	if (!isMeant)
		return false;
	take(realm, figure, cell, 1);
	questProgress(realm, figure, step->goal, step->target);
	return true;
}

void leadOn(Realm& realm, Figure& figure)
{
	constexpr int home = 480, tooFar = 1;
	const QuestStepRow* step = currentStep(*figure.hero);
	if (!step || step->goal != Escort || figure.hero->count == 0)
		return;
	// Leaving the map loses the follower: count 0 keeps leadOn idle until takeAlong sets it to 1
	// again. On the right map the step is done at an x of 480 or less.
	if (figure.place->map->id != step->map) {
		figure.hero->count = 0;
		realm.tell(figure, Out(code::TASK_FOLLOW_FAIL).b(tooFar));
	} else if (figure.x <= home) {
		nextStep(realm, figure);
	}
}

bool isWantedForQuest(const Figure& figure, int item)
{
	const QuestStepRow* step = currentStep(*figure.hero);
	return step && step->goal == Collect && step->target == item && step->map == figure.place->map->id;
}

} // namespace practice
