#pragma once

/** What a client beside others does for them: bets, one trade, the box, one item on the workbench. */
namespace vestarn::Bots {

void update();

} // namespace vestarn::Bots
