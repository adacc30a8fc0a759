#pragma once

#include <functional>
#include <source_location>
#include <string>
#include <utility>
#include <vector>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Code.h"
#include "autoplay/Settings.h"
#include "core/Containers.h"
#include "core/Text.h"
#include "front/TField.h"

/**
 * What the menus of the auto-play are written with. A menu is a function that shows a table of entries, made
 * anew each time, so the captions tell what holds now:
 *
 *     show({
 *              {"Dừng auto", Code::stopAll},
 *              toggles("Gom quái: ", autoGatherMobs),
 *              asks("Nhịp Auto: ", autoTickMs, "ms", "Nhịp Auto (50-500 ms)"),
 *          },
 *          showCombat);
 *
 * Whatever acts closes the menu. What changes a setting stays: the menu opens again and shows it.
 */
namespace vestarn::MenuAutoV2 {

using Act = std::function<void()>;

class Entry {
public:
	Entry(std::string caption, Act act);

	/** For one that waits for an answer: it calls `done` once it has it. */
	using Work = std::function<void(const Act& done)>;
	Entry(std::string caption, Work work, std::function<std::string()> value);

	/** Changes something else that the menu shows. */
	static Entry changes(const std::string& caption, const Act& act);

	/** What follows, in this order. Nothing does when the player gives no answer. */
	Entry& then(Act act);
	Entry& says(const std::string& line);

	/** Says the new value, with these words before it. */
	Entry& tells(const std::string& label);

	/** In place of the label and the value. */
	Entry& reads(std::string caption);

	/** The menu closes for good, although this changes a setting. */
	Entry& closes();

	/** It calls `chosen` first, and `again` behind what stays. */
	Ref<Command> command(Act chosen, const Act& again) const;

private:
	std::string caption_;
	Work work_;
	std::function<std::string()> value_;
	std::vector<Act> after_;
	bool stays_ = false;
};

using Entries = MyVector<Entry>;

/** `again` opens it anew after a change; it then stands where it was. */
void show(const Entries& entries, const Act& again = {},
		  const std::source_location& menu = std::source_location::current());

/** Says more about something, and does nothing. */
Entry informs(const std::string& caption, const std::string& detail);

/** A long text beside the menu, as it is at that time. */
Entry explains(const std::string& caption, const std::string& title, std::string (*words)());

/** A setting, or a flag that lasts as long as the game. */
template <class Flag>
Entry toggles(const std::string& label, Flag& flag)
{
	const auto value = [&flag] { return std::string(AdvancedAuto::onOff(flag)); };
	const auto work = [&flag](const Act& done) {
		flag = !flag;
		done();
	};
	return {label + value(), work, value};
}

/** Without a number in the answer the setting gets what it is otherwise. */
Entry asks(const std::string& label, Setting<int>& setting, const std::string& unit,
		   const std::string& question);
Entry asks(const std::string& label, Setting<std::string>& setting, const std::string& question);

/** For what is no setting. */
Entry asksNumber(const std::string& caption, const std::string& question, int otherwise,
				 std::function<void(int)> take);

/** Asks once more before something that can't be undone. */
void confirm(const std::string& question, const Act& act);

/** "Chưa đặt" for an empty one. */
std::string valueOrUnset(const std::string& value);

// The menus below the first one.
void showCombat();
void showTasks();
void showParty();
void showPickup();
void showPk();
void showInventory();
void showUtilities();
void showActivities();
void showAdvanced();
void showAutomation();

// Reached from more than one of them.
void showEquipmentWorkflow();

// Beside them.
void showNpcs();
void showSkillLooks();

} // namespace vestarn::MenuAutoV2
