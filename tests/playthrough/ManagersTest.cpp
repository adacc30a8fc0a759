/*
 * Plays a whole client against a practice server in the same process and checks the helpers that
 * act beside or instead of the current task: the health guard, following, parties, NPC visits,
 * opening and buying things, the schedule, settings kept by account. A test enters as lanhoa, sets
 * switches directly or by a chat line through Code::runCommand, and then lets steps pass. Nothing
 * happens between two calls of waits, so an effect has to be given its steps before it is checked.
 * Results are read from the client's state, from the texts on the screen and from the messages
 * that the world has received. Further players are scripted clients that join the same world.
 */
#include <functional>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/Hands.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/Reunion.h"
#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "core/Clock.h"
#include "data/Item.h"
#include "data/RMS.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "host/Drawing.h"
#include "net/Cmd.h"
#include "net/Service.h"
#include "panels/PanelLists.h"
#include "practice/ScriptedClient.h"
#include "shell/Canvas.h"
#include "shell/mGraphics.h"
#include "support/Player.h"
#include "world/Npc.h"
#include "world/TileMap.h"

/** What acts beside the current task, as the player sees it. */
namespace vestarn {
namespace {

// Steps in one second of game time, as waits counts steps and not milliseconds.
constexpr int aSecond = 1000 / stepLength;

// Gives each test a world and a client of its own. The player is built from the world and
// therefore stands after it, so that it is also gone before the world is.
struct Managing : testing::Test {
	static Char& me() { return *Char::getMyChar(); }

	/** The colour below one's feet. */
	static std::uint32_t ground()
	{
		// Taken from a saved picture, so it is what was really drawn. Map coordinates become
		// screen ones by taking off the camera's place, and picture pixels by the zoom. Half a
		// tile below the character's position lies inside the tile it stands on.
		const Folder folder;
		host::savePicture(folder.path / "picture.png");
		const std::string file = folder.read("picture.png");
		const auto picture = host::decodePicture(
			Bytes(std::span(reinterpret_cast<const std::uint8_t*>(file.data()), file.size())));
		const int zoom = mGraphics::zoomLevel;
		return host::pixel(*picture, (me().cx - GameScr::view.x) * zoom,
						   (me().cy + TileMap::size / 2 - GameScr::view.y) * zoom);
	}

	void enters()
	{
		lan.entersAs("lanhoa");
		// The login has sent messages of its own. Forgetting them lets the counts in the tests
		// start at zero.
		world.command("forget");
	}

