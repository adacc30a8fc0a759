#include "itempanels/UnderWay.h"

#include <algorithm>
#include <tuple>

#include "chars/CharItems.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "core/Time.h"
#include "data/Item.h"
#include "gamescreen/Screen.h"
#include "itempanels/ItemInfo.h"
#include "net/Cmd.h"
#include "shell/Dialogs.h"

namespace vestarn {

namespace {

constexpr std::int64_t patience = 5'000, aMoment = 1'000;

/** How long the last answer took; before the first one any line may be slow. */
struct Pace {
	std::int64_t answer = patience;
};
During<Pace> pace{thisLogin};

MyVector<Ref<Question>>& questions() { return GameScr::gI().questions; }

const Array<Ref<Item>>& cellsOf(int place)
{
	static const Array<Ref<Item>> none(0);
	const CharItems& mine = OwnChar::items();
	switch (place) {
	case Item::UI_BAG: return mine.bag;
	case Item::UI_BOX: return mine.box;
	case Item::UI_BODY: return mine.body;
	case Item::UI_MON: return mine.mounts;
	default: return none;
	}
}

bool isWhole(const Question& question)
{
	const auto& cells = cellsOf(question.from);
	return std::ranges::all_of(
		question.things, [&](const auto& thing) { return cells && std::ranges::count(cells, thing) > 0; });
}

/** An answer may still come: late, or after a notice about another matter. */
bool isOpen(const Question& question, std::int64_t age)
{
	constexpr std::int64_t veryLate = 60'000;
	const bool saysWhatIsLeft = question.isCraft() || question.answer == Cmd::TRADE_OK;
	return age < (question.state == Question::overdue && saysWhatIsLeft ? veryLate : patience);
}

/** Each use takes one of a stack: some stay in the cell even if the server does all that it was asked for. */
bool leavesSome(const Question& question)
{
	if (question.command != Cmd::ITEM_USE)
		return false;
	const Ref<Item> stack = question.things.firstElement();
	int asked = 0;
	for (const auto& other : questions())
		if (other->state != Question::waits && other->things.contains(stack))
			asked += other->command == Cmd::ITEM_USE ? 1 : stack->quantity;
	return asked < stack->quantity;
}

bool isOverdue(const Question& question, std::int64_t age)
{
	return question.state == Question::sent && (age >= patience || (age >= aMoment && leavesSome(question)));
}

/** What is neither worn nor swallowed may open something, or lead to another place. */
bool mayOpen(const Question& question)
{
	constexpr int uses[] = {Cmd::ITEM_USE, Cmd::ITEM_USE_CHANGEMAP, Cmd::ZONE_CHANGE};
	if (std::ranges::count(uses, question.command) == 0)
		return false;
	const Ref<Item> thing = question.things.firstElement();
	return thing->template_->type > Item::TYPE_EAT && !thing->isTypeMounts();
}

bool holds(const Question& question, const Ref<Item>& thing)
{
	return question.state <= Question::sent &&
		   (question.sorted == thing->typeUI || question.things.contains(thing));
}

/** The workbench does one craft at a time, and what is offered in a trade stays in its cell. */
bool isInTheWay(const Question& other, const Question& question)
{
	return (question.isCraft() && other.isCraft()) ||
		   (question.sorted == Item::UI_BAG && other.answer == Cmd::TRADE_OK) ||
		   std::ranges::any_of(question.things, [&](const auto& thing) { return holds(other, thing); });
}

/** The server may still answer it. */
bool isOut(const Question& question)
{
	return question.state == Question::sent || question.state == Question::overdue;
}

/** After all that is under way, and of what waits after what was asked before. */
bool isItsTurn(const Ref<Question>& question)
{
	bool isBefore = true;
	for (const auto& other : questions()) {
		if (other == question)
			isBefore = false;
		else if ((other->state == Question::sent || (other->state == Question::waits && isBefore)) &&
				 isInTheWay(*other, *question))
			return false;
	}
	return true;
}

void send(Question& question)
{
	static int turns = 0;
	question.state = Question::sent;
	question.sentAt = Clock::steady();
	question.turn = ++turns;
	guard("a request about things", question.send);
}

/** Pressed once more before it went out: the newer one holds. */
void replaceWaiting(const Question& question)
{
	for (const auto& other : questions().snapshot())
		if (other->state == Question::waits && other->command == question.command &&
			std::ranges::equal(other->things, question.things))
			questions().removeElement(other);
}

/** Of those that went out; one that seems to be refused only when there is no other. */
template <class Test>
Ref<Question> first(Test test, const Ref<Item>& thing = nullptr)
{
	Ref<Question> found;
	const auto order = [&](const Question& question) {
		return std::tuple{!question.things.contains(thing), question.state == Question::refused,
						  question.turn};
	};
	for (const auto& question : questions())
		if (question->state != Question::waits && test(*question) &&
			(!found || order(*question) < order(*found)))
			found = question;
	return found;
}

/**
 * The first that passes is answered, and over. The server takes all in order, so what was asked before it has
 * been refused without a word; not what was asked after another that passes, as refusals are only guessed.
 */
template <class Test>
Ref<Question> answered(Test test, const Ref<Item>& thing = nullptr)
{
	const Ref<Question> found = first(test, thing);
	if (!found)
		return nullptr;
	int turn = found->turn;
	for (const auto& other : questions())
		if (other->state != Question::waits && test(*other))
			turn = std::min(turn, other->turn);
	questions().removeElement(found);
	for (const auto& other : questions().snapshot())
		if (other->turn < turn && other->state == Question::done)
			questions().removeElement(other);
		else if (other->turn < turn && other->state == Question::sent)
			other->state = Question::refused;
	return found;
}

void finishCraft(const Ref<Question>& question)
{
	if (const Ref<Item>& subject = question->craft.subject)
		forgetDetails(*subject);
	if (question->state == Question::sent)
		Dialogs::endWait();
	question->state = Question::done;
	questions().addElement(question);
}

} // namespace

MyVector<Ref<Item>> Craft::things() const
{
	MyVector<Ref<Item>> all;
	const auto add = [&](const Ref<Item>& thing) {
		if (thing)
			all.addElement(thing);
	};
	add(subject);
	add(gem);
	if (materials)
		std::ranges::for_each(materials, add);
	return all;
}

namespace UnderWay {

void ask(const Ref<Question>& question)
{
	if (!isWhole(*question))
		return;
	if (question->isCraft())
		craftPause.begin();
	replaceWaiting(*question);
	question->sentAt = Clock::steady();
	questions().addElement(question);
	if (isItsTurn(question))
		send(*question);
}

void ask(int command, int place, int cell, std::function<void(int cell)> send)
{
	const auto& cells = cellsOf(place);
	if (!cells.has(cell) || !cells[cell])
		return;
	const auto question = make<Question>();
	question->command = command;
	question->from = place;
	question->things = {cells[cell]};
	question->send = [=, thing = cells[cell]] {
		const auto& now = cellsOf(place);
		send(static_cast<int>(std::ranges::find(now, thing) - now.begin()));
	};
	ask(question);
}

bool has(const Ref<Item>& thing)
{
	return thing &&
		   std::ranges::any_of(questions(), [&](const auto& question) { return holds(*question, thing); });
}

bool isLate(const Ref<Item>& thing)
{
	return std::ranges::any_of(questions(), [&](const auto& question) {
		return question->state == Question::sent && holds(*question, thing) &&
			   Clock::steady() - question->sentAt >= aMoment;
	});
}

bool isUseAwaited(int type)
{
	const std::int64_t longest =
		type == Item::TYPE_EAT ? patience : std::clamp(2 * pace.answer, aMoment, patience);
	return std::ranges::any_of(questions(), [&](const auto& question) {
		return question->command == Cmd::ITEM_USE && isOut(*question) &&
			   question->things.firstElement()->template_->type == type &&
			   Clock::steady() - question->sentAt <= longest;
	});
}

void isTold(const Ref<Item>& thing)
{
	const auto isAbout = [&](const Question& each) {
		return each.answer == 0 && each.things.contains(thing);
	};
	const bool isClear = std::ranges::count_if(questions(), [&](const auto& each) {
							 return isOut(*each) && isAbout(*each);
						 }) == 1; // else it may answer any of them
	const Ref<Question> question = answered(isAbout);
	if (question && isClear)
		pace.answer = Clock::steady() - question->sentAt;
	if (question && question->isCraft())
		finishCraft(question);
}

Ref<Question> take(int answer, const Ref<Item>& thing)
{
	const Ref<Question> found =
		answered([=](const Question& question) { return question.answer == answer; }, thing);
	if (found && found->isCraft())
		craftPause.begin();
	return found;
}

void useIsAnswered()
{
	if (const Ref<Question> use =
			first([](const Question& each) { return each.state == Question::sent && mayOpen(each); }))
		use->state = Question::refused;
}

/** A notice may be about anything: it never ends what has an answer of its own. */
void refuse(bool isByDialog)
{
	const Ref<Question> found = first([](const Question& question) {
		return question.state == Question::done ||
			   (question.state == Question::sent && question.answer != Cmd::TRADE_OK);
	});
	if (found && found->state == Question::done)
		questions().removeElement(found);
	else if (found && (isByDialog || (found->answer == 0 && !found->isCraft())))
		found->state = Question::refused;
}

void forget(int answer)
{
	for (const auto& question : questions().snapshot())
		if (question->answer == answer)
			questions().removeElement(question);
}

void keep(int answer)
{
	for (const auto& question : questions())
		if (question->answer == answer && question->state != Question::waits) {
			question->state = Question::sent;
			question->sentAt = Clock::steady();
		}
}

void advance()
{
	if (!GameScr::instance)
		return;
	const std::int64_t now = Clock::steady();
	for (const auto& question : questions().snapshot()) {
		const std::int64_t age = now - question->sentAt;
		if (isOverdue(*question, age))
			question->state = Question::overdue;
		const bool isMoot = question->state == Question::waits && !isWhole(*question);
		if (isMoot || !isOpen(*question, age))
			questions().removeElement(question);
		else if (question->state == Question::waits && isItsTurn(question))
			send(*question);
	}
}

} // namespace UnderWay
} // namespace vestarn
