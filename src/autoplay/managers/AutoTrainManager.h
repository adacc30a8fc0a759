#pragma once

/** Trains on the map that suits the character's level. */
namespace vestarn::AutoTrainManager {

void Update();
void ResetForAccount();

/** The player has stopped the auto-play: it goes off. */
void NotifyAbort();

/** The player starts a task by hand: it stops, unless it is itself the one who asks. */
void OnManualAutoRequested();

} // namespace vestarn::AutoTrainManager
