#pragma once

#include <cstdint>
#include <string>

#include "core/Array.h"
#include "core/Ref.h"

namespace vestarn {

class Char;
class Message;
class Mob;

/**
 * The daily route: the server plans what the character does next, and the client does it. The player chooses
 * from which groups of activities the plan is made.
 */
namespace PrivateDailyAuto {

constexpr int groupCount = 20;
extern const std::string names[groupCount];

enum Action { askStatus, startPlan, askProgress, stopPlan, pausePlan, resumePlan, openPanel };

inline bool wantRun = false; // the player has started it, and neither paused nor stopped it
inline bool running = false; // the server does as well
inline int character = 0;    // whom the last answer was about; 0 nobody

// What to do now.
enum Phase {
	onTheWay = 1,
	toPoint = 2,
	fighting = 3,
	againstHunter = 6, // a player whom the server moves
	throughDoor = 7,
	againstPlayer = 8
};
inline int phase = 0, group = 0;
inline int targetMap = 0, targetZone = -2;  // -2: the same, -1: any
inline int targetMob = 0, mobInstance = -1; // or a player's id
inline int npcX = 0, npcY = 0;

// How far it is.
inline int count = 0, total = 0, remaining = 0;
inline std::string status;
inline Array<std::string> reports = Array<std::string>(groupCount);

// Groups are bits, the first one 1.
inline int supported = 31, selection = 31;
inline bool allowSoloRaid = false;
inline int activeSelection = 0; // of the plan that the server has
inline bool activeSolo = false, canResume = false;
inline int queuedSelection = 0; // goes out with the next plan
inline bool queuedSolo = false;

inline int pendingAction = -1; // is sent as soon as the server may be asked again

void updateRuntime(); // each step

/** What the server says of the plan. */
void readPlan(Message& msg);

/** Forgets the plan, which the server keeps. */
void reset();

/** The same, but it goes on after the next login. */
void lineIsCut();

/** All other auto-play ends. */
void takeControl();

/** For `stopPlan` or `pausePlan`, which are sent at once. */
void stop(int action);

// PrivateDailyPanel.cpp
void askForPanel();
void closePanel();

/** The plan is under way, for the character that plays. */
bool isRunning();

/** The current task is the route's. */
bool ownsWorker();

/** Another task begins: the route stops. */
void otherAutoStarted();

/** The way can't be gone without the player, who is told why. */
void pauseTravel(const std::string& reason);

// The only players and bosses that it may fight.
bool allowsZizudoTarget(const Char& target);
bool allowsInstanceBoss(const Mob& mob);

} // namespace PrivateDailyAuto
} // namespace vestarn
