#pragma once

#include <cstdint>
#include <string>

#include "autoplay/Armed.h"
#include "core/Ref.h"
#include "core/Script.h"
#include "core/Time.h"

namespace vestarn {

class Auto;
class AutoTask;
class Buff;
class TanSat;

/** The auto-play's runner: it has one task at a time and does its steps one after the other. */
namespace Code {

// They outlive the login, and reach nobody else.
inline During<Ref<Auto>> task{thisCharacter}; // the task that runs, or none

/** Quests that rest for daily work, or daily work that gets nowhere and lets the quests go on meanwhile. */
inline During<Ref<Auto>> resting{thisCharacter};

// As they were started last.
inline Ref<TanSat> tanSat;
inline Ref<AutoTask> autoTask;
inline Ref<Buff> buff;

inline int restAfterMap = 500; // milliseconds of rest after each map of a way
inline Armed hasOwnSpeed;
inline int ownSpeed = 0;             // a walking speed of the player's own choice
inline bool isAutoChatShown = false; // only shown

/** When the zone last changed: the next change waits for a while. */
inline std::int64_t changedZoneAt = 0;

/** The game screen opens: the runner starts and the character's settings are read. */
void resume();

/** Each step. */
void update();

/** Ends the runner and keeps the settings. The task goes on after the next login. */
void suspend();

/** The task takes the place of the one before it. None of these waits. */
void start(const Ref<Auto>& next);
void stopAll();

/** The same for managers, which go on themselves. */
void dropTask();

/** Whatever moves the character ends, for the player wants something else of it. */
void freeCharacter();

/** The task has done its work: the one that has rested goes on. */
void finishTask();

/** Says what has ended by itself. It stays in the status until somebody acts again. */
void sayEnd(const std::string& text);

/** A setting says whether a task of that class runs. Whoever replaces it switches the setting off. */
template <class Task>
void follow(bool isOn)
{
	const bool runs = bool(task.as<Task>()), rests = bool(resting.as<Task>());
	if (isOn && !runs && !rests)
		start(make<Task>());
	else if (!isOn && rests)
		resting = nullptr;
	else if (!isOn && runs)
		finishTask();
}

/** Massacre; -1 stands for any kind or any monster. */
void massacre(int templateId, int mobId);

/** Quests, for a school in its short form, up to a level; -1 for no limit. */
void followQuests(const std::string& phai, int untilQuest);

/** Support of the party's leader: revives, buffs. */
void supportParty(bool isHsx, bool isBuff);

/**
 * Something that the player asks for and that takes a while: a way, a talk. The newest ends the one before
 * it, and the task rests meanwhile. What the auto-play wants itself is in Errands.h.
 */
void startErrand(const std::string& name, Script::Body body);
void goToMap(int mapID);
void leaveThrough(int way);
inline bool isOnWay = false; // of these two: the player waits behind a box

/** Says it over the own character. */
void say(const std::string& text);

/** What the task does, or a manager without one, and why it waits. Empty when nobody acts. */
std::string nameOfTask();

/** The server wants something else of the character: it may be on its way to where it is needed no longer. */
void ordersHaveChanged();

// For Hands.h and Errands.h.
/** The player takes the character: whatever acts by itself ends where it waits. */
void letGo();

/** Whoever has the character now begins a step; what the last one waited for is over. */
void beginAnew();
bool isOnErrand();

// Commands.cpp
/** True when a line typed into the public chat was a command. */
bool runCommand(const std::string& text);

/** Moves to where the character dies. */
void die();

} // namespace Code
} // namespace vestarn
