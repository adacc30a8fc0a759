/*
 * Starts a practice world inside the test, connects scripted clients to its port and compares the
 * messages that come back. Tests steer the world with text commands, which go to the newest client
 * where they concern a player, and turn its clock with advance(), so waiting for blows or
 * returning monsters takes no real time. Client messages are built from numbers of fixed width and
 * texts with a length before them, and read back in the same order, so a skip() must match the
 * width of the fields passed over. The last test restarts a world from its file.
 */
#include "practice/ScriptedClient.h"
#include "practice/Tables.h"
#include "practice/World.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>
#include <unistd.h>

namespace {

constexpr int field = 21, snail = 2; // the first snail of the field

/** A quiet world whose clock only the test turns. */
struct PracticeWorld : testing::Test {
	// Runs after the members are built; options stands before world because world takes it.
	PracticeWorld() { world.start(); }

	practice::World::Options options{.followsRealTime = false, .residents = 0};
	practice::World world{options};
};

} // namespace

TEST_F(PracticeWorld, LeadsFromTheKeyToFirmGround)
{
	// The key must be set before the client connects, as it is sent in the handshake. In the frame
	// below, 0xE5 is -27, then come the length 5, the key's own length 4 and its bytes.
	world.command("key 1 2 3 4");
	ScriptedClient lan(world.port());
	auto map = lan.enterWorld("Lan");
	EXPECT_EQ(lan.lastPlainFrame, (std::vector<std::uint8_t>{0xE5, 0, 5, 4, 1, 2, 3, 4}));

	EXPECT_EQ(map.number(1), 22);
	map.skip(3);
	EXPECT_EQ(map.text(), "Làng Tone");
	EXPECT_EQ(map.number(1), 0);
	const auto x = map.number(2), y = map.number(2);

	lan.sendSub(-28, -109, b(22));
	auto grid = lan.expect(-28, -109);
	const auto width = grid.number(1), height = grid.number(1);
	// The payload still holds the sub-command, though reading starts behind it: that byte, width
	// and height make the 3.
	ASSERT_EQ(grid.payload.size(), 3 + static_cast<std::size_t>(width * height));
	// The feet rest on the upper edge of a tile, so y / 24 is the row of the tile below them. With
	// width 50, x 420 and y 432 the skip is 18 * 50 + 17 = 917 tiles.
	EXPECT_EQ(y % 24, 0);
	grid.skip(static_cast<std::size_t>(y / 24 * width + x / 24));
	const auto below = grid.number(1);
	EXPECT_TRUE(below >= 2 && below <= 4) << "the hero stands on tile " << below;
}

TEST_F(PracticeWorld, KeepsShortcutsAndAnswersInTheExactFrame)
{
	ScriptedClient lan(world.port());
	lan.enterWorld("Lan");
	// A name not stored yet is answered with length 0 and a closing 0, not with silence. 0xBF is
	// the sub-command -65.
	lan.sendSub(-30, -65, U("KSkill"));
	EXPECT_EQ(lan.expect(-30, -65).payload,
			  (std::vector<std::uint8_t>{0xBF, 0, 6, 'K', 'S', 'k', 'i', 'l', 'l', 0, 0, 0, 0, 0}));
	lan.sendSub(-30, -67, U("KSkill") + i(3) + "\1\2\3" + b(0));
	lan.sendSub(-30, -65, U("KSkill"));
	EXPECT_EQ(lan.expect(-30, -65).payload,
			  (std::vector<std::uint8_t>{0xBF, 0, 6, 'K', 'S', 'k', 'i', 'l', 'l', 0, 0, 0, 3, 1, 2, 3, 0}));
}

TEST_F(PracticeWorld, RunsTheKeyOnThroughFramesHoweverTheyArrive)
{
	world.command("key 9 200 31");
	ScriptedClient lan(world.port());
	ASSERT_TRUE(lan.shakeHands());
	const std::string request = b(-28) + s(5) + b(-115);
	// Two whole requests and two bytes of a third go out at once, the rest byte by byte, so the
	// world has to split and to join. The length 5 counts the sub-command and the four-byte
	// number.
	lan.sendRaw(request + i(1) + request + i(2) + request.substr(0, 2));
	for (const char byte : request.substr(2) + i(3))
		lan.sendRaw({byte});
	for (const int icon : {1, 2, 3})
		EXPECT_EQ(lan.expect(-28, -115).number(4), icon);
}

