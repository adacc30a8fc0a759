#pragma once

/** What the game menu leads to: friends, parties, clans. */
namespace vestarn::SocialMenus {

void doShowTeamUI();
void doShowFindTeamUI();
void doShowFriendUI();
void doShowEnemiesUI();

/** The pages of the clan panel. */
void domenuClan();

/** The arena's matches, and those whom one can challenge: the server has sent them. */
void doShowListUI();
void doShowRankedListUI();

/** The party or the friends have changed: an open panel begins at its first row again. */
void refreshTeam();
void refreshFriends();

/** Somebody has left the clan: an open panel asks who is still there. */
void refreshClan();

} // namespace vestarn::SocialMenus
