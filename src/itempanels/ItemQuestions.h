#pragma once

namespace vestarn {

/** What is asked before something is done with items. */
namespace ItemQuestions {

/** A part of the stack in that cell of the bag goes to a cell of its own. */
void askForSplit(int cell);

/** Which of the two items that send greetings, by `Service::sendGreeting`. */
void askForGreeting(int type);

} // namespace ItemQuestions
} // namespace vestarn
