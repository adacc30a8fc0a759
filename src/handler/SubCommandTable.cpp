#include "handler/Messages.h"
#include "handler/Tables.h"
#include "net/Cmd.h"

namespace vestarn {

constinit const MessageTable subCommandTable{};

} // namespace vestarn
