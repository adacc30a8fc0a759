/*
 * Checks the bytes that the client's requests put on the wire. A real session is connected to a
 * peer inside the test; after each call sent() reads what arrived up to a marker request and
 * returns it as signed numbers. Most requests stand in one table beside their expected bytes,
 * where texts are written in quotes and expanded by writtenOut(). Separate tests cover requests
 * that depend on earlier calls, on the device, on sizes or on what lies in the bag.
 */
#include "net/Service.h"
#include "chars/CharItems.h"

#include "chars/Char.h"
#include "data/Item.h"
#include "data/RMS.h"
#include "data/mResources.h"
#include "front/Dialog.h"
#include "front/TField.h"
#include "gamescreen/Screen.h"
#include "host/Settings.h"
#include "itempanels/UnderWay.h"
#include "net/Session.h"
#include "panels/PanelState.h"
#include "shell/GameMidlet.h"
#include "support/AtTheDoor.h"
#include "world/Mob.h"

namespace vestarn {
namespace {

/** The bytes as signed numbers. */
std::string shown(const Raw& bytes)
{
	// The peer delivers unsigned bytes, while the expectations follow the signed commands: 228
	// appears as -28.
	std::string numbers;
	for (const auto byte : bytes)
		numbers += text(numbers.empty() ? "" : " ", static_cast<std::int8_t>(byte));
	return numbers;
}

/** Writes out the texts in quotes: 'ab' is 0 2 97 98. */
std::string writtenOut(std::string_view bytes)
{
	std::string numbers;
	while (!bytes.empty()) {
		// Numbers are copied as they are up to the next quote. "-29 -122 'ab'" becomes "-29 -122 0
		// 2 97 98", and '' becomes "0 0".
		const auto from = bytes.find('\'');
		numbers += bytes.substr(0, from);
		if (from == bytes.npos)
			break;
		const auto quoted = bytes.substr(from + 1, bytes.find('\'', from + 1) - from - 1);
		// The high byte of the length is always written as 0, so a quoted text must be shorter
		// than 256 bytes.
		numbers += text("0 ", quoted.size());
		for (const char letter : quoted)
			numbers += text(" ", int{letter});
		// Goes past both quotes and the text between them.
		bytes.remove_prefix(from + quoted.size() + 2);
	}
	return numbers;
}

/** The client at the first screen, and the server that it asks. */
struct ServiceTest : AtTheDoor {
	ServiceTest()
	{
		peer.emplace(server.accept());
		// The key has to be handed over before requests can be read; what the client sends at the
		// start is then thrown away, so each test begins with nothing pending.
		peer->sendKey();
		sent(); // what it has asked by itself
	}

	/**
	 * What has been sent since the last call: "command payload", one after the other; `waits` before them
	 * when the player waits for the answer.
	 */
	std::string sent()
	{
		std::string all;
		// Only the dialog with exactly this text counts as waiting. Another message, such as a
		// refusal, leaves the result without the word.
		if (GameCanvas::currentDialog &&
			GameCanvas::msgdlg->info == Array<std::string>{mResources::PLEASEWAIT})
			all = "waits";
		// Taken away here so that the next request doesn't seem to wait because of this one.
		GameCanvas::currentDialog = nullptr;
		// Its command, 57, marks the end. Requests arrive in order, so everything before it
		// belongs to the calls since the last time, and the test needs no pause to find out that
		// nothing more comes.
		Service::gI().cancelTrade(); // the last one
		while (true) {
			// The head of a request is its command and two bytes of length, the high one first.
			const Raw head = peer->receive(3);
			// The peer got less than a head, so the marker never came. The added words make the
			// comparison fail and show how far it went.
			if (head.size() < 3)
				return all + " and then nothing more";
			if (head[0] == 57)
				return all;
			all += all.empty() ? "" : " ";
			all += shown({head[0]});
			if (const Raw payload = peer->receive(head[1] << 8 | head[2]); !payload.empty())
				all += " " + shown(payload);
		}
	}

