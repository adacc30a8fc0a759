/*
 * Runs worlds on a file of their own, ends or disturbs them in many ways, and checks what is found
 * there afterwards. A test plays through scripted clients, reads the file as text or damages it,
 * and opens it again, either with a whole World or with Accounts alone. A world holds its file as
 * long as it lives, so an earlier one is closed in a block or call of its own before another
 * follows on the same file. Where a running world has to write a change, its clock is advanced a
 * second first.
 */
#include "practice/Accounts.h"
#include "practice/Codes.h"
#include "practice/ScriptedClient.h"
#include "practice/World.h"

#include <algorithm>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <optional>
#include <sstream>
#include <sys/resource.h>
#include <thread>
#include <unistd.h>

using namespace practice;

namespace {

/** What a world keeps of its players, from one run to the next. */
struct KeptWorldFile : testing::Test {
	~KeptWorldFile() override
	{
		for (const char* end : {"", ".lock", ".before", ".new"})
			std::filesystem::remove(file.string() + end);
	}

	// Static and public, so that fill and everythingShownTo, which are no members, can use it too.
	static void ask(ScriptedClient& client, Code code, const std::string& payload = "")
	{
		if (code.space == Space::Main)
			client.send(code.value, payload);
		else
			client.sendSub(envelopeOf(code.space), code.value, payload);
	}

	static ScriptedClient::Message answer(ScriptedClient& client, Code code)
	{
		return code.space == Space::Main ? client.expect(code.value)
										 : client.expect(envelopeOf(code.space), code.value);
	}

	// The newcomer has a line of its own, which ends with this call. It takes a number all the
	// same, which matters for commands with @.
	static void signUp(int port, const std::string& name)
	{
		ScriptedClient newcomer(port);
		ASSERT_TRUE(newcomer.shakeHands());
		ask(newcomer, code::COMFIRM_ACCOUNT, U(name) + U("secret") + U(""));
		newcomer.expect(-26);
	}

	std::string text(const char* end = "") const
	{
		std::ostringstream all;
		all << std::ifstream(file.string() + end).rdbuf();
		return all.str();
	}

	std::string textOnceLanHasPlayed() const
	{
		{
			// At the end of this block the client goes first and then the world, so what is read
			// afterwards is what a finished world has left.
			World world(options);
			world.start();
			signUp(world.port(), "lan");
			ScriptedClient lan(world.port());
			lan.enterWorld("Lan", "lan", "secret");
		}
		return text();
	}

