#include "features/MarroPowerHub.h"

namespace vestarn::MarroPowerHub {

void openLast() {}

} // namespace vestarn::MarroPowerHub
