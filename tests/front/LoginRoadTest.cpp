#include <ctime>
#include <filesystem>
#include <functional>
#include <thread>

#include "data/RMS.h"
#include "data/mResources.h"
#include "front/LoginScr.h"
#include "front/RegisterScr.h"
#include "front/SelectCharScr.h"
#include "front/SelectServerScr.h"
#include "front/TField.h"
#include "net/DataStream.h"
#include "practice/World.h"
#include "shell/Sound.h"
#include "support/EarlierRun.h"
#include "support/Player.h"
#include "support/TestServer.h"

namespace vestarn {
namespace {

constexpr const char* password = "Sesam4711";

struct LoginRoad : testing::Test {
	LoginRoad()
	{
		world.start();
		host::settings().serverPort = world.port();
	}

	/** All runs share the folder for records. */
	void opens(Player& lan) const
	{
		host::settings().data = home.path / "data";
		lan.starts().waits(8);
	}

	/** The world hears it, but can't be asked, only told something `meanwhile`. */
	template <class Play>
	void earlierRun(
		Play play, const std::function<void()>& meanwhile = [] {})
	{
		world.stop();
		const auto run = [&] {
			Player lan;
			opens(lan);
			play(lan);
			lan.ends();
		};
		vestarn::earlierRun(run, [&] {
			world.start();
			meanwhile();
		});
	}

	/** As an earlier client has left it. */
	template <class Write>
	void earlierRecords(Write write)
	{
		earlierRun([&](Player&) { write(); });
	}

	/** Its file, in any of the ways in which it may have been written. */
	std::vector<std::string> filesThatHold(const std::string& secret) const
	{
		std::string hexadecimal;
		for (const unsigned char letter : secret)
			for (const int digit : {letter >> 4, letter & 15})
				hexadecimal += "0123456789ABCDEF"[digit];
		std::vector<std::string> found;
		for (const auto& entry : std::filesystem::recursive_directory_iterator(home.path)) {
			if (!entry.is_regular_file())
				continue;
			const std::string name = std::filesystem::relative(entry.path(), home.path);
			const std::string content = home.read(name);
			if (content.find(secret) != std::string::npos || content.find(hexadecimal) != std::string::npos)
				found.push_back(name);
		}
		return found;
	}

	void registers(Player& lan, const std::string& user)
	{
		lan.clicks("Đổi tài khoản");
		GameCanvas::loginScr->actRegister();
		lan.waits();
		lan.types(user).presses(host::keyTab).types(password).presses(host::keyTab).types(password);
		lan.presses(host::keyTab).types("lan@example.org");
		lan.clicks("OK").clicks("Đồng ý");
		EXPECT_TRUE(lan.waitsForText("Đăng ký thành công"));
		lan.clicks("OK").clicks("Hủy");
	}

	/** Leaves the player where "Chơi tiếp" plays with it. */
	static void typesAccount(Player& lan, const std::string& user, const std::string& word)
	{
		lan.clicks("Đổi tài khoản").waits();
		if (lan.reads("chưa được xác thực"))
			lan.clicks("Tiếp tục").waits();
		for (const auto& field : {GameCanvas::loginScr->tfUser, GameCanvas::loginScr->tfPass})
			field->setText("");
		lan.types(user).presses(host::keyTab).types(word).clicks("OK").waits();
	}

	static void takesFromFile(Player& lan, const char* file)
	{
		lan.clicks("Tài khoản").waits(20);
		lan.clicks("World").waits(40);
		lan.clicks(file).waits(40);
	}