TEST_F(PracticeWorld, SendsLongMessagesInTheLargeForm)
{
	ScriptedClient lan(world.port());
	ASSERT_TRUE(lan.shakeHands());
	const std::string text(40000, 'x');
	world.command("send SERVER_DIALOG U:\"" + text + "\" U:\"" + text + "\"");
	world.command("send SERVER_ALERT U:\"after it\"");
	// Two texts of 40000 with two length bytes each. A length of two bytes ends at 65535, and the
	// alert behind it shows that the reader found the right end.
	EXPECT_EQ(lan.expect(-26).payload.size(), 80004u);
	EXPECT_EQ(lan.expect(-25).text(), "after it");
}

TEST_F(PracticeWorld, ShowsPlayersToEachOther)
{
	ScriptedClient lan(world.port()), minh(world.port());
	lan.enterWorld("Lan");
	minh.enterWorld("Minh");
	// Lan was there first and learns of Minh's arrival; Minh is told of her although she came
	// earlier.
	auto arrival = lan.expect(3);
	EXPECT_EQ(arrival.number(4), minh.id);
	EXPECT_EQ(minh.expect(3).number(4), lan.id);

	minh.send(1, s(420) + s(432));
	auto step = lan.expect(1);
	EXPECT_EQ(step.number(4), minh.id);
	EXPECT_EQ(step.number(2), 420);
	lan.send(-23, U("Chào Minh!"));
	auto said = minh.expect(-23);
	EXPECT_EQ(said.number(4), lan.id);
	EXPECT_EQ(said.text(), "Chào Minh!");

	world.command("go " + std::to_string(field)); // the newest client: Minh
	EXPECT_EQ(lan.expect(2).number(4), minh.id);
}

TEST_F(PracticeWorld, LetsMonstersFightBack)
{
	ScriptedClient lan(world.port());
	lan.enterWorld("Lan");
	world.command("go " + std::to_string(field));
	lan.send(1, s(430) + s(384)); // beside it
	lan.send(60, b(snail));
	auto hit = lan.expect(-1);
	EXPECT_EQ(hit.number(1), snail);
	const auto left = hit.number(8), damage = hit.number(8);
	// What is left and what was taken add up to the full life, so the test holds for any damage.
	EXPECT_EQ(left + damage, 60);

	world.advance(1000);
	auto blow = lan.expect(-3);
	EXPECT_EQ(blow.number(1), snail);
	const auto pain = blow.number(8);
	// The life reported now lacks exactly one blow; a second one in between would fail here.
	world.advance(1000);
	EXPECT_EQ(lan.expect(-30, -122).number(8), 285 - pain);

	world.command("hurt 10000");
	lan.expect(-11);
	lan.send(-9);
	lan.expect(-10);
	EXPECT_EQ(lan.expect(-18).number(1), 22);
}

TEST_F(PracticeWorld, BringsKilledMonstersBackAndLeavesTheirThings)
{
	ScriptedClient lan(world.port());
	lan.enterWorld("Lan");
	world.command("go " + std::to_string(field));
	std::int64_t thing = 0;
	// A kill need not leave anything, so up to twenty are tried; 0 stands for nothing found yet.
	for (int kill = 0; kill < 20 && thing == 0; ++kill) {
		std::optional<ScriptedClient::Message> death;
		while (!death) {
			lan.send(60, b(snail));
			death = lan.within(30, -4);
		}
		// Passes the monster's number, an eight-byte number and one more byte. The message goes on
		// only if something fell.
		death->skip(1 + 8 + 1);
		if (!death->ended())
			thing = death->number(2);
		EXPECT_EQ(lan.expect(5).number(8), 30);
		// The monster is still gone at 9900 and back by 10100, which brackets its return.
		world.advance(9900);
		EXPECT_FALSE(lan.within(20, -5));
		world.advance(200);
		EXPECT_EQ(lan.expect(-5).number(1), snail);
	}
	ASSERT_NE(thing, 0);
	lan.send(-14, s(static_cast<int>(thing)));
	EXPECT_EQ(lan.expect(-14).number(2), thing);
	// The first pick-up has taken the thing away, so asking again must stay unanswered.
	lan.send(-14, s(static_cast<int>(thing)));
	EXPECT_FALSE(lan.within(50, -14)) << "picked up twice";
}

