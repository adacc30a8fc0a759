/*
 * Plays guests against a practice world: begun with "Chơi mới", resumed with "Chơi tiếp", given
 * up, or turned into a registered account. Many tests let an earlier run leave its records behind,
 * then start a second client on the same folder and look at the name that the world receives with
 * LOGIN. The name stands in the record `acc` and also beside the password in the store for
 * secrets, so tests damage or hide one of the two and see what comes back. The words "chưa được
 * xác thực" belong to the question that has to come before a guest is replaced.
 */
#include <filesystem>
#include <thread>

#include "autoplay/AdvancedAuto.h"
#include "data/RMS.h"
#include "front/LoginRoad.h"
#include "net/DataStream.h"
#include "support/TestServer.h"

/** Nobody can type the account of a guest: once forgotten, the character is lost. */
namespace vestarn {
namespace {

TEST_F(LoginRoad, AGuestGoesOnWithTheSameAccount)
{
	earlierRun([&](Player& lan) {
		lan.clicks("Chơi mới");
		EXPECT_TRUE(lan.waitsFor(isIn));
	});
	// Drops what the world has heard so far, or front() below would be the LOGIN of the earlier
	// run.
	world.command("forget");
	Player lan;
	opens(lan);
	// The made-up name is not shown to the player, who sees a plain "Chơi tiếp".
	EXPECT_FALSE(lan.reads("tmpusr"));
	lan.clicks("Chơi tiếp");
	ASSERT_TRUE(lan.waitsFor([&] { return !world.received("LOGIN").empty(); }));
	EXPECT_TRUE(world.received("LOGIN").front()["name"].starts_with("tmpusr"));
	EXPECT_TRUE(lan.waitsFor(isIn));
}

/** A key for the password has no folder at first. */
TEST_F(LoginRoad, AGuestWhosePasswordCanNotBeStoredIsToldAndKeptAsSoonAsItCan)
{
	// With a plain file at the place that XDG_CONFIG_HOME names, no folder can be made below it,
	// and storing the password fails.
	const auto inTheWay = home.write("config", "a file where the folder should be");
	setenv("XDG_CONFIG_HOME", inTheWay.c_str(), 1);
	earlierRun([&](Player& lan) {
		lan.clicks("Chơi mới");
		EXPECT_TRUE(lan.waitsForText("chưa lưu được mật khẩu"));
		// The name may be recorded only once its password is stored; otherwise the next start
		// would offer a guest who can't log in.
		EXPECT_FALSE(RMS::loadRMS("acc")) << "a name without its password";
		// From here on storing can succeed. The client has to try again by itself, as the player
		// clicks nothing more.
		std::filesystem::remove(inTheWay);
		EXPECT_TRUE(lan.waitsFor([] { return bool(RMS::loadRMS("acc")); }));
		EXPECT_FALSE(SelectServerScr::isGuestAtRisk());
	});
	world.command("forget");
	Player lan;
	opens(lan);
	lan.clicks("Chơi tiếp");
	EXPECT_TRUE(lan.waitsFor(isIn));
	EXPECT_TRUE(world.received("LOGIN").front()["name"].starts_with("tmpusr"));
}

/** The client was killed while another program held the records. */
TEST_F(LoginRoad, ThePasswordIsSentWithTheNameThatItWasKeptWith)
{
	earlierRecords([] {
		// Leaves two places that disagree: the password is kept with tmpusr2, while the record
		// written afterwards says tmpusr1. The password has to be done first, hence finish() in
		// between.
		SelectServerScr::keepAccount("tmpusr2", password);
		host::secrets::finish();
		DataOutputStream old;
		old.writeUTF("tmpusr1");
		// The address of this same server, so the record differs in nothing but the name.
		old.writeUTF(SelectServerScr::address());
		RMS::saveRMS("acc", old.toByteArray());
	});
	Player lan;
	opens(lan);
	lan.clicks("Chơi tiếp");
	ASSERT_TRUE(lan.waitsFor([&] { return !world.received("LOGIN").empty(); }));
	// The name beside the password wins over the one in the record, since the password fits no
	// other.
	EXPECT_EQ(world.received("LOGIN").front()["name"], "tmpusr2");
}

TEST_F(LoginRoad, AGuestIsAskedBeforeTheCharacterIsLostAndButtonsWaitBelowTheQuestion)
{
	earlierRecords([] { SelectServerScr::keepAccount("tmpusr1", password); });
	Player lan;
	opens(lan);
	lan.clicks("Chơi mới");
	ASSERT_TRUE(lan.reads("chưa được xác thực"));
	const auto& column = *GameCanvas::selectsvScr;
	// If the click went through the question to the button below, a LOGIN would reach the world.
	lan.clicks(column.popupX + 20, column.popupY + 60); // where the first button is
	EXPECT_TRUE(world.received("LOGIN").empty());
	lan.clicks("Không");
	EXPECT_FALSE(lan.reads("chưa được xác thực"));
	EXPECT_TRUE(world.received("LOGIN").empty());
}

TEST_F(LoginRoad, AGuestWhoCanNotBeReadIsNotLostUnaskedAndComesBackWithTheFile)
{
	using std::filesystem::perms;
	earlierRun([&](Player& lan) {
		lan.clicks("Chơi mới");
		EXPECT_TRUE(lan.waitsFor(isIn));
	});
	world.command("forget");
	// Opens the folder to everybody, upon which the client complains about the rights and does not
	// read the guest.
	std::filesystem::permissions(home.path / "data", perms::all);
	Player lan;
	opens(lan);
	EXPECT_TRUE(lan.waitsForText("quyền")) << "of the folder";
	lan.clicks("OK").waits();
	// Three ways that lead away from the guest. Each has to ask although the client could not read
	// who the guest is, and "Không" must bring the player back to try the next.
	for (const char* const way : {"Chơi mới", "Đổi tài khoản", "Khu Vực"}) {
		lan.clicks(way).waits();
		EXPECT_TRUE(lan.reads("chưa được xác thực")) << way;
		lan.clicks("Không").waits();
	}
	EXPECT_TRUE(world.received("LOGIN").empty());

	// The client is still running and has to notice the mended rights without a restart.
	std::filesystem::permissions(home.path / "data", perms::owner_all);
	ASSERT_TRUE(lan.waitsForText("Chơi tiếp"));
	lan.clicks("Chơi tiếp");
	EXPECT_TRUE(lan.waitsFor(isIn));
	EXPECT_TRUE(world.received("LOGIN").front()["name"].starts_with("tmpusr"));
}

/** The client was killed before the records had taken the name. */
TEST_F(LoginRoad, AGuestWhoStandsBesideThePasswordOnlyComesBackWithTheFolderToo)
{
	using std::filesystem::perms;
	earlierRecords([] {
		SelectServerScr::keepAccount("tmpusr1", password);
		host::secrets::finish();
		// Now the name stands nowhere but beside the password.
		RMS::deleteRecord("acc");
	});
	std::filesystem::permissions(home.path / "data", perms::all);
	Player lan;
	opens(lan);
	ASSERT_TRUE(lan.waitsForText("quyền")) << "of the folder";
	lan.clicks("OK").waits();
	// Once the folder is private again, the button has to appear although the record `acc` is
	// missing.
	std::filesystem::permissions(home.path / "data", perms::owner_all);
	EXPECT_TRUE(lan.waitsForText("Chơi tiếp"));
	lan.clicks("Chơi tiếp");
	ASSERT_TRUE(lan.waitsFor([&] { return !world.received("LOGIN").empty(); })) << "without a password";
	EXPECT_EQ(world.received("LOGIN").front()["name"], "tmpusr1");
}

TEST_F(LoginRoad, AGuestOfAnotherClientIsNotLostUnasked)
{
	home.write("data/Acc/World/home", "lan,geheim7");
	Player lan;
	opens(lan);
	// Written after the start, so this client has not seen the guest when it read the records. It
	// has to look again before it replaces anything.
	RMS::saveRMSString("acc", "tmpusr1"); // a client that began at the same time
	// Tells whether the question stands there and declines it in the same go, so it can be used
	// after each attempt.
	const auto isAsked = [&] {
		const bool isWarned = lan.reads("chưa được xác thực");
		lan.clicks("Không").waits();
		return isWarned;
	};
	lan.clicks("Chơi mới").waits();
	EXPECT_TRUE(isAsked());
	EXPECT_TRUE(lan.reads("Chơi tiếp")) << "now it is known";
	takesFromFile(lan, "home");
	EXPECT_TRUE(isAsked());
	EXPECT_TRUE(world.received("LOGIN").empty());
	// Two refusals later the record is still that of the other client.
	EXPECT_EQ(RMS::loadRMSString("acc"), "tmpusr1");
}

TEST_F(LoginRoad, AGuestSurvivesDamagedRecords)
{
	earlierRun([&](Player& lan) {
		lan.clicks("Chơi mới");
		EXPECT_TRUE(lan.waitsFor(isIn));
	});
	world.command("forget");
	// Takes away the files beside the database too, whatever follows "records.db" in their names,
	// so that nothing of the old records is left to restore from.
	for (const auto& entry : std::filesystem::directory_iterator(home.path / "data"))
		if (entry.path().filename().string().starts_with("records.db"))
			std::filesystem::remove(entry);
	home.write("data/records.db", "no records " + std::string(5000, 'x'));
	Player lan;
	opens(lan);
	EXPECT_TRUE(lan.waitsForText("bị hỏng"));
	lan.clicks("OK");
	// The damaged file can't have given this name; it comes from beside the password.
	EXPECT_TRUE(lan.waitsForText("Chơi tiếp"));
	lan.clicks("Chơi tiếp");
	EXPECT_TRUE(lan.waitsFor(isIn));
	EXPECT_TRUE(world.received("LOGIN").front()["name"].starts_with("tmpusr"));
}

TEST_F(LoginRoad, AGuestWhoMayHaveStoodInDamagedRecordsIsNotLostUnasked)
{
	// There has never been a guest here, but the client can't tell that from a broken file and has
	// to ask as if there had been one.
	home.write("data/records.db", "no records " + std::string(5000, 'x'));
	Player lan;
	opens(lan);
	ASSERT_TRUE(lan.waitsForText("bị hỏng"));
	lan.clicks("OK").waits();
	lan.clicks("Chơi mới").waits();
	EXPECT_TRUE(lan.reads("chưa được xác thực"));
	EXPECT_TRUE(world.received("LOGIN").empty());
}

/** The records are gone, and whether there was a guest only the key ring can tell. */
TEST_F(LoginRoad, AGuestThatMayBeLostIsAskedForAlsoWhenTheKeyRingIsSlow)
{
	// Stands in for the bus: it takes connections but gives no answer, so the client has to wait
	// for the key ring.
	const TestServer bus;
	setenv("VESTARN_KEY_RING", "on", 1);
	constexpr int aSecond = 1'000 / stepLength;
	const char* const question = "chưa được xác thực";
	Player lan;
	// Does by hand what opens() does, because the address of the bus has to be set between the
	// start and the first wait.
	host::settings().data = home.path / "data";
	lan.starts(); // the window asks for the bus, too
	setenv("DBUS_SESSION_BUS_ADDRESS", text("tcp:host=127.0.0.1,port=", bus.port).c_str(), 1);
	lan.waits(8);
	// Nine seconds are still within the client's patience. After the cancelling, two more make
	// eleven, past its end, and the question must not pop up for a player who has left.
	lan.clicks("Chơi mới").waits(9 * aSecond);
	EXPECT_TRUE(lan.reads("Xin chờ"));
	lan.clicks("Hủy").waits(2 * aSecond);
	EXPECT_FALSE(lan.reads(question)) << "the player has not waited";

	// This time the player stays for eleven seconds, so the wait gives up and the client asks to
	// be on the safe side.
	lan.clicks("Chơi mới").waits(11 * aSecond);
	ASSERT_TRUE(lan.reads(question));
	lan.clicks("Không").waits();
	EXPECT_TRUE(world.received("LOGIN").empty());

	lan.clicks("Chơi mới").waits(5);
	// A lost connection is an answer, unlike silence: without a key ring there is no guest to
	// lose, and the new game begins unasked.
	bus.accept().drop(); // it has no key ring to offer
	EXPECT_TRUE(lan.waitsFor(isIn));
}

TEST_F(LoginRoad, OnlyAGuestIsWarnedBeforeTheChoiceOfAnotherArea)
{
	Player lan;
	opens(lan);
	lan.clicks("Khu Vực").waits();
	EXPECT_TRUE(lan.reads("Global"));
	// Escape has to lead back to the buttons, or the second half could not click "Khu Vực" again.
	lan.presses(host::keyEscape).waits();
	ASSERT_TRUE(lan.reads("Khu Vực")) << "back where it was opened";

	// Makes a guest for the running client, so the same button now has to warn first.
	SelectServerScr::keepAccount("tmpusr1", password);
	lan.clicks("Khu Vực").waits();
	ASSERT_TRUE(lan.reads("chưa được xác thực"));
	lan.clicks("Tiếp tục").waits();
	EXPECT_TRUE(lan.reads("Global"));
}

TEST_F(LoginRoad, AGuestWhoRegistersKeepsTheCharacters)
{
	Player lan;
	opens(lan);
	lan.clicks("Chơi mới");
	ASSERT_TRUE(lan.waitsFor(isIn));
	registersGuest(lan, "lan47", password);
	EXPECT_EQ(SelectServerScr::uname, "lan47");
	EXPECT_EQ(SelectServerScr::rememberedPassword().get(), password);
	// The record follows some time after the name in memory, hence the wait.
	EXPECT_TRUE(lan.waitsFor([] { return RMS::loadRMSString("acc") == "lan47"; }));
}

TEST_F(LoginRoad, WhatAGuestHasSetOutlivesRegistrationAndRestart)
{
	constexpr int often = 200;
	earlierRun([&](Player& lan) {
		lan.clicks("Chơi mới");
		EXPECT_TRUE(lan.waitsFor(isIn));
		// Set while the player is still a guest. It has to be found under lan47 after the restart,
		// and the next new guest must not inherit it.
		AdvancedAuto::autoTickMs = often;
		registersGuest(lan, "lan47", password);
	});
	Player lan;
	opens(lan);
	lan.clicks("Chơi tiếp: lan47");
	ASSERT_TRUE(lan.waitsFor(isIn));
	EXPECT_EQ(AdvancedAuto::autoTickMs, often);
	GameCanvas::resetToLoginScr();
	lan.waits(5);
	lan.clicks("Chơi mới");
	ASSERT_TRUE(lan.waitsFor(isIn));
	EXPECT_NE(AdvancedAuto::autoTickMs, often);
}

TEST_F(LoginRoad, ARegistrationLeavesTheGuestOfAnotherClientWhoOnlyALoginReplaces)
{
	Player lan;
	opens(lan);
	lan.clicks("Chơi mới");
	ASSERT_TRUE(lan.waitsFor(isIn));
	// The client's own record has to be written first, or it could come later and replace the one
	// below.
	ASSERT_TRUE(lan.waitsFor([] { return bool(RMS::loadRMS("acc")); }));
	RMS::saveRMSString("acc", "tmpusr1"); // of a client beside this one
	registersGuest(lan, "lan47", password);
	GameCanvas::resetToLoginScr();
	lan.waits(5);
	lan.clicks("Chơi tiếp: lan47");
	ASSERT_TRUE(lan.waitsFor(isIn));
	// Whatever is still being stored gets done first, so that a late change of the record would
	// show.
	host::secrets::finish();
	EXPECT_EQ(RMS::loadRMSString("acc"), "tmpusr1");

	GameCanvas::resetToLoginScr();
	lan.waits(5);
	lan.clicks("Đổi tài khoản").waits();
	EXPECT_TRUE(lan.reads("chưa được xác thực"));
	lan.clicks("Không").waits();
	// A typed account that the world lets in does replace the guest, after the player has been
	// warned.
	typesAccount(lan, "lan47", password);
	lan.clicks("Chơi tiếp: lan47");
	EXPECT_TRUE(lan.waitsFor([] { return RMS::loadRMSString("acc") == "lan47"; }));
}

/** Nothing can be written, so the record still holds the one before. */
TEST_F(LoginRoad, ARegistrationReplacesAGuestWhoWasGivenUp)
{
	earlierRun([&](Player& lan) {
		lan.clicks("Chơi mới");
		EXPECT_TRUE(lan.waitsFor(isIn));
	});
	const auto inTheWay = home.write("config", "a file where the folder should be");
	// Set after the earlier run, so the old guest was stored and the new one can't be.
	setenv("XDG_CONFIG_HOME", inTheWay.c_str(), 1);
	Player lan;
	opens(lan);
	lan.clicks("Chơi mới").waits();
	// The first click brings the question about the old guest, the second gives that guest up.
	lan.clicks("Chơi mới");
	ASSERT_TRUE(lan.waitsForText("chưa lưu được mật khẩu"));
	lan.clicks("OK").waits();
	registersGuest(lan, "lan47", password);
	std::filesystem::remove(inTheWay);
	EXPECT_TRUE(lan.waitsFor([] { return RMS::loadRMSString("acc") == "lan47"; }));
}

/** How another account comes to nothing. */
struct Vain {
	const char* name;
	// Plays the end of the attempt. The test also compares this pointer to choose how the world
	// behaves.
	void (*ends)(Player&);
	bool isFromFile = false;