	const std::filesystem::path file =
		std::filesystem::temp_directory_path() / ("kept-" + std::to_string(getpid()));
	const World::Options options{.followsRealTime = false, .keep = file};
};

/** Gives Lan something of everything that can be had. */
void fill(World& world, ScriptedClient& lan)
{
	// The commands come first, since the deeds after them spend what they give: the 60000 for the
	// clan come out of the 900000 coins. Within the deeds the clan is founded before anything is
	// paid to it or said in its name.
	for (const char* command :
		 {"experience 400000", "money 900000 800000 700", "school 3", "deeds 4000 40", "look all 3",
		  "quest 6", "give 12 1 4", "give 25 2", "give 28", "gear 39 1", "inlay 1 18 4", "inlay 2 149 3"})
		world.command(command);
	constexpr int clanName = 7, referee = 25;
	const std::pair<Code, std::string> deeds[] = {
		{code::PLAYER_TITLE, b(1)},
		{code::PLAYER_TREASURE, b(1)},
		{code::PLAYER_BLOODLINE, b(1)},
		{code::OPEN_TEXT_BOX_ID, s(clanName) + U("MâyTrắng")},
		{code::INPUT_COIN_CLAN, i(60000)},
		{code::CLAN_PROGRESSION, b(1) + i(2)},
		{code::CLAN_CHANGE_ALERT, U("Hai dòng\n\"trong ngoặc\"")},
		{code::MARRO_UTILITY_CENTER, b(4) + i(0) + i(1)},
		{code::MARRO_UTILITY_CENTER, b(7) + b(0)},
		{code::MARRO_JOURNEY, b(1) + i(1)},
		{code::MARRO_ACHIEVEMENT, b(1) + i(0)},
		{code::MARRO_CRAFTING, b(2) + b(5)},
		{code::MARRO_QUIZ, b(1) + b(0) + b(0)},
		{code::MARRO_EQUIPMENT_COLLECTION, b(1)},
		{code::FRIEND_INVITE, U("BéMây")},
		{code::MENU, b(0) + b(referee) + b(1) + b(0)},
		{code::ITEM_BAG_TO_BOX, b(0)},
		{code::SEND_ITEM_TO_AUCTION, b(4) + i(700)},
		{code::SAVE_RMS, U("KSkill") + i(3) + "\1\2\3" + b(0)},
		{code::DAILY_ROUTE, b(7) + b(1) + i(16) + b(10) + b(0)},
	};
	for (const auto& [code, payload] : deeds)
		KeptWorldFile::ask(lan, code, payload);
	KeptWorldFile::ask(lan, code::REQUEST_FRIEND);
	KeptWorldFile::answer(lan, code::REQUEST_FRIEND); // by now it has done all of them
}

/** All that Lan can look at, as it comes over the line. */
std::map<std::string, std::vector<std::uint8_t>> everythingShownTo(int port)
{
	std::map<std::string, std::vector<std::uint8_t>> pages;
	ScriptedClient lan(port);
	lan.logIn("lan", "secret");
	// The character is chosen by hand instead of through enterWorld, as the answers to it are two
	// of the pages to compare.
	KeptWorldFile::ask(lan, code::SELECT_PLAYER, U("Lan"));
	pages["character"] = KeptWorldFile::answer(lan, code::ME_LOAD_ALL).payload;
	pages["order"] = KeptWorldFile::answer(lan, code::GET_TASK_ORDER).payload;
	// The last code is the one that answers, which for the box is another than the one that asks.
	const std::tuple<const char*, Code, std::string, Code> requests[] = {
		{"title", code::PLAYER_TITLE, b(0), code::PLAYER_TITLE},
		{"beast", code::PLAYER_TREASURE, b(0), code::PLAYER_TREASURE},
		{"bloodline", code::PLAYER_BLOODLINE, b(0), code::PLAYER_BLOODLINE},
		{"centre", code::MARRO_UTILITY_CENTER, b(0), code::MARRO_UTILITY_CENTER},
		{"letters", code::MARRO_UTILITY_CENTER, b(3), code::MARRO_UTILITY_CENTER},
		{"workshop", code::MARRO_CRAFTING, b(0), code::MARRO_CRAFTING},
		{"collection", code::MARRO_EQUIPMENT_COLLECTION, b(0), code::MARRO_EQUIPMENT_COLLECTION},
		{"market", code::MARRO_MARKET, b(0), code::MARRO_MARKET},
		{"progression", code::PLAYER_PROGRESSION, b(0), code::PLAYER_PROGRESSION},
		{"achievements", code::MARRO_ACHIEVEMENT, b(0), code::MARRO_ACHIEVEMENT},
		{"quiz", code::MARRO_QUIZ, b(0), code::MARRO_QUIZ},
		{"seals", code::GEM_INSCRIPTION, b(0), code::GEM_INSCRIPTION},
		{"clan", code::REQUEST_CLAN_INFO, "", code::REQUEST_CLAN_INFO},
		{"members", code::REQUEST_CLAN_MEMBER, "", code::REQUEST_CLAN_MEMBER},
		{"clan's log", code::REQUEST_CLAN_LOG, "", code::REQUEST_CLAN_LOG},
		{"clan's skills", code::CLAN_PROGRESSION, b(0), code::CLAN_PROGRESSION},
		{"friends", code::REQUEST_FRIEND, "", code::REQUEST_FRIEND},
		{"box", code::REQUEST_ITEM, b(4), code::OPEN_UI_BOX},
		{"shortcuts", code::LOAD_RMS, U("KSkill"), code::LOAD_RMS},
	};
	for (const auto& [name, request, payload, expected] : requests) {
		// One page is awaited before the next is asked for, as the centre and the letters come
		// under the same code.
		KeptWorldFile::ask(lan, request, payload);
		pages[name] = KeptWorldFile::answer(lan, expected).payload;
	}
	return pages;
}

} // namespace