	std::optional<Peer> peer;
	Service& service = Service::gI();
};

// Each byte has a value of its own, so a field of the wrong width or order is seen at once: id is
// written as 1 2 3 4, and small as 1 2.
constexpr int id = 0x01020304, small = 0x0102;
constexpr std::int64_t large = 0x0102030405060708;

Ref<Char> somebody(int charId)
{
	auto c = make<Char>();
	c->charID = charId;
	return c;
}

Ref<Mob> monster(int mobId) { return make<Mob>(Mob::Arrival{.mobId = mobId}); }

/** Lies there in the own bag; the others there stay. */
Ref<Item> item(int slot, int templateId = 0, int place = Item::UI_BAG)
{
	Char& me = *Char::getMyChar();
	auto made = make<Item>();
	made->indexUI = slot;
	made->typeUI = place;
	made->template_ = make<ItemTemplate>();
	made->template_->id = static_cast<std::int16_t>(templateId);
	auto& cells = place == Item::UI_BAG    ? me.items->bag
				  : place == Item::UI_BOX  ? me.items->box
				  : place == Item::UI_BODY ? me.items->body
										   : me.items->mounts;
	// Without cells, or with too few of them, a new row of 30 takes the place of the old one, and
	// what lay there is gone.
	if (!cells || !cells.has(slot))
		cells = Array<Ref<Item>>(30);
	cells[slot] = made;
	return made;
}

using Items = Array<Ref<Item>>;

/** Two items with an empty slot between them. */
Items twoItems() { return {item(8), nullptr, item(9)}; }

/** One of each kind that the workbench tells apart. */
Items stones() { return {item(1, 455), item(2, 10), item(3, 454), item(4, 11), item(5, 457), item(6, 456)}; }

// A row of the table: the call as text for the failure message, the expected bytes in the form
// that writtenOut() reads, and the call itself.
struct Request {
	const char* call;
	const char* bytes; // command and payload
	// A plain function pointer, so the calls can use constants and free functions but nothing of
	// the fixture.
	void (*send)(Service&);
};

// Takes a variable number of arguments because the commas in a call would otherwise split it. The
// call is kept in a lambda and runs only when the test reaches its row; things such as item(7) are
// therefore made at that moment and not when the table is built.
#define SENDS(bytes, ...) Request(#__VA_ARGS__, bytes, [](Service& s) { s.__VA_ARGS__; })

// Numbers wider than their field keep the low bytes: monster 300 is sent as 44, map 160 as -96,
// and pickItem(id) as 3 4. Optional fields are left out at their usual value: buying one thing
// ends after the slot, buying two adds 0 2. An attack on monsters alone uses 60, on players alone
// 61; with both, the last argument chooses 4 or 73, and 3 sends nothing. An empty pair of quotes
// means that nothing may be sent, as for missing targets, missing things or a card outside the
// range.
const Request requests[] = {
	// The account.
	SENDS("118 'ab' 'c' 'd'", requestRegisterNew("ab", "c", "d")),
	SENDS("-29 -122 'ab'", requestForgetPass("ab")),
	SENDS("-29 -121 'ab' 'c' 'd'", requestForgetPassByIMEI("ab", "c", "d")),
	SENDS("-28 -126 'lan'", selectCharToPlay("lan")),
	SENDS("-28 -125 'lan' 1 2", createChar("lan", 1, 2)),
	SENDS("-28 -97 1 2 3 4 'lan'", changeName("lan", id)),
	SENDS("-28 -105 1 2 3 4", activeAccProtect(id)),
	SENDS("-28 -104 1 2 3 4 0 0 0 5", updateActive(id, 5)),
	SENDS("-28 -103 1 2 3 4", openLockAccProtect(id)),
	SENDS("-28 -102 1 2 3 4", clearAccProtect(id)),
	SENDS("-28 -99 'ab' 'c'", sendCardInfo("ab", "c")),
	SENDS("-28 122 4 2", send_Captcha(2)),
	SENDS("123 'a' 'b' 'c' 'd' 'e' 'f' 'g'", info_Kiemduyet("a", "b", "c", "d", "e", "f", "g")),
	SENDS("-28 -59 '' ''", sendGPS()),

	// The world.
	SENDS("28 3 4", requestChangeZone(3, 4)),
	SENDS("-30 -70 -96", adminMove(160)),
	SENDS("-28 -115 1 2 3 4", requestIcon(id)),
	SENDS("-28 -108 1 2", requestModTemplate(small)),
	SENDS("-28 -109 -96", requestMaptemplate(160)),
	SENDS("25 2 1 2 3 4 0 0 0 5", requestPlayerInfo({somebody(id), somebody(5)})),
	SENDS("25 0", requestPlayerInfo({})),
	SENDS("-28 122 1 44", request_imgEffAuto(1, 300)),
	SENDS("125 1 1 2", doGetImgIcon(small)),
	SENDS("125 2 1 2", doGetByteData(small)),
	SENDS("-30 -67 'k' 0 0 0 3 7 8 9 1", saveRms("k", Bytes{7, 8, 9}, 1)),
	SENDS("", saveRms("k", Bytes(), 1)),
	SENDS("-30 -65 'k'", loadRMS("k")),
	SENDS("40 1 2", openMenu(small)),
	SENDS("29 0 12 3 1", menu(12, 3, 1)),
	SENDS("34 1 2", menuId(small)),
	SENDS("92 1 2 'ab'", textBoxId(small, "ab")),
	SENDS("107 3", sendUIConfirmID(3)),
	SENDS("47 5 2", getTask(5, 2, -1)),
	SENDS("47 5 2 0", getTask(5, 2, 0)),

	// Features: some actions carry more.
	SENDS("-28 -49 0", requestMarroProgression()),
	SENDS("-28 -53 1", requestPlayerTitle(true)),
	SENDS("-28 -52 1", requestPlayerTreasure(true)),
	SENDS("-28 -50 0", requestPlayerBloodline(false)),
	SENDS("-28 -54 5", requestMarroUtilityCenter(5, id, large)),
	SENDS("-28 -54 4 1 2 3 4 5 6 7 8", requestMarroUtilityCenter(4, id, large)),
	SENDS("-28 -54 6 4", requestMarroUtilityCenter(6, id, large)),
	SENDS("-28 -54 7 4", requestMarroUtilityCenter(7, id, large)),
	SENDS("-28 -54 9 1 2 3 4", requestMarroUtilityCenter(9, id, large)),
	SENDS("-28 -48 1", requestBijuuRaid(1)),
	SENDS("-28 -38 1", requestAkatsukiRaid(1)),
	SENDS("-28 -46 0", requestGemInscription()),
	SENDS("-28 -45 1", requestGemSanctum(1, id)),
	SENDS("-28 -45 3 3 4", requestGemSanctum(3, id)),
	SENDS("-28 -44 0", requestMarroAchievement(0, id)),
	SENDS("-28 -44 2 1 2 3 4", requestMarroAchievement(2, id)),
	SENDS("-28 -43 0", requestMarroJourney(0, id)),
	SENDS("-28 -43 1 1 2 3 4", requestMarroJourney(1, id)),
	SENDS("-28 -42 0", requestMarroCrafting(0, id)),
	SENDS("-28 -42 1 1 2 3 4", requestMarroCrafting(1, id)),
	SENDS("-28 -42 2 4", requestMarroCrafting(2, 4)),
	SENDS("-28 -41 2", requestClanProgression(2, id)),
	SENDS("-28 -41 1 1 2 3 4", requestClanProgression(1, id)),
	SENDS("-28 -40 1", requestMarroMarket(1, id)),
	SENDS("-28 -40 2 1 2 3 4", requestMarroMarket(2, id)),
	SENDS("-28 -39 2", requestMarroSeason(2, id)),
	SENDS("-28 -39 1 1 2 3 4", requestMarroSeason(1, id)),
	SENDS("-28 -37 0", requestMarroQuiz(0, 2, 3)),
	SENDS("-28 -37 1 2 3", requestMarroQuiz(1, 2, 3)),
	SENDS("-28 -47 1", requestMarroEquipmentCollection(1)),
	SENDS("117 0 4", removeInventoryBijuu(4)),
	SENDS("", removeInventoryBijuu(5)),
	SENDS("", removeInventoryBijuu(-1)),
	SENDS("-28 -36 7 0", privateAuto(0, 0x40001, true)),
	SENDS("-28 -36 7 1 0 4 0 1 10 1", privateAuto(1, 0x40001, true)),

	// Fights.
	SENDS("41 1 2", selectSkill(small)),
	SENDS("60 44 5", sendPlayerAttack({monster(300), monster(5)}, {}, 1)),
	SENDS("61 1 2 3 4", sendPlayerAttack({}, {somebody(id)}, 2)),
	SENDS("4 1 44 1 2 3 4 0 0 0 5", sendPlayerAttack({monster(300)}, {somebody(id), somebody(5)}, 1)),
	SENDS("73 2 6 7 0 0 0 5", sendPlayerAttack({monster(6), monster(7)}, {somebody(5)}, 2)),
	SENDS("", sendPlayerAttack({monster(6)}, {somebody(5)}, 3)),
	SENDS("", sendPlayerAttack({monster(6)}, {}, 0)),
	SENDS("", sendPlayerAttack({}, {}, 1)),
	SENDS("", sendPlayerAttack({monster(6), nullptr}, {}, 1)),
	SENDS("119 44", sendAttackMobFast(300)),
	SENDS("74 -1", sendUseSkillMyBuff()),
	SENDS("-30 -79 1 2 3 4", buffLive(id)),
	SENDS("-30 -109 3 1 2", upPotential(3, small)),
	SENDS("-30 -108 1 2 3", upSkill(small, 3)),
	SENDS("65 1 2 3 4", testInvite(id)),
	SENDS("66 1 2 3 4", acceptInviteTest(id)),
	SENDS("99 1 2 3 4", acceptInviteTestDun(id)),
	SENDS("106 1 2 3 4", acceptInviteTestGT(id)),
	SENDS("68 1 2 3 4", addCuuSat(id)),
	SENDS("-30 -93 3", changePk(3)),
	SENDS("100 3", requestMatchInfo(3)),
	SENDS("121 3 'ab'", requestRanked(3, "ab")),

	// Items.
	SENDS("42 3 7", requestItemInfo(3, 7)),
	SENDS("94 1 2 3 4 7", requestItemPlayer(id, 7)),
	SENDS("11 7", useItem(7)),
	SENDS("12 7 2", useItemChangeMap(7, 2)),
	SENDS("15 7", itemBodyToBag(7)),
	SENDS("108 7", itemMonToBag(7)),
	SENDS("16 7", itemBoxToBag(7)),
	SENDS("17 7", itemBagToBox(7)),
	SENDS("-30 -105 1 2 3 4", boxCoinIn(id)),
	SENDS("-30 -104 1 2 3 4", boxCoinOut(id)),
	SENDS("-12 7", throwItem(7)),
	SENDS("-14 3 4", pickItem(id)),
	SENDS("-30 -103 14", requestItem(14)),
	SENDS("waits 13 14 5", buyItem(14, 5, 1)),
	SENDS("waits 13 14 5 0 2", buyItem(14, 5, 2)),
	SENDS("waits 14 5", saleItem(5, 1)),
	SENDS("waits 14 5 1 2", saleItem(5, small)),
	SENDS("waits 19 8 9", crystalCollect(twoItems())),
	SENDS("waits 20 8 9", crystalCollectLock(twoItems())),
	SENDS("waits 21 1 7 8 9", upgradeItem(item(7), twoItems(), true)),
	SENDS("waits 22 7", splitItem(item(7))),
	SENDS("-28 -85 7 1 2 3 4", inputNumSplit(7, id)),
	SENDS("-28 -88 7 8 9", doConvertUpgrade(7, 8, 9)),
	SENDS("waits 110 2 1 6", luyenthach(stones())),
	SENDS("waits 111 7 1 5 6", tinhluyen(item(7), stones())),
	SENDS("waits 124 0 6 7 8 9", ngockham(Service::KHAMNGOC, item(6), item(7), twoItems())),
	SENDS("waits 124 1 7 8 9", ngockham(Service::LUYENNGOC, item(6), item(7), twoItems())),
	SENDS("waits 124 2 7", ngockham(Service::GOTNGOC, item(6), item(7), twoItems())),
	SENDS("waits 124 3 7", ngockham(Service::THAONGOC, item(6), item(7), twoItems())),
	SENDS("waits 124 4", ngockham(4, item(6), item(7), twoItems())),
	SENDS("waits 126 8 9", giaodo(twoItems())),
	SENDS("102 7 1 2 3 4", sendToSaleItem(item(7), id)),
	SENDS("104 1 2 3 4", requestItemAuction(id)),
	SENDS("105 1 2 3 4", buyItemAuction(id)),
	SENDS("-28 -72 6", selectCard(6)),
	SENDS("92 0 100 '5000' 2", luckyDraw(100, "5000", 2)),
	SENDS("113 1 2", sendCatkeo(small)),
	SENDS("43 1 2 3 4", tradeInvite(id)),
	SENDS("44 1 2 3 4", acceptInviteTrade(id)),
	SENDS("45 1 2 3 4 2 8 9", tradeItemLock(id, twoItems())),

	// Without what they name nothing is sent, and nobody waits.
	SENDS("", splitItem(nullptr)),
	SENDS("", upgradeItem(nullptr, twoItems(), false)),
	SENDS("", crystalCollect(Items())),

	// Others.
	SENDS("-23 'ab'", chat("ab")),
	SENDS("-20 'ab'", chatParty("ab")),
	SENDS("-21 'ab'", chatGlobal("ab")),
	SENDS("-22 'ab' 'hi'", chatPrivate("ab", "hi")),
	SENDS("-19 'ab'", chatClan("ab")),
	SENDS("-21 'ab xyz' 3", sendGreeting("ab", "xyz", 3)),
	SENDS("-28 -78 'ab'", adminChat("ab")),
	SENDS("79 'ab'", addParty("ab")),
	SENDS("80 1 2 3 4", addPartyAccept(id)),
	SENDS("81 1 2 3 4", addPartyCancel(id)),
	SENDS("-30 -87 3", changeTeamLeader(3)),
	SENDS("-30 -86 3", moveMember(3)),
	SENDS("-30 -76 1", lockParty(true)),
	SENDS("23 'ab'", pleaseInputParty("ab")),
	SENDS("24 'ab'", acceptPleaseParty("ab")),
	SENDS("59 'ab'", addFriend("ab")),
	SENDS("-30 -83 'ab'", removeFriend("ab")),
	SENDS("93 'ab'", viewInfo("ab")),
	SENDS("-30 -63 1 2 3 4", clanInvite(id)),
	SENDS("-30 -62 1 2 3 4", acceptInviteClan(id)),
	SENDS("-30 -61 1 2 3 4", clanPlease(id)),
	SENDS("-30 -60 1 2 3 4", acceptPleaseClan(id)),
	SENDS("-28 -94 'ab' 2", changeClanType("ab", 2)),
	SENDS("-28 -95 'ab'", changeClanAlert("ab")),
	SENDS("-28 -90 1 2 3 4", inputCoinClan(id)),
	SENDS("-28 -89 1 2 3 4", outputCoinClan(id)),
	SENDS("-28 -93 'ab'", moveOutClan("ab")),
	SENDS("-28 -87 'ab'", inviteClanDun("ab")),
	SENDS("-28 -70 'ab'", inviteClanBattlefield("ab")),
	SENDS("-28 -61 6 'ab'", sendClanItem(6, "ab")),
	SENDS("-28 -60 6", useClanItem(6)),
};

#undef SENDS

TEST_F(ServiceTest, EveryRequestHasItsFieldsInOrder)
{
	Char::getMyChar()->cdir = -1;
	for (const auto& [call, bytes, send] : requests) {
		// Slot 7 is filled anew in all four places before each row, as an earlier call may have
		// changed it and some requests are sent only if something lies there.
		for (const int place : {Item::UI_BAG, Item::UI_BOX, Item::UI_BODY, Item::UI_MON})
			item(7, 0, place);
		item(4), item(5);
		// Must be emptied before the call: questions left from the row before would hold this one
		// back.
		GameScr::gI().questions.removeAllElements(); // else they would wait for the answers
		send(service);
		// The text of the call is added, since all rows fail at this same line.
		EXPECT_EQ(sent(), writtenOut(bytes)) << call;
	}
}

TEST_F(ServiceTest, ALoginTellsFirstWhatTheClientIs)
{
	// 320 and 240 are sent as four bytes each: 0 0 1 64 and 0 0 0 -16.
	GameCanvas::w = 0x0140;
	GameCanvas::h = 0x00F0;
	GameCanvas::isGPRS = TField::isQwerty = false;
	GameCanvas::isTouch = true;
	mResources::languageID = 1;
	GameMidlet::userProvider = 5;
	GameMidlet::clientAgent = "agent";
	GameMidlet::serverLogin = 3;
	Main::versionIp = 7;
	// Comes back in the login as its last text, before the number of the server.
	RMS::saveRMSString("random", "42");

	// The type depends on several flags and on the zoom together: a PC is 4, but with zoom 1 it is
	// 0. The version is 7 on the phones, as set above, and 0 on a PC.
	const struct {
		const char* name;
		bool isPC, isWp, isPhoneApp;
		int zoom;
		const char *type, *version;
	} devices[] = {
		{"a PC", true, false, false, 2, "4 2", "0"},
		{"a PC with small pictures", true, false, false, 1, "0 1", "0"},
		{"a phone", false, false, false, 2, "3 2", "7"},
		{"one with the app", false, false, true, 2, "5 2", "7"},
		{"one of the other kind", false, true, true, 2, "6 2", "7"},
	};
	for (const auto& device : devices) {
		// A PC is recognised by having no phone size in the settings; the numbers of the size
		// don't appear in the request.
		host::settings().phone = device.isPC ? std::nullopt : std::optional<host::ScreenSize>{{2400, 1080}};
		Main::isWp = device.isWp;
		Main::IphoneVersionApp = device.isPhoneApp;
		mGraphics::zoomLevel = device.zoom;
		service.login("lan", "secret", "2.1.8");
		// Two requests are expected from one call, and in this order: -125 describes the client,
		// then -127 carries the name and the password.
		EXPECT_EQ(sent(),
				  writtenOut(text("-29 -125 ", device.type,
								  " 0 0 0 1 64 0 0 0 -16 0 1 'iphone platform xxx' 0 0 0 ", device.version,
								  " 0 1 0 0 0 5 'agent' -29 -127 'lan' 'secret' '2.1.8' '' '' '42' 3")))
			<< device.name;
	}
}

TEST_F(ServiceTest, AMoveIsToldOnce)
{
	// Only the last place told is compared. Of the six calls the second and the fifth repeat it
	// and send nothing, while the return to 240, 96 at the end is told again.
	for (const auto& [x, y] : {std::pair{240, 96}, {240, 96}, {240, 97}, {241, 97}, {241, 97}, {240, 96}})
		service.charMove(x, y);
	EXPECT_EQ(sent(), "1 0 -16 0 96 1 0 -16 0 97 1 0 -15 0 97 1 0 -16 0 96");
}

TEST_F(ServiceTest, ManyPlayersAreAskedForInSeveralRequests)
{
	MyVector<Ref<Char>> players;
	// The number of players is sent in a single byte, so one request holds at most 255. 300
	// players make two requests, of 255 and of 45.
	for (int i = 0; i < 300; i++)
		players.addElement(somebody(i));
	service.requestPlayerInfo(players);
	// 255 as a signed byte.
	std::string expected = "25 -1";
	for (int i = 0; i < 300; i++)
		expected += text(i == 255 ? " 25 45" : "", " 0 0 ", i / 256, " ", static_cast<std::int8_t>(i));
	EXPECT_EQ(sent(), expected);
}

TEST_F(ServiceTest, ATextTooLongForItsLengthStopsNoOtherRequest)
{
	// A text's length has two bytes, so 65'535 is the most it can tell, and this text is dropped
	// as a whole.
	service.chat(std::string(70'000, 'a'));
	// Each of these texts would fit by itself, but together they exceed the two bytes that hold
	// the length of the payload.
	service.chatPrivate(std::string(40'000, 'a'), std::string(40'000, 'b'));
	service.chat("ab");
	// The last call proves that the session still works and that no part of the two others has
	// reached the server.
	EXPECT_EQ(sent(), writtenOut("-23 'ab'"));
}

TEST_F(ServiceTest, TransferTakesTwentyStones)
{
	Items items(25);
	// One stone less than needed. The thing added at 20 is of another kind, so there are twenty
	// things but only nineteen stones that count.
	for (int i = 0; i < 19; i++)
		items[i] = item(i, 454);
	items[20] = item(20, 455);
	service.dichchuyen(item(25), items);
	EXPECT_EQ(GameCanvas::msgdlg->info, Array<std::string>{mResources::NOT_ENOUGH_DICHCHUYEN});
	EXPECT_TRUE(GameCanvas::currentDialog);
	// Neither a request nor the word for waiting: the dialog now shows the refusal.
	EXPECT_EQ(sent(), "");

	// The twentieth stone. Slot 20 is passed over in the request, and the thing that receives
	// comes first, with its slot 25.
	items[24] = item(24, 454);
	service.dichchuyen(item(25), items);
	EXPECT_EQ(sent(), "waits 112 25 0 1 2 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 18 24");
}

TEST_F(ServiceTest, OnlySomeQuestItemsMakeThePlayerWait)
{
	auto& bag = OwnChar::items().bag;
	// Three cells, so that slot 2 is empty and slot 3 lies outside the bag.
	bag = {item(0), item(1), nullptr};
	bag[0]->template_->type = Item::TYPE_TASK;
	bag[1]->template_->type = Item::TYPE_TASK_WAIT;
	for (const auto& thing : {bag[0], bag[1]})
		thing->typeUI = Item::UI_BAG;
	// The slot that makes the player wait comes last. The check before each use then shows that
	// none of the three others has opened the box.
	for (const int slot : {0, 2, 3, 1}) {
		EXPECT_FALSE(InfoDlg::isShow);
		service.useItem(slot);
	}
	EXPECT_TRUE(InfoDlg::isShow);
	EXPECT_EQ(InfoDlg::title, "");
	// The waiting shows in the other box here, not in the dialog that sent() looks at, so the word
	// for it is missing.
	EXPECT_EQ(sent(), "11 0 11 1") << "nothing is used where nothing lies";
}

} // namespace
} // namespace vestarn
