/*
 * Plays a client against a practice world that goes wrong on command, and checks what the player
 * gets to read and whether a later try gets through. Faults go to the world as text commands, the
 * client moves on by the steps given to waits, and reads looks for a text on its screen. A
 * scenario typically brings about the fault, lets its time pass, reads the notice, closes it with
 * OK, lifts the fault and logs in again. That order matters: an open notice is closed before the
 * next key is clicked, and a fault still in force would meet the second try too.
 */
#include "front/LoginScr.h"
#include "front/SelectServerScr.h"
#include "net/Service.h"
#include "shell/ServerLine.h"
#include "support/Player.h"

namespace vestarn {
namespace {

// One row of the table below: a fault, the time by which it must be noticed, and how it is lifted.
struct Trouble {
	const char* name;
	std::vector<std::string> begins; ///< told to the world before the player logs in
	int seconds;                     ///< until the player knows
	// Must be on the screen once the seconds have passed; a notice that comes earlier and stays
	// also passes.
	const char* reads;
	// Empty where the next login has to succeed without any command to the world, as after the
	// impossible lengths.
	std::vector<std::string> ends{};

	// GoogleTest finds this by argument-dependent lookup and prints the name of a failed case
	// instead of the bytes of the struct.
	friend void PrintTo(const Trouble& which, std::ostream* out) { *out << which.name; }
};

// Shared by silence, lost lines, a stopped world and bad lengths, so reading it does not tell
// which of them happened.
constexpr const char* noAnswer = "đang bảo trì hoặc quá tải";

// Also serves the plain TEST_F cases below, which have no parameter and so must not call GetParam.
struct InTrouble : testing::TestWithParam<Trouble> {
	// Fails the test when the world answers with "error", so that a misspelt command cannot pass
	// for a fault that did no harm. A direct world.command has no such check.
	void tells(const std::vector<std::string>& commands)
	{
		for (const auto& command : commands)
			EXPECT_FALSE(world.command(command).starts_with("error")) << command;
	}