TEST_F(KeptWorldFile, ARestartLosesNothing)
{
	std::map<std::string, std::vector<std::uint8_t>> before;
	{
		World world(options);
		world.start();
		signUp(world.port(), "lan");
		{
			// This line of Lan's ends with the block, so that the pages before and after the
			// restart both come from a new login.
			ScriptedClient lan(world.port());
			lan.enterWorld("Lan", "lan", "secret");
			fill(world, lan);
		}
		before = everythingShownTo(world.port());
	}
	const std::string kept = text();
	World world(options);
	EXPECT_EQ(text(), kept) << "it is written as it was read";
	world.start();
	const auto after = everythingShownTo(world.port());
	for (const auto& [page, contents] : before)
		EXPECT_EQ(after.at(page), contents) << page;

	const auto shown = [&](const char* page, const std::string& part) {
		const auto& bytes = before.at(page);
		return std::string(bytes.begin(), bytes.end()).find(part) != std::string::npos;
	};
	EXPECT_TRUE(shown("title", "Tinh Anh")) << "what was compared was not empty";
	EXPECT_TRUE(shown("clan", "trong ngoặc"));
	EXPECT_TRUE(shown("letters", "Quà chăm chỉ"));
	EXPECT_TRUE(shown("friends", "BéMây"));
}

TEST_F(KeptWorldFile, APoisonEndsWithTheLogin)
{
	World world({.followsRealTime = false});
	world.start();
	signUp(world.port(), "lan");
	// The first round leaves a poison at its end, and the second shows that it does nothing after
	// the new login. The clock stands still apart from the three seconds.
	for (int login = 0; login < 2; login++) {
		ScriptedClient lan(world.port());
		lan.enterWorld("Lan", "lan", "secret");
		const std::string before = world.command("clients");
		world.command("advance 3000"); // the last login's poison was due
		EXPECT_EQ(world.command("clients"), before);
		world.command("state 6 100");
	}
}

TEST_F(KeptWorldFile, AMealLastsItsTimeOverNewLoginsAndWorlds)
{
	// Twenty pulses of 800 ms are 16000 ms and bring 20 * 4 = 80 HP. So 120000 ms are left at
	// first, 104000 at the second login and 88000 in the second world.
	constexpr int food = 150, cell = 4, power = 4, pulse = 800, lasts = 120'000, pulses = 20;
	const auto gains = [](World& world) {
		const auto health = [&] {
			const std::string all = world.command("clients");
			return std::stoi(all.substr(all.rfind("HP") + 3));
		};
		const int before = health();
		world.advance(pulses * pulse);
		return health() - before;
	};
	const auto msLeft = [](ScriptedClient& lan) {
		auto effect = answer(lan, code::ME_ADD_EFFECT);
		effect.skip(5);
		return effect.number(4);
	};
	{
		World world(options);
		world.start();
		signUp(world.port(), "lan");
		std::optional<ScriptedClient> lan(world.port());
		lan->enterWorld("Lan", "lan", "secret");
		world.command("experience 9000000");
		world.command("hurt 2000");
		world.command("give " + std::to_string(food));
		ask(*lan, code::ITEM_USE, b(cell));
		EXPECT_EQ(msLeft(*lan), lasts);
		EXPECT_EQ(gains(world), pulses * power);
		lan.emplace(world.port());
		lan->enterWorld("Lan", "lan", "secret");
		EXPECT_EQ(msLeft(*lan), lasts - pulses * pulse);
		// Had the new login added a second effect to the first, this would be 160.
		EXPECT_EQ(gains(world), pulses * power) << "not twice as fast";
	}
	World world(options);
	world.start();
	ScriptedClient lan(world.port());
	lan.enterWorld("Lan", "lan", "secret");
	EXPECT_EQ(msLeft(lan), lasts - 2 * pulses * pulse);
	world.advance(lasts);
	EXPECT_EQ(gains(world), 0);
}