	practice::World world{{.residents = 0}};
	const Folder home;
};

/** The world has let the player in: there is a character to choose or to create. */
bool isIn()
{
	const auto& screen = GameCanvas::currentScreen;
	return screen != GameCanvas::selectsvScr && screen != GameCanvas::loginScr && !GameCanvas::currentDialog;
}

TEST_F(LoginRoad, ATypedAccountPlaysAndIsRememberedInTheProtectedStoreOnly)
{
	earlierRun([&](Player& lan) {
		registers(lan, "lan47");
		lan.clicks("OK"); // the form still holds the account
		EXPECT_TRUE(lan.reads("Chơi tiếp: lan47"));
		lan.clicks("Chơi tiếp");
		EXPECT_TRUE(lan.waitsFor(isIn));
	});
	EXPECT_EQ(filesThatHold(password), std::vector<std::string>{}) << "readable";

	world.command("forget");
	Player lan;
	opens(lan);
	lan.clicks("Chơi tiếp: lan47");
	ASSERT_TRUE(lan.waitsFor([&] { return !world.received("LOGIN").empty(); }));
	EXPECT_EQ(world.received("LOGIN").front()["name"], "lan47");
	EXPECT_TRUE(lan.waitsFor(isIn)) << "the world has refused the password";
}

TEST_F(LoginRoad, AGuestGoesOnWithTheSameAccount)
{
	earlierRun([&](Player& lan) {
		lan.clicks("Chơi mới");
		EXPECT_TRUE(lan.waitsFor(isIn));
	});
	world.command("forget");
	Player lan;
	opens(lan);
	EXPECT_FALSE(lan.reads("tmpusr"));
	lan.clicks("Chơi tiếp");
	ASSERT_TRUE(lan.waitsFor([&] { return !world.received("LOGIN").empty(); }));
	EXPECT_TRUE(world.received("LOGIN").front()["name"].starts_with("tmpusr"));
	EXPECT_TRUE(lan.waitsFor(isIn));
}

/** A key for the password has no folder at first. */
TEST_F(LoginRoad, AGuestWhosePasswordCanNotBeStoredIsToldAndKeptAsSoonAsItCan)
{
	const auto inTheWay = home.write("config", "a file where the folder should be");
	setenv("XDG_CONFIG_HOME", inTheWay.c_str(), 1);
	earlierRun([&](Player& lan) {
		lan.clicks("Chơi mới");
		EXPECT_TRUE(lan.waitsForText("chưa lưu được mật khẩu"));
		EXPECT_FALSE(RMS::loadRMS("acc")) << "a name without its password";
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
		SelectServerScr::keepAccount("tmpusr2", password);
		host::secrets::finish();
		DataOutputStream old;
		old.writeUTF("tmpusr1");
		old.writeUTF(SelectServerScr::address());
		RMS::saveRMS("acc", old.toByteArray());
	});
	Player lan;
	opens(lan);
	lan.clicks("Chơi tiếp");
	ASSERT_TRUE(lan.waitsFor([&] { return !world.received("LOGIN").empty(); }));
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
	std::filesystem::permissions(home.path / "data", perms::all);
	Player lan;
	opens(lan);
	EXPECT_TRUE(lan.waitsForText("quyền")) << "of the folder";
	lan.clicks("OK").waits();
	for (const char* const way : {"Chơi mới", "Đổi tài khoản", "Khu Vực"}) {
		lan.clicks(way).waits();
		EXPECT_TRUE(lan.reads("chưa được xác thực")) << way;
		lan.clicks("Không").waits();
	}
	EXPECT_TRUE(world.received("LOGIN").empty());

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
		RMS::deleteRecord("acc");
	});
	std::filesystem::permissions(home.path / "data", perms::all);
	Player lan;
	opens(lan);
	ASSERT_TRUE(lan.waitsForText("quyền")) << "of the folder";
	lan.clicks("OK").waits();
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
	RMS::saveRMSString("acc", "tmpusr1"); // a client that began at the same time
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
	EXPECT_EQ(RMS::loadRMSString("acc"), "tmpusr1");
}

TEST_F(LoginRoad, AnAccountGoesToItsOwnServerOnlyUnlessThePlayerWantsIt)
{
	earlierRun([&](Player& lan) {
		lan.clicks("Chơi mới");
		EXPECT_TRUE(lan.waitsFor(isIn));
	});
	practice::World another{{.residents = 0}};
	another.start();
	host::settings().serverPort = another.port();
	host::settings().serverName = "Quê nhà";
	Player lan;
	opens(lan);
	EXPECT_TRUE(lan.reads("Máy Chủ: Quê nhà"));
	lan.clicks("Chơi tiếp").waits(5);
	ASSERT_TRUE(lan.reads("Quê nhà không?"));
	lan.clicks("Không").waits(5);
	EXPECT_TRUE(another.received("LOGIN").empty());
	another.command("refuse \"Bảo trì\"");
	lan.clicks("Chơi tiếp").waits(5);
	lan.clicks("Chơi tiếp");
	ASSERT_TRUE(lan.waitsForText("Bảo trì"));
	EXPECT_FALSE(another.received("LOGIN").empty());
	lan.clicks("OK").waits(5);
	lan.clicks("Chơi tiếp").waits(5);
	EXPECT_TRUE(lan.reads("Quê nhà không?")) << "a server that has refused it is not its own";
}

