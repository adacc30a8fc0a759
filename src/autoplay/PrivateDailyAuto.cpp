#include "autoplay/PrivateDailyAuto.h"

namespace vestarn::PrivateDailyAuto {

void Read(Message& msg) {}
void Reset() {}
bool OwnsWorker() { return false; }
bool AllowsZizudoTarget(const Char& target) { return false; }

} // namespace vestarn::PrivateDailyAuto