TEST_F(PracticeWorld, TradesWearsAndHeals)
{
	ScriptedClient lan(world.port());
	lan.enterWorld("Lan");
	lan.send(40, s(4));
	lan.expect(40);
	lan.send(29, b(0) + b(4) + b(0) + b(0)); // "Mua hàng"
	EXPECT_EQ(lan.expect(30).number(1), 8);
	lan.sendSub(-30, -103, b(8));
	auto goods = lan.expect(33);
	goods.skip(2);
	EXPECT_EQ(goods.number(1), 0);
	EXPECT_EQ(goods.number(2), 23) << "rice balls come first";

	// List 8, position 0, three pieces.
	lan.send(13, b(8) + b(0) + s(3));
	auto added = lan.expect(8);
	EXPECT_EQ(added.number(1), 4) << "the first free cell";
	EXPECT_EQ(added.number(2), 23);
	EXPECT_EQ(lan.expect(13).number(4), 1000 - 3 * 15);
	lan.send(14, b(4) + s(3));
	auto sold = lan.expect(14);
	sold.skip(1);
	EXPECT_EQ(sold.number(4), 1000 + 3 * 7);
	lan.send(14, b(4));
	lan.expect(-26); // nothing is left to sell

	lan.send(11, b(3)); // the straw hat
	auto worn = lan.expect(11);
	worn.skip(2);
	// The hat raises the limit from 285 to 300, but not the life itself.
	EXPECT_EQ(worn.number(8), 285 + 15);
	world.command("hurt 200");
	lan.send(11, b(0));
	lan.expect(18);
	// Counted from 285, as the hat gave no life: 85 are left after the blow and the rice ball
	// brings 235.
	EXPECT_EQ(lan.expect(-30, -122).number(8), 285 - 200 + 150);
}

/** Where they offer a chat among what they offer. */
int chatEntry(int npc)
{
	int entry = 0;
	// The entry grows only on rows of this person, as the first condition cuts the rest off. If
	// the chat is their second row, entry is 2 by then and 1 is returned; without a chat it is -1.
	for (const auto& row : practice::menuRows())
		if (row.npc == npc && entry++ >= 0 && row.action == practice::Chat)
			return entry - 1;
	return -1;
}

TEST_F(PracticeWorld, GivesAQuestAndSeesItThrough)
{
	ScriptedClient lan(world.port());
	lan.enterWorld("Lan");
	lan.send(29, b(0) + b(12) + b(0) + b(0));
	auto quest = lan.expect(47);
	EXPECT_EQ(quest.number(2), 0);
	// Waits for each step to be confirmed before the next talk begins.
	for (const int npc : {4, 0, 1, 3, 2, 5}) {
		lan.send(29, b(0) + b(npc) + b(chatEntry(npc)) + b(0));
		lan.expect(48);
	}
	lan.send(40, s(12));
	EXPECT_FALSE(lan.expect(40).ended()) << "no entry for the quest";
	// Item 12, 26 times, fills the bag, so the reward has to come by letter.
	world.command("give 12 26"); // no room is left for the reward
	lan.send(29, b(0) + b(12) + b(0) + b(0));
	lan.expect(49);
	EXPECT_EQ(lan.expect(5).number(8), 150);
	lan.sendSub(-28, -54, b(3));
	auto letters = lan.expect(-28, -54);
	letters.skip(1);
	EXPECT_EQ(letters.number(2), 3) << "two greet newcomers; the third has the reward";
}

