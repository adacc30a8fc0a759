#pragma once

/** Turns cards over, opens items and buys, up to their limits. */
namespace vestarn::AutoActivityManager {

void Update();
void ResetForAccount();
void DisableRuntime();

} // namespace vestarn::AutoActivityManager
