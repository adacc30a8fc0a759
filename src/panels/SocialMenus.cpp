/*
 * Opens the panels for parties, friends, enemies, clans and the arena, and refreshes those that
 * are open. Where a list has to be asked for here, the panel opens first and the request follows,
 * so the panel is already there when the answer comes.
 */
#include "panels/SocialMenus.h"

#include "data/mResources.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "net/Service.h"
#include "panels/ArenaPanels.h"
#include "panels/ClanPanel.h"
#include "panels/FriendPanels.h"
#include "panels/PanelLists.h"
#include "panels/PanelState.h"
#include "panels/TeamPanels.h"
#include "shell/Canvas.h"

namespace vestarn::SocialMenus {

using namespace GameScr;

namespace {

/** In place of what is open, a menu included. */
template <class T>
void show()
{
	resetButton();
	Panels::open<T>();
}

template <class T>
void refresh()
{
	// find() gives null when no such panel is open, and then nothing happens: a change in the list
	// does not open one.
	if (const Ref<T> panel = Panels::find<T>())
		panel->selectFirst();
}

} // namespace

void doShowTeamUI() { show<TeamPanel>(); }

void doShowFindTeamUI()
{
	show<FindTeamPanel>();
	Service::gI().openFindParty();
}

void doShowFriendUI()
{
	show<FriendPanel>();
	Service::gI().requestFriend();
}

void doShowEnemiesUI()
{
	show<EnemyPanel>();
	Service::gI().requestEnemies();
}

void domenuClan()
{
	MyVector<Ref<Command>> entries;
	// The page is captured by value, since the command runs long after the loop has ended.
	for (int page = 0; page < mResources::CLAN.length(); page++)
		entries.addElement(make<Command>(mResources::CLAN[page], [page] {
			resetButton();
			Panels::open<ClanPanel>(page);
		}));
	GameCanvas::menu->startAt(entries, 3);
}

void doShowListUI() { show<BattlePanel>(); }
void doShowRankedListUI() { show<RankedPanel>(); }

void refreshTeam() { refresh<TeamPanel>(); }
void refreshFriends() { refresh<FriendPanel>(); }

void refreshClan()
{
	if (const Ref<ClanPanel> panel = Panels::find<ClanPanel>())
		panel->forgetMembers();
}

} // namespace vestarn::SocialMenus