TEST_F(KeptWorldFile, ADamagedLineCostsOnlyWhatItHeld)
{
	{
		World world(options);
		world.start();
		for (const char* name : {"lan", "minh"}) {
			signUp(world.port(), name);
			ScriptedClient client(world.port());
			client.enterWorld(name, name, "secret");
			if (name == std::string("lan"))
				fill(world, client);
		}
	}
	std::vector<std::string> lines;
	std::istringstream whole(text());
	for (std::string line; std::getline(whole, line);)
		lines.push_back(line);
	ASSERT_GT(lines.size(), 40u);
	const auto firstOfMinh = static_cast<std::size_t>(
		std::ranges::find_if(lines,
							 [](const std::string& line) { return line.starts_with("account\tminh"); }) -
		lines.begin());

	for (std::size_t spoiled = 0; spoiled < lines.size(); ++spoiled)
		for (const bool isCut : {true, false}) {
			// Half of the line is left or, in the second form, every seventh character from the
			// first is replaced: of 20 characters either 10 remain, or those at 0, 7 and 14 become
			// question marks.
			std::string damaged =
				lines[spoiled].substr(0, isCut ? lines[spoiled].size() / 2 : std::string::npos);
			if (!isCut)
				for (std::size_t at = 0; at < damaged.size(); at += 7)
					damaged[at] = '?';
			std::ofstream out(file);
			for (std::size_t at = 0; at < lines.size(); ++at)
				out << (at == spoiled ? damaged : lines[at]) << '\n';
			out.close();
			SCOPED_TRACE(damaged);

			const std::string found = text();
			Accounts accounts(file);
			EXPECT_EQ(text(".before"), found) << "what is lost can be looked up";
			// Lan's lines come first. Damage from Minh's account on may cost Minh something, so
			// nothing is asked about Minh in those rounds.
			if (spoiled < firstOfMinh) {
				EXPECT_TRUE(accounts.find("minh") && accounts.findHero("minh"))
					<< "the other one is untouched";
			}
			for (const Hero* hero : accounts.allHeroes())
				EXPECT_EQ(accounts.find(hero->name == "Lan" ? "lan" : hero->name)->heroes.size(), 1u)
					<< "nobody gets the characters of somebody else";
		}
	std::ofstream(file) << "account\tlan";
	World world(options); // and a file of which hardly anything is left still makes a world
	world.start();
	signUp(world.port(), "hoa");
}

/** Who has the ring, or sells it, and all coins that there are. */
struct Estate {
	// The names of all who have it, one after another: LanMinh if it has doubled, nothing if it is
	// lost.
	std::string owner;
	int coins = 0;

	bool operator==(const Estate&) const = default;
};

TEST_F(KeptWorldFile, WhatChangesHandsDoesSoOnBothSidesOrNotAtAllWheneverTheWorldIsKilled)
{
	constexpr int ring = 36, cell = 4, price = 50, second = 1000;
	const std::filesystem::path copy = file.string() + ".killed";
	const auto estateIn = [&](const std::string& contents) {
		// The text goes through the same reading as after a kill. The stream is a temporary,
		// closed by the end of this statement, so that Accounts finds all of it.
		std::ofstream(copy) << contents;
		Estate estate;
		const Accounts accounts(copy);
		for (const Hero* hero : accounts.allHeroes()) {
			estate.coins += hero->xu;
			// An offer stands for the ring, since in this test nothing else is put up for sale.
			if (std::ranges::count(hero->bag, ring, &Stack::item) > 0 || !hero->offers.empty())
				estate.owner += hero->name;
		}
		return estate;
	};
	World world(options);
	world.start();
	for (const char* name : {"lan", "minh"})
		signUp(world.port(), name);
	std::optional<ScriptedClient> lan(world.port()), minh(world.port());
	lan->enterWorld("Lan", "lan", "secret");
	minh->enterWorld("Minh", "minh", "secret");
	// The two lines that signed up were @1 and @2, so Lan is @3 and Minh @4.
	for (const char* command : {"money 9000 0 0 @3", "money 9000 0 0 @4", "give 36 1 @3"})
		world.command(command);

	const auto isKeptAsAWhole = [&](const std::string& from, const std::string& to, auto deal) {
		// What is still waiting gets written first, so that the text added between before and
		// after comes from the deal.
		world.advance(second);
		const std::string before = text();
		deal();
		world.advance(second);
		const std::string after = text();
		const Estate old = estateIn(before), now = estateIn(after);
		EXPECT_EQ(old.owner, from);
		// The 50 coins only change hands, so the sum stays while the owner is another.
		EXPECT_EQ(now, (Estate{to, old.coins}));
		// Changes are added at the end of the file, so each shorter text is what a kill in the
		// middle of writing leaves. With 1000 characters before and 1100 after, the cuts are at
		// 1000, 1041 and 1082, and each still has to show the old estate. A text that lacks
		// nothing or just its last character is left out.
		for (std::size_t end = before.size(); end + 1 < after.size(); end += 41)
			ASSERT_EQ(estateIn(after.substr(0, end)), old)
				<< after.substr(before.size(), end - before.size());
	};
	isKeptAsAWhole("Lan", "Minh", [&] {
		ask(*lan, code::TRADE_INVITE, i(minh->id));
		answer(*minh, code::TRADE_INVITE);
		ask(*minh, code::TRADE_INVITE_ACCEPT, i(lan->id));
		answer(*lan, code::OPEN_UI_TRADE);
		ask(*lan, code::TRADE_LOCK_ITEM, i(0) + b(1) + b(cell));
		answer(*minh, code::TRADE_LOCK_ITEM);
		ask(*minh, code::TRADE_LOCK_ITEM, i(price) + b(0));
		answer(*lan, code::TRADE_LOCK_ITEM);
		for (ScriptedClient* client : {&*lan, &*minh})
			ask(*client, code::TRADE_ACCEPT);
		answer(*lan, code::TRADE_OK);
	});
	ask(*minh, code::SEND_ITEM_TO_AUCTION, b(cell) + i(price));
	answer(*minh, code::SEND_ITEM_TO_AUCTION);
	minh.reset();
	// The seller has to be gone before the sale, so that it is settled for somebody who isn't
	// there.
	while (world.lines().size() > 1)
		std::this_thread::yield();
	isKeptAsAWhole("Minh", "Lan", [&] {
		// The stands' own offers take the first numbers: with ten of them Minh's is 11.
		ask(*lan, code::BUY_ITEM_AUCTION, i(static_cast<int>(standRows().size()) + 1));
		answer(*lan, code::ITEM_BUY);
	});
	for (const char* end : {"", ".lock"})
		std::filesystem::remove(copy.string() + end);
}

