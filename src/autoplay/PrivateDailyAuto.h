#pragma once

#include <string>

#include "core/Ref.h"

namespace vestarn {

class Message;
class Char;
class Mob;

/** The daily route that the server plans. */
namespace PrivateDailyAuto {

inline int queuedSelection = 0;
inline bool queuedSolo = false;

void Read(Message& msg);
void Reset();
void UpdateRuntime(); // each step
void OpenPanel();

bool IsRunning();

/** The current task is the route's. */
bool OwnsWorker();

/** Another task begins: the route stops. */
void OtherAutoStarted();

/** The way can't be gone without the player, who is told why. */
void PauseTravel(const std::string& reason);

bool AllowsZizudoTarget(const Char& target);
bool AllowsInstanceBoss(const Mob& mob);

} // namespace PrivateDailyAuto
} // namespace vestarn
