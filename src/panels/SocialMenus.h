#pragma once

/** What the game menu leads to: friends, parties, clans, games of chance. */
namespace vestarn::GameScr {

void doShowTeamUI();
void doShowFriendUI();
void doShowEnemiesUI();
void domenuClan();
void domenuLucky_Draw();

} // namespace vestarn::GameScr
