/*
 * Checks that records outlive killed clients, damaged files, full disks, locks held by others and
 * a folder that isn't there yet. Most tests let a forked client write or hold the file, then look
 * at the outcome from this process. What store::get() answers may still be only in memory, so
 * tests of what has reached the disk read it with inFile(), over a connection of their own. The
 * store catches up by itself once an obstacle is gone, which soon() waits for through isKept().
 */
#include "host/Store.h"

#include <chrono>
#include <csignal>
#include <gtest/gtest.h>
#include <sqlite3.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <thread>

#include "host/Log.h"
#include "host/Settings.h"
#include "support/Folder.h"
#include "support/Soon.h"

namespace vestarn::host {
namespace {

/** Runs something in a client of its own, which is killed right after it. */
template <class Work>
void inKilledClient(Work work)
{
	const pid_t client = fork();
	if (client == 0) {
		work();
		// SIGKILL can't be caught, so no destructor or exit handler gets to save anything:
		// whatever the parent finds later was already written when work() returned.
		kill(getpid(), SIGKILL);
	}
	int status = 0;
	waitpid(client, &status, 0);
	// Fails if the client ended in another way, for example by an exit inside work().
	ASSERT_TRUE(WIFSIGNALED(status));
}

TEST(Store, KeepsAnyText)
{
	const Folder folder;
	// The length has to be given for the text with a zero in it; without it the string would end
	// after "a".
	const std::string texts[] = {"", "0AFF", "Đóng ' \" ; -- %s", std::string("a\0b", 3),
								 std::string(3'000'000, 'F')};
	for (const auto& text : texts) {
		store::put("name'; DROP TABLE records; --", text);
		EXPECT_EQ(store::get("name'; DROP TABLE records; --"), text);
	}
	EXPECT_EQ(store::get("another"), "");

	store::put("another", "1");
	store::remove("name'; DROP TABLE records; --");
	store::remove("never kept");
	EXPECT_EQ(store::get("name'; DROP TABLE records; --"), "");
	EXPECT_EQ(store::get("another"), "1");
}

TEST(Store, AKilledClientLosesNothingSaved)
{
	const Folder folder;
	inKilledClient([] {
		for (int i = 0; i < 500; i++)
			store::put("record " + std::to_string(i), std::to_string(i));
	});
	inKilledClient([] { store::put("record 7", "new"); });
	for (int i = 0; i < 500; i++)
		EXPECT_EQ(store::get("record " + std::to_string(i)), i == 7 ? "new" : std::to_string(i));
}

TEST(Store, ClientsAndThreadsShareAFolder)
{
	const Folder folder;
	const auto writeMany = [](const std::string& who) {
		for (int i = 0; i < 200; i++)
			store::put(who + std::to_string(i), who);
	};
	// Forked before this test starts its thread, as a child gets only the thread that called
	// fork().
	const pid_t other = fork();
	if (other == 0) {
		writeMany("other client");
		store::finish(); // on a busy machine some may have to wait
		// Leaves without the exit handlers and destructors copied from the parent, so the child
		// doesn't run on into the test framework.
		_exit(0);
	}
	{
		std::jthread thread(writeMany, "thread");
		writeMany("main");
	}
	waitpid(other, nullptr, 0);
	for (const std::string who : {"main", "thread", "other client"})
		for (int i = 0; i < 200; i++)
			EXPECT_EQ(store::get(who + std::to_string(i)), who);
}

TEST(Store, ADamagedFileIsPutAside)
{
	const Folder folder;
	const std::string damaged = "this was a store " + std::string(5000, 'x');
	// Longer than a database header and without its signature, so SQLite can't take it for a
	// database.
	folder.write("data/records.db", damaged);
	EXPECT_EQ(store::get("a"), "");
	store::put("a", "1");
	EXPECT_EQ(store::get("a"), "1");
	EXPECT_EQ(folder.read("data/records.db.damaged"), damaged);
}

TEST(Store, DamageThatShowsLaterIsPutAsideToo)
{
	const Folder folder;
	inKilledClient([] {
		for (int i = 0; i < 500; i++)
			store::put("record " + std::to_string(i), std::string(500, 'x'));
		store::flush();
	});
	const auto file = folder.path / "data/records.db";
	// SQLite reads a page from the write-ahead log in place of the one in the file, so a log left
	// here could hide the damage.
	std::filesystem::remove(file.string() + "-wal");
	// Opened for reading too, as writing alone would empty the file. The first 8192 bytes stay
	// whole, header included, so the file still opens and the damage shows only when records are
	// read.
	std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(8192)
		<< std::string(200'000, '\xFF');

	EXPECT_FALSE(store::wasDamaged());
	int kept = 0;
	// Only meant to run into the damaged pages; what comes back is compared in the second round,
	// after the store has noticed.
	for (int i = 0; i < 500; i++)
		store::get("record " + std::to_string(i));
	EXPECT_TRUE(store::wasDamaged());
	for (int i = 0; i < 500; i++)
		kept += store::get("record " + std::to_string(i)) == std::string(500, 'x');
	EXPECT_GT(kept, 50) << "what can still be read";
	store::put("record 7", "new");
	EXPECT_EQ(store::get("record 7"), "new");
	EXPECT_TRUE(std::filesystem::exists(file.string() + ".damaged"));
}

/** Pictures come again from the server, settings don't. */
TEST(Store, OfADamagedFileSettingsAreSavedThoughPicturesWouldFillTheDisk)
{
	const Folder folder;
	inKilledClient([] {
		for (int id = 0; id < 40; id++)
			store::putPicture(std::to_string(id), std::string(10'000, 'F'));
		store::put("settings", "mine");
		store::flush();
	});
	const auto file = folder.path / "data/records.db";
	std::filesystem::remove(file.string() + "-wal");
	std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(8192)
		<< std::string(20'000, '\xFF');
	// A write beyond the limit raises SIGXFSZ, which would end the process. When it is ignored the
	// write fails with an error instead, much as on a full disk.
	signal(SIGXFSZ, SIG_IGN);
	// The pictures hold 40 × 10'000 = 400'000 bytes, twice the room, so settings that came after
	// them might find none left.
	const rlimit room{200'000, RLIM_INFINITY}; // in each file
	setrlimit(RLIMIT_FSIZE, &room);
	for (int id = 0; id < 40; id++)
		store::get(std::to_string(id));
	EXPECT_TRUE(store::wasDamaged());
	EXPECT_EQ(store::get("settings"), "mine");
}

/** What another client would find. */
std::string inFile(const std::string& key)
{
	sqlite3* file = nullptr;
	sqlite3_stmt* get = nullptr;
	// A connection of its own sees only what has been committed, not what the store still has in
	// memory.
	sqlite3_open((dataFolder() + "/records.db").c_str(), &file);
	sqlite3_prepare_v2(file, "SELECT text FROM records WHERE key = ?", -1, &get, nullptr);
	sqlite3_bind_text(get, 1, key.c_str(), -1, SQLITE_STATIC);
	// Differs from an empty text, so a removed record can be told from one that is kept empty.
	std::string text = "no record";
	if (sqlite3_step(get) == SQLITE_ROW)
		text = reinterpret_cast<const char*>(sqlite3_column_text(get, 0));
	sqlite3_finalize(get);
	sqlite3_close(file);
	return text;
}

TEST(Store, WhatAFullDiskRefusesIsWrittenOnceThereIsRoom)
{
	const Folder folder;
	store::put("old", "1");
	signal(SIGXFSZ, SIG_IGN);
	rlimit room{100'000, RLIM_INFINITY}; // in each file
	setrlimit(RLIMIT_FSIZE, &room);

	// Twice the limit of 100'000 bytes, so neither large text can be written while the small one
	// can.
	const std::string large(200'000, 'F');
	store::put("new", large);
	store::putPicture("47", large);
	store::put("small", "2");
	store::remove("old");
	EXPECT_FALSE(store::isKept());
	EXPECT_EQ(store::get("new"), large);
	EXPECT_EQ(store::get("47"), large);
	EXPECT_EQ(store::get("old"), "");
	EXPECT_TRUE(soon([] { return inFile("small") == "2"; })) << "there is room for it";

	// Only the soft limit was lowered. The hard one stayed at infinity, so an ordinary user may
	// raise it again.
	room.rlim_cur = RLIM_INFINITY;
	setrlimit(RLIMIT_FSIZE, &room);
	EXPECT_TRUE(soon(store::isKept));
	EXPECT_EQ(inFile("new"), large);
	EXPECT_EQ(inFile("47"), large);
	EXPECT_EQ(inFile("old"), "no record");
}

/** Another client that begins to write, and takes its time. */
class Holder {
public:
	// Returns only when the child has its transaction open, so a test can count on the lock from
	// the next line on. One pipe tells the parent that the child is ready, the other tells the
	// child to commit.
	Holder()
	{
		int isReady[2], mayEnd[2];
		EXPECT_EQ(pipe(isReady) + pipe(mayEnd), 0);
		process_ = fork();
		if (process_ == 0) {
			// Makes the file and its table, and the record that the UPDATE below changes.
			store::put("old", "1");
			sqlite3* other = nullptr;
			sqlite3_open((dataFolder() + "/records.db").c_str(), &other);
			sqlite3_exec(other, "BEGIN EXCLUSIVE; UPDATE records SET text = 'theirs'", nullptr, nullptr,
						 nullptr);
			(void)!write(isReady[1], "", 1);
			char none;
			(void)!read(mayEnd[0], &none, 1);
			sqlite3_exec(other, "COMMIT", nullptr, nullptr, nullptr);
			_exit(0);
		}
		// Blocks until the child has sent its byte, the zero that ends the empty string.
		char none;
		EXPECT_EQ(read(isReady[0], &none, 1), 1);
		mayEnd_ = mayEnd[1];
	}
	~Holder() { ends(); }

	void ends()
	{
		// The exchange lets only the first call write and wait, so the destructor does nothing
		// after a test has called ends() itself.
		if (std::exchange(isThere_, false) && write(mayEnd_, "", 1) == 1)
			waitpid(process_, nullptr, 0);
	}

private:
	pid_t process_;
	int mayEnd_;
	bool isThere_ = true;
};

TEST(Store, NobodyWaitsForWhoeverHoldsItAndBothAreStored)
{
	using namespace std::chrono;
	const Folder folder;
	Holder holder;
	// Before the time is taken, so that the cost of the first access doesn't count.
	store::get("old");
	const auto start = steady_clock::now();
	store::put("a", "1");
	for (int i = 0; i < 100; i++)
		store::put("b", "2");
	// "1", "2" and "1": the holder's "theirs" isn't committed yet, so the old text is still the
	// one to be seen.
	EXPECT_EQ(store::get("a") + store::get("b") + store::get("old"), "121");
	EXPECT_LT(steady_clock::now() - start, 500ms);
	EXPECT_TRUE(store::isLocked());

	holder.ends();
	EXPECT_TRUE(soon(store::isKept));
	EXPECT_EQ(inFile("a") + inFile("b") + inFile("old"), "12theirs");
}

TEST(Store, WhoeverEndsMeanwhileStillWrites)
{
	const Folder folder;
	Holder holder;
	const pid_t client = fork();
	if (client == 0) {
		store::put("a", "1");
		store::finish();
		// The child can't report a failed check to the parent's test, so its exit status carries
		// the answer: 1 when all is kept.
		_exit(store::isKept());
	}
	// Gives the client time to reach finish() while the lock is still held.
	std::this_thread::sleep_for(std::chrono::milliseconds(300));
	holder.ends();
	int status = 0;
	waitpid(client, &status, 0);
	EXPECT_EQ(WEXITSTATUS(status), 1);
	EXPECT_EQ(inFile("a"), "1");
}

TEST(Store, AFolderThatComesLateIsUsed)
{
	const Folder folder;
	const auto inTheWay = folder.write("data", "a file where the folder should be");
	store::put("a", "1");
	EXPECT_EQ(store::get("a"), "1");
	EXPECT_FALSE(store::isKept());
	std::filesystem::remove(inTheWay);
	EXPECT_TRUE(soon(store::isKept));
	EXPECT_EQ(inFile("a"), "1");
}

TEST(Store, PicturesThatAreRemovedBeforeTheFileIsThereGoWithoutTheNewOnes)
{
	const Folder folder;
	inKilledClient([] {
		store::putPicture("47", "old");
		store::putPicture("48", "old");
		store::put("a", "1");
	});
	const auto data = folder.path / "data", away = folder.path / "away";
	// With the folder moved away and a plain file under its name, the store can neither reach the
	// old records nor make a new folder.
	std::filesystem::rename(data, away);
	folder.write("data", "a file where the folder should be");
	EXPECT_FALSE(store::isReadable());
	store::putPicture("46", "of before");
	// Has to hold for two sorts: 46, which waits in memory, and 47, which lies in a file that
	// can't be reached yet. 48 is put afterwards and must survive, and "a" is no picture.
	store::removePictures();
	store::putPicture("48", "new");
	std::filesystem::remove(data);
	std::filesystem::rename(away, data);
	EXPECT_TRUE(soon(store::isKept));
	EXPECT_TRUE(store::isReadable());
	EXPECT_EQ(inFile("46") + ", " + inFile("47"), "no record, no record");
	EXPECT_EQ(inFile("48") + inFile("a"), "new1");
}

/** On the disk there is more room for them, but it ends the same way. */
TEST(Store, TheOldestPicturesMakeRoomForNewOnes)
{
	const Folder folder;
	folder.write("data", "no folder: it goes on in memory");
	const std::string large(2'000'000, 'F');
	store::put("switches lan47", large);
	// For each kind 29 pictures of 2 MB and a small one, 174 MB in all. The first of each kind has
	// to go, the last two stay.
	for (int id = 0; id < 30; id++)
		for (const char* const kind : {"", "ImgEffect ", "effauto "})
			store::putPicture(kind + std::to_string(id), id < 29 ? large : "new");
	for (const char* const kind : {"", "ImgEffect ", "effauto "}) {
		EXPECT_EQ(store::get(kind + std::string("0")), "");
		EXPECT_EQ(store::get(kind + std::string("28")), large);
		EXPECT_EQ(store::get(kind + std::string("29")), "new");
	}
	EXPECT_EQ(store::get("switches lan47"), large) << "no picture";

	store::removePictures();
	EXPECT_EQ(store::get("29") + store::get("ImgEffect 29") + store::get("effauto 29"), "");
	EXPECT_EQ(store::get("switches lan47"), large);
}

TEST(Store, NobodyElseCanReadWhatIsKept)
{
	namespace files = std::filesystem;
	const Folder folder;
	folder.write("data/records.db", "");
	folder.write("data/vestarn.log", "of an earlier version");
	startLog();
	store::put("a", "1");
	int kept = 0;
	for (const auto& file : files::directory_iterator(folder.path / "data")) {
		kept++;
		EXPECT_EQ(file.status().permissions(), files::perms::owner_read | files::perms::owner_write) << file;
	}
	// Beside records.db SQLite keeps a -wal and a -shm file in write-ahead mode; with the log that
	// makes four.
	EXPECT_EQ(kept, 4) << "the log, the records and what belongs to them";
}

} // namespace
} // namespace vestarn::host
