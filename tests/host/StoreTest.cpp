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

namespace vestarn::host {
namespace {

/** Runs something in a client of its own, which is killed right after it. */
template <class Work>
void inKilledClient(Work work)
{
	const pid_t client = fork();
	if (client == 0) {
		work();
		kill(getpid(), SIGKILL);
	}
	int status = 0;
	waitpid(client, &status, 0);
	ASSERT_TRUE(WIFSIGNALED(status));
}

TEST(Store, KeepsAnyText)
{
	const Folder folder;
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
	const pid_t other = fork();
	if (other == 0) {
		writeMany("other client");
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
	std::filesystem::remove(file.string() + "-wal");
	std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).seekp(8192)
		<< std::string(200'000, '\xFF');

	EXPECT_FALSE(store::wasDamaged());
	int kept = 0;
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

TEST(Store, GoesOnInMemoryWhenTheDiskIsFull)
{
	const Folder folder;
	store::put("old", "1");
	signal(SIGXFSZ, SIG_IGN);
	const rlimit room{100'000, RLIM_INFINITY}; // in each file
	setrlimit(RLIMIT_FSIZE, &room);

	const std::string large(200'000, 'F');
	store::put("new", large);
	EXPECT_EQ(store::get("new"), large);
	EXPECT_EQ(store::get("old"), "1");
	EXPECT_FALSE(store::isKept());
}

/** Another program that begins to write and never ends. */
class Holder {
public:
	Holder()
	{
		int isReady[2];
		EXPECT_EQ(pipe(isReady), 0);
		process_ = fork();
		if (process_ == 0) {
			store::put("old", "1");
			sqlite3* other = nullptr;
			sqlite3_open((dataFolder() + "/records.db").c_str(), &other);
			sqlite3_exec(other, "BEGIN IMMEDIATE", nullptr, nullptr, nullptr);
			(void)!write(isReady[1], "", 1);
			pause();
		}
		char none;
		EXPECT_EQ(read(isReady[0], &none, 1), 1);
	}
	~Holder()
	{
		kill(process_, SIGKILL);
		waitpid(process_, nullptr, 0);
	}

private:
	pid_t process_;
};

TEST(Store, WaitsOnceForWhoeverHoldsIt)
{
	using namespace std::chrono;
	const Folder folder;
	const Holder holder;
	const auto start = steady_clock::now();
	store::put("a", "1");
	const auto waited = steady_clock::now();
	for (int i = 0; i < 20; i++)
		store::put("b", "2");
	EXPECT_LT(steady_clock::now() - waited, waited - start) << "each waits";
	EXPECT_EQ(store::get("a") + store::get("b") + store::get("old"), "121");
	EXPECT_FALSE(store::isKept());
}

TEST(Store, RemembersForThisRunWhenThereIsNoFolder)
{
	const Folder folder;
	folder.write("data", "a file where the folder should be");
	store::put("a", "1");
	EXPECT_EQ(store::get("a"), "1");
}

/** On the disk there is more room for them, but it ends the same way. */
TEST(Store, TheOldestPicturesMakeRoomForNewOnes)
{
	const Folder folder;
	folder.write("data", "no folder: it goes on in memory");
	const std::string large(2'000'000, 'F');
	store::put("switches lan47", large);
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
	EXPECT_EQ(kept, 4) << "the log, the records and what belongs to them";
}

} // namespace
} // namespace vestarn::host