	// Declared before the player, who is built from it: members are constructed in this order and
	// destroyed in reverse.
	PracticeWorld world;
	Player lan{world};
};

TEST_P(InTrouble, ThePlayerReadsWhatHappenedAndTriesAgain)
{
	const Trouble& trouble = GetParam();
	lan.starts().waits(8);
	// Told after the first steps, so that the fault meets the login and not the start of the
	// client.
	tells(trouble.begins);
	// Milliseconds divided by the length of a step give steps. Multiplying first keeps the integer
	// division from losing whole seconds.
	lan.clicks("Chơi mới").waits(trouble.seconds * 1000 / stepLength);
	// Ends the test here, as without the notice there would be no OK to click.
	ASSERT_TRUE(lan.reads(trouble.reads));

	tells(trouble.ends);
	lan.clicks("OK").waits();
	lan.clicks("Chơi mới").waits(20);
	EXPECT_TRUE(lan.reads("Tên nhân vật")) << "the world has not let the player in";
}

// The waits follow the kind of fault: 1 second where a refusal, a lost line or the length itself
// gives it away, 11 for plain silence, 31 for a message that begins and never ends. The names
// become parts of test names, so they must be unique and made of letters and digits.
INSTANTIATE_TEST_SUITE_P(
	Servers, InTrouble,
	testing::Values(
		Trouble{"Refuses", {"refuse \"Tài khoản đã bị khoá\""}, 1, "Tài khoản đã bị khoá", {"refuse off"}},
		Trouble{"StaysSilent", {"silent"}, 11, noAnswer, {"silent off"}},
		Trouble{"DropsTheLine", {"silent", "drop"}, 1, noAnswer, {"silent off"}},
		Trouble{"StopsWithinAMessage", {"length 60000"}, 31, noAnswer},
		Trouble{"NamesAnImpossibleLength", {"length 2147483647"}, 1, noAnswer},
		Trouble{"NamesANegativeLength", {"length -5"}, 1, noAnswer}),
	[](const auto& info) { return std::string(info.param.name); });

TEST_F(InTrouble, AServerThatIsDownIsToldOfAndTriedAgain)
{
	// Stopped before the client starts, so that the first notice comes without a click.
	world.stop();
	lan.starts().waits(10);
	EXPECT_TRUE(lan.reads(noAnswer)) << "before the player has done anything";
	for (int press = 0; press < 3; press++) {
		lan.clicks("OK").waits();
		lan.clicks("Chơi mới").waits(5);
		EXPECT_TRUE(lan.reads(noAnswer));
	}
	world.start();
	lan.clicks("OK").waits();
	lan.clicks("Chơi mới").waits(20);
	EXPECT_TRUE(lan.reads("Tên nhân vật"));
	// Of the four presses three fall while the world is stopped; a login kept from one of them and
	// sent later would raise the count.
	EXPECT_EQ(world.count("LOGIN"), 1) << "one for each press that the world could hear";
}

TEST_F(InTrouble, AServerWithoutAKeyIsGivenUpAfterTenSeconds)
{
	world.command("key missing");
	lan.starts().waits(8);
	lan.clicks("Chơi mới").waits(260);
	EXPECT_TRUE(lan.reads(noAnswer));
	world.command("key good");
	lan.clicks("OK").waits();
	lan.clicks("Chơi mới").waits(20);
	EXPECT_TRUE(lan.reads("Tên nhân vật"));
}

TEST_F(InTrouble, ACancelledLoginNeverReachesTheWorld)
{
	lan.starts().waits(30);
	// The key goes before the line does, so that the line opened by the next click is one without
	// a key and the login hangs at "Xin chờ".
	world.command("key missing");
	world.command("drop");
	lan.waits(5);
	lan.clicks("Chơi mới").waits(5);
	EXPECT_TRUE(lan.reads("Xin chờ"));
	lan.clicks("Hủy").waits();
	// Cancelling has to close the line as well; a login still waiting on it could go out once the
	// key is good, and the count below would be 2.
	EXPECT_EQ(world.command("clients"), "nobody");
	world.command("key good");
	lan.clicks("Chơi mới").waits(20);
	EXPECT_TRUE(lan.reads("Tên nhân vật"));
	EXPECT_EQ(world.count("LOGIN"), 1);
}

TEST_F(InTrouble, ALineThatNobodyUsesMayEnd)
{
	lan.starts().waits(30);
	world.command("drop");
	lan.waits(30);
	EXPECT_FALSE(lan.reads(noAnswer));
	lan.clicks("Chơi mới").waits(20);
	EXPECT_TRUE(lan.reads("Tên nhân vật"));
}

TEST_F(InTrouble, AnAccountThatNobodyAskedForReplacesNone)
{
	lan.entersAs("lanhoa");
	const std::string guest = SelectServerScr::uname;
	// Sends an account without a request for one and expects the guest's name to stay. It runs
	// once during the game and once on a fresh line before any login.
	const auto isOffered = [&](const char* account) {
		world.command(text("send COMFIRM_ACCOUNT U:", account, " U:geheim"));
		lan.waits(5);
		EXPECT_EQ(SelectServerScr::uname, guest) << account;
	};
	isOffered("tmpusr47");
	world.command("drop");
	lan.waits(5);
	lan.clicks("OK").waits();
	ServerLine::connect();
	lan.waits(5);
	isOffered("lan47");
	lan.clicks("Chơi tiếp").waits(20);
	EXPECT_TRUE(lan.reads("lanhoa"));
}

TEST_F(InTrouble, ASilenceAfterANewCharacterIsToldAndEndsTheRequest)
{
	lan.starts().waits(8);
	lan.clicks("Chơi mới").waits(20);
	// Silence holds back answers, yet the world still carries out the request: the character is
	// counted once and stands in the list after the next login.
	world.command("silent");
	lan.writes("Tên nhân vật", "lanhoa").clicks("Tạo mới").waits(11'000 / stepLength);
	ASSERT_TRUE(lan.reads(noAnswer));
	world.command("silent off");
	lan.clicks("OK").waits();
	lan.clicks("Chơi tiếp").waits(20);
	EXPECT_EQ(world.count("CREATE_PLAYER"), 1);
	EXPECT_TRUE(lan.reads("lanhoa")) << "only the answer was missing";
}

/** Whatever they come in, and whatever else the player has to read. */
TEST_F(InTrouble, TheServersLastWordsTellWhyTheLineHasEnded)
{
	constexpr const char* lost = "Đã mất kết nối";
	lan.entersAs("lanhoa");
	for (const char* message :
		 {"SERVER_MESSAGE", "SERVER_ALERT", "SERVER_DIALOG", "notmap -86", "ALERT_MESSAGE U:"}) {
		SCOPED_TRACE(message);
		// The entry goes between "send " and the quoted words, so it can bring arguments of its
		// own: "ALERT_MESSAGE U:" becomes send ALERT_MESSAGE U: U:"...", with an empty first text.
		// The drop follows at once, which makes these the last words on the line.
		tells({std::string("send ") + message + " U:\"Hẹn gặp lại lúc 9 giờ\"", "drop"});
		lan.waits(5);
		// This message opens a dialog of its own, which has to be closed before the notice of the
		// lost line can be read.
		if (std::string_view(message) == "SERVER_DIALOG")
			lan.clicks("OK").waits(20);
		EXPECT_TRUE(lan.reads(lost));
		EXPECT_TRUE(lan.reads("Hẹn gặp lại lúc 9 giờ"));
		lan.clicks("OK").waits();
		EXPECT_FALSE(lan.reads(lost));
		// Back into the game, since the next message needs a line to end.
		lan.clicks("Chơi tiếp").waits(20);
		lan.clicks("lanhoa").waits(20);
	}
	// The opposite case: words that are four seconds old when the line ends are not given as its
	// reason.
	tells({"send SERVER_MESSAGE U:\"Chào\""});
	lan.waits(4'000 / stepLength);
	tells({"drop"});
	lan.waits(5);
	EXPECT_TRUE(lan.reads(lost));
	EXPECT_FALSE(lan.reads("Chào")) << "those words were about something else";
}

TEST_F(InTrouble, AServerThatHangsIsToldOfUntilItGoesOn)
{
	constexpr const char* silence = "Máy chủ không trả lời";
	lan.entersAs("lanhoa");
	tells({"silent"});
	// Longer than the limit, but without a request there is nothing to wait for. After openMenu
	// the warning must be absent at 9 seconds and present at 11.
	lan.waits(12'000 / stepLength);
	EXPECT_FALSE(lan.reads(silence)) << "nobody has asked for anything";
	Service::gI().openMenu(0);
	lan.waits(9'000 / stepLength);
	EXPECT_FALSE(lan.reads(silence));
	lan.waits(2'000 / stepLength);
	EXPECT_TRUE(lan.reads(silence));
	tells({"silent off", "send SERVER_MESSAGE U:Chào"});
	lan.waits(2);
	EXPECT_FALSE(lan.reads(silence));
	EXPECT_TRUE(lan.reads("Làng Tone")) << "the line has stayed";
}

/** There is no game yet to open them in. */
TEST_F(InTrouble, BeforeTheLoginPanelsAreDroppedAndTextsAreNotices)
{
	lan.starts().waits(30);
	// ALERT_MESSAGE occurs on both sides: with typemoi it is dropped like the other panels, with a
	// plain title and text it is shown as a notice below.
	for (const char* panel :
		 {"OPEN_UI b:14", "OPEN_UI b:4", "LOAD_ITEM_AUCTION b:0 i:0", "OPEN_UI_TRADE U:BéMây",
		  "ALERT_MESSAGE U:typemoi U:Quay s:31 U:100 s:0 U:0 s:2 U:Lan b:0 U:"}) {
		tells({std::string("send ") + panel});
		lan.waits(3);
		EXPECT_TRUE(lan.reads("Chơi mới")) << panel;
	}
	tells({"send ALERT_MESSAGE U:Tin U:\"Bảo trì lúc 9 giờ\""});
	lan.waits(3);
	EXPECT_TRUE(lan.reads("Bảo trì lúc 9 giờ"));
	lan.clicks("OK").waits(3);
	EXPECT_TRUE(lan.reads("Chơi mới"));
}

TEST_F(InTrouble, TheNextPlayerIsNotAskedForTheIdentityOfTheLast)
{
	lan.entersAs("lanhoa");
	world.command("send info_kiemduyet b:0");
	lan.waits(5);
	lan.types("Lan Hoa");
	// Makes sure that the text was there, or its absence at the end would prove nothing.
	ASSERT_TRUE(lan.reads("Lan Hoa"));
	world.command("drop");
	lan.waits(5);
	lan.clicks("OK").waits();
	lan.clicks("Chơi tiếp").waits(20);
	lan.clicks("lanhoa").waits(20);
	EXPECT_TRUE(lan.reads("Làng Tone"));
	world.command("send info_kiemduyet b:0");
	lan.waits(5);
	// Shows that the form is open again, so that the next check does not pass merely because there
	// is no form.
	EXPECT_TRUE(lan.reads("Ngày cấp"));
	EXPECT_FALSE(lan.reads("Lan Hoa"));
}

TEST_F(InTrouble, ATableThatNeverComesIsTold)
{
	lan.starts().waits(8);
	world.command("withhold UPDATE_SKILL");
	// No notice after 200 steps but one after 270: a missing table has to be given its time before
	// it is told.
	lan.clicks("Chơi mới").waits(200);
	EXPECT_FALSE(lan.reads(noAnswer));
	lan.waits(70);
	ASSERT_TRUE(lan.reads(noAnswer));
	world.command("withhold off");
	lan.clicks("OK").waits();
	lan.clicks("Chơi tiếp").waits(20);
	EXPECT_TRUE(lan.reads("Tên nhân vật"));
}

/** Lan has a character, and has lost the line. */
struct OnTheRoad : InTrouble {
	// Leaves the player at the front with an account that owns "lanhoa", the line gone and its
	// notice closed.
	void comesBack()
	{
		lan.entersAs("lanhoa");
		world.command("drop");
		lan.waits(5);
		lan.clicks("OK").waits();
	}

	// Expects an open notice and a healthy world; the first click closes that notice.
	void entersAgain()
	{
		lan.clicks("OK").waits();
		lan.clicks("Chơi tiếp").waits(20);
		lan.clicks("lanhoa").waits(20);
		EXPECT_TRUE(lan.reads("Làng Tone"));
	}
};

TEST_F(OnTheRoad, SilenceIsToldWhereverItBegins)
{
	comesBack();
	const struct {
		const char *silence, *end;
		// Whether the list of characters still arrives. If not, the fault has to be set before
		// "Chơi tiếp"; otherwise after it, or there would be no "lanhoa" to click.
		bool hasList;
	} cases[] = {{"withhold SELECT_PLAYER", "withhold off", false},
				 {"silent", "silent off", true},
				 {"withhold MAP_INFO", "withhold off", true}};
	for (const auto& each : cases) {
		SCOPED_TRACE(each.silence);
		if (!each.hasList)
			tells({each.silence});
		lan.clicks("Chơi tiếp").waits(20);
		if (each.hasList) {
			tells({each.silence});
			lan.clicks("lanhoa").waits(20);
			EXPECT_TRUE(lan.reads("Đang tải")) << "no black screen";
		}
		lan.waits(260);
		ASSERT_TRUE(lan.reads(noAnswer));
		tells({each.end});
		entersAgain();
		// Restores the state that comesBack leaves, from which the next case starts.
		tells({"drop"});
		lan.waits(5);
		lan.clicks("OK").waits();
	}
}

TEST_F(OnTheRoad, AGroundThatNeverComesIsTold)
{
	lan.entersAs("lanhoa");
	// Withheld before the move, or the ground could arrive first. The move itself stands: the next
	// login ends at "Giếng Trời".
	tells({"withhold REQUEST_MAPTEMPLATE", "go 20"});
	lan.waits(270);
	ASSERT_TRUE(lan.reads(noAnswer));
	tells({"withhold off"});
	lan.clicks("OK").waits();
	lan.clicks("Chơi tiếp").waits(20);
	lan.clicks("lanhoa").waits(20);
	EXPECT_TRUE(lan.reads("Giếng Trời"));
}

TEST_F(OnTheRoad, ARefusedCharacterMayBeChosenAgain)
{
	comesBack();
	lan.clicks("Chơi tiếp").waits(20);
	for (const char* command : {"notmap -86", "SERVER_MESSAGE", "SERVER_DIALOG"}) {
		SCOPED_TRACE(command);
		// Keeps the world from answering the choice before the refusal is sent. The line stays, so
		// the same list must take the next click without a new login.
		tells({"silent"});
		lan.clicks("lanhoa").waits(20);
		tells({"silent off", std::string("send ") + command + " U:\"Đang bị khoá\""});
		lan.waits(3);
		ASSERT_TRUE(lan.reads("Đang bị khoá"));
		lan.clicks("OK").waits(10);
		EXPECT_FALSE(lan.reads("Đang bị khoá"));
	}
	lan.clicks("lanhoa").waits(20);
	EXPECT_TRUE(lan.reads("Làng Tone"));
}

TEST_F(InTrouble, WhoseLineFailsOnTheWayIntoTheWorldCanTryAgain)
{
	lan.entersAs("lanhoa");
	world.command("drop");
	lan.waits(5);
	lan.clicks("OK").waits();
	world.command("drop 480"); // so early that it counts as refused
	lan.clicks("Chơi tiếp").waits(2);
	world.command("silent");
	lan.clicks("lanhoa").waits(20);
	world.command("silent off");
	lan.clicks("OK").waits();
	lan.clicks("Chơi tiếp").waits(20);
	EXPECT_TRUE(lan.reads("lanhoa"));
}

/** Else no two runs with a lost line would be the same. */
TEST_F(InTrouble, AnEndedLineIsKnownInTheNextStep)
{
	lan.starts().waits(8);
	// A notice that is late just now and then would slip through a single try, hence many rounds
	// with exactly one step for each change.
	for (int line = 0; line < 300; line++) {
		ServerLine::connect();
		lan.waits();
		ASSERT_TRUE(Session_ME::connected()) << "line " << line;
		world.command("drop");
		lan.waits();
		ASSERT_TRUE(GameCanvas::currentDialog) << "line " << line;
		// Closed by hand, so that the next round cannot pass on the dialog of this one.
		GameCanvas::endDlg();
	}
}

TEST_F(InTrouble, ASilenceIsAsLongEachTime)
{
	constexpr int patience = 10'000;
	lan.starts().waits(8);
	for (int line = 0; line < 100; line++) {
		SCOPED_TRACE(line);
		ServerLine::connect();
		lan.waits();
		tells({"silent"});
		Service::gI().login("lan", "hoa", LoginScr::protocolVersion);
		// Once this time is over, one step must bring no dialog and the next must bring it. A
		// limit that shifts by a step either way fails one of the two asserts.
		world.turns(patience);
		world.goOn();
		lan.waits();
		tells({"silent off"});
		ASSERT_FALSE(GameCanvas::currentDialog);
		lan.waits();
		ASSERT_TRUE(GameCanvas::currentDialog);
		GameCanvas::endDlg();
	}
}

TEST_F(InTrouble, AnOpenChatLineEndsWithTheGame)
{
	lan.entersAs("lanhoa");
	lan.presses('0');
	world.command("drop");
	lan.waits(5);
	lan.clicks("OK").waits();
	EXPECT_TRUE(lan.reads("Tài khoản")) << "the keys of the servers, not those of the chat line";
}

} // namespace
} // namespace vestarn
