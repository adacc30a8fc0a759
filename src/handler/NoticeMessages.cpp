#include "handler/Messages.h"

namespace vestarn {

void serverDialog(Message& msg) {}
void serverAlert(Message& msg) {}
void serverMessage(Message& msg) {}
void chatMap(Message& msg) {}
void chatPrivate(Message& msg) {}
void chatServer(Message& msg) {}
void chatParty(Message& msg) {}
void chatClan(Message& msg) {}
void alertMessage(Message& msg) {}
void alertOpenWeb(Message& msg) {}
void alertSendSms(Message& msg) {}
void achievementProgress(Message& msg) {}
void taskProgress(Message& msg) {}
void resetPoint(Message& msg) {}
void hiddenQuest(Message& msg) {}

} // namespace vestarn
