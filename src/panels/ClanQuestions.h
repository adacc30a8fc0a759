#pragma once

/** What clan members type in. */
namespace vestarn::GameScr {

void askForClanNotice();
void askForClanContribution();
void askForClanWithdrawal();

/** Who is to have a thing of the clan's. */
void askForReceiver();

} // namespace vestarn::GameScr