TEST_F(PracticeWorld, HidesSecretsFromWhoeverListens)
{
	ScriptedClient lan(world.port());
	ASSERT_TRUE(lan.shakeHands());
	lan.send(118, U("lan") + U("mật-khẩu") + U("lan@example.org"));
	lan.expect(-26);
	lan.sendSub(-28, -105, i(654321));
	lan.sendSub(-28, -99, U("serial77") + U("pin99"));
	// The card is the last message sent, so once it is in, the record holds the others too and the
	// search below covers them all.
	ASSERT_TRUE(world.waitFor("INPUT_CARD", 3000));
	EXPECT_EQ(world.received("COMFIRM_ACCOUNT").at(0)["name"], "lan");
	EXPECT_EQ(world.received("COMFIRM_ACCOUNT").at(0)["password"], "***");
	const std::string all = world.command("received");
	for (const char* secret : {"mật", "example", "654321", "serial77", "pin99"})
		EXPECT_EQ(all.find(secret), std::string::npos) << secret;
}

TEST_F(PracticeWorld, LeadsThroughEveryExitAndBack)
{
	ScriptedClient lan(world.port());
	lan.enterWorld("Lan");
	int map = 22;
	const auto walks = [&](bool toTheRight, int next) {
		const std::string step = s(toTheRight ? 6000 : 0) + s(432);
		lan.send(1, step);
		lan.send(-17);
		auto arrival = lan.expect(-18);
		EXPECT_EQ(arrival.number(1), next) << "from map " << map;
		// The newcomer must not be set down at x 0, the very place that counts as the left exit.
		EXPECT_EQ(world.command("clients").find(" x 0 "), std::string::npos) << "in map " << next;
		map = next;
	};
	// Six links join seven maps in a row. These three loops walk each link once in both directions
	// and end in map 22 again.
	for (const int next : {21, 6, 20})
		walks(true, next);
	for (const int next : {6, 21, 22, 23, 25, 26})
		walks(false, next);
	for (const int next : {25, 23, 22})
		walks(true, next);

	// Away from an exit the request is answered with the place to stand at, here the same x.
	lan.send(1, s(1000) + s(432));
	lan.send(-17);
	EXPECT_EQ(lan.expect(52).number(2), 1000) << "there is no exit in the middle";
}

TEST_F(PracticeWorld, LeavesTheFallenWhereTheyAreUntilTheyAskForTheWayHome)
{
	constexpr int mapChange = -17, home = -9, lives = -10, isPutBack = 52;
	ScriptedClient lan(world.port());
	lan.enterWorld("Lan");
	world.command("go 21");
	world.command("hurt 100000");
	lan.send(mapChange);
	lan.expect(isPutBack);
	lan.send(home);
	lan.expect(lives);

	const int waterfallX = 1621, underIt = 478; // whoever sinks dies without being told
	// The way home has led back to map 22, so these are coordinates of that map, not of 21.
	lan.send(1, s(waterfallX) + s(underIt));
	lan.send(home);
	lan.expect(lives);
}

TEST_F(PracticeWorld, SaddlesAWolf)
{
	// Lan connects last, so the commands below reach her and not Minh.
	ScriptedClient minh(world.port()), lan(world.port());
	minh.enterWorld("Minh");
	lan.enterWorld("Lan");
	world.command("give 443");
	lan.send(11, b(4));
	EXPECT_EQ(lan.expect(-26).text(), "Bạn chưa đủ cấp để cưỡi thú này.");
	world.command("experience 400000");
	lan.send(11, b(4));
	EXPECT_EQ(lan.expect(11).number(1), 4);

	const auto ridden = [](ScriptedClient& client, int owner) {
		while (true) {
			auto mounts = client.expect(-30, -54);
			// Sub-command, owner and five empty places of two bytes make 15, so a longer message
			// has a mount in it. An empty one means that nothing more came, and ends the loop.
			if (mounts.payload.empty() || (mounts.number(4) == owner && mounts.payload.size() > 15))
				return mounts;
		}
	};
	for (ScriptedClient* client : {&lan, &minh}) {
		auto mounts = ridden(*client, lan.id);
		// Four empty places come before the one with the wolf.
		mounts.skip(4 * 2);
		EXPECT_EQ(mounts.number(2), 443);
		mounts.skip(1 + 8 + 1);
		EXPECT_EQ(mounts.number(1), 1);
		EXPECT_EQ(mounts.number(1), 66);
		EXPECT_EQ(mounts.number(4), 1000);
		EXPECT_TRUE(mounts.ended());
	}
	lan.send(108, b(4));
	auto down = lan.expect(108);
	down.skip(1 + 8 + 8 + 2 + 2);
	EXPECT_EQ(down.number(1), 4);
	EXPECT_EQ(down.number(1), 4) << "the first free cell";
}

