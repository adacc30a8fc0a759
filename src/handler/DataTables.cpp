#include "handler/Messages.h"

namespace vestarn {

void dataVersions(Message& msg) {}
void dataTable(Message& msg) {}
void mapTable(Message& msg) {}
void skillTable(Message& msg) {}
void itemTable(Message& msg) {}
void forgetTables(Message& msg) {}

} // namespace vestarn
