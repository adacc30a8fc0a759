#include "autoplay/PrivateDailyAuto.h"

namespace vestarn::PrivateDailyAuto {

void OpenPanel() {}
void ClosePanel() {}

} // namespace vestarn::PrivateDailyAuto