TEST_F(PracticeWorld, DescribesEffectsThatHover)
{
	ScriptedClient lan(world.port());
	ASSERT_TRUE(lan.shakeHands());
	lan.send(125, b(2) + s(9));
	auto effect = lan.expect(125);
	EXPECT_EQ(effect.number(1), 2);
	EXPECT_EQ(effect.number(2), 9);
	const auto length = effect.number(2);
	// The length must cover exactly the bytes still unread.
	EXPECT_EQ(length, static_cast<std::int64_t>(effect.payload.size() - effect.at));
	effect.skip(1 + 5);
	// The frames vary in size: each begins with a count of pieces of seven bytes. A miscounted
	// piece would shift all that follows, which the check for the end would show.
	for (auto frames = effect.number(2); frames > 0; --frames)
		effect.skip(static_cast<std::size_t>(effect.number(1)) * 7);
	for (auto steps = effect.number(1); steps > 0; --steps)
		EXPECT_LT(effect.number(2), 4);
	effect.skip(1 + 3 + 3);
	EXPECT_TRUE(effect.ended());

	lan.send(125, b(1) + s(9));
	auto picture = lan.expect(125);
	picture.skip(1 + 2);
	const auto size = picture.number(4);
	EXPECT_EQ(size, static_cast<std::int64_t>(picture.payload.size() - picture.at));
	lan.send(125, b(2) + s(999));
	// Kind, number and a length of 0 take 1 + 2 + 2 bytes.
	EXPECT_EQ(lan.expect(125).payload.size(), 5u) << "an unknown effect has no frames";
}

TEST_F(PracticeWorld, TellsWhatItDidNotUnderstand)
{
	EXPECT_EQ(world.command("go 21"), "error: no client is connected");
	ScriptedClient lan(world.port());
	lan.enterWorld("Lan");
	for (const char* line : {"dance",
							 "go",
							 "go nowhere",
							 "go 250",
							 "go 21 -3",
							 "go 21 @9",
							 "send",
							 "send HELLO",
							 "send main",
							 "send main x",
							 "send SERVER_DIALOG text",
							 "send SERVER_DIALOG Q:1",
							 "send SERVER_DIALOG x:abc",
							 "send SERVER_DIALOG x:zz",
							 "key round",
							 "key 300",
							 "silent perhaps",
							 "bad",
							 "bad luck",
							 "bad icons perhaps",
							 "drop soon",
							 "cut",
							 "give 15 0",
							 "give 599",
							 "money -1",
							 "hurt lots",
							 "advance"})
		EXPECT_TRUE(world.command(line).starts_with("error: ")) << line << ": " << world.command(line);
	// A blank line is no error and has no answer.
	EXPECT_EQ(world.command("  "), "");
	EXPECT_EQ(world.command("go 21"), "Cánh đồng Sương");
	// The world sees \" inside the quotes and takes it for a quote; the hex digits may mix upper
	// and lower case and become two bytes.
	world.command("send SERVER_DIALOG U:\"Xin \\\"chào\\\"\" x:0aFF");
	auto said = lan.expect(-26);
	EXPECT_EQ(said.text(), "Xin \"chào\"");
	EXPECT_EQ(said.number(2), 0x0aff);
}

TEST_F(PracticeWorld, OutlivesNonsense)
{
	ScriptedClient lan(world.port());
	lan.enterWorld("Lan");
	// Four payloads for each command: nothing, one byte, lengths far beyond the data, and zeros.
	// The commands -30 to -28 carry a sub-command, so all 256 of those are tried as well.
	for (int command = -128; command < 128; ++command)
		for (const std::string& payload :
			 {std::string(), std::string(1, '\xff'), std::string(40, '\xff'), std::string(40, '\0')})
			if (command < -30 || command > -28)
				lan.send(command, payload);
			else
				for (int sub = -128; sub < 128; ++sub)
					lan.sendSub(command, sub, payload);
	lan.sendSub(-30, -65, U("KSkill"));
	// The payload of zeros reads as a request for an empty name; its answer comes first and has to
	// be taken off.
	EXPECT_EQ(lan.expect(-30, -65).text(), "") << "the nonsense had asked, too";
	EXPECT_EQ(lan.expect(-30, -65).text(), "KSkill");
}

