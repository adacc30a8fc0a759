/*
 * Declares what the client can ask of the server, in groups named after the source files that
 * define them. Callers pass plain numbers, texts and references to game objects, and need to know
 * neither commands nor the order of fields in a message. The requests return nothing, so code that
 * depends on an outcome has to wait for the server's message. The one piece of state declared here
 * is the last position sent.
 */
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"

namespace vestarn {

// Names are enough here, as the signatures only mention references to these types. Code that looks
// inside them needs their own headers.
class Char;
class Item;
class Mob;

/**
 * Every request to the server, one function each. None blocks or reports a failure; the answer, if any, comes
 * as a message of its own. What is asked while there is no connection goes out on the next one to the same
 * server.
 */
class Service {
public:
	// Bind the result to a reference: a copy of the object would have a last position of its own,
	// which then drifts from that of the shared one.
	static Service& gI();

	// ServiceAccount.cpp
	void setClientType();
	static constexpr const char* guest = "-1"; // the user name for a new account
	// `whenLoggedIn` is empty unless it is given, and calling an empty `std::function` throws, so
	// it has to be tested before use.
	void login(const std::string& username, const std::string& pass, const std::string& version,
			   std::function<void()> whenLoggedIn = {});
	// The three texts have one type, so two of them in the wrong order still compile.
	void requestRegisterNew(const std::string& username, const std::string& pass, const std::string& email);
	void requestForgetPass(const std::string& username);
	void requestForgetPassByIMEI(const std::string& username, const std::string& IMEI,
								 const std::string& newpass);
	void selectCharToPlay(const std::string& charname);
	void createChar(const std::string& name, int gender, int hair);
	void changeName(const std::string& name, int id);
	// The code is a number, not a text: leading zeros are lost, and 0042 arrives as 42.
	void activeAccProtect(int pass);
	// The old code comes first. Both are ints, so the compiler does not notice a swap.
	void updateActive(int passOld, int passNew);
	void openLockAccProtect(int pass2);
	void clearAccProtect(int pass);
	void sendCardInfo(const std::string& NAP, const std::string& PIN);
	void send_Captcha(int type);
	// Seven texts in a row, which the compiler can't tell apart: compare a call with this order
	// whenever either is changed.
	void info_Kiemduyet(const std::string& name, const std::string& ngaysinh, const std::string& diachi,
						const std::string& cmnd, const std::string& ngaycap, const std::string& noicap,
						const std::string& email);
	void sendGPS();

	// ServiceWorld.cpp
	void charMove(int xSend, int ySend);
	void requestChangeMap();
	void requestChangeZone(int zoneId, int indexUI);
	void openUIZone();
	void adminMove(int mapId);
	void requestIcon(int id);
	void requestModTemplate(int modTemplateId);
	void requestMaptemplate(int maptemplateId);
	void requestPlayerInfo(const MyVector<Ref<Char>>& chars);
	void request_imgEffAuto(int type, int id);
	void doGetImgIcon(int id);
	void doGetByteData(int id);
	void updateData();
	void updateMap();
	void updateSkill();
	void updateItem();
	void clientOk();
	// A missing array is not an empty one: `myWriter::write` adds nothing for an empty one and
	// throws for a missing one.
	void saveRms(const std::string& key, const Bytes& data, int type);
	void loadRMS(const std::string& key);
	void openMenu(int npcId);
	void menu(int npcId, int menuId, int optionId);
	void menuId(int menuId);
	void textBoxId(int menuId, const std::string& str);
	void sendUIConfirmID(int id);
	void getTask(int npcTemplateId, int menuId, int optionId);

	// ServiceFeatures.cpp
	void requestMarroProgression();
	void requestPlayerTitle(bool upgrade);
	void requestPlayerTreasure(bool upgrade);
	void requestPlayerBloodline(bool upgrade);
	// `id` alone has 64 bits. An id above 2,147,483,647 would be cut if it passed through an int
	// on its way here.
	void requestMarroUtilityCenter(int action, int value, std::int64_t id);
	void requestBijuuRaid(int action);
	void requestAkatsukiRaid(int action);
	void requestGemInscription();
	void requestGemSanctum(int action, int value);
	void requestMarroAchievement(int action, int achievementId);
	void requestMarroJourney(int action, int milestoneId);
	void requestMarroCrafting(int action, int value);
	void requestClanProgression(int action, int value);
	void requestMarroMarket(int action, int value);
	void requestMarroSeason(int action, int value);
	void requestMarroQuiz(int action, int question, int option);
	void requestMarroEquipmentCollection(int action);
	void removeInventoryBijuu(int index);
	// A bool and an int convert into each other silently, so arguments in the wrong order still
	// compile.
	void privateAuto(int action, int groups, bool isSolo);

	// ServiceCombat.cpp
	void selectSkill(int skillTemplateId);

	/**
	 * `type` is what the attacker has in focus: 1 a monster, 2 a character, 0 nothing, and then nothing is
	 * sent.
	 */
	void sendPlayerAttack(const MyVector<Ref<Mob>>& vMob, const MyVector<Ref<Char>>& vChar, int type);
	// Takes the number of one monster, where `sendPlayerAttack` takes lists of references.
	void sendAttackMobFast(int idMonter);
	void sendUseSkillMyBuff();
	void buffLive(int charId);
	void upPotential(int index, int point);
	void upSkill(int skillTemplateId, int point);
	void returnTownFromDead();
	void wakeUpFromDead();
	void testInvite(int charId);
	void acceptInviteTest(int playerMapId);
	void acceptInviteTestDun(int playerMapId);
	void acceptInviteTestGT(int playerMapId);
	void addCuuSat(int charId);
	void changePk(int typePk);
	void requestMatchInfo(int zoneid);
	void requestRanked(int index, const std::string& name);
	void rewardPB();
	void rewardCT();

