#include "autoplay/PrivateDailyAuto.h"

namespace vestarn::PrivateDailyAuto {

void Read(Message& msg) {}
void Reset() {}
void UpdateRuntime() {}
void OpenPanel() {}
bool IsRunning() { return false; }
bool OwnsWorker() { return false; }
void OtherAutoStarted() {}
void PauseTravel(const std::string& reason) {}
bool AllowsZizudoTarget(const Char& target) { return false; }
bool AllowsInstanceBoss(const Mob& mob) { return false; }

} // namespace vestarn::PrivateDailyAuto
