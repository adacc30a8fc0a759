#pragma once

/** What clan members type in. */
namespace vestarn::GameScr {

void askForClanNotice();
void askForClanContribution();
void askForClanWithdrawal();

/** Who is to have that thing of the clan's. */
void askForReceiver(int item);

} // namespace vestarn::GameScr
