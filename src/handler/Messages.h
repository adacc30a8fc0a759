#pragma once

#include "net/Message.h"

/**
 * One function for each message from the server, named by the tables and grouped by the file that builds
 * them. Each reads its fields in order; a failed read ends it, and what it has set before stays.
 */
namespace vestarn {

// DataTables.cpp
void dataVersions(Message& msg);
void dataTable(Message& msg);
void mapTable(Message& msg);
void skillTable(Message& msg);
void itemTable(Message& msg);
void forgetTables(Message& msg);

// AccountMessages.cpp
void characterList(Message& msg);
void accountConfirmed(Message& msg);
void identityCheck(Message& msg);
void renameCharacter(Message& msg);
void topUpCard(Message& msg);
void accountRefused(Message& msg);
void protectionState(Message& msg);
void iconArrives(Message& msg);
void devicePosition(Message& msg);
void shortMessage(Message& msg);

// MonsterSprites.cpp
void monsterSprites(Message& msg);

// MonsterMessages.cpp
void monsterLives(Message& msg);
void monsterDies(Message& msg);
void monsterBecomesItem(Message& msg);
void monsterHitPoints(Message& msg);
void monsterEvades(Message& msg);
void monsterAttacksMe(Message& msg);
void monsterAttacksOther(Message& msg);
void monsterAttacksDecoy(Message& msg);
void monsterIsDisabled(Message& msg);
void monsterIsBound(Message& msg);
void monsterBurns(Message& msg);
void monsterIsFrozen(Message& msg);
void monsterIsBlown(Message& msg);
void monstersOrEffects(Message& msg);
void soulFlies(Message& msg);
void soulsRise(Message& msg);

// EffectMessages.cpp
void decoyAppears(Message& msg);
void decoyVanishes(Message& msg);
void effectArrives(Message& msg);

// BagMessages.cpp
void bagCellCounts(Message& msg);
void bagGets(Message& msg);
void bagGetsMore(Message& msg);
void bagCellEmpties(Message& msg);
void itemIsUsed(Message& msg);
void itemIsUsedUp(Message& msg);
void itemIsBought(Message& msg);
void itemIsSold(Message& msg);
void bodyToBag(Message& msg);
void mountToBag(Message& msg);
void boxToBag(Message& msg);
void bagToBox(Message& msg);

// GroundMessages.cpp
void groundItemAppears(Message& msg);
void groundItemVanishes(Message& msg);
void groundItemIsMine(Message& msg);
void groundItemIsTaken(Message& msg);
void itemIsThrown(Message& msg);
void otherThrows(Message& msg);
void leapToMonster(Message& msg);

// GrowthMessages.cpp
void classChanges(Message& msg);
void skillsChange(Message& msg);
void levelChanges(Message& msg);
void potentialGrows(Message& msg);
void purseAndHealth(Message& msg);
void ownHealth(Message& msg);
void ownChakra(Message& msg);
void someonesHealth(Message& msg);
void bookIsRead(Message& msg);
void ownCrimes(Message& msg);
void storedSlots(Message& msg);
void experienceGrows(Message& msg);
void debtShrinks(Message& msg);
void ownDeath(Message& msg);
void ownDeathWithDebt(Message& msg);
void ownRevival(Message& msg);
void revivalElsewhere(Message& msg);

// StatusMessages.cpp
void ownEffectBegins(Message& msg);
void ownEffectIsRenewed(Message& msg);
void ownEffectEnds(Message& msg);
void otherEffectBegins(Message& msg);
void otherEffectIsRenewed(Message& msg);
void otherEffectEnds(Message& msg);
void effectOnMe(Message& msg);
void effectOnMonster(Message& msg);
void greatFlash(Message& msg);
void shortFlash(Message& msg);

// StrikeMessages.cpp
void otherStrikesAll(Message& msg);
void otherStrikesMonsters(Message& msg);
void otherStrikesCharacters(Message& msg);
void someoneIsHit(Message& msg);
void serversAutoAttack(Message& msg);

// PetMessages.cpp
void ownPet(Message& msg);
void othersPet(Message& msg);
void mounts(Message& msg);
void petAttacks(Message& msg);
// ShopMessages.cpp
void panelOpens(Message& msg);
void goodsArrive(Message& msg);
void boxArrives(Message& msg);
void itemDetails(Message& msg);
void wornItemDetails(Message& msg);
void auctionItemDetails(Message& msg);

// PurseMessages.cpp
void yenGrows(Message& msg);
void yenBecomesCoins(Message& msg);
void coinsGrow(Message& msg);
void goldIs(Message& msg);
void goldGrows(Message& msg);
void coinsIntoBox(Message& msg);
void coinsOutOfBox(Message& msg);
void bagIsSorted(Message& msg);
void boxIsSorted(Message& msg);
void bagIsEnlarged(Message& msg);
void bodySlotEmpties(Message& msg);
void boxCellEmpties(Message& msg);

// TradeMessages.cpp
void tradeInvitation(Message& msg);
void tradeOpens(Message& msg);
void partnerLocksOffer(Message& msg);
void partnerAcceptsTrade(Message& msg);
void tradeIsCancelled(Message& msg);
void tradeIsDone(Message& msg);
void itemIsOnSale(Message& msg);
void auctionArrives(Message& msg);

// WorkbenchMessages.cpp
void crystalsMeltForCoins(Message& msg);
void crystalsMeltForKin(Message& msg);
void equipmentIsUpgraded(Message& msg);
void equipmentIsSplit(Message& msg);
void gemIsWorked(Message& msg);
void thingsAreHandedOver(Message& msg);
void optionsAreTransferred(Message& msg);
void levelsAreConverted(Message& msg);

// NoticeMessages.cpp
void serverDialog(Message& msg);
void serverAlert(Message& msg);
void serverMessage(Message& msg);
void chatMap(Message& msg);
void chatPrivate(Message& msg);
void chatServer(Message& msg);
void chatParty(Message& msg);
void chatClan(Message& msg);
void alertMessage(Message& msg);
void alertOpenWeb(Message& msg);
void alertSendSms(Message& msg);
void achievementProgress(Message& msg);
void taskProgress(Message& msg);
void resetPoint(Message& msg);
void hiddenQuest(Message& msg);

// QuestMessages.cpp
void questBegins(Message& msg);
void questGoesOn(Message& msg);
void questEnds(Message& msg);
void questIsDropped(Message& msg);
void orderBegins(Message& msg);
void orderGoesOn(Message& msg);
void orderEnds(Message& msg);

// TalkMessages.cpp
void npcSpeaks(Message& msg);
void npcAsks(Message& msg);
void npcOffers(Message& msg);
void npcOffersRows(Message& msg);
void npcChanges(Message& msg);
void menuOpens(Message& msg);
void menuWithAlertOpens(Message& msg);
void textIsAskedFor(Message& msg);
void answerIsAskedFor(Message& msg);
void clanBattleInvites(Message& msg);
void zonesArrive(Message& msg);
void waitBegins(Message& msg);
void waitEnds(Message& msg);
void escortFails(Message& msg);
void mapTimeBegins(Message& msg);

// MapEntry.cpp
void mapClears(Message& msg);
void mapInfo(Message& msg);
void mapGrid(Message& msg);
void mapBackground(Message& msg);

// Decorations.cpp
void decorations(Message& msg);

// OwnCharacter.cpp
void ownCharacter(Message& msg);
void ownCharacterAgain(Message& msg);

// InspectionMessages.cpp
void characterIsInspected(Message& msg);
void inspectedLimits(Message& msg);

// OtherCharacters.cpp
void otherAppears(Message& msg);
void otherChanges(Message& msg);
void otherLeaves(Message& msg);
void otherMoves(Message& msg);
void otherDies(Message& msg);
void otherPlaces(Message& msg);
void leap(Message& msg);
void otherLevel(Message& msg);
void otherHpAndMaximum(Message& msg);
void otherHp(Message& msg);
void otherBuffs(Message& msg);
void otherWeapon(Message& msg);
void otherShirt(Message& msg);
void otherTrousers(Message& msg);
void otherHead(Message& msg);
void otherCloak(Message& msg);
void otherGloves(Message& msg);
void otherRevives(Message& msg);
void pkMode(Message& msg);

// PartyMessages.cpp
void partyInvites(Message& msg);
void someoneAsksForParty(Message& msg);
void partyChanges(Message& msg);
void partyIsOver(Message& msg);
void partyExpelsMe(Message& msg);
void leaderChanges(Message& msg);
void partyIsLocked(Message& msg);
void partiesOnMap(Message& msg);

// FriendMessages.cpp
void friendList(Message& msg);
void enemyList(Message& msg);
void someoneAddsMe(Message& msg);
void friendIsAdded(Message& msg);
void friendIsRemoved(Message& msg);
void enemyIsRemoved(Message& msg);

// DuelMessages.cpp
void duelIsOffered(Message& msg);
void clanDuelIsOffered(Message& msg);
void duelBegins(Message& msg);
void duelEnds(Message& msg);
void someonePursuesMe(Message& msg);
void pursuitBegins(Message& msg);
void pursuitEnds(Message& msg);
void aggressionChanges(Message& msg);

// ClanMessages.cpp
void clanInfo(Message& msg);
void clanMembers(Message& msg);
void clanStorage(Message& msg);
void clanLog(Message& msg);
void clanNotice(Message& msg);
void clanStorageGrows(Message& msg);
void clanMoneyIsTaken(Message& msg);
void clanMoneyIsGiven(Message& msg);
void clanIsFounded(Message& msg);
void memberLeavesClan(Message& msg);
void someoneJoinsClan(Message& msg);
void clanInvites(Message& msg);
void someoneAsksForClan(Message& msg);

// ArenaMessages.cpp
void arenaChallenges(Message& msg);
void arenaMatches(Message& msg);
void rankedPlayers(Message& msg);
void dungeonPoints(Message& msg);
void battlefieldPoints(Message& msg);
void dungeonReview(Message& msg);
void battlefieldReview(Message& msg);
void cardsAreTurned(Message& msg);

// FeatureMessages.cpp: kind 0 fills a feature screen; others concern somebody on the map.
void playerTitle(Message& msg);
void playerTreasure(Message& msg);
void playerBloodline(Message& msg);
void playerProgression(Message& msg);
void playerInscription(Message& msg);

/** Whose every kind goes to its screen. */
template <void (*receive)(int kind, myReader& in)>
void featureScreen(Message& msg)
{
	const int kind = msg.reader().readUnsignedByte();
	receive(kind, msg.reader());
}

} // namespace vestarn