TEST_F(PracticeWorld, MisbehavesOnRequest)
{
	for (const char* kind : {"empty", "negative", "cut"}) {
		world.command(std::string("key ") + kind);
		EXPECT_FALSE(ScriptedClient(world.port()).shakeHands()) << kind;
	}
	world.command("key good");
	world.command("drop 300");
	ScriptedClient lan(world.port());
	ASSERT_TRUE(lan.shakeHands());
	// One short of the limit the line still answers; the next step of the clock ends it.
	world.advance(299);
	lan.sendSub(-28, -115, i(5));
	EXPECT_EQ(lan.expect(-28, -115).number(4), 5);
	world.advance(1);
	EXPECT_TRUE(lan.lineEnded());

	ScriptedClient minh(world.port());
	ASSERT_TRUE(minh.shakeHands());
	world.command("cut 6");
	minh.sendSub(-28, -115, i(5));
	// The sub-command is not counted in the six bytes left.
	EXPECT_EQ(minh.expect(-28, -115).payload.size(), 1u + 6u);
	world.command("bad icons");
	minh.sendSub(-28, -115, i(5));
	auto huge = minh.expect(-28, -115);
	huge.skip(4);
	// The picture's length claims far more than follows. That it can be read at all shows that the
	// cut held for one message only.
	EXPECT_EQ(huge.number(4), 0x7fffffff);
}

TEST(KeptWorld, RemembersPlayersButNoPassword)
{
	// The process number keeps test runs at the same time from sharing a file.
	const auto file =
		std::filesystem::temp_directory_path() / ("practice-" + std::to_string(getpid()) + ".keep");
	const practice::World::Options options{.followsRealTime = false, .keep = file, .residents = 0};
	{
		practice::World world(options);
		world.start();
		ScriptedClient lan(world.port());
		ASSERT_TRUE(lan.shakeHands());
		lan.send(118, U("lan") + U("open-sesame") + U(""));
		lan.expect(-26);
		ScriptedClient again(world.port());
		again.enterWorld("Lan", "lan", "open-sesame");
		world.command("money 9321");
		world.command("give 12");
		again.send(102, b(4) + i(700)); // on sale, for a fee
		auto sale = again.expect(102);
		EXPECT_EQ(sale.number(1), 4);
		// The fee is 5000: 9321 - 5000 = 4321. The price asked, 700, does not come off.
		EXPECT_EQ(sale.number(4), 4321);
	}
	std::ifstream stream(file);
	const std::string kept{std::istreambuf_iterator<char>(stream), {}};
	EXPECT_EQ(kept.find("open-sesame"), std::string::npos);

	practice::World world(options);
	world.start();
	ScriptedClient thief(world.port()), lan(world.port());
	ASSERT_TRUE(thief.shakeHands());
	thief.sendSub(-29, -127, U("lan") + U("open") + U("2.1.8") + U("") + U("") + U("1") + b(0));
	EXPECT_EQ(thief.expect(-26).text(), "Mật khẩu không đúng.");
	lan.enterWorld("Lan", "lan", "open-sesame");
	// The player's own goods are numbered after the rows of the table, hence one more than their
	// count.
	lan.send(105,
			 i(static_cast<int>(practice::standRows().size()) + 1)); // the own goods come back for nothing
	auto sword = lan.expect(8);
	sword.skip(1);
	EXPECT_EQ(sword.number(2), 12);
	EXPECT_EQ(lan.expect(13).number(4), 4321);
	lan.send(13, b(8) + b(0));
	// Without an amount one piece is bought. The money before it shows that taking the sword back
	// cost nothing.
	EXPECT_EQ(lan.expect(13).number(4), 4321 - 15);
	std::filesystem::remove(file);
}
