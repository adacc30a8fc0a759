#pragma once

#include "core/Ref.h"

namespace vestarn {
class Item;
}

/** What clan members type in. */
namespace vestarn::ClanQuestions {

void askForClanNotice();
void askForClanContribution();
void askForClanWithdrawal();

/** Who is to have that thing of the clan's. */
void askForReceiver(const Ref<Item>& thing);

} // namespace vestarn::ClanQuestions
