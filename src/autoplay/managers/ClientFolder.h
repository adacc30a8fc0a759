#pragma once

#include <string>
#include <vector>

#include "autoplay/managers/MultiClientAutomation.h"

/**
 * The clients on one machine leave each other small files in a folder: each tells how it is, and takes the
 * orders that were left for it. Whoever can't write or read goes on without.
 */
namespace vestarn::ClientFolder {

/** Takes the place of what it told before. */
void tell(const RemoteClientInfo& me);

/** Those who have told something in the last ten seconds. */
std::vector<RemoteClientInfo> all();

/** Removes what killed clients have left, also one that had this one's number. */
void clearUp();

void leaveOrder(int pid, const std::string& order);

/** Those for this client, each once. */
std::vector<std::string> takeOrders(int pid);

} // namespace vestarn::ClientFolder