	/** The clock of the client alone: the world stands still meanwhile. */
	void minutesPass(int minutes)
	{
		Clock::turn(minutes * 60'000);
		// The clock alone changes nothing: the client has to take a few steps to notice the new
		// time.
		lan.waits(3);
	}

	PracticeWorld world;
	Player lan{world};
};

// The guard stops a task at 20 % and then keeps quiet until health has been at 26 % again. A
// player who starts anew while still weak is therefore not stopped at once.
TEST_F(Managing, LowHealthStopsATaskOnceUntilItHasRecovered)
{
	enters();
	AdvancedAuto::hpGuard = true;
	// With 1000 at most, ten points are one percent, and the numbers below can be read as
	// percentages.
	me().cMaxHP = 1000;
	const auto runsAt = [&](int health) {
		me().cHP = health;
		lan.waits();
		return bool(Code::task);
	};
	Code::massacre(-1, -1);
	// 210 is the first value of 21 %, one point above the last one that still counts as 20 %.
	EXPECT_TRUE(runsAt(201 + 9)) << "21 %";
	EXPECT_FALSE(runsAt(200));
	EXPECT_TRUE(lan.waitsFor([&] { return lan.reads("dừng auto"); }));
	Code::massacre(-1, -1);
	EXPECT_TRUE(runsAt(150)) << "the player wants it so";
	// 259 is 25 % in whole percent, so the guard stays quiet and the 200 after it does no harm.
	// 260 is 26 % and wakes it, and the next 200 stops the task.
	EXPECT_TRUE(runsAt(259));
	EXPECT_TRUE(runsAt(200)) << "25 % is no recovery";
	EXPECT_TRUE(runsAt(260));
	EXPECT_FALSE(runsAt(200));
}

/** Both limits are the same as usual. */
TEST_F(Managing, WhoDrinksByItselfIsGivenTimeToHeal)
{
	constexpr int potion = 15;
	enters();
	AdvancedAuto::hpGuard = OwnChar::isAHP = true;
	Code::massacre(-1, -1);
	const auto goesOn = [&](int steps) {
		for (; steps > 0; steps--) {
			// Set anew before each step, so that whatever a potion heals is gone again and health
			// stays at 10 %.
			me().cHP = me().cMaxHP / 10;
			lan.waits();
		}
		return bool(Code::task);
	};
	EXPECT_TRUE(goesOn(2 * aSecond));
	// Goes on from the two seconds before: low health is borne for two seconds while there are
	// potions, but not for four.
	EXPECT_FALSE(goesOn(2 * aSecond)) << "that helps nothing";
	const auto keeps = [&](int count) {
		// Full health keeps the client from drinking while the potions are counted, and it counts
		// as recovery, so the guard can stop the next task too.
		me().cHP = me().cMaxHP;
		lan.waits(3 * aSecond); // the last potion has had its time
		while (const Ref<Item> left = AutoActivityManager::findBagItem(potion)) {
			if (left->quantity <= count)
				break;
			// Sells what is above the count and looks again after the answer has come. With a
			// count of 0 the loop ends when no potion is found any more.
			Service::gI().saleItem(left->indexUI, left->quantity - count);
			lan.waits(5);
		}
	};
	keeps(1);
	Code::massacre(-1, -1);
	EXPECT_TRUE(goesOn(2 * aSecond)) << "the last one heals, too";
	EXPECT_FALSE(AutoActivityManager::findBagItem(potion));
	keeps(0);
	Code::massacre(-1, -1);
	// One step is enough: without a potion there is nothing to wait for.
	EXPECT_FALSE(goesOn(1)) << "there is none";
}

TEST_F(Managing, TheLeaderIsFollowedAndAskedIntoAParty)
{
	enters();
	ScriptedClient minh(world.port());
	minh.enterWorld("minhtu");
	lan.waits(5);
	// Written in capitals on purpose: names are found whatever their case.
	const Ref<Char> leader = AdvancedAuto::findChar("MINHTU");
	ASSERT_TRUE(leader);
	EXPECT_TRUE(Code::runCommand("hd"));
	AdvancedAuto::followName = "minhtu";
	const int x = me().cx;
	// A leader 60 away is left alone. At 200 the character sets out and must come within 70 of
	// him, which is the x + 130 below.
	minh.send(1, s(x + 60) + s(me().cy));
	lan.waits(2 * aSecond);
	EXPECT_EQ(me().cx, x) << "near enough";
	minh.send(1, s(x + 200) + s(me().cy));
	lan.waits(3 * aSecond);
	EXPECT_GE(me().cx, x + 130);

	EXPECT_TRUE(Code::runCommand("sn lanchi"));
	EXPECT_TRUE(Code::runCommand("atn"));
	lan.waits(11 * aSecond);
	EXPECT_EQ(world.received("PARTY_INVITE").size(), 3) << "lanchi isn't there yet";
	EXPECT_TRUE(Code::runCommand("sn minhtu"));
	lan.waits(11 * aSecond);
	// The count runs on from the first name: three invitations to lanchi and three to minhtu. Had
	// the party of one passed for a full one, it would have stayed at three.
	EXPECT_EQ(world.received("PARTY_INVITE").size(), 6) << "the invitation alone has made a party of one";
}

/** A lost line ends the party, too. */
TEST_F(Managing, WhoeverIsAloneInThePartyGoesOnInviting)
{
	enters();
	ScriptedClient minh(world.port());
	minh.enterWorld("minhtu");
	AdvancedAuto::groupName = "minhtu";
	AdvancedAuto::autoGroup = true;
	// Twice, as the inviting has to begin again after he has left, and not only work the first
	// time.
	for (int time = 0; time < 2; time++) {
		lan.waits(10 * aSecond);
		minh.send(Cmd::PARTY_ACCEPT, i(me().charID));
		lan.waits(5);
		EXPECT_EQ(GameScr::vParty.size(), 2) << time;
		lan.waits(15 * aSecond);
		minh.send(Cmd::PARTY_OUT);
		lan.waits(5);
		EXPECT_EQ(GameScr::vParty.size(), 1);
	}
	ScriptedClient an(world.port());
	an.enterWorld("an");
	Service::gI().addParty("an");
	lan.waits(5);
	an.send(Cmd::PARTY_ACCEPT, i(me().charID));
	// Read after the invitation sent by hand has arrived, so that only a further one ends the
	// loop. By then the party has two members, and minhtu must still be asked.
	const int before = world.count("PARTY_INVITE");
	for (int seconds = 0; seconds < 90 && world.count("PARTY_INVITE") == before; seconds++)
		lan.waits(aSecond);
	minh.send(Cmd::PARTY_ACCEPT, i(me().charID));
	lan.waits(5);
	EXPECT_EQ(GameScr::vParty.size(), 3) << "somebody else is no reason to forget him";
}

/** In a row: whoever follows joins the one who led the last party, and nobody else. */
TEST_F(Managing, WhoeverFollowsIsLedBackIntoThePartyUnlessThePlayerHasLeftIt)
{
	enters();
	const std::string lanhoa = text(" i:", me().charID, " b:0 U:lanhoa");
	// The list as the server sends it. Whoever stands first leads, so the order in which the names
	// are joined matters in all that follows.
	const auto party = [&](const std::string& members) {
		world.command("send PLAYER_IN_PARTY z:0" + members);
	};
	// Tells whether an invitation is taken without asking, by the number of acceptances before and
	// after. The id is 5 whoever invites, so it is the name that decides. An invitation that isn't
	// taken may leave a dialog open, which is closed lest it stand in the way of the next one.
	const auto joins = [&](const std::string& name) {
		const int before = world.count("PARTY_ACCEPT");
		world.command("send PARTY_INVITE i:5 U:" + name);
		lan.waits(5);
		while (GameCanvas::currentDialog)
			lan.presses(host::keyEscape);
		return world.count("PARTY_ACCEPT") > before;
	};
	const std::string minh = " i:5 b:0 U:minhtu", an = " i:6 b:0 U:an";
	party(minh + lanhoa);
	lan.waits();
	EXPECT_FALSE(joins("minhtu")) << "the player isn't away";
	AdvancedAuto::follow("");
	EXPECT_TRUE(joins("minhtu"));
	EXPECT_FALSE(joins("an"));
	party(lanhoa);
	EXPECT_TRUE(joins("minhtu")) << "who has lost the line";
	AdvancedAutoExtras::blockedRequestNames = "minhtu";
	EXPECT_FALSE(joins("minhtu"));
	AdvancedAutoExtras::blockedRequestNames = "";
	// Now lanhoa stands first and leads, which ends the claim of the one who led before.
	party(lanhoa + an);
	EXPECT_FALSE(joins("minhtu")) << "she has led another one since";

	party(minh + lanhoa + an);
	// The index counts from 0 in the list just sent: minhtu, lanhoa, an. So 2 makes an the leader,
	// and minhtu's invitation no longer counts.
	world.command("send CHANGE_TEAMLEADER b:2");
	lan.waits();
	EXPECT_TRUE(joins("an"));
	EXPECT_FALSE(joins("minhtu"));
	// The lead goes from minhtu to an, back to minhtu when an drops out, and at last to lanhoa,
	// who is alone. Both lost their place without the player leaving, so both may fetch her back.
	party(minh + lanhoa);
	party(an + minh + lanhoa);
	party(minh + lanhoa);
	party(lanhoa);
	EXPECT_TRUE(joins("an")) << "two have lost the line, one after the other";
	EXPECT_TRUE(joins("minhtu"));
	party(an + lanhoa);
	lan.waits();
	Reunion::leaveParty();
	party(an + lanhoa); // on its way before the server has heard of it
	lan.waits();
	EXPECT_FALSE(joins("an"));
	// Once the server has confirmed the leaving, a list that comes later is a new party and its
	// leader counts again.
	world.command("send PARTY_OUT");
	party(an + lanhoa);
	EXPECT_TRUE(joins("an"));
	world.command("send MOVE_MEMBER");
	EXPECT_FALSE(joins("an")) << "expelled";
}

// A task that ends while nobody is at the keys leaves the switches on but quiet. The first key
// pressed brings them back.
TEST_F(Managing, WhatWasWishedBesideATaskRestsUntilSomebodyActs)
{
	enters();
	AdvancedAuto::groupName = "haiyen"; // who never comes
	AdvancedAuto::autoGroup = AdvancedAutoExtras::autoNpc = AdvancedAuto::hpGuard = true;
	const auto invites = [&] {
		world.command("forget");
		lan.waits(20 * aSecond);
		return world.count("PARTY_INVITE") > 0;
	};
	// Two ways for a task to end without the player: this one runs out by itself, the other is
	// stopped by the health guard.
	const auto startsOneThatEnds = [] { Code::followQuests("kiem", 0); };
	const auto startsOneThatIsTooWeak = [] {
		Code::massacre(-1, -1);
		me().cHP = me().cMaxHP / 10;
	};
	// The first entry gives the list its type. The second stands in braces, so it takes no part in
	// finding that type and is converted to it.
	for (const auto& starts : {std::function<void()>(startsOneThatEnds), {startsOneThatIsTooWeak}}) {
		starts();
		lan.waits(aSecond);
		ASSERT_FALSE(Code::task);
		EXPECT_FALSE(invites());
		EXPECT_TRUE(AdvancedAuto::autoGroup && AdvancedAutoExtras::autoNpc);
		lan.presses(host::keyLeft);
		EXPECT_TRUE(invites());
	}
}

// The hint stands in the name of the first task only. A second one, started a minute after the
// first was stopped, goes without it.
TEST_F(Managing, WhoStartsATaskReadsOnceHowToOutlastALostLine)
{
	enters();
	const auto isTold = [] { return Code::nameOfTask().find("> Tự kết nối lại") != std::string::npos; };
	for (const bool isFirst : {true, false}) {
		Code::massacre(-1, -1);
		lan.waits(aSecond);
		EXPECT_EQ(isTold(), isFirst);
		Code::stopAll();
		lan.waits(60 * aSecond);
	}
}

TEST_F(Managing, WhoeverFollowsSaysWhyItStandsAndEndsWithAllElse)
{
	constexpr int field = 21;
	enters();
	Code::massacre(-1, -1);
	Code::runCommand("hd");
	lan.waits(aSecond);
	// Following and a task exclude each other: whichever was asked for last ends the other.
	EXPECT_FALSE(Code::task) << "the newest wish wins";
	EXPECT_TRUE(lan.reads("Theo trưởng nhóm · chờ bạn vào nhóm"));

	ScriptedClient minh(world.port());
	minh.enterWorld("minhtu");
	lan.waits(5);
	AdvancedAuto::follow("minhtu");
	lan.waits(aSecond);
	// With the leader on the same map there is nothing to wait for, so the line names no reason.
	EXPECT_FALSE(lan.reads("chờ"));
	world.command(text("go ", field)); // the newest client's character
	lan.waits(aSecond);
	EXPECT_TRUE(lan.reads("chờ minhtu tới đây"));
	// Death comes before the leader's absence: he is still on the other map, yet the line now
	// speaks of reviving.
	me().cHP = 0;
	lan.waits(2);
	EXPECT_TRUE(lan.reads("Theo trưởng nhóm · chờ hồi sinh"));

	Code::runCommand("e");
	lan.waits(aSecond);
	EXPECT_FALSE(AdvancedAuto::followLeader);
	EXPECT_FALSE(lan.reads("Theo trưởng nhóm"));
}

TEST_F(Managing, WhoeverLogsInNextKeepsTheirWishes)
{
	const auto logsIn = [](const char* name) { Settings::accountIs("server", name); };
	logsIn("minhtu");
	// Set while minhtu is the account and read again at the end, after lanhoa's turn. The switch
	// belongs to the account, not to the client.
	AdvancedAuto::followLeader = true;
	logsIn("lanhoa");
	enters();
	Code::followQuests("kiem", -1);
	AutoFeatureManager::autoDaily = true; // the quests rest
	lan.waits(aSecond);
	world.command("drop");
	lan.waits(5);
	lan.clicks("OK").waits();
	logsIn("minhtu");
	// Steps are needed after the change of account: only then has the client dropped the task that
	// lanhoa left behind.
	lan.waits(5);
	EXPECT_FALSE(Code::task) << "that was the other one's";
	EXPECT_TRUE(AdvancedAuto::followLeader);
}

TEST_F(Managing, LowGraphicsAreAskedForByTheDeviceOrTheAccount)
{
	RMS::saveRMSInt("lowGraphic", 1);
	enters();
	EXPECT_TRUE(GameCanvas::lowGraphic);
	// The device's wish is taken back, so what follows comes from the account alone: two levels in
	// a row ask for low graphics, and the third turns them off.
	RMS::saveRMSInt("lowGraphic", 0);
	for (const bool isLow : {true, true, false}) {
		AdvancedAuto::cycleOptimization();
		EXPECT_EQ(GameCanvas::lowGraphic, isLow);
	}
}

TEST_F(Managing, OnlyAWordOfItsOwnTakesTheGroundAway)
{
	enters();
	lan.waits(aSecond);
	for (const bool isLow : {false, true}) {
		// Tried with both kinds of graphics, as the ground is drawn in each and the command must
		// neither need low graphics nor switch them.
		GameCanvas::lowGraphic = isLow;
		lan.waits();
		const std::uint32_t earth = ground();
		for (const bool isHidden : {true, false}) {
			EXPECT_TRUE(Code::runCommand("xdh"));
			lan.waits();
			EXPECT_EQ(ground() != earth, isHidden) << isLow;
			EXPECT_EQ(GameCanvas::lowGraphic, isLow);
		}
	}
	const std::uint32_t earth = ground();
	EXPECT_TRUE(Code::runCommand("xdh"));
	Settings::accountIs("server", "minhtu");
	// The colour to compare with was taken in low graphics, the last value of the loop. It has to
	// be the same setting again, or the pixels might differ for another reason.
	GameCanvas::lowGraphic = true;
	lan.waits();
	EXPECT_EQ(ground(), earth) << "that was the other one's";
}

TEST_F(Managing, NobodyIsFollowedOrVisitedOnTheWayElsewhereOrInDeath)
{
	constexpr int crossroads = 2;
	ScriptedClient minh(world.port());
	minh.enterWorld("minhtu");
	enters(); // last: whoever came last is hurt
	AdvancedAuto::followName = "minhtu";
	AdvancedAuto::followLeader = true;
	AdvancedAutoExtras::npcId = Npc::TRUONG_LANG_TONE;
	// Short, so that visits fall due more than once within the five seconds in which the dead
	// character must not move.
	AdvancedAutoExtras::npcIntervalSeconds = 2;
	AdvancedAutoExtras::autoNpc = true;
	world.command("hurt 100000");
	lan.waits(aSecond);
	ASSERT_TRUE(Auto::isDead(me()));
	const int x = me().cx;
	lan.waits(5 * aSecond);
	EXPECT_EQ(me().cx, x);
	Service::gI().returnTownFromDead();
	lan.waits(aSecond);

	Code::goToMap(crossroads);
	// Both wishes are still on, and either would draw the character away from its path. To arrive
	// means that they waited.
	lan.waits(10 * aSecond);
	EXPECT_EQ(TileMap::mapID, crossroads);
}

// Case and spaces around a command don't matter. A command with a useless value is still taken as
// one, but changes nothing, whereas one without its value is left to the chat.
TEST_F(Managing, WholeLinesOfTheChatAreWishes)
{
	enters();
	EXPECT_TRUE(Code::runCommand("KY 30"));
	EXPECT_EQ(AdvancedAuto::hpStopPercent, 30);
	EXPECT_TRUE(AdvancedAuto::hpGuard);
	EXPECT_TRUE(Code::runCommand("ky abc"));
	EXPECT_EQ(AdvancedAuto::hpStopPercent, 30);
	// Zero is no limit but switches the guard off.
	EXPECT_TRUE(Code::runCommand("ky 0"));
	EXPECT_FALSE(AdvancedAuto::hpGuard);
	EXPECT_TRUE(Code::runCommand(" sn  Hải Long "));
	EXPECT_EQ(AdvancedAuto::groupName.get(), "Hải Long");
	EXPECT_TRUE(Code::runCommand("nopk minh, Tú"));
	const auto stranger = make<Char>();
	stranger->cName = "tú";
	// The list was typed with a capital and a space after the comma, and the accented name still
	// matches in small letters.
	EXPECT_FALSE(AdvancedAuto::allowPk(stranger));
	EXPECT_FALSE(Code::runCommand("ky"));
}

TEST_F(Managing, AdvertsAreNeverSeen)
{
	enters();
	AdvancedAuto::blockAdvertisements = true;
	const auto isShown = [&](const std::string& line) {
		world.command(text("send CHAT_MAP i:", me().charID, " U:\"", line, "\""));
		lan.waits(5);
		// Only the first five bytes are looked for. In these lines they are plain ASCII, so the
		// cut doesn't split a letter: the á of "Bán" comes after it.
		return lan.reads(line.substr(0, 5));
	};
	EXPECT_FALSE(isShown("Mua Bán Acc giá rẻ"));
	EXPECT_FALSE(isShown("abc . c o m"));
	// A web word alone doesn't make an advert, while the address with spaces between its letters
	// above does.
	EXPECT_TRUE(isShown("xem www"));
}

// By default half an hour of work is followed by five minutes of rest. The hands go to the player
// meanwhile, and the task stays where it is.
TEST_F(Managing, ARestKeepsTheTaskAndGivesItBack)
{
	enters();
	Code::massacre(-1, -1);
	const Ref<Auto> task = Code::task;
	AdvancedAutoExtras::setScheduleEnabled(true);
	minutesPass(29);
	EXPECT_EQ(Hands::owner(), Hands::task);
	minutesPass(1);
	EXPECT_EQ(Hands::owner(), Hands::player);
	EXPECT_TRUE(lan.reads("auto: nghỉ"));
	minutesPass(5);
	EXPECT_EQ(Hands::owner(), Hands::task);

	minutesPass(30);
	EXPECT_EQ(Hands::owner(), Hands::player);
	AdvancedAutoExtras::setScheduleEnabled(false);
	// No step lies between the switch and the check: the end of the schedule has to count at once.
	EXPECT_EQ(Hands::owner(), Hands::task) << "the player wants no rest";
}

TEST_F(Managing, ThePartOfTheDayMayLieAcrossMidnight)
{
	enters();
	// Times are written as hours and minutes in one number, 2200 being ten in the evening. The
	// flag tells the start from the end.
	AdvancedAutoExtras::setClock(2200, true);
	AdvancedAutoExtras::setClock(600, false);
	AdvancedAutoExtras::scheduleClockMode = true;
	AdvancedAutoExtras::setScheduleEnabled(true);
	lan.waits();
	EXPECT_FALSE(AdvancedAutoExtras::scheduleAllowsAuto()) << "noon";
	// The clock begins at noon, so this leads to 21:58, two more minutes to 22:00, eight hours to
	// 6:00, and the last one to 6:01. Both ends belong to the span.
	minutesPass(9 * 60 + 58);
	EXPECT_FALSE(AdvancedAutoExtras::scheduleAllowsAuto());
	minutesPass(2);
	EXPECT_TRUE(AdvancedAutoExtras::scheduleAllowsAuto());
	minutesPass(8 * 60);
	EXPECT_TRUE(AdvancedAutoExtras::scheduleAllowsAuto()) << "six o'clock is within";
	minutesPass(1);
	EXPECT_FALSE(AdvancedAutoExtras::scheduleAllowsAuto());
	// Hours and minutes are limited separately: 25 becomes 23 and 75 becomes 59, which makes
	// 23:59. What is below zero becomes midnight.
	AdvancedAutoExtras::setClock(2575, true);
	AdvancedAutoExtras::setClock(-5, false);
	EXPECT_EQ(AdvancedAutoExtras::scheduleStartMinutes, 23 * 60 + 59);
	EXPECT_EQ(AdvancedAutoExtras::scheduleEndMinutes, 0);
}

TEST_F(Managing, AnNpcIsVisitedAgainAndAgain)
{
	enters();
	AdvancedAutoExtras::npcId = Npc::TRUONG_LANG_TONE;
	AdvancedAutoExtras::autoNpc = true;
	lan.waits(20 * aSecond);
	// Twenty seconds hold four visits, and each has to open the menu once and choose from it once.
	EXPECT_EQ(world.received("OPEN_UI_MENU").size(), 4);
	EXPECT_EQ(world.received("MENU").size(), 4);
}

TEST_F(Managing, ThingsAreOpenedUntilNoneIsLeft)
{
	enters();
	AutoActivityManager::toggleOpenItems();
	// Without an id the wish is refused with a message, which needs one step to show.
	EXPECT_TRUE(lan.waits() && lan.reads("Hãy đặt ID vật phẩm cần mở trước."));
	lan.clicks("OK");
	world.command("give 150 2");
	lan.waits(5);
	AutoActivityManager::openItemId = 150;
	AutoActivityManager::toggleOpenItems();
	lan.waits(10 * aSecond);
	EXPECT_EQ(world.received("ITEM_USE").size(), 2);
	// The switch goes off by itself when the bag holds no more, so two things make two uses and no
	// third try.
	EXPECT_FALSE(AutoActivityManager::openItemEnabled);
}

TEST_F(Managing, AShopSellsSoOftenAsWasConfirmed)
{
	enters();
	std::string why;
	AutoActivityManager::buyItemId = 23;
	AutoActivityManager::buyMaxPurchases = 3;
	// A purchase can't be confirmed before the shop that has the thing was opened. Afterwards the
	// shop may be closed again, as armBuy shows.
	EXPECT_FALSE(AutoActivityManager::validateBuy(why));
	EXPECT_EQ(why, "Hãy mở đúng cửa hàng có vật phẩm trước khi xác nhận Auto Buy.");
	world.command("shop 8");
	lan.waits(aSecond);
	lan.presses(host::keyEscape);
	AutoActivityManager::armBuy(); // the menu that does it can't be opened over a shop
	EXPECT_TRUE(AutoActivityManager::buyArmed);
	world.command("shop 8");
	lan.waits(3 * aSecond);
	EXPECT_EQ(world.received("ITEM_BUY").size(), 2);
	lan.presses(host::keyEscape).waits(5 * aSecond);
	EXPECT_EQ(world.received("ITEM_BUY").size(), 2) << "a closed shop sells nothing";
	world.command("shop 8");
	lan.waits(10 * aSecond);
	// The number bought outlasts the closing: two before and one now make the three allowed, and
	// that disarms it.
	EXPECT_EQ(world.received("ITEM_BUY").size(), 3);
	EXPECT_FALSE(AutoActivityManager::buyArmed);
}

TEST_F(Managing, ARefusedPurchaseIsReadBeforeTheNextOne)
{
	enters();
	world.command("money 0 0");
	world.command("shop 8");
	lan.waits(aSecond);
	AutoActivityManager::buyItemId = 23;
	AutoActivityManager::buyMaxPurchases = 3;
	AutoActivityManager::armBuy();
	lan.waits(10 * aSecond);
	// The refusal stays open for ten seconds and holds back the next try. A refused purchase
	// doesn't disarm it: once the message is closed, a second request goes out.
	EXPECT_EQ(world.count("ITEM_BUY"), 1);
	lan.clicks("OK").waits(2 * aSecond);
	EXPECT_EQ(world.count("ITEM_BUY"), 2);
}

} // namespace
} // namespace vestarn
