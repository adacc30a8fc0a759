/*
 * Plays a trade between two clients on one practice server and compares what both own afterwards.
 * The second client runs in a forked process: it blocks on a pipe until the parent sends the
 * server's port, plays its script, and writes its belongings back through another pipe. The parent
 * drives the first client, which invites twice: one trade is broken off after the partner has
 * locked, the other is carried through.
 */
#include <sys/wait.h>
#include <unistd.h>

#include "chars/CharItems.h"
#include "data/mResources.h"
#include "gamescreen/World.h"
#include "itempanels/Belongings.h"
#include "itempanels/TradePanel.h"
#include "net/Service.h"
#include "support/Player.h"

namespace vestarn {
namespace {

/** A second client, in a process of its own. At its end it tells what it believes to own. */
class Companion {
public:
	/** The program has a single thread then. */
	explicit Companion(void (*play)(Player&))
	{
		EXPECT_EQ(pipe(toIt_), 0);
		EXPECT_EQ(pipe(fromIt_), 0);
		run_ = fork();
		if (run_ != 0)
			return;
		if (read(toIt_[0], &host::settings().serverPort, sizeof host::settings().serverPort) > 0) {
			Player player;
			play(player);
			const std::string all = belongings();
			(void)!write(fromIt_[1], all.data(), all.size());
		}
		// Without this the child would return into the test and play the parent's part as well.
		// The status is 1 after a failed expectation, and owns() expects 0.
		_exit(testing::Test::HasFailure());
	}

	void begins()
	{
		const auto port = host::settings().serverPort;
		EXPECT_EQ(write(toIt_[1], &port, sizeof port), sizeof port);
	}

	// A child can be reaped only once, and a later waitpid would give -1, so the first success is
	// kept.
	bool hasEnded() { return isOver_ || (isOver_ = waitpid(run_, &end_, WNOHANG) == run_); }

	std::string owns()
	{
		// Stays -1 until hasEnded() has returned true, so that has to be called first.
		EXPECT_EQ(end_, 0);
		std::string all(5000, ' ');
		all.resize(std::max<ssize_t>(0, read(fromIt_[0], all.data(), all.size())));
		return all;
	}

private:
	int toIt_[2], fromIt_[2];
	pid_t run_ = 0;
	int end_ = -1;
	bool isOver_ = false;
};

bool trades() { return static_cast<bool>(Panels::find<TradePanel>()); }

void chooses(Player& player, const std::string& entry)
{
	// A failed assertion leaves only this helper; the caller goes on.
	ASSERT_TRUE(player.waitsForText(entry)) << entry;
	player.clicks(entry).waits(40);
}

/** What lies in that cell of the bag, and some coins. */
void offers(Player& player, int cell, const std::string& coins)
{
	player.waits(5);
	player.presses(host::keyRight).presses(host::keyDown);
	for (int i = 0; i < cell; i++)
		player.presses(host::keyRight);
	chooses(player, mResources::SELECT);
	chooses(player, mResources::SELECT);
	chooses(player, mResources::SENDMONEY);
	player.types(coins);
	chooses(player, mResources::ACCEPT);
	player.presses(host::keyUp).presses(host::keyLeft).waits(3);
	EXPECT_TRUE(player.reads(coins));
}

void locksAndAccepts(Player& player)
{
	chooses(player, mResources::LOCK1);
	EXPECT_TRUE(player.waitsForText(mResources::WAIT)) << "the partner locks too";
	// While one side alone has locked there is nothing to accept; the next step waits until the
	// choice appears.
	EXPECT_FALSE(player.reads(mResources::ACCEPT));
	chooses(player, mResources::ACCEPT);
	EXPECT_TRUE(player.waitsFor([] { return !trades(); }));
}

void playsMinh(Player& minh)
{
	minh.starts();
	chooses(minh, "Chơi mới");
	ASSERT_TRUE(minh.waitsForText("Tên nhân vật"));
	minh.writes("Tên nhân vật", "minhanh");
	chooses(minh, "Tạo mới");
	chooses(minh, "minhanh");
	// First the round that the other one breaks off, then the one that counts. The order has to
	// match the two invitations of the test.
	for (const bool isDone : {false, true}) {
		chooses(minh, mResources::YES);
		ASSERT_TRUE(minh.waitsFor(trades));
		const std::string before = belongings();
		offers(minh, 4, "70");
		if (isDone) {
			locksAndAccepts(minh);
			minh.waits(5);
		} else {
			chooses(minh, mResources::LOCK1);
			EXPECT_TRUE(minh.waitsFor([] { return !trades(); })) << "the other one has closed it";
			EXPECT_EQ(belongings(), before);
		}
	}
}

TEST(Trade, TwoPlayersGiveEachOtherThingsAndCoinsOrNothing)
{
	// Stands before the world and the first player because it forks. A port set after that reaches
	// the child only through the pipe, by begins().
	Companion minh(playsMinh);
	PracticeWorld world;
	Player lan{world};
	lan.takesAnyPicture().entersAs("lanhoa").waits(100);
	world.command("give 12");
	minh.begins();
	const auto partner = [] {
		for (const auto& person : GameScr::vCharInMap)
			if (person->cName == "minhanh")
				return person->charID;
		return 0;
	};
	ASSERT_TRUE(lan.waitsFor([&] { return partner() != 0; }));
	lan.waits(100);
	world.command("give 22"); // to the newest client

	Service::gI().tradeInvite(partner());
	ASSERT_TRUE(lan.waitsFor(trades));
	const std::string before = belongings();
	offers(lan, 4, "300");
	EXPECT_TRUE(lan.waitsForText("70 " + mResources::XU)) << "the partner has locked";
	lan.presses(host::keyF2).waits(5);
	EXPECT_FALSE(trades());
	EXPECT_EQ(belongings(), before);

	lan.waits(50);
	Service::gI().tradeInvite(partner());
	ASSERT_TRUE(lan.waitsFor(trades));
	offers(lan, 4, "300");
	locksAndAccepts(lan);
	ASSERT_TRUE(lan.waitsFor([&] { return minh.hasEnded(); }));

	// Both began with 1000 coins: 770 remain here, and the partner has 1000 - 70 + 300 = 1230.
	EXPECT_EQ(OwnChar::items().xu, 1000 - 300 + 70);
	const std::string mine = belongings(), theirs = minh.owns();
	EXPECT_NE(mine.find("bag 4: 22"), std::string::npos) << mine;
	EXPECT_NE(theirs.find("bag 4: 12"), std::string::npos) << theirs;
	EXPECT_NE(theirs.find("xu 1230"), std::string::npos) << theirs;
	EXPECT_EQ(mine, world.command("belongings @1"));
}

} // namespace
} // namespace vestarn