TEST_F(KeptWorldFile, ASecondLoginTakesOverAndNothingIsLost)
{
	const auto frame = [](const Code& code, const std::string& payload) {
		// The length counts the code as well: three bytes of payload give 4.
		return b(envelopeOf(code.space)) + s(static_cast<int>(payload.size()) + 1) + b(code.value) + payload;
	};
	const auto login = [&](const char* name) {
		return frame(code::LOGIN, U(name) + U("secret") + U("") + U("") + U("") + U("") + b(0));
	};
	World world(options);
	world.start();
	for (const char* name : {"lan", "minh"})
		signUp(world.port(), name);
	ScriptedClient first(world.port()), second(world.port());
	first.enterWorld("Lan", "lan", "secret");
	ASSERT_TRUE(second.shakeHands());
	// Both requests go out at once, so the choice is sent before the login has been answered.
	second.sendRaw(login("lan") + frame(code::SELECT_PLAYER, U("Lan")));
	EXPECT_EQ(answer(second, code::ME_LOAD_ALL).number(4), first.id) << "there is only one Lan";
	answer(first, code::SERVER_DIALOG);
	EXPECT_TRUE(first.lineEnded());

	world.advance(1000);
	world.command("money 77 0 0");
	// The same line changes to another account, which has to take Lan out of the world and still
	// write the 77 coins.
	second.sendRaw(login("minh"));
	answer(second, code::UPDATE_VERSION);
	EXPECT_EQ(world.command("clients").find("Lan"), std::string::npos);
	world.advance(1000);
	EXPECT_NE(text().find("\t77\t0\t0\t"), std::string::npos);
}

/** No file grows beyond a size, as if there were no room. */
struct FullDisk {
	explicit FullDisk(std::uintmax_t size)
	{
		// Without this the signal for a file that grows too large would end the whole process;
		// ignored, it lets the write fail instead.
		std::signal(SIGXFSZ, SIG_IGN);
		getrlimit(RLIMIT_FSIZE, &before);
		// Only the soft limit is lowered, since a process without special rights can't raise the
		// hard one again. It holds for every file of the process until the destructor puts the old
		// one back.
		const rlimit now{size, before.rlim_max};
		setrlimit(RLIMIT_FSIZE, &now);
	}
	~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }

	rlimit before{};
};

