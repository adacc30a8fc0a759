/*
 * Follows accounts with a name and password from typing, registering or a file through to the
 * LOGIN that the practice world receives. Tests with an earlier run check what a second client
 * finds in the shared folder; others stay in one client and go back to the login with
 * resetToLoginScr(). A recurring rule is that an account replaces the kept one when the world has
 * let it in, not when it was merely typed. The table at the end covers forms that have to be
 * stopped before anything is sent.
 */
#include <ctime>
#include <filesystem>

#include "data/RMS.h"
#include "data/mResources.h"
#include "front/LoginRoad.h"
#include "net/DataStream.h"
#include "shell/Sound.h"

namespace vestarn {
namespace {

TEST_F(LoginRoad, ATypedAccountPlaysAndIsRememberedInTheProtectedStoreOnly)
{
	earlierRun([&](Player& lan) {
		registers(lan, "lan47");
		lan.clicks("OK"); // the form still holds the account
		EXPECT_TRUE(lan.reads("Chơi tiếp: lan47"));
		lan.clicks("Chơi tiếp");
		EXPECT_TRUE(lan.waitsFor(isIn));
	});
	// The search covers the password as plain text and in hexadecimal, in the files of the whole
	// home folder.
	EXPECT_EQ(filesThatHold(password), std::vector<std::string>{}) << "readable";

	world.command("forget");
	Player lan;
	opens(lan);
	lan.clicks("Chơi tiếp: lan47");
	ASSERT_TRUE(lan.waitsFor([&] { return !world.received("LOGIN").empty(); }));
	EXPECT_EQ(world.received("LOGIN").front()["name"], "lan47");
	EXPECT_TRUE(lan.waitsFor(isIn)) << "the world has refused the password";
}

TEST_F(LoginRoad, AnAccountGoesToItsOwnServerOnlyUnlessThePlayerWantsIt)
{
	earlierRun([&](Player& lan) {
		lan.clicks("Chơi mới");
		EXPECT_TRUE(lan.waitsFor(isIn));
	});
	practice::World another{{.residents = 0}};
	another.start();
	// The kept account belongs to the first world; from here on the client is led to another one.
	host::settings().serverPort = another.port();
	host::settings().serverName = "Quê nhà";
	Player lan;
	opens(lan);
	EXPECT_TRUE(lan.reads("Máy Chủ: Quê nhà"));
	// The first click has to ask whether the account should go to this server, and nothing may be
	// sent before the player agrees.
	lan.clicks("Chơi tiếp").waits(5);
	ASSERT_TRUE(lan.reads("Quê nhà không?"));
	lan.clicks("Không").waits(5);
	EXPECT_TRUE(another.received("LOGIN").empty());
	another.command("refuse \"Bảo trì\"");
	lan.clicks("Chơi tiếp").waits(5);
	// Agrees to the question that the click before has raised, so this time the LOGIN goes out.
	lan.clicks("Chơi tiếp");
	ASSERT_TRUE(lan.waitsForText("Bảo trì"));
	EXPECT_FALSE(another.received("LOGIN").empty());
	lan.clicks("OK").waits(5);
	lan.clicks("Chơi tiếp").waits(5);
	EXPECT_TRUE(lan.reads("Quê nhà không?")) << "a server that has refused it is not its own";
}

TEST_F(LoginRoad, APasswordThatCanNotBeReadIsNotSentAsNone)
{
	earlierRun([&](Player& lan) {
		lan.clicks("Chơi mới");
		EXPECT_TRUE(lan.waitsFor(isIn));
	});
	world.command("forget");
	// The name stays in the records while its password is out of reach. The client has to say so
	// instead of sending a LOGIN with an empty password.
	std::filesystem::rename(home.path / "data/secrets", home.path / "elsewhere");
	Player lan;
	opens(lan);
	lan.clicks("Chơi tiếp");
	EXPECT_TRUE(lan.waitsForText("Không đọc được mật khẩu"));
	EXPECT_TRUE(world.received("LOGIN").empty());
}

TEST_F(LoginRoad, OnAPhoneTheLoginByItselfWaitsForThePassword)
{
	earlierRun([&](Player& lan) {
		registers(lan, "lan47");
		GameCanvas::loginScr->savePass();
	});
	world.command("forget");
	// Set after the earlier run, so just the second client is a phone.
	host::settings().phone = {{2400, 1080}};
	Player lan;
	opens(lan);
	// No "OK" follows: on a phone this click logs in by itself, and it has to hold back until the
	// stored password has been read.
	lan.clicks("Đổi tài khoản");
	EXPECT_TRUE(lan.waitsFor(isIn)) << "the world has refused the password";
	// A hasty first attempt without the password would make this 2.
	EXPECT_EQ(world.received("LOGIN").size(), 1);
	EXPECT_EQ(SelectServerScr::uname, "lan47") << "it would be taken back to another one";
}

TEST_F(LoginRoad, AnotherAccountIsTypedIntoAnEmptyForm)
{
	earlierRecords([] { SelectServerScr::keepAccount("lan47", password); });
	Player lan;
	opens(lan);
	ASSERT_TRUE(lan.reads("Chơi tiếp: lan47"));
	lan.clicks("Đổi tài khoản").waits();
	// Typed without clearing anything. If the form still held the kept account, the name would
	// become "lan47mai".
	lan.types("mai").presses(host::keyTab).types("geheim7").clicks("OK").waits();
	EXPECT_TRUE(lan.reads("Chơi tiếp: mai"));
	EXPECT_EQ(SelectServerScr::passChange, "geheim7");
}

TEST_F(LoginRoad, AStoredNameOfAnyLengthIsShown)
{
	earlierRecords([] { SelectServerScr::keepAccount(std::string(30'000, 'm'), password); });
	Player lan;
	// Counts processor time, not the time spent waiting, so a slow machine at rest does not use up
	// the 20 seconds.
	const std::clock_t start = std::clock();
	opens(lan);
	EXPECT_TRUE(lan.reads("Chơi tiếp: mmm"));
	EXPECT_LT((std::clock() - start) / CLOCKS_PER_SEC, 20) << "it freezes the client";
}

TEST_F(LoginRoad, APasswordInAnOldRecordIsUsedAndMoves)
{
	// The password stands in two old places: in a record of its own and behind the name in
	// `kxlogin`.
	earlierRecords([] {
		RMS::saveRMSString("acc", "mai");
		RMS::saveRMSString("pass", password);
		DataOutputStream login;
		login.writeUTF("mai");
		login.writeUTF(password);
		RMS::saveRMS("kxlogin", login.toByteArray());
	});
	// Proves that the search does find a readable password; without this, the empty result at the
	// end would mean little.
	ASSERT_FALSE(filesThatHold(password).empty());
	earlierRun([](Player& lan) {
		EXPECT_TRUE(lan.waitsFor([] { return !RMS::loadRMS("pass"); }));
		EXPECT_EQ(SelectServerScr::rememberedPassword().get(), password);
		lan.clicks("Đổi tài khoản");
		// One star for each of the nine letters of the password.
		EXPECT_TRUE(lan.waitsForText("*********"));
		EXPECT_TRUE(lan.reads("mai"));
		// The name has to stay in `kxlogin` while the password behind it becomes empty. The name
		// is read first, as it was written first.
		lan.waitsFor([] {
			DataInputStream login(RMS::loadRMS("kxlogin"));
			return login.readUTF() == "mai" && login.readUTF().empty();
		});
	});
	EXPECT_EQ(filesThatHold(password), std::vector<std::string>{}) << "readable";
}

TEST_F(LoginRoad, AnAccountComesFromAFile)
{
	// Name and password are the first two parts between commas; the third is left aside. The file
	// "broken" has no comma at all and has to be reported.
	home.write("data/Acc/World/home", "lan,geheim7,more");
	home.write("data/Acc/World/broken", "nothing");
	Player lan;
	opens(lan);
	takesFromFile(lan, "broken");
	EXPECT_TRUE(lan.reads("Không đọc được"));
	lan.clicks("OK");
	takesFromFile(lan, "home");
	lan.clicks("Chơi tiếp: lan");
	ASSERT_TRUE(lan.waitsFor([&] { return !world.received("LOGIN").empty(); }));
	EXPECT_EQ(world.received("LOGIN").front()["name"], "lan");
}

TEST_F(LoginRoad, SoundStaysOffAfterARestart)
{
	earlierRun([](Player& lan) {
		LoginScr::gI()->domenuConfig();
		lan.waits(40);
		lan.clicks("Âm thanh").waits(40);
		EXPECT_FALSE(Sound::isSound);
	});
	Player lan;
	opens(lan);
	// The second client can know this only from what the first has left in the folder.
	EXPECT_FALSE(Sound::isSound);
}

TEST_F(LoginRoad, TheAreaIsAskedForAgainWhenThePlayerWantsIt)
{
	// Gives up the chosen area, so the next start shows the areas before the buttons of the login.
	earlierRun([](Player& lan) { LoginScr::gI()->doResetToSelectLanguage(); });
	Player lan;
	opens(lan);
	ASSERT_TRUE(lan.reads("Global"));
	lan.clicks("Việt Nam");
	EXPECT_TRUE(lan.reads("Chơi mới"));
}

TEST_F(LoginRoad, AnAccountThatWasRefusedCanBeTriedAgainOrTypedAnew)
{
	Player lan;
	opens(lan);
	world.command("refuse \"Bảo trì\"");
	typesAccount(lan, "lan47", password);
	lan.clicks("Chơi tiếp: lan47");
	ASSERT_TRUE(lan.waitsForText("Bảo trì"));
	lan.clicks("OK").waits();
	// The refused account is still offered for another try, yet the form opened below is empty, or
	// "mai" would be added to the old name.
	EXPECT_TRUE(lan.reads("Chơi tiếp: lan47"));
	lan.clicks("Đổi tài khoản").waits();
	lan.types("mai").presses(host::keyTab).types("geheim7").clicks("OK").waits();
	EXPECT_TRUE(lan.reads("Chơi tiếp: mai"));
	EXPECT_EQ(SelectServerScr::passChange, "geheim7");
}

TEST_F(LoginRoad, AMistypedPasswordDoesNotReplaceTheRightOne)
{
	Player lan;
	opens(lan);
	registers(lan, "lan47");
	lan.clicks("OK").waits();
	lan.clicks("Chơi tiếp: lan47");
	ASSERT_TRUE(lan.waitsFor(isIn));
	GameCanvas::resetToLoginScr();
	lan.waits(5);
	// The right name with a wrong password, after the right one has been kept.
	typesAccount(lan, "lan47", "sesam");
	lan.clicks("Chơi tiếp: lan47");
	ASSERT_TRUE(lan.waitsForText("Mật khẩu không đúng"));
	lan.clicks("OK").waits();
	// Nothing is typed again here, so the client has to have gone back to the password that the
	// world accepted before.
	lan.clicks("Chơi tiếp: lan47");
	EXPECT_TRUE(lan.waitsFor(isIn));
}

/** It greets, and lets the player in some time after that. */
TEST_F(LoginRoad, ALateAnswerKeepsNothingOfTheNextLogin)
{
	Player lan;
	opens(lan);
	lan.clicks("Chơi mới");
	ASSERT_TRUE(lan.waitsFor(isIn));
	const std::string guest = SelectServerScr::uname;
	GameCanvas::resetToLoginScr();
	lan.waits(5);
	world.command("forget");
	// The world hears the login of the guest but does not let the player in yet.
	world.command("withhold SELECT_PLAYER");
	lan.clicks("Chơi tiếp");
	ASSERT_TRUE(world.waitFor("LOGIN", 10'000));
	// Remembers the connection of the guest before the second login, so that the late answer can
	// be sent along it.
	const std::string line = world.command("clients");
	world.command("send SERVER_DIALOG U:\"Xin chào\"");
	ASSERT_TRUE(lan.waitsForText("Xin chào"));
	lan.clicks("OK").waits();
	// Holds back the refusal of lna47, so that this second login is still open when the answer to
	// the first arrives.
	world.command("withhold SERVER_DIALOG");
	typesAccount(lan, "lna47", password);
	lan.clicks("Chơi tiếp: lna47");
	ASSERT_TRUE(world.waitFor("LOGIN", 10'000, 2));
	world.command("withhold off");
	world.command("send SELECT_PLAYER b:0 " + line);
	lan.waits(20);
	// If the late answer were taken for the login under way, lna47 would now be kept in place of
	// the guest.
	EXPECT_EQ(SelectServerScr::uname, guest);
}

struct Registration {
	const char* name;
	const char *user, *password, *repeated;
	// Refers to a text kept elsewhere, which has to outlive the row, as `noEmail` does at
	// namespace scope.
	const std::string& answer;

	friend void PrintTo(const Registration& which, std::ostream* out) { *out << which.name; }
};

struct RegistrationChecks : LoginRoad, testing::WithParamInterface<Registration> {};

TEST_P(RegistrationChecks, NameWhatIsWrong)
{
	const Registration& form = GetParam();
	Player lan;
	lan.starts().waits(8);
	lan.clicks("Đổi tài khoản");
	GameCanvas::loginScr->actRegister();
	lan.waits();
	lan.types(form.user).presses(host::keyTab).types(form.password);
	// Stops before the field for the email, so a form that is right up to here still ends with
	// that complaint.
	lan.presses(host::keyTab).types(form.repeated);
	lan.clicks("OK");
	std::string shown;
	// A long answer may be shown in several lines, so they are joined with spaces before the
	// search.
	for (const auto& line : host::shownTexts())
		shown += line.text + " ";
	EXPECT_NE(shown.find(form.answer), std::string::npos) << shown;
	EXPECT_TRUE(world.received("COMFIRM_ACCOUNT").empty());
}

const std::string noEmail = "Bạn chưa nhập Email/số di động";

// Each row breaks one rule and is otherwise sound enough to reach it. "lan4" with four letters
// fails for its length, while "lan47" with five passes that check and is stopped at the missing
// email.
INSTANTIATE_TEST_SUITE_P(
	Forms, RegistrationChecks,
	testing::Values(Registration{"NoName", "", "a", "a", mResources::NOT_INPUT_USERNAME},
					Registration{"SignsInTheName", "lan@1", "a", "a", mResources::NOT_SPEC_CHARACTER},
					Registration{"NoPassword", "lan47", "", "a", mResources::NOT_INPUT_PASS1},
					Registration{"NoRepetition", "lan47", "a", "", mResources::NOT_INPUT_PASS2},
					Registration{"FourLetters", "lan4", "a", "a", mResources::USERNAME_LENGHT},
					Registration{"OtherPassword", "lan47", "a", "b", mResources::WRONG_PASSWORD},
					Registration{"FiveLettersWithoutEmail", "lan47", "a", "a", noEmail}),
	[](const auto& info) { return std::string(info.param.name); });

} // namespace
} // namespace vestarn
