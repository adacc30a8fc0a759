/*
 * Tests the secret store against a data file in a throwaway folder and a key ring that is only a
 * map, whose state a test switches between missing, waiting and open. The store works in the
 * background, so tests poll with soon until a result shows in the store, the file or the map.
 * Without an open key ring a text goes encrypted into the file; with one it moves to the ring and
 * the file disappears.
 */
#include "host/Secrets.h"

#include <condition_variable>
#include <csignal>
#include <gtest/gtest.h>
#include <map>
#include <mutex>
#include <sys/resource.h>
#include <sys/stat.h>

#include "core/Errors.h"
#include "host/SecretsKeyRing.h"
#include "support/EarlierRun.h"
#include "support/Folder.h"
#include "support/Soon.h"

namespace vestarn::host {

/** Takes the place of the player's own, which may keep a person waiting. */
namespace keyRing {
namespace {

enum class State { missing, asksThePlayer, open };

std::mutex lock;
std::condition_variable changed;
// No test puts this back to missing, so a test that needs it missing relies on no earlier one in
// its process having changed it.
State state = State::missing;
std::map<std::string, std::string> texts;

void become(State next)
{
	// Changing the state under the lock keeps a waiter in opened from missing the wake-up between
	// its check and its sleep.
	const std::scoped_lock hold(lock);
	state = next;
	changed.notify_all();
}

std::unique_lock<std::mutex> opened()
{
	// Sleeps while the player is being asked, then returns the lock still held, so the caller can
	// use texts before anything else does. A missing ring throws instead.
	std::unique_lock hold(lock);
	changed.wait(hold, [] { return state != State::asksThePlayer; });
	if (state == State::missing)
		throw Failure("no key ring here");
	return hold;
}

MaybeText kept(const std::string& name)
{
	// Does not go through opened, so a test gets its answer even while the store waits for the
	// player.
	const std::scoped_lock hold(lock);
	return texts.contains(name) ? texts[name] : MaybeText();
}

} // namespace

MaybeText read(const std::string& name)
{
	const auto hold = opened();
	// Asking contains first matters: the index operator alone would insert an empty text for an
	// unknown name.
	return texts.contains(name) ? texts[name] : MaybeText();
}

void write(const std::string& name, const std::string& text)
{
	const auto hold = opened();
	texts[name] = text;
}

void remove(const std::string& name)
{
	const auto hold = opened();
	texts.erase(name);
}

} // namespace keyRing

namespace {

class Secrets : public testing::Test {
protected:
	// The store's key depends on this folder, so it is set before a test touches the store.
	// Pointing it elsewhere later is how tests make a file unreadable.
	Secrets() { setenv("XDG_CONFIG_HOME", (folder.path / "config").c_str(), 1); }

	static MaybeText read(const std::string& name)
	{
		// The first get may only set the reading going, so its answer is dropped; the one after
		// isRead counts.
		secrets::get(name);
		EXPECT_TRUE(soon([&] { return secrets::isRead(name); }));
		return secrets::get(name);
	}

	bool isFileThere() const { return std::filesystem::exists(folder.path / "data/secrets"); }

