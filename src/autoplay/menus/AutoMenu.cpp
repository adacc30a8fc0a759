/*
 * Turns tables of entries into menu commands and runs what the player chooses. `show` makes one
 * command for each entry; choosing it notes the place, then runs the entry's work inside
 * `attempt`. The work receives `done`, which runs the steps added by `then` and opens the menu
 * again if the entry stays. Since `done` is a callback, an entry can put a question and finish
 * only when the answer arrives.
 */
#include "autoplay/menus/AutoMenu.h"

#include "core/Numbers.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "front/Questions.h"
#include "panels/AlertPanel.h"
#include "shell/Canvas.h"

namespace vestarn::MenuAutoV2 {

namespace {

// Written when an entry is chosen and used up by the next `show`, so the place returns only if the
// same function opens its menu next.
struct {
	std::string_view menu{}; // the function that shows it
	int place = 0;
} lastChoice;

/** Whatever goes wrong, the player is told. */
void attempt(const Act& act)
{
	try {
		act();
	} catch (const std::exception& failure) {
		// A dialog that the act left open is ended before the failure is shown.
		GameCanvas::endDlg();
		GameCanvas::startOKDlg(text("Không thực hiện được: ", failure.what()));
	}
}

void ask(const std::string& question, int kind, const std::function<void(const std::string&)>& take)
{
	// The answer comes after the `attempt` around the choice has returned, so it needs one of its
	// own.
	Questions::ask(
		question, {.kind = kind}, [take](const std::string& typed) { attempt([&] { take(trim(typed)); }); },
		"Lưu");
}

} // namespace

// Work that is done at once. `stays_` remains false, so the menu isn't reopened.
Entry::Entry(std::string caption, Act act)
	: caption_(std::move(caption)), work_([act = std::move(act)](const Act& done) {
		  act();
		  done();
	  })
{}

Entry::Entry(std::string caption, Work work, std::function<std::string()> value)
	: caption_(std::move(caption)), work_(std::move(work)), value_(std::move(value)), stays_(true)
{}

// Takes the three-part constructor even without a value, because that one sets `stays_`.
Entry Entry::changes(const std::string& caption, const Act& act)
{
	const auto work = [act](const Act& done) {
		act();
		done();
	};
	return {caption, work, {}};
}

Entry& Entry::closes()
{
	stays_ = false;
	return *this;
}

Entry& Entry::then(Act act)
{
	after_.push_back(std::move(act));
	return *this;
}

Entry& Entry::says(const std::string& line)
{
	return then([line] { Code::say(line); });
}

Entry& Entry::tells(const std::string& label)
{
	// The value is read when the step runs, after the change. An entry made without a value holds
	// an empty function, which throws when called, so `tells` needs an entry that has one.
	return then([label, value = value_] { Code::say(label + value()); });
}

Entry& Entry::reads(std::string caption)
{
	caption_ = std::move(caption);
	return *this;
}

Ref<Command> Entry::command(Act chosen, const Act& again) const
{
	// Everything is captured by copy, as the table of entries may be gone by the time the player
	// chooses.
	const auto done = [after = after_, again = stays_ ? again : Act()] {
		for (const Act& act : after)
			act();
		if (again)
			again();
	};
	return make<Command>(caption_, [work = work_, done, chosen = std::move(chosen)] {
		chosen();
		attempt([&] { work(done); });
	});
}

void show(const Entries& entries, const Act& again, const std::source_location& menu)
{
	constexpr int position = 3;
	const std::string_view name = menu.function_name();
	MyVector<Ref<Command>> commands;
	for (const Entry& entry : entries)
		commands.addElement(entry.command(
			[name, place = commands.size()] {
				lastChoice = {name, place};
			},
			again));
	GameCanvas::menu->startAutoAt(commands, position);
	// The rebuilt menu may be shorter: after the third entry was chosen, place 2 is restored only
	// if at least three entries remain.
	if (lastChoice.menu == name && lastChoice.place < commands.size())
		GameCanvas::menu->comeBackTo(lastChoice.place);
	lastChoice = {};
}

Entry informs(const std::string& caption, const std::string& detail)
{
	return {caption, [detail] { GameCanvas::startOKDlg(detail); }};
}

Entry explains(const std::string& caption, const std::string& title, std::string (*words)())
{
	return {caption, [=] { Panels::open<AlertPanel>(title, words()); }};
}

Entry asks(const std::string& label, Setting<int>& setting, const std::string& unit,
		   const std::string& question)
{
	const auto value = [&setting, unit] { return text(setting.get(), unit); };
	const auto work = [&setting, question](const Act& done) {
		ask(question, TField::INPUT_TYPE_NUMERIC, [&setting, done](const std::string& typed) {
			setting = numberIn(typed).value_or(setting.usual());
			done();
		});
	};
	return {label + value(), work, value};
}

Entry asks(const std::string& label, Setting<std::string>& setting, const std::string& question)
{
	const auto work = [&setting, question](const Act& done) {
		ask(question, TField::INPUT_TYPE_ANY, [&setting, done](const std::string& typed) {
			setting = typed;
			done();
		});
	};
	return {label + valueOrUnset(setting), work, [&setting] { return setting.get(); }};
}

Entry asksNumber(const std::string& caption, const std::string& question, int otherwise,
				 std::function<void(int)> take)
{
	const auto work = [=, take = std::move(take)](const Act& done) {
		ask(question, TField::INPUT_TYPE_NUMERIC, [=](const std::string& typed) {
			take(numberIn(typed).value_or(otherwise));
			done();
		});
	};
	return {caption, work, {}};
}

void confirm(const std::string& question, const Act& act)
{
	// The question is closed before the act, which may open a dialog or menu of its own.
	const auto yes = [act] {
		GameCanvas::endDlg();
		attempt(act);
	};
	GameCanvas::startYesNoDlg(question, make<Command>("Xác nhận", yes),
							  make<Command>("Hủy", GameCanvas::endDlg));
}

std::string valueOrUnset(const std::string& value) { return value.empty() ? "Chưa đặt" : value; }

} // namespace vestarn::MenuAutoV2
