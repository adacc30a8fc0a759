/*
 * Builds a menu of actions on one named person and opens it. The offer functions append commands
 * in the order of the calls and return the menu itself, so that calls can be chained until open()
 * hands the entries over. The ready-made offers go through offer(), which wraps the action in a
 * check that the name is still listed.
 */
#include "panels/MemberMenu.h"

#include <utility>

#include "data/mResources.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "net/Service.h"
#include "panels/ChatMenu.h"
#include "panels/GameMenu.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"

namespace vestarn {

MemberMenu::MemberMenu(std::string name, std::function<bool(const std::string& name)> isListed)
	: name_(std::move(name)), isListed_(std::move(isListed))
{}

std::function<void()> MemberMenu::whileListed(const Act& act) const
{
	// The command may run after this builder is gone, so the name, the check and the action are
	// copied into it and nothing refers back to the members.
	return [=, name = name_, isListed = isListed_] {
		if (isListed(name))
			act(name);
	};
}

MemberMenu& MemberMenu::offer(const std::string& caption, const Act& act)
{
	entries_.addElement(make<Command>(caption, whileListed(act)));
	return *this;
}

MemberMenu& MemberMenu::offer(const std::string& caption, const std::string& question, const Act& act)
{
	// The name is checked twice: once when the entry is chosen, before the question appears, and
	// again when it is answered, since the list can change in between.
	return offer(caption, [question, answer = whileListed(act)](const std::string&) {
		GameCanvas::startYesNoDlg(question, answer);
	});
}

MemberMenu& MemberMenu::offerInfo()
{
	return offer(mResources::CHAR_ORDER[6], [](const std::string& name) {
		Service::gI().viewInfo(name);
		GameScr::resetButton();
	});
}

MemberMenu& MemberMenu::offerChat(const std::string& caption)
{
	return offer(caption, ChatMenu::openPrivateChat);
}

MemberMenu& MemberMenu::offerParty()
{
	return offer(mResources::PT, [](const std::string& name) { Service::gI().addParty(name); });
}

MemberMenu& MemberMenu::offerWay() { return offer(mResources::MOVETO, GameMenu::goToPlayer); }

MemberMenu& MemberMenu::offerFriendship()
{
	return offer(mResources::TEAMLEADER_SELECT[2],
				 [](const std::string& name) { Service::gI().addFriend(name); });
}

// The command goes in as it is, without the check that offer() puts around an action.
MemberMenu& MemberMenu::add(const Ref<Command>& entry)
{
	entries_.addElement(entry);
	return *this;
}

void MemberMenu::open(int position) const { GameCanvas::menu->startAt(entries_, position); }

} // namespace vestarn
