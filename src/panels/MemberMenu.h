#pragma once

#include <functional>
#include <string>

#include "core/Containers.h"
#include "core/Ref.h"

namespace vestarn {

class Command;

/**
 * What can be done with somebody in a list. The list may change while the menu is open: each entry keeps the
 * name, and does nothing once that has left the list.
 */
class MemberMenu {
public:
	using Act = std::function<void(const std::string& name)>;

	MemberMenu(std::string name, std::function<bool(const std::string& name)> isListed);

	MemberMenu& offer(const std::string& caption, const Act& act);

	/** Asks first. */
	MemberMenu& offer(const std::string& caption, const std::string& question, const Act& act);

	// What many lists offer.
	MemberMenu& offerInfo();
	MemberMenu& offerChat(const std::string& caption);
	MemberMenu& offerParty();
	MemberMenu& offerWay();
	MemberMenu& offerFriendship();

	/** What has nothing to do with them. */
	MemberMenu& add(const Ref<Command>& entry);

	void open(int position) const;

private:
	std::function<void()> whileListed(const Act& act) const;

	const std::string name_;
	const std::function<bool(const std::string&)> isListed_;
	MyVector<Ref<Command>> entries_;
};

} // namespace vestarn
