#include "autoplay/tasks/AutoTask.h"

namespace vestarn {

AutoTask::AutoTask(std::string phai, int LorETask) {}
void AutoTask::Run(Script& script) {}
std::string AutoTask::ToString() const { return "Auto nhiệm vụ"; }

} // namespace vestarn
