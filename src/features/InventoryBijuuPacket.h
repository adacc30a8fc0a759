#pragma once

#include "net/Message.h"

namespace vestarn::InventoryBijuuPacket {

inline void Handle(Message&) {}

} // namespace vestarn::InventoryBijuuPacket
