#include "handler/Messages.h"

namespace vestarn {

void characterList(Message& msg) {}
void accountConfirmed(Message& msg) {}
void identityCheck(Message& msg) {}
void renameCharacter(Message& msg) {}
void topUpCard(Message& msg) {}
void accountRefused(Message& msg) {}
void protectionState(Message& msg) {}
void iconArrives(Message& msg) {}
void devicePosition(Message& msg) {}
void shortMessage(Message& msg) {}

} // namespace vestarn