TEST_F(LoginRoad, AGuestSurvivesDamagedRecords)
{
	earlierRun([&](Player& lan) {
		lan.clicks("Chơi mới");
		EXPECT_TRUE(lan.waitsFor(isIn));
	});
	world.command("forget");
	for (const auto& entry : std::filesystem::directory_iterator(home.path / "data"))
		if (entry.path().filename().string().starts_with("records.db"))
			std::filesystem::remove(entry);
	home.write("data/records.db", "no records " + std::string(5000, 'x'));
	Player lan;
	opens(lan);
	EXPECT_TRUE(lan.waitsForText("bị hỏng"));
	lan.clicks("OK");
	EXPECT_TRUE(lan.waitsForText("Chơi tiếp"));
	lan.clicks("Chơi tiếp");
	EXPECT_TRUE(lan.waitsFor(isIn));
	EXPECT_TRUE(world.received("LOGIN").front()["name"].starts_with("tmpusr"));
}

TEST_F(LoginRoad, AGuestWhoMayHaveStoodInDamagedRecordsIsNotLostUnasked)
{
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
	const TestServer bus;
	setenv("VESTARN_KEY_RING", "on", 1);
	constexpr int aSecond = 1'000 / stepLength;
	const char* const question = "chưa được xác thực";
	Player lan;
	host::settings().data = home.path / "data";
	lan.starts(); // the window asks for the bus, too
	setenv("DBUS_SESSION_BUS_ADDRESS", text("tcp:host=127.0.0.1,port=", bus.port).c_str(), 1);
	lan.waits(8);
	lan.clicks("Chơi mới").waits(9 * aSecond);
	EXPECT_TRUE(lan.reads("Xin chờ"));
	lan.clicks("Hủy").waits(2 * aSecond);
	EXPECT_FALSE(lan.reads(question)) << "the player has not waited";

	lan.clicks("Chơi mới").waits(11 * aSecond);
	ASSERT_TRUE(lan.reads(question));
	lan.clicks("Không").waits();
	EXPECT_TRUE(world.received("LOGIN").empty());

	lan.clicks("Chơi mới").waits(5);
	bus.accept().drop(); // it has no key ring to offer
	EXPECT_TRUE(lan.waitsFor(isIn));
}

TEST_F(LoginRoad, APasswordThatCanNotBeReadIsNotSentAsNone)
{
	earlierRun([&](Player& lan) {
		lan.clicks("Chơi mới");
		EXPECT_TRUE(lan.waitsFor(isIn));
	});
	world.command("forget");
	std::filesystem::rename(home.path / "data/secrets", home.path / "elsewhere");
	Player lan;
	opens(lan);
	lan.clicks("Chơi tiếp");
	EXPECT_TRUE(lan.waitsForText("Không đọc được mật khẩu"));
	EXPECT_TRUE(world.received("LOGIN").empty());
}

TEST_F(LoginRoad, OnlyAGuestIsWarnedBeforeTheChoiceOfAnotherArea)
{
	Player lan;
	opens(lan);
	lan.clicks("Khu Vực").waits();
	EXPECT_TRUE(lan.reads("Global"));
	lan.presses(host::keyEscape).waits();
	ASSERT_TRUE(lan.reads("Khu Vực")) << "back where it was opened";

	SelectServerScr::keepAccount("tmpusr1", password);
	lan.clicks("Khu Vực").waits();
	ASSERT_TRUE(lan.reads("chưa được xác thực"));
	lan.clicks("Tiếp tục").waits();
	EXPECT_TRUE(lan.reads("Global"));
}

TEST_F(LoginRoad, OnAPhoneTheLoginByItselfWaitsForThePassword)
{
	earlierRun([&](Player& lan) {
		registers(lan, "lan47");
		GameCanvas::loginScr->savePass();
	});
	world.command("forget");
	host::settings().phone = {{2400, 1080}};
	Player lan;
	opens(lan);
	lan.clicks("Đổi tài khoản");
	EXPECT_TRUE(lan.waitsFor(isIn)) << "the world has refused the password";
	EXPECT_EQ(world.received("LOGIN").size(), 1);
}

TEST_F(LoginRoad, AnotherAccountIsTypedIntoAnEmptyForm)
{
	earlierRecords([] { SelectServerScr::keepAccount("lan47", password); });
	Player lan;
	opens(lan);
	ASSERT_TRUE(lan.reads("Chơi tiếp: lan47"));
	lan.clicks("Đổi tài khoản").waits();
	lan.types("mai").presses(host::keyTab).types("geheim7").clicks("OK").waits();
	EXPECT_TRUE(lan.reads("Chơi tiếp: mai"));
	EXPECT_EQ(SelectServerScr::passChange, "geheim7");
}

