#pragma once

/** What a client beside others does for them: bets, one trade, the box, one item on the workbench. */
namespace vestarn::Bots {

void update();

/** Forgets what was under way. */
void startOver();

} // namespace vestarn::Bots