	const Folder folder;
};

TEST_F(Secrets, SurviveARestartInAFileThatTellsNothing)
{
	earlierRun([] {
		// Quote, backslash and newline are what a file of quoted texts in lines could garble.
		secrets::keep("pass", "blank \" \\ and\nline");
		secrets::keep("other", "kept");
	});

	struct stat status {};
	ASSERT_EQ(stat((folder.path / "data/secrets").c_str(), &status), 0);
	EXPECT_EQ(status.st_mode & 0777, 0600u);
	for (const char* told : {"pass", "other", "kept"})
		EXPECT_EQ(folder.read("data/secrets").find(told), std::string::npos) << told;
	EXPECT_EQ(read("pass"), "blank \" \\ and\nline");
	EXPECT_EQ(read("other"), "kept");
	EXPECT_EQ(read("never"), std::nullopt);
}

TEST_F(Secrets, ACopiedDataFolderOpensNowhereElse)
{
	earlierRun([] { secrets::keep("pass", "secret"); });
	setenv("XDG_CONFIG_HOME", (folder.path / "another home").c_str(), 1);
	EXPECT_EQ(read("pass"), std::nullopt);
}

TEST_F(Secrets, WhatCanNotBeReadTodayIsNotOverwritten)
{
	earlierRun([] { secrets::keep("pass", "secret"); });
	const std::string old = folder.read("data/secrets");
	// With another key this run can't read the file, so the old bytes must move aside unchanged
	// before "other" is written.
	earlierRun([this] {
		setenv("XDG_CONFIG_HOME", (folder.path / "another home").c_str(), 1);
		secrets::keep("other", "new");
	});
	EXPECT_EQ(folder.read("data/secrets.unread"), old);
}

TEST_F(Secrets, AReadableFileOfAnEarlierClientIsReplaced)
{
	folder.write("data/secrets", "\"pass\" \"old\"\n");
	// Reading alone must be enough to turn the plain file into an encrypted one.
	earlierRun([] { EXPECT_EQ(read("pass"), "old"); });
	EXPECT_EQ(folder.read("data/secrets").find("old"), std::string::npos);
	EXPECT_EQ(read("pass"), "old");
}

TEST_F(Secrets, WhatIsKeptHoldsAtOnce)
{
	folder.write("data/secrets", "\"pass\" \"old\"\n");
	earlierRun([] {
		secrets::get("pass"); // the old one is on its way
		secrets::keep("pass", "new");
		EXPECT_EQ(secrets::get("pass"), "new");
		secrets::finish();
		EXPECT_EQ(secrets::get("pass"), "new") << "the old one has come meanwhile";
	});
	EXPECT_EQ(read("pass"), "new");
}

TEST_F(Secrets, ASlowKeyRingLosesNothing)
{
	keyRing::become(keyRing::State::asksThePlayer);
	secrets::get("pass"); // waits for the player too
	std::atomic<bool> isKept = false;
	secrets::keep("pass", "secret", [&] { isKept = true; });
	// The callback has to come while the key ring still waits: being in the file already counts as
	// kept.
	EXPECT_TRUE(soon([&] { return isKept.load(); }));
	EXPECT_TRUE(isFileThere()) << "for the case that the client ends now";

	keyRing::become(keyRing::State::open);
	// The ring is checked only after the file has gone, because the text must be in the ring
	// before its last other copy is deleted.
	EXPECT_TRUE(soon([&] { return !isFileThere(); }));
	EXPECT_EQ(keyRing::kept("pass"), "secret");
}

TEST_F(Secrets, WhatTheKeyRingHasNotForgottenYetStaysForgotten)
{
	keyRing::become(keyRing::State::open);
	secrets::keep("pass", "secret");
	// Waiting for both means that the file seen further down can only come from forget.
	EXPECT_TRUE(soon([&] { return keyRing::kept("pass") && !isFileThere(); }));
	keyRing::become(keyRing::State::asksThePlayer);
	secrets::forget("pass");
	// The ring still holds "secret" here, so the file has to remember the forgetting until the
	// ring can carry it out.
	EXPECT_TRUE(soon([&] { return isFileThere(); }));
	EXPECT_EQ(secrets::get("pass"), std::nullopt);

	keyRing::become(keyRing::State::open);
	EXPECT_TRUE(soon([&] { return !isFileThere(); }));
	EXPECT_EQ(keyRing::kept("pass"), std::nullopt);
}

/** Without a folder for its key nothing can be encrypted. */
TEST_F(Secrets, WhatNothingTakesIsTriedAgainAndNotCalledKept)
{
	const auto inTheWay = folder.write("config", "a file where the folder should be");
	std::atomic<bool> isKept = false;
	secrets::keep("pass", "secret", [&] { isKept = true; });
	EXPECT_TRUE(soon([] { return secrets::isRefused("pass"); }));
	// Leaves room for further tries, none of which may report success while the file blocks the
	// folder.
	std::this_thread::sleep_for(std::chrono::milliseconds(1200));
	EXPECT_FALSE(isKept);
	EXPECT_EQ(secrets::get("pass"), "secret");

	std::filesystem::remove(inTheWay);
	EXPECT_TRUE(soon([&] { return isKept.load(); }));
	EXPECT_FALSE(secrets::isRefused("pass"));
	EXPECT_TRUE(isFileThere());
}

/** Another run would look for it under the folder's own name. */
TEST_F(Secrets, WithoutADataFolderTheKeyRingTakesNothing)
{
	keyRing::become(keyRing::State::open);
	const auto data = folder.path / "data";
	std::filesystem::create_directory(data);
	std::filesystem::permissions(data, std::filesystem::perms::all);
	secrets::keep("pass", "secret");
	EXPECT_TRUE(soon([] { return secrets::isRefused("pass"); }));
	std::this_thread::sleep_for(std::chrono::milliseconds(100));
	EXPECT_FALSE(secrets::isWritten("pass"));
	EXPECT_EQ(keyRing::kept("pass"), std::nullopt);

	// Once others can't write there any more, a later try must succeed without a second keep.
	std::filesystem::permissions(data, std::filesystem::perms::owner_all);
	EXPECT_TRUE(soon([] { return keyRing::kept("pass") == "secret"; }));
	EXPECT_TRUE(secrets::isWritten("pass"));
}

TEST_F(Secrets, ClientsThatKeepSomethingAtOnceLoseNothing)
{
	constexpr int texts = 10;
	const std::string clients[] = {"one ", "another "};
	for (const auto& client : clients)
		if (fork() == 0) {
			for (int i = 0; i < texts; i++)
				secrets::keep(client + std::to_string(i), client);
			// Needed before _exit, which would cut off writing still under way.
			secrets::finish();
			// Leaves without destroying the fixture, whose folder the parent still reads, and
			// without returning into the test runner.
			_exit(0);
		}
	// Once no child is left, wait gives -1 and the loop ends.
	while (wait(nullptr) > 0) {
	}
	for (const auto& client : clients)
		for (int i = 0; i < texts; i++)
			EXPECT_EQ(read(client + std::to_string(i)), client);
}

TEST_F(Secrets, ACrashLeavesNoImageOfTheMemory)
{
	const pid_t client = fork();
	if (client == 0) {
		std::filesystem::current_path(folder.path);
		rlimit size{};
		getrlimit(RLIMIT_CORE, &size);
		// Raises the soft limit as far as allowed, so that an image is not missing merely because
		// of a low limit. This happens in the child and leaves the test runner's limit alone.
		size.rlim_cur = size.rlim_max;
		setrlimit(RLIMIT_CORE, &size);
		secrets::leaveNoCoreImage();
		// An inherited handler could turn the abort into an ordinary exit, and WIFSIGNALED would
		// then be false.
		signal(SIGABRT, SIG_DFL);
		std::abort();
	}
	int status = 0;
	waitpid(client, &status, 0);
	EXPECT_TRUE(WIFSIGNALED(status));
	EXPECT_FALSE(WCOREDUMP(status));
}

} // namespace
} // namespace vestarn::host