TEST_F(LoginRoad, AStoredNameOfAnyLengthIsShown)
{
	earlierRecords([] { SelectServerScr::keepAccount(std::string(30'000, 'm'), password); });
	Player lan;
	const std::clock_t start = std::clock();
	opens(lan);
	EXPECT_TRUE(lan.reads("Chơi tiếp: mmm"));
	EXPECT_LT((std::clock() - start) / CLOCKS_PER_SEC, 20) << "it freezes the client";
}

TEST_F(LoginRoad, APasswordInAnOldRecordIsUsedAndMoves)
{
	earlierRecords([] {
		RMS::saveRMSString("acc", "mai");
		RMS::saveRMSString("pass", password);
		DataOutputStream login;
		login.writeUTF("mai");
		login.writeUTF(password);
		RMS::saveRMS("kxlogin", login.toByteArray());
	});
	ASSERT_FALSE(filesThatHold(password).empty());
	earlierRun([](Player& lan) {
		EXPECT_TRUE(lan.waitsFor([] { return !RMS::loadRMS("pass"); }));
		EXPECT_EQ(SelectServerScr::rememberedPassword().get(), password);
		lan.clicks("Đổi tài khoản");
		EXPECT_TRUE(lan.waitsForText("*********"));
		EXPECT_TRUE(lan.reads("mai"));
		lan.waitsFor([] {
			DataInputStream login(RMS::loadRMS("kxlogin"));
			return login.readUTF() == "mai" && login.readUTF().empty();
		});
	});
	EXPECT_EQ(filesThatHold(password), std::vector<std::string>{}) << "readable";
}

TEST_F(LoginRoad, AnAccountComesFromAFile)
{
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
	EXPECT_FALSE(Sound::isSound);
}

TEST_F(LoginRoad, TheAreaIsAskedForAgainWhenThePlayerWantsIt)
{
	earlierRun([](Player& lan) { LoginScr::gI()->doResetToSelectLanguage(); });
	Player lan;
	opens(lan);
	ASSERT_TRUE(lan.reads("Global"));
	lan.clicks("Việt Nam");
	EXPECT_TRUE(lan.reads("Chơi mới"));
}

TEST_F(LoginRoad, AGuestWhoRegistersKeepsTheCharacters)
{
	Player lan;
	opens(lan);
	lan.clicks("Chơi mới");
	ASSERT_TRUE(lan.waitsFor(isIn));
	GameCanvas::loginScr->switchToMe(true);
	lan.waits();
	lan.types("lan47").presses(host::keyTab).types(password).presses(host::keyTab).types(password);
	lan.clicks("OK").clicks("Tiếp tục");
	EXPECT_TRUE(lan.waitsFor([] { return SelectServerScr::uname == "lan47"; }));
	EXPECT_EQ(SelectServerScr::rememberedPassword().get(), password);
}

/** How another account comes to nothing. */
struct Vain {
	const char* name;
	void (*ends)(Player&);
	bool isFromFile = false;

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
	static void isKilled(Player&) {}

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
	world.command(GetParam().ends == isRefused ? "withhold off" : "withhold SERVER_DIALOG");
	std::jthread cutter;
	const auto cutsLine = [&] {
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
	EXPECT_FALSE(lan.reads("Chơi tiếp: "));
	tries(lan, isRefused);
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
	typesAccount(lan, "lan47", "sesam");
	lan.clicks("Chơi tiếp: lan47");
	ASSERT_TRUE(lan.waitsForText("Mật khẩu không đúng"));
	lan.clicks("OK").waits();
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
	world.command("withhold SELECT_PLAYER");
	lan.clicks("Chơi tiếp");
	ASSERT_TRUE(world.waitFor("LOGIN", 10'000));
	const std::string line = world.command("clients");
	world.command("send SERVER_DIALOG U:\"Xin chào\"");
	ASSERT_TRUE(lan.waitsForText("Xin chào"));
	lan.clicks("OK").waits();
	world.command("withhold SERVER_DIALOG");
	typesAccount(lan, "lna47", password);
	lan.clicks("Chơi tiếp: lna47");
	ASSERT_TRUE(world.waitFor("LOGIN", 10'000, 2));
	world.command("withhold off");
	world.command("send SELECT_PLAYER b:0 " + line);
	lan.waits(20);
	EXPECT_EQ(SelectServerScr::uname, guest);
}

struct Registration {
	const char* name;
	const char *user, *password, *repeated;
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
	lan.presses(host::keyTab).types(form.repeated);
	lan.clicks("OK");
	std::string shown;
	for (const auto& line : host::shownTexts())
		shown += line.text + " ";
	EXPECT_NE(shown.find(form.answer), std::string::npos) << shown;
	EXPECT_TRUE(world.received("COMFIRM_ACCOUNT").empty());
}

const std::string noEmail = "Bạn chưa nhập Email/số di động";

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
