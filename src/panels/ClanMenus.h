#pragma once

#include <functional>

#include "core/Ref.h"

namespace vestarn {

class Item;
struct Member;

/** What clan members can do, each by rank. */
namespace ClanMenus {

bool isMember(const std::string& name);

/** The clan's own affairs. `isStorageMeant`: its next part can be unlocked as well. */
void openAffairs(bool isStorageMeant);

/** Of the member's rank, and how the list is shown; `showAnew` follows a change of that. */
void openRanks(const Member& member, const std::function<void()>& showAnew);
void openMember(const std::string& name);

/** For something in the storage. */
void openItem(const Ref<Item>& item);

} // namespace ClanMenus
} // namespace vestarn