TEST_F(KeptWorldFile, AFullDiskIsToldAndWhatWasGainedMeanwhileIsKeptOnceThereIsRoom)
{
	constexpr int second = 1000;
	World world(options);
	world.start();
	signUp(world.port(), "lan");
	world.stop();
	world.start(); // with a file that says nothing twice
	ScriptedClient lan(world.port());
	lan.enterWorld("Lan", "lan", "secret");
	world.advance(second);
	const std::string kept = text();
	{
		// A hundred more bytes are fewer than what fill brings, so not all of the change finds
		// room.
		const FullDisk disk(kept.size() + 100);
		fill(world, lan);
		world.command("money 77 0 0");
		world.advance(second);
		answer(lan, code::SERVER_DIALOG);
		EXPECT_EQ(text(), kept) << "half of a change only takes room";
		ScriptedClient hoa(world.port());
		hoa.enterWorld("Hoa");
		answer(hoa, code::SERVER_DIALOG);
	}
	world.advance(second);
	answer(lan, code::SERVER_MESSAGE);
	EXPECT_TRUE(world.stop());
	const std::string all = text();
	EXPECT_NE(all.find("hero\tHoa"), std::string::npos);
	EXPECT_NE(all.find("\t77\t0\t0\t"), std::string::npos);
}

TEST_F(KeptWorldFile, AWorldThatEndsOnAFullDiskSaysSoAndLeavesWhatThereWas)
{
	World world(options);
	world.start();
	signUp(world.port(), "lan");
	ScriptedClient lan(world.port());
	lan.enterWorld("Lan", "lan", "secret");
	const std::string kept = text();
	world.command("money 77 0 0");
	std::optional<FullDisk> disk(100);
	const bool isAllKept = world.stop();
	disk.reset(); // else nobody could write what follows
	EXPECT_FALSE(isAllKept);
	EXPECT_EQ(text(), kept);
}

TEST_F(KeptWorldFile, ACharacterWhoseQuestHasChangedBeginsItAnew)
{
	std::string all = textOnceLanHasPlayed();
	const std::size_t hero = all.find("hero\tLan");
	std::size_t quest = hero;
	// The first of the 21 tabs stands between hero and Lan; the last is the one right before the
	// fields of the quest, which run up to the account's name at the end of the line.
	for (int field = 0; field < 21; ++field)
		quest = all.find('\t', quest + 1);
	for (const char* lost : {"\t3\t77\t5", "\t9999\t4\t1", "\t-4\t0\t1"}) {
		std::string changed = all;
		changed.replace(quest, changed.find("\tlan\n", quest) - quest, lost);
		std::ofstream(file) << changed;
		World world(options);
		world.start();
		ScriptedClient lan(world.port());
		lan.enterWorld("Lan", "lan", "secret");
		KeptWorldFile::ask(lan, code::OPEN_UI_MENU, s(12));
		KeptWorldFile::answer(lan, code::OPEN_UI_MENU);
	}
}

TEST_F(KeptWorldFile, WhoseMapsAreGoneComesHomeToTheVillage)
{
	constexpr int village = 22;
	std::string all = textOnceLanHasPlayed();
	const std::string place = "\t22\t306\t432\t";
	// If the text isn't there, find gives npos and replace throws, so a changed format can't pass
	// unseen.
	all.replace(all.find(place), place.size(), "\t9999\t306\t432\t");
	// Home is set to the missing map as well as the place where Lan stands, so neither of them can
	// lead to the village.
	all.insert(all.find("done"), "memory\thome\t0 \"9999 \" \n");
	std::ofstream(file) << all;
	World world(options);
	world.start();
	ScriptedClient lan(world.port());
	EXPECT_EQ(lan.enterWorld("Lan", "lan", "secret").number(1), village);
}