	// Lets GoogleTest name the case in its messages instead of printing bytes.
	friend void PrintTo(const Vain& which, std::ostream* out) { *out << which.name; }
};

struct AccountInVain : LoginRoad, testing::WithParamInterface<Vain> {
	static void reads(Player& lan, const char* words)
	{
		EXPECT_TRUE(lan.waitsForText(words));
		lan.clicks("OK").waits(5);
	}
	static void isRefused(Player& lan) { reads(lan, "Tài khoản không tồn tại"); }
	static void losesLine(Player& lan) { reads(lan, "bảo trì"); }
	static void cancels(Player& lan) { lan.clicks("Hủy").waits(5); }
	// Nothing to play: the run ends right after the click, with the login unanswered.
	static void isKilled(Player&) {}

	// Tries lna47, which the world does not know, so even an answered login can't succeed. The way
	// through the file needs "Tiếp tục" to get past the warning about the guest.
	void tries(Player& lan, void (*ends)(Player&)) const
	{
		if (GetParam().isFromFile) {
			takesFromFile(lan, "home");
			lan.clicks("Tiếp tục").waits();
		} else {
			typesAccount(lan, "lna47", password);
		}
		lan.clicks("Chơi tiếp: lna47").waits();
		ends(lan);
	}
};

TEST_P(AccountInVain, LeavesTheGuestNowAndAfterARestart)
{
	home.write("data/Acc/World/home", "lna47,geheim7");
	earlierRun([&](Player& lan) {
		lan.clicks("Chơi mới");
		EXPECT_TRUE(lan.waitsFor(isIn));
	});
	world.command("forget");
	// Only a refusal needs the answer of the world. In the other cases it is held back, so the
	// login stays open until it is cancelled, cut or killed.
	world.command(GetParam().ends == isRefused ? "withhold off" : "withhold SERVER_DIALOG");
	std::jthread cutter;
	const auto cutsLine = [&] {
		// Waits for the LOGIN on a thread of its own, so that the callback returns at once and the
		// run can go on to send it.
		if (world.waitFor("LOGIN", 60'000))
			world.command("drop");
	};
	earlierRun([&](Player& lan) { tries(lan, GetParam().ends); },
			   [&] {
				   if (GetParam().ends == losesLine)
					   cutter = std::jthread(cutsLine);
			   });

	world.command("withhold off");
	Player lan;
	opens(lan);
	ASSERT_TRUE(lan.reads("Chơi tiếp"));
	// A colon would announce a typed account; the button of a guest has none.
	EXPECT_FALSE(lan.reads("Chơi tiếp: "));
	tries(lan, isRefused);
	// The refused LOGIN of lna47 would otherwise be the front one below.
	world.command("forget");
	lan.clicks("Chơi tiếp");
	EXPECT_TRUE(lan.waitsFor(isIn));
	EXPECT_TRUE(world.received("LOGIN").front()["name"].starts_with("tmpusr"));
}

INSTANTIATE_TEST_SUITE_P(Ways, AccountInVain,
						 testing::Values(Vain{"Refused", AccountInVain::isRefused},
										 Vain{"RefusedFromAFile", AccountInVain::isRefused, true},
										 Vain{"GivenUp", AccountInVain::cancels},
										 Vain{"LineLost", AccountInVain::losesLine},
										 Vain{"Killed", AccountInVain::isKilled}),
						 [](const auto& info) { return std::string(info.param.name); });

} // namespace
} // namespace vestarn
