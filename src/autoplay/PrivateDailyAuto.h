#pragma once

#include "core/Ref.h"

namespace vestarn {

class Char;

/** The daily route that the server plans. */
namespace PrivateDailyAuto {

inline int queuedSelection = 0;
inline bool queuedSolo = false;

void Reset();
void OpenPanel();
bool OwnsWorker();
bool AllowsZizudoTarget(const Char& target);

} // namespace PrivateDailyAuto
} // namespace vestarn