TEST_F(KeptWorldFile, AClanWhoseMasterIsLostIsLedByTheNextOne)
{
	constexpr int clanName = 7;
	{
		World world(options);
		world.start();
		for (const char* name : {"lan", "minh"})
			signUp(world.port(), name);
		ScriptedClient lan(world.port()), minh(world.port());
		lan.enterWorld("Lan", "lan", "secret");
		minh.enterWorld("Minh", "minh", "secret");
		ask(lan, code::OPEN_TEXT_BOX_ID, s(clanName) + U("MâyTrắng"));
		// News of the new clan, read here so that the same code below can only mean Minh's own
		// admission.
		answer(minh, code::CLAN_ACCEPT_INVITE);
		ask(minh, code::CLAN_PLEASE, i(lan.id));
		answer(lan, code::CLAN_PLEASE);
		ask(lan, code::CLAN_ACCEPT_PLEASE, i(minh.id));
		answer(minh, code::CLAN_ACCEPT_INVITE);
	}
	std::string all = text();
	const std::size_t lost = all.find("account\tlan");
	// All between the two accounts goes, Lan's character with it. This works because Lan signed up
	// first and stands first.
	std::ofstream(file) << all.erase(lost, all.find("account\tminh") - lost);
	World world(options);
	world.start();
	ScriptedClient minh(world.port());
	minh.enterWorld("Minh", "minh", "secret");
	ask(minh, code::REQUEST_CLAN_INFO);
	ScriptedClient::Message page = answer(minh, code::REQUEST_CLAN_INFO);
	EXPECT_EQ(page.text(), "MâyTrắng");
	EXPECT_EQ(page.text(), "Minh");
	// Changing the notice shows that Minh can act for the clan and is not just named on its page.
	ask(minh, code::CLAN_CHANGE_ALERT, U("Ta đi tiếp"));
	EXPECT_EQ(answer(minh, code::CLAN_CHANGE_ALERT).text(), "Ta đi tiếp");
}

TEST_F(KeptWorldFile, TwoWorldsDontKeepTheSameFile)
{
	World world(options);
	EXPECT_THROW(World{options}, std::exception);
	const std::filesystem::path link = file.string() + ".before";
	std::filesystem::create_symlink(file, link);
	EXPECT_THROW(World({.keep = link}), std::exception) << "by another name";
}

/** As it is for somebody who may not do everything. */
TEST_F(KeptWorldFile, AFileWithoutTheRightsForItIsNeitherLostNorUseless)
{
	using std::filesystem::perms;
	constexpr unsigned nobody = 65534;
	std::filesystem::create_directory(file);
	const std::filesystem::path inside = file / "accounts";
	std::filesystem::permissions(file, perms::all);
	const unsigned me = geteuid();
	// Root may read and write in spite of the permissions, so the test goes on as another user;
	// whoever isn't root stays as they are.
	ASSERT_TRUE(me != 0 || seteuid(nobody) == 0);
	{
		Accounts accounts(inside);
		accounts.create("lan", "secret");
		// A file that can't be written to can still be replaced, as that takes only the rights of
		// its directory.
		std::filesystem::permissions(inside, perms::owner_read);
		EXPECT_TRUE(accounts.save()) << "it is written anew";
	}
	EXPECT_TRUE(Accounts(inside).find("lan"));
	std::filesystem::permissions(inside, perms::owner_write);
	// An unreadable file ends in an exception, not in an empty set of accounts.
	EXPECT_THROW(Accounts{inside}, std::exception);
	std::filesystem::permissions(inside, perms::owner_read);
	EXPECT_TRUE(Accounts(inside).find("lan")) << "nothing has taken its place";
	ASSERT_TRUE(me != 0 || seteuid(me) == 0);
	// The fixture's remove would fail on a directory with something in it.
	std::filesystem::remove_all(file);
}

TEST_F(KeptWorldFile, WhatRenewsDailyDoesSoWhileTheWorldRuns)
{
	constexpr int day = 24 * 3600 * 1000;
	World world(options);
	world.start();
	ScriptedClient lan(world.port());
	lan.enterWorld("Lan");
	const auto summary = [&] {
		KeptWorldFile::ask(lan, code::MARRO_UTILITY_CENTER, b(0));
		ScriptedClient::Message page;
		do
			page = KeptWorldFile::answer(lan, code::MARRO_UTILITY_CENTER);
		while (page.number(1) != 0); // the wheel has answered before
		const auto days = page.number(4), hours = page.number(4);
		// The last byte tells whether the free spin is there.
		return std::tuple(days, hours, page.payload.back());
	};
	EXPECT_EQ(summary(), std::tuple(1, 0, 1));
	KeptWorldFile::ask(lan, code::MARRO_UTILITY_CENTER, b(7) + b(0));
	EXPECT_EQ(std::get<2>(summary()), 0) << "the free spin is used";
	world.advance(day);
	// A day of 24 * 3600 * 1000 = 86400000 ms still fits an int. It begins the second day, adds 24
	// hours and gives the spin back.
	EXPECT_EQ(summary(), std::tuple(2, 24, 1));
}