	// ServiceItems.cpp: an item is named by its slot, and waits there for its turn: see
	// itempanels/UnderWay.h. The workbench skips empty slots.
	static constexpr int KHAMNGOC = 0, LUYENNGOC = 1, GOTNGOC = 2, THAONGOC = 3;

	void requestItemInfo(int typeUI, int indexUI);
	void requestItemPlayer(int charId, int indexUI);
	void useItem(int indexUI);
	void useItemChangeMap(int indexUI, int indexMenu);
	void itemBodyToBag(int indexUI);
	void itemMonToBag(int indexUI);
	void itemBoxToBag(int indexUI);
	void itemBagToBox(int indexUI);
	void bagSort();
	void boxSort();
	// The int allows negative amounts and ends at 2,147,483,647. A sum kept in a wider type has to
	// be checked before it is narrowed for this call.
	void boxCoinIn(int coinIn);
	void boxCoinOut(int coinOut);
	void throwItem(int index);
	void pickItem(int itemMapId);
	void requestItem(int typeUI);
	// The quantity comes last, after the panel and the slot. All three are ints, so an order such
	// as slot, quantity, panel would compile as well.
	void buyItem(int typeUI, int indexUI, int quantity);
	void saleItem(int indexUI, int quantity);
	void crystalCollect(const Array<Ref<Item>>& items);
	void crystalCollectLock(const Array<Ref<Item>>& items);
	void upgradeItem(const Ref<Item>& item, const Array<Ref<Item>>& items, bool isGold);
	void splitItem(const Ref<Item>& item);
	// Names the item by its slot, unlike `splitItem`, which takes a reference.
	void inputNumSplit(int indexItem, int numSplit);
	// Three slots of the same type, told apart by their order alone.
	void doConvertUpgrade(int index1, int index2, int index3);
	void luyenthach(const Array<Ref<Item>>& items);
	void tinhluyen(const Ref<Item>& it, const Array<Ref<Item>>& items);
	void dichchuyen(const Ref<Item>& it, const Array<Ref<Item>>& items);
	// One request for four kinds of work on gems, with `type` from `KHAMNGOC`, 0, to `THAONGOC`,
	// 3. The piece comes before the gem, and since both are item references a swap compiles.
	void ngockham(int type, const Ref<Item>& item, const Ref<Item>& ngoc, const Array<Ref<Item>>& items);
	void giaodo(const Array<Ref<Item>>& items);
	void sendToSaleItem(const Ref<Item>& item, int value);
	void requestItemAuction(int itemId);
	void buyItemAuction(int itemId);
	void selectCard(int card);
	// `money` is a text, unlike the coins of the box and of a trade, so its type does not ensure
	// that it is a number.
	void luckyDraw(int type, const std::string& money, int typeLucky);
	void sendCatkeo(int id);
	void tradeInvite(int charId);
	void acceptInviteTrade(int playerMapId);
	void cancelInviteTrade();
	void tradeItemLock(int coin, const Array<Ref<Item>>& items);
	void tradeAccept();
	void cancelTrade();

	// ServiceSocial.cpp
	void chat(const std::string& text);
	void chatParty(const std::string& text);
	void chatGlobal(const std::string& text);
	void chatPrivate(const std::string& to, const std::string& text);
	void chatClan(const std::string& text);
	void sendGreeting(const std::string& to, const std::string& loichuc, int type);
	void adminChat(const std::string& text);
	// Goes by name, while `addPartyAccept` and `addPartyCancel` take the id of a character. A
	// caller that has only one of the two can't use the other call.
	void addParty(const std::string& name);
	void addPartyAccept(int charId);
	void addPartyCancel(int charId);
	void outParty();
	void createParty();
	// Takes an index, not a `charId` as the calls above do. Both are ints, so passing an id here
	// compiles and names the wrong member or none.
	void changeTeamLeader(int index);
	void moveMember(int index);
	void lockParty(bool isLock);
	void openFindParty();
	void pleaseInputParty(const std::string& str);
	void acceptPleaseParty(const std::string& str);
	void addFriend(const std::string& name);
	void requestFriend();
	void removeFriend(const std::string& name);
	void requestEnemies();
	void viewInfo(const std::string& cName);
	void requestClanInfo();
	void requestClanMember();
	void requestClanItem();
	void requestClanLog();
	void clanInvite(int charId);
	void acceptInviteClan(int playerMapId);
	void clanPlease(int charId);
	void acceptPleaseClan(int playerMapId);
	void changeClanType(const std::string& name, int type);
	void changeClanAlert(const std::string& str);
	void inputCoinClan(int coin);
	void outputCoinClan(int coin);
	void moveOutClan(const std::string& name);
	void outClan();
	void clanUpLevel();
	void inviteClanDun(const std::string& name);
	void inviteClanBattlefield(const std::string& name);
	void inviteClanBattlefieldAll();
	void acceptClanBattlefield();
	void unlockClanItem();
	void sendClanItem(int item, const std::string& name);
	void useClanItem(int item);

private:
	int sentX_ = 0, sentY_ = 0; // the last position that the server was told
};

} // namespace vestarn
