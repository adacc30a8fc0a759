#include "handler/Messages.h"

namespace vestarn {

void monsterSprites(Message& msg) {}

} // namespace vestarn
